/*
 * Keeps the data of a corridor: the room and doorway it starts from, its units, and its length, to
 * which it stretches the walls.
 */
#include "dungeon/doors/road_group.h"

#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "engine/scene_object.h"

void RoadUnit::Describe(engine::Fields<RoadUnit>& fields) { fields.Add<&RoadUnit::AnchorPos>(); }

void RoadGroup::Describe(engine::Fields<RoadGroup>& fields) {
    using R = RoadGroup;
    fields.Add<&R::ExpandType, &R::RoadUnitParent, &R::LMRoadPrefab, &R::WallColliderList>();
}

void RoadGroup::AssignRelativeData(std::vector<int> roomSortIndex, int linkPosIndex) {
    LinkStartRoomSortIndex = std::move(roomSortIndex);
    LinkStartPosIndex = linkPosIndex;
}

void RoadGroup::ExpandWallCollider(int expandTimes) {
    ExpandTimes = expandTimes;
    // Only the corridor's own axis grows: a vertical one expanded 3 times gets (1, 3, 1). The
    // scale is set, not multiplied, so 3 and then 2 gives 2.
    engine::Vec3 scale{1, 1, 1};
    (ExpandType == TypeOfExpand::Vertical ? scale.y : scale.x) = float(expandTimes);
    for (const auto& wall : WallColliderList) wall->Object().SetLocalScale(scale);
}

void RoadGroup::OnDespawned() {
    // The next use must not find the units or the map road of the last one.
    RoadUnitList.clear();
    MyLMRoad = nullptr;
    ExpandTimes = 1;
}
