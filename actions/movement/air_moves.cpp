/*
 * Takes avatars off the ground and back: a flight up and away, a landing from above, and a jump
 * from one ground position to another. Each move switches an enemy's colliders off with
 * LeaveTheGround and then advances in a routine, frame by frame. Landings, jumps and broken-off
 * moves finish in SetDown, which looks for ground and gives a living enemy its colliders back.
 * Flight and landing share VerticalMove's effect, sound, shadow, fading and invincibility, and
 * m_CurDis tells both how far they have come.
 */
#include "actions/movement/air_moves.h"

#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "data/tables/buff_prefab_base.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "engine/pool.h"
#include "engine/tween/curve.h"
#include "game/audio/sound_effect_obj.h"
#include "ui/hud/battle/hp_bars.h"

using namespace engine;

// Gives 2 of 8 as 0.25 and stays within 0 and 1. A whole of 0 or less counts as fully covered,
// which also avoids dividing by it.
static float ShareOfWay(float part, float whole) {
    return whole > 0 ? std::clamp(part / whole, 0.0f, 1.0f) : 1;
}

static void ToggleColliders(Enemy& enemy, bool areOn) {
    enemy.ToggleSelfLogicCollider(areOn);
    enemy.ToggleSelfRigiCollider(areOn);
    enemy.ToggleSelfBasePointCollider(areOn);
}

// Being aloft is read from the base point, which is inactive then, so there is no separate flag to
// keep in step.
bool AirborneMove::IsAloft() const { return MyEnemy && !MyEnemy->GetBasePoint()->ActiveSelf(); }

void AirborneMove::LeaveTheGround() const {
    if (!MyEnemy) return;

    // Navigation would otherwise compete with the move for the enemy's position.
    if (MyEnemy->MyAgent) MyEnemy->MyAgent->SetEnabled(false);
    ToggleColliders(*MyEnemy, false);
}

void AirborneMove::SetDown(Vec3 lastGround) const {
    if (!MyEnemy) return;

    MyEnemy->StandOnNearestGround(lastGround);
    // A dead or dying enemy is put on the ground too, but stays out of collisions.
    if (MyEnemy->IsAlive() && !MyEnemy->IsDying()) ToggleColliders(*MyEnemy, true);
}

// ---- Up and down

void VerticalMove::Describe(Fields<VerticalMove>& fields) {
    using A = VerticalMove;
    fields.Base<BasicAbAction>();
    fields.Add<&A::EffectOnStartLeave, &A::EffectSortOrder, &A::RecycleEffectByAct,
               &A::EffectTransForStartLeave, &A::ReparentLeaveEffect, &A::SyncRenderObj,
               &A::DelyAfterStartLeaveEffect, &A::FadEffectSpriteList, &A::MainShadow>();
}

void VerticalMove::ShowStart(EffectAnimObj::TypeOfSyncWithObjSort sort,
                             const Ref<SoundEffectObj>& sound) {
    // The sound does not depend on the effect, so it starts before the check for one.
    m_spawnedSE = PlaySoundOn(sound, Object());
    if (!EffectOnStartLeave) return;

    SceneObject& place = EffectTransForStartLeave ? *EffectTransForStartLeave : Object();
    EffectAnimObj& effect =
        SpawnEffectAtSpecPos(*EffectOnStartLeave, place.Position(), TypeOfEffectRenderSort::AtTop);
    m_SpawnedEffect = &effect;
    effect.Object().SetAngle(place.Angle());
    effect.AssignSpriteRenderSort(EffectSortOrder);
    if (SyncRenderObj) effect.SyncRenderSortWithAnObj(*SyncRenderObj, sort);
    if (!ReparentLeaveEffect) return;

    effect.AttachToAvatar(*MyEnemy); // so that it goes when its owner does
    effect.Object().SetParent(&place);
}

void VerticalMove::RecycleEffect() {
    // Without RecycleEffectByAct the effect is left to end by itself.
    if (RecycleEffectByAct && m_SpawnedEffect) Despawn(m_SpawnedEffect->Object());
}

void VerticalMove::AddInviBuff() {
    // An earlier buff ends first, or its handle would be lost and nothing here could remove it.
    RemoveInviBuff();
    m_SpawnedInviBuff = MyEnemy->PlaceBuff(*ZoDirovu::Data::BuffPrefabBase::Instance().InviBuff_OT,
                                           *this, {.state = TypeOfSpecialState::Invincible});
}

