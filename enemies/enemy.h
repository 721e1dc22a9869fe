#pragma once

#include "data/definitions/enums.h"
#include "enemies/actor/behav_avatar.h"

class AbActSpawnEnemy;
class BasicEnemyAbility;
class Buff;
class DotFromPlayer;
class Enemy;
class RangeCaution;
class SpawnSpecificWaveEnemy;

namespace ZoDirovu::Data {
struct EnemyFixedDataRecord;
}

// Whoever fights against the player. Its numbers come from its row of the enemy table, what it does
// from its tree and its abilities.
class Enemy : public BehavAvatar {
public:
    enum class TotalClassOfEnemy { General, Boss, BossPartEnemy, TaskSpecial };
    using StrengthOfEnemy = ZoDirovu::StrengthOfEnemy;
    using ImageClassOfEnemy = ZoDirovu::ImageClassOfEnemy;

    static inline engine::Signal<const SourceRef&, int> OnTookDamage; // of any enemy
    static inline engine::Signal<Enemy&> OnBeKilled;                  // by a hurt

    static void Describe(engine::Fields<Enemy>& fields);

    const ZoDirovu::Data::EnemyFixedDataRecord& FixedDataEntry() const;
    // For a while after an alarm.
    bool ForceToKnowPlayer() const { return m_CoroActive.IsRunning(); }
    bool DrawsAim() const; // a broken drone doesn't, nor a boss in the air or behind its shield
    BehavAbility* AbilityAt(int index) const override;

    void InitAvatar() override;

    // ---- Whom it belongs to

    virtual void AssignEnemyRelatedRoom(DungeonRoom& room);
    void AssignRoomActRelation(SpawnSpecificWaveEnemy& wave);
    void AssignSummonAbAct(AbActSpawnEnemy& action);
    void RemoveRoomRelation();
    void RemoveRoomActRelation();
    void RemoveAbActRelation();

    // ---- Leaving without a kill: at once, without death clip and credit

    virtual void RecycleByRecycleAction();
    void DespawnByTransportEffect();

    // ---- Alarm

    void TriggerByOutside(); // an idle one learns of the player and tells its neighbours
    void FindByBTToTirggerNearby();

    // ---- State

    void UpdateHPToMax();
    void SpawnSlowBuff(); // while terrain stands between it and where it goes
    void RemoveSlowBuff();
    void UpdateMyFlameDotInfo(DotFromPlayer& flames);
    void OnMyFlameDotEnd();

    void InitMyHpBar() override;
    void CheckIfShowPosTip();

    void Hurt(const SourceRef& source, const HitInfo& hit) override;
    void SuspendAllBehaviour() override;
    void EnterDyingInLogic() override;
    void EffectOnMoveSpeed() override;

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

    // ---- From the template

    uint32_t EnemyId = 0;
    StrengthOfEnemy EnemyStrengthClass = StrengthOfEnemy::Normal;
    ZoDirovu::EnemyJob EnemyJob = ZoDirovu::EnemyJob::Null;
    ImageClassOfEnemy EnemyImageClass = ImageClassOfEnemy::Machanical; // the kind of its wreck
    std::vector<engine::Ref<BasicEnemyAbility>> MyAbilityList;
    bool ActiveAfterHit = true;
    float m_ActiveKeepTime = 2;
    engine::Ref<RangeCaution> RangeCautioner;

    // ---- Of this life

    TotalClassOfEnemy EnemyTotalClass = TotalClassOfEnemy::General;
    float SearchRange = 0; // so far it follows whom it knows
    float CautionRange = 0;
    engine::SpawnRef<DotFromPlayer> FlameDotBuff;
    int FlameDotLayers = 0;

protected:
    virtual void InitEnemyData();
    void InitSpriteObjComponent() override;
    void InitRadarAsDefault() override;
    void InitMyAbilities() override;
    void ActiveComponent() override;
    void GetReadyToWork() override;

private:
    bool IsOfBoss() const;
    void ShowBarInPlayersRoom();
    void ShowValuesOnBar();
    void LeaveTheLevel();
    engine::Routine KnowThePlayer();
    void TurnToPlayersSide();
    engine::Routine RecycleInNextFrame();

    engine::SpawnRef<SpawnSpecificWaveEnemy> SpawnSourceRoomAct;
    engine::SpawnRef<AbActSpawnEnemy> SpawnSourceAbAct;
    engine::SpawnRef<Buff> m_SpawnedSlowBuff;
    engine::RoutineHandle m_CoroActive;
    bool m_wasKilled = false;
};
