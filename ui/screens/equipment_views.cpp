/*
 * Fills the views of a piece of equipment, from the icon and the quality mark up to the whole
 * card, out of the tables in EquipmentData. A view is given an optional id, and its RefreshView()
 * looks up the rest. EquipmentDetailPanel hands its id down to three panels; the performance panel
 * among them picks the child for the piece's type, and that child fills its rows in ShowRows().
 * Absent and unknown ids are stopped by IsKnown() on the way, because the lookups behind it take
 * the piece for granted.
 */
#include "ui/screens/equipment_views.h"

#include "abilities/gear_skill.h"
#include "actors/player/player.h"
#include "data/definitions/colours.h"
#include "data/tables/equipment_data.h"
#include "data/tables/icon_manager.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/localization/text_values.h"
#include "engine/ui/scroll_view.h"
#include "equipment/body_equipment.h"

using engine::FillText;
using ZoDirovu::ColorDef;
using ZoDirovu::Data::EquipmentData;

static const auto& GearWords() { return EquipmentData::Instance().Vocabulary(); }

// The divisor is a float, so parts of a ton survive: 2500 kilograms give 2.5.
static float InTons(int kilograms) {
    return float(kilograms) / IGearDataView::massDisplayReduceParam;
}

void ShowGearIcon(engine::Image& image, uint32_t id) {
    const bool isWeapon = EquipmentData::GetEquipmentType(id) == ZoDirovu::EquipmentType::Weapon;
    // Angle and scale are set for the other types as well, because an image may have shown a
    // weapon before: a core must bring it back from 30 degrees and 1.15 to 0 and 1.
    const float scale = isWeapon ? 1.15f : 1;
    image.SetPicture(ZoDirovu::Data::IconManager::GetEquipIcon(id));
    image.Object().SetLocalAngle(isWeapon ? 30 : 0);
    image.Object().SetLocalScale({scale, scale, 1});
}

bool IGearDataView::IsKnown(std::optional<uint32_t> id) {
    return id && EquipmentData::ContainsKey(*id);
}

// Compares ids, not single pieces: a spare in the inventory counts as installed if one with the
// same id is. Without a current player the answer is false.
bool IGearDataView::IsOnTheMecha(std::optional<uint32_t> id) {
    const Player* player = Player::Current();
    return id && player &&
           std::ranges::count(player->InstalledEquipments(), *id, &Equipment::EquipmentID);
}

// ---- Small ones

void GearDataPropertyView::Describe(engine::Fields<GearDataPropertyView>& fields) {
    using V = GearDataPropertyView;
    fields.Add<&V::Icon, &V::Name, &V::Value>();
}

// Empties the texts only; the icon and the visibility of the row stay as they are.
void GearDataPropertyView::Clear() {
    Name->SetText("");
    Value->SetText("");
}

void GearDataPropertyView::SetValue(float number) { SetValue(FillText("{0}", {number})); }
void GearDataPropertyView::SetChance(float chance) {
    // Rounds to a tenth of a per cent: 0.1234 becomes 123.4, is rounded to 123 and shown as 12.3%.
    SetValue(FillText("{0}%", {std::round(chance * 1000) / 10}));
}

void QualityMark::Describe(engine::Fields<QualityMark>& fields) {
    fields.Add<&QualityMark::m_frame, &QualityMark::m_pips>();
}

// Hides itself for an absent or unknown piece, so the views that contain a mark can pass on their
// id without checking it.
void QualityMark::RefreshView() {
    ToggleVisible(IsKnown(GearId()));
    if (!IsKnown(GearId())) return;
    const auto quality = EquipmentData::GetQuality(*GearId());
    m_frame->SetColor(ColorDef::GetColorByQuality(quality));
    m_pips->SetColor(ColorDef::GetColorByQuality(quality));
    // The grade's share of the highest one, Titan, which fills the picture. Without the casts to
    // float there would be no fractions for the lower grades.
    m_pips->SetFillAmount(float(quality) / float(ZoDirovu::EquipmentQuality::Titan));
}

void EquipmentDataThumbnail::Describe(engine::Fields<EquipmentDataThumbnail>& fields) {
    using T = EquipmentDataThumbnail;
    fields.Add<&T::m_thumbnail, &T::m_name, &T::m_qualityMark>();
}

