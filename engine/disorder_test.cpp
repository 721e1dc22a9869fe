/*
 * Tests that objects, components, pools, scenes and routines keep their order when hooks change
 * the world in the middle of its work. Most tests put a lambda into a chosen hook of a Meddler and
 * then look at what is left after a few frames. Gremlin instead does random deeds from its hooks,
 * which set off further hooks, and checks the order in which its own are called. Its counters and
 * its list of objects are static, so all gremlins draw on one budget, which the random test
 * refills before each frame.
 */
#include "engine/base/log.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

// Does whatever a test wants in the middle of everything.
struct Meddler : Component {
    std::function<void()> onDisable, onFrame, onDespawned, onDestroy;
    int frames = 0, spawned = 0;
    bool leavesAtOnce = false;

    static void Call(const std::function<void()>& action) {
        // Calling an empty std::function would throw, and most tests set only one of the hooks.
        if (action) action();
    }
    void OnDisable() override { Call(onDisable); }
    void OnFrame() override {
        frames++;
        Call(onFrame);
    }
    void OnSpawned(Pool&) override {
        spawned++;
        if (leavesAtOnce) Despawn(Object());
    }
    void OnDespawned() override { Call(onDespawned); }
    void OnDestroy() override { Call(onDestroy); }
};

struct Disorder : testing::Test {
    HeadlessScene scene;
    SceneObject& crate = SceneObject::CreateTemplate("Crate");
    Meddler& original = crate.Add<Meddler>();
    Pool& pool = Pool::Create("Gizmos");
};

// Does anything to anybody whenever it is called, and knows in which order that may happen.
struct Gremlin : Component {
    // References and not pointers, because the objects may die at any time; Anybody() drops the
    // dead ones before it draws.
    static inline std::vector<Ref<SceneObject>> s_known;
    static inline int s_alive = 0, s_depth = 0, s_deedsLeft = 0;

    bool isCreated = false, isAwake = false;

    Gremlin() { s_alive++; }
    ~Gremlin() override {
        s_alive--;
        // Whoever was enabled must have heard OnDisable before the end.
        EXPECT_FALSE(isAwake);
    }

    void OnCreate() override {
        // The exchange sets the flag and yields its old value, so a second OnCreate without an
        // OnDestroy between them fails. The flag changes before Meddle(), because the deed may
        // call further hooks of this same gremlin.
        EXPECT_FALSE(std::exchange(isCreated, true));
        Meddle();
    }
    void OnEnable() override {
        EXPECT_TRUE(isCreated);
        EXPECT_FALSE(std::exchange(isAwake, true));
        Meddle();
    }
    void OnDisable() override {
        EXPECT_TRUE(std::exchange(isAwake, false));
        Meddle();
    }
    void OnFirstFrame() override { MeddleAwake(); }
    void OnFrame() override { MeddleAwake(); }
    void OnLateFrame() override { MeddleAwake(); }
    void OnPhysicsStep() override { MeddleAwake(); }
    // From here to OnDespawned nothing is expected of isAwake; these hooks only offer more moments
    // for a deed.
    void OnTriggerEnter(Collider&) override { Meddle(); }
    void OnTriggerExit(Collider&) override { Meddle(); }
    void OnSpawned(Pool&) override { Meddle(); }
    void OnDespawned() override { Meddle(); }
    void OnDestroy() override {
        EXPECT_TRUE(std::exchange(isCreated, false));
        Meddle();
    }

    void MeddleAwake() {
        EXPECT_TRUE(isAwake);
        if (Draws().Chance(0.2f)) Meddle();
    }

    Routine Linger() {
        // Has no end of its own: it runs until something stops it from outside, and does a deed
        // each time it wakes.
        while (true) {
            Draws().Chance(0.5f) ? co_await NextFrame() : co_await Seconds(0.03);
            Meddle();
        }
    }

    static SceneObject* Anybody() {
        std::erase_if(s_known, [](const auto& object) { return !object; });
        return s_known.empty() ? nullptr
                               : s_known[size_t(Draws().IntBelow(0, int(s_known.size())))].Get();
    }

