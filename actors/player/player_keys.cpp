/*
 * Turns the player's keys into acts of the mecha and keeps the bans that can refuse them. The
 * normal and the special key first ask CanProcessKeyFunc; the special key then acts by the type in
 * force, where cooling runs on its own cooldown and the other types on that of m_specialKey. Bans
 * are laid under a source object and have to be lifted under the same one. A stay in a machine is
 * such a ban, laid on entry and lifted on exit. Interactive objects are kept in two slots, the
 * current one and the one before it.
 */
#include "actors/player/player.h"

#include "abilities/buffs/buff.h"
#include "enemies/automata/automata.h"
#include "equipment/basic_engine.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/framework/window.h"
#include "ui/manager/ui_manager.h"
#include "world/interactive/interactive_obj.h"

// The orders that the controls give, and who may forbid the mecha to obey them.

bool Player::CanProcessKeyFunc() const {
    const MainLevelScene& level = *MainLevelScene::Instance();
    // All of this is judged at the moment of the press and nothing is queued, so a press made
    // while a window is open is lost.
    return !IsShutDown() && IsFreeToAct() && level.IsOngoing() &&
           level.GameActionMode() == MainLevelScene::ActionModeOfGame::FightMode &&
           !Kelvane::Window::Current();
}

bool Player::CanSwitchWeapon() const {
    return AvaWithIndeWeapon::CanSwitchWeapon() && IsFreeToAct();
}

// ---- What fires along with the weapon. Each of them minds its own cooldown.

void Player::ClickNormalKeyFunc() {
    if (CanProcessKeyFunc()) TriggerExtraFuncOnWeaponFire();
}

// The key, the routine that runs each frame and active cooling all end up here. It asks about no
// ban or shutdown itself, so a caller that cares must do so first.
void Player::TriggerExtraFuncOnWeaponFire() {
    for (Automata& am : MyAutomataList)
        if (am.AbExeByPlayerAction) am.TriggerTheAbExecutionByPlayerAct();
    ForEachBodyPart(&BodyEquipment::TriggerIndePartFireFunc);
}

void Player::ToggleOnTriggerExtraFuncOnWeaponFire() {
    // Without this a second call would leave two routines running, and the extras would be
    // triggered twice a frame.
    m_coroExtraFuncOnWeapon.Stop();
    m_coroExtraFuncOnWeapon = Start(FireExtrasInEachFrame());
}

engine::Routine Player::FireExtrasInEachFrame() {
    while (true) {
        co_await engine::NextFrame();
        TriggerExtraFuncOnWeaponFire();
    }
}

// ---- The special key

void Player::ClickSpecialKeyFunc() {
    if (!CanProcessKeyFunc()) return;
    switch (GetCurrentSpecialFuncType()) {
    // Cooling doesn't ask m_specialKey.TryToUse: ActiveDissCurWeaponHeat checks and starts its own
    // cooldown.
    case SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL:
        return ActiveDissCurWeaponHeat();
    case SPECIAL_KEY_FUNC_TYPE::DIR_OVER_HEAT:
        if (m_specialKey.TryToUse()) OverheatCurWeapon();
        return;
    case SPECIAL_KEY_FUNC_TYPE::SKILL_LV_UP:
        if (m_specialKey.TryToUse()) RaiseSkillLevel();
    }
}

// It asks only while the cooling refuses: holding the key adds nothing to the press.
void Player::HoldSpecialKeyFunc() {
    if (CanProcessKeyFunc() && SpecialKeyCond()) ActiveDissCurWeaponHeat();
}

bool Player::SpecialKeyCond() const {
    return GetCurrentSpecialFuncType() == SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL && ActDissHeatIsCD();
}

float Player::SpecialKeyReadyIn() const {
    if (GetCurrentSpecialFuncType() != SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL)
        return m_specialKey.SecondsLeft();
    // The passed time counts upwards: 3 seconds into a cooldown of 8 leaves 5. The flag has to be
    // asked first, because the passed time stays where it stopped, and a cooldown lengthened later
    // would seem to be running again.
    return ActDissHeatIsCD() ? CurActDissHeatCD - m_passTimeOfActDissHeatCD : 0;
}

void Player::RaiseSkillLevel() {
    OnTriggerSpecialKeyFunc.Raise(SPECIAL_KEY_FUNC_TYPE::SKILL_LV_UP);
    // The buff carries just the strength that CurAAbLevel counts as one level.
    PlaceBuff(*m_ActiveSkillLvBuff, *this,
              {.effectValue = k_strengthOfALevel, .duration = m_ActiveSkillLvEffectTime});
}

void Player::OverrideSpeKeyFun(SPECIAL_KEY_FUNC_TYPE newType) {
    m_specialKey.Override(newType);
    OnChangedSpecialKeyFunc.Raise(newType);
}

bool Player::RemoveSpeKeyFunc(SPECIAL_KEY_FUNC_TYPE type) {
    const bool wasThere = m_specialKey.Remove(type);
    // Listeners are told even when nothing was removed, and hear the type that holds now, not the
    // one taken away.
    OnChangedSpecialKeyFunc.Raise(GetCurrentSpecialFuncType());
    return wasThere;
}

