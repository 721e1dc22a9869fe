#pragma once

#include "engine/scene_object.h"

#include <array>

class BasicNPC;
class BornPlace;

// Builds the born place and its people, and takes them out of the level while the player is in the
// dungeon.
class BornPlaceManager : public engine::Component {
public:
    static void Describe(engine::Fields<BornPlaceManager>& fields);

    static BornPlaceManager* BornPlaceMIns() { return s_instance.Get(); }

    BornPlace* TheBornPlace() const { return m_theBornPlace.Get(); }
    engine::Vec3 BornPosition() const;

    void SpawnAllNPCs();
    void ActiveOriginPlace();
    void DeactiveOriginPlace();
    void ShowAllNPCs();
    void HideAllNPCs();

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    // Which people there are, where their templates are kept and where they stand.
    struct Kind {
        engine::Ref<engine::SceneObject> BornPlaceManager::* npcTemplate;
        bool BornPlaceManager::* isSpawned;
        engine::Ref<engine::SceneObject> BornPlace::* place;
    };
    static const std::array<Kind, 6> k_kinds;

    static inline engine::Ref<BornPlaceManager> s_instance;

    engine::Ref<engine::SceneObject> BornPlacePrefab;
    engine::Ref<engine::SceneObject> BornPlaceTrans;
    engine::Ref<engine::SceneObject> UnlockTalentNPCPre;
    engine::Ref<engine::SceneObject> UnlockGearNPCPre;
    engine::Ref<engine::SceneObject> MechaSellerNPC;
    engine::Ref<engine::SceneObject> ArmsDealerNPC;
    engine::Ref<engine::SceneObject> MissionCenterNPC;
    engine::Ref<engine::SceneObject> PeripheralModuleNPCPrefab;
    bool SpawnUnlockTalNPC = false;
    bool SpawnUnlockGearNPC = false;
    bool SpawnMechaSellerNPC = false;
    bool SpawnArmsDealerNPC = false;
    bool SpawnMissionCenterNPC = false;
    bool IsSpawnPeripheralModuleNPC = false;

    engine::Ref<BornPlace> m_theBornPlace;
    std::vector<engine::Ref<BasicNPC>> m_residents;
};