    static void Meddle() {
        static constexpr int k_most = 150, k_deepest = 6;
        // A deed can call hooks that meddle again, so the depth is limited to six. It is tested
        // first, so that calls refused for their depth use up none of the budget.
        if (s_depth >= k_deepest || s_deedsLeft-- <= 0) return;
        s_depth++;
        // From 150 living gremlins on, the deeds that add, copy or spawn do nothing, or the
        // population could grow without limit.
        if (SceneObject* object = Anybody()) DoSomethingTo(*object, s_alive < k_most);
        s_depth--;
    }

    static void DoSomethingTo(SceneObject& object, bool mayGrow) {
        // May be null, and may be the same object as the one that is dealt with.
        SceneObject* other = Anybody();
        auto* gremlin = object.Find<Gremlin>();
        // The upper bound is left out, so this draws 0 to 13 and the default stands for 13 alone.
        switch (Draws().IntBelow(0, 14)) {
        case 0:
            return object.SetActive(!object.ActiveSelf());
        case 1:
            return object.Destroy();
        case 2:
            return Despawn(object);
        case 3:
            return gremlin ? gremlin->SetEnabled(!gremlin->Enabled()) : void();
        case 4:
            return gremlin ? gremlin->Destroy() : void();
        case 5:
            // An object must not be hung below itself, as that would close the tree into a ring.
            return other && !other->IsBelow(object) ? object.SetParent(other) : void();
        case 6:
            return object.SetParent(nullptr, Keep::Nothing);
        case 7:
            return gremlin && object.Active() ? void(gremlin->Start(gremlin->Linger())) : void();
        case 8:
            // Clearing and destroying the pool, like loading the scene below, strike many gremlins
            // at once, so they are left to a further draw.
            if (Pool* pool = Pool::Find("Gremlins"); pool && Draws().Chance(0.5f)) pool->Clear();
            return Draws().Chance(0.05f) ? Pool::Destroy("Gremlins") : void();
        case 9:
            return Draws().Chance(0.05f) ? World::Current().LoadScene(0) : void();
        case 10:
            return object.SetPosition({Draws().Float(-3, 3), Draws().Float(-3, 3)});
        case 11:
            return mayGrow ? void(object.Add<Gremlin>()) : void();
        case 12:
            return mayGrow ? s_known.push_back(&Instantiate(object)) : void();
        default:
            if (mayGrow) s_known.push_back(&Pool::Create("Gremlins").Spawn(*s_template, other));
        }
    }
    static inline SceneObject* s_template = nullptr;
};

} // namespace

TEST_F(Disorder, NoDeedAtAnyMomentBreaksTheOrderOfHooks) {
    Gremlin::s_template = &SceneObject::CreateTemplate("Gremlin");
    Gremlin::s_template->Add<Gremlin>();
    // Triggers let gremlins that touch call each other's OnTriggerEnter and OnTriggerExit.
    Gremlin::s_template->Add<SphereCollider>().SetIsTrigger(true);
    // With a gremlin on a child, deeds also strike in the middle of a tree.
    SceneObject::Create("Tail", Gremlin::s_template).Add<Gremlin>();
    const auto populate = [] {
        for (int i = 0; i < 10; i++)
            Gremlin::s_known.push_back(&Pool::Create("Gremlins").Spawn(*Gremlin::s_template));
    };
    scene.world.SetScenes({{"Cave", populate}});
    // Each seed repeats the same draws. The loop stops after the first one that fails, and the
    // trace tells which it was.
    for (uint64_t seed = 1; seed <= 10 && !HasFailure(); seed++) {
        SCOPED_TRACE(seed);
        SeedChance(seed);
        scene.world.LoadScene(0);
        for (int frame = 0; frame < 100; frame++) {
            Gremlin::s_deedsLeft = 300;
            scene.Frames(1);
        }
    }
    Log::Clear(); // routines that were started on sleeping objects
}

TEST_F(Disorder, ADyingObjectStaysDeadWhateverItsLastHookDoes) {
    auto& meddler = scene.Add<Meddler>();
    SceneObject& object = meddler.Object();
    meddler.onDestroy = [&] {
        // Falling asleep and waking again during the last hook must not bring the object back.
        object.SetActive(false);
        object.SetActive(true);
    };
    object.Destroy();
    scene.Frames(2);
    EXPECT_EQ(scene.world.Roots().size(), 1);
}

