/*
 * Events of the player's fight are turned into triggers here, and the passives listed under a
 * trigger in Hooks are fired with the details they need. Lasting states come as a Start that fires
 * and a Stop that ends them, while single events only fire. Beside the hooks there are lists of
 * passives that depend on a count, which Recount wakes when the count may have changed. Cooldown
 * rates are summed for each trigger, so that a passive added later gets them as well.
 */
#include "actors/player/player.h"

#include "abilities/passive_ability.h"
#include "actors/player/player_special_state_effect.h"
#include "equipment/body_equipment.h"
#include "equipment/weapon/basic_weapon.h"
#include "projectiles/basic_projectile.h"

// The triggers that only the player's passives hear of.

using Trigger = TypeOfTriggerAction;

// ---- Coming and going

void Player::AddPAb(Trigger trigger, BasicPassiveAbility& pab) {
    // A second adding must end here, or the cooldown rate below would be applied to the same
    // passive twice.
    if (Hooks[trigger].Contains(pab)) return;
    AvaWithIndeWeapon::AddPAb(trigger, pab);

    // The newcomer missed the earlier calls of UpdateTargetPAbCD, so it gets their sum in one
    // step. After rates of 0.25 and 0.5 it is given 0.75.
    const float rate = float(m_PAbCDRateDic[size_t(trigger)]);
    if (rate != 0 && IsOnlyForPlayer(trigger) && trigger != Trigger::OnPlayerActiveAnyGearSkill)
        pab.ReCalcCD(rate);

    // Those of all other states wait for the next beginning.
    if (trigger == Trigger::OnPlayerFullElec && IsFullyCharged()) {
        // The power is already full and will not announce it again, so the glow and the passive
        // are started by hand.
        CheckAndSpawnCommonElecSkillEffect();
        pab.PAbReadyToWork();
    }
    if (trigger == Trigger::OnPlayerInSuperCool &&
        m_SuperCoolState == SUPER_COOL_STATE::IN_SUPER_COOL)
        pab.PAbReadyToWork();
}

// The base class takes the passive out first, so the list is found empty when the last one has
// just left.
void Player::RemovePAb(Trigger trigger, BasicPassiveAbility& pab) {
    AvaWithIndeWeapon::RemovePAb(trigger, pab);
    // Power that stays full tells nothing, and its glow would stay with it.
    if (Hooks[Trigger::OnPlayerFullElec].IsEmpty()) CheckAndSpawnCommonElecSkillEffect();
}

// Changes the passives that are there now and keeps the rate for those to come. The sum is a
// double, in which a few floats such as 0.1 and 0.2 add up without loss, so taking the same rates
// back gives exactly 0 and AddPAb skips them.
void Player::UpdateTargetPAbCD(Trigger type, float rate) {
    for (BasicPassiveAbility& pab : AllTPAbList)
        if (pab.TriggerActionType == type) pab.ReCalcCD(rate);
    m_PAbCDRateDic[size_t(type)] += double(rate);
}

// ---- What is counted

void Player::AddToCountList(TypeOfLTWPropWork counted, BasicPassiveAbility& pab) {
    m_countLists[size_t(counted)].Add(pab);
}

void Player::RemoveFromCountList(TypeOfLTWPropWork counted, BasicPassiveAbility& pab) {
    m_countLists[size_t(counted)].Remove(pab);
}

// Wakes only the passives that were listed for this one count.
void Player::Recount(TypeOfLTWPropWork counted) {
    for (BasicPassiveAbility& pab : m_countLists[size_t(counted)]) pab.PAbReadyToWork();
}

// ---- Enemies and automata

