// How it walks, sees and aims.
#include "actors/avatar/self_coll_detecter.h"
#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "enemies/actor/behav_avatar.h"
#include "enemies/actor/indie_weapon.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/navigation/navigation.h"
#include "projectiles/basic_projectile.h"

using Defination::LayerNTagDef::IObstacle;
using engine::LayerBits;
using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;

// ---- Walking

void BehavAvatar::PlaceMeAtAPos(Vec3 position) {
    // Warping keeps agent and object together. Without an agent, or where the warp fails, the
    // object is moved directly.
    if (!MyAgent || !MyAgent->Warp(position.XY())) Object().SetPosition(position.XY());
}

void BehavAvatar::StandOnNearestGround(Vec3 lastGround) {
    if (!MyAgent) return;

    // Warping to its own position puts it back on the mesh; where that fails, it returns to the
    // last ground it was given. The agent is switched on after that, and stays off for the dying
    // and the dead.
    if (!MyAgent->Warp(Position().XY())) PlaceMeAtAPos(lastGround);
    MyAgent->SetEnabled(IsAlive() && !IsDying());
}

void BehavAvatar::Move(Vec2 input) {
    if (!CanMove) return;

    PlayMovementAnim();
    BasicAvatar::Move(input);
}

void BehavAvatar::MoveToDestination(Vec3 place) {
    if (CanMove && MyAgent && MyAgent->Resume()) MyAgent->SetDestination(place);
}

// Reports Running even on arrival, so whoever calls it has to find out by other means, such as
// CheckDisBtwTarget, when to stop.
BehavAvatar::BtTaskResult BehavAvatar::MoveToTargetPos(Vec3 place, bool faceTargetPos) {
    if (faceTargetPos) CheckDirection(place.XY());
    MoveToDestination(place);
    PlayMovementAnim();
    return BtTaskResult::Running;
}

BehavAvatar::BtTaskResult BehavAvatar::ChaseTargetObj(const SceneObject& target) {
    CheckDirection(target.Position().XY());
    MoveToDestination(target.Position());
    return BtTaskResult::Running;
}

void BehavAvatar::StopMoving() {
    BasicAvatar::StopMoving();
    if (MyAgent) MyAgent->Stop();
    StopMovementAnim();
    if (CurrentTarget) m_MoveVec = Normalized((CurrentTarget->Position() - Position()).XY());
}

void BehavAvatar::SuspendAllBehaviour() {
    BasicAvatar::SuspendAllBehaviour();
    CancleAimLaser();
}

void BehavAvatar::EffectOnMoveSpeed() {
    BasicAvatar::EffectOnMoveSpeed();
    // Animator and agent hold their own copies of the speed; without this the steps and the walk
    // would keep to the old one.
    if (MyAnim) MyAnim->SetFloat("MoveSpeedRate", GlobalMoveSpeedRate);
    if (MyAgent) MyAgent->SetSpeed(CurMoveSpeed);
}

std::vector<Vec3> BehavAvatar::GetPath(Vec3 place) const {
    return MyAgent ? MyAgent->PathTo(place) : std::vector<Vec3>();
}

bool BehavAvatar::CheckPointOnNavMeshIfWalkable(Vec3 point) {
    return DungeonRoom::IsWalkable(point).has_value();
}

void BehavAvatar::WarpToRandomPosAroundTargetPos(Vec3 target, float radius) {
    const DungeonRoom* room = RelativeDungRoom();
    if (!room || !MyAgent || IsOffMesh() || !room->IsOnRoomGround(target.XY())) return;

    // Drawn once, so all attempts lie on one line from the target and differ in distance alone.
    const Vec2 direction = Normalized(engine::Draws().InUnitDisc());
    // Leaves a margin of 0.1 around the body: a radius of 0.4 needs 0.5 free, and without a
    // collider 0.6 is assumed.
    const float clearance = (RigiCollider ? RigiCollider->Radius() : 0.5f) + 0.1f;
    // A place must be on the room's ground, clear of obstacles and within reach on foot. If 50
    // draws find none, it stays where it is.
    for (int attempt = 0; attempt < 50; attempt++) {
        const Vec3 place = target + direction * engine::Draws().Float(0, radius);
        if (room->IsOnRoomGround(place) &&
            !OverlapsAny(engine::Shape::Sphere(place, clearance), LayerBits(IObstacle)) &&
            MyAgent->HasPathTo(place))
            return PlaceMeAtAPos(place);
    }
}

