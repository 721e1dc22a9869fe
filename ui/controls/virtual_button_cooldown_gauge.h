#pragma once

#include "engine/ui/label.h"
#include "ui/framework/animated_image.h"
#include "ui/framework/gauge.h"

// Lies over a touch control that can't be used for a while: fills up and counts the seconds.
class VirtualButtonCooldownGauge : public Kelvane::Gauge {
public:
    static void Describe(engine::Fields<VirtualButtonCooldownGauge>& fields);

    // In game time. Another call begins anew; then the first one ends without its flash.
    engine::Task<> PlayCooldownAnim(float lengthSec);

    void OnCreate() override;

private:
    void ToggleParts(bool isShown);
    void ShowSeconds(float left);

    engine::Ref<Kelvane::AnimatedImage> m_completedAnim;
    engine::Ref<engine::Label> m_cooldownText;
    engine::Ref<engine::Image> m_cover; // darkens the control

    float m_secondsLeft = 0;
    engine::Tween m_countdown;
};
