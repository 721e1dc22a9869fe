#pragma once

#include "abilities/ability_action.h"

class BasicGizmos;

// Puts gizmos into the room, all at once or one by one.
class AbActSpawnGizmos : public BasicAbAction {
public:
    enum class SpawnPosByPAb {
        AtProPos,
        AtKilledAva,
        AtOwnerPos,
        AtHittedAvaPos,
        AtBehAvaOwnerTargetPos,
        RandomPosInRoom,
        AssignedPos
    };

    static void Describe(engine::Fields<AbActSpawnGizmos>& fields);

    engine::Ref<engine::SceneObject> AssignedSpawnPos;
    SpawnPosByPAb SpawnPosForPAb = SpawnPosByPAb::AtProPos;
    std::vector<engine::Ref<engine::SceneObject>> GizObjList; // each gizmo is one of these
    int SpawnBaseNum = 1;
    engine::SpawnRef<BasicGizmos> SpawnedGizThisTime;
};
