#pragma once

#include "engine/class_info.h"

#include <cstdint>
#include <type_traits>
#include <utility>

namespace Kelvane {

// Not a float for a whole number, which would cut it: their sum is a plain float.
template <class T, class N>
concept NumberFor = std::is_arithmetic_v<T> && (std::integral<T> || std::floating_point<N>);

// A number that stays between two bounds. What changes it tells whether it did, so that the caller
// knows when to announce it. With crossed bounds the lower one wins for all below it.
template <class N> class Limited {
public:
    static void Describe(engine::Fields<Limited>& fields) {
        fields.template Add<&Limited::m_value, &Limited::m_min, &Limited::m_max>();
    }

    Limited() = default;
    Limited(N defaultValue, N min, N max) : m_min(min), m_max(max) { Set(defaultValue); }

    N Get() const { return m_value; }
    N Value() const { return m_value; }
    operator N() const { return m_value; } // comparisons see the number alone, not its bounds
    N Min() const { return m_min; }
    N Max() const { return m_max; }
    bool IsMin() const { return m_value == m_min; }
    bool IsMax() const { return m_value == m_max; }

    bool Set(N value) { return Store(value); }
    bool Add(N value) { return Store(Wide(m_value) + Wide(value)); }
    bool Sub(N value) { return Store(Wide(m_value) - Wide(value)); }
    bool Mul(N value) { return Store(Wide(m_value) * Wide(value)); }
    bool Div(N value) {
        if (std::integral<N> && value == 0) return Store(0);
        return Store(Wide(m_value) / Wide(value));
    }

    // A held number that now lies outside stays there unless it is to be clamped.
    bool SetMin(N min, bool clampValue) {
        m_min = min;
        return clampValue && Set(m_value);
    }
    bool SetMax(N max, bool clampValue) {
        m_max = max;
        return clampValue && Set(m_value);
    }

    friend Limited operator+(Limited a, NumberFor<N> auto b) { return a.Add(N(b)), a; }
    friend Limited operator-(Limited a, NumberFor<N> auto b) { return a.Sub(N(b)), a; }
    friend Limited operator*(Limited a, NumberFor<N> auto b) { return a.Mul(N(b)), a; }
    friend Limited operator/(Limited a, NumberFor<N> auto b) { return a.Div(N(b)), a; }
    Limited& operator++() { return Add(1), *this; }
    Limited& operator--() { return Sub(1), *this; }

private:
    using Wide = std::conditional_t<std::integral<N>, int64_t, N>; // nothing overflows in between

    bool Store(Wide value) {
        if (value < m_min)
            value = m_min;
        else if (value > m_max)
            value = m_max;
        return std::exchange(m_value, N(value)) != N(value);
    }

    N m_min = 0;
    N m_max = 0;
    N m_value = 0;
};

using LimitedInt = Limited<int>;
using LimitedFloat = Limited<float>;

// A field that its author may leave open.
template <class T> class Optional {
public:
    static void Describe(engine::Fields<Optional>& fields) {
        fields.template Add<&Optional::m_hasValue, &Optional::m_value>();
    }

    Optional() = default;
    explicit Optional(T value) { SetValue(std::move(value)); }

    bool HasValue() const { return m_hasValue; }
    explicit operator bool() const { return m_hasValue; }
    const T& Value() const { return m_value; } // the default of T when there is none
    const T& GetValueOrDefault() const { return m_value; }
    T GetValueOrDefault(T defaultValue) const { return m_hasValue ? m_value : defaultValue; }

    void SetValue(T value) {
        m_value = std::move(value);
        m_hasValue = true;
    }
    void Reset() { *this = {}; }

private:
    bool m_hasValue = false;
    T m_value{};
};

} // namespace Kelvane
