#pragma once

#include "engine/component.h"
#include "engine/drawing/draw_list.h"

namespace engine {

struct Grading;

// Some swings of the view around its place, each one weaker than the last.
struct Shake {
    Vec2 amount{1, 1};     // how far along each axis, as parts of the distance
    float distance = 0.1f; // of the first swing
    float speed = 50;      // radians in a second; one swing there and back takes 2 pi
    int count = 2;
    float decay = 0.2f; // part of the distance that each swing loses
};

enum class ClearMode { Nothing, Color };

// Shows the part of the world around its object: upright, without perspective.
class Camera : public Component {
public:
    static void Describe(Fields<Camera>& fields);

    float Size() const { return m_size; } // half the height that it shows at 16:9, in units
    void SetSize(float size) { m_size = size; }
    // Half of what it shows. A wide screen shows more at the sides, a tablet more above and below.
    Vec2 Reach() const;
    Rect View() const; // what it shows, shakes included

    // Pixels from the lower left corner of the screen.
    Vec2 ToScreen(Vec3 world) const;
    Vec3 ToWorld(Vec2 screen, float depth = 0) const;
    bool Sees(Vec2 point) const;       // the edges are outside
    bool Sees(const Rect& area) const; // or a part of it

    uint32_t LayerMask() const { return m_layerMask; } // one bit for each layer that it shows
    void SetLayerMask(uint32_t mask) { m_layerMask = mask; }
    engine::ClearMode ClearMode() const { return m_clearMode; }
    void SetClearMode(engine::ClearMode mode) { m_clearMode = mode; }
    Color BackColor() const { return m_backColor; }
    void SetBackColor(Color color) { m_backColor = color; }
    int Order() const { return m_order; } // higher ones lie above
    const engine::Grading* Grading() const { return m_grading.Get(); }
    void SetGrading(const engine::Grading* grading);
    // Multiplies the sprites of that kind of scenery.
    Color LightOn(Scenery scenery) const { return m_list.LightOn(scenery); }
    void SetLightOn(Scenery scenery, Color light) { m_list.SetLightOn(scenery, light); }

    // Several may run at once. The object stays where it is, so that the view is back in its place
    // when they have ended.
    void Begin(const Shake& shake);
    void CancelShakes() { m_shakes.clear(); }

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    friend class Stage;

    struct Swing {
        Shake shake;
        Vec2 direction;
        float phase = 0;
    };

    float m_size = 5.625f; // 1080 pixels of 96 to the unit
    uint32_t m_layerMask = ~0u;
    engine::ClearMode m_clearMode = engine::ClearMode::Color;
    Color m_backColor{0, 0, 0, 1};
    int m_order = 0;
    Ref<const engine::Grading> m_grading;

    std::vector<Swing> m_shakes;
    DrawList m_list;
};

} // namespace engine
