/*
 * Runs the look actions in a live scene and checks what they leave there: effects out of the pool,
 * angles, sounds, visibility and the camera's view. A test adds an action, sets its fields and
 * gives it an owner where it needs one, then starts it with ReadyToExeAction and lets time pass.
 * The first group works on the passive ability's owner, the second in a room with an enemy whose
 * own behaviour is stopped. Endings are tested as closely as beginnings, through failure,
 * suspension or despawning.
 */
#include "abilities/testing/ability_range.h"
#include "abilities/testing/ability_test.h"
#include "actions/enemies/enemy_toggles.h"
#include "actions/looks/avatar_actions.h"
#include "actions/looks/effect_actions.h"
#include "actions/looks/stage_actions.h"
#include "engine/content/field_json.h"
#include "engine/drawing/camera.h"
#include "game/audio/sound_effect_obj.h"
#include "game/stage/camera_manager.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {

struct LookActionTest : AbilityTest {
    static engine::SceneObject* Effect(const std::string& name) {
        return &engine::Catalogue::Get().LoadTemplate("EffectGroup/" + name);
    }
    // Zero means that an action has given back every effect it took from the pool.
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
    // The owner moves after the spawn, so equal positions prove that the effect is attached and
    // was not just placed there once.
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
    // The second start must not add to the first: one area and one cursor make two effects.
    area.ReadyToExeAction();
    EXPECT_EQ(EffectsOutOfPool(), 2u);
    // Without manual control, a stick held straight up puts the cursor at (0, 1). Under manual
    // control the same stick takes it to (0, 3), as far as CircleTargetRadius.
    EXPECT_EQ(area.CursorPos(), engine::Vec3(0, 1));
    // The lambda holds this flag by reference, so the running action notices the change.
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

    // Each event appends its own word, so the string shows which of them came and in what order.
    std::string told;
    hide.OnHideCompleteEvent.Connect([&] { told += "hidden "; });
    hide.OnShowCompleteEvent.Connect([&] { told += "shown"; });
    hide.ReadyToExeAction();
    EXPECT_TRUE(owner.IsInvisible());
    // Half of TimeForEnterHide: the hiding is not complete, so its event must not come later
    // either.
    Run(0.5);
    hide.FailureAction();
    EXPECT_FALSE(owner.IsInvisible());
    Run(0.9);
    EXPECT_EQ(told, "");
    // After 0.9 of the 1 second that the return takes, suspending finishes it at once and still
    // reports it.
    hide.SuspendAction();
    EXPECT_EQ(told, "shown");
}

TEST_F(LookActionTest, SpinKeepsItsOriginsOverEveryBinding) {
    auto& spin = AddAction<AbActRotateATrans>(passive);
    engine::SceneObject& wheel = spin.Object();
    wheel.SetLocalAngle(100);
    spin.TargetTrans = &wheel;
    spin.RotateSpd = 60;

    // Half a second at 60 degrees a second is 30 degrees: facing left turns 100 into 70, and
    // facing right then turns 70 back into 100.
    for (auto [toward, angle] :
         {std::pair{CharacterToward::Left, 70}, {CharacterToward::Right, 100}}) {
        // The second binding finds the wheel near 70, which must not replace the origin of 100
        // noted by the first.
        Install(passive);
        owner.CharaToward = toward;
        spin.ReadyToExeAction();
        Run(0.5);
        EXPECT_NEAR(wheel.Angle(), angle, 1.5);
    }
    wheel.SetLocalAngle(5);
    spin.FailureAction();
    // The angle would drift away from 100 again if the spin outlived the failure.
    Run(0.5);
    EXPECT_EQ(wheel.LocalAngle(), 100);
}

// With a Crawler that does nothing by itself.
struct PlayedLookTest : AbilityRangeTest {
    Enemy& crawler = *Room().CallUp(1102, {3, 3});

    PlayedLookTest() {
        crawler.StopWorking();
        Run(1);
    }

    template <class Action> Action& AddToCrawler() {
        Action& action = AddAction<Action>();
        // Binding the ability to the crawler makes the crawler the owner that the action works on.
        action.RelativePAb->InitAsLocPAbByPrefab(crawler);
        return action;
    }
};