void VerticalMove::RemoveInviBuff() { EndBuff(m_SpawnedInviBuff); }

// Clears away what the move has put up, but leaves the enemy where it is. It also stops m_move, so
// callers must ask whether the move was running before they call it.
void VerticalMove::BreakOff() {
    m_move.Stop();
    RemoveInviBuff();
    RecycleEffect();
    StopSound(m_spawnedSE);
}

float VerticalMove::NextStep(float speed, float wholeWay) {
    const float before = m_CurDis;
    // Returns just this frame's part, cut off at the end: at 4.9 of 5, a step of 0.2 becomes 0.1.
    // A speed of 0 or less covers the whole way at once, since the loops that call this would
    // never end otherwise.
    m_CurDis = speed > 0 ? std::min(before + speed * FrameTime(), wholeWay) : wholeWay;
    return m_CurDis - before;
}

void VerticalMove::Lift(float height) const {
    MyEnemy->Object().SetPosition(MyEnemy->Position() + Vec3(0, height, 0));
    // The shadow moves by the same height the other way, so that it stays on the ground.
    LiftShadow(-height);
}

void VerticalMove::LiftShadow(float height) const {
    if (MainShadow) MainShadow->SetLocalPosition(MainShadow->LocalPosition() + Vec3(0, height, 0));
}

void VerticalMove::ScaleShadow(Vec3 scale) const {
    if (MainShadow) MainShadow->SetLocalScale(scale);
}

void VerticalMove::SetAlpha(float alpha) const {
    // The whole enemy fades only when no sprites are listed; otherwise just those do.
    if (FadEffectSpriteList.empty()) MyEnemy->SetOpacity(alpha);
    for (const auto& sprite : FadEffectSpriteList) {
        Color color = sprite->Color();
        color.a = alpha;
        sprite->SetColor(color);
    }
}

void VerticalMove::DrawAt(int order) const {
    // Automatic sorting goes off first, or it could replace the fixed order.
    MyEnemy->ToggleRenderSort(false);
    MyEnemy->UpdateSpriteRenderSort(order);
}

void VerticalMove::ShowBar(bool isShown) const {
    if (BehavAvaHPBar* bar = MyEnemy->MyHPBar.Get())
        isShown ? bar->SetHPBarVisible() : bar->SetHPBarInvisible();
}

void VerticalMove::Arrive(Vec3 shadowScale) {
    ScaleShadow(shadowScale);
    SetAlpha(1);
    MyEnemy->ToggleRenderSort(true);
    ShowBar(true);
    // Comes last and expects the caller to have lowered the enemy already, because the ground is
    // looked for from this position.
    SetDown(MyEnemy->Position());
}

// ---- AbActLeaveByFlyUp

void AbActLeaveByFlyUp::Describe(Fields<AbActLeaveByFlyUp>& fields) {
    using A = AbActLeaveByFlyUp;
    fields.Base<VerticalMove>();
    fields.Add<&A::FlyUpSpeed, &A::SEOnLeave, &A::SyncSortType, &A::LeaveHeight, &A::StartFadHeight,
               &A::StartQuitSortHeight, &A::FixedSortOrderAfterQuit, &A::NeedHideHPBar,
               &A::ResetShadowPosAfterHide, &A::AbActOnLeaveComplete,
               &A::NeedInviBuffWhenActiveAct>();
}

void AbActLeaveByFlyUp::ExecuteAction() {
    ShowStart(SyncSortType, SEOnLeave);
    LeaveTheGround();
    // A second routine would set m_CurDis back to 0 and lift the enemy twice.
    if (!m_move.IsRunning()) m_move = Start(FlyUp());
}

