/*
 * Plays the skills of armor and engine in a running game and checks what the player would notice:
 * state, cooldown, position, shots and sounds. A test puts on a part by its id, taps or holds its
 * skill key, lets game time pass and then reads the mecha. The waiting times are part of each
 * check, since they have to fall inside or after a clip, a dash or a cooldown. Several tests
 * repeat their steps in a loop, so that a later round also proves that the earlier one left
 * nothing behind.
 */
#include "actions/gear/engine_dash.h"
#include "engine/animation/animator.h"
#include "engine/pool.h"
#include "engine/testing/authored.h"
#include "equipment/independent_part.h"
#include "equipment/testing/mecha_test.h"
#include "foundation/values/global_values.h"
#include "game/audio/audio_manager.h"
#include "projectiles/abstract_projectile.h"

struct SkillTest : MechaTest {
    using enum StateOfSkillRelease;
    using enum StateOfSwitchAnim;
    static constexpr uint32_t k_packsaddle = 2000310, k_firebox = 2000410, k_perch = 2000810;
    static constexpr uint32_t k_horseshoe = 3000310;

    // Looks the skill up at each call, so after Wear it is that of the new armor.
    static BasicBEActiveAb& ArmorSkill() { return *Armor().MyActiveAbility(); }
    // Press and release come with no frame between them, so the skill has to start from the press
    // alone.
    static void Tap(BodyEquipment& part) {
        part.KeyFunc_PressSkillKey();
        part.KeyFunc_SkillKeyUp();
    }
    // The count becomes a bool: one shot of that name or several give the same answer.
    static bool Flies(std::string_view shot) {
        return std::ranges::count(MainLevelScene::Instance()->PlayerProjectilePool().Spawned(),
                                  shot, &engine::SceneObject::Name);
    }
};

TEST_F(SkillTest, HeldSkillThatHasSpentTheLastPowerStillEndsWithItsFinger) {
    Wear(k_firebox);
    Weapon().IncreaseHeat(130);
    ArmorSkill().ElecFixedCost = 10;
    // The cost is now 10 * (1 - 0.25) = 7.5. With 7.4 the press does nothing, and with 7.5 it
    // leaves exactly 0.
    ArmorSkill().UpdateLocalElecCostVoidRate(0.25f);

    Mecha().AdjustCurElecV(7.4f);
    Armor().KeyFunc_PressSkillKey();
    EXPECT_EQ(ArmorSkill().SkillReleaseState(), NotWorking);
    Mecha().AdjustCurElecV(7.5f);
    Armor().KeyFunc_PressSkillKey();
    EXPECT_EQ(Mecha().ElectricityValue(), 0);
    // The key is still down and the power is at 0, yet the skill goes on; only the release below
    // ends it.
    game.Run(0.6);
    EXPECT_EQ(ArmorSkill().SkillReleaseState(), InReleasing);

    Armor().KeyFunc_SkillKeyUp();
    game.Run(0.5);
    EXPECT_EQ(ArmorSkill().SkillReleaseState(), NotWorking);
    EXPECT_TRUE(IsFree());
}

TEST_F(SkillTest, CooldownFollowsThePlayersParametersAndBeginsAtTheEnd) {
    // The percentage counts before the fixed value: 10 * 0.8 + 1 = 9 seconds, which lies between
    // the checks at 8.9 and 9.1. The other order would give 11 * 0.8 = 8.8 and fail the first
    // check. The 5 seconds for the engine must not count for armor.
    ArmorSkill().OriCDTime = 10;
    Mecha().EffectOnArmorPAbCDPercentParam(-0.2f);
    Mecha().EffectOnArmorPAbCDValueParam(1);
    Mecha().EffectOnEnginePAbCDValueParam(5);

    Tap(Armor());
    EXPECT_FALSE(Legs().CanReleaseSkillByGo());
    // Goes frame by frame to the end of the release, so that the 8.9 seconds below start with the
    // cooldown and not with the tap.
    while (ArmorSkill().SkillReleaseState() == InReleasing) {
        ASSERT_FALSE(ArmorSkill().IsInCD);
        game.Frames(1);
    }
    game.Run(8.9);
    EXPECT_TRUE(ArmorSkill().IsInCD);
    game.Run(0.2);
    EXPECT_FALSE(ArmorSkill().IsInCD);
}

// ---- Two forms

TEST_F(SkillTest, KneelingHoldsTheMechaUntilItGetsUpOrAllFails) {
    Wear(k_packsaddle);
    const std::function<void()> waysUp[] = {[] { Tap(Armor()); },
                                            [] { Armor().TotalFailureAllSkills(); }};
    // The second round kneels again, which works only if the first way up has given everything
    // back.
    for (const auto& getUp : waysUp) {
        Tap(Armor());
        game.Run(2);
        EXPECT_EQ(ArmorSkill().SwitchAnimState(), SwitchedState);
        EXPECT_EQ(Armor().EquipmentAnim()->State().name, "SwitchedIdle");
        EXPECT_FALSE(Mecha().CanMove);
        EXPECT_FLOAT_EQ(Mecha().CurDamageVoidRate, 0.35f);

        getUp();
        game.Run(2);
        EXPECT_EQ(Armor().EquipmentAnim()->State().name, "Idle");
        EXPECT_EQ(Mecha().CurDamageVoidRate, 0);
        EXPECT_TRUE(IsFree());
    }
}

