/*
 * Holds the enemies built from the table against their rows, then lets them act on a player in a
 * test level. The fixture lists the rows that have a template, runs single abilities by hand and
 * checks that an enemy hits from a given place. The tests go from data to behaviour: clips and
 * ids, abilities that end, deaths that clear up, warnings and damage, and shots past walls.
 * Between cases they empty the enemy pool, and where hits are measured they also wait for old
 * shots to end.
 */
#include "data/tables/enemy_data.h"
#include "enemies/abilities/attacks.h"
#include "enemies/tasks/ability_tasks.h"
#include "enemies/testing/enemy_stage.h"
#include "engine/animation/animator.h"
#include "engine/behaviour/behaviour_tree.h"
#include "game/testing/walls.h"

#include <gmock/gmock.h>
#include <set>

namespace {

using engine::Animator;
using Row = ZoDirovu::Data::EnemyFixedDataRecord;
using State = engine::AnimationController::State;

struct EnemyContent : EnemyTest {
    static std::vector<const Row*> BuiltRows() {
        std::vector<const Row*> rows;
        for (const auto& [id, row] : ZoDirovu::Data::EnemyData::Instance().Fixed())
            if (row->prefab) rows.push_back(row);
        // Guards the loops over this list, which would pass without checking a thing if the table
        // came back empty.
        EXPECT_GE(rows.size(), 8u);
        return rows;
    }

    static bool Calls(const State& state, std::string_view method) {
        // The count serves as a bool, and a state without a clip calls nothing.
        return state.clip && std::ranges::count(state.clip->Events(), method,
                                                &engine::AnimationClip::Event::method);
    }

    // Begins it by hand, with the tree switched off.
    bool ComesToAnEnd(Enemy& enemy, BehavAbility& ability) {
        // Turns empty when the enemy despawns, which its own ability may bring about. The plain
        // references must not be read after that.
        const engine::SpawnRef<Enemy> life = &enemy;
        enemy.PauseMyBt();
        enemy.ForceToGetAvaAsTarget(&player);
        enemy.SearchedTargetObjList = {&enemy.Object()}; // some give orders to their own kind
        ability.FinishCoolDown();
        ability.ReadyToExeAbility();
        // This kind ends with its bearer, so the end of the life is awaited and the ability isn't
        // looked at again.
        if (ability.As<EnemySuicide>()) return RunUntil([&] { return !life; }, 5);

        // It has to be working at first, or an ability that never began would pass as ended. In
        // the wait, life is asked before the ability, so that a despawned enemy counts as a
        // failure and isn't read.
        return ability.IsWorking() && RunUntil([&] { return life && !ability.IsWorking(); }, 15);
    }

