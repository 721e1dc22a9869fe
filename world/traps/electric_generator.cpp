/*
 * Drives a breakable trap that throws currents for a limited time once its checker finds a target.
 * OnFindTarget starts a timed emission, whose burst begins either directly or on an event in the
 * clip of an entry effect, and currents that despawn meanwhile are replaced.
 * m_StartEmissionElectric ties these steps together: it blocks a second emission and tells
 * listeners whether to go on. At its last stage the generator explodes, ends its currents and has
 * its group break the other members.
 */
#include "world/traps/electric_generator.h"

#include "engine/base/random.h"
#include "engine/collision/queries.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "projectiles/kinds/strikes.h"

static engine::Waiting AMoment() {
    return engine::Seconds(double(engine::Draws().Float(0.1f, 0.5f)));
}

void ElectricGenerator::Describe(engine::Fields<ElectricGenerator>& fields) {
    using G = ElectricGenerator;
    fields.Base<BasicBreakableTrap>();
    fields.Add<&G::Lv1ThunderMinLength, &G::Lv1ThunderMaxLength, &G::Lv1MaxThunderNum,
               &G::Lv1EnterEffect, &G::Lv1ThunderGenPosList, &G::Lv2GenPos, &G::WarnArea,
               &G::m_ExtraChecker, &G::m_EffectTimeWhenTriggerByExtraChecker>();
}

void ElectricGenerator::OnCreate() {
    if (m_ExtraChecker)
        m_ExtraChecker->OnFindTarget.Connect(this, &ElectricGenerator::OnFindTarget);
}

void ElectricGenerator::OnSpawned(engine::Pool& pool) {
    BasicBreakableTrap::OnSpawned(pool);
    m_StartEmissionElectric = false;
    m_workingCurrentList.Clear();
}

// ---- Somebody is near

void ElectricGenerator::OnFindTarget() {
    // A call during an emission is dropped, so a new target does not prolong the running one.
    if (m_StartEmissionElectric || BreakState() == StateOfBreak::Destroyed) return;

    m_CoroDelyElectric = Start(EmitForAWhile());
}

engine::Routine ElectricGenerator::EmitForAWhile() {
    SetEmitting(true);
    StartEmissionElec();
    co_await engine::Seconds(double(m_EffectTimeWhenTriggerByExtraChecker));
    SetEmitting(false);
}

void ElectricGenerator::SetEmitting(bool isEmitting) {
    // The checker stays disarmed during an emission and after destruction, so BreakState() must be
    // up to date before this is called.
    m_StartEmissionElectric = isEmitting;
    if (WarnArea) WarnArea->SetActive(isEmitting);
    if (m_ExtraChecker)
        m_ExtraChecker->SetArmed(!isEmitting && BreakState() != StateOfBreak::Destroyed);
}

void ElectricGenerator::StartEmissionElec() {
    // With an entry effect the currents wait until its clip calls StartSpawnThunder, so the relay
    // has to be told which generator to call back. Without one the burst starts here.
    if (Lv1EnterEffect) {
        EffectAnimObj& effect = EffectPool().Spawn(*Lv1EnterEffect, Object().Position());
        effect.AssignSpriteRenderSort(SpriteOrder() + 1);
        if (auto* relay = effect.Object().FindBelow<ElectricGeneratorEffectAnimEvent>())
            relay->RelativeEleGen = this;
    } else {
        SpawnThunder();
    }
    if (!m_AutoResetAfterBroken) SpawnPiecesWhenDes(Object().Position());
}

// ---- Currents

void ElectricGenerator::SpawnThunder() {
    if (!m_spawnCoro.IsRunning()) m_spawnCoro = Start(Burst());
}

engine::Routine ElectricGenerator::Burst() {
    // The break state is read again after each pause, so destruction ends the burst early. With
    // Lv1MaxThunderNum at 4, four currents come 0.1 to 0.5 seconds apart.
    for (int i = 0; i < Lv1MaxThunderNum && BreakState() != StateOfBreak::Destroyed; i++) {
        SpawnSingleRay();
        co_await AMoment();
    }
}

engine::Routine ElectricGenerator::ReplaceCurrent() {
    co_await AMoment();
    if (m_StartEmissionElectric && IsWorking()) SpawnSingleRay();
}

