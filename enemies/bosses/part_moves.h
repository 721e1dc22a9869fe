#pragma once

#include "enemies/abilities/basic_enemy_ability.h"
#include "engine/tween/tween.h"

class BasicBossRoom;

// A part of a boss slides to one of its room's places, or to and fro between two of them. It shows
// no clip of its own, so that it can run beside an attack.
class BPEMoveToDestInRoom : public BasicEnemyAbility {
public:
    enum class TypeOfMotionEnd { JustOnce, ByCountTimes, ByDurationTime };
    enum class TypeOfDestination { FixTransInRoom, RandomPosBtw2Point };

    static void Describe(engine::Fields<BPEMoveToDestInRoom>& fields);

    void AssignRelativeObj(const AbilityOwner& owner) override;
    void CheckAbExeCondition() override;

    int RoomTargetPosIndex = 0;
    std::vector<int> Room2PosIndexForRandom;

protected:
    void OnRunBegan() override;
    void OnRunOver(bool wasSuspended) override;

private:
    const BasicBossRoom* Room() const;
    engine::Vec3 DecideDestination() const;
    engine::Routine Slide();

    TypeOfMotionEnd MotionEndType = TypeOfMotionEnd::JustOnce;
    int AssignedMotionTimes = 1;
    float IdleTimeBtwPerMotion = 0.33f;
    TypeOfDestination DestinationType = TypeOfDestination::FixTransInRoom;
    float MinMoveTime = 0.2f;

    engine::RoutineHandle m_sliding;
    engine::Tween MotionTw;
};
