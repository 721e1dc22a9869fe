#pragma once

#include "engine/drawing/draw_passes.h"
#include "engine/drawing/pixels.h"
#include "engine/drawing/sharpness.h"

#include <memory>

namespace engine {

// Shows what cameras and canvases have drawn, in the OpenGL ES 3 context that is current when it is
// made.
class Renderer {
public:
    Renderer();
    ~Renderer();

    // Phones may take the context from a hidden game, and all pictures with it. What comes back is
    // another one: it needs another renderer, and the atlas has to start anew.
    bool HasLostContext() const;

    // For each frame that shall keep its time. Where they come late, and always without a graphics
    // card, all that is graded, which is the world, is drawn in fewer pixels; the interface stays
    // sharp.
    void KeepPace(float frameSeconds, float dueSeconds);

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
    Sharpness m_sharpness;
    float m_sceneScale = 1;
    Vec2 m_size; // of what is being drawn
    int m_drawCalls = 0;
    size_t m_drawnQuads = 0; // the vertices of all passes lie in one buffer
};

} // namespace engine
