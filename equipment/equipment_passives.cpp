/*
 * Carries the passive abilities of an equipment from putting on to taking off. SpecialInitAction
 * sorts them into four lists, by long-term or trigger and by local or global, and
 * SpecialUnloadAction empties those lists again. While the equipment is worn, combat events arrive
 * at the trigger functions, which hand the event's data to the matching local trigger passives and
 * then set them to work. Global triggers don't pass through here after their setup; this class
 * keeps them only to uninstall them. The local long-term passives are switched on and off as a
 * group.
 */
#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "equipment/equipment.h"
#include "projectiles/abstract_projectile.h"

using engine::Vec3;

// ---- Coming and going

void Equipment::SpecialInitAction() {
    // The flag makes a second call harmless: without it each passive would be created and listed
    // twice. Only SpecialUnloadAction clears it, so that the next installation fills the lists
    // anew.
    if (std::exchange(m_CompleteSpecialInitAction, true)) return;

    for (const auto& pabPre : MyPAbPreGroup)
        if (pabPre) ActiveAssignedPAb(*pabPre);
    for (const auto& pab : MyPrefabBindPAbList)
        if (pab) InitMyPrefabBindPAb(*pab);
}

void Equipment::SpecialUnloadAction() {
    m_CompleteSpecialInitAction = false;
    RemoveAllPassives();
}

static bool IsLongTerm(const BasicPassiveAbility& pab) {
    return pab.PassiveTotalType == TotalTypeOfPassive::LongTermWork;
}

Equipment::Passives& Equipment::ListFor(const BasicPassiveAbility& pab, bool isLocal) {
    if (IsLongTerm(pab)) return isLocal ? AllLocalLTWPAbList : AllGlobalLTWPAbList;
    return isLocal ? AllLocalTPAbList : AllMyGlobalPAbList;
}

// A trigger passive that names no area is local as a copy, and global when it is bound in place.
BasicPassiveAbility* Equipment::ActiveAssignedPAb(const engine::SceneObject& PAbPre) {
    const auto* source = PAbPre.Find<BasicPassiveAbility>();
    if (!source) return nullptr;

    BasicPassiveAbility& pab = source->InstanPAb(*m_relativePlayer, this);
    // The default differs by kind: with no area named, a trigger counts as local here, but a
    // long-term passive counts as global.
    const bool isLocal = IsLongTerm(pab) ? pab.TriggerArea == AreaOfTrigger::LocalTrigger
                                         : pab.TriggerArea != AreaOfTrigger::GlobalTrigger;
    // Only local triggers are hung under the player's group for them. Long-term passives and
    // global triggers find their place through AttachToOwner.
    if (isLocal && !IsLongTerm(pab))
        pab.Object().SetParent(m_relativePlayer->EquipmentLocPAbInsGroup.Get(),
                               engine::Keep::Nothing);
    else
        pab.AttachToOwner();
    ListFor(pab, isLocal).emplace_back(&pab);
    pab.OnEquipedFunc();
    return &pab;
}

void Equipment::InitMyPrefabBindPAb(BasicPassiveAbility& pab) {
    pab.InitByEquipmentPrefabBind(*m_relativePlayer, *this);
    // Here only an explicit LocalTrigger is local, for both kinds. An unnamed area therefore puts
    // a trigger into AllMyGlobalPAbList, and the block below also enters it with the owner.
    const bool isLocal = pab.TriggerArea == AreaOfTrigger::LocalTrigger;
    ListFor(pab, isLocal).emplace_back(&pab);
    if (!isLocal && !IsLongTerm(pab)) {
        pab.TriggerArea = AreaOfTrigger::GlobalTrigger; // so that it leaves that list again
        pab.AddToOwnerGlobalPAbList();
    }
    pab.OnEquipedFunc();
}

void Equipment::RemoveAllPassives() {
    // Each list is emptied before its passives are uninstalled, so an Uninstall that reaches back
    // into this equipment can't disturb the loop. Those that are no longer installed are dropped
    // without a second Uninstall.
    for (Passives* list : {&AllGlobalLTWPAbList, &AllLocalLTWPAbList, &AllMyGlobalPAbList})
        for (const auto& pab : std::exchange(*list, {}))
            if (pab && pab->InstallState == StateOfInstall::Installed) pab->Uninstall();

    // Local triggers go whatever their InstallState: they are stopped first and then despawned.
    // The reference is tested again in between, because stopping a passive may already have taken
    // it away.
    for (const auto& pab : std::exchange(AllLocalTPAbList, {})) {
        if (pab) pab->TotalFailureAbility();
        if (pab) pab->DespawnThisPAb();
    }
}

void Equipment::RemoveAssignedPAbFromLocPAb(BasicPassiveAbility& pab) {
    // It leaves the list before it is stopped, so that an event set off by its end doesn't reach
    // it again.
    std::erase(AllLocalTPAbList, engine::SpawnRef(&pab));
    pab.FailurePAb();
    pab.DespawnThisPAb();
}

// ---- The local long-term passives of a weapon work only while it is in hand

void Equipment::MakeAllLocalLTWPAbWork() {
    // The loop runs over a copy of the list, so a passive that starts may add or remove others
    // without breaking the iteration.
    for (const auto& pab : Passives(AllLocalLTWPAbList))
        if (pab && pab->InstallState == StateOfInstall::Installed) pab->PAbReadyToWork();
}

