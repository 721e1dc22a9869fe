#pragma once

#include "engine/base/vec.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace engine {

// Kinds of ground. What walks has a bit for each kind that it may step on.
enum class NavArea { Walkable, Cliff };
constexpr uint32_t Bit(NavArea area) { return 1u << int(area); }

// The ground of one room in its own coordinates. The same one serves all rooms that are alike.
class NavMesh {
public:
    using Outline = std::vector<Vec2>; // of something convex
    struct Plan {
        std::vector<Outline> floors;
        std::vector<Outline> cliffs;    // they may lie on floors
        std::vector<Outline> obstacles; // they may lie on both
        float wallDistance = 0.5f;      // from obstacles and the end of the ground
        bool operator==(const Plan&) const = default;
    };

    explicit NavMesh(Plan plan);
    ~NavMesh();

    const Plan& MadeFrom() const { return m_plan; }

    // The nearest point of some areas that is no farther away than that.
    std::optional<Vec2> Nearest(Vec2 place, float reach, uint32_t areas) const;

    // The corners of the way between the nearest points of both, those included. Empty when there
    // is none that leads all the way.
    void FindPath(Vec2 from, Vec2 to, float reach, uint32_t areas, std::vector<Vec2>& path) const;

    // As far as the ground goes, and along its edges.
    Vec2 Slide(Vec2 from, Vec2 to, uint32_t areas) const;

private:
    struct Detour;
    Plan m_plan;
    std::unique_ptr<Detour> m_detour;
};

} // namespace engine
