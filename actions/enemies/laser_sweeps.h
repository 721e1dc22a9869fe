#pragma once

#include "actions/enemies/enemy_launch.h"
#include "engine/tween/ease.h"

#include <deque>

class BasicObj;

// A beam from an emitter to a point that travels over the ground, to the left or to the right. It
// leaves a row of burning parts. Beam and parts stay until the action is failed or suspended; then
// the parts go out in the order in which they were laid.
class LaserSweepAction : public AbActEnemyLaunchPro {
public:
    enum class MOVE_DIRECTION { LEFT_TO_RIGHT, RIGHT_TO_LEFT };
    using Prefab = engine::Ref<engine::SceneObject>;

    // One line, as it is authored.
    struct LineProperty {
        engine::Ref<engine::SceneObject> GroundHitPos;
        bool FixedDirection = false; // or it runs towards the middle
        MOVE_DIRECTION MoveDirection = MOVE_DIRECTION::LEFT_TO_RIGHT;
        engine::Ref<BasicObj> HeadSortPart, MainSortPart, GroundSortPart; // covered by its effects
        bool MustInXCoordinateRange = false;

        static void Describe(engine::Fields<LineProperty>& fields);
    };

    static void Describe(engine::Fields<LaserSweepAction>& fields);

    void OnDespawned() override;

protected:
    bool CheckSpecificExtraCond() override;
    void StopWork() override;

    bool IsSweeping(size_t index) const;
    void ActionFunction(size_t index, const LineProperty& line, float length);
    virtual bool LaysAllDueParts() const = 0; // or one in a frame, which a fast beam runs ahead of

    // Those that the two kinds name or preset differently.
    float PathTimeCost = 0;
    float GroundProExplosionBreak = 0;
    bool m_returnsToStart = false;
    Prefab GroundHitEffectDmgProPre; // hurts where the beam meets the ground
    float GroundProSpawnBreak = 0;   // units from part to part

private:
    struct Sweep {
        LineProperty line;
        engine::Vec2 start;
        float length = 0;
        float nextPartAt = 0;
        bool isOn = false;
        engine::SpawnRef<EffectAnimObj> head, beam, spot;
        engine::SpawnRef<BasicProjectile> dmgArea;
        std::vector<engine::SpawnRef<BasicProjectile>> parts;
        engine::RoutineHandle moving;

        bool RunsRight() const { return line.MoveDirection == MOVE_DIRECTION::LEFT_TO_RIGHT; }
        engine::Vec2 At(float distance) const;
    };

    void SwitchOn(Sweep& sweep);
    engine::Routine MoveGroundPoint(Sweep& sweep);
    void UpdateSpawnedLaserEffectParam(Sweep& sweep, float distance);
    void Lay(Sweep& sweep, const Prefab& part, float distance);
    static void SwitchOff(Sweep& sweep);
    void EndThisAction(Sweep& sweep);

    Prefab LaserMainPre, LaserHeadPre, LaserGroundEffectPre;
    float LaserWidth = 1;
    engine::Ref<engine::SceneObject> LaserEffectStartPos;
    engine::Ease CurveType = engine::Ease::Linear;
    Prefab LeftPartObj, RightPartObj, MainPartObj;
    engine::Ref<BasicAbAction> EndAction; // when the last line is through
    float BaseGroundLifeTime = 1;

    std::deque<Sweep> m_sweeps; // their routines point at them
};

// One line, from a marker or from beside the player.
class AbActLinearLaser : public LaserSweepAction {
public:
    static void Describe(engine::Fields<AbActLinearLaser>& fields);

    AbActLinearLaser() { GroundProExplosionBreak = 0.05f; }

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    bool LaysAllDueParts() const override { return false; }

    MOVE_DIRECTION MoveDirection = MOVE_DIRECTION::LEFT_TO_RIGHT;
    engine::Ref<engine::SceneObject> LaserHitPointOnGround;
    engine::Ref<BasicObj> LaserHeadSortPoint, LaserMainSortPoint, LaserGroundSortPoint;
    float Length = 0;
    bool CalcStartPosWhenExe = false;
    float XOffsetParam = 0, YOffsetParam = 0; // from the player
};

// Several lines at once, scattered over a rectangle from the bottom up.
class AbActMulLinearLaser : public LaserSweepAction {
public:
    static void Describe(engine::Fields<AbActMulLinearLaser>& fields);

    AbActMulLinearLaser();

    void SetLineBoundary(float topY, float minY, float leftX, float rightX);

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    bool LaysAllDueParts() const override { return true; }

    float MiddleX() const { return (MinXPos + MaxXPos) / 2; }
    float DrawHeight(size_t index) const;
    float DrawX(size_t index) const;
    float DrawLength(const LineProperty& line) const;

    std::vector<LineProperty> LinePropertyList;
    bool CalcStartPosWhenExe = false;
    bool PlaceInBothSide = false; // in turns
    float LineMinBreak = 5;
    int MaxPathFindTime = 3;
    float MaxYPos = 0, MinYPos = 0, MaxXPos = 0, MinXPos = 0;
    float MaxLineLength = 0, MinLineLength = 0;
};
