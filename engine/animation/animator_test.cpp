/*
 * Checks animators on objects in a headless scene, with controllers and clips written as JSON
 * inside each test. The fixture owns the controllers and builds an actor with an "Arm" child and
 * an animator; the actor has fields for clips to change and notes the events it hears. Tests let
 * time pass through the scene or call Advance themselves, then compare state, fields and heard
 * events. Those that expect warnings clear the log at their end. A few tests need no animator and
 * look only at what was read from the JSON.
 */
#include "engine/animation/animator.h"

#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "engine/content/field_json.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"
#include "engine/ui/headless_interface.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;
using testing::ElementsAre;

namespace {

struct Drawing : Asset {};

enum class Glow { Off, On };

// Has a field of each kind that the clips here change: a color, an enum, a whole number and a
// reference. Clips reach m_color as "color". The list of heard events is deliberately no field,
// which the test of mistakes relies on.
struct Actor : Component {
    static void Describe(Fields<Actor>& fields) {
        fields.Add<&Actor::m_color, &Actor::glow, &Actor::order, &Actor::picture>();
        fields.Event<&Actor::Fire, &Actor::Step, &Actor::Leave, &Actor::PlayOther>();
    }
    Color m_color;
    Glow glow = Glow::Off;
    // The value of its own that the tests expect back when no clip holds it.
    int order = 3;
    Ref<Drawing> picture;
    // Counts writes, to show that an unchanged pose causes none.
    int timesWritten = 0;

    std::vector<std::string> heard;
    // Lets a test despawn or spawn objects from within an event.
    std::function<void()> onLeave;

    void Fire() { heard.push_back("Fire"); }
    void Step(int foot) { heard.push_back("Step " + std::to_string(foot)); }
    void Leave() {
        heard.push_back("Leave");
        if (onLeave) onLeave();
    }
    // Changes the state while PlayClip is still raising events of the old one.
    void PlayOther() { Object().Find<Animator>()->Play("Other"); }
    void OnFieldsWritten() override { timesWritten++; }
};

struct AnimatorTest : testing::Test {
    HeadlessScene scene;
    // Held by pointer, so that references given out stay valid when more controllers are added.
    std::vector<std::unique_ptr<AnimationController>> controllers;

    AnimationController& Controller(std::string_view json) {
        return *controllers.emplace_back(
            std::make_unique<AnimationController>(ParseJson(json, "test")));
    }
    // One state with that clip.
    AnimationController& Playing(const std::string& clip) {
        return Controller("{\"states\": {\"Play\": {\"clip\": " + clip + "}}}");
    }
    // The child is there before the first pose is taken, which is when tracks look for their
    // objects.
    Actor& Perform(AnimationController& controller) {
        Actor& actor = scene.Add<Actor>();
        SceneObject::Create("Arm", &actor.Object());
        actor.Object().Add<Animator>().SetController(&controller);
        return actor;
    }
    static Animator& Of(Actor& actor) { return *actor.Object().Find<Animator>(); }
};

} // namespace

