/*
 * Keeps an enemy after its current target with a routine that steps once a frame, and can draw a
 * three-part effect between the two. ExecuteAction takes hold of the target, overrides the stop
 * distance and starts the routine, which ends by time, by loss or death of the target, or by
 * distance. That end, a completion and an interruption share GeneralStopFollowFunc, which resets
 * the stop distance, releases through LetGo and raises the end event. Despawning clears the
 * listeners and calls LetGo directly.
 */
#include "actions/movement/keep_follow.h"

#include "enemies/enemy.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "game/effects/effect_anim_obj.h"

using namespace engine;

void AbActEnemyKeepFollowTarget::Describe(Fields<AbActEnemyKeepFollowTarget>& fields) {
    using A = AbActEnemyKeepFollowTarget;
    fields.Base<BasicAbAction>();
    fields.Add<&A::IfHasFollowTime, &A::KeepFollowTime, &A::IfUseEnemyStopDis, &A::AssignedStopDis,
               &A::IfNeedChaseToAimTarget, &A::ClosestDisForFollow, &A::IfNeedTargetVisible,
               &A::MaxDisBeforeFail, &A::IfBuildLinkEffect, &A::StartPoint, &A::StartPEffectPre,
               &A::LinkEffectPre, &A::EndPEffectPre>();
}

// FollowTarget uses the agent without a check of its own and relies on this one.
bool AbActEnemyKeepFollowTarget::CheckSpecificExtraCond() {
    const BasicAvatar* target = MyEnemy && MyEnemy->MyAgent ? MyEnemy->TargetAvatar.Get() : nullptr;
    return target && !(IfNeedTargetVisible && target->IsInvisible());
}

void AbActEnemyKeepFollowTarget::ExecuteAction() {
    // The check may be as old as the start of its ability.
    if (!CheckSpecificExtraCond()) return OnDidntPassExeCondition();

    // Ends a follow that still runs, so the old target loses its registration and the old link
    // goes before new ones are made. No end event is raised for it.
    LetGo();
    MyTargetAva = MyEnemy->TargetAvatar;
    MyTargetAva->AddAKeepRelateActToMe(*this);
    MyEnemy->OverrideEnemyStopDis(IfUseEnemyStopDis ? MyEnemy->StopDistance : AssignedStopDis);
    AbActionState = StateOfAbAction::Running;
    if (IfBuildLinkEffect) BuilLinkEffectBtwTarget();
    m_following = Start(KeepFollowing());
}

Routine AbActEnemyKeepFollowTarget::KeepFollowing() {
    // With a KeepFollowTime of 5 and a start at 12, the follow ends on the first frame later than
    // 17.
    const double end = IfHasFollowTime ? Now() + double(KeepFollowTime) : k_never;
    for (;;) {
        UpdateLinkEffect();
        co_await NextFrame();
        // Tested right after the wait, because the target may vanish between two frames. A
        // distance of exactly MaxDisBeforeFail still counts as following.
        if (Now() > end || !MyTargetAva || MyTargetAva->IsDead() ||
            Distance(MyEnemy->Position(), MyTargetAva->Position()) > MaxDisBeforeFail)
            break;

        FollowTarget();
    }
    // Emptied first: LetGo calls Stop on this handle, and the routine it stands for is the one
    // still executing here.
    m_following = {};
    GeneralStopFollowFunc();
}

void AbActEnemyKeepFollowTarget::FollowTarget() {
    NavAgent& agent = *MyEnemy->MyAgent;
    MyEnemy->MoveToTargetPos(MyTargetAva->Position(), true);
    if (IfNeedChaseToAimTarget) {
        // While the shot is blocked the enemy gets the smaller stop distance, and the early return
        // skips StopMoving, so it keeps closing in.
        if (!MyEnemy->CheckIfCanAimtoTarget(MyTargetAva->Object(), agent.RemainingDistance()))
            return MyEnemy->OverrideEnemyStopDis(ClosestDisForFollow);

        MyEnemy->ResetEnemyStopDis();
    }
    if (agent.RemainingDistance() < agent.StoppingDistance()) MyEnemy->StopMoving();
}

void AbActEnemyKeepFollowTarget::GeneralStopFollowFunc() {
    // Asked before LetGo, which sets the state to ReadyOrFinished.
    if (IsRunning() && MyEnemy) MyEnemy->ResetEnemyStopDis();
    LetGo();
    OnFollowEndEvent.Raise();
}

void AbActEnemyKeepFollowTarget::LetGo() {
    m_following.Stop();
    // The member is emptied before the target is told, so a second call finds no target and does
    // not deregister twice.
    if (auto target = std::exchange(MyTargetAva, {})) target->RemoveAKeepRelateActFromMe(*this);
    AbActionState = StateOfAbAction::ReadyOrFinished;
    DespawnLinkEffect();
}

void AbActEnemyKeepFollowTarget::OnDespawned() {
    BasicAbAction::OnDespawned();
    OnFollowEndEvent.Clear();
    LetGo();
}

// ---- The link

void AbActEnemyKeepFollowTarget::BuilLinkEffectBtwTarget() {
    SceneObject& start = StartPoint ? *StartPoint : Object();
    const auto spawn = [&](const Ref<SceneObject>& effectPre, BasicAvatar& over) -> EffectAnimObj* {
        if (!effectPre) return nullptr;

        EffectAnimObj& effect =
            SpawnEffectAtSpecPos(*effectPre, start.Position(), TypeOfEffectRenderSort::CoverOwner);
        effect.SyncRenderSortWithAnObj(over);
        // The end piece is not tied to the start point. UpdateLinkEffect places it, as long as
        // there is a link piece.
        if (&over == MyEnemy.Get()) effect.StarttoFollowTrans(start);
        return &effect;
    };
    StartPEffect = spawn(StartPEffectPre, *MyEnemy);
    LinkEffect = spawn(LinkEffectPre, *MyEnemy);
    EndPEffect = spawn(EndPEffectPre, *MyTargetAva);
}

void AbActEnemyKeepFollowTarget::UpdateLinkEffect() const {
    if (!LinkEffect) return;

    const auto radiusOf = [](const BasicAvatar& avatar) {
        return avatar.RigiCollider ? avatar.RigiCollider->Radius() : 0;
    };
    const Vec3 way = MyTargetAva->Position() - MyEnemy->Position();
    const float gap = Length(way) - radiusOf(*MyEnemy) - radiusOf(*MyTargetAva);
    // The link spans the space between the colliders: centres 5 apart with radii 0.5 and 1 give
    // 3.5. When they overlap, the gap is not positive and the full distance between the centres is
    // used instead.
    const float length = gap > 0 ? gap : Length(way);

    LinkEffect->SetEffectToward(way);
    LinkEffect->SetMySpriteSize(length, 1);
    if (EndPEffect)
        EndPEffect->Object().SetPosition(LinkEffect->Object().Position() +
                                         Normalized(way) * length);
}

void AbActEnemyKeepFollowTarget::DespawnLinkEffect() {
    for (auto* held : {&StartPEffect, &LinkEffect, &EndPEffect})
        if (auto effect = std::exchange(*held, {})) effect->DisappearSelf();
}