void BehavAvatar::OverrideEnemyStopDis(float distance) {
    if (MyAgent) MyAgent->SetStoppingDistance(distance);
}

void BehavAvatar::ChangeAgentRadius(float radius) {
    if (MyAgent) MyAgent->SetRadius(radius);
}

void BehavAvatar::AddLayerToAgentAreaMask(std::string_view area) {
    if (MyAgent) MyAgent->SetMayEnter(area, true);
}

void BehavAvatar::RemoveLayerFromAgentAreaMask(std::string_view area) {
    if (MyAgent) MyAgent->SetMayEnter(area, false);
}

// ---- Distance and sight

Vec2 BehavAvatar::DirectionToTarget() const {
    // Without a target the result has no length; FaceToMyTargetVec relies on that to recognise the
    // case.
    return TargetAvatar ? Normalized((TargetAvatar->Position() - Position()).XY()) : Vec2();
}

void BehavAvatar::CheckDisBtwTarget() {
    // Needs a CurrentTarget. The distance is stored because CheckIfHasObsBtwTarget and
    // CheckIfWeaponAimToTarget use it as the length of their rays.
    TargetDistance = Distance(Position(), CurrentTarget->Position());
    IfTarInAtkRange = TargetDistance <= StartAttackingRange;
    IfTarInStopDis = TargetDistance <= StopDistance;
    if (NeedToMoveToPoint) IfHasMoveToPoint = TargetDistance <= 0.2f;
}

void BehavAvatar::CheckIfHasObsBtwTarget() {
    const Vec3 toTarget = Normalized(CurrentTarget->Position() - Position());
    // The ray ends at the measured distance, so an obstacle behind the target does not count.
    // CurrentObstacle keeps the last one found when the way is free, so read it together with
    // IfNoneObsBtwTarget.
    const auto hit = engine::Raycast(Position(), toTarget, TargetDistance, LayerBits(IObstacle));
    IfNoneObsBtwTarget = !hit;
    if (hit) CurrentObstacle = &hit->Object();
}

bool BehavAvatar::CheckIfCanAtkTarget() {
    if (!CurrentTarget || IsShutDown()) return false;

    // The order matters: the look for obstacles uses the distance measured here.
    CheckDisBtwTarget();
    CheckIfHasObsBtwTarget();
    return IfTarInAtkRange && IfNoneObsBtwTarget;
}

bool BehavAvatar::CheckIfWeaponAimToTarget(const SceneObject& target) const {
    static std::vector<engine::Hit> hits; // reused, to allocate nothing
    // Follows the present aim, not the direction to the target, and reaches as far as
    // CheckDisBtwTarget last measured.
    engine::RaycastAll(Position(), CurAimVec, TargetDistance, LayerBits(target.Layer()), hits);
    // Any hit will do, not just the nearest, so others on the same layer may stand in between. A
    // collider that belongs to an avatar is traced back to the avatar's object before comparing.
    return std::ranges::any_of(hits, [&](const engine::Hit& hit) {
        const BasicAvatar* avatar = AvaSelfCollDetecter::AvatarOf(*hit.collider);
        return &(avatar ? avatar->Object() : hit.Object()) == &target;
    });
}

