#pragma once

#include "abilities/gear_skill.h"
#include "actors/player/player.h"
#include "engine/ui/button.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "equipment/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/testing/played_game.h"

// The player's first mecha in the hall, where for once it may fight.
struct MechaTest : testing::Test {
    PlayedGame game;

    void SetUp() override {
        game.ArriveAtHome();
        MainLevelScene::Instance()->SetGameActionMode(MainLevelScene::ActionModeOfGame::FightMode);
    }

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

    // As the firing stick does it; the key stays down afterwards.
    void HoldFire(double seconds) {
        Weapon().NormalKeyAction();
        for (const double end = engine::Now() + seconds; engine::Now() < end; game.Frames(1))
            Weapon().HoldNormalKeyAction();
    }
    void Fire(double seconds) {
        HoldFire(seconds);
        Weapon().ReleaseNormalKeyAction();
    }
    // As the movement stick does it.
    void Walk(engine::Vec2 way, double seconds) {
        for (const double end = engine::Now() + seconds; engine::Now() < end; game.Frames(1))
            Mecha().Move(way);
        Mecha().Move({});
    }
};
