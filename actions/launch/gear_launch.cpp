/*
 * Launches the shots of a piece of body equipment, a single one or a series with pauses between
 * them. The condition check makes sure of the template, the launch place, the equipment and the
 * player, which the launching code then uses without asking again. Each shot is spawned in its
 * direction, remembered, given its values by the equipment and only then adjusted in damage, aim,
 * movement and drawing order. The remembered shots are what a stop can recycle, and each new
 * execution starts that list afresh.
 */
#include "actions/launch/gear_launch.h"

#include "actors/player/player.h"
#include "engine/base/random.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/body_equipment.h"
#include "equipment/independent_part.h"
#include "game/audio/sound_effect_obj.h"
#include "projectiles/basic_projectile.h"

void AbActBodyEqLaunchPro::Describe(engine::Fields<AbActBodyEqLaunchPro>& fields) {
    using B = AbActBodyEqLaunchPro;
    fields.Base<BodyEqAbAction>();
    DescribeKit(fields);
    fields.Add<&B::LaunchType, &B::AssignedLaunchPos, &B::LaunchVecType, &B::AssignedOriVec,
               &B::IfDoAccuracyCheck, &B::OffsetAngle, &B::IfNeedProFollowBE,
               &B::IfNeedFlipByPlayerToward, &B::ProRenderSort, &B::IfSyncRSortWithObj,
               &B::SyncRSortType, &B::IfDespawnProOnFailOrSusp, &B::CanBeTriggeredBySelfPro,
               &B::LaunchEffectPre, &B::EffectPos, &B::EffectSortType, &B::CoverProIfInSameLayer,
               &B::LaunchSFXPre, &B::OneByOneBreakTime, &B::IfRandomBreakTime, &B::MinBreakTime,
               &B::MaxBreakTime, &B::TargetLaunchNum, &B::IfRandomProSize, &B::MinProSize,
               &B::MaxProSize, &B::DmgRateByAAb, &B::ProSpdRateByAAb, &B::CritChanceByAAb,
               &B::HitBackRateByAAb, &B::IfUpDmgByPlayerAAbPower, &B::DmgUpRateByOneAAbPoint>();
}

bool AbActBodyEqLaunchPro::CheckSpecificExtraCond() {
    if (!TheProPre || !AssignedLaunchPos || !RelativeBodyEq || !MyPlayer) return false;
    // The independent part is only needed when it gives the direction, so other kinds of direction
    // work without one.
    if (LaunchVecType == TypeOfLaunchVec::ByIndiePartToward && !RelativeBodyEq->IndiePartObj())
        return false;
    return CanBeTriggeredBySelfPro || !WasTriggeredByOwnShot();
}

// Finds the shot behind the trigger: for damage it is the one that hurt the struck avatar,
// otherwise the one named by the event. Only shots of this very action count, not those of another
// action on the same equipment. A kill never counts as triggered by its own shot.
bool AbActBodyEqLaunchPro::WasTriggeredByOwnShot() const {
    // A passive is only ever told what belongs to its own trigger.
    using enum TypeOfTriggerAction;
    const TriggerEvent& event = Event();
    const AbstractProjectile* cause = IsTriggeredBy({OnOwnerDmgAva}) && event.AvaOwnerAtked
                                          ? event.AvaOwnerAtked->ProHurtMeThisTime.Get()
                                          : event.ProWhichHitTarget.Get();
    return cause && !IsTriggeredBy({OnPlayerKillEnermy}) && cause->GetBodyELaunchAct() == this;
}

void AbActBodyEqLaunchPro::ExecuteAction() {
    // The old series is stopped before the list is emptied, so it can't add shots to the new
    // execution's list. Shots of the earlier execution fly on and are no longer recycled by
    // StopWork.
    m_oneByOne.Stop();
    ForgetShots();
    if (LaunchType == TypeOfLaunch::JustOne)
        LaunchOnePro();
    else
        m_oneByOne = Start(LaunchOneByOne());
}

void AbActBodyEqLaunchPro::StopWork() {
    if (IsRunning()) AbActionState = StateOfAbAction::ReadyOrFinished;
    m_oneByOne.Stop();
    if (IfDespawnProOnFailOrSusp) RecycleSpawnedPro();
}

void AbActBodyEqLaunchPro::OnDespawned() {
    BodyEqAbAction::OnDespawned();
    // The shots come from a pool, so references to them must not be carried into this action's
    // next use.
    ForgetShots();
}

