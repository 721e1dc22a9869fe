/*
 * Runs the active skill of a piece of body equipment from its release to its cooldown.
 * ReadyToExeAAb checks whether it may start; ExecuteActiveAb then pays the power, tells the
 * passives, restrains the mecha and starts animation and sound. Completion, suspension and total
 * failure meet in GeneralFuncOnSkillEnd, which lifts the restraints and starts the cooldown. After
 * that, m_skillReleaseState can hold back the next release until summoned helpers or the
 * independent part are done. Bans are placed under the skill's own object, so whatever is placed
 * must be lifted under the same object.
 */
#include "abilities/gear_skill.h"

#include "abilities/ability_action.h"
#include "abilities/buffs/buff.h"
#include "actions/looks/effect_actions.h"
#include "actors/player/player.h"
#include "enemies/automata/automata.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "equipment/independent_part.h"
#include "game/audio/sound_effect_obj.h"

static constexpr float k_shortestSkillCooldown = 0.1f;

void BasicBEActiveAb::Describe(engine::Fields<BasicBEActiveAb>& fields) {
    using S = BasicBEActiveAb;
    fields.Base<BasicAbility>();
    fields.Add<&S::ReleaseSkillActType, &S::IsExtraAbility, &S::IfCostElec, &S::ElecFixedCost,
               &S::EffectByPlayerCDParam, &S::AllAbActList, &S::ShowSkillAreaAbAct,
               &S::PlayEndAnimActByOutSide, &S::ExtraCondition, &S::LogicEnd_NeedNoAliveAm,
               &S::LogicEnd_IndiePartIdleState, &S::SkillOrderPosDetectLM>();
    fields.Add<&S::IfBodyTowardAimVecOnSkill, &S::CanRotWWhenSkill, &S::CanFlipBodyWhenSkill,
               &S::CanWalkInSkill, &S::CanAtkWhenSkill, &S::IfUnstoppableWhenSkill,
               &S::IfInvincWhenSkill, &S::SkillBodyAnimStateName, &S::IndiePSkillStateName,
               &S::ExtraAnimIndex, &S::ExtraExeClipName, &S::ExtraIdleClipName, &S::BodySFXPre,
               &S::IndiePartSFXPre>();
    fields.Add<&S::PosSwitchAnimStateName, &S::NegSwitchAnimStateName,
               &S::IndiePartPosSwitchAnimSName, &S::IndiePartNegSwitchAnimSName,
               &S::BuffActInOriginState, &S::BuffActInSwitchedState, &S::CanRotWAfterSwitch,
               &S::CanFlipBodyAfterSwitch, &S::CanWalkAfterSwitch, &S::CanAtkAfterSwitch,
               &S::SwitchAnimSFXPre>();
}

// ---- Binding

void BasicBEActiveAb::InitOriginProp() {
    BasicAbility::InitOriginProp();
    // A base cooldown of 0 becomes 0.1 here. The floor holds for the base alone: UpdateCD may
    // still bring the current cooldown down to 0.
    CurCDTime = OriCDTime = std::max(OriCDTime, k_shortestSkillCooldown);
    m_curAAbLevel = LevelOfAAb::Null;
    LocalElecCostVoidRate = 0;
}

void BasicBEActiveAb::AssignRelativeObj(const AbilityOwner& owner) {
    BasicAbility::AssignRelativeObj(owner);
    AbilityTotalType = TotalTypeOfAbility::BodyEqActiveAb;

    // Lists may be walked without a check, but the two single actions can be unset, so null is
    // skipped here for all.
    const auto bind = [this](BasicAbAction* action) {
        if (!action) return;
        action->IsMainAction = true;
        action->TotalInitAbAction(*this);
    };
    for (const auto* list : {&AllAbActList, &BuffActInOriginState, &BuffActInSwitchedState})
        for (const auto& action : *list) bind(action.Get());
    bind(ShowSkillAreaAbAct.Get());
    bind(PlayEndAnimActByOutSide.Get());

    // The cooldown, level and form follow the binding because they read the player or act on him,
    // and the buffs of the form are actions that have just been bound.
    UpdateCD();
    UpdateAAbLvByAAbStrength(MyPlayerOwner->CurAAbLevel());
    SetForm(m_switchAnimState);
    HoldBuffsOfForm();
}

