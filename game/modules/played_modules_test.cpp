/*
 * Plays the modules through the game's screens and runs, from purchase to effect, and checks
 * prices, saving, rates, boxes and words. PlayedModules adds shortcuts to PlayedScreens for
 * reading nodes, buying by touch and losing runs. Some tests buy in the window, while others set
 * levels and deaths directly. Effects are handed out at a launch, so a changed level or count
 * shows after the next one.
 */
#include "data/tables/equipment_data.h"
#include "dungeon/testing/played_run.h"
#include "engine/storage/files.h"
#include "engine/ui/image.h"
#include "equipment/progression/enhancement_choice_window.h"
#include "equipment/progression/enhancement_providers.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/loot/loot_manager.h"
#include "game/modules/module_views.h"
#include "game/modules/module_window.h"
#include "game/modules/peripheral_module_data.h"
#include "ui/screens/preserve_ability_window.h"
#include "ui/screens/testing/played_screens.h"
#include "world/interactive/loot_boxes.h"

#include <gmock/gmock.h>

using Kelvane::Window;
using testing::ElementsAre;
using ZoDirovu::EquipmentType;
using ZoDirovu::Data::EquipmentData;

namespace {

struct PlayedModules : PlayedScreens {
    static Modules::ModuleNode& Node(uint32_t id) {
        return *PeripheralModuleData::Instance().Nodes().At(id);
    }
    static auto& DeathsOf(uint32_t id) {
        return dynamic_cast<Modules::RecordDeathNumberTaskConfig&>(Node(id).Config());
    }
    static std::vector<uint32_t> Found() {
        return Abilities().GetInstalledIds(ZoDirovu::AbilityObtainWay::Acquire);
    }

    void Buy(uint32_t id) {
        Touch("Module" + std::to_string(id));
        // The button may be hidden, and then nothing is bought. Callers also use this for
        // purchases that must fail.
        if (Shows("BuyBtn")) Touch("BuyBtn");
    }
    void DieAndCollect() {
        LoseTheRun();
        Touch("CollectBtn");
        TakeWhatTheDayGives();
    }
    void NextRun() {
        GoHome();
        Launch();
    }
    std::vector<uint32_t> PiecesInBoxes() {
        std::vector<uint32_t> ids;
        for (const auto* box : MainLevelScene::Instance()->Object().FindAllBelow<RoomLootBox>())
            if (box->Object().Active())
                ids.push_back(std::get<EquipmentLootData>(box->LootData()).GearId);
        return ids;
    }
};

// testing::Test has a Run of its own, so without the using-declaration a plain Run(0.2) would be
// ambiguous.
struct ModulesInPlay : testing::Test, PlayedModules {
    using PlayedModules::Run;
};

} // namespace

TEST(Modules, AreBoughtFloorByFloorActAfterADeathAndOutlastARestart) {
    // The folder outlives the games in the blocks below, so each new PlayedModules starts from
    // what the one before has saved.
    engine::TemporaryDataFolder device;
    {
        PlayedModules game;
        game.GoHome();
        game.SetEmblems(140);
        Window::Get<PeripheralModuleModifierWindow>().Enter();
        game.Run(0.2);
        game.Buy(201); // behind its grille
        for (uint32_t id : {101, 101}) game.Buy(id);
        EXPECT_FALSE(game.On<ModuleFloorDataView>("Floor 2").IsUnlocked());
        game.Buy(101);
        EXPECT_TRUE(game.On<ModuleFloorDataView>("Floor 2").IsUnlocked());
        game.Buy(101); // at its top
        EXPECT_EQ(game.TextOf("LevelNum"), "3/3");
        // Three levels at 30 each took 90 of the 140. The touches on 201 behind its grille and on
        // 101 at its top cost nothing.
        EXPECT_EQ(game.Emblems(), 50);
        game.Buy(201);
        // The purchase before took the last 50, so this one fails at the price and the level stays
        // 1.
        game.Buy(201); // with nothing left
        EXPECT_EQ(game.Emblems(), 0);
        EXPECT_EQ(game.Node(201).Level(), 1);
        game.Touch("CloseBtn");
        game.Run(0.5);
    }
    {
        PlayedModules game;
        // No death is counted yet, so level * deaths is 0 and the lower bound of the influence
        // applies: 140 * 1.2 = 168.
        EXPECT_EQ(game.Mecha().MaxStructValue, 168); // what it always gives
        game.DieAndCollect();
        // With one death the rise is 0.6, and 140 * 1.6 = 224. It must not pile up over the
        // launches, and going home must not count as a death.
        for (int runs = 0; runs < 3; runs++) {
            game.Launch();
            EXPECT_EQ(game.Mecha().MaxStructValue, 224);
            game.GoHome();
            EXPECT_EQ(game.Mecha().MaxStructValue, 140);
        }
    }
    PlayedModules game;
    EXPECT_EQ(game.Node(101).Level(), 3);
    EXPECT_EQ(game.DeathsOf(101).ConsecutiveDeathNum(), 1);
    EXPECT_EQ(game.DeathsOf(102).ConsecutiveDeathNum(), 0); // never bought
    EXPECT_EQ(game.Mecha().MaxStructValue, 224);
    // Beating the last boss clears the count, so the structure falls back from 224 to 168.
    MainLevelScene::OnFinalBossDefeated.Raise();
    game.NextRun();
    EXPECT_EQ(game.Mecha().MaxStructValue, 168);
}

