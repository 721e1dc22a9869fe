// What holds for every boss, in its own room.
#include "abilities/buffs/buff.h"
#include "data/tables/enemy_data.h"
#include "dungeon/boss_rooms/terminal_room.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/rooms/cabins.h"
#include "enemies/abilities/summoning.h"
#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_body_part.h"
#include "enemies/bosses/testing/fight_with.h"
#include "enemies/tasks/ability_tasks.h"
#include "engine/animation/animator.h"
#include "engine/behaviour/behaviour_tree.h"
#include "game/range/room_visits.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "world/interactive/ax_switch.h"

#include <gmock/gmock.h>
#include <set>

namespace {

using testing::IsEmpty;

// Kept in ascending order and without repeats, because two tests below compare it element by
// element with sorted sets.
constexpr uint32_t k_bosses[] = {3101, 3102, 3201, 3202, 3301, 3302, 3303, 3401};

// Holds the room and the boss of the last visit. Both are spawn references, since either may go
// back to its pool while a test still runs.
struct BossRooms : BossRange {
    engine::SpawnRef<BasicBossRoom> room;
    engine::SpawnRef<BasicBoss> boss;

    void Visit(uint32_t id) {
        room = &EnterRoomOf(id);
        boss = room->CurMainBoss;
    }

    // Does nothing in a room that is no terminal room, so the tests can call it for whichever boss
    // they visit. The player is put at the switch and gets three frames there before the switch is
    // used.
    void PressTheSwitch() {
        const auto* terminal = room->As<BossRoom_AXTerminal>();
        if (!terminal) return;

        player.AssignNewPosition(terminal->MyAXSwitch->Object().Position());
        Frames(3);
        terminal->MyAXSwitch->OnBeInteracted();
    }

    void ExpectThePlayerIsHisOwnMaster() {
        EXPECT_TRUE(player.IsFreeToAct());
        EXPECT_TRUE(level.MainCamControl().CanFollowPlayer());
    }
};

// ---- The fight

struct EveryBoss : BossRooms, testing::WithParamInterface<uint32_t> {
    // Indexes of the abilities that the boss's tree has a task for. NoteAbilities strikes off
    // those it sees at work, so what is left at the end was never shown.
    std::set<int> unusedAbilities;

    // Five times a second he strikes the boss and one of its helpers, as far as they can be hit,
    // and now and then he comes near or goes away.
    void Fight(bool isRough) {
        Visit(GetParam());
        for (engine::BehaviourTask* task : boss->MyBT->Tasks())
            if (const auto* running = dynamic_cast<BtActExeAbility*>(task))
                unusedAbilities.insert(running->TargetAbilityIndex);

        // A blow takes a three-hundredth of shield and structure together, rounded down: 12000 and
        // 3000 points give 50. At five blows a second, a boss that could be hit all the time and
        // took them in full would last about a minute.
        const int blow = (boss->CurMaxStructV + boss->CurMaxShieldV) / 300;
        // 1500 turns of 0.2 s give the fight five minutes at most.
        for (int turn = 0; turn < 5 * 300 && !room->HasDefeatedBoss; turn++) {
            // That is at the start and then every twenty seconds.
            if (turn % 100 == 0) PressTheSwitch();
            // Turns 10, 50 and 90 bring him near, turns 30, 70 and 110 send him away, so he
            // changes place every four seconds unless he is banned from acting just then.
            if (turn % 20 == 10 && player.IsFreeToAct()) ChangePlace(turn % 40 == 10);

            // Collected anew on each turn, as helpers come and die. They are gathered before the
            // first blow, so a death cannot change the room's list while it is being walked.
            std::vector<engine::SpawnRef<Enemy>> helpers;
            for (Enemy& enemy : room->CurRoomAliveEnemyList)
                if (&enemy != boss.Get() && CanBeHit(enemy)) helpers.push_back(&enemy);
            // Dividing the turn by 15 keeps the blows on one helper for three seconds, as long as
            // the list stays the same, before the next one has its turn.
            if (!helpers.empty())
                Strike(*helpers[size_t(turn / 15) % helpers.size()], 8, isRough, turn);
            // A boss that is shut down takes triple blows.
            if (CanBeHit(*boss)) Strike(*boss, boss->IsShutDown() ? 3 * blow : blow, isRough, turn);
            // The condition serves as a hook: it looks at the abilities while time passes and
            // returns false, so the run lasts its full 0.2 s. An ability that works only between
            // two turns can thus still be noticed.
            RunUntil([this] { return NoteAbilities(); }, 0.2);
        }
        ASSERT_TRUE(room->HasDefeatedBoss) << boss->StructValue() << " points are left";

        // The way on may take up to twenty seconds to appear after the defeat, for instance while
        // the boss's death is still playing.
        EXPECT_TRUE(RunUntil([&] { return room->CabinToNextLv->Object().Active(); }, 20));
        Run(2);
        ExpectThePlayerIsHisOwnMaster();
        EXPECT_THAT(level.EnemyProjectilePool().Spawned(), IsEmpty());
        // Puppies are the one kind of enemy that may still be alive here.
        for (Enemy& enemy : room->CurRoomAliveEnemyList)
            EXPECT_EQ(enemy.Object().Name(), "Puppy") << "has outlived its boss";
    }

