#pragma once

#include "engine/ui/label.h"
#include "engine/ui/look.h"

// Says what a piece of a page is. The place is seen from the middle of the page.
inline void AddCaption(engine::SceneObject& page, std::string_view caption, engine::Vec2 place) {
    engine::Label& text = AddText(page, "Caption", caption);
    text.SetFontSize(22);
    text.Place().SetAnchors({0.5f, 0.5f});
    text.Place().SetSize({220, 40});
    text.Place().SetAnchoredPosition(place);
}
