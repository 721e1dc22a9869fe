/*
 * Turns a held fire key into weapon clips, and the events of those clips into fire actions.
 * ReadyToStartFireAb starts a single shot or a charge and, in a combo, first loads the settings of
 * the next step. The clips then report back: ExeFireAct runs the chosen action,
 * OnLvChargeCompleted raises the charge level, and the end events finish the run. A run ends in
 * CompleteFireAb, which puts its action, passives and rotation ban back. Work state, charge
 * process and charge level together decide which calls have an effect.
 */
#include "abilities/weapon_fire.h"

#include "abilities/ability_action.h"
#include "actions/looks/effect_actions.h"
#include "actions/player/state_actions.h"
#include "actors/player/aiming.h"
#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"

void BasicWeaponFireAb::SingleComboFireData::Describe(engine::Fields<SingleComboFireData>& fields) {
    using D = SingleComboFireData;
    fields.Add<&D::ComboActionType, &D::NormalFireAnimSName, &D::NormalFireAct,
               &D::Combo_CanRotWeapon, &D::Combo_ChargeAnimSName, &D::Combo_FallBackAnimSName,
               &D::Combo_ChaLv1FireAnimSName, &D::Combo_ChaLv2FireAnimSName,
               &D::Combo_ChaLvMaxFireAnimSName, &D::Combo_ChaLv1FireAct, &D::Combo_ChaLv2FireAct,
               &D::Combo_ChaLvMaxFireAct, &D::HasEndAnimAfterLvMaxFire,
               &D::Combo_LvMaxFireEndAnimSName>();
}

void BasicWeaponFireAb::Describe(engine::Fields<BasicWeaponFireAb>& fields) {
    using F = BasicWeaponFireAb;
    fields.Base<BasicAbility>();
    fields.AddAs<&F::m_fireActionType>("FireActionType");
    fields.AddAs<&F::m_allAbActList>("AllAbActList");
    fields.Add<&F::DefaultFireAct, &F::NormalFireAnimSName, &F::IdleAnimTag, &F::CanRotateWeapon,
               &F::ShowAbAreaAct, &F::EnableCombo, &F::FireComboQueue>();
    fields.Add<&F::ChargeAnimSName, &F::FallBackAnimSName, &F::Lv1ChargeFireSName,
               &F::Lv2ChargeFireSName, &F::LvMaxChargeFireSName, &F::HasEndAnimAfterLvMaxFire,
               &F::LvMaxFireEndAnimSName, &F::ChargeRiseAnimTag, &F::ChargeIdleAnimTag,
               &F::Lv1ChargeFireAct, &F::Lv2ChargeFireAct, &F::LvMaxChargeFireAct,
               &F::IfUseGeneralChargeSE, &F::ChargeRiseSoundPre, &F::ChargeSEPitchUpSpd,
               &F::maxChargeRiseSEPitch, &F::ChargeCompleteEffectPre>();
}

// ---- Binding

void BasicWeaponFireAb::InitOriginProp() {
    OriCDTime = 0;
    BasicAbility::InitOriginProp();
    m_currentFireAct = nullptr;
    EffectingSwitchFireActList.clear();
}

void BasicWeaponFireAb::AssignRelativeObj(const AbilityOwner& owner) {
    // Comes before the base call takes the new owner, because finishing a shot lifts the rotation
    // ban and stops the charge passives through the owner pointers in force.
    StopCurrentFire(TypeOfFinishFire::Suspend);
    BasicAbility::AssignRelativeObj(owner);
    AbilityTotalType = TotalTypeOfAbility::WeaponFireAb;

    for (const auto& action : m_allAbActList) {
        action->IsMainAction = true;
        action->TotalInitAbAction(*this);
    }
    if (ShowAbAreaAct) ShowAbAreaAct->TotalInitAbAction(*this);
    if (!DefaultFireAct && !m_allAbActList.empty()) DefaultFireAct = m_allAbActList.front();
    ChooseFireAct(DefaultFireAct);
    // RecoverFireActByOutsideAct reads the queue at CurrentComboIndex whenever EnableCombo is set,
    // so the flag must not outlive an empty queue.
    if (FireComboQueue.empty()) EnableCombo = false;
    BackToComboHead();
}

