/*
 * Fires an enemy's projectiles by overriding the steps of the base launch action: where a shot
 * starts, which way it goes, how a fan spreads, who owns it and how it tracks. Derived actions
 * change only some steps, for a fixed direction, an additional effect or a choice among several
 * muzzles. That last one shares its choice through AssignedLaunchPos, EffectSpawnTrans and
 * m_CurLaunchPosIndex, so choosing a launch point also changes what later steps read. The final
 * class fires nothing: its routine holds the aim frame by frame, then ends the ability.
 */
#include "actions/enemies/enemy_launch.h"

#include "actors/radar_detecter.h"
#include "data/holders/template_holders.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/enemy.h"
#include "engine/base/random.h"
#include "engine/collision/queries.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "equipment/weapon/basic_weapon.h"
#include "projectiles/basic_projectile.h"

using namespace engine;

void AbActEnemyLaunchPro::Describe(Fields<AbActEnemyLaunchPro>& fields) {
    using A = AbActEnemyLaunchPro;
    fields.Base<BehavLaunchAction>();
    fields.Add<&A::LaunchPosType, &A::LaunchVecType, &A::SetLaunchPosRotateIfForceToFace,
               &A::ScatterInBothSide, &A::CircusTrack, &A::IfHasMaxTrackTime, &A::MaxTrackTime>();
    fields.AddAs<&A::m_flipsWithOwner>("IfFlipProByEnemyToward");
    fields.AddAs<&A::m_slowsScatter>("ReduceScatterSpd");
    fields.AddAs<&A::m_wallsStopShots>("CheckInObsAsNormalPro");
}

// A launch at the target needs one, since ChooseLaunchPos() then returns the target itself. The
// other steps use MyEnemy without asking again.
bool AbActEnemyLaunchPro::CheckSpecificExtraCond() {
    return MyEnemy && HasProjectileTemplate() &&
           (LaunchPosType != TypeOfLaunchPos::AtEnemyTargetObjPos || MyEnemy->CurrentTarget);
}

SceneObject* AbActEnemyLaunchPro::ChooseLaunchPos() {
    return LaunchPosType == TypeOfLaunchPos::AtEnemyTargetObjPos ? MyEnemy->CurrentTarget.Get()
                                                                 : AssignedLaunchPos.Get();
}

// Where a block hides the muzzle, the shot would end in it. Whoever stands next to its owner would
// be behind the shot, or behind a block's edge. Then its owner shoots from where it took aim, or
// from the knee at whom it needn't aim.
Vec2 AbActEnemyLaunchPro::StartAt(const SceneObject& launchPos) const {
    static constexpr Vec2 k_knee{0, 0.1f};

    const Vec3 muzzle = launchPos.Position(), own = MyEnemy->Position();
    if (m_followsMuzzle || LaunchPosType != TypeOfLaunchPos::ByRelativeTrans) return muzzle.XY();

    const bool isHidden = m_wallsStopShots && CheckProSpawnPosObs(muzzle);
    // A ring that always lies the same way, such as that of a clap, bursts where it is.
    const bool isMeantForTarget =
        LaunchVecType == TypeOfLaunchVec::DefaultByEnemyAim ||
        (ScatterAngle >= 360 && LaunchVecType != TypeOfLaunchVec::ByAssignedVec);
    // A target nearer than the muzzle counts as too near, however small k_nextToIt is. With the
    // muzzle 1.5 out and the target 1.2 away, an aimed shot starts further back, as from the
    // muzzle it would begin beyond its target.
    const float tooNear = std::max(Distance(own, muzzle), BehavAvatar::k_nextToIt);
    const float distance =
        MyEnemy->CurrentTarget ? Distance(own, MyEnemy->CurrentTarget->Position()) : k_endless;
    if (!isHidden && !(isMeantForTarget && distance < tooNear)) return muzzle.XY();

    // An aimed shot moves back to the weapon part only while the target is at least k_nextToIt
    // away. Closer than that, or without a weapon part, it starts just above the owner's own
    // position.
    const bool hasAimed = isMeantForTarget && distance >= BehavAvatar::k_nextToIt;
    return hasAimed && MyEnemy->IndieWeaponPart ? MyEnemy->IndieWeaponPart->Position().XY()
                                                : own.XY() + k_knee;
}

Vec2 AbActEnemyLaunchPro::ChooseToward(SceneObject& launchPos) {
    // Only a muzzle of its own: the launch point may be the target itself.
    if (SetLaunchPosRotateIfForceToFace && AssignedLaunchPos) {
        // The muzzle is turned before BaseToward() is asked, so whatever that reads from the
        // muzzle is already the new rotation. With ByAssignedTransToward and a target, the second
        // call has the last word.
        if (AssignedLaunchPos == &launchPos) launchPos.SetRight(MyEnemy->CurAimVec);
        if (LaunchVecType == TypeOfLaunchVec::ByAssignedTransToward && MyEnemy->CurrentTarget)
            MyEnemy->CheckDirection(*AssignedLaunchPos, MyEnemy->CurrentTarget->Position());
    }
    return BaseToward();
}

