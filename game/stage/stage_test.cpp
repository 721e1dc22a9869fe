/*
 * Checks the drawing order of things in the level and the behaviour of its cameras: following,
 * gliding, lending their size, shaking, marking foes and drawing the curtain. Most tests build a
 * bare stage and put a plain object in the player's place, then run time forward and compare
 * positions or sizes. Those that need the real player start a played game and take the camera from
 * him.
 */
#include "actors/player/player.h"
#include "actors/testing/actor_stage.h"
#include "engine/input/input.h"
#include "engine/ui/rectangle.h"
#include "game/flow/testing/played_game.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// A bare BasicObj whose sprite and base point belong to its own object, so moving that object
// changes the height it is sorted by. It counts how often it is told its order, which shows
// whether a sort reaches those who haven't moved.
class Furniture : public BasicObj {
public:
    static void Describe(Fields<Furniture>& fields) { fields.Base<BasicObj>(); }

    static Furniture& At(float y) {
        SceneObject& object = SceneObject::Create("Furniture");
        object.SetPosition({0, y});
        auto& made = object.Add<Furniture>();
        made.m_baseSprite = &object.Add<SpriteRenderer>();
        made.m_basePoint = &object;
        return made;
    }
    void UpdateSpriteRenderSort(int order) override {
        BasicObj::UpdateSpriteRenderSort(order);
        timesTold++;
    }
    int Order() const { return BaseSprite()->Order(); }

    int timesTold = 0;
};

struct StageTest : testing::Test {
    ActorStage scene;
    MainLevelScene& level = *scene.level;
};

using SpriteOrder = StageTest;

} // namespace

TEST_F(SpriteOrder, WhoStandsLowerStandsInFront) {
    Furniture* things[] = {&Furniture::At(3), &Furniture::At(1), &Furniture::At(3)};
    for (Furniture* thing : things) thing->ToggleRenderSort(true);
    // A second entry would take a place of its own, and things[0] would end with 15 instead of 5.
    things[0]->ToggleRenderSort(true); // is listed already
    level.RenderSortObjByYPosition();
    EXPECT_EQ(things[0]->Order(), 5);
    // Both stand at height 3, so the one listed first gets 5 and the other 10; the lowest comes
    // last with 15.
    EXPECT_EQ(things[2]->Order(), 10);
    EXPECT_EQ(things[1]->Order(), 15);

    level.RenderSortObjByYPosition();
    EXPECT_EQ(things[0]->timesTold, 2) << "who stands still may have turned";
    EXPECT_EQ(BasicObj::CompareYPosition(*things[0], *things[1]), -2);

    things[1]->Object().SetPosition({0, 4});
    // Destroyed without being taken off the list, so the sort itself has to drop it. The thing at
    // height 4 then comes before the one at 3, and the orders start from 5 again without a gap.
    things[0]->Object().Destroy();
    scene.Frames(1);
    level.RenderSortObjByYPosition();
    EXPECT_EQ(things[1]->Order(), 5);
    EXPECT_EQ(things[2]->Order(), 10);
}

namespace {

// The camera follows a bare object here, which a test can put anywhere without a real player's
// movement getting in the way.
struct Cameras : StageTest {
    CameraManager& manager = *CameraManager::Instance();
    CameraController& controller = *manager.MainCameraController();
    SceneObject& player = SceneObject::Create("Player");

    Cameras() { controller.AssignFollowTarget(player); }
    Vec2 Place() const { return controller.Object().Position().XY(); }
    // How far the view strays from the camera within half a second.
    float Swing() {
        float most = 0;
        for (int i = 0; i < 30; i++) {
            scene.Frames(1);
            most = std::max(most, Distance(manager.MainCamera().View().Center(), Place()));
        }
        return most;
    }
};

} // namespace

