/*
 * Turns a merged area of equal letters into the JSON that sizes and places the parts of a pit or a
 * belt. The letter is looked up among the belt directions, and one that is not there is built as a
 * pit. Both builders lay out their parts around their own middle, and only at the end is the whole
 * moved to the middle of the area.
 */
#include "dungeon/plans/ground_pieces.h"

#include "dungeon/plans/room_writer.h"

#include <nlohmann/json.hpp>

using engine::Json;
using engine::Vec2;

namespace {

struct BeltWay {
    char letter;
    const char* name;
    float angle;
};
constexpr BeltWay k_beltWays[] = {
    {'>', "Right", 0}, {'^', "Up", 90}, {'<', "Left", 180}, {'v', "Down", 270}};

// Gives a pointer into the table, or null for a letter that is no belt; both public functions use
// the null as their answer.
const BeltWay* BeltWayOf(char letter) {
    const BeltWay* way = std::ranges::find(k_beltWays, letter, &BeltWay::letter);
    return way == std::end(k_beltWays) ? nullptr : way;
}

Json TilesOf(Vec2 size, Vec2 place = {}) {
    return {{"position", JsonOf(place)},
            {"components", {{"SpriteRenderer", {{"m_size", JsonOf(size)}}}}}};
}

Json ColliderOf(Vec2 size, float depth) {
    return {{"BoxCollider", {{"m_size", {size.x, size.y, depth}}}}};
}

// Four strips along its edges, each of which lies along its own x axis.
Json EdgesOf(Vec2 size, float sideWidth, float width) {
    // The side strips take the height as their length: for a size of 4 x 3, "Left" is 3 long at x
    // = -2 and "Upper" 4 long at y = 1.5.
    return {{"Left", TilesOf({size.y, sideWidth}, {-size.x / 2, 0})},
            {"Right", TilesOf({size.y, sideWidth}, {size.x / 2, 0})},
            {"Upper", TilesOf({size.x, width}, {0, size.y / 2})},
            {"Lower", TilesOf({size.x, width}, {0, -size.y / 2})}};
}

Json PitOf(Vec2 size, Vec2 middle) {
    // Enemies walk right along its edge, and must not fall from there.
    static constexpr float k_ledge = 0.7f;
    static constexpr float k_rim = 0.5f, k_face = 2.5f;

    Json parts = EdgesOf(size, k_rim, k_rim);
    parts["Depth"] = TilesOf(size);
    parts["Face"] = TilesOf({size.x, k_face}, {0, size.y / 2});
    parts["Face"]["components"]["SpriteRenderer"]["m_tileStart"] = {middle.x + middle.y / 2,
                                                                    0}; // no two alike
    // The ledge is taken off on both sides, so a pit of 3 x 3 has a cliff of 1.6 x 1.6.
    parts["Cliff"]["components"] = ColliderOf(size - Vec2{k_ledge, k_ledge} * 2, 1);
    return {{"components", ColliderOf(size, 4)}, {"children", parts}};
}

// Its template runs to the right, and is turned as a whole.
Json BeltOf(Vec2 size, const BeltWay& way) {
    static constexpr float k_end = 1 / 3.0f, k_rail = 0.25f;
    static constexpr float k_feet = 0.3f; // who only grazes a rail is left alone

    // Sizes from here on are those before the turn. An area 2 wide and 6 high becomes 6 x 2, which
    // covers it again once turned by 90 or 270 degrees.
    if (way.letter == '^' || way.letter == 'v') std::swap(size.x, size.y);
    Json belt = {{"angle", way.angle},
                 {"components", ColliderOf(size - Vec2{0, k_feet}, 1)},
                 {"children", EdgesOf(size, k_end, k_rail)}};
    belt["components"]["Conveyor"]["ForceDir"] = way.name;
    belt["children"]["Band"] = TilesOf(size);
    // Reaches half a unit beyond the belt on each side.
    belt["children"]["KeepClear"]["components"] = ColliderOf(size + Vec2{1, 1}, 1);
    return belt;
}

} // namespace

bool IsGroundPiece(char letter) { return letter == RoomPlan::k_pit || BeltWayOf(letter); }

// Ask IsGroundPiece first, as any letter that is no belt gives a pit here.
Json SpreadOver(const RoomPlan::Area& area, char letter) {
    const BeltWay* way = BeltWayOf(letter);
    Json piece = way ? BeltOf(area.size, *way) : PitOf(area.size, area.middle);
    piece["position"] = JsonOf(area.middle);
    return piece;
}
