/*
 * Puts the mecha or the game into a state and takes it back later. ExecuteAction applies the
 * change, and Undo reverses it when the action fails, stops, despawns or runs out of time,
 * depending on the action. Where the target can change in between, such as the weapon's fire or
 * the engine's dash, the action remembers what it touched and reverses it there. Several Undo
 * methods tolerate a player or level that has gone.
 */
#include "actions/player/state_actions.h"

#include "abilities/gear_skill.h"
#include "abilities/passive_ability.h"
#include "abilities/weapon_fire.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "equipment/basic_engine.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"

// ---- The special key, and the blaze that goes with one of its functions

void AbActChangeSpecialKeyFunction::Describe(
    engine::Fields<AbActChangeSpecialKeyFunction>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActChangeSpecialKeyFunction::m_specialKeyFuncType>();
}

void AbActChangeSpecialKeyFunction::ExecuteAction() {
    MyPlayer->OverrideSpeKeyFun(m_specialKeyFuncType);
}

void AbActChangeSpecialKeyFunction::Undo() {
    // The function is removed by its type, so m_specialKeyFuncType has to stay the same between
    // execution and undoing.
    if (MyPlayer) MyPlayer->RemoveSpeKeyFunc(m_specialKeyFuncType);
}

void AbActAbleHeatVFXPermission::ExecuteAction() { MyPlayer->ChangeSuperHeatEffectPer(true); }

void AbActAbleHeatVFXPermission::Undo() {
    if (MyPlayer) MyPlayer->ChangeSuperHeatEffectPer(false);
}

// ---- Permits

void OpenProSpecialPermit::Describe(engine::Fields<OpenProSpecialPermit>& fields) {
    using A = OpenProSpecialPermit;
    fields.Base<BasicAbAction>();
    fields.Add<&A::BouncePermit, &A::ThroughPermit, &A::WeaponAimLaser, &A::SpdUpAfterClear>();
}

void OpenProSpecialPermit::Permit(bool allow) {
    if (!MyPlayer) return;
    const auto list = [&](Player::Passives& passives) {
        // The lists hold the passive ability itself and not a flag, so taking one permit back
        // leaves the entries of other abilities in place.
        allow ? passives.Add(*RelativePAb) : passives.Remove(*RelativePAb);
    };
    if (BouncePermit) list(MyPlayer->ProBouncePAbList);
    if (ThroughPermit) list(MyPlayer->ProThroughPAbList);
    if (WeaponAimLaser) list(MyPlayer->WeaponAimLaserList);
    if (SpdUpAfterClear) {
        MyPlayer->SpdUpAfterClear = allow;
        allow ? MyPlayer->HurryBetweenFights() : MyPlayer->StopHurrying();
    }
}

// ---- Another weapon

bool AbActSwitchWeapon::CheckSpecificExtraCond() {
    return MyPlayer && MyPlayer->CurrentWeapon() && MyPlayer->UnuseWeapon();
}

void AbActSwitchWeapon::ExecuteAction() {
    // A trigger that comes while the routine still waits is dropped; two routines could switch
    // there and back.
    if (!m_OnlineChecker.IsRunning()) m_OnlineChecker = Start(SwitchWhenIdle());
}

engine::Routine AbActSwitchWeapon::SwitchWhenIdle() {
    // Both weapons are checked anew each frame, since either may be gone by the time the one in
    // hand is idle.
    while (CheckSpecificExtraCond()) {
        if (MyPlayer->CurrentWeapon()->CheckWAnimInTargetTag("Idle")) {
            MyPlayer->SwitchWeapon();
            co_return;
        }
        co_await engine::NextFrame();
    }
}

// ---- Another fire

void AbActSwitchWFireAbFireAct::Describe(engine::Fields<AbActSwitchWFireAbFireAct>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActSwitchWFireAbFireAct::TargetFireActSortIndex>();
}

BasicWeaponFireAb* AbActSwitchWFireAbFireAct::FireAbInHand() const {
    const BasicWeapon* weapon = MyPlayer ? MyPlayer->CurrentWeapon() : nullptr;
    return weapon ? weapon->MyFireAb() : nullptr;
}

void AbActSwitchWFireAbFireAct::ExecuteAction() {
    if (EffectedFireAb != FireAbInHand()) Undo(); // or the last weapon would keep it for ever
    // The fire ability is remembered because the player may hold another weapon by the time of
    // Undo. If weapon A was changed and B is now in hand, A is recovered first and B is changed
    // after it.
    EffectedFireAb = FireAbInHand();
    EffectedFireAb->SwitchCurFireActByOutsideAct(*this);
}

void AbActSwitchWFireAbFireAct::Undo() {
    if (EffectedFireAb) std::exchange(EffectedFireAb, {})->RecoverFireActByOutsideAct(*this);
}

// ---- Super cool

void AbActChangeSuperCoolState::Describe(engine::Fields<AbActChangeSuperCoolState>& fields) {
    using A = AbActChangeSuperCoolState;
    fields.Base<BasicAbAction>();
    fields.Add<&A::TargetFlameoutState, &A::WithEffectTime, &A::EffectTime,
               &A::EffectWithPlayerBaseParam, &A::m_SFXOnChangeToTargetState>();
}

