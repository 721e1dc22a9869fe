/*
 * Makes enhancements follow the level of the mecha. On OnEnteredDungeon, AdjustEffectByLevel works
 * out values for the present level and writes them into the copies that LevelEnhancement has
 * handed out and into their templates. Some classes also put modifiers on global values, whose
 * functions read the level when they run, and one reserves a weapon with EquipmentDelivery. Each
 * override of Apply or Unapply calls its base before it adds or removes its own part. The numbers
 * in the GetDesc methods are written out apart from the fields that set the effects, so a change
 * to one side needs a matching change to the other.
 */
#include "equipment/progression/mecha_enhancements.h"

#include "abilities/buffs/property_buff.h"
#include "abilities/conditions/player_conditions.h"
#include "abilities/passives/variants.h"
#include "actions/buffs/add_buff.h"
#include "actions/buffs/buff_enemies.h"
#include "actions/combat/health_actions.h"
#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "data/tables/ability_data.h"
#include "data/tables/equipment_data.h"
#include "data/tables/mecha_data.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "equipment/progression/equipment_delivery.h"
#include "foundation/collections/sequences.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/loot/loot_manager.h"
#include "ui/screens/nature_ability_window.h"

using ZoDirovu::Data::MechaData;

static int PresentLevel() { return MechaData::Instance().CurrentLevel(); }
// Only the highest level itself counts. It mostly has values of its own in place of the per-level
// formulas.
static bool IsTop(int level) { return level == ZoDirovu::Data::MechaLevelInfo::MaxLevel; }

static void ChangeValueOf(Buff* buff, float value) {
    // No buff, or one that isn't a PropertyBuff, is passed over, so callers needn't test what they
    // have found.
    if (auto* stat = buff ? buff->As<PropertyBuff>() : nullptr) stat->ChangeEffectValue(value);
}

// For what the action does from now on, and for the buffs that it holds.
static void ChangeValueOf(BasicAbAction& action, float value) {
    // An action of none of these three kinds stays as it is, without a log entry.
    if (auto* heal = action.As<AbActGetHealed>()) heal->ConvertToHealRate = value;
    if (auto* own = action.As<AbActAddTimelessBuff>()) {
        // The action's own value serves the buffs it has yet to place; the one it has placed must
        // be changed separately, if there is one.
        own->BuffEffectValue = value;
        ChangeValueOf(own->SpawnedBuffThisTime.Get(), value);
    }
    if (auto* room = action.As<AbActAddTimelessBuffRoomEnemy>()) {
        room->SetPropertyEffectRate(value);
        for (Buff& buff : room->SpawnedBuffs()) ChangeValueOf(&buff, value);
    }
}

// ---- What all share

void MechaLevelEnhancement::Describe(engine::Fields<MechaLevelEnhancement>& fields) {
    using E = MechaLevelEnhancement;
    fields.Base<LevelEnhancement>();
    fields.Add<&E::m_mechaId, &E::m_propertyBuffAdjusters>();
}

void MechaLevelEnhancement::PropertyValueAdjuster::Describe(
    engine::Fields<PropertyValueAdjuster>& fields) {
    using A = PropertyValueAdjuster;
    fields.Add<&A::m_buff, &A::m_baseValue, &A::m_perLevelDelta, &A::m_levelToValue>();
}

void MechaLevelEnhancement::Apply() {
    LevelEnhancement::Apply();
    // LevelEnhancement makes the player's copies on OnEnterDungeon; the values are set on
    // OnEnteredDungeon, when there are copies to change. This one connection also serves the
    // subclasses that override AdjustEffectByLevel.
    KeepWhileApplied(MainLevelScene::OnEnteredDungeon.Connect([this] { AdjustEffectByLevel(); }));
}

void MechaLevelEnhancement::AdjustEffectByLevel() {
    for (const auto& adjuster : m_propertyBuffAdjusters) Adjust(adjuster, PresentLevel());
}

