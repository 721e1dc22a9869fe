/*
 * Plays short runs of the game to check the player's mecha: its weapons, load, points, aiming,
 * abilities and its way home. The fixture holds the mecha of a played range; tests press keys
 * through input, give text orders through Order, let time pass with Run or Frames and then read
 * the mecha's values. The figures rest on the starting mecha, with 60 shield, 140 structure, 25
 * electricity, 2200 kg and the longtooth and arc blade in hand, so a change of the data tables
 * changes what is expected here.
 */
#include "actors/player/ability_component.h"
#include "data/tables/equipment_data.h"
#include "data/tables/mecha_data.h"
#include "engine/drawing/sprite_renderer.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/currency/currency_manager.h"
#include "game/hall/born_place_manager.h"
#include "game/range/testing/played_range.h"
#include "ui/hud/battle/battle_info_show_mng.h"

#include <gmock/gmock.h>

#include <random>

using engine::Vec2;
using testing::ElementsAre;
using ZoDirovu::CurrencyType;

namespace {

constexpr uint32_t k_longtooth = 1000210, k_arcBlade = 1000310, k_trio = 1000410;
constexpr uint32_t k_strongbox = 2000610;
constexpr uint32_t k_heavyShield = 251101, k_moreLoad = 251103; // abilities of 180 kg and of none

struct PlayerTest : testing::Test, PlayedRange {
    using PlayedRange::Run;

    // Bound once, when the fixture is built. Tests that die or go home read on through it, so they
    // count on the same object coming back.
    Player& mecha = Mecha();

    using Ids = std::pair<uint32_t, uint32_t>;
    Ids Weapons() const {
        // An empty hand counts as 0, so Ids(0, k_arcBlade) means nothing in the first.
        const auto idOf = [](BasicWeapon* weapon) { return weapon ? weapon->EquipmentID() : 0; };
        return {idOf(mecha.Weapon01()), idOf(mecha.Weapon02())};
    }
    // Degrees count from the right: 0 aims right, 170 almost left. The stick stays where it was
    // put after the call, so a later Run goes on turning towards it.
    void AimFor(double seconds, float degrees) {
        MainLevelScene::Instance()->SetAutoAim(false);
        input.SetStick("Right", engine::Rotated({1, 0}, degrees));
        Run(seconds);
    }
    float Aim() const { return AngleOf(mecha.WeaponAimDir); }
    void WaitUntilItIsHome() {
        // Waits a second at a time, 20 at most, until there is no room left and the mecha may act.
        for (int second = 0; second < 20 && (Range::Room() || !mecha.IsFreeToAct()); second++) {
            Run(1);
            TouchScreen();
        }
        Run(2);
        // A failed ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_EQ(MainLevelScene::Instance()->GamePart(), PartOfGame::AtBornPlace);
    }
};

} // namespace

// Plays a game of its own instead of the fixture's, which already has its mecha when a test
// begins, too late to listen for the creation.
TEST(NewMecha, IsToldOfOnceAndHasWhatItsPartsGive) {
    PlayedGame game;
    int told = 0;
    // Declared after the counter it writes to, so it disconnects before that is gone.
    const engine::ScopedConnection listening =
        Player::OnCreatedNew.Connect([&](Player&) { told++; });
    game.ArriveAtHome();

    const Player& mecha = *Player::Current();
    EXPECT_EQ(told, 1);
    EXPECT_EQ(mecha.ShieldValue(), 60);
    EXPECT_EQ(mecha.StructValue(), 140);
    EXPECT_EQ(mecha.ElectricityValue(), 25);
    EXPECT_EQ(mecha.TotalMass(), 2200);
    EXPECT_EQ(mecha.CurMaxCarryWeight, 3600);
    EXPECT_THAT(mecha.InventoryEquipmentIds(),
                ElementsAre(k_longtooth, k_arcBlade, 2000210, 3000210));
}

// The cases run on one mecha, each from the hands the last one left. Asking one hand for what the
// other holds changes nothing, while naming both weapons swaps them. The same weapon named twice
// goes to the first hand, and the second keeps its longtooth.
TEST_F(PlayerTest, NeverHoldsOneWeaponTwice) {
    const struct {
        Player::OptionalId first, second;
        Ids then;
    } installations[] = {{k_arcBlade, {}, {k_longtooth, k_arcBlade}},
                         {{}, k_longtooth, {k_longtooth, k_arcBlade}},
                         {k_arcBlade, k_longtooth, {k_arcBlade, k_longtooth}},
                         {k_trio, k_trio, {k_trio, k_longtooth}}};
    for (const auto& [first, second, then] : installations) {
        mecha.InstallWeapon(first, second);
        EXPECT_EQ(Weapons(), then);
        EXPECT_EQ(mecha.CurrentWeapon(), mecha.Weapon01());
    }
}

