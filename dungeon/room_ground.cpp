/*
 * Finds places on a room's floor by trying random spots. A ray tells whether the ground there
 * belongs to this room, and a sphere whether something stands in the way. Neither search reports
 * failure: when the tries run out they can return the position they were given, unchecked, so it
 * should be a usable one.
 */
#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "engine/base/random.h"
#include "world/transport/under_room_portal.h"

// Places on a room's own floor, for whatever is to be put there.

using Defination::LayerNTagDef::IInteractiveObj;
using Defination::LayerNTagDef::INavWalkable;
using Defination::LayerNTagDef::IObstacle;
using engine::Vec3;

static bool IsFreeOfObstacles(Vec3 centre, float radius) {
    // Tests a tenth more than asked: a radius of 0.5 is checked as 0.55.
    return !engine::OverlapsAny(engine::Shape::Sphere(centre, radius * 1.1f),
                                engine::LayerBits(IObstacle));
}

std::optional<engine::Hit> DungeonRoom::IsWalkable(Vec3 checkPos) {
    // Looks along +z from 3 below the position for a length of 8, so a floor between z - 3 and z +
    // 5 is found.
    return engine::Raycast(checkPos - Vec3{0, 0, 3}, {0, 0, 1}, 8, engine::LayerBits(INavWalkable));
}

bool DungeonRoom::IsRoomGround(const engine::Collider& collider) const {
    return std::ranges::count(RoomGroundCollList, &collider, &engine::Ref<engine::Collider>::Get);
}

bool DungeonRoom::IsOnRoomGround(Vec3 position) const {
    const auto floor = IsWalkable(position);
    return floor && IsRoomGround(*floor->collider);
}

bool DungeonRoom::IsRoomPosAvailable(Vec3 centerPos, float collRadius) const {
    return IsFreeOfObstacles(centerPos, collRadius) && IsOnRoomGround(centerPos);
}

Vec3 DungeonRoom::RandomGetRoomGroundPos(Vec3 targetPos, float expandRadius,
                                         float collRadius) const {
    static constexpr int k_maxDecideTimes = 50;

    Vec3 candidate;
    for (int attempt = 0; attempt < k_maxDecideTimes; attempt++) {
        // The height of targetPos is dropped here and in the fallback; only x and y count.
        candidate = targetPos.XY() + engine::Draws().Scatter() * expandRadius;
        if (IsRoomPosAvailable(candidate, collRadius)) return candidate;
    }
    // The last try makes do with a floor that is not its own.
    const bool willDo = IsFreeOfObstacles(candidate, collRadius) && IsWalkable(candidate);
    return willDo ? candidate : Vec3(targetPos.XY());
}

bool DungeonRoom::BlocksAWayOut(Vec3 place) const {
    static constexpr float k_clearAroundThePortal = 3;

    // Measured flat, and a distance of exactly 3 still blocks. A portal that leads nowhere keeps
    // nothing clear.
    return URPortal && URPortal->LinkedRoom() &&
           Distance(place.XY(), URPortal->Object().Position().XY()) <= k_clearAroundThePortal;
}

Vec3 DungeonRoom::SearchClearAreaPosition(int maxIteratorNum, Vec3 searchStartPos,
                                          float searchRaidus, float clearAreaRaius) const {
    const auto isClear = [&](Vec3 place) {
        return !BlocksAWayOut(place) &&
               !engine::OverlapsAny(engine::Shape::Sphere(place, clearAreaRaius),
                                    engine::LayerBits(IObstacle, IInteractiveObj));
    };
    for (int attempt = 0; attempt < maxIteratorNum; attempt++) {
        const Vec3 candidate = searchStartPos + Vec3(engine::Draws().InUnitDisc() * searchRaidus);
        if (IsOnRoomGround(candidate) && isClear(candidate)) return candidate;
    }
    return searchStartPos;
}