TEST_F(SkillTest, SuspendedSwitchGoesBackToTheFormThatItCameFrom) {
    Wear(k_perch);
    // Each round suspends a switch after 0.2 seconds and expects the old form, then completes one.
    // That leaves the armor in the other form, where the next round starts.
    for (const StateOfSwitchAnim form : {Origin, SwitchedState}) {
        Tap(Armor());
        game.Run(0.2);
        Mecha().SuspendAllActiveSkill();
        game.Run(1.2);
        EXPECT_EQ(ArmorSkill().SwitchAnimState(), form);
        EXPECT_EQ(Armor().IndiePartObj()->SwitchAnimState(), form);

        Tap(Armor());
        game.Run(1.6);
        EXPECT_NE(ArmorSkill().SwitchAnimState(), form);
        EXPECT_EQ(ArmorSkill().SkillReleaseState(), NotWorking);
    }
}

TEST_F(SkillTest, ParrotFiresAlongWithTheGunOfItsForm) {
    Wear(k_perch);
    // The third round repeats the first, to show that the way back to the first form works too.
    for (const auto& [shot, other] : {std::pair("Seed", "Nut"), {"Nut", "Seed"}, {"Seed", "Nut"}}) {
        Mecha().TriggerExtraFuncOnWeaponFire();
        game.Frames(2);
        EXPECT_TRUE(Flies(shot));
        EXPECT_FALSE(Flies(other));
        Tap(Armor()); // in the middle of its shot
        // Long enough for the switch to end and for the last shot to be gone, as the next round
        // expects none of that name.
        game.Run(1.6);
    }
}

TEST_F(SkillTest, ParrotThatIsTakenOffAsItFiresComesBackAtRest) {
    Wear(k_perch);
    Mecha().TriggerExtraFuncOnWeaponFire();
    // No frame runs between the order to fire and the change of armor, so the shot is still
    // pending when the part goes.
    Wear(k_firebox);
    Wear(k_perch);
    game.Run(0.3);
    EXPECT_FALSE(Flies("Seed"));
    EXPECT_TRUE(Armor().IndiePartObj()->CheckAnimIsIdleTag());
}

// ---- Dashes

TEST_F(SkillTest, OnlyASlantedStickSteersADash) {
    Wear(3001010);
    for (const auto& [stick, steers] : {std::pair(engine::Vec2{0, 1}, false), {{1, 1}, true}}) {
        Mecha().AssignNewPosition({});
        // Gives the dash a way to the right, so that a rise in y can come only from the stick held
        // during the dash.
        Walk({1, 0}, 0.1);
        Tap(Legs());
        Walk(stick, 0.6);
        EXPECT_EQ(Mecha().Position().y > 1, steers);
        game.Run(3);
    }
}

TEST_F(SkillTest, CommonDashGoesTheLastWayAndLeavesTheMechaFree) {
    Wear(k_horseshoe);
    Walk({1, 0}, 0.1);
    // Taken after the walk, so that the distance below is that of the dash alone.
    const engine::Vec3 start = Mecha().Position();
    Tap(Legs());
    game.Run(0.5);
    EXPECT_NEAR(Mecha().Position().x - start.x, 3.3f, 0.4f);
    EXPECT_EQ(Mecha().Position().y, start.y);
    EXPECT_TRUE(Legs().ExtraAbility()->IsInCD);
    EXPECT_FALSE(ArmorSkill().IsInCD);
    EXPECT_TRUE(IsFree());
}

TEST_F(SkillTest, NewEngineDashesWhereItFacesAndStopsDeadWhenItIsTakenOff) {
    Wear(k_horseshoe);
    const float start = Mecha().Position().x;
    // Nothing has walked before this tap, so the dash has only the facing to go by.
    Tap(Legs());
    game.Run(0.1);
    Wear(3000210);
    const float end = Mecha().Position().x;
    game.Run(0.5);
    EXPECT_GT(end, start + 0.5f);
    EXPECT_NEAR(Mecha().Position().x, end, 0.15f); // what is drawn is a step behind
    EXPECT_TRUE(IsFree());
}

TEST_F(SkillTest, DashTowardsTheTargetOfASkillThatIsMissingGoesWhereTheStickPoints) {
    using Dash = AbAct_EngineTurningDash;
    Wear(k_horseshoe);
    engine::Authored<Dash::TypeOfDashOriginVec>(*Legs().Object().FindBelow<Dash>(),
                                                "DashOriginVecType") =
        Dash::TypeOfDashOriginVec::TowardBESkillTargetPos;
    Mecha().AssignNewPosition({});
    // Sets the stick itself instead of using Walk, which would lift the thumb before the tap. The
    // short run lets the game take in the new direction.
    game.input.SetStick("Left", {0, 1});
    game.Run(0.1);
    Tap(Legs());
    game.Run(0.15);
    EXPECT_GT(Mecha().Position().y, 1.6f);
}

TEST_F(SkillTest, BrakesAreHeardAtTheStartOfADash) {
    Wear(3000210);
    Walk({1, 0}, 0.1);
    Tap(Legs());
    game.Run(0.1);
    EXPECT_EQ(std::ranges::count(AudioManager::Instance()->SEPool().Spawned(), "Brake",
                                 &engine::SceneObject::Name),
              1);
}

TEST_F(SkillTest, CommonDashCanBeBannedForAll) {
    Wear(k_horseshoe);
    auto& isBanned = Kelvane::GlobalBool::Instance()[GlobalBoolName::IsBanCommonEngineDash];
    isBanned.SetInitial(true);
    Tap(Legs());
    // EXPECT goes on after a failure where ASSERT would leave the test, so the ban is lifted below
    // in either case.
    EXPECT_EQ(Legs().ExtraAbility()->SkillReleaseState(), NotWorking);
    isBanned.SetInitial(false); // for who plays in this process afterwards
}
