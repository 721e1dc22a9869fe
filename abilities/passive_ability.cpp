// How a passive works. How it comes to its owner and leaves again is in passive_install.cpp.
#include "abilities/passive_ability.h"

#include "abilities/ability_action.h"
#include "abilities/gear_skill.h"
#include "actors/player/player.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/pool.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/hud/player_buff_state_node.h"

namespace {

// Counts the passives that are firing each other right now.
class PassiveNesting {
public:
    PassiveNesting() { s_depth++; }
    ~PassiveNesting() { s_depth--; }
    // The constructor has already counted the current passive, so sixteen may be nested and the
    // seventeenth is refused.
    bool IsTooDeep() const { return s_depth > 16; }

private:
    static inline int s_depth = 0;
};

// For these styles a trigger interrupts the work, and the clock measures the interruption instead
// of the work.
bool IsNegative(TypeOfWorkStyle style) {
    return style == TypeOfWorkStyle::NegativeToggleWork ||
           style == TypeOfWorkStyle::NegativeToggleWorkWithCD;
}

bool HasCooldown(TypeOfWorkStyle style) {
    return style == TypeOfWorkStyle::Once || style == TypeOfWorkStyle::PositiveToggleWorkWithCD ||
           style == TypeOfWorkStyle::NegativeToggleWorkWithCD;
}

} // namespace

// ---- Being fired

bool BasicPassiveAbility::PAbReadyToWork() {
    // Lives until this call returns, so everything fired from within is counted as deeper. The
    // destructor also takes the count back when CheckConditionOfWork throws.
    const PassiveNesting nesting;
    if (!nesting.IsTooDeep()) return RespondToTrigger();

    // The exchange lets each passive warn once, not at every skipped call.
    if (!std::exchange(m_toldOfNesting, true))
        engine::LogWarning("Passives fire each other without end: {} is skipped", Object().Name());
    return ConditionOfWork = false;
}

// True means that the actions have run during this call. Starting a break work or switching off
// returns false even when it succeeds.
bool BasicPassiveAbility::RespondToTrigger() {
    if (IsLongTerm()) return WorkIfItMay();

    using enum TypeOfWorkStyle;
    switch (WorkStyleType) {
    case Once:
        return WorkIfItMay();
    case BreakWork:
        return StartBreakWork();
    case PositiveToggleWork:
    case PositiveToggleWorkWithCD:
        return SwitchOn();
    case NegativeToggleWork:
    case NegativeToggleWorkWithCD:
        return SwitchOffForAWhile();
    }
    return false;
}

bool BasicPassiveAbility::WorkIfItMay() {
    if (!CheckConditionOfWork()) return false;

    PAbActualWork();
    return true;
}

bool BasicPassiveAbility::CheckConditionOfWork() {
    // A long-term passive passes without a main action, a draw or a look at the cooldown.
    if (IsLongTerm()) return ConditionOfWork = true;
    if (!MainAction)
        throw std::logic_error("The passive " + Object().Name() + " has no main action");

    // Both are asked whatever follows: a condition may count how often.
    const bool isLucky = engine::Draws().Chance(MainActTriggerChance);
    const bool mainActionAgrees = MainAction->CheckExeCondition();

    // What begins with the installation also begins while a level is built or a window is open.
    if (!MainLevelScene::Instance()->IsOngoing())
        return ConditionOfWork = TriggerActionType == TypeOfTriggerAction::OnEquiped ||
                                 WorkStyleType == TypeOfWorkStyle::NegativeToggleWork;

    return ConditionOfWork = isLucky && !IsInCD && mainActionAgrees;
}

void BasicPassiveAbility::PAbActualWork() {
    // The cooldown comes before the actions: if one of them fires this passive again, IsInCD
    // already makes CheckConditionOfWork refuse in an ongoing level.
    if (HasCooldown(WorkStyleType)) EnterCoolDown();
    RunActions();

    const Player* player = Player::Current();
    if (m_SFXOnExecuteAbility && player)
        m_SpawnedSFXObj = PlaySound(m_SFXOnExecuteAbility, player->Object().Position());
}

