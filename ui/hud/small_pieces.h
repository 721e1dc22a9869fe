#pragma once

#include "engine/base/color.h"
#include "engine/component.h"
#include "engine/signal.h"

namespace engine {
class Animator;
class Image;
class Label;
class Layout;
} // namespace engine

class BasicBEActiveAb;
class BodyEquipment;

// How far the electricity reaches for the skill of an armor or an engine, and whether it is ready.
class BodyEAbBox : public engine::Component {
public:
    static void Describe(engine::Fields<BodyEAbBox>& fields);

    void InitData(const BodyEquipment& be);
    void ToggleActiveState(bool toggle);
    void UpdateElecChargeRate(float curElecV);

    void OnFrame() override;

private:
    void BreakCheckBEAbCondt();

    engine::Ref<engine::Image> ElecChargeImage, BackImage;
    engine::Ref<engine::Animator> CoolCompleteTip;
    engine::Color InactiveColor, ActiveColor;
    float BEAbCheckBreakTime = 0.2f;

    engine::Ref<BasicBEActiveAb> m_skill;
    float BEAbCheckPassTime = 0;
    bool m_LastFalse = true; // the electricity was short
};

// Tells how far the clip of the warning before a boss has come. Each listener hears it once.
class CautionMaskAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<CautionMaskAnimEvent>& fields);

    engine::Signal<> OnMaskFullEvent, OnMaskCompleteEnent;

    void MaskFull() { std::exchange(OnMaskFullEvent, {}).Raise(); }
    void MaskComplete();
    void ClearOnMaskFull() { OnMaskFullEvent.Clear(); }
    void ClearCompleteEvent() { OnMaskCompleteEnent.Clear(); }
};

class BreathText : public engine::Component {
public:
    static void Describe(engine::Fields<BreathText>& fields);

    void OnFirstFrame() override { Breathe(); }

private:
    void Breathe();

    engine::Ref<engine::Label> TheText;
    float Alpha01 = 0.85f, Alpha02 = 0.3f;
    float FadeTime = 0.8f;
};

// Spreads the cells of a row over a part of the screen's width.
class AutoLayoutGroupSpace : public engine::Component {
public:
    static void Describe(engine::Fields<AutoLayoutGroupSpace>& fields);

    void OnCreate() override;

private:
    engine::Ref<engine::Layout> _layoutGroup;
    float _baseWidth = 1, _refWidthParam = 1; // the part is their quotient
    int _cellWidth = 0, _cellNum = 2;
};
