/*
 * Holds variants of gizmo spawning that answer a hit, and an action that drains shield. Air
 * strikes and attached bombs start from the avatar that was hit, unless one of their own recorded
 * blasts did the hitting, which would otherwise set off an endless chain. The plundering action
 * spawns a radar, and for each avatar it reports takes shield and has a second action send a shard
 * back to the owner. Its state lasts from ExecuteAction to StopSearchingPlunder, which the timer,
 * an outside stop and the despawning all go through.
 */
#include "actions/spawning/gizmo_variants.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "projectiles/basic_projectile.h"
#include "world/combat/bomb_gizmos.h"
#include "world/combat/shield_gizmos.h"

using namespace engine;

// In seconds; a shorter KeepTime is raised to it.
static constexpr float k_shortestPlunder = 0.5f;

void BombSpawningAction::RecordBombSpawnedMeleePro(AbstractProjectile& blast) {
    BombSpawnedProList.Add(blast);
}

void BombSpawningAction::IgnoreBombSpawnedMeleePro(AbstractProjectile& blast) {
    BombSpawnedProList.Remove(blast);
}

// Null when the event is no projectile hit or when the projectile is a recorded blast. A hit whose
// projectile is not known counts as another shot.
BasicAvatar* BombSpawningAction::HitByAnotherShot() const {
    if (!IsTriggeredBy({TypeOfTriggerAction::OnOwnerProHitAva})) return nullptr;

    const auto& shot = Event().ProWhichHitTarget;
    return shot && BombSpawnedProList.Contains(*shot) ? nullptr : Event().AvaOwnerAtked.Get();
}

// ---- Air strikes

void AbActSpawnAirStrikeGiz::Describe(Fields<AbActSpawnAirStrikeGiz>& fields) {
    fields.Base<AbActSpawnGizmos>();
    fields.Add<&AbActSpawnAirStrikeGiz::StrikeToward, &AbActSpawnAirStrikeGiz::TargetAreaRadius>();
}

// Gives no place for the remaining modes, nor for a hit by one of its own blasts.
std::optional<Vec3> AbActSpawnAirStrikeGiz::FindStart() const {
    if (SpawnPosForPAb == SpawnPosByPAb::AtOwnerPos) return MyAvaOwner->Position();
    if (SpawnPosForPAb == SpawnPosByPAb::AtHittedAvaPos && HitByAnotherShot())
        return HitByAnotherShot()->Position();
    return std::nullopt;
}

void AbActSpawnAirStrikeGiz::BeforeSpawnAGizmos() {
    // Shifts the position in place, so AfterSpawnAGizmos has to set it anew; otherwise the shifts
    // would add up from strike to strike.
    m_spawnedPos += Draws().Scatter() * TargetAreaRadius;
}

void AbActSpawnAirStrikeGiz::AfterSpawnAGizmos(BasicGizmos& gizmo) {
    if (auto* strike = gizmo.As<GizAirStrike>())
        strike->StartToStrike(*this, m_spawnedPos, ComesFromTheRight());
    m_spawnedPos = MyAvaOwner->Position(); // further ones land around the owner
}

bool AbActSpawnAirStrikeGiz::ComesFromTheRight() const {
    // A target on the owner's right is struck from the right: with the owner at x 2 and the strike
    // at x 5 this is true.
    if (StrikeToward == TowardOfStrike::Auto) return MyAvaOwner->Position().x < m_spawnedPos.x;
    if (StrikeToward == TowardOfStrike::Random) return Draws().Chance(0.5f);
    return StrikeToward == TowardOfStrike::FromRightUp;
}

// ---- Bombs that stick

void AbActSpawnAttachedBomb::Describe(Fields<AbActSpawnAttachedBomb>& fields) {
    using A = AbActSpawnAttachedBomb;
    fields.Base<AbActSpawnGizmos>();
    fields.Add<&A::MaxNum, &A::OffsetAngleRange, &A::OffsetDisRate01, &A::OffsetDisRate02>();
}

std::optional<Vec3> AbActSpawnAttachedBomb::FindStart() const {
    // Bombs go only onto an avatar that was hit, and only when all are spawned at once.
    const bool suits = SpawnPosForPAb == SpawnPosByPAb::AtHittedAvaPos &&
                       SpawnType == TypeOfSpawn::AllAtSameTime && HitByAnotherShot();
    return suits ? std::optional(HitByAnotherShot()->Position()) : std::nullopt;
}

// Counts only the bombs on this target, so those on others don't use up its places. At MaxNum 5 a
// target with four gets one more, and one with five gets none.
bool AbActSpawnAttachedBomb::CheckContiSpawnGizCdt() {
    const BasicAvatar* target = Event().AvaOwnerAtked.Get();
    int carried = 0;
    for (const GizDragonBomb& bomb : m_tickingBombs) carried += bomb.AttachedAva() == target;
    return target && target->IsAlive() && carried < MaxNum;
}

void AbActSpawnAttachedBomb::AfterSpawnAGizmos(BasicGizmos& gizmo) {
    BasicAvatar& target = *Event().AvaOwnerAtked;
    // A direction from the target towards the owner, turned by up to OffsetAngleRange degrees to
    // either side.
    const Vec2 side = Rotated(Normalized((MyAvaOwner->Position() - target.Position()).XY()),
                              Draws().Float(-OffsetAngleRange, OffsetAngleRange));
    const float rate = Draws().Float(OffsetDisRate01, OffsetDisRate02);
    // Avatars without a centre of their own for effects are measured from their object's position.
    const SceneObject& middle =
        target.VEffectTrans_Center ? *target.VEffectTrans_Center : target.Object();
    gizmo.Object().SetPosition(middle.Position() + target.GetPointOnSelfByRandom(side, rate));
    // The bomb points inward, against the side on which it sits.
    gizmo.AssignTowardVec(-side);
    gizmo.AttachToAvatar(target);

    if (auto* bomb = gizmo.As<GizDragonBomb>()) {
        bomb->GetRelativeData(*this);
        m_tickingBombs.Add(*bomb);
    }
}

