/*
 * Animates the separately moving pieces of an armor or engine. A piece is Inactive until
 * ReadyToWork makes it Idle; a weapon shot, a heat release or a change of form makes it Working,
 * and the end of the clip or of the change brings it back to Idle and tells the body.
 * TheOriginalInit has to come first, since it sets the body that the later steps use. The turning
 * pieces add a direction that follows the aim or the movement input each frame, and the shoulder
 * gun also swaps its clip, projectile and launch effect with its form.
 */
#include "equipment/independent_part.h"

#include "actions/launch/gear_launch.h"
#include "actors/player/player.h"
#include "actors/sprite_custom_render.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/anim_relays.h"
#include "equipment/basic_engine.h"

using engine::Vec2;

void IndependentPartComp::Describe(engine::Fields<IndependentPartComp>& fields) {
    using P = IndependentPartComp;
    fields.Add<&P::MainPartObj, &P::MyAnimator, &P::MySpriteRenderer, &P::FixedPoint,
               &P::WorkAnimNameTriByWeaponAtk, &P::WorkAnimNameTriByDissHeat, &P::IdleAnimSName,
               &P::SwithedIdleAnimSName, &P::IdleAnimStateTag, &P::FireRateParaName>();
}

SpriteCustomRender& IndependentPartComp::SpriteCR() const {
    return *MySpriteRenderer->Object().Find<SpriteCustomRender>();
}

bool IndependentPartComp::CheckAnimIsIdleTag() const {
    return MyAnimator && MyAnimator->State().tag == IdleAnimStateTag;
}

void IndependentPartComp::TheOriginalInit(BodyEquipment& be) {
    RelativeBE = &be;
    m_workState = StateOfWork::Inactive;
    m_switchAnimState = StateOfSwitchAnim::Origin;
    // The relay is optional here: a piece without one simply has no clip events to pass on to the
    // body.
    if (auto* relay = MySpriteRenderer->Object().Find<EquipIndePartAnimEvent>())
        relay->InitAnimEvent(be);
}

void IndependentPartComp::ReadyToWork() {
    m_workState = StateOfWork::Idle;
    if (MyAnimator) MyAnimator->SetFloat(FireRateParaName, 1);
}

// A clip that was left half played would go on at the next installation.
void IndependentPartComp::OnMyBEUnloaded() {
    m_workState = StateOfWork::Inactive;
    PlayTargetStateAnim(IdleAnimSName, 0);
}

void IndependentPartComp::OnLateFrame() {
    // The piece is drawn just above its body. The body's order can change from frame to frame, so
    // it is read again each time, after the sorting.
    if (RelativeBE) MySpriteRenderer->SetOrder(RelativeBE->MySpriteRender().Order() + 1);
}

void IndependentPartComp::TurnAlpha(float alpha, float time) {
    // The running fade is stopped first, or two tweens would pull the same alpha towards different
    // values.
    m_fade.Kill();
    m_fade = engine::Tween(this).To(AlphaOf(*MySpriteRenderer), alpha, time);
}

// ---- Work and switches

void IndependentPartComp::TriggerWorkAnimByWeaponAtk() {
    // Only an idle piece answers. A shot during a work clip or a change of form neither restarts
    // nor interrupts it, and a piece that isn't installed stays still.
    if (m_workState == StateOfWork::Idle) ExecuteWorkByAnim(WorkAnimNameTriByWeaponAtk);
}

void IndependentPartComp::TriggerWorkAnimByDissHeat() {
    if (m_workState == StateOfWork::Idle) ExecuteWorkByAnim(WorkAnimNameTriByDissHeat);
}

void IndependentPartComp::ExecuteWorkByAnim(std::string_view sName) {
    // Leaving before the state changes matters: without a clip, no clip event would come to end
    // the work, and the piece would stay Working.
    if (!MyAnimator || sName.empty()) return;
    m_workState = StateOfWork::Working;
    SNameOnWorkExecute = sName;
    MyAnimator->Play(sName);
}

void IndependentPartComp::PlayTargetStateAnim(std::string_view sName, float process) {
    if (MyAnimator) MyAnimator->Play(sName, process);
}

void IndependentPartComp::AssignMyBEAbIndieAnimSName(std::string sName) {
    if (auto* skill = RelativeBE->MyActiveAbility())
        skill->ReplaceSkillIndiePAnimSName(std::move(sName));
}

void IndependentPartComp::EndWorkAnim() {
    if (m_workState != StateOfWork::Working) return;
    // The end counts only if the animator is still in the clip that was started. If "MG_Fire" was
    // started but another clip has replaced it, this event is ignored. With no name remembered,
    // any end is accepted.
    if (SNameOnWorkExecute.empty() || MyAnimator->State().name == SNameOnWorkExecute) BecomeIdle();
}

void IndependentPartComp::BeginSwitch(StateOfSwitchAnim way) {
    // Counting as Working during the change keeps shots and heat releases from starting their
    // clips in the middle of it.
    m_workState = StateOfWork::Working;
    m_switchAnimState = way;
}

void IndependentPartComp::SettleIn(StateOfSwitchAnim form) {
    m_switchAnimState = form;
    // The form is noted even if the piece isn't installed, but then it stays Inactive, with no
    // clip played and no word to the body.
    if (IsInstalled()) BecomeIdle();
}

