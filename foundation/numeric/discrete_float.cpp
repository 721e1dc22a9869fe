/*
 * The parts of the whole-number float that need conversions: its text, its amount as an int and
 * its total order.
 */
#include "foundation/numeric/discrete_float.h"

#include "engine/fields.h"
#include "foundation/conversion/convert_util.h"

namespace Kelvane::Core {

void DiscreteFloat::Describe(engine::Fields<DiscreteFloat>& fields) { fields.Base<INumeric>(); }

int DiscreteFloat::ToStandardMetricInt() const {
    return IsInfinity(*this) ? -1 : engine::TruncateToInt(std::abs(m_value));
}

std::string DiscreteFloat::ToString() const { return ConvertUtil::ToString(m_value); }

int DiscreteFloat::CompareTo(float other) const {
    // NaN against 3 gives 0 - 1 = -1, and NaN against NaN gives 0, so sorting has a consistent
    // order.
    if (std::isnan(m_value) || std::isnan(other)) return std::isnan(other) - std::isnan(m_value);
    return (m_value > other) - (m_value < other);
}

bool DiscreteFloat::Equals(const Value& other) const {
    return ConvertUtil::IsNumeric(other) && CompareTo(ConvertUtil::ToSingle(other)) == 0;
}

} // namespace Kelvane::Core
