/*
 * Runs three panels around the mecha's equipment: the stored pieces of one type, the slots, and a
 * moving preview. The list and the slots both use EquipmentChoiceButton, whose one static choice
 * they share, so a click in either replaces the choice made in the other. Each panel's
 * HandleOnClickedChoiceButton then sets the install, uninstall and dismantling buttons, the
 * details and the load gauge to fit its side. Installing and dismantling read the choice, clear it
 * and have the list rebuilt. The preview ignores the choice: it gets the armor and engine as data
 * and polls the weapon in hand.
 */
#include "ui/screens/equipment_panels.h"

#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "data/tables/icon_manager.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "equipment/weapon/basic_weapon.h"
#include "foundation/flow/async_util.h"
#include "ui/framework/confirm_choice_panel.h"
#include "ui/hud/status_widgets.h"
#include "ui/manager/ui_manager.h"
#include "ui/screens/modifier_window.h"
#include "ui/screens/trade_button.h"
#include "ui/widgets/interface_sound.h"

using ZoDirovu::EquipmentType;
using ZoDirovu::Data::EquipmentData;
using ZoDirovu::Data::IconManager;

static std::optional<uint32_t> InstalledIn(EquipmentInstallSlot slot) {
    const Equipment* part = Player::Current()->GetInstalledEqupment(slot);
    return part ? std::optional(part->EquipmentID()) : std::nullopt;
}

// False for an empty id, so callers can pass the choice as it is; no choice is then treated like a
// part that is not a weapon.
static bool IsWeapon(std::optional<uint32_t> id) {
    return id && EquipmentData::GetEquipmentType(*id) == EquipmentType::Weapon;
}

// The mecha is never without one.
static bool IsArmorOrEngine(uint32_t id) {
    const EquipmentType type = EquipmentData::GetEquipmentType(id);
    return type == EquipmentType::Armor || type == EquipmentType::Engine;
}

static WeightGaugeWidget& LoadGauge() { return Kelvane::Widget::Get<WeightGaugeWidget>(); }

// Without an id the button is locked, yet still gets a price, that of the Null quality, in place
// of the last piece's.
static void OfferToDismantle(TradeButton& button, std::optional<uint32_t> id) {
    button.SetInteractable(id.has_value());
    button.UpdateViewData(EquipmentModifierWindow::GetDisassemblyEquipmentRecycle(
        id ? EquipmentData::GetQuality(*id) : ZoDirovu::EquipmentQuality::Null));
}

// ---- The inventory

void EquipmentChoicePanel::Describe(engine::Fields<EquipmentChoicePanel>& fields) {
    using P = EquipmentChoicePanel;
    fields.Base<Panel>();
    fields.Add<&P::m_leftDetailPanel, &P::m_rightDetailPanel, &P::m_choiceButtonPrefab,
               &P::m_scrollRect, &P::m_equipmentFilterGroup, &P::m_filters, &P::m_installBtn,
               &P::m_unistallBtn, &P::m_disassemblyBtn>();
}

void EquipmentChoicePanel::OnCreate() {
    Panel::OnCreate();
    for (size_t i = 0; i < m_filters.size(); i++)
        m_filters[i]->OnValueChanged.Connect(this, [this, i](bool isOn) {
            // The filter that goes off reports a change as well; only the one that goes on may
            // list its pieces.
            if (!isOn) return;
            CommonFuncOnClickInstalledGearBox();
            // Filters start at 0 and the types they stand for at 1: the filter with i = 2 lists
            // EquipmentType(3). OpenOn takes the 1 off again.
            RefreshEquipmentChoiceButtons(EquipmentType(i + 1));
        });
    m_installBtn->OnClicked.Connect(this, &EquipmentChoicePanel::HandleOnClickedInstallButton);
    m_disassemblyBtn->OnClicked.Connect(this, &EquipmentChoicePanel::HandleOnClickedDisassemblyBtn);
    m_unistallBtn->OnClicked.Connect(this, [this] { // once the slots have taken it off
        // Relisting within the click could still find the part on the mecha and leave it out of
        // the list.
        Kelvane::AsyncUtil::InvokeNextFrame([this] { Relist(); }, this);
    });
    // The slot question is a panel of its own, so it has to be closed by hand when a window around
    // this one goes.
    Kelvane::Window::OnLeaveAnyParentWindow.Connect(this, [this](Kelvane::Window&) {
        if (m_slotChoicePanel) m_slotChoicePanel->Leave();
    });
    m_choiceBtns.emplace(
        m_scrollRect->Content().Object(), *m_choiceButtonPrefab, true, k_defaultChoiceButtonNum,
        OnEachClick<EquipmentChoiceButton>([this](auto&) { HandleOnClickedChoiceButton(); }));
}