void ElectricGenerator::SpawnSingleRay() {
    engine::Rng& chance = engine::Draws();
    const engine::Vec2 across = Normalized(engine::Vec2{chance.Float(-1, 1), chance.Float(-1, 1)});
    const auto& origins = Lv1ThunderGenPosList;
    // The upper bound is excluded: with three origins the draw is 0 or 1.
    const auto& origin = *origins.at(size_t(chance.IntBelow(0, int(origins.size()) - 1)));

    BasicProjectile* shot = Launch(0, Aim{origin.Position(), across});
    auto* current = shot ? shot->As<ProjectileElectricGenLv1>() : nullptr;
    if (!current) return;

    m_workingCurrentList.Add(*current);
    // The flag is read at the moment of the despawn, so a current that vanishes after the emission
    // leaves no successor.
    current->OnDespawnRR.Connect(engine::ListenerOwner::ForThisLife(this), [this](auto&) {
        if (m_StartEmissionElectric) Start(ReplaceCurrent());
    });

    using enum EffectAnimObj::TypeOfSyncWithObjSort;
    const float length =
        FreeLength(*current, chance.Float(Lv1ThunderMinLength, Lv1ThunderMaxLength));
    const bool leadsBehind = current->Object().Up().y > 0;
    current->SyncRenderSortWithTargetObj(*this, leadsBehind ? UnderTarget : CoverTarget);
    current->ChangeSpriteRenderSize({1, length});
    current->ProjCollList.at(0)->Object().SetLocalScale({1, length, 1});
    current->AssignEndPosEffect();
}

// Along its middle and both its edges.
float ElectricGenerator::FreeLength(const ProjectileElectricGenLv1& current, float longest) const {
    static std::vector<engine::Hit> hits;
    const engine::SceneObject& pose = current.Object();
    for (const float side : {-0.5f, 0.0f, 0.5f}) {
        // Each ray reaches no farther than the shortest distance so far. Starting from 8, a hit at
        // 5 on the first edge limits the middle ray to 5, and a hit there at 3 limits the last one
        // to 3.
        RaycastAll(pose.Position() + pose.Right() * side, pose.Up(), longest,
                   current.ReflectionLayer, hits);
        for (const engine::Hit& hit : hits)
            if (!IsKin(*hit.collider)) longest = std::min(longest, hit.distance);
    }
    return longest;
}

bool ElectricGenerator::IsKin(const engine::Collider& collider) const {
    const auto* other = collider.Object().Find<ElectricGenerator>();
    // The null check keeps two generators without a group from passing as members of the same one.
    return other == this || (other && GroupManager && other->GroupManager == GroupManager);
}

// ---- The end

void ElectricGenerator::BreakLv3Event() {
    Explode(1, Aim{(Lv2GenPos ? *Lv2GenPos : Object()).Position(), {1, 0}});
    StopRoutines();
    // The flag must be down before the currents are ended, or their despawns would start
    // replacements. The emission's own timer was stopped just above, so it can no longer lower the
    // flag.
    SetEmitting(false);
    for (ProjectileElectricGenLv1& current : m_workingCurrentList)
        current.EnterTheEndOfPro(AbstractProjectile::TypeOfProEndLife::Naturally);
    if (GroupManager) GroupManager->TriggerBreakDown(*this);
}

// It is out of play at once, while its clip still shows the collapse.
void ElectricGenerator::ActuBrokenOnceFunc() {
    BasicBreakableTrap::ActuBrokenOnceFunc();
    OnBreakDown();
}

void ElectricGenerator::OnBreakDown() {
    BasicBreakableTrap::OnBreakDown();
    m_CoroDelyElectric.Stop();
    SetEmitting(false);
}

void ElectricGenerator::TirggerReset() {
    BasicBreakableTrap::TirggerReset();
    m_spawnCoro.Stop();
    SetEmitting(false);
}

// ---- Groups

void GroupElectricGenerator::Describe(engine::Fields<GroupElectricGenerator>& fields) {
    fields.Add<&GroupElectricGenerator::GenList, &GroupElectricGenerator::m_CalledBreak>();
}

void GroupElectricGenerator::OnCreate() {
    for (const auto& generator : GenList) generator->GroupManager = this;
}

void GroupElectricGenerator::TriggerBreakDown(const ElectricGenerator& sourceGen) {
    // A member broken by BreakSoon may report back here from its own BreakLv3Event; the flag lets
    // just the first call through, which ends the chain.
    if (std::exchange(m_CalledBreak, true)) return;

    for (const auto& generator : GenList)
        if (generator != &sourceGen) Start(BreakSoon(generator));
}

engine::Routine GroupElectricGenerator::BreakSoon(engine::Ref<ElectricGenerator> generator) {
    co_await AMoment();
    generator->BreakActionByDmg(Breakage::k_lastStage);
}

void ElectricGeneratorEffectAnimEvent::Describe(
    engine::Fields<ElectricGeneratorEffectAnimEvent>& fields) {
    using E = ElectricGeneratorEffectAnimEvent;
    fields.Base<EffectAnimEvent>();
    fields.Event<&E::StartSpawnThunder, &E::FinalExplosion>();
}

void ElectricGeneratorEffectAnimEvent::StartSpawnThunder() {
    if (RelativeEleGen) RelativeEleGen->SpawnThunder();
}
