/*
 * Plays the map through a running sub-level: rooms are visited, the widget is tapped, and the
 * states of the cells, the time scale and the player's place are checked. The fixture names four
 * rooms, and the tests count on them forming a row in which each adjoins the next. Input is
 * simulated, so the tests must let frames or seconds pass before its effects can be seen.
 */
#include "engine/ui/image.h"
#include "game/flow/loot/loot_manager.h"
#include "ui/map/little_map_manager.h"
#include "ui/map/little_map_room.h"
#include "ui/map/mini_map_widget.h"
#include "world/testing/sub_level_test.h"
#include "world/transport/transport_machine.h"
#include "world/transport/under_room_portal.h"

#include <gtest/gtest.h>

namespace {

using Look = LittleMapRoom::StateOfRoom;
using Icon = LittleMapManager::RoomIconType;
using Change = LittleMapManager::ActionType;

struct Map : SubLevelTest {
    DungeonRoom& origin = *Generator().InitialRoom();
    DungeonRoom& first = *Generator().NormalRooms().at(0);
    DungeonRoom& second = *Generator().NormalRooms().at(1);
    DungeonRoom& last = *Generator().FinalRoom();
    MiniMapWidget& widget = Kelvane::Widget::Get<MiniMapWidget>();

    // Only for rooms on the grid; one without a cell would make this dereference null.
    static LittleMapRoom& Cell(const DungeonRoom& room) { return *LittleMapManager::CellOf(&room); }
    static bool IsOpen() {
        return Kelvane::Window::Current() == &Kelvane::Window::Get<LittleMapManager>();
    }
    std::vector<Look> Looks() const {
        return {Cell(origin).RoomState(), Cell(first).RoomState(), Cell(second).RoomState(),
                Cell(last).RoomState()};
    }
    // Compares the room behind each side with the one sought. The two must adjoin, otherwise the
    // search ends without a side to return.
    static DirOfDoor Side(const DungeonRoom& from, const DungeonRoom& to) {
        return *std::ranges::find(k_allSides, &to,
                                  [&](DirOfDoor side) { return from.LinkedRoom(side); });
    }
    // Does not check that the map opened, since the test of the bans expects it to stay shut.
    void Open() {
        Tap(widget);
        Run(0.2);
    }
};

TEST_F(Map, ShowsWhereThePlayerWasAndWhatLiesNextToIt) {
    using enum Look;
    EXPECT_EQ(Looks(), (std::vector{PlayerInside, UnExplored, HideAll, HideAll}));
    Visit(first);
    EXPECT_EQ(Looks(), (std::vector{Normal, PlayerInside, UnExplored, HideAll}));
    // The second room has not been entered, so it shows just its half of the corridor to the
    // first.
    for (DirOfDoor side : k_allSides)
        EXPECT_EQ(Cell(second).ShowsLink(side), side == Side(second, first));

    // A multiset keeps duplicates, so one square too many of either kind fails the test as well.
    std::multiset<std::string> squares;
    for (const engine::Image* image : widget.Object().FindAllBelow<engine::Image>())
        if (image->Object().Active() && image->Object().Name().starts_with("Room"))
            squares.insert(image->Picture()->Key());
    EXPECT_EQ(squares,
              (std::multiset<std::string>{"UiMap/hud_small_room", "UiMap/hud_small_unknown"}));
}

TEST_F(Map, TheFloorPlanShowsAllOfItForAsLongAsItIsInstalled) {
    using enum Look;
    ObeyOrders("give 241109");
    Visit(first);
    EXPECT_EQ(Looks(), (std::vector{Normal, PlayerInside, UnExplored, UnExplored}));
    EXPECT_TRUE(Cell(last).SpawnedTypeIcon->ActiveSelf());
    ObeyOrders("take 241109");
    // The second room stays because it borders the visited first one. The last borders no explored
    // room and is hidden again.
    EXPECT_EQ(Looks(), (std::vector{Normal, PlayerInside, UnExplored, HideAll}));
}

TEST_F(Map, OneIconStandsForAllBoxesOfARoomAndOfItsUnderRoom) {
    // Has no cell of its own. Its boxes reach the first room's cell through the portal linked
    // below.
    auto& below = Add<DungeonRoom>();
    auto& ladder = *engine::Instantiate(engine::Catalogue::Get().LoadTemplate("World/UpRoomPortal"))
                        .Find<UnderRoomPortal>();
    below.RoomClass = DungeonRoom::ClassOfRoom::UnderRoom;
    below.URPortal = &ladder;
    ladder.BuildLinkWithRelativeRoom(first);

    LootManager::LootMngIns().CreateCurrencyLootBox(first, {});
    LootManager::LootMngIns().CreateGearLootBox(below, {});
    // Two boxes less one leaves one, so the icon must still be there.
    LittleMapManager::ChangeMapIcon(first, Icon::LootBox, Change::Remove);
    EXPECT_TRUE(Cell(first).SpawnedLootBoxIcon);
    // One removal more than there are boxes: the count goes from 1 to 0 and must not drop below
    // it.
    for (int i = 0; i < 2; i++)
        LittleMapManager::ChangeMapIcon(below, Icon::LootBox, Change::Remove);
    EXPECT_FALSE(Cell(first).SpawnedLootBoxIcon);
    EXPECT_EQ(first.LootBoxNum, 0);
}

TEST_F(Map, ATapOnAMachineSendsThePlayerThereAndTheGameGoesOn) {
    Visit(first);
    Visit(second);
    Open();
    ASSERT_TRUE(IsOpen());
    EXPECT_EQ(engine::TimeScale(), 0);
    // The origin has no machine, so the tap is ignored and the map remains open.
    Tap(Cell(origin));
    EXPECT_TRUE(IsOpen()) << "it has none";

    Tap(Cell(first));
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(engine::TimeScale(), 1);
    // The player is still in the second room 0.9 seconds after the tap and in the first after
    // 1.05, so the move falls in between. Control returns within another quarter of a second.
    Run(0.9);
    EXPECT_EQ(&Room(), &second);
    Run(0.15);
    EXPECT_EQ(&Room(), &first);
    EXPECT_EQ(Mecha().Position(), first.MyTPM->TransportTrans->Position());
    Run(0.25);
    EXPECT_TRUE(Mecha().IsFreeToAct() && LittleMapManager::CanShowLMap());
}

TEST_F(Map, ABannedOneStaysShutAndAnOpenOneClosesUnderAnyBan) {
    LittleMapManager::ToggleLMapShowPermission(false, first.Object());
    Open();
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(engine::TimeScale(), 1);

    LittleMapManager::ToggleLMapShowPermission(true, first.Object());
    Open();
    ASSERT_TRUE(IsOpen());
    // This ban arrives while the map is open. It must neither block the close button nor keep the
    // player from acting afterwards.
    LittleMapManager::ToggleLMapShowPermission(false, second.Object());
    Tap(On<engine::Button>("CloseBtn"));
    EXPECT_FALSE(IsOpen());
    EXPECT_TRUE(Mecha().IsFreeToAct());
}

TEST_F(Map, TheWheelZoomsItWithinLimitsAndItOpensAsItFirstDid) {
    Open();
    const engine::SceneObject& map = On<engine::Rectangle>("LittleMapGroup").Object();
    // The limits are those of the window as loaded, not the defaults in the class. At 0.05 a
    // frame, 60 frames cover 3.0, more than the way from 4 up to 5 or from there down to 2.8. The
    // tolerance allows for the one step by which a limit may be passed.
    for (auto [wheel, limit] : {std::pair{1.f, 5.f}, {-1.f, 2.8f}}) {
        input.SetAxis("Mouse ScrollWheel", wheel);
        Frames(60);
        EXPECT_NEAR(map.LocalScale().x, limit, 0.051);
    }
    // With the wheel still turned, the reopened map would zoom on and miss its opening scale.
    input.SetAxis("Mouse ScrollWheel", 0);
    LittleMapManager::ToggleMap(false);
    Open();
    EXPECT_EQ(map.LocalScale().x, 4);
}

TEST_F(Map, ADragThatBeginsOnAMachineSendsNobodyThere) {
    Visit(first);
    Open();
    Hold(0, Cell(first));
    Slide(0, CenterOf(Cell(first)) + engine::Vec2(100, 0));
    Lift(0);
    // A transfer would have closed the map, so its being open shows that the drag did not count as
    // a tap.
    EXPECT_TRUE(IsOpen());
}

TEST_F(Map, FollowsTheFingerUpToItsBorderAndComesBackAtOnce) {
    Open();
    const auto& map = On<engine::Rectangle>("LittleMapGroup");
    const float before = map.AnchoredPosition().x;
    input.PressFinger(0, {1100, 300});
    Frames(1);
    Slide(0, {1000, 300});
    // The full 100 are expected although this is the first movement, because the drag counts from
    // where the finger was pressed.
    EXPECT_NEAR(map.AnchoredPosition().x, before - 100, 0.5);
    // Several steps are needed: one may overshoot the border, and only a further push outwards
    // sets the map to exactly -660.
    for (float x : {600.f, 200.f, 100.f}) Slide(0, {x, 300});
    EXPECT_NEAR(map.AnchoredPosition().x, -660, 0.5);
    // Moving 50 back shifts the map by 50 at once; the distance the finger went beyond the border
    // need not be made up first.
    Slide(0, {150, 300});
    EXPECT_NEAR(map.AnchoredPosition().x, -610, 0.5);
}

} // namespace
