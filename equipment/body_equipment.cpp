/*
 * Gives armor and engine their shared behavior: it routes the skill stick to the main or the extra
 * skill, works out the values of the projectiles, and passes state changes on to the skills and
 * the independent part. A press first has to pass CanReleaseSkill, then goes to the main skill or,
 * without one, to the extra skill. For projectiles, GetPropRateFromAAbAct leaves rates that the
 * next UpdateProPropByOutside uses up. Either skill and the independent part may be absent, so
 * calls to them go through ForEachSkill or a test.
 */
#include "equipment/body_equipment.h"

#include "abilities/gear_skill.h"
#include "actions/gear/engine_dash.h"
#include "actions/launch/gear_launch.h"
#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "equipment/anim_relays.h"
#include "equipment/independent_part.h"
#include "game/flow/level/main_level_scene.h"
#include "projectiles/abstract_projectile.h"
#include "ui/framework/window.h"

void BodyEquipment::Describe(engine::Fields<BodyEquipment>& fields) {
    using B = BodyEquipment;
    fields.Base<Equipment>();
    fields.AddAs<&B::m_indiePartObj>("IndiePartObj");
    fields.AddAs<&B::m_myActiveAbility>("MyActiveAbility");
    fields.AddAs<&B::m_extraAbility>("ExtraAbility");
    fields.Add<&B::CanTurnToward, &B::ExtraAbAnim, &B::CurLaunchProVec>();
}

// Main skill first, then the extra one. std::invoke lets a call be either a lambda that takes the
// skill or a pointer to one of its member functions.
template <class Call> void BodyEquipment::ForEachSkill(Call call) const {
    for (BasicBEActiveAb* skill : {MyActiveAbility(), ExtraAbility()})
        if (skill) std::invoke(call, *skill);
}

// ---- On and off the mecha

void BodyEquipment::OnSpawned(engine::Pool& pool) {
    Equipment::OnSpawned(pool);
    if (auto* relay = MySprite().Find<BodyEquipAnimEvent>()) relay->InitAnimEvent(*this);
    // Each animator listed must have a CommonEqSkillAnimEvent on its object, as the result of Find
    // is used at once; the sprite's relay above may be missing.
    for (const auto& animator : ExtraAbAnim)
        animator->Object().Find<CommonEqSkillAnimEvent>()->m_RelativeBE = this;
    if (m_indiePartObj) {
        m_indiePartObj->TheOriginalInit(*this);
        AlsoFlash(m_indiePartObj->SpriteCR());
    }
}

void BodyEquipment::OnBeEquiped() {
    Equipment::OnBeEquiped();
    if (m_indiePartObj) m_indiePartObj->ToggleShow(true);
}

void BodyEquipment::BeginToWork() {
    if (MainLevelScene::Instance()->GameState() == MainLevelScene::GameTotalState::Initialization)
        return;
    // Activated before the rest, because SyncIdleStateWithAnotherBE starts its routine only on an
    // active object.
    Object().SetActive(true);
    SpecialInitAction();
    SyncIdleStateWithAnotherBE();
}

void BodyEquipment::SpecialInitAction() {
    // The skills learn their owner before the base class does its part, and get their level last,
    // from the player.
    ForEachSkill([this](BasicBEActiveAb& skill) { skill.AssignRelativeObj(*this); });
    Equipment::SpecialInitAction();
    if (m_indiePartObj) m_indiePartObj->ReadyToWork();
    UpdateAAbLvByStrength(RelativePlayer()->CurAAbLevel());
}

void BodyEquipment::OnBeUnloaded() {
    ForEachSkill(&BasicBEActiveAb::OnMyBodyEqBeUnload);
    EndDashes();
    // Bans left by objects would otherwise still hold when this equipment is installed again.
    LimitSkillReleaseGoList.Clear();
    if (m_indiePartObj) m_indiePartObj->OnMyBEUnloaded();
    Equipment::OnBeUnloaded();
    SpecialUnloadAction();
    BeHidden();
}