void EquipmentChoicePanel::EnterImpl() {
    static constexpr float k_wideScreen = 2.1203704f;
    const engine::Vec2 screen = engine::ScreenSize();
    // A screen of 2400 by 1080 has a ratio of 2.22 and gets 4 columns; 1920 by 1080 has 1.78 and
    // gets 3.
    m_scrollRect->Content().Object().Find<engine::GridLayout>()->SetColumns(
        screen.x / screen.y > k_wideScreen ? 4 : 3);
    Unchoose();
    // The listing is left to the filter's own handler, so the active filter and the list can't
    // disagree.
    m_equipmentFilterGroup->Active()->TurnOn();
}

// The type must have a filter: there is no check, and a value of 0 would wrap around to a huge
// index.
void EquipmentChoicePanel::OpenOn(EquipmentType type) { m_filters[size_t(type) - 1]->TurnOn(); }

void EquipmentChoicePanel::RefreshEquipmentChoiceButtons(EquipmentType type) {
    m_currentShowingType = type;
    if (!Player::Current()) return;
    const auto* chosen = EquipmentChoiceButton::CurrentPressed();
    // A pressed slot button is not in this list, so a choice made in the slots survives the change
    // of filter.
    if (chosen && m_choiceBtns->Contains(*chosen)) Unchoose(); // it is about to show another piece

    std::vector<uint32_t> stored;
    // The table is asked for the id before its type is looked up, so unknown ids are skipped.
    // Pieces on the mecha are left out, since the slots show those.
    for (uint32_t id : Player::Current()->InventoryEquipmentIds())
        if (EquipmentData::ContainsKey(id) && EquipmentData::GetEquipmentType(id) == type &&
            !IGearDataView::IsOnTheMecha(id))
            stored.push_back(id);
    List(stored);
}

void EquipmentChoicePanel::List(const std::vector<uint32_t>& ids) {
    m_choiceBtns->UpdateViewData({ids.begin(), ids.end()});
    m_scrollRect->ScrollToTop();
}

// Runs the click handler without a click, so that the buttons, gauge and details fall back to
// their state for no choice.
void EquipmentChoicePanel::Unchoose() {
    EquipmentChoiceButton::Clear();
    HandleOnClickedChoiceButton();
}

// Locks dismantling whenever a filter goes on. A slot click sets this off through TurnOn and must
// offer its own piece afterwards.
void EquipmentChoicePanel::CommonFuncOnClickInstalledGearBox() {
    OfferToDismantle(*m_disassemblyBtn, {});
}

void EquipmentChoicePanel::HandleOnClickedChoiceButton() {
    const auto chosen = EquipmentChoiceButton::ChosenId();
    // The mirror image of CurrentEquipmentPanel's handler: a stored piece can be installed but not
    // taken off.
    m_unistallBtn->Object().SetActive(false);
    m_installBtn->Object().SetActive(true);
    m_installBtn->SetInteractable(chosen.has_value());
    OfferToDismantle(*m_disassemblyBtn, chosen);

    // Closed first, so that no preview of an earlier piece is left when nothing is chosen.
    LoadGauge().ClosePayloadChanger();
    if (chosen) PreviewLoadWith(*chosen);
    m_rightDetailPanel->ShowOrLeave(chosen);
    if (IsWeapon(chosen)) return; // which of the two to compare it with, the player says
    // The left side shows what the chosen piece would replace. With an empty slot or no choice
    // there is nothing to compare, and the panel gets no id.
    m_leftDetailPanel->ShowOrLeave(chosen ? InstalledIn(Player::ConvertEquipmentTypeToInstallSlot(
                                                EquipmentData::GetEquipmentType(*chosen)))
                                          : std::nullopt);
}

// A weapon takes the place of the one that it is compared with, or of the first.
void EquipmentChoicePanel::PreviewLoadWith(uint32_t id) {
    Player& mecha = *Player::Current();
    const auto second = InstalledIn(EquipmentInstallSlot::Weapon02);
    // The second slot counts only if the left panel is open on its weapon. Say the slots hold 11
    // and 12 and 20 is chosen: with 12 on the left, 20 is weighed in place of 12; with 11 there,
    // or the panel closed, in place of 11.
    const bool isForSecond =
        second && m_leftDetailPanel->Object().Active() && m_leftDetailPanel->GearId() == second;
    const Player::MassEstimate with = !IsWeapon(id) ? mecha.EstimateMass({}, {}, {id})
                                      : isForSecond ? mecha.EstimateMass({}, id, {})
                                                    : mecha.EstimateMass(id, {}, {});
    LoadGauge().MovePlayloadChanger(float(with.mass), float(with.carryWeight));
}

