/*
 * Checks how armor points react to hits, repairs, changes of armor and shrinking maxima. Points
 * are compared as pairs of shield and structure, and the starting armor has 60 and 140.
 */
#include "engine/drawing/sprite_renderer.h"
#include "equipment/testing/mecha_test.h"

struct ArmorTest : MechaTest {
    using enum TypeOfDmgOrHeal;
};

TEST_F(ArmorTest, ShieldTakesATenthOffAndTheRestGoesOnToTheStructure) {
    EXPECT_EQ(Points(), std::pair(60, 140));
    // A tenth off makes 45, all taken by the shield. The 100 below arrives as 90: 15 end the
    // shield and 75 reach the structure. The last 10 meet no shield and count in full.
    Hurt(50);
    EXPECT_EQ(Points(), std::pair(15, 140));
    Hurt(100);
    EXPECT_EQ(Points(), std::pair(0, 65));
    EXPECT_EQ(Armor().FinalHurtVThisTime(), 90);
    Hurt(10);
    EXPECT_EQ(Points(), std::pair(0, 55));
}

TEST_F(ArmorTest, HitsOfOneKindLeaveTheOtherPointsAlone) {
    Hurt(30, OnlyStruct);
    EXPECT_EQ(Points(), std::pair(60, 110));
    // What exceeds the shield is lost, not passed on; with the shield gone, the next such hit
    // arrives as 0.
    Hurt(500, OnlyShield);
    EXPECT_EQ(Points(), std::pair(0, 110));
    Hurt(500, OnlyShield);
    EXPECT_EQ(Armor().FinalHurtVThisTime(), 0);
    EXPECT_TRUE(Mecha().IsAlive());
}

TEST_F(ArmorTest, KnowsWhichHitWouldBeTheLast) {
    // A Normal hit has 60 + 140 = 200 points to get through: 199 leaves 1, 200 leaves none.
    const std::tuple<TypeOfDmgOrHeal, int, bool> hits[] = {{Normal, 199, false},
                                                           {Normal, 200, true},
                                                           {OnlyStruct, 139, false},
                                                           {OnlyStruct, 140, true},
                                                           {OnlyShield, 999, false}};
    for (const auto& [type, damage, kills] : hits)
        EXPECT_EQ(Armor().CheckDmgCauseDeathThisTime(type, damage), kills) << damage;

    Hurt(139, OnlyStruct);
    EXPECT_FALSE(Mecha().IsDying());
    Hurt(1, OnlyStruct);
    EXPECT_TRUE(Mecha().IsDying());
}

TEST_F(ArmorTest, RepairsFillTheStructureFirst) {
    const std::tuple<TypeOfDmgOrHeal, int, std::pair<int, int>> repairs[] = {
        {Normal, 5, {0, 135}},
        {Normal, 50, {40, 140}},
        {OnlyStruct, 50, {0, 140}},
        {OnlyShield, 100, {60, 130}}};
    for (const auto& [type, value, points] : repairs) {
        // Every repair starts from 0 and 130. Of a Normal 50, 10 fill the structure and 40 go to
        // the shield.
        Armor().SetArmorAssignedShield(0);
        Armor().SetArmorAssignedStruct(130);
        Mecha().BeHealed({}, type, value);
        EXPECT_EQ(Points(), points);
    }
}

TEST_F(ArmorTest, ComesFullKeepsItsPointsWhileItIsOffAndIsNewInTheNextRun) {
    Wear(2000610);
    EXPECT_EQ(Points(), std::pair(20, 270));
    Hurt(15);
    Hurt(40, OnlyStruct);
    Wear(2000210);
    EXPECT_EQ(Points(), std::pair(60, 140));
    Wear(2000610);
    EXPECT_EQ(Points(), std::pair(5, 230));

    Wear(2000210);
    // Discards the armor that is off, and its kept 5 and 230 with it.
    Equipment::DestoryAllNotInstalled();
    Wear(2000610);
    EXPECT_EQ(Points(), std::pair(20, 270));
}

TEST_F(ArmorTest, ShrinkingMaximaCutThePointsButNotBelowTheirLimits) {
    // 140 * 0.1 = 14 is raised to the lower limit of 50, while 60 * 0.5 = 30 stands.
    Mecha().GlobalMaxStructVRate *= 0.1f;
    Mecha().GlobalMaxShieldVRate *= 0.5f;
    Mecha().EffectOnMaxStructV();
    Mecha().EffectOnMaxShieldV();
    EXPECT_EQ(Points(), std::pair(30, 50));
    EXPECT_EQ(Mecha().CurMaxStructV, 50);
}

TEST_F(ArmorTest, TakenOffInAShutdownItNoLongerFlashesWhenItIsWornAgain) {
    game.Order("buff ShutDown player");
    Mecha().EnableUnstoppableVisionEffect();
    Wear(2000610);
    game.Run(5);
    Wear(2000210);
    // Long enough for an effect still tied to this armor to show in its colour or outline.
    game.Run(0.05);
    EXPECT_EQ(Armor().MySpriteRender().Color(), engine::k_white);
    EXPECT_EQ(Armor().MySpriteRender().Shading().Outline, 0);
}