TEST_F(AnimatorTest, ClipsChangeWhateverIsDescribed) {
    Drawing& drawing =
        static_cast<Drawing&>(Catalogue::Get().Add(std::make_unique<Drawing>(), "Boom_0"));
    Actor& actor = Perform(Playing(R"({
        "seconds": 1,
        "position": { "0": [0, 0], "1": [4, 8] },
        "+Arm/position.x": { "0": 0, "0.5": 1, "ease": "InOutSine" },
        "scale": { "0": 1, "0.25": 2, "0.5": 1 },
        "color": { "0": "#ff0000", "0.5": "#00ff00" },
        "Actor.order": [7, 8, 9, 10],
        "glow": { "0.5": "On" },
        "picture": { "0": "Boom_0", "0.5": null },
        "Arm/active": { "0": true, "0.5": false }
    })"));
    SceneObject& arm = *actor.Object().Child("Arm");
    // A start other than 0 shows that the "+" track adds to the arm's own place.
    arm.SetLocalPosition({2, 3, 4});

    // No time passes, yet the first keys are applied.
    Of(actor).Advance(0);
    EXPECT_EQ(actor.picture, &drawing);
    EXPECT_EQ(actor.m_color, Rgb(0xff0000));
    // A quarter of the way y is 8 * 0.25 = 2. The arm is halfway to its key at 0.5, where the
    // easing also gives one half, so x is 2 + 0.5. The second of the four orders is due.
    scene.Run(0.25);
    EXPECT_NEAR(actor.Object().LocalPosition().y, 2, 0.001f);
    EXPECT_EQ(arm.LocalPosition(), Vec3(2.5f, 3, 4));
    EXPECT_NEAR(actor.Object().LocalScale().y, 2, 0.001f);
    EXPECT_NEAR(actor.m_color.g, 0.5f, 0.001f);
    EXPECT_EQ(actor.order, 8);
    EXPECT_TRUE(arm.Active());
    scene.Run(0.25);
    EXPECT_EQ(actor.glow, Glow::On);
    EXPECT_EQ(actor.picture, nullptr);
    EXPECT_FALSE(arm.Active());
    EXPECT_GT(actor.timesWritten, 0);

    // The clip ended long ago and holds its last values. Apply finds the same bits as before and
    // writes nothing.
    scene.Run(5);
    EXPECT_EQ(actor.order, 10);
    actor.timesWritten = 0;
    scene.Run(1);
    EXPECT_EQ(actor.timesWritten, 0); // what stands still costs nothing
    EXPECT_TRUE(Of(actor).FindFaults().empty());
}

// A range in braces stands for one picture per number and may count down as well as up.
TEST(AnimationClip, PicturesOfASeriesAreWrittenAsOne) {
    const AnimationClip clip("Boom", ParseJson(R"({"seconds": 1,
        "picture": ["Boom_{0..2}", "Rest", "Boom_{1..0}"] })",
                                               "test"));
    std::vector<std::string> pictures;
    for (const auto& value : clip.Tracks()[0].values) pictures.push_back(value.text);
    EXPECT_THAT(pictures, ElementsAre("Boom_0", "Boom_1", "Boom_2", "Rest", "Boom_1", "Boom_0"));

    // A range this large has to be refused instead of being written out.
    const std::string slip = R"({"seconds": 1, "picture": "Boom_{0..2000000000}"})";
    EXPECT_THROW(AnimationClip("Boom", ParseJson(slip, "test")), FieldError);
}

TEST_F(AnimatorTest, EveryEventIsRaisedOnceAndInOrder) {
    const auto clip = [](const char* loops) {
        return std::string(R"({"seconds": 0.5, "loops": )") + loops + R"(, "events": {
            "0": "Fire", "0.1": ["Step 1", "Step -2"], "end": "Leave" }})";
    };
    Actor& once = Perform(Playing(clip("false")));
    Actor& looped = Perform(Playing(clip("true")));
    // Frames last 1/60 s, so 29 of them stop just short of the end at 0.5 s and the next one
    // reaches it. The looped clip then raises its end and the start of the next round in the same
    // frame.
    scene.Frames(29);
    EXPECT_THAT(once.heard, ElementsAre("Fire", "Step 1", "Step -2"));
    scene.Frames(1);
    EXPECT_THAT(once.heard, ElementsAre("Fire", "Step 1", "Step -2", "Leave"));
    EXPECT_THAT(looped.heard, ElementsAre("Fire", "Step 1", "Step -2", "Leave", "Fire"));
    // One full round plus nothing of the second.
    EXPECT_NEAR(Of(looped).State().time, 1, 0.001f);
    scene.Run(5);
    EXPECT_EQ(once.heard.size(), 4u);
    // After 5.5 s, 11 rounds of 4 events are complete and the twelfth has raised its first: 44 +
    // 1.
    EXPECT_EQ(looped.heard.size(), 45u);
    EXPECT_EQ(Of(once).State().time, 1);

    once.heard.clear();
    // A share of 0.2 of 0.5 s is 0.1 s. "Fire" lies before that and stays unheard, while the steps
    // come with the first slow frame and the end with the second.
    Of(once).Play("Play", 0.2f); // exactly at the steps
    scene.world.Frame(0.3f);     // one slow frame
    scene.world.Frame(0.3f);
    EXPECT_THAT(once.heard, ElementsAre("Step 1", "Step -2", "Leave"));
}

