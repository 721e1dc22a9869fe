// What all bosses and their rooms share, tried on the Foreman.
#include "dungeon/rooms/cabins.h"
#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/testing/fight_with.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "game/stage/camera_controller.h"

namespace {

using State = BasicBossRoom::StateOfBossBattle;
constexpr uint32_t k_foreman = 3102;

// Enters the room afresh and leaves the entrance to run by itself. All times are counted from the
// moment of entering.
struct BossEntranceTest : BossRange {
    BasicBossRoom& room = EnterRoomOf(k_foreman);
    BasicBoss& boss = *room.CurMainBoss;
    const double enteredAt = engine::Now();

    // Gives the time since entering, not since the last call, so the expected values below add up.
    // Fails if the condition doesn't hold within 15 s.
    double When(auto holds) {
        EXPECT_TRUE(RunUntil(holds, 15));
        return engine::Now() - enteredAt;
    }
};

// This room waits 0.8 s and its camera travels for 1 s; the Foreman's show lasts 2.6 s.
TEST_F(BossEntranceTest, ThePlayerWatchesTheShowAndIsFreeAMomentBeforeTheBoss) {
    const int points = boss.ShieldValue();
    EXPECT_NEAR(When([&] { return boss.MyAnim->State().name == "OnStage"; }), 2.6, 0.08);
    EXPECT_LT(Distance(level.MainCamControl().Object().Position().XY(), boss.Position().XY()), 2.5);
    // The bars come as the show ends: it began at 2.6 s and lasts 2.6 s.
    EXPECT_NEAR(When([&] { return !BossBarsOnScreen().empty(); }), 5.2, 0.1);
    EXPECT_NEAR(When([&] { return player.IsFreeToAct(); }), 6.55, 0.12);

    // The player is free at about 6.55 s and the battle begins at about 6.88 s. In that gap a hit
    // and a push must both come to nothing, though the push would be worth 10 * 20 = 200 points
    // before resistance.
    Hit(boss, 100);
    boss.StartHitBackForceMove(player, {1, 0}, 20, 1, TypeOfBehavLimit::Lv2);
    EXPECT_EQ(boss.ShieldValue(), points);
    EXPECT_EQ(boss.CurHitDownV, 0);

    EXPECT_NEAR(When([&] { return room.IsInBattle(); }), 6.88, 0.14);
    Hit(boss, 100);
    EXPECT_LT(boss.ShieldValue(), points);
    EXPECT_EQ(boss.BossStage, BasicBoss::StageOfBoss::Stage01);
}

TEST_F(BossEntranceTest, NoBattleBeginsAfterThePlayerHasFailed) {
    // At 3 s the show, begun at 2.6 s, is under way. The 8 s after the failure reach far beyond
    // the 6.88 s at which the battle would have begun.
    Run(3); // the show goes on to its end
    room.OnPlayFailedInTheRoom();
    Run(8);
    EXPECT_EQ(room.BossBattleState, State::BattleFinished);
    EXPECT_FALSE(boss.IfExeBTMainPart());
    EXPECT_TRUE(BossBarsOnScreen().empty());
    EXPECT_TRUE(level.MainCamControl().CanFollowPlayer());
}

// Sets the gauge, the time down and the resistance by hand, so that the sums below don't depend on
// the Foreman's row.
struct BossTest : FightWith<BasicBoss, k_foreman> {
    BossTest() {
        boss.HitDownMaxValue = 80;
        boss.HitDownBaseTime = 5;
        boss.ResistHitBackRate = 0;
    }

