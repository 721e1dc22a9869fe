/*
 * Drives a headless scene frame by frame and compares what happened with an exact expected list or
 * state. Hook order is observed through one shared list, s_calls: components append a text in each
 * hook, and Taken hands the list over and leaves it empty, so a check sees just the calls since
 * the previous take. A bare Taken() therefore throws away set-up noise before the part that
 * matters. Poses, searches, signals, time and scene changes are checked directly on the objects
 * and the world instead.
 */
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/headless_scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

std::vector<std::string> s_calls;

struct Reporter : Component {
    // The name is read at each call, so a rename shows from the next entry on: "Reporter create"
    // is later followed by "a first".
    void Say(const char* what) { s_calls.push_back(Object().Name() + " " + what); }
    void OnCreate() override { Say("create"); }
    void OnEnable() override { Say("enable"); }
    void OnDisable() override { Say("disable"); }
    void OnFirstFrame() override { Say("first"); }
    void OnFrame() override { Say("frame"); }
    void OnDestroy() override { Say("destroy"); }
};

// LateA and LateB differ in k_order alone, 5 against -5; the smaller value has to run first
// whatever the order of adding.
struct LateA : Component {
    static constexpr int k_order = 5;
    void OnLateFrame() override { s_calls.push_back("late a"); }
};
struct LateB : Component {
    static constexpr int k_order = -5;
    void OnLateFrame() override { s_calls.push_back("late b"); }
};

// Not a Component, so a search for it can succeed only by looking at what a component is besides
// its Component base.
struct Speaker {
    virtual ~Speaker() = default;
    virtual int Words() const = 0;
};
struct Parrot : Component, Speaker {
    int Words() const override { return 3; }
};

using Calls = std::vector<std::string>;
Calls Taken() { return std::exchange(s_calls, {}); }

struct Objects : testing::Test {
    // The list outlives each fixture. This body runs after scene has been built, so entries of an
    // earlier test or of the set-up are gone before the first statement of the test.
    Objects() { s_calls.clear(); }
    HeadlessScene scene;
};

} // namespace

TEST_F(Objects, FirstFrameComesOnceAndBeforeTheFirstFrame) {
    auto& reporter = scene.Add<Reporter>();
    reporter.Object().SetName("a");
    EXPECT_EQ(Taken(), (Calls{"Reporter create", "Reporter enable"}));
    scene.Frames(2);
    EXPECT_EQ(Taken(), (Calls{"a first", "a frame", "a frame"}));

    // The frame spent switched off leaves no entry, and waking up brings "enable" but no second
    // "first".
    reporter.Object().SetActive(false);
    scene.Frames(1);
    reporter.Object().SetActive(true);
    scene.Frames(1);
    EXPECT_EQ(Taken(), (Calls{"a disable", "a enable", "a frame"}));
}

TEST_F(Objects, InactiveObjectsWaitForTheirCreation) {
    auto& parent = SceneObject::Create("parent");
    parent.SetActive(false);
    auto& child = SceneObject::Create("child", &parent);
    // Below an inactive parent even creation is put off: a whole frame passes without an entry.
    child.Add<Reporter>();
    scene.Frames(1);
    EXPECT_EQ(Taken(), Calls{});
    // ActiveSelf is the object's own switch, still on; Active also takes the parents into account.
    EXPECT_TRUE(child.ActiveSelf());
    EXPECT_FALSE(child.Active());
    // Creation happens inside this call, as no frame runs before the next check.
    parent.SetActive(true);
    EXPECT_EQ(Taken(), (Calls{"child create", "child enable"}));
}

TEST_F(Objects, HooksRunParentsFirstAndInDeclaredOrder) {
    auto& parent = SceneObject::Create("parent");
    auto& child = SceneObject::Create("child", &parent);
    // The child gets its components before the parent does, so order of adding and order in the
    // tree disagree on purpose.
    child.Add<LateA>();
    child.Add<Reporter>();
    auto& onParent = parent.Add<Reporter>();
    parent.Add<LateB>();
    scene.Frames(1);
    Taken();

    // Switched off and on, a component takes its old place again.
    auto& second = SceneObject::Create("later").Add<Reporter>();
    scene.Frames(1);
    onParent.SetEnabled(false);
    onParent.SetEnabled(true);
    Taken();
    scene.Frames(1);
    // Frame hooks stand in the order in which they joined: the child's came before the parent's,
    // and the parent's went back in front of "later" after its pause. LateA joined before LateB
    // too, yet k_order puts b first.
    EXPECT_EQ(Taken(), (Calls{"child frame", "parent frame", "later frame", "late b", "late a"}));

    second.Object().SetParent(&parent);
    // Putting the whole tree to sleep and waking it lines its hooks up anew from the parent down,
    // so the parent now precedes the child, and "later", its last child, ends the row.
    parent.SetActive(false);
    parent.SetActive(true);
    Taken();
    scene.Frames(1);
    EXPECT_EQ(Taken(), (Calls{"parent frame", "child frame", "later frame", "late b", "late a"}));
}

