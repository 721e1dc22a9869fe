/*
 * Launches one shot from a place and in a direction that are either set by hand or read from the
 * event that triggered the passive. CheckSpecificExtraCond first refuses triggers that can't
 * supply what the rule needs. ExecuteAction then launches at once or after a delay, and ActuLaunch
 * looks for the origin only at that moment, so a delayed shot starts from where things are by
 * then. The kinds at the end change the aim, the condition or the homing and leave the rest to the
 * base.
 */
#include "actions/launch/single_launch.h"

#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "projectiles/basic_projectile.h"

// A starting point that may be missing: without a place FindOrigin goes on to its next candidate.
// The node stays null where only a position is known, as with a custom place or a random point in
// a room, and then the shot isn't hung on anything.
struct AbActLaunchSinglePro::Origin {
    std::optional<engine::Vec3> place;
    engine::Vec2 toward{1, 0};
    engine::SceneObject* node = nullptr; // what the shot may be hung on

    static Origin At(engine::SceneObject& node, engine::Vec2 toward = {1, 0}) {
        return {node.Position(), toward, &node};
    }
    template <class Pointer> static Origin AtIfAny(const Pointer& thing) {
        return thing ? At(thing->Object()) : Origin();
    }
};

void AbActLaunchSinglePro::Describe(engine::Fields<AbActLaunchSinglePro>& fields) {
    using S = AbActLaunchSinglePro;
    fields.Base<AbActLaunchProjectile>();
    fields
        .Add<&S::LaunchPosAndVecType, &S::PAbProLaunchVecType, &S::AssignedLaunchPos,
             &S::AssignedLaunchVec, &S::RandomRadiusOfSpawnPos, &S::IfOffsetAngle,
             &S::MaxOffsetAngle, &S::IfNeedProFollowOwner, &S::IfNeedReparentToLaunchPos,
             &S::IfNeedFlipByOwnerToward, &S::NeedCustomVec, &S::DelyActive, &S::DelyActiveTime>();
}

void AbActLaunchSinglePro::UpdateParamByLaunchData(const LaunchActData& data, int relProID) {
    // The table counts its rules as they are counted here.
    LaunchPosAndVecType = TypeOfLaunchPosAndVec(data.LaunchPosAndVecType);
    PAbProLaunchVecType = TypeOfProLaunchVec(data.PAbProLaunchVecType);
    if (data.AssignLaunchPosHere) {
        // The new node is a child of this object and moves with it; the table gives its offset
        // from there.
        AssignedLaunchPos = &engine::SceneObject::Create("LaunchPos", &Object());
        AssignedLaunchPos->SetLocalPosition(data.AssignLaunchPos);
    }
    if (data.AssignLaunchVecHere) AssignedLaunchVec = data.AssignLaunchVec.XY();
    RandomRadiusOfSpawnPos = data.RandomRadiusOfSpawnPos;
    IfOffsetAngle = data.IfOffsetAngle;
    MaxOffsetAngle = data.MaxOffsetAngle;
    IfNeedProFollowOwner = data.IfNeedProFollowOwner;
    IfNeedFlipByOwnerToward = data.IfNeedFlipByOwnerToward;
    NeedCustomVec = data.NeedCustomVec;
    TakeConditionsShotAndShake(data, relProID);
}

// ---- Whether it launches

bool AbActLaunchSinglePro::CheckSpecificExtraCond() {
    // A custom launch needs nothing but its place. Other rules read the passive, so it has to be
    // there before SuitsThePassive is asked.
    const bool hasOrigin = LaunchPosAndVecType == TypeOfLaunchPosAndVec::ByCustom
                               ? bool(AssignedLaunchPos)
                               : RelativePAb && SuitsThePassive();
    return hasOrigin && AbActLaunchProjectile::CheckSpecificExtraCond();
}

// Asks whether the trigger can fill what OriginByPassive reads under the same rule, so the two
// switches must be changed together. AtKilledEnemyPos, for example, accepts kills alone because it
// reads EnemyWhoPlayerKilled.
bool AbActLaunchSinglePro::SuitsThePassive() const {
    using enum TypeOfProLaunchVec;
    using enum TypeOfTriggerAction;
    switch (PAbProLaunchVecType) {
    case DefaultAtOwnerPos:
        return bool(MyAvaOwner);
    case FromOwnerToAtker:
        return IsTriggeredBy({OnBeHitted, OnOwnerHurt});
    case FromOwnerToHittedAva:
        return IsTriggeredBy({OnOwnerDmgAva, OnOwnerProHitAva});
    case DefaultAtProHitPos:
        return IsTriggeredBy(
            {OnOwnerProHitAva, OnOwnerProHitAandO, OnPlayerKillEnermy, OnProRecycle});
    case FromFirePosToAtkVec:
        // Only a player has to hold a weapon. An enemy without one launches from itself, along its
        // own aim.
        return !MyPlayer || WeaponInHand();
    case AtPAbPosition:
        return true;
    case AtPosOfEnemyInDot:
        return IsTriggeredBy({OnFlameDotPerHop, OnFlameDotEnd});
    case AtPosOfTriggerAm:
        return IsTriggeredBy({OnSummonAM, OnRecycleAM, OnAmDealDmg});
    case AtWeaponFirePos:
        return RelativePAb->MyPlayerOwner && WeaponInHand();
    case AtKilledEnemyPos:
        return IsTriggeredBy({OnPlayerKillEnermy});
    case RandomPosInRoom:
        return MyAvaOwner && MyAvaOwner->RelativeDungRoom() &&
               MyAvaOwner->RelativeDungRoom()->CurIfPlayerInRoom;
    }
    // The rule may be a number cast from the table. One without a case above never launches.
    return false;
}

