/*
 * Plays the hall through its real controls and checks where the mecha ends up: that it waits until
 * it has arrived, walks by the stick, stays in view at the wall, slides along a stall and stands
 * still under a ban. Each test enters the main level anew and has to call Arrive before the stick
 * moves anything.
 */
#include "actors/player/player.h"
#include "engine/ui/button.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/testing/played_game.h"
#include "game/hall/born_place_manager.h"
#include "game/stage/camera_manager.h"
#include "ui/controls/player_sticks.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct MechaInTheHall : testing::Test {
    PlayedGame game;
    void SetUp() override { game.EnterMainLevel(); }

    Vec3 Mecha() { return Player::Current()->Position(); }
    Vec2 Camera() { return CameraManager::Instance()->MainCamera().Object().Position().XY(); }
    bool IsSeen() { return !Player::Current()->IsInvisible(); }
    void Arrive() {
        game.Run(1.5);
        game.Tap(game.On<Button>("ConfirmBtn")); // what the day gives
        game.Run(0.5);
    }
    // The touch stays down under number 1 until Lead lifts it, so a bare Push keeps the mecha
    // walking.
    void Push(Vec2 way) {
        const auto& stick = game.On<MovementJoystick>("MovementJoystick");
        game.Hold(1, stick);
        game.Slide(1, game.CenterOf(stick) + way * 100);
    }
    void Lead(Vec2 way, double seconds) {
        Push(way);
        game.Run(seconds);
        game.Lift(1);
        game.Frames(2); // until it is seen where it stands
    }
};

} // namespace

TEST_F(MechaInTheHall, ArrivesAndWalksWhereTheStickLeadsIt) {
    const Vec3 bornPosition = BornPlaceManager::BornPlaceMIns()->BornPosition();
    // Too early: the mecha has not arrived yet, and the stick must not move it.
    Lead({1, 0}, 0.5);
    EXPECT_FALSE(IsSeen());
    EXPECT_EQ(Mecha(), bornPosition);
    Arrive();
    EXPECT_TRUE(IsSeen());

    Player::Current()->AssignNewPosition({0, -1.1f}); // between people and furniture
    Lead({1, 0}, 1);
    EXPECT_NEAR(Mecha().x, 5.03f, 0.1f);
    EXPECT_EQ(Mecha().y, -1.1f);
    const Vec3 halt = Mecha();
    game.Run(1.5);
    EXPECT_EQ(Mecha(), halt);
    EXPECT_GT(Camera().x, halt.x / 2);
}

TEST_F(MechaInTheHall, StaysInViewAtTheWallOnScreensOfAnyShape) {
    Arrive();
    Lead({1, 0}, 4);
    const Vec2 usual = ScreenSize();
    // The usual size comes last, so the screen has its old shape again for the tests that follow.
    for (const Vec2 screen : {Vec2{600, 1000}, Vec2{1440, 1080}, Vec2{2400, 1080}, usual}) {
        SetScreenSize(screen);
        game.Run(1.5);
        EXPECT_TRUE(CameraManager::Instance()->IsInMainView(Mecha() + Vec3{1.5f, 0})) << screen.x;
    }
}

TEST_F(MechaInTheHall, IsStoppedByAStallAndSlidesAlong) {
    Arrive();
    Lead({1, 0}, 1.2);
    Lead({0, 1}, 1);
    const Vec3 atTheStall = Mecha();
    EXPECT_NEAR(atTheStall.y, 0.65f, 0.02f);
    // Diagonally into the stall: the way up is blocked, but the way left must still carry it by
    // more than 0.4.
    Lead({-1, 1}, 0.2);
    EXPECT_NEAR(Mecha().y, atTheStall.y, 0.02f);
    EXPECT_LT(Mecha().x, atTheStall.x - 0.4f);
}

TEST_F(MechaInTheHall, StandsStillAsLongAsAnybodyForbidsItToAct) {
    Arrive();
    Push({-1, 0});
    game.Run(0.2);
    SceneObject& requester = CameraManager::Instance()->Object();
    Player::Current()->TogglePlayerActionPermit(false, requester);
    game.Frames(2);
    const Vec3 place = Mecha();
    game.Run(0.5);
    EXPECT_EQ(Mecha(), place);
    // The stick was held all along, so lifting the ban must be enough to set it walking again.
    Player::Current()->TogglePlayerActionPermit(true, requester);
    game.Run(0.5);
    EXPECT_LT(Mecha().x, place.x - 2);
}