// The second round starts at 0.6, so 1.2 s of play stand at 0.8 and x at 8. "Fire" at 0.2 lies
// before the loop and is heard once, "Step 1" at 0.7 in both rounds.
TEST_F(AnimatorTest, WhatLiesBeforeTheLoopIsPlayedOnce) {
    Actor& actor =
        Perform(Playing(R"({"seconds": 1, "loops": 0.6, "position.x": {"0": 0, "end": 10},
        "events": { "0.2": "Fire", "0.7": "Step 1" }})"));
    scene.Run(1.2); // 0.2 s into the second round
    EXPECT_NEAR(actor.Object().LocalPosition().x, 8, 0.01f);
    EXPECT_THAT(actor.heard, ElementsAre("Fire", "Step 1", "Step 1"));
}

// Returning at all is the check. PlayClip takes a span this short for no loop; otherwise a frame
// of 1/60 s would need more than 16,000 rounds.
TEST_F(AnimatorTest, NoLoopIsTooShortToEndTheFrame) {
    Perform(Playing(R"({"seconds": 0.000001, "loops": true, "order": 5})"));
    scene.Frames(2);
}

TEST_F(AnimatorTest, PlayCountsAtOnceAndDropsTheRestOfTheOldClip) {
    Actor& actor = Perform(Controller(R"({"states": {
        "First": { "clip": { "seconds": 1,
            "events": { "0.1": "PlayOther", "0.11": "Fire" }, "order": 5 } },
        "Other": { "tag": "Late", "clip": { "seconds": 2, "events": { "0": "Step 1" }, "order": 6 } }
    }})"));
    scene.world.Frame(0);
    // The event at 0.1 switches to "Other", so "Fire" at 0.11 is dropped along with the remaining
    // time. "Other" still raises its event at 0 and applies its pose in this frame.
    scene.world.Frame(0.5f);
    EXPECT_THAT(actor.heard, ElementsAre("Step 1"));
    EXPECT_EQ(Of(actor).State().tag, "Late");
    EXPECT_EQ(actor.order, 6);

    // The state changes at once, the empty name changes nothing, and the field keeps the old pose
    // until Advance.
    Of(actor).Play("First", 0.5f);
    Of(actor).Play("");
    EXPECT_EQ(Of(actor).State().name, "First");
    EXPECT_EQ(Of(actor).State().time, 0.5f);
    EXPECT_EQ(actor.order, 6);
    Of(actor).Advance(0);
    EXPECT_EQ(actor.order, 5);

    // An unknown state leaves the current one playing, and the same warning is logged only once.
    Of(actor).Play("Missing");
    Of(actor).Play("Missing");
    EXPECT_EQ(Of(actor).State().name, "First");
    EXPECT_EQ(Log::Recent().size(), 1u);
    Log::Clear();
}

