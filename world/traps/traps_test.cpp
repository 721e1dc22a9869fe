/*
 * Sets up single traps and pieces of scenery, lets actors stand beside them and checks when they
 * strike, whom, how often and how they recover. A test first plans pieces into a template and
 * changes their authored fields there, then begins a life, which spawns the template from a pool,
 * binds the traps to a room and sets them to work. Later lives reuse the same plan, so whatever a
 * trap fails to reset shows up in the second one. Actors start with a structure of 1000, and
 * damage is read as what is missing from it.
 */
#include "actions/launch/trap_launch.h"
#include "actors/testing/actor_test.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "game/testing/walls.h"
#include "projectiles/kinds/strikes.h"
#include "world/scenery/breakable_scenery.h"
#include "world/scenery/props.h"
#include "world/traps/automatic_traps.h"
#include "world/traps/electric_generator.h"
#include "world/traps/laser_plates.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

using engine::Authored;
using engine::SceneObject;
using engine::Vec2;
using State = Breakage::StateOfBreak;

namespace {

// Pieces stand in a pooled tree, and are bound and set to work as a room does it.
struct Traps : ActorTest {
    engine::Ref<SceneObject> plan = &SceneObject::CreateTemplate("Room");
    engine::Ref<SceneObject> room;

    // Into the template: what is changed there counts from the next life on.
    SceneObject& Plan(const std::string& key, Vec2 place = {}) {
        // The piece returned belongs to the template, so a change to it shows only after the next
        // BeginLife. Objects found through The and All belong to the current life instead.
        SceneObject& piece = engine::Instantiate(Template("Traps/" + key), plan.Get());
        piece.SetLocalPosition(place);
        return piece;
    }
    // Starts a fresh template, so that the pieces of the case before do not come along.
    void PlanOnly(const std::string& key) {
        plan = &SceneObject::CreateTemplate("Room");
        Plan(key);
    }

    // The old room goes back to the pool before the new one is spawned, so lives do not overlap.
    // Traps are bound before they enter work, as a room does it.
    void BeginLife() {
        if (room) engine::Despawn(*room);
        level->EnemyPool().DespawnAll();
        room = &level->GizmosPool().Spawn(*plan);
        for (BasicTrap* trap : All<BasicTrap>()) trap->AssignRelativeRoom({});
        Enter();
    }
    void Enter() { std::ranges::for_each(All<BasicTrap>(), &BasicTrap::EnterWork); }
    void Leave() { std::ranges::for_each(All<BasicTrap>(), &BasicTrap::QuitWork); }

    template <class T> std::vector<T*> All() const { return room->FindAllBelow<T>(); }
    // Takes the first one found and throws if there is none, so a wrong key ends the test instead
    // of reading past the list.
    template <class T> T& The() const { return *All<T>().at(0); }

    TestActor& Stand(Vec2 place, TypeOfClass side = TypeOfClass::Player) {
        TestActor& actor = AddActor({.place = place, .structure = 1000, .side = side});
        actor.MakeMeUnstoppable(); // no blow throws it off its place
        return actor;
    }
    // The 1000 has to match the structure that Stand gives.
    static int Lost(const TestActor& actor) { return 1000 - actor.StructValue(); }

