#include "dungeon/plans/dressing.h"

#include "dungeon/plans/room_plan.h"
#include "dungeon/plans/room_writer.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

using engine::Json;

Json DressRoom(const RoomPlan& plan, const Json& look, const std::string&) {
    static constexpr int k_floorOrder = -15;

    Json scenery = Json::object();
    for (const auto& area : plan.Merged([&](RoomPlan::Cell cell) { return !plan.IsWall(cell); })) {
        const Json sprite = {{"m_picture", look.at("floor")},
                             {"m_order", k_floorOrder},
                             {"m_shape", "Tiled"},
                             {"m_size", JsonOf(area.size)}};
        scenery[fmt::format("Floor {}", scenery.size() + 1)] = {
            {"position", JsonOf(area.UpperLeft())}, {"components", {{"SpriteRenderer", sprite}}}};
    }
    return {{"children", {{"Scenery", {{"children", scenery}}}}}};
}
