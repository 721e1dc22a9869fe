#pragma once

#include "foundation/objects/scene_base.h"

namespace engine {
class Image;
class Label;
} // namespace engine

namespace ZoDirovu::Scene {

// A bar that fills while the tables are read. The main level follows as soon as everything is
// there; what could not be read is told, and the game stays here.
class LoadingScene final : public Kelvane::SceneBase {
public:
    static void Describe(engine::Fields<LoadingScene>& fields);

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::Ref<engine::Image> m_progressBar;
    engine::Ref<engine::Label> m_problem;
    bool m_isLoading = false;
};

} // namespace ZoDirovu::Scene