void Equipment::FailureAllLocalLTWPAb() {
    for (const auto& pab : Passives(AllLocalLTWPAbList))
        if (pab && pab->InstallState == StateOfInstall::Installed) pab->TotalFailureAbility();
}

// ---- Local triggers

bool Equipment::IsOwnerSpawned() const {
    return m_relativePlayer && m_relativePlayer->SpawnState == BasicAvatar::StateOfSpawn::Spawned;
}

// By index: what a passive does may change the list.
template <class Call> void Equipment::ForEachLocal(TypeOfTriggerAction trigger, Call call) {
    // The size is read again at each step, so a passive that is added during the round still gets
    // its turn in it.
    for (size_t i = 0; i < AllLocalTPAbList.size(); i++)
        if (auto* pab = AllLocalTPAbList[i].Get(); pab && pab->TriggerActionType == trigger)
            call(*pab);
}

// The event's data must be handed over before PAbReadyToWork, since the passive may use it as soon
// as it starts. Nothing is told while the owner is absent or not spawned.
template <class Tell> void Equipment::TellLocal(TypeOfTriggerAction trigger, Tell tell) {
    if (AllLocalTPAbList.empty() || !IsOwnerSpawned()) return;
    ForEachLocal(trigger, [&](BasicPassiveAbility& pab) {
        tell(pab);
        pab.PAbReadyToWork();
    });
}

void Equipment::WorkLocal(TypeOfTriggerAction trigger) {
    TellLocal(trigger, [](auto&) {});
}

void Equipment::WorkLocal(TypeOfTriggerAction trigger, BasicWeapon& weapon) {
    TellLocal(trigger, [&](auto& pab) { pab.GetParaByWeaponTrigger(weapon); });
}

// Unlike TellLocal, this doesn't ask whether the owner is spawned, so what was started can also be
// ended after the owner has gone.
void Equipment::EndLocal(TypeOfTriggerAction trigger) {
    ForEachLocal(trigger, [](auto& pab) { pab.FailurePAb(); });
}

void Equipment::TotallyFailLocal(TypeOfTriggerAction trigger) {
    ForEachLocal(trigger, [](auto& pab) { pab.TotalFailureAbility(); });
}

void Equipment::TriggerOnAtkLocPAb(
    std::span<const engine::SpawnRef<AbstractProjectile>> launchedProList) {
    TellLocal(TypeOfTriggerAction::OnOwnerAtk,
              [&](auto& pab) { pab.GetParaByOwnerAtkTrigger(launchedProList); });
}

void Equipment::TriggerOnDmgEnemyLocalPAb(BasicAvatar& targetAva, int dmgValue, Vec3 dmgPos) {
    TellLocal(TypeOfTriggerAction::OnOwnerDmgAva,
              [&](auto& pab) { pab.GetParaByDmgOtherTrigger(targetAva, dmgValue, dmgPos); });
}

void Equipment::TriggerOnProHitAvaLocPAb(BasicAvatar* hittedAva, AbstractProjectile& thePro,
                                         Vec3 hitPos) {
    // The projectile itself decides whether its hits count for passives. If it says no, the event
    // ends here for the whole list.
    if (!thePro.IfTriggerProHitPAb()) return;
    TellLocal(TypeOfTriggerAction::OnOwnerProHitAva,
              [&](auto& pab) { pab.GetParaByProHitAva(hittedAva, &thePro, hitPos); });
}

void Equipment::TriggerOnProHitAandOLocalPAb(BasicAvatar* hittedAva, AbstractProjectile& thePro,
                                             Vec3 hitPos) {
    if (!thePro.IfTriggerProHitPAb()) return;
    TellLocal(TypeOfTriggerAction::OnOwnerProHitAandO,
              [&](auto& pab) { pab.GetParaByProHitAva(hittedAva, &thePro, hitPos); });
}

void Equipment::TriggerOnProRecycleLocalPAb(AbstractProjectile& thePro) {
    // A recycled projectile has no victim, so the passives get null for it, and the projectile's
    // own position in place of a hit position.
    if (!thePro.IfTriggerProHitPAb()) return;
    TellLocal(TypeOfTriggerAction::OnProRecycle, [&](auto& pab) {
        pab.GetParaByProHitAva(nullptr, &thePro, thePro.Object().Position());
    });
}

void Equipment::TriggerOnKillEnemyLocPAb(BasicAvatar& enemy) {
    TellLocal(TypeOfTriggerAction::OnPlayerKillEnermy,
              [&](auto& pab) { pab.GetParaByKillOtherTrigger(enemy); });
}

void Equipment::TriggerOffKillEnemyLocPAb() { EndLocal(TypeOfTriggerAction::OnPlayerKillEnermy); }

// Charging lasts, so it has two ends: the passives begin here and are ended by
// StopOnWeaponChargeLocPAb, which looks for the same trigger type.
void Equipment::StartOnWeaponChargeLocPAb() {
    WorkLocal(TypeOfTriggerAction::OnPlayerWeaponCharge);
}

void Equipment::StopOnWeaponChargeLocPAb() { EndLocal(TypeOfTriggerAction::OnPlayerWeaponCharge); }