TEST_F(AnimatorTest, AnEventMayDespawnItsOwnObjectAndEvenWakeItAgain) {
    Pool& pool = Pool::Create("Effects");
    auto& source = SceneObject::CreateTemplate("Effect");
    source.Add<Actor>();
    source.Add<Animator>().SetController(&Playing(R"({"order": { "0": 5, "0.1": 6 },
        "events": { "0.1": ["Leave", "Fire"] }})"));
    auto& actor = *pool.Spawn(source, {}).Find<Actor>();
    scene.Frames(2);
    // Both events lie at 0.1. The first one despawns the object, so the second must not be heard.
    actor.onLeave = [&] { pool.Despawn(actor.Object()); };
    scene.Run(0.2);
    EXPECT_THAT(actor.heard, ElementsAre("Leave"));

    int lives = 1;
    actor.onLeave = [&] {
        // Only the first call despawns and spawns again; later ones just return, so the new life
        // can play to its end.
        if (lives++ > 1) return;
        pool.Despawn(actor.Object());
        ASSERT_EQ(pool.Spawn(source, {}).Find<Actor>(), &actor);
    };
    pool.Spawn(source, {});
    // Six frames reach 0.1 s, where the event ends the old life and begins a new one in the same
    // object. The new life stands at 0 with its first pose and gets none of the old one's
    // remaining events.
    scene.Frames(6);
    EXPECT_EQ(lives, 2);
    EXPECT_EQ(Of(actor).State().time, 0);
    EXPECT_EQ(actor.order, 5);
    scene.Run(1);
    // The list carries over between lives: one "Leave" from each of the first two, then both
    // events of the last.
    EXPECT_THAT(actor.heard, ElementsAre("Leave", "Leave", "Leave", "Fire"));
}

// Conditions joined by "&" must all hold, while a list such as the one of "Opened" offers
// alternatives.
TEST_F(AnimatorTest, TransitionsFollowParametersAndClipEnds) {
    Actor& actor = Perform(Controller(R"({
        "parameters": { "Open": false, "Power": 1.0, "Hit": "trigger" },
        "states": {
            "Closed": { "to": { "Opening": "Open & Power > 0.5" } },
            "Opening": { "clip": { "seconds": 0.1, "order": { "0": 0, "0.1": 9 } },
                         "to": { "Opened": "end" } },
            "Opened": { "to": { "Closed": ["!Open", "Power < 0.1"] } },
            "Hurt": { "clip": { "seconds": 0.1 }, "to": { "Closed": "end" } }
        },
        "any": { "Hurt": "Hit" }
    })"));
    Animator& animator = Of(actor);
    const auto expect = [&](std::string_view state) {
        scene.Frames(1);
        EXPECT_EQ(animator.State().name, state);
    };
    expect("Closed");
    // "Open" alone is not enough, since the power of 0.2 is below the bound of 0.5.
    animator.SetFloat("Power", 0.2f);
    animator.SetBool("Open", true);
    expect("Closed");
    animator.SetFloat("Power", 1);
    expect("Opening");
    // The frame is longer than what is left of the clip, so its end is applied before "Opened"
    // takes over within the same turn.
    scene.world.Frame(0.2f);
    EXPECT_EQ(animator.State().name, "Opened");
    EXPECT_EQ(actor.order, 9); // the end was not skipped, and an empty state keeps it

    // Two settings of a trigger count as one; otherwise "Hurt" would come a second time.
    animator.SetTrigger("Hit");
    animator.SetTrigger("Hit");
    expect("Hurt");
    // "Hurt" ends in "Closed", which passes straight on to "Opening" because Open and Power still
    // allow it.
    scene.Run(0.1);
    expect("Opening");
    animator.SetTrigger("Hit");
    animator.ResetTrigger("Hit");
    expect("Opening");
    // In one frame "Opening" ends, "Opened" is entered, and the low power alone leads on to
    // "Closed", although Open is still true.
    animator.SetFloat("Power", 0);
    scene.world.Frame(0.2f);
    expect("Closed");

    // Reading an unknown parameter gives 0 without a warning, so the one entry in the log comes
    // from the two settings.
    EXPECT_EQ(animator.GetFloat("Missing"), 0);
    animator.SetBool("Missing", true);
    animator.SetBool("Missing", true);
    EXPECT_EQ(Log::Recent().size(), 1u);
    Log::Clear();
}

