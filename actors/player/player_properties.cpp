/*
 * Works out the mecha's numbers, mostly as an original value changed by a global one and held
 * within limits. Some stats end here; others live in armor, engine or weapon, which are told to
 * work them out again, and UpdatePropByArmor and UpdatePropByEngine take results back from the
 * parts. The load is the mass of all parts plus that from abilities; set against the carrying
 * limit, it gives the loss of speed. Changes of load, shield or strength are passed on to the
 * passives that count them.
 */
#include "actors/player/player.h"

#include "abilities/buffs/property_buff.h"
#include "abilities/buffs/state_buffs.h"
#include "abilities/gear_skill.h"
#include "data/tables/equipment_data.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "equipment/weapon/basic_weapon.h"
#include "ui/manager/ui_manager.h"

#include <fmt/format.h>

// The mecha's numbers: its load, its points, and the stats that reach into its parts.

using engine::RoundToInt;
using engine::TruncateToInt;
using ZoDirovu::Data::EquipmentData;

// ---- Stats that need nothing but themselves

void PlayerStats::EffectOnElecRecover() {
    // Recovery and cooling rate are shifted by a sum, the cooldown and the damage rates below are
    // multiplied. A shift can go below zero, as 5 with -7 gives -2, and the lower limit catches
    // it.
    CurElecRecover = WithinLimits(OriElecRecover + GlobalElecRecoverDeltaV, ElecRecoverLowerLim,
                                  ElecRecoverUpperLim);
}

void PlayerStats::EffectOnActDissHeatRate() {
    CurActDissHeatRate = WithinLimits(OriActDissHeatRate + GlobalActDissHeatRateDeltaV,
                                      ActDissHeatRateLowerLim, ActDissHeatRateUpperLim);
}

void PlayerStats::EffectOnActDissHeatCD() {
    CurActDissHeatCD = WithinLimits(OriActDissHeatCD * GlobalActDissHeatCDRate,
                                    ActDissHeatCDLowerLim, ActDissHeatCDUpperLim);
}

void PlayerStats::EffectOnOHSelfDmgRate() {
    CurOHSelfDmgRate = WithinLimits(OriOHSelfDmgRate * GlobalOHSelfDmgRateRate,
                                    OHSelfDmgRateLowerLim, OHSelfDmgRateUpperLim);
}

void PlayerStats::EffectOnAmDmgRate() {
    CurAmDmgRate =
        WithinLimits(OriAmDmgRate * GlobalAmDmgRate, AmDmgRateLowerLim, AmDmgRateUpperLim);
}

int PlayerStats::CorrectPayload(int originPayload) const {
    // Cuts the fraction off where CarryWeightTimes rounds: a rate of 1.1 on 97 gives 106.7, so 106
    // here and 107 there. It works on the payload handed in, not on that of the engine installed.
    return WithinLimits(TruncateToInt(GlobalMaxCarryWeightRate * float(originPayload)),
                        MaxCarryWeightLowerLim, MaxCarryWeightUpperLim);
}

int PlayerStats::CarryWeightTimes(float factor) const {
    return WithinLimits(RoundToInt(factor * (GlobalMaxCarryWeightRate * float(OriMaxCarryWeight))),
                        MaxCarryWeightLowerLim, MaxCarryWeightUpperLim);
}

// ---- Load

void Player::UpdateTotalMass() {
    // Summed from nothing each time, so parts put on or taken off can't leave a remainder behind.
    int mass = m_extraMassFromAbility;
    ForEachPart(Parts::All, [&](Equipment& part) { mass += part.Mass(); });
    ListenableTotalMass.SetValue(mass);
    TriggerLTWPAbByPayloadPercent();
}

