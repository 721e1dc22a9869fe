/*
 * Keeps track of the machines that three skills put on the field. Each skill lets a summon action
 * make a machine, fetches it with LastSummonedBy and holds it in a list of references that may
 * turn null, so they are tested before use. Deaths and recycling report back into such lists,
 * which is why killing works on a separate list. The carrier also has a flag that finds targets;
 * they go to the drones already listed and to each later one as it appears.
 */
#include "abilities/skills/summoning_skills.h"

#include "abilities/skills/skill_aim.h"
#include "actions/automata/summon_actions.h"
#include "actions/gear/gear_animation.h"
#include "actions/launch/gear_launch.h"
#include "enemies/automata/carrier_drones.h"
#include "enemies/automata/warden_pillar.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "equipment/body_equipment.h"
#include "game/flow/level/main_level_scene.h"

// By value: each death comes back to take the dead one off the list.
template <class Machine> static void KillAll(std::vector<engine::SpawnRef<Machine>> machines) {
    for (const auto& machine : machines)
        if (machine) machine->Death();
}

// Absent when the summons has yielded none.
template <class Machine> static Machine* LastSummonedBy(const AbActSummonAm& summons) {
    // Knows only the latest machine, so it has to be asked after each single summons, before the
    // next one.
    return summons.SpawnedAMThisTime ? summons.SpawnedAMThisTime->As<Machine>() : nullptr;
}

// ---- Mini aircraft carrier

static constexpr float k_shortestFlagTime = 5;
static constexpr float k_strengthForOneSecond = 60;

void AAb_MiniAC::Describe(engine::Fields<AAb_MiniAC>& fields) {
    using C = AAb_MiniAC;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&C::FvNumOfLv1, &C::FvNumOfLv2, &C::MaxReleaseRadius, &C::KeepSummonFvAct,
               &C::CloseCabinAct>();
    // These two are registered under names other than their members'. FlightFlagLastTime is also
    // the method that returns this value with the strength added.
    fields.AddAs<&C::m_flightFlag>("FlightFlag");
    fields.AddAs<&C::OriFlagLastTime>("FlightFlagLastTime");
}

float AAb_MiniAC::FlightFlagLastTime() const {
    // The minimum applies before strength is added: a base of 8 with strength 120 gives 10 s, a
    // base of 3 gives 5 + 2 = 7 s.
    return std::max(OriFlagLastTime, k_shortestFlagTime) + Strength() / k_strengthForOneSecond;
}

bool AAb_MiniAC::BombingPermitOfLv3() const { return CurAAbLevel() == LevelOfAAb::Lv3; }

void AAb_MiniAC::SetWing(int vehicles, float secondsApart) {
    KeepSummonFvAct->TargetSummonNum = vehicles;
    KeepSummonFvAct->SummonBreakTime = secondsApart;
}

void AAb_MiniAC::AssignRelativeObj(const AbilityOwner& owner) {
    BasicBEActiveAb::AssignRelativeObj(owner);
    // Each connection is kept in a member, so assigning an owner again replaces it and a drone is
    // not handled twice.
    m_eachSummoned = KeepSummonFvAct->EachAmSummonedEvent.Connect([this] { OnVehicleSummoned(); });
    m_allSummoned = KeepSummonFvAct->OnActCompletedEvent.Connect([this] { OnAllSummoned(); });
}

template <class Call> void AAb_MiniAC::ForEachVehicle(Call call) const {
    // The call must not change the list while it is walked; whatever kills drones goes through
    // KillAll instead.
    for (const auto& vehicle : MyActivedFVList)
        if (vehicle) call(*vehicle);
}

void AAb_MiniAC::OnReleased() {
    // Set before the flag starts, because the flag can ask for it through TargetPos().
    m_targetPos = GetPosInMaxRange(MaxReleaseRadius);
    m_targetObj = nullptr;
    m_allFvHasReleased = false;
    // Forgets drones of an earlier release without killing them. When they are recycled later they
    // are no longer listed and get no orders from here.
    MyActivedFVList.clear();

    m_flightFlag->Object().SetActive(true);
    // Takes the flag out of the armor's own hierarchy, so that it does not move along with the
    // mecha.
    m_flightFlag->Object().SetParent(MainLevelScene::Instance()->GPComponentPool().Node());
    m_flightFlag->InitData();
    m_flightFlag->StartSearchWork();
}

