/*
 * Checks parts by wearing them on a test mecha and watching what the player would notice: rates,
 * points, heat, projectiles, icons. Two tables cover the parts whose effect shows in one reading,
 * and the other tests play out a short scene. A scene puts a part on by its id, causes the event,
 * lets game time run and then compares. Times are chosen just before and just after the moment at
 * which an effect should start or end.
 */
#include "enemies/enemy.h"
#include "engine/pool.h"
#include "equipment/testing/mecha_test.h"
#include "ui/hud/player_buff_state_node.h"

// Each part does what its words say.
struct PartsWords : MechaTest {
    using enum TypeOfDmgOrHeal;

    void SetUp() override {} // the targets stay

    Enemy& Mite(engine::Vec2 place = {3, 0}) { return *game.Room().CallUp(1101, place); }
    // The mecha is passed as the one who hits, so that effects tied to the player's hits and kills
    // can answer.
    static void Strike(Enemy& enemy, int damage) {
        enemy.GetHittedJudgement(static_cast<BasicAvatar&>(Mecha()), {Normal, damage});
    }
    // Counts the player's projectiles that are spawned at this moment and bear that name.
    static int Flying(std::string_view shot) {
        return int(std::ranges::count(MainLevelScene::Instance()->PlayerProjectilePool().Spawned(),
                                      shot, &engine::SceneObject::Name));
    }
};

TEST_F(PartsWords, CoresThatKeepAValue) {
    struct Row {
        uint32_t id;
        float (*read)();
        float value;
    };
    // An id may come twice when its part changes two values. The first row expects two factors
    // multiplied: 1.4 * 1.12 = 1.568.
    const Row rows[] = {
        {4000210, [] { return float(Mecha().GlobalMoveSpeedRate); }, 1.4f * 1.12f},
        {4000310, [] { return Mecha().CurElecMaxLim; }, 50},
        {4000310, [] { return Mecha().CurElecRecover; }, 1},
        {4000610, [] { return Weapon().CurrentHeatRecoveringTime(); }, 1.3f},
        {4000710, [] { return float(Mecha().GlobalDamageRate); }, 1}, // with two weapons
        {4001010, [] { return Mecha().CurDmgRateToDotObj; }, 1.25f},
        {4001510, [] { return float(Mecha().GlobalDamageRate); }, 1.25f},
        {4001610, [] { return Mecha().CurDamageVoidRate; }, 0.25f},
    };
    for (const Row& row : rows) {
        Wear(row.id);
        EXPECT_NEAR(row.read(), row.value, 0.001f) << row.id;
    }
}

TEST_F(PartsWords, PartsThatGiveAndTakePoints) {
    // The pair is shield, then structure, as expected after the event from a start of 30 and 100.
    // In the last row two hits of 20 cost 35, not 40: 20 for the first and 15 for the second,
    // which fits a quarter off once the part has answered the first.
    const std::tuple<uint32_t, std::function<void()>, std::pair<int, int>> rows[] = {
        {4000410, [] { Mecha().TriggerOnPlayerOutOfCombat(); }, {30, 108}},
        {4000510, [this] { Strike(Mite(), 500); }, {34, 100}},
        {4000810, [] { Legs().KeyFunc_PressSkillKey(); }, {34, 100}},
        {4001510, [] { Mecha().TriggerOnEnterUnexpRoomPAb(); }, {30, 96}},
        {4001810, [] { Armor().ReadyToReleaseSkill(); }, {25, 100}}, // the armor takes a tenth off
        {2000610, [] { Hurt(20, OnlyStruct), Hurt(20, OnlyStruct); }, {20, 65}},
    };
    for (const auto& [id, happen, points] : rows) {
        Wear(id);
        // Set after Wear and before the event, so that a row starts from the same points whatever
        // the row before it did.
        Armor().SetArmorAssignedShield(30);
        Armor().SetArmorAssignedStruct(100);
        happen();
        EXPECT_EQ(Points(), points) << id;
        // Time runs after the check, so the row measures what the event does at once.
        game.Run(1);
    }
}

