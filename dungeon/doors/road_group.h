#pragma once

#include "engine/component.h"

class LittleMapRoad;

// One stretch of a corridor.
class RoadUnit : public engine::Component {
public:
    static void Describe(engine::Fields<RoadUnit>& fields);

    engine::Ref<engine::SceneObject> AnchorPos;
};

// A corridor of any length between two rooms. The generator joins rooms by doorways, and lays none.
class RoadGroup : public engine::Component {
public:
    enum class TypeOfExpand { Horizontal, Vertical };

    static void Describe(engine::Fields<RoadGroup>& fields);

    void AssignRelativeData(std::vector<int> roomSortIndex, int linkPosIndex);
    void AssignLMRoad(const engine::Ref<LittleMapRoad>& road) { MyLMRoad = road; }
    void ExpandWallCollider(int expandTimes);

    void OnDespawned() override;

    // From the template
    TypeOfExpand ExpandType = TypeOfExpand::Horizontal;
    engine::Ref<engine::SceneObject> RoadUnitParent, LMRoadPrefab;
    std::vector<engine::Ref<engine::Collider>> WallColliderList;

    std::vector<engine::Ref<RoadUnit>> RoadUnitList;
    int ExpandTimes = 1;
    engine::Ref<LittleMapRoad> MyLMRoad;
    std::vector<int> LinkStartRoomSortIndex;
    int LinkStartPosIndex = 0;
};
