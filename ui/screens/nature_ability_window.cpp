/*
 * Runs the page where abilities are bought and sold by category. A click on a category reaches
 * SpawnTargetAbility, which slides the panels to their working places on the first choice and lays
 * out that category's nodes. Installing and uninstalling take the id from the detail panel and ask
 * the player's ability component; a trade that succeeds ends in ShowWhatIsInstalled, which brings
 * list, nodes, details and lamps up to date. m_expandPanel carries the layout from one visit to
 * the next, until ResetWindow clears it.
 */
#include "ui/screens/nature_ability_window.h"

#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "data/tables/ability_data.h"
#include "engine/fields.h"
#include "engine/localization/text_values.h"
#include "engine/tween/animated.h"
#include "ui/framework/page_views.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/interface_sound.h"

using ZoDirovu::AbilityCategory;
using ZoDirovu::AbilityObtainWay;
using ZoDirovu::Data::AbilityData;

static constexpr auto k_chosenLook = CustomButton::TARGET_STATE::ON_CHOOSEN;

// Asked anew from the player each time, so the page keeps no list of its own that could fall
// behind. Needs a current player.
static std::vector<uint32_t> BoughtAbilities() {
    return Player::Current()->AbilityComponent().GetInstalledIds(AbilityObtainWay::Nature);
}

// ---- The categories

void NatureABilityGenerTypeBtn::Describe(engine::Fields<NatureABilityGenerTypeBtn>& fields) {
    fields.Base<CustomButton>();
    fields.Add<&NatureABilityGenerTypeBtn::m_LabPart, &NatureABilityGenerTypeBtn::m_OriPart>();
}

void NatureABilityGenerTypeBtn::ChangeButtonState(TARGET_STATE state, bool flag) {
    CustomButton::ChangeButtonState(state, flag);
    // The plain look gives way only to the chosen look. Other states leave it as it is.
    if (state == k_chosenLook) m_OriPart->SetActive(!flag);
}

void NatureAbilityGenerTypeSelectPanel::Describe(
    engine::Fields<NatureAbilityGenerTypeSelectPanel>& fields) {
    using P = NatureAbilityGenerTypeSelectPanel;
    fields.Add<&P::m_BtnCool, &P::m_BtnHeat, &P::m_BtnElectric, &P::m_BtnUAV>();
}

// InitBtnAction uses a category's number as the index here, so this order has to match the values
// of AbilityCategory.
std::array<NatureABilityGenerTypeBtn*, 4> NatureAbilityGenerTypeSelectPanel::Buttons() const {
    return {m_BtnCool.Get(), m_BtnHeat.Get(), m_BtnElectric.Get(), m_BtnUAV.Get()};
}

void NatureAbilityGenerTypeSelectPanel::InitBtnAction(std::function<void(AbilityCategory)> action) {
    using enum AbilityCategory;
    for (const AbilityCategory category : {Cool, Heat, Electric}) {
        NatureABilityGenerTypeBtn* button = Buttons()[size_t(category)];
        // The handler outlives this call, so it keeps its own copies of the button pointer, the
        // category and the action.
        button->OnClicked.Connect(this, [=, this] {
            // All buttons are cleared first, or the one chosen before would stay lit beside the
            // new one.
            ClearAllGenerBtnSelectState();
            button->ChangeButtonState(k_chosenLook, true);
            action(category);
        });
    }
}

void NatureAbilityGenerTypeSelectPanel::ClearAllGenerBtnSelectState() {
    for (auto* button : Buttons()) button->ChangeButtonState(k_chosenLook, false);
}

void NatureAbilityGenerTypeSelectPanel::ResetDefault() {
    for (auto* button : Buttons()) button->ToggleLabPart(true);
    ClearAllGenerBtnSelectState();
}

void NatureAbilityGenerTypeSelectPanel::Expand() {
    for (auto* button : Buttons()) button->ToggleLabPart(false);
}

// ---- The lamps

void InstalledAbilityMiniPanel::Describe(engine::Fields<InstalledAbilityMiniPanel>& fields) {
    using P = InstalledAbilityMiniPanel;
    fields.Add<&P::m_LabInstalledNum, &P::m_InstalledTips, &P::m_CoolTip, &P::m_HeatTip,
               &P::m_ElectricTip, &P::m_UAVTip, &P::m_NullTips>();
}

void InstalledAbilityMiniPanel::UpdateInstalledAbilityTip() { ShowTips(BoughtAbilities()); }

