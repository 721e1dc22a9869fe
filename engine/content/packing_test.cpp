/*
 * Checks that packed pixels come back exactly, that damaged ones are refused, and that sounds keep
 * nearly all of their energy at about half the size. Generated cases run through packing and
 * unpacking, and each result is held against a bound on its size. The random cases draw from a
 * fixed seed, so they can be repeated.
 */
#include "engine/content/packing.h"

#include "engine/base/random.h"

#include <cmath>
#include <functional>
#include <gtest/gtest.h>

using namespace engine;

static std::vector<uint32_t> Unpacked(std::span<const uint32_t> packed, size_t count) {
    std::vector<uint32_t> pixels(count);
    UnpackPixels(packed, pixels);
    return pixels;
}

TEST(Packing, PixelsComeBackAsTheyWere) {
    Rng rng(1);
    const auto any = [&] { return uint32_t(rng.Float(0, 1e9f)); };
    const struct {
        const char* what;
        // The bounds count words. Without repeats every 63 pixels cost one word more, so 10,000 of
        // noise make 10,159. Equals that lie 70,000 apart are beyond the 65,535 that a copy can
        // reach back.
        size_t count, most;
        std::function<uint32_t(uint32_t)> pixelAt;
    } cases[] = {
        {"nothing", 0, 0, [](uint32_t) { return 0u; }},
        {"a dot", 1, 2, [](uint32_t) { return 7u; }},
        {"one colour", 100'000, 200, [](uint32_t) { return 0xff102030; }},
        {"rows like the first", 100'000, 700, [](uint32_t i) { return i % 500; }},
        {"alike too far apart", 140'000, 143'000, [](uint32_t i) { return i % 70'000; }},
        {"noise", 10'000, 10'200, [&](uint32_t) { return any(); }},
        {"specks", 10'000, 5'000, [&](uint32_t) { return rng.Chance(0.1f) ? any() : 0; }},
    };
    for (const auto& c : cases) {
        std::vector<uint32_t> pixels;
        for (uint32_t i = 0; i < c.count; i++) pixels.push_back(c.pixelAt(i));
        const auto packed = PackPixels(pixels);
        EXPECT_LE(packed.size(), c.most) << c.what;
        EXPECT_TRUE(Unpacked(packed, c.count) == pixels) << c.what;
    }
}

TEST(Packing, DamagedPixelsAreRefused) {
    const auto three = PackPixels(std::vector{1u, 2u, 3u});
    // Packed, these are one head word and three pixels. Two places are too few for them, for a
    // fourth pixel no word is left, and without the last word the head promises more than follows.
    EXPECT_THROW(Unpacked(three, 2), std::runtime_error);
    EXPECT_THROW(Unpacked(three, 4), std::runtime_error);
    EXPECT_THROW(Unpacked(std::span(three).first(3), 3), std::runtime_error);
    // The low six bits are zero, so no fresh pixel comes first, yet 1023 are to be copied from
    // before the beginning.
    const std::vector copiesFromNowhere{0xffffffc0};
    EXPECT_THROW(Unpacked(copiesFromNowhere, 1023), std::runtime_error);
}

TEST(Packing, SoundsLoseHalfTheirSizeAndNextToNothingElse) {
    Rng rng(1);
    const std::pair<const char*, std::function<float(int)>> cases[] = {
        {"a loud tone", [](int i) { return 32767 * std::sin(float(i) / 20); }},
        {"a faint tone", [](int i) { return 20 * std::sin(float(i) / 20); }},
        {"noise", [&](int) { return rng.Float(-20000, 20000); }},
        {"the widest jumps", [](int i) { return i / 6 % 2 ? 32767.0f : -32768.0f; }},
    };
    for (const auto& [what, valueAt] : cases)
        for (int channels : {1, 2}) {
            std::vector<int16_t> values;
            for (int i = 0; i < 10'002; i++) values.push_back(int16_t(valueAt(i)));
            const auto packed = PackSound(values, channels);
            const auto heard = UnpackSound(packed, channels);
            ASSERT_EQ(heard.size(), values.size());
            // Each of the 10,002 values takes a byte, and each of the 157 blocks one more: 10,159.
            EXPECT_LT(packed.size(), 10'200u);

            double sound = 0, loss = 0;
            for (size_t i = 0; i < values.size(); i++) {
                sound += std::pow(values[i], 2);
                loss += std::pow(values[i] - heard[i], 2);
            }
            EXPECT_LT(loss, sound / 5000) << what;
        }
}
