/*
 * Plays deals with the people of under-rooms and safe rooms by way of taps, and then checks money,
 * wares, bans and records. Visit builds a sub-level from chosen rooms, climbs down and sets the
 * money; Talk addresses the host, plays the conversation with a list of options and returns the
 * last line heard. Within a test the mecha keeps its shield bonus, abilities and inventory from
 * one Visit to the next, and several expected numbers build on that. Leave ends the run, and such
 * bonuses with it.
 */
#include "abilities/passives/variants.h"
#include "actors/player/ability_component.h"
#include "data/tables/equipment_data.h"
#include "dungeon/testing/played_run.h"
#include "dungeon/under_rooms/under_room.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/testing/authored.h"
#include "equipment/basic_armor.h"
#include "equipment/progression/enhancement_choice_window.h"
#include "game/flow/level/round_recorder.h"
#include "game/flow/loot/loot_manager.h"
#include "game/stage/camera_controller.h"
#include "npc/dialogue/testing/played_talk.h"
#include "npc/dungeon/merchant.h"
#include "npc/dungeon/safe_room_npcs.h"
#include "npc/dungeon/traders.h"
#include "ui/controls/action_buttons.h"
#include "ui/manager/pause_window.h"
#include "ui/screens/acquired_ability_windows.h"
#include "world/interactive/loot_boxes.h"

#include <gtest/gtest.h>

namespace {

using Kelvane::Window;
using ZoDirovu::EquipmentType;

// The Hauler, with 60 shield and 140 structure, among the people of a real sub-level.
struct Deals : testing::Test, PlayedRun {
    using PlayedRun::Run;

    // Indices into the options on offer. Talk uses up its list in order, so {k_question, k_no}
    // asks first and then declines.
    static constexpr int k_no = 0, k_question = 1, k_yes = 2;
    // The engineer's options are ordered differently: index 0, a no elsewhere, accepts his offer.
    static constexpr int k_takeForFree = 0, k_leaveIt = 2;

    static int MaxShield() { return Mecha().ArmorMode()->CurMaxShieldV(); }
    static size_t Abilities() {
        return Mecha()
            .AbilityComponent()
            .GetInstalledIds(ZoDirovu::AbilityObtainWay::Acquire)
            .size();
    }
    // Looked up at each call, because the current room changes with every Visit and ClimbDown.
    static BasicNPC& Host() { return *Room().Object().FindBelow<BasicNPC>(); }
    static bool CanBeAddressed() { // as the player sees it
        return VirtualButton::Get<InteractiveButton>().Object().Active() &&
               Mecha().CurInteractObj() == &Host();
    }
    static bool IsRoomMarked() { return Room().As<UnderRoom>()->IconChanged(); }

    // So many of that room lie below a new sub-level, and the player stands in the first.
    void Visit(const std::string& room, int data = 0, int count = 1) {
        DungeonConfigRecord row = Row(DungeonLevel::Cyberspace, 1);
        row.battleUnderRoomNumber = 0;
        row.eventUnderRoomNumber = count;
        row.eventUnderRoomRefs = {Asset("Rooms/Cyber/" + room), Asset("Rooms/Forest/" + room)};
        // Keeps as many references as there are rooms: a count of 1 drops the Forest one. A count
        // above 2 would append default-constructed references.
        row.eventUnderRoomRefs.resize(size_t(count));
        Play(row);
        ClimbDown();
        // Set last, so the balance at the first talk is exactly data, whatever happened on the way
        // down.
        SetSecretData(data);
    }
    void ClimbDown() {
        WalkDown();
        WaitUntil([] { return Room().As<UnderRoom>() && !Carrying::IsUnderWay(); }, "came down");
    }