void BodyEquipment::OnEnterMachineLab() {
    Equipment::OnEnterMachineLab();
    if (m_indiePartObj) m_indiePartObj->SetLockedState();
    ForEachSkill(&BasicBEActiveAb::OnPlayerEnterMachineLab);
}

void BodyEquipment::OnPlayerLeaveCurRoom() { ForEachSkill(&BasicBEActiveAb::OnPlayerLeaveCurRoom); }

// ---- The skill stick

BasicBEActiveAb* BodyEquipment::SkillOfStick() const {
    return m_myActiveAbility ? MyActiveAbility() : ExtraAbility();
}

TypeOfReleaseSkillAct BodyEquipment::ReleaseSkillActType() const {
    // Without a main skill the answer is OnceRelease. The key functions rest on this: once they
    // have seen another type, they use m_myActiveAbility without a null test.
    return m_myActiveAbility ? m_myActiveAbility->ReleaseSkillActType
                             : TypeOfReleaseSkillAct::OnceRelease;
}

bool BodyEquipment::CanReleaseSkill() const {
    if (TotalState() == EquipmentState::Locked) return false;

    const MainLevelScene& level = *MainLevelScene::Instance();
    // One affordable skill opens the gate, even if it is not the one the stick will release.
    const auto isAffordable = [](auto* skill) { return skill && skill->CheckIfHasEnoughElec(); };
    return level.GameActionMode() == MainLevelScene::ActionModeOfGame::FightMode &&
           level.IsOngoing() && !Kelvane::Window::Current() &&
           (isAffordable(MyActiveAbility()) || isAffordable(ExtraAbility())) &&
           RelativePlayer()->IsFreeToAct();
}

float BodyEquipment::GetActiveAbilityCDRate() const {
    return m_myActiveAbility ? m_myActiveAbility->CDRate() : 0;
}

void BodyEquipment::KeyFunc_PressSkillKey() {
    if (!CanReleaseSkill()) return;

    // This type only shows its HUD on the press and is released when the key comes up; the others
    // are released at once.
    if (ReleaseSkillActType() == TypeOfReleaseSkillAct::ComfirmReleaseOnKeyUp)
        m_myActiveAbility->ShowSkillHUD();
    else if (m_myActiveAbility)
        ReadyToReleaseSkill();
    else
        ReadyToReleaseExSkill();
}

void BodyEquipment::KeyFunc_SkillKeyKeepDown() {
    if (ReleaseSkillActType() == TypeOfReleaseSkillAct::OnceRelease || !CanReleaseSkill()) return;

    m_myActiveAbility->CheckAAbExeCondition();
    if (m_myActiveAbility->CanReleaseSkill()) m_myActiveAbility->UpdateSkillHUD();
}

void BodyEquipment::KeyFunc_SkillKeyUp() {
    // Comes before the gate, so the HUD closes and a held skill ends even when CanReleaseSkill
    // says no, as when a window has opened.
    CancelSkillKey();
    if (ReleaseSkillActType() == TypeOfReleaseSkillAct::ComfirmReleaseOnKeyUp && CanReleaseSkill())
        ReadyToReleaseSkill();
}

void BodyEquipment::CancelSkillKey() {
    if (ReleaseSkillActType() == TypeOfReleaseSkillAct::OnceRelease) return;

    m_myActiveAbility->CloseSkillHUD();
    if (ReleaseSkillActType() == TypeOfReleaseSkillAct::EndSkillOnKeyUp)
        m_myActiveAbility->EnterSkillEndByOutside();
}

void BodyEquipment::ReadyToReleaseSkill() {
    if (m_myActiveAbility) m_myActiveAbility->ReadyToExeAAb();
}

void BodyEquipment::ReadyToReleaseExSkill() {
    if (m_extraAbility) m_extraAbility->ReadyToExeAAb();
}

// ---- Its skills

void BodyEquipment::BanSkillReleaseByGo(const engine::SceneObject& go) {
    // Here false adds the ban; true, in the method below, takes it back.
    LimitSkillReleaseGoList.Toggle(false, go);
}

