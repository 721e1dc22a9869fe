/*
 * Sends the player through machines and portals made from their templates and checks where he is
 * at chosen moments. Each fixture links a near and a far end, and CountingRoom notes whether the
 * trip really ended in a room. The times given to Run follow the waits in the routines, so a
 * changed wait there needs a changed time here.
 */
#include "game/flow/currency/currency_manager.h"
#include "game/flow/loot/loot_manager.h"
#include "world/testing/usable_test.h"
#include "world/transport/carrying.h"
#include "world/transport/transport_machine.h"
#include "world/transport/under_room_portal.h"

#include <gtest/gtest.h>

namespace {

using engine::Vec3;
using State = TransportMachine::StateOfTP;

struct CountingRoom : DungeonRoom {
    int entries = 0;
    // Counts in place of the room's own entering, so nothing else that a room begins can disturb
    // the trip.
    void OnPlayerEnterRoom() override { entries++; }
};

struct Machines : UsableTest {
    CountingRoom& there = Add<CountingRoom>();
    TransportMachine& near = Put<TransportMachine>("TransportMachine", {-4, 0});
    TransportMachine& far = Put<TransportMachine>("TransportMachine", {8, 2});

    Machines() {
        far.SetRelativeDungRoom(&there);
        // The far machine keeps the default type, so it can be used for a way back once it has
        // Arrived.
        near.TPMachineType = TransportMachine::TypeOfTPMachine::FixedTarget;
        near.FixedTargetTPM = &far;
    }
    void OpenBoth() {
        near.ActiveTPMachine();
        far.ActiveTPMachine();
        Run(0.5);
    }
};

TEST_F(Machines, AFixedOneLeadsThereAndTheOtherBack) {
    Go({-4.5f, 0});
    mecha.InteractAction();
    EXPECT_FALSE(Carrying::IsUnderWay()) << "it is closed";

    OpenBoth();
    ASSERT_EQ(far.TPState(), State::Idle);
    mecha.InteractAction();
    // The second press falls into the trip and must start no other. The trip waits three times 0.5
    // seconds, and 0.2 + 1.4 = 1.6 seconds covers that.
    Run(0.2);
    mecha.InteractAction();
    Run(1.4);
    EXPECT_EQ(mecha.Position(), Vec3(8, 2));
    EXPECT_EQ(there.entries, 1);
    EXPECT_EQ(far.TPState(), State::Arrived);
    EXPECT_TRUE(NothingIsBanned());

    // Records a point other than the one the trip began at, so the check below shows that the
    // recorded one is used.
    far.RecordLastPosAndRoom({-2, -3}, &Room());
    ASSERT_TRUE(ShowsButton());
    Tap(button);
    Run(1.6);
    EXPECT_EQ(mecha.Position(), Vec3(-2, -3));
    EXPECT_EQ(far.TPState(), State::Idle);
    EXPECT_TRUE(NothingIsBanned() && far.CanInteract());
}

TEST_F(Machines, ATripThatIsCutOffLeavesNoBanAndAClosedMachine) {
    OpenBoth();
    Go({-4, 0});
    mecha.InteractAction();
    // Within the first half second, when the player has vanished and the routine is still waiting.
    Run(0.3);
    EXPECT_FALSE(mecha.IsFreeToAct());

    engine::Despawn(near.Object());
    EXPECT_TRUE(NothingIsBanned());
    EXPECT_FALSE(Carrying::IsUnderWay());
    // The pool returns the same object, so the state checked next is what OnDespawned left behind.
    ASSERT_EQ(&Put<TransportMachine>("TransportMachine", {}), &near);
    EXPECT_EQ(near.TPState(), State::Closed);
    near.ActiveTPMachine();
    Run(0.5);
    EXPECT_EQ(near.TPState(), State::Idle);
}

TEST_F(Machines, WhoDiesOnTheWayStaysWhereHeFell) {
    OpenBoth();
    MainLevelScene::Instance()->StartTranspotToTPM(far);
    // He dies before the view moves on; the rest of the time is enough for the trip to have ended
    // otherwise.
    Run(0.3);
    mecha.Death();
    Run(1.2);
    EXPECT_EQ(mecha.Position(), Vec3());
    EXPECT_EQ(there.entries, 0);
    EXPECT_FALSE(Carrying::IsUnderWay());
}

struct Portals : UsableTest {
    CountingRoom &above = Add<CountingRoom>(), &below = Add<CountingRoom>();
    URPortal_Up& manhole = Put<URPortal_Up>("UnderRoomPortal", {-4, 0});
    URPortal_Down& ladder = Put<URPortal_Down>("UpRoomPortal", {8, 2});