// Two modules had three levels once.
TEST_F(ModulesInPlay, AFloorThatAnOlderSaveHadOpenedStaysOpen) {
    const auto& floors = PeripheralModuleData::Instance().Respawn().Stack();
    for (const auto& [floor, bought] : {std::pair{1, 202u}, {2, 302u}}) {
        // Each round puts 3 + 1 levels on one floor and asks for the floor after it.
        Node(bought).RestoreLevel(3);
        Node(bought - 1).RestoreLevel(1);
        EXPECT_TRUE(floors.IsOpen(size_t(floor + 1))) << Node(bought).Name;
    }
}

TEST_F(ModulesInPlay, AFingerCanBuyTheWholeRack) {
    GoHome();
    Window::Get<PeripheralModuleModifierWindow>().Enter();
    Run(0.2);
    for (const Modules::ModuleNode* node :
         PeripheralModuleData::Instance().Respawn().Stack().Nodes()) {
        // Filled up for each node, so that a purchase can't fail for want of emblems.
        SetEmblems(750);
        for (int level = 0; level < node->Config().MaxLevel; level++) Buy(node->Id());
        EXPECT_EQ(node->Level(), node->Config().MaxLevel) << node->Name;
    }
}

TEST_F(ModulesInPlay, APurchaseHasShoneItsLastWhenTheWindowIsClosed) {
    GoHome();
    SetEmblems(750);
    // The first round buys and leaves while the rays are lit; the second buys nothing and must
    // find them dark.
    for (const bool isBought : {true, false}) {
        Window::Get<PeripheralModuleModifierWindow>().Enter();
        Run(0.2);
        const engine::SceneObject& rays = *Named("Module101").Child("Rays");
        if (isBought) Buy(101);
        EXPECT_EQ(rays.Find<engine::Image>()->Color().a > 0, isBought);
        Window::Current()->Leave();
        Run(1);
    }
}

TEST_F(ModulesInPlay, EveryPropertyGrowsWithLevelsAndDeathsUpToItsBound) {
    using Measure = float (*)();
    const Measure structure = [] { return float(Mecha().MaxStructValue); };
    const Measure shield = [] { return float(Mecha().MaxShieldValue); };
    const Measure speed = [] { return Mecha().CurMoveSpeed; };
    const Measure damage = [] { return float(Mecha().CurrentWeapon()->CurDamage()); };
    // CurAtkSpeed shrinks as the weapon fires faster, so its inverse is measured.
    const Measure rateOfFire = [] { return 1 / Mecha().CurrentWeapon()->CurAtkSpeed(); };
    // The factor is the measure with the module divided by the one without. 302 with no deaths
    // still gives its lower bound, 0.3. 101 gives 0.6 for 1 * 5 here and for 3 * 1 in the first
    // test, so that is its upper bound. Speed starts from a rate of 1.4, and 0.15 more makes 1.55
    // / 1.4.
    const struct {
        uint32_t id;
        int level, deaths;
        Measure measure;
        float factor;
    } cases[] = {
        {101, 1, 5, structure, 1.6f},     {302, 2, 0, structure, 1.3f},
        {302, 2, 9, structure, 1.9f},     {501, 1, 2, structure, 1.4f},
        {102, 1, 5, shield, 1.5f},        {401, 2, 5, shield, 1.6f},
        {201, 3, 9, speed, 1.55f / 1.4f}, {402, 1, 2, speed, 1.48f / 1.4f},
        {202, 2, 4, damage, 1.9f},        {301, 2, 1, rateOfFire, 1.16f},
    };
    NextRun();
    std::vector<float> plain;
    for (const auto& row : cases) plain.push_back(row.measure());
    for (size_t i = 0; const auto& [id, level, deaths, measure, factor] : cases) {
        Node(id).RestoreLevel(level);
        DeathsOf(id).AssignDeathNumber(deaths);
        NextRun();
        EXPECT_NEAR(measure() / plain[i++], factor, 0.002f) << id;
        // Back to level 0, or this rise would add to that of later rows on the same rate.
        Node(id).RestoreLevel(0);
    }
}

