/*
 * Takes a breakable trap from its destruction to its wreck and, if so configured, back again.
 * OnDestroyed leads to GoOffOnce, directly or after a delay that a timer or a clip ends, and
 * GoOffOnce lets ActuBrokenOnceFunc run a single time until the trap is mended. OnBreakDown
 * follows at once, or when a clip calls EnterDestroyedState, and takes the trap out of play;
 * TirggerReset undoes this. Clips reach the trap through BreakableTrapAnimEvent, and ExtraChecker
 * lets an ExplosiveBucket break when somebody comes near.
 */
#include "world/traps/breakable_trap.h"

#include "actions/launch/trap_launch.h"
#include "actors/avatar/basic_avatar.h"
#include "actors/avatar/self_coll_detecter.h"
#include "actors/sprite_custom_render.h"
#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "engine/pool.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "projectiles/basic_projectile.h"

namespace Layer = Defination::LayerNTagDef;

void BasicBreakableTrap::Describe(engine::Fields<BasicBreakableTrap>& fields) {
    using T = BasicBreakableTrap;
    fields.Base<BasicTrap>();
    DescribeBreakage(fields);
    fields.Add<&T::GizmosTotalType, &T::IfHasAnim, &T::HideSpriteAfterBreakdown, &T::ShakeSpeed,
               &T::ShakeDistance, &T::ShakeNumber, &T::DelyBroken, &T::DelyBeforeBroken,
               &T::HasDelyAnim, &T::DelyContByAnim, &T::m_AutoResetAfterBroken,
               &T::m_AutoResetWaitTime, &T::m_ResetAnimName, &T::m_ResetEffectPre,
               &T::m_ResetEffectTran, &T::m_MoveColliderWhenDestroy>();
}

void BasicBreakableTrap::OnSpawned(engine::Pool& pool) {
    BasicTrap::OnSpawned(pool);
    Mend();
    // A pooled trap comes back with the flag of its last life; left set, it would keep GoOffOnce
    // from doing anything.
    m_ExcuteFlag = false;
}

void BasicBreakableTrap::InitTrapData() {
    // OnBreakDown pushes the trap 20 beyond this depth and TirggerReset returns it here, so a trap
    // at 0 goes to 20 and back to 0.
    m_oriDepth = Object().LocalPosition().z;
    SpriteCR = m_baseSprite ? m_baseSprite->Object().Find<SpriteCustomRender>() : nullptr;
    // Clips raise their events on the animator's object, so the relay there needs to know its
    // trap; without one, Tell drops the event.
    if (HasAnim && MyAnimator)
        if (auto* relay = MyAnimator->Object().Find<BreakableTrapAnimEvent>())
            relay->MyBreakableTrap = this;
}

int BasicBreakableTrap::SpriteOrder() const { return m_baseSprite ? m_baseSprite->Order() : 0; }

// ---- Breaking

void BasicBreakableTrap::OnHit() {
    if (SpriteCR) SpriteCR->Z_StartFlashColorByHitted();
}

void BasicBreakableTrap::OnCracked(int) {
    if (MyAnimator) ShowStage(*MyAnimator);
}

void BasicBreakableTrap::OnDestroyed() {
    if (CurBrokenProgIndex() == k_lastStage) BreakLv3Event();
    if (!DelyBroken) return GoOffOnce();

    WorkBeforeBrokenOnceCount();
    if (HasDelyAnim && MyAnimator) MyAnimator->SetBool("DelyBroken", true);
    // When the clip ends the delay no timer starts, and the trap waits until DelyAnimEnd is
    // called.
    if (!DelyContByAnim) m_DelyBrokenCoro = Start(GoOffAfterDelay());
}

engine::Routine BasicBreakableTrap::GoOffAfterDelay() {
    co_await engine::Seconds(double(DelyBeforeBroken));
    GoOffOnce();
}

void BasicBreakableTrap::DelyAnimEnd() {
    // A clip may send this event while the timer rules the delay; it is ignored then, or the trap
    // would go off early.
    if (!DelyContByAnim) return;

    MyAnimator->SetBool("PreComplete", false);
    GoOffOnce();
}

void BasicBreakableTrap::GoOffOnce() {
    // The flag is set before the call, so a timer, a clip or a blow that arrives during or after
    // it can't set the trap off again.
    if (!std::exchange(m_ExcuteFlag, true)) ActuBrokenOnceFunc();
}

