/*
 * Runs a chain that grows and sinks by a timed routine, and balls that react to being shot. For
 * the chain, the routine shows the links and later sinks them, while animation events report each
 * grown link, which moves the hurting tip along. For the balls, touches and crossing rays both end
 * in OnShotBy. There the large ball launches its pieces through its passives, tells them which
 * shot to ignore, and ends itself; the small one just shows an effect and ends.
 */
#include "projectiles/kinds/boss_shots.h"

#include "abilities/passive_ability.h"
#include "actions/enemies/enemy_launch.h"
#include "data/definitions/definitions.h"
#include "enemies/enemy.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "projectiles/pro_shell.h"

using namespace engine;

static constexpr double k_ignoresSplitterFor = 0.5;

// Returns null for whatever is not on the projectile layer, so callers must expect null.
static BasicProjectile* ShotBehind(const Collider& collider) {
    const bool isOfAShot = collider.Object().Layer() == Defination::LayerNTagDef::IProjectile;
    return isOfAShot ? ProCollider::ShotOf(collider) : nullptr;
}

// ---- The burster

void InquisitorBurster::Describe(Fields<InquisitorBurster>& fields) {
    using B = InquisitorBurster;
    fields.Base<BasicProjectile>();
    fields.Add<&B::SplitAnimGroup, &B::ColliderGroup, &B::EnableBreak, &B::DisableBreak>();
}

void InquisitorBurster::OnSpawned(Pool& pool) {
    NonSpritePro::OnSpawned(pool);
    // The object comes from a pool and may still show the links and colliders of its last use.
    for (const auto& link : SplitAnimGroup) link->Object().SetActive(false);
    for (const auto& collider : ColliderGroup) collider->SetActive(false);
}

void InquisitorBurster::InitDataByEnemy(Enemy& ea, AbActEnemyLaunchPro& act) {
    NonSpritePro::InitDataByEnemy(ea, act);
    if (!m_CoroSpawn.IsRunning()) m_CoroSpawn = Start(GrowAndSink());
}

// With the default half second and three links, these appear at 0.5, 1 and 1.5 s. The life time is
// counted from then on, and afterwards the links sink from the last to the first, again half a
// second apart.
Routine InquisitorBurster::GrowAndSink() {
    for (const auto& link : SplitAnimGroup) {
        co_await Seconds(double(EnableBreak));
        link->Object().SetActive(true);
        link->Rebind();
    }
    co_await Seconds(double(CurProLifeTime()));
    // The test lowers i before the body uses it, so three links give 2, 1, 0, and an empty chain
    // ends at once without the unsigned index wrapping.
    for (size_t i = SplitAnimGroup.size(); i-- > 0;) {
        co_await Seconds(double(DisableBreak));
        SplitAnimGroup[i]->SetBool("Bloom", true);
        SetTipAt(i, false);
    }
}

void InquisitorBurster::SpawnComplete(int index) { SetTipAt(size_t(index), true); }

// The tip comes from the link before, or goes back to it. The root stays until its own turn.
void InquisitorBurster::SetTipAt(size_t index, bool isThere) {
    // When link 3 has grown, collider 3 goes on and 2 off; when it sinks, 3 goes off and 2 on
    // again. Index 1 leaves the root's collider alone. An index outside the group throws here,
    // before the unchecked access below.
    ColliderGroup.at(index)->SetActive(isThere);
    if (index > 1) ColliderGroup[index - 1]->SetActive(!isThere);
}

void InquisitorBurster::Step() {
    NonSpritePro::Step();
    CleanImpactInfo(); // each link hurts anew
}

void ICBursterAnimEvent::Describe(Fields<ICBursterAnimEvent>& fields) {
    fields.Base<ProjectileAnimEvent>();
    fields.Add<&ICBursterAnimEvent::RelBurster>();
    fields.Event<&ICBursterAnimEvent::SpawnComplete>();
}

// ---- The ball

void ShootableShot::Touch(Collider& other) {
    BasicProjectile::Touch(other);
    if (BasicProjectile* shot = CanJudgeTrigger() ? ShotBehind(other) : nullptr) OnShotBy(*shot);
}

void ShootableShot::OnCrossedBy(BasicProjectile& rayShot) {
    const Busy busy(*this);
    if (CanJudgeTrigger()) OnShotBy(rayShot);
}

