/*
 * Gives tests a playable range with the player's mecha on it and short names for what they do to
 * it. Equipment and damage go straight to the player, while walking and firing go through touches
 * on the sticks and so pass through the game's input. Time moves on only in the methods that take
 * seconds.
 */
#pragma once

#include "abilities/gear_skill.h"
#include "actors/player/player.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"
#include "game/range/testing/played_range.h"
#include "ui/controls/player_sticks.h"

#include <gtest/gtest.h>

// The player's first mecha on the range, with thumbs on its sticks.
struct MechaTest : testing::Test {
    PlayedRange game;

    // A fixture that overrides this has to call it, or the targets stay on.
    void SetUp() override { game.Order("targets off"); }

    // This and the accessors below look their object up at each call, so they follow a change of
    // equipment; a reference kept across Wear or Wield may be out of date.
    static Player& Mecha() { return *Player::Current(); }
    static BasicWeapon& Weapon() { return *Mecha().CurrentWeapon(); }
    static BasicArmor& Armor() { return *Mecha().ArmorMode(); }
    static BasicEngine& Legs() { return *Mecha().EngineMode(); }

    static void Wear(uint32_t id) { Mecha().InstallNonWeaponEquipment({id}); }
    static void Wield(uint32_t id) { Mecha().InstallWeapon(id, {}); }
    static void Hurt(int damage, TypeOfDmgOrHeal type = TypeOfDmgOrHeal::Normal) {
        Mecha().GetHittedJudgement({}, {type, damage});
    }
    static std::pair<int, int> Points() { return {Mecha().ShieldValue(), Mecha().StructValue()}; }
    static bool IsFree() {
        const Player& mecha = Mecha();
        return mecha.CanMove && mecha.CanFire && mecha.CanFlipBody && mecha.CanRotateWeapon() &&
               mecha.IsFreeToAct() && Armor().CanReleaseSkillByGo() && Legs().CanReleaseSkillByGo();
    }

    void HoldFire(double seconds) {
        // A second call without a release keeps the same touch down and only adds time.
        if (!FiringStick().IsTouching()) game.Hold(k_rightThumb, FiringStick());
        game.Run(seconds);
    }
    void ReleaseFire() { game.Lift(k_rightThumb); }
    void Fire(double seconds) {
        HoldFire(seconds);
        ReleaseFire();
    }
    void Walk(engine::Vec2 way, double seconds) {
        const auto& stick = Joystick::Get<MovementJoystick>();
        game.Hold(k_leftThumb, stick);
        // The way isn't normalized: {1, 1} slides 100 to the right and 100 up, about 141 in all.
        game.Slide(k_leftThumb, game.CenterOf(stick) + way * 100);
        game.Run(seconds);
        game.Lift(k_leftThumb);
    }

private:
    // The two ids must differ, so that the mecha can walk and fire at once.
    static constexpr int k_leftThumb = 1, k_rightThumb = 2;
    static FiringJoystick& FiringStick() { return Joystick::Get<FiringJoystick>(); }
};