void BasicBreakableTrap::ActuBrokenOnceFunc() {
    if (SpriteCR) SpriteCR->Z_StopFlashHittedColor();
    // The pieces go one above the sprite's order and a blast from Explode two above: for a sprite
    // at 5, that is 6 and 7.
    GoToPieces(Object().Position(), SpriteOrder() + 1);
    if (IfHasShadow && CloseShadowWhenDes && ShadowSprite) ShadowSprite->SetEnabled(false);

    // A trap with stages shows its last one first, and OnBreakDown waits for the clip's
    // EnterDestroyedState.
    if (IfHasBrokenProgress && MyAnimator)
        ShowStage(*MyAnimator);
    else
        OnBreakDown();
}

void BasicBreakableTrap::EnterDestroyedState() {
    if (IfHasBrokenProgress && MyAnimator) MyAnimator->SetBool(BreakDownBoolName, false);
    ToggleAnimator(false);
    OnBreakDown();
}

void BasicBreakableTrap::OnBreakDown() {
    static constexpr float k_outOfPlay = 20;

    if (IfHasShadow && ShadowSprite) ShadowSprite->Object().SetActive(false);
    if (m_baseSprite && (!IfHasAnim || HideSpriteAfterBreakdown))
        m_baseSprite->Object().SetActive(false);
    QuitRoomRenderSort();
    // Only a trap that moves away for good is taken out of the navigation; TirggerReset puts
    // nothing back there.
    if (m_MoveColliderWhenDestroy && !m_AutoResetAfterBroken) engine::NavRoom::TakeAway(Object());
    if (m_MoveColliderWhenDestroy)
        MoveToDepth(Object(), m_oriDepth + k_outOfPlay);
    else
        Object().SetTag(Layer::Tag_Untagged);
    Start(DelayEndLife());

    // DelayEndLife returns a spawned trap to its pool, so only one that wasn't spawned can wait
    // here for its reset.
    if (!m_AutoResetAfterBroken || engine::IsSpawned(Object())) return;
    m_CoroAutoReset.Stop();
    m_CoroAutoReset = Start(ResetAfterWait());
}

void BasicBreakableTrap::QuitRoomRenderSort() {
    static constexpr int k_orderOfWrecks = -11;
    ToggleRoomSort(false);
    UpdateSpriteRenderSort(k_orderOfWrecks);
}

void BasicBreakableTrap::ToggleRoomSort(bool isSorted) {
    if (DungeonRoom* room = RelativeDungRoom()) room->UpdateNeedRenderSortObjList(*this, isSorted);
}

engine::Routine BasicBreakableTrap::DelayEndLife() {
    co_await engine::Seconds(0.1);
    EndLife();
}

void BasicBreakableTrap::EndLife() {
    // A clip can end the life while the delay still runs, and the trap must not go off after that.
    m_DelyBrokenCoro.Stop();
    engine::Despawn(Object());
}

// ---- Coming back

engine::Routine BasicBreakableTrap::ResetAfterWait() {
    static constexpr int k_aboveActors = 400;

    co_await engine::Seconds(double(m_AutoResetWaitTime));
    if (m_ResetAnimName.empty()) TirggerReset();
    ShowEffect(m_ResetEffectPre.Get(), m_ResetEffectTran.Get(), Object().Position(), k_aboveActors);
}

void BasicBreakableTrap::TirggerReset() {
    Mend();
    m_ExcuteFlag = false;

    ToggleLights(true);
    if (IfHasShadow && ShadowSprite) {
        // Both switches are needed: ActuBrokenOnceFunc may have disabled the renderer, and
        // OnBreakDown has deactivated its object.
        ShadowSprite->Object().SetActive(true);
        ShadowSprite->SetEnabled(true);
    }
    if (m_baseSprite) m_baseSprite->Object().SetActive(true);
    ToggleAnimator(true);
    if (MyAnimator) MyAnimator->Rebind();
    ToggleRoomSort(true);

    // The same flag chose in OnBreakDown between moving the trap and changing its tag, so it must
    // not change in between, or the wrong one is undone.
    if (m_MoveColliderWhenDestroy)
        MoveToDepth(Object(), m_oriDepth);
    else
        Object().SetTag(Layer::Tag_Bunker);
}

// ---- What it launches

