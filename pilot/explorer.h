#pragma once

#include "engine/base/vec.h"
#include "engine/ref.h"

#include <vector>

class DungeonRoom;
class InteractiveObj;

namespace pilot {

class Fighter;
class Hands;
class Ways;

// Knows what there is to do in a sub-level: fight, use what stands about, go on to the next room.
class Explorer {
public:
    Explorer(Hands& hands, Ways& ways, Fighter& fighter)
        : m_hands(hands), m_ways(ways), m_fighter(fighter) {}

    void TakeTurn(const DungeonRoom& room);
    void Use(InteractiveObj& thing); // a turn of walking there and pressing the button
    bool HasMet(const InteractiveObj& person) const;
    void ForgetPeople() { m_met.clear(); }

private:
    void KeepWaysFresh(const DungeonRoom& room);
    bool IsWorthUsing(InteractiveObj& thing, const DungeonRoom& room) const;
    InteractiveObj* NextThingToUse(const DungeonRoom& room) const;
    void GoOn(const DungeonRoom& room);

    Hands& m_hands;
    Ways& m_ways;
    Fighter& m_fighter;

    engine::SpawnRef<const DungeonRoom> m_room;
    std::vector<engine::SpawnRef<InteractiveObj>> m_met;
    double m_lookedAt = 0;
    double m_calmSince = 0;
    float m_side = 1; // to which it steps aside next
};

} // namespace pilot
