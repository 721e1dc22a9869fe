/*
 * Adds up the damage a thing has taken, turns it into stages 0 to 3 and calls the hooks of the
 * derived class. TakeDamage goes on to BreakActionByDmg if the thing has stages, and otherwise to
 * BrokenOnce when nothing is left. The state is changed before OnCracked or OnDestroyed runs, so
 * ShowStage can be called from either. Destroyed is final until Mend.
 */
#include "world/breakage.h"

#include "engine/animation/animator.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "world/pieces_gizmos.h"

// Just below the thirds: of three hits the first shows nothing, and the second the first stage.
static int StageAt(float shareLeft) {
    if (shareLeft <= 0) return Breakage::k_lastStage;
    // With 100 points, 67 left shows nothing, 66 gives stage 1 and 33 gives stage 2.
    return shareLeft <= 0.3333f ? 2 : shareLeft <= 0.6666f ? 1 : 0;
}

void Breakage::Mend() {
    m_taken = m_stage = 0;
    m_breakState = StateOfBreak::Intact;
}

void Breakage::TakeDamage(int actualDmg) {
    if (m_breakState == StateOfBreak::Destroyed) return;
    if (DamageTakingType == TypeOfDamageTaking::DestroyOnceTrigger) return BrokenOnce();

    const bool countsHits = DamageTakingType == TypeOfDamageTaking::FixedTimes;
    // At least 1, or the division below could be by zero.
    const int whole = std::max(countsHits ? MaxTakeTimes : MaxHP, 1);
    // Capped at what remains: with 20 of 30 taken, a hit of 500 adds 10, so the share left ends at
    // exactly 0.
    m_taken += std::min(countsHits ? 1 : actualDmg, whole - m_taken);
    // Comes before the stage is worked out, so that on a fatal hit the flash has started when
    // OnDestroyed stops it.
    OnHit();

    const int stage = StageAt(float(whole - m_taken) / float(whole));
    if (IfHasBrokenProgress)
        BreakActionByDmg(stage);
    else if (stage == k_lastStage)
        BrokenOnce();
}

void Breakage::BreakActionByDmg(int breakProgIndex) {
    // Stages only rise, and one that is skipped is never shown.
    if (breakProgIndex <= m_stage || m_breakState == StateOfBreak::Destroyed) return;

    m_stage = breakProgIndex;
    if (m_stage == k_lastStage) {
        BrokenOnce();
    } else if (m_stage < k_lastStage) {
        m_breakState = StateOfBreak::Broken;
        OnCracked(m_stage);
    }
}

void Breakage::BrokenOnce() {
    if (m_breakState == StateOfBreak::Destroyed) return;

    // Set before the hook, so that a call back into BrokenOnce from there returns at once.
    m_breakState = StateOfBreak::Destroyed;
    OnDestroyed();
}

void Breakage::ShowStage(engine::Animator& animator) const {
    const bool isDestroyed = m_breakState == StateOfBreak::Destroyed;
    animator.SetBool(BreakProg01BoolName, !isDestroyed && m_stage == 1);
    animator.SetBool(BreakProg02BoolName, !isDestroyed && m_stage == 2);
    animator.SetBool(BreakDownBoolName, isDestroyed);
}

void Breakage::GoToPieces(engine::Vec3 place, int order) const {
    if (IfHasPiecesWhenDes) SpawnPiecesWhenDes(place);
    if (IfHasInteractObjWhenDes) {
        const engine::Vec2 dropPlace = (InteractObjPos ? InteractObjPos->Position() : place).XY();
        for (const auto& pickUp : InteractObjList)
            if (pickUp) MainLevelScene::Instance()->InteractObjPool().Spawn(*pickUp, dropPlace);
    }
    if (IfHasEffectWhenDes) ShowEffect(EffectPreWhenDes.Get(), EffectPos.Get(), place, order);
    ToggleLights(false);
}

void Breakage::SpawnPiecesWhenDes(engine::Vec3 place) const {
    PiecesGizmos::Scatter(PiecesList, place.XY());
}

void Breakage::ToggleLights(bool areOn) const {
    for (const auto& light : LightEffectList) light->SetActive(areOn);
}

void Breakage::ShowEffect(const EffectAnimObj* effect, const engine::SceneObject* marker,
                          engine::Vec3 otherwise, int order) {
    if (!effect) return;

    EffectAnimObj& shown = EffectPool().Spawn(*effect, marker ? marker->Position() : otherwise);
    shown.AssignSpriteRenderSort(order);
    shown.AssignParticleRenderSort(order);
}
