/*
 * Draws a picture or a plain colour into the rectangle of an element. The setters store a value
 * and then ask for a new arrangement where the preferred size may change, or else just for a new
 * drawing. Draw takes its picture from Shown, so a state picture covers the usual one, and hands
 * the work to DrawFilled, to DrawFitted or to the pieces that PiecesOf cuts.
 */
#include "engine/ui/image.h"

#include "engine/drawing/picture_pieces.h"
#include "engine/fields.h"
#include "engine/world.h"

namespace engine {

void Image::Describe(Fields<Image>& fields) {
    fields.Base<Element>();
    fields.Add<&Image::m_picture, &Image::m_shape, &Image::m_fillFrom, &Image::m_fillAmount>();
}

void TouchTarget::Describe(Fields<TouchTarget>& fields) { fields.Base<Element>(); }

void Image::SetPicture(const engine::Picture* picture) {
    if (m_picture == picture) return;
    m_picture = picture;
    ArrangeAnew();
}

// This only draws anew, as PreferredSize asks m_picture alone: a change of state never moves the
// neighbours in a layout.
void Image::SetStatePicture(const engine::Picture* picture) {
    if (m_statePicture == picture) return;
    m_statePicture = picture;
    DrawAnew();
}

const Picture* Image::Shown() const {
    return m_statePicture ? m_statePicture.Get() : m_picture.Get();
}

void Image::SetShape(ImageShape shape) {
    m_shape = shape;
    DrawAnew();
}

void Image::SetFillAmount(float amount) {
    amount = amount > 0 ? std::min(amount, 1.0f) : 0; // 0 also for what is no number
    if (amount == m_fillAmount) return;
    m_fillAmount = amount;
    DrawAnew();
}

Vec2 Image::PreferredSize(float width) const {
    return m_picture ? m_picture->Frame().Size() : Element::PreferredSize(width);
}

// A picture of 200 x 100 in a rectangle 300 wide gets a height of 300 * 100 / 200 = 150. The width
// is taken as it stands, so it has to be set first.
void Image::FitHeight() {
    const Vec2 own = PreferredSize(k_anyWidth);
    Place().SetHeight(Place().Width() * own.y / own.x);
}

void Image::Draw(Painter& painter) const {
    const Rect area = Place().Area();
    const engine::Picture* picture = Shown();
    if (m_shape == ImageShape::Filled || !picture) {
        const AtlasImage image = picture ? picture->Image() : World::Current().Get<Atlas>().White();
        if (m_shape == ImageShape::Filled)
            DrawFilled(painter, image, area);
        else
            painter.AddRect(image, area, {.color = Color()});
        return;
    }
    if (m_shape == ImageShape::Fitted || m_shape == ImageShape::CloseUp)
        return DrawFitted(painter, *picture, area);
    // The order is that of the first three values of ImageShape, which serve as the index. The
    // other three have returned above; a new shape in between would shift the table.
    static constexpr PictureShape k_shapes[] = {PictureShape::Stretched, PictureShape::Framed,
                                                PictureShape::Tiled};
    for (const PicturePiece& piece : PiecesOf(*picture, nullptr, k_shapes[int(m_shape)], area, 1))
        painter.AddRect(piece.image, piece.place, {.color = Color()});
}

void Image::DrawFitted(Painter& painter, const engine::Picture& picture, const Rect& area) const {
    const Vec2 own = picture.Frame().Size();
    // The smaller ratio wins, so that neither side sticks out: 200 x 100 in 300 x 300 gives
    // min(1.5, 3) = 1.5.
    const float scale = std::min(area.Size().x / own.x, area.Size().y / own.y);
    const Vec2 half = picture.ImageFrame().Size() * (scale / 2);
    painter.AddRect(m_shape == ImageShape::CloseUp ? picture.CloseUp() : picture.Image(),
                    {area.Center() - half, area.Center() + half}, {.color = Color()});
}

// The part of the image that is left when it is cut along a line, or along the hand of a clock.
void Image::DrawFilled(Painter& painter, const AtlasImage& image, const Rect& area) const {
    // The parts serve twice, as shares of the area and as places in the image, so that the picture
    // is cut and not squeezed.
    const auto add = [&](const Vec2(&parts)[4]) {
        Vec2 corners[4];
        for (int i = 0; i < 4; i++) corners[i] = area.min + area.Size() * parts[i];
        painter.AddQuad(image, corners, parts, {.color = Color()});
    };
    const float a = m_fillAmount, b = 1 - m_fillAmount;
    switch (m_fillFrom) {
    case FillFrom::Left:
        return add({{0, 0}, {a, 0}, {a, 1}, {0, 1}});
    case FillFrom::Right:
        return add({{b, 0}, {1, 0}, {1, 1}, {b, 1}});
    case FillFrom::Bottom:
        return add({{0, 0}, {1, 0}, {1, a}, {0, a}});
    case FillFrom::Top:
        return add({{0, b}, {1, b}, {1, 1}, {0, 1}});
    case FillFrom::Round:
        break;
    }
    // Eighths of the square, each between the middle of an edge and a corner.
    const auto rim = [](float turn) {
        const float angle = turn * 2 * k_pi, x = std::sin(angle), y = std::cos(angle);
        // Dividing by the larger side pushes the circle out to the square: an eighth of a turn
        // gives (0.71, 0.71) and so the corner (1, 1).
        return Vec2{0.5f, 0.5f} + Vec2{x, y} * (0.5f / std::max(std::abs(x), std::abs(y)));
    };
    // An amount of 0.3 makes three pieces, up to 0.125, 0.25 and 0.3. Each is a triangle, as its
    // first and last corners are both the middle. An amount of 0 draws nothing.
    for (float from = 0; from < a; from += 0.125f)
        add({{0.5f, 0.5f}, rim(from), rim(std::min(from + 0.125f, a)), {0.5f, 0.5f}});
}

} // namespace engine
