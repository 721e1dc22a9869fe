#pragma once

#include <string>

namespace engine {

struct FontFile {
    std::string path;
    int index = 0; // of the font within it
};

// The font in the content's folder Fonts, if there is one: a phone's package brings it, since
// there is nobody to ask there. Else that of the system; a missing family is logged and the most
// similar one taken.
FontFile FindFontFile(const std::string& family);

// Teaches the catalogue font files.
void RegisterFontFiles();

} // namespace engine