    void Strike(Enemy& enemy, int damage, bool isRough, int turn) {
        // In a rough fight a freeze comes on every fifteenth turn, which is every three seconds,
        // while the push below comes with each blow.
        if (isRough && turn % 15 == 0)
            enemy.PlaceBuff(Template("BuffGroup/Shared/Freeze"), player, {.duration = 1});
        if (isRough) enemy.StartHitBackForceMove(player, {1, 0}, 6, 0.2f, TypeOfBehavLimit::Lv2);
        Hit(enemy, damage);
    }

    // The near place is just below the boss. If something stands there or it lies outside the
    // room, he goes to a random free spot around the arrival place instead, as he does when he is
    // to go away.
    void ChangePlace(bool comesNear) {
        const engine::Vec3 near = boss->Position() + engine::Vec3{0.5f, -2};
        player.AssignNewPosition(comesNear && room->IsRoomPosAvailable(near, 0.5f)
                                     ? near
                                     : room->RandomGetRoomGroundPos(room->ArrivalPlace(), 7, 0.5f));
    }

    bool NoteAbilities() {
        // The boss may be gone before the run of this turn is over, so the reference is tested
        // before an ability is asked for. Without a boss nothing is struck off.
        std::erase_if(unusedAbilities,
                      [this](int index) { return boss && boss->AbilityAt(index)->IsWorking(); });
        return false;
    }
};

// An ASSERT that fails inside Fight leaves only Fight, so the rough run takes place even after a
// lost calm one. The abilities are checked between the two: the second run fills the set again,
// but freezes and pushes may keep some of them from being used.
TEST_P(EveryBoss, ShowsAllItCanAndIsBeaten_AndAgainInItsNextLifeUnderFreezesAndPushes) {
    Fight(false);
    EXPECT_THAT(unusedAbilities, IsEmpty());
    Fight(true);
}

// Names each case after its boss, such as 3101, where the default would be its position in the
// list.
INSTANTIATE_TEST_SUITE_P(, EveryBoss, testing::ValuesIn(k_bosses),
                         testing::PrintToStringParamName());

// The trigger is held down and time passes in steps of one second until the boss is shut down.
// From 11 to 34 steps are accepted; a boss that holds out leaves the loop with 40 and fails.
TEST_F(BossRooms, TheFirstRifleAloneFellsABossWithinHalfAMinute) {
    for (const uint32_t id : {3101u, 3102u, 3201u, 3301u}) {
        Visit(id);
        ASSERT_TRUE(RunUntil([&] { return room->IsInBattle(); }, 15));

        int seconds = 0;
        input.SetButton("Pad R2", true);
        for (; seconds < 40 && !boss->IsShutDown(); seconds++) {
            // Moves the player to a new spot around the boss every second, so that one bad place
            // or an obstacle cannot spoil the whole measurement.
            if (CanBeHit(*boss))
                player.AssignNewPosition(room->RandomGetRoomGroundPos(boss->Position(), 5, 0.5f));
            Run(1);
        }
        // Released before the next visit, or the next boss would be under fire before its battle
        // begins.
        input.SetButton("Pad R2", false);
        EXPECT_THAT(seconds, testing::AllOf(testing::Gt(10), testing::Lt(35))) << id;
    }
}

TEST_F(BossRooms, WhoeverIsTakenOutOfOneAtAnyMomentTakesNothingAlong) {
    const auto view = [] { return CameraManager::Instance()->MainCamera().Size(); };
    Order("room Rooms/Desert/Small1 calm");
    // The usual size of the view has to be read in an ordinary room, before a boss room can change
    // it.
    const float usualView = view();

    for (const uint32_t id : k_bosses)
        for (const double seconds : {1.5, 4.0, 9.0}) {
            // Eight bosses at three moments make 24 cases, and the trace tells which one failed.
            SCOPED_TRACE(fmt::format("{} after {} s", id, seconds));
            Visit(id);
            PressTheSwitch();
            Run(seconds);
            // The room is left 0.2 s after the knock-down, so whatever that has begun is still
            // under way and has to be undone by the departure.
            boss->EnterHittedDownState();
            Run(0.2);

            Order("room Rooms/Desert/Small1 calm");
            Run(0.2);
            ExpectThePlayerIsHisOwnMaster();
            // Compared exactly: a camera still on its way back 0.2 s after the change of room
            // would fail.
            EXPECT_EQ(view(), usualView);
            EXPECT_EQ(level.MainCamControl().PosOffset(), engine::Vec3());
            EXPECT_THAT(BossBarsOnScreen(), IsEmpty());
        }
}

TEST_F(BossRooms, TheOrderToKillDefeatsEachOfThem) {
    for (const uint32_t id : k_bosses) {
        SCOPED_TRACE(id);
        Visit(id);
        PressTheSwitch();
        ASSERT_TRUE(RunUntil([&] { return room->IsInBattle(); }, 20));

        // No time passes between the order and the next two checks, so the death and the removal
        // of the bar have to happen at once. The cabin may take its time.
        Order("kill");
        EXPECT_TRUE(boss->IsDead());
        EXPECT_THAT(BossBarsOnScreen(), IsEmpty());
        EXPECT_TRUE(RunUntil([&] { return room->CabinToNextLv->Object().Active(); }, 20));
    }
}

TEST_F(BossRooms, OneThatIsRestoredAsWonHasItsCabinAndNoBoss) {
    Order("room Rooms/Forest/Gatekeeper calm");
    auto& won = *player.RelativeDungRoom()->As<BasicBossRoom>();
    // The room gets back the state it has just given out, which takes it through the same path as
    // a restored run.
    won.RedoMidway(won.ExtractMidway());
    EXPECT_TRUE(won.CabinToNextLv->Object().Active() && won.Object().Child("Wreck")->Active());
    EXPECT_FALSE(won.CurMainBoss);
}

// ---- Their content

struct BossContent : BossRooms {
    // Any of its animators; in the state of that name, or else in any.
    static bool Calls(const Enemy& enemy, std::string_view method, std::string_view name = {}) {
        using Event = engine::AnimationClip::Event;
        // A state may have no clip, so that is tested before the events are read. An empty name
        // lets all states through.
        for (const auto* animator : enemy.Object().FindAllBelow<engine::Animator>())
            for (const auto& state : animator->Controller()->States())
                if ((name.empty() || state.name == name) && state.clip &&
                    std::ranges::count(state.clip->Events(), method, &Event::method))
                    return true;
        return false;
    }