// An overloaded mecha keeps the speed that it had.
void Player::CalculateMoveSpeedPunishment() {
    UpdateTotalMass();
    BasicEngine* legs = EngineMode();
    if (!legs || TotalMass() > CurMaxCarryWeight) return;

    // The share is rounded to whole percents. A mass of 60 on a limit of 80 is 75; at a rate of
    // 0.002 that is a loss of 0.15, unless ChangeableSpeedRate is smaller, and 0.85 of the top
    // speed remains.
    const int percent = RoundToInt(float(TotalMass()) / float(CurMaxCarryWeight) * 100);
    const float loss =
        std::min(float(percent) * legs->PercentPunishRate(), legs->ChangeableSpeedRate());
    // The threshold is a mass and not a percentage, and a mass just equal to it costs nothing.
    MoveSpeedPunishRate = TotalMass() > legs->FreeMassThresold() ? loss : 0;
    OriMoveSpeed = (1 - MoveSpeedPunishRate) * legs->MaxSpeed();
    legs->UpdateMoveSpeed();
}

void Player::AddMassFromTalentPool(int massValue) {
    m_extraMassFromAbility += massValue;
    CalculateMoveSpeedPunishment();
}

void Player::EffectOnMaxCarryWeight() {
    CurMaxCarryWeight = CarryWeightTimes(1);
    // The mass is the same, but its share of the new limit isn't, and the passives go by the
    // share.
    UpdateTotalMass();
}

int Player::CalculateExpectPayload(const PropertyBuff& payloadBuff, float effectValue,
                                   float lastEffectValue) const {
    const auto factorOf = [&](float value) {
        // A decrease of 1 or more leaves a factor of 0, never a negative one.
        return payloadBuff.Increases() ? 1 + value : std::max(1 - value, 0.0f);
    };
    const float last = factorOf(lastEffectValue);
    // The old effect is divided out because the global rate still holds it: going from +0.2 to
    // +0.5 is 1.5 / 1.2, or 1.25 times the present limit. An old factor of 0 can't be divided by,
    // so the lower limit is given.
    return last == 0 ? MaxCarryWeightLowerLim : CarryWeightTimes(factorOf(effectValue) / last);
}

Player::MassEstimate Player::EstimateMass(OptionalId w1, OptionalId w2,
                                          const std::vector<OptionalId>& equipmentIdsExceptWeapon) {
    // Brings the mass up to date first. The estimate only reads the parts and installs nothing.
    UpdateTotalMass();
    MassEstimate estimate{TotalMass(), 0, CurMaxCarryWeight};
    const auto exchange = [&](const Equipment* part, uint32_t id) {
        // Takes the old part out and puts the new one in: 50 with an 8 replaced by a 12 gives 54.
        // An empty slot adds the whole 12.
        estimate.mass += EquipmentData::GetMass(id) - (part ? part->Mass() : 0);
    };
    if (w1) exchange(Weapon01(), *w1);
    if (w2) exchange(Weapon02(), *w2);
    for (OptionalId id : equipmentIdsExceptWeapon) {
        // No id means that the slot stays as it is.
        if (!id) continue;
        const auto slot = ConvertEquipmentTypeToInstallSlot(EquipmentData::GetEquipmentType(*id));
        exchange(GetInstalledEqupment(slot), *id);
        // Positive when the present shield is more than the new armor can hold: 120 on a maximum
        // of 100 loses 20. A negative number is room left over.
        if (const auto* armor = EquipmentData::GetArmorDetailInfo(*id))
            estimate.shieldLoss = ShieldValue() - CorrectMaxShieldUpperLimit(armor->maxShieldValue);
        if (const auto* legs = EquipmentData::GetEngineDetailInfo(*id))
            estimate.carryWeight = CorrectPayload(legs->carryWeight);
    }
    return estimate;
}

// ---- What it takes from its parts

void Player::UpdatePropByArmor(const BasicArmor& armor) {
    MaxShieldValue = CurMaxShieldV = armor.CurMaxShieldV(); // these hold the rates already
    MaxStructValue = CurMaxStructV = armor.CurMaxStructV();
    ShieldDmgVoidRate = armor.MyShieldDmgVoidRate();
}

void Player::UpdatePropByEngine(const BasicEngine& engine) {
    // This is the speed without any loss from the load; CalculateMoveSpeedPunishment takes that
    // off.
    OriMoveSpeed = engine.MaxSpeed();
    CurMoveSpeed = engine.CurMoveSpeed();
    // Must come before the call below, which reads it through CarryWeightTimes.
    OriMaxCarryWeight = engine.MaxCarryWeight();
    EffectOnMaxCarryWeight();
}