    void Address(InteractiveObj& person) {
        // The player is put 3 units away first and 1 unit away afterwards, so each address is an
        // approach, even if the player already stood beside the person.
        Mecha().AssignNewPosition(person.Object().Position() + engine::Vec3{0, -3});
        Run(0.6);
        Mecha().AssignNewPosition(person.Object().Position() + engine::Vec3{0, -1});
        Run(0.2);
        Tap(VirtualButton::Get<InteractiveButton>());
    }
    std::string Talk(const std::vector<int>& options = {}) { // gives the last line
        Address(Host());
        PlayedTalk talk{*this};
        talk.Play(options);
        // A talk may end in a choice window, and then the player is not free yet; the check is
        // left out in that case.
        if (!Window::Current()) ExpectToBeFree();
        EXPECT_FALSE(talk.heard.empty()) << Host().Object().Name() << " has said nothing";
        // Calling back on an empty vector is undefined, so after the failure has been noted an
        // empty string is returned.
        return talk.heard.empty() ? "" : talk.heard.back();
    }
    // Needs an open window with at least one active card. Inactive cards are skipped, and the tap
    // on ConfirmBtn completes the choice.
    template <class Card> void ChooseTheFirst() {
        Run(1);
        // Taken once, because after the tap on the card Window::Current() may give another window
        // or none, while the confirm button belongs to this one.
        const engine::SceneObject& window = Window::Current()->Object();
        const auto cards = window.FindAllBelow<Card>();
        Tap(**std::ranges::find_if(cards, &Card::ActiveAndEnabled));
        for (auto* button : window.FindAllBelow<engine::Button>())
            if (button->Object().Name() == "ConfirmBtn") Tap(*button);
    }
    void ExpectToBeFree() {
        EXPECT_TRUE(Mecha().IsFreeToAct() && Level().MainCamControl().CanFollowPlayer());
    }
};

TEST_F(Deals, EveryOfferCanBeQuestionedAndDeclinedAndThePoorAreTurnedAway) {
    // Each row is a room, the options that decline its offer and its price. A price of 0 skips the
    // part about the poor.
    const std::tuple<const char*, std::vector<int>, int> shops[] = {
        {"Tailor", {k_question, k_no}, 60},
        {"Alley", {k_question, k_no}, 40},
        {"Shrine", {k_question, k_no}, 50},
        {"PostOffice", {k_question, k_no}, 100},
        {"Kitchenette", {k_question, k_no}, 0},
        {"LostProperty", {k_question, k_no}, 0},
        {"HallOfHonour", {k_question, k_no}, 0},
        {"DrawingOffice", {k_question, k_leaveIt}, 0},
        {"Bakery", {k_no}, 70}};
    for (const auto& [room, declining, price] : shops) {
        SCOPED_TRACE(room);
        Visit(room, 500);
        // Taken before the first talk, so the comparison at the end covers both the refusal and
        // the failed purchase.
        const auto stats = Mecha().UpdatePropertytoPass();
        Talk(declining);
        EXPECT_EQ(SecretData(), 500);
        if (price > 0) {
            // One below the price is the highest sum that must still be turned away: 59 for the
            // Tailor, who asks 60.
            SetSecretData(price - 1);
            Talk({k_yes});
            Run(3);
            EXPECT_EQ(SecretData(), price - 1);
        }
        EXPECT_EQ(Mecha().UpdatePropertytoPass(), stats);
        EXPECT_TRUE(Host().CanInteract() && Lying<RoomLootBox>().empty());
    }
}

TEST_F(Deals, TheShieldIsPaidOnceHoweverManySmithsListenAndIsGoneAtHome) {
    Visit("Tailor", 70, 2);
    ASSERT_EQ(Generator().UnderRooms().size(), 2u);
    DungeonRoom& shop = Room();
    // With both rooms entered, two persons listen for the same event names. If the one who is not
    // talking acted too, the shield would rise twice.
    for (UnderRoom* room : Generator().UnderRooms()) room->OnPlayerEnterRoom();
    // Two exits and two entries in a row must cancel out. If each exit laid a ban of its own and
    // only one were lifted, the talk below could not begin.
    shop.OnExitRoom();
    shop.OnExitRoom();
    shop.OnPlayerEnterRoom();
    shop.OnPlayerEnterRoom();
    Talk({k_yes});
    // The price of 60 leaves 10 of 70, and a single purchase lifts the shield by 15, from 60 to
    // 75.
    EXPECT_EQ(SecretData(), 10);
    EXPECT_EQ(MaxShield(), 75);

    SetSecretData(70);
    // Without options to choose from, the talk has to play out by itself, which it could not do at
    // an offer.
    Talk(); // no offer
    EXPECT_EQ(SecretData(), 70);

    Visit("Tailor", 60, 2); // despawned with the player inside
    Talk({k_yes});
    EXPECT_EQ(SecretData(), 0);
    // The second purchase adds 15 again. A quarter of the current 75 would have given more than
    // 93.
    EXPECT_EQ(MaxShield(), 90);
    Leave();
    EXPECT_EQ(MaxShield(), 60);
}

TEST_F(Deals, TheStrangeMerchantAndTheMikoSellOnce) {
    Visit("Alley", 100);
    EXPECT_FALSE(IsRoomMarked());
    Talk({k_yes});
    // The second talk must sell nothing: 100 less a single price of 40 is the 60 expected below.
    Talk();
    EXPECT_EQ(SecretData(), 60);
    EXPECT_TRUE(IsRoomMarked());
    EXPECT_EQ(Lying<CurrencyLootBox>().size(), 1u);
    // Each pair is a draw and the MinNum it must give. The middle band includes its upper end: 0.8
    // still gives 45 and 0.81 already gives 100, as does 2.0, far past it.
    for (auto [draw, least] :
         {std::pair{0.0f, 10}, {0.5f, 10}, {0.8f, 45}, {0.81f, 100}, {2.0f, 100}})
        EXPECT_EQ(Host().As<NPCStrangeMerchant>()->RewardFor(draw).MinNum, least) << draw;

    Visit("Shrine", 100);
    // The gain is measured from here, since the run may already have brought emblems.
    const int emblems = Emblems();
    Talk({k_yes});
    Talk();
    EXPECT_EQ(SecretData(), 50);
    EXPECT_EQ(Emblems(), emblems + 10);
}

TEST_F(Deals, TheFridgeOpensOnceInEachLifeAndItsCurseEndsWithTheRun) {
    // A rate of 0 rules the curse out and a rate of 1 makes it certain, so chance cannot decide
    // the result. One curse raises the heat rate from 1 to 1.12.
    for (auto [curseRate, heat] : {std::pair{0.0f, 1.0f}, {1.0f, 1.12f}}) {
        Visit("Kitchenette");
        engine::Authored<float>(Host(), "m_CurseRate") = curseRate;
        Talk({k_yes});
        // Visit has set the money to 0, so all of the 70 comes from the fridge.
        EXPECT_EQ(SecretData(), 70);
        EXPECT_FLOAT_EQ(Mecha().GlobalHeatIncreaseRate, heat);
        // The opened fridge has to stay shut across GoOn, while the Visit of the next pass brings
        // one that can be opened again.
        GoOn();
        ClimbDown();
        EXPECT_FALSE(Host().CanInteract());
    }
    Leave();
    EXPECT_FLOAT_EQ(Mecha().GlobalHeatIncreaseRate, 1);
}

TEST_F(Deals, TheWeaponSellerReservesOneWeaponAndNeverKills) {
    const auto dropable = [] { return LootManager::LootMngIns().GetDropableEquipmentIds().size(); };
    const size_t all = dropable(), owned = Mecha().InventoryEquipmentIds().size();
    Visit("LostProperty");
    Talk({k_no});
    Talk({k_no});
    // Two refusals take only one weapon from the pool, so the second talk must offer the weapon
    // reserved by the first.
    EXPECT_EQ(dropable(), all - 1);

    // The price is taken from structure: 140 - 79 = 61, which fits 0.3f of the 200 points of
    // shield and structure, a touch above 60 and rounded up. With 60 or 5 points the same price
    // would go below 1, so the value stops at 1.
    for (auto [before, after] : {std::pair{140, 79}, {60, 1}, {5, 1}}) { // 0.3f rounds up
        Visit("LostProperty");
        Mecha().AdjustCurStructV(before);
        Talk({k_yes});
        EXPECT_EQ(Mecha().StructValue(), after);
        EXPECT_EQ(Mecha().ShieldValue(), 60);
        EXPECT_FALSE(Host().CanInteract());
    }
    EXPECT_EQ(Mecha().InventoryEquipmentIds().size(), owned + 3);
    // Three weapons are gone for three sales. The one declined at the start must have returned to
    // the pool, or the count would be all - 4.
    EXPECT_EQ(dropable(), all - 3);

    Visit("LostProperty");
    // Each request takes a weapon out, so the loop ends when the pool has none for the seller to
    // reserve.
    while (LootManager::LootMngIns().RequestGearLoot(EquipmentType::Weapon)) {
    }
    Talk(); // nothing to offer
    EXPECT_EQ(Mecha().StructValue(), 1);
}

TEST_F(Deals, TheEngineerAndTheStatueGiveOneAbilityEach) {
    Visit("DrawingOffice");
    Talk({k_takeForFree});
    ChooseTheFirst<AcquiredAbilityChoiceButton>();
    Run(0.3);
    // The engineer goes on speaking by himself after the choice, so the next talk is played
    // without addressing him.
    EXPECT_TRUE(Host().IsTalking() && IsRoomMarked());
    PlayedTalk{*this}.Play();
    Talk();
    EXPECT_EQ(Abilities(), 1u);

    Visit("HallOfHonour");
    const float pace = Mecha().GlobalAttackSpeedRate, spared = Mecha().GlobalDmgVoidDeltaValue;
    Talk({k_yes});
    const float lost = 1 - Mecha().GlobalAttackSpeedRate / pace;
    // The losses may be spread over both rates in any mix, so only their sum is checked. The
    // tolerance also covers losses of pace that multiply: 1 - 0.96 * 0.96 * 0.96 is about 0.1153,
    // within 0.005 of 0.12.
    EXPECT_NEAR(lost + spared - Mecha().GlobalDmgVoidDeltaValue, 0.12f, 0.005f); // three of 0.04
    ChooseTheFirst<AcquiredAbilityChoiceButton>();
    ASSERT_FALSE(Window::Current());
    Talk();
    // The engineer's ability is still installed, so the statue's is the second.
    EXPECT_EQ(Abilities(), 2u);
}

TEST_F(Deals, TheStatueHasNothingForAMechaWhoseSlotsAreFull) {
    Visit("HallOfHonour");
    const auto known = Mecha().AbilityComponent().GetUnusedIds(ZoDirovu::AbilityObtainWay::Acquire);
    // The count is asked before each try instead of counting the tries, because TryInstall may
    // refuse an id.
    for (uint32_t id : known)
        if (Abilities() < AbilityComponent::AcquiredAbilityMaxNum)
            Mecha().AbilityComponent().TryInstall(id);
    const float pace = Mecha().GlobalAttackSpeedRate;
    Talk(); // would stop at the options of an offer
    // The statue's price is a loss of rates, so an unchanged pace fits a talk without a deal.
    EXPECT_EQ(Mecha().GlobalAttackSpeedRate, pace);
}

TEST_F(Deals, TheCannonSellsAsOftenAsItIsPaidAndItsParcelsHitOnlyEnemies) {
    const auto bombers = [] {
        // The word template is needed because the type of ability is deduced; without it the angle
        // bracket after Find would be read as a comparison.
        return std::ranges::count_if(Level().AbilityPool().Spawned(), [](auto* ability) {
            return ability->template Find<PAb_RandomBombInRoom>();
        });
    };
    Visit("PostOffice", 250);
    Talk({k_yes});
    EXPECT_TRUE(IsRoomMarked());
    // After the first sale the yes stands at index 1. Two sales at 100 leave 50 of 250, so this
    // talk still buys and the next one cannot, which makes two bombers.
    Talk({1});
    Talk({1});
    EXPECT_EQ(SecretData(), 50);
    EXPECT_EQ(bombers(), 2);

    const auto rooms = Generator().NormalRooms();
    DungeonRoom& battle = **std::ranges::find(rooms, false, &DungeonRoom::IsCleared);
    Mecha().AssignNewPosition(battle.ArrivalPlace());
    battle.OnPlayerEnterRoom();
    WaitForEnemies();
    int hurts = 0;
    // The connection ends with its scope, before the counter it refers to is destroyed.
    const engine::ScopedConnection counting = Player::OnTookDamage.Connect([&](int) { hurts++; });
    WaitUntil(
        [] {
            // Repeated at every check, so that the enemies do not hurt the player themselves and
            // any damage counted would point to the parcels.
            Room().StopAllEnemyWorking();
            for (Enemy& enemy : Room().CurRoomAliveEnemyList)
                if (enemy.EntireHPRate < 1) return true;
            // An enemy killed outright is no longer in the list of the living, so kills have to be
            // asked for separately.
            return Room().TotalKilledNorEnemyNum > 0;
        },
        "hit anybody", 60);
    EXPECT_EQ(hurts, 0);
}

TEST_F(Deals, TheSmithBakesForMoneyThenForHitPointsInEachLifeAndCanKill) {
    const auto baked = [](EquipmentType type) {
        return std::ranges::count_if(Lying<RoomLootBox>(), [&](RoomLootBox* box) {
            const uint32_t id = std::get<EquipmentLootData>(box->LootData()).GearId;
            return ZoDirovu::Data::EquipmentData::GetEquipmentType(id) == type;
        });
    };
    // Right after the order the smith must not be addressable; the run of 4 then lets the baking
    // end.
    const auto bake = [&](int option) {
        Talk({option});
        EXPECT_FALSE(Host().CanInteract() || CanBeAddressed());
        Run(4);
    };
    for (auto [option, type] : {std::pair{1, EquipmentType::Armor}, {2, EquipmentType::Core}}) {
        Visit("Bakery", 150);
        // The first pass costs hit points, and the sum checked below assumes a start from the full
        // 200.
        Mecha().RecoverToBestState(true);
        bake(option);
        EXPECT_EQ(baked(type), 1);
        // In the second talk option 1 agrees to another piece of the same kind: the pass that
        // ordered a core with option 2 ends with two cores.
        bake(1);
        ASSERT_EQ(baked(type), 2);
        const auto boxes = Lying<RoomLootBox>();
        EXPECT_GT(std::abs(boxes[0]->Object().Position().x - boxes[1]->Object().Position().x), 2);
        // Only the first piece costs money, 150 - 70 = 80. The second costs 50 hit points, which
        // leaves 150 of the 200 in the next line.
        EXPECT_EQ(SecretData(), 80);
        EXPECT_EQ(Mecha().ShieldValue() + Mecha().StructValue(), 150);
        EXPECT_FALSE(Host().CanInteract());
    }

    Visit("Bakery", 70);
    bake(3);
    EXPECT_EQ(baked(EquipmentType::Engine), 1);
    Mecha().DirectHurt(140);
    // Played without Talk, which ends by expecting a player who is free to act; a dying one is
    // not.
    Address(Host());
    PlayedTalk{*this}.Play({1});
    EXPECT_TRUE(Mecha().IsDying());
}

TEST_F(Deals, TheSmithTakesNothingWhenHeHasNoneOfThatKindLeft) {
    const auto takeAll = [](EquipmentType type) {
        while (LootManager::LootMngIns().RequestGearLoot(type)) {
        }
    };
    Visit("Bakery", 150);
    takeAll(EquipmentType::Core);
    Talk({2});
    Run(4);
    // Nothing is paid for a core that he cannot supply, and he must remain ready for the next
    // order: an armor, for 150 - 70 = 80.
    EXPECT_EQ(SecretData(), 150);
    Talk({1});
    Run(4);
    EXPECT_EQ(SecretData(), 80);
    takeAll(EquipmentType::Armor);
    const int before = Mecha().StructValue();
    Talk({1});
    Run(4);
    // The second piece would be paid in hit points. With no armor left, structure stays as it was
    // and the one box is still that of the first order.
    EXPECT_EQ(Mecha().StructValue(), before);
    EXPECT_EQ(Lying<RoomLootBox>().size(), 1u);
    EXPECT_TRUE(Host().CanInteract());
}

TEST_F(Deals, TheSmithGoesOnWhereHeWasLeftAndNothingOfHisWorkComesHome) {
    Visit("Bakery", 150);
    Talk({1});
    // Breaks off the baking after the payment. The box must not appear during the 4 that follow,
    // but only after the climb back down, and without a second payment.
    GoOn();
    Run(4);
    EXPECT_TRUE(Lying<RoomLootBox>().empty());
    ClimbDown();
    Run(3);
    EXPECT_EQ(SecretData(), 80);
    EXPECT_EQ(Lying<RoomLootBox>().size(), 1u);
    EXPECT_TRUE(Host().CanInteract());

    // Leaves at three moments after the order: a wait that is still pending must not drop its box
    // at home.
    for (double untilHome : {0.0, 1.0, 1.4}) {
        SCOPED_TRACE(untilHome);
        Visit("Bakery", 70);
        Talk({1});
        EXPECT_EQ(SecretData(), 0);
        Run(untilHome);
        Leave();
        EXPECT_TRUE(Lying<RoomLootBox>().empty());
        // Leave has ended the run, and the next Visit needs a new one.
        Launch();
    }
}

TEST_F(Deals, ARecordRemembersThatTheSmithHasBaked) {
    Visit("Bakery", 70);
    Talk({1});
    Run(4);
    const auto record = Room().ExtractMidway();

    // The record goes to a new bakery that was given no order, so only the record can tell this
    // smith that he has baked.
    Visit("Bakery");
    Room().ResetMidway(record);
    Room().RedoMidway(record);
    GoOn();
    ClimbDown();
    EXPECT_EQ(Host().RelDialogueGraph, Host().DialogGroup.at(1));
}

TEST_F(Deals, EachTesterWaitsForAYesAndLeavesWhenHisQuestBegins) {
    // The quests bring enemies, and none of them may end the run before the last quest has been
    // tried.
    Mecha().MakeMeInvincible();
    std::set<std::string> terms;
    // Doghouse comes twice and must end on the same line both times, so five visits give four
    // different lines.
    for (std::string quest :
         {"Doghouse", "QuartetCage", "TimeIsMoney", "LootBoxFight", "Doghouse"}) {
        SCOPED_TRACE(quest);
        DungeonConfigRecord row = Row(DungeonLevel::Cyberspace, 1);
        row.battleUnderRoomRefs = {Asset("Rooms/Cyber/" + quest)};
        Play(row);
        ClimbDown();
        terms.insert(Talk({k_question, k_no}));
        EXPECT_EQ(Room().As<UnderRoom>()->QuestState, UnderRoom::StateOfQuest::Inactived);

        // Played without Talk, since the quest begins at once and the player need not be free at
        // the end of the conversation.
        Address(Host());
        PlayedTalk{*this}.Play({k_yes});
        EXPECT_EQ(Room().As<UnderRoom>()->QuestState, UnderRoom::StateOfQuest::OnGoing);
        WaitForEnemies();
        WaitForControl();
        Run(1.5);
        EXPECT_FALSE(Host().Object().Active());
    }
    EXPECT_EQ(terms.size(), 4u);
}

TEST_F(Deals, AWatchfulPersonTurnsAfterThePlayerWhileItIsInTheRoom) {
    Visit("Alley");
    const auto facingWithPlayerAt = [&](float x) {
        Mecha().AssignNewPosition(Host().Object().Position() + engine::Vec3{x, -2});
        // Gives the person's OnFrame time to see the new position.
        Frames(2);
        return Host().BaseSprite()->Object().LocalScale().x;
    };
    EXPECT_EQ(facingWithPlayerAt(-2), -1);
    // Straight below is a tie, which counts as right. After OnExitRoom the player stands on the
    // left again, but the scale stays at this 1.
    EXPECT_EQ(facingWithPlayerAt(0), 1);
    Room().OnExitRoom();
    EXPECT_EQ(facingWithPlayerAt(-2), 1);
}

TEST_F(Deals, TheMerchantGreetsWithOneOfFourHints) {
    std::set<std::string> hints;
    // The hints come by chance, hence up to 40 talks. If all four were equally likely, the chance
    // of missing one would be about 4 * 0.75^40, or 4 in 100,000.
    for (int talks = 0; talks < 40 && hints.size() < 4; talks++) hints.insert(Talk());
    EXPECT_EQ(hints.size(), 4u);
    EXPECT_THROW(Host().As<MerchantNPC>()->GetArticleNode(MerchantNPC::TypeOfArticle::Refresh),
                 std::out_of_range);
}

TEST_F(Deals, BastGivesOnceAndStaysAndTheGuideLeadsOnUnlessTheRunIsOver) {
    const auto enterTheSafeRoom = [&] {
        Generator().FinalRoom()->OnPlayerEnterRoom();
        return Room().Object().FindBelow<Yhoundeh>();
    };
    SkipTo(DungeonLevel::Cyberspace, 0);
    Yhoundeh& guide = *enterTheSafeRoom();
    Bast& bast = *Room().Object().FindBelow<Bast>();
    bast.ActiveNPC();
    Address(bast);
    ChooseTheFirst<ItemLikeEnhanceChoiceBtn>();
    Run(2);
    EXPECT_TRUE(!Window::Current() && bast.Object().Active() && !bast.CanInteract());

    const int subLevel = Level().CurrentRoundInformation()->SubLevelNum();
    Address(guide);
    ChooseTheFirst<AcquiredAbilityChoiceButton>();
    Run(3);
    EXPECT_EQ(Abilities(), 1u);
    EXPECT_EQ(Level().CurrentRoundInformation()->SubLevelNum(), subLevel + 1);
    ExpectToBeFree();

    // The guide is looked up again, because the reference from above belongs to the sub-level that
    // was left.
    Address(*enterTheSafeRoom());
    ASSERT_TRUE(Window::Current());
    int movesOn = 0;
    const engine::ScopedConnection counting =
        MainLevelScene::OnEnterSubLevel.Connect([&] { movesOn++; });
    // The mecha dies while the choice is still open. The guide then has a run of 8 in which to
    // lead on, and must not.
    Mecha().Death();
    Run(8);
    EXPECT_EQ(movesOn, 0);
}

// The guide hears of the choice a frame later, when the pause button is back.
TEST_F(Deals, NoPauseIsCaughtBehindTheCurtainOfTheNextSubLevel) {
    SkipTo(DungeonLevel::Cyberspace, 0);
    Generator().FinalRoom()->OnPlayerEnterRoom();
    Address(*Room().Object().FindBelow<Yhoundeh>());
    ChooseTheFirst<AcquiredAbilityChoiceButton>();
    Window::Get<PauseWindow>().Enter();
    Run(3);
    // A pause that had outlasted the change of sub-level would still hold the time scale away from
    // 1.
    EXPECT_EQ(engine::TimeScale(), 1);
    ExpectToBeFree();
}

} // namespace