    // A clip that lacks one of these leaves the player banned, or somebody down for good.
    static void ExpectItsClipsGoOn(Enemy& enemy) {
        for (engine::Animator* animator : enemy.Object().FindAllBelow<engine::Animator>())
            EXPECT_THAT(animator->FindFaults(), IsEmpty());

        if (const auto* part = enemy.As<BossBodyPartEnemy>(); part && part->IfEnterSleepOnNearDeath)
            EXPECT_TRUE(Calls(enemy, "OnEndBossPartSleepMode", part->ExitSleepModeAnimSName));
        if (const auto* boss = enemy.As<BasicBoss>()) {
            EXPECT_TRUE(Calls(enemy, "OnEndBossHitDown", boss->ExitHitDownAnimSName));
            EXPECT_TRUE(Calls(enemy, "OnEndDeath", boss->DeathStateName));
            // One of these three is enough, in whichever state it is found, since bosses end their
            // entrance in different ways.
            EXPECT_TRUE(Calls(enemy, "FinishBossOnStage") || Calls(enemy, "OnStageAnimEnd") ||
                        Calls(enemy, "ShowRandomEyesResult"));
        }
    }

    static void ExpectEachSummonHasAListOfItsOwn(const Enemy& enemy) {
        std::set<std::string> names;
        // The insertion reports false for a name it already holds, so the second summon with the
        // same list fails and prints that name.
        for (const auto* summon : enemy.Object().FindAllBelow<SpawnEnemyUntilNum>())
            EXPECT_TRUE(names.insert(summon->EnemyStoreListName).second)
                << summon->EnemyStoreListName;
    }