void InstalledAbilityMiniPanel::ShowTips(const std::vector<uint32_t>& ids) {
    using engine::NamedValue;
    m_LabInstalledNum->SetText(engine::FillText(
        LocalizedText::Of("ScreenTexts", "已安装数量"),
        {NamedValue{"now", ids.size()}, {"total", AbilityComponent::NatureAbilityMaxNum}}));
    // Lamps are filled from the front. With two abilities and five lamps, the first two take their
    // category's picture and the last three the empty one. Abilities beyond the last lamp still
    // count in the number above, and an empty list puts out every lamp.
    for (size_t i = 0; i < m_InstalledTips.size(); i++)
        m_InstalledTips[i]->SetPicture(i < ids.size() ? TipOf(ids[i]) : m_NullTips.Get());
}

const engine::Picture* InstalledAbilityMiniPanel::TipOf(uint32_t abilityId) const {
    // Indexed by the category's number, like the buttons, so the order matters here too. A
    // category beyond these four gets the empty picture.
    const std::array byCategory{m_CoolTip, m_HeatTip, m_ElectricTip, m_UAVTip};
    // The id has to be in the ability table, because the entry is read at once.
    const auto category = size_t(AbilityData::Instance().Fixed().At(abilityId)->category);
    return (category < byCategory.size() ? byCategory[category] : m_NullTips).Get();
}

// ---- The page

void NatureAbilityWindow::Describe(engine::Fields<NatureAbilityWindow>& fields) {
    using W = NatureAbilityWindow;
    fields.Base<Window>();
    fields.Add<&W::m_abilityNodePre, &W::m_anySpaceBtn, &W::m_BtnToggleInstalledPanel,
               &W::m_generPanel, &W::m_InstalledPanel, &W::m_installedAbilityRoot,
               &W::m_installedMinPanel, &W::m_detailPanel, &W::m_abilitySelectPanel,
               &W::m_abilitySelectPanelDefPos, &W::m_AbilitySelectPanelExpandPos,
               &W::m_DetailPanelDefPos, &W::m_DetailPanelExpandPos, &W::m_GenerPanelDefPos,
               &W::m_GenerPanelExpandPos, &W::m_DoMoveTime>();
}

void NatureAbilityWindow::OnCreate() {
    Window::OnCreate();
    m_detailPanel->AssignBtnEvent([this] { PressInstall(); }, [this] { PressUninstall(); });
    m_generPanel->InitBtnAction([this](AbilityCategory category) { SpawnTargetAbility(category); });
    // Built here because it needs the scene's root and prefab. ResetWindow and ShowWhatIsInstalled
    // use it without a test, so it has to exist before the page is entered.
    m_installedAbilities.emplace(*m_installedAbilityRoot, *m_abilityNodePre, true, 0,
                                 OnEachClick<AbilityChoiceButton>([this](auto& button) {
                                     m_detailPanel->UpdateViewData(button.Id());
                                 }));
    for (const auto& button : m_BtnToggleInstalledPanel)
        button->OnClicked.Connect(
            this, [this] { m_InstalledPanel->SetActive(!m_InstalledPanel->Active()); });
    for (const auto& button : m_anySpaceBtn)
        button->OnClicked.Connect(this, [] {
            // There may be no pressed button, and then a click on free space does nothing.
            if (auto* node = AbilityChoiceButton::CurrentPressed())
                node->ChangeButtonState(k_chosenLook, false);
        });
}

void NatureAbilityWindow::EnterImpl() {
    // Once a category has been chosen, its nodes and the working layout are kept for the next
    // visit. Before that, the page starts over with the categories alone.
    if (!m_expandPanel) ResetWindow();
    AbilityChoiceButton::Clear();
    m_detailPanel->UpdateViewData({});
    ShowWhatIsInstalled();
}

void NatureAbilityWindow::LeaveImpl() {
    AbilityChoiceButton::Clear();
    m_InstalledPanel->SetActive(false);
    // Leaving during the slide would otherwise strand the panels halfway: the next visit sees
    // m_expandPanel set and doesn't place them again.
    if (m_expandPanel) FinishExpanding();
    m_detailPanel->UpdateViewData({});
}