TEST_F(AnimatorTest, WhatAClipLeavesAloneReturnsToItsOwnValue) {
    Actor& actor = Perform(Controller(R"({"states": {
        "Idle": { "clip": { "color.a": 1 } },
        "Recoil": { "clip": { "+Arm/position.x": { "0": -1, "0.5": -1, "1": 0 }, "order": 8 } }
    }})"));
    SceneObject& arm = *actor.Object().Child("Arm");
    arm.SetLocalPosition({5, 0});
    scene.Frames(1);
    Of(actor).Play("Recoil");
    scene.Frames(1);
    // The arm's own 5 plus the offset of -1.
    EXPECT_EQ(arm.LocalPosition().x, 4);
    Of(actor).Play("Idle");
    scene.Frames(1);
    // "Idle" changes neither property, so starting it writes back what each had before "Recoil".
    EXPECT_EQ(arm.LocalPosition().x, 5);
    EXPECT_EQ(actor.order, 3);
    // The grip on order has been let go, so further frames must not write over this value.
    actor.order = 4; // it belongs to the game again
    scene.Frames(5);
    EXPECT_EQ(actor.order, 4);
}

TEST_F(AnimatorTest, EachPooledLifeBeginsAnew) {
    AnimationController& controller = Controller(R"({
        "parameters": { "Bloom": false, "Speed": 1.0 },
        "states": { "Fly": { "to": { "End": "Bloom" } },
                    "End": { "speed": "Speed", "clip": { "seconds": 1, "order": 9 } } }
    })");
    Pool& pool = Pool::Create("Shots");
    auto& source = SceneObject::CreateTemplate("Shot");
    source.Add<Actor>();
    source.Add<Animator>().SetController(&controller);

    SceneObject& shot = pool.Spawn(source, {});
    Animator& animator = *shot.Find<Animator>();
    animator.SetBool("Bloom", true);
    animator.SetFloat("Speed", 0.5f);
    animator.SetSpeed(0.5f);
    // The parameter and the animator's own speed multiply: 1 s * 0.5 * 0.5 gives 0.25 s in a clip
    // of 1 s. "Fly" has no clip and takes no time.
    scene.Frames(60);
    EXPECT_EQ(animator.State().name, "End");
    EXPECT_NEAR(animator.State().time, 0.25f, 0.001f);

    pool.Despawn(shot);
    ASSERT_EQ(&pool.Spawn(source, {}), &shot);
    // Asked before any frame has run, so Current() has to notice the new life by itself.
    EXPECT_EQ(animator.State().name, "Fly");
    EXPECT_FALSE(animator.GetBool("Bloom"));
    EXPECT_EQ(animator.Speed(), 1);
    // "Fly" has no clip that could change the order, so a 3 here means the animator wrote nothing
    // of the old life's pose.
    scene.Frames(1);
    EXPECT_EQ(shot.Find<Actor>()->order, 3);
}

TEST_F(AnimatorTest, StandsStillButListensWhileItIsOff) {
    Actor& actor = Perform(Controller(R"({
        "parameters": { "Open": false },
        "states": { "Idle": { "clip": { "seconds": 1 }, "to": { "Open": "Open" } }, "Open": {} }
    })"));
    Animator& animator = Of(actor);
    scene.Frames(30);
    // The second that passes while the object is off is not made up for later, because OnEnable
    // starts the clock anew.
    actor.Object().SetActive(false);
    scene.Run(1);
    EXPECT_NEAR(animator.State().time, 0.5f, 0.001f);
    // The parameter is stored at once, but its transition waits for the first turn after waking.
    animator.SetBool("Open", true);
    EXPECT_TRUE(animator.GetBool("Open"));
    scene.Run(1);
    EXPECT_EQ(animator.State().name, "Idle");
    actor.Object().SetActive(true);
    scene.Frames(1);
    EXPECT_EQ(animator.State().name, "Open");
    animator.Rebind();
    EXPECT_EQ(animator.State().name, "Idle");
    EXPECT_FALSE(animator.GetBool("Open"));

    // This animator has not been enabled, so Rebind leaves even the parameter alone.
    auto& sleeping = SceneObject::CreateTemplate("Sleeping").Add<Animator>();
    sleeping.SetController(animator.Controller());
    sleeping.SetBool("Open", true);
    sleeping.Rebind(); // never awake: nothing to return from
    EXPECT_TRUE(sleeping.GetBool("Open"));
}