    // One after the other comes from that place.
    void ExpectHitsBy(std::initializer_list<uint32_t> enemies, engine::Vec2 place,
                      double withinSeconds) {
        for (const uint32_t id : enemies) {
            SCOPED_TRACE(id);
            level->EnemyPool().DespawnAll();
            Run(5); // what still flies or burns ends
            player.RecoverToBestState(true);
            // Taken after the recovery and before the enemy comes, so a drop can only be the work
            // of this one.
            const int before = PlayersPoints();
            CallUp(id, place);
            EXPECT_TRUE(RunUntil([&] { return PlayersPoints() < before; }, withinSeconds));
        }
    }
};

TEST_F(EnemyContent, TemplatesAgreeWithTheirRowsAndTheirClipsLeadSomewhere) {
    for (const Row* row : BuiltRows()) {
        SCOPED_TRACE(row->prefab->Name());
        const Enemy& enemy = *level->SpawnEnemy(row->id, {30, 0});
        EXPECT_EQ(enemy.EnemyId, row->id);
        EXPECT_EQ(int(enemy.EnemyStrengthClass), row->strength);
        EXPECT_TRUE(enemy.SearchedObjList() && enemy.SearchedObjDisList());

        for (Animator* animator : enemy.Object().FindAllBelow<Animator>())
            EXPECT_THAT(animator->FindFaults(), testing::IsEmpty());
        for (const State& state : enemy.MyAnim->Controller()->States())
            if (state.tag == "Death")
                EXPECT_TRUE(Calls(state, "OnEnterDeath") && Calls(state, "OnEndDeath"))
                    << state.name;
    }
}

TEST_F(EnemyContent, EveryAbilityThatATreeRunsComesToAnEnd) {
    player.MakeMeInvincible();
    for (const Row* row : BuiltRows()) {
        if (row->strength == int(Enemy::StrengthOfEnemy::Boss)) continue; // it needs its room
        // Several tasks of a tree may run the same ability; the set tests it once.
        std::set<int> indexes;
        for (engine::BehaviourTask* task : level->SpawnEnemy(row->id, {30, 0})->MyBT->Tasks())
            if (auto* running = dynamic_cast<BtActExeAbility*>(task))
                indexes.insert(running->TargetAbilityIndex);

        for (const int index : indexes) {
            SCOPED_TRACE(fmt::format("{}, ability {}", row->prefab->Name(), index));
            // Each ability gets a fresh enemy, as the one before may have killed its bearer or
            // left it in the middle of something.
            level->EnemyPool().DespawnAll();
            Enemy& enemy = CallUp(row->id, {4, 0});
            ASSERT_TRUE(enemy.AbilityAt(index));
            EXPECT_TRUE(ComesToAnEnd(enemy, *enemy.AbilityAt(index)));
        }
    }
}

TEST_F(EnemyContent, EveryEnemyWithAJobFightsAndLeavesWhenItIsKilled) {
    player.MakeMeInvincible();
    for (const Row* row : BuiltRows()) {
        if (row->jobs.empty()) continue;
        SCOPED_TRACE(row->prefab->Name());
        level->EnemyPool().DespawnAll();
        Hit(CallUp(k_crawler, {8, 3}), 20); // somebody to heal
        const engine::SpawnRef<Enemy> enemy = &CallUp(row->id, {9, 0});

        const auto acts = [&] {
            // Gone or dead also ends the wait, so that nothing is read through an empty reference.
            // The assertion below then fails for one that is gone.
            return !enemy || enemy->IsDead() ||
                   std::ranges::any_of(enemy->MyAbilityList,
                                       [](auto& ability) { return ability->IsWorking(); });
        };
        ASSERT_TRUE(RunUntil(acts, 15) && enemy);

        enemy->Suicide();
        // No frame has passed since the death, so both lists must have let it go at once, long
        // before its clip is over.
        EXPECT_FALSE(room.CurRoomAliveEnemyList.Contains(*enemy));
        EXPECT_FALSE(level->ActivedEnemies().Contains(*enemy));
        const auto hasPlayedItsDeath = [&] {
            return enemy && enemy->MyAnim->State().tag == "Death" &&
                   enemy->MyAnim->State().time >= 1;
        };
        EXPECT_TRUE(RunUntil(hasPlayedItsDeath, 3));
        // After the death clip the object itself has to go back to its pool, within 0.14 seconds.
        EXPECT_TRUE(RunUntil([&] { return !enemy; }, 0.14));
    }
}

TEST_F(EnemyContent, WhoStandsStillIsHitAndWasWarned) {
    const struct {
        uint32_t id;
        int damage;
        double leastWarning;
        int ability = 0;
    } cases[] = {{k_mite, 8, 0.4},        {k_crawler, 10, 0.45},    {k_stilt, 18, 0.8},
                 {k_hornet, 6, 0.45},     {k_turret, 8, 0.45},      {k_bulwark, 24, 0.8},
                 {k_pruner, 10, 0.5},     {k_sprinkler, 6, 0.5},    {k_compost, 22, 0.8},
                 {k_pollinator, 18, 0.8}, {k_bigOne, 22, 0.8},      {k_cursor, 10, 0.4},
                 {k_popUp, 8, 0.45},      {k_smallPopUp, 6, 0.45},  {k_wisp, 6, 0.45},
                 {k_firewall, 8, 0.8},    {k_watchdog, 15, 0.8, 1}, {k_compiler, 16, 0.8},
                 {k_fireDog, 7, 0.45}}; // the dog sets alight as well
    // Nineteen enemies from three sides make 57 duels. The ability index is 0 unless the row names
    // another, as the watchdog's does with 1.
    for (const auto [id, damage, leastWarning, ability] : cases)
        for (const engine::Vec2 place : {engine::Vec2{6, 0}, {-3, 5}, {0, -6}}) {
            SCOPED_TRACE(fmt::format("{} from {}, {}", id, place.x, place.y));
            level->EnemyPool().DespawnAll();
            Run(5); // what still flies lands
            player.AssignNewPosition({});
            player.RecoverToBestState(true);
            const int before = PlayersPoints();

            Enemy& enemy = CallUp(id, place);
            const auto windsUp = [&] {
                // One whose attack costs its own life may already be dead when it is looked at,
                // and that counts as a beginning too.
                return enemy.AbilityAt(ability)->IsWorking() || enemy.IsDead();
            };
            ASSERT_TRUE(RunUntil(windsUp, 8));
            const double warnedAt = engine::Now();
            ASSERT_TRUE(RunUntil([&] { return PlayersPoints() < before; }, 15));
            // Measured from the start of the ability to the first lost point: the stilt has to
            // leave at least 0.8 seconds to step aside.
            EXPECT_GE(engine::Now() - warnedAt, leastWarning);
            // The loss must match one hit exactly, so two hits landing in the same frame would
            // fail here.
            EXPECT_EQ(before - PlayersPoints(), Felt(damage));
        }
}

TEST_F(EnemyContent, WhoStandsAtAWallIsHitAsWell) {
    // The enemies come up at a height of 10, so there are 9.8 units between them and the player.
    player.AssignNewPosition({0, 19.8f}); // beside the ground on which enemies walk
    ExpectHitsBy({k_mite, k_crawler, k_bigOne, k_fireDog, k_compiler}, {0, 10}, 15);
}

TEST_F(EnemyContent, WhoseMuzzleSticksInAWallShootsFromBesideIt) {
    AddWall({0, 1}, {8, 1});
    ExpectHitsBy({k_sprinkler, k_smallPopUp, k_wisp}, {3, 0}, 15);
}

TEST_F(EnemyContent, WhoStandsNearerThanTheMuzzleIsHitAsWell) {
    // Only 0.6 units away, where a shot that starts at the muzzle could begin behind the player.
    ExpectHitsBy({k_compiler, k_fireDog, k_firewall}, {0.6f, 0}, 8);
}

TEST_F(EnemyContent, WhoStandsNextToItBelowABlockIsHitAsWell) {
    AddWall({2, 0.85f}, {5, 1}); // from above the mecha to the right; the muzzles are left of it
    ExpectHitsBy({k_sprinkler, k_popUp, k_smallPopUp}, {-0.9f, -0.2f}, 8);
}

TEST_F(EnemyContent, ACompilerWhoseMuzzleIsTooFarOutShootsPastACorner) {
    AddWall({0.25f, -1.25f}, {1, 1}); // its gun sees past that, its feet don't
    ExpectHitsBy({k_compiler}, {1.25f, -1.4f}, 8);
}

TEST_F(EnemyContent, ASprinklerComesNearerUntilItsDropsGetPastABlock) {
    AddWall({2.2f, 1.45f}, {3, 1}); // at the nozzle's height
    // It begins 4 units away and needs time to walk, hence 15 seconds and not the 8 given to those
    // that shoot from where they stand.
    ExpectHitsBy({k_sprinkler}, {4, 0}, 15);
}

} // namespace