// It runs until it is failed, also after the last of a number.
engine::Routine AbActBodyEqLaunchPro::LaunchOneByOne() {
    AbActionState = StateOfAbAction::Running;
    const bool isEndless = LaunchType == TypeOfLaunch::OneByOneUntilActFailByOutside;
    // The state is tested again after each pause, so a change of state also ends the series. With
    // a target of 3 there are three shots and a pause after each, the last included; a target of 0
    // launches nothing.
    for (int launched = 0; IsRunning() && (isEndless || launched < TargetLaunchNum); launched++) {
        BasicProjectile& shot = LaunchOnePro();
        // Only shots of a series get a random size, as JustOne calls LaunchOnePro directly. One
        // draw serves all three axes, which keeps the shot's proportions.
        if (IfRandomProSize) {
            const float size = engine::Draws().Float(MinProSize, MaxProSize);
            shot.Object().SetLocalScale({size, size, size});
        }
        const float pause = IfRandomBreakTime ? engine::Draws().Float(MinBreakTime, MaxBreakTime)
                                              : OneByOneBreakTime;
        co_await engine::Seconds(double(pause));
    }
}

BasicProjectile& AbActBodyEqLaunchPro::LaunchOnePro() {
    if (LaunchEffectPre && EffectPos) ShowLaunchEffect();

    // Read once, so that the spawn, the obstacle check and the sound agree on the place.
    const engine::Vec3 place = AssignedLaunchPos->Position();
    // Turned before it is bound: a black hole or a saw then takes the way that its skill orders.
    auto& shot = ProPool().Spawn(*TheProPre->Find<BasicProjectile>(), place, AngleOf(Direction()));
    RememberShot(shot);
    shot.InitDataByBodyEquip(*RelativeBodyEq, *this);
    // The increase grows with the player's strength: 50 points at the default rate of 0.001 give
    // 0.05.
    if (IfUpDmgByPlayerAAbPower)
        shot.UpdateProDmgByRate(AbstractProjectile::TypeOfProExtraRate::Increase,
                                DmgUpRateByOneAAbPoint * float(MyPlayer->CurAAbStrength));

    if (IfDoAccuracyCheck) BodyEquipment::GeneralAccuracyCheck(shot, Direction(), OffsetAngle);
    if (IfNeedProFollowBE) shot.StartFollowTargetTrans(*AssignedLaunchPos);
    if (IfNeedFlipByPlayerToward) shot.FlipProByYAxis(MyPlayer->FacesLeft() ? -1 : 1);
    shot.ChangeRenderSortIndex(OrderOf(ProRenderSort));
    if (IfSyncRSortWithObj) shot.SyncRenderSortWithTargetObj(*RelativeBodyEq, SyncRSortType);
    if (CheckProSpawnPosObs(place)) shot.SetAsSpawnInObs();

    SpawnRadarToSearchTrackObj(*this);
    PlaySound(LaunchSFXPre, place);
    return shot;
}

engine::Vec2 AbActBodyEqLaunchPro::Direction() const {
    switch (LaunchVecType) {
    case TypeOfLaunchVec::DefaultByBE:
        return RelativeBodyEq->CurLaunchProVec.XY();
    case TypeOfLaunchVec::ByCursorVec:
        // A zero vector has no direction to turn the shot to, so the weapon's aim steps in.
        return MyPlayer->AimTargetDir == engine::Vec2() ? MyPlayer->WeaponAimDir
                                                        : MyPlayer->AimTargetDir;
    case TypeOfLaunchVec::DefaultHorizontal:
        return {MyPlayer->Side(), 0};
    case TypeOfLaunchVec::ByAssignedVec:
        return AssignedOriVec;
    case TypeOfLaunchVec::ByIndiePartToward:
        return RelativeBodyEq->IndiePartObj()->CurTowardVec;
    }
    return {};
}

// Counts from the equipment's own sprite: at order 10 a covering shot gets 12 and one underneath
// gets 8. The step of 2 leaves a free order between them for the launch effect.
int AbActBodyEqLaunchPro::OrderOf(RenderSortOfPro sort) const {
    if (sort == RenderSortOfPro::OnGround) return 0;
    return RelativeBodyEq->BaseSprite()->Order() + (sort == RenderSortOfPro::UnderOwner ? -2 : 2);
}

void AbActBodyEqLaunchPro::ShowLaunchEffect() const {
    // Puts the effect just before or behind shots of the same sort. With the sprite at 10 and
    // covering shots at 12, the effect gets 13 or 11; on the ground it stays at 0.
    const int besideShots = EffectSortType == RenderSortOfPro::OnGround ? 0
                            : CoverProIfInSameLayer                     ? 1
                                                                        : -1;
    EffectPool()
        .Spawn(*LaunchEffectPre, EffectPos->Position())
        .AssignSpriteRenderSort(OrderOf(EffectSortType) + besideShots);
}
