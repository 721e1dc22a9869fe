#pragma once

#include "engine/ui/label.h"
#include "ui/framework/animated_image.h"
#include "ui/framework/gauge.h"

enum class GEAR_TYPE;

// Lies over a touch control that can't be used for a while: fills up and counts the seconds.
class VirtualButtonCooldownGauge : public Kelvane::Gauge {
public:
    static void Describe(engine::Fields<VirtualButtonCooldownGauge>& fields);

    // In game time. Another call begins anew; then the first one ends without its flash.
    engine::Task<> PlayCooldownAnim(float lengthSec) { return CountDown(lengthSec, 0); }

    void OnCreate() override;
    void OnDisable() override;

protected:
    void Follow(float secondsLeft, float length); // jumps there when it shows something else

private:
    engine::Task<> CountDown(float secondsLeft, float passedShare);
    void ToggleParts(bool isShown);
    void ShowSeconds(float left);

    engine::Ref<Kelvane::AnimatedImage> m_completedAnim;
    engine::Ref<engine::Label> m_cooldownText;
    engine::Ref<engine::Image> m_cover; // darkens the control

    float m_secondsLeft = 0;
    engine::Tween m_countdown;
};

// These two ask in every frame: a cooldown may begin late, and abilities cut it short.
class SkillCooldownGauge final : public VirtualButtonCooldownGauge {
public:
    static void Describe(engine::Fields<SkillCooldownGauge>& fields);

    void OnLateFrame() override;

private:
    GEAR_TYPE m_gearType{};
};

class DissHeatCooldownGauge final : public VirtualButtonCooldownGauge {
public:
    void OnLateFrame() override;
};