// Frees a place, so that the avatar can be given another bomb.
void AbActSpawnAttachedBomb::OnTheBombExplored(GizDragonBomb& bomb) { m_tickingBombs.Remove(bomb); }

// ---- Plundered shield

void AbActPlunderShieldGiz::Describe(Fields<AbActPlunderShieldGiz>& fields) {
    fields.Base<AbActSpawnGizmos>();
    fields.Add<&AbActPlunderShieldGiz::FixedHealV>();
}

void AbActPlunderShieldGiz::InitSpawnedGizmos(BasicGizmos& gizmo) {
    // FixedHealV has been set by PlunderShieldFromTarget just before when the shard comes from
    // plundering.
    if (auto* shard = gizmo.As<GizPlunderedShield>())
        shard->InitPlunderedGiz(MyAvaOwner->Object(), FixedHealV);
}

void AbActSearchAndPlunderShield::Describe(Fields<AbActSearchAndPlunderShield>& fields) {
    using A = AbActSearchAndPlunderShield;
    fields.Base<BasicAbAction>();
    fields.Add<&A::TrackRadarPre, &A::SearchPos, &A::SearchRadius, &A::SearchLayerM,
               &A::MaxSearchNum, &A::ExtraSearchRule, &A::SearchBreakTime, &A::WorkType,
               &A::KeepTime, &A::PlunderValueType, &A::PlunderShieldV, &A::PlunderHPRate,
               &A::HealRateOfPlunderValue, &A::SpawnShieldGizAct>();
}

void AbActSearchAndPlunderShield::InitAbActionProperty() {
    KeepTime = std::max(KeepTime, k_shortestPlunder);
    if (SpawnShieldGizAct) SpawnShieldGizAct->BindLike(*this);
}

bool AbActSearchAndPlunderShield::CheckSpecificExtraCond() {
    // ExecuteAction and the radar's handler use all three without asking again.
    return TrackRadarPre && SearchPos && SpawnShieldGizAct;
}

void AbActSearchAndPlunderShield::ExecuteAction() {
    StopSearchingPlunder(); // or the radar of the last time would go on for ever
    AbActionState = StateOfAbAction::Running;

    RadarDetecter& radar = TrackRadarPre->SpawnInstanceAtPos(SearchPos->Position());
    SpawnedTrackRadar = &radar;
    radar.Object().SetParent(SearchPos.Get());
    // Cleared before connecting, so that no listener still on the instance answers along with the
    // new one.
    radar.ClearMyEvent();
    radar.UpdateTargetEvent.Connect(this, [this](RadarDetecter::Targets targets, auto) {
        // Goes over a copy, so the loop holds even if a hit changes the radar's list.
        for (const auto& found : std::vector(targets.begin(), targets.end()))
            if (auto* target = found ? found->Find<BasicAvatar>() : nullptr)
                PlunderShieldFromTarget(*target);
    });
    radar.AssignSearchData({SearchLayerM, SearchRadius, MaxSearchNum, SearchBreakTime});
    radar.ExtraSearchRule = ExtraSearchRule;
    radar.StartSearchingTarget();
    // The other kind of work has no timer and runs until StopSearchingPlunder is called.
    if (WorkType == TypeOfWork::UntilTimeUp) Start(StopInTime());
}

void AbActSearchAndPlunderShield::PlunderShieldFromTarget(BasicAvatar& target) {
    // Measured by the owner's greatest shield, not the target's: a rate of 0.1 with 50 takes 5
    // from each target.
    if (PlunderValueType == TypeOfPlunderValue::ByMaxShieldRate)
        PlunderShieldV = RoundToInt(PlunderHPRate * float(MyAvaOwner->MaxShieldValue));
    target.GetHittedJudgement(*this,
                              {TypeOfDmgOrHeal::OnlyShield, PlunderShieldV, target.Position()});

    // Reckoned from the amount asked for, whatever shield the target had: 10 at a rate of 0.5
    // sends 5. Value and place must be set before the action runs.
    SpawnShieldGizAct->FixedHealV = RoundToInt(HealRateOfPlunderValue * float(PlunderShieldV));
    SpawnShieldGizAct->AssignedSpawnPos = &target.Object();
    SpawnShieldGizAct->ReadyToExeAction();
}

Routine AbActSearchAndPlunderShield::StopInTime() {
    co_await Seconds(double(KeepTime));
    StopSearchingPlunder();
}

// Can be called at any time, also with no radar out, as at the start of the first execution.
void AbActSearchAndPlunderShield::StopSearchingPlunder() {
    AbActionState = StateOfAbAction::ReadyOrFinished;
    // Ends a waiting StopInTime too, or the timer of an earlier run could cut a later one short.
    StopRoutines();
    if (!SpawnedTrackRadar) return;

    SpawnedTrackRadar->StopSearchingTarget();
    SpawnedTrackRadar->DespawnSelf();
}

void AbActSearchAndPlunderShield::OnDespawned() {
    StopSearchingPlunder();
    BasicAbAction::OnDespawned();
}