TEST_F(PlayerTest, DismantlesOnlyWhatItHasFoundAndThenDrawsTheOtherWeapon) {
    mecha.InstallWeapon(k_trio, {});
    // The arc blade is a starting weapon and stays; the trio was found and goes.
    mecha.DestoryEquipment(k_arcBlade);
    mecha.DestoryEquipment(k_trio);
    EXPECT_EQ(Weapons(), Ids(0, k_arcBlade));
    EXPECT_FALSE(mecha.InventoryEquipmentIds().contains(k_trio));
    // The longtooth, which the trio had replaced, does not return to the first hand by itself:
    // 2200 less its 320.
    EXPECT_EQ(mecha.TotalMass(), 1880);
    EXPECT_EQ(mecha.CurrentWeapon(), mecha.Weapon02());

    EXPECT_TRUE(mecha.SwitchWeapon()); // to nothing
    Run(1);
    EXPECT_EQ(mecha.CurrentWeapon(), mecha.Weapon02());

    mecha.InstallWeapon({}, k_trio);
    // The first hand is still empty, so without the trio no weapon would be left, and both
    // starting weapons come back.
    mecha.DestoryEquipment(k_trio);
    EXPECT_EQ(Weapons(), Ids(k_longtooth, k_arcBlade));
}

TEST_F(PlayerTest, TheNextRunBeginsWithTheSameHandAsTheLastOneEnded) {
    mecha.InstallWeapon(k_trio, {});
    EXPECT_EQ(mecha.CurrentWeapon(), mecha.Weapon01());
    // The first hand gives up the found trio for the longtooth and is still the current one.
    mecha.ActionBeforeRespawn();
    EXPECT_EQ(Weapons(), Ids(k_longtooth, k_arcBlade));
    EXPECT_EQ(mecha.CurrentWeapon(), mecha.Weapon01());
}

TEST_F(PlayerTest, EstimateOfTheLoadIsWhatComesOfIt) {
    const float lightSpeed = mecha.CurMoveSpeed;
    // Works out the mass without installing anything, as the unchanged 2200 shows. The order below
    // makes the same load real: 3880 is 280 over the 3600 that the mecha carries, and it gets
    // slower.
    const auto estimate = mecha.EstimateMass(k_trio, k_arcBlade, {k_strongbox, 3000210});
    EXPECT_EQ(mecha.TotalMass(), 2200);

    Order(fmt::format("give {} {}", k_trio, k_strongbox));
    EXPECT_EQ(mecha.TotalMass(), 3880);
    EXPECT_EQ(estimate.mass, 3880);
    EXPECT_EQ(estimate.carryWeight, 3600);
    EXPECT_LT(mecha.CurMoveSpeed, lightSpeed);
}

// The percent starts at 1 and its sum falls to -0.5, which is read as the lower limit of 0.01.
// Adding 0.75 gives 0.25; had the sum itself been cut to the limit, it would give 0.76.
TEST_F(PlayerTest, BonusBeyondItsLimitIsTakenBackWithoutARest) {
    mecha.EffectOnArmorPAbCDPercentParam(-0.75f);
    mecha.EffectOnArmorPAbCDPercentParam(-0.75f);
    EXPECT_FLOAT_EQ(mecha.CurArmorPAbCDPercentParam(), 0.01f);
    mecha.EffectOnArmorPAbCDPercentParam(0.75f);
    EXPECT_FLOAT_EQ(mecha.CurArmorPAbCDPercentParam(), 0.25f);
}

TEST_F(PlayerTest, ElectricityComesBackHalfAPointASecondUntilItIsFull) {
    // A cost above the 25 there are stops at 0. Four seconds at 0.5 bring 2, the 22.9 make it
    // about 24.9, and the next half point is cut at 25.
    mecha.CostElectricity(100);
    EXPECT_EQ(mecha.ElectricityValue(), 0);
    Run(4);
    EXPECT_NEAR(mecha.ElectricityValue(), 2, 0.02f);
    mecha.RecoverElecOnce(22.9f);
    Run(1);
    EXPECT_EQ(mecha.ElectricityValue(), 25);
}

TEST_F(PlayerTest, FullChargeGlowsOnlyForAnAbilityThatWaitsForIt) {
    Order("give 230200");
    EXPECT_TRUE(world.FindObject("FullCharge"));
    Order("take 230200");
    Run(1);
    EXPECT_FALSE(world.FindObject("FullCharge"));
}

