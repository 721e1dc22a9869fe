/*
 * Plays whole runs to check what each mecha's own enhancement, the gifts from people and the
 * challenge do, and that they end when they should. The fixture's helpers work the game as a
 * player would, through touches, sticks and typed orders, and the tests read the mecha's values
 * before and after. Many tests go home and launch again, because a bonus that is added twice or
 * left behind shows only in a later run. The last ones restart the game on a temporary data folder
 * to see what was saved.
 */
#include "equipment/progression/enhancement_providers.h"
#include "equipment/progression/equipment_delivery.h"
#include "ui/screens/testing/played_screens.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Enhancements : ScreensTest {
    static NPCEnhancementProvider& People() { return NPCEnhancementProvider::Instance(); }
    static bool Owns(uint32_t id) { return Mecha().InventoryEquipmentIds().contains(id); }

    // The two seconds give the enemy time to arrive and become ready, so that its values can be
    // compared.
    Enemy& ReadyEnemy(uint32_t id) {
        Enemy& enemy = *Room().CallUp(id, {-9, 3});
        Run(2);
        return enemy;
    }
    bool Dashes() {
        const engine::Vec3 before = Mecha().Position();
        Touch("EngineSkillStick");
        // The dash is judged by distance: the mecha must have moved by more than 1 after the
        // touch.
        return Length(Mecha().Position() - before) > 1;
    }
    bool FiresAtTheBoilerUntil(std::function<bool()> isDone) {
        const auto& stick = engine::Rectangle::Of(Named("FiringJoystick"));
        Hold(1, stick);
        // The stick is pushed 90 from its centre, in the direction from the mecha to the target,
        // so the shots go there wherever the mecha stands.
        Slide(1,
              CenterOf(stick) + Normalized((Target(2).Position() - Mecha().Position()).XY()) * 90);
        // It fires until the condition holds, for 7 seconds at most. The finger is lifted in
        // either case, so a miss doesn't leave the weapon firing into the next step.
        const bool hasHappened = RunUntil(isDone, 7);
        Lift(1);
        return hasHappened;
    }
    void RunAgain(double seconds = 3) {
        GoHome();
        Launch(seconds);
    }
    void Buy(std::string_view orders) {
        Touch("AvatarWidget");
        Touch("NatureAbilityTab");
        Order(orders);
        Touch("CloseBtn");
    }
};

bool IsDashBanned() {
    return Kelvane::GlobalBool::Instance()[GlobalBoolName::IsBanCommonEngineDash].Value();
}

} // namespace

// 4400 and half as much again is 6600. It is read soon after the launch and again three seconds
// later, and 4400 is expected at home each time, so the bonus may neither be added twice nor be
// carried over.
TEST_F(Enhancements, TheMuleCarriesHalfAsMuchAgainInEveryRunAndDashesAtItsBest) {
    ChangeTo(1001);
    for (int run = 0; run < 3; run++) {
        EXPECT_EQ(Mecha().CurMaxCarryWeight, 4400);
        Launch(0.5);
        EXPECT_EQ(Mecha().CurMaxCarryWeight, 6600);
        Run(3);
        EXPECT_EQ(Mecha().CurMaxCarryWeight, 6600);
        EXPECT_FALSE(Dashes());
        GoHome();
    }
    Mechas().AddExp(1400);
    Launch();
    EXPECT_NEAR(Mecha().CurMaxCarryWeight, 8448, 1);
    EXPECT_TRUE(Dashes());
}

TEST_F(Enhancements, TheMuleIsProtectedOnTheMoveAsLongAsItsRunLasts) {
    const auto protectionOnTheMove = [&] {
        const auto& stick = engine::Rectangle::Of(Named("MovementJoystick"));
        Hold(1, stick);
        Slide(1, CenterOf(stick) + engine::Vec2{90, 0});
        Run(0.3);
        // The value is read while the stick is still held, as the protection is for moving. The
        // second after the lift lets the mecha come to rest before the next reading.
        const float protection = Mecha().CurDamageVoidRate;
        Lift(1);
        Run(1);
        return protection;
    };
    ChangeTo(1001);
    for (int run = 0; run < 2; run++) {
        Launch();
        EXPECT_EQ(protectionOnTheMove(), 0.25f);
        EXPECT_LT(Mecha().CurDamageVoidRate, 0.25f); // what its legs give who stands
        GoHome();
        // At home the same walk gives nothing, so the bonus has ended with the run.
        EXPECT_EQ(protectionOnTheMove(), 0);
    }
    ChangeTo(1000);
    Launch();
    EXPECT_EQ(protectionOnTheMove(), 0);
}