// So does the part whose shot it was.
void Player::TakeCreditFor(BasicAvatar& victim) {
    // Without a shot both parts are null, and only the player's own passives hear of the kill. The
    // parts are picked before any passive runs, so nothing that a passive does to the shot changes
    // who is told.
    const BasicProjectile* shot = victim.ProHurtMeThisTime.Get();
    const engine::SpawnRef<Equipment> parts[] = {shot ? shot->RelativeWeapon() : nullptr,
                                                 shot ? shot->RelativeBodyEq() : nullptr};
    TriggerOnKillPAb(victim);
    // Raised between the two triggers: after four kills, the kill passives still read 4 for the
    // fifth victim, and those that count kills read 5.
    KilledEnemyCount++;
    TriggerLTWPAbByKillEnemy();
    for (const auto& part : parts)
        if (part) part->TriggerOnKillEnemyLocPAb(victim);
}

void Player::TriggerOnKillPAb(BasicAvatar& killed) {
    Hooks.Fire(Trigger::OnPlayerKillEnermy,
               [&](auto& pab) { pab.GetParaByKillOtherTrigger(killed); });
}

void Player::TriggerOnFlameDotPerHop(Enemy& enemyInDot) {
    Hooks.Fire(Trigger::OnFlameDotPerHop,
               [&](auto& pab) { pab.GetParaByPlayersFlameDot(enemyInDot); });
}

void Player::TriggerOnFlameDotEnd(Enemy& enemyInDot) {
    Hooks.Fire(Trigger::OnFlameDotEnd,
               [&](auto& pab) { pab.GetParaByPlayersFlameDot(enemyInDot); });
}

// The passives that go by the number of automata are counted again after each such event,
// whichever trigger it was.
void Player::TellOfAutomata(Trigger trigger, Automata& am) {
    Hooks.Fire(trigger, [&](auto& pab) { pab.GetParaByRelativeAutomata(am); });
    Recount(TypeOfLTWPropWork::LayersByAmNum);
}

void Player::TriggerOnAmDealDmgPAb(Automata& am, BasicAvatar& target, int damage,
                                   engine::Vec3 position) {
    // Each passive is given both the automata and the damage. The number of automata stays the
    // same, so there is no recount as in TellOfAutomata.
    Hooks.Fire(Trigger::OnAmDealDmg, [&](auto& pab) {
        pab.GetParaByRelativeAutomata(am);
        pab.GetParaByDmgOtherTrigger(target, damage, position);
    });
}

// ---- Weapons

void Player::TellOfWeapon(Trigger trigger, BasicWeapon& weapon) {
    Hooks.Fire(trigger, [&](auto& pab) { pab.GetParaByWeaponTrigger(weapon); });
}

void Player::TriggerOnStoreWeaponPAb(BasicWeapon& weapon) {
    TellOfWeapon(Trigger::OnPlayerStoreWeapon, weapon);
}

void Player::TriggerOnOpenWeaponPAb(BasicWeapon& weapon) {
    TellOfWeapon(Trigger::OnPlayerOpenWeapon, weapon);
}

void Player::TriggerOnEquipOneWeapon() {
    // The negations turn the pointers into truth values, so this holds for exactly one weapon.
    // With none or two the passives are stopped, which makes it right to call this after any
    // change of the slots.
    if (!Weapon01() != !Weapon02())
        Hooks.Fire(Trigger::OnEquipOneWeapon);
    else
        Hooks.Stop(Trigger::OnEquipOneWeapon);
}

void Player::StartOnWeaponChargePAb() { Hooks.Fire(Trigger::OnPlayerWeaponCharge); }
void Player::StopOnWeaponChargePAb() { Hooks.Stop(Trigger::OnPlayerWeaponCharge); }
void Player::StartOnWeaponKeepFirePAb() { Hooks.Fire(Trigger::OnPlayerWKeepFiring); }
void Player::StopWeaponKeepFirePAb() { Hooks.Stop(Trigger::OnPlayerWKeepFiring); }

// ---- Heat

void Player::TriggerOnEnterOverHeatPAb(BasicWeapon& weapon) {
    TellOfWeapon(Trigger::OnPlayerEnterOverHeat, weapon);
    // The passives hear of the overheating in any case, the effect needs at least one that enables
    // it in the count.
    if (m_AbleOverHeatEffectCount > 0) SuperHeatEffect->EnterState();
}