void EquipmentDataThumbnail::RefreshView() {
    // Comes before the early return, so that the mark also hears of a piece that is gone and
    // hides.
    m_qualityMark->UpdateViewData(GearId());
    ToggleValidState(IsKnown(GearId()));
    if (!IsKnown(GearId())) return;
    ShowGearIcon(*m_thumbnail, *GearId());
    m_name->SetText(EquipmentData::GetName(*GearId()));
}

// Switches off the picture and the name but not the object itself; what they showed last stays in
// them, unseen, until the next known piece.
void EquipmentDataThumbnail::ToggleValidState(bool isValid) {
    m_thumbnail->SetEnabled(isValid);
    m_name->SetEnabled(isValid);
}

void EquipmentChoiceButton::Describe(engine::Fields<EquipmentChoiceButton>& fields) {
    fields.Base<CustomButton>();
    fields.Add<&EquipmentChoiceButton::m_thumbnail, &EquipmentChoiceButton::m_qualityMark>();
}

std::optional<uint32_t> EquipmentChoiceButton::ChosenId() {
    return CurrentPressed() ? CurrentPressed()->GearId() : std::nullopt;
}

ZoDirovu::EquipmentType EquipmentChoiceButton::EquipmentType() const {
    return GearId() ? EquipmentData::GetEquipmentType(*GearId()) : ZoDirovu::EquipmentType::Null;
}

// Unknown ids are dropped here, which is why the other methods of the button only ask whether
// there is an id and then go straight to the tables.
void EquipmentChoiceButton::UpdateViewData(const std::optional<uint32_t>& id) {
    GearDataView::UpdateViewData(IsKnown(id) ? id : std::nullopt);
}

void EquipmentChoiceButton::RefreshView() {
    m_qualityMark->UpdateViewData(GearId());
    ToggleValidState(GearId().has_value());
    if (GearId()) ShowGearIcon(*m_thumbnail, *GearId());
}

void EquipmentChoiceButton::ToggleValidState(bool isValid) { m_thumbnail->SetEnabled(isValid); }

void EquipmentChoiceButton::OnDeselect() {
    CustomButton::OnDeselect();
    ChangeButtonState(TARGET_STATE::ON_CHOOSEN, false);
}

// ---- The rows of a card

void EquipmentPerformanceEntryPanel::Describe(
    engine::Fields<EquipmentPerformanceEntryPanel>& fields) {
    fields.Base<Panel>();
    // The derived panels name this class in their Base call, so that this row is described for
    // them too.
    fields.Add<&EquipmentPerformanceEntryPanel::m_mass>();
}

// The common frame for every entry: check the id, fill the mass if there is a row for it, then
// leave the rest to the derived class. ShowRows() therefore gets known ids only. For others the
// old texts remain, and hiding them is up to the owner.
void EquipmentPerformanceEntryPanel::RefreshView() {
    if (!IsKnown(GearId())) return;
    if (m_mass)
        m_mass->SetValue(
            FillText("{0}{1}", {InTons(EquipmentData::GetMass(*GearId())), GearWords()["吨"]}));
    ShowRows(*GearId());
}

// Showing sets the scale to 1 on each axis, whatever it was before, so a panel of this kind can't
// keep a scale of its own.
void EquipmentPerformanceEntryPanel::ToggleVisible(bool isVisible) {
    Object().SetActive(isVisible);
    Object().SetLocalScale(isVisible ? engine::Vec3{1, 1, 1} : engine::Vec3{0, 0, 0});
}

void EquipmentSummaryPanel::Describe(engine::Fields<EquipmentSummaryPanel>& fields) {
    using P = EquipmentSummaryPanel;
    fields.Base<EquipmentPerformanceEntryPanel>();
    fields.Add<&P::m_icon, &P::m_qualityMark, &P::m_name, &P::m_type, &P::m_quality, &P::m_desc>();
}

