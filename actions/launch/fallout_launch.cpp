/*
 * Sends volleys of shots out from one base point, either evenly spaced around it or in random
 * directions. The condition check looks up that point and stores it, and execution reads only the
 * stored value, so a check has to succeed first. Execution may wait, then fires one volley or a
 * timed series, with each volley starting from the stored point. Directions are worked out per
 * shot, and SetUpShot moves the shot along its direction.
 */
#include "actions/launch/fallout_launch.h"

#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "projectiles/basic_projectile.h"

void AbActLaunchProByFallout::Describe(engine::Fields<AbActLaunchProByFallout>& fields) {
    using F = AbActLaunchProByFallout;
    fields.Base<AbActLaunchProjectile>();
    fields.Add<&F::BaseVecDeflectionType, &F::m_NeedLimRandomAngle, &F::m_LimRandomAngle,
               &F::m_BaseOnAimDir, &F::FalloutVecType, &F::BasePointType, &F::m_CustomBasePoint,
               &F::FalloutDirNum, &F::DeflectionAngle, &F::IfCorrectProToward, &F::StartPointOffset,
               &F::StartPOffsetBaseDis, &F::StartPOffsetRandomRate, &F::DelySpawn, &F::DelyTime,
               &F::m_ContinueSpawnForAWhile, &F::m_ContinueTime, &F::m_MinBreak, &F::m_MaxBreak>();
}

void AbActLaunchProByFallout::UpdateParamByLaunchData(const LaunchActData& data, int relProID) {
    // The table counts its kinds as they are counted here.
    FalloutVecType = TypeOfFallOutVec(data.FalloutVecType);
    BasePointType = TypeOfBasePoint(data.BasePointType);
    StartPointOffset = OffsetOfStartPoint(data.StartPointOffset);
    FalloutDirNum = data.FalloutDirNum;
    // The row can only switch the random turn on; a false leaves the action's own setting as it
    // was.
    if (data.DeflectWhenAverageFallout) BaseVecDeflectionType = TypeOfDeflection::Random;
    if (StartPointOffset != OffsetOfStartPoint::OriginCenter) {
        StartPOffsetBaseDis = data.StartPOffsetBaseDis;
        StartPOffsetRandomRate = data.StartPOffsetRandomRate;
    }
    TakeConditionsShotAndShake(data, relProID);
}

// ---- Where

bool AbActLaunchProByFallout::CheckSpecificExtraCond() {
    // The lookup comes first, so without a base point the base class's check isn't reached.
    const std::optional<engine::Vec3> basePoint = FindBasePoint();
    if (!basePoint) return false;

    BasePosition = *basePoint;
    return AbActLaunchProjectile::CheckSpecificExtraCond();
}

// Keeps only x and y of the thing's position, and gives no point for an empty pointer, which makes
// the condition check fail.
template <class Pointer> static std::optional<engine::Vec3> GroundBelow(const Pointer& thing) {
    if (!thing) return {};
    return thing->Object().Position().XY();
}

std::optional<engine::Vec3> AbActLaunchProByFallout::FindBasePoint() const {
    using enum TypeOfBasePoint;
    using enum TypeOfTriggerAction;
    const TriggerEvent& event = Event();
    // Only the two cases that start at a hit shot or its target ask for this: the shot must still
    // be there and must be one that may trigger passives.
    const bool shotCounts =
        event.ProWhichHitTarget && event.ProWhichHitTarget->IfTriggerProHitPAb();
    switch (BasePointType) {
    case AtOwnerPos:
        return GroundBelow(MyAvaOwner);
    case AtHitPro:
        if (!shotCounts || !IsTriggeredBy({OnProRecycle, OnOwnerProHitAva})) return {};
        return GroundBelow(event.ProWhichHitTarget);
    case AtTargetAva:
        if (!shotCounts || !IsTriggeredBy({OnOwnerProHitAva})) return {};
        return GroundBelow(event.AvaOwnerAtked);
    case AtPAbPos:
        return GroundBelow(RelativePAb);
    case AtOwnerAtkPos:
        // A hit carries its own position in the event, so the struck avatar isn't needed. A kill
        // has to ask the killed enemy for its place.
        if (IsTriggeredBy({OnOwnerProHitAva})) return event.PosOwnerAtked.XY();
        if (!IsTriggeredBy({OnPlayerKillEnermy})) return {};
        return GroundBelow(event.EnemyWhoPlayerKilled);
    case AT_CUSTOM_POS:
        if (!m_CustomBasePoint) return {};
        // This point and the muzzle keep their full position, unlike the cases that go through
        // GroundBelow.
        return m_CustomBasePoint->Position();
    case AT_WEAPON_FIRE_POS:
        if (!RelativeAb || !RelativeAb->MyPlayerOwner || !WeaponInHand()) return {};
        return WeaponInHand()->DefFirePosition().Position();
    }
    return {};
}