bool BehavAvatar::CanShootAt(const SceneObject& target, Vec3 direction, float length) const {
    static constexpr float k_radiusOfAShot = 0.25f;
    // This close, the direction and obstacles no longer matter.
    if (length < k_nextToIt) return true;

    const Vec3 origin = IndieWeaponPart ? IndieWeaponPart->Position() : Position();
    const Vec3 way = Normalized(direction);
    // Looks at the target's layer alone, to learn whether a shot this way would meet something
    // there and how far off. Obstacles are judged below.
    const auto hit = engine::Raycast(origin, way, length, LayerBits(target.Layer()));
    if (!hit) return false;

    // Where a ray just passes, a shot is caught by the corner.
    static std::vector<engine::Hit> obstacles; // reused, to allocate nothing
    // Sweeps a ball along the same way, but no farther than the hit, so that a wall behind the
    // target does not forbid the shot.
    engine::ShapeCastAll(engine::Shape::Sphere(origin, k_radiusOfAShot), way, hit->distance,
                         LayerBits(IObstacle), obstacles);
    // Obstacles that let shots through are no hindrance.
    return std::ranges::none_of(obstacles, [](const engine::Hit& hit) {
        return BasicProjectile::StopsShots(*hit.collider);
    });
}

// ---- Aiming

// The line between its two facings leans by that many degrees, its top to the right.
bool BehavAvatar::LiesBehind(Vec2 direction, float tilt) const {
    // For an upright object and a tilt of 5, the line stands at 85 degrees. Facing right, a
    // direction of 90 degrees lies behind already, one of 80 does not; facing left it is the other
    // way round. Exactly on the line nothing lies behind, so it keeps its facing.
    const float toTheRight = Dot(direction, Rotated(Object().Right(), -tilt));
    return CharaToward == CharacterToward::Right ? toTheRight < 0 : toTheRight > 0;
}

// One that may not turn round stops its weapon where it would have to.
bool BehavAvatar::MayTurnAim() const {
    return CanRotateWeapon() && !(HasAimedLockedArea && HasWEnterLockedArea);
}

Vec2 BehavAvatar::AimAfterFrame() const {
    // The step grows with the frame time, so the aim turns equally fast at any frame rate, and it
    // stops at the target direction instead of swinging past it.
    return RotateTowards(CurAimVec, TargetAimVec, CurAimRotateSpd * FrameTime());
}

void BehavAvatar::CheckDirection(Vec2 point) {
    TargetAimVec = point - Position().XY();
    // Noted even if the weapon may not turn now, so that the lock is up to date when it may again.
    HasAimedLockedArea = !CanFlipBody && LiesBehind(TargetAimVec, 5);
    if (!CanRotateWeapon()) return;

    // The aim moves first, the weapon follows it, and the facing is judged last by the new aim.
    // HasWEnterLockedArea, set in that last step, is thus what MayTurnAim reads in the next call.
    if (MayTurnAim()) CurAimVec = AimAfterFrame();
    if (IndieWeaponObj && IndieWeaponObj->IfRotateWithOwnerAim) WeaponTransCorrect();
    ChangeCharaToward();
}

void BehavAvatar::CheckDirection(SceneObject& pivot, Vec3 target) {
    TargetAimVec = (target - pivot.Position()).XY();
    if (MayTurnAim()) pivot.SetRight(AimAfterFrame());
}

void BehavAvatar::ChangeCharaToward() {
    // Judged by where the weapon points now, not by where the target is, so the body turns when
    // the aim has come round. Type 1 faces left and 2 faces right.
    HasWEnterLockedArea = IfFlipBodyOnChangeToward && LiesBehind(CurAimVec, 22.5f);
    if (HasWEnterLockedArea) FlipBodyByToward(CharaToward == CharacterToward::Right ? 1 : 2);
}

void BehavAvatar::WeaponTransCorrect() {
    if (IndieWeaponObj)
        IndieWeaponObj->Object().SetLocalAngle(SignedAngle(Object().Right(), CurAimVec));
}

BehavAvatar::BtTaskResult BehavAvatar::AimTargetObj(const SceneObject& target) {
    CheckDirection(target.Position().XY());
    return BtTaskResult::Running;
}

BehavAvatar::BtTaskResult BehavAvatar::RotateWeaponToTarget() {
    if (!CurrentTarget) return BtTaskResult::Failure;

    AimTargetObj(*CurrentTarget);
    // The aim has turned by one step at most, so Running is the usual answer until the ray along
    // it meets the target.
    return CheckIfWeaponAimToTarget(*CurrentTarget) ? BtTaskResult::Success : BtTaskResult::Running;
}