bool BasicWeaponFireAb::CheckUpdateFuncCondition() const {
    return BasicAbility::CheckUpdateFuncCondition() && MyWeaponOwner &&
           MyWeaponOwner->TotalState() != EquipmentState::Locked;
}

void BasicWeaponFireAb::FuncOnUpdate() {
    if (m_ChargeRiseSE) UpdateRiseSEPitch();
    if (m_curChargeProcess == ProcessOfCharge::ChargeFire && MustPause()) SuspendAbility();
}

bool BasicWeaponFireAb::MustPause() const {
    return m_fireActionType == ActTypeOfFire::ChargeMaxAutoAtkThenStop && !MyPlayerOwner->CanFire;
}

// ---- From the key to the end of the clip

bool BasicWeaponFireAb::CheckStartFireAbCondition() {
    // At rest the weapon's clip must carry the idle tag. During a shot only a combo may go on, and
    // only after JudgeNextComboFlag has opened the window.
    const bool isDue = IsWorking() ? EnableCombo && NextComboTriggerFlag
                                   : MyWeaponOwner->CheckWAnimInTargetTag(IdleAnimTag);
    return isDue && MyWeaponOwner->AbleToFire();
}

void BasicWeaponFireAb::ReadyToStartFireAb() {
    if (!CheckStartFireAbCondition()) return;

    // Closed before the step is taken, so one window gives one step however long the key is held.
    NextComboTriggerFlag = false;
    // Has to precede the choice below, since a step rewrites m_fireActionType, the clip names and
    // CanRotateWeapon.
    if (EnableCombo) TakeComboStep();
    if (m_fireActionType == ActTypeOfFire::OnceRelease)
        ExeOnceReleaseFire();
    else
        StartCharge();
    ShowFireAbArea();
    BanRotation(!CanRotateWeapon);
}

void BasicWeaponFireAb::ExeOnceReleaseFire() {
    m_fireWorkState = WorkStateOfFire::Working;
    MyWeaponOwner->PlayAnimByStateName(NormalFireAnimSName, 0);
}

void BasicWeaponFireAb::ExeFireAct() {
    if (IsWorking() && m_currentFireAct) m_currentFireAct->ReadyToExeAction();
}

void BasicWeaponFireAb::OnFireAnimEnd() {
    if (IsWorking()) CompleteFireAb(TypeOfFinishFire::Naturally);
}

void BasicWeaponFireAb::StopCurrentFire(TypeOfFinishFire type) {
    if (!IsWorking()) return;

    StopSound(m_ChargeRiseSE);
    if (m_fireActionType == ActTypeOfFire::ChargeMaxAutoAtkThenStop) {
        // This type refuses to be cut short by a combo. It stays Working, and TakeComboStep sees
        // that and keeps its index.
        if (type == TypeOfFinishFire::CancelByNextCombo) return;
        // A natural end plays the end clip first, but only out of the max-level fire clip. The
        // ability stays Working meanwhile, and a stop after that clip was left reaches
        // CompleteFireAb.
        if (type == TypeOfFinishFire::Naturally && HasEndAnimAfterLvMaxFire &&
            !LvMaxFireEndAnimSName.empty() &&
            MyWeaponOwner->CheckWAnimInTargetState(LvMaxChargeFireSName)) {
            if (m_currentFireAct) m_currentFireAct->FailureAction();
            return MyWeaponOwner->PlayAnimByStateName(LvMaxFireEndAnimSName, 0);
        }
    }
    CompleteFireAb(type);
}

