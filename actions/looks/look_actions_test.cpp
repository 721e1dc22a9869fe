#include "abilities/testing/ability_test.h"
#include "actions/looks/avatar_actions.h"
#include "actions/looks/effect_actions.h"
#include "actions/looks/stage_actions.h"

#include <gtest/gtest.h>

namespace {

struct LookActionTest : AbilityTest {
    static engine::SceneObject* Effect(const std::string& name) {
        return &engine::Catalogue::Get().LoadTemplate("EffectGroup/" + name);
    }
    static size_t EffectsOutOfPool() { return EffectPool().Spawned().size(); }
};

TEST_F(LookActionTest, EffectHangsOnItsOwnerFacesAwayAndEndsWithTheAction) {
    auto& show = AddAction<AbActSpawnEffectObj>(passive);
    show.EffectObjPre = Effect("Burning");
    show.OwnerBodyPos = AbActSpawnEffectObj::PosOnOwnerBody::AtTop;
    show.TowardType = AbActSpawnEffectObj::TypeOfToward::ByCharacterNegToward;
    show.IfDespawnOnFailure = true;
    Install(passive);

    show.ReadyToExeAction();
    owner.AssignNewPosition({3, 1});
    EXPECT_EQ(show.SpawnedEffect->Object().Position(), owner.VEffectTrans_Top->Position());
    EXPECT_NEAR(show.SpawnedEffect->Object().Angle(), 180, 0.01);
    show.SuspendAction();
    EXPECT_EQ(EffectsOutOfPool(), 0u);
}

TEST_F(LookActionTest, SkillAreaIsShownOnceAndItsCursorIsRemembered) {
    auto& area = AddAction<AbActShowSkillAreaHUD>(passive);
    area.EffectObjPre = Effect("AreaCircle");
    area.SpawnPosType = AbActSpawnEffectObj::TypeOfSpawnPos::DefaultAtOwnerPos;
    area.WarnAreaType = SkillAreaEffect::TypeOfSkillArea::Circle;
    area.CircleTargetRadius = 3;
    area.IfSetCursorHUD = true;
    area.CursorEffectPre = Effect("Burning");
    bool isManual = false;
    area.IsManualControl = [&] { return isManual; };
    area.GetRawInput = [] { return engine::Vec2{0, 1}; };
    Install(passive);

    area.ReadyToExeAction();
    area.ReadyToExeAction();
    EXPECT_EQ(EffectsOutOfPool(), 2u);
    EXPECT_EQ(area.CursorPos(), engine::Vec3(0, 1));
    isManual = true;
    Frames(2);

    area.FailureAction();
    EXPECT_EQ(EffectsOutOfPool(), 0u);
    EXPECT_EQ(area.CursorPos(), engine::Vec3(0, 3));
}

TEST_F(LookActionTest, HidingThatIsBrokenOffTellsOnlyOfTheReturn) {
    auto& hide = AddAction<AbActAvaHideSelf>(passive);
    hide.TimeForEnterHide = hide.TimeForExitHide = 1;
    hide.ExitHideEffectPre = Effect("TeleportArrive");
    Install(passive);
    hide.FailureAction();
    EXPECT_EQ(EffectsOutOfPool(), 0u) << "it has not hidden anybody";

    std::string told;
    hide.OnHideCompleteEvent.Connect([&] { told += "hidden "; });
    hide.OnShowCompleteEvent.Connect([&] { told += "shown"; });
    hide.ReadyToExeAction();
    EXPECT_TRUE(owner.IsInvisible());
    Run(0.5);
    hide.FailureAction();
    EXPECT_FALSE(owner.IsInvisible());
    Run(0.9);
    EXPECT_EQ(told, "");
    hide.SuspendAction();
    EXPECT_EQ(told, "shown");
}

TEST_F(LookActionTest, SpinKeepsItsOriginsOverEveryBinding) {
    auto& spin = AddAction<AbActRotateATrans>(passive);
    engine::SceneObject& wheel = spin.Object();
    wheel.SetLocalAngle(100);
    spin.TargetTrans = &wheel;
    spin.RotateSpd = 60;

    for (auto [toward, angle] :
         {std::pair{CharacterToward::Left, 70}, {CharacterToward::Right, 100}}) {
        Install(passive);
        owner.CharaToward = toward;
        spin.ReadyToExeAction();
        Run(0.5);
        EXPECT_NEAR(wheel.Angle(), angle, 1.5);
    }
    wheel.SetLocalAngle(5);
    spin.FailureAction();
    Run(0.5);
    EXPECT_EQ(wheel.LocalAngle(), 100);
}

} // namespace