GEAR_TYPE BasicBEActiveAb::GearType() const {
    const bool isOnEngine = MyBodyEqOwner && MyBodyEqOwner->As<BasicEngine>();
    // Without an owner, or with one that is no engine, the answer is ARMOR.
    return isOnEngine ? GEAR_TYPE::ENGINE : GEAR_TYPE::ARMOR;
}

// ---- Cost, cooldown and level

float BasicBEActiveAb::SkillElecCostV() const {
    // A fixed cost of 40 with a void rate of 0.25 comes to 30.
    return IfCostElec ? ElecFixedCost * (1 - LocalElecCostVoidRate) : 0;
}

bool BasicBEActiveAb::CheckIfHasEnoughElec() const {
    // Having exactly the cost is enough. A skill that costs nothing passes even without a player.
    return !IfCostElec || (MyPlayerOwner && MyPlayerOwner->ElectricityValue() >= SkillElecCostV());
}

void BasicBEActiveAb::UpdateLocalElecCostVoidRate(float rate) {
    // A rate of 1.2 counts as 1 and makes the skill free; without the upper bound the cost would
    // turn negative and paying it would add power.
    LocalElecCostVoidRate = std::clamp(rate, 0.0f, 1.0f);
}

float BasicBEActiveAb::CDRate() const {
    // The share of the cooldown that has passed: 3 of 12 seconds gives 0.25, and a skill that is
    // ready gives 1. The comparison also keeps a cooldown of 0 out of the division.
    return IsInCD && PassedCDTime < CurCDTime ? PassedCDTime / CurCDTime : 1;
}

void BasicBEActiveAb::UpdateCD() {
    const Player* player = MyPlayerOwner.Get();
    if (!player) return;

    // The player's global rate comes first, then the percentage for the kind of gear, and the flat
    // value last, so the flat value is not scaled. A base of 10 with 0.7, 0.9 and -1 gives 7, then
    // 6.3, then 5.3.
    float time = OriCDTime * player->GlobalPassiveAbCDRate;
    if (EffectByPlayerCDParam && GearType() == GEAR_TYPE::ENGINE)
        time =
            time * player->CurEnginePAbCDPercentParam() + float(player->CurEnginePAbCDValueParam());
    else if (EffectByPlayerCDParam)
        time = time * player->CurArmorPAbCDPercentParam() + float(player->CurArmorPAbCDValue());
    CurCDTime = std::clamp(time, 0.0f, k_longestCooldown);
}

float BasicBEActiveAb::Strength() const { return float(MyPlayerOwner->CurAAbStrength); }

void BasicBEActiveAb::UpdateAAbLvByAAbStrength(LevelOfAAb lv) {
    if (!HasBeenInit) return; // the binding asks for the level

    // This runs at each call, since strength can change within a level. The hooks below run only
    // when the level becomes a different one.
    UpdateAAbFuncByEachAAbStrength();
    if (std::exchange(m_curAAbLevel, lv) == lv) return;
    if (lv == LevelOfAAb::Lv1) ChangeAAbFuncByLv1();
    if (lv == LevelOfAAb::Lv2) ChangeAAbFuncByLv2();
    if (lv == LevelOfAAb::Lv3) ChangeAAbFuncByLv3();
}

// ---- The release

void BasicBEActiveAb::AddExtraCondition(AbActCondition& condition) {
    // Removing it first keeps a condition from standing in the list twice, so one removal is
    // enough to be rid of it.
    RemoveExtraCondition(condition);
    ExtraCondition.emplace_back(&condition);
}

