#pragma once

#include "engine/base/vec.h"
#include "engine/class_info.h"

class BehavAvatar;

// Finds places that an actor can walk to, by trying random ones. Tasks and abilities derive from it
// for its fields.
struct GroundSearch {
    int MaxSearchTimes = 50; // more are never tried
    float HeightOfRayDetect = 10;

    template <class User> static void DescribeIn(engine::Fields<User>& fields) {
        fields.template Add<&GroundSearch::MaxSearchTimes, &GroundSearch::HeightOfRayDetect>();
    }

    // Plain floor with room for its body, and a way there.
    bool IsGoodPlace(const BehavAvatar& walker, engine::Vec2 place) const;
    int Attempts() const { return std::clamp(MaxSearchTimes, 1, 50); }
};

// ... in a strip that leads away from a threat; failing that to its sides, and at last past it.
struct EscapeSearch : GroundSearch {
    struct Result {
        engine::Vec2 place; // the last one that was tried when there is no good one
        bool isGood = false;
    };

    float AreaWidth = 3; // to each side
    float AreaMinLength = 3;
    float AreaMaxLength = 10;

    template <class User> static void DescribeIn(engine::Fields<User>& fields) {
        GroundSearch::DescribeIn(fields);
        fields.template Add<&EscapeSearch::AreaWidth, &EscapeSearch::AreaMinLength,
                            &EscapeSearch::AreaMaxLength>();
    }

    Result FindEscape(const BehavAvatar& walker, engine::Vec2 threat,
                      float leastDistance = 0) const;
};

// Walls and the like: other obstacles on these layers don't count.
bool IsTerrainBetween(engine::Vec3 from, engine::Vec3 to, uint32_t layers);