TEST_F(Objects, HooksKeepTheirOrderWhileTheLastOneSleeps) {
    auto& first = SceneObject::Create("first").Add<Reporter>();
    SceneObject::Create("second").Add<Reporter>();
    auto& last = SceneObject::Create("last").Add<Reporter>();
    scene.Frames(1);
    // With the last entry asleep, "first" leaves and returns. It must find its old place before
    // "second"; being put at the end would swap the two expected entries.
    last.SetEnabled(false);
    first.SetEnabled(false);
    first.SetEnabled(true);
    Taken();
    scene.Frames(1);
    EXPECT_EQ(Taken(), (Calls{"first frame", "second frame"}));
}

TEST_F(Objects, DestroyedThingsWorkUntilTheFrameEndsAndAreAbsentThen) {
    auto& reporter = scene.Add<Reporter>();
    reporter.Object().SetName("a");
    const Ref<Reporter> remembered = &reporter;
    const std::vector<Ref<SceneObject>> list{&reporter.Object()};
    const Ref<SceneObject> key = list[0];
    reporter.Object().Destroy();
    // A second call changes nothing: the list below holds one disable and one destroy.
    reporter.Object().Destroy();
    // Destroy takes effect at the end of the frame, so references still hold and the object even
    // gets its first frame before it goes.
    EXPECT_TRUE(remembered);
    Taken();
    scene.Frames(1);
    EXPECT_EQ(Taken(), (Calls{"a first", "a frame", "a disable", "a destroy"}));
    EXPECT_FALSE(remembered);
    EXPECT_FALSE(list[0]);
    // An expired reference equals nullptr but keeps its identity, which is why it also equals key,
    // a copy taken while the object lived.
    EXPECT_TRUE(list[0] == nullptr);
    EXPECT_EQ(list[0], key); // still the same one, for whoever keeps lists of them

    // Even if the new component came to lie at the old address, the old reference must neither
    // revive nor compare equal to it.
    auto& successor = scene.Add<Reporter>();
    EXPECT_FALSE(remembered);
    EXPECT_NE(Ref<Reporter>(&successor), remembered);
}

TEST_F(Objects, ComponentsAreFoundByClassBaseAndInterface) {
    auto& top = SceneObject::Create("top");
    auto& middle = SceneObject::Create("middle", &top);
    auto& bottom = SceneObject::Create("bottom", &middle);
    auto& parrot = middle.Add<Parrot>();
    EXPECT_EQ(middle.Find<Speaker>()->Words(), 3);
    // Find looks at the object itself only; FindBelow and FindOnChildren reach the parrot on
    // middle, and FindAbove reaches it from bottom.
    EXPECT_EQ(top.Find<Speaker>(), nullptr);
    EXPECT_EQ(top.FindBelow<Speaker>(), &parrot);
    EXPECT_EQ(top.FindOnChildren<Parrot>(), &parrot);
    EXPECT_EQ(bottom.FindAbove<Component>(), &parrot);
    EXPECT_EQ(top.Child("middle/bottom"), &bottom);
    EXPECT_EQ(scene.world.FindFirst<Speaker>(), &parrot);
    middle.SetActive(false);
    // The search over the world passes over inactive objects.
    EXPECT_EQ(scene.world.FindFirst<Speaker>(), nullptr);
    // A reference held through the interface has to expire with the component behind it, just like
    // one to the component's own class.
    const Ref<Speaker> speaker = middle.Find<Speaker>();
    middle.Destroy();
    scene.Frames(1);
    EXPECT_FALSE(speaker);
}

