#pragma once

#include "engine/drawing/picture.h"

namespace engine {

class Image;
class Label;
class SceneObject;

// The plain look of the interface: ink plates with chamfered corners and a line of steel, slanted
// bars, rings. A control for which nothing was drawn builds itself from these.
enum class LookPart {
    Plate, // behind windows and lists
    Button,
    ButtonPressed,
    ButtonSelected,
    Field, // sunken: boxes of toggles, choices
    Mark,  // in a field that is on
    Arrow, // points down
    Bar,
    BarFill,
    Knob,
    Ring // around touch buttons and sticks
};

const Picture& PictureOf(LookPart part);

Image& ShowPart(SceneObject& object, LookPart part); // as its image

// A part or text on an object of its own, which fills its parent.
Image& AddPart(SceneObject& parent, std::string_view name, LookPart part);
Label& AddText(SceneObject& parent, std::string_view name, std::string_view text);

// "m_confirmBtn" and "ConfirmBtn" as people write it: "Confirm". What a control is called on which
// nobody wrote anything.
std::string PlainName(std::string_view name);

} // namespace engine
