/*
 * Plays the mecha through the use of interactive objects and loot boxes and checks what is used,
 * shown, paid and banned. Interactive builds plain counters from a template, while Boxes mostly
 * gets its boxes from LootManager, so they go through spawn, appearance, opening and recycling.
 * The tests move the mecha, press by the button or by InteractAction, and let time run; the waits
 * are measured against the 0.5 s cooldown and the boxes' appearance.
 */
#include "game/flow/currency/currency_manager.h"
#include "game/flow/loot/loot_manager.h"
#include "ui/screens/dropped_equipment_window.h"
#include "world/interactive/loot_boxes.h"
#include "world/interactive/pick_ups.h"
#include "world/testing/usable_test.h"

#include "engine/collision/collider.h"

#include <gtest/gtest.h>

namespace {

using ZoDirovu::CurrencyType;

struct Counter : InteractiveObj {
    int uses = 0;
    void ActualInteractFunc() override { uses++; }
};

struct Interactive : UsableTest {
    // With the trigger and the look of a repair package.
    template <class T = Counter> T& AddAt(engine::Vec3 place) {
        const auto& source = engine::Catalogue::Get().LoadTemplate("World/Usable");
        engine::SceneObject& object = engine::Instantiate(source);
        object.SetPosition(place);
        T& thing = object.Add<T>();
        thing.InteractAreaSprite = object.Child("Sprite");
        thing.MainTrigger = object.Find<engine::Collider>();
        // Init looks for the outline renderer in InteractAreaSprite, so it must run after that is
        // set; an earlier Init finds no sprite and returns.
        thing.Init();
        return thing;
    }
};

TEST_F(Interactive, IsUsedByTheFeetOnceInHalfARealSecondUnlessItIsBanned) {
    Counter& thing = AddAt({0, 2.4f});
    Run(0.1);
    EXPECT_FALSE(ShowsButton()) << "only the body reaches it";

    Go({0, 2});
    ASSERT_TRUE(ShowsButton());
    Tap(button);
    // Falls within the 0.5 s cooldown of the tap, so the count stays at 1.
    mecha.InteractAction();
    EXPECT_EQ(thing.uses, 1);
    // With game time stopped, 0.6 s still outlasts the cooldown, which shows that it runs on real
    // time.
    MainLevelScene::ChangeTimeScale(0);
    Run(0.6);
    mecha.InteractAction();
    EXPECT_EQ(thing.uses, 2);
    MainLevelScene::ChangeTimeScale(1);

    Go({6, 0});
    // Two bans and one lift leave one ban, so the object stays unusable until the lift further
    // down.
    for (bool allow : {false, false, true}) thing.ToggleInteractPermit(allow, Room().Object());
    Go({0, 2});
    Run(0.6);
    mecha.InteractAction();
    EXPECT_FALSE(ShowsButton());
    EXPECT_EQ(thing.uses, 2);

    thing.ToggleInteractPermit(true, Room().Object());
    mecha.InteractAction();
    EXPECT_EQ(thing.uses, 3);
}

TEST_F(Interactive, APassiveOneActsAtEachEntryAfterItsCooldown) {
    Counter& plate = AddAt({5, 0});
    plate.TriggerActType = InteractiveObj::TypeOfTriggerAct::PassiveTrigger;
    // Two entries, but the second comes within the cooldown of the first and is not used.
    for (float x : {5.f, 0.f, 5.f, 0.f}) Go({x, 0});
    EXPECT_EQ(plate.uses, 1);
    Run(0.3);
    Go({5, 0});
    EXPECT_EQ(plate.uses, 2);
    EXPECT_FALSE(mecha.CurInteractObj());
}

TEST_F(Interactive, TwoThatOverlapTakeTurnsAndTheOneThatStaysKeepsTheButton) {
    Counter &first = AddAt({4, 0}), &second = AddAt({6, 0});
    Go({3, 0});
    Go({5, 0});
    Tap(button);
    Run(0.1);
    Tap(button); // a double tap means only one of them
    Run(0.4);
    EXPECT_EQ(first.uses + second.uses, 1);
    // The third tap goes to the other object, which makes one use each.
    Tap(button);
    Run(0.1);
    EXPECT_EQ(std::pair(first.uses, second.uses), std::pair(1, 1));

    ASSERT_EQ(mecha.CurInteractObj(), &second);
    // Switching the current one off brings back the one remembered before it, with its button.
    second.Object().SetActive(false);
    Run(0.1);
    EXPECT_EQ(mecha.CurInteractObj(), &first);
    EXPECT_TRUE(ShowsButton());
}

TEST_F(Interactive, APackageHealsOnceHoweverOftenTheKeyIsPressed) {
    ASSERT_EQ(mecha.MaxStructValue, 140);
    mecha.AdjustCurStructV(10);
    // Each package adds 35, a quarter of the maximum of 140: 45 + 35 = 80. The presses are 0.6 s
    // apart, so the cooldown is not what stops a second heal.
    for (int expected : {45, 80}) { // the second is the next life of the first
        Put<RepairPackage>("RepairPackage", mecha.Position());
        Run(0.1);
        for (int presses = 0; presses < 3; presses++) {
            mecha.InteractAction();
            Run(0.6);
        }
        EXPECT_EQ(mecha.StructValue(), expected);
        EXPECT_FALSE(ShowsButton() || mecha.CurInteractObj());
    }
}

struct Boxes : Interactive {
    LootManager& loot = LootManager::LootMngIns();