TEST_F(Objects, PosesFollowParentsAndMirrorings) {
    auto& parent = SceneObject::Create("parent");
    parent.SetPosition({10, 0});
    parent.SetLocalScale({-1, 1, 1});
    auto& child = SceneObject::Create("child", &parent);
    child.SetLocalPosition({2, 1});
    // The mirrored x gives 10 - 2 = 8, and y stays 1.
    EXPECT_TRUE(child.Position() == Vec3(8, 1));
    EXPECT_TRUE(child.Right() == (Vec2{1, 0})); // axes contain rotation only
    EXPECT_EQ(child.Scale().x, -1);

    parent.SetAngle(90);
    // Scale comes before rotation: (2, 1) is mirrored to (-2, 1), turned by 90 degrees to (-1,
    // -2), and moved by (10, 0) to (9, -2).
    EXPECT_TRUE(child.Position() == Vec3(9, -2));
    child.SetPosition({0, 0, 3});
    EXPECT_TRUE(child.Position() == Vec3(0, 0, 3));
    child.SetRight({0, -1});
    // Angles are read back as positive values, so pointing straight down gives 270 and not -90.
    EXPECT_NEAR(child.Angle(), 270, 1e-3);

    // Without a Keep argument a change of parent preserves the pose in the world; Keep::Nothing
    // below drops it, which leaves the child exactly on its parent.
    child.SetParent(nullptr);
    EXPECT_TRUE(child.Position() == Vec3(0, 0, 3));
    EXPECT_NEAR(child.Angle(), 270, 1e-3);
    child.SetParent(&parent, Keep::Nothing);
    EXPECT_TRUE(child.Position() == parent.Position());
    // Hanging the parent below its own child would close a loop, so it is refused with an
    // exception.
    EXPECT_THROW(parent.SetParent(&child), std::logic_error);
}

TEST_F(Objects, ListenersHearOfChangesAfterALook) {
    struct Counter final : PoseListener {
        int changes = 0;
        void OnPoseChanged() override { changes++; }
    };
    auto& parent = SceneObject::Create("parent");
    auto& child = SceneObject::Create("child", &parent);
    Counter first, second;
    child.Listen(first);
    child.Listen(second);
    // Reading the pose is the look that makes the next change worth telling. The two parent
    // changes after it count as one, because nobody reads in between.
    child.Position();
    parent.SetAngle(20);
    parent.SetPosition({1, 2}); // nobody looked in between
    EXPECT_EQ(first.changes, 1);
    // A change of layer is told even though nobody has looked since the last notice.
    child.SetLayer(4);
    EXPECT_EQ(first.changes, 2);

    child.Position();
    child.Unlisten(first);
    child.SetLocalScale({2, 2});
    EXPECT_EQ(first.changes, 2);
    EXPECT_EQ(second.changes, 3);
    // The counters are locals and die before the fixture's scene, so none of them may stay
    // registered.
    child.Unlisten(second);
}

TEST_F(Objects, TheEndOfAThingsWorkIsToldWhileItStillWorks) {
    auto& window = SceneObject::Create("Window");
    auto& button = scene.Add<Reporter>(&window);
    using Told = std::vector<std::pair<SceneObject*, Component*>>;
    // One entry for the button switched off by itself, then one for the window made inactive and
    // one for its destruction. The latter two name only the root of what goes to sleep, with no
    // component.
    const Told expected{{&button.Object(), &button}, {&window, nullptr}, {&window, nullptr}};
    Told told;
    scene.world.BeforeSleep.Connect([&](SceneObject& object, Component* component) {
        // The signal has to come before the change, while the button still works.
        EXPECT_TRUE(button.ActiveAndEnabled());
        told.emplace_back(&object, component);
    });
    button.SetEnabled(false);
    // Already off, so nothing is told a second time.
    button.SetEnabled(false);
    button.SetEnabled(true);
    window.SetActive(false);
    window.SetActive(true);
    window.Destroy();
    scene.Frames(1);
    EXPECT_EQ(told, expected);
}

TEST_F(Objects, AThrowingHookIsLoggedAndTheGameGoesOn) {
    struct Faulty : Component {
        void OnFrame() override { throw std::runtime_error("out of oil"); }
    };
    scene.Add<Faulty>();
    scene.Add<Reporter>();
    Taken();
    scene.Frames(1);
    EXPECT_EQ(Taken(), (Calls{"Reporter first", "Reporter frame"}));
    EXPECT_EQ(Log::ErrorCount(), 1);
    EXPECT_EQ(Log::Recent().back().text, "out of oil");
    // The log outlasts the scene, and another test here also expects a count of exactly 1, so the
    // error must not be left behind.
    Log::Clear();
}

