/*
 * Plays a level with simulated fingers, keys, mouse and controller, and checks what the mecha and
 * its controls do. PlayedRange provides the level; Order sets up the fight or the equipment, Run
 * lets seconds pass and Frames single frames. Held buttons, resting fingers and the place of the
 * mouse carry over from step to step until a test changes them.
 */
#include "engine/ui/group.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/range/testing/played_range.h"
#include "game/stage/camera_manager.h"
#include "projectiles/kinds/orbital_attack_area.h"
#include "ui/controls/action_buttons.h"
#include "ui/controls/player_sticks.h"
#include "ui/controls/virtual_button_cooldown_gauge.h"
#include "ui/framework/animated_image.h"

#include <gtest/gtest.h>

using engine::Vec2;

namespace {

struct PlayerControls : testing::Test, PlayedRange {
    using PlayedRange::Run;

    // These references point into the level that the base class has built; bases are constructed
    // before members, so the level exists by now.
    Player& mecha = Mecha();
    FiringJoystick& firing = Joystick::Get<FiringJoystick>();

    Vec2 OnScreen(engine::Vec3 place) {
        return CameraManager::Instance()->MainCamera().ToScreen(place);
    }
    // The view moves under the mouse, so a hand that means one place has to follow it.
    void KeepMouseOn(const std::function<engine::Vec3()>& place, int frames) {
        for (; frames > 0; frames--) {
            input.MoveMouse(OnScreen(place()));
            Frames(1);
        }
    }
    float Heat() const { return mecha.CurrentWeapon()->CurHeatValue(); }
};

} // namespace

TEST_F(PlayerControls, MechaWalksAtFullSpeedHoweverLittleTheStickIsPushed) {
    const auto& stick = Joystick::Get<MovementJoystick>();
    Hold(0, stick);
    Slide(0, CenterOf(stick) + Vec2{-40, 0});
    Run(1);
    Lift(0);
    Frames(2);
    const float halt = mecha.Position().x;
    EXPECT_NEAR(halt, -5.03f, 0.15f);
    // The comparison after this pause is exact on purpose: once the stick is let go, the mecha may
    // not creep.
    Run(0.5);
    EXPECT_EQ(mecha.Position().x, halt);
}

TEST_F(PlayerControls, FingersKeysAndControllerEachWinAFight) {
    const auto enemy = [&]() -> engine::Vec3 {
        for (const Enemy& alive : Room().CurRoomAliveEnemyList)
            return alive.VEffectTrans_Center->Position();
        // With nobody left alive the mouse keeps to the spot where the order below puts the enemy.
        return {-5, 1};
    };
    const std::pair<const char*, std::function<void(bool)>> triggers[] = {
        {"finger",
         [&](bool isDown) {
             isDown ? Hold(0, firing) : Lift(0);
             Run(3);
         }},
        {"controller",
         [&](bool isDown) {
             input.SetButton("Pad R2", isDown);
             Run(3);
         }},
        {"mouse", [&](bool isDown) {
             PressKey("S"); // with a hand on the keys the mouse is no finger any more
             KeepMouseOn(enemy, 2);
             input.SetMouseButton(0, isDown);
             KeepMouseOn(enemy, 180);
         }}};
    for (const auto& [hand, pull] : triggers) {
        Order("heal; enemy 1101 -5 1");
        Run(1);
        // If the room counted as cleared before the first shot, the check below would pass without
        // a fight.
        ASSERT_FALSE(Room().IsCleared());
        pull(true);
        pull(false);
        EXPECT_TRUE(Room().IsCleared()) << hand;
    }
}

TEST_F(PlayerControls, MouseTakesOverTheAimAtOnceAndGivesItBackOnRequest) {
    const auto angleTo = [&](engine::Vec3 place) {
        return AngleOf((place - mecha.WeaponInstallPos->Position()).XY());
    };
    Order("go -8 -6");
    Run(1);
    input.MoveMouse(OnScreen({-12, -1}));
    input.SetMouseButton(0, true);
    Run(0.6);
    EXPECT_NEAR(AngleOf(mecha.WeaponAimDir), angleTo({-12, -1}), 1);

    input.SetMouseButton(0, false);
    Frames(2);
    KeepMouseOn([] { return engine::Vec3{-3, -1}; }, 60);
    EXPECT_NEAR(AngleOf(mecha.WeaponAimDir), angleTo({-3, -1}), 1) << "between two bursts";

    // Here the body could face either way; the side it has taken after 60 frames must hold for ten
    // more.
    const auto betweenTheSides = [] { return engine::Vec3{-6, 0}; };
    KeepMouseOn(betweenTheSides, 60);
    const CharacterToward side = mecha.CharaToward;
    for (int frame = 0; frame < 10; frame++) {
        KeepMouseOn(betweenTheSides, 1);
        ASSERT_EQ(mecha.CharaToward, side) << "the body flips to and fro";
    }

    // This key hands the aim back, and the weapon turns from the mouse to target 2.
    PressKey("F");
    Run(0.6);
    EXPECT_NEAR(AngleOf(mecha.WeaponAimDir), angleTo(Target(2).VEffectTrans_Center->Position()), 1);
}

