/*
 * Draws a handful of abilities, lets the player install one of them, and shows those already
 * installed. On entering, the choice window passes the unused ids through the dropping rule, fills
 * its cards with the result and waits for a card to be chosen where a choice is possible. The
 * cards share one static choice, which confirming reads and leaving clears. A number given to
 * SpecialEnter lasts until LeaveImpl restores the content's own. The second window sets the
 * installed ids on fixed places, where a click fills its detail panel.
 */
#include "ui/screens/acquired_ability_windows.h"

#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "data/tables/ability_data.h"
#include "data/tables/mecha_data.h"
#include "engine/fields.h"
#include "foundation/collections/sequences.h"
#include "foundation/values/global_values.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/decorations.h"
#include "ui/widgets/interface_sound.h"

using ZoDirovu::AbilityCategory;
using ZoDirovu::AbilityObtainWay;
using ZoDirovu::Data::AbilityData;

// ---- The draw

AbilityCategory
MechaEffectedAcquiredDroppingRule::LookupMechaAssociatedSkillCategory(uint32_t mechaId) {
    using enum AbilityCategory;
    static constexpr std::pair<uint32_t, AbilityCategory> k_specialties[] = {
        {1006, Cool}, {1007, Heat}, {1008, Electric}};
    for (const auto& [mecha, category] : k_specialties)
        if (mecha == mechaId) return category;
    // A mecha outside the table has no specialty, which turns GetAllowDropped into a plain random
    // draw.
    return Unknow;
}

std::vector<uint32_t>
MechaEffectedAcquiredDroppingRule::GetAllowDropped(std::span<const uint32_t> source) {
    using Kelvane::EnumerableExtensions::PickRandom;
    // The rule needs a limit: value() throws if SetLimitedDroppingNum has taken it away.
    const int count = m_num.value();
    const AbilityCategory specialty =
        LookupMechaAssociatedSkillCategory(ZoDirovu::Data::MechaData::Instance().CurrentMechaId);
    std::vector<uint32_t> rest(source.begin(), source.end());
    if (specialty == AbilityCategory::Unknow) return PickRandom(rest, count);

    std::vector<uint32_t> suitable = rest;
    std::erase_if(suitable, [&](uint32_t id) {
        return AbilityData::Instance().Fixed().At(id)->category != specialty;
    });
    const float rate =
        Kelvane::GlobalFloat::Instance()[GlobalFloatName::AcquireAbilityExtraDropRate].Value();
    // The cast cuts off the fraction. With a rate of 0.5 and a count of 3, 1.5 becomes 1: one
    // ability is drawn from the suitable ones and the other two from the rest.
    const int share = int(rate * float(count));
    std::vector<uint32_t> drawn = PickRandom(suitable, share);
    // What has been drawn leaves the pool, or the second draw could offer it twice. Suitable
    // abilities that weren't drawn stay in, so more than the share may suit the mecha.
    for (uint32_t id : drawn) std::erase(rest, id);
    for (uint32_t id : PickRandom(rest, count - share)) drawn.push_back(id);
    return drawn;
}

// An empty source is refused, and so is one with a single id that is not in the table or is
// obtained in another way.
bool MechaEffectedAcquiredDroppingRule::ValidSource(std::span<const uint32_t> source) const {
    return !source.empty() && std::ranges::all_of(source, [](uint32_t id) {
        const auto* ability = AbilityData::Instance().Fixed().TryGetValue(id);
        return ability && (*ability)->obtainWay == AbilityObtainWay::Acquire;
    });
}

// ---- The offer

void AcquiredAbilityChoiceButton::Describe(engine::Fields<AcquiredAbilityChoiceButton>& fields) {
    using B = AcquiredAbilityChoiceButton;
    fields.Base<CustomButton>();
    fields.Add<&B::m_icon, &B::m_labName, &B::m_labDescript, &B::m_BtnShowEntry>();
}

void AcquiredAbilityChoiceButton::InitEntryBtn(std::function<void(uint32_t)> action,
                                               bool toggleBtn) {
    // Cards are used again for later offers. A listener left over would ask for the same id twice
    // in one click, and ShowAbilityEntry would open the keywords and shut them at once.
    m_BtnShowEntry->OnClicked.Clear();
    // The id is read at the click, so it is that of the ability the card shows by then.
    m_BtnShowEntry->OnClicked.Connect(this, [this, action] { action(Id().value()); });
    m_BtnShowEntry->Object().SetActive(toggleBtn);
}

void AcquiredAbilityChoiceButton::RefreshView() {
    m_icon->SetPicture(Fixed().icon.Get());
    m_labName->SetText(Words().name);
    m_labDescript->SetText(Words().GetDescriptionWithCd());
}

// Looks the keywords up by id because Words is protected and the window can't call it on a card.
// The result refers into the table and is not a copy.
static const auto& KeywordsOf(uint32_t abilityId) {
    return AbilityData::Instance().Localized().At(abilityId)->entries;
}

void AcquiredAbilityChoiceWindow::Describe(engine::Fields<AcquiredAbilityChoiceWindow>& fields) {
    using W = AcquiredAbilityChoiceWindow;
    fields.Base<Window>();
    fields.Add<&W::m_acquiredAbilityRequestThisTime, &W::m_accquiredAbilityChoiceBtnPre,
               &W::m_abilityBtnParent, &W::m_EntryNodePre, &W::m_EntryParent, &W::m_btnConfirm,
               &W::m_adRefreshBtn, &W::m_sideImg, &W::m_hint>();
}

