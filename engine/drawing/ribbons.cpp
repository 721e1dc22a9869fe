/*
 * Builds ribbons from chains of quads. Trail follows its object: OnLateFrame records where it has
 * been and drops what is too old, and Bounds and Draw work on that list. Line joins its given
 * points into a closed loop. Both take their corners from ToLeftEdge, so neighbouring quads meet
 * in the same two points and leave no gap at a bend.
 */
#include "engine/drawing/ribbons.h"

#include "engine/fields.h"
#include "engine/scene_object.h"
#include "engine/world.h"

namespace engine {

// From the middle of a ribbon to its left edge, at a point with these neighbours. Sharp corners
// are cut off.
static Vec2 ToLeftEdge(Vec2 before, Vec2 at, Vec2 next, float width) {
    const Vec2 in = Normalized(at - before), out = Normalized(next - at);
    const Vec2 along = Normalized(in + out);
    // Dividing by this keeps the width even around a bend. At a right angle the dot is 0.71, so a
    // ribbon of width 2 gets an edge 1.41 from the middle instead of 1. The floor of 0.3 limits
    // how far a sharp corner sticks out.
    const float stretch = std::max({Dot(along, in), Dot(along, out), 0.3f}); // one is 0 at an end
    return Vec2{-along.y, along.x} * (width / 2 / stretch);
}

void Trail::Describe(Fields<Trail>& fields) {
    fields.Base<Visible>();
    fields.Add<&Trail::m_picture, &Trail::m_color, &Trail::m_width, &Trail::m_time,
               &Trail::m_isLight>();
}

void Trail::OnEnable() {
    Visible::OnEnable();
    Clear();
}

void Trail::OnLateFrame() {
    static constexpr float k_shortest = 0.02f;
    const Vec2 here = Object().Position().XY();
    // Points that nearly coincide would give no reliable direction, so small moves are skipped.
    // Times rise towards the back, so dropping from the front removes the oldest; an object at
    // rest loses its trail this way.
    if (m_way.empty() || Distance(m_way.back().point, here) > k_shortest)
        m_way.push_back({here, Now()});
    while (!m_way.empty() && m_way.front().time < Now() - double(m_time)) m_way.pop_front();
}

Rect Trail::Bounds() const {
    if (m_way.empty()) return {};
    Rect bounds{m_way.front().point, m_way.front().point};
    for (const Place& place : m_way) bounds.Include(place.point);
    return bounds.Grown(m_width);
}

void Trail::Draw(DrawList& list) const {
    const Picture* picture = m_picture.Get();
    if (!picture || m_way.size() < 2) return;
    const AtlasImage& image = picture->Image();
    // Without columns, the limit image.width - 1 below would be negative.
    if (image.width == 0) return;
    const auto column = [&](const Place& place) {
        const double age = Now() - place.time;
        // The picture spans the life of the trail, with its right end at the newest point. With 64
        // columns and a time of 1, an age of 0.25 gives column 48.
        return std::max(0, RoundToInt(float(1 - age / double(m_time)) * float(image.width)));
    };
    const auto edge = [&](size_t i) {
        const Vec2 at = m_way[i].point;
        return ToLeftEdge(i > 0 ? m_way[i - 1].point : at, at,
                          i + 1 < m_way.size() ? m_way[i + 1].point : at, m_width);
    };
    Vec2 from = edge(0);
    for (size_t i = 1; i < m_way.size(); i++) {
        const Vec2 start = m_way[i - 1].point, end = m_way[i].point, to = edge(i);
        AtlasImage part = image;
        // Stopping at the last column leaves at least one to show, so the part stays inside its
        // picture in the atlas. Columns 48 and 56 give a part 8 wide that starts at 48.
        const int first = std::min(column(m_way[i - 1]), image.width - 1);
        part.x += uint16_t(first);
        part.width = uint16_t(std::max(1, column(m_way[i]) - first));
        list.AddQuad(part, {start - from, end - to, end + to, start + from},
                     {.color = m_color, .isLight = m_isLight});
        from = to;
    }
}

void Line::Describe(Fields<Line>& fields) {
    fields.Base<Visible>();
    fields.Add<&Line::m_points, &Line::m_color, &Line::m_width>();
}

Rect Line::Bounds() const {
    if (m_points.empty()) return {};
    Rect bounds{m_points.front(), m_points.front()};
    for (Vec2 point : m_points) bounds.Include(point);
    return bounds.Grown(m_width);
}

void Line::Draw(DrawList& list) const {
    const size_t count = m_points.size();
    const auto edge = [&](size_t i) {
        // Adding count keeps the unsigned index from wrapping below 0: with three points, the one
        // before point 0 is (0 + 2) % 3 = 2.
        return ToLeftEdge(m_points[(i + count - 1) % count], m_points[i % count],
                          m_points[(i + 1) % count], m_width);
    };
    const AtlasImage white = World::Current().Get<Atlas>().White();
    // With no points the loop doesn't run, so nothing is divided by a count of zero. The last
    // round leads back to the first point.
    for (size_t i = 0; i < count; i++) {
        const Vec2 start = m_points[i], end = m_points[(i + 1) % count];
        const Vec2 from = edge(i), to = edge(i + 1);
        list.AddQuad(white, {start - from, end - to, end + to, start + from}, {.color = m_color});
    }
}

} // namespace engine