TEST_F(AnimatorTest, AnotherControllerPlaysTheStateOfTheSameNameOn) {
    const auto withOrder = [&](const std::string& order) -> AnimationController& {
        return Controller(
            R"({"states": { "Idle": {}, "Walk": { "clip": { "seconds": 1, "order": )" + order +
            "} } }}");
    };
    Actor& actor = Perform(withOrder("20"));
    Of(actor).Play("Walk", 0.5f);
    // Takes effect at the next question about the state. "Walk" is found by name and goes on at
    // half of its clip, and Advance(0) then applies the new controller's value.
    Of(actor).SetController(&withOrder("30"));
    Of(actor).Advance(0);
    EXPECT_EQ(Of(actor).State().name, "Walk");
    EXPECT_EQ(Of(actor).State().time, 0.5f);
    EXPECT_EQ(actor.order, 30);
    // A clip written in place goes by the name of its state.
    EXPECT_EQ(Of(actor).ClipLength("Walk"), 1);
    EXPECT_EQ(Of(actor).ClipLength("Run"), 0);
}

TEST(InterfaceAnimation, ClipsMoveAndFillImages) {
    // Declared before the scene, so it is destroyed after it and outlasts the animator that plays
    // it.
    AnimationController controller(ParseJson(R"({"states": {"Play": {"clip": {
        "+position.x": { "0": 0, "1": 40 }, "fillAmount": { "0": 0, "1": 1 }, "color.a": 0.5 } } }})",
                                             "test"));
    HeadlessInterface scene;
    auto& bar = scene.AddBox<Image>({100, 50}, {200, 20});
    const float x = bar.Object().Position().x;
    bar.Object().Add<Animator>().SetController(&controller);
    scene.Run(0.5);
    // Halfway through, the offset is 20 on top of the 100 that the box was placed at.
    EXPECT_NEAR(Rectangle::Of(bar.Object()).AnchoredPosition().x, 120, 0.01f);
    EXPECT_GT(bar.Object().Position().x, x);
    EXPECT_NEAR(bar.FillAmount(), 0.5f, 0.001f);
    EXPECT_EQ(bar.Color().a, 0.5f);
}

TEST_F(AnimatorTest, AControllerMayStartFromAnother) {
    auto parent = std::make_unique<AnimationController>(ParseJson(R"({
        "parameters": { "AnimSpeed": 1.0 },
        "states": { "Play": { "speed": "AnimSpeed", "tag": "Busy", "to": { "Rest": "end" } },
                    "Rest": {} }
    })",
                                                                  "test"));
    // The parent must be in the catalogue under its key before the child is read.
    Catalogue::Get().Add(std::move(parent), "EffectAnim");
    const auto& child = Controller(R"({"parent": "EffectAnim",
        "states": { "Play": { "clip": { "seconds": 2 }, "tag": null } }})");
    // Speed and transition come from the parent, the clip from the child, and null removes the
    // tag. Index 0 is the parent's only parameter.
    EXPECT_EQ(child.States()[0].speed, 0u);
    EXPECT_EQ(child.States()[0].tag, "");
    EXPECT_EQ(child.States()[0].clip->Length(), 2);
    EXPECT_EQ(child.States()[0].transitions.size(), 1u);
}

