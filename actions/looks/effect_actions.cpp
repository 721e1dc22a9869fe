/*
 * Spawns effects on or near avatars, and builds warning and skill areas on top of that. The base
 * action spawns first, then turns the effect, then ties it to its owner or place. Area actions
 * reuse this through SpawnArea, which passes their shape to the spawned effect, and may start
 * filling it. The skill area can also steer a cursor by a stick or by input that a caller
 * supplies, one step per frame until the area or the cursor is gone.
 */
#include "actions/looks/effect_actions.h"

#include "actions/enemies/enemy_toggles.h"
#include "actors/player/aiming.h"
#include "actors/player/player.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/scene_object.h"
#include "game/stage/camera_manager.h"
#include "ui/controls/player_sticks.h"

void AbActSpawnEffectObj::Describe(engine::Fields<AbActSpawnEffectObj>& fields) {
    using A = AbActSpawnEffectObj;
    fields.Base<BasicAbAction>();
    fields.Add<&A::EffectObjPre, &A::RenderSortType, &A::SpawnPosType, &A::OwnerBodyPos,
               &A::AssignedPos, &A::RelSearchRes, &A::TowardType, &A::AssignedTowardVec,
               &A::FlipTypeWithOwner, &A::IfTowardOwnerAimVecOnSpawned, &A::KeepTrackAimDir,
               &A::KeepTrackTime, &A::IfSyncWithOwner, &A::RenderSyncType,
               &A::IfSyncPosWithSpawnTrans, &A::IfSyncTowardWithSpawnTrans, &A::IfDespawnOnFailure,
               &A::IfDespawnWithEffectsAnim>();
}

void AbActSpawnEffectObj::ExecuteAction() {
    // Lets go of an earlier effect without removing it, so the check below speaks of this spawn
    // alone.
    SpawnedEffect = nullptr;
    // Spawn returns a place whenever it sets SpawnedEffect, so after the check below the place can
    // be used without one of its own.
    engine::SceneObject* place = Spawn();
    if (!SpawnedEffect) return;

    Turn();
    if (IfSyncWithOwner && MyAvaOwner)
        SpawnedEffect->SyncRenderSortWithAnObj(*MyAvaOwner, RenderSyncType);
    if (IfSyncPosWithSpawnTrans) SpawnedEffect->StarttoFollowTrans(*place);
    if (IfSyncTowardWithSpawnTrans) SpawnedEffect->StartToSyncTowardWithTrans(*place);
}

void AbActSpawnEffectObj::StopWork() {
    // Tracking ends even if the effect is allowed to stay, which then no longer turns with the
    // aim.
    m_CoroTrack.Stop();
    if (!IfDespawnOnFailure || !SpawnedEffect) return;

    EffectAnimObj& effect = *std::exchange(SpawnedEffect, {});
    if (IfDespawnWithEffectsAnim)
        effect.TriggerRecycleOutside();
    else
        effect.DisappearSelf();
}

engine::SceneObject* AbActSpawnEffectObj::Spawn() {
    engine::SceneObject* last = nullptr;
    switch (SpawnPosType) {
    case TypeOfSpawnPos::AtOwnerSpecificPos:
        return MyAvaOwner ? &SpawnOn(*MyAvaOwner) : nullptr;
    case TypeOfSpawnPos::AtAssignedPos:
        return AssignedPos ? &SpawnAt(*AssignedPos) : nullptr;
    case TypeOfSpawnPos::DefaultAtOwnerPos:
        return MyAvaOwner ? &SpawnAt(MyAvaOwner->Object()) : nullptr;
    case TypeOfSpawnPos::SearchTargetPos:
        // Each target found gets an effect, but SpawnedEffect and the returned place are those of
        // the last one.
        if (RelSearchRes)
            for (const auto& found : RelSearchRes->TargetBehavAvaList)
                if (found) last = &SpawnOn(*found);
    }
    return last;
}

engine::SceneObject& AbActSpawnEffectObj::SpawnOn(BasicAvatar& avatar) {
    const Anchor anchor = OwnerBodyPos == PosOnOwnerBody::AtTop      ? Anchor::Top
                          : OwnerBodyPos == PosOnOwnerBody::AtBottom ? Anchor::Bottom
                                                                     : Anchor::Center;
    SpawnedEffect = &SpawnEffectAttachtoAvaPos(*EffectObjPre, avatar, anchor, RenderSortType);
    return AnchorOf(avatar, anchor);
}

engine::SceneObject& AbActSpawnEffectObj::SpawnAt(engine::SceneObject& place) {
    SpawnedEffect = &SpawnEffectAtSpecPos(*EffectObjPre, place.Position(), RenderSortType);
    return place;
}

