#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

class BasicArmor;
class Player;
class SoundEffectObj;

// Gives the mecha its weight, and changes nothing of what it does: the weapon rides on the armor
// and swings on springs, the camera looks a little ahead, and hits are felt and heard.
class MechaCarriage : public engine::Component {
public:
    static constexpr int k_order = -20; // before all that follows the weapon or the camera's target
    static void Describe(engine::Fields<MechaCarriage>& fields);

    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnLateFrame() override;

private:
    void FeelHit(int damage);
    void Swing(engine::Vec2 push);
    void LookAhead();
    void TakeTheKick(const BasicArmor& armor);

    // Where the weapon hangs. It is held on the right: behind the armor when that faces left.
    engine::Vec2 m_mountInFront, m_mountBehind;
    engine::Vec2 m_reach; // further ahead as it points upwards, to keep clear of the armor
    engine::Ref<SoundEffectObj> m_soundOnShield, m_soundOnPlates;

    engine::Ref<Player> m_player;
    engine::Vec2 m_place;    // before the last step
    engine::Vec2 m_velocity; // in that step, whatever was in the way
    engine::Vec2 m_swing;    // of the weapon, away from where it hangs
    engine::Vec2 m_swingVelocity;
    float m_kick = 0; // that the armor shows
};