TEST_F(PartsWords, SoloCountsTheWeaponsThatStay) {
    Wear(4000710);
    // With one weapon left the rate is 1.35. It must fall back to 1 as soon as the second returns,
    // without any time passing.
    Mecha().UninstallEquipment({1000310});
    EXPECT_FLOAT_EQ(Mecha().GlobalDamageRate, 1.35f);
    Mecha().InstallWeapon({}, 1000310);
    EXPECT_FLOAT_EQ(Mecha().GlobalDamageRate, 1);
}

TEST_F(PartsWords, ExtinguisherChillsTheNeighboursWithoutHurtingThem) {
    Wear(4000610);
    game.Target().AssignNewPosition({3, 0});
    const int structure = game.Target().StructValue();
    Weapon().GetExtraHeatToOH();
    // The target stands 3 away and must be chilled within 0.6 seconds, with its structure
    // unchanged.
    game.Run(0.6);
    EXPECT_EQ(game.Target().ColdSlowBuffList.Count(), 1);
    EXPECT_EQ(game.Target().StructValue(), structure);
}

TEST_F(PartsWords, PaperPlaneTakesOffAfterFourSecondsOfFireAboveGround) {
    Wear(4000910);
    HoldFire(3.9);
    // The fire adds up to 3.9 + 0.2 = 4.1 seconds, yet nothing may take off, since the mecha is at
    // 50 when the fourth second is passed.
    Mecha().AssignNewPosition({50, 0});
    HoldFire(0.2);
    EXPECT_FALSE(Mecha().IfHasAm());
    ReleaseFire();
    Mecha().AssignNewPosition({0, 0});
    // After the release the count starts anew: 3.8 seconds are too few, and 3.8 + 0.4 = 4.2 are
    // enough.
    HoldFire(3.8);
    EXPECT_FALSE(Mecha().IfHasAm());
    HoldFire(0.4);
    EXPECT_TRUE(Mecha().IfHasAm());
}

TEST_F(PartsWords, SecondBreakfastIsServedOnce) {
    Wear(4001110);
    Hurt(500);
    game.Run(4);
    // The first deadly hit leaves the mecha free to act with 43 structure and no shield. The
    // second, equally strong, finds the core used up.
    EXPECT_EQ(Points(), std::pair(0, 43));
    EXPECT_TRUE(IsFree());
    Hurt(500);
    EXPECT_TRUE(Mecha().IsDying());
}

TEST_F(PartsWords, SecondBreakfastShowsThatItRestsAlsoWhenItIsPutBack) {
    const auto icon = [&] { return game.world.FindFirst<PlayerBuffStateNode>(); };
    Wear(4001110);
    Hurt(500);
    game.Run(4);
    // Another core takes its place and the icon must go. It must be back with the first core,
    // although no new hit has come in between.
    Wear(4000310);
    EXPECT_FALSE(icon());
    Wear(4001110);
    EXPECT_TRUE(icon());
}

TEST_F(PartsWords, CoffeeBreakLastsAsLongAsASip) {
    Wear(4001210);
    Weapon().IncreaseHeat(50);
    Mecha().ClickSpecialKeyFunc();
    // The slowdown must still hold after 68 frames and be over after 68 + 8 = 76.
    game.Frames(68);
    EXPECT_FLOAT_EQ(engine::TimeScale(), 0.3f);
    game.Frames(8);
    EXPECT_EQ(engine::TimeScale(), 1);
}

TEST_F(PartsWords, DrainOpensWhereAnEnemyHasFallen) {
    Wear(4001310);
    // One kill need not open a whirlpool, so mites are felled at the same spot until one is seen,
    // 60 at most.
    for (int kills = 0; kills < 60 && !Flying("Whirlpool"); kills++) Strike(Mite({-6, 0}), 500);
    Enemy& neighbour = Mite({-8.5f, 0});
    game.Run(2);
    // The neighbour starts 2.5 away from the fallen and must end within 0.8 of that spot, so it
    // has been drawn at least 1.7.
    EXPECT_NEAR(neighbour.Position().x, -6, 0.8f);
}

TEST_F(PartsWords, ReturnToSenderAnswersTheAttacker) {
    Wear(4001410);
    Enemy& attacker = game.Target(2);
    const int structure = attacker.StructValue();
    Mecha().GetHittedJudgement(static_cast<BasicAvatar&>(attacker), {Normal, 5});
    game.Run(0.4);
    // The answer is 30 whereas the hit was 5, so the damage is not simply thrown back.
    EXPECT_EQ(attacker.StructValue(), structure - 30);
}

