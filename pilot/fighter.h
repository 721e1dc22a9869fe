#pragma once

#include "engine/base/random.h"
#include "engine/signal.h"
#include "pilot/dangers.h"
#include "pilot/style.h"

#include <optional>

namespace engine {
class Collider;
}

class DungeonRoom;
class Enemy;

namespace pilot {

class Hands;
class Ways;

// The pilot's thumbs in a fight. Each call is one turn: it looks, and moves the sticks.
class Fighter {
public:
    static constexpr double k_turn = 0.1;

    Fighter(Hands& hands, Ways& ways, const Style& style, engine::Rng& whim);

    void Fight(const DungeonRoom& room);
    void Break(const engine::Collider& crate);
    void WalkTo(Vec2 goal); // with an eye on what flies about

private:
    const Enemy* ChooseTarget(const DungeonRoom& room);
    float Reach() const;
    Vec2 WishedWay(Vec2 target, bool hasLineOfFire);
    void Move(Vec2 wish, const DungeonRoom* crowd); // of whose enemies it keeps clear
    Vec2 Unjammed(Vec2 way);
    void Shoot(std::optional<Vec2> way);
    void UseTheButtons(Vec2 way);
    bool OnceIn(double seconds) { return m_whim.Chance(float(k_turn / seconds)); }

    Hands& m_hands;
    Ways& m_ways;
    const Style& m_style;
    engine::Rng& m_whim;

    engine::ScopedConnection m_hearingHits;
    Dangers m_dangers;
    engine::SpawnRef<const Enemy> m_target;
    Vec2 m_lastWay, m_lastPlace;
    float m_circling = 1; // to the left
    bool m_isAlert = true;
    double m_lastHit = 0, m_firingSince = 0, m_lastMoved = 0;
};

} // namespace pilot