// 200 is the 60 of shield and the 140 of structure together. Structure of 0 still counts as alive;
// the next point kills.
TEST_F(PlayerTest, PriceOfAllItsPointsLeavesItAliveAndOneMoreDoesNot) {
    mecha.DirectHurt(200);
    EXPECT_TRUE(mecha.IsAlive());
    EXPECT_EQ(mecha.StructValue(), 0);
    mecha.DirectHurt(1);
    EXPECT_FALSE(mecha.IsAlive());
}

TEST_F(PlayerTest, NothingButItsOwnCostsHurtsItBehindAWindowInAClearedRoom) {
    // Adds up a hit and a cost that the mecha deals to itself. Both go to structure alone, so the
    // shield takes up nothing and the difference is the whole loss.
    const auto lostBy = [&](int hit, int cost) {
        static constexpr auto k_type = TypeOfDmgOrHeal::OnlyStruct;
        const int before = mecha.StructValue();
        Hit(mecha, hit, k_type);
        mecha.Hurt(mecha, {k_type, cost, mecha.Position()});
        return before - mecha.StructValue();
    };
    EXPECT_EQ(lostBy(10, 1), 11);
    Order("open 1000410");
    Order("buff ShieldByHits player");
    EXPECT_EQ(lostBy(10, 1), 1);
    EXPECT_FALSE(mecha.AdditShieldBuffList.IsEmpty()); // nor does it use up what guards it
    // The guard has to go before the fight, where the full loss of 11 is expected again.
    mecha.DespawnAllBuff();
    Order("fight");
    EXPECT_EQ(lostBy(10, 1), 11);
}

// TurnAmount is 1 for a coloured image and 0 for a plain one. The first image lasts 0.2 seconds
// and has to be gone after 0.3, or the second search could find it instead of the plain one.
TEST_F(PlayerTest, PlainAfterimageHasNothingOfTheColouredOneBeforeIt) {
    const auto colourOfImage = [&] {
        return world.FindObject("Afterimage")
            ->FindBelow<engine::SpriteRenderer>()
            ->Shading()
            .TurnAmount;
    };
    mecha.SpawnColorFakeImageOnce({1, 0, 0, 1}, 255, 0.2f, true);
    EXPECT_EQ(colourOfImage(), 1);
    Run(0.3);
    ASSERT_FALSE(world.FindObject("Afterimage"));
    mecha.SpawnNormalFakeImageOnce(255, 0.2f, true);
    EXPECT_EQ(colourOfImage(), 0);
}

// ---- Aiming

TEST_F(PlayerTest, WeaponTurnsAtItsOwnPaceAndTheBodyFollowsIt) {
    AimFor(0.5, 0);
    AimFor(0.1, 170);
    // 73 degrees in 0.1 seconds is a pace of about 730 a second, so the 97 that remain fit easily
    // into the next 0.3.
    EXPECT_NEAR(Aim(), 73, 13); // within a frame
    Run(0.3);
    EXPECT_NEAR(Aim(), 170, 0.1f);
    EXPECT_EQ(mecha.CharaToward, CharacterToward::Left);
}

TEST_F(PlayerTest, ThumbThatTremblesStraightUpOrDownDoesNotFlipTheBody) {
    // Up is tried at 80, 100 and 80 degrees, down at -100, -80 and -100, so the aim crosses the
    // vertical twice each time. The side expected is the same for all three, even where the aim
    // leans the other way.
    for (const auto& [degrees, side] :
         {std::pair{90, CharacterToward::Left}, {-90, CharacterToward::Right}})
        for (int trembling : {-10, 10, -10}) {
            AimFor(0.5, float(degrees + trembling));
            EXPECT_EQ(mecha.CharaToward, side) << degrees + trembling;
        }
}

TEST_F(PlayerTest, WeaponDoesNotTurnBehindABodyThatCannotFlip) {
    AimFor(0.5, 0);
    mecha.BanCanFlipBodyByGo(Room().Object());
    AimFor(1, 170);
    EXPECT_EQ(mecha.CharaToward, CharacterToward::Right);
    // A full second would be enough to reach 170, but the weapon stops near 67.5, still on the
    // side that the body faces.
    EXPECT_NEAR(Aim(), 67.5f, 13);
}

// ---- Abilities

