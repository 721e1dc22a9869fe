#pragma once

#include "engine/drawing/picture.h"
#include "engine/drawing/visible.h"

#include <deque>

namespace engine {

// What an object leaves behind on its way: a picture bent along it, whose right end is at the
// object. A reused object draws no line from its last place.
class Trail : public Visible {
public:
    static void Describe(Fields<Trail>& fields);

    void SetPicture(const Picture* picture) { m_picture = picture; }
    void SetTime(float seconds) { m_time = seconds; } // after which it fades from a place
    void Clear() { m_way.clear(); }

    Rect Bounds() const override;
    void Draw(DrawList& list) const override;

    void OnEnable() override;
    void OnLateFrame() override;

private:
    struct Place {
        Vec2 point;
        double time;
    };
    Ref<const Picture> m_picture;
    Color m_color;
    float m_width = 0.2f;
    float m_time = 0.3f;
    bool m_isLight = false;

    std::deque<Place> m_way; // the latest last
};

// A closed line through some points of the world.
class Line : public Visible {
public:
    static void Describe(Fields<Line>& fields);

    void SetPoints(std::vector<Vec2> points) { m_points = std::move(points); }
    void SetColor(Color color) { m_color = color; }
    void SetWidth(float width) { m_width = width; }

    Rect Bounds() const override;
    void Draw(DrawList& list) const override;

private:
    std::vector<Vec2> m_points;
    Color m_color;
    float m_width = 0.1f;
};

} // namespace engine
