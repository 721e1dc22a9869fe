#pragma once

#include "engine/base/color.h"
#include "engine/component.h"

#include <optional>

namespace engine {
class Curve;
} // namespace engine

// Flashes, tints and outlines the sprite beside it. The three are independent of each other.
class SpriteCustomRender : public engine::Component {
public:
    static void Describe(engine::Fields<SpriteCustomRender>& fields);

    void Z_StartFlashColorByHitted(); // not again within 0.3 seconds
    void Z_StopFlashHittedColor();
    void Z_StartKeepPureColorFlashing(engine::Color color);
    void Z_StopPureColorFlashing();

    void Z_StartContinueShutDownFlash();
    void Z_StopShutDownFlash();

    void Z_StartUnstoppableOLFlash();
    void Z_StopUnstoppableOLFlash();
    void Z_ToggleOutlineOnce(bool isOn);

    void Z_AssignFakeImageProp(engine::Color color); // all of it in one colour, as an afterimage

    void OnFrame() override; // only while something runs
    void OnDisable() override;
    void OnDespawned() override;

    engine::Ref<const engine::Curve> ColorACByHitted; // strength over the time of a flash, 0 to 1
    float HitFlashLastTime = 0.1f;
    engine::Color OutLineColor{1, 1, 1, 1};
    int OutlineSize = 1;
    float ShutDownFlashTime = 0.12f; // from one colour to the other
    engine::Color ShutDownTargetColor01{1, 1, 1, 1};
    engine::Color ShutDownTargetColor02{0, 90 / 255.f, 1, 1};
    float UnstoppableFlashTime = 0.12f;
    engine::Color UnstoppableOLColor01{1, 239 / 255.f, 14 / 255.f, 1};
    engine::Color UnstoppableOLColor02{241 / 255.f, 153 / 255.f, 49 / 255.f, 1};

private:
    void Flash(engine::Color color, bool isHit);
    void ShowFlash();
    void Flinch(float strength);
    void Tint(engine::Color color);
    void TurnTo(engine::Color color, float amount);
    void Outline(bool isOn, engine::Color color);

    engine::Color m_flashColor{1, 1, 1, 1};
    bool m_isHit = false; // it flinches with this flash
    std::optional<engine::Color> m_keptFlashing;
    std::optional<double> m_flashBegan, m_shutDownBegan, m_unstoppableBegan;
    double m_canFlashFrom = 0;
};

// An outline for as long as it is enabled.
class SpriteOutline : public engine::Component {
public:
    static void Describe(engine::Fields<SpriteOutline>& fields);

    void OnEnable() override { UpdateOutline(true); }
    void OnFrame() override { UpdateOutline(true); }
    void OnDisable() override { UpdateOutline(false); }

    engine::Color color{1, 1, 1, 1};
    int outlineSize = 1;

private:
    void UpdateOutline(bool outline);
};