void BodyEquipment::RecoverSkillReleaseByGo(const engine::SceneObject& go) {
    LimitSkillReleaseGoList.Toggle(true, go);
}

void BodyEquipment::UpdateAAbLvByStrength(LevelOfAAb lv) {
    ForEachSkill([lv](BasicBEActiveAb& skill) { skill.UpdateAAbLvByAAbStrength(lv); });
    m_curAAbLevel = lv;
}

void BodyEquipment::UpdateAbilityCD() { ForEachSkill(&BasicBEActiveAb::UpdateCD); }
void BodyEquipment::CheckAAbExeCondition() { ForEachSkill(&BasicBEActiveAb::CheckAAbExeCondition); }
void BodyEquipment::SuspendMyActiveAbility() { ForEachSkill(&BasicBEActiveAb::SuspendAbility); }

void BodyEquipment::OnIndiePartIdle() {
    ForEachSkill(&BasicBEActiveAb::TotalCheckIfEndExtraLogicEnd);
}

void BodyEquipment::TotalFailureAllSkills() {
    ForEachSkill(&BasicBEActiveAb::TotalFailureAbility);
    EndDashes();
    LimitSkillReleaseGoList.Clear();
}

// A dash that has failed would go on braking.
void BodyEquipment::EndDashes() {
    for (auto* dash : Object().FindAllBelow<AbAct_EngineTurningDash>()) dash->DashCompleted();
}

// ---- The projectiles of its skills

void BodyEquipment::GetPropRateFromAAbAct(const AbActBodyEqLaunchPro& act) {
    m_launchRates = {act.DmgRateByAAb, act.ProSpdRateByAAb, act.CritChanceByAAb,
                     act.HitBackRateByAAb};
}

void BodyEquipment::UpdateProPropByOutside(int dmg, float spd, float lifeTime, float critChance,
                                           float hitForce, float hitTime) {
    const Player& p = *RelativePlayer();
    // Taking the rates also resets them to 1, 1, 0 and 1, so GetPropRateFromAAbAct has to run
    // before each projectile that should have them; without it the launch counts as neutral.
    const LaunchRates act = std::exchange(m_launchRates, {});
    // Damage 10 with a global rate of 1.5 and an act rate of 1.2 gives 18, then the player's
    // limits apply. The crit chance is a sum instead: 0.1 + 0.05 + 0.2 = 0.35. One hit-back rate
    // scales both force and time, and the life time passes unlimited.
    m_curPro = {
        WithinLimits(engine::RoundToInt(p.GlobalDamageRate * float(dmg) * act.DmgRateByAAb),
                     p.DamageValueLowerLim, p.DamageValueUpperLim),
        WithinLimits(spd * p.GlobalProSpdRate * act.ProSpdRateByAAb, p.ProSpdLowerLim,
                     p.ProSpdUpperLim),
        lifeTime,
        WithinLimits(critChance + p.GlobalCritChanceDeltaValue + act.CritChanceByAAb,
                     p.CritChanceLowerLim, p.CritChanceUpperLim),
        WithinLimits(hitForce * p.GlobalHitForceRate * act.HitBackRateByAAb, p.HitForceLowerLim,
                     p.HitForceUpperLim),
        WithinLimits(hitTime * p.GlobalHitTimeRate * act.HitBackRateByAAb, p.HitTimeLowerLim,
                     p.HitTimeUpperLim),
    };
}

void BodyEquipment::GeneralCorrectProVec(AbstractProjectile& pro, engine::Vec2 vec) {
    // A zero vector has no direction, so the projectile keeps the one it has.
    if (vec != engine::Vec2()) pro.Object().SetRight(vec);
}

void BodyEquipment::GeneralAccuracyCheck(AbstractProjectile& pro, engine::Vec2 oriVec,
                                         float offsetAngle) {
    if (!pro.IfNeedToCorrectToward()) return;
    // An offset of 10 turns the shot by a random angle from -10 to 10; one of 1 or less counts as
    // exact.
    const float scatter = offsetAngle > 1 ? engine::Draws().Float(-offsetAngle, offsetAngle) : 0;
    GeneralCorrectProVec(pro, Rotated(oriVec, scatter));
}