TEST_F(ModulesInPlay, ALostRunHandsEmblemsEquipmentAndSecretDataOnToTheNext) {
    for (uint32_t id : {103, 203, 303, 403}) Node(id).RestoreLevel(3);
    // A hook left from the first run would double what the module hands on, and the exact amounts
    // below would show it.
    for (int level : {0, 3}) Node(103).RestoreLevel(level); // its task runs a second time
    NextRun();
    EXPECT_TRUE(PiecesInBoxes().empty());
    Order("money 99");
    DieAndCollect();
    EXPECT_EQ(DeathsOf(103).ConsecutiveDeathNum(), 1);

    Launch();
    EXPECT_EQ(SecretData(), 44);
    const std::vector<uint32_t> pieces = PiecesInBoxes();
    EXPECT_EQ(pieces.size(), 4u);
    EXPECT_EQ(std::ranges::count(pieces, EquipmentType::Weapon, EquipmentData::GetEquipmentType),
              2);
    for (uint32_t id : pieces)
        EXPECT_GE(EquipmentData::GetQuality(id), ZoDirovu::EquipmentQuality::Superior);
    const int before = Emblems();
    DieAndCollect();
    EXPECT_EQ(Emblems(), before + 3);

    Launch(1); // and back before the boxes come
    GoHome();
    // DropBoxes checks the part of the game when its signal arrives, so a player who is home again
    // gets no boxes.
    EXPECT_TRUE(PiecesInBoxes().empty());
}

// Their words say so. The range can't show it: there the mecha is filled when it arrives.
TEST(Modules, LeaveARaisedMaximumUnfilled) {
    PlayedRun run;
    for (uint32_t id : {101, 102}) {
        PlayedModules::Node(id).Activate();
        PlayedModules::DeathsOf(id).AssignDeathNumber(5);
    }
    run.Leave();
    run.Launch();
    // 140 * 1.6 = 224 and 60 * 1.5 = 90, while the current values stay at 140 and 60.
    EXPECT_EQ(run.Mecha().MaxStructValue, 224);
    EXPECT_EQ(run.Mecha().StructValue(), 140);
    EXPECT_EQ(run.Mecha().MaxShieldValue, 90);
    EXPECT_EQ(run.Mecha().ShieldValue(), 60);
}

TEST(Modules, PutTheirBoxesOnTheGroundOfTheFirstRoomAndApart) {
    PlayedRun run;
    for (uint32_t id : {203, 403}) {
        PlayedModules::Node(id).RestoreLevel(3);
        // One death is the least for which RequestDroppingRule gives a rule.
        PlayedModules::DeathsOf(id).AssignDeathNumber(1);
    }
    for (int launches = 0; launches < 8; launches++) {
        run.Leave();
        run.Launch();
        run.Run(2.5);
        std::vector<engine::Vec3> places;
        for (const RoomLootBox* box : run.Lying<RoomLootBox>()) {
            const engine::Vec3 place = box->Object().Position();
            EXPECT_TRUE(run.Room().IsOnRoomGround(place));
            for (engine::Vec3 other : places) EXPECT_GT(Distance(place, other), 1.2f);
            places.push_back(place);
            LootManager::LootMngIns().ReturnGearLoot(
                std::get<EquipmentLootData>(box->LootData()).GearId);
        }
        EXPECT_GE(places.size(), 3u); // there is only one weapon of the best quality
    }
}