TEST_F(Disorder, EachChildIsToldOfItsEndOnceWhereverItsSiblingsWantIt) {
    SceneObject& parent = SceneObject::Create("parent");
    Meddler* children[3];
    int told[3] = {};
    for (int i = 0; i < 3; i++) {
        children[i] = &scene.Add<Meddler>(&parent);
        children[i]->onDestroy = [&, i] {
            told[i]++;
            // The last child moves to the front while the siblings are being told. A walk by index
            // would then meet one child twice and miss another.
            children[2]->Object().MoveToChildIndex(0);
        };
    }
    parent.Destroy();
    scene.Frames(1);
    EXPECT_THAT(told, testing::Each(1));
}

TEST_F(Disorder, WhatWasNeverCreatedIsNotToldOfItsEnd) {
    SceneObject& parent = SceneObject::Create("parent");
    // The parent sleeps before the meddler is added, so the meddler is destroyed without having
    // come to life.
    parent.SetActive(false);
    auto& meddler = scene.Add<Meddler>(&parent);
    int destroyed = 0;
    meddler.onDestroy = [&] { destroyed++; };
    meddler.Destroy();
    scene.Frames(1);
    EXPECT_EQ(destroyed, 0);
}

TEST_F(Disorder, ADestroyedCopyGetsNoFurtherLife) {
    SceneObject& copy = pool.Spawn(crate);
    copy.Destroy();
    // The copy is already marked for its end when the pool gets it back. Were it handed out again,
    // the next spawn would die with it within these frames.
    pool.Despawn(copy);
    const Ref<SceneObject> next = &pool.Spawn(crate);
    scene.Frames(2);
    EXPECT_TRUE(next);
}

TEST_F(Disorder, WhoDespawnsAtOnceLeavesNobodyBehindWhoThinksItLives) {
    auto& tail = SceneObject::Create("Tail", &crate).Add<Meddler>();
    SceneObject& copy = pool.Spawn(crate);
    EXPECT_EQ(copy.Child("Tail")->Find<Meddler>()->spawned, 1);
    copy.Find<Meddler>()->leavesAtOnce = true;
    pool.Despawn(copy);
    // The pool hands out the same copy again, and this time its root despawns it from OnSpawned.
    EXPECT_EQ(&pool.Spawn(crate), &copy);
    // Still 1 from the first spawn: the tail is not told of a life that ended before its turn.
    EXPECT_EQ(copy.Child("Tail")->Find<Meddler>()->spawned, 1);
    EXPECT_FALSE(copy.Active());
    EXPECT_EQ(tail.spawned, 0);
}

TEST_F(Disorder, ACopyMayOutliveThePoolOfItsScene) {
    scene.world.SetScenes({{"A", [] {}}, {"B", [] {}}});
    SceneObject& survivor = SceneObject::Create("survivor");
    survivor.KeepOverScenes();
    // Below an object that is kept over scenes, the copy can remain after its pool has gone with
    // the old scene.
    const Ref<SceneObject> copy = &pool.Spawn(crate, &survivor);
    scene.world.LoadScene(1);
    scene.Frames(2);
    // Either fate of the copy is allowed; if it lives, despawning it must work without its pool.
    if (copy) Despawn(*copy);
    EXPECT_FALSE(Pool::Find("Gizmos"));
    scene.Frames(2);
}

TEST_F(Disorder, TheEndOfASceneMaySpawn) {
    scene.world.SetScenes({{"A", [] {}}, {"B", [] {}}});
    auto& meddler = scene.Add<Meddler>();
    Ref<SceneObject> late;
    meddler.onDestroy = [&] { late = &pool.Spawn(crate); };
    scene.world.LoadScene(1);
    scene.Frames(1);
    // The copy spawned during the change may have gone with the old scene or not; both are
    // accepted.
    if (late) Despawn(*late);
    scene.Frames(2);
}