void MechaLevelEnhancement::Adjust(const PropertyValueAdjuster& adjuster, int level) {
    const std::vector<Buff*> buffs = GetBuffInstnaces(*adjuster.m_buff);
    // An adjuster whose buff has no living copy is skipped, and its template keeps its value.
    if (buffs.empty())
        return engine::LogInfo("{} try to adjust property buff where no spawned buff was found.",
                               Object().Name());
    // A value listed for the level wins over the formula. With base 10, delta 2 and an entry of 30
    // for level 5, level 4 gives 10 + 2 * 4 = 18 and level 5 gives 30.
    const float value = adjuster.m_levelToValue.contains(level)
                            ? adjuster.m_levelToValue.at(level)
                            : adjuster.m_baseValue + adjuster.m_perLevelDelta * float(level);
    // The template changes along with its copies, so that those made of it later start with the
    // same value.
    adjuster.m_buff->EffectValue = value;
    for (Buff* buff : buffs) ChangeValueOf(buff, value);
}

std::string MechaLevelEnhancement::Words(std::initializer_list<engine::TextValue> values) const {
    // The text is looked up by the id of the enhancement, not by that of the mecha.
    return FillText(ZoDirovu::Data::LevelEnhancementData::Instance().Localized().At(Id())->desc,
                    values);
}

std::vector<BasicPassiveAbility*>
MechaLevelEnhancement::WithInstances(BasicPassiveAbility& pabPre) const {
    std::vector<BasicPassiveAbility*> all = GetAbilityInstances(pabPre);
    // With the template in the list, copies made later carry the new values as well, and the list
    // is never empty, even before the first copy.
    all.push_back(&pabPre);
    return all;
}

// ---- Hercules

std::string HerculesLevelEnhancement::GetDesc(int level) const {
    // Level 4 gives 162.
    return Words({3 * level + 150, IsTop(level)});
}

void HerculesLevelEnhancement::Apply() {
    static constexpr int k_last = std::numeric_limits<int>::max();
    MechaLevelEnhancement::Apply();
    m_modifier.emplace(Kelvane::GlobalBool::Instance()[GlobalBoolName::IsBanCommonEngineDash],
                       k_last, [this](bool isBanned) {
                           // Below the top level the result is a ban whatever came in; at the top,
                           // isBanned passes through, so a ban from elsewhere still holds. The
                           // level is that of its own mecha, read at each call.
                           return isBanned || !IsTop(MechaData::Instance().GetLevel(MechaId()));
                       });
}

void HerculesLevelEnhancement::Unapply() {
    MechaLevelEnhancement::Unapply();
    // The modifier's function uses this object, so it mustn't outlast the enhancement.
    m_modifier.reset();
}

// ---- Ninja

void NinjaLevelEnhancement::Describe(engine::Fields<NinjaLevelEnhancement>& fields) {
    using E = NinjaLevelEnhancement;
    fields.Base<MechaLevelEnhancement>();
    fields.Add<&E::m_weightRequestBase, &E::m_weightRequestDelta, &E::m_nijaPAb>();
}

std::string NinjaLevelEnhancement::GetDesc(int level) const {
    // Level 5 gives 35 and 1.5.
    return IsTop(level) ? Words({45, 2.0, true}) : Words({level + 30, 1.5, false});
}

void NinjaLevelEnhancement::AdjustEffectByLevel() {
    MechaLevelEnhancement::AdjustEffectByLevel();
    // With a base of 0.3 and a delta of 0.01, level 5 gives 0.35.
    const float threshold = m_weightRequestBase + m_weightRequestDelta * float(PresentLevel());
    for (BasicPassiveAbility* passive : WithInstances(*m_nijaPAb)) {
        // The prefab has to be of this passive type, and all its trigger conditions carry weight
        // checks, because the results of As are used directly.
        for (const auto& condition :
             passive->As<CustomConditionPositiveToggleWorkPassiveAbility>()->TriggerConditions())
            condition->As<AbActCondt::CheckPlayerCarryWeightPercent>()->SetThreshold(threshold);
        // The threshold follows every level, but the values of the actions change at the top only.
        if (!IsTop(PresentLevel())) continue;
        ChangeValueOf(*passive->MainAction, 2);
        // The additional action is optional; only the first one is changed.
        if (!passive->AddiActionList.empty()) ChangeValueOf(*passive->AddiActionList[0], 3);
    }
}