void BasicPassiveAbility::RunActions() {
    const auto run = [this](const engine::Ref<BasicAbAction>& action) {
        if (action && HasBeenInit) action->ReadyToExeAction(); // an earlier one may have ended us
    };
    run(MainAction);
    std::ranges::for_each(AddiActionList, run);

    const Player* player = Player::Current();
    if (!player) return;
    // The lists of the levels do not add up: at Lv3 the list of Lv2 is not run.
    if (player->CurAAbLevel() == LevelOfAAb::Lv2) std::ranges::for_each(m_Lv2AdditActionList, run);
    if (player->CurAAbLevel() == LevelOfAAb::Lv3) std::ranges::for_each(m_Lv3AdditActionList, run);
}

// ---- Work that goes on

bool BasicPassiveAbility::StartBreakWork() {
    // A trigger during break work is ignored and does not restart the pause.
    if (BreakWorkFlag) return false;

    BreakWorkFlag = true;
    // Starting with a full pause makes the first work due at once; starting from 0 makes it wait
    // for a whole pause.
    m_breakWorkPassTime = IfFirstBreakWork ? BreakWorkTime : 0;
    StartContinueWorkClock();
    return false; // its first work comes with the next frame
}

void BasicPassiveAbility::WorkAfterEachBreak() {
    // The pause does not advance while busy, so it is prolonged by that time.
    if (IsBusy()) return;

    // The frame that works adds no time. With a pause of 2 and frames of 0.5, four frames fill it
    // and the fifth works.
    if (m_breakWorkPassTime < BreakWorkTime) {
        m_breakWorkPassTime += FrameTime();
    } else {
        // Reset before the conditions are asked, so a refused attempt waits for another full
        // pause.
        m_breakWorkPassTime = 0;
        WorkIfItMay();
    }
}

bool BasicPassiveAbility::SwitchOn() {
    // The flag is asked first, so a trigger during the work neither draws the chance nor runs the
    // actions again. After a refusal the flag stays down and the next trigger may try anew.
    if (IfHasToggledWork || !WorkIfItMay()) return false;

    IfHasToggledWork = true;
    if (ContinueWorkEndType == TypeOfContinueWorkEnd::ByTime) StartContinueWorkClock();
    return true;
}

bool BasicPassiveAbility::SwitchOffForAWhile() {
    // A trigger during the interruption is ignored and does not prolong it.
    if (!IfHasToggledWork) return false;

    IfHasToggledWork = false;
    FailAllMyActions();
    if (ContinueWorkEndType == TypeOfContinueWorkEnd::ByTime) StartContinueWorkClock();
    UpdateFrames();
    return false;
}

void BasicPassiveAbility::OnEquipedFunc() {
    if (WorkStyleType == TypeOfWorkStyle::NegativeToggleWork) {
        if (!WorkIfItMay()) return;
        IfHasToggledWork = true;
        // The clock is set but does not count yet: for a negative style IsClockCounting waits
        // until the work is switched off.
        StartContinueWorkClock();
    } else if (TriggerActionType == TypeOfTriggerAction::OnEquiped) {
        PAbReadyToWork();
    }
}

void BasicPassiveAbility::StartContinueWorkClock() {
    m_contiWorkTimerFlag = true;
    PassedContiWorkTime = 0;
    UpdateFrames();
}

bool BasicPassiveAbility::IsClockCounting() const {
    if (!m_contiWorkTimerFlag) return false;
    if (ContinueWorkEndType != TypeOfContinueWorkEnd::ByTime && !WhenCondTypeNeedTimer)
        return false;

    if (WorkStyleType == TypeOfWorkStyle::BreakWork) return BreakWorkTime != 0;
    // A positive style counts while it works (true against false), a negative one while it is
    // interrupted (false against true).
    return IfHasToggledWork != IsNegative(WorkStyleType);
}

void BasicPassiveAbility::ContinueWorkTimer() {
    PassedContiWorkTime += FrameTime();
    // With a limit of 3, the frame that reaches 3 ends it. Under another end type the time is only
    // summed up.
    if (ContinueWorkEndType == TypeOfContinueWorkEnd::ByTime &&
        PassedContiWorkTime >= ContinueWorkPAbTime)
        FailurePAb();
}

bool BasicPassiveAbility::NeedsFrames() const {
    return IsInCD || BreakWorkFlag || IsClockCounting();
}