void EquipmentChoicePanel::HandleOnClickedInstallButton() {
    const auto chosen = EquipmentChoiceButton::ChosenId();
    if (!chosen) return;
    // The id was copied above because this clears the choice it came from.
    Unchoose();
    // Nothing is installed yet for a weapon: the answer to the slot question does that, and the
    // relisting waits for it too.
    if (IsWeapon(chosen)) return AskForWeaponSlot(*chosen);
    Player::Current()->InstallNonWeaponEquipment({*chosen});
    PlayInterfaceSound(&AudioDatabase::InstallTechUp);
    Relist();
}

void EquipmentChoicePanel::AskForWeaponSlot(uint32_t id) {
    // Makes the action for one answer. The ids are captured by value, as the action runs long
    // after this method has returned. The empty id stands for the slot that wasn't picked.
    const auto into = [](std::optional<uint32_t> first, std::optional<uint32_t> second) {
        return [=] {
            Player::Current()->InstallWeapon(first, second);
            PlayInterfaceSound(&AudioDatabase::InstallTechUp);
        };
    };
    const auto afterwards = [this] {
        // Forgets the panel once it is done, so the handler for leaving windows doesn't call Leave
        // on it again.
        m_slotChoicePanel = nullptr;
        Relist();
    };
    m_slotChoicePanel = &UIManager::Instance()->OpenCommonConfirmPanel(
        "请选择安装的武器槽位", into(id, {}), "一号位", into({}, id), "二号位", afterwards, false);
    // An empty slot gives no icon.
    const auto iconOf = [](EquipmentInstallSlot slot) {
        const auto installed = InstalledIn(slot);
        return installed ? IconManager::GetEquipIcon(installed) : nullptr;
    };
    m_slotChoicePanel->Object().Find<Kelvane::ConfirmChoicePanel>()->Illustrate(
        iconOf(EquipmentInstallSlot::Weapon01), iconOf(EquipmentInstallSlot::Weapon02));
}

void EquipmentChoicePanel::HandleOnClickedDisassemblyBtn() {
    const auto chosen = EquipmentChoiceButton::ChosenId();
    if (!chosen) return;
    // Armor and engines are refused only while they are on the mecha; spare ones in the list may
    // go.
    if (IsArmorOrEngine(*chosen) && IGearDataView::IsOnTheMecha(*chosen))
        return UIManager::Instance()->ShowToast("命令无效：不可直接分解机体上的引擎或躯体");
    // Holds for stored initial pieces too, wherever the choice was made.
    if (EquipmentData::IsInitialEquipment(*chosen))
        return UIManager::Instance()->ShowToast("命令中断：不可分解充满回忆的初始武器");

    Player::Current()->DestoryEquipment(*chosen);
    // Quality is looked up by id in the table, not on the piece, so it can still be read after the
    // piece is destroyed.
    CurrencyManager::AddCurrency(EquipmentModifierWindow::GetDisassemblyEquipmentRecycle(
        EquipmentData::GetQuality(*chosen)));
    PlayInterfaceSound(&AudioDatabase::Pay);
    // Comes before the relisting, so that no button stays pressed for a piece that no longer
    // exists.
    Unchoose();
    Relist();
}

// ---- The slots

void CurrentEquipmentPanel::Describe(engine::Fields<CurrentEquipmentPanel>& fields) {
    using P = CurrentEquipmentPanel;
    fields.Base<Panel>();
    fields.Add<&P::m_currentEquipmentBtns, &P::m_currentEquipmentBtnToFilterBtn, &P::m_leftPanel,
               &P::m_rightPanel, &P::m_installButton, &P::m_uninstallBtn, &P::m_disassemblyBtn>();
}

void CurrentEquipmentPanel::OnCreate() {
    Panel::OnCreate();
    m_uninstallBtn->OnClicked.Connect(this, &CurrentEquipmentPanel::HandleOnClickedUninstalledBtn);
    for (size_t slot = 0; slot < m_currentEquipmentBtns.size(); slot++)
        m_currentEquipmentBtns[slot]->OnClicked.Connect(this, [this, slot] {
            m_currentEquipmentBtnToFilterBtn.at(slot)->TurnOn(); // first: it locks the dismantling
            HandleOnClickedChoiceButton();
        });
}