// ---- SuperHot

void SuperHotLevelEnhancement::Describe(engine::Fields<SuperHotLevelEnhancement>& fields) {
    using E = SuperHotLevelEnhancement;
    fields.Base<MechaLevelEnhancement>();
    fields.Add<&E::m_takeDamageRatePAb, &E::m_causeDamageRatePAb>();
}

std::string SuperHotLevelEnhancement::GetDesc(int level) const {
    return IsTop(level) ? Words({80, 15, true})
                        : Words({level < 9 ? 50 : 2 * level + 50, 20, false});
}

void SuperHotLevelEnhancement::AdjustEffectByLevel() {
    MechaLevelEnhancement::AdjustEffectByLevel();
    // Below the top level both passives keep the values they came with.
    if (!IsTop(PresentLevel())) return;
    for (auto* taken : WithInstances(*m_takeDamageRatePAb))
        ChangeValueOf(*taken->MainAction, 0.15f);
    for (auto* dealt : WithInstances(*m_causeDamageRatePAb)) ChangeValueOf(*dealt->MainAction, 3);
}

// ---- Warrior

void WarriorLevelEnhancement::Describe(engine::Fields<WarriorLevelEnhancement>& fields) {
    using E = WarriorLevelEnhancement;
    fields.Base<MechaLevelEnhancement>();
    fields.Add<&E::m_defaultDeliveryWeaponQuality, &E::m_maxLvDeliveryWeaponQuality,
               &E::m_dmgToStructPAb, &E::m_defaultDmgToStructConvertRate,
               &E::m_preLvDmgToStructConvnertRate, &E::m_maxLvDmgToStructConvnertRate,
               &E::m_explosionDmgAvoidRatePAb, &E::m_defaultIgnoreExplosionDmgAvoidRate,
               &E::m_preLvIgnoreExplosionDmgAvoidRate>();
}

std::string WarriorLevelEnhancement::GetDesc(int level) const {
    // Level 3 gives 8 and 17.
    return IsTop(level) ? Words({20, 100}) : Words({level + 5, 4 * level + 5});
}

void WarriorLevelEnhancement::Apply() {
    MechaLevelEnhancement::Apply();
    // Level 0 drops the per-level share, so templates and copies hold the default rates until
    // AdjustEffectByLevel brings in the present level.
    SetRatesFor(0);
    // The weapon is ordered on OnEnterDungeon because EquipmentDelivery hands out what is waiting
    // on OnEnteredDungeon.
    KeepWhileApplied(MainLevelScene::OnEnterDungeon.Connect([this] { ReserveWeaponn(); }));
    KeepWhileApplied(EquipmentDelivery::Instance()->OnSettled.Connect([this](uint32_t id) {
        // Once the piece is delivered, or someone else has ordered it too, the id is forgotten.
        // Otherwise WithdrawWeapon could erase an order that belongs to another.
        if (m_deliveryId == id) m_deliveryId.reset();
    }));
}

void WarriorLevelEnhancement::Unapply() {
    MechaLevelEnhancement::Unapply();
    // An order still waiting would otherwise reach the player although the enhancement is gone.
    WithdrawWeapon();
}

void WarriorLevelEnhancement::AdjustEffectByLevel() {
    MechaLevelEnhancement::AdjustEffectByLevel();
    SetRatesFor(PresentLevel());
}