void ProjectileInquisitorElectroBall::Describe(Fields<ProjectileInquisitorElectroBall>& fields) {
    using B = ProjectileInquisitorElectroBall;
    fields.Base<BasicProjectile>();
    fields.Add<&B::SplitAct, &B::LaunchProAct, &B::SplitCenter01, &B::SplitCenter02,
               &B::SplitCenter03, &B::SplitAngle>();
}

void ProjectileInquisitorElectroBall::InitDataByEnemy(Enemy& ea, AbActEnemyLaunchPro& act) {
    BasicProjectile::InitDataByEnemy(ea, act);
    for (const auto& passive : SplitAct) passive->InitAsLocPAbByPrefab(ea);
}

void ProjectileInquisitorElectroBall::IgnoreForAMoment(BasicProjectile* shot) {
    // An earlier countdown must stop first, or it would clear the new shot before its time is up.
    m_OnCancelCoro.Stop();
    IgnoreSplitTrigger = shot;
    if (shot) m_OnCancelCoro = Start(CancelIgnore());
}

Routine ProjectileInquisitorElectroBall::CancelIgnore() {
    co_await Seconds(k_ignoresSplitterFor);
    IgnoreSplitTrigger = nullptr;
}

void ProjectileInquisitorElectroBall::OnShotBy(BasicProjectile& shot) {
    if (&shot == IgnoreSplitTrigger.Get() || !IsSplitBy(shot)) return;

    // Only a bullet that is no laser is handed on to be ignored by the pieces; for others they get
    // null and ignore nothing.
    SplitProjectile(Object().Right(), shot.IsBullet() && !shot.IfIsLaserType() ? &shot : nullptr);
    RecycleByHit();
}

bool ProjectileInquisitorElectroBall::IsSplitBy(BasicProjectile& shot) const {
    return (shot.IsBullet() && shot.ProjectileCamp != ProjectileCamp) ||
           shot.As<ProjectileInquisitorDrill>() || shot.As<ProjectileInquisitorMG>();
}

void ProjectileInquisitorElectroBall::SplitProjectile(Vec2 centerDir, BasicProjectile* ignorePro) {
    // With an angle of 30, the pieces leave at 30 to either side of centerDir and straight along
    // it. The directions must be set before the passives launch.
    SplitCenter01->SetRight(Rotated(centerDir, SplitAngle));
    SplitCenter02->SetRight(Rotated(centerDir, -SplitAngle));
    SplitCenter03->SetRight(centerDir);
    for (const auto& passive : SplitAct) passive->PAbActualWork();

    // The launch actions are asked for their shots only after the passives have run. An action
    // without a shot is skipped.
    for (const auto& launch : LaunchProAct) {
        BasicProjectile* piece = launch->SpawnedPro();
        if (!piece) continue;

        if (auto* ball = piece->As<ProjectileInquisitorElectroBall>())
            ball->IgnoreForAMoment(ignorePro);
        if (auto* small = piece->As<ProjectileInquisitorElectroBall_Small>())
            small->IgnorePro = ignorePro;
    }
}

void ProjectileInquisitorElectroBall::RecycleByHit() {
    // Keeps an ending that is already under way from being started again.
    if (HasEnterTheEndOfPro()) return;

    GeneralFuncOnProLifeEnd(TypeOfProEndLife::Naturally);
    ChangeProjState("Bloom");
}

void ProjectileInquisitorElectroBall::OnTriggerExit(Collider& other) {
    BasicProjectile::OnTriggerExit(other);
    // Without the check for a set IgnoreSplitTrigger, any collider that is no shot would match,
    // since null would equal null.
    if (CanJudgeTrigger() && IgnoreSplitTrigger && ShotBehind(other) == IgnoreSplitTrigger.Get())
        IgnoreForAMoment(nullptr);
}

void ProjectileInquisitorElectroBall::OnDespawned() {
    BasicProjectile::OnDespawned();
    IgnoreSplitTrigger = nullptr;
}

// ---- The small ball

void ProjectileInquisitorElectroBall_Small::OnShotBy(BasicProjectile& shot) {
    // Bullets of its own camp pass without effect, and so does the one that split its parent. Here
    // that exemption has no time limit; it lasts until the despawn.
    if (&shot == IgnorePro.Get() || !shot.IsBullet() || shot.ProjectileCamp == ProjectileCamp)
        return;

    SpawnEffectOnHitTarget(Object().Position(), SortOrder());
    EnterTheEndOfPro(TypeOfProEndLife::Naturally);
}

void ProjectileInquisitorElectroBall_Small::OnDespawned() {
    BasicProjectile::OnDespawned();
    IgnorePro = nullptr;
}
