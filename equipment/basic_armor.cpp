/*
 * Turns hits and repairs into changes of shield and structure points, and keeps those points while
 * the armor is off. The player holds the live points and maxima of the worn armor; the armor holds
 * its own maxima and, once unloaded, a copy of its points. A hit is first reduced to what arrives,
 * then spread over shield and structure, and then the player's abilities are told. Maxima have to
 * be up to date before points are assigned, because assigning cuts at them.
 */
#include "equipment/basic_armor.h"

#include "actors/player/player.h"
#include "data/definitions/colours.h"
#include "data/tables/equipment_data.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/basic_engine.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/manager/ui_manager.h"

// Rounds to the nearest point, whereas the maxima below are truncated.
static int Scaled(int points, float rate) { return engine::RoundToInt(rate * float(points)); }

void BasicArmor::Describe(engine::Fields<BasicArmor>& fields) { fields.Base<BodyEquipment>(); }

// ---- On and off the mecha

void BasicArmor::InitData(uint32_t eid) {
    BodyEquipment::InitData(eid);
    const auto& row = *ZoDirovu::Data::EquipmentData::GetArmorDetailInfo(eid);
    m_curMaxShieldV = OriMaxShieldValue = row.maxShieldValue;
    m_curMaxStructV = OriMaxStructValue = row.maxStructValue;
    m_myShieldDmgVoidRate = row.dmgAvoidRate;
    // Without kept points the armor comes full when it is next worn.
    m_keptPoints.reset();
}

void BasicArmor::OnBeEquiped() {
    Player& player = *RelativePlayer();
    BodyEquipment::OnBeEquiped();
    MountOn(*player.ArmorPos);
    if (BasicEngine* legs = player.EngineMode()) legs->LeadArmor();
    BeginToWork();

    // Both maxima come before the points: they are the default for an armor without kept points,
    // and they cut kept points that have become too high.
    UpdateMaxShieldV();
    UpdateMaxStructV();
    const Points points = m_keptPoints.value_or(Points{m_curMaxShieldV, m_curMaxStructV});
    SetArmorAssignedShield(points.shield);
    SetArmorAssignedStruct(points.structure);
    player.UpdatePropByArmor(*this);
    UpdateDmgVoidRate();
}

void BasicArmor::OnBeUnloaded() {
    // Read before the base method runs, because the two getters take the points from the player
    // only while the armor is not Locked.
    m_keptPoints = {currentShieldV(), currentStructV()};
    BodyEquipment::OnBeUnloaded();
    RelativePlayer()->MaxShieldValue = 1;
}

int BasicArmor::currentShieldV() const {
    if (TotalState() != EquipmentState::Locked) return RelativePlayer()->ShieldValue();
    // A Locked armor that was never taken off has no kept points and counts as full.
    return m_keptPoints ? m_keptPoints->shield : m_curMaxShieldV;
}

int BasicArmor::currentStructV() const {
    if (TotalState() != EquipmentState::Locked) return RelativePlayer()->StructValue();
    return m_keptPoints ? m_keptPoints->structure : m_curMaxStructV;
}

void BasicArmor::UpdateERenderSort(int) {
    // One above the legs, so that the armor is drawn over them. The argument is not used, and
    // without legs the order stays as it was.
    if (const auto* legs = RelativePlayer()->BaseSprite())
        MySpriteRender().SetOrder(legs->Order() + 1);
}

// ---- Maxima and reduction

void BasicArmor::UpdateMaxShieldV() {
    Player& player = *RelativePlayer();
    const int rated = engine::TruncateToInt(player.GlobalMaxShieldVRate * float(OriMaxShieldValue));
    m_curMaxShieldV = std::clamp(rated, MaxShieldVLowerLim, MaxShieldVUpperLim);
    // An armor that is not worn only updates its own maximum; the player's values belong to the
    // one that is.
    if (player.ArmorMode() != this) return;

    player.CurMaxShieldV = player.MaxShieldValue = m_curMaxShieldV;
    // Only a surplus is removed: from 60 points at a new maximum of 30, 30 go. A growing maximum
    // adds no points.
    if (const int excess = player.ShieldValue() - m_curMaxShieldV; excess > 0)
        player.UnloadShield(excess);
}