// ---- Where

AbActLaunchSinglePro::Origin AbActLaunchSinglePro::FindOrigin() const {
    // It has a place from the start, so every way out of this method returns one.
    Origin lost{Object().Position()}; // after a delay anything may be gone
    if (LaunchPosAndVecType == TypeOfLaunchPosAndVec::ByCustom) {
        if (AssignedLaunchPos) return {AssignedLaunchPos->Position(), AssignedLaunchVec};
        lost.toward = AssignedLaunchVec;
    } else {
        const TriggerEvent& event = Event(); // a kill by burning has no shot
        // The rule's own place comes first, then the killed enemy, the avatar that was hit and the
        // owner. After a kill by burning under DefaultAtProHitPos the first is empty, so the shot
        // starts at the killed enemy and points along {1, 0}.
        for (const Origin& origin :
             {OriginByPassive(), Origin::AtIfAny(event.EnemyWhoPlayerKilled),
              Origin::AtIfAny(event.AvaOwnerAtked), Origin::AtIfAny(MyAvaOwner)})
            if (origin.place) return origin;
    }
    engine::LogWarning("<color=red> 出现了空引用：{} </color>", Object().Name());
    return lost;
}

// Without a place when what its rule names isn't there.
AbActLaunchSinglePro::Origin AbActLaunchSinglePro::OriginByPassive() const {
    const TriggerEvent& event = Event();
    BasicAvatar* owner = MyAvaOwner.Get();
    const BasicWeapon* weapon = WeaponInHand();
    // Uses the owner unchecked, so each caller tests it first. The direction isn't normalized: its
    // length is the distance between the two.
    const auto fromOwnerTo = [&](const BasicAvatar& other) {
        return Origin::At(owner->Object(), (other.Position() - owner->Position()).XY());
    };

    using enum TypeOfProLaunchVec;
    switch (PAbProLaunchVecType) {
    case DefaultAtOwnerPos:
        return owner ? Origin{owner->Position()} : Origin();
    case FromOwnerToAtker:
        if (!owner) return {};
        // The owner may be hurt without an attacker; the shot then leaves it in a random
        // direction.
        return event.AvaWhoAtkOwner ? fromOwnerTo(*event.AvaWhoAtkOwner)
                                    : Origin::At(owner->Object(), engine::Draws().InUnitDisc());
    case FromOwnerToHittedAva:
        return owner && event.AvaOwnerAtked ? fromOwnerTo(*event.AvaOwnerAtked) : Origin();
    case DefaultAtProHitPos:
        return Origin::AtIfAny(event.ProWhichHitTarget);
    case FromFirePosToAtkVec:
        // A borrowed shot's place wins over the weapon and the enemy's aim, and leaves the
        // direction at {1, 0}.
        if (const auto place = PlaceOfBorrowedShot()) return {*place};
        if (weapon) return Origin::At(weapon->DefFirePosition(), MyPlayer->WeaponAimDir);
        return MyEnemy ? Origin::At(MyEnemy->Object(), MyEnemy->CurAimVec) : Origin();
    case AtPAbPosition:
        return Origin::AtIfAny(RelativePAb);
    case AtPosOfEnemyInDot:
        return Origin::AtIfAny(event.EnemyHurtByDot);
    case AtPosOfTriggerAm:
        return Origin::AtIfAny(event.TheTriggerAm);
    case AtWeaponFirePos:
        return weapon ? Origin::At(weapon->DefFirePosition()) : Origin();
    case AtKilledEnemyPos:
        return Origin::AtIfAny(event.EnemyWhoPlayerKilled);
    case RandomPosInRoom:
        if (const DungeonRoom* room = owner ? owner->RelativeDungRoom() : nullptr)
            return {room->RandomGetRoomGroundPos(owner->Position(), RandomRadiusOfSpawnPos, 0)};
    }
    return {};
}

// ---- The launch

void AbActLaunchSinglePro::ExecuteAction() {
    if (!DelyActive)
        ActuLaunch();
    else if (!m_CoroDelyLaunch.IsRunning())
        m_CoroDelyLaunch = Start(LaunchLater());
}