Routine AbActLeaveByFlyUp::FlyUp() {
    m_CurDis = 0;
    // Noted before the wait, because StopWork may need both as early as that.
    if (MainShadow) {
        m_MainShadowOriScale = MainShadow->LocalScale();
        m_shadowRest = MainShadow->LocalPosition();
    }
    if (DelyAfterStartLeaveEffect >= 0) co_await Seconds(double(DelyAfterStartLeaveEffect));
    if (NeedInviBuffWhenActiveAct) AddInviBuff();

    while (m_CurDis < LeaveHeight) {
        Lift(NextStep(FlyUpSpeed, LeaveHeight));
        // With a LeaveHeight of 10 and a StartFadHeight of 5, a height of 7.5 leaves the shadow a
        // quarter of its size and the enemy half its opacity.
        ScaleShadow(m_MainShadowOriScale * (1 - m_CurDis / LeaveHeight));
        if (m_CurDis > StartFadHeight)
            SetAlpha(1 - ShareOfWay(m_CurDis - StartFadHeight, LeaveHeight - StartFadHeight));
        if (m_CurDis >= StartQuitSortHeight) DrawAt(FixedSortOrderAfterQuit);
        co_await NextFrame();
    }

    if (NeedHideHPBar) ShowBar(false);
    RecycleEffect();
    // The flight has lowered the shadow by exactly LeaveHeight in all, so this brings it back to
    // its rest position.
    if (ResetShadowPosAfterHide) LiftShadow(LeaveHeight);
    // Cleared before the follow-up action starts, so that one which stops or restarts this action
    // finds no flight running.
    m_move = {};
    if (AbActOnLeaveComplete) AbActOnLeaveComplete->ReadyToExeAction();
}

void AbActLeaveByFlyUp::StopWork() {
    const bool isOfThisRun = HasRunSinceCheck() || m_move.IsRunning();
    BreakOff();
    // An enemy is brought back only by the run that took it up, and not when something has set it
    // down since.
    if (!isOfThisRun || !IsAloft()) return;

    Lift(-m_CurDis);
    // Set outright, because ResetShadowPosAfterHide may have raised the shadow already. After a
    // flight of 10, Lift would then raise it by another 10.
    if (MainShadow) MainShadow->SetLocalPosition(m_shadowRest);
    Arrive(m_MainShadowOriScale);
}

// ---- AbActEnterByLand

void AbActEnterByLand::Describe(Fields<AbActEnterByLand>& fields) {
    using A = AbActEnterByLand;
    fields.Base<VerticalMove>();
    fields.Add<&A::EnterAsDefState, &A::SortOrderInDef, &A::LandSpeed, &A::SEOnEnter,
               &A::MoveDistance, &A::QuitFadDistance, &A::StartEnterSortDistance,
               &A::FinalShadowScale, &A::AbActOnEnterComplete, &A::RecycleInviBuffInLeaveAct,
               &A::LeaveAct>();
}

void AbActEnterByLand::ExecuteAction() {
    if (m_move.IsRunning()) return;

    LeaveTheGround();
    // Without EnterAsDefState the enemy must already be MoveDistance above its ground, as after a
    // flight of that height.
    if (EnterAsDefState) HideAbove();
    ShowStart(EffectAnimObj::TypeOfSyncWithObjSort::UnderTarget, SEOnEnter);
    if (RecycleInviBuffInLeaveAct && LeaveAct) LeaveAct->RemoveInviBuff();
    m_move = Start(Land());
}

void AbActEnterByLand::HideAbove() const {
    Lift(MoveDistance);
    ShowBar(false);
    SetAlpha(0);
    ScaleShadow({});
    DrawAt(SortOrderInDef);
}

Routine AbActEnterByLand::Land() {
    m_CurDis = 0;
    if (DelyAfterStartLeaveEffect >= 0) co_await Seconds(double(DelyAfterStartLeaveEffect));
    AddInviBuff();

    while (m_CurDis < MoveDistance) {
        Lift(-NextStep(LandSpeed, MoveDistance));
        // With a MoveDistance of 8 and a QuitFadDistance of 2, the enemy is opaque after 2, while
        // the shadow has a quarter of its final size.
        ScaleShadow(FinalShadowScale * (m_CurDis / MoveDistance));
        SetAlpha(ShareOfWay(m_CurDis, QuitFadDistance));
        if (m_CurDis >= StartEnterSortDistance) MyEnemy->ToggleRenderSort(true);
        co_await NextFrame();
    }

    m_move = {};
    RemoveInviBuff();
    RecycleEffect();
    TouchDown();
    if (AbActOnEnterComplete) AbActOnEnterComplete->ReadyToExeAction();
}

void AbActEnterByLand::TouchDown() {
    // Covers what is left of the way: broken off after 3 of 8, the enemy drops by 5. After a
    // complete landing this is 0.
    Lift(m_CurDis - MoveDistance);
    Arrive(FinalShadowScale);
}

void AbActEnterByLand::StopWork() {
    const bool isLanding = m_move.IsRunning();
    BreakOff();
    // Once the landing is over, a stop has nothing to put right and must not lower the enemy
    // again.
    if (isLanding && MyEnemy) TouchDown();
}

