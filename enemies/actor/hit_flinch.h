#pragma once

#include "engine/component.h"

// On the body of an enemy or automaton: each loss of points jolts it back and squashes it.
class HitFlinch : public engine::Component {
public:
    static void Describe(engine::Fields<HitFlinch>& fields);

    void OnCreate() override;
    void OnFrame() override; // only while it flinches

private:
    float m_push = 0.07f;
    float m_squash = 0.12f;
    float m_seconds = 0.09f;

    double m_hitAt = 0;
};
