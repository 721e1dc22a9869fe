#pragma once

#include "engine/ui/painter.h"
#include "engine/ui/rectangle.h"

namespace engine {

// Something to see on a canvas: an image, a label. Also what touches hit. A disabled one is neither
// drawn nor hit.
class Element : public Component {
public:
    static void Describe(Fields<Element>& fields);

    Rectangle& Place() const { return Rectangle::Of(Object()); }

    engine::Color Color() const { return m_color; }
    void SetColor(engine::Color color);

    // Multiplies with the colour: how controls show that they are pressed or disabled.
    engine::Color Tint() const { return m_tint; }
    void SetTint(engine::Color tint);

    // Off: touches go through to what lies behind.
    bool CatchesTouches() const { return m_catchesTouches; }
    void SetCatchesTouches(bool catches);

    // What its content needs when it may be that wide at most; layouts and fitting boxes ask.
    virtual Vec2 PreferredSize(float width) const;

    // Called when something on the canvas has changed, not each frame.
    virtual void Draw(Painter& painter) const = 0;

    void OnFieldsWritten() override { ArrangeAnew(); }

    static constexpr float k_anyWidth = 1e6f;

protected:
    void DrawAnew();    // it looks different
    void ArrangeAnew(); // its preferred size may be another, too

private:
    engine::Color m_color;
    engine::Color m_tint; // never authored
    bool m_catchesTouches = true;
};

// A part of a control: the authored one, or what stands on the child of that name.
template <class T> T* PartOf(const SceneObject& control, const Ref<T>& authored, const char* name) {
    if (authored) return authored.Get();
    const SceneObject* child = control.Child(name);
    return child ? child->Find<T>() : nullptr;
}

} // namespace engine
