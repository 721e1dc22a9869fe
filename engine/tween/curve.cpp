/*
 * Evaluates a curve through keys that are sorted by time. At finds the two keys around a time and
 * blends their values, either straight or as a cubic. The cubic takes its slope at each key from
 * Slope, which works it out from the steepness of the neighbouring pieces.
 */
#include "engine/tween/curve.h"

#include "engine/fields.h"

#include <stdexcept>

namespace engine {

void Curve::Describe(Fields<Curve>& fields) {
    fields.Base<Asset>();
    fields.AddAs<&Curve::m_keys>("keys");
    fields.AddAs<&Curve::m_repeats>("repeats");
    fields.AddAs<&Curve::m_isStraight>("isStraight");
}

void Curve::OnLoaded() {
    // Steepness divides by the difference of two times and At searches the keys by time, so both
    // rely on this order.
    for (size_t i = 1; i < m_keys.size(); i++)
        if (m_keys[i].x <= m_keys[i - 1].x)
            throw std::runtime_error("the times of a curve's keys have to grow");
}

float Curve::Steepness(size_t piece) const {
    const Vec2 way = m_keys[piece + 1] - m_keys[piece];
    return way.y / way.x;
}

// Level at every turn, so that the curve never swings past a key.
float Curve::Slope(size_t key) const {
    const size_t last = m_keys.size() - 1;
    if (!m_repeats && (key == 0 || key == last)) {
        if (last == 1) return Steepness(0);
        const bool isFirst = key == 0;
        // Lets the curve run out without a bend: a steepness of 2 beside a slope of 0 gives 3.
        return (3 * Steepness(isFirst ? 0 : last - 1) - Slope(isFirst ? 1 : last - 1)) / 2;
    }
    const float before = Steepness((key == 0 ? last : key) - 1);
    const float after = Steepness(key == last ? 0 : key);
    // The harmonic mean leans to the flatter side: 1 and 3 give 1.5.
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

float Curve::At(float time) const {
    if (m_keys.empty()) return 0;
    const float begin = m_keys.front().x, length = m_keys.back().x - begin;
    // With keys from 0 to 4, the times 5 and -3 both become 1. A single key has no length to
    // divide by.
    if (m_repeats && length > 0) time -= std::floor((time - begin) / length) * length;

    const auto next = std::ranges::upper_bound(m_keys, time, {}, &Vec2::x);
    if (next == m_keys.begin()) return m_keys.front().y;
    if (next == m_keys.end()) return m_keys.back().y;

    const size_t i = size_t(next - m_keys.begin());
    const Vec2 from = m_keys[i - 1], to = m_keys[i];
    const float width = to.x - from.x;
    const float t = (time - from.x) / width;
    if (m_isStraight) return Lerp(from.y, to.y, t);

    const float rest = 1 - t;
    return rest * rest * ((1 + 2 * t) * from.y + t * width * Slope(i - 1)) +
           t * t * ((1 + 2 * rest) * to.y - rest * width * Slope(i));
}

} // namespace engine
