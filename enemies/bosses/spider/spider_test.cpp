/*
 * Plays whole fights against the big spider in simulated time. The fixture's helpers hurt the boss
 * down to a share of its points, then wait for its brood, kill it or count the living. Most tests
 * bring the fight to a certain point, let some seconds pass and check what stands there. The last
 * one starts abilities by hand and breaks them off midway.
 */
#include "enemies/bosses/spider/spider.h"

#include "abilities/buffs/buff.h"
#include "enemies/abilities/behav_ability.h"
#include "enemies/bosses/testing/fight_with.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/navigation/navigation.h"

#include <gtest/gtest.h>

namespace {

struct SpiderFight : FightWith<Boss_Spider, 3201> {
    enum Ability { Pounce = 1, Climb = 4, Drop = 7 };

    // Leaves out the dead, so that [0] after a kill is another enemy.
    template <class T> std::vector<T*> Living() const {
        std::vector<T*> all = Enemies<T>();
        std::erase_if(all, [](const T* enemy) { return enemy->IsDead(); });
        return all;
    }
    int Sprigs() const { return int(std::ranges::count(Living<Enemy>(), 32013u, &Enemy::EnemyId)); }
    void HurtDownTo(float rate) {
        while (boss.EntireHPRate > rate) Hit(boss, 20);
    }
    void WaitForTheBrood() {
        ASSERT_TRUE(RunUntil([&] { return Living<Boss_MiddleSpider>().size() == 3; }, 12));
        Run(1.5);
    }
    // Living returns a vector of its own, so young that appear meanwhile do not disturb the loop.
    void KillTheBrood() {
        for (Boss_MiddleSpider* potling : Living<Boss_MiddleSpider>()) Hit(*potling, 999);
    }
};

TEST_F(SpiderFight, ItLeavesOnceForSeveralStepsAndIsBackWhenTheLastOfItsBroodHasBurst) {
    HurtDownTo(0.4f); // past 74 % and 48 %
    WaitForTheBrood();
    EXPECT_FALSE(CanBeHit(boss));
    EXPECT_EQ(boss.BaseSprite()->Color().a, 0);

    // One of three dead leaves two sprigs and two potlings, and with those alive the boss must
    // stay away for the whole 4 seconds.
    Hit(*Living<Boss_MiddleSpider>()[0], 999);
    EXPECT_EQ(Sprigs(), 2);
    EXPECT_FALSE(RunUntil([&] { return CanBeHit(boss); }, 4));

    KillTheBrood();
    ASSERT_TRUE(RunUntil([&] { return CanBeHit(boss); }, 2));
    EXPECT_LT(Distance(boss.Position(), player.Position()), 0.3f);
    const int before = boss.StructValue();
    Hit(boss, 10);
    EXPECT_EQ(boss.StructValue(), before - 10);
    EXPECT_FALSE(RunUntil([&] { return !Living<Boss_MiddleSpider>().empty(); }, 18));

    ASSERT_TRUE(RunUntil([&] { return !Living<Boss_MiddleSpider>().empty(); }, 10));
    Run(2);
    EXPECT_EQ(Living<Boss_MiddleSpider>().size(), 1u) << "a straggler, while it stays on land";
}

TEST_F(SpiderFight, ItDoesNotBurnToDeathOutOfSight) {
    HurtDownTo(0.7f);
    boss.PlaceBuff(Template("BuffGroup/Shared/PlayerFlames"), player,
                   {.hops = {{5, 0.5f}}, .duration = 60});
    const int unburnt = boss.StructValue();
    WaitForTheBrood();
    // The flames last 60 seconds and the checks end after 16.5 at most (12 + 1.5 + 3), so they
    // cannot simply have run out. The loss since unburnt shows that they did burn before.
    const int atTheTop = boss.StructValue();
    Run(3);
    EXPECT_LT(atTheTop, unburnt);
    EXPECT_EQ(boss.StructValue(), atTheTop);
}

TEST_F(SpiderFight, ARecycledPotlingGoesAfterFiveSecondsAndLeavesNoYoung) {
    HurtDownTo(0.7f);
    WaitForTheBrood();
    const engine::SpawnRef potling = Living<Boss_MiddleSpider>()[0];
    potling->RecycleByRecycleAction();
    Run(4.9);
    ASSERT_TRUE(potling);
    // A second call at 4.9 seconds must not start the wait anew: the potling has to be gone at
    // 5.1, not at 9.9.
    potling->RecycleByRecycleAction();
    Run(0.2);
    EXPECT_FALSE(potling);
    EXPECT_EQ(Sprigs(), 0);
}

TEST_F(SpiderFight, TheRoomHoldsTwoNestsAndEightPlantletsAndEachDeathFreesOnePlace) {
    Run(60);
    ASSERT_EQ(Living<Boss_SmallSpiderSpawner>().size(), 2u);
    ASSERT_EQ(Living<Boss_SmallSpider>().size(), 8u);

    for (Enemy* victim : std::initializer_list<Enemy*>{Living<Boss_SmallSpiderSpawner>()[0],
                                                       Living<Boss_SmallSpider>()[0]}) {
        // Dying twice must free one place and not two, or the room could fill up to three nests
        // and nine plantlets.
        victim->Death();
        victim->Death();
    }
    // Its place must be freed although it does not die, or only seven would be back.
    Living<Boss_SmallSpider>()[0]->RecycleByRecycleAction(); // as one that hatched off the mesh
    Run(30);
    EXPECT_EQ(Living<Boss_SmallSpiderSpawner>().size(), 2u);
    EXPECT_EQ(Living<Boss_SmallSpider>().size(), 8u);
}

TEST_F(SpiderFight, WhateverItIsBrokenOffInItStandsOnTheGroundAsBefore) {
    const engine::SceneObject& shadow = *boss.Object().Child("Shadow");
    const engine::Vec3 shadowScale = shadow.LocalScale();
    const struct {
        const char* name;
        std::vector<Ability> abilities; // the last one is suspended
        double after;
    } cases[] = {{"jump", {Pounce}, 1.1},
                 {"flight", {Climb}, 1.3},
                 {"at the top", {Climb}, 1.56},
                 {"before the drop", {Climb, Drop}, 0.3},
                 {"landing", {Climb, Drop}, 0.9},
                 {"a flight that has not begun", {Climb, Drop, Climb}, 0.2}};

    boss.StopWorking();
    for (const auto& [name, abilities, after] : cases) {
        SCOPED_TRACE(name);
        for (const Ability ability : abilities) {
            Run(2.5);
            boss.AbilityAt(ability)->ReadyToExeAbility();
        }
        Run(after);
        // Makes sure that the case cuts into a working ability; otherwise the checks below would
        // prove nothing.
        ASSERT_TRUE(boss.AbilityAt(abilities.back())->IsWorking());
        boss.SuspendAllBehaviour();
        Run(0.2);

        EXPECT_TRUE(room.IsOnRoomGround(boss.Position()) && boss.MyAgent->IsOnMesh());
        EXPECT_TRUE(CanBeHit(boss) && !boss.Invincible);
        EXPECT_EQ(boss.BaseSprite()->Color().a, 1);
        EXPECT_LT(boss.BaseSprite()->Order(), 480);
        EXPECT_EQ(boss.BodyPart->LocalPosition(), engine::Vec3());
        EXPECT_LT(Length(shadow.LocalPosition()), 0.001f);
        EXPECT_EQ(shadow.LocalScale().x, shadowScale.x);
    }
}

} // namespace
