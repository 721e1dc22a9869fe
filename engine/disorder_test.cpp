#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Does whatever a test wants in the middle of everything.
struct Meddler : Component {
    std::function<void()> onCreate, onDisable, onFrame, onDespawned, onDestroy;
    int frames = 0, destroyed = 0;

    static void Call(const std::function<void()>& action) {
        if (action) action();
    }
    void OnCreate() override { Call(onCreate); }
    void OnDisable() override { Call(onDisable); }
    void OnFrame() override {
        frames++;
        Call(onFrame);
    }
    void OnDespawned() override { Call(onDespawned); }
    void OnDestroy() override {
        destroyed++;
        Call(onDestroy);
    }
};

struct Disorder : testing::Test {
    HeadlessScene scene;
    SceneObject& crate = SceneObject::CreateTemplate("Crate");
    Meddler& original = crate.Add<Meddler>();
    Pool& pool = Pool::Create("Gizmos");
};

} // namespace

TEST_F(Disorder, ADyingObjectStaysDeadWhateverItsLastHookDoes) {
    auto& meddler = scene.Add<Meddler>();
    SceneObject& object = meddler.Object();
    meddler.onDestroy = [&] {
        object.SetActive(false);
        object.SetActive(true);
    };
    object.Destroy();
    scene.Frames(2);
    EXPECT_EQ(scene.world.Roots().size(), 1);
}

TEST_F(Disorder, WhatWasNeverCreatedIsNotToldOfItsEnd) {
    SceneObject& parent = SceneObject::Create("parent");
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
    pool.Despawn(copy);
    const Ref<SceneObject> next = &pool.Spawn(crate);
    scene.Frames(2);
    EXPECT_TRUE(next);
}

TEST_F(Disorder, ACopyMayOutliveThePoolOfItsScene) {
    scene.world.SetScenes({{"A", [] {}}, {"B", [] {}}});
    SceneObject& survivor = SceneObject::Create("survivor");
    survivor.KeepOverScenes();
    const Ref<SceneObject> copy = &pool.Spawn(crate, &survivor);
    scene.world.LoadScene(1);
    scene.Frames(2);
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
    if (late) Despawn(*late);
    scene.Frames(2);
}

TEST_F(Disorder, ADestroyedPoolMaySpawnUntilTheFrameEnds) {
    auto& meddler = scene.Add<Meddler>();
    Ref<SceneObject> late, later;
    meddler.onFrame = [&] {
        if (meddler.frames > 1) return;
        Pool::Destroy("Gizmos");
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
    meddler.onDestroy = [] { SceneObject::Create("late").Add<Meddler>(); };
}

TEST_F(Disorder, DespawningMayClearAndSpawnAndDestroyThePool) {
    SceneObject& copy = pool.Spawn(crate);
    auto& meddler = *copy.Find<Meddler>();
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
    first.onDisable = [&] { second.Object().SetParent(nullptr); };
    parent.SetActive(false);
    EXPECT_TRUE(second.ActiveAndEnabled());
    parent.Destroy();
    scene.Frames(2);
    EXPECT_EQ(second.frames, 2);
}
