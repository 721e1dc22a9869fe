/*
 * Keeps the actor's passive abilities registered by trigger and passes events on to them. Most
 * events go through Hooks.Fire, with a small function that hands each passive its parameters
 * first. Being hit and taking deadly damage walk their hooks by hand, because the caller needs to
 * know whether a passive worked. Events the actor causes are dropped once it is no longer spawned.
 */
#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "actors/avatar/basic_avatar.h"
#include "projectiles/abstract_projectile.h"

// What every actor tells its passive abilities.

using engine::Vec3;
using Trigger = TypeOfTriggerAction;

void BasicAvatar::AddPAb(Trigger trigger, BasicPassiveAbility& pab) {
    // The second list changes only when the hook did, which keeps the two in step for adding and
    // removing alike.
    if (Hooks[trigger].Add(pab)) AllTPAbList.Append(pab);
}

void BasicAvatar::RemovePAb(Trigger trigger, BasicPassiveAbility& pab) {
    if (Hooks[trigger].Remove(pab)) AllTPAbList.Remove(pab);
}

void BasicAvatar::DespawnAllMyPAb() {
    for (auto* passives : {&AllTPAbList, &AllLTWPAbList}) {
        // Each passive is uninstalled while its list still stands; the list is emptied afterwards.
        for (BasicPassiveAbility& pab : *passives) pab.Uninstall();
        passives->Clear();
    }
}

// A circle of two: the action would fire a passive whose actions fire the action's own passive.
bool BasicAvatar::CheckIfWillCausePAbCircleTrigger(const BasicAbAction& action) const {
    const Trigger caused = action.TriggerTypeActWillDirectCause;
    if (caused == Trigger::Null || caused == Trigger::OnEquiped || !action.RelativePAb)
        return false;
    // Say the action belongs to a passive on OnOwnerHurt and causes OnOwnerDmgAva. A held passive
    // on OnOwnerDmgAva whose actions cause OnOwnerHurt closes the circle, and the answer is true.
    // Longer chains, through a third passive, are not looked for.
    return AllTPAbList.Find([&](const BasicPassiveAbility& other) {
        return other.TriggerActionType == caused &&
               !other.CheckIsNewCauseTriggerType(action.RelativePAb->TriggerActionType);
    });
}

// ---- What it has done. Its shots may outlive it.

void BasicAvatar::TriggerOnAtkPAb(
    std::span<const engine::SpawnRef<AbstractProjectile>> launchedProList) {
    if (SpawnState != StateOfSpawn::Spawned) return;
    Hooks.Fire(Trigger::OnOwnerAtk,
               [&](auto& pab) { pab.GetParaByOwnerAtkTrigger(launchedProList); });
}

void BasicAvatar::TriggerOnDmgAvaPAb(BasicAvatar& hittedAva, int causedDmgV, Vec3 hitPos) {
    // Damage the actor does to itself is not reported as damage to another.
    if (SpawnState != StateOfSpawn::Spawned || &hittedAva == this) return;
    Hooks.Fire(Trigger::OnOwnerDmgAva,
               [&](auto& pab) { pab.GetParaByDmgOtherTrigger(hittedAva, causedDmgV, hitPos); });
}

void BasicAvatar::TriggerOnProHitAvaPAb(BasicAvatar& hittedAva, AbstractProjectile& pro,
                                        Vec3 hitPos) {
    // The projectile has its own say and can keep its hits from triggering passives.
    if (SpawnState != StateOfSpawn::Spawned || !pro.IfTriggerProHitPAb()) return;
    Hooks.Fire(Trigger::OnOwnerProHitAva,
               [&](auto& pab) { pab.GetParaByProHitAva(&hittedAva, &pro, hitPos); });
}

void BasicAvatar::TriggerOnProHitAandOPAb(BasicAvatar* hittedAva, AbstractProjectile& pro,
                                          Vec3 hitPos) {
    if (SpawnState != StateOfSpawn::Spawned || !pro.IfTriggerProHitPAb()) return;
    // The pointer goes on unchecked, so passives on this hook must be ready for a hit without an
    // actor.
    Hooks.Fire(Trigger::OnOwnerProHitAandO,
               [&](auto& pab) { pab.GetParaByProHitAva(hittedAva, &pro, hitPos); });
}

// ---- What has happened to it

int BasicAvatar::TriggerOnBeHittedPAb(const SourceRef& source, int damage) {
    int worked = 0;
    for (BasicPassiveAbility& pab : Hooks[Trigger::OnBeHitted]) {
        pab.GetParaByBeHittedTrigger(source, damage);
        worked += pab.PAbReadyToWork();
    }
    return worked;
}

static auto TellOfHit(const SourceRef& source, int damage) {
    // Holds the source by reference, so the function must be used within the call that made it and
    // not be stored.
    return [&source, damage](auto& pab) { pab.GetParaByBeHittedTrigger(source, damage); };
}

void BasicAvatar::TriggerOnHurtPAb(const SourceRef& source, int damage) {
    Hooks.Fire(Trigger::OnOwnerHurt, TellOfHit(source, damage));
}
void BasicAvatar::TriggerOnShieldHurtPAb(const SourceRef& source, int damage) {
    Hooks.Fire(Trigger::OnOwnerShieldHurt, TellOfHit(source, damage));
}
void BasicAvatar::TriggerStructHurtPAb(const SourceRef& source, int damage) {
    Hooks.Fire(Trigger::OnOwnerStructHurt, TellOfHit(source, damage));
}

// True means that one rescue has gone to work, and those after it are not asked. A rescue still
// running ends the search with false, even if a later one would be ready.
bool BasicAvatar::TriggerOnTakeDeadlyDmgPAb() {
    for (BasicPassiveAbility& rescue : Hooks[Trigger::OnOwnerTakeDeadlyDmg]) {
        if (rescue.MainAction && rescue.MainAction->IsRunning()) return false; // one at a time
        if (rescue.PAbReadyToWork()) return true;
    }
    return false;
}

void BasicAvatar::TriggerOnHittedBackPAb() { Hooks.Fire(Trigger::OnOwnerBeHittedBack); }
void BasicAvatar::TriggerOnDeathPAb() { Hooks.Fire(Trigger::OnOwnerDeath); }
void BasicAvatar::TriggerEnterShutDownPAb() { Hooks.Fire(Trigger::OnEnterShutDown); }
void BasicAvatar::StartOnKeepAlivePAb() { Hooks.Fire(Trigger::OnOwnerKeepAlive); }
// Keeping alive is a lasting state and not a single event, so its hook is stopped as well as
// fired.
void BasicAvatar::StopOnKeepAlivePAb() { Hooks.Stop(Trigger::OnOwnerKeepAlive); }