// This action works on the current player and not on MyPlayer, here and in each later step.
bool AbActChangeSuperCoolState::CheckSpecificExtraCond() { return Player::Current(); }

void AbActChangeSuperCoolState::ExecuteAction() {
    Player& player = *Player::Current();
    // A state that another action has brought is that one's to end, and never to be brought back.
    if (player.SuperCoolState() != TargetFlameoutState)
        m_OriFlameoutState = player.SuperCoolState();
    // The old timer must go before a new one starts, or it would end the state early; this way the
    // time counts from the last execution.
    m_CoroTimer.Stop();
    player.ChangeSuperCoolState(TargetFlameoutState);

    // With a factor of 1, an added value of 1 and an EffectTime of 2, the state lasts 3 seconds.
    const float lengthened =
        player.AdditSuperCoolTimePercent * EffectTime + player.AdditSuperCoolTimeValue;
    if (WithEffectTime)
        m_CoroTimer = Start(EndAfter(EffectWithPlayerBaseParam ? lengthened : EffectTime));
    PlaySound(m_SFXOnChangeToTargetState, player.Position());
}

engine::Routine AbActChangeSuperCoolState::EndAfter(float seconds) {
    co_await engine::Seconds(double(seconds));
    UndoOnce();
}

void AbActChangeSuperCoolState::StopWork() {
    // Without this, a timer left over from the stopped action could still wake up and undo a later
    // execution.
    m_CoroTimer.Stop();
    UndoOnce();
}

void AbActChangeSuperCoolState::Undo() {
    // Empty means that this action did not change the state, so it leaves it alone. Emptying it
    // here also lets the next execution remember a fresh one.
    const auto before = std::exchange(m_OriFlameoutState, {});
    if (before && Player::Current()) Player::Current()->ChangeSuperCoolState(*before);
}

// ---- No dash

namespace {
// A condition that does not hold under any circumstances: added to a dash, it bans it.
struct FailureCondition : AbActCondition {
    bool CheckCondition() override { return false; }
};
} // namespace

AbActCondition& AbActBanCommonEngineDash::GetSpanwedCondition() {
    // The condition is made on first use, as a child of this action's object, and then shared by
    // all the banned dashes, so that Undo can remove the very same one from each.
    if (!m_SpawnedCondition)
        m_SpawnedCondition =
            &engine::SceneObject::Create("FailureCondition", &Object()).Add<FailureCondition>();
    return *m_SpawnedCondition;
}

BasicBEActiveAb* AbActBanCommonEngineDash::Dash() const {
    const BasicEngine* legs = MyPlayer ? MyPlayer->EngineMode() : nullptr;
    return legs ? legs->ExtraAbility() : nullptr;
}

bool AbActBanCommonEngineDash::CheckSpecificExtraCond() {
    // A dash that is already banned is refused, so it gets the condition once. A newly installed
    // engine brings another dash, which passes and joins the list.
    return Dash() && std::find(m_banned.begin(), m_banned.end(), Dash()) == m_banned.end();
}

void AbActBanCommonEngineDash::ExecuteAction() {
    Dash()->AddExtraCondition(GetSpanwedCondition());
    m_banned.emplace_back(Dash());
}

void AbActBanCommonEngineDash::Undo() {
    // Dashes that have gone since are skipped. An empty list means the condition may not exist
    // yet, and then the loop does not touch it.
    for (const auto& dash : std::exchange(m_banned, {}))
        if (dash) dash->RemoveExtraCondition(*m_SpawnedCondition);
}

void AbActBanCommonEngineDash::OnDespawned() {
    // Undoing comes before the base class's own despawning, while the list of dashes and the
    // condition are still at hand.
    UndoOnce();
    BasicAbAction::OnDespawned();
}

// ---- Slow motion

void AbActBulletTime::Describe(engine::Fields<AbActBulletTime>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActBulletTime::m_EffectValue, &AbActBulletTime::m_PassiveWorkTime>();
}

void AbActBulletTime::InitClock(float passiveWorkTime, float effectValue) {
    m_EffectValue = effectValue;
    // The timer runs on the slowed clock, so real seconds are scaled down: 4 real seconds at a
    // scale of 0.3 are 1.2 seconds of game time.
    m_PassiveWorkTime = passiveWorkTime * effectValue;
}

void AbActBulletTime::ExecuteAction() {
    MainLevelScene::Instance()->ChangeTimeScale(&Object(), m_EffectValue,
                                                ETypeOfTimeChange::BulletTime);
    m_timer = Start(FailInTheEnd());
}

engine::Routine AbActBulletTime::FailInTheEnd() {
    co_await engine::Seconds(double(m_PassiveWorkTime));
    // Running out of time ends the action as a failure, the same way out as losing its cause.
    // Nothing may follow this call, since Undo stops the timer that this routine belongs to.
    FailureAction();
}

void AbActBulletTime::Undo() {
    m_timer.Stop();
    if (MainLevelScene* level = MainLevelScene::Instance())
        level->RestoreTimeScale(&Object(), m_EffectValue, ETypeOfTimeChange::BulletTime);
}

void AbActBulletTime::OnDespawned() {
    UndoOnce();
    BasicAbAction::OnDespawned();
}
