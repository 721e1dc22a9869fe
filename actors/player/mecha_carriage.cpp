/*
 * Turns the mecha's measured movement into motion of its weapon, its armor picture and the
 * camera's target. The physics step derives a velocity from the change in position, feeds the
 * change of that velocity into a damped spring and then sets the camera's target. The late frame
 * adds the spring's offset to the mount and passes the weapon's recoil on to the armor. Damage
 * arrives apart from both, through a static signal.
 */
#include "actors/player/mecha_carriage.h"

#include "actors/player/player.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"

using engine::k_stepLength;
using engine::Vec2;

void MechaCarriage::Describe(engine::Fields<MechaCarriage>& fields) {
    using C = MechaCarriage;
    fields.Add<&C::m_mountInFront, &C::m_mountBehind, &C::m_reach, &C::m_soundOnShield,
               &C::m_soundOnPlates>();
}

void MechaCarriage::OnCreate() {
    m_player = Object().Find<Player>();
    // Midway between both mounts, measured from the chest and not from the mecha's origin.
    m_player->MiddleOfMounts = (m_mountInFront + m_mountBehind) * 0.5f -
                               m_player->VEffectTrans_Center->LocalPosition().XY();
    Player::OnTookDamage.Connect(this, &MechaCarriage::FeelHit);
}

void MechaCarriage::FeelHit(int damage) {
    if (damage <= 0) return;
    m_player->MyCamera().DoCameraShake({1, 1}, 50, 0.18f, 3);
    PlaySound(m_player->ShieldValue() > 0 ? m_soundOnShield : m_soundOnPlates,
              m_player->Position());
}

void MechaCarriage::OnPhysicsStep() {
    static constexpr float k_fastestWalk = 8; // beyond it, it dashes or is carried
    const Vec2 place = Object().Position().XY();
    // The exchange stores the new place and yields the old one, so this is the path of one step.
    const Vec2 way = place - std::exchange(m_place, place);
    // Without the limit, a dash or a sudden change of place would fling the weapon and the
    // camera's target far off.
    const Vec2 velocity = ClampLength(way / k_stepLength, k_fastestWalk);
    Swing(velocity - std::exchange(m_velocity, velocity));
    LookAhead();
}

// Back at a start, forward at a halt.
void MechaCarriage::Swing(Vec2 push) {
    static constexpr float k_weight = 0.5f, k_stiffness = 300, k_damping = 16;
    m_swingVelocity -= push * k_weight;
    // The damping lies below the critical 2 * sqrt(300), about 34.6, so the weapon overshoots
    // before it rests.
    m_swingVelocity -= (m_swing * k_stiffness + m_swingVelocity * k_damping) * k_stepLength;
    m_swing += m_swingVelocity * k_stepLength;
}

// As far as the camera lags behind. Any more, and it would swing back at each halt.
void MechaCarriage::LookAhead() {
    static constexpr float k_secondsAtHome = 0.15f, k_secondsInAFight = 0.07f;
    const bool isAtHome = MainLevelScene::Instance()->GamePart() == PartOfGame::AtBornPlace;
    const Vec2 chest = m_player->VEffectTrans_Center->Position().XY();
    // At the full 8 this leads by 1.2 units at home and by 0.56 in a fight.
    m_player->CameraPos->SetPlace(chest +
                                  m_velocity * (isAtHome ? k_secondsAtHome : k_secondsInAFight));
}

void MechaCarriage::OnLateFrame() {
    Vec2 mount = m_player->CharaToward == CharacterToward::Right ? m_mountInFront : m_mountBehind;
    // Aiming level or down adds nothing; an upward aim of 0.5 adds half of the reach, mirrored by
    // the side.
    mount +=
        Vec2{m_reach.x * m_player->Side(), m_reach.y} * std::max(m_player->WeaponAimDir.y, 0.0f);
    if (const BasicArmor* armor = m_player->ArmorMode()) // it bobs, kneels and recoils
        mount += (armor->MySprite().Position() - m_player->ArmorPos->Position()).XY();
    m_player->WeaponInstallPos->SetLocalPosition(mount + m_swing);
    if (m_player->ArmorMode()) TakeTheKick(*m_player->ArmorMode());
}

// A part of what the weapon's clip gives that. Only the picture moves: neither a collider nor a
// muzzle.
void MechaCarriage::TakeTheKick(const BasicArmor& armor) {
    static constexpr float k_share = 0.4f, k_most = 0.07f, k_degrees = 60; // for each unit

    const BasicWeapon* weapon = m_player->CurrentWeapon();
    const float back = weapon ? -weapon->MySprite().LocalPosition().x : 0;
    // A weapon 0.1 back gives a kick of 0.04; from 0.175 on the limit of 0.07 holds.
    const float kick = std::clamp(back * k_share, 0.0f, k_most);
    // Passes once more after a kick has ended, so that the shading is written back to zero.
    if (std::exchange(m_kick, kick) == 0 && kick == 0) return;

    engine::SpriteShading shading = armor.MySpriteRender().Shading();
    const Vec2 aim = m_player->WeaponAimDir;
    shading.Push = Vec2{std::abs(aim.x), aim.y} * -kick;
    shading.Tilt = std::abs(aim.x) * kick * k_degrees;
    armor.MySpriteRender().SetShading(shading);
}