TEST_F(PlayerControls, SkylightStrikesWhereTheMousePointsHoweverMuchTheViewShows) {
    Order("targets off; give 1001710");
    PressKey("S"); // with a hand on the keys the mouse is no finger any more
    Run(1);
    // The place in the world is the same for both sizes, but its pixel differs, and KeepMouseOn
    // works that out anew for each frame.
    const engine::Vec3 target{-3.5f, 1};
    for (float size : {7.5f, 10.0f}) { // the second is that of a boss's room
        CameraManager::Instance()->ChangeCameraSize(size, mecha);
        KeepMouseOn([&] { return target; }, 2);
        input.SetMouseButton(0, true);
        KeepMouseOn([&] { return target; }, 90);
        std::vector<engine::Vec3> strikes;
        for (const auto* shot : MainLevelScene::Instance()->PlayerProjectilePool().Spawned())
            if (shot->Find<OrbitalAttackArea>()) strikes.push_back(shot->Position());
        // Also guards strikes[0]. A strike left over from the first size would make it two, so the
        // pause at the end of the round has to outlast it.
        ASSERT_EQ(strikes.size(), 1u);
        EXPECT_LT(Distance(strikes[0], target), 0.5f) << size;
        input.SetMouseButton(0, false);
        Order("heal");
        Run(4);
    }
}

TEST_F(PlayerControls, MechaAimsByItselfAgainForAControllerThatFollowsAMouse) {
    const auto aimsByItself = [&](const std::function<void()>& act) {
        act();
        Frames(3);
        return MainLevelScene::Instance()->GetAutoAim();
    };
    const auto takeMouse = [&] { input.MoveMouse(input.MousePosition() + Vec2{50, 50}); };
    const auto takeController = [&] { input.SetStick("Left", {0.5f, 0}); };
    PressKey("D");
    EXPECT_FALSE(aimsByItself(takeMouse));
    EXPECT_TRUE(aimsByItself(takeController));
    // Pressing the right stick switches automatic aim off by choice. After that the change from
    // mouse to controller, which switched it on above, must leave it off.
    EXPECT_FALSE(aimsByItself([&] { PressKey("Pad Right Stick"); }));
    aimsByItself(takeMouse);
    EXPECT_FALSE(aimsByItself(takeController)) << "the player has chosen";
}

TEST_F(PlayerControls, TriggerOfAControllerDoesNotAimAtAMouseThatLiesIdle) {
    PressKey("Pad Right Stick");
    input.MoveMouse({100, 1000});
    Frames(2);
    // The stick points the aim straight down, which is -90 degrees, and is let go before the
    // trigger is pulled. The mouse was moved earlier and must not draw the aim to itself.
    input.SetStick("Right", {0, -1});
    Run(0.5);
    input.SetStick("Right", {});
    Order("heal");
    input.SetButton("Pad R2", true);
    Run(1);
    EXPECT_GT(Heat(), 20);
    EXPECT_NEAR(AngleOf(mecha.WeaponAimDir), -90, 1);
}

TEST_F(PlayerControls, DashesAndCoolsWithoutLettingGoOfTheTrigger) {
    input.SetButton("A", true);
    input.SetButton("Pad R2", true);
    Run(0.3);
    PressKey("Left Shift");
    Run(0.5);
    // In the first test a full second's walk ends near -5.03, so getting past -6 within 0.8
    // seconds takes the dash.
    EXPECT_LT(mecha.Position().x, -6);
    input.SetButton("A", false);
    Run(1);
    PressKey("Space");
    const float cooled = Heat();
    EXPECT_LT(cooled, 20);
    Run(1);
    // The trigger is still down from the start, so the heat has to climb again without another
    // press.
    EXPECT_GT(Heat(), cooled + 20);
}

TEST_F(PlayerControls, GaugeOfACooldownThatIsCutShortJumpsAhead) {
    const auto& button = VirtualButton::Get<DissHeatButton>();
    const engine::Image& ring = button.Object().FindBelow<DissHeatCooldownGauge>()->GaugeImage();
    mecha.CurrentWeapon()->IncreaseHeat(100);
    PressKey("Space");
    Run(1);
    // One second of a cooldown of five fills 0.2 of the ring. The cut sets the time passed to 4,
    // which is 0.8, and 1.1 seconds more bring it past 5, so the ring goes out.
    EXPECT_NEAR(ring.FillAmount(), 0.2f, 0.03f);
    mecha.ChangeCurActiveCoolPassedCD(4);
    Frames(2);
    EXPECT_NEAR(ring.FillAmount(), 0.8f, 0.03f);
    Run(1.1);
    EXPECT_FALSE(ring.Enabled());
}