// ---- Shield and structure

int Player::AddShieldOnce(int shieldNum) {
    SetShieldValue(std::min(MaxShieldValue, ShieldValue() + shieldNum));
    CalculateHPRate();
    TriggerLTWPAbByShieldNum();
    // Gives back the amount asked for and not what fitted: 30 added to 90 of 100 makes 100 and
    // returns 30. CalculateAddToMaxShieldNum tells beforehand what fits.
    return shieldNum;
}

void Player::UnloadShield(int num) {
    // Stops at 0; what is left over isn't taken from the structure.
    SetShieldValue(std::max(0, ShieldValue() - num));
    TriggerLTWPAbByShieldNum();
}

int Player::CalculateAddToMaxShieldNum(int expectMaxShield) const {
    const int missing = MaxShieldValue - ShieldValue();
    // -1 asks for all that is missing. With 30 missing, -1 gives 30, 20 gives 20 and 50 gives 30.
    return expectMaxShield == -1 ? missing : std::min(missing, expectMaxShield);
}

int Player::CorrectMaxShieldUpperLimit(int maxShield) const {
    // The fraction is cut off before the limits apply: 1.2 times 101 is 121.
    return std::clamp(TruncateToInt(GlobalMaxShieldVRate * float(maxShield)),
                      BasicArmor::MaxShieldVLowerLim, BasicArmor::MaxShieldVUpperLim);
}

void Player::AdjustCurShieldV(int targetV) {
    if (ArmorMode()) ArmorMode()->SetArmorAssignedShield(targetV);
    TriggerLTWPAbByPayloadPercent();
}

void Player::AdjustCurStructV(int targetV) {
    if (ArmorMode()) ArmorMode()->SetArmorAssignedStruct(targetV);
}

void Player::SetArmorFullStruct() {
    if (ArmorMode()) ArmorMode()->SetArmorFullStruct();
    TriggerLTWPAbByPayloadPercent();
}

void Player::CalculateHPRate() {
    AvaWithIndeWeapon::CalculateHPRate();
    // Comes after the base, so the caution follows the fresh rate. A rate just at the threshold
    // already shows it.
    UIManager::ToggleLowStructCaution(m_curStructVRate <= k_lowStructCautionEffectActiveThreshold);
}

void Player::EffectOnAdditShieldCount(int value) {
    // Sums of what has been given so far: the same value with its sign turned takes it back.
    m_AdditShieldCount.sum += value;
    UpdateExtraShields();
}

void Player::EffectOnAdditShieldValuePercent(float value) {
    // Summed in double, so that adding and taking back many small floats leaves less rounding
    // behind.
    m_AdditShieldValuePercent.sum += double(value);
    UpdateExtraShields();
}

void Player::UpdateExtraShields() {
    // The result of the cast is used unchecked, so only buffs of this kind may be in the list.
    for (Buff& shield : AdditShieldBuffList) shield.As<AdditShieldBuff>()->UpdatePlayerShieldData();
}

// ---- Stats that live in its parts

void Player::EffectOnMoveSpeed() {
    // This stat and those below are worked out by the part that owns them; without the part there
    // is nothing to do.
    if (EngineMode()) EngineMode()->UpdateMoveSpeed();
}

void Player::EffectOnDmgVoidRate() {
    if (ArmorMode()) ArmorMode()->UpdateDmgVoidRate();
}

void Player::EffectOnMaxShieldV() {
    if (ArmorMode()) ArmorMode()->UpdateMaxShieldV();
}

void Player::EffectOnMaxStructV() {
    if (ArmorMode()) ArmorMode()->UpdateMaxStructV();
}