void IndependentPartComp::BecomeIdle() {
    m_workState = StateOfWork::Idle;
    // Only the two settled forms have an idle clip. While a change is still under way, neither is
    // played, so the clip of the change isn't cut off.
    if (m_switchAnimState == StateOfSwitchAnim::Origin) PlayTargetStateAnim(IdleAnimSName, 0);
    if (m_switchAnimState == StateOfSwitchAnim::SwitchedState)
        PlayTargetStateAnim(SwithedIdleAnimSName, 0);
    // The body is told last, when state and clip are already settled, so that whatever it starts
    // in reply finds an idle piece.
    RelativeBE->OnIndiePartIdle();
}

// ---- Parts that turn

void IndeWeaponLikePart::Describe(engine::Fields<IndeWeaponLikePart>& fields) {
    using P = IndeWeaponLikePart;
    fields.Base<IndependentPartComp>();
    fields.Add<&P::RotateActionType, &P::AimRotateAngleSpd, &P::MaxAngleLimWithRightV>();
}

// Only the sign of the scale counts: -1.2 gives {-1, 0} and 0.8 gives {1, 0}.
Vec2 IndeWeaponLikePart::Front() const { return {std::copysign(1.0f, Object().Scale().x), 0}; }

// Upwards is positive on either side, as the local angle below a mirrored body is.
float IndeWeaponLikePart::AngleFromFront() const {
    // Multiplying by the front mirrors the direction of a body that faces left. There {-1, 1}
    // becomes {1, 1}, which is 45 degrees, the same as {1, 1} on a body that faces right.
    return engine::AngleOf({CurTowardVec.x * Front().x, CurTowardVec.y});
}

void IndeWeaponLikePart::ReadyToWork() {
    IndependentPartComp::ReadyToWork();
    CurTowardVec = Front();
}

void IndeWeaponLikePart::SetLockedState() {
    CurTowardVec = {-1, 0};
    engine::Tween(this).To(LocalAngleOf(*MainPartObj), AngleFromFront(), 0.5f);
}

void IndeWeaponLikePart::OnFrame() {
    // The installed test comes first because the body may not be set before that.
    if (!IsInstalled() || !RelativeBE->RelativePlayer()->IsFreeToAct()) return;

    if (RotateActionType == TypeOfRotateAction::ByAimDir)
        RotateByAimDir();
    else
        RotateByEInputVec();
}

void IndeWeaponLikePart::TurnTowards(Vec2 target) {
    // The speed is in degrees but RotateTowards takes radians. At 90 degrees a second and a frame
    // of 1/60 second, the step is 1.5 degrees, or about 0.026 radians.
    const float radians = AimRotateAngleSpd / engine::k_degreesPerRadian * FrameTime();
    CurTowardVec = RotateTowards(CurTowardVec, target, radians);
}

void IndeWeaponLikePart::RotateByAimDir() {
    TurnTowards(RelativeBE->RelativePlayer()->AimTargetDir);
    // Past the limit the piece keeps its last angle while CurTowardVec goes on turning. With a
    // limit of 45, an aim at 60 leaves it standing, and it moves again once the direction is back
    // within 45.
    if (const float angle = AngleFromFront(); std::abs(angle) <= MaxAngleLimWithRightV)
        MainPartObj->SetLocalAngle(angle);
}

void IndeWeaponLikePart::RotateByEInputVec() {
    static constexpr float k_leastInput = 0.1f;

    const BasicEngine* legs = RelativeBE->RelativePlayer()->EngineMode();
    if (!legs) return;
    // With hardly any movement the direction is kept, as there is no clear input to follow. The
    // angle below is still set, so a body that turns round at rest takes the piece with it.
    if (std::max(legs->hvMaxSpeed(), legs->virtual_hvMax()) >= k_leastInput)
        TurnTowards(legs->VirtualInputVec());
    MainPartObj->SetLocalAngle(AngleFromFront());
}

// ---- The shoulder gun

void CrossFireIndePart::Describe(engine::Fields<CrossFireIndePart>& fields) {
    using P = CrossFireIndePart;
    fields.Base<IndeWeaponLikePart>();
    fields.Add<&P::MGProPre, &P::CNProPre, &P::m_LaunchEffectMG, &P::m_LaunchEffectCN>();
}

void CrossFireIndePart::TheOriginalInit(BodyEquipment& be) {
    IndeWeaponLikePart::TheOriginalInit(be);
    // This needs an animator whose object has a relay, and a first action that launches
    // projectiles. SettleIn writes to that action, so it can't be called before this.
    const auto& relay = *MyAnimator->Object().Find<EquipIndePartAnimEvent>();
    LaunchProAct = relay.ToExeAbActList.at(0)->As<AbActBodyEqLaunchPro>();
}

void CrossFireIndePart::SettleIn(StateOfSwitchAnim form) {
    const bool isCannon = form == StateOfSwitchAnim::SwitchedState;
    // Clip, projectile and effect are exchanged before the base class makes the piece idle,
    // because from then on a shot may use them.
    WorkAnimNameTriByWeaponAtk = isCannon ? "CN_Fire" : "MG_Fire";
    LaunchProAct->TheProPre = isCannon ? CNProPre : MGProPre;
    // A form that has no effect of its own keeps the one that was set before.
    if (const auto& effect = isCannon ? m_LaunchEffectCN : m_LaunchEffectMG)
        LaunchProAct->LaunchEffectPre = effect;
    IndeWeaponLikePart::SettleIn(form);
}