    // Each push is worth 3 tenths of a second * 4 = 12 points.
    void Push(int times) {
        while (times-- > 0)
            boss.StartHitBackForceMove(player, {1, 0}, 4, 0.3f, TypeOfBehavLimit::Lv2);
    }
};

// Six pushes make 72 of 80 points. The seventh would make 84, is cut to 80 and fells the boss.
TEST_F(BossTest, TheSeventhPushFellsItWhereItStandsAndItsGaugeTellsForHowLong) {
    const engine::Vec3 place = boss.Position();
    Push(6);
    // Long enough for the bar to glide to its new value, which ShowHitDownValue gives 0.65 s.
    Run(0.7);
    EXPECT_EQ(boss.CurHitDownV, 72);
    EXPECT_NEAR(BossBarsOnScreen().at(0)->HitDownRate(), 0.9f, 0.001f);
    EXPECT_TRUE(boss.UnStoppable && !boss.IsShutDown());

    Push(1);
    EXPECT_TRUE(boss.IsShutDown());
    Run(2.5);
    // After half of the 5 s the gauge stands at 40. These pushes would lift it to 76 if they
    // counted while the boss is down.
    Push(3);
    EXPECT_NEAR(boss.CurHitDownV, 40, 0.6f);
    EXPECT_NEAR(BossBarsOnScreen().at(0)->HitDownRate(), 0.5f, 0.01f);
    EXPECT_EQ(boss.Position(), place);
    EXPECT_FALSE(boss.IfExeBTMainPart());

    // Now 5.1 s have passed since the fall: the gauge is empty, but the clip in which it gets up
    // has only begun.
    Run(2.6);
    EXPECT_EQ(boss.CurHitDownV, 0);
    EXPECT_TRUE(boss.IsShutDown()) << "it is still getting up";
    Run(1);
    EXPECT_TRUE(!boss.IsShutDown() && boss.IfExeBTMainPart() && boss.CanMove);
    EXPECT_FALSE(boss.UnStoppable);
}

TEST_F(BossTest, WhileTheCameraVisitsItTheGaugeStaysFullAndThePlayerIsSafe) {
    player.DespawnAllBuff();
    room.IfLookAtBossOnHitDown = true;
    // As a float this is the whole gauge, not one point.
    boss.IncreaseHitDownValue(1.0f);
    Run(2);
    EXPECT_FALSE(level.MainCamControl().CanFollowPlayer());
    Run(1.4);
    EXPECT_TRUE(player.Invincible);
    // After 3.4 s nothing has drained, since the countdown waits for the camera.
    EXPECT_EQ(boss.CurHitDownV, 80);

    Run(1.1);
    EXPECT_FALSE(player.Invincible);
    EXPECT_TRUE(level.MainCamControl().CanFollowPlayer());
    // The gauge loses 80 / 5 = 16 points a second, so 64 means that it has drained for about one
    // second of the 4.5 s since the fall.
    EXPECT_NEAR(boss.CurHitDownV, 64, 1);
}

TEST_F(BossTest, TheMechaShinesThroughItOnlyFromBehind) {
    // The boss has to stay put, as the player is placed relative to it.
    boss.PauseMyBt();
    const auto parts = player.Object().Child("Glimpse")->FindAllBelow<engine::SpriteRenderer>();
    ASSERT_EQ(parts.size(), 3); // engine, armor and weapon
    // Behind the boss, in front of it, and as far behind but off to its side, where it covers
    // nothing.
    const std::pair<engine::Vec2, bool> placeAndShown[] = {
        {{0.5f, 2.5f}, true}, {{0.5f, -2.5f}, false}, {{4.5f, 2.5f}, false}};
    for (const auto& [place, isShown] : placeAndShown) {
        player.AssignNewPosition(boss.Position() + place);
        Run(0.2);
        for (const auto* part : parts)
            EXPECT_EQ(part->Enabled() && part->Order() > boss.BaseSprite()->Order(), isShown);
    }
}

TEST_F(BossTest, DefeatedWhileItIsDownItNeverGetsUpAndIsDefeatedOnce) {
    room.IfLookAtBossOnHitDown = true;
    Push(7);
    // The camera's visit is still going on, so the kill comes before the countdown has even
    // started.
    Run(1);
    Hit(boss, 100000);
    // Hits after the defeat must not place buffs either, so the number in the pool is compared.
    const size_t buffs = level.BuffPool().Spawned().size();
    for (int i = 0; i < 10; i++) boss.Hurt({}, {.damage = 10});
    EXPECT_EQ(level.BuffPool().Spawned().size(), buffs);
    EXPECT_TRUE(room.IsCleared() && !player.IsFreeToAct());
    EXPECT_TRUE(BossBarsOnScreen().empty());

    // Outlasts the rest of the visit and the 5 s down. A timer left running would have played the
    // clip for getting up instead of "Death".
    Run(10);
    EXPECT_EQ(boss.MyAnim->State().name, "Death");
    EXPECT_EQ(room.BossBattleState, State::BattleFinished);
    EXPECT_TRUE(player.IsFreeToAct() && level.MainCamControl().CanFollowPlayer());
    EXPECT_TRUE(room.CabinToNextLv->Object().Active());
}

} // namespace
