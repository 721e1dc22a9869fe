/*
 * Keeps the parts of the plain look as SVG text and turns them into pictures in the catalogue,
 * which owns them from then on. PictureOf() fills the catalogue on the first request and
 * afterwards only looks up. ShowPart() puts such a picture on an object, and AddPart() does so on
 * a new child that fills its parent; AddText() makes the same kind of child for a label.
 * PlainName() stands apart and only works on strings.
 */
#include "engine/ui/look.h"

#include "engine/content/catalogue.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

#include <fmt/format.h>

namespace engine {

namespace {

// The text starts inside of the opening svg tag: attributes first, then the bracket that closes
// the tag, then the shapes. PictureOf() puts the start of the tag before it and the closing tag
// behind it, so neither belongs in here.
struct Drawing {
    LookPart part;
    const char* svg; // the rest of the first element and what is in it
};

// Every LookPart needs an entry, because PictureOf() can only add what it finds here. Parts with
// data-borders are meant to be sliced; those without are scaled as a whole.
constexpr Drawing k_drawings[] = {
    {LookPart::Plate, R"(viewBox="0 0 96 96" data-borders="30 30 30 30">
<path d="M4,22 L22,4 L92,4 L92,74 L74,92 L4,92 Z" fill="#1a1e31" stroke="#12141f" stroke-width="6" stroke-linejoin="round"/>
<path d="M5,29 L5,22 L22,5 L91,5" fill="none" stroke="#8fa0b8" stroke-width="4"/>
<path d="M91,67 L91,74 L74,91 L67,91" fill="none" stroke="#5b6a84" stroke-width="3"/>)"},
    {LookPart::Button, R"(viewBox="0 0 96 72" data-borders="26 30 26 22">
<path d="M4,18 L18,4 L92,4 L92,54 L78,68 L4,68 Z" fill="#434e67" stroke="#12141f" stroke-width="4" stroke-linejoin="round"/>
<path d="M6,28 L6,19 L19,6 L90,6 L90,28 Z" fill="#4c5872"/>
<path d="M6,59 L84,59 L77,66 L6,66 Z" fill="#2b3247"/>
<path d="M6,22 L6,19 L19,6 L90,6" fill="none" stroke="#8fa0b8" stroke-width="3"/>)"},
    {LookPart::ButtonPressed, R"(viewBox="0 0 96 72" data-borders="26 30 26 22">
<path d="M4,18 L18,4 L92,4 L92,54 L78,68 L4,68 Z" fill="#232840" stroke="#12141f" stroke-width="4" stroke-linejoin="round"/>
<path d="M6,62 L6,66 L77,66 L90,53 L90,48" fill="none" stroke="#f6c544" stroke-width="3"/>)"},
    {LookPart::ButtonSelected, R"(viewBox="0 0 96 72" data-borders="26 30 26 22">
<path d="M4,18 L18,4 L92,4 L92,54 L78,68 L4,68 Z" fill="#56647f" stroke="#12141f" stroke-width="4" stroke-linejoin="round"/>
<path d="M6,59 L84,59 L77,66 L6,66 Z" fill="#f6c544"/>
<path d="M7,19 L19,7 L89,7 L89,53 L77,65 L7,65 Z" fill="none" stroke="#f6c544" stroke-width="3"/>)"},
    {LookPart::Field, R"(viewBox="0 0 64 64" data-borders="20 20 20 20">
<path d="M3,13 L13,3 L61,3 L61,51 L51,61 L3,61 Z" fill="#232840" stroke="#12141f" stroke-width="4" stroke-linejoin="round"/>
<path d="M6,14 L14,6 L58,6 L58,50 L50,58 L6,58 Z" fill="none" stroke="#5b6a84" stroke-width="2.5"/>
<path d="M6,58 L50,58 L58,50" fill="none" stroke="#8fa0b8" stroke-width="2.5"/>)"},
    {LookPart::Mark, R"(viewBox="0 0 48 48">
<path d="M8,24 L15,17 L22,24 L35,9 L42,16 L22,38 Z" fill="#ffd84a" stroke="#12141f" stroke-width="3.5" stroke-linejoin="round"/>)"},
    {LookPart::Arrow, R"(viewBox="0 0 32 32">
<path d="M4,10 L28,10 L16,25 Z" fill="#e9e4d4" stroke="#12141f" stroke-width="3.5" stroke-linejoin="round"/>)"},
    {LookPart::Bar, R"(viewBox="0 0 96 32" data-borders="20 6 20 6">
<path d="M12,3 L93,3 L84,29 L3,29 Z" fill="#232840" stroke="#12141f" stroke-width="4" stroke-linejoin="round"/>)"},
    {LookPart::BarFill, R"(viewBox="0 0 320 32">
<path d="M13,5 L315,5 L307,27 L5,27 Z" fill="#f6c544"/>
<path d="M13,5 L315,5 L312,14 L10,14 Z" fill="#ffd84a"/>)"},
    {LookPart::Knob, R"(viewBox="0 0 48 48">
<path d="M14,4 L34,4 L44,14 L44,34 L34,44 L14,44 L4,34 L4,14 Z" fill="#e9e4d4" stroke="#12141f" stroke-width="4" stroke-linejoin="round"/>
<circle cx="24" cy="24" r="8" fill="#8fa0b8"/>)"},
    {LookPart::Ring, R"(viewBox="0 0 164 164">
<circle cx="82" cy="82" r="74" fill="#12141f" opacity=".55"/>
<circle cx="82" cy="82" r="72" fill="none" stroke="#e9e4d4" stroke-width="4" opacity=".75"/>)"},
};

} // namespace

const Picture& PictureOf(LookPart part) {
    Catalogue& assets = Catalogue::Get();
    // Adding and loading share this one way to make a key, so that they can't drift apart.
    const auto keyOf = [](LookPart which) { return fmt::format("Look/{}", NameOf(which)); };
    // The part asked for stands for all of them: when it is absent, the loop adds the whole table,
    // and later requests for other parts find theirs.
    if (!assets.Has(keyOf(part)))
        for (const auto& [which, svg] : k_drawings)
            assets.Add(std::make_unique<Picture>(
                           fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" {}</svg>)", svg),
                           Finish{.isBaked = false}),
                       keyOf(which));
    return assets.Load<Picture>(keyOf(part));
}