BasicProjectile* BasicBreakableTrap::Launch(size_t ability, std::optional<Aim> aim) {
    BasicAbAction* first = Ability(ability).FirstAction();
    auto* launcher = first ? first->As<AbActTrapLaunchProjectile>() : nullptr;
    if (launcher && aim) launcher->SetPosAndOriThisTime(aim->place, aim->toward);
    // The launcher keeps its last projectile, so only a different one afterwards proves a launch:
    // if it held A and still holds A, the result is null. An ability that doesn't begin with a
    // launch is executed all the same, and gives null too.
    const engine::SpawnRef<BasicProjectile> earlier = launcher ? launcher->SpawnedPro() : nullptr;

    Ability(ability).ExecuteAllAction();
    return launcher && earlier != launcher->SpawnedPro() ? launcher->SpawnedPro() : nullptr;
}

void BasicBreakableTrap::Explode(size_t ability, std::optional<Aim> aim) {
    if (BasicProjectile* blast = Launch(ability, aim))
        blast->ChangeRenderSortIndex(SpriteOrder() + 2);
}

void BreakableTrapAnimEvent::Describe(engine::Fields<BreakableTrapAnimEvent>& fields) {
    using E = BreakableTrapAnimEvent;
    fields.Base<TrapAnimEvent>();
    fields.Event<&E::EnterDestroyedState, &E::EnterLifeEnd, &E::SpecialAction, &E::DelyAnimEnd,
                 &E::TirggerReset>();
}

// ---- Who comes near

void ExtraChecker::Describe(engine::Fields<ExtraChecker>& fields) {
    using C = ExtraChecker;
    fields.Add<&C::m_CheckByBasePoint, &C::m_CheckPlayer, &C::m_CheckEnemy, &C::m_CheckUAV>();
}

void ExtraChecker::SetArmed(bool isArmed) {
    static constexpr float k_outOfPlay = -30;
    Object().SetLocalPosition({Object().LocalPosition().XY(), isArmed ? 0 : k_outOfPlay});
}

void ExtraChecker::OnTriggerEnter(engine::Collider& other) {
    int layer = other.Object().Layer();
    if (m_CheckByBasePoint) {
        const BasicAvatar* avatar = AvaSelfCollDetecter::AvatarOf(other);
        if (layer != Layer::IBasePointDetect || !avatar) return;
        // From here on the avatar's own layer counts, not that of the base point that touched the
        // trigger.
        layer = avatar->Object().Layer();
    }
    if ((m_CheckPlayer && layer == Layer::IPlayer) || (m_CheckEnemy && layer == Layer::IEnemy) ||
        (m_CheckUAV && layer == Layer::IAutomata))
        OnFindTarget.Raise();
}

// ---- Its kinds

void ExplosiveBucket::Describe(engine::Fields<ExplosiveBucket>& fields) {
    fields.Base<BasicBreakableTrap>();
    fields.Add<&ExplosiveBucket::WarningArea, &ExplosiveBucket::m_ExChecker>();
}

void ExplosiveBucket::OnCreate() {
    if (!m_ExChecker) return;

    m_ExChecker->OnFindTarget.Connect(this, [this] {
        BrokenOnce();
        // Out of play, the checker raises no more finds until TirggerReset arms it.
        m_ExChecker->SetArmed(false);
    });
}

void ExplosiveBucket::WorkBeforeBrokenOnceCount() {
    if (WarningArea) WarningArea->SetActive(true);
}

void ExplosiveBucket::ActuBrokenOnceFunc() {
    if (WarningArea) WarningArea->SetActive(false);
    if (ShakeSpeed != 0)
        MainLevelScene::Instance()->MainCamControl().DoCameraShake(
            {1, 0}, ShakeSpeed, ShakeDistance, ShakeNumber, Object().Position());
    // The blast comes before the base class's part, which may run OnBreakDown at once; by then the
    // trap would have left its depth and its sprite its place in the order.
    Explode(0);
    BasicBreakableTrap::ActuBrokenOnceFunc();
}

void ExplosiveBucket::TirggerReset() {
    BasicBreakableTrap::TirggerReset();
    // Armed last, because somebody still standing there is found again, and the bucket must be
    // mended and its flag cleared by then to go off anew.
    if (m_ExChecker) m_ExChecker->SetArmed(true);
}

void Pillar::SpecialAnimAction() { engine::LogError("未处理完毕"); }