    // Whoever listens from the spawn on listens once for a life, and would hear only the first run.
    static void ExpectItsListenersAreKept(const Enemy& enemy) {
        // Has to be given a spawned enemy, since a template has no listeners yet that were added
        // at the spawn.
        for (auto* ability : enemy.Object().FindAllBelow<BehavAbility>()) {
            const auto* summon = ability->As<SpawnEnemyUntilNum>();
            const bool isHeard = ability->OnAbEndEvent.HasListeners() ||
                                 (summon && (summon->BeforeSummonEnemy.HasListeners() ||
                                             summon->OnSummonEnemy.HasListeners() ||
                                             summon->OnSummonedEnemyDead.HasListeners()));
            EXPECT_FALSE(isHeard && ability->ClearEndEventAfterExeIt) << ability->Object().Name();
        }
    }
};

TEST_F(BossContent, BossesAndPartsAgreeWithTheirRowsAndTheirClipsLeadOn) {
    std::set<uint32_t> bosses;
    for (const engine::Template* source :
         engine::Catalogue::Get().WithLabels<engine::Template>({"Bosses"})) {
        const auto* authored = source->Root().Find<Enemy>();
        if (!authored || authored->EnemyId == 0) continue; // a parent of others

        SCOPED_TRACE(source->Key());
        // Spawned rather than read from the template, because the checks on listeners and
        // animators need a living enemy.
        Enemy& enemy = level.SpawnEnemy(source->Root(), {40, 0});
        EXPECT_EQ(int(enemy.EnemyStrengthClass), enemy.FixedDataEntry().strength);
        ExpectItsClipsGoOn(enemy);
        ExpectEachSummonHasAListOfItsOwn(enemy);
        ExpectItsListenersAreKept(enemy);

        if (enemy.As<BasicBoss>()) bosses.insert(enemy.EnemyId);
        if (const auto* part = enemy.As<BossBodyPartEnemy>()) {
            EXPECT_FALSE(part->IfHasBehavLimAnim) << "a shutdown would replace its waking clip";
            // Holds in both directions: the battery has to sleep when near death, and no other
            // part may.
            EXPECT_EQ(part->IfEnterSleepOnNearDeath, part->Class().name == "AXTerminal_Battery");
        }
    }
    EXPECT_THAT(bosses, testing::ElementsAreArray(k_bosses));
}

TEST_F(BossContent, EachWaitsInItsOwnRegionAndOnlyTheLastOneEndsTheRun) {
    // A multiset, so that a boss offered by two rooms appears twice and breaks the comparison at
    // the end; a plain set would hide it.
    std::multiset<uint32_t> bosses;
    for (const DungeonConfigRecord& row : DungeonData::Instance().LevelConfigs())
        for (const auto& source : row.BossRoomPrefabRefs) {
            SCOPED_TRACE(source->Key());
            // Read straight from the templates, without a spawn, as these are authored values.
            const auto& bossRoom = *source->Root().Find<BasicBossRoom>();
            const auto& itsBoss = *bossRoom.BossPrefab->Find<BasicBoss>();
            bosses.insert(itsBoss.EnemyId);

            EXPECT_EQ(itsBoss.FixedDataEntry().level, row.level);
            EXPECT_TRUE(bossRoom.BossSpawnTrans && bossRoom.PlayerArrivePos &&
                        bossRoom.CabinToNextLv);
            // Compares two truths, so it fails both when the last region leads on and when an
            // earlier one ends the run.
            EXPECT_EQ(bossRoom.NextLvIndex == BossRoomCabin::k_afterTheFinalBoss,
                      row.level == ZoDirovu::DungeonLevel::Cyberspace);
        }
    EXPECT_THAT(bosses, testing::ElementsAreArray(k_bosses));
}

} // namespace
