#pragma once

#include "engine/drawing/draw_passes.h"
#include "engine/drawing/pixels.h"

#include <memory>

namespace engine {

// Shows what cameras and canvases have drawn. There has to be a current OpenGL ES 3 context from
// its construction to its end.
class Renderer {
public:
    Renderer();
    ~Renderer();

    // Without a graphics card each pixel takes its time. Then all that is graded, which is the
    // world, is drawn in fewer of them; the interface stays sharp.
    void FavourSpeed();

    // Back to front, as DrawPasses::Take gives them; the size in pixels.
    void Render(const std::vector<DrawPass>& passes, Vec2 screenSize);

    // What Render has drawn, before the window swaps its buffers.
    Pixels ReadPicture() const;

    int DrawCalls() const { return m_drawCalls; } // of the last picture

private:
    struct Card; // all that lies on the graphics card

    void StartDrawing() const;
    void Draw(const DrawPass& pass);

    std::unique_ptr<Card> m_card;
    float m_sceneScale = 1;
    Vec2 m_size; // of what is being drawn
    int m_drawCalls = 0;
    size_t m_drawnQuads = 0; // the vertices of all passes lie in one buffer
};

} // namespace engine
