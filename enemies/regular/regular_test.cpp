/*
 * Tests the loot thief on a stage with two locked boxes, and the state changes of IronBall,
 * FireDog and TheLittleOne. The thief's tests watch the boxes to learn what it is doing. The
 * others build their enemy from the Mechanic's template, so that its points are known and the
 * damage can be chosen to land just before and just on a limit.
 */
#include "actions/combat/health_actions.h"
#include "enemies/regular/loot_box_thief.h"
#include "enemies/regular/regular_enemies.h"
#include "enemies/testing/enemy_stage.h"
#include "world/interactive/loot_boxes.h"

namespace {

RoomLootBox& LockedBox(engine::Vec3 place) {
    const auto& boxPre = PlayedRange::Template("World/EquipmentBox");
    auto& box = *engine::Pool::Create("Boxes").Spawn(boxPre, place).Find<RoomLootBox>();
    box.SpawnMyLockEffect();
    return box;
}

struct Pilferer : EnemyTest {
    // Members are built in this order, so both boxes stand before the thief is called up halfway
    // between them.
    RoomLootBox& left = LockedBox({-5, 8});
    RoomLootBox& right = LockedBox({5, 8});
    engine::SpawnRef<LootBoxThief> thief = CallUp(k_pilferer, {0, 8}).As<LootBoxThief>();

    Pilferer() {
        player.MakeMeInvincible();
        // The two arrays are temporaries and live only until the end of this call, which is as
        // long as the spans can be used.
        thief->GetLootBoxList(std::array{&left, &right},
                              std::array{&left.Object(), &right.Object()});
    }

    RoomLootBox* WaitForUnlocking() {
        // Gives null when neither box is being unlocked in time, so callers have to check before
        // they use the result.
        if (!RunUntil([&] { return left.IsBeingUnlocked() || right.IsBeingUnlocked(); }, 12))
            return nullptr;
        return left.IsBeingUnlocked() ? &left : &right;
    }
};

TEST_F(Pilferer, ShowsItsTrickUnharmedThenTakesEveryBoxAndLeaves) {
    Run(1);
    // The thief is still showing its trick here, and even a hit of 9999 must not kill it.
    Hit(*thief, 9999);
    EXPECT_TRUE(thief->IsAlive());
    Run(3.8);

    // The reference becomes empty when the thief is despawned, which is how the test sees that it
    // has left.
    ASSERT_TRUE(RunUntil([&] { return !thief; }, 20));
    EXPECT_FALSE(IsSpawned(left.Object()) || IsSpawned(right.Object()));
}

TEST_F(Pilferer, AFifthOfItsPointsDrivesItToTheOtherBox) {
    RoomLootBox* first = WaitForUnlocking();
    ASSERT_TRUE(first);
    // Damage adds up over one unlocking: 59 is not enough, and the 1 after it makes 60, a fifth of
    // 300.
    Hit(*thief, 59);
    EXPECT_TRUE(first->IsBeingUnlocked());
    Hit(*thief, 1);
    EXPECT_FALSE(first->IsBeingUnlocked());

    EXPECT_EQ(WaitForUnlocking(), first == &left ? &right : &left);
    // A thief killed at the second box must leave both boxes where they are.
    Hit(*thief, 9999);
    EXPECT_TRUE(IsSpawned(left.Object()) && IsSpawned(right.Object()));
}

struct EnemyStates : EnemyTest {
    // With the body and the row of a Mechanic: shield 20, structure 40.
    template <class Kind> Kind& CallUpAs() {
        const engine::SceneObject& mechanic = Template("EnemyGroup/PrefabGroup/Mechanic");
        auto& made = engine::Instantiate(mechanic, &engine::SceneObject::Templates());
        Enemy& plain = *made.Find<Enemy>();
        // The new enemy takes over the field values of the plain one, so the copy has to come
        // before the plain one is removed.
        plain.Class().CopyFields(&made.Add<Kind>(), &plain);
        made.Remove(plain);
        return static_cast<Kind&>(SetToWork(level->SpawnEnemy(made, {40, 0})));
    }
};

TEST_F(EnemyStates, TheIronBallDecidesAnewWhenItsShieldGoesOrComes) {
    auto& ball = CallUpAs<IronBall>();
    Run(1);
    // More than the shield of 20, so it breaks and the state becomes 2.
    Hit(ball, 25);
    EXPECT_TRUE(ball.CheckSpecificStateByIndex(2));
    // The restart shows as a short pause of the tree's main part, which has to be running again
    // two frames later.
    EXPECT_TRUE(RunUntil([&] { return !ball.IfExeBTMainPart(); }, 0.05));
    Frames(2);
    EXPECT_TRUE(ball.IfExeBTMainPart());

    // One point lifts the shield from zero and brings back state 1. The 3 after it lies beyond the
    // last state and must change nothing.
    ball.BeHealed({}, TypeOfDmgOrHeal::OnlyShield, 1);
    ball.ChangeCurSpecStateByIndex(3);
    EXPECT_TRUE(ball.CheckSpecificStateByIndex(1));
}

TEST_F(EnemyStates, TheFireDogChangesOnceAtHalfOfItsPoints) {
    auto& dog = CallUpAs<FireDog>();
    Hit(dog, 29, TypeOfDmgOrHeal::OnlyStruct);
    EXPECT_TRUE(dog.CheckSpecificStateByIndex(1));
    Hit(dog, 1, TypeOfDmgOrHeal::OnlyStruct);
    EXPECT_TRUE(dog.CheckSpecificStateByIndex(3));

    // The dog is still below half of its points, but a further hit must not throw it back into the
    // change.
    dog.ChangeCurSpecStateByIndex(2);
    Hit(dog, 1);
    EXPECT_TRUE(dog.CheckSpecificStateByIndex(2));
}

TEST_F(EnemyStates, TheLittleOneRebuildsLessEachTime) {
    auto& littleOne = CallUpAs<TheLittleOne>();
    auto& heal = Add<AbActGetHealed>();
    engine::Authored<engine::Ref<AbActGetHealed>>(littleOne, "SelfArmsHealAct") = &heal;
    // The second and third rates are held at the minimum. The fourth call is past MaxFallCount and
    // leaves the rate alone.
    for (const float rate : {0.5f, 0.25f, 0.25f, 0.25f}) {
        littleOne.ReduceHealRateAfterArms();
        EXPECT_FLOAT_EQ(heal.ShieldHealRate, rate);
    }
}

} // namespace
