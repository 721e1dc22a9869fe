#pragma once

#include "engine/base/color.h"
#include "engine/content/asset.h"

namespace engine {

// The light of a region, laid over the finished picture: a content file "Desert.grading.json".
struct Grading : Asset {
    static void Describe(Fields<Grading>& fields);

    Color shadows = Rgb(0x808080); // tint of dark places; grey changes nothing
    Color lights = Rgb(0x808080);  // of bright ones
    float amount = 0.3f;
    float saturation = 1;
    float vignette = 0.6f; // part of the light that is lost in the corners
};

} // namespace engine