void AbActSpawnEffectObj::Turn() {
    SpawnedEffect->SetEffectToward(TowardVec());

    const int side = OwnerFacesLeft() ? 2 : 1;
    if (FlipTypeWithOwner == TypeOfFlip::FlipX) SpawnedEffect->FlipOnXAxis(side);
    if (FlipTypeWithOwner == TypeOfFlip::FlipY) SpawnedEffect->FlipOnYAxis(side);

    // Comes after TowardVec, so the aim of an enemy or player replaces the direction chosen by
    // TowardType.
    if (!IfTowardOwnerAimVecOnSpawned) return;
    TurnAlongOwnersAim();
    if (!KeepTrackAimDir) return;
    m_CoroTrack.Stop();
    m_CoroTrack = Start(TrackOwnerAimDir());
}

engine::Vec2 AbActSpawnEffectObj::TowardVec() const {
    constexpr engine::Vec2 right{1, 0};
    const BehavAvatar* machine = MyAvaOwner ? MyAvaOwner->As<BehavAvatar>() : nullptr;

    switch (TowardType) {
    case TypeOfToward::DefaultByOwnerAim:
        // A BehavAvatar's own aim comes first, then the player's weapon aim, and right if there is
        // neither.
        return machine ? machine->CurAimVec : MyPlayer ? MyPlayer->WeaponAimDir : right;
    case TypeOfToward::ByCharacterToward:
        return OwnerFacesLeft() ? -right : right;
    case TypeOfToward::ByCharacterNegToward:
        return OwnerFacesLeft() ? right : -right;
    case TypeOfToward::ByAssignedVec:
        return AssignedTowardVec.XY();
    case TypeOfToward::TowardBehavAvaTargetObj:
        if (machine && machine->CurrentTarget)
            return Normalized((machine->CurrentTarget->Position() - machine->Position()).XY());
    }
    return right;
}

bool AbActSpawnEffectObj::OwnerFacesLeft() const { return MyAvaOwner && MyAvaOwner->FacesLeft(); }

void AbActSpawnEffectObj::TurnAlongOwnersAim() {
    if (MyEnemy)
        SpawnedEffect->SetEffectToward(MyEnemy->CurAimVec);
    else if (MyPlayer)
        SpawnedEffect->SetEffectToward(MyPlayer->WeaponAimDir);
}

engine::Routine AbActSpawnEffectObj::TrackOwnerAimDir() {
    // A time of 0 tracks until the effect is gone or the action stops. With 2 seconds from time
    // 10, the last turn comes in the first frame at or after 12. The loop tests its time at the
    // end, so even a tiny time gives one turn.
    const double until = KeepTrackTime == 0 ? engine::k_never : Now() + double(KeepTrackTime);
    do {
        co_await engine::NextFrame();
        // Checked after each wait, since the effect may go between two frames.
        if (!SpawnedEffect) co_return;
        TurnAlongOwnersAim();
    } while (Now() < until);
}

// ---- Areas

void AreaEffectAction::Describe(engine::Fields<AreaEffectAction>& fields) {
    using A = AreaEffectAction;
    fields.Base<AbActSpawnEffectObj>();
    fields.Add<&A::WarnAreaType, &A::TimeForFill, &A::CircleTargetRadius, &A::RectTargetWidth,
               &A::RectTargetHeight>();
}

SkillAreaEffect* AreaEffectAction::SpawnArea() {
    // Called by its class name on purpose: the subclasses' ExecuteAction calls SpawnArea, and a
    // virtual call would lead back into it without end.
    AbActSpawnEffectObj::ExecuteAction();
    if (!SpawnedEffect) return nullptr;

    auto* area = SpawnedEffect->As<SkillAreaEffect>();
    // Having nothing to spawn on is allowed and gives null, but an effect of the wrong kind is an
    // authoring mistake and throws.
    if (!area) throw std::invalid_argument(EffectObjPre->Name() + " is no area");
    area->SkillAreaType = WarnAreaType;
    area->TimeForFill = TimeForFill;
    area->CircleTargetRadius = CircleTargetRadius;
    area->RectTargetWidth = RectTargetWidth;
    area->RectTargetHeight = RectTargetHeight;
    // Has to follow the five values above, so that the refresh works with the new shape.
    area->RefreshAreaData();
    return area;
}

// Does not call the base's StopWork, so the area vanishes at once whatever IfDespawnOnFailure and
// IfDespawnWithEffectsAnim say.
void AreaEffectAction::StopWork() {
    StopRoutines();
    if (SpawnedEffect) std::exchange(SpawnedEffect, {})->DisappearSelf();
}