TEST_F(Cameras, FollowThePlayerSoftlyUnlessSomebodyForbidsIt) {
    level.ListenableGamePart.SetValue(PartOfGame::InDungeon); // where it leans towards nothing
    player.SetPosition({10, 0});
    scene.Run(0.1);
    // The two bounds tell a soft start from a camera that stands still and from one that jumps to
    // its target.
    EXPECT_GT(Place().x, 0.2f);
    EXPECT_LT(Place().x, 5);
    scene.Run(2);
    EXPECT_NEAR(Place().x, 10, 0.01f);

    // Two bans and one lift leave one ban, and a lift by somebody who placed none must not use it
    // up. Only the player's second lift lets the camera go.
    controller.ToggleCamFollowPlayer(false, player);
    controller.ToggleCamFollowPlayer(false, player);
    controller.ToggleCamFollowPlayer(true, player);
    controller.ToggleCamFollowPlayer(true, level); // never forbade it
    player.SetPosition({0, 0});
    scene.Run(1);
    EXPECT_NEAR(Place().x, 10, 0.01f);
    controller.ToggleCamFollowPlayer(true, player);
    scene.Run(2);
    EXPECT_NEAR(Place().x, 0, 0.01f);

    // No ban is left by now, so it is the state of the game that holds the camera at 0.
    level.SetGameState(MainLevelScene::GameTotalState::Generating);
    player.SetPosition({5, 0});
    scene.Run(1);
    EXPECT_NEAR(Place().x, 0, 0.01f);
}

TEST_F(Cameras, GlideToAPlaceAndFollowAgain) {
    // The glide forbids following for as long as it lasts. The two runs end at 0.95 and 1.05
    // seconds, just before and just after its end.
    controller.MoveToAssignedPos({4, 3}, 1);
    scene.Run(0.95);
    EXPECT_FALSE(controller.CanFollowPlayer());
    scene.Run(0.1);
    EXPECT_TRUE(controller.CanFollowPlayer());
    // Following has set in again by now and may already have drawn the camera a little off 3,
    // hence the wide tolerance.
    EXPECT_NEAR(Place().y, 3, 0.2f);
}

TEST(PlayersCamera, ReturnsToHimInHalfASecondAtLeast) {
    PlayedGame game;
    game.ArriveAtHome();
    CameraController& controller = Player::Current()->MyCamera();
    controller.ToggleCamFollowPlayer(false, controller);
    controller.ResetCamPos({4, 0});
    // Asked for 0.2 seconds, the camera must still be on its way after 0.3 and have arrived after
    // 0.6, which only the longer minimum explains.
    controller.ReturnToPlayerPos(0.2f);
    game.Run(0.3);
    EXPECT_GT(controller.Object().Position().x, 0.05f);
    game.Run(0.3);
    EXPECT_NEAR(controller.Object().Position().x, 0, 0.001f);
}

TEST_F(Cameras, LendTheSizeOfTheirView) {
    const float origin = manager.MainCamera().Size();
    manager.ChangeCameraSize(7, level);
    // The level found the original size and the player found 7, so each has a different size to go
    // back to.
    manager.ChangeCameraSize(9, player);
    EXPECT_EQ(manager.UI3dCamera().Size(), 9);
    manager.RestoreCameraSize(level);
    EXPECT_EQ(manager.MainCamera().Size(), origin);
    manager.RestoreCameraSize(player); // in the wrong order: back to what it found
    EXPECT_EQ(manager.MainCamera().Size(), 7);
    // The player's note was used up by the restore before, so this one falls back to the usual
    // size.
    manager.RestoreCameraSize(player);
    EXPECT_EQ(manager.UI3dCamera().Size(), origin);
}

TEST_F(Cameras, SeeMoreOfTheDungeonThanOfTheHall) {
    level.SetGamePart(PartOfGame::InDungeon);
    manager.ChangeCameraSize(9, player);
    // The level has borrowed nothing, so it gets the dungeon's usual size although the player's 9
    // is still in force.
    manager.RestoreCameraSize(level);
    EXPECT_EQ(manager.MainCamera().Size(), 7.5f);
    level.SetGamePart(PartOfGame::AtBornPlace);
    // The player noted 7.5 in the dungeon. The change of place has dropped that note, or the hall
    // would be shown at the dungeon's size.
    manager.RestoreCameraSize(player); // a boss that was left behind
    EXPECT_EQ(manager.MainCamera().Size(), 5.625f);
}

TEST_F(Cameras, KnowWhatIsInView) {
    const Vec2 corner = manager.MainCamera().View().max;
    // A height of 40 along z makes no difference, as only x and y are compared.
    EXPECT_TRUE(manager.IsInMainView(Vec3(corner.x - 0.01f, 0, 40)));
    // A point exactly on the upper bound counts as outside, while an area need only overlap the
    // view.
    EXPECT_FALSE(manager.IsInMainView(Vec3(corner.x, 0)));
    EXPECT_TRUE(manager.IsInMainView(Rect{corner - Vec2{1, 1}, corner + Vec2{1, 1}}));

    manager.DisableMainCameraRrender();
    EXPECT_EQ(manager.MainCamera().LayerMask(), 0u);
    manager.EnableMainCameraRender();
    EXPECT_NE(manager.MainCamera().LayerMask(), 0u);
}

