/*
 * Shows a mark's level over its target, grows an alternator at the third level, and keeps track of
 * which marks and alternators are near each other. Trigger events of a mark's checker become links
 * from finder to found in the manager's table, and each physics step moves the finders along their
 * links. Alternators have a table of their own: one with enough links is noted at once but set off
 * only late in the frame, together with those it found. The static calls do nothing while no
 * manager exists.
 */
#include "abilities/buffs/electric_mark.h"

#include "actors/avatar/basic_avatar.h"
#include "data/definitions/definitions.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "foundation/values/global_values.h"
#include "game/audio/audio_manager.h"
#include "game/effects/acting_effects.h"
#include "game/flow/level/main_level_scene.h"

using Kelvane::GlobalBool;

void ElectricMark::Describe(engine::Fields<ElectricMark>& fields) {
    using M = ElectricMark;
    fields.Base<PropertyBuff>();
    fields.Add<&M::m_NearByChecker, &M::m_Lv1Mark, &M::m_Lv2Mark, &M::m_Lv3Mark,
               &M::m_AlternatorEffect, &M::m_AlternatorCalloutVFX>();
}

void ElectricMark::OnSpawned(engine::Pool& pool) {
    PropertyBuff::OnSpawned(pool);
    // The object comes from a pool, and an alternator left over from its last use could keep
    // GrowAlternator from being called.
    m_SpawnedMarkVFX = nullptr;
    m_SpawnedAlternator = nullptr;
    Start(LookForOthersFromNextFrame());
}

// By then it has found its bearer, or has merged with the mark that was there.
engine::Routine ElectricMark::LookForOthersFromNextFrame() {
    // The checker stays off until the mark's fate is known, so one that merges into another makes
    // no links of its own.
    m_NearByChecker->SetEnabled(false);
    co_await engine::NextFrame();
    m_NearByChecker->SetEnabled(HasStarted);
}

void ElectricMark::SuperpositionByLayers(int oriLayers, int addLayers, int maxLayers) {
    PropertyBuff::SuperpositionByLayers(oriLayers, addLayers, maxLayers);
    if (CurSuperposTimes != oriLayers) ShowLevel();
    if (CurSuperposTimes >= 3 && !m_SpawnedAlternator &&
        GlobalBool::Instance()[GlobalBoolName::IsEnable231104].Value())
        GrowAlternator();
}

void ElectricMark::ShowLevel() {
    // The old look has to go first, or two levels would show at once.
    if (m_SpawnedMarkVFX) m_SpawnedMarkVFX->TriggerRecycleOutside();
    const auto& look = CurSuperposTimes >= 3   ? m_Lv3Mark
                       : CurSuperposTimes == 2 ? m_Lv2Mark
                                               : m_Lv1Mark;
    m_SpawnedMarkVFX = &SpawnOverTarget(*look, Object());
}

void ElectricMark::GrowAlternator() {
    engine::SceneObject& top = *TargetAvatar->VEffectTrans_Top;
    if (m_AlternatorCalloutVFX) SpawnOverTarget(*m_AlternatorCalloutVFX, top);
    m_SpawnedAlternator = SpawnOverTarget(*m_AlternatorEffect, top).As<Alternator>();
    // The alternator gets a way back to the mark that grew it.
    m_SpawnedAlternator->SetRelElectricMark(this);
}

EffectAnimObj& ElectricMark::SpawnOverTarget(const EffectAnimObj& effectPre,
                                             engine::SceneObject& followed) {
    EffectAnimObj& effect = EffectPool().Spawn(effectPre, followed.Position());
    effect.StarttoFollowTrans(followed);
    effect.SyncRenderSortWithAnObj(*TargetAvatar);
    return effect;
}

void ElectricMark::EndTheBuffWork(TypeOfEnding endingType) {
    PropertyBuff::EndTheBuffWork(endingType);
    // Turned off before the links are cleared, so that this mark finds no others afterwards.
    m_NearByChecker->SetEnabled(false);
    ElectricMarkManager::UpdateLink(*this);
    if (m_SpawnedMarkVFX) m_SpawnedMarkVFX->TriggerRecycleOutside();
    if (m_SpawnedAlternator) m_SpawnedAlternator->TriggerRecycleOutside();
}

static ElectricMark* MarkBehind(const engine::Collider& checker) {
    const bool isMark = checker.Object().Tag() == Defination::LayerNTagDef::Tag_ElectricMark;
    return isMark ? checker.Object().Find<ElectricMark>() : nullptr;
}

void ElectricMark::OnTriggerEnter(engine::Collider& other) {
    // A link has a direction: this one pulls only this mark's bearer. The other moves when its own
    // checker finds this mark.
    if (auto* mark = MarkBehind(other))
        ElectricMarkManager::UpdateLink(LINK_TYPE::ADD, *this, *mark);
}