// ---- Animation

void BodyEquipment::PlayBodyTargetStateAnim(std::string_view stateName, float process) {
    EquipmentAnim()->Play(stateName, process);
}

void BodyEquipment::IndiePartPlayWorkStateAnim(std::string_view stateName) {
    if (m_indiePartObj) m_indiePartObj->ExecuteWorkByAnim(stateName);
}

void BodyEquipment::PlayExtraAnim(int controllerIndex, std::string_view clipName) {
    // An index outside the list makes at throw std::out_of_range; a negative one turns into a huge
    // size_t and throws as well.
    ExtraAbAnim.at(size_t(controllerIndex))->Play(clipName);
}

void BodyEquipment::ResetIdleStateByCurIdleState() {
    const std::string_view state = EquipmentAnim()->State().name;
    // Each idle form is played again as itself, and any other state, such as a skill's, is left to
    // play on.
    if (state == IdleAnimSName || state == SwitchedIdleAnimSName) EquipmentAnim()->Play(state);
}

void BodyEquipment::SetTargetAnimBool(std::string_view name, bool toggle) {
    EquipmentAnim()->SetBool(name, toggle);
}

void BodyEquipment::SetTargetAnimTrigger(std::string_view name) {
    EquipmentAnim()->SetTrigger(name);
}

void BodyEquipment::ResetTargetAnimTrigger(std::string_view name) {
    EquipmentAnim()->ResetTrigger(name);
}

void BodyEquipment::SetIndiePartTargetAnimBool(std::string_view name, bool toggle) {
    if (m_indiePartObj) m_indiePartObj->MyAnimator->SetBool(name, toggle);
}

void BodyEquipment::SetIndiePartTargetAnimTrigger(std::string_view name) {
    if (m_indiePartObj) m_indiePartObj->MyAnimator->SetTrigger(name);
}

void BodyEquipment::TriggerIndePartFireFunc() {
    if (m_indiePartObj) m_indiePartObj->TriggerWorkAnimByWeaponAtk();
}

void BodyEquipment::OnFlipBody(bool facesRight) {
    if (m_indiePartObj) m_indiePartObj->OnFlipBody(facesRight);
    FlipFollowers(facesRight);
}

void BodyEquipment::SyncIdleStateWithAnotherBE() {
    if (Object().Active()) Start(PulseEnterLocked());
}

// Only "Idle" leads to the locked state, so a skill or a switched form plays on.
engine::Routine BodyEquipment::PulseEnterLocked() {
    // The first pass, one frame from now, sets the bool and the second, a frame later, clears it.
    // Both animators get it in the same frame, which brings them into step. They are looked up
    // anew in each pass rather than held across the wait.
    for (const bool isLocked : {true, false}) {
        co_await engine::NextFrame();
        for (auto* animator : {RelativePlayer()->ArmorAnim(), RelativePlayer()->EngineAnim()})
            if (animator) animator->SetBool("EnterLocked", isLocked);
    }
}

// ---- The independent part is seen when the body is

void BodyEquipment::ShowEquip() {
    Equipment::ShowEquip();
    if (m_indiePartObj) m_indiePartObj->TurnAlpha(1, 0);
}

void BodyEquipment::HideEquip() {
    Equipment::HideEquip();
    if (m_indiePartObj) m_indiePartObj->TurnAlpha(0, 0);
}

void BodyEquipment::ShowEquip(float time) {
    Equipment::ShowEquip(time);
    if (m_indiePartObj) m_indiePartObj->TurnAlpha(1, time);
}

void BodyEquipment::HideEquip(float time) {
    Equipment::HideEquip(time);
    if (m_indiePartObj) m_indiePartObj->TurnAlpha(0, time);
}

void BodyEquipment::BeHidden() {
    Equipment::BeHidden();
    // Undone by the ToggleShow(true) in OnBeEquiped, not by ShowEquip, which changes only the
    // alpha of the part.
    if (m_indiePartObj) m_indiePartObj->ToggleShow(false);
}