// ---- When. No failure stops what has begun.

void AbActLaunchProByFallout::ExecuteAction() {
    if (DelySpawn)
        Start(BeginLater());
    else
        Begin();
}

engine::Routine AbActLaunchProByFallout::BeginLater() {
    co_await engine::Seconds(double(DelyTime));
    Begin();
}

void AbActLaunchProByFallout::Begin() {
    if (!m_ContinueSpawnForAWhile) return ActuExecute();

    // A new series replaces the one that is still running, so two never overlap.
    m_CoroContinueSpawn.Stop();
    m_CoroContinueSpawn = Start(KeepFiringVolleys());
}

// The first volley comes at once. The end is tested before each pause, not after it, so the last
// volley can fall behind the end: with a time of 1 and breaks of 0.4, volleys come at about 0,
// 0.4, 0.8 and 1.2. A time of 0 gives a single volley.
engine::Routine AbActLaunchProByFallout::KeepFiringVolleys() {
    const double end = Now() + double(m_ContinueTime);
    ActuExecute();
    while (Now() < end) {
        co_await engine::Seconds(double(engine::Draws().Float(m_MinBreak, m_MaxBreak)));
        ActuExecute();
    }
}

// ---- A volley

void AbActLaunchProByFallout::ActuExecute() {
    using enum TypeOfBasePoint;
    const bool burstsFromHit =
        BasePointType == AtHitPro || BasePointType == AtTargetAva || BasePointType == AtOwnerAtkPos;
    // Shots that burst from a hit begin on the struck avatar, so they ignore it. For other base
    // points the reference is cleared, or the one from an earlier volley would stay.
    m_IgnoredAva = burstsFromHit ? Event().AvaOwnerAtked : nullptr;
    // Turns the whole ring by a multiple of 18 degrees, from -180 to 180; a draw of 3 gives 54. It
    // overwrites the configured angle anew for each volley.
    if (FalloutVecType == TypeOfFallOutVec::Average &&
        BaseVecDeflectionType == TypeOfDeflection::Random)
        DeflectionAngle = 18 * float(engine::Draws().IntThrough(-10, 10));

    LaunchPos = BasePosition; // for sound and effect, also of a volley without shots
    for (int i = 0; i < FalloutDirNum; i++) LaunchProjectile(BasePosition, DirectionOf(i));
    AfterAllProLaunched();
}

// An even ring of 4 shots with a deflection of 10 gets the angles 10, 100, 190 and 280, measured
// from straight up. The division is only reached with a count above zero, as the volley's loop
// doesn't run otherwise.
engine::Vec2 AbActLaunchProByFallout::DirectionOf(int index) const {
    constexpr engine::Vec2 k_up{0, 1};
    if (FalloutVecType == TypeOfFallOutVec::Average)
        return Rotated(k_up, DeflectionAngle + 360 / float(FalloutDirNum) * float(index));
    if (!m_NeedLimRandomAngle) return Rotated(k_up, engine::Draws().Float(0, 360));

    const Player* player = m_BaseOnAimDir ? Player::Current() : nullptr;
    // The limit applies to both sides, so 15 gives a cone of 30 degrees. Without a current player
    // the cone is centered on straight up.
    return Rotated(player ? player->WeaponAimDir : k_up,
                   engine::Draws().Float(-m_LimRandomAngle, m_LimRandomAngle));
}

void AbActLaunchProByFallout::SetUpShot(BasicProjectile& shot, engine::Vec2 toward) {
    float distance = StartPOffsetBaseDis;
    if (StartPointOffset == OffsetOfStartPoint::OffsetWithRandomDis) {
        // The clamp keeps the factor between 0 and 2, so a shot can't start behind the base point
        // when the distance is positive. A distance of 2 with a rate of 0.33 gives 1.34 to 2.66.
        const float rate = std::clamp(StartPOffsetRandomRate, 0.0f, 1.0f);
        distance *= engine::Draws().Float(1 - rate, 1 + rate);
    }
    shot.Object().SetPosition(shot.Object().Position() + engine::Vec3(toward * distance));
}