void BasicArmor::UpdateMaxStructV() {
    Player& player = *RelativePlayer();
    const int rated = engine::TruncateToInt(player.GlobalMaxStructVRate * float(OriMaxStructValue));
    m_curMaxStructV = std::clamp(rated, MaxStructVLowerLim, MaxStructVUpperLim);
    if (player.ArmorMode() != this) return;

    player.CurMaxStructV = player.MaxStructValue = m_curMaxStructV;
    if (player.StructValue() > m_curMaxStructV) SetArmorFullStruct();
}

void BasicArmor::UpdateDmgVoidRate() {
    Player& player = *RelativePlayer();
    // This rate counts for every kind of hit, unlike m_myShieldDmgVoidRate, which needs a standing
    // shield.
    player.CurDamageVoidRate = WithinLimits<float>(
        player.GlobalDmgVoidDeltaValue, player.DmgVoidRateLowerLim, player.DmgVoidRateUpperLim);
}

void BasicArmor::SetArmorAssignedStruct(int assignedV) {
    Player& player = *RelativePlayer();
    // Cuts from above only; a lower bound is up to the caller, as in StructHurt. The rate and the
    // abilities follow because they depend on the new value.
    player.SetStructValue(std::min(assignedV, m_curMaxStructV));
    player.CalculateHPRate();
    player.TriggerLTWPAbByStructV();
}

void BasicArmor::SetArmorAssignedShield(int value) {
    Player& player = *RelativePlayer();
    player.SetShieldValue(std::min(value, m_curMaxShieldV));
    player.CalculateHPRate();
    player.TriggerLTWPAbByShieldNum();
}

// ---- Hits

bool BasicArmor::CheckDmgCauseDeathThisTime(TypeOfDmgOrHeal dmgVType, int dmgV) const {
    const Player& player = *RelativePlayer();
    const int damage = Scaled(dmgV, 1 - player.CurDamageVoidRate);
    const int shield = dmgVType == TypeOfDmgOrHeal::OnlyStruct ? 0 : player.ShieldValue();
    // A standing shield settles it for hits on the shield alone and for damage it can hold in
    // full.
    if (shield > 0 && (dmgVType == TypeOfDmgOrHeal::OnlyShield || damage <= shield)) return false;
    return shield + player.StructValue() - damage < 1;
}

void BasicArmor::Hurt(const SourceRef& source, TypeOfDmgOrHeal dmgVType, int damage) {
    Player& player = *RelativePlayer();
    // Taken before the hit, which may use up the shield.
    const bool meetsShield = dmgVType != TypeOfDmgOrHeal::OnlyStruct && player.ShieldValue() > 0;

    const int arriving = m_finalHurtVThisTime = DamageThatArrives(dmgVType, damage);
    Player::OnTookDamage.Raise(arriving); // first, for a deadly hit ends the record of the run
    switch (dmgVType) {
    case TypeOfDmgOrHeal::Normal:
        NormalShieldHurt(source, arriving);
        break;
    case TypeOfDmgOrHeal::OnlyShield:
        PureShieldHurt(source, arriving);
        break;
    case TypeOfDmgOrHeal::OnlyStruct:
        StructHurt(source, arriving);
        break;
    }

    // Told once both values are final, so that no ability sees a half-applied hit.
    player.TriggerLTWPAbByShieldNum();
    player.TriggerLTWPAbByStructV();
    UIManager::OnDamageEffect(meetsShield);
}

// While any shield is left, its reduction counts for the whole hit: also for what breaks through.
int BasicArmor::DamageThatArrives(TypeOfDmgOrHeal dmgVType, int damage) const {
    const Player& player = *RelativePlayer();
    // The attacker is read from the player, not from the source given to Hurt, and may be null.
    const BasicAvatar* attacker = player.AvaHurtMeThisTime.Get();
    damage = Scaled(player.CheckHurtRateBySpecificPAb(damage), 1 - player.CurDamageVoidRate);

    if (dmgVType == TypeOfDmgOrHeal::OnlyStruct)
        return attacker ? Scaled(damage, attacker->CurExDmgRate2Struct + 1) : damage;
    // With no shield left, a Normal hit counts without the armor's reduction or an attacker's
    // bonus, and a hit on the shield alone comes to nothing.
    if (player.ShieldValue() < 1) return dmgVType == TypeOfDmgOrHeal::Normal ? damage : 0;

    // With a reduction of 0.1 and an attacker's bonus of 0.5, 100 becomes 90 and then 135. Each
    // step rounds, so their order can matter.
    const int onShield = Scaled(damage, 1 - m_myShieldDmgVoidRate);
    return attacker ? Scaled(onShield, attacker->CurExDmgRate2Shield + 1) : onShield;
}

