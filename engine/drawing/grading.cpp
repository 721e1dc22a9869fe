/*
 * Names the fields of a grading, after those of its base Asset.
 */
#include "engine/drawing/grading.h"

#include "engine/fields.h"

namespace engine {

void Grading::Describe(Fields<Grading>& fields) {
    fields.Base<Asset>();
    fields.Add<&Grading::shadows, &Grading::lights, &Grading::amount, &Grading::saturation,
               &Grading::vignette>();
}

} // namespace engine
