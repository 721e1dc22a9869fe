/*
 * Turns svg and png files into pictures whose pixels are made late. Read checks the text and the
 * constructor measures it; Image then reserves a place in the atlas and leaves it a callback to
 * Paint, which gets packed pixels through the disk cache or reads the PNG. Places are kept per
 * palette and density, and hold for one atlas. Sizes are worked out in several methods, and
 * ImageSize, CacheHash and PackedPixels must round them alike.
 */
#include "engine/drawing/picture.h"

#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "engine/content/disk_cache.h"
#include "engine/content/packing.h"
#include "engine/input/input.h"
#include "engine/storage/files.h"
#include "engine/world.h"

#include <SDL_cpuinfo.h>
#include <fstream>
#include <ranges>

namespace engine {

void Palette::Describe(Fields<Palette>& fields) {
    fields.Base<Asset>();
    fields.Add<&Palette::colors>();
}

// Colours are compared as text, so "#7A56C8" does not match a key "#7a56c8".
std::string Palette::Recolored(std::string svg) const {
    static constexpr size_t k_length = 7; // "#7a56c8"
    // The search goes on behind the '#' just handled, so a colour that was put in is not looked up
    // again.
    for (size_t at = svg.find('#'); at != svg.npos; at = svg.find('#', at + 1))
        if (const auto found = colors.find(svg.substr(at, k_length)); found != colors.end())
            svg.replace(at, k_length, found->second);
    return svg;
}

namespace {

// Surfaces stay flat, and so does what has no body. Walls stand side by side: no ink between them.
Finish FinishOf(const std::string& name) {
    // The beginnings of names are tried in this order, and a name that fits neither list gets the
    // default finish. So "hud_heart.svg" stays flat, and "wall_brick.svg" gets no outline and a
    // shading of 0.1.
    static constexpr std::string_view k_flat[] = {"floor_",   "cap_",     "decal_",      "back_",
                                                  "hud_",     "fx_aim",   "fx_area",     "fx_dust",
                                                  "fx_light", "fx_puff",  "fx_shadow",   "fx_spark",
                                                  "fx_trace", "fx_trail", "fx_wallshade"};
    static constexpr std::string_view k_joined[] = {"wall_", "lip_"};
    const auto isNamed = [&](std::string_view start) { return name.starts_with(start); };
    if (std::ranges::any_of(k_flat, isNamed)) return {.isBaked = false};
    if (std::ranges::any_of(k_joined, isNamed)) return {.outline = 0, .shading = 0.1f};
    return {};
}

// Four numbers in an attribute of the first element.
bool ReadAttribute(std::string_view svg, std::string_view name, float (&numbers)[4]) {
    // The space in front keeps longer names that end alike, such as "my-viewBox", from matching.
    const std::string start = fmt::format(" {}=\"", name);
    const size_t begin = svg.find(start, svg.find("<svg"));
    // Found behind the end of the first element, the attribute belongs to another one.
    if (begin == svg.npos || begin > svg.find('>', svg.find("<svg"))) return false;
    size_t end = begin + start.size();
    for (float& number : numbers) {
        // Spaces and commas both part numbers. The limit keeps substr from throwing when the text
        // ends here. If the attribute closes too early, as in "0 0 9", the fourth number starts
        // and ends at the quotation mark and its text is empty.
        const size_t at = std::min(svg.find_first_not_of(" ,", end), svg.size());
        end = svg.find_first_of(" ,\"", at);
        const auto read = ParseNumber(svg.substr(at, end - at));
        if (!read) return false;
        number = *read;
    }
    return true;
}

// The rasteriser takes whatever it is given, and draws nonsense. Tells where the text goes wrong.
std::optional<std::pair<size_t, const char*>> FindFault(std::string_view svg) {
    // Every way through the loop leaves `at` at the end of a tag or comment, so the next search
    // can start there.
    for (size_t at = svg.find('<'); at != svg.npos; at = svg.find('<', at)) {
        const std::string_view tag = svg.substr(at);
        if (tag.starts_with("<!--")) {
            at = svg.find("-->", at);
            continue;
        }
        // Goes from one '=' to the next and jumps over the quoted values; any other of these
        // characters ends the walk.
        while ((at = svg.find_first_of("<>\"=", at + 1)) != svg.npos && svg[at] == '=') {
            const std::string_view before = svg.substr(0, at);
            // Checked with the space, so that an attribute such as "data-width" is still allowed.
            if (tag.starts_with("<svg") &&
                (before.ends_with(" width") || before.ends_with(" height")))
                return {{at, "a picture has a viewBox, and no width or height"}};
            // Starts behind the opening quotation mark. In x="1 y="2" the next hit is the '='
            // after y where a closing mark is due, and the fault is told at the '=' after x.
            const size_t end = svg.find_first_of("<>\"=", at + 2);
            if (!svg.substr(at).starts_with("=\"") || end == svg.npos || svg[end] != '"')
                return {{at, "a quotation mark is missing"}};
            at = end;
        }
        // By now `at` has moved on, so the place of the fault is taken from where the tag starts.
        if (at == svg.npos || svg[at] != '>')
            return {{size_t(tag.data() - svg.data()), "this element is broken"}};
    }
    return {};
}

// Reads just the first bytes, so that pictures can be measured without unpacking them. The buffer
// starts zeroed: a file that is absent or empty fails the check for 'P'.
Vec2 PngSize(const std::filesystem::path& file) {
    unsigned char start[24] = {}; // signature, then the header with width and height
    std::ifstream(file, std::ios::binary).read(reinterpret_cast<char*>(start), sizeof start);
    // PNG stores its numbers with the highest byte first.
    const auto number = [&](int at) {
        return float(start[at] << 24 | start[at + 1] << 16 | start[at + 2] << 8 | start[at + 3]);
    };
    if (start[1] != 'P' || number(16) <= 0 || number(20) <= 0)
        throw std::runtime_error(file.string() + " is no PNG");
    return {number(16), number(20)};
}

} // namespace

Picture::Picture(std::string svg, const Finish& finish) : m_svg(std::move(svg)), m_finish(finish) {
    float box[4], borders[4];
    if (!ReadAttribute(m_svg, "viewBox", box) || box[2] <= 0 || box[3] <= 0)
        throw std::runtime_error("a picture needs a viewBox");
    if (ReadAttribute(m_svg, "data-borders", borders))
        m_borders = {borders[0], borders[1], borders[2], borders[3]};
    // SVG counts y downwards, the frame upwards. A viewBox of "-10 -30 40 40" gives a frame from
    // (-10, -10) to (30, 30).
    m_frame.max = {box[0] + box[2], -box[1]};
    m_frame.min = {box[0], -box[1] - box[3]};
    m_imageFrame = m_frame.Grown(float(finish.Margin()));
}

// A PNG names no pivot, so its centre is taken: 200 by 100 pixels reach from (-100, -50) to (100,
// 50). It has no margin, and both frames are the same.
Picture::Picture(const std::filesystem::path& png) : m_png(png) {
    const Vec2 size = PngSize(png);
    m_frame = m_imageFrame = {size * -0.5f, size * 0.5f};
}

std::unique_ptr<Picture> Picture::Read(const std::filesystem::path& file) {
    if (file.extension() == ".png") return std::make_unique<Picture>(file);
    std::string svg = ReadFile(file);
    if (const auto fault = FindFault(svg)) {
        const auto line = 1 + std::ranges::count(svg.substr(0, fault->first), '\n');
        throw ContentError(file.string(), int(line), fault->second);
    }
    try {
        return std::make_unique<Picture>(std::move(svg), FinishOf(file.filename()));
    } catch (const std::runtime_error& problem) {
        throw ContentError(file.string(), 1, problem.what());
    }
}

void Picture::AddTo(Catalogue& catalogue) {
    catalogue.AddKind<Palette>("palette");
    for (const char* extension : {"svg", "png"})
        catalogue.AddLoader(extension, [](Catalogue& assets, const Catalogue::File& file) {
            assets.Add(Read(file.path), file.key, file.labels);
        });
}

// The pixels are thrown away; what counts is that PackedPixels leaves them in the cache for Paint.
// A PNG has nothing to bake. Since this may run on any thread, it has to keep away from m_images,
// which has no lock.
void Picture::Bake(const Palette* palette, int density) const {
    if (m_svg.empty() || IsCached(CacheName(palette, density), CacheHash(palette, density))) return;
    LogFailures("while this was baked: " + Key(), [&] { PackedPixels(palette, density); });
}

const AtlasImage& Picture::Image(const Palette* palette) const {
    return InAtlas(palette, Density());
}

const AtlasImage& Picture::CloseUp() const { return InAtlas(nullptr, DensityFor(2)); }

int Picture::DensityFor(int enlargement) const {
    static constexpr Vec2 k_veryLarge{2880, 1620}; // one and a half times what is drawn for
    static const bool hasMuchMemory = SDL_GetSystemRAM() > 6000; // MB; they may need 500 more
    const Vec2 screen = ScreenSize();
    const bool isFine = hasMuchMemory && screen.x >= k_veryLarge.x && screen.y >= k_veryLarge.y;
    const int wanted = enlargement * (isFine ? 2 : 1);
    // A PNG has no finer pixels to offer.
    if (wanted == 1 || m_svg.empty()) return 1;
    const Vec2 size = m_imageFrame.Size();
    // The division tells how often the longer side fits a page. If that is 3 and 4 are wanted, the
    // density is 3; a picture longer than half a page stays at 1.
    return std::clamp(Atlas::k_pageSize / CeilToInt(std::max(size.x, size.y)), 1, wanted);
}

std::string Picture::CacheName(const Palette* palette, int density) const {
    return fmt::format("baked/{}.{}x.{}", Key(), density, palette ? palette->Key() : "pixels");
}

uint64_t Picture::CacheHash(const Palette* palette, int density) const {
    const Vec2 size = m_frame.Size();
    // What shapes the pixels besides the text. A new setting that changes them has to join this
    // line, or pixels made before would still pass as current.
    const std::string recipe =
        fmt::format("{} {} {} {} {} {}", k_bakeVersion, CeilToInt(size.x) * density,
                    CeilToInt(size.y) * density, 2 * m_finish.Margin() * density, m_finish.outline,
                    m_finish.shading);
    // The recoloured text is hashed, so a changed colour in the palette makes the old pixels stale
    // even though the name stays.
    return HashOf(palette ? palette->Recolored(m_svg) : m_svg, HashOf(recipe));
}

const AtlasImage& Picture::InAtlas(const Palette* palette, int density) const {
    auto& atlas = World::Current().Get<Atlas>();
    // Another number means another atlas, in which the places kept so far mean nothing.
    if (std::exchange(m_atlas, atlas.Number()) != atlas.Number()) m_images.clear();
    const auto [entry, isNew] = m_images.try_emplace({palette, density});
    if (isNew) {
        const auto [width, height] = ImageSize(density);
        // The callback holds this picture and the palette by pointer, so both have to stay where
        // they are until the atlas asks for the pixels.
        entry->second =
            atlas.Add(width, height, [=, this](auto pixels) { Paint(palette, density, pixels); });
    }
    // Entries of a map don't move when others are added, so the reference holds until m_images is
    // cleared.
    return entry->second;
}

// Each side is rounded up before it is multiplied: 10.7 pixels with no margin give 11, and 22 at
// density 2.
std::pair<int, int> Picture::ImageSize(int density) const {
    const Vec2 size = m_frame.Size();
    const int margins = 2 * m_finish.Margin();
    return {(CeilToInt(size.x) + margins) * density, (CeilToInt(size.y) + margins) * density};
}

std::vector<uint32_t> Picture::PackedPixels(const Palette* palette, int density) const {
    const auto draw = [&] {
        Finish finish = m_finish;
        finish.density = density;
        const int margins = 2 * finish.Margin();
        const auto [width, height] = ImageSize(density);
        const std::string svg = palette ? palette->Recolored(m_svg) : m_svg;
        // DrawSvg puts the margins around the drawing itself, so it is asked for the size without
        // them.
        return PackPixels(DrawSvg(svg, width - margins, height - margins, finish).data);
    };
    return Cached<uint32_t>(CacheName(palette, density), CacheHash(palette, density), draw);
}

void Picture::Paint(const Palette* palette, int density, std::span<uint32_t> pixels) const try {
    // The place was reserved from the size in the header; no more than that is copied, or a file
    // that has grown since would write past it.
    if (m_svg.empty())
        std::ranges::copy(ReadPng(m_png).data | std::views::take(pixels.size()), pixels.begin());
    else
        UnpackPixels(PackedPixels(palette, density), pixels);
} catch (...) {
    // A picture that fails must not stop the frame, so the failure ends here in the log.
    LogCurrentException("while this was painted: " + Key());
    std::ranges::fill(pixels, 0); // nothing is seen of it
}

} // namespace engine
