/*
 * Turns the player's entries into a trigger into uses of an object. An entry marks the object
 * active and then, by its TriggerActType, either offers it to the player as the current one or
 * uses it at once; both ways end in TryToBeUsed, which checks presence, cooldown and bans before
 * it calls ActualInteractFunc. Leaving, or being disabled, takes the mark, outline and offer back.
 * Bans are cleared on despawn and the state is reset on spawn, so a pooled object starts anew.
 */
#include "world/interactive/interactive_obj.h"

#include "actors/player/player.h"
#include "actors/sprite_custom_render.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "ui/controls/action_buttons.h"
#include "world/transport/carrying.h"

void InteractiveObj::Describe(engine::Fields<InteractiveObj>& fields) {
    using O = InteractiveObj;
    fields.Base<BasicObj>();
    fields.Add<&O::TriggerActType, &O::InteractCDTime, &O::IfShowOutLine, &O::InteractAreaSprite,
               &O::MainSpAnimator, &O::MainTrigger>();
}

Player* InteractiveObj::RelativePlayer() { return Player::Current(); }

bool InteractiveObj::IsPlayersFeet(const engine::Collider& collider) {
    return RelativePlayer() && RelativePlayer()->RigiCollider.Get() == &collider;
}

// ---- Its life

void InteractiveObj::Init() {
    m_interObjState = StateOfInterObj::Inactive;
    m_cdTimer = Kelvane::Timer(InteractCDTime, false);
    if (!InteractAreaSprite) return;

    m_interactAreaCustomRenderer = InteractAreaSprite->Find<SpriteCustomRender>();
    if (m_interactAreaCustomRenderer) m_interactAreaCustomRenderer->Z_ToggleOutlineOnce(false);
}

void InteractiveObj::OnSpawned(engine::Pool& pool) {
    BasicObj::OnSpawned(pool);
    Init();
}

// No trigger tells of an exit when it is switched off under the player.
void InteractiveObj::OnDisable() {
    if (m_interObjState == StateOfInterObj::Actived) SeeThePlayerGo();
    // Needed apart from the branch above, which lets the player forget only an active object that
    // waits for the button.
    if (RelativePlayer()) RelativePlayer()->ForgetInteractObj(*this);
}

void InteractiveObj::OnDespawned() {
    BasicObj::OnDespawned();
    RecoverInteractPermit();
}

// ---- The player comes and goes

void InteractiveObj::OnTriggerEnter(engine::Collider& other) {
    if (!IsPlayersFeet(other)) return;

    // Set before the passive use below, since CheckInteractCondition refuses an object that is not
    // Actived.
    m_interObjState = StateOfInterObj::Actived;
    // First, so that the button is this one's when the one before tries to hide it.
    if (IfShowOutLine && CanInteract()) ToggleOutLine(true);
    if (TriggerActType == TypeOfTriggerAct::ActiveTrigger) OnPlayerStandBy();
    if (TriggerActType == TypeOfTriggerAct::PassiveTrigger) PassiveTriggerFunc();
}

void InteractiveObj::OnTriggerExit(engine::Collider& other) {
    if (IsPlayersFeet(other)) SeeThePlayerGo();
}

void InteractiveObj::SeeThePlayerGo() {
    m_interObjState = StateOfInterObj::Inactive;
    if (IfShowOutLine) ToggleOutLine(false);
    if (TriggerActType == TypeOfTriggerAct::ActiveTrigger) OnPlayerWalkAway();
}

void InteractiveObj::OnPlayerStandBy() {
    Player& player = *RelativePlayer();
    if (InteractiveObj* before = player.CurInteractObj(); before && before != this)
        before->ToggleOutLine(false);
    player.SetCurInteractObj(*this);
}

// Also as the one before the present: its turn would come again, and a portal works from afar.
void InteractiveObj::OnPlayerWalkAway() {
    if (RelativePlayer()) RelativePlayer()->ForgetInteractObj(*this);
}

// Used after a ban is lifted: outline and button are decided on entry, so a player who waited
// inside would not get them otherwise. A trigger that is off stays off.
void InteractiveObj::MeetThePlayerAnew() {
    if (!MainTrigger || !MainTrigger->Enabled()) return;
    MainTrigger->SetEnabled(false);
    MainTrigger->SetEnabled(true);
}

// ---- Looks

void InteractiveObj::ToggleOutLine(bool toggle) {
    if (!m_interactAreaCustomRenderer) return;
    m_interactAreaCustomRenderer->Z_ToggleOutlineOnce(toggle);
    ToggleInterTip(toggle);
}

void InteractiveObj::ToggleInterTip(bool toggle) {
    if (VirtualButton::InstancesOf<InteractiveButton>().empty()) return;
    // A banned object may ask for the button but does not get it; a request to hide it passes in
    // either case.
    VirtualButton::Get<InteractiveButton>().ToggleVisible(toggle && CanInteract(), &Object());
}

void InteractiveObj::PlayTargetStateAnim(std::string_view stateName, float rate) {
    MainSpAnimator->Play(stateName, rate);
}

// ---- Use

void InteractiveObj::ToggleInteractPermit(bool toggle, const engine::SceneObject& sourceObj) {
    BanInteractObjList.Toggle(toggle, sourceObj);
}

bool InteractiveObj::CheckInteractCondition() const {
    return m_interObjState == StateOfInterObj::Actived &&
           m_cdTimer.State() != Kelvane::TimerState::Running && CanInteract();
}

// Or the player would leave a fight behind that it has begun in passing.
void InteractiveObj::OnBeInteracted() {
    if (!Carrying::IsUnderWay()) TryToBeUsed();
}

void InteractiveObj::PassiveTriggerFunc() { TryToBeUsed(); }

void InteractiveObj::TryToBeUsed() {
    if (!RelativePlayer() || !CheckInteractCondition()) return;

    // The cooldown starts before the use itself, so a further attempt during ActualInteractFunc is
    // refused. With the default 0.5 s, a press at 0 s counts, one at 0.3 s does not, and one at
    // 0.6 s does again. The button is hidden before the use as well, so ActualInteractFunc has the
    // last word on it.
    m_cdTimer.Start();
    RelativePlayer()->SuspendAllBehaviour();
    ToggleInterTip(false);
    ActualInteractFunc();
}
