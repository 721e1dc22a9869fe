/*
 * Shows abilities as buttons on a board and as a detail card, both built on IAbilityDataView,
 * which finds the table records and the installed state from the id on show. A board spawns a
 * button for each ability and ties its click to a card, which redraws itself from the new id,
 * trade buttons included. Nothing here installs or removes an ability: AssignBtnEvent takes the
 * actions to run, and the board's Refresh redraws the icons after a change.
 */
#include "ui/screens/ability_views.h"

#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "data/tables/ability_data.h"
#include "engine/fields.h"
#include "engine/localization/text_values.h"
#include "ui/manager/ui_manager.h"
#include "ui/screens/trade_button.h"
#include "ui/widgets/decorations.h"

using ZoDirovu::Data::AbilityData;

// Needs an ability on show: value() throws when the id is empty. Callers test Id() first, and
// Words has the same rule.
const ZoDirovu::Data::AbilityFixedDataRecord& IAbilityDataView::Fixed() const {
    return *AbilityData::Instance().Fixed().At(Id().value());
}

const ZoDirovu::Data::AbilityLocalizedDataRecord& IAbilityDataView::Words() const {
    return *AbilityData::Instance().Localized().At(Id().value());
}

// False without an id or a player, so callers may ask before they have checked either.
bool IAbilityDataView::IsInstalled() const {
    return Id() && Player::Current() && Player::Current()->AbilityComponent().IsInstalled(*Id());
}

// ---- Buttons

void AbilityChoiceButton::Describe(engine::Fields<AbilityChoiceButton>& fields) {
    fields.Base<CustomButton>();
    fields.Add<&AbilityChoiceButton::m_imgIcon, &AbilityChoiceButton::m_name>();
}

void AbilityChoiceButton::RefreshView() {
    // An empty button keeps its last look, as Words and Fixed would throw here.
    if (!Id()) return;
    m_name->SetText(Words().name);
    ShowIcon(IsInstalled());
}

// Shows the ability as not installed whatever the player has. The id must be set first, because
// ShowIcon reads its pictures through it.
void AbilityChoiceButton::ForceResetAsNotInstalled(uint32_t id) {
    UpdateViewData(id);
    ShowIcon(false);
}

void AbilityChoiceButton::ShowIcon(bool isInstalled) {
    // An ability without a grey picture keeps its normal icon even when it isn't installed.
    const bool isGrey = !isInstalled && Fixed().grayIcon;
    m_imgIcon->SetPicture((isGrey ? Fixed().grayIcon : Fixed().icon).Get());
}

void AbilityChoiceButton::OnDespawned() {
    if (CurrentPressed() == this) Clear();
}

void AbilityBoard::Add(uint32_t id, const engine::SceneObject& buttonPre,
                       engine::SceneObject& place, AbilityDetailPanel& card) {
    engine::SceneObject& object = UIManager::Instance()->UIPool().Spawn(buttonPre, &place);
    object.SetLocalPosition({});
    auto& button = *object.Find<AbilityChoiceButton>();
    button.UpdateViewData(id);
    // The button comes from a pool and may be used again, so the listener lasts for this life
    // only; a leftover one would also show the earlier ability. The card is held by reference and
    // must outlive the listener.
    button.OnClicked.Connect(engine::ListenerOwner::ForThisLife(&button),
                             [&card, id] { card.UpdateViewData(id); });
    m_buttons.emplace_back(&button);
}

void AbilityBoard::Refresh() {
    for (const auto& button : m_buttons)
        if (button) button->RefreshView();
}

void AbilityBoard::Clear() {
    // The list is emptied before the first button goes, so whatever a despawn sets off finds the
    // board already clear.
    for (const auto& button : std::exchange(m_buttons, {}))
        if (button) engine::Despawn(button->Object());
}

// ---- The card

void AbilityEntryView::Describe(engine::Fields<AbilityEntryView>& fields) {
    fields.Add<&AbilityEntryView::m_labAbilityName, &AbilityEntryView::m_labAbilityDescript>();
}

