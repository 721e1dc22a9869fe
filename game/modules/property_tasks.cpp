/*
 * Raises the mecha's rates at a launch by an influence that grows with level and counted deaths. A
 * running task connects AffectTarget to OnEnterDungeon; when that signal comes, it works out the
 * influence and passes it to RateTask, which adds it to one rate and calls the effect that goes
 * with it.
 */
#include "game/modules/property_tasks.h"

#include "actors/player/player.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"

namespace ZoDirovu::ModuleStack {

void DeathNumberAffectPropertyTaskConfig::Describe(
    engine::Fields<DeathNumberAffectPropertyTaskConfig>& fields) {
    fields.Base<TaskConfig>();
    fields.Add<&DeathNumberAffectPropertyTaskConfig::m_influenceValue>();
}

void AffectPropertyTask::RunImpl() {
    KeepWhileRunning(
        MainLevelScene::OnEnterDungeon.Connect(this, &AffectPropertyTask::AffectTarget));
}

void AffectPropertyTask::AffectTarget() {
    // The level and the deaths are read here and not in RunImpl, so later changes count at the
    // next launch. With 0.1 as the value, level 2 and 3 deaths make 0.6, if the bounds allow it.
    AffectTargetImpl(*Player::Current(), Numbers().GetInfluenceValue(Level()));
}

template <auto rate, auto effect> class RateTask : public AffectPropertyTask {
    void AffectTargetImpl(Player& mecha, float influence) final {
        // Tasks on the same rate add up: 0.2 and 0.3 raise it by 0.5. The sum comes first, so that
        // the effect call finds the new rate.
        mecha.*rate += influence;
        (mecha.*effect)();
    }
};

using AttackSpeedTask = RateTask<&Player::GlobalAttackSpeedRate, &Player::EffectOnAtkSpeed>;
using MoveSpeedTask = RateTask<&Player::GlobalMoveSpeedRate, &Player::EffectOnMoveSpeed>;
using ShieldTask = RateTask<&Player::GlobalMaxShieldVRate, &Player::EffectOnMaxShieldV>;
using StructureTask = RateTask<&Player::GlobalMaxStructVRate, &Player::EffectOnMaxStructV>;
using DamageTask = RateTask<&Player::GlobalWDmgRate, &Player::EffectOnPerHitDamage>;

// Tasks on one rate still need a class each, because they are registered by type.
class AttackSpeedPropertyTask final : public AttackSpeedTask {};
class MoveSpeedPropertyTask final : public MoveSpeedTask {};
class MobilityOptimizeTask final : public MoveSpeedTask {};
class MaxShieldPropertyTask final : public ShieldTask {};
class ShieldUpgradeTask final : public ShieldTask {};
class MaxStrcutPropertyTask final : public StructureTask {};
class FacilityMaintenanceTask final : public StructureTask {};
class Comm final : public StructureTask {};
class WeaknessAnalysisTask final : public DamageTask {};

void RegisterPropertyTasks() {
    engine::RegisterClasses<DeathNumberAffectPropertyTaskConfig, AttackSpeedPropertyTask,
                            MoveSpeedPropertyTask, MobilityOptimizeTask, MaxShieldPropertyTask,
                            ShieldUpgradeTask, MaxStrcutPropertyTask, FacilityMaintenanceTask, Comm,
                            WeaknessAnalysisTask>();
}

} // namespace ZoDirovu::ModuleStack