    // Looks only at shots that are spawned at this moment and carry T on their own object. An
    // empty list therefore means that all such shots have gone back to the pool.
    template <class T = BasicProjectile> std::vector<T*> Shots() const {
        std::vector<T*> shots;
        for (const SceneObject* shot : level->EnemyProjectilePool().Spawned())
            if (T* found = shot->Find<T>()) shots.push_back(found);
        return shots;
    }
    bool IsWarnedOf(Vec2 place) const {
        return std::ranges::any_of(All<engine::SpriteRenderer>(), [&](const auto* sprite) {
            return sprite->Object().Name() == "Warning" && sprite->ActiveAndEnabled() &&
                   sprite->Bounds().Contains(place);
        });
    }
};

TEST_F(Traps, EachWarnsAndThenStrikesBothSidesInEveryLife) {
    // The times count from the start of the life. A drum at 0.8 must have done nothing by 0.77 s
    // and everything by 0.97 s: 60 to an enemy, which is hit for twice its 30, and 30 to a player.
    const struct {
        const char* key;
        Vec2 victim;
        double strikesAt;
        int damage;
        int timesForEnemies = 2; // as with all shots that take no side
    } cases[] = {
        {"Desert/Drum", {2.3f, 0}, 0.8, 30},         {"Desert/Hammer", {1.2f, 0}, 0.8, 20},
        {"Forest/Sprayer", {7, 0.5f}, 0.8, 8},       {"Forest/SprayerLeft", {-7, 0.5f}, 0.8, 8},
        {"Station/Vent", {1.2f, 0}, 3.9, 15},        {"Cyber/OneLaser", {2.5f, -0.5f}, 0.8, 10},
        {"Cyber/TwoLasers", {2.5f, -0.5f}, 0.8, 10}, {"Cyber/TwoLasers", {0, -2.5f}, 0.8, 10},
        {"Cyber/ThreeLasers", {2.5f, -2}, 0.8, 10},  {"Cyber/RowOfLasers", {-3, -2}, 0.8, 10},
        {"Cyber/RowOfLasers", {3, -2}, 1.87, 10},    {"Cyber/Scanner", {6, -0.4f}, 1.8, 10},
        {"Cyber/ScannerLeft", {-6, -0.4f}, 1.8, 10}, {"Cyber/Sectors", {1.3f, 1.3f}, 1.5, 10, 1},
    };
    for (const auto& [key, place, strikesAt, damage, timesForEnemies] : cases) {
        PlanOnly(key);
        // Both sides use one plan, so the player is struck in the second life and the trap has to
        // start as fresh as in the first.
        for (const TypeOfClass side : {TypeOfClass::Enemy, TypeOfClass::Player}) {
            SCOPED_TRACE(key +
                         std::string(side == TypeOfClass::Enemy ? ", first life" : ", second"));
            BeginLife();
            Stand({0, 0.72f}); // sets it off
            const TestActor &victim = Stand(place, side), &bystander = Stand({4, 4}, side);
            Run(strikesAt - 0.03);
            EXPECT_EQ(Lost(victim), 0);
            // Traps with a damage area of their own are excused from showing a warning sprite.
            if (All<Trap_DmgArea>().empty()) EXPECT_TRUE(IsWarnedOf(place));
            Run(0.2);
            EXPECT_EQ(Lost(victim), damage * (side == TypeOfClass::Enemy ? timesForEnemies : 1));
            EXPECT_EQ(Lost(bystander), 0);
        }
    }
}

TEST_F(Traps, LeavingPutsOutBeamsAndTheNextVisitFindsThemReady) {
    for (const char* key : {"Cyber/OneLaser", "Cyber/TwoLasers", "Cyber/ThreeLasers",
                            "Cyber/RowOfLasers", "Cyber/Scanner", "Forest/Sprayer"}) {
        SCOPED_TRACE(key);
        PlanOnly(key);
        BeginLife();
        TestActor& walker = Stand({});
        for (int visit = 0; visit < 2; visit++) {
            walker.AssignNewPosition({});
            // The first visit is broken off after 1.95 s and the second after 1.55 s, so the beams
            // are put out at two different points of their course.
            Run(1.95 - visit * 0.4);
            EXPECT_FALSE(Shots().empty());
            // The room is left while the walker still stands in it, so the traps have to stop
            // without being told that their plate is empty.
            Leave();
            walker.AssignNewPosition({20, 20});
            Run(0.3);
            EXPECT_TRUE(Shots().empty());
            // A strike that was merely postponed would show up in these five seconds.
            Run(5);
            EXPECT_TRUE(Shots().empty());
            Enter();
            Run(2);
        }
    }
}

// ---- Breakable ones

TEST_F(Traps, ALoadOfShotExplodesADrumOnceAndItsNeighbourToo) {
    for (const float x : {0.0f, 2.0f})
        Authored<bool>(*Plan("Desert/Drum", {x, 0}).Find<ExplosiveBucket>(), "DelyBroken") = false;
    for (int life = 0; life < 2; life++) {
        BeginLife();
        const TestActor& between = Stand({1, 1.5f});
        Run(1);
        for (const auto* drum : All<ExplosiveBucket>()) {
            EXPECT_EQ(drum->BreakState(), State::Intact);
            EXPECT_EQ(drum->Object().Position().z, 0);
        }
        // Seven blows hit the same drum, yet it may explode only once. The total of 60 is 30 from
        // it and 30 from the neighbour that its blast sets off.
        for (int hit = 0; hit < 7; hit++) The<ExplosiveBucket>().TakeDamage(10);
        Run(1);
        EXPECT_EQ(Lost(between), 60);
    }
}

TEST_F(Traps, ADelayThatBelongsToTheClipWaitsForIt) {
    Authored<bool>(*Plan("Desert/Drum").Find<ExplosiveBucket>(), "DelyContByAnim") = true;
    BeginLife();
    const TestActor& victim = Stand({2, 0});
    The<ExplosiveBucket>().TakeDamage(10);
    // Without the flag a drum goes off after 0.8 s, so two seconds show that it really waits.
    Run(2);
    EXPECT_EQ(Lost(victim), 0);
    // The clip may report its end more than once; the loss of 30 shows that a second report causes
    // no second explosion.
    for (int twice = 0; twice < 2; twice++) The<BreakableTrapAnimEvent>().DelyAnimEnd();
    Run(0.5);
    EXPECT_EQ(Lost(victim), 30);
}

TEST_F(Traps, GizmosAndTrapsGoThroughTheSameStages) {
    using enum Breakage::TypeOfDamageTaking;
    // Three blows of 40 follow. FixedTimes counts blows, so with a limit of 3 the third destroys
    // the piece whatever its damage. ActualValue subtracts them from 100, leaving 60, then 20,
    // then nothing. Stage 3 is the destroyed one in both.
    const struct {
        Breakage::TypeOfDamageTaking taking;
        std::vector<int> stages;
    } cases[] = {{FixedTimes, {0, 1, 3}}, {ActualValue, {1, 2, 3}}};
    for (const char* key : {"Desert/Sandbags", "Forest/Column"})
        for (const auto& [taking, expected] : cases) {
            PlanOnly(key);
            BeginLife();
            BasicObj& thing = The<BasicObj>();
            // Written to the live piece, after BeginLife, so the plan stays as it was.
            Authored<Breakage::TypeOfDamageTaking>(thing, "DamageTakingType") = taking;
            Authored<int>(thing, "MaxTakeTimes") = 3;
            Authored<int>(thing, "MaxHP") = 100;

            std::vector<int> stages;
            for (int hit = 0; hit < 3; hit++) {
                EXPECT_EQ(thing.Object().Position().z, 0);
                The<Breakage>().TakeDamage(40);
                stages.push_back(The<Breakage>().CurBrokenProgIndex());
                Run(0.4);
            }
            EXPECT_EQ(stages, expected) << key;
            // Depth and drawing order change only with the last stage; the check before each blow
            // finds the depth still at 0.
            EXPECT_EQ(thing.Object().Position().z, 20) << key;
            EXPECT_EQ(thing.BaseSprite()->Order(), -11) << key;
        }
}

TEST_F(Traps, AGeneratorComesBackAndWorksAndExplodesAsBefore) {
    Plan("Station/Generator");
    BeginLife();
    auto& generator = The<ElectricGenerator>();
    // There is no BeginLife between the rounds: the second one uses the generator that has
    // restored itself.
    for (int round = 0; round < 2; round++) {
        SCOPED_TRACE(round);
        TestActor& visitor = Stand({1.5f, 0});
        Run(0.8);
        EXPECT_TRUE(Shots().empty());
        Run(0.2);
        EXPECT_FALSE(Shots<ProjectileElectricGenLv1>().empty());

        // The currents have already hurt the visitor by now, so the explosion is measured as a
        // difference. It has to be 30 although two blows landed.
        const int before = Lost(visitor);
        generator.TakeDamage(60);
        generator.TakeDamage(60);
        Run(0.3);
        EXPECT_TRUE(Shots().empty());
        Run(9);
        EXPECT_EQ(Lost(visitor) - before, 30);
        EXPECT_FALSE(generator.BaseSprite()->ActiveAndEnabled());

        // The generator is still hidden 9.3 s after the blows, while the visitor stands next to
        // it. Once the visitor is gone it is back within 1.5 s.
        engine::Despawn(visitor.Object());
        Run(1.5);
        EXPECT_EQ(generator.BreakState(), State::Intact);
        EXPECT_EQ(generator.Animator()->State().name, "Whole");
        EXPECT_TRUE(generator.BaseSprite()->ActiveAndEnabled());
    }
}

TEST_F(Traps, CurrentsEndAtWallsButNotAtTheirOwnGroupAndDieDownWhenAlone) {
    Plan("Station/Generators");
    AddWall({0, 2}, {20, 1});
    BeginLife();
    TestActor& visitor = Stand({0, -1});
    int seen = 0;
    for (int frame = 0; frame < 400; frame++, Frames(1))
        for (const auto* current : Shots<ProjectileElectricGenLv1>()) {
            // The wall is 1 high around y = 2, so its lower face is at 1.5. Length times the
            // upward share of the direction is the height that a current reaches, which may not
            // exceed that.
            const float length = current->MySpriteRenderer->Size().y,
                        rise = current->Object().Up().y;
            seen++;
            EXPECT_LE(rise * length, 1.501f);
            // Flat currents run along the row, and one cut short by a neighbour of its own group
            // would be less than 2.3 long.
            if (rise < 0.3f) EXPECT_GE(length, 2.3f);
        }
    // Guards against a loop that found no currents and so checked nothing.
    EXPECT_GT(seen, 100);

    visitor.AssignNewPosition({0, -10});
    Run(4);
    EXPECT_TRUE(Shots().empty());
}

TEST_F(Traps, OneGeneratorTakesItsGroupAlongInEveryLife) {
    SceneObject& group = Plan("Station/Generators");
    group.Child("Right")->SetLocalPosition({10, 0}); // beyond the blasts of the others
    for (int life = 0; life < 2; life++) {
        BeginLife();
        // The last generator was destroyed in the first life and has to be whole again in the
        // second.
        EXPECT_EQ(All<ElectricGenerator>().back()->BreakState(), State::Intact);
        The<ElectricGenerator>().TakeDamage(60);
        Run(0.6);
        for (const auto* each : All<ElectricGenerator>())
            EXPECT_EQ(each->BreakState(), State::Destroyed);
    }
}

TEST_F(Traps, ThreeGeneratorsInARowHurtHardlyMoreThanOne) {
    Plan("Station/Generators");
    BeginLife();
    TestActor& visitor = Stand({0, -1});
    The<ElectricGenerator>().TakeDamage(60);
    Run(0.6);
    // Three full explosions of 30 would take 90. Here the first counts in full and the others add
    // 6 together.
    EXPECT_EQ(Lost(visitor), 36);
}

// ---- Plates

TEST_F(Traps, ASprayerWorksUntilTheLastHasLeftOrDiedAndThenRests) {
    Plan("Forest/Sprayer");
    BeginLife();
    const BasicTrapAbility& spray = The<BasicTrapAbility>();
    // The three occupants go in different ways, by death, by despawning and by walking off, and
    // the plate has to notice each of them.
    TestActor &dying = Stand({0, 0.4f}, TypeOfClass::Enemy),
              &leaving = Stand({0, -0.4f}, TypeOfClass::Enemy);
    TestActor& vanishing = Stand({}, TypeOfClass::Automata);
    Run(1);
    dying.Death();
    engine::Despawn(vanishing.Object());
    Run(1);
    EXPECT_TRUE(spray.IsRunning());

    leaving.AssignNewPosition({0, -5});
    Run(0.2);
    EXPECT_FALSE(spray.IsRunning());
    // The return comes 0.2 s after leaving, during the rest. The sprayer is still idle 1.7 s later
    // and runs again by 2.0 s.
    leaving.AssignNewPosition({});
    Run(1.7);
    EXPECT_FALSE(spray.IsRunning());
    Run(0.3);
    EXPECT_TRUE(spray.IsRunning());
}

TEST_F(Traps, AHammerRepeatsOnlyWhileSomebodyLivesOnItsPlate) {
    Plan("Desert/Hammer");
    BeginLife();
    TestActor& onThePlate = Stand({});
    // This one stands within reach of the hammer but off its plate, so it measures the blows
    // without causing any. It stays alive to the end, and still no third blow comes.
    const TestActor& beside = Stand({1.32f, 0});
    Run(4);
    EXPECT_EQ(Lost(beside), 40);
    onThePlate.Death();
    Run(6);
    EXPECT_EQ(Lost(beside), 40);
}

TEST_F(Traps, ADelayThatHasBegunFiresOnAnEmptyPlateOnce) {
    Authored<float>(*Plan("Desert/Hammer").FindBelow<StepOnTrap>(), "TriggerDely") = 1;
    BeginLife();
    TestActor& passer = Stand({});
    Run(0.2);
    // Moved from the plate to where the hammer strikes. The delay of 1 s and the 0.8 s of the blow
    // put the hit at 1.8 s, so nothing is lost at 1.7 s, and the empty plate causes no further
    // blow afterwards.
    passer.AssignNewPosition({1.32f, 0});
    Run(1.5);
    EXPECT_EQ(Lost(passer), 0);
    Run(6);
    EXPECT_EQ(Lost(passer), 20);
}

// ---- By themselves

TEST_F(Traps, ASecondEntryDoesNotUpsetTheBlinking) {
    Plan("Cyber/Sectors");
    BeginLife();
    const TestActor& victim = Stand({});
    Run(0.5);
    Enter();
    // The checks fall at 2, 3.5, 5 and 6.5 s, half a second into each phase of 1.5 s. A second
    // rhythm begun by the extra entry would change the pictures or add losses.
    for (const auto& [picture, lost] :
         {std::pair{"On", 10}, {"Off", 10}, {"On", 20}, {"Off", 20}}) {
        Run(1.5);
        EXPECT_EQ(The<engine::Animator>().State().name, picture);
        EXPECT_EQ(Lost(victim), lost);
    }
}

TEST_F(Traps, SapHurtsAndSlowsAtEachEntryOnly) {
    Plan("Forest/Sap");
    BeginLife();
    const TestActor& wader = Stand({});
    Run(1);
    EXPECT_FLOAT_EQ(wader.CurMoveSpeed, 2.8f);
    Run(2);
    // The wader has not moved, yet its speed is back to 4 from 2.8, and the 5 were lost only once:
    // staying in the sap does not renew the effect.
    EXPECT_FLOAT_EQ(wader.CurMoveSpeed, 4);
    EXPECT_EQ(Lost(wader), 5);
}

TEST_F(Traps, ClocksAndLoopsKeepTheirTimes) {
    using enum BasicTrapAbility::TypeOfAbExecution;
    // A clock of 3 s starts blows at 3 and 6, which land at 3.9 and 6.9; working at once adds one
    // that lands at 0.9. The loop waits 1 s before each blow of 0.95 s, so hits come at 1.9, 3.85
    // and 5.8, and the next at 7.75 would be too late. Its clock of 99 keeps the trap from
    // triggering it meanwhile.
    const struct {
        BasicTrapAbility::TypeOfAbExecution type;
        bool atOnce;
        float clock;
        int blows; // in 7.5 s; one takes 0.9 s to come, and 0.05 more to end
    } cases[] = {{TriggerByOutside, false, 3, 2},
                 {TriggerByOutside, true, 3, 3},
                 {AutoLoop_Once, false, 99, 3}};
    for (const auto& [type, atOnce, clock, blows] : cases) {
        PlanOnly("Station/Vent");
        Authored<bool>(*plan->FindBelow<BasicTrap>(), "WorkAtOnce") = atOnce;
        Authored<float>(*plan->FindBelow<BasicTrap>(), "TriggerBreak") = clock;
        Authored<BasicTrapAbility::TypeOfAbExecution>(*plan->FindBelow<BasicTrapAbility>(),
                                                      "AbExeType") = type;
        BeginLife();
        const TestActor& victim = Stand({});
        Run(7.5);
        Leave();
        // A blow under way when the room is left must not land afterwards.
        Run(5);
        EXPECT_EQ(Lost(victim), 15 * blows);
    }
}

// ---- Launches

TEST_F(Traps, ACourseThatWasHandedOverServesOneLaunch) {
    auto& authored = *Plan("Station/Vent").FindBelow<AbActTrapLaunchProjectile>();
    Authored<engine::Ref<SceneObject>>(authored, "ProPre") =
        &engine::Catalogue::Get().LoadTemplate("Projectiles/Base/EnemyBullet");
    Authored<bool>(authored, "IfDespawnProOnFailOrSusp") = true;
    BeginLife();
    auto& launcher = The<AbActTrapLaunchProjectile>();

    launcher.SetPosThisTime({3, 4});
    launcher.ReadyToExeAction();
    EXPECT_EQ(launcher.SpawnedPro()->Object().Position(), engine::Vec3(3, 4));
    EXPECT_NEAR(launcher.SpawnedPro()->Object().Angle(), 90, 0.01);
    // The handed-over course is used up by the first launch, so this one starts from the
    // launcher's own place again.
    launcher.ReadyToExeAction();
    EXPECT_EQ(launcher.SpawnedPro()->Object().Position(), engine::Vec3());
    EXPECT_EQ(launcher.SpawnedPro()->SortOrder(), 500);

    // As when a room is cleared, and the same shot serves somebody else.
    engine::Despawn(launcher.SpawnedPro()->Object());
    const auto& stranger =
        level->EnemyProjectilePool().Spawn(Template("Projectiles/Base/EnemyBullet"));
    launcher.ReadyToExeAction();
    // The first shot and the newest one remain. The second has been despawned and must be
    // forgotten, or the failure below would take the stranger's shot with it.
    EXPECT_EQ(launcher.SpawnedProList().size(), 2u);
    launcher.FailureAction();
    EXPECT_THAT(level->EnemyProjectilePool().Spawned(), testing::ElementsAre(&stranger));
}

// ---- Scenery

TEST_F(Traps, SandbagsStopBulletsAndTakeTheDamageOfThoseThatMayDealIt) {
    using Camp = AbstractProjectile::CampOfProjectile;
    // The bags accept damage from the player only, but stop unallied shots as well unless these
    // pierce. A shot of 50 that gets through costs the enemy 100, since shots without a side count
    // twice against enemies.
    const struct {
        Camp camp;
        bool pierces;
        int stage, behind;
    } cases[] = {{Camp::PlayerPro, false, 1, 0},
                 {Camp::PlayerPro, true, 1, 0},
                 {Camp::Unallied, false, 0, 0},
                 {Camp::Unallied, true, 0, 100}};
    Authored<TypeOfDmgSourceLim>(*Plan("Desert/Sandbags").Find<Bunker>(), "DmgSourceLim") =
        TypeOfDmgSourceLim::OnlyPlayer;
    for (const auto& [camp, pierces, stage, behind] : cases) {
        BeginLife();
        const TestActor& covered = Stand({2, -0.5f}, TypeOfClass::Enemy);
        auto& shot = *level->EnemyProjectilePool()
                          .Spawn(Template("Projectiles/Base/PlayerBullet"), {-3, 0})
                          .Find<BasicProjectile>();
        shot.ExtraOriDmg = 50;
        shot.SetIfCanThrough(pierces);
        shot.InitDataByTrap(camp, {}, nullptr);
        Run(1.2);
        EXPECT_EQ(The<Bunker>().CurBrokenProgIndex(), stage);
        EXPECT_EQ(Lost(covered), behind);
    }
}

TEST_F(Traps, AParcelGoesOffOnceWithoutItsSenderUnlessItIsShot) {
    // The last round repeats the first after a parcel was shot, so that a reused one cannot stay
    // disarmed.
    for (const bool isShot : {false, true, false}) {
        level->EnemyPool().DespawnAll();
        TestActor &thief = Stand({9, 9}, TypeOfClass::Enemy), &victim = Stand({1.8f, 0});
        auto& parcel =
            *level->GizmosPool().Spawn(Template("Traps/Parcel")).Find<TimeDelayActionGiz>();
        parcel.InitGizOnGetRelatedObj(thief);
        Run(1);
        // The sender is gone before the parcel goes off, so the explosion may not depend on it.
        engine::Despawn(thief.Object());
        if (isShot) parcel.TakeDamage(10);
        Run(1.9);
        EXPECT_EQ(Lost(victim), 0);
        Run(4);
        EXPECT_EQ(Lost(victim), isShot ? 0 : 20);
        EXPECT_FALSE(engine::IsSpawned(parcel.Object()));
    }
}

TEST_F(Traps, ABillboardChoosesAmongAllItsPostersInEachLife) {
    Plan("Station/Billboard");
    std::set<std::string_view> shown;
    // If the three posters are equally likely, the chance that 30 lives miss one of them is below
    // 1 in 50000.
    for (int life = 0; life < 30; life++) {
        BeginLife();
        shown.insert(The<engine::Animator>().State().name);
    }
    EXPECT_THAT(shown, testing::ElementsAre("0", "1", "2"));
}

TEST_F(Traps, ABinFlickersFromTheMomentItsRoomIsEnteredUntilItIsLeft) {
    Plan("Cyber/Bin");
    BeginLife();
    const auto flickers = [&] {
        int count = 0;
        for (int frame = 0; frame < 600; frame++) {
            const bool rested = The<engine::Animator>().State().name == "There";
            Frames(1);
            // Counts only the step from rest into flickering, so a flicker that lasts several
            // frames counts once.
            count += rested && The<engine::Animator>().State().name == "Flickering";
        }
        return count;
    };
    The<RandomBreakLoopAnim>().ToggleMyAnimator(true);
    EXPECT_GE(flickers(), 3);
    The<RandomBreakLoopAnim>().ToggleMyAnimator(false);
    EXPECT_EQ(flickers(), 0);
}

TEST_F(Traps, ChildrenMoveOnceEvenToWhereTheyAre) {
    SceneObject &other = SceneObject::Create("Other"), &own = SceneObject::Create("Own");
    // The second parent is its own target, so its children are put where they already are. This
    // must neither lose nor double them.
    for (SceneObject* parent : {&SceneObject::Create("Leaving"), &own}) {
        for (const char* name : {"A", "B"}) SceneObject::Create(name, parent);
        auto& mover = parent->Add<AutoAddGroup>();
        mover.AddType = AutoAddGroup::EAddType::ChildrenObject;
        mover.TargetParent = parent == &own ? &own : &other;
    }
    Frames(1);
    EXPECT_EQ(other.Children().size(), 2u);
    EXPECT_EQ(own.Children().size(), 2u);
}

} // namespace