void BasicWeaponFireAb::CompleteFireAb(TypeOfFinishFire type) {
    // Set first: if anything below asks for another stop, StopCurrentFire finds nothing working
    // and returns, so the clean-up can't start again inside itself.
    m_fireWorkState = WorkStateOfFire::NotWorking;
    for (const auto& action : m_allAbActList) action->FailureAction();
    if (std::exchange(m_curChargeProcess, ProcessOfCharge::Null) != ProcessOfCharge::Null)
        StopChargePassives();
    SetChargeLevel(StateOfChargeLv::Null);
    MyWeaponOwner->RecoverAnimToIdleState();
    MyWeaponOwner->StartNonFireAnimTimer();
    if (ShowAbAreaAct) ShowAbAreaAct->FailureAction();
    BanRotation(false);

    SubFuncOnFireEnd();
    if (type != TypeOfFinishFire::CancelByNextCombo) BackToComboHead();
}

void BasicWeaponFireAb::BanRotation(bool bans) {
    // Only a change reaches the player, so bans and releases alternate even though CompleteFireAb
    // asks for a release after shots that banned nothing.
    if (std::exchange(m_bansRotation, bans) == bans) return;
    if (bans)
        MyPlayerOwner->BanCanRotWByGo(Object());
    else
        MyPlayerOwner->RecoverRotWByGo(Object());
}

void BasicWeaponFireAb::ShowFireAbArea() {
    if (!ShowAbAreaAct) return;

    const auto aim = [this] { return &MyPlayerOwner->WeaponAimControlComp().CurrentStrategy(); };
    ShowAbAreaAct->IsManualControl = [aim] { return aim()->As<StickAimStrategy>() != nullptr; };
    ShowAbAreaAct->GetRawInput = [aim] {
        return aim()->GetAimDirection().value_or(engine::Vec2());
    };
    ShowAbAreaAct->ReadyToExeAction();
}

// ---- Charging

void BasicWeaponFireAb::StartCharge() {
    if (m_curChargeProcess != ProcessOfCharge::Null ||
        !MyWeaponOwner->CheckWAnimInTargetTag(IdleAnimTag))
        return;

    m_fireWorkState = WorkStateOfFire::Working;
    m_curChargeProcess = ProcessOfCharge::Rise;
    MyWeaponOwner->PlayAnimByStateName(ChargeAnimSName, 0);
    PlayChargeRiseSE();
    MyWeaponOwner->StartOnWeaponChargeLocPAb();
    MyPlayerOwner->StartOnWeaponChargePAb();
}

void BasicWeaponFireAb::SetChargeLevel(StateOfChargeLv level) {
    m_curChargeLvState = level;
    // The array follows the order of StateOfChargeLv. ChooseFireAct passes over a null action, so
    // with Lv1ChargeFireAct set and Lv2ChargeFireAct empty, a charge that went through level 1
    // still fires the Lv1 action at level 2.
    ChooseFireAct(*std::array{&DefaultFireAct, &Lv1ChargeFireAct, &Lv2ChargeFireAct,
                              &LvMaxChargeFireAct}[size_t(level)]);
}

void BasicWeaponFireAb::OnLvChargeCompleted(int lv) {
    // A level above the enum is capped: 5 becomes Max, which is 3. Zero or less leaves the level
    // as it is.
    if (lv >= 1) SetChargeLevel(StateOfChargeLv(std::min(lv, int(StateOfChargeLv::Max))));
    if (m_curChargeLvState == StateOfChargeLv::Max) OnReachChargeLvMax();
}

void BasicWeaponFireAb::OnReachChargeLvMax() {
    if (m_curChargeProcess == ProcessOfCharge::Rise &&
        MyWeaponOwner->CheckWAnimInTargetTag(ChargeRiseAnimTag)) {
        if (MustPause()) return SuspendAbility();
        if (m_fireActionType == ActTypeOfFire::ChargeMaxAutoAtkThenStop) {
            FireCharge();
            ExeFireAct();
            StopChargePassives();
        } else
            m_curChargeProcess = ProcessOfCharge::ChargeIdle;
    }
    ShowChargeCompleteEffect();
}

void BasicWeaponFireAb::OnNormalKeyUp() {
    if (m_fireActionType == ActTypeOfFire::ChargeMaxAutoAtkThenStop &&
        m_curChargeLvState == StateOfChargeLv::Max)
        StopCurrentFire(TypeOfFinishFire::Naturally);
    else if (m_curChargeProcess == ProcessOfCharge::Rise ||
             m_curChargeProcess == ProcessOfCharge::ChargeIdle)
        ReleaseChargeFire();
}