void BasicBEActiveAb::RemoveExtraCondition(AbActCondition& condition) {
    std::erase(ExtraCondition, engine::Ref(&condition));
}

void BasicBEActiveAb::CheckAAbExeCondition() {
    // The extra conditions are asked first, even during a cooldown, and the asking stops at the
    // first that fails. An unset entry counts as passed. The result is kept apart from the total
    // in m_canReleaseSkill.
    m_releaseExtraCond = std::ranges::all_of(
        ExtraCondition, [](const auto& cond) { return !cond || cond->CheckCondition(); });
    m_canReleaseSkill = MyBodyEqOwner && MyBodyEqOwner->CanReleaseSkillByGo() && !IsInCD &&
                        CheckIfHasEnoughElec() &&
                        m_skillReleaseState == StateOfSkillRelease::NotWorking &&
                        m_releaseExtraCond;
}

void BasicBEActiveAb::ReadyToExeAAb() {
    CheckAAbExeCondition();
    if (m_canReleaseSkill) ExecuteActiveAb();
}

// Checks nothing itself and reaches through the player and the gear without a test, so it relies
// on ReadyToExeAAb having approved the release.
void BasicBEActiveAb::ExecuteActiveAb() {
    Player& player = *MyPlayerOwner;
    player.OnReleaseSkill.Raise(*this);
    player.ReleaseAAbState = StateOfReleaseAAb::ReleasingSkill;
    // The state is set before the passives hear of the release, so that one of them can end it
    // through the ordinary ways, which do nothing outside a release.
    m_skillReleaseState = StateOfSkillRelease::InReleasing;
    m_playsItsEnd = false;
    JoyDirInfoOnConfirmTriggerAbility = StickDirection();

    if (IfCostElec) player.CostElectricity(SkillElecCostV());
    TellPassives();
    // Going on would place bans and start an animation after the end has already been handled, and
    // no later end would lift them.
    if (!IsReleasing()) return; // one of them has cut it short

    HoldMecha();
    PlayRelease();
    OnReleased();
}

void BasicBEActiveAb::TellPassives() {
    Player& player = *MyPlayerOwner;
    BodyEquipment& gear = *MyBodyEqOwner;
    const float cost = SkillElecCostV();
    // An extra ability skips this one trigger; those for the kind of gear and for any gear still
    // fire. All receive the same cost, which is 0 for a skill that costs no power.
    if (!IsExtraAbility) player.TriggerOnReleaseSkillPAb(gear, cost);
    if (GearType() == GEAR_TYPE::ENGINE)
        player.TriggerOnActiveEngineSkillPAb(gear, cost);
    else
        player.TriggerOnActiveArmorSkillPAb(gear, cost);
    player.TriggerOnActiveAnyGearSkill(gear, cost);
}

// Either entry may be null, which is why the loops over it test each one.
static std::array<BodyEquipment*, 2> BodyOf(const Player& player) {
    return {player.ArmorMode(), player.EngineMode()};
}

void BasicBEActiveAb::HoldMecha() {
    Player& player = *MyPlayerOwner;
    if (IfBodyTowardAimVecOnSkill)
        player.AssignAvaToward(player.AimDirToward == TowardOfAimDir::Right
                                   ? CharacterToward::Right
                                   : CharacterToward::Left);
    if (IfUnstoppableWhenSkill) UnstopBuffWhenSkill = player.MakeMeUnstoppable();
    if (IfInvincWhenSkill) InvincBuffWhenSkill = player.MakeMeInvincible();
    // The skills of both armor and engine are blocked during the release, this one's own included.
    // GeneralFuncOnSkillEnd lifts the ban under the same object.
    for (BodyEquipment* gear : BodyOf(player))
        if (gear) gear->BanSkillReleaseByGo(Object());

    const Freedom form = FreedomOfForm();
    // The skill can only narrow what the form allows: a form that cannot walk stays put even with
    // CanWalkInSkill set.
    Restrict({form.walks && CanWalkInSkill, form.rotatesWeapon && CanRotWWhenSkill,
              form.flipsBody && CanFlipBodyWhenSkill, form.fires && CanAtkWhenSkill});
}

