#pragma once

#include "engine/drawing/picture.h"
#include "engine/ui/element.h"

namespace engine {

enum class ImageShape {
    Simple, // stretched to the rectangle
    Sliced, // stretched, but for its borders
    Tiled,  // repeated in its own size
    Filled, // the part of it that the fill amount tells
    Fitted, // as large as fits in its own proportions, in the middle
    CloseUp // fitted, and sharp up to twice its size
};

enum class FillFrom { Left, Right, Bottom, Top, Round }; // Round: clockwise, from above

// A picture or plain colour in the interface.
class Image : public Element {
public:
    static void Describe(Fields<Image>& fields);

    const engine::Picture* Picture() const { return m_picture.Get(); }
    void SetPicture(const engine::Picture* picture); // none: a plain rectangle

    void SetStatePicture(const engine::Picture* picture); // in its place; none: itself again

    ImageShape Shape() const { return m_shape; }
    void SetShape(ImageShape shape);

    float FillAmount() const { return m_fillAmount; } // from 0 to 1
    void SetFillAmount(float amount);

    Vec2 PreferredSize(float width) const override; // that of the picture
    void FitHeight(); // makes it as high as its picture is when that is so wide
    void Draw(Painter& painter) const override;

private:
    void DrawFitted(Painter& painter, const engine::Picture& picture, const Rect& area) const;
    void DrawFilled(Painter& painter, const AtlasImage& image, const Rect& area) const;

    const engine::Picture* Shown() const;

    Ref<const engine::Picture> m_picture;
    Ref<const engine::Picture> m_statePicture; // never authored
    ImageShape m_shape = ImageShape::Simple;
    FillFrom m_fillFrom = FillFrom::Left;
    float m_fillAmount = 1;
};

// Catches touches without being seen.
class TouchTarget : public Element {
public:
    static void Describe(Fields<TouchTarget>& fields);
    void Draw(Painter&) const override {}
};

} // namespace engine