void Player::StartOnLastOverHeatPAb(BasicWeapon& weapon) {
    TellOfWeapon(Trigger::OnPlayerInOverHeat, weapon);
}

void Player::StopOnLastOverHeatPAb() {
    Hooks.Stop(Trigger::OnPlayerInOverHeat);
    // Left without asking the count again, so the effect also ends if the count fell to 0 during
    // the overheating.
    SuperHeatEffect->ExitState();
}

void Player::TriggerOnActiveDissHeat() { Hooks.Fire(Trigger::OnPlayerActiveDissHeat); }
void Player::TriggerOnPassiveDissHeat() { Hooks.Fire(Trigger::OnPlayerPassiveDissHeat); }

void Player::TriggerOnInAnyDissHeat() {
    // Calls the work of each passive directly instead of firing the hook, so PAbReadyToWork is not
    // called from here.
    for (BasicPassiveAbility& pab : Hooks[Trigger::OnPlayerInAnyDissHeat]) pab.PAbActualWork();
}

// ---- Skills

void Player::TellOfSkill(Trigger trigger, BodyEquipment& gear, float elecCost) {
    // Gear and cost are handed over together, so a passive can go by which part was used as well
    // as by the power spent.
    Hooks.Fire(trigger, [&](auto& pab) { pab.GetParaByBodyEquipTrigger(gear, elecCost); });
}

void Player::TriggerOnReleaseSkillPAb(BodyEquipment& gear, float elecCost) {
    TellOfSkill(Trigger::OnPlayerReleaseActSkill, gear, elecCost);
}

void Player::TriggerOnActiveArmorSkillPAb(BodyEquipment& gear, float elecCost) {
    TellOfSkill(Trigger::OnPlayerActiveAromrSkill, gear, elecCost);
}

void Player::TriggerOnActiveEngineSkillPAb(BodyEquipment& gear, float elecCost) {
    TellOfSkill(Trigger::OnPlayerActiveEngineSkill, gear, elecCost);
}

void Player::TriggerOnActiveAnyGearSkill(BodyEquipment& gear, float elecCost) {
    TellOfSkill(Trigger::OnPlayerActiveAnyGearSkill, gear, elecCost);
}

// ---- Walking and rooms

void Player::StartOnKeepMovingPAb() { Hooks.Fire(Trigger::OnPlayerMoveForSecs); }
void Player::StopOnKeepMovingPAb() { Hooks.Stop(Trigger::OnPlayerMoveForSecs); }
void Player::StartOnKeepStaticPAb() { Hooks.Fire(Trigger::OnPlayerStayForSecs); }
void Player::StopOnKeepStaticPAb() { Hooks.Stop(Trigger::OnPlayerStayForSecs); }
// Being in battle and being out of combat are two separate states with triggers of their own.
// Starting one does not stop the other, so the caller has to end each of them itself.
void Player::StartOnRoomInBattlePAb() { Hooks.Fire(Trigger::OnRoomInBattle); }
void Player::StopOnRoomInBattlePAb() { Hooks.Stop(Trigger::OnRoomInBattle); }
void Player::StartOnPlayerInOutOfCombat() { Hooks.Fire(Trigger::OnPlayerInOutOfCombat); }
void Player::StopOnPlayerInOutOfCombat() { Hooks.Stop(Trigger::OnPlayerInOutOfCombat); }
void Player::TriggerOnEnterUnexpRoomPAb() { Hooks.Fire(Trigger::OnPlayerEnterUnexploredRoom); }
void Player::TriggerOnPlayerEnterRoomCombat() { Hooks.Fire(Trigger::OnPlayerEnterRoomCombat); }

// The moment of leaving combat, as opposed to the lasting state above. The passives go first, so
// listeners of the event find their work already started.
void Player::TriggerOnPlayerOutOfCombat() {
    Hooks.Fire(Trigger::OnPlayerOutOfCombat);
    OnPlayerOutOfCombat.Raise();
}
