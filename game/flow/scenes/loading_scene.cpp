/*
 * Polls the loading of the tables every frame, scales the bar by their total progress, shows the
 * first failure, and moves on to the next scene by build index once the save archive is read as
 * well.
 */
#include "game/flow/scenes/loading_scene.h"

#include "data/framework/data_base.h"
#include "engine/fields.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/persistence/archive.h"

namespace ZoDirovu::Scene {

using Kelvane::Data::DataBase;

void LoadingScene::Describe(engine::Fields<LoadingScene>& fields) {
    fields.Add<&LoadingScene::m_progressBar, &LoadingScene::m_problem>();
}

void LoadingScene::OnCreate() {
    SceneBase::OnCreate();
    engine::BindChildren(*this);
}

void LoadingScene::OnFrame() {
    const float progress = DataBase::TotalProgress();
    m_progressBar->Object().SetLocalScale({progress, 1, 1});
    if (!DataBase::Failures().empty()) {
        const auto& [taskId, message] = DataBase::Failures().front();
        m_problem->SetText(taskId + ": " + message);
    }
    const bool archiveIsRead = SaveManager::Instance().PersistentSave().ReadAsync().IsDone();
    // The exchange stands last, so the flag is set only when both reads are done; later frames
    // then find it true and don't ask for the scene again.
    if (progress < 1 || !archiveIsRead || std::exchange(m_isLoading, true)) return;
    engine::World::Current().LoadScene(BuildIndex() + 1);
}

} // namespace ZoDirovu::Scene