TEST_F(Enhancements, NothingStaysOfTheLastMecha) {
    ChangeTo(1001);
    EXPECT_TRUE(IsDashBanned());
    // This starts a load that is no longer wanted by the time it finishes. It must then be undone,
    // or the ban on dashing would pass to mecha 1000.
    Mechas().Install(Mecha(), 1001, false);
    ChangeTo(1000); // while that one still loads
    Launch();
    EXPECT_FALSE(IsDashBanned() || world.FindFirst<HerculesLevelEnhancement>());
    EXPECT_EQ(Mecha().CurMaxCarryWeight, 3600);
}

TEST_F(Enhancements, TheStoveIsStrongWhileOverheatedAndSoAreItsEnemies) {
    struct Case {
        int moreLevels;
        float longer, enemies, critical;
    };
    // The levels add up from case to case: none, then 9, then 14 more than at the start. That is
    // why the last case, with its 5, has the strongest values.
    for (const Case& at :
         {Case{0, 1.5f, 1.2f, 1.5f}, {9, 1.68f, 1.2f, 1.5f}, {5, 1.8f, 1.15f, 3}}) {
        ChangeTo(1003, at.moreLevels);
        Launch();
        EXPECT_FLOAT_EQ(Mecha().GlobalOverHeatTimeRate.Value(), at.longer);
        EXPECT_FLOAT_EQ(ReadyEnemy(1101).GlobalDamageRate.Value(), at.enemies);
        // Before the overheating the weapon's damage rate is plain. It must rise to 1.5 only
        // afterwards.
        EXPECT_EQ(Mecha().GlobalWDmgRate.Value(), 1);
        Mecha().OverheatCurWeapon();
        Frames(3);
        EXPECT_EQ(Mecha().GlobalWDmgRate.Value(), 1.5f);
        EXPECT_EQ(Mecha().GlobalCritDmgDeltaValue.Value(), at.critical);
    }
}

TEST_F(Enhancements, TiptoeIsStrongUnderALoadThatGrowsWithItsLevel) {
    ChangeTo(1009);
    Launch();
    EXPECT_EQ(Mecha().GlobalElecRecoverDeltaV.Value(), 1.5f);
    Order("give 1000410"); // 66 % of its load
    Run(0.2);
    EXPECT_EQ(Mecha().GlobalElecRecoverDeltaV.Value(), 0);

    // The same load that cost the bonus above is now within the limit, 14 levels higher.
    ChangeTo(1009, 14);
    Launch();
    Order("give 1000410");
    Run(0.2);
    EXPECT_EQ(Mecha().GlobalElecRecoverDeltaV.Value(), 2);
    EXPECT_EQ(Mecha().GlobalCritDmgDeltaValue.Value(), 3);
}

TEST_F(Enhancements, TheBouncerHealsByItsBladesAndIsSentOne) {
    constexpr uint32_t rifle = 1000210, tinOpener = 1001310, bellRinger = 1001410;
    // The structure is set to 10 and a hit of 100 is reported without a shot, so the result reads
    // as a percentage: 10 means that a tenth of the damage was healed.
    const auto healedByAHundred = [](uint32_t weapon) {
        Mecha().InstallWeapon(weapon, {});
        Mecha().AdjustCurStructV(10);
        Mecha().TriggerOnDmgAvaPAb(Target(1), 100, {});
        return Mecha().StructValue() - 10;
    };
    ChangeTo(1010, 5);
    Launch();
    EXPECT_NEAR(healedByAHundred(tinOpener), 10, 1);
    // The rifle shows that the healing belongs to the blades and not to every weapon.
    EXPECT_EQ(healedByAHundred(rifle), 0);
    EXPECT_FLOAT_EQ(Mecha().GlobalCritDmgDeltaValue.Value(), 0.25f);
    EXPECT_TRUE(Owns(tinOpener));

    // What the player has paid for isn't the mecha's to withdraw.
    GoHome();
    // One tin opener is registered here as the player's own. The change of level replaces the
    // mecha's gift by the bell ringer, and this one has to survive it.
    EquipmentDelivery::Instance()->RegisterDelivery(tinOpener);
    ChangeTo(1010, 9);
    EXPECT_THAT(EquipmentDelivery::Instance()->DeliveryIds(), ElementsAre(tinOpener));
    Launch();
    EXPECT_TRUE(Owns(bellRinger)) << "the better one comes at once";
    EXPECT_THAT(EquipmentDelivery::Instance()->DeliveryIds(), IsEmpty());
    EXPECT_NEAR(healedByAHundred(tinOpener), 20, 1);
    EXPECT_FLOAT_EQ(Mecha().GlobalCritDmgDeltaValue.Value(), 1);
    RunAgain();
    // In the next run only the mecha's gift comes again. The tin opener was delivered once and is
    // used up.
    EXPECT_TRUE(Owns(bellRinger) && !Owns(tinOpener));

    // After one second the gift is still on its way, so changing the mecha now has to withdraw it.
    RunAgain(1);
    ChangeTo(1000);
    EXPECT_THAT(EquipmentDelivery::Instance()->DeliveryIds(), IsEmpty());
}

