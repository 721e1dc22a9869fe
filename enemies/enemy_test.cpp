/*
 * Checks rules that enemies of different kinds share: how hits and heals are split between shield
 * and structure, what a push or a death leaves behind, how an alarm spreads and when a shot is
 * free. A test calls up an enemy on the stage, acts on it, lets simulated time pass with Run or
 * Frames, and then reads its state. Enemies return to a pool and are used again, so several tests
 * look for remains of one life in the next, or for buffs and effects that never got back to their
 * own pools.
 */
#include "data/tables/buff_prefab_base.h"
#include "enemies/abilities/attacks.h"
#include "enemies/actor/indie_weapon.h"
#include "enemies/testing/enemy_stage.h"
#include "engine/animation/animator.h"
#include "game/testing/walls.h"

namespace {

using enum TypeOfDmgOrHeal;
using engine::SpawnRef;
using Points = std::pair<int, int>; // shield and structure

struct Enemies : EnemyTest {
    static constexpr engine::Vec2 k_farAway{40, 0};

    // Its maxima are 50 and 100.
    Enemy& WithPoints(Points points) {
        // The base maxima and the current ones are set together, so that neither disagrees with
        // the points. The points themselves may lie above the maxima: the heal cases start with a
        // structure of 150 or a shield of 70.
        Enemy& enemy = CallUp(k_mite, k_farAway);
        enemy.CurMaxShieldV = enemy.MaxShieldValue = 50;
        enemy.CurMaxStructV = enemy.MaxStructValue = 100;
        enemy.SetShieldValue(points.first);
        enemy.SetStructValue(points.second);
        return enemy;
    }
    static Points PointsOf(const Enemy& enemy) {
        return {enemy.ShieldValue(), enemy.StructValue()};
    }
    // Drives the enemy towards greater x, which is away from a player at the origin, so its own
    // walking can't be mistaken for the push.
    static void Push(Enemy& enemy) {
        enemy.StartHitBackForceMove({}, {1, 0}, 8, 0.3f, TypeOfBehavLimit::Lv2);
    }
};

// The rate of 0.5 halves a hit only while there is a shield. 30 against {10, 100} becomes 15: the
// shield takes 10 and the structure the other 5. Halves round to the even number, so 5 costs 2
// points and 7 costs 4. OnlyShield drops what the shield can't take, and OnlyStruct passes by both
// the shield and its rate. INT_MAX makes sure that an enormous hit ends at zero instead of
// overflowing.
TEST_F(Enemies, TheShieldTakesAHitFirstAndWeakensAllOfIt) {
    const struct {
        Points before;
        TypeOfDmgOrHeal type;
        int damage;
        Points after;
    } cases[] = {{{10, 100}, Normal, 30, {0, 95}},      {{8, 100}, Normal, 5, {6, 100}},
                 {{8, 100}, Normal, 7, {4, 100}},       {{0, 100}, Normal, 30, {0, 70}},
                 {{10, 100}, OnlyShield, 30, {0, 100}}, {{10, 100}, OnlyStruct, 30, {10, 70}},
                 {{0, 5}, Normal, 4, {0, 1}},           {{0, 5}, Normal, INT_MAX, {0, 0}}};
    for (const auto& [before, type, damage, after] : cases) {
        Enemy& enemy = WithPoints(before);
        enemy.ShieldDmgVoidRate = 0.5f;
        Hit(enemy, damage, type);
        EXPECT_EQ(PointsOf(enemy), after) << damage;
        EXPECT_EQ(enemy.IsDead(), after.second == 0);
    }
}

// A normal heal of 30 on {0, 90} gives 10 to the structure and the remaining 20 to the shield.
// With a structure of 150, already above its maximum of 100, all 10 go to the shield and nothing
// is cut back. The restricted types lose their surplus: OnlyStruct fills 10 of its 30 and leaves
// the shield empty.
TEST_F(Enemies, AHealFillsTheStructureThenTheShieldAndLowersNothing) {
    const struct {
        Points before;
        TypeOfDmgOrHeal type;
        int value;
        Points after;
    } cases[] = {{{0, 90}, Normal, 30, {20, 100}},
                 {{0, 150}, Normal, 10, {10, 150}},
                 {{70, 100}, Normal, 10, {70, 100}},
                 {{0, 90}, OnlyStruct, 30, {0, 100}},
                 {{30, 90}, OnlyShield, 30, {50, 90}}};
    for (const auto& [before, type, value, after] : cases) {
        Enemy& enemy = WithPoints(before);
        enemy.BeHealed({}, type, value);
        EXPECT_EQ(PointsOf(enemy), after);
    }
}

// The resistance hangs on there being a shield at all, not on how full it is: one point healed
// brings back the whole 0.3.
TEST_F(Enemies, AShieldResistsPushesAgainWhenItIsBack) {
    Enemy& mechanic = CallUp(k_mechanic, k_farAway);
    EXPECT_FLOAT_EQ(mechanic.FinalResistHitBackRate, 0.3f);
    Hit(mechanic, 99, OnlyShield);
    EXPECT_EQ(mechanic.FinalResistHitBackRate, 0);
    mechanic.BeHealed({}, OnlyShield, 1);
    EXPECT_FLOAT_EQ(mechanic.FinalResistHitBackRate, 0.3f);
}

TEST_F(Enemies, TheModifierOfALevelCrossesShieldAndStructure) {
    level->SetEnemySpawnerModifier({.StructModifier = 1, .ShieldModifier = 0.5f});
    // The second round follows a recycling, so a modifier that was added on top of the points of
    // the previous life would show here as more than 40 and 60.
    for (int life = 0; life < 2; life++) {
        Enemy& mechanic = CallUp(k_mechanic, k_farAway);
        EXPECT_EQ(PointsOf(mechanic), Points(40, 60));
        mechanic.RecycleByRecycleAction();
    }
    // An id that the table doesn't know yields null, not a default enemy.
    EXPECT_EQ(level->SpawnEnemy(4711, {}), nullptr);
}

// Death must not cut the push short. After 0.2 seconds the mite still shows the state of the push;
// only later comes the clip passed to Suicide, and by then it has flown more than one unit from x
// = 40.
TEST_F(Enemies, OneKilledInAPushFliesOnAndThenPlaysTheClipThatItWasGiven) {
    Enemy& mite = CallUp(k_mite, k_farAway);
    Push(mite);
    mite.Suicide("ShutDownState");
    Run(0.2);
    EXPECT_EQ(mite.MyAnim->State().name, "RigidityState");
    Run(0.5);
    EXPECT_EQ(mite.MyAnim->State().name, "ShutDownState");
    EXPECT_GT(mite.Position().x, 41);
}

// Each run of a Pop-Up's death passive would open two more.
TEST_F(Enemies, NobodyDiesTwiceAndNothingOfOneLifeReachesTheNext) {
    Enemy& popUp = CallUp(k_popUp, k_farAway);
    int kills = 0;
    // The event is static and outlives the test, while the lambda refers to a local, so the
    // connection is held by an object of this scope.
    const engine::ScopedConnection counting = Enemy::OnBeKilled.Connect([&](Enemy&) { kills++; });

    popUp.PlaceBuff(*ZoDirovu::Data::BuffPrefabBase::Instance().Dot_PlayerFlameDot, player,
                    {.duration = 4.0f});
    Hit(popUp, 1);
    Push(popUp);
    // Makes sure that the burn, the alarm and the leave to enter the cliff are really there.
    // Without that, their absence in the next life would prove nothing.
    ASSERT_TRUE(popUp.FlameDotBuff && popUp.ForceToKnowPlayer() &&
                popUp.MyAgent->MayEnter("Cliff"));
    // Four more ways to die follow in a row, yet one kill and two small pop-ups are all that may
    // come of them.
    Hit(popUp, 999);
    popUp.Hurt({}, {.damage = 999});
    popUp.FallIntoCliff(0.5f, 0);
    popUp.FallIntoCliff(0.5f, 0);
    Run(1);
    EXPECT_EQ(room.CurRoomAliveEnemyList.Items().size(), 2u);
    EXPECT_EQ(kills, 1);
    EXPECT_EQ(BuffsOutOfPool(), 0);

    level->EnemyPool().DespawnAll();
    // The pool has to hand out the very same object, or the checks below would look at a fresh
    // enemy.
    ASSERT_EQ(&CallUp(k_popUp, k_farAway), &popUp);
    Run(1);
    EXPECT_EQ(popUp.Object().LocalScale(), engine::Vec3(1, 1, 1));
    EXPECT_FALSE(popUp.FlameDotBuff || popUp.MyAgent->MayEnter("Cliff"));
    EXPECT_EQ(popUp.Position().XY(), k_farAway);
    Hit(popUp, 1);
    Run(1.5);
    // It walks left again from x = 40, so neither the push nor the death still holds it.
    EXPECT_LT(popUp.Position().x, 39);
    EXPECT_TRUE(popUp.MyAnim->GetBool("Run"));
}

TEST_F(Enemies, OneThatLeavesAsItStrikesTakesNoEffectIntoItsPool) {
    auto& effect = Template("EffectGroup/MuzzleEnemy");
    Enemy& crawler = CallUp(k_crawler, k_farAway);
    // A flame that follows its weapon is the risky kind: its owner goes back to the pool while the
    // effect is still out.
    crawler.IndieWeaponObj->IfGunFlameFollow = true;
    crawler.IndieWeaponObj->SpawnGunFlameEffect();

    Enemy& pruner = CallUp(k_pruner, k_farAway);
    auto& bite = *pruner.AbilityAt(1)->As<DashMeleeAtk>();
    engine::Authored<engine::Ref<engine::SceneObject>>(bite, "AttachedEffectPre") = &effect;
    bite.SpawnAtkPro();

    level->EnemyPool().DespawnAll();
    Run(2);
    for (const engine::SceneObject* left : level->EffectPool().Spawned())
        EXPECT_NE(TemplateOf(*left), &effect);
}

TEST_F(Enemies, HoweverOneLeavesItIsForgottenWithoutAKill) {
    const std::function<void(Enemy&)> ways[] = {
        &Enemy::RecycleByRecycleAction, &Enemy::DespawnByTransportEffect,
        [](Enemy& enemy) { enemy.FallIntoCliff(0.5f, 0); },
        [this](Enemy&) { level->EnemyPool().DespawnAll(); }};
    int removals = 0;
    level->OnEnemyRemoved.Connect([&](Enemy&) { removals++; });
    const engine::ScopedConnection noKill = Enemy::OnBeKilled.Connect([](Enemy&) { FAIL(); });

    for (const auto& leave : ways) {
        const SpawnRef<Enemy> mite = &CallUp(k_mite, k_farAway);
        // Gives it a buff that can't have run out by itself yet, so the leaving has to return it.
        mite->SpawnSlowBuff();
        leave(*mite);
        EXPECT_EQ(BuffsOutOfPool(), 0);
        // The room has to count as cleared at once, before the 0.7 seconds in which a slower way
        // of leaving may still show the enemy.
        EXPECT_TRUE(room.CheckRoomIfCleared());
        Run(0.7);
        EXPECT_FALSE(mite);
        // The exchange sets the count back to zero, so each way has to report exactly one removal
        // of its own.
        EXPECT_EQ(std::exchange(removals, 0), 1);
    }
}

TEST_F(Enemies, OneOffTheMeshDoesNotKeepItsRoomWaiting) {
    CallUp(k_mite, {0, 90});
    Frames(2);
    EXPECT_TRUE(room.CheckRoomIfCleared());
}

TEST_F(Enemies, ThoseThatAreGoneBeforeTheirTimeStayAsleep) {
    // SpawnEnemy leaves them placed but not at work; waking them is left to the delayed routine,
    // which must notice that one has gone meanwhile.
    Enemy& waking = *level->SpawnEnemy(k_mite, k_farAway);
    Enemy& gone = *level->SpawnEnemy(k_mite, k_farAway);
    for (Enemy* enemy : {&waking, &gone}) level->Start(level->DelayActiveEnemy(enemy, 0.5f));
    engine::Despawn(gone.Object());
    Run(0.6);
    EXPECT_TRUE(waking.IsWorking());
    EXPECT_EQ(room.CurRoomAliveEnemyList.Items(), std::vector{&waking});
}

// One frame in six has no physics step.
TEST_F(Enemies, AnAlarmSpreadsAmongNeighboursInWhicheverFrameItBegins) {
    for (int lead = 0; lead < 6; lead++) {
        level->EnemyPool().DespawnAll();
        std::vector<Enemy*> line;
        // Gaps of 4 carry the alarm on, the gap of 12 before the last one doesn't.
        for (const float x : {30.f, 34.f, 38.f, 50.f}) line.push_back(&CallUp(k_crawler, {x, 0}));
        // 48 frames are eight full cycles of six, and the 12 below are two. The odd frame moves
        // the start by one, so that the rounds begin at different points of the cycle.
        Frames(48 + 1);

        Hit(*line[0], 1);
        Frames(12);
        for (const Enemy* crawler : line)
            EXPECT_EQ(crawler->ForceToKnowPlayer(), crawler != line[3]) << lead;
        Run(2.1);
        EXPECT_FALSE(line[0]->ForceToKnowPlayer());
    }
}

TEST_F(Enemies, AShotFindsNoWayWhereARayJustPasses) {
    const Enemy& crawler = CallUp(k_crawler, {6, 0});
    const float gun = crawler.IndieWeaponPart->Position().y;
    // The gap is the distance from the gun down to the upper edge of the wall. At 0.1 a thin ray
    // would pass, but the shot is wider and is blocked; at 0.4 it gets through. At -0.5 the gun
    // points at the middle of the wall, which still leaves the way free because it has no tag.
    const struct {
        float gap;
        std::string_view tag;
        bool isFree;
    } cases[] = {{0.4f, Defination::LayerNTagDef::Tag_TerrainObs, true},
                 {0.1f, Defination::LayerNTagDef::Tag_TerrainObs, false},
                 {0.1f, Defination::LayerNTagDef::Tag_Bunker, false},
                 {-0.5f, "", true}}; // the foot of an upper wall
    for (const auto& [gap, tag, isFree] : cases) {
        auto& wall = AddWall({3, gun - gap - 0.5f}, {1, 1});
        wall.SetTag(std::string(tag));
        EXPECT_EQ(crawler.CanShootAt(player.Object(), {-1, 0}, 6), isFree) << tag << gap;
        wall.SetActive(false);
    }
}

TEST_F(Enemies, TheBodyTurnsWithTheAimOrHoldsItBack) {
    Enemy& crawler = CallUp(k_crawler, k_farAway);
    // Otherwise its behaviour tree could aim elsewhere between the frames.
    crawler.PauseMyBt();
    const auto aimAt = [&](float degrees) {
        for (int frame = 0; frame < 90; frame++) {
            Frames(1);
            crawler.CheckDirection(k_farAway + engine::Rotated({5, 0}, degrees));
        }
        return crawler.CharaToward;
    };
    // The body turns when the aim is between 60 and 75 degrees off the side it faces: 60 and 75
    // from the right, 240 and 255, which are 180 more, from the left.
    EXPECT_EQ(aimAt(60), CharacterToward::Right);
    EXPECT_EQ(aimAt(75), CharacterToward::Left);
    EXPECT_EQ(aimAt(240), CharacterToward::Left);
    EXPECT_EQ(aimAt(255), CharacterToward::Right);

    aimAt(0);
    crawler.BanCanFlipBodyByGo(room.Object());
    EXPECT_EQ(aimAt(170), CharacterToward::Right);
    // A body that may not turn holds the aim at that same limit, near 69 degrees, although the
    // target lies at 170.
    EXPECT_NEAR(AngleOf(crawler.CurAimVec), 69, 2);
}

} // namespace