// ---- Bans

void Player::TogglePlayerActionPermit(bool allow, const engine::SceneObject& sourceObj) {
    m_actBans.Toggle(allow, sourceObj);
    // Lifting a ban starts nothing. Laying one must also stop what is already under way, the walk
    // and the fire.
    if (allow) return;
    StopMoving();
    if (EngineMode()) EngineMode()->StartCheckIfStoppedMoving();
    if (CurrentWeapon()) CurrentWeapon()->InterruptFire();
}

void Player::TogglePlayerActionPermitByMap(bool allow, const engine::SceneObject& gameObject) {
    m_isBanActByMap = !allow;
    TogglePlayerActionPermit(allow, gameObject);
}

void Player::SuspendAllBehaviour() {
    AvaWithIndeWeapon::SuspendAllBehaviour();
    if (CurrentWeapon()) CurrentWeapon()->InterruptFire();
    SuspendAllActiveSkill();
}

void Player::SuspendAllActiveSkill() { ForEachBodyPart(&BodyEquipment::SuspendMyActiveAbility); }

void Player::BanAllBehaviourByBuff(Buff& buff) {
    AvaWithIndeWeapon::BanAllBehaviourByBuff(buff);
    ForEachBodyPart([&](BodyEquipment& part) { part.BanSkillReleaseByGo(buff.Object()); });
}

void Player::RecoverAllBehavByB(Buff& buff) {
    AvaWithIndeWeapon::RecoverAllBehavByB(buff);
    ForEachBodyPart([&](BodyEquipment& part) { part.RecoverSkillReleaseByGo(buff.Object()); });
    RecoverRotWByGo(buff.Object());
}

void Player::BanCanMoveByGo(engine::SceneObject& go) {
    AvaWithIndeWeapon::BanCanMoveByGo(go);
    if (EngineMode()) EngineMode()->StopMovingOnBanMove();
}

// Unlike the other bans, twice is once. It holds with or without a weapon.
void Player::BanFireByGo(engine::SceneObject& go) {
    // Lifts what this object laid before, so that one RecoverCanFireByGo is enough however often
    // it banned.
    LimitFireGOList.Toggle(true, go);
    LimitFireGOList.Toggle(false, go);
    JudgeCanFire();
}

void Player::RecoverCanFireByGo(engine::SceneObject& go) {
    LimitFireGOList.Toggle(true, go);
    JudgeCanFire();
}

void Player::JudgeIsShutDown() {
    AvaWithIndeWeapon::JudgeIsShutDown();
    UIManager::ToggleShutdownEffect(IsShutDown());
}

// ---- In the hands of a machine

void Player::EnterEquipmentActionMode(engine::SceneObject& mlm) {
    TogglePlayerActionPermit(false, mlm);
    SetIdelAnimator();
    TurnWeaponSlowly(CharaToward);
    ForEachPart(Parts::All, &Equipment::OnEnterMachineLab);
}

void Player::ExitEquipmentActionMode(engine::SceneObject& mlm) {
    Start(EnterAndStand());
    SetIdelAnimator();
    PlayerMoveState = StateOfPlayerMove::Idle;
    TogglePlayerActionPermit(true, mlm);
    ForEachPart(Parts::All, &Equipment::OnLeaveMachineLab);
    CheckCurElecValue();
}

// ---- What it stands by. It remembers one more than that.

void Player::SetCurInteractObj(InteractiveObj& obj) {
    if (m_CurInteractObj == &obj) return;
    // Beside A, then meeting B and C, it ends with C current and B remembered; A is dropped. An
    // empty current slot doesn't wipe out the remembered one.
    if (m_CurInteractObj) m_LastInteractObj = m_CurInteractObj;
    m_CurInteractObj = &obj;
    StopMovingSE();
}

void Player::RemoveInteractObj(InteractiveObj& obj) {
    if (m_CurInteractObj == &obj)
        m_CurInteractObj = nullptr;
    else if (m_LastInteractObj == &obj)
        m_LastInteractObj = nullptr;
    // The slot is emptied before the call, so the remembered object can become the current one
    // without also standing in the second slot.
    if (m_LastInteractObj) std::exchange(m_LastInteractObj, {})->MeetThePlayerAnew();
}

void Player::ForgetInteractObj(InteractiveObj& obj) {
    // The check matters: given an object in neither slot, RemoveInteractObj would still empty the
    // second slot and make that object meet the player anew.
    if (m_CurInteractObj == &obj || m_LastInteractObj == &obj) RemoveInteractObj(obj);
}

void Player::InteractAction() {
    if (!m_CurInteractObj) return;
    m_CurInteractObj->OnBeInteracted();
    // With A current and B remembered, one press acts on A and the next on B, so both can be
    // reached without moving.
    if (m_LastInteractObj) SwitchLNCInteractObj();
}

void Player::SwitchLNCInteractObj() {
    std::swap(m_CurInteractObj, m_LastInteractObj);
    if (m_CurInteractObj) m_CurInteractObj->MeetThePlayerAnew();
}