void WarriorLevelEnhancement::SetRatesFor(int level) {
    // Both rates grow in a straight line below the top: a default of 0.05 with 0.01 per level
    // gives 0.08 at level 3. The top level uses neither sum.
    const float heal =
        m_defaultDmgToStructConvertRate + m_preLvDmgToStructConvnertRate * float(level);
    const float second =
        m_defaultIgnoreExplosionDmgAvoidRate + m_preLvIgnoreExplosionDmgAvoidRate * float(level);
    for (auto* passive : WithInstances(*m_dmgToStructPAb))
        ChangeValueOf(*passive->MainAction, IsTop(level) ? m_maxLvDmgToStructConvnertRate : heal);
    for (auto* passive : WithInstances(*m_explosionDmgAvoidRatePAb))
        ChangeValueOf(*passive->MainAction, IsTop(level) ? 1 : second);
}

void WarriorLevelEnhancement::ReserveWeaponn() {
    // An order left from an earlier call goes first, so that at most one weapon waits on behalf of
    // this enhancement.
    WithdrawWeapon();
    const int quality =
        IsTop(PresentLevel()) ? m_maxLvDeliveryWeaponQuality : m_defaultDeliveryWeaponQuality;
    std::vector<uint32_t> candidates = LootManager::LootMngIns().GetDropableEquipmentIds();
    // Equipment without weapon details isn't a weapon and drops out, as do weapons that aren't
    // melee or have another quality.
    std::erase_if(candidates, [quality](uint32_t id) {
        const auto* weapon = ZoDirovu::Data::EquipmentData::GetWeaponDetailInfo(id);
        return !weapon || weapon->weaponType != ZoDirovu::TypeOfWeapon::Melee ||
               int(weapon->quality) != quality;
    });
    // A random pick needs at least one candidate; with none, this run brings no weapon.
    if (candidates.empty()) return;
    const uint32_t id = Kelvane::EnumerableExtensions::PickRandom(candidates);
    // False means that the piece was waiting already on another's order. m_deliveryId then stays
    // empty, and WithdrawWeapon leaves that order alone.
    if (EquipmentDelivery::Instance()->AddToThisLaunch(id)) m_deliveryId = id;
}

void WarriorLevelEnhancement::WithdrawWeapon() {
    // The id is forgotten as it is read, so a second call does nothing.
    if (const auto id = std::exchange(m_deliveryId, {}))
        EquipmentDelivery::Instance()->DerigisterDelivery(*id);
}

// ---- Specialists

static std::vector<uint32_t> BoughtAbilityIds() {
    // Abilities obtained in any other way don't count towards the specialists' thresholds.
    return Player::Current()->AbilityComponent().GetInstalledIds(
        ZoDirovu::AbilityObtainWay::Nature);
}

void AcquireRelativeLevelEnhancement::Describe(
    engine::Fields<AcquireRelativeLevelEnhancement>& fields) {
    using E = AcquireRelativeLevelEnhancement;
    fields.Base<MechaLevelEnhancement>();
    fields.Add<&E::m_relativeAbilityCategory, &E::m_additDropForEachLv,
               &E::m_additDropRateWhenInMaxLv, &E::m_extraGlobalValueLocator,
               &E::m_globalValueIncreaseBase, &E::m_globalValueIncreaseForEachLevel,
               &E::m_globalValueWhenMaxLevel>();
}

void AcquireRelativeLevelEnhancement::Apply() {
    MechaLevelEnhancement::Apply();
    // The function adds to the rate it is given, so it builds on what comes before it. It works
    // the bonus out when called and so follows a change of level without a new Apply.
    m_dropRateModifier.emplace(
        Kelvane::GlobalFloat::Instance()[GlobalFloatName::AcquireAbilityExtraDropRate], 0,
        [this](float rate) { return rate + ExtraDropRate(); });
    // The locator may lead to no modifiable value; then only the drop rate is raised.
    if (auto* value = m_extraGlobalValueLocator.AsModifiable())
        m_extraGlobalValueModifier.emplace(*value, 0,
                                           [this](float sum) { return sum + ExtraGlobalValue(); });
}

