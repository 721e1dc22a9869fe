/*
 * Draws a mecha in three ways: as a row of the shop's list, as a summary with level and
 * experience, and as its talents now and at the highest level. Each view does nothing without an
 * id and reads names, levels and texts afresh from the tables when it is redrawn, so a change
 * there shows only after the next RefreshView. Whether a row counts as unlocked is handed in by
 * the caller as its sold flag.
 */
#include "npc/shops/mecha_views.h"

#include "data/tables/level_enhancement_data.h"
#include "data/tables/mecha_data.h"
#include "engine/fields.h"
#include "engine/templates.h"
#include "equipment/progression/mecha_enhancements.h"
#include "ui/framework/gauge.h"
#include "ui/text/localized_text.h"

#include <algorithm>
#include <ranges>

using ZoDirovu::Data::MechaData;
using ZoDirovu::Data::MechaLevelInfo;

void MechaChoiceButton::Describe(engine::Fields<MechaChoiceButton>& fields) {
    using B = MechaChoiceButton;
    fields.Base<CustomButton>();
    fields.Add<&B::m_name, &B::m_thumbnail, &B::m_lockingImg, &B::m_unlockedImg, &B::m_cost,
               &B::m_selectMark, &B::m_UnlockInforNode, &B::m_announcedMark>();
}

bool MechaChoiceButton::IsOnlyAnnounced(uint32_t mechaId) {
    // The one place that holds a mecha back: 1002 is found and gives true, 1003 isn't and gives
    // false. Taking an id off the list ends its notice in the shop, its mark and its special hint,
    // and lets its free tries count.
    static constexpr uint32_t k_notOpenYet[] = {1002, 1004, 1005, 1006, 1007};
    return std::ranges::count(k_notOpenYet, mechaId);
}

bool MechaChoiceButton::ValidateData(const SaleItem& item) const {
    // RefreshView looks the id up in the table without asking again, so an unknown one has to be
    // turned away here.
    return item.itemId && MechaData::Instance().Fixed().ContainsKey(*item.itemId);
}

void MechaChoiceButton::RefreshView() {
    if (!ItemId()) return;
    const MechaData& mechas = MechaData::Instance();
    const auto& mecha = *mechas.Fixed().At(*ItemId());
    const bool isUnlocked = IsSold();
    m_name->SetText(mechas.Localized().At(*ItemId())->name);
    m_thumbnail->SetPicture((isUnlocked ? mecha.itemIcon : mecha.itemGrayIcon).Get());
    // Being the current mecha isn't enough: one that is still locked gets no mark.
    m_selectMark->SetActive(isUnlocked && *ItemId() == mechas.CurrentMechaId);
    m_UnlockInforNode->SetActive(!isUnlocked);
    m_announcedMark->SetActive(!isUnlocked && IsOnlyAnnounced(*ItemId()));
    m_cost->SetText(std::to_string(mecha.moneyCost));
    ToggleValidState(isUnlocked);
}

// Valid means owned here, so a sold row is the bright one. On the arms dealer's board it is the
// other way round, and a sold piece goes grey.
void MechaChoiceButton::ToggleValidState(bool isValid) {
    m_name->SetColor(isValid ? engine::k_white : k_invalidColor);
    m_lockingImg->SetEnabled(!isValid);
    m_unlockedImg->SetEnabled(isValid);
}

void MechaSummaryPanel::Describe(engine::Fields<MechaSummaryPanel>& fields) {
    using P = MechaSummaryPanel;
    fields.Base<Panel>();
    fields.Add<&P::m_name, &P::m_desc, &P::m_levelInfoRoot, &P::m_levelNum, &P::m_expGuage>();
}

void MechaSummaryPanel::RefreshView() {
    if (!MechaId()) return;
    const uint32_t id = *MechaId();
    const MechaData& mechas = MechaData::Instance();
    m_name->SetText(mechas.Localized().At(id)->name);
    m_desc->SetText(mechas.Localized().At(id)->desc);
    // The origin mecha shows no level; the values below are still set, but under a hidden root.
    m_levelInfoRoot->SetActive(id != MechaData::kOriginMechaId);
    // Levels count from 0, so level 0 is shown as 1.
    m_levelNum->SetText(std::to_string(mechas.GetLevel(id) + 1));
    // The gauge runs from 0 to ExpPerLevel, the same span at every level.
    m_expGuage->UpdateViewData(
        Kelvane::LimitedFloat(mechas.GetExp(id), 0, MechaLevelInfo::ExpPerLevel));
}

void MechaAbilityDataPanel::Describe(engine::Fields<MechaAbilityDataPanel>& fields) {
    using P = MechaAbilityDataPanel;
    fields.Base<Panel>();
    fields.Add<&P::m_currentMechaLvInfoRoot, &P::m_maxMechaLvInfoRoot,
               &P::m_mechaAbilityEntryPrefab, &P::m_talents, &P::m_noTalentHint>();
}

void MechaAbilityDataPanel::RefreshView() {
    if (!MechaId()) return;
    const MechaData& mechas = MechaData::Instance();
    const auto& record = *ZoDirovu::Data::LevelEnhancementData::Instance().Fixed().At(
        mechas.Fixed().At(*MechaId())->levelEnhancementId);
    // Read straight from the prefab; no copy is put into the scene just to get at its texts.
    const auto& enhancement = *record.prefab->Find<MechaLevelEnhancement>();

    // Decides for the whole panel: a mecha without a text even at the highest level has no
    // talents, and the hint takes their place.
    const std::string atTheTop = enhancement.GetDesc(MechaLevelInfo::MaxLevel);
    Fill(m_curLvDescEntry, *m_currentMechaLvInfoRoot,
         enhancement.GetDesc(mechas.GetLevel(*MechaId())));
    Fill(m_maxLvDescEntry, *m_maxMechaLvInfoRoot, atTheTop);
    m_talents->SetActive(!atTheTop.empty());
    m_noTalentHint->SetActive(atTheTop.empty());
    // An announced mecha is said to have its talents still undecided, any other to have none.
    m_noTalentHint->Find<LocalizedText>()->SetEntry(
        MechaChoiceButton::IsOnlyAnnounced(*MechaId()) ? "特长未定" : "没有特长");
}

// Writes one line of the description into each label and reuses the labels of earlier calls. They
// stay children of the root they were made under, so each root needs its own list of entries.
void MechaAbilityDataPanel::Fill(Entries& entries, engine::SceneObject& root,
                                 std::string_view description) {
    size_t used = 0;
    for (const auto line : std::views::split(description, '\n')) {
        if (used == entries.size())
            entries.push_back(Instantiate(*m_mechaAbilityEntryPrefab, &root).Find<engine::Label>());
        entries[used++]->SetText(std::string_view(line.begin(), line.end()));
    }
    // Hides what is left over instead of destroying it: after three lines, a text of two leaves
    // the third label hidden until it is needed again. An empty description has no lines and hides
    // them all.
    for (size_t i = 0; i < entries.size(); i++) entries[i]->Object().SetActive(i < used);
}
