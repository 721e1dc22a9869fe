/*
 * Turns an SVG text into pixels with bevels, ink and glow. DrawSvg splits the lamps off the
 * drawing, rasterizes both parts at the same size, and works on float layers with a margin until
 * the result is packed again. Bevels come first, so that the ink doesn't count when the top and
 * foot of the shape are measured. Lamps come last, so that they get neither shading nor ink.
 */
#include "engine/drawing/bake.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

struct Pixel { // premultiplied
    float r = 0, g = 0, b = 0, a = 0;

    Pixel& operator+=(const Pixel& p) { return *this = {r + p.r, g + p.g, b + p.b, a + p.a}; }
    Pixel operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
};

struct Layer {
    int width = 0;
    int height = 0;
    std::vector<Pixel> pixels;
};

float Saturated(float value) { return std::clamp(value, 0.0f, 1.0f); }

Layer ToLayer(const Pixels& pixels, int margin) {
    Layer layer{pixels.width + 2 * margin, pixels.height + 2 * margin, {}};
    // New pixels are transparent, so the margin needs no filling.
    layer.pixels.resize(size_t(layer.width) * size_t(layer.height));
    const uint32_t* from = pixels.data.data();
    for (int y = 0; y < pixels.height; y++)
        for (int x = 0; x < pixels.width; x++, from++) {
            const auto channel = [&](int shift) { return float(*from >> shift & 255) / 255; };
            layer.pixels[size_t((y + margin) * layer.width + x + margin)] = {
                channel(0), channel(8), channel(16), channel(24)};
        }
    return layer;
}

Pixels ToPixels(const Layer& layer) {
    Pixels result{layer.width, layer.height, {}};
    result.data.reserve(layer.pixels.size());
    for (const Pixel& p : layer.pixels) result.data.push_back(PackedPixel(p.r, p.g, p.b, p.a));
    return result;
}

// Light falls from straight above: edges below an ink line or open air catch it, edges above one
// lie in violet shade, and the whole grows darker towards its foot.
void AddBevels(Layer& plates, float shading, int density) {
    const int lightReach = 3 * density, shadeReach = 5 * density; // pixels
    const int width = plates.width, height = plates.height;

    std::vector<float> edge(plates.pixels.size()); // 1 on ink lines and outside
    int top = height, bottom = 0;
    for (int i = 0; i < width * height; i++) {
        const Pixel& p = plates.pixels[size_t(i)];
        // Divided by alpha, so that a half transparent bright pixel isn't taken for ink. A luma up
        // to 0.10 counts fully as ink, 0.125 half, and 0.15 or more not at all.
        const float luma = p.a > 0.01f ? (0.3f * p.r + 0.59f * p.g + 0.11f * p.b) / p.a : 0;
        edge[size_t(i)] = std::max(1 - p.a, Saturated((0.15f - luma) / 0.05f));
        if (p.a > 0.5f) {
            top = std::min(top, i / width);
            bottom = i / width;
        }
    }

    // The strongest edge above (step -1) or below (step +1) the pixel, without the pixel itself.
    // It reads the finished edge map, so pixels that are already changed have no influence.
    const auto strongest = [&](int x, int y, int step, int reach) {
        float found = 0;
        for (int k = 1; k <= reach && y + k * step >= 0 && y + k * step < height; k++)
            found = std::max(found, edge[size_t((y + k * step) * width + x)]);
        return found;
    };
    for (int y = 0; y < height; y++) {
        const float depth = float(y - top) / float(std::max(1, bottom - top));
        // With a shading of 0.22 the top row is multiplied by 1.077 and the foot by 0.857.
        const float form = 1 + shading * (0.35f - depth);
        for (int x = 0; x < width; x++) {
            Pixel& p = plates.pixels[size_t(y * width + x)];
            const float plate = 1 - edge[size_t(y * width + x)];
            if (plate <= 0) continue;
            const float light = strongest(x, y, -1, lightReach) * plate;
            // Where light and shade both reach a pixel, light wins.
            const float shade = strongest(x, y, +1, shadeReach) * plate * (1 - light);
            const auto lit = [&](float channel, float lightest, float darkest) {
                channel *= form;
                channel += (p.a * lightest - channel) * light * 0.38f;
                channel *= 1 - (1 - darkest) * shade * 0.6f;
                // Colour above alpha would add light to the background, so it is capped.
                return std::min(channel, p.a);
            };
            p = {lit(p.r, 1, 0.42f), lit(p.g, 0.97f, 0.40f), lit(p.b, 0.88f, 0.62f), p.a};
        }
    }
}