TEST_F(PlayerControls, FlashOfAReadyControlIsOverWhenAWindowHasHiddenIt) {
    const auto& button = VirtualButton::Get<DissHeatButton>();
    const auto& flash = *button.Object().FindBelow<Kelvane::AnimatedImage>();
    mecha.CurrentWeapon()->IncreaseHeat(100);
    PressKey("Space");
    // Asserted, since the check at the end would prove nothing for a flash that never started.
    ASSERT_TRUE(RunUntil([&] { return flash.IsPlaying(); }, 10));
    PressKey("Escape");
    Run(0.5);
    PressKey("Escape");
    Run(0.5);
    EXPECT_TRUE(button.Object().Active());
    EXPECT_FALSE(flash.Object().Active());
}

TEST_F(PlayerControls, PauseTakesTheFingerOffTheTrigger) {
    Hold(0, firing);
    Run(0.5);
    PressKey("Escape");
    Run(1);
    const float heat = Heat();
    PressKey("Escape");
    Run(1);
    // The finger is never lifted, so rising heat would mean that its touch had outlived the pause.
    // The mecha must take input again, or the heat could stay down for another reason.
    EXPECT_TRUE(mecha.CanProcessKeyFunc());
    EXPECT_LE(Heat(), heat);
}

TEST_F(PlayerControls, SwitchButtonDrawsTheOtherWeaponOnceHoweverItIsHammered) {
    for (int taps = 0; taps < 3; taps++) Tap(On<SwitchWeaponButton>("SwitchWeaponButton"));
    Run(1.5);
    EXPECT_EQ(mecha.CurrentWeaponIndex(), 2);
    EXPECT_GT(world.FindObject("Second")->LocalScale().x,
              world.FindObject("First")->LocalScale().x);
}

TEST_F(PlayerControls, SkillStickIsLitOnlyWhileItsSkillCanBeUsed) {
    const auto& stick = Joystick::Get<ArmorSkillStick>();
    EXPECT_EQ(stick.CurrentSkillStatus(), SkillStick::SkillStatus::HasSkillWithUseable);
    mecha.AdjustCurElecV(0);
    Frames(1);
    EXPECT_EQ(stick.CurrentSkillStatus(), SkillStick::SkillStatus::HasSkillWithOutUseable);
}

TEST_F(PlayerControls, AimedSkillIsCalledOffOnTheCrossAndReleasedAnywhereElse) {
    const auto& stick = Joystick::Get<ArmorSkillStick>();
    const auto& cross = VirtualButton::Get<CancelSkillButton>();
    Frames(1);
    Hold(0, stick);
    Frames(2);
    Slide(0, CenterOf(cross));
    Lift(0);
    Run(0.5);
    // A skill let go on the cross costs nothing, so all 25 are still there; the one released
    // elsewhere below spends some.
    EXPECT_EQ(mecha.ElectricityValue(), 25);

    Hold(0, stick);
    Slide(0, CenterOf(stick) + Vec2{-100, 0});
    Lift(0);
    Run(0.5);
    EXPECT_LT(mecha.ElectricityValue(), 24);
}

TEST_F(PlayerControls, OfTwoAimedSkillsTheLastCanBeCalledOffToo) {
    const auto& cross = VirtualButton::Get<CancelSkillButton>();
    Order("give 3000410");
    Run(1);
    Hold(0, Joystick::Get<ArmorSkillStick>());
    Hold(1, Joystick::Get<EngineSkillStick>());
    Frames(2);
    Slide(1, CenterOf(cross));
    Lift(1);
    // One skill is still aimed with finger 0, so the cross has to stay until that one is settled
    // too.
    ASSERT_TRUE(cross.ActiveAndEnabled());
    Slide(0, CenterOf(cross));
    Lift(0);
    Run(0.5);
    EXPECT_EQ(mecha.ElectricityValue(), 25);
    EXPECT_FALSE(cross.Object().Active());
}

TEST_F(PlayerControls, GiveWayToARowForWhoeverPlaysByKeysAndComeBackForAFinger) {
    const engine::SceneObject& knob =
        *Joystick::Get<MovementJoystick>().Object().Child("Background");
    const engine::SceneObject& fan = *VirtualButton::Get<DissHeatButton>().Object().Child("Face");
    const auto alpha = [&] { return knob.Find<engine::Group>()->Alpha(); };
    const float home = fan.Position().y;
    Run(1);
    EXPECT_EQ(alpha(), 1);

    PressKey("D");
    // Longer than the 0.3 seconds that KeyRow takes to form the row; the 0.15 seconds further down
    // likewise cover its 0.1 for the way back.
    Run(0.5);
    EXPECT_EQ(alpha(), 0);
    EXPECT_LT(fan.Position().y, home - 0.5f);
    mecha.CurrentWeapon()->IncreaseHeat(100);
    PressKey("Space"); // still finds its button
    EXPECT_LT(Heat(), 60);

    Hold(0, Joystick::Get<MovementJoystick>());
    Run(0.15);
    EXPECT_EQ(alpha(), 1);
    EXPECT_EQ(fan.Position().y, home);
    Lift(0);
    // Three seconds outlast KeyRow's patience of one, so what keeps the row away here is that
    // fingers were the last device.
    Run(3);
    EXPECT_EQ(alpha(), 1) << "who plays by fingers lifts them now and then";
    PressKey("A");
    Run(0.5);
    EXPECT_EQ(alpha(), 0);
}
