/*
 * Moves or narrows its object each frame by what the margin has changed since the last one, so
 * that frames don't add up.
 */
#include "engine/ui/screen_margin.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"

namespace engine {

static float s_pixels = 0;

void ScreenMargin::Describe(Fields<ScreenMargin>&) {}
void ScreenMargin::SetPixels(float pixels) { s_pixels = pixels; }

void ScreenMargin::OnFrame() {
    const float margin = s_pixels / Canvas::Of(Object())->PixelsPerUnit();
    const float more = margin - std::exchange(m_kept, margin);
    if (more == 0) return;
    Rectangle& place = Rectangle::Of(Object());
    // An anchor at 0 moves by more, at 0.5 not at all, at 1 by -more. Stretched from 0 to 1, the
    // object loses twice more in width.
    const float left = more * (1 - 2 * place.AnchorMin().x);
    const float right = more * (1 - 2 * place.AnchorMax().x);
    const float pivot = left + (right - left) * place.Pivot().x;
    place.SetWidth(place.Width() + right - left);
    place.SetAnchoredPosition(place.AnchoredPosition() + Vec2{pivot, 0});
}

} // namespace engine