void AAb_MiniAC::OnVehicleSummoned() {
    auto* vehicle = LastSummonedBy<MiniACFlyingVehicle>(*KeepSummonFvAct);
    if (!vehicle) return;

    MyActivedFVList.push_back(vehicle);
    // A target may have been found while the wing was still starting; a late drone learns of it
    // here, before it takes off.
    if (m_targetObj) vehicle->ReceiveNewTargetFromAC(*m_targetObj);
    vehicle->StartMyFlight();
}

void AAb_MiniAC::OnAllSummoned() {
    if (SkillReleaseState() == StateOfSkillRelease::NotWorking) return;

    CloseCabinAct->ReadyToExeAction();
    // Stays false if no drone came out. Once true, SuspendAbility leaves the wing alone.
    m_allFvHasReleased = !MyActivedFVList.empty();
    if (m_targetObj) SendAllAfterTarget();
}

void AAb_MiniAC::ReceiveTargetFromFlag(engine::SceneObject& target) {
    m_targetObj = &target;
    m_flightFlag->Object().SetPosition(target.Position());
    SendAllAfterTarget();
}

void AAb_MiniAC::SendAllAfterTarget() const {
    // Needs a target: ReceiveTargetFromFlag has just set one, and OnAllSummoned tests for it.
    ForEachVehicle([&](auto& vehicle) { vehicle.ReceiveNewTargetFromAC(*m_targetObj); });
}

void AAb_MiniAC::CleanTargetOfAllFv() {
    m_targetObj = nullptr;
    ForEachVehicle([](auto& vehicle) { vehicle.CleanMyTargetObj(); });
}

void AAb_MiniAC::SuspendAllFvBehav() {
    ForEachVehicle([](auto& vehicle) { vehicle.SuspendAllBehaviour(); });
}

void AAb_MiniAC::OnRecycleFV(MiniACFlyingVehicle& vehicle) {
    const auto isGone = [&](const auto& listed) { return !listed || listed == &vehicle; };
    // Also clears out null entries. With one null and this drone listed, both go and the wing
    // counts as returned. An unlisted drone removes nothing, so an empty list does not report the
    // return again.
    if (std::erase_if(MyActivedFVList, isGone) > 0 && MyActivedFVList.empty()) OnAllReturned();
}

void AAb_MiniAC::OnAllReturned() {
    m_flightFlag->CancleReturnTimer();
    m_allFvHasReleased = false;
}

void AAb_MiniAC::ForceRecycleAllFv() {
    m_flightFlag->ReturnToBase();
    // The list is emptied before the first death, so that drones reporting back find no entry and
    // OnAllReturned runs just once, below.
    KillAll(std::exchange(MyActivedFVList, {}));
    OnAllReturned();
}

void AAb_MiniAC::SuspendAbility() {
    BasicBEActiveAb::SuspendAbility();
    // A complete wing fights on without the skill. One broken off while starting is halted, loses
    // its target and has its flag called back.
    if (m_allFvHasReleased) return;

    SuspendAllFvBehav();
    CleanTargetOfAllFv();
    m_flightFlag->ReturnToBase();
}

void AAb_MiniAC::TotalFailureAbility() {
    BasicBEActiveAb::TotalFailureAbility();
    ForceRecycleAllFv();
}

// ---- Samurai legacy

void AAb_SamuraiLegacy::Describe(engine::Fields<AAb_SamuraiLegacy>& fields) {
    using S = AAb_SamuraiLegacy;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&S::ElecReduceRate, &S::MSlashPro01, &S::MSlashPro02, &S::LaunchProAct,
               &S::SummonAmAct>();
}

void AAb_SamuraiLegacy::UpdateAAbFuncByEachAAbStrength() {
    // With the default rate, strength 100 gives 100 × 0.002 = 0.2.
    UpdateLocalElecCostVoidRate(ElecReduceRate * Strength());
}