void AbActShowWarnAreaEffect::ExecuteAction() {
    if (SkillAreaEffect* area = SpawnArea()) area->StartToFillArea();
}

void AbActShowSkillAreaHUD::Describe(engine::Fields<AbActShowSkillAreaHUD>& fields) {
    using A = AbActShowSkillAreaHUD;
    fields.Base<AreaEffectAction>();
    fields.Add<&A::IfAutoFill, &A::IfSetCursorHUD, &A::CursorEffectPre,
               &A::ActShowAreaActWhenInAutoAim>();
}

void AbActShowSkillAreaHUD::ExecuteAction() {
    StopWork(); // an earlier area would stay for ever
    SpawnedAreaEffect = SpawnArea();
    if (!SpawnedAreaEffect) return;

    if (IfAutoFill) SpawnedAreaEffect->StartToFillArea();
    // The stick is only a fallback: input supplied by a caller before the launch takes precedence,
    // and an automaton never listens to the stick.
    if (!GetRawInput && MyPlayer && !MyAutomata) ListenToSkillStick();

    if (IfSetCursorHUD) {
        SpawnedCursorEffect =
            &SpawnEffectAtSpecPos(*CursorEffectPre, SpawnedAreaEffect->Object().Position(),
                                  TypeOfEffectRenderSort::AtTop);
        Start(SteerCursor());
    } else {
        // Without a steered cursor, a position from an earlier use must not linger.
        m_CursorPos.reset();
    }
}

void AbActShowSkillAreaHUD::ListenToSkillStick() {
    engine::LogError("CANT FIND RAW INPUT FROM, IS SOMETHING SET WRONG?");
    // Asks for the strategy at each call, so a switch between manual and automatic aim takes
    // effect while the cursor is being steered.
    IsManualControl = [this] {
        AimStrategy& strategy = MyPlayer->ArmorSkillAimControlComp().CurrentStrategy();
        return dynamic_cast<StickAimStrategy*>(&strategy) != nullptr;
    };
    GetRawInput = [] { return std::optional(Joystick::Get<ArmorSkillStick>().Direction()); };
}

engine::Routine AbActShowSkillAreaHUD::SteerCursor() {
    while (SpawnedCursorEffect && SpawnedAreaEffect) {
        const bool isManual = IsManualControl && IsManualControl();
        const engine::Vec2 input =
            GetRawInput ? GetRawInput().value_or(engine::Vec2{}) : engine::Vec2{};

        // With the area at (10, 5), a manual circle of radius 4 and input (0.5, 0), the cursor
        // goes to (12, 5). Without input it rests on the area's own position.
        m_CursorPos = SpawnedAreaEffect->Object().Position().XY() + input * CursorReach(isManual);
        SpawnedCursorEffect->Object().SetPosition(*m_CursorPos);
        if (const auto& sprite = SpawnedCursorEffect->MySprite)
            sprite->SetEnabled(isManual || ActShowAreaActWhenInAutoAim);
        co_await engine::NextFrame();
    }
}

float AbActShowSkillAreaHUD::CursorReach(bool isManual) const {
    // Automatic aim gives the whole way to its target.
    if (WarnAreaType == SkillAreaEffect::TypeOfSkillArea::Circle)
        return isManual ? CircleTargetRadius : 1;

    const engine::Vec2 reach = CameraManager::Instance()->MainCamera().Reach();
    // Other shapes take twice the camera's larger reach: (8, 5) gives 16, so a full input puts the
    // cursor that far out.
    return 2 * std::max(reach.x, reach.y);
}

void AbActShowSkillAreaHUD::StopWork() {
    AreaEffectAction::StopWork();
    // This refers to the same effect that the base has just removed through SpawnedEffect, so it
    // is only cleared.
    SpawnedAreaEffect = nullptr;
    if (SpawnedCursorEffect) std::exchange(SpawnedCursorEffect, {})->DisappearSelf();
}

void AbActShowSkillAreaHUD::FailureAction() {
    AreaEffectAction::FailureAction();
    // Forgotten here and not in StopWork, because ExecuteAction calls StopWork first and would
    // lose the input a caller has just supplied. After a failure the caller has to supply it
    // again.
    GetRawInput = nullptr;
}

void AbActShowSkillAreaHUD::OnDespawned() {
    StopWork();
    GetRawInput = nullptr;
    // Dropped together with the input, as the function made by ListenToSkillStick holds a pointer
    // to this action and its player.
    IsManualControl = nullptr;
    m_CursorPos.reset();
    AreaEffectAction::OnDespawned();
}
