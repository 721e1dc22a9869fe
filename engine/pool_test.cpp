/*
 * Checks that a pool's copies start each life as their template is now, and that nothing of an
 * earlier life reaches a later one. The fixture builds a two-object template whose fields point
 * both into the tree and out of it; tests spawn from it, disturb the copy, despawn it and spawn
 * again. Gun counts its own hooks in fields that are left out of Describe, so those counts run on
 * over all lives and tell a reused copy from a new one.
 */
#include "engine/pool.h"

#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "engine/tween/tween.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The gap between 0 and 3 leaves Mood(2) without a name.
enum class Mood { Calm, Angry = 3 };

// Puts a reference inside a struct inside a vector, so redirecting references has to reach nested
// values too.
struct Barrel {
    std::string name;
    Ref<SceneObject> end;
    static void Describe(Fields<Barrel>& fields) { fields.Add<&Barrel::name, &Barrel::end>(); }
};

struct Part {
    virtual ~Part() = default;
    int weight = 0;
    static void Describe(Fields<Part>& fields) { fields.Add<&Part::weight>(); }
};
// Held through Owned<Part>, so a copy has to keep the derived class, not just the weight of the
// base.
struct Spring : Part {
    float force = 1;
    static void Describe(Fields<Spring>& fields) {
        fields.Base<Part>();
        fields.Add<&Spring::force>();
    }
};

class Gun : public Component {
public:
    static void Describe(Fields<Gun>& fields) {
        fields.Add<&Gun::speed, &Gun::name, &Gun::mood, &Gun::muzzle, &Gun::foreign, &Gun::barrels,
                   &Gun::parts, &Gun::prices>();
    }
    float speed = 10;
    std::string name = "gun";
    Mood mood = Mood::Calm;
    Ref<Gun> muzzle;
    Ref<SceneObject> foreign;
    std::vector<Barrel> barrels;
    std::vector<Owned<Part>> parts;
    std::map<std::string, int> prices;

    int created = 0; // not described: computed once, kept over all lives
    int spawned = 0, despawned = 0, enabled = 0;
    void OnCreate() override {
        created++;
        // True only if muzzle already points at this copy's own child when OnCreate runs, so
        // fields and tree must be complete before that.
        sawChild = muzzle && muzzle->Object().Parent() == &Object();
    }
    void OnEnable() override { enabled++; }
    void OnSpawned(Pool& pool) override {
        spawned++;
        home = pool.Name();
    }
    void OnDespawned() override {
        despawned++;
        // Despawns again from within the despawn; the pool has to take this as already done, or it
        // would recurse.
        Despawn(Object());
    }
    bool sawChild = false;
    std::string home;
};

struct Pools : testing::Test {
    HeadlessScene scene;
    // Members are built in the order of declaration: scene comes first because the objects and the
    // pool need its world, and tip needs turret.
    SceneObject& turret = SceneObject::CreateTemplate("Turret");
    Gun& gun = turret.Add<Gun>();
    SceneObject& tip = SceneObject::Create("Tip", &turret);
    Gun& tipGun = tip.Add<Gun>();
    SceneObject& elsewhere = SceneObject::Create("elsewhere");
    Pool& pool = Pool::Create("Gizmos");

    Pools() {
        // muzzle points into the template and must lead into each copy; foreign points outside and
        // must stay as it is. The two barrels repeat the pair.
        gun.muzzle = &tipGun;
        gun.foreign = &elsewhere;
        gun.barrels = {{"left", &tip}, {"right", &elsewhere}};
        gun.parts.push_back(Owned<Part>::Of<Spring>());
        gun.parts[0]->weight = 4;
        turret.SetLocalPosition({5, 6});
        tip.SetLocalPosition({1, 0});
    }
};

} // namespace

TEST_F(Pools, CopiesPointIntoThemselves) {
    EXPECT_EQ(gun.created, 0); // templates never wake up
    Gun& copy = Instantiate(gun);
    EXPECT_TRUE(copy.sawChild);
    EXPECT_EQ(copy.muzzle, copy.Object().Child("Tip")->Find<Gun>());
    EXPECT_EQ(copy.foreign, &elsewhere);
    EXPECT_EQ(copy.barrels[0].end, copy.Object().Child("Tip"));
    EXPECT_EQ(copy.barrels[1].end, &elsewhere);
    EXPECT_EQ(copy.parts[0].Class()->name, "Spring");
    EXPECT_EQ(copy.parts[0]->weight, 4);
    // Owned parts are cloned, not shared with the template.
    EXPECT_NE(copy.parts[0].Get(), gun.parts[0].Get());
    EXPECT_TRUE(copy.Object().Position() == Vec3(5, 6));
    EXPECT_EQ(copy.Object().Parent(), nullptr);
    EXPECT_EQ(copy.Object().Name(), "Turret");
}

