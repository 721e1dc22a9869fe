/*
 * Gives the damage rules of Breakage a body in the scene: sprite, animator, shadow, effects and
 * navigation react as the thing is hit, cracks and is destroyed. Breakage decides when, and calls
 * OnHit, OnCracked and OnDestroyed here. Destruction either goes straight to OnBreakDown or waits
 * for the collapse clip, whose end comes back through EnterDestroyedState. OnBreakDown then takes
 * the thing out of play and ends its life shortly after.
 */
#include "world/breakable_gizmos.h"

#include "actors/sprite_custom_render.h"
#include "data/definitions/definitions.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "game/effects/effect_anim_obj.h"

static constexpr float k_depthOutOfPlay = 20; // nothing touches what lies that far back
static constexpr double k_timeBeforeItGoes = 0.1;

void BreakAbleGizmos::Describe(engine::Fields<BreakAbleGizmos>& fields) {
    using G = BreakAbleGizmos;
    fields.Base<BasicGizmos>();
    DescribeBreakage(fields);
    fields.Add<&G::DireDisableGizAfterOnBreakDown, &G::RemainPart, &G::HasVFXOnDmgLv1,
               &G::VFXPreOnDmgLv1, &G::VFXPosDmgLv1, &G::HasVFXOnDmgLv2, &G::VFXPreWhenDmgLv2,
               &G::VFXPosDmgLv2>();
}

void BreakAbleGizmos::InitialGizOnSpawned() {
    BasicGizmos::InitialGizOnSpawned();
    SpriteCR = m_baseSprite ? m_baseSprite->Object().Find<SpriteCustomRender>() : nullptr;
    // An object reused from the pool still holds the damage of its last life, so it is cleared at
    // each spawn.
    Mend();
}

void BreakAbleGizmos::OnTriggerEnter(engine::Collider& other) {
    using namespace Defination::LayerNTagDef;
    const int layer = other.Object().Layer();
    // A touch breaks only this one kind of thing; further contacts do nothing, as BrokenOnce
    // returns once it is destroyed.
    if (DamageTakingType == TypeOfDamageTaking::DestroyOnceTrigger &&
        (layer == IPlayer || layer == IEnemy))
        BrokenOnce();
}

int BreakAbleGizmos::EffectOrder() const { return m_baseSprite ? m_baseSprite->Order() + 1 : 1; }

void BreakAbleGizmos::OnHit() {
    if (SpriteCR) SpriteCR->Z_StartFlashColorByHitted();
}

void BreakAbleGizmos::OnCracked(int stage) {
    if (GizAnimator) ShowStage(*GizAnimator);

    const engine::Vec3 place = Object().Position();
    // A hit that takes it from stage 0 straight to 2 shows only the second effect, since only the
    // stage reached is reported.
    if (stage == 1 && HasVFXOnDmgLv1)
        ShowEffect(VFXPreOnDmgLv1.Get(), VFXPosDmgLv1.Get(), place, EffectOrder());
    if (stage == 2 && HasVFXOnDmgLv2)
        ShowEffect(VFXPreWhenDmgLv2.Get(), VFXPosDmgLv2.Get(), place, EffectOrder());
}

void BreakAbleGizmos::OnDestroyed() {
    if (SpriteCR) SpriteCR->Z_StopFlashHittedColor();
    GoToPieces(Object().Position(), EffectOrder());
    if (IfHasShadow && CloseShadowWhenDes && ShadowSprite) ShadowSprite->SetEnabled(false);

    // Without stages there is no collapse to wait for. With them, ShowStage starts the clip and
    // EnterDestroyedState finishes the job.
    if (!IfHasBrokenProgress)
        OnBreakDown(!IfHasAnim || DireDisableGizAfterOnBreakDown);
    else if (IfHasAnim && GizAnimator && GizAnimator->ActiveAndEnabled())
        ShowStage(*GizAnimator);
    else
        OnBreakDown(true); // no clip would ever tell that it has collapsed
}

void BreakAbleGizmos::EnterDestroyedState() {
    if (IfHasBrokenProgress && GizAnimator) GizAnimator->SetBool(BreakDownBoolName, false);
    ToggleMyAnimator(false);
    OnBreakDown(!IfHasAnim || DireDisableGizAfterOnBreakDown);
}

void BreakAbleGizmos::OnBreakDown(bool hidesSprite) {
    if (IfHasShadow && ShadowSprite) ShadowSprite->Object().SetActive(false);
    if (hidesSprite) {
        if (m_baseSprite) m_baseSprite->Object().SetActive(false);
        if (RemainPart) RemainPart->SetActive(true);
    }
    QuitRoomRenderSort();
    engine::NavRoom::TakeAway(Object());
    // Only the depth changes, so a wreck whose sprite stays on keeps its x and y.
    Object().SetLocalPosition(Object().LocalPosition() + engine::Vec3(0, 0, k_depthOutOfPlay));
    Start(DelayEndLife());
}

engine::Routine BreakAbleGizmos::DelayEndLife() {
    co_await engine::Seconds(k_timeBeforeItGoes);
    EndLife();
}