// Reads only what pieces of every type have, so unlike the entries below it needs no particular
// type.
void EquipmentSummaryPanel::ShowRows(uint32_t id) {
    const auto quality = EquipmentData::GetQuality(id);
    ShowGearIcon(*m_icon, id);
    m_qualityMark->UpdateViewData(id);
    m_name->SetText(EquipmentData::GetName(id));
    m_name->SetColor(ColorDef::GetColorByQuality(quality));
    m_type->SetText(GearWords().GetEquipmentTypeString(id));
    m_quality->SetText(GearWords().GetQualityDesc(quality));
    m_quality->SetColor(ColorDef::GetColorByQuality(quality));
    m_desc->SetText(EquipmentData::GetDescript(id));
}

void WeaponPerformanceEntryPanel::Describe(engine::Fields<WeaponPerformanceEntryPanel>& fields) {
    using P = WeaponPerformanceEntryPanel;
    fields.Base<EquipmentPerformanceEntryPanel>();
    fields.Add<&P::m_fireActionType, &P::m_dmg, &P::m_atkSpd, &P::m_critChance, &P::m_heatIncr,
               &P::m_heatTime>();
}

// The id must be a weapon's, since the details are dereferenced unchecked.
// EquipmentPerformancePanel sees to that by choosing the entry by type; the armor, engine and core
// entries rely on it in the same way.
void WeaponPerformanceEntryPanel::ShowRows(uint32_t id) {
    const auto& weapon = *EquipmentData::GetWeaponDetailInfo(id);
    m_fireActionType->SetValue(GearWords().GetFireActionTypeString(weapon.fireActionType));
    m_dmg->SetValue(weapon.dmg);
    m_atkSpd->SetValue(weapon.atkSpd);
    m_critChance->SetChance(weapon.critChance);
    m_heatIncr->SetValue(weapon.heatIncr);
    m_heatTime->SetValue(weapon.heatTime);
}

void ArmorPerformanceEntryPanel::Describe(engine::Fields<ArmorPerformanceEntryPanel>& fields) {
    using P = ArmorPerformanceEntryPanel;
    fields.Base<EquipmentPerformanceEntryPanel>();
    fields.Add<&P::m_avoidDmgRate, &P::m_maxShieldVal, &P::m_maxStructVal>();
}

void ArmorPerformanceEntryPanel::ShowRows(uint32_t id) {
    const auto& armor = *EquipmentData::GetArmorDetailInfo(id);
    m_avoidDmgRate->SetChance(armor.dmgAvoidRate);
    m_maxShieldVal->SetValue(std::to_string(armor.maxShieldValue));
    m_maxStructVal->SetValue(std::to_string(armor.maxStructValue));
}

void EnginePerformanceEntryPanel::Describe(engine::Fields<EnginePerformanceEntryPanel>& fields) {
    using P = EnginePerformanceEntryPanel;
    fields.Base<EquipmentPerformanceEntryPanel>();
    fields.Add<&P::m_carryWeight, &P::m_maxSpeed, &P::m_minSpeed>();
}

void EnginePerformanceEntryPanel::ShowRows(uint32_t id) {
    const auto& legs = *EquipmentData::GetEngineDetailInfo(id);
    // The load is kept in kilograms like the mass: 12000 is shown as 12t.
    m_carryWeight->SetValue(FillText("{0}t", {InTons(legs.carryWeight)}));
    m_maxSpeed->SetValue(legs.maxSpd);
    m_minSpeed->SetValue(legs.minSpd);
}

void CorePerformanceEntryPanel::Describe(engine::Fields<CorePerformanceEntryPanel>& fields) {
    using P = CorePerformanceEntryPanel;
    fields.Base<EquipmentPerformanceEntryPanel>();
    fields.Add<&P::m_elecLimDelta, &P::m_ElecRecover>();
}

void CorePerformanceEntryPanel::ShowRows(uint32_t id) {
    const auto& core = *EquipmentData::GetCoreDetailInfo(id);
    m_elecLimDelta->SetValue(core.elecLimDelta);
    m_ElecRecover->SetValue(core.elecRecover);
}

void EquipmentPerformancePanel::RefreshView() {
    if (!IsKnown(GearId())) return;
    // The types count from 1 in the order of the children, so armor, the second child, has the
    // value 2 and gets index 1. A new type needs its child at the matching place.
    const size_t shown = size_t(EquipmentData::GetEquipmentType(*GearId())) - 1;
    const auto& entries = Object().Children();
    for (size_t i = 0; i < entries.size(); i++)
        entries[i]->Find<IGearDataView>()->ToggleVisible(i == shown);
    // Only the entry on show gets the id. The others would look for details of the wrong type.
    entries[shown]->Find<IGearDataView>()->UpdateViewData(GearId());
}