TEST_F(AnimatorTest, AChildMayAddToItsParentsClip) {
    Catalogue::Get().Add(std::make_unique<AnimationController>(Json::parse(R"({"states": {"Die": {
        "clip": { "seconds": 2, "events": { "0": "Begin", "end": "Leave" } } }}})")),
                         "Mortal");
    const auto& child = Controller(R"({"parent": "Mortal", "states": { "Die": {
        "addToClip": { "events": { "0": ["Cry", "Fall"], "1": "Twitch" } } }}})");

    // At equal times the parent's events come before those of the child. "Leave" stays at the end
    // of the 2 s, after "Twitch" at 1.
    std::string calls;
    for (const auto& event : child.States()[0].clip->Events()) calls += event.method + " ";
    EXPECT_EQ(calls, "Begin Cry Fall Twitch Leave ");
    EXPECT_EQ(child.States()[0].clip->Length(), 2);
}

TEST_F(AnimatorTest, MistakesAreToldWithTheirPlace) {
    // Each text has one mistake, paired with the path that the error must name. Where a value
    // conflicts with the length of the clip, the path ends at the clip itself.
    const std::pair<const char*, JsonPath> mistakes[] = {
        {R"({"states": {"A": {"clip": {"scale": {"soon": 1}}}}})",
         {"states", "A", "clip", "scale", "soon"}},
        {R"({"states": {"A": {"clip": {"picture": ["a", "b"]}}}})",
         {"states", "A", "clip", "picture"}},
        {R"({"states": {"A": {"clip": {"seconds": 1, "events": {"2": "Late"}}}}})",
         {"states", "A", "clip"}},
        {R"({"states": {"A": {"clip": {"seconds": 1, "loops": 2, "order": 5}}}})",
         {"states", "A", "clip"}},
        {R"({"states": {"A": {"clip": {"seconds": 1, "scale": {"1": 1, "0": 1}}}}})",
         {"states", "A", "clip", "scale"}},
        {R"({"states": {"A": {"to": {"B": "end"}}}})", {"states", "A", "to", "B"}},
        {R"({"states": {"A": {"to": {"A": "Fast"}}}})", {"states", "A", "to", "A"}},
        {R"({"states": {"A": {"sped": 1}}})", {"states", "A", "sped"}},
        {R"({"states": {"A": {}}, "sates": {}})", {"sates"}},
        {R"({"states": {}})", {"states"}},
    };
    for (const auto& [json, path] : mistakes) {
        try {
            Controller(json);
            ADD_FAILURE() << json;
        } catch (const FieldError& error) {
            EXPECT_EQ(error.path, path) << error.what();
        }
    }

    // Six tracks that can't be followed and one event without a method make seven faults. They are
    // collected instead of thrown, since they depend on the object and not on the file.
    Actor& actor = Perform(Playing(R"({"Leg/angle": 1, "Actor.size": 1, "glow": "Bright",
        "heard": 1, "color": 1, "picture.x": 1, "events": { "0": "Explode" }})"));
    EXPECT_EQ(Of(actor).FindFaults().size(), 7u);
    Log::Clear();
}

TEST_F(AnimatorTest, RebindingAfterASpawnKeepsTheNewPlace) {
    auto& model = SceneObject::CreateTemplate("Door");
    model.Add<Animator>().SetController(&Controller(
        R"({"states": {"Rise": {"clip": {"seconds": 1, "+position.y": {"0": 0, "end": 1}}}}})"));
    Pool& pool = Pool::Create("Doors");
    SceneObject& door = pool.Spawn(model, {100, 100});
    // The animator now holds the height with a rest value of 100. If Rebind wrote that back after
    // the spawn at 300, the door would land at its former height.
    scene.Run(0.5);
    Despawn(door);
    pool.Spawn(model, {300, 300}).Find<Animator>()->Rebind();
    EXPECT_EQ(door.Position(), Vec3(300, 300));
}
