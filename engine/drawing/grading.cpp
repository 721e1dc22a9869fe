#include "engine/drawing/grading.h"

#include "engine/fields.h"

namespace engine {

void Grading::Describe(Fields<Grading>& fields) {
    fields.Base<Asset>();
    fields.Add<&Grading::m_shadows, &Grading::m_lights, &Grading::m_amount, &Grading::m_saturation,
               &Grading::m_vignette>();
}

} // namespace engine