TEST_F(Cameras, ShakeLessFarFromTheBlastAndNeverAgainstTheSettings) {
    const Vec3 both{1, 1};
    controller.DoCameraShake(both, 50, 0.6f, 3);
    const float full = Swing();
    EXPECT_GT(full, 0.1f);
    // The first measurement has outlasted all three swings, so the view must be at rest in the
    // second. The next shake then starts from a still camera.
    EXPECT_EQ(Swing(), 0);

    controller.DoCameraShake(both, 50, 0.6f, 3, Vec3(10, 0));
    EXPECT_LT(Swing(), full / 2);

    controller.DoCameraShake(both, 50, 0.6f, 0);
    controller.DoCameraShake(both, 50, 0.6f, 3, 0.0f);
    ZoDirovu::GameManager::SetIsScreenShake(false);
    controller.DoCameraShake(both, 50, 0.6f, 3);
    // One measurement answers for three requests: a shake of no swings, one with a decay of zero
    // and one made after the setting forbade shaking.
    EXPECT_EQ(Swing(), 0);
}

TEST_F(Cameras, MarkFoesOnTheEdgeOfTheCanvasWhateverTheScreen) {
    SetScreenSize({1280, 720});
    auto& canvas = Rectangle::Of(SceneObject::Create("Canvas"));
    canvas.SetSize({1920, 1080});
    // Marks are in canvas units from its middle, so the edges lie at 960 and 540 whatever the
    // screen's size. The foe at -10, -50 meets the lower edge first: 540 / 50 is 10.8, and -10
    // times that gives -108.
    const std::pair<Vec3, Vec2> foesAndMarks[] = {
        {{0, 20}, {0, 540}},        // straight above
        {{-40, 0}, {-960, 0}},      // to the left
        {{20, 11.25f}, {960, 540}}, // on the diagonal
        {{1, 0}, {960, 540}},       // in view: the last mark stays
        {{-10, -50}, {-108, -540}},
    };
    // The order of the pairs matters, because the foe in view expects the mark of the one before
    // it.
    for (const auto& [foe, mark] : foesAndMarks) {
        const Vec2 found = controller.GetPosFromEnemyToward(canvas, foe);
        EXPECT_NEAR(found.x, mark.x, 0.1f);
        EXPECT_NEAR(found.y, mark.y, 0.1f);
    }
    SetScreenSize({1920, 1080});
}

TEST(PlayersCamera, DrawsACurtainWhenHeDies) {
    PlayedGame scene;
    scene.ArriveAtHome();
    CameraController& controller = Player::Current()->MyCamera();
    const auto& curtain = *controller.Object().Child("Curtain")->Find<SpriteRenderer>();
    EXPECT_FALSE(curtain.Object().Active());
    Player::Current()->Death();
    scene.Run(0.7);
    EXPECT_TRUE(curtain.Object().Active());
    EXPECT_EQ(curtain.Order(), 600);
    EXPECT_NEAR(curtain.Color().a, 0.44f, 0.001f);
    EXPECT_FALSE(controller.CanAnchorMove()) << "until the player stands on a stage again";

    controller.CloseEnviCurtainWithFadeBlack(0.5f);
    // The fade has 0.3 seconds to go when the curtain is opened again. The half second after that
    // covers the moment at which its end would have hidden the curtain.
    scene.Run(0.2);
    controller.OpenEnviCurtainAsPlayerDeath(); // isn't hidden by the end of that fade
    scene.Run(0.5);
    EXPECT_TRUE(curtain.Object().Active());
}

TEST_F(Cameras, RoundToEvenPixels) {
    // Both values fall halfway between two pixels, 2.5 and 7.5, and go to the even neighbour: one
    // down to 2, the other up to 8. Rounding halves upwards would give 3 for the first.
    EXPECT_EQ(CameraController::RoundToNearestPixel(0.015625f), 2 / 160.0f);
    EXPECT_EQ(CameraController::RoundToNearestPixel(0.046875f), 8 / 160.0f);
}