void NatureAbilityWindow::ResetWindow() {
    m_nodes.Clear();
    m_installedAbilities->Clear();
    m_generPanel->ResetDefault();
    // Also stops a running slide, which would go on to move the panels away from their resting
    // places.
    SetElementToDefPos();
    // Lets the next choice of a category slide the panels in again.
    m_expandPanel = false;
    m_installedMinPanel->ResetAllTipsAsUninstalled();
    m_installedMinPanel->Object().SetActive(false);
}

// Pairs each moving panel with the markers of its two places, so that resetting, sliding and
// finishing work on the same three panels.
std::array<NatureAbilityWindow::Slide, 3> NatureAbilityWindow::Slides() const {
    return {{{m_detailPanel->Object(), *m_DetailPanelDefPos, *m_DetailPanelExpandPos},
             {m_abilitySelectPanel->Object(), *m_abilitySelectPanelDefPos,
              *m_AbilitySelectPanelExpandPos},
             {m_generPanel->Object(), *m_GenerPanelDefPos, *m_GenerPanelExpandPos}}};
}

void NatureAbilityWindow::SetElementToDefPos() {
    m_sliding.Kill();
    for (const Slide& slide : Slides()) slide.panel.SetLocalPosition(slide.resting.LocalPosition());
}

void NatureAbilityWindow::ExpandPanel() {
    // Set before the slide starts, so that a second choice during it doesn't start another, and
    // LeaveImpl knows that there is one to finish.
    m_expandPanel = true;
    m_generPanel->Expand();
    m_sliding = engine::Tween(this).InRealTime();
    for (const Slide& slide : Slides())
        m_sliding.With(LocalPositionOf(slide.panel), slide.working.LocalPosition(), m_DoMoveTime,
                       engine::Ease::OutQuad);
    m_sliding.Then([this] { FinishExpanding(); });
}

// Reached when the slide ends or when the page is left. It sets the final places itself, so the
// result is the same however far the slide had come, and a repeated call changes nothing more.
void NatureAbilityWindow::FinishExpanding() {
    m_sliding.Kill();
    for (const Slide& slide : Slides()) slide.panel.SetLocalPosition(slide.working.LocalPosition());
    m_installedMinPanel->Object().SetActive(true);
}

void NatureAbilityWindow::SpawnTargetAbility(AbilityCategory category) {
    if (!m_expandPanel) ExpandPanel();
    m_InstalledPanel->SetActive(false); // it lies over the nodes
    m_detailPanel->UpdateViewData({});
    AbilityChoiceButton::Clear();
    m_nodes.Clear();

    const AbilityData& abilities = AbilityData::Instance();
    // Counts only the abilities that match, so the places fill without gaps: if the lookup gives
    // Cool, Heat, Cool, the Cool page uses places 0 and 1. The group needs at least as many places
    // as the category has abilities.
    size_t place = 0;
    for (uint32_t id : abilities.ObtainWayLookup()[AbilityObtainWay::Nature])
        if (abilities.Fixed().At(id)->category == category)
            m_nodes.Add(id, *m_abilityNodePre,
                        m_abilitySelectPanel->PosGroup().at(place++)->Object(), *m_detailPanel);
}

void NatureAbilityWindow::PressInstall() {
    const auto id = m_detailPanel->Id();
    // Without an id in the detail panel nothing is tried, and a refused install leaves the view as
    // it was, without a sound.
    if (id && Player::Current()->AbilityComponent().TryInstall(*id)) ShowTrade();
}

void NatureAbilityWindow::PressUninstall() {
    const auto id = m_detailPanel->Id();
    if (id && Player::Current()->AbilityComponent().TryUninstall(*id)) ShowTrade();
}

// Buying and selling share this, so both play the same sound.
void NatureAbilityWindow::ShowTrade() {
    PlayInterfaceSound(&AudioDatabase::Pay);
    ShowWhatIsInstalled();
}

void NatureAbilityWindow::ShowWhatIsInstalled() {
    // This check has to come before the list is updated, while the pressed button still stands for
    // the ability that was clicked. A node pressed on the board isn't in this list and stays
    // chosen.
    const auto* chosen = AbilityChoiceButton::CurrentPressed();
    if (chosen && m_installedAbilities->Contains(*chosen)) // it is about to show another ability
        AbilityChoiceButton::Clear();
    const std::vector<uint32_t> bought = BoughtAbilities();
    m_installedAbilities->UpdateViewData({bought.begin(), bought.end()});
    m_nodes.Refresh();
    m_detailPanel->RefreshView();
    m_installedMinPanel->UpdateInstalledAbilityTip();
}
