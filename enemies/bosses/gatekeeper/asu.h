#pragma once

#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_body_part.h"

// A host that lays traps and lets out dogs. It has no knock-down, and takes them all with it.
class ASU_Host : public BasicBoss {
public:
    static void Describe(engine::Fields<ASU_Host>& fields);

    void StartHitBackForceMove(const SourceRef&, engine::Vec2, float, float,
                               TypeOfBehavLimit) override {}
    void Death() override;
    void OnDespawned() override;

private:
    engine::Ref<BasicObj> SortPart; // what is left standing of it
};

// It unfolds and waits. Whatever ends it, its death clip sends out a shock wave.
class ASU_Trap : public BossBodyPartEnemy {
public:
    enum class TRAP_STATE { EXPAND = 1, STAND_BY, ON_EXECUTE, BACK };

    static void Describe(engine::Fields<ASU_Trap>& fields);

    void GetReady();
    void EmitShockWave();

    bool CheckSpecificStateByIndex(int index) const override { return index == int(TrapState); }
    void ChangeCurSpecStateByIndex(int index) override;
    void InitMyHpBar() override;
    void Death() override;

protected:
    void InitEnemyData() override;

private:
    engine::Ref<BasicEnemyAbility> LaunchShockPro;
    engine::Ref<engine::SpriteRenderer> AlterRange; // shows how near one may come

    TRAP_STATE TrapState = TRAP_STATE::EXPAND;
};

// For a moment after its lunge it sets off traps, like the player.
class ASU_Dog : public Enemy {
public:
    enum class DOG_STATE { NORMAL = 1, CAN_CATCH };

    bool CheckSpecificStateByIndex(int index) const override { return index == int(DogState); }
    void ChangeCurSpecStateByIndex(int index) override;
    void RecoverAllBehavByB(Buff& buff) override; // after a shutdown
    void Death() override;
    void OnSpawned(engine::Pool& pool) override;

    DOG_STATE DogState = DOG_STATE::NORMAL;
};
