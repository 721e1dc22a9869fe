#pragma once

#include "dungeon/doors/door.h"

#include <array>
#include <map>

namespace engine {
class Picture;
}

// Gathers assets by their labels, as the game did before it had data components. No scene holds it
// any more. What it doesn't find stays empty.
class DataPreLoad : public engine::Component {
public:
    enum class TARGET_LEVEL { TUTORIAL, LV1, LV2, LV3, LV4 };
    enum class DOOR_POSITION { UP, DOWN, LEFT, RIGHT };

    using Prefab = const engine::SceneObject*;
    using Prefabs = std::vector<Prefab>;
    using Sprites = std::vector<const engine::Picture*>;
    using Doors = std::array<Prefab, 4>; // by DOOR_POSITION

    static inline engine::Ref<DataPreLoad> InsPreData;

    // ---- Of all levels
    static inline Prefabs EquipmentPreList, UAVPreList, EnemyPreList, GenUnderRoomGroup;
    static inline Prefabs DeadPieceList_BioSmall, DeadPieceList_BioLarge;
    static inline Prefabs DeadPieceList_MacSmall, DeadPieceList_MacLarge;
    static inline Prefab MerchantRoomPre, BornPlacePre, GenTransportEffect;
    static inline Doors BossRoomPortal;
    static inline Sprites TechIconList, StyleIconList;
    static inline const engine::Picture* GenIcon;

    // ---- Of the level that was loaded last, and of the first one
    static inline Prefabs NormalRoomList, BossRoomList, LvUnderRoomList;
    static inline Prefabs Lv1NormalRoomList, Lv1BossRoomList, Lv1LvUnderRoomList;
    static inline Prefab OriginRoomPre, Lv1OriginRoomPre;
    static inline Doors NormalDoorGroup;

    static Prefab GetDoor(DOOR_POSITION doorDir, Door::TypeOfDoor doorType);
    static bool DungeonResLoadComplete();
    static bool IsDataLoadReadyToEnterDungeon();
    static bool IsDataLoadReadyToMainLevel() { return false; } // the loading scene decides that

    static void LoadLevelResources(TARGET_LEVEL targetLevel);

    void OnCreate() override;
    void OnFirstFrame() override;
};

// Likewise the templates of passive abilities, by their names.
class PAbPreLoader : public engine::Component {
public:
    static const engine::SceneObject* GetPAbPre(const std::string& name);

    void OnCreate() override { m_Ins = this; }
    void OnFirstFrame() override;

private:
    static inline engine::Ref<PAbPreLoader> m_Ins;

    std::map<std::string, const engine::SceneObject*> m_PAbDic;
};

void RegisterLegacy();