TEST_F(PlayerTest, AbilityCostsItsPriceAndGivesItBack) {
    AbilityComponent& abilities = mecha.AbilityComponent();
    const auto money = [] {
        return int(CurrencyManager::GetCurrencyNum(CurrencyType::SecrectData));
    };
    // One short of the price of 40. With 41 more there are 80, and 40 are left after installing;
    // the refused second call costs nothing, as the refused second removal returns nothing.
    CurrencyManager::AddCurrency(CurrencyType::SecrectData, 39);
    EXPECT_FALSE(abilities.TryInstall(210100));

    CurrencyManager::AddCurrency(CurrencyType::SecrectData, 41);
    EXPECT_TRUE(abilities.TryInstall(210100));
    EXPECT_FALSE(abilities.TryInstall(210100));
    EXPECT_EQ(money(), 40);
    EXPECT_GT(mecha.CurActDissHeatRate, 0.3f);

    EXPECT_TRUE(abilities.TryUninstall(210100));
    EXPECT_FALSE(abilities.TryUninstall(210100));
    EXPECT_EQ(money(), 80);
    EXPECT_EQ(mecha.CurActDissHeatRate, 0.3f);
}

TEST_F(PlayerTest, HasSevenSlotsForEachWayOfGettingAnAbility) {
    AbilityComponent& abilities = mecha.AbilityComponent();
    // Plenty of money, so that it is the slots and not the price that end the installing. Refused
    // calls are passed over and just the count is checked.
    CurrencyManager::AddCurrency(CurrencyType::SecrectData, 5000);
    for (auto way : {ZoDirovu::AbilityObtainWay::Nature, ZoDirovu::AbilityObtainWay::Acquire}) {
        for (uint32_t id : abilities.GetUnusedIds(way)) abilities.TryInstall(id);
        EXPECT_EQ(abilities.GetInstalledIds(way).size(), 7u);
    }
}

TEST_F(PlayerTest, KeepsTheAbilityWithoutWhichItWouldBeTooHeavy) {
    // The ability raises the limit from 3600 to 4320. It cannot be taken out while the strongbox
    // is carried, but can once the mass is back at 2200.
    Order(fmt::format("give {} {}", k_moreLoad, k_strongbox));
    EXPECT_EQ(mecha.CurMaxCarryWeight, 4320);
    EXPECT_FALSE(mecha.AbilityComponent().TryUninstall(k_moreLoad));
    mecha.UninstallEquipment({k_strongbox});
    EXPECT_TRUE(mecha.AbilityComponent().TryUninstall(k_moreLoad));
    EXPECT_EQ(mecha.TotalMass(), 2200);
}

// ---- Mishaps

TEST_F(PlayerTest, IsFetchedAfterThreeSecondsWithoutGround) {
    Order("go 40 40");
    // Just short of the three seconds, so the mecha must still be where it was put. The next three
    // leave time for the fetching and for the keys to work again.
    Run(2.8);
    EXPECT_EQ(mecha.Position().XY(), Vec2(40, 40));
    Run(3);
    EXPECT_NEAR(Distance(mecha.Position(), Room().RescuePlace()), 0, 0.01f);
    EXPECT_TRUE(mecha.CanProcessKeyFunc());
}

TEST_F(PlayerTest, ComesHomeWholeAndWithoutWhatItFoundAfterDyingOnItsKnees) {
    ZoDirovu::Data::MechaData::Instance().CurrentMechaId.SetValue(1001);
    mecha.ReplaceArmorAndEngine();
    // Taken before the trio and the 180 kg ability are added, so finding the same mass at home
    // shows that neither is left.
    const int ownMass = mecha.TotalMass();
    mecha.InstallWeapon(k_trio, k_longtooth);
    Order(fmt::format("give {}; heal", k_heavyShield));
    input.SetButton("Q", true);
    Run(0.2);
    input.SetButton("Q", false);
    Run(1);
    // The death has to start from a state in which the mecha cannot move, which the press of Q
    // brought about.
    ASSERT_FALSE(mecha.CanMove);

    std::vector<std::string> told;
    Player::OnDie.Connect(&mecha, [&](Player&) { told.push_back("die"); });
    Player::OnDied.Connect(&mecha, [&](Player&) { told.push_back("died"); });
    MainLevelScene::OnLeaveDungeon.Connect(&mecha, [&](auto) { told.push_back("leave"); });
    Order("hurt 5000");
    WaitUntilItIsHome();

    // Leaving is told twice, once before OnDied and once after it.
    EXPECT_THAT(told, ElementsAre("die", "leave", "died", "leave"));
    // The longtooth was moved to the second hand and stays there, so the arc blade takes the place
    // of the trio in the first.
    EXPECT_EQ(Weapons(), Ids(k_arcBlade, k_longtooth));
    // The full points of mecha 1001, not the 60 and 140 of the starting one.
    EXPECT_EQ(mecha.ShieldValue(), 40);
    EXPECT_EQ(mecha.StructValue(), 240);
    EXPECT_EQ(mecha.TotalMass(), ownMass);
    EXPECT_TRUE(BattleInfoShowMng::Instance()->IfOpenWeaponRotHUD());
    EXPECT_FALSE(mecha.AbilityComponent().IsInstalled(k_heavyShield));

    // The rewards of the run and of the day.
    for (const char* answer : {"CollectBtn", "ConfirmBtn"}) {
        // Either button may be absent, so it is tapped only when found.
        if (auto* button = world.FindObject(answer)) Tap(*button->Find<engine::Button>());
        Run(0.3);
    }
    input.SetButton("D", true);
    Run(1);
    EXPECT_GT(mecha.Position().x, BornPlaceManager::BornPlaceMIns()->BornPosition().x + 2);
}