void BasicWeaponFireAb::ReleaseChargeFire() {
    // Letting go before the first level is complete, or with a weapon that can't fire, plays the
    // charge back instead of shooting.
    if (m_curChargeLvState != StateOfChargeLv::Null && MyWeaponOwner->AbleToFire())
        FireCharge();
    else
        FallBackCharge();
    StopChargePassives();
}

void BasicWeaponFireAb::FireCharge() {
    const std::string* clips[] = {&Lv1ChargeFireSName, &Lv2ChargeFireSName, &LvMaxChargeFireSName};
    StopSound(m_ChargeRiseSE);
    m_curChargeProcess = ProcessOfCharge::ChargeFire;
    // Lv1 is 1 in the enum and reads entry 0; Max is 3 and reads entry 2. Null would read entry
    // -1, so both callers make sure of a level first.
    MyWeaponOwner->PlayAnimByStateName(*clips[int(m_curChargeLvState) - 1], 0);
}

// The way back begins where it mirrors the charge so far.
void BasicWeaponFireAb::FallBackCharge() {
    // Read before the new clip replaces it. A rise let go at 0.3 starts the way back at 0.7,
    // ChargeIdle at 0.05, and any other clip at 0.95. The cap at 1 keeps a longer clip time from
    // giving a negative start.
    const engine::AnimatorState clip = MyWeaponOwner->EquipmentAnim()->State();
    const float progress = clip.tag == ChargeRiseAnimTag   ? std::min(clip.time, 1.0f)
                           : clip.tag == ChargeIdleAnimTag ? 0.95f
                                                           : 0.05f;
    m_curChargeProcess = ProcessOfCharge::FallBack;
    MyWeaponOwner->PlayAnimByStateName(FallBackAnimSName, 1 - progress);
    SetChargeLevel(StateOfChargeLv::Null);
}

void BasicWeaponFireAb::OnFallBackChargeEnd() {
    StopSound(m_ChargeRiseSE);
    if (IsWorking()) CompleteFireAb(TypeOfFinishFire::Suspend);
}

void BasicWeaponFireAb::StopChargePassives() {
    MyWeaponOwner->StopOnWeaponChargeLocPAb();
    MyPlayerOwner->StopOnWeaponChargePAb();
}

// ---- What is heard and seen of a charge

void BasicWeaponFireAb::PlayChargeRiseSE() {
    AudioManager& audio = *AudioManager::Instance();
    const bool isGeneral = !ChargeRiseSoundPre && IfUseGeneralChargeSE;
    m_ChargeRiseSE = audio.PlaySEWithOverride(isGeneral ? audio.ChargeRise() : ChargeRiseSoundPre,
                                              Object().Position());
    if (!m_ChargeRiseSE) return;
    m_ChargeRiseSE->StartToFollowTargetObj(Object());
    curChargeRiseSEPitch = m_ChargeRiseSE->OriginPitch();
}

void BasicWeaponFireAb::UpdateRiseSEPitch() {
    float& pitch = curChargeRiseSEPitch;
    // At 1.3 a second, a rise from pitch 1 to the cap of 3 takes about 1.5 seconds. In ChargeIdle
    // and at max level the pitch holds still.
    const float step = ChargeSEPitchUpSpd * FrameTime();
    if (m_curChargeProcess == ProcessOfCharge::FallBack)
        pitch = std::max(pitch - step, m_ChargeRiseSE->OriginPitch());
    else if (m_curChargeProcess == ProcessOfCharge::Rise &&
             m_curChargeLvState != StateOfChargeLv::Max)
        pitch = std::min(pitch + step, maxChargeRiseSEPitch);
    m_ChargeRiseSE->UpdateSEPitch(pitch);
}