TEST_F(Objects, NextFrameActionsOfTheFirstFrameRunInTheSecond) {
    struct Early : Component {
        void OnFirstFrame() override {
            World::Current().OnNextFrame([] { s_calls.push_back("action"); });
            // Bound to the component, which destroys itself right after; by the second frame its
            // owner is gone and the action is dropped. The unbound one above still runs.
            World::Current().OnNextFrame([] { s_calls.push_back("never"); }, this);
            Destroy();
        }
    };
    scene.Add<Early>();
    scene.Frames(1);
    EXPECT_EQ(Taken(), Calls{});
    // Actions for the next frame must run even while game time stands still.
    SetTimeScale(0);
    scene.Frames(1);
    EXPECT_EQ(Taken(), Calls{"action"});
}

TEST_F(Objects, ASystemMayJoinThePhaseInWhichItIsMade) {
    struct Latecomer : System {
        int turns = 0;
        explicit Latecomer(World& world) {
            // Twenty handlers join the phase while it is being run, enough to make a growing list
            // move its storage under the loop.
            for (int i = 0; i < 20; i++) world.At(Phase::Input, [this] { turns++; });
        }
    };
    int turnsBefore = 0;
    // The first frame reads 0, as Get makes the system there, and its 20 handlers still run in
    // that frame. The second frame reads 20 and ends at 40.
    scene.world.At(Phase::Input, [&] { turnsBefore = scene.world.Get<Latecomer>().turns; });
    scene.Frames(2);
    EXPECT_EQ(turnsBefore, 20);
    EXPECT_EQ(scene.world.Get<Latecomer>().turns, 40);
}

TEST_F(Objects, TimeScaleStopsGameTimeAndStepsOnly) {
    struct Stepper : Component {
        int steps = 0;
        void OnPhysicsStep() override { steps++; }
    };
    auto& stepper = scene.Add<Stepper>();
    scene.Run(1);
    // One second makes 50 steps, that is 0.02 seconds each. With the scale at 0 the second run
    // adds no step and no game time, while real time goes on to 2.
    EXPECT_EQ(stepper.steps, 50);
    SetTimeScale(0);
    scene.Run(1);
    EXPECT_EQ(stepper.steps, 50);
    EXPECT_NEAR(Now(), 1, 1e-6);
    EXPECT_NEAR(RealNow(), 2, 1e-6);
}

TEST_F(Objects, ScenesChangeAtTheEndOfTheFrame) {
    scene.world.SetScenes({{"GameTitle", [] { SceneObject::Create("title"); }},
                           {"MainLevel", [] {
                                // The index already names the new scene while its builder runs.
                                EXPECT_EQ(World::Current().SceneIndex(), 1);
                                SceneObject::Create("level").Add<Reporter>();
                            }}});
    scene.world.LoadScene(0);
    scene.Frames(1);
    auto& kept = SceneObject::Create("kept");
    // The mark is set on a child, which has to survive although it hangs below another object.
    SceneObject::Create("part", &kept).KeepOverScenes();
    std::string announced;
    scene.world.OnSceneChanged.Connect([&](const std::string& name) { announced = name; });

    scene.world.LoadScene(0);
    // The later request of a frame wins. Until the frame ends the old scene stays, so "title" can
    // still be found.
    scene.world.LoadScene(1);
    EXPECT_TRUE(scene.world.FindObject("title"));
    scene.Frames(1);
    EXPECT_FALSE(scene.world.FindObject("title"));
    EXPECT_TRUE(scene.world.FindObject("part"));
    EXPECT_EQ(announced, "MainLevel");
    // The new scene is built after the frame's hooks have run, so its first frame is the following
    // one.
    EXPECT_EQ(Taken(), (Calls{"level create", "level enable"}));
    scene.Frames(1);
    EXPECT_EQ(Taken(), (Calls{"level first", "level frame"}));
}

TEST(Signals, ListenOnceEvenWhenTheyAreRaisedAgainMeanwhile) {
    Signal<int> signal;
    std::vector<int> heard;
    signal.ConnectOnce({}, [&](int value) {
        heard.push_back(value);
        // Raised again from inside the call: the listener must already be off the list, or 2 would
        // be heard and the calls would nest without end.
        signal.Raise(value + 1);
    });
    signal.Raise(1);
    signal.Raise(5);
    EXPECT_EQ(heard, std::vector{1});
}