void Player::EffectOnHeatIncrease() { UpdateWeaponInHand(&BasicWeapon::UpdateHeatIncrease); }
void Player::EffectOnOverHeatTimeTake() { UpdateWeaponInHand(&BasicWeapon::UpdateOverHeatTime); }
void Player::EffectOnChargeTime() { UpdateWeaponInHand(&BasicWeapon::UpdateChargeTime); }
void Player::EffectOnRecoverFromSuperHeatTime() {
    UpdateWeaponInHand(&BasicWeapon::UpdateRecoveringTime);
}

void Player::EffectOnElecMaxLim() {
    // The charge isn't touched here. One that lies above a lowered limit is brought down by the
    // min in AutoRecoverElectricity.
    CurElecMaxLim = WithinLimits(OriElecMaxLim + GlobalElecMaxLimDeltaV, ElecMaxLimLowerLim,
                                 ElecMaxLimUpperLim);
}

// ---- Skills

LevelOfAAb Player::CurAAbLevel() const {
    // If a level took 10 strength, 25 would give 1 + 2, the third level, and 45 would give 5 and
    // be held at Lv3.
    return std::min(LevelOfAAb(1 + CurAAbStrength / k_strengthOfALevel), LevelOfAAb::Lv3);
}

void Player::EffectOnAAbStrength() {
    // The change is cut to a whole number before it is added, so 1.8 counts as 1 and 0.9 as
    // nothing.
    CurAAbStrength = WithinLimits(OriAAbStrength + TruncateToInt(GlobalAAbStrengthDeltaV),
                                  AAbStrengthLowerLim, AAbStrengthUpperLim);
    ForEachBodyPart([this](BodyEquipment& part) { part.UpdateAAbLvByStrength(CurAAbLevel()); });
    Recount(TypeOfLTWPropWork::LayersByAbilityLv);
}

void Player::EffectOnArmorPAbCDValueParam(int value) {
    // The cooldown parameters add up over calls, and a negative value takes one back. All body
    // parts are told, whether the value is meant for armor or engine.
    m_CurArmorPAbCDValueParam += value;
    ForEachBodyPart(&BodyEquipment::UpdateAbilityCD);
}

void Player::EffectOnArmorPAbCDPercentParam(float value) {
    m_CurArmorPAbCDPercentParam.sum += double(value);
    ForEachBodyPart(&BodyEquipment::UpdateAbilityCD);
}

void Player::EffectOnEnginePAbCDValueParam(int value) {
    m_CurEnginePAbCDValueParam += value;
    ForEachBodyPart(&BodyEquipment::UpdateAbilityCD);
}

void Player::EffectOnEnginePAbPercentParam(float value) {
    m_CurEnginePAbCDPercentParam.sum += double(value);
    ForEachBodyPart(&BodyEquipment::UpdateAbilityCD);
}

// ---- For display

std::vector<std::string> Player::UpdatePropertytoPass() const {
    const BasicWeapon* weapon = CurrentWeapon();
    const auto plain = [](auto value) { return fmt::format("{}", value); };
    // A rate of 0.125 is shown as 12.5%.
    const auto percent = [](float rate) { return fmt::format("{:.1f}%", rate * 100); };
    // The weapon is tested before the member is called, so an empty hand shows dashes.
    const auto ofWeapon = [&](auto value) { return weapon ? plain((weapon->*value)()) : "--"; };
    // The values carry no names: the reader knows them by their place alone, so a new one put in
    // between shifts all that follow. Critical chance falls back to the mecha's own when the hand
    // is empty.
    return {fmt::format("{:.2f}", CurMoveSpeed),
            percent(CurDamageVoidRate),
            ofWeapon(&BasicWeapon::CurDamage),
            ofWeapon(&BasicWeapon::CurAtkSpeed),
            percent(weapon ? weapon->CurCritChance() : CurCritChance),
            fmt::format("{:.0f}%", CurCritDmg * 100),
            ofWeapon(&BasicWeapon::CurHeatIncrease),
            ofWeapon(&BasicWeapon::CurOverHeatTime),
            weapon ? plain(CurWRotateSpeed) : "--",
            plain(CurElecRecover),
            plain(CurAAbStrength),
            percent(MoveSpeedPunishRate),
            percent(CurActDissHeatRate),
            plain(CurActDissHeatCD)};
}
