/*
 * Lets the player keep a dropped piece of equipment or turn it into currency. The id set before
 * entering fills the showcase, the details and the price through RefreshView, and Take or Recycle
 * then acts on that same id. While the window is open, the player's actions are barred.
 */
#include "ui/screens/dropped_equipment_window.h"

#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "engine/fields.h"
#include "game/audio/audio_manager.h"
#include "game/flow/loot/loot_manager.h"
#include "ui/hud/info_widgets.h"
#include "ui/screens/equipment_views.h"
#include "ui/screens/modifier_window.h"
#include "ui/widgets/interface_sound.h"

#include <fmt/format.h>

// Worth depends on quality alone. The price on show and the sum paid both come from here, so they
// can't differ.
static Price WorthOf(uint32_t gearId) {
    return EquipmentModifierWindow::GetDisassemblyEquipmentRecycle(
        ZoDirovu::Data::EquipmentData::GetQuality(gearId));
}

void PickDroppedEquipmentWindow::Describe(engine::Fields<PickDroppedEquipmentWindow>& fields) {
    using W = PickDroppedEquipmentWindow;
    fields.Base<Window>();
    fields.Add<&W::m_confirmBtn, &W::m_rejectBtn, &W::m_showcase, &W::m_equipmentDetailPanel,
               &W::m_recyclePriceText>();
}

void PickDroppedEquipmentWindow::OnCreate() {
    Window::OnCreate();
    m_confirmBtn->OnClicked.Connect(this, &PickDroppedEquipmentWindow::Take);
    m_rejectBtn->OnClicked.Connect(this, &PickDroppedEquipmentWindow::Recycle);
}

void PickDroppedEquipmentWindow::RefreshView() {
    m_showcase->UpdateViewData(GearId());
    m_equipmentDetailPanel->UpdateViewData(GearId());
    // An empty id is allowed, but it has no quality to price, so the text stays as it was.
    if (GearId()) m_recyclePriceText->SetText(fmt::format("+{}", WorthOf(*GearId()).Value));
}

Kelvane::Widget::Usage PickDroppedEquipmentWindow::m_widgetConfig() const {
    return Kelvane::WidgetUsageConfig::Of<CurrencyInfoWidget>();
}

void PickDroppedEquipmentWindow::EnterImpl() {
    // LeaveImpl gives the permit back for the same object, so the two calls must stay paired.
    Player::Current()->TogglePlayerActionPermit(false, Object());
}

void PickDroppedEquipmentWindow::LeaveImpl() {
    Player::Current()->TogglePlayerActionPermit(true, Object());
}

void PickDroppedEquipmentWindow::Take() {
    Player& player = *Player::Current();
    player.PickEquipment(GearId().value());
    AudioManager::Instance()->PlayLootGetSE(ZoDirovu::LootType::Equipment, player.Position());
}

void PickDroppedEquipmentWindow::Recycle() {
    // value() throws on an empty id before anything is paid, which is why the last line can
    // dereference it unchecked.
    CurrencyManager::AddCurrency(WorthOf(GearId().value()));
    PlayInterfaceSound(&AudioDatabase::Pay);
    LootManager::LootMngIns().ReturnGearLoot(*GearId());
}