void AAb_SamuraiLegacy::ChangeAAbFuncByLv1() { LaunchProAct->TheProPre = MSlashPro01; }
void AAb_SamuraiLegacy::ChangeAAbFuncByLv2() { LaunchProAct->TheProPre = MSlashPro02; }

void AAb_SamuraiLegacy::CompleteActiveAb() {
    // A repeated call after the release has ended must not summon further blades.
    if (!IsReleasing()) return;

    BasicBEActiveAb::CompleteActiveAb();
    std::erase_if(ActivedKatanaList, [](const auto& blade) { return !blade || blade->IsDead(); });
    // The action runs once per blade, and each blade is listed before the next one takes its place
    // as the latest.
    for (int blades = CurAAbLevel() == LevelOfAAb::Lv3 ? 2 : 1; blades > 0; blades--) {
        SummonAmAct->ReadyToExeAction();
        if (auto* blade = LastSummonedBy<Automata>(*SummonAmAct))
            ActivedKatanaList.push_back(blade);
    }
}

void AAb_SamuraiLegacy::OnMyBodyEqBeUnload() {
    BasicBEActiveAb::OnMyBodyEqBeUnload();
    KillAll(std::exchange(ActivedKatanaList, {}));
}

// ---- Warden

void AAb_Warden::Describe(engine::Fields<AAb_Warden>& fields) {
    using W = AAb_Warden;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&W::SummonAmAct, &W::MaxReleaseDis, &W::OriginMaxNumOfPillar, &W::Lv2MaxNumOfPillar,
               &W::TriggerLinkDis>();
}

bool AAb_Warden::DealEMPOnPlacedFlag() const { return CurAAbLevel() == LevelOfAAb::Lv3; }

int AAb_Warden::CurMaxNumOfPillar() const {
    return CurAAbLevel() >= LevelOfAAb::Lv2 ? Lv2MaxNumOfPillar : OriginMaxNumOfPillar;
}

void AAb_Warden::AssignRelativeObj(const AbilityOwner& owner) {
    BasicBEActiveAb::AssignRelativeObj(owner);
    ActivedWPList.clear();
}

void AAb_Warden::OnReleased() {
    // Has to precede the summons, which places the pillar at the position ordered here.
    OrderTargetByAim(*this, MyBodyEqOwner->Object().Position(), MaxReleaseDis);
    SummonAmAct->ReadyToExeAction();
    if (auto* pillar = LastSummonedBy<WardenPillar>(*SummonAmAct)) ActivedWPList.push_back(pillar);

    std::erase(ActivedWPList, nullptr);
    const int tooMany = int(ActivedWPList.size()) - CurMaxNumOfPillar();
    // Null entries are gone by now, so only real pillars count: with 6 listed and 5 allowed, the
    // first and oldest dies. The range is copied because WhenPillarAmDeath erases from the list
    // meanwhile.
    if (tooMany > 0)
        KillAll<WardenPillar>({ActivedWPList.begin(), ActivedWPList.begin() + tooMany});
    OnEndSkillReleaseAnim();
}

// Links the pillar to the nearest free one within TriggerLinkDis, the limit included. With others
// at 4, 7 and 10.5 and a limit of 10 it takes the one at 4; at equal distance the older one wins.
void AAb_Warden::CheckPillarLink(WardenPillar& pillar) {
    WardenPillar* nearest = nullptr;
    float nearestDistance = 0;
    for (const auto& other : ActivedWPList) {
        // Passes over a pillar that another already links to, and one that links to this pillar,
        // as that would string a second line between the same two.
        if (!other || other == &pillar || other->WpWhichLinkMe || other->WpWhichILink == &pillar)
            continue;
        const float distance = Distance(other->Position(), pillar.Position());
        if (distance <= TriggerLinkDis && (!nearest || distance < nearestDistance)) {
            nearest = other.Get();
            nearestDistance = distance;
        }
    }
    if (nearest) pillar.LinkTheWp(*nearest, nearestDistance);
}

void AAb_Warden::WhenPillarAmDeath(WardenPillar& pillar) { std::erase(ActivedWPList, &pillar); }