// Every pixel on the border of the shape leaves a disc of ink behind it.
void AddOutline(Layer& plates, float radius) {
    const int width = plates.width, reach = int(std::ceil(radius));
    const auto alpha = [&](int i) { return plates.pixels[size_t(i)].a; };
    std::vector<float> ink(plates.pixels.size());
    // Leaves out a strip as wide as the reach, so that no disc runs beyond the buffer. The margin
    // has to be at least that wide: it is 10 for the usual ink of 3.
    for (int y = reach; y < plates.height - reach; y++)
        for (int x = reach; x < width - reach; x++) {
            const int i = y * width + x;
            const bool isInside = alpha(i - 1) >= 1 && alpha(i + 1) >= 1 && alpha(i - width) >= 1 &&
                                  alpha(i + width) >= 1;
            if (alpha(i) <= 0 || isInside) continue;
            for (int v = -reach; v <= reach; v++)
                for (int u = -reach; u <= reach; u++) {
                    // For a radius of 3, the cover is 1 up to a distance of 2.5, 0.5 at 3 and 0
                    // from 3.5 on, which softens the rim.
                    const float cover = Saturated(radius + 0.5f - std::hypot(float(u), float(v)));
                    float& there = ink[size_t(i + v * width + u)];
                    there = std::max(there, alpha(i) * cover);
                }
        }
    // The ink was gathered apart, so that it never counted as shape in the loop above. It goes
    // behind the plates: an opaque pixel takes none.
    for (size_t i = 0; i < ink.size(); i++) {
        Pixel& p = plates.pixels[i];
        p += Pixel{0.07f, 0.08f, 0.12f, 1} * (ink[i] * (1 - p.a));
    }
}

// The average over 2 * radius + 1 pixels in a row or column.
void Blur(Pixel* line, int count, int stride, int radius, std::vector<Pixel>& copy) {
    // A running sum: each step adds the pixel that enters the window and takes off the one that
    // leaves it. The copy has radius + 1 empty pixels in front and radius behind, so the ends need
    // no checks and fade out. It is needed because the line is overwritten while its old values
    // still have to be subtracted.
    copy.assign(size_t(count + 2 * radius + 1), {});
    for (int i = 0; i < count; i++) copy[size_t(i + radius + 1)] = line[i * stride];
    Pixel sum;
    // With a radius of 4 the sum starts with pixels 0 to 3; the first step adds pixel 4 and
    // divides by 9.
    for (int i = 0; i < radius; i++) sum += copy[size_t(i + radius + 1)];
    for (int i = 0; i < count; i++) {
        sum += copy[size_t(i + 2 * radius + 1)];
        sum += copy[size_t(i)] * -1;
        line[i * stride] = sum * (1 / float(2 * radius + 1));
    }
}

void Blur(Layer& layer, int radius) {
    // Rows and then columns give the average over a square; the lines share one buffer.
    std::vector<Pixel> copy;
    for (int y = 0; y < layer.height; y++)
        Blur(&layer.pixels[size_t(y * layer.width)], layer.width, 1, radius, copy);
    for (int x = 0; x < layer.width; x++)
        Blur(&layer.pixels[size_t(x)], layer.height, layer.width, radius, copy);
}

// A halo is colour without alpha: it adds light to whatever is behind it.
void AddGlow(Layer& plates, const Layer& glow, int density) {
    static constexpr float k_haloStrength = 0.5f;
    Layer halo = glow;
    // Two passes spread the light 8 pixels at density 1, which stays within the margin of 10, and
    // fade more softly than one.
    Blur(halo, 4 * density);
    Blur(halo, 4 * density);
    for (size_t i = 0; i < plates.pixels.size(); i++) {
        Pixel& p = plates.pixels[i];
        const Pixel& lamp = glow.pixels[i];
        // Over an opaque lamp only a tenth of the halo is added, so that the lamp keeps its
        // colour.
        Pixel light = halo.pixels[i] * (k_haloStrength * (1 - 0.9f * lamp.a));
        light.a = 0;
        p = p * (1 - lamp.a);
        p += lamp;
        p += light;
    }
}

// Cuts the glow group out of a drawing and gives it as a drawing of its own; empty without one.
std::string TakeGlow(std::string& svg) {
    const size_t begin = svg.find("<g id=\"glow\"");
    if (begin == svg.npos) return {};
    // The first closing tag ends the group, which is why it may contain no other group.
    const size_t end = svg.find("</g>", begin) + 4;
    const std::string group = svg.substr(begin, end - begin);
    svg.erase(begin, end - begin);

    // The lamps keep the opening tag, and with it the size of the drawing. The gradients are
    // copied, not moved, because both drawings may refer to them.
    const size_t content = svg.find('>', svg.find("<svg")) + 1;
    const size_t defs = svg.find("<defs"), defsEnd = svg.find("</defs>");
    const std::string gradients =
        defs == svg.npos ? std::string() : svg.substr(defs, defsEnd + 7 - defs);
    return svg.substr(0, content) + gradients + group + "</svg>";
}

} // namespace

Pixels DrawSvg(const std::string& svg, int width, int height, const Finish& finish) {
    // Unbaked drawings get no margin. Otherwise 100 x 50 pixels at density 2 become 140 x 90.
    if (!finish.isBaked) return RasterizeSvg(svg, width, height);

    std::string solid = svg;
    const std::string lights = TakeGlow(solid);
    Layer plates = ToLayer(RasterizeSvg(solid, width, height), finish.Margin());
    AddBevels(plates, finish.shading, finish.density);
    if (finish.outline > 0) AddOutline(plates, finish.outline * float(finish.density));
    if (!lights.empty())
        AddGlow(plates, ToLayer(RasterizeSvg(lights, width, height), finish.Margin()),
                finish.density);
    return ToPixels(plates);
}

} // namespace engine
