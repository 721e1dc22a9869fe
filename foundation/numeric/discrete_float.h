#pragma once

#include "foundation/numeric/numerics.h"

#include <cmath>
#include <compare>
#include <string>

namespace Kelvane {

struct Value;

namespace Core {

// A float that holds whole numbers only, or is infinite or no number. Any number turns into one,
// rounded half to even; arithmetic rounds down instead, so 7 / 2 is 3 where 3.5 is 4.
class DiscreteFloat final : public INumeric {
public:
    // What a field of this type may hold.
    struct ConfigAttribute {
        virtual ~ConfigAttribute() = default;
        virtual float Normalize(float value) const = 0;
    };
    struct NonNegative : ConfigAttribute {
        float Normalize(float value) const override { return std::max(value, 0.0f); }
    };

    static const DiscreteFloat Zero, PositiveInfinity, NegativeInfinity;

    static void Describe(engine::Fields<DiscreteFloat>& fields);

    DiscreteFloat() = default;
    DiscreteFloat(Arithmetic auto number) : m_value(std::nearbyint(float(number))) {}
    explicit DiscreteFloat(Bytes data) : DiscreteFloat(Numerics::ToSingle(data)) {}

    // The way back is explicit, or `count + 1` could mean either sum. A whole type that is too
    // small throws.
    explicit operator bool() const { return m_value != 0; }
    template <std::floating_point T> explicit operator T() const { return T(m_value); }
    template <std::integral T> explicit operator T() const {
        if (!Holds<T>(double(m_value))) throw std::overflow_error(ToString() + " is out of range");
        return T(m_value);
    }
    explicit operator char() const = delete;

    int ToStandardMetricInt() const; // its amount, and -1 for an infinite one
    std::string ToString() const;

    static bool IsNaN(DiscreteFloat f) { return std::isnan(f.m_value); }
    static bool IsReal(DiscreteFloat f) { return std::isfinite(f.m_value); }
    static bool IsInfinity(DiscreteFloat f) { return std::isinf(f.m_value); }
    static bool IsPositiveInfinity(DiscreteFloat f) { return f == PositiveInfinity; }
    static bool IsNegativeInfinity(DiscreteFloat f) { return f == NegativeInfinity; }

    // To the operators NaN is unlike everything. To the others it is itself, and the least of all.
    bool operator==(DiscreteFloat other) const { return m_value == other.m_value; }
    std::partial_ordering operator<=>(DiscreteFloat other) const {
        return m_value <=> other.m_value;
    }
    int CompareTo(float other) const;
    bool Equals(const Value& other) const; // false when it is no number
    template <std::same_as<DiscreteFloat> T> int CompareTo(T other) const {
        return CompareTo(other.m_value);
    }
    template <std::same_as<DiscreteFloat> T> bool Equals(T other) const {
        return CompareTo(other) == 0;
    }
    size_t GetHashCode() const { return IsNaN(*this) ? 0 : std::hash<float>()(m_value); }

    friend DiscreteFloat operator+(DiscreteFloat a, DiscreteFloat b) {
        return std::floor(a.m_value + b.m_value);
    }
    friend DiscreteFloat operator-(DiscreteFloat a, DiscreteFloat b) { return a + -b; }
    friend DiscreteFloat operator*(DiscreteFloat a, DiscreteFloat b) {
        return std::floor(a.m_value * b.m_value);
    }
    friend DiscreteFloat operator/(DiscreteFloat a, DiscreteFloat b) {
        return std::floor(a.m_value / b.m_value);
    }
    DiscreteFloat operator+() const { return *this; }
    DiscreteFloat operator-() const { return -m_value; }
    DiscreteFloat& operator++() { return *this = *this + 1; }
    DiscreteFloat& operator--() { return *this = *this - 1; }

    std::vector<uint8_t> ToByteArray() const override { return Numerics::GetBytes(m_value); }
    void FromByteArray(Bytes data) override { *this = DiscreteFloat(data); }
    TypeCode GetUnderlyingTypeCode() const override { return TypeCode::Single; }
    void FromLong(int64_t value) override { *this = value; }
    void FromDouble(double value) override { *this = std::nearbyint(value); }

private:
    float m_value = 0;
};

inline const DiscreteFloat DiscreteFloat::Zero;
inline const DiscreteFloat DiscreteFloat::PositiveInfinity = INFINITY;
inline const DiscreteFloat DiscreteFloat::NegativeInfinity = -INFINITY;

} // namespace Core
} // namespace Kelvane
