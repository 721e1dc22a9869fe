#pragma once

#include "engine/component.h"

namespace engine {
class SpriteRenderer;
}

class Player;

// Lets the mecha shine through an enemy that stands in front of it: it is drawn once more above the
// enemy, faintly, or whole and with a bright rim if the enemy is large.
class MechaGlimpse : public engine::Component {
public:
    static void Describe(engine::Fields<MechaGlimpse>& fields);

    void OnCreate() override;
    void OnLateFrame() override;

private:
    engine::Ref<engine::SpriteRenderer> m_armor, m_engine, m_weapon;
    engine::Ref<const Player> m_player;
};
