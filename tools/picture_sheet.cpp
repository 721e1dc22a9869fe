/*
 * Lays the pictures named on the command line in rows and writes them as one PNG. Each failed
 * layout is thrown away and tried again at nine tenths of the scale, so 1 is followed by 0.9 and
 * 0.81. Only the first list that fits gets rendered.
 */
#include "engine/app/window.h"
#include "engine/drawing/picture_pieces.h"
#include "engine/drawing/renderer.h"
#include "engine/world.h"

using namespace engine;

static constexpr Vec2 k_size{1920, 1080};
static constexpr float k_gap = 24;

// In rows, as large as they were drawn. False when the sheet is too small for that.
static bool Arrange(std::span<const std::unique_ptr<Picture>> pictures, float scale,
                    DrawList& list) {
    list.Clear();
    list.AddRect(World::Current().Get<Atlas>().White(), {{0, 0}, k_size}, {.color = Rgb(0x7b644b)});
    Vec2 corner{k_gap, k_size.y - k_gap};
    float rowHeight = 0;
    for (const auto& picture : pictures) {
        const Vec2 size = picture->Frame().Size() * scale;
        // A picture needs its own width and a gap before the right edge; otherwise it opens a row
        // below the tallest picture of this one.
        if (corner.x + size.x + k_gap > k_size.x) {
            corner = {k_gap, corner.y - rowHeight - k_gap};
            rowHeight = 0;
        }
        // Rows go down from y = 1056, so a picture 300 high still fits while the row's top is at
        // 300.
        if (corner.y - size.y < 0) return false;
        const Rect area{{corner.x, corner.y - size.y}, {corner.x + size.x, corner.y}};
        for (const auto& piece : PiecesOf(*picture, nullptr, PictureShape::Stretched, area, scale))
            list.AddRect(piece.image, piece.place, {});
        corner.x += size.x + k_gap;
        rowHeight = std::max(rowHeight, size.y);
    }
    return true;
}

// picture_sheet OUT.png FILE...: pictures side by side, baked, as the game shows them.
int main(int count, char** arguments) {
    if (count < 3) return 2;
    World world;
    Window window(Window::Kind::InMemory, "Pictures", k_size);
    Renderer renderer;
    std::vector<std::unique_ptr<Picture>> pictures;
    for (int i = 2; i < count; i++) pictures.push_back(Picture::Read(arguments[i]));

    DrawList list;
    float scale = 1;
    while (!Arrange(pictures, scale, list)) scale *= 0.9f;
    renderer.Render({{.list = &list, .view = {{0, 0}, k_size}}}, k_size);
    WritePng(arguments[1], renderer.ReadPicture());
}