// Places and lifts only the difference, so that the skill never holds a ban twice.
void BasicBEActiveAb::Restrict(Freedom freedom) {
    Player& player = *MyPlayerOwner;
    engine::SceneObject& me = Object();
    // The new freedoms are stored while the old ones are fetched, so m_granted matches the bans
    // that are in place once this method is through.
    const Freedom before = std::exchange(m_granted, freedom);
    if (freedom.rotatesWeapon != before.rotatesWeapon)
        freedom.rotatesWeapon ? player.RecoverRotWByGo(me) : player.BanCanRotWByGo(me);
    if (freedom.flipsBody != before.flipsBody)
        freedom.flipsBody ? player.RecoverFlipBodyByGo(me) : player.BanCanFlipBodyByGo(me);
    if (freedom.walks != before.walks)
        freedom.walks ? player.RecoverCanMoveByGo(me) : player.BanCanMoveByGo(me);
    if (freedom.fires != before.fires)
        freedom.fires ? player.RecoverCanFireByGo(me) : player.BanFireByGo(me);
}

void BasicBEActiveAb::PlayRelease() {
    BodyEquipment& gear = *MyBodyEqOwner;
    // A negative index selects the ordinary animations of the body and the independent part; from
    // 0 on, the extra animation plays in place of both.
    if (ExtraAnimIndex >= 0)
        gear.PlayExtraAnim(ExtraAnimIndex, ExtraExeClipName);
    else {
        gear.PlayBodyTargetStateAnim(SkillBodyAnimStateName, 0);
        gear.IndiePartPlayWorkStateAnim(IndiePSkillStateName);
    }

    // The sounds are kept so that the end of the release can stop them.
    BodySFX = PlaySound(BodySFXPre, gear.Object().Position());
    IndiePartSFX = PlaySound(IndiePartSFXPre, gear.Object().Position());
}

// ---- Its ends

void BasicBEActiveAb::OnEndSkillReleaseAnim() {
    if (!IsReleasing()) return;
    // Idle is restored only if the release had an animation to play: an extra one or a named body
    // state.
    if (ExtraAnimIndex >= 0 || !SkillBodyAnimStateName.empty()) RecoverIdleAnim();
    CompleteActiveAb();
}

void BasicBEActiveAb::EnterSkillEndByOutside() {
    // The exchange lets the first request through and drops repeated ones until the next release
    // resets the flag.
    if (!IsReleasing() || std::exchange(m_playsItsEnd, true)) return;
    if (PlayEndAnimActByOutSide)
        PlayEndAnimActByOutSide->ReadyToExeAction();
    else
        OnEndSkillReleaseAnim();
}

void BasicBEActiveAb::CompleteActiveAb() {
    if (IsReleasing()) GeneralFuncOnSkillEnd();
}

// A switch that is broken off goes back to the form that it came from.
void BasicBEActiveAb::SuspendAbility() {
    if (!IsReleasing()) return;

    ReturnToForm(IsSwitched() ? StateOfSwitchAnim::SwitchedState : StateOfSwitchAnim::Origin);
    // Suspending an action may already end the release, so the state is asked again before the
    // common end. Otherwise that end would run twice and start the cooldown anew.
    for (const auto& action : AllAbActList) action->SuspendAction();
    if (IsReleasing()) GeneralFuncOnSkillEnd();
    HoldBuffsOfForm();
    SubFuncOnSkillSuspended();
}