void AcquiredAbilityChoiceWindow::OnCreate() {
    Window::OnCreate();
    // Keeps the number set in content, since SpecialEnter overwrites the field and LeaveImpl needs
    // the original to put back.
    m_OriAcquiredAbilityRequestNumThisTime = m_acquiredAbilityRequestThisTime;
    m_btnConfirm->OnClicked.Connect(this, &AcquiredAbilityChoiceWindow::OnClickConfirmInstall);
    m_entryBoxs.emplace(*m_EntryParent, *m_EntryNodePre, true);
    m_spawnedAccquiredAbilityChoiceBtn.emplace(
        *m_abilityBtnParent, *m_accquiredAbilityChoiceBtnPre, true, 0,
        OnEachClick<AcquiredAbilityChoiceButton>(
            [this](auto& card) { OnSelectOneAbilityBtn(*card.Id()); }));
}

void AcquiredAbilityChoiceWindow::SpecialEnter(int requestNum) {
    ToggleDecorations(false, m_sideImg);
    // Must be set before Enter, as EnterImpl draws with it. If content says 3 and 5 is passed,
    // this offer asks for 5 and the next plain one for 3 again.
    m_acquiredAbilityRequestThisTime = requestNum;
    Enter();
}

void AcquiredAbilityChoiceWindow::EnterImpl() {
    ToggleDecorations(false, m_adRefreshBtn);
    const bool isFull = Player::Current()
                            ->AbilityComponent()
                            .Installer(AbilityObtainWay::Acquire)
                            .RemainingSlotNum() == 0;
    m_hint->SetEntry(isFull ? "能力槽已满" : "能力说明");
    // Only abilities that the player doesn't have go into the draw, so the offer may be empty.
    const std::vector<uint32_t> offer =
        MechaEffectedAcquiredDroppingRule(m_acquiredAbilityRequestThisTime)
            .GetAllowDropped(
                Player::Current()->AbilityComponent().GetUnusedIds(AbilityObtainWay::Acquire));
    AbilityList& cards = *m_spawnedAccquiredAbilityChoiceBtn;
    // The cards have to be filled before the loop: it takes cards[i] to be the one that shows
    // offer[i].
    cards.UpdateViewData({offer.begin(), offer.end()});
    for (size_t i = 0; i < offer.size(); i++)
        static_cast<AcquiredAbilityChoiceButton&>(cards[i]).InitEntryBtn(
            [this](uint32_t id) { ShowAbilityEntry(id); }, !KeywordsOf(offer[i]).empty());
    // Normally locked until a card is chosen. With nothing to offer or no slot free it is open
    // from the start, because confirming is the only way to leave.
    m_btnConfirm->SetInteractable(offer.empty() || isFull);
}

void AcquiredAbilityChoiceWindow::LeaveImpl() {
    // The choice is static and outlives the cards, so it is dropped before they are cleared.
    AcquiredAbilityChoiceButton::Clear();
    m_spawnedAccquiredAbilityChoiceBtn->Clear();
    m_entryBoxs->Clear();
    ToggleDecorations(true, m_sideImg);
    m_acquiredAbilityRequestThisTime = m_OriAcquiredAbilityRequestNumThisTime;
}

void AcquiredAbilityChoiceWindow::ShowAbilityEntry(uint32_t id) {
    m_entryBoxs->Clear();
    // The exchange stores the new id and yields the one before. Asking for 7 and then 9 shows the
    // keywords of 9; asking for 9 again finds 9 stored, forgets it and leaves the box empty.
    if (std::exchange(m_LastEntryAbilityID, id) == id)
        m_LastEntryAbilityID.reset();
    else
        m_entryBoxs->UpdateViewData(KeywordsOf(id));
}

void AcquiredAbilityChoiceWindow::OnSelectOneAbilityBtn(uint32_t id) {
    m_btnConfirm->SetInteractable(true);
    // Keywords that are open follow the choice to another card; while none are open, choosing a
    // card opens none.
    if (m_entryBoxs->Count() > 0) ShowAbilityEntry(id);
}

// A refusal tells why, and ends the offer all the same.
void AcquiredAbilityChoiceWindow::OnClickConfirmInstall() {
    // No card need be pressed, since an empty offer or full slots unlock the button early. The
    // window then just closes.
    const auto* card = AcquiredAbilityChoiceButton::CurrentPressed();
    if (card && Player::Current()->AbilityComponent().TryInstall(*card->Id()))
        PlayInterfaceSound(&AudioDatabase::ActiveStyle);
    Leave();
}

// ---- What was found

void AcquiredAbilityWindow::Describe(engine::Fields<AcquiredAbilityWindow>& fields) {
    using W = AcquiredAbilityWindow;
    fields.Base<Window>();
    fields
        .Add<&W::m_detailPanel, &W::m_installedAccquiredAbilityPos, &W::m_installeAbilityBtnPre>();
}

void AcquiredAbilityWindow::EnterImpl() {
    // Abilities fill the places in the order they are listed. There must be a place for each, as
    // at() throws beyond the last.
    size_t place = 0;
    for (uint32_t id :
         Player::Current()->AbilityComponent().GetInstalledIds(AbilityObtainWay::Acquire))
        m_installed.Add(id, *m_installeAbilityBtnPre, *m_installedAccquiredAbilityPos.at(place++),
                        *m_detailPanel);
    m_detailPanel->UpdateViewData({});
}

void AcquiredAbilityWindow::ResetWindow() {
    // EnterImpl adds buttons without clearing old ones, so each leave has to empty the board or
    // the next visit would double them.
    m_installed.Clear();
    m_detailPanel->UpdateViewData({});
}