TEST_F(PlayerTest, DoesNotComeHomeFiring) {
    input.SetButton("Pad R2", true);
    Run(0.5);
    ASSERT_EQ(mecha.CurrentWeapon()->WeaponWorkState(), StateOfWeaponWork::Firing);
    MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
    // Released only after the way home has begun, so the weapon is still firing when the mecha is
    // sent back.
    input.SetButton("Pad R2", false);
    WaitUntilItIsHome();
    EXPECT_EQ(mecha.CurrentWeapon()->WeaponWorkState(), StateOfWeaponWork::Idle);
}

// Keys are mashed and parts changed in the middle of whatever runs, until it dies or gives up.
TEST_F(PlayerTest, NothingOfAWildRunIsLeftAtHome) {
    using ZoDirovu::Data::EquipmentData;
    const char* const keys[] = {"W", "A", "D", "Pad R2", "Left Shift", "Q", "Space", "Tab", "F"};
    const char* const mishaps[] = {
        "heal",       "heal; hurt 70", "buff ShutDown player", "buff Chill player",
        "enemy 1101", "clear",         "automaton 5"};
    std::vector<uint32_t> parts;
    for (uint32_t id : EquipmentData::Instance().Fixed().Keys())
        if (id % 100 == 10) parts.push_back(id); // no skins

    // The fixed seed gives the same numbers in every run, so a failure can be repeated.
    std::mt19937 dice(2);
    const auto oneOf = [&](const auto& things) { return things[dice() % std::size(things)]; };
    const float speed = mecha.CurMoveSpeed;
    for (int turn = 0; turn < 400 && mecha.IsAlive(); turn++) {
        input.SetButton(oneOf(keys), dice() % 2);
        // Parts come every 6th turn and mishaps every 15th, so on turns 0, 30, 60 and so on both
        // fall together.
        if (turn % 6 == 0) Order(fmt::format("give {}", oneOf(parts)));
        if (turn % 15 == 0) Order(oneOf(mishaps));
        Frames(1 + int(dice() % 8));
    }
    // A dead mecha comes home by itself; a living one has to be sent.
    if (mecha.IsAlive()) MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
    // A key still held would go on acting at home, and the weapon might not be idle when it is
    // checked.
    for (const char* key : keys) input.SetButton(key, false);
    WaitUntilItIsHome();
    mecha.ReplaceArmorAndEngine();

    EXPECT_EQ(mecha.TotalMass(), 2200);
    EXPECT_FLOAT_EQ(mecha.CurMoveSpeed, speed);
    EXPECT_EQ(mecha.ShieldValue(), 60);
    EXPECT_EQ(mecha.StructValue(), 140);
    EXPECT_EQ(mecha.CurElecMaxLim, 25);
    EXPECT_EQ(mecha.GetCurrentSpecialFuncType(), SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL);
    EXPECT_EQ(mecha.CurrentWeapon()->WeaponWorkState(), StateOfWeaponWork::Idle);
    EXPECT_EQ(mecha.UnuseWeapon()->WeaponWorkState(), StateOfWeaponWork::Stored);
    EXPECT_TRUE(mecha.MoveConditionByGO() && mecha.CanFire && mecha.CanRotateWeapon());
    EXPECT_FALSE(mecha.Invincible || mecha.IsInvisible() || mecha.IsShutDown() || mecha.IfHasAm());
    EXPECT_TRUE(mecha.BuffPool().Spawned().empty());
    EXPECT_TRUE(BattleInfoShowMng::Instance()->IfOpenWeaponRotHUD());
    EXPECT_EQ(engine::TimeScale(), 1);
}
