/*
 * Runs the countdowns and progress bars of quests. Starting one stops the routine before it, and a
 * maximum of k_untimed starts none, leaving the gauge to its owner. A routine that runs out ends
 * in TellOfEnd, which raises the event and then despawns the gauge if asked to.
 */
#include "ui/hud/battle/quest_gauges.h"

#include "engine/fields.h"
#include "engine/ui/image.h"

static void TellOfEnd(engine::Signal<>& ended, engine::SpawnRef<BasicUI> gauge, bool hides) {
    // The listeners are taken out before they are called, so one that subscribes again during the
    // call is kept for the next round. The gauge is tested afterwards because a listener may have
    // despawned it.
    std::exchange(ended, {}).Raise();
    if (hides && gauge) engine::Despawn(gauge->Object());
}

void TimerUI::Describe(engine::Fields<TimerUI>& fields) {
    fields.Base<BasicUI>();
    fields.Add<&TimerUI::TextComponent>();
}

void TimerUI::InitialTimer(float maxTime, bool autoHideWhenFinish) {
    StopRoutines();
    if (maxTime != k_untimed) Start(TimerForUITimer(maxTime, autoHideWhenFinish));
}

engine::Routine TimerUI::TimerForUITimer(float seconds, bool callHideFun) {
    co_await engine::Seconds(double(seconds));
    TellOfEnd(OnTimeOverEvent, this, callHideFun);
}

void ProcessBarUI::Describe(engine::Fields<ProcessBarUI>& fields) {
    fields.Base<BasicUI>();
    fields.Add<&ProcessBarUI::FrontImage>();
}

void ProcessBarUI::InitialProcessBar(ProcessbarType processType, float maxProcessCount,
                                     bool autoHide) {
    StopCount();
    UpdateProcess(processType, 0);
    if (maxProcessCount != k_untimed) Start(TimerCoro(processType, maxProcessCount, autoHide));
}

void ProcessBarUI::UpdateProcess(ProcessbarType processType, float value) {
    // For RightToLeft the bar empties: after 2 of 5 seconds the value is 0.4 and the fill 0.6.
    FrontImage->SetFillAmount(processType == ProcessbarType::LeftToRight ? value : 1 - value);
}

engine::Routine ProcessBarUI::TimerCoro(ProcessbarType processType, float seconds, bool autoHide) {
    // With a time of 0 the loop is skipped, so the end is told at once and nothing is divided by
    // zero.
    for (float count = 0; count < seconds;) {
        co_await engine::NextFrame();
        count += FrameTime();
        UpdateProcess(processType, count / seconds);
    }
    TellOfEnd(OnProcessOverEvent, this, autoHide);
}
