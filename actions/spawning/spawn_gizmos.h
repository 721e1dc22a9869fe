/*
 * Offers abilities one action that brings gizmos in and another that ends the life of a given
 * gizmo. The spawning action is also a base to derive from: FindStart chooses the first place, and
 * the protected hooks run around each gizmo. Hooks and base code share m_spawnedPos, so moving it
 * in a hook affects what is spawned afterwards. The nested record carries part of the settings, to
 * be extracted and restored midway.
 */
#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

#include <optional>

class SoundEffectObj;

// Puts gizmos into the room, all at once or one by one.
class AbActSpawnGizmos : public BasicAbAction {
public:
    enum class SpawnPosByPAb {
        AtProPos,
        AtKilledAva,
        AtOwnerPos,
        AtHittedAvaPos,
        AtBehAvaOwnerTargetPos,
        RandomPosInRoom,
        AssignedPos
    };
    enum class TypeOfSpawn { AllAtSameTime, OneByOne };
    enum class TypeOfInitSpawnedGiz { ByPieces, ByThrowedType, ByCustomed };
    // OrderFor uses these values as array indices, so a new or moved entry needs the same change
    // there.
    enum class TypeOfGizRenderSort { AtTop, CoverOwner, AtGround };

    // Its settings, not the gizmos that it has spawned.
    struct AbActSpawnGizmosSaveData : BasicAbActionSaveData {
        SpawnPosByPAb SpawnPosForPAb{};
        bool IfRandomSelectPosAroundStartPos = false;
        float RandomRadius = 3;
        TypeOfSpawn SpawnType{};
        TypeOfInitSpawnedGiz InitSpawnedGizType{};
        int SpawnBaseNum = 1;
        bool IfRandomSpawnNumOnce = false;
        int MinRandomNum = 0;
        int MaxRandomNum = 0;
        // The count of the latest run, which ExecuteAction works out anew each time.
        int m_FinalSpawnNum = 1;
        float SpawnBreakTime = 0.1f;
        bool IfHasSpawnEffect = false;
        bool IfEffectTrack = false;

        static void Describe(engine::Fields<AbActSpawnGizmosSaveData>& fields);
    };

    static void Describe(engine::Fields<AbActSpawnGizmos>& fields);

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;

    engine::Ref<engine::SceneObject> AssignedSpawnPos;
    // Outside of a passive, all but the owner's target mean AssignedSpawnPos.
    SpawnPosByPAb SpawnPosForPAb = SpawnPosByPAb::AtProPos;
    TypeOfSpawn SpawnType = TypeOfSpawn::AllAtSameTime;
    std::vector<engine::Ref<engine::SceneObject>> GizObjList; // each gizmo is one of these
    int SpawnBaseNum = 1;
    // The latest gizmo only: in a batch each one replaces the one before. It is set after
    // InitSpawnedGizmos and before AfterSpawnAGizmos, so the latter can already read it.
    engine::SpawnRef<BasicGizmos> SpawnedGizThisTime;

protected:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

    // Where the first one goes. Absent when the action cannot run.
    virtual std::optional<engine::Vec3> FindStart() const;
    // For each gizmo, in this order.
    virtual bool CheckContiSpawnGizCdt();
    // Runs when the place is settled but neither the effect nor the gizmo exists yet, so an
    // override can still shift m_spawnedPos for both.
    virtual void BeforeSpawnAGizmos() {}
    virtual void InitSpawnedGizmos(BasicGizmos& gizmo);
    // The gizmo is initialised by now, but its render order and FirstFuncAfterSpawned are still to
    // come.
    virtual void AfterSpawnAGizmos(BasicGizmos&) {}

    // Written by the check and kept between gizmos, because the straying starts from the previous
    // place.
    engine::Vec3 m_spawnedPos;

private:
    bool SetSpanwPos();
    void FollowTurnedOwner();
    bool SpawnOne();
    engine::Routine BreakSpawnGizmosOneByOne();
    void SpawnEffectAtGizSpawnPos();
    int OrderFor(TypeOfGizRenderSort sort) const;

    bool IfRandomSelectPosAroundStartPos = false; // each one strays from the one before
    float RandomRadius = 3;
    TypeOfInitSpawnedGiz InitSpawnedGizType = TypeOfInitSpawnedGiz::ByPieces;
    bool IfRandomSpawnNumOnce = false;
    int MinRandomNum = 0;
    int MaxRandomNum = 0;
    // Seconds to wait after each gizmo that was spawned; only OneByOne uses it.
    float SpawnBreakTime = 0.1f;
    TypeOfGizRenderSort GizRenderSortType = TypeOfGizRenderSort::AtTop;
    bool IfHasSpawnEffect = false;
    bool IfEffectTrack = false;
    engine::Ref<EffectAnimObj> EffectPreOnSpawn;
    TypeOfGizRenderSort EffectRenderSortType = TypeOfGizRenderSort::AtTop;
    engine::Ref<SoundEffectObj> SFXPre;

    int m_FinalSpawnNum = 1;
};

class AbActDespawnThisGizmos : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActDespawnThisGizmos>& fields);

protected:
    bool CheckSpecificExtraCond() override { return bool(GizToBeDespawned); }
    void ExecuteAction() override;

private:
    engine::Ref<BasicGizmos> GizToBeDespawned;
};

class AbActSpawnGizArroundTarget : public engine::Component {};