    static int Money(CurrencyType type = CurrencyType::SecrectData) {
        return CurrencyManager::GetCurrencyNum(type);
    }
    static bool IsThere(const RoomLootBox& box) { return IsSpawned(box.Object()); }
    // Refills the player first, so the result depends only on whether a hit of 5 changes the sum
    // of structure and shield.
    bool IsProtected() {
        mecha.RecoverToBestState(true);
        const int before = mecha.StructValue() + mecha.ShieldValue();
        mecha.GetHittedJudgement({}, {.damage = 5});
        return mecha.StructValue() + mecha.ShieldValue() == before;
    }
};

TEST_F(Boxes, MoneyFallsAtThePlayersFeetAndPaysOnceInEachLife) {
    for (int expected : {7, 14}) {
        auto& box = loot.CreateCurrencyLootBox(Room(), {}, {7, CurrencyType::SecrectData});
        int told = 0;
        box.OnActInterFunEvent.Connect([&] { told++; });
        Run(0.3);
        EXPECT_FALSE(ShowsButton());
        Run(3.5); // past the time at which it would appear in any case
        ASSERT_TRUE(ShowsButton());

        Tap(button);
        EXPECT_TRUE(NothingIsBanned());
        // The tap itself pays nothing: in the first round the sum is still 7 - 7 = 0 and becomes 7
        // only after OnBoxOpened.
        EXPECT_EQ(Money(), expected - 7);
        Run(0.6);
        mecha.InteractAction();
        Run(1);
        EXPECT_EQ(Money(), expected);
        EXPECT_EQ(told, 1);
        EXPECT_FALSE(IsThere(box));
    }
}

TEST_F(Boxes, EquipmentProtectsThePlayerUntilItsWindowOpens) {
    RoomLootBox& box = loot.CreateGearLootBox(Room(), {});
    const uint32_t id = std::get<EquipmentLootData>(box.LootData()).GearId;
    Run(1);
    Tap(button);
    EXPECT_FALSE(mecha.IsFreeToAct() || LittleMapManager::CanShowLMap());
    EXPECT_TRUE(IsProtected());

    Run(0.8);
    auto& window = Kelvane::Window::Get<PickDroppedEquipmentWindow>();
    ASSERT_EQ(Kelvane::Window::Current(), &window);
    EXPECT_EQ(window.GearId(), id);
    window.Leave();
    Run(1);
    EXPECT_TRUE(NothingIsBanned());
    EXPECT_FALSE(IsProtected() || IsThere(box));
}

TEST_F(Boxes, OneThatGoesWhileItOpensLetsGoOfThePlayerAndOfItsLock) {
    RoomLootBox& box = loot.CreateGearLootBox(Room(), {});
    // OnAppearEnd then leaves the ban from OnSpawned in place, so the first press has no effect
    // until RecoverInteractPermit clears it.
    box.CanInteractAfterAppear = false;
    box.SpawnMyLockEffect();
    Run(1.5);
    mecha.InteractAction();
    EXPECT_TRUE(mecha.IsFreeToAct());
    ASSERT_FALSE(MainLevelScene::EffectPool().Spawned().empty());

    box.RecoverInteractPermit();
    mecha.InteractAction();
    EXPECT_FALSE(mecha.IsFreeToAct());
    // Recycles the box while it still holds the player, so OnDespawned has to release both player
    // and lock.
    loot.RecycleAllLootBox();
    EXPECT_TRUE(NothingIsBanned());
    EXPECT_FALSE(IsProtected());
    EXPECT_TRUE(MainLevelScene::EffectPool().Spawned().empty());
}

TEST_F(Boxes, ARandomOnePaysAtTheTouch) {
    RandomLootBox& box = LootManager::CreateRandomLootBox(Room(), {4, 0});
    box.InitBox(CurrencyType::DizedevEmblem, 12);
    const int before = Money(CurrencyType::DizedevEmblem);
    Run(1);
    Go({4, 0});
    Tap(button);
    EXPECT_EQ(Money(CurrencyType::DizedevEmblem), before + 12);
    EXPECT_TRUE(NothingIsBanned());
    Run(1.5);
    EXPECT_FALSE(IsThere(box));
}

TEST_F(Boxes, OneOfPassivesOpensOnlyWithSomeAndFreesThePlayer) {
    auto& box = AddAt<PAbLootBox>({});
    Run(0.1);
    mecha.InteractAction();
    EXPECT_TRUE(mecha.IsFreeToAct());

    box.PAbIDList = {3, 4};
    mecha.InteractAction();
    EXPECT_FALSE(mecha.IsFreeToAct());
    // Called directly here; it is this step that frees the player, through CallBackTheBox.
    box.OnBoxOpened();
    EXPECT_TRUE(NothingIsBanned());
}

} // namespace