// ---- AbActJumpMove

void AbActJumpMove::Describe(Fields<AbActJumpMove>& fields) {
    using A = AbActJumpMove;
    fields.Base<BasicAbAction>();
    fields.Add<&A::MoveType, &A::FixedGroundSpd, &A::FixedTime, &A::EndPosSelector,
               &A::EndPosAssignTran, &A::NearPlayRadius, &A::SelfColliderRadius,
               &A::VertHeightCurve, &A::ShadowPart, &A::NeedYOffsetList, &A::ActTriggerOnMoveEnd>();
}

// Where the assigned place, the room or the player is absent, the avatar's own position serves,
// and the jump goes straight up and down.
Vec3 AbActJumpMove::ChooseEndPos() const {
    if (EndPosSelector == END_POS_SELECTOR::ASSIGN_POS)
        return EndPosAssignTran ? EndPosAssignTran->Position() : MyAvaOwner->Position();

    const DungeonRoom* room = MyAvaOwner->RelativeDungRoom();
    if (!room || !Player::Current()) return MyAvaOwner->Position();

    const Vec3 player = Player::Current()->Position();
    if (EndPosSelector == END_POS_SELECTOR::NEAR_PLAYER)
        return room->RandomGetRoomGroundPos(player, NearPlayRadius, SelfColliderRadius);
    // The player's own position is taken if there is room for the avatar; otherwise one is drawn
    // close to it.
    return room->IsRoomPosAvailable(player, SelfColliderRadius)
               ? player
               : room->RandomGetRoomGroundPos(player, SelfColliderRadius, SelfColliderRadius);
}

void AbActJumpMove::ExecuteAction() {
    m_startPos = MyAvaOwner->Position();
    m_FinalPos = ChooseEndPos();
    m_PassedTime = 0;
    if (MoveType == MOVE_TYPE::FIXED_TIME)
        m_MaxTime = FixedTime;
    else
        m_MaxTime = FixedGroundSpd > 0 ? Distance(m_startPos, m_FinalPos) / FixedGroundSpd : 0;
    // A jump under way is not started again. It reads these fields each frame, so it goes on from
    // here to the new end position.
    if (!m_MoveCoro.IsRunning()) m_MoveCoro = Start(Jump());
}

Routine AbActJumpMove::Jump() {
    // Kept apart from m_startPos, which a new start in mid-air overwrites, so that SetDown still
    // gets the ground where the jump began.
    m_takeOffPos = m_startPos;
    if (ShadowPart) m_OriShadownPos = ShadowPart->LocalPosition();
    m_OriPosForYOffset.clear();
    for (const auto& part : NeedYOffsetList) m_OriPosForYOffset.push_back(part->LocalPosition());
    LeaveTheGround();

    // Time is added before the comparison, so progress stays below 1 and a m_MaxTime of 0 is never
    // divided by.
    while ((m_PassedTime += FrameTime()) < m_MaxTime) {
        const float progress = m_PassedTime / m_MaxTime;
        MyAvaOwner->AssignNewPosition(Lerp(m_startPos, m_FinalPos, progress));
        if (VertHeightCurve) ShowHeight(VertHeightCurve->At(progress));
        co_await NextFrame();
    }

    m_MoveCoro = {};
    // The loop stops short of the end, so the exact position is set here.
    MyAvaOwner->AssignNewPosition(m_FinalPos);
    ShowHeight(0);
    SetDown(m_takeOffPos);
    if (ActTriggerOnMoveEnd) ActTriggerOnMoveEnd->ReadyToExeAction();
}

// Works from the noted rest positions, so heights do not add up over the frames and 0 restores
// them all. NeedYOffsetList must not grow during a jump, since its parts are matched to those
// positions by index.
void AbActJumpMove::ShowHeight(float height) const {
    const Vec3 lift{0, height, 0};
    if (ShadowPart) ShadowPart->SetLocalPosition(m_OriShadownPos - lift);
    for (size_t i = 0; i < NeedYOffsetList.size(); i++)
        NeedYOffsetList[i]->SetLocalPosition(m_OriPosForYOffset[i] + lift);
}

void AbActJumpMove::StopWork() {
    if (!m_MoveCoro.IsRunning()) return;

    m_MoveCoro.Stop();
    ShowHeight(0);
    // The avatar comes down where it was stopped and is not carried on to m_FinalPos. The
    // follow-up action is not started either.
    SetDown(m_takeOffPos);
}