// Gives what the shield has absorbed.
int BasicArmor::LoseShield(int damageV) {
    Player& player = *RelativePlayer();
    // Never more than the shield has, so it ends at 0 and the caller can work out the rest.
    const int absorbed = std::min(damageV, player.ShieldValue());
    player.SetShieldValue(player.ShieldValue() - absorbed);
    player.UpdateTotalMass();
    return absorbed;
}

void BasicArmor::NormalShieldHurt(const SourceRef& source, int damageV) {
    const int absorbed = LoseShield(damageV);
    // Of 90 on a shield of 15, 75 go on. The structure is settled before the shield's ability is
    // told, which also happens when 0 was absorbed.
    if (absorbed < damageV) StructHurt(source, damageV - absorbed);
    RelativePlayer()->TriggerOnShieldHurtPAb(source, absorbed);
    RelativePlayer()->CalculateHPRate();
}

void BasicArmor::PureShieldHurt(const SourceRef& source, int damageV) {
    Player& player = *RelativePlayer();
    if (player.ShieldValue() > 0) player.TriggerOnShieldHurtPAb(source, LoseShield(damageV));
    player.CalculateHPRate();
}

void BasicArmor::StructHurt(const SourceRef& source, int damageV) {
    Player& player = *RelativePlayer();
    const int left = player.StructValue() - damageV;
    // The structure stays at 1 even after a deadly hit. The ability asked below can thus spare the
    // player, who then lives on with that point unless the ability changes it; only if it answers
    // false does Death follow.
    player.SetStructValue(std::max(left, 1));
    if (left >= 1)
        player.TriggerStructHurtPAb(source, damageV);
    else if (!player.TriggerOnTakeDeadlyDmgPAb())
        player.Death();
    player.CalculateHPRate();
}

// ---- Repairs

void BasicArmor::BeHealed(TypeOfDmgOrHeal healType, int value) {
    Player& player = *RelativePlayer();
    const int toStruct = healType == TypeOfDmgOrHeal::OnlyShield ? 0 : RecoverStruct(value);
    // The shield gets only what the structure did not need: 50 points at 130 of 140 give 10 and
    // 40. For OnlyStruct the surplus is lost.
    const int toShield = healType == TypeOfDmgOrHeal::OnlyStruct ? 0 : GainShield(value - toStruct);

    player.CalculateHPRate();
    player.TriggerLTWPAbByShieldNum();
    player.TriggerLTWPAbByStructV();
    // One number for both parts, in the structure's colour as soon as any of it went there.
    ShowRepair(toStruct + toShield, toStruct > 0);
}

void BasicArmor::ShowRepair(int points, bool isStructure) const {
    BattleInfoShowMng* hud = BattleInfoShowMng::Find();
    // There may be no battle display, and a repair that added nothing shows no number.
    if (!hud || points == 0) return;

    const auto& colours = *ZoDirovu::ColorDef::Instance();
    if (auto* text =
            hud->ShowBattleInfoText(TypeOfDmgInfo::NormalHeal, points, Object().Position(), true))
        text->MyText->SetColor(isStructure ? colours.StructHeal : colours.ShieldHeal);
}

int BasicArmor::RecoverStruct(int value) {
    Player& player = *RelativePlayer();
    // Gives what really fitted, which BeHealed subtracts. This relies on the structure not being
    // above its maximum, or the result would be negative.
    const int added = std::min(value, m_curMaxStructV - player.StructValue());
    player.SetStructValue(player.StructValue() + added);
    player.CalculateHPRate();
    return added;
}

int BasicArmor::GainShield(int value) {
    // Nothing left after the structure, so the player is not asked to add a shield.
    if (value == 0) return 0;
    return RelativePlayer()->AddShieldOnce(value);
}
