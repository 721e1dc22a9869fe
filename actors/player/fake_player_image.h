#pragma once

#include "engine/base/color.h"
#include "engine/component.h"

namespace engine {
class SpriteRenderer;
}

// An afterimage: armor and engine as they are at the moment, left behind for a while.
class FakePlayerImage : public engine::Component {
public:
    static void Describe(engine::Fields<FakePlayerImage>& fields);

    void AssignNormalProp(int originAlpha, float lastTime, bool ifFade); // alpha to 255
    void AssignPureColorProp(engine::Color overrideColor, int originAlpha, float lastTime,
                             bool ifFade);

    void OnSpawned(engine::Pool& pool) override;
    void OnFrame() override;

private:
    void Show(float share);

    engine::Ref<engine::SpriteRenderer> ArmorSpR, EngineSpR;
    float DefaultLastTime = 0.65f;
    int DefaultOriginAlpha = 100;

    float m_LastTime = 0;
    int m_OriginAlpha = 0;
    bool IfFade = true;
    float m_passedTime = 0;
};