Image& ShowPart(SceneObject& object, LookPart part) {
    auto& image = object.Add<Image>();
    image.SetPicture(&PictureOf(part));
    // Slicing keeps the corners in shape while the middle stretches. The drawings with borders
    // have them on all four sides, so asking for the left one is enough.
    if (PictureOf(part).Borders().left > 0) image.SetShape(ImageShape::Sliced);
    return image;
}

Image& AddPart(SceneObject& parent, std::string_view name, LookPart part) {
    Image& image = ShowPart(SceneObject::Create(name, &parent), part);
    image.Place().Fill();
    return image;
}

Label& AddText(SceneObject& parent, std::string_view name, std::string_view text) {
    auto& label = SceneObject::Create(name, &parent).Add<Label>();
    label.SetText(text);
    label.SetAlign(TextAlign::Center);
    // Otherwise the text could be the topmost thing under a finger, in place of the control that
    // it labels.
    label.SetCatchesTouches(false);
    // In a parent of 100 by 40, this leaves the text 92 by 32.
    label.Place().Fill(4);
    return label;
}

// Works in a fixed order: prefix, one suffix, first capital, spaces. "m_soundVolumeSlider" becomes
// "soundVolumeSlider", "soundVolume", "SoundVolume" and at last "Sound Volume".
std::string PlainName(std::string_view name) {
    if (name.starts_with("m_")) name.remove_prefix(2);
    for (std::string_view kind : {"Btn", "Button", "Toggle", "Slider", "Label", "Lab", "Text"})
        if (name.size() > kind.size() && name.ends_with(kind)) {
            name.remove_suffix(kind.size());
            // Just one kind is taken off: "ToggleLabel" becomes "Toggle", not an empty name.
            break;
        }
    std::string plain(name);
    // The name may have been empty or only "m_".
    if (!plain.empty()) plain[0] = char(std::toupper(plain[0]));
    // A space goes only between a small letter and a capital, so runs of capitals stay together:
    // "UseHP" becomes "Use HP", and "HPBar" stays as it is.
    for (size_t i = 1; i < plain.size(); i++)
        if (std::isupper(plain[i]) && std::islower(plain[i - 1])) plain.insert(i++, " ");
    return plain;
}

} // namespace engine
