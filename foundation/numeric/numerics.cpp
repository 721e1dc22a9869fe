/*
 * Makes a number from run-time class information, for CreateNumeric to fill afterwards.
 */
#include "foundation/numeric/numerics.h"

namespace Kelvane::Core {

std::unique_ptr<INumeric> Numerics::detail::Construct(const engine::ClassInfo* tp) {
    if (!tp) throw std::invalid_argument("tp");
    // The static_cast below checks nothing itself, so IsA must hold first.
    if (!tp->construct || !tp->IsA(engine::ClassOf<INumeric>()))
        throw std::invalid_argument("Type must implement INumeric.");
    return std::unique_ptr<INumeric>(static_cast<INumeric*>(tp->construct()));
}

} // namespace Kelvane::Core
