/*
 * Holds the mission slots as a window and stands for them in the archive. The slots get their
 * missions on the first frame and are refreshed again on entering. For saving, their data goes
 * into one list, from which they are restored by position, so the order of the slots has to stay
 * the same.
 */
#include "game/missions/mission_center_window.h"

#include "engine/fields.h"
#include "foundation/persistence/archive.h"
#include "game/flow/level/main_level_scene.h"
#include "game/missions/mission_slots.h"
#include "ui/hud/info_widgets.h"

void MissionCenterWindow::Describe(engine::Fields<MissionCenterWindow>& fields) {
    fields.Base<Window>();
    fields.Add<&MissionCenterWindow::m_slots>();
}

// Only a slot that has its mission can be restored.
void MissionCenterWindow::OnFirstFrame() {
    Window::OnFirstFrame();
    RefreshSlots();
    SaveManager::Instance().PersistentSave().RegisterService(*this);
    // A new day's hunt is on for those, too, who don't look in here before they set out.
    MainLevelScene::OnEnterSubLevel.Connect(this, [this] {
        for (const auto& slot : m_slots) slot->RenewIfPaid();
    });
}

Kelvane::Widget::Usage MissionCenterWindow::m_widgetConfig() const {
    return Kelvane::WidgetUsageConfig::Of<DizedevEmblemInfoWidget>();
}

void MissionCenterWindow::EnterImpl() { RefreshSlots(); }
// Taking a mission or giving it up writes nothing by itself, so such changes are kept from here.
void MissionCenterWindow::LeaveImpl() { SaveManager::Instance().PersistentSave().WriteAllAsync(); }

void MissionCenterWindow::RefreshSlots() {
    for (const auto& slot : m_slots) slot->Refresh();
}

std::vector<engine::Ref<MissionBase>> MissionCenterWindow::AcitveMissionList() const {
    std::vector<engine::Ref<MissionBase>> active;
    for (const auto& slot : m_slots)
        if (slot->Mission() && slot->Mission()->CurrentState() == MissionState::Active)
            active.push_back(slot->Mission());
    return active;
}

// ---- The archive

void MissionCenterWindow::SaveData::Describe(engine::Fields<SaveData>& fields) {
    fields.Add<&SaveData::childData>();
}

Kelvane::PersistentData MissionCenterWindow::Persist() const {
    SaveData saved;
    // A slot without a mission still adds an entry, an empty one, or the slots after it would be
    // restored from a neighbour's data.
    for (const auto& slot : m_slots) saved.childData.push_back(slot->Persist());
    return Kelvane::PersistentData(saved);
}

void MissionCenterWindow::Restore(const Kelvane::PersistentData& data) {
    const auto saved = data.Unbox<SaveData>();
    // With 3 slots and 2 saved entries, the third slot keeps the mission it was given on the first
    // frame.
    for (size_t i = 0; i < std::min(m_slots.size(), saved.childData.size()); i++)
        m_slots[i]->Restore(saved.childData[i]);
}