void BehavAvatar::FaceToMyTargetVec() {
    const Vec2 direction = DirectionToTarget();
    if (direction == Vec2()) return; // an aim without length could never be turned again

    // Turns at once, without the limit on turning speed that CheckDirection keeps. A target
    // straight above or below counts as being on the right.
    FlipBodyByToward(direction.x >= 0 ? 2 : 1);
    TargetAimVec = CurAimVec = direction;
}

void BehavAvatar::AssignAvaToward(CharacterToward toward) {
    const bool isLeft = toward == CharacterToward::Left;
    // Stands when there is no weapon; with one, AssignCurWeaponRotation sets the aim again from
    // the angle, 180 degrees giving (-1, 0).
    CurAimVec = isLeft ? -Object().Right() : Object().Right();
    // The lock belonged to the old facing and would keep MayTurnAim from letting the aim move.
    HasAimedLockedArea = false;
    FlipBodyByToward(isLeft ? 1 : 2);
    AssignCurWeaponRotation(isLeft ? 180 : 0);
}

void BehavAvatar::AssignCurWeaponRotation(float degrees) {
    if (!IndieWeaponObj) return;

    IndieWeaponObj->Object().SetLocalAngle(degrees);
    CurAimVec = engine::Rotated({1, 0}, degrees);
}

void BehavAvatar::FlipBodyByToward(int typeIndex) {
    if (IfFlipBodyOnChangeToward) BasicAvatar::FlipBodyByToward(typeIndex);
}

void BehavAvatar::BodyPartSpriteCorrect(CharacterToward toward) {
    // Places are mirrored from the stored originals, so repeated calls do not add up: an anchor at
    // (0.3, 0.5) goes to (-0.3, 0.5) when facing left and back again when facing right.
    const Vec3 mirror{toward == CharacterToward::Right ? 1.0f : -1.0f, 1, 1};
    if (BodyPart) BodyPart->SetLocalScale(mirror);
    if (!IndieWeaponPart || !CarriedWeapon()) return;

    IndieWeaponPart->SetLocalPosition(OriginAnchorLocalPos * mirror);
    IndieWeaponObj->Object().SetLocalPosition(OriginIWLocalPos * mirror);
    // Facing left, the weapon is turned by about 180 degrees, which alone would put it upside
    // down; the mirrored y makes up for that.
    IndieWeaponObj->Object().SetLocalScale({1, mirror.x, 1}); // its top stays up
}

// ---- Its shots

void BehavAvatar::GeneralCorrectProVec(AbstractProjectile& pro, Vec2 direction) const {
    // A shot that is not to be corrected ignores the given direction and flies level, the way the
    // body faces.
    if (!pro.IfNeedToCorrectToward())
        direction = {CharaToward == CharacterToward::Right ? 1.0f : -1.0f, 0};

    SceneObject& shot = pro.Object();
    // Adds the difference to the present angle: a shot at 30 degrees meant for 90 is turned by 60.
    shot.SetAngle(shot.Angle() + SignedAngle(shot.Right(), direction));
}

void BehavAvatar::GeneralAccuracyCheck(AbstractProjectile& pro, Vec2 direction) const {
    if (!pro.IfNeedToCorrectToward()) return;

    // The value is the largest deviation to either side, so a smaller one is more precise: 5 gives
    // an angle from -5 to 5 degrees. Near 0 nothing is drawn and the shot goes straight.
    const float spread =
        CurAtkAccuracy > 0.001f ? engine::Draws().Float(-CurAtkAccuracy, CurAtkAccuracy) : 0;
    GeneralCorrectProVec(pro, Rotated(Normalized(direction), spread));
}

void BehavAvatar::UpdateAtkPropByPro(int damage, float speed, float lifeTime, float accuracy,
                                     float hitForce, float hitTime) {
    OriPerHitDamage = damage;
    OriProSpd = speed;
    OriProLifeTime = lifeTime;
    OriAtkAccuracy = accuracy;
    OriHitBackForceV = hitForce;
    OriHitBackTime = hitTime;
    // Comes last, so that the effects are applied to the complete new set of base values and not
    // to a mixture with the old.
    UpdateAtkPropertyByEffect();
}
