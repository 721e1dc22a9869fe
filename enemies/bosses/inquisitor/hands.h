#pragma once

#include "enemies/bosses/boss_body_part.h"
#include "enemies/bosses/inquisitor/inquisitor.h"

class AbActCellPanelAndSelectCell;
class SpawnEnemyUntilNum;

// One of the Inquisitor's hands. It is built in the air, can be hit as soon as its clip says so,
// and begins to fight a little later. When it has died, its boss pays for it and builds the next.
class InquisitorHand : public BossBodyPartEnemy, public PartAnimators {
public:
    enum class HAND_TYPE { FIRE_POWER, PUNCH, DRILL, ELECTOR };

    static void Describe(engine::Fields<InquisitorHand>& fields);

    Inquisitor* RelInquisitor() const; // absent for a hand of another boss

    virtual void SetSyncAtk(bool /*isAllowed*/) {} // it may clap with the other one

    virtual void OnBuildComplete();
    void AbleToGainDmg() { ToggleSelfLogicCollider(true); }

    void Death() override;
    void OnEnterDeath() override;
    void OnEndDeath() override;

    void OnSpawned(engine::Pool& pool) override;

    HAND_TYPE HandType = HAND_TYPE::FIRE_POWER;
    Inquisitor::HAND_SIDE HandSide = Inquisitor::HAND_SIDE::LEFT;

private:
    void GetReadyToWork() override;
    void ShowAdditGroup(bool isShown);
    engine::Routine FinishBuilding();

    std::string m_BuildingName = "Building";
    engine::RoutineHandle m_DelyComplete;
};

// It drives drills up through the floor, each into a free cell of the room.
class ProjectileInquisitorHand_Drill : public InquisitorHand {
public:
    static void Describe(engine::Fields<ProjectileInquisitorHand_Drill>& fields);

    void AssignEnemyRelatedRoom(DungeonRoom& room) override;
    void OnBuildComplete() override;
    void Death() override;

    void OnDespawned() override;

private:
    void InitEnemyData() override;
    void OnSummonEnemy();

    engine::Ref<SpawnEnemyUntilNum> SpawnAbility;
    engine::Ref<AbActCellPanelAndSelectCell> CellAct;
    engine::Ref<SoundEffectObj> DrillSE;

    engine::SpawnRef<SoundEffectObj> m_SpawnedDrillSE;
};

// It cannot be hurt while it rises. A fist breaks it.
class Inquisitor_Drill : public Enemy {
public:
    static void Describe(engine::Fields<Inquisitor_Drill>& fields);

    void SpawnInviBuff(); // once in a life
    void RemoveInviBuff();
    void HitByPunch();

    void OnDespawned() override;

private:
    engine::Ref<engine::SceneObject> InviBuffPre;

    engine::SpawnRef<Buff> m_SpawnedInviBuff;
    bool m_hasBeenInvincible = false;
};