TEST_F(PartsWords, PaperweightBansTheDashOfEachNewEngineUntilItGoes) {
    Wear(4001610);
    // The second engine is put on while the core stays, which shows that the ban reaches an engine
    // that arrives later.
    for (const uint32_t engine : {3000310, 3000810}) {
        Wear(engine);
        game.Run(0.3);
        // The condition is evaluated by hand before the ability is asked, here and again after the
        // core has gone.
        Legs().CheckAAbExeCondition();
        EXPECT_FALSE(Legs().ExtraAbility()->CanReleaseSkill());
    }
    Mecha().UninstallEquipment({4001610});
    Legs().CheckAAbExeCondition();
    EXPECT_TRUE(Legs().ExtraAbility()->CanReleaseSkill());
}

TEST_F(PartsWords, HotPotatoIsPassedFromWeaponToWeapon) {
    Wear(4001710);
    Mecha().ClickSpecialKeyFunc();
    EXPECT_EQ(Weapon().HeatState(), StateOfHeat::OverHeat);
    Mecha().SwitchWeapon();
    // Half a second after the switch the other weapon must be overheated too, though nothing has
    // heated it here.
    game.Run(0.5);
    EXPECT_EQ(Weapon().EquipmentID(), 1000310u);
    EXPECT_EQ(Weapon().HeatState(), StateOfHeat::OverHeat);

    game.Run(3); // the stored one has gone on to recover
    EXPECT_FLOAT_EQ(Mecha().GlobalDamageRate, 1.3f);
}

TEST_F(PartsWords, StrongTeaRaisesTheSkillsForThreeSeconds) {
    Wear(4001810);
    Mecha().ClickSpecialKeyFunc();
    // The skill is still raised at 2.8 seconds and back at Lv1 by 3.2.
    game.Run(2.8);
    EXPECT_EQ(Armor().MyActiveAbility()->CurAAbLevel(), LevelOfAAb::Lv2);
    game.Run(0.4);
    EXPECT_EQ(Armor().MyActiveAbility()->CurAAbLevel(), LevelOfAAb::Lv1);
}

TEST_F(PartsWords, RelayBatonHandsOverAndReadiesTheCooling) {
    Wear(4001910);
    Weapon().IncreaseHeat(50);
    Mecha().ClickSpecialKeyFunc();
    Weapon().IncreaseHeat(128);
    Fire(0.1);
    // The burst and this wait give the handover 0.8 seconds in all.
    game.Run(0.7);
    EXPECT_EQ(Weapon().EquipmentID(), 1000310u);
    EXPECT_FALSE(Mecha().ActDissHeatIsCD());
}

TEST_F(PartsWords, PoolCueShowsAnAimLaserAsLongAsItIsInstalledAndTheWeaponIsSeen) {
    Wear(4002010);
    // Two frames pass after each change before the laser is looked at, so that it can appear or
    // vanish.
    game.Frames(2);
    EXPECT_TRUE(Weapon().AimLaserEffect());
    Mecha().HideCharacter();
    game.Frames(2);
    EXPECT_FALSE(Weapon().AimLaserEffect());
    Mecha().ShowCharacter();
    game.Frames(2);
    EXPECT_TRUE(Weapon().AimLaserEffect());
    Mecha().UninstallEquipment({4002010});
    game.Frames(2);
    EXPECT_FALSE(Weapon().AimLaserEffect());
}

TEST_F(PartsWords, MarchingOrdersFinishesAnEnemyThatHasPointsLeft) {
    Wear(4002110);
    Enemy& mite = Mite();
    for (int hits = 0; hits < 300 && mite.IsAlive(); hits++) {
        // The structure is put back to 30 before each hit of 1, so the hits cannot add up to a
        // kill: if the mite dies, the core has done it. The effect need not come on a given hit,
        // hence up to 300 tries.
        mite.SetStructValue(30);
        Strike(mite, 1);
    }
    EXPECT_TRUE(mite.IsDead());
}