Vec2 AbActEnemyLaunchPro::BaseToward() const {
    // Both parts are drawn on their own, so the vector isn't of unit length: it can be anything
    // from 0 to about 1.41 long.
    if (LaunchVecType == TypeOfLaunchVec::ByRandomToward)
        return {Draws().Float(-1, 1), Draws().Float(-1, 1)};
    return CommonToward(CommonLaunchVec(LaunchVecType));
}

// The further out a shot lies, the more it may stray; the first one never does.
float AbActEnemyLaunchPro::ScatterTurn(int index) const {
    // Starts at one edge and steps across. With an angle of 60, a step of 15 and no jitter, shots
    // 0, 2 and 4 turn by -30, 0 and 30. Jitter counts half here and grows with the index.
    if (!ScatterInBothSide)
        return -ScatterAngle / 2 + ScatterStep() * float(index) * (1 + ScatterJitter() / 2);

    // Alternates around the middle, relying on integer division: indexes 0 to 4 give 0, +1, -1, +2
    // and -2 steps. Shot 0 gets 0 steps, so jitter can't move it.
    const float side = index % 2 == 1 ? 1 : -1;
    return side * ScatterStep() * float((index + 1) / 2) * (1 + ScatterJitter());
}

void AbActEnemyLaunchPro::GiveToOwner(BasicProjectile& pro) {
    pro.InitDataByEnemy(*MyEnemy, *this);
}

void AbActEnemyLaunchPro::SetUpShot(BasicProjectile& shot, Vec2 toward) {
    BehavLaunchAction::SetUpShot(shot, toward);
    if (CircusTrack) shot.SetIfCircusTrack(true);
}

void AbActEnemyLaunchPro::ShowMuzzleFlash(SceneObject& launchPos) {
    auto* flash = ShowLaunchEffect(TypeOfEffectRenderSort::CoverCoverOwner, MyEnemy->FacesLeft());
    if (flash && IfEffectFollowSpawnPos) flash->StarttoFollowTrans(launchPos);
}

// All enemies search with the same radar; their own template only says that they do.
const SceneObject* AbActEnemyLaunchPro::RadarTemplate() const {
    const bool searches = TrackRadarPre && TrackRadarPre->Find<RadarDetecter>();
    return searches ? ZoDirovu::PrefabLoader::TrackRadarPre() : nullptr;
}

void AbActEnemyLaunchPro::SendAfter(BasicProjectile& shot, SceneObject& target) const {
    // The limit applies by default, with a MaxTrackTime of 2. Only without it does the base action
    // hand over the target.
    if (IfHasMaxTrackTime)
        shot.AssignTrackData(target, TrackRotSpd, DelayTimeForTrack, MaxTrackTime);
    else
        BehavLaunchAction::SendAfter(shot, target);
}

// Set after the base has run, so that these values win. As the direction is ByAssignedVec,
// StartAt() never takes even a full ring as meant for the target; only a hidden muzzle can move
// its start.
void AbActEnemyFalloutPro::InitAbActionProperty() {
    AbActEnemyLaunchPro::InitAbActionProperty();
    LaunchVecType = TypeOfLaunchVec::ByAssignedVec;
    AssignedOriVec = {1, 0};
}

void AbActLaunchSingleProWithAdditEffect::Describe(
    Fields<AbActLaunchSingleProWithAdditEffect>& fields) {
    using A = AbActLaunchSingleProWithAdditEffect;
    fields.Base<AbActEnemyLaunchPro>();
    fields.Add<&A::AdditEffect, &A::CustomEffectPos>();
}

void AbActLaunchSingleProWithAdditEffect::ShowMuzzleFlash(SceneObject& launchPos) {
    // The usual flash comes first and the additional effect on top of it. The latter is placed
    // once and isn't told to follow anything here.
    AbActEnemyLaunchPro::ShowMuzzleFlash(launchPos);
    if (AdditEffect)
        EffectPool().Spawn(*AdditEffect,
                           (CustomEffectPos ? *CustomEffectPos : launchPos).Position());
}

// ---- Several muzzles

void AbActEnemyLaunchMulPro::Describe(Fields<AbActEnemyLaunchMulPro>& fields) {
    using A = AbActEnemyLaunchMulPro;
    fields.Base<AbActEnemyLaunchPro>();
    fields.Add<&A::LaunchPosList, &A::EffectPosList, &A::RandomFirePos, &A::AutoSelectNearestPos,
               &A::RecycleEffectWhenFail, &A::m_CurLaunchPosIndex>();
}

void AbActEnemyLaunchMulPro::ExecuteAction() {
    // Fires with the index as it stands and only then picks the next one, so a random draw decides
    // the following launch, not this one.
    AbActEnemyLaunchPro::ExecuteAction();

    const int muzzles = int(LaunchPosList.size());
    m_CurLaunchPosIndex = RandomFirePos ? Draws().IntBelow(0, muzzles)
                                        : ZoDirovu::IndexLoop::Loop(muzzles, m_CurLaunchPosIndex);
}