void CurrentEquipmentPanel::ShowInstalled() {
    if (!Player::Current()) return;
    for (size_t slot = 0; slot < m_currentEquipmentBtns.size(); slot++) {
        EquipmentChoiceButton& button = *m_currentEquipmentBtns[slot];
        // The index is cast to the slot, so the buttons in content must be in the order of
        // EquipmentInstallSlot. The filters paired with them follow the same index.
        const auto installed = InstalledIn(EquipmentInstallSlot(slot));
        // Slots that haven't changed are skipped, which spares the details a needless redraw.
        if (button.GearId() == installed) continue;
        button.UpdateViewData(installed);
        // If the pressed slot now holds another part or none, the details and buttons still
        // describe the old one and must be set again.
        if (&button == EquipmentChoiceButton::CurrentPressed()) HandleOnClickedChoiceButton();
    }
}

void CurrentEquipmentPanel::HandleOnClickedChoiceButton() {
    const auto chosen = EquipmentChoiceButton::ChosenId();
    m_installButton->Object().SetActive(false);
    m_uninstallBtn->Object().SetActive(true);
    // A weapon can be replaced from the list but not simply taken off.
    m_uninstallBtn->SetInteractable(!IsWeapon(chosen));
    OfferToDismantle(*m_disassemblyBtn, chosen);
    LoadGauge().ClosePayloadChanger(); // it is in the load already
    // A weapon goes to the left and any other part to the right; the side not used gets an empty
    // id, so an earlier part doesn't stay on show.
    m_leftPanel->ShowOrLeave(IsWeapon(chosen) ? chosen : std::nullopt);
    m_rightPanel->ShowOrLeave(IsWeapon(chosen) ? std::nullopt : chosen);
}

void CurrentEquipmentPanel::HandleOnClickedUninstalledBtn() {
    const auto chosen = EquipmentChoiceButton::ChosenId();
    if (!chosen) return;
    // The button stays usable for these parts, so that the player gets the message instead of a
    // dead button.
    if (IsArmorOrEngine(*chosen))
        UIManager::Instance()->ShowToast("命令无效：该部件拆卸将导致不可预测的结果");
    else
        Player::Current()->UninstallEquipment({chosen});
}

// ---- The preview

void EquipmentPreviewPanel::Describe(engine::Fields<EquipmentPreviewPanel>& fields) {
    using P = EquipmentPreviewPanel;
    fields.Base<Panel>();
    fields.Add<&P::m_armorAnimatorComp, &P::m_engineAnimatorComp, &P::m_weapon>();
}

void EquipmentPreviewPanel::RefreshView() {
    UpdateAnimator(*m_armorAnimatorComp, ViewData().armor);
    UpdateAnimator(*m_engineAnimatorComp, ViewData().engine);
}

void EquipmentPreviewPanel::UpdateAnimator(engine::Animator& animator,
                                           const MechaPreview::Part& part) {
    // A part without a controller leaves the animation and picture as they were.
    if (!part.animCtrl) return;
    animator.SetController(part.animCtrl.Get());
    animator.Play(animator.State().name);
    // Advancing by zero applies the new controller at once without moving time on, so the picture
    // set below has the last word. An inactive animator is left out.
    if (animator.ActiveAndEnabled()) animator.Advance(0);
    // Only now: the last part's clip has put back the picture that it once found.
    animator.Object().Find<engine::Image>()->SetPicture(part.picture.Get());
}

// An image knows nothing of its picture's size and origin.
static void ShowAsDrawn(engine::Image& image) {
    if (!image.Picture()) return;
    const engine::Rect frame = image.Picture()->Frame();
    image.Place().SetSize(frame.Size() / engine::Picture::k_pixelsPerUnit);
    // The pivot is the origin's place as a fraction of the frame. A frame from (-20, -10) with a
    // size of 80 by 40 gives 20/80 and 10/40, so (0.25, 0.25). Both sides must be above zero.
    image.Place().SetPivot({-frame.min.x / frame.Size().x, -frame.min.y / frame.Size().y});
}

// Clips change the pictures, and whoever has installed another weapon tells nobody here.
void EquipmentPreviewPanel::OnLateFrame() {
    // Size and pivot are set again each frame, because every picture that a clip puts in may have
    // a frame of its own.
    for (const auto& animator : {m_armorAnimatorComp, m_engineAnimatorComp})
        ShowAsDrawn(*animator->Object().Find<engine::Image>());
    // The weapon image is optional, and without a player there is no weapon to ask for.
    if (!m_weapon || !Player::Current()) return;

    const BasicWeapon* inHand = Player::Current()->CurrentWeapon();
    // With empty hands the image is hidden and keeps its last picture, which does no harm to the
    // sizing below.
    m_weapon->Object().SetActive(inHand);
    if (inHand) m_weapon->SetPicture(IconManager::GetEquipIcon(inHand->EquipmentID()));
    ShowAsDrawn(*m_weapon);
}