// Unlike suspension, this also works outside a release: a switched skill goes back to its origin
// form, and its actions and helpers are ended as well.
void BasicBEActiveAb::TotalFailureAbility() {
    if (!MyPlayerOwner) return;

    if (IsReleasing() || IsSwitched()) ReturnToForm(StateOfSwitchAnim::Origin);
    if (IsReleasing()) GeneralFuncOnSkillEnd();
    // The common end may leave the skill waiting for helpers. They are about to die, so the wait
    // is overruled.
    m_skillReleaseState = StateOfSkillRelease::NotWorking;
    Restrict({});
    CloseSkillHUD();
    for (const auto* list : {&AllAbActList, &BuffActInOriginState, &BuffActInSwitchedState})
        for (const auto& action : *list) action->FailureAction();
    // The list is emptied before the first death, so a call to OnMyAmCalledBack in the middle of
    // the loop finds nothing to erase from what is being walked.
    for (const auto& am : std::exchange(SummonedAliveAmList, {}))
        if (am) am->Death();
}

void BasicBEActiveAb::GeneralFuncOnSkillEnd() {
    Player& player = *MyPlayerOwner;
    player.ReleaseAAbState = StateOfReleaseAAb::None;
    // The waiting state has to be set before the check, which ignores any other. If there is
    // nothing to wait for, the check moves straight on to NotWorking.
    m_skillReleaseState = StateOfSkillRelease::InExtraSkillLogic;
    TotalCheckIfEndExtraLogicEnd();
    MyBodyEqOwner->SyncIdleStateWithAnotherBE();

    // Only the limits of the skill end here; those of the form it is now in remain.
    Restrict(FreedomOfForm());
    for (auto* buff : {&UnstopBuffWhenSkill, &InvincBuffWhenSkill}) EndBuff(*buff);
    for (BodyEquipment* gear : BodyOf(player))
        if (gear) gear->RecoverSkillReleaseByGo(Object());

    // The cooldown begins with the end of the release, so a long skill does not cool down while it
    // is still running.
    EnterCoolDown();
    StopSound(BodySFX);
    StopSound(IndiePartSFX);
}

void BasicBEActiveAb::RecoverIdleAnim() {
    // The extra animation has its own idle clip and takes precedence. The switched idle is used
    // only if there is also an animation that leads back from it.
    if (ExtraAnimIndex >= 0)
        MyBodyEqOwner->PlayExtraAnim(ExtraAnimIndex, ExtraIdleClipName);
    else if (IsSwitched() && !NegSwitchAnimStateName.empty())
        MyBodyEqOwner->RecoverBodyAnimStateToSwitchedIdle();
    else
        MyBodyEqOwner->RecoverBodyAnimStateToIdle();
}

// ---- What it waits for after its end, before it can be released again

void BasicBEActiveAb::TotalCheckIfEndExtraLogicEnd() {
    if (m_skillReleaseState != StateOfSkillRelease::InExtraSkillLogic) return;

    // Helpers that are gone read as null and must be dropped first, or they would keep the skill
    // waiting.
    std::erase(SummonedAliveAmList, nullptr);
    if (LogicEnd_NeedNoAliveAm && !SummonedAliveAmList.empty()) return;
    const IndependentPartComp* part = MyBodyEqOwner->IndiePartObj();
    // A missing independent part does not hold the skill back, even with
    // LogicEnd_IndiePartIdleState set.
    if (LogicEnd_IndiePartIdleState && part &&
        part->WorkState() != IndependentPartComp::StateOfWork::Idle)
        return;
    m_skillReleaseState = StateOfSkillRelease::NotWorking;
}

void BasicBEActiveAb::OnSummonedMyAm(Automata& am) {
    // A helper that is announced twice is still listed once.
    std::erase(SummonedAliveAmList, engine::SpawnRef(&am));
    SummonedAliveAmList.emplace_back(&am);
}

void BasicBEActiveAb::OnMyAmCalledBack(Automata& am) {
    std::erase(SummonedAliveAmList, engine::SpawnRef(&am));
    // The last helper to leave may be what the skill was waiting for. During a release this
    // changes nothing, since the check acts only in the waiting state.
    TotalCheckIfEndExtraLogicEnd();
}
