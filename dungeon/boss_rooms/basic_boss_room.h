#pragma once

#include "dungeon/boss_rooms/stage_loan.h"
#include "dungeon/dungeon_room.h"
#include "engine/routine.h"
#include "foundation/values/limited.h"

class BasicBoss;
class BossRoomCabin;
class Buff;
class SoundEffectObj;
enum class BOSS_HP_BAR_TYPE;

// The last room of a level. It spawns its boss at the first entry, stages the entrance, the
// knock-downs and the defeat, and then drops the cabin that leads on.
class BasicBossRoom : public DungeonRoom {
public:
    enum class StateOfBossBattle { Inactive, BossOnStageShow, InBattle, BattleFinished };
    using Place = engine::Ref<engine::SceneObject>;

    static void Describe(engine::Fields<BasicBossRoom>& fields);

    bool IsInBattle() const { return BossBattleState == StateOfBossBattle::InBattle; }
    DungeonRoom& LinkedNormalRoom() const;                       // throws unless there is just one
    const engine::SceneObject* MoveDestination(int index) const; // absent beyond the list
    float CamLookBossHitDownTotalTime() const;

    void LookAtBossFirstly(); // begins the entrance, where that doesn't begin by itself

    // ---- What the boss tells it

    void AfterBossStageAnimEnd();
    void LookAtBossOnHitDown();
    void StopLookAtBossOnHitDown();
    virtual void OnBossBeDefeated(); // it is told once
    void AfterBossDeathAnimEnd();

    // ---- As a room

    void InitRoomData() override;
    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;
    void OnPlayerEnterRoom() override;
    void OnExitRoom() override;
    void ClearThisRoom() override;
    void OnPlayFailedInTheRoom() override;
    engine::Vec3 ArrivalPlace() const override;

    // ---- From the template

    engine::Ref<engine::SceneObject> BossPrefab;
    Place BossSpawnTrans;
    Place PlayerArrivePos;
    std::vector<Place> MoveDestinationPosList; // for the boss and its parts
    engine::Ref<BossRoomCabin> CabinToNextLv;
    int NextLvIndex = 0;
    bool IfAutoOnStageShowAfterEnter = true;
    bool IfLookAtBossOnHitDown = false;

    // ---- Of this life

    StateOfBossBattle BossBattleState = StateOfBossBattle::Inactive;
    engine::SpawnRef<BasicBoss> CurMainBoss;
    bool HasDefeatedBoss = false;
    // Whoever stages a show of its own here borrows through this, so that all comes back in the
    // end.
    StageLoan Loan{*this};

protected:
    void InitWhenSpawned() override;
    bool BlocksAWayOut(engine::Vec3 place) const override;

    virtual void SpawnTheBoss();
    virtual engine::Routine BossOnStage();
    virtual bool ShowsTransportMachineAfterwards() const { return true; }

private:
    void FuncOnPlayerEnterBossRoom();
    engine::Routine LookAtBossThenOnStageShow();
    engine::Routine OnBossStageEnd();
    engine::Routine CamMotionOnBossHitDown();
    void LookAtDefeatedBoss();
    engine::Routine DelayCamLookAtPlayer();
    void LandCabin();
    engine::Routine DelyWithFallSE();
    void ShowCabinLand();
    void LookAtBoss(float travelTime);
    void StopShows();
    void ShowTransportMachine(bool isShown);
    void ShowReward(bool isShown);

    BOSS_HP_BAR_TYPE BossHpBarType{};
    float WaitingTimeOnEnterRoom = 1.25f;
    float BossStageShowCamMoveTime = 1.25f;
    float BossDeathCamMoveTime = 0.75f;
    float CamMoveTimeOnHitDown = 0.75f;
    float StayLookBossHitDownTime = 1.5f;
    Kelvane::Optional<float> m_overrideCameraSize;
    engine::Vec2 m_cameraOffset;  // from the player, while it is here
    engine::Vec2 m_cameraLeaning; // towards the middle, so that a tall boss stays in view
    engine::Ref<SoundEffectObj> CabinFallingSEPre;

    engine::RoutineHandle m_entrance, m_afterEntrance, CamCoroOfBossHitDown, m_afterDeath;
    engine::SpawnRef<Buff> InvinBuff_LookBossHitDown;
    engine::SpawnRef<Buff> _clearInviBuff;
};

// The room of the heavy gunner, who needs nothing more of it.
class GKK36BossRoom : public BasicBossRoom {};