TEST_F(Disorder, ADestroyedPoolMaySpawnUntilTheFrameEnds) {
    auto& meddler = scene.Add<Meddler>();
    Ref<SceneObject> late, later;
    meddler.onFrame = [&] {
        // The count rises before the hook is called, so it is 1 in the first frame, and only then
        // is the pool destroyed.
        if (meddler.frames > 1) return;
        Pool::Destroy("Gizmos");
        // The pool is still used after Pool::Destroy(), here and once more from the last hook of
        // the copy, so it has to exist until the frame ends.
        late = &pool.Spawn(crate);
        late->Find<Meddler>()->onDestroy = [&] { later = &pool.Spawn(crate); };
    };
    scene.Frames(2);
    EXPECT_FALSE(late);
    if (later) Despawn(*later);
    scene.Frames(2);
}

TEST_F(Disorder, AConditionMayEndItsOwnRoutine) {
    SceneObject& copy = pool.Spawn(crate);
    struct Waiter : Component {
        Routine Wait(int& resumed) {
            // A hundred characters do not fit inside the string object, so they have memory of
            // their own, which is freed with the routine. The condition writes to them after
            // despawning its own object, so the routine's locals must last until the condition
            // returns.
            std::string local(100, 'x');
            co_await Until([&] {
                if (FrameNumber() < 2) return false;
                Despawn(Object());
                local += 'y';
                return true;
            });
            co_await NextFrame();
            resumed++;
        }
    };
    int resumed = 0;
    auto& waiter = copy.Add<Waiter>();
    const RoutineHandle handle = waiter.Start(waiter.Wait(resumed));
    scene.Frames(4);
    EXPECT_FALSE(handle.IsRunning());
    // Although the condition returned true, the routine must not go on, because its object was
    // despawned meanwhile.
    EXPECT_EQ(resumed, 0);
}

TEST_F(Disorder, AConditionMayFail) {
    struct Waiter : Component {
        Routine Wait() {
            co_await Until([] {
                if (FrameNumber() > 1) throw std::runtime_error("no answer");
                return false;
            });
        }
    };
    auto& waiter = scene.Add<Waiter>();
    const RoutineHandle handle = waiter.Start(waiter.Wait());
    scene.Frames(4);
    // The exception ends the routine and leaves exactly one logged error; it does not escape from
    // Frames().
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_EQ(Log::ErrorCount(), 1);
    Log::Clear();
}

TEST_F(Disorder, ASceneThatCannotBeMadeIsLogged) {
    scene.world.SetScenes({{"A", [] { throw std::runtime_error("no walls"); }}});
    scene.world.LoadScene(0);
    scene.Frames(2);
    EXPECT_EQ(Log::ErrorCount(), 1);
    Log::Clear();
}

TEST_F(Disorder, TheLastHooksOfAWorldMayMakeObjects) {
    auto& meddler = scene.Add<Meddler>();
    // No frame runs in this test: the hook is called only when the fixture takes its world down.
    // The lambda captures nothing, since the locals of the test are gone by then.
    meddler.onDestroy = [] { SceneObject::Create("late").Add<Meddler>(); };
}

TEST_F(Disorder, DespawningMayClearAndSpawnAndDestroyThePool) {
    SceneObject& copy = pool.Spawn(crate);
    auto& meddler = *copy.Find<Meddler>();
    // While the pool is still busy with one despawn, the hook takes another copy from it, empties
    // it and finally destroys it.
    meddler.onDespawned = [&] {
        pool.Spawn(crate);
        pool.Clear();
        pool.DespawnAll();
        Pool::Destroy("Gizmos");
    };
    pool.Despawn(copy);
    scene.Frames(2);
    EXPECT_FALSE(Pool::Find("Gizmos"));
}

TEST_F(Disorder, HooksMayReparentWhileTheirTreeFallsAsleep) {
    SceneObject& parent = SceneObject::Create("parent");
    auto& first = scene.Add<Meddler>(&parent);
    auto& second = scene.Add<Meddler>(&parent);
    // The first child's hook takes its sibling out of the tree while the parent is still putting
    // its children to sleep. The second is then a root, so it stays awake, outlives the parent and
    // counts both frames.
    first.onDisable = [&] { second.Object().SetParent(nullptr); };
    parent.SetActive(false);
    EXPECT_TRUE(second.ActiveAndEnabled());
    parent.Destroy();
    scene.Frames(2);
    EXPECT_EQ(second.frames, 2);
}