void BasicWeaponFireAb::ShowChargeCompleteEffect() {
    const engine::SceneObject* effectPre = ChargeCompleteEffectPre
                                               ? &ChargeCompleteEffectPre->Object()
                                               : MyPlayerOwner->WChargeCompleteEffectPre.Get();
    if (!effectPre) return;

    engine::SceneObject& weapon = MyWeaponOwner->Object();
    auto& effect = *EffectPool().Spawn(*effectPre, weapon.Position()).Find<EffectAnimObj>();
    if (const auto* legs = MyPlayerOwner->BaseSprite())
        effect.AssignSpriteRenderSort(legs->Order() + 20);
    effect.StarttoFollowTrans(weapon);
}

// ---- Combos

// The last step is repeated with the settings in force.
void BasicWeaponFireAb::TakeComboStep() {
    // With three steps, a combo runs 0, 1, 2 and then stays at 2, as 2 + 1 reaches the size.
    // Writing size - 1 instead would wrap around for an empty queue.
    if (CurrentComboIndex + 1 >= FireComboQueue.size()) return;

    if (IsWorking()) {
        // Stopped while the old settings are still in place, because StopCurrentFire judges by
        // m_fireActionType. If it refuses, the index stays and the same step is loaded again.
        StopCurrentFire(TypeOfFinishFire::CancelByNextCombo);
        if (!IsWorking()) CurrentComboIndex++;
    }
    const SingleComboFireData& step = FireComboQueue[CurrentComboIndex];
    m_fireActionType = step.ComboActionType;
    NormalFireAnimSName = step.NormalFireAnimSName;
    CanRotateWeapon = step.Combo_CanRotWeapon;
    ChargeAnimSName = step.Combo_ChargeAnimSName;
    FallBackAnimSName = step.Combo_FallBackAnimSName;
    Lv1ChargeFireSName = step.Combo_ChaLv1FireAnimSName;
    Lv2ChargeFireSName = step.Combo_ChaLv2FireAnimSName;
    LvMaxChargeFireSName = step.Combo_ChaLvMaxFireAnimSName;
    Lv1ChargeFireAct = step.Combo_ChaLv1FireAct;
    Lv2ChargeFireAct = step.Combo_ChaLv2FireAct;
    LvMaxChargeFireAct = step.Combo_ChaLvMaxFireAct;
    HasEndAnimAfterLvMaxFire = step.HasEndAnimAfterLvMaxFire;
    LvMaxFireEndAnimSName = step.Combo_LvMaxFireEndAnimSName;
    ChooseFireAct(step.NormalFireAct);
}

void BasicWeaponFireAb::BackToComboHead() {
    CurrentComboIndex = 0;
    NextComboTriggerFlag = false;
}

// ---- Which action fires

void BasicWeaponFireAb::ChooseFireAct(const engine::Ref<BasicAbAction>& act) {
    // Switches whose action is gone are dropped first, or they would block the ability's own
    // choice. While a live one remains, the request is ignored.
    std::erase(EffectingSwitchFireActList, nullptr);
    if (act && EffectingSwitchFireActList.empty()) m_currentFireAct = act;
}

void BasicWeaponFireAb::SwitchCurFireActByOutsideAct(AbActSwitchWFireAbFireAct& act) {
    // Removing before adding moves a repeated switch to the end, where the newest stands, and
    // keeps it from being listed twice.
    std::erase(EffectingSwitchFireActList, engine::SpawnRef(&act));
    EffectingSwitchFireActList.emplace_back(&act);
    if (const size_t index = size_t(std::max(act.TargetFireActSortIndex, 0));
        index < m_allAbActList.size())
        m_currentFireAct = m_allAbActList[index];
}

void BasicWeaponFireAb::RecoverFireActByOutsideAct(AbActSwitchWFireAbFireAct& act) {
    std::erase_if(EffectingSwitchFireActList,
                  [&](const auto& other) { return !other || other.Get() == &act; });
    // The newest switch left is applied again, so switches may end in any order: with one and then
    // another in force, ending the first keeps the second, and ending the second goes back to the
    // first.
    if (!EffectingSwitchFireActList.empty())
        return SwitchCurFireActByOutsideAct(*EffectingSwitchFireActList.back());

    if (EnableCombo) ChooseFireAct(FireComboQueue[CurrentComboIndex].NormalFireAct);
    SetChargeLevel(m_curChargeLvState);
}
