/*
 * Carries out a launch for enemies and automata. ExecuteAction asks the derived class for a launch
 * position and a direction, adds the random offsets, fires, and then sees to radar, flash, sound
 * and shake. During the launch the hooks BindPro and SetUpShot give each shot its owner, flip, tie
 * to the launch position and drawing order.
 */
#include "actions/enemies/behav_launch.h"

#include "enemies/actor/behav_avatar.h"
#include "engine/base/random.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "projectiles/kinds/laser_ray_pro.h"

using namespace engine;

void BehavLaunchAction::Describe(Fields<BehavLaunchAction>& fields) {
    using A = BehavLaunchAction;
    fields.Base<GunAction>();
    fields.Add<&A::AssignedLaunchPos, &A::AssignedOriVec, &A::OriginRenderSort,
               &A::IfDoAccuracyCheck, &A::IfRandomOffsetStartP, &A::ProStartPOffsetOutRadius,
               &A::ProStartPOffsetInnerRadius, &A::IfRandomOffsetOriToward,
               &A::OriTowardOffsetAngleRange, &A::IfProSyncTowardWithLaunchP,
               &A::IfProSyncRenderWithOwner, &A::SyncWithObjSortType>();
    fields.AddAs<&A::m_followsMuzzle>("IfProFollowLaunchPos");
    fields.AddAs<&A::m_endsShotsWithIt>("RecycleProWhenFailAction");
}

// Needs an owner that is a BehavAvatar; ExecuteAction turns back before firing when there is none.
BehavAvatar& BehavLaunchAction::Owner() const { return *MyAvaOwner->As<BehavAvatar>(); }

Vec2 BehavLaunchAction::CommonToward(CommonLaunchVec kind) const {
    const Vec2 facing{MyAvaOwner->FacesLeft() ? -1.0f : 1.0f, 0};
    switch (kind) {
    case CommonLaunchVec::OwnersAim:
        break;
    case CommonLaunchVec::Facing:
        return facing;
    case CommonLaunchVec::Assigned:
        return AssignedOriVec;
    case CommonLaunchVec::Backwards:
        return -facing;
    case CommonLaunchVec::AlongLaunchPos:
        if (AssignedLaunchPos) return AssignedLaunchPos->Right();
        // Without an assigned position there is no direction to take from it, so the owner's aim
        // serves instead.
        break;
    }
    return Owner().CurAimVec;
}

void BehavLaunchAction::ExecuteAction() {
    SceneObject* launchPos = MyAvaOwner ? ChooseLaunchPos() : nullptr;
    // Nothing is fired, shown or played if the owner or the launch position has gone by now.
    if (!launchPos) return;

    const Vec2 start = StartAt(*launchPos) + StartOffset();
    Vec2 toward = ChooseToward(*launchPos);
    // A spread of several shots keeps its exact direction. For a single one the default range of
    // 30 turns it by up to 30 degrees either way.
    if (IfRandomOffsetOriToward && IsSingleShot())
        toward = Rotated(toward, Draws().Float(-1, 1) * OriTowardOffsetAngleRange);
    Fire(start, toward);

    SpawnRadarToSearchTrackObj(*this);
    ShowMuzzleFlash(*launchPos);
    PlayLaunchSound(launchPos->Position());
    FireShake();
    KeepHoldOfShots();
}

Vec2 BehavLaunchAction::StartOffset() const {
    if (!IfRandomOffsetStartP) return {};

    const float angle = Draws().Float(0, 360);
    const float width = std::abs(ProStartPOffsetOutRadius - ProStartPOffsetInnerRadius);
    // Picks a point in a ring: radii 1 and 1.5 give a distance from 1 to 1.5. The distance is
    // drawn evenly, so points lie denser towards the inner edge.
    return Rotated({ProStartPOffsetInnerRadius + Draws().Float(0, width), 0}, angle);
}

void BehavLaunchAction::BindPro(BasicProjectile& pro) {
    GiveToOwner(pro);
    if (IfProSyncRenderWithOwner) pro.SyncRenderSortWithTargetObj(Owner(), SyncWithObjSortType);
}

void BehavLaunchAction::SetUpShot(BasicProjectile& shot, Vec2 toward) {
    if (IfDoAccuracyCheck && IsSingleShot()) Owner().GeneralAccuracyCheck(shot, toward);
    GunAction::SetUpShot(shot, toward);
    if (m_flipsWithOwner) shot.FlipProByYAxis(MyAvaOwner->FacesLeft() ? -1 : 1);
    TieToLaunchPos(shot);
    // Shots that sync with their owner got their order in BindPro, and a fixed index here would
    // compete with that.
    if (!IfProSyncRenderWithOwner) shot.ChangeRenderSortIndex(ShotOrder());
}

// A head ray gets the tie alone, without the flip and drawing order of a shot.
void BehavLaunchAction::SetUpHeadRay(LaserRayPro& ray) { TieToLaunchPos(ray); }

void BehavLaunchAction::TieToLaunchPos(BasicProjectile& pro) const {
    if (!AssignedLaunchPos) return;

    if (m_followsMuzzle) pro.StartFollowTargetTrans(*AssignedLaunchPos);
    if (IfProSyncTowardWithLaunchP) pro.StartSyncTowardWithATrans(*AssignedLaunchPos);
}

int BehavLaunchAction::ShotOrder() const {
    const int owners = Owner().BaseSprite()->Order();
    const int orders[] = {500, 0, owners + 5, owners - 5}; // on top, below all, over it, under it
    // OriginRenderSort is used as an index, so the array must follow the order of the enum. For an
    // owner at order 40 the last two entries are 45 and 35.
    return orders[int(OriginRenderSort)];
}
