#pragma once

#include "engine/drawing/draw_list.h"

namespace engine {

// One draw list of the frame and the part of its plane that fills the screen.
struct DrawPass {
    const DrawList* list = nullptr; // has to live until the frame is shown
    Rect view;
    int order = 0;         // higher ones lie above
    bool isGraded = false; // takes part in the colour grading of the region
};

// What cameras and canvases give to the renderer in Phase::Draw.
class DrawPasses : public System {
public:
    explicit DrawPasses(World&) {}

    void Add(const DrawPass& pass) { m_passes.push_back(pass); }
    std::vector<DrawPass> Take() {
        std::ranges::stable_sort(m_passes, {}, &DrawPass::order);
        return std::exchange(m_passes, {});
    }

private:
    std::vector<DrawPass> m_passes;
};

} // namespace engine