void AbilityEntryView::RefreshView() {
    m_labAbilityName->SetText(ViewData().name);
    m_labAbilityDescript->SetText(ViewData().description);
}

void AbilityDetailPanel::Describe(engine::Fields<AbilityDetailPanel>& fields) {
    using P = AbilityDetailPanel;
    fields.Add<&P::m_icon, &P::m_labAbilityName, &P::m_descriptionLabel, &P::m_emptyHint,
               &P::m_abilityEntryNodePre, &P::m_leftEntryRoot, &P::m_defOpenAbilityEntry,
               &P::m_btnInstall, &P::m_btnUnitnstall, &P::m_btnShowAbilityEntry, &P::m_PriceObj,
               &P::m_AbilityWeightRoot, &P::m_labAbilityWeight, &P::m_labUninstallGain>();
}

void AbilityDetailPanel::OnCreate() {
    // RefreshView uses this list without checking it, so OnCreate must run before the first data
    // arrives.
    m_SpawnedAbilityEntryList.emplace(*m_leftEntryRoot, *m_abilityEntryNodePre, true);
    m_leftEntryRoot->SetActive(m_defOpenAbilityEntry);
    if (m_btnShowAbilityEntry)
        m_btnShowAbilityEntry->OnClicked.Connect(
            this, &AbilityDetailPanel::ChangeAbilityEntryToggleState);
}

void AbilityDetailPanel::AssignBtnEvent(std::function<void()> install,
                                        std::function<void()> uninstall) {
    if (m_btnInstall) m_btnInstall->OnClicked.Connect(this, std::move(install));
    if (m_btnUnitnstall) m_btnUnitnstall->OnClicked.Connect(this, std::move(uninstall));
}

void AbilityDetailPanel::ChangeAbilityEntryToggleState() {
    // With no keywords listed the toggle does nothing, so an empty box can't be opened.
    if (m_SpawnedAbilityEntryList->Count() > 0)
        m_leftEntryRoot->SetActive(!m_leftEntryRoot->ActiveSelf());
}

void AbilityDetailPanel::RefreshView() {
    const bool isShown = Id().has_value();
    ToggleDecorations(!isShown, m_emptyHint);
    ToggleDecorations(isShown, m_PriceObj, m_AbilityWeightRoot, m_btnShowAbilityEntry);
    m_icon->SetEnabled(isShown);
    m_labAbilityName->SetText(isShown ? Words().name : "");
    m_descriptionLabel->SetText(isShown ? Words().GetDescriptionWithCd() : "");
    // Comes before the early return because an empty card has to hide its trade buttons too.
    ShowTrade();
    if (!isShown) return m_SpawnedAbilityEntryList->Clear();

    m_icon->SetPicture(Fixed().icon.Get());
    // The mass is divided by 1000 as a float, so 2500 becomes 2.5 instead of being cut to 2.
    if (m_labAbilityWeight)
        m_labAbilityWeight->SetText(
            engine::FillText("{0}", {float(Fixed().mass) / massDisplayReduceParam}));
    if (m_btnShowAbilityEntry) m_btnShowAbilityEntry->SetInteractable(!Words().entries.empty());
    m_SpawnedAbilityEntryList->UpdateViewData(Words().entries);
}

void AbilityDetailPanel::ShowTrade() {
    // Without an id both buttons are hidden, since IsInstalled is false as well. Otherwise exactly
    // one condition holds.
    ToggleDecorations(Id() && !IsInstalled(), m_btnInstall);
    ToggleDecorations(IsInstalled(), m_btnUnitnstall);
    if (!Id()) return;
    // The same price is a cost here and a gain below: for a price of 50 the button gets -50 and
    // the label reads +50.
    if (m_btnInstall)
        m_btnInstall->UpdateViewData(ZoDirovu::CurrencyType::SecrectData, -Fixed().price);
    if (m_labUninstallGain) m_labUninstallGain->SetText("+" + std::to_string(Fixed().price));
}
