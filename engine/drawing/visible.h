#pragma once

#include "engine/component.h"
#include "engine/drawing/draw_list.h"

namespace engine {

// Something that cameras show: a sprite, particles, a trail, a line. Whoever has the higher order
// number lies above; equal ones keep the order in which they came onto the stage.
class Visible : public Component {
public:
    static void Describe(Fields<Visible>& fields);

    int Order() const { return m_order; }
    void SetOrder(int order) { m_order = order; }

    virtual Rect Bounds() const = 0; // in the world
    virtual void Draw(DrawList& list) const = 0;

    void OnEnable() override;
    void OnDisable() override;

protected:
    Rect BoundsOf(const Rect& area) const; // in the world; the area is seen from the object

private:
    friend class Stage;

    int m_order = 0;
    uint32_t m_place = 0;   // among all that is visible
    uint32_t m_arrival = 0; // the how-manyth it was
};

} // namespace engine
