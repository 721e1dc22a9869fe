#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

namespace engine {

// Rules for an interface object and all below it.
class Group : public Component {
public:
    static void Describe(Fields<Group>& fields);

    float Alpha() const { return m_alpha; } // multiplies with that of the groups around it
    void SetAlpha(float alpha);

    bool Interactable() const { return m_interactable; } // off: no control in it can be used
    void SetInteractable(bool interactable);

    // Off: they go through everything in it.
    bool CatchesTouches() const { return m_catchesTouches; }
    void SetCatchesTouches(bool catches);

    void OnEnable() override { ShowStates(); }
    void OnDisable() override { ShowStates(); }
    void OnFieldsWritten() override { Changed(); }

private:
    void Changed();
    void ShowStates(); // of the controls below

    float m_alpha = 1;
    bool m_interactable = true;
    bool m_catchesTouches = true;
};

// Cuts off what lies below this object and reaches out of its rectangle.
class Clip : public Component {
public:
    static void Describe(Fields<Clip>& fields);

    Vec2 Margin() const { return m_margin; } // of the rectangle, where nothing is seen either
    void SetMargin(Vec2 margin) { m_margin = margin; }

private:
    Vec2 m_margin;
};

} // namespace engine
