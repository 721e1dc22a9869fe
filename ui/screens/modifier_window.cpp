/*
 * Runs the workshop window, its tabs and its equipment page. A tab that turns on enters its page,
 * and a tab also restyles and shifts its own frame whenever its value changes. The equipment page
 * follows the players' armour and engine through listeners, and fills its preview afresh from the
 * current player when it is entered.
 */
#include "ui/screens/modifier_window.h"

#include "actors/player/player.h"
#include "data/tables/icon_manager.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "ui/hud/info_widgets.h"
#include "ui/hud/status_widgets.h"
#include "ui/screens/acquired_ability_windows.h"
#include "ui/screens/equipment_panels.h"
#include "ui/screens/nature_ability_window.h"

void ModifierWindow::Describe(engine::Fields<ModifierWindow>& fields) {
    using W = ModifierWindow;
    fields.Base<Window>();
    fields.Add<&W::m_equipmentTab, &W::m_natureAbilityTab, &W::m_acquiredAbilityTab,
               &W::m_defaultToggle>();
}

// A tab that goes off calls this too, with false. That call does nothing, so a page is opened by
// its own tab coming on and by nothing else here.
template <class Page> static void OpenPageIf(bool isOn) {
    if (isOn) Kelvane::Window::Get<Page>().Enter();
}

void ModifierWindow::OnCreate() {
    Window::OnCreate();
    m_equipmentTab->OnValueChanged.Connect(this, OpenPageIf<EquipmentModifierWindow>);
    m_natureAbilityTab->OnValueChanged.Connect(this, OpenPageIf<NatureAbilityWindow>);
    m_acquiredAbilityTab->OnValueChanged.Connect(this, OpenPageIf<AcquiredAbilityWindow>);
}

Kelvane::Widget::Usage ModifierWindow::m_widgetConfig() const {
    return Kelvane::WidgetUsageConfig::Of<AvatarWidget, WeightGaugeWidget, CurrencyInfoWidget,
                                          PlayerPropertyWidget>();
}

// ---- Its tabs

void ModifierWindowChoiceButton::Describe(engine::Fields<ModifierWindowChoiceButton>& fields) {
    using B = ModifierWindowChoiceButton;
    fields.Base<CustomToggle>();
    // m_originLocalPos isn't listed, because OnCreate measures it.
    fields.Add<&B::m_animaMoveDelta, &B::m_normalStatePressedImg, &B::m_selectedStatePressedImg,
               &B::m_normalStateFrameImg, &B::m_selectedStateFrameImg>();
}

void ModifierWindowChoiceButton::OnCreate() {
    CustomToggle::OnCreate();
    // Read before ShowAs is connected, so the resting place doesn't already hold a shift from this
    // handler.
    m_originLocalPos = engine::Rectangle::Of(Object()).AnchoredPosition();
    OnValueChanged.Connect(this, &ModifierWindowChoiceButton::ShowAs);
}

void ModifierWindowChoiceButton::OnDisable() {
    CustomToggle::OnDisable();
    ShowAs(false);
}

void ModifierWindowChoiceButton::ShowAs(bool isOn) {
    auto& frame = *Object().Find<engine::Image>();
    frame.SetPicture((isOn ? m_selectedStateFrameImg : m_normalStateFrameImg).Get());
    // float(isOn) is 1 or 0, and the sum starts from the stored place, so repeated calls don't add
    // up. From (100, 50) with the declared delta of (20, 2), on gives (120, 52) and off gives
    // (100, 50) again.
    frame.Place().SetAnchoredPosition(m_originLocalPos + m_animaMoveDelta * float(isOn));
    Look(engine::ControlState::Pressed).picture =
        isOn ? m_selectedStatePressedImg : m_normalStatePressedImg;
}

// ---- The page of the equipment

void EquipmentModifierWindow::Describe(engine::Fields<EquipmentModifierWindow>& fields) {
    fields.Base<Window>();
    fields.Add<&EquipmentModifierWindow::m_equipmentPreviewPanel>();
}

static MechaPreview::Part PreviewOf(const Equipment* part) {
    // An empty slot gives an empty part, so callers may pass null.
    if (!part) return {};
    return {part->EquipmentAnim()->Controller(),
            ZoDirovu::Data::IconManager::GetEquipIcon(part->EquipmentID())};
}

void EquipmentModifierWindow::OnFirstFrame() {
    Window::OnFirstFrame();
    Player::ForEachPlayer(this, [this](Player& player) {
        player.ListenableArmorMode.OnValueChanged.Connect(this, [this](auto, auto armor) {
            // Names the armour alone: the engine part of this value stays at its default.
            m_equipmentPreviewPanel->UpdateViewData({.armor = PreviewOf(armor)});
        });
        player.ListenableEngineMode.OnValueChanged.Connect(this, [this](auto, auto legs) {
            m_equipmentPreviewPanel->UpdateViewData({.engine = PreviewOf(legs)});
        });
    });
}

void EquipmentModifierWindow::EnterImpl() {
    // Needs a current player, since the pointer is followed without a test.
    const Player& player = *Player::Current();
    m_equipmentPreviewPanel->UpdateViewData(
        {PreviewOf(player.ArmorMode()), PreviewOf(player.EngineMode())});
}

// The load stays in sight beside the other pages.
void EquipmentModifierWindow::LeaveImpl() {
    Kelvane::Widget::Get<WeightGaugeWidget>().ClosePayloadChanger();
}
