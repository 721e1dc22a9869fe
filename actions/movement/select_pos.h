#pragma once

#include "abilities/ability_action.h"
#include "engine/base/vec.h"

#include <optional>

// Actions that choose a place. Most put a marker there, for the next action to use.

// Looks for ground in a ring around the player.
class RingSearchAction : public BasicAbAction {
public:
    static void Describe(engine::Fields<RingSearchAction>& fields);

protected:
    bool CheckSpecificExtraCond() override;
    // The place may stray by that much to either side of its ray.
    std::optional<engine::Vec2> SearchRing(bool mustBeReachable, float stray = 0) const;

private:
    float InnerCircleRadius = 0;
    float OutterCircleRadius = 0;
};

// The marker leaves its owner, and stays on the place until the action fails.
class AbActEnemySelectPos : public RingSearchAction {
public:
    static void Describe(engine::Fields<AbActEnemySelectPos>& fields);

    void ChooseWarpEndPos();

    void OnDespawned() override;

protected:
    void ExecuteAction() override { ChooseWarpEndPos(); }
    void Undo() override;

private:
    void TakeMarkerBack();

    engine::Ref<engine::SceneObject> EffectTran;
    bool EnableEffTranWhenActive = false;
    bool NeedSpawnTran = false; // a copy of the marker instead
    bool RecycleTranWhenFinish = false;
    bool ReCalcUntilLastPosIllegal = false; // the last place holds while the player is this near:
    float ReCheckRange = 0;
    bool NeedReachable = true;

    engine::SpawnRef<engine::SceneObject> m_SpawnedEffectTran;
    std::optional<engine::Vec2> m_placeOfCopy; // also when the copy is gone
    bool m_isMarkerDetached = false;
};

class AbActEnemyWarp : public RingSearchAction {
public:
    enum class WARP_POS_SELECT_TYPE { BY_SELF, BY_TRANSFORM };

    static void Describe(engine::Fields<AbActEnemyWarp>& fields);

    void ChooseWarpEndPos();

protected:
    void ExecuteAction() override;

private:
    WARP_POS_SELECT_TYPE WarpPosSelectType = WARP_POS_SELECT_TYPE::BY_SELF;
    engine::Ref<engine::SceneObject> TargetPos;
};

// Brings one coordinate of the marker near that of a centre.
class AbActSelectPosInCoordinate : public BasicAbAction {
public:
    enum class EFFECT_COORDINATE { HOR, VER };
    enum class SEARCH_CENTER { PLAYER, ASSIGNED_TRAN };

    static void Describe(engine::Fields<AbActSelectPosInCoordinate>& fields);

    engine::Ref<engine::SceneObject> EffectTran;
    engine::Ref<engine::SceneObject> AssignedCenter;

protected:
    bool CheckSpecificExtraCond() override { return EffectTran && CurCenter(); }
    void ExecuteAction() override;

private:
    const engine::SceneObject* CurCenter() const;

    EFFECT_COORDINATE EffectCoordinate = EFFECT_COORDINATE::HOR;
    float SelectRange = 0;
    SEARCH_CENTER SearchCenter = SEARCH_CENTER::PLAYER;
};

// Puts the marker anywhere in a rectangle of the world, or on free ground around the player.
class AbActSelectPosInRange : public BasicAbAction {
public:
    enum class POS_SELECT_CONDITION { IN_RANGE, IN_CUR_ROOM };

    static void Describe(engine::Fields<AbActSelectPosInRange>& fields);

    engine::Ref<engine::SceneObject> EffectTran;
    engine::Vec3 TopLeftPos, BottomRightPos;

protected:
    bool CheckSpecificExtraCond() override { return bool(EffectTran); }
    void ExecuteAction() override;

private:
    POS_SELECT_CONDITION PosSelectCond = POS_SELECT_CONDITION::IN_RANGE;
    float ExpandRadius = 0;
    float CollRadius = 0;
};
