#pragma once

#include "engine/drawing/draw_list.h"

namespace engine {

struct Grading;

// One draw list of the frame and the part of its plane that fills the screen.
struct DrawPass {
    const DrawList* list = nullptr; // has to live until the frame is shown
    Rect view;
    int order = 0; // higher ones lie above
    // The light of the region. Passes with one lie below all others, and the first one's counts.
    const Grading* grading = nullptr;
};

// What cameras and canvases give to the renderer in Phase::Draw.
class DrawPasses : public System {
public:
    explicit DrawPasses(World&) {}

    void Add(const DrawPass& pass) { m_passes.push_back(pass); }
    std::vector<DrawPass> Take() {
        std::ranges::stable_sort(m_passes, {}, [](const DrawPass& pass) {
            return std::pair(pass.grading == nullptr, pass.order);
        });
        return std::exchange(m_passes, {});
    }

private:
    std::vector<DrawPass> m_passes;
};

} // namespace engine