void AcquireRelativeLevelEnhancement::Unapply() {
    MechaLevelEnhancement::Unapply();
    // Both functions use this object, so they are removed together with the enhancement, even if
    // the base has stopped early for want of a level.
    m_dropRateModifier.reset();
    m_extraGlobalValueModifier.reset();
}

int AcquireRelativeLevelEnhancement::AbilitiesNeededAt(int level) { return IsTop(level) ? 4 : 5; }

float AcquireRelativeLevelEnhancement::ExtraDropRate() const {
    const int level = PresentLevel();
    // There is no base value here: at 0.02 per level, level 3 adds 0.06, and level 0 adds nothing.
    return IsTop(level) ? m_additDropRateWhenInMaxLv : m_additDropForEachLv * float(level);
}

float AcquireRelativeLevelEnhancement::ExtraGlobalValue() const {
    const auto& abilities = ZoDirovu::Data::AbilityData::Instance().Fixed();
    // Counts the bought abilities of its own category. Below the top level, four of them give 0
    // and five give the base plus the share per level; at the top, four are enough for the full
    // value.
    const auto suitable =
        std::ranges::count(BoughtAbilityIds(), m_relativeAbilityCategory,
                           [&](uint32_t id) { return abilities.At(id)->category; });
    const int level = PresentLevel();
    if (suitable < AbilitiesNeededAt(level)) return 0;
    if (IsTop(level)) return m_globalValueWhenMaxLevel;
    return m_globalValueIncreaseBase + m_globalValueIncreaseForEachLevel * float(level);
}

std::string AcquireRelativeLevelEnhancement::SpecialistWords(int level, float bonus,
                                                             float topBonus) const {
    // For FlameLevelEnhancement, level 3 gives 8, 5 and 18, and the top level gives 25, 4 and 40.
    return Words(
        {IsTop(level) ? 25 : level + 5, AbilitiesNeededAt(level), IsTop(level) ? topBonus : bonus});
}

std::string FlameLevelEnhancement::GetDesc(int level) const {
    return SpecialistWords(level, float(level + 15), 40);
}

std::string FrostLevelEnhancement::GetDesc(int level) const {
    // Level 3 gives 6.5; the half steps are why the bonus is a float.
    return SpecialistWords(level, 0.5f * float(level) + 5, 15);
}

std::string ElectricFinderLevelEnhancement::GetDesc(int level) const {
    return SpecialistWords(level, float(2 * level + 20), 60);
}

void ElectricFinderLevelEnhancement::Describe(
    engine::Fields<ElectricFinderLevelEnhancement>& fields) {
    fields.Base<AcquireRelativeLevelEnhancement>();
    fields.Add<&ElectricFinderLevelEnhancement::m_pabElectricLim>();
}

void ElectricFinderLevelEnhancement::Apply() {
    AcquireRelativeLevelEnhancement::Apply();
    // Abilities may have been bought or given up while the window was open, so the count is
    // checked again each time it is left.
    KeepWhileApplied(Kelvane::Window::Get<NatureAbilityWindow>().OnLeave.Connect(
        [this] { HandleOnLeaveNatureAbilityWnd(); }));
}

void ElectricFinderLevelEnhancement::HandleOnLeaveNatureAbilityWnd() {
    // Abilities of every category count here, unlike in ExtraGlobalValue.
    const bool hasEnough = std::ssize(BoughtAbilityIds()) >= AbilitiesNeededAt(PresentLevel());
    // Read before the passive is handed out, so a new one isn't in the loop below. An empty list
    // also keeps the player from getting a second copy.
    const std::vector<BasicPassiveAbility*> given = GetAbilityInstances(*m_pabElectricLim);
    if (hasEnough && given.empty()) ApplyAbility(*m_pabElectricLim, *Player::Current());
    for (BasicPassiveAbility* passive : given)
        if (hasEnough)
            passive->PAbReadyToWork(); // with the present value
        else
            passive->Uninstall();
}
