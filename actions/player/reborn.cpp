/*
 * Keeps the player alive through a deadly blow by a short sequence of steps. ExecuteAction locks
 * the mecha, makes it invincible and calls a bracket whose clip reports back through
 * RebornBracketAnimEvent. Each report moves m_step forward through GoOnTo, which launches, repairs
 * and finally lets the player go. Without a relay the whole sequence runs at once, and Undo goes
 * straight to LetGo.
 */
#include "actions/player/reborn.h"

#include "abilities/buffs/buff.h"
#include "abilities/passive_ability.h"
#include "actions/combat/health_actions.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/effects/effect_anim_obj.h"

void AbActPlayerReborn::Describe(engine::Fields<AbActPlayerReborn>& fields) {
    using A = AbActPlayerReborn;
    fields.Base<BasicAbAction>();
    fields.Add<&A::RebornEffectPre, &A::LaunchSingleProAct, &A::HealAction>();
}

void AbActPlayerReborn::InitAbActionProperty() {
    if (HealAction) HealAction->BindLike(*this);
    if (LaunchSingleProAct) LaunchSingleProAct->BindLike(*this);
}

bool AbActPlayerReborn::CheckSpecificExtraCond() {
    // A further blow during the repair is refused by IsRunning, so the permit and the
    // invincibility are not taken a second time.
    return MyPlayer && RelativePAb && RelativePAb->MainAction == this && !IsRunning();
}

void AbActPlayerReborn::ExecuteAction() {
    Player& player = *MyPlayer;
    player.TogglePlayerActionPermit(false, Object());
    player.SuspendAllBehaviour();
    InvBuff = player.MakeMeInvincible();
    if (player.ArmorMode()) player.ArmorMode()->LimitStructToOne();

    // State and step must be set before the bracket is called: without a relay that call runs
    // through to LetGo at once, and setting them afterwards would leave the action running with
    // nothing to end it.
    AbActionState = StateOfAbAction::Running;
    m_step = Step::Falling;
    CallTheBracket();
}

void AbActPlayerReborn::CallTheBracket() {
    if (RebornEffectPre)
        m_bracket = &SpawnEffectAttachtoAvaPos(*RebornEffectPre, *MyPlayer, Anchor::Center,
                                               TypeOfEffectRenderSort::CoverOwner);
    if (RebornBracketAnimEvent* relay = Relay())
        relay->AssignObj(this);
    else
        RecycleBracket();
}

RebornBracketAnimEvent* AbActPlayerReborn::Relay() const {
    return m_bracket ? m_bracket->Object().FindBelow<RebornBracketAnimEvent>() : nullptr;
}

void AbActPlayerReborn::GoOnTo(Step step) {
    // Skipped steps are made up for in order: a jump from Falling to Over launches, repairs and
    // lets go. A late or repeated report finds m_step already there and does nothing.
    while (m_step < step) {
        m_step = Step(int(m_step) + 1);
        if (m_step == Step::Landed && LaunchSingleProAct)
            LaunchSingleProAct->ReadyToExeAction();
        else if (m_step == Step::Healed)
            Repair();
        else if (m_step == Step::Over)
            LetGo();
    }
}

void AbActPlayerReborn::Repair() {
    if (MyPlayer && MyPlayer->CurrentWeapon()) {
        MyPlayer->SettleHand();
        MyPlayer->CurrentWeapon()->ForceToResetWeapon();
    }
    if (HealAction) HealAction->ReadyToExeAction();
}

void AbActPlayerReborn::LetGo() {
    m_step = Step::Over;
    AbActionState = StateOfAbAction::ReadyOrFinished;
    // The relay is cut off before the bracket is removed, so that its despawning does not call
    // back into this action. Relay() looks through m_bracket and therefore has to come before the
    // exchange.
    if (Relay()) Relay()->AssignObj(nullptr);
    if (!MyPlayer) return;
    if (m_bracket) MyPlayer->RemoveAttachedEffectObj(*std::exchange(m_bracket, {}));
    MyPlayer->TogglePlayerActionPermit(true, Object());
    EndBuff(InvBuff);
}

// ---- RebornBracketAnimEvent

void RebornBracketAnimEvent::Describe(engine::Fields<RebornBracketAnimEvent>& fields) {
    using E = RebornBracketAnimEvent;
    fields.Base<EffectAnimEvent>();
    fields.Event<&E::OnBracketLand, &E::OnCompleteHealing, &E::OnRecycleBracket>();
}

void RebornBracketAnimEvent::OnBracketLand() {
    if (PlayerRebornAct) PlayerRebornAct->OnBracketLand();
}

void RebornBracketAnimEvent::OnCompleteHealing() {
    if (PlayerRebornAct) PlayerRebornAct->CompleteHealing();
}

void RebornBracketAnimEvent::OnRecycleBracket() {
    // The reference is emptied before the call, so when the bracket despawns afterwards its
    // OnDespawned finds no action to report to.
    if (PlayerRebornAct) std::exchange(PlayerRebornAct, {})->RecycleBracket();
}
