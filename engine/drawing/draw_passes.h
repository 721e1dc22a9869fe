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

    void Add(const DrawPass& pass) {
        m_passes.insert(std::ranges::upper_bound(m_passes, Place(pass), {}, Place), pass);
    }
    // Back to front; until they are taken again.
    const std::vector<DrawPass>& Take() {
        m_taken.clear();
        std::swap(m_taken, m_passes);
        return m_taken;
    }

private:
    static std::pair<bool, int> Place(const DrawPass& pass) {
        return {pass.grading == nullptr, pass.order};
    }

    std::vector<DrawPass> m_passes;
    std::vector<DrawPass> m_taken;
};

} // namespace engine