TEST(Signals, CallTheListThatWasThereWhenTheCallBegan) {
    HeadlessScene scene;
    Signal<int> signal;
    std::vector<int> heard;
    Connection second;
    auto& owner = SceneObject::Create("owner");
    signal.Connect([&](int value) {
        heard.push_back(value);
        second.Disconnect(); // counts from the next call
        signal.Connect([&](int) { heard.push_back(99); });
    });
    second = signal.Connect([&](int value) { heard.push_back(value * 10); });
    signal.Connect(&owner, [&](int value) { heard.push_back(value * 100); });
    signal.Raise(1);
    // A running call keeps the list it began with: the disconnected listener still adds 10, and
    // the one added meanwhile does not yet add 99.
    EXPECT_EQ(heard, (std::vector{1, 10, 100}));

    heard.clear();
    owner.Destroy();
    scene.Frames(1);
    signal.Raise(2);
    // The 99 comes from the listener added during the first call; the one added during this call
    // waits again. The owner's listener went with the owner.
    EXPECT_EQ(heard, (std::vector{2, 99}));
    signal.Clear();
    EXPECT_FALSE(signal.HasListeners());
}

TEST(Signals, AThrowingListenerIsLoggedAndTheOthersHear) {
    Signal<> signal;
    bool isHeard = false;
    signal.Connect([] { throw std::runtime_error("deaf"); });
    signal.Connect([&] { isHeard = true; });
    signal.Raise();
    EXPECT_TRUE(isHeard);
    EXPECT_EQ(Log::ErrorCount(), 1);
    Log::Clear();
}

TEST(Signals, SurviveTheirOwnDestructionAndForgetScopedOwners) {
    auto signal = std::make_unique<Signal<>>();
    int calls = 0;
    auto scoped = std::make_unique<ScopedConnection>();
    signal->Connect([&] {
        calls++;
        // Unlike a plain Disconnect, the end of a scoped connection counts at once, even within a
        // running call: the second listener stays silent and calls is 1, not 101.
        scoped.reset();
        // Destroys the signal whose listener is running, so Raise may not touch it after this
        // returns.
        signal.reset();
    });
    *scoped = signal->Connect([&] { calls += 100; });
    signal->Raise();
    EXPECT_EQ(calls, 1);
}

TEST(NewParents, LeaveTheLookAsItIsEvenInAMirror) {
    HeadlessScene scene;
    auto& mirror = SceneObject::Create("Mirror");
    mirror.SetLocalScale({-1, 1, 1});
    mirror.SetLocalAngle(10);
    auto& arrow = SceneObject::Create("Arrow");
    arrow.SetAngle(30);
    // A point off both axes shows a lost mirroring or a wrong turn, which the position alone would
    // not.
    const Vec2 tip = arrow.ToWorld({2, 1});
    for (SceneObject* parent : {&mirror, static_cast<SceneObject*>(nullptr)}) {
        arrow.SetParent(parent);
        EXPECT_LT(Distance(arrow.ToWorld({2, 1}), tip), 1e-4f);
    }
}

TEST(NewParents, CostNoFrame) {
    struct Counter : Component {
        int frames = 0;
        std::function<void()> inFrame = [] {};
        void OnFrame() override {
            frames++;
            inFrame();
        }
    };
    HeadlessScene scene;
    auto &mover = scene.Add<Counter>(), &moved = scene.Add<Counter>();
    // Frames 1 and 3 hang moved below mover, 2 and 4 take it out again, each time in the middle of
    // the frame pass. It must be neither skipped nor run twice.
    mover.inFrame = [&] { moved.Object().SetParent(mover.frames % 2 ? &mover.Object() : nullptr); };
    scene.Frames(4);
    EXPECT_EQ(moved.frames, 4);
}

TEST(LastHooks, StartNoRoutineThatWouldOutliveItsComponent) {
    // Static because a local struct cannot use the automatic variables of the function around it.
    static int s_steps = 0;
    struct Lingerer : Component {
        static Routine Linger() {
            co_await NextFrame();
            s_steps++;
        }
        // Both last hooks start a routine that waits for a frame in which the component no longer
        // exists, so neither may reach the counter.
        void OnDisable() override { Start(Linger()); }
        void OnDestroy() override { Start(Linger()); }
    };
    HeadlessScene scene;
    scene.Add<Lingerer>().Destroy();
    scene.Frames(3);
    EXPECT_EQ(s_steps, 0);
}