void EquipmentAbilityDataPanel::Describe(engine::Fields<EquipmentAbilityDataPanel>& fields) {
    using P = EquipmentAbilityDataPanel;
    fields.Base<Panel>();
    fields.Add<&P::m_desc, &P::m_lvUp1, &P::m_lvUp2, &P::m_cost, &P::m_perpoint>();
}

// Null if the piece has no prefab, the prefab has no BodyEquipment, or that has no active ability.
// The id must be in the table.
static const BasicBEActiveAb* ActiveSkillOf(uint32_t gearId) {
    const auto& prefab = EquipmentData::Instance().Fixed().At(gearId)->prefab;
    const auto* part = prefab ? prefab->Find<BodyEquipment>() : nullptr;
    return part ? part->MyActiveAbility() : nullptr;
}

void EquipmentAbilityDataPanel::RefreshView() {
    ToggleValidState(IsKnown(GearId()));
    // All rows are hidden first, so that neither a piece without a skill nor one without an active
    // ability keeps rows of the piece before.
    for (const auto& row : {m_desc, m_lvUp1, m_lvUp2, m_cost, m_perpoint}) row->Hide();
    if (!IsKnown(GearId())) return;
    const uint32_t id = *GearId();
    if (EquipmentData::GetSkillType(id) == ZoDirovu::SkillType::NoSkill) return;

    const auto& words = *EquipmentData::Instance().Localized().At(id);
    const auto show = [](GearDataPropertyView& row, const std::string& text) {
        // A level or description without text takes its row away instead of leaving a blank one.
        row.ToggleVisible(!text.empty());
        row.SetValue(text);
    };
    show(*m_desc, words.abilityDesc);
    m_desc->Name->SetText(GearWords().GetSkillTypeString(id));
    show(*m_lvUp1, words.abilityDescUp1);
    show(*m_lvUp2, words.abilityDescUp2);
    show(*m_perpoint, words.perPointAbUpDesc);
    // The cost comes from the ability on the prefab, not from the texts, and its row stays hidden
    // for a skill that isn't active.
    if (const auto* skill = ActiveSkillOf(id))
        show(*m_cost, FillText("{0}", {skill->ElecFixedCost}));
}

// ---- The card

void EquipmentDetailPanel::Describe(engine::Fields<EquipmentDetailPanel>& fields) {
    using P = EquipmentDetailPanel;
    fields.Base<Panel>();
    fields.Add<&P::m_summrayPanel, &P::m_performancePanel, &P::m_abilityPanel,
               &P::m_installStateText, &P::m_isAnyKeyClose>();
}

// The data goes in before Enter(), so the card never opens on the piece it showed last.
void EquipmentDetailPanel::ShowOrLeave(std::optional<uint32_t> id) {
    if (!id) return Leave();
    UpdateViewData(id);
    Enter();
}

void EquipmentDetailPanel::RefreshView() {
    m_summrayPanel->UpdateViewData(GearId());
    m_performancePanel->UpdateViewData(GearId());
    m_abilityPanel->UpdateViewData(GearId());
    m_installStateText->SetEnabled(IsOnTheMecha(GearId()));
}

void EquipmentDetailPanel::EnterImpl() {
    // Remembered for OnFrame(), which must ignore the touch that opened the card.
    m_enteredAt = engine::RealNow();
    if (auto* text = Object().FindBelow<engine::ScrollView>()) text->ScrollToTop();
}

void EquipmentDetailPanel::OnFrame() {
    // The opening touch may still be in its Began phase in this same frame and would close the
    // card at once. The comparison relies on RealNow() keeping one value throughout a frame.
    if (!m_isAnyKeyClose || engine::RealNow() == m_enteredAt) return;
    const auto touches = engine::World::Current().Get<engine::Input>().Touches();
    // Only a touch that begins now counts; a finger held down or dragged to scroll doesn't close
    // the card.
    if (std::ranges::count(touches, engine::TouchPhase::Began, &engine::Touch::phase)) Leave();
}