TEST_F(Pools, EveryLifeBeginsAsTheTemplateIsNow) {
    Gun& first = pool.Spawn(gun, {1, 2}, 90);
    EXPECT_EQ(first.home, "Gizmos");
    EXPECT_EQ(first.muzzle->spawned, 1);
    first.speed = 99;
    first.barrels.clear();
    first.muzzle = nullptr;
    first.SetEnabled(false);
    first.Object().SetLayer(7);
    SceneObject* child = first.Object().Child("Tip");
    child->SetLocalPosition({50, 50});
    child->SetActive(false);
    // Not part of the template, so restoring leaves it where it is instead of removing it.
    auto& added = SceneObject::Create("added", &first.Object());

    pool.Despawn(first.Object());
    EXPECT_FALSE(first.Object().Active());
    // Changed while the copy sleeps; the next life must show the new value.
    gun.name = "changed";
    Gun& second = pool.Spawn(gun, {3, 4});
    // The checks below mean something only if the same copy came back.
    ASSERT_EQ(&second, &first);
    EXPECT_EQ(second.speed, 10);
    EXPECT_EQ(second.name, "changed");
    EXPECT_EQ(second.muzzle, child->Find<Gun>());
    EXPECT_EQ(second.barrels[0].end, child);
    EXPECT_EQ(second.Object().Layer(), 0);
    EXPECT_TRUE(second.ActiveAndEnabled());
    EXPECT_TRUE(child->Active());
    // The root at (3, 4) without rotation plus the template's local (1, 0) gives (4, 4); the (50,
    // 50) of the last life is gone.
    EXPECT_TRUE(child->Position() == Vec3(4, 4));
    EXPECT_EQ(added.Parent(), &second.Object());
    // Creation happens once per copy, while OnSpawned runs in each life.
    EXPECT_EQ(second.created, 1);
    EXPECT_EQ(second.spawned, 2);
    EXPECT_EQ(second.despawned, 1);
}

TEST_F(Pools, ALifeIsRememberedOnlyWhileItLasts) {
    Gun& copy = pool.Spawn(gun, {});
    const SpawnRef<Gun> life = &copy;
    const SpawnRef<SceneObject> child = copy.Object().Child("Tip");
    const Ref<Gun> thing = &copy;
    pool.Despawn(copy.Object());
    // A repeated despawn, and one of an object that was never pooled, change nothing, so the count
    // stays at 1.
    pool.Despawn(copy.Object());
    pool.Despawn(elsewhere);
    EXPECT_EQ(copy.despawned, 1);
    pool.Spawn(gun, {});
    // The same component is reused: a Ref follows the thing and still holds, while a SpawnRef was
    // bound to the life that ended, for the child as well.
    EXPECT_TRUE(thing);
    EXPECT_FALSE(life);
    EXPECT_FALSE(child);
    EXPECT_TRUE(SpawnRef<Gun>(&copy));
}

TEST_F(Pools, ALiveCopyServesAsItsTemplate) {
    Gun& first = pool.Spawn(gun, {});
    first.speed = 99;
    Gun& second = pool.Spawn(first, {1, 1});
    // The 99 set on the live copy is not passed on, since the template behind it is the source.
    EXPECT_EQ(second.speed, 10);
    EXPECT_EQ(TemplateOf(second.Object()), &turret);
}

TEST_F(Pools, PartsAddedToATemplateAreInTheNextCopies) {
    Gun& old = pool.Spawn(gun, {});
    pool.Despawn(old.Object());
    // The sleeping copy no longer matches its template, so it cannot be restored and a new one
    // with both guns takes its place.
    turret.Add<Gun>().speed = 3;
    EXPECT_EQ(pool.Spawn(gun, {}).Object().FindAll<Gun>()[1]->speed, 3);
}

TEST_F(Pools, ADestroyedPoolTakesAllItsCopiesAlong) {
    const Ref<Gun> here = &pool.Spawn(gun, {});
    // Hangs outside the pool's node, yet has to go with the pool.
    const Ref<Gun> there = &pool.Spawn(gun, {}, 0, &elsewhere);
    EXPECT_EQ(there->Object().Parent(), &elsewhere);
    Pool::Destroy("Gizmos");
    Pool::Destroy("Gizmos");
    EXPECT_EQ(Pool::Find("Gizmos"), nullptr);
    EXPECT_TRUE(here); // until the frame ends
    scene.Frames(1);
    EXPECT_FALSE(here);
    EXPECT_FALSE(there);
    EXPECT_FALSE(scene.world.FindObject("Gizmos")) << "the node that it had made for itself";
    EXPECT_TRUE(Pool::Create("Gizmos").Spawned().empty());
}

TEST_F(Pools, CopiesDestroyedFromOutsideAreForgotten) {
    Gun& copy = pool.Spawn(gun, {});
    pool.Despawn(copy.Object());
    copy.Object().Destroy();
    scene.Frames(1);
    // A reused copy would count 2 here; 1 shows that a new one was made.
    EXPECT_EQ(pool.Spawn(gun, {}).spawned, 1);
}

TEST(EnumNames, AreReadFromTheCompiler) {
    EXPECT_EQ(NameOf(Mood::Angry), "Angry");
    EXPECT_EQ(NameOf(Mood(2)), "?");
    EXPECT_EQ(NamesOf<Mood>().Find("Angry")->value, 3);
    EXPECT_EQ(NamesOf<Mood>().Find("Sad"), nullptr);
}

TEST(PooledLives, NothingOfOneIsCarriedIntoTheNext) {
    HeadlessScene scene;
    auto& model = SceneObject::CreateTemplate("Spark");
    SceneObject::Create("Tail", &model);
    Pool& pool = Pool::Create("Sparks");
    SceneObject& spark = pool.Spawn(model);

    Tween(&spark)
        .Then([&] {
            Despawn(spark);
            // Begun between two lives, on a sleeping object, so it must not move the next one.
            Tween(&spark).To(YOf(spark), 5, 0.1f);
            pool.Spawn(model);
        })
        .To(XOf(spark), 5, 0);
    scene.Run(0.5);
    EXPECT_EQ(spark.Position(), Vec3());

    SceneObject& tail = *spark.Child("Tail");
    Despawn(spark);
    // The despawn ended the tail's life together with the root's, so leaving the copy has to give
    // it a new one.
    tail.SetParent(nullptr);
    EXPECT_TRUE(SpawnRef(&tail)) << "what leaves a sleeping copy lives on by itself";
}