void AbActLaunchSinglePro::StopWork() {
    AbActLaunchProjectile::StopWork();
    // Otherwise a launch that still waits would come after the action has stopped.
    m_CoroDelyLaunch.Stop();
}

engine::Routine AbActLaunchSinglePro::LaunchLater() {
    co_await engine::Seconds(double(DelyActiveTime));
    ActuLaunch();
}

void AbActLaunchSinglePro::ActuLaunch() {
    const Origin origin = FindOrigin();
    // The place can be read without a test, since FindOrigin never returns without one.
    // NeedCustomVec replaces the direction and leaves the place to the rule.
    LaunchProjectile(*origin.place, NeedCustomVec ? AssignedLaunchVec : origin.toward);
    AfterAllProLaunched();

    BasicProjectile* shot = SpawnedPro();
    if (!shot) return;
    // An override of LaunchProjectile may have aimed elsewhere than origin.toward, so the turn
    // starts from LaunchTowardVec. A MaxOffsetAngle of 10 draws a turn between -10 and 10 degrees.
    if (IfOffsetAngle)
        shot->SetTowardVec(
            Rotated(LaunchTowardVec, engine::Draws().Float(-MaxOffsetAngle, MaxOffsetAngle)));
    if (IfNeedProFollowOwner && MyAvaOwner) shot->StartFollowTargetTrans(MyAvaOwner->Object());
    if (IfNeedReparentToLaunchPos && origin.node) shot->Object().SetParent(origin.node);
    if (IfNeedFlipByOwnerToward && MyAvaOwner)
        shot->FlipProByYAxis(MyAvaOwner->FacesLeft() ? -1 : 1);
}

// ---- Its kinds

void AbActFireBallWhenOHAtk::Describe(engine::Fields<AbActFireBallWhenOHAtk>& fields) {
    fields.Base<AbActLaunchSinglePro>();
    fields.Add<&AbActFireBallWhenOHAtk::m_PerRandomAngle,
               &AbActFireBallWhenOHAtk::m_randomIndexLim>();
}

void AbActFireBallWhenOHAtk::LaunchProjectile(engine::Vec3 launchPos, engine::Vec2 towardVec) {
    const int steps = engine::Draws().IntThrough(-m_randomIndexLim, m_randomIndexLim);
    // For a player the weapon's aim replaces the direction passed in, a custom one included. The
    // spread comes in whole steps: a limit of 2 with 10 degrees each turns the shot by -20 to 20
    // in tens.
    const engine::Vec2 aim = MyPlayer ? MyPlayer->WeaponAimDir : towardVec;
    AbActLaunchSinglePro::LaunchProjectile(launchPos,
                                           Rotated(aim, m_PerRandomAngle * float(steps)));
}

bool AbActHeatWaveWhenExOHW::CheckSpecificExtraCond() {
    using enum TypeOfTriggerAction;
    // Done before the conditions, so even a refused trigger leaves no earlier shot in
    // SpawnedPro(); those shots fly on. The conditions below replace the base's and don't add to
    // them.
    ForgetShots();
    return IsTriggeredBy({OnPlayerStoreWeapon, OnPlayerOpenWeapon}) && WeaponInHand() &&
           WeaponInHand()->HeatState() == StateOfHeat::OverHeat;
}

void AbActLaunchTrackProToHittedAva::Describe(
    engine::Fields<AbActLaunchTrackProToHittedAva>& fields) {
    using T = AbActLaunchTrackProToHittedAva;
    fields.Base<AbActLaunchSinglePro>();
    fields.Add<&T::TrackRotateSpd, &T::TrackDelayTime>();
}

bool AbActLaunchTrackProToHittedAva::CheckSpecificExtraCond() {
    // The target of the homing is the avatar that was hit, so other triggers are refused before
    // the base's own conditions are asked.
    return IsTriggeredBy({TypeOfTriggerAction::OnOwnerProHitAva}) &&
           AbActLaunchSinglePro::CheckSpecificExtraCond();
}

void AbActLaunchTrackProToHittedAva::ExecuteAction() {
    AbActLaunchSinglePro::ExecuteAction();
    BasicProjectile* shot = SpawnedPro();
    // With nobody to home on, the shot keeps the course that the base gave it.
    if (!shot || !Event().AvaOwnerAtked) return;

    // The shot first swerves to one side by 30 to 75 degrees in steps of 15, and the homing has to
    // bring it round. A side of -1 and a draw of 3, for example, turn it by -45.
    const float side = engine::Draws().Chance(0.5f) ? 1 : -1;
    shot->SetTowardVec(
        Rotated(LaunchTowardVec, side * 15 * float(engine::Draws().IntThrough(2, 5))));
    shot->ToggleProTrackByOutside(true);
    shot->AssignTrackData(Event().AvaOwnerAtked->Object(), TrackRotateSpd, TrackDelayTime);
}