    Portals() {
        // The order matters: AssignRelativeRoom reads the room's class, and
        // BuildLinkWithRelativeRoom reads the other room's URPortal, so both are set first.
        below.RoomClass = DungeonRoom::ClassOfRoom::UnderRoom;
        above.URPortal = &manhole;
        below.URPortal = &ladder;
        manhole.AssignRelativeRoom(&above);
        ladder.AssignRelativeRoom(&below);
        manhole.BuildLinkWithRelativeRoom(below);
        ladder.BuildLinkWithRelativeRoom(above);
    }
};

TEST_F(Portals, LeadDownAndUpWhileTheyAreOpen) {
    EXPECT_FALSE(manhole.Object().Active());
    manhole.OpenThePortal();
    Go({-4, 0});
    Tap(button);
    // The player is put down after two waits of 0.5 seconds. At 0.9 he still stands at the
    // manhole, at 1.1 he is at the ladder, and by 1.3 the last 0.2 have passed and the room is
    // entered.
    Run(0.9);
    EXPECT_EQ(mecha.Position(), Vec3(-4, 0));
    Run(0.2);
    EXPECT_EQ(mecha.Position(), ladder.ArriveTrans->Position());
    EXPECT_EQ(below.entries, 0);
    Run(0.2);
    EXPECT_EQ(below.entries, 1);
    EXPECT_TRUE(NothingIsBanned());

    ladder.ClosePortal();
    Run(1);
    mecha.InteractAction();
    EXPECT_FALSE(Carrying::IsUnderWay());
    Go({4, -3});
    Go(ladder.ArriveTrans->Position());
    EXPECT_FALSE(ShowsButton());
    // He already stands at the ladder, so opening it has to offer the button without a new step
    // into its area.
    ladder.OpenThePortal();
    Run(0.1);
    ASSERT_TRUE(ShowsButton());
    Tap(button);
    Run(1.3);
    EXPECT_EQ(above.entries, 1);
}

TEST_F(Portals, OneThatThePlayerHasLeftDoesNotComeBackToHisHand) {
    manhole.OpenThePortal();
    LootManager::LootMngIns().CreateGearLootBox(Room(), {-2, 0});
    Run(1);
    for (float x : {-5.f, -3.f, -1.f}) Go({x, 0}); // over the manhole, to the box beside it
    mecha.InteractAction();
    Run(1);
    ASSERT_TRUE(Kelvane::Window::Current());
    Kelvane::Window::Current()->Leave();

    Go({4, -3});
    mecha.InteractAction();
    EXPECT_FALSE(Carrying::IsUnderWay());
}

TEST_F(Portals, OneThatWantsToSeeMoneyTakesNone) {
    manhole.UsingCondition = URPortal_Up::ConditionForUsing::Currency;
    manhole.CostCurrencyNum = 30;
    manhole.OpenThePortal();
    Go({-4, 0});
    // With 29 the portal refuses and nobody has entered; with 30 it lets him through once. The
    // expected count is therefore money - 29, which gives 0 and then 1.
    for (int money : {29, 30}) {
        CurrencyManager::SetCurrency(ZoDirovu::CurrencyType::SecrectData, money);
        mecha.InteractAction();
        Run(1.3);
        EXPECT_EQ(below.entries, money - 29);
    }
    EXPECT_EQ(SecretData(), 30);

    engine::Despawn(manhole.Object());
    EXPECT_FALSE(manhole.LinkedPortal() || manhole.IfSetInUse || manhole.IsOpened());
}

} // namespace
