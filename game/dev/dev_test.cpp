/*
 * Tries out the developer's tools by using them: tapping the panel's buttons, moving its sliders,
 * putting probes into a small scene and watching the decorations run. Each test moves a played
 * game, a range or a headless scene forward in time and then looks at its state or log. The panel
 * has to be unfolded before its controls are used.
 */
#include "dungeon/generator/dungeon_generator.h"
#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/templates.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/slider.h"
#include "game/dev/decorations.h"
#include "game/dev/speed_adjusters.h"
#include "game/range/testing/played_range.h"

#include <gtest/gtest.h>

namespace {

void Unfold(PlayedGame& game) {
    game.Tap(game.On<engine::Button>("TestPanelButton"));
    // Gives the panel time to appear before its controls are looked up.
    game.Frames(2);
}

void Press(PlayedGame& game, const char* button) { game.Tap(game.On<engine::Button>(button)); }

// What a button logs as an error fails the test.
void PressEveryButton(PlayedGame& game) {
    const auto buttons = game.world.FindObject("TestPanel")->Child("Buttons")->Children();
    // A button added or removed must be noticed here. A failure leaves only this helper; the
    // calling test goes on.
    ASSERT_EQ(buttons.size(), 15u);
    for (const engine::SceneObject* button : buttons) {
        game.Tap(*button->Find<engine::Button>());
        game.Run(0.2);
    }
}

TEST(TestPanelTest, EveryButtonMayBePressedInTheHallAndInARun) {
    PlayedGame game;
    game.ArriveAtHome();
    // The panel is put in by hand here, while the range tests below find its button already there.
    engine::Instantiate(engine::Catalogue::Get().LoadTemplate("Dev/TestPanel/Whole"),
                        game.world.FindObject("Interface"));
    Unfold(game);
    const int emblems = game.Emblems();
    PressEveryButton(game);
    // One round of all the buttons brings ten emblems, and in the hall it leaves no enemy behind.
    EXPECT_EQ(game.Emblems(), emblems + 10);
    EXPECT_FALSE(game.world.FindFirst<Enemy>());

    MainLevelScene::Instance()->LaunchRocketToStartLevel();
    game.Run(9);
    PressEveryButton(game);
    const DungeonRoom* last = QzDungeonGenerator::Instance()->FinalRoom();
    // The presses themselves have brought the player to the final room.
    EXPECT_EQ(Player::Current()->RelativeDungRoom(), last);
    EXPECT_EQ(last->CurRoomAliveEnemyList.Count(), 1) << "the summoned one";

    ObeyOrders("level Desert 1");
    game.Run(5);
    PressEveryButton(game);
    EXPECT_EQ(Player::Current()->RelativeDungRoom()->RoomClass, DungeonRoom::ClassOfRoom::BossRoom);
    // Lets what the last presses set going still happen within the test.
    game.Run(3);
}

TEST(TestPanelTest, SummonsEveryEnemyOfItsListAndStopsThem) {
    PlayedRange range;
    range.Run(1);
    range.Order("invincible; targets off");
    Unfold(range);
    auto& list = range.On<engine::Dropdown>("Enemies");
    for (int option = 0; option < int(list.Options().size()); option++) {
        SCOPED_TRACE(list.Options()[size_t(option)]);
        list.SetValue(option);
        Press(range, "SummonEnemy");
        ASSERT_FALSE(range.Room().CurRoomAliveEnemyList.IsEmpty());
        Enemy& summoned = *range.Room().CurRoomAliveEnemyList.begin();
        // The enemy must be acting first, or finding it stopped after the first press would prove
        // nothing.
        ASSERT_TRUE(range.RunUntil([&] { return summoned.IfExeBTMainPart(); }, 5));
        // The first press stops it and the second lets it go on, so the switch is back where it
        // was for the next option.
        for (const bool acts : {false, true}) {
            Press(range, "ToggleAllEnemyBehav");
            EXPECT_EQ(summoned.IfExeBTMainPart(), acts);
        }
        // Empties the room, since the next round takes the first enemy of the list for its own.
        for (Enemy& enemy : range.Room().CurRoomAliveEnemyList) enemy.DespawnByTransportEffect();
    }
}

TEST(TestPanelTest, SlidersReplaceTheirBuffsAndLeaveNoneBehind) {
    PlayedRange range;
    range.Run(1);
    // Three enemies for three cases: one from before the panel is unfolded, one called up after
    // it, and one that is sent away before the sliders move.
    Enemy& early = *range.Room().CallUp(1102, {8, 0});
    EXPECT_FALSE(SpdAdjuster::Adjuster) << "a folded panel touches nobody";
    Unfold(range);
    Enemy& gone = *range.Room().CallUp(1102, {8, 2});
    Enemy& late = *range.Room().CallUp(1102, {8, -2});
    gone.DespawnByTransportEffect();

    const float pace = early.CurMoveSpeed;
    // The second value must replace the first: 1 + 0.5 gives 1.5. If the bonuses added up, it
    // would be 2.5.
    for (const float bonus : {1.0f, 0.5f})
        for (auto* slider : range.world.FindObject("TestPanel")->FindAllBelow<engine::Slider>())
            slider->SetValue(bonus);
    range.Run(1);
    EXPECT_FLOAT_EQ(early.CurMoveSpeed, 1.5f * pace);
    // The pace of the early enemy serves for both, as they were called up with the same number.
    EXPECT_FLOAT_EQ(late.CurMoveSpeed, 1.5f * pace);
    EXPECT_FLOAT_EQ(range.Mecha().GlobalAttackSpeedRate, 1.5f);

    MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
    range.Run(2.5);
    EXPECT_FALSE(range.world.FindObject("TestPanelButton"));
    // Leaving the dungeon must take the bonus off the mecha again.
    EXPECT_FLOAT_EQ(range.Mecha().GlobalAttackSpeedRate, 1);
}

TEST(ProbesTest, ConditionHoldsUpToExactlyItsLimitAndTheRayNamesWhatLiesBehind) {
    engine::HeadlessScene scene;
    LoadGameContent();
    const auto folder = engine::DataFolder() / "Probes";
    std::filesystem::create_directories(folder);
    // Names no LimitDis, so the default of 3 holds.
    engine::WriteFile(folder / "Near.tree.json",
                      R"({"root": {"is": "BtCdtTest01", "TargetTrans": "Back"}})");
    // The ray meets Front at 1.75 and starts again at 1.751 with length 2, so it reaches 3.751.
    // Back begins at 2.75 when it stands at 3, and is named; at 4.1 it begins at 3.85, out of
    // reach.
    engine::WriteFile(folder / "Bench.template.json", R"({"children": {
        "Probe": {"components": {"BehaviourTree": {"m_tree": "Near"}, "TestRay": {"layer": 1}}},
        "Front": {"position": [2, 0], "components": {"BoxCollider": {"m_size": [0.5, 1, 1]}}},
        "Back": {"position": [3, 0], "components": {"BoxCollider": {"m_size": [0.5, 1, 1]}}}}})");
    ASSERT_EQ(engine::Catalogue::Get().AddFolder(folder), 0);
    const auto& bench = engine::Instantiate(engine::Catalogue::Get().LoadTemplate("Bench"));

    const auto logWithBackAt = [&](float x) {
        bench.Child("Back")->SetPosition({x, 0});
        // Cleared after the move, so only the next three frames count. The set folds their
        // repeated lines into one.
        engine::Log::Clear();
        scene.Frames(3);
        std::set<std::string> lines;
        for (const auto& entry : engine::Log::Recent()) lines.insert(entry.text);
        return lines;
    };
    // A distance of exactly 3 still passes.
    EXPECT_EQ(logWithBackAt(3), (std::set<std::string>{"Back", "Cdt passed..."}));
    EXPECT_EQ(logWithBackAt(4.1f), std::set<std::string>{"Cdt failed..."});
}

