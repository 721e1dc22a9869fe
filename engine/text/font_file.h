#pragma once

#include <string>

namespace engine {

struct FontFile {
    std::string path;
    int index = 0; // of the font within it
};

// From the content's folder Fonts, if it has any: a phone's package brings them, each file named
// after its family, since there is nobody to ask there. Else from the system. Where a family is
// missing, that is logged, and another font taken.
FontFile FindFontFile(const std::string& family);

// Teaches the catalogue font files.
void RegisterFontFiles();

} // namespace engine