TEST_F(Enhancements, TheMeterReaderHoldsMorePowerWithFiveElectricAbilitiesInEveryRun) {
    // This measures the bonus by taking the enhancement away, so it can be called only once, at
    // the end of the test.
    const auto extra = [] {
        const float with = Mecha().CurElecMaxLim;
        MechaEnhancementProvider::Instance().Unapply(1008);
        return with - Mecha().CurElecMaxLim;
    };
    ChangeTo(1008, 2);
    Launch();
    // Five abilities, but only four of them electric: 220100 is of another kind. The next step
    // swaps it for a fifth electric one, so the number stays the same and the 24 can come only
    // from the kind.
    Buy("give 230100 230102 230109 230200 220100");
    const float withFourElectric = Mecha().CurElecMaxLim;
    Buy("take 220100; give 230201");
    EXPECT_EQ(Mecha().CurElecMaxLim, withFourElectric + 24);
    Buy("take 230201");
    EXPECT_EQ(Mecha().CurElecMaxLim, withFourElectric);
    Buy("give 230201");

    // The abilities of the first run are gone, so the count has to start again and reach five once
    // more.
    RunAgain();
    Buy("give 230100 230102 230109 230200 230201");
    EXPECT_EQ(extra(), 24);
}

TEST_F(Enhancements, TheFridgeChillsWhatItHitsOnceItHasEnoughCoolAbilities) {
    const auto isChilled = [] { return !Target(2).ColdSlowBuffList.IsEmpty(); };
    ChangeTo(1006, 14);
    Launch();
    Buy("give 210100 210101 210102");
    // Three cool abilities aren't enough. Since the chill must not appear, this waits the full 7
    // seconds, and the fourth ability then brings it.
    EXPECT_FALSE(FiresAtTheBoilerUntil(isChilled));
    Buy("give 210201");
    EXPECT_TRUE(FiresAtTheBoilerUntil(isChilled));
}

TEST_F(Enhancements, TheHotPotStokesWhatBurnsOnceItHasEnoughHeatAbilities) {
    const auto flares = [&] { return Shows("Flare"); };
    ChangeTo(1007, 14);
    Launch();
    Buy("give 220200 220101 220102");
    EXPECT_FALSE(FiresAtTheBoilerUntil(flares));
    Buy("give 220201");
    // An assertion that ends the test, as the burning and the damage below mean nothing without a
    // flare.
    ASSERT_TRUE(FiresAtTheBoilerUntil(flares));
    EXPECT_TRUE(Target(2).FlameDotBuff);
    Target(2).DespawnAllBuff(); // or the next burn may fall into this moment
    const int before = Target(2).StructValue();
    Run(0.1);
    EXPECT_EQ(before - Target(2).StructValue(), 40);
}

TEST_F(Enhancements, TheChallengeStrengthensNewEnemiesAndEndsOnlyItsOwnBuffs) {
    Order("invincible");
    auto& table = ZoDirovu::Data::LevelEnhancementData::Instance();
    // This enemy is there before the challenge is applied, so its rate has to stay 1.
    Enemy& earlier = ReadyEnemy(2101);
    auto applying = table.Apply(3001);
    Frames(2);
    Enemy& first = ReadyEnemy(1101);
    // 42 is one and a half times the 28 that the same enemy has at the end, without the challenge.
    EXPECT_EQ(first.StructValue(), 42);
    EXPECT_EQ(first.CurMaxStructV, 42);
    EXPECT_EQ(earlier.GlobalMaxStructVRate.Value(), 1);

    // A copy that has gone back to its pool, and serves somebody else.
    auto& challenge = dynamic_cast<LevelEnhancement&>(*applying.await_resume());
    first.DespawnAllBuff();
    // The damage buff is placed on the earlier enemy by itself and not by the challenge, so it
    // must still give 1.3 after the challenge has ended.
    earlier.PlaceBuff(*challenge.Object().Child("Damage"), earlier, {});
    Enemy& second = ReadyEnemy(1101);
    // This one is spawned under the challenge but gets ready only after its end, and must not be
    // strengthened any more.
    Enemy& late = *MainLevelScene::Instance()->SpawnEnemy(1101, {4, 3});
    table.Unapply(challenge);
    late.ActiveAndGetReady();
    EXPECT_EQ(second.CurMaxStructV, 28);
    EXPECT_EQ(late.CurMaxStructV, 28);
    EXPECT_FLOAT_EQ(earlier.GlobalDamageRate.Value(), 1.3f);
}