TEST_F(PlayedLookTest, AimIsKeptOnAVisibleTargetUntilThereIsNone) {
    auto& aim = AddToCrawler<AbActAvaKeepAimTarget>();
    aim.IfUseOwnerDefaultAimSpd = false;
    aim.AssignedAimSpd = 30;
    crawler.CurrentTarget = &mecha.Object();
    crawler.TargetAvatar = &mecha;
    aim.ReadyToExeAction();
    Run(0.2);
    // The unit vector from (3, 3) towards the origin is about (-0.7, -0.7).
    EXPECT_NEAR(crawler.CurAimVec.x, -0.7, 0.1);

    mecha.HideCharacter(0);
    // While hidden, the mecha is not followed to its new place. Once it is shown, the way from (3,
    // 3) to (6, 0) gives an x of 0.7.
    mecha.AssignNewPosition({6, 0});
    Run(0.2);
    EXPECT_NEAR(crawler.CurAimVec.x, -0.7, 0.1);
    mecha.ShowCharacter(0);
    Run(0.2);
    EXPECT_NEAR(crawler.CurAimVec.x, 0.7, 0.1);

    crawler.CurrentTarget = nullptr;
    Frames(2);
    EXPECT_FALSE(aim.IsRunning());
    // The assigned speed of 30 must not outlast the action.
    EXPECT_EQ(crawler.CurAimRotateSpd, crawler.OriAimRotateSpd);
}

TEST_F(PlayedLookTest, EachWhomASearchHasFoundGetsAnEffect) {
    auto& search = AddToCrawler<AbActChangeOwnerSearchedAvaSpecState>();
    auto& show = AddToCrawler<AbActSpawnEffectObj>();
    show.EffectObjPre = &Template("EffectGroup/Burning");
    show.SpawnPosType = AbActSpawnEffectObj::TypeOfSpawnPos::SearchTargetPos;
    show.RelSearchRes = &search;
    Enemy* found[] = {Room().CallUp(1101, {6, 3}), Room().CallUp(1101, {6, -3})};
    crawler.SearchedTargetObjList = {&found[0]->Object(), &found[1]->Object()};

    // The search goes first, because the effect action reads whom it has found. Checking its
    // condition is enough for that; it is not executed here.
    search.CheckExeCondition();
    show.ReadyToExeAction();
    for (Enemy* each : found) EXPECT_TRUE(each->VEffectTrans_Center->FindBelow<EffectAnimObj>());
}

TEST_F(PlayedLookTest, LoopingSoundEndsWithAFailureAndWithItsActionsLife) {
    auto& hum = AddAction<AbActSpawnSoundEffect>();
    hum.SFXPrefab = Template("AbilityGroup/Sounds/Hum").Find<SoundEffectObj>();
    hum.AssignedDespawnType = SoundEffectObj::TypeOfPlay::Loop;
    hum.RelativePAb->Object().SetParent(&crawler.Object());

    const std::function<void()> ends[] = {[&] { hum.FailureAction(); },
                                          [&] { engine::Despawn(crawler.Object()); }};
    // Despawning the crawler has to come last, since it takes the action along with it.
    for (const auto& end : ends) {
        hum.ReadyToExeAction();
        const auto sound = hum.SpawnedSFX;
        Run(3);
        EXPECT_TRUE(sound);
        end();
        Run(1);
        EXPECT_FALSE(sound);
    }
}

TEST_F(PlayedLookTest, ShakeSwingsTheViewAlongItsDirection) {
    auto& shake = AddAction<AbActCameraShake>();
    // The fields are private, so they are filled by name as content would be, and a misspelt name
    // is refused. X keeps its range of 0 to 0, which makes the random direction vertical.
    engine::FieldReader(engine::FieldReader::Unknown::Refused)
        .Read(shake.Class(), &shake, engine::Json::parse(R"({
            "MinYValue": 1, "MaxYValue": 2, "ShakeSpd": 20, "ShakeDis": 0.5, "ShakeNum": 4})"));
    const engine::Camera& camera = CameraManager::Instance()->MainCamera();
    // A shake moves the view but not the camera's object, so the distance between the two is the
    // shake alone.
    const auto swing = [&] { return camera.View().Center() - camera.Object().Position().XY(); };

    shake.ReadyToExeAction();
    Frames(3);
    EXPECT_NEAR(swing().x, 0, 0.001);
    EXPECT_GT(std::abs(swing().y), 0.01);
}

} // namespace
