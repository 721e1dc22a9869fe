#pragma once

#include "ui/widgets/basic_single_button.h"

namespace engine {
class Image;
}

// As a maximum: the owner drives it, and it doesn't end by itself.
inline constexpr float k_untimed = -1;

// The countdown of a room's quest. The quest writes its text.
class TimerUI : public BasicUI {
public:
    static void Describe(engine::Fields<TimerUI>& fields);

    engine::Signal<> OnTimeOverEvent; // raised once, then it forgets its listeners

    void InitialTimer(float maxTime, bool autoHideWhenFinish);
    void UpdateTimer(std::string_view times) { TextComponent->SetText(times); }

    void OnDespawned() override { OnTimeOverEvent.Clear(); }

private:
    engine::Routine TimerForUITimer(float seconds, bool callHideFun);

    engine::Ref<engine::Label> TextComponent;
};

// A bar that fills or empties, by itself or as its owner says.
class ProcessBarUI : public BasicUI {
public:
    enum class ProcessbarType { LeftToRight, RightToLeft };

    static void Describe(engine::Fields<ProcessBarUI>& fields);

    engine::Signal<> OnProcessOverEvent; // raised once, then it forgets its listeners

    void InitialProcessBar(ProcessbarType processType, float maxProcessCount, bool autoHide);
    void UpdateProcess(ProcessbarType processType, float value);
    void StopCount() { StopRoutines(); }

    void OnDespawned() override { OnProcessOverEvent.Clear(); }

private:
    engine::Routine TimerCoro(ProcessbarType processType, float seconds, bool autoHide);

    engine::Ref<engine::Image> FrontImage;
};
