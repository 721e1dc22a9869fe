#pragma once

#include "actions/launch/gun_action.h"
#include "actors/avatar/basic_avatar.h"
#include "game/effects/effect_anim_obj.h"

class BehavAvatar;

// What the launchers of enemies and of automata have in common. Each says where its shots start,
// where they go and whose they are.
class BehavLaunchAction : public GunAction {
public:
    static void Describe(engine::Fields<BehavLaunchAction>& fields);

    engine::Ref<engine::SceneObject> AssignedLaunchPos; // also what its shots follow
    engine::Vec2 AssignedOriVec;

protected:
    void ExecuteAction() override;

    // Absent when there is none any more: the check may lie seconds back.
    virtual engine::SceneObject* ChooseLaunchPos() = 0;
    virtual engine::Vec2 StartAt(const engine::SceneObject& launchPos) const {
        return launchPos.Position().XY();
    }
    virtual engine::Vec2 ChooseToward(engine::SceneObject& launchPos) = 0;
    virtual void ShowMuzzleFlash(engine::SceneObject& launchPos) = 0;

    void SetUpShot(BasicProjectile& shot, engine::Vec2 toward) override;
    void SetUpHeadRay(LaserRayPro& ray) override;
    void BindPro(BasicProjectile& pro) final;
    virtual void GiveToOwner(BasicProjectile& pro) = 0;

    BehavAvatar& Owner() const;

    // The TypeOfLaunchVec of each kind begins with these, and goes on with its own.
    enum class CommonLaunchVec { OwnersAim, Facing, Assigned, Backwards, AlongLaunchPos };
    engine::Vec2 CommonToward(CommonLaunchVec kind) const;

    bool m_flipsWithOwner = false; // each kind has its own name for it

private:
    engine::Vec2 StartOffset() const;
    int ShotOrder() const;
    void TieToLaunchPos(BasicProjectile& pro) const;

    BasicAvatar::TypeOfEffectRenderSort OriginRenderSort{};
    bool IfDoAccuracyCheck = false;
    bool IfRandomOffsetStartP = false;
    float ProStartPOffsetOutRadius = 1.5f;
    float ProStartPOffsetInnerRadius = 0;
    bool IfRandomOffsetOriToward = false;
    float OriTowardOffsetAngleRange = 30;
    bool IfProSyncTowardWithLaunchP = false;
    bool IfProSyncRenderWithOwner = false;
    EffectAnimObj::TypeOfSyncWithObjSort SyncWithObjSortType{};
};