void BasicPassiveAbility::FuncOnUpdate() {
    BasicAbility::FuncOnUpdate();
    // Each step asks its condition anew, because the one before may have ended the work or begun a
    // cooldown.
    if (BreakWorkFlag && BreakWorkTime != 0) WorkAfterEachBreak();
    if (IsClockCounting()) ContinueWorkTimer();
    // The check for a positive duration also guards the division. After 2 of 8 seconds the icon is
    // filled to 0.25.
    if (m_SpanwedCDNode && CurCDTime > 0)
        m_SpanwedCDNode->ChangeIconFillAmount(PassedCDTime / CurCDTime);
    UpdateFrames();
}

// ---- Its end

void BasicPassiveAbility::FailurePAb() {
    // For a positive style this is the end of the work. For a negative one it is the end of the
    // interruption, so the work is taken up again, unless the flag shows that it is already on.
    if (!IsNegative(WorkStyleType)) return StopWorking();

    m_contiWorkTimerFlag = false;
    if (!std::exchange(IfHasToggledWork, true)) WorkIfItMay();
}

void BasicPassiveAbility::TotalFailureAbility() {
    // Must be read before StopWorking clears the flags. If it was working, StopWorking has already
    // failed the actions. Otherwise they are failed here for Once, which raises neither flag, and
    // for a negative style that is interrupted.
    const bool wasWorking = BreakWorkFlag || IfHasToggledWork;
    StopWorking();
    if (!wasWorking && (WorkStyleType == TypeOfWorkStyle::Once || IsNegative(WorkStyleType)))
        FailAllMyActions();
}

void BasicPassiveAbility::StopWorking() {
    const bool wasWorking = BreakWorkFlag || IfHasToggledWork;
    // Cleared before the actions are failed, so that an action leading back here finds nothing
    // left to stop.
    BreakWorkFlag = IfHasToggledWork = m_contiWorkTimerFlag = false;
    m_breakWorkPassTime = 0;
    if (wasWorking) FailAllMyActions();
}

void BasicPassiveAbility::FailAllMyActions() {
    ForEachAction([](BasicAbAction& action) { action.FailureAction(); });
    StopSound();
}

void BasicPassiveAbility::SuspendAllActions() {
    ForEachAction([](BasicAbAction& action) { action.SuspendAction(); });
    StopSound();
}

bool BasicPassiveAbility::CheckIfAllActIsReady() const {
    // Without a main action the answer is false, whatever the other actions say.
    bool allAreReady = bool(MainAction);
    ForEachAction([&](const BasicAbAction& action) {
        allAreReady &= action.AbActionState == BasicAbAction::StateOfAbAction::ReadyOrFinished;
    });
    return allAreReady;
}

void BasicPassiveAbility::StopSound() {
    // The member hides the global function of the same name, hence the qualifier. Without the flag
    // the sound is left to play on.
    if (m_StopSFXWhenFail) ::StopSound(m_SpawnedSFXObj);
}

// ---- Cooldown

void BasicPassiveAbility::EnterCoolDown() {
    BasicAbility::EnterCoolDown();
    // The base may leave the passive without a cooldown, and then no icon is shown.
    if (!IsInCD) return;

    if (CDIcon && MyPlayerOwner && !m_SpanwedCDNode)
        m_SpanwedCDNode =
            PlayerBuffStateNode::Spawn(PlayerBuffStateNode::Row::Cooldowns, CDIcon.Get());
    UpdateFrames();
}

void BasicPassiveAbility::FinishCoolDown() {
    // The base and the icon come first: firing below is refused while IsInCD is set, and a new
    // cooldown spawns its icon only when no old one is left.
    BasicAbility::FinishCoolDown();
    RecycleCDIcon();

    // Power that has stayed full fires nothing by itself.
    const Player* player = Player::Current();
    if (TriggerActionType == TypeOfTriggerAction::OnPlayerFullElec && player &&
        player->ElectricityValue() >= player->CurElecMaxLim)
        PAbReadyToWork();
}

void BasicPassiveAbility::RecycleCDIcon() {
    if (m_SpanwedCDNode) engine::Despawn(m_SpanwedCDNode->Object());
}
