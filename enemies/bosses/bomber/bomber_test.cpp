/*
 * Fights the bomber in its own room to check how its charges bounce and steer, that a fall or
 * death in the air ends the bombing, and that a drone's countdown runs out. The charge tests stop
 * the boss, place it and the player, and order one ability by its index. They then read the
 * direction from how far the boss moves in two frames. The other tests let the fight run or order
 * a single ability.
 */
#include "enemies/bosses/bomber/bomber.h"

#include "enemies/abilities/behav_ability.h"
#include "enemies/bosses/testing/fight_with.h"
#include "engine/navigation/navigation.h"

#include <gtest/gtest.h>

namespace {

using engine::Vec2;

struct BomberFight : FightWith<Boss_Bomber, 3301> {
    enum Ability { Boarding = 4, Charge = 6, Chase = 7 };

    Vec2 Middle() const { return room.Object().Position().XY(); }
    bool Flies() const { return boss.CheckSpecificStateByIndex(2); }
    bool LuggageLies() const {
        return std::ranges::any_of(level.EnemyProjectilePool().Spawned(), [](const auto* shot) {
            return shot->Name().starts_with("Luggage");
        });
    }

    // The player is put 2 units from the boss in the wanted direction, since the charge aims at
    // the player. The boss is stopped first so that no earlier move interferes.
    void BeginCharge(Ability ability, Vec2 from, Vec2 toward) {
        boss.StopWorking();
        Run(0.2);
        boss.PlaceMeAtAPos(Middle() + from);
        player.AssignNewPosition(Middle() + from + Normalized(toward) * 2);
        Frames(3);
        boss.AbilityAt(ability)->ReadyToExeAbility();
    }
    Vec2 Heading() {
        const engine::Vec3 before = boss.Position();
        Frames(2);
        return Normalized((boss.Position() - before).XY());
    }
};

// A wall turns round only the part of the heading that runs into it: at the east wall (2, 1)
// becomes (-2, 1). In the corner both parts turn.
TEST_F(BomberFight, ItsChargeBouncesLikeABall) {
    const struct {
        const char* name;
        Vec2 from, toward, away;
    } cases[] = {{"east wall", {7, -3}, {2, 1}, {-2, 1}},
                 {"north wall", {-4, 2}, {1, 1}, {1, -1}},
                 {"south wall", {4, -2}, {-1, -1}, {-1, 1}},
                 {"corner", {-8.5f, -3}, {-1, -1}, {1, 1}},
                 {"leaning on the wall that it leaves", {11.5f, 0}, {-1, 0}, {-1, 0}}};
    for (const auto& [name, from, toward, away] : cases) {
        SCOPED_TRACE(name);
        BeginCharge(Charge, from, toward);
        Run(0.5);
        player.AssignNewPosition(Middle()); // too late: it has taken aim
        Run(1.1);
        // Both are unit vectors, so 0.04 allows about 2 degrees.
        EXPECT_LT(Distance(Heading(), Normalized(away)), 0.04f);
    }
}

TEST_F(BomberFight, ItsLastChargeSteersToEitherSide) {
    // Both signs are tried because a turn could work to one side and go the long way round on the
    // other.
    for (const float side : {-1.0f, 1.0f}) {
        BeginCharge(Chase, {-9, 0}, {1, 0});
        Run(0.5);
        player.AssignNewPosition(Middle() + Vec2{0, 5 * side});
        Run(1.1);
        const Vec2 toPlayer = Normalized((player.Position() - boss.Position()).XY());
        EXPECT_LT(Distance(Heading(), toPlayer), 0.1f);
    }
}

// Each run lasts half a second, as 30 frames or as 15, and must turn the boss by 20 degrees. A
// fixed turn per frame would give only half as much at 30 frames a second.
TEST_F(BomberFight, ItsLastChargeTurnsAsSharplyWhileTheBatteryIsSaved) {
    for (const int framesPerSecond : {60, 30}) {
        BeginCharge(Chase, {-9, -4}, {1, 0});
        Run(0.5);
        // So far off that the boss can't finish its turn: it would need about 90 degrees, and the
        // rate of turning is what gets measured.
        player.AssignNewPosition(Middle() + Vec2(-9, 90));
        const float before = AngleOf(Heading());
        for (int i = 0; i < framesPerSecond / 2; i++) world.Frame(1 / float(framesPerSecond));
        EXPECT_NEAR(AngleOf(Heading()) - before, 20, 2) << framesPerSecond;
        Run(3);
    }
}

TEST_F(BomberFight, AKnockDownInMidChargeGroundsItAndEndsTheBombing) {
    // In its first 8 s the bomber neither flies nor drops anything, so what is seen later comes
    // from the charge.
    EXPECT_FALSE(RunUntil([&] { return LuggageLies() || Flies(); }, 8));
    ASSERT_TRUE(RunUntil([&] { return boss.AbilityAt(Charge)->IsWorking(); }, 10));
    Run(1.3);
    EXPECT_TRUE(Flies() && LuggageLies());

    boss.EnterHittedDownState();
    // Taken after the fall begins; from here the boss may drift by 0.3 at most.
    const engine::Vec3 place = boss.Position();
    Run(1.6);
    EXPECT_FALSE(Flies() || LuggageLies());
    // Its collider has to be back within reach, and its agent on the mesh, or it couldn't walk on
    // afterwards.
    EXPECT_TRUE(CanBeHit(boss) && boss.MyAgent->IsOnMesh());
    EXPECT_LT(Distance(boss.Position(), place), 0.3f);
}

TEST_F(BomberFight, ItsDeathInTheAirEndsTheBombingAndScorchesThePad) {
    const engine::SceneObject& crater = *room.Object().Child("Apron/Crater");
    ASSERT_TRUE(RunUntil([&] { return LuggageLies(); }, 20));
    EXPECT_FALSE(crater.Active());

    Hit(boss, 99999);
    Hit(boss, 99999);
    EXPECT_TRUE(crater.Active() && !room.Object().Child("Apron/Pad")->Active());
    // Passes only if no luggage is seen during the whole 2 s.
    EXPECT_FALSE(RunUntil([&] { return LuggageLies(); }, 2));
}

TEST_F(BomberFight, ACabinBagThatFindsNobodyBurstsWhenItsTimeIsUp) {
    boss.StopWorking();
    boss.AbilityAt(Boarding)->ReadyToExeAbility();
    ASSERT_TRUE(RunUntil([&] { return !Enemies<BomberUAV01>().empty(); }, 2));
    const engine::SpawnRef bag = Enemies<BomberUAV01>()[0];
    // Without its tree it can't go after the player and burst early.
    bag->PauseMyBt();

    // That makes 13.5 s in all, so it must still live at 13.3 s and be dead at 13.7 s.
    Run(13.3); // it unfolds for 0.5 s, waits 1 and counts 12
    EXPECT_TRUE(bag->IsAlive());
    Run(0.4);
    EXPECT_TRUE(bag->IsDead());
}

} // namespace