// The order of the cases matters. Picking the nearest muzzle comes before AtEnemyTargetObjPos, so
// with both set and a target present, the shot still leaves from a muzzle. When the target itself
// is the launch point, AssignedLaunchPos keeps its earlier value.
SceneObject* AbActEnemyLaunchMulPro::ChooseLaunchPos() {
    if (LaunchPosList.empty()) return AbActEnemyLaunchPro::ChooseLaunchPos();

    if (AutoSelectNearestPos && MyEnemy->CurrentTarget)
        return TakeMuzzle(MuzzleNearestTo(MyEnemy->CurrentTarget->Position()));
    if (LaunchPosType == TypeOfLaunchPos::AtEnemyTargetObjPos) return MyEnemy->CurrentTarget.Get();
    return TakeMuzzle(m_CurLaunchPosIndex);
}

SceneObject* AbActEnemyLaunchMulPro::TakeMuzzle(int index) {
    m_CurLaunchPosIndex = index;
    AssignedLaunchPos = LaunchPosList.at(index);
    // EffectPosList may be shorter than the list of muzzles. With three muzzles and two effect
    // places, muzzle 2 leaves EffectSpawnTrans as it was.
    if (index < std::ssize(EffectPosList)) EffectSpawnTrans = EffectPosList[index];
    return AssignedLaunchPos.Get();
}

int AbActEnemyLaunchMulPro::MuzzleNearestTo(Vec3 place) const {
    // Needs a filled list, which ChooseLaunchPos() has made sure of. Of two muzzles equally near,
    // the earlier one wins.
    const auto distance = [&](const auto& muzzle) { return Distance(muzzle->Position(), place); };
    return int(std::ranges::min_element(LaunchPosList, {}, distance) - LaunchPosList.begin());
}

// Unlike the base, this turns no muzzle: it reads the direction of the one just chosen, or falls
// back on BaseToward().
Vec2 AbActEnemyLaunchMulPro::ChooseToward(SceneObject& launchPos) {
    return LaunchVecType == TypeOfLaunchVec::ByAssignedTransToward ? launchPos.Right()
                                                                   : BaseToward();
}

void AbActEnemyLaunchMulPro::ShowMuzzleFlash(SceneObject&) {
    // Keeps hold of the flash so that StopWork() can recycle it, and lets it follow the muzzle's
    // effect place instead of the launch point.
    LaunchEffectObj = ShowLaunchEffect(TypeOfEffectRenderSort::CoverOwner, MyEnemy->FacesLeft());
    if (LaunchEffectObj && IfEffectFollowSpawnPos)
        LaunchEffectObj->StarttoFollowTrans(*EffectSpawnTrans);
}

void AbActEnemyLaunchMulPro::StopWork() {
    AbActEnemyLaunchPro::StopWork();
    if (RecycleEffectWhenFail && LaunchEffectObj) LaunchEffectObj->TriggerRecycleOutside();
}

// ---- Taking aim

// Between the end of the aim and the end of the ability.
static constexpr double k_restAfterAim = 0.2;

void AbActEnemyDelyAtk::Describe(Fields<AbActEnemyDelyAtk>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActEnemyDelyAtk::DelyTime, &AbActEnemyDelyAtk::m_RelativeWeaon>();
}

void AbActEnemyDelyAtk::ExecuteAction() {
    // Executing again while an aim is under way neither restarts it nor adds a second routine.
    if (!m_OnlineDely.IsRunning()) m_OnlineDely = Start(AimAndEnd());
}

void AbActEnemyDelyAtk::StopWork() {
    // The routine has to stop first, or its next pass would switch the laser on again. Stopped
    // this way, it no longer ends the ability itself.
    m_OnlineDely.Stop();
    AllowAimLaser(false);
}

Routine AbActEnemyDelyAtk::AimAndEnd() {
    // Time runs on without a target, because continue still adds the frame time. At 0.25 seconds a
    // frame, a DelyTime of 1 takes four passes; a DelyTime of 0 takes none and leaves just the
    // rest.
    for (float elapsed = 0; elapsed < DelyTime; elapsed += FrameTime()) {
        AllowAimLaser(true);
        co_await NextFrame();
        if (!MyEnemy->CurrentTarget) continue;

        MyEnemy->FaceToMyTargetVec();
        MyEnemy->CheckDirection(MyEnemy->CurrentTarget->Position().XY());
    }
    AllowAimLaser(false);
    co_await Seconds(k_restAfterAim);

    // Cleared before the ability ends: should that lead to StopWork(), it must not stop the
    // routine that is still executing these lines.
    m_OnlineDely = {};
    if (RelativeEnemyAb) RelativeEnemyAb->EndAbility();
}

void AbActEnemyDelyAtk::AllowAimLaser(bool allows) {
    if (m_RelativeWeaon) m_RelativeWeaon->SetCanLaserAimPassive(allows);
}