TEST_F(Enhancements, GiftsDoWhatTheySayUntilTheirBattlesOrTheRunAreOver) {
    // 2001 is asked for twice and counts once. 3001 isn't for people to offer, so it is refused,
    // which leaves nine gifts.
    for (uint32_t id : {2001, 2001, 2002, 2003, 2004, 2005, 2006, 2007, 2008, 2009, 3001})
        People().Apply(id);
    Frames(2);
    const Player& mecha = Mecha();
    EXPECT_EQ(mecha.CurMaxStructV, 168);
    EXPECT_EQ(mecha.CurMaxShieldV, 78);
    EXPECT_FLOAT_EQ(mecha.GlobalHeatIncreaseRate.Value(), 0.85f);
    // The enemy 1101 keeps its full structure although 2101 drops to 0.8: the gift weakens only
    // some enemies, and the refused 3001 strengthens none.
    EXPECT_FLOAT_EQ(ReadyEnemy(1101).GlobalMaxStructVRate.Value(), 1);
    EXPECT_FLOAT_EQ(ReadyEnemy(2101).GlobalMaxStructVRate.Value(), 0.8f);
    // All nine are taken, so there is nothing left to offer.
    EXPECT_THAT(People().PickDropableIds(3), IsEmpty());

    // One gift is counted in battles: the rate is still 1.4 after the first and the second, and
    // back to 1 after the third.
    for (const float damage : {1.4f, 1.4f, 1.0f}) {
        Order("fight; clear");
        EXPECT_FLOAT_EQ(mecha.GlobalDamageRate.Value(), damage);
    }
    RunAgain();
    EXPECT_EQ(mecha.CurMaxStructV, 140);
    // Leaving the dungeon has withdrawn the gifts, so all nine can be offered again. Asking for 20
    // gives just those that there are.
    EXPECT_EQ(People().PickDropableIds(20).size(), 9u);
}

TEST(Mechas, HaveTheirEnhancementAgainAfterARestart) {
    engine::TemporaryDataFolder device;
    // The first game ends with its block, so the second one can know the mecha only from the data
    // folder.
    for (const uint32_t mecha : {1008, 1010}) { // these listen to a window and to the delivery
        {
            PlayedScreens game;
            game.ChangeTo(mecha);
            game.Run(0.2);
        }
        PlayedGame game;
        game.ArriveAtHome();
        const auto& applied = MechaEnhancementProvider::Instance().IdToInstance();
        // Only the saved mecha's enhancement may be applied. The other id of the loop is checked
        // too, as something left from the previous round would show there.
        EXPECT_TRUE(applied.contains(mecha) && !applied.contains(mecha == 1008 ? 1010 : 1008));
    }
}

// The game ends while the bouncer's weapon may still be on its way. After the restart no delivery
// may be waiting, or another mecha would receive it.
TEST(Delivery, LeavesNoWeaponOfTheBouncersToTheNextMechaWhenTheGameEndsInItsFirstRooms) {
    engine::TemporaryDataFolder device;
    {
        PlayedScreens game;
        game.ChangeTo(1010);
        game.Launch();
    }
    const PlayedScreens game{PlayedScreens::InTheHall()};
    EXPECT_THAT(EquipmentDelivery::Instance()->DeliveryIds(), IsEmpty());
}

TEST(Delivery, WaitsOverARestartAndARunThatEndsAtOnceAndComesOnce) {
    constexpr uint32_t k_ofAnotherVersion = 1999910;
    engine::TemporaryDataFolder device;
    const auto isOwned = [] {
        return Player::Current()->InventoryEquipmentIds().contains(1000410);
    };
    {
        PlayedScreens game;
        game.Run(3);
        game.GoHome();
        EquipmentDelivery::Instance()->RegisterDelivery(1000410);
        EquipmentDelivery::Instance()->RegisterDelivery(k_ofAnotherVersion);
        game.Run(0.2);
    }
    PlayedScreens game;
    // This run ends after one second, before anything is delivered, so both ids must still be
    // waiting in the order in which they were registered.
    game.Run(1);
    game.GoHome();
    EXPECT_THAT(EquipmentDelivery::Instance()->DeliveryIds(),
                ElementsAre(1000410, k_ofAnotherVersion));
    // The delivery comes between 2 and 2.5 seconds after the launch, so it is looked for on both
    // sides of that moment.
    game.Launch(2);
    EXPECT_FALSE(isOwned());
    game.Run(0.5);
    EXPECT_TRUE(isOwned());
    // The second id isn't delivered, but it isn't thrown away either: it stays on the list.
    EXPECT_THAT(EquipmentDelivery::Instance()->DeliveryIds(), ElementsAre(k_ofAnotherVersion));
    game.GoHome();
    game.Launch();
    // A delivery is for one run. In the next one the weapon doesn't come again.
    EXPECT_FALSE(isOwned());
}
