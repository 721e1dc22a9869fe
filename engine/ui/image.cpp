#include "engine/ui/image.h"

#include "engine/fields.h"
#include "engine/world.h"

namespace engine {

void Image::Describe(Fields<Image>& fields) {
    fields.Base<Element>();
    fields.Add<&Image::m_shape, &Image::m_fillFrom, &Image::m_fillAmount>();
}

void TouchTarget::Describe(Fields<TouchTarget>& fields) { fields.Base<Element>(); }

void Image::SetShape(ImageShape shape) {
    m_shape = shape;
    DrawAnew();
}

void Image::SetFillAmount(float amount) {
    amount = std::clamp(amount, 0.0f, 1.0f); // not a number gives itself and draws nothing
    if (amount == m_fillAmount) return;
    m_fillAmount = amount;
    DrawAnew();
}

void Image::Draw(Painter& painter) const {
    Rect area = Place().Area();
    if (m_shape == ImageShape::Filled) area.max.x = area.min.x + area.Size().x * m_fillAmount;
    painter.AddRect(World::Current().Get<Atlas>().White(), area, {.color = Color()});
}

} // namespace engine