void ElectricMark::OnTriggerExit(engine::Collider& other) {
    if (auto* mark = MarkBehind(other))
        ElectricMarkManager::UpdateLink(LINK_TYPE::REMOVE, *this, *mark);
}

// ---- Pulling

void ElectricMarkManager::UpdateLink(LINK_TYPE type, ElectricMark& finder, ElectricMark& found) {
    if (!m_Ins) return;
    m_Ins->m_ElectricMarkToLinker.Update(type, finder, found);
    // Comes after the table has changed, as it counts the links that are left.
    m_Ins->StopIfUnlinked(finder);
}

void ElectricMarkManager::UpdateLink(ElectricMark& markToClear) {
    if (!m_Ins) return;
    // Walks a copy, because each removal changes the table. Going through UpdateLink also stops
    // every bearer that loses its last link: with A to B and C to B, clearing B halts both A and
    // C.
    for (const auto& [finder, found] : std::vector(m_Ins->m_ElectricMarkToLinker.All()))
        if (finder && found && (finder == &markToClear || found == &markToClear))
            UpdateLink(LINK_TYPE::REMOVE, *finder, *found);
    m_Ins->m_ElectricMarkToLinker.Forget(markToClear);
}

// The speed that the pull has given it would last for ever.
void ElectricMarkManager::StopIfUnlinked(const ElectricMark& mark) const {
    // Only links in which the mark is the finder count, since only those move its bearer.
    if (mark.TargetAvatar && m_ElectricMarkToLinker.CountOf(mark) == 0)
        mark.TargetAvatar->StopMoving();
}

void ElectricMarkManager::OnPhysicsStep() {
    static constexpr float k_closeEnough = 2;
    static constexpr float k_pullSpeed = 6;

    for (const auto& [finder, found] : m_ElectricMarkToLinker.All()) {
        if (!finder || !found || !finder->TargetAvatar) continue;
        const engine::Vec2 way = (found->Object().Position() - finder->Object().Position()).XY();
        // From (0, 0) to (3, 4) the distance is 5, so the finder is sent along (0.6, 0.8).
        // Stopping when close also keeps a way of zero length from being normalized.
        if (Length(way) < k_closeEnough)
            finder->TargetAvatar->StopMoving();
        else
            finder->TargetAvatar->BeForcedKeepMovingByVelocityChange(Normalized(way), k_pullSpeed,
                                                                     true);
    }
}

// ---- Alternators

void AlternatorManager::UpdateLink(LINK_TYPE type, Alternator& finder, Alternator& found) {
    if (!m_Ins) return;
    m_Ins->m_AlternatorToLinker.Update(type, finder, found);
    // Two found neighbours are enough. The finder is only noted here, so links that arrive later
    // in the same frame still count when it goes off.
    if (type == LINK_TYPE::ADD && m_Ins->m_AlternatorToLinker.CountOf(finder) > 1 &&
        GlobalBool::Instance()[GlobalBoolName::IsEnable231105].Value())
        m_Ins->m_EnoughCountList.Add(finder);
}

void AlternatorManager::UpdateLink(Alternator& alternatorToClear) {
    if (m_Ins) m_Ins->m_AlternatorToLinker.Forget(alternatorToClear);
}

void AlternatorManager::OnLateFrame() {
    if (m_EnoughCountList.IsEmpty()) return;

    Kelvane::LiveList<Alternator> goingOff; // each once, to however many clusters it belongs
    // Collects before anything is forgotten, as Forget changes the table being walked. If A is
    // noted and has found B and C, all three go off, but what B has found stays unless B is noted
    // too.
    for (const auto& [finder, found] : m_AlternatorToLinker.All())
        if (finder && found && m_EnoughCountList.Contains(*finder)) {
            goingOff.Add(*found);
            goingOff.Add(*finder);
        }
    // Emptied before the alternators go off, so that whatever they cause to be noted is kept for a
    // later call.
    m_EnoughCountList.Clear();
    for (Alternator& alternator : goingOff) {
        m_AlternatorToLinker.Forget(alternator);
        alternator.FindEnoughNearbyAlternator();
    }
}

void AlternatorManager::UpdateAlternatorCount(int change) {
    if (!m_Ins) return;
    auto& hum = m_Ins->m_SpawnedAlternatorExistSFX;
    m_Ins->m_SpawnedAlternatorCount += change;
    const engine::SceneObject* player = MainLevelScene::Instance()->PlayerObj();
    if (m_Ins->m_SpawnedAlternatorCount == 0) {
        if (hum) hum->StopAndDespawnDirectly();
    } else if (!hum && player)
        hum = AudioManager::Instance()->PlayAlternatorExistSFX(player->Position());
}