TEST(DecorationsTest, EachActPlaysToItsEndAndTheShowBeginsAnew) {
    engine::HeadlessScene scene;
    LoadGameContent();
    scene.world.SetScenes({DecorationsScene()});
    scene.world.LoadScene(0);
    const auto stateOf = [&](const char* path) {
        return scene.world.FindObject("Decorations")
            ->Child(path)
            ->Find<engine::Animator>()
            ->State()
            .name;
    };
    const auto isLastBinThere = [&] {
        return scene.world.FindObject("Bin 3")->Find<engine::SpriteRenderer>()->Enabled();
    };

    scene.Run(16);
    EXPECT_FALSE(isLastBinThere());
    EXPECT_EQ(stateOf("Carrier/Mecha/Engine"), "Stuck");
    EXPECT_EQ(stateOf("Breakfast/Mite"), "Gone");
    // Makes 20 seconds in all, one into the second show, so the bin is back.
    scene.Run(4);
    EXPECT_TRUE(isLastBinThere());

    // Looked up only now, because the scene has been loaded anew and the first show's objects went
    // with it.
    const engine::SceneObject& pot = *scene.world.FindObject("Pot");
    const engine::Vec3 hand = pot.Position();
    scene.Run(0.6);
    scene.world.Get<engine::Input>().PressFinger(0, {});
    // Holds the finger for several frames, so that a step of the bottle's routine sees it.
    scene.Frames(3);
    scene.world.Get<engine::Input>().LiftFinger(0);
    const engine::Vec3 caught = pot.Position();
    scene.Run(2);
    // Well above where it began, so it was stopped in flight; two seconds later it must not have
    // moved.
    EXPECT_GT(caught.y, hand.y + 1);
    EXPECT_EQ(pot.Position(), caught);
}

} // namespace
