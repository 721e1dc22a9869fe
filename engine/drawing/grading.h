#pragma once

#include "engine/base/color.h"
#include "engine/content/asset.h"

namespace engine {

// The light of a region, laid over the finished picture. A content file "Desert.grading.json".
class Grading : public Asset {
public:
    static void Describe(Fields<Grading>& fields);

    Color Shadows() const { return m_shadows; }
    Color Lights() const { return m_lights; }
    float Amount() const { return m_amount; }
    float Saturation() const { return m_saturation; }
    float Vignette() const { return m_vignette; }

private:
    Color m_shadows = Rgb(0x808080); // tint of dark places; grey changes nothing
    Color m_lights = Rgb(0x808080);  // of bright ones
    float m_amount = 0.3f;
    float m_saturation = 1;
    float m_vignette = 0.6f; // how much of the light is lost in the corners
};

} // namespace engine
