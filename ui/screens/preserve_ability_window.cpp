/*
 * Lets the player pick abilities offered by a death trade and pay to keep them. Each click turns a
 * button's mark, and the marks themselves are the record of what is picked: PickedIds gathers them
 * to switch the confirm button and again when the trade is confirmed. The task has to be set as
 * view data before the window is entered, because entering refreshes from it at once.
 */
#include "ui/screens/preserve_ability_window.h"

#include "data/tables/ability_data.h"
#include "engine/fields.h"
#include "game/modules/death_trade.h"
#include "game/modules/peripheral_module_data.h"
#include "ui/hud/info_widgets.h"
#include "ui/screens/trade_button.h"

void PreserverAbilityButton::Describe(engine::Fields<PreserverAbilityButton>& fields) {
    using B = PreserverAbilityButton;
    fields.Base<CustomButton>();
    fields.Add<&B::m_iconImg, &B::m_name, &B::m_pickedImg>();
}

void PreserverAbilityButton::RefreshView() {
    // Comes before the test of the id, so that a button without an ability loses its mark as well.
    SetIsPicked(false);
    if (!Id()) return;
    m_name->SetText(Words().name);
    m_iconImg->SetPicture(Fixed().icon.Get());
}

void PreserverAbilityButton::OnPointerClick(engine::Pointer& pointer) {
    // The mark turns before the click is passed on, since the window's click handler counts the
    // marks. The other way round, letting go of the only pick would leave the confirm button
    // enabled.
    SetIsPicked(!IsPicked());
    CustomButton::OnPointerClick(pointer);
}

void PickPreserveAbilityWindow::Describe(engine::Fields<PickPreserveAbilityWindow>& fields) {
    using W = PickPreserveAbilityWindow;
    fields.Base<Window>();
    fields.Add<&W::m_hint, &W::m_ablityDesc, &W::m_abilityNodePrefab, &W::m_abilityNodeRoot,
               &W::m_emptyHint, &W::m_confirmBtn>();
}

void PickPreserveAbilityWindow::OnCreate() {
    Window::OnCreate();
    m_confirmBtn->OnClicked.Connect(this, &PickPreserveAbilityWindow::Confirm);
    m_currentBtns.emplace(*m_abilityNodeRoot, *m_abilityNodePrefab, true, 0,
                          OnEachClick<PreserverAbilityButton>([this](auto& button) {
                              const auto& words =
                                  ZoDirovu::Data::AbilityData::Instance().Localized();
                              m_emptyHint->SetActive(false);
                              // Shows the ability clicked last, even if that click let it go.
                              m_ablityDesc->SetText(words.At(*button.Id())->GetDescriptionWithCd());
                              m_confirmBtn->SetInteractable(!PickedIds().empty());
                          }));
}

Kelvane::Widget::Usage PickPreserveAbilityWindow::m_widgetConfig() const {
    return Kelvane::WidgetUsageConfig::Of<DizedevEmblemInfoWidget>();
}

void PickPreserveAbilityWindow::RefreshView() {
    const Modules::DeathTradeConfig& terms = ViewData()->Numbers();
    const std::vector<uint32_t>& ids = ViewData()->OfferedAbilityIds();
    m_hint->SetText(PeripheralModuleData::Instance().DescriptionsOf(terms.Owner()->Id()).first);
    m_ablityDesc->SetText("");
    m_emptyHint->SetActive(true);
    // The price is the same however many abilities are picked.
    m_confirmBtn->UpdateViewData(terms.RunCost());
    m_confirmBtn->SetInteractable(false);
    m_currentBtns->UpdateViewData({ids.begin(), ids.end()});
}

std::vector<uint32_t> PickPreserveAbilityWindow::PickedIds() const {
    // The ids come in the order of the list, not in the order of the clicks.
    std::vector<uint32_t> picked;
    for (const auto& view : *m_currentBtns)
        if (const auto& button = static_cast<PreserverAbilityButton&>(*view); button.IsPicked())
            picked.push_back(*button.Id());
    return picked;
}

void PickPreserveAbilityWindow::Confirm() {
    const Price price = ViewData()->Numbers().RunCost();
    // If the player can't pay, the window stays open with the picks as they are.
    if (!CanPayOrIsTold(price)) return;
    CurrencyManager::AddCurrency(price);
    // The picks have to be read before Leave, because LeaveImpl clears the buttons that hold them.
    ViewData()->SetPreserveAbilityIds(PickedIds());
    Leave();
}