TEST_F(ModulesInPlay, OnlyAbilitiesThatWerePaidForComeBack) {
    Node(502).Activate();
    Order("give 211201 231104 251102; money 100");
    DieAndCollect();
    SetEmblems(50);
    auto cards = Cards<PreserverAbilityButton>();
    ASSERT_EQ(cards.size(), 2u);
    const uint32_t wanted = *cards[1]->Id();
    Touch("ConfirmBtn"); // for nothing
    EXPECT_EQ(Emblems(), 50);
    SetEmblems(19);
    // A touch toggles a card: card 0 goes on and off again, and card 1 stays chosen. It costs 20,
    // so 19 is one short.
    for (const size_t card : {0, 1, 0}) Touch(*cards[card]);
    Touch("ConfirmBtn"); // with too little
    SetEmblems(50);
    Touch("ConfirmBtn");
    EXPECT_EQ(Emblems(), 30);
    ASSERT_EQ(Window::Current(), nullptr);
    EXPECT_TRUE(Mecha().IsFreeToAct());

    Launch();
    EXPECT_THAT(Found(), ElementsAre(wanted));
    EXPECT_EQ(SecretData(), 15);
    // Going home isn't a loss, so the ability that was paid for comes back in this run too.
    NextRun();
    EXPECT_THAT(Found(), ElementsAre(wanted));

    // The next loss asks for payment again, and closing the window without paying brings nothing
    // back.
    DieAndCollect();
    Touch("CloseBtn");
    Launch();
    EXPECT_TRUE(Found().empty());

    Order("give 211201");
    MainLevelScene::OnFinalBossDefeated.Raise();
    Open("reward");
    Run(1); // until it can be closed
    Touch("CollectBtn");
    EXPECT_EQ(Window::Current(), nullptr);
}

TEST_F(ModulesInPlay, ContentHasWordsIconsAndRulesForEveryLevel) {
    const auto& modules = PeripheralModuleData::Instance();
    for (const Modules::ModuleFloor& floor : modules.Respawn().Stack()) {
        EXPECT_GE(floor.ReachNextNeedLevelNum(), 1);
        for (const Modules::ModuleNode& node : floor) {
            SCOPED_TRACE(node.Name);
            EXPECT_LT(node.Config().UpgradeCost.Value, 0);
            EXPECT_EQ(modules.Localized().At(node.Id())->desc.find('|'), std::string::npos);
            for (int level = 0; level <= node.Config().MaxLevel; level++) {
                Node(node.Id()).RestoreLevel(level);
                const auto [now, next] = modules.DescriptionsOf(node.Id());
                EXPECT_EQ((now + next).find('{'), std::string::npos);
                // This holds at the top as well, where the second text is empty.
                EXPECT_NE(now, next);
                EXPECT_TRUE(modules.IconOf(node.Id()));
            }
        }
        // The loop has left each node of the floor at its maximum, so this asks whether the levels
        // needed can be had at all.
        EXPECT_TRUE(floor.CanReachNextLevel());
    }
}

TEST_F(ModulesInPlay, APresentIsChosenOnceAndAnEmptyOfferCanBeLeft) {
    // Nine choices, each taking one present out of the pool, so the offer shrinks to 2 and 1 at
    // the end.
    for (const size_t offered : {3, 3, 3, 3, 3, 3, 3, 2, 1}) {
        Open("presents");
        const auto cards = Cards<ItemLikeEnhanceChoiceBtn>();
        ASSERT_EQ(cards.size(), offered);
        const uint32_t id = *cards[0]->Id();
        Touch("ConfirmBtn"); // without a choice
        ASSERT_NE(Window::Current(), nullptr);
        Touch(*cards[0]);
        Touch("ConfirmBtn");
        EXPECT_TRUE(NPCEnhancementProvider::Instance().IsApplied(id));
    }
    EXPECT_EQ(Mecha().MaxStructValue, 168);
    // With nothing left to offer, confirming without a choice closes the window, unlike above.
    Open("presents");
    Touch("ConfirmBtn");
    EXPECT_EQ(Window::Current(), nullptr);
}
