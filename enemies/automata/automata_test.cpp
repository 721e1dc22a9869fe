/*
 * Plays automata in a running range with a real player, level and pools. Most cases order a scene,
 * summon by row or through an ability, let time run and then look at damage, at the player's list
 * of helpers or at the pools. Several cases let a body live twice or count what is left over,
 * since pooled objects must not carry state from one life into the next. The waiting times belong
 * to the checks: many of them sit just before or just after a limit.
 */
#include "enemies/automata/automata.h"

#include "actions/automata/am_attacks.h"
#include "enemies/automata/am_abilities.h"
#include "enemies/automata/automata_manager.h"
#include "enemies/automata/warden_pillar.h"
#include "engine/pool.h"
#include "engine/testing/authored.h"
#include "equipment/basic_armor.h"
#include "game/range/testing/played_range.h"
#include "projectiles/abstract_projectile.h"

#include <gtest/gtest.h>

namespace {

// Counts on from 1, so Lamp is 2, Pillar 4 and Light 9. The values are the ids looked up in the
// database, so their order must match its rows.
enum Row : uint32_t { Intern = 1, Lamp, Potato, Pillar, Plane, Dove, Blade, Copier, Light };

struct AutomataTest : testing::Test {
    // Must stay the first member: mecha is taken from it, and members are initialised in the order
    // of their declaration.
    PlayedRange range;
    Player& mecha = range.Mecha();
    MainLevelScene& level = *MainLevelScene::Instance();

    // Spawning alone leaves it idle, so this also sets it to work. The result is used unchecked,
    // so the row must have a prefab.
    Automata& Summon(Row row) {
        Automata& am = *AutomataManager::Instance().SpawnAutomataByID(row, mecha);
        am.ActiveAndGetReady();
        return am;
    }
    std::vector<Automata*> Helpers() const { return mecha.MyAutomataList.Items(); }
    // Damage still missing from structure and shield together: 250 of 300 and 100 of 100 give 50.
    // Healing brings the number down again.
    int Lost(const Enemy& enemy) const {
        return enemy.CurMaxStructV - enemy.StructValue() + enemy.CurMaxShieldV -
               enemy.ShieldValue();
    }
    // Hangs a touch on the automaton's first ability, which must exist. The target is forced, so
    // the result does not depend on what a radar finds.
    AbActAmP2PDmgOrHeal& AddTouch(Automata& am, Enemy& target, float value) {
        auto& touch = range.Add<AbActAmP2PDmgOrHeal>(&am.Object());
        touch.TotalInitAbAction(*am.AbilityAt(0));
        engine::Authored<float>(touch, "DealValue") = value;
        am.ForceToGetAvaAsTarget(&target);
        return touch;
    }
    void ReachHighestSkillLevel() {
        mecha.GlobalAAbStrengthDeltaV += 200;
        mecha.EffectOnAAbStrength();
        range.Run(0.5);
    }
    void UseArmorSkill() {
        range.Order("heal");
        mecha.ArmorMode()->KeyFunc_PressSkillKey();
        // Frames must pass between press and release for the skill to see the key held.
        range.Frames(2);
        mecha.ArmorMode()->KeyFunc_SkillKeyUp();
    }
};

TEST_F(AutomataTest, EveryRowHasItsTemplateAndLeavesNothingBehind) {
    range.Order("targets off");
    range.Run(1);
    // Counted after the scene has settled. Follow anchors come from this pool, so the same number
    // at the end shows that they went back.
    const size_t partsBefore = level.GPComponentPool().Spawned().size();
    for (uint32_t row = Intern; row <= Light; row++) {
        SCOPED_TRACE(row);
        Automata& am = Summon(Row(row));
        EXPECT_EQ(am.AutomataID, row);
        range.Run(1);
        ASSERT_EQ(Helpers(), std::vector{&am});

        am.Death();
        // The player's list is empty at the moment of death, while the body stays for its clip;
        // the pools are therefore checked 1.2 seconds later.
        EXPECT_FALSE(mecha.IfHasAm());
        range.Run(1.2);
        EXPECT_TRUE(level.AutomataPool().Spawned().empty());
        EXPECT_TRUE(level.PlayerProjectilePool().Spawned().empty());
        EXPECT_EQ(level.GPComponentPool().Spawned().size(), partsBefore);
    }
}

TEST_F(AutomataTest, ThoseThatFightByThemselvesHurtAnEnemyNearbyInBothOfTwoLives) {
    range.Order("go 3 0");
    for (const Row row : {Intern, Lamp, Potato, Plane, Blade, Light})
        for (const int life : {1, 2}) {
            // Lost counts from full health, so damage from the round before must not carry over;
            // the targets are taken away and set up anew.
            range.Order("targets off");
            range.Run(1);
            range.Order("targets on");
            range.Run(1.5);
            // Both references turn empty when their object goes, since a target may be destroyed
            // and a helper may use itself up within the 3.5 seconds.
            const engine::SpawnRef target = &range.Target();
            const engine::SpawnRef am = &Summon(row);
            range.Run(3.5);
            // A target that no longer exists counts as 1 lost, because it was destroyed.
            EXPECT_GT(target ? Lost(*target) : 1, 0) << "row " << row << ", life " << life;
            if (am) am->Death();
        }
}

TEST_F(AutomataTest, GunnersFireAtWhoStandsFurtherUp) {
    range.Order("targets off");
    for (const Row row : {Intern, Lamp}) {
        Enemy& crawler = *range.Room().CallUp(1102, {2, 4});
        // Stopped, so that it serves as a standing mark and does not come closer by itself.
        crawler.StopWorking();
        Automata& am = Summon(row);
        range.Run(4);
        EXPECT_GT(Lost(crawler), 0) << "row " << row;
        am.Death();
    }
}

TEST_F(AutomataTest, LifetimeKeepsWithinItsLimits) {
    range.Order("targets off");
    // This is the shared row and not a copy, so the authored value has to go back before other
    // tests read it.
    auto& row = const_cast<AutomataManager::Model&>(AutomataManager::Instance().GetData(Lamp));
    const float authored = std::exchange(row.lastTime, 500);
    EXPECT_EQ(Summon(Lamp).AutomataLastTime, 300);

    // Raised to the lower limit of 3 seconds: still alive after 2.9, dead after 3.1.
    row.lastTime = 1;
    Automata& brief = Summon(Lamp);
    // Can be restored at once, because the summoning has already copied the time into the
    // automaton.
    row.lastTime = authored;
    range.Run(2.9);
    EXPECT_TRUE(brief.IsAlive());
    range.Run(0.2);
    EXPECT_TRUE(brief.IsDead());
}

TEST_F(AutomataTest, OnlyThoseWithABodyAreHitAndNotWhileTheyArrive) {
    Automata& intern = Summon(Intern);
    Automata& lamp = Summon(Lamp);
    // Comes right after the summoning, while the call-out still makes the lamp invincible, so its
    // shield stays at 40.
    lamp.GetHittedJudgement({}, {.damage = 10});
    EXPECT_EQ(lamp.ShieldValue(), 40);

    range.Run(1);
    // The intern has no body, so the hit is dropped and its structure stays at 40. The lamp's
    // call-out is over by now, and the same 10 damage costs it 8 shield.
    intern.GetHittedJudgement({}, {.damage = 10});
    lamp.GetHittedJudgement({}, {.damage = 10});
    EXPECT_EQ(intern.StructValue(), 40);
    EXPECT_EQ(lamp.ShieldValue(), 32);
}

TEST_F(AutomataTest, AnAbilityWithoutCooldownRunsTwiceInARow) {
    BehavAbility& work = *Summon(Pillar).AbilityAt(0);
    for (int run = 0; run < 2; run++) {
        // No frame runs between the two rounds, so anything left over from the first would keep
        // the second from starting.
        work.ReadyToExeAbility();
        EXPECT_TRUE(work.IsWorking()) << run;
        work.EndAbility();
    }
}

TEST_F(AutomataTest, OneThatWasSearchingWhenALevelWasBuiltAttacksTheNextEnemy) {
    engine::SeedChance(1); // it may stroll out of the targets' reach
    range.Order("targets off");
    Summon(Intern);
    // Each wait is one frame longer than the last, which shifts the moment of the interruption
    // against the rhythm of the search.
    for (int frames = 1; frames <= 14; frames++) { // one of these catches it with its radar on
        range.Frames(frames);
        level.SetGameState(MainLevelScene::GameTotalState::Generating);
        range.Run(0.3);
        level.SetGameState(MainLevelScene::GameTotalState::Ongoing);
    }
    range.Order("targets on");
    range.Run(3);
    EXPECT_GT(Lost(range.Target(0)) + Lost(range.Target(1)) + Lost(range.Target(2)), 0);
}

TEST_F(AutomataTest, InAnotherRoomTheInternComesAlongAndTheLampGoesOut) {
    Automata& intern = Summon(Intern);
    Automata& lamp = Summon(Lamp);
    // The player is still in the room the lamp was summoned in, so this announcement must not end
    // it.
    mecha.AmActionOnOwnerEnterNewRoom();
    EXPECT_TRUE(lamp.IsAlive());

    auto& next = range.Add<DungeonRoom>();
    // The room is assigned before it is announced, because the automata read it from the player
    // when they are told.
    mecha.AssignRelativeRoom(&next);
    mecha.AmActionOnOwnerEnterNewRoom();
    EXPECT_TRUE(lamp.IsDead());
    EXPECT_EQ(intern.RelativeDungRoom(), &next);
}

TEST_F(AutomataTest, AWalkerWithoutGroundDiesInTheNextFrame) {
    // Not done through Summon, since it has to be moved off the ground between spawning and
    // getting ready.
    Automata& am = *AutomataManager::Instance().SpawnAutomataByID(Potato, mecha);
    am.Object().SetPosition({500, 500});
    am.ActiveAndGetReady();
    // It turned back before the player was told, so it is missing from the list even before it
    // dies.
    EXPECT_FALSE(mecha.IfHasAm());
    range.Run(1);
    EXPECT_TRUE(level.AutomataPool().Spawned().empty());
}

TEST_F(AutomataTest, ThePotatoWaitsInTheSoilUntilSomebodyComes) {
    range.Order("targets off");
    Automata& potato = Summon(Potato);
    range.Run(2);
    // State 2 is InGround.
    EXPECT_TRUE(potato.CheckSpecificStateByIndex(2));

    Enemy& bulwark = *range.Room().CallUp(2101, {6, 0});
    range.Run(2.5);
    // The mine is used up in its attack, so its absence and the damage together show that it went
    // off.
    EXPECT_FALSE(mecha.IfHasAm());
    EXPECT_GT(Lost(bulwark), 0);
}

TEST_F(AutomataTest, FairyLightsShareTheRingAndGoWithTheirAbility) {
    range.Order("targets off; give 241151");
    range.Run(12); // the ability looks twice more whether they are still there
    const auto lights = Helpers();
    ASSERT_EQ(lights.size(), 3u);
    // Three lights 120 degrees apart form an equal-sided triangle. Its side is the radius times
    // the root of 3, so 2.94 means a radius of about 1.7.
    for (size_t i = 0; i < 3; i++)
        EXPECT_NEAR(Distance(lights[i]->Position(), lights[(i + 1) % 3]->Position()), 2.94, 0.02);

    // A stranger in the body of one of them is none of the ability's business.
    lights[0]->Death();
    // Gives the dead light time to return to the pool, so that the next summoning gets the same
    // body.
    range.Run(1);
    Automata& stranger = Summon(Light);
    ASSERT_EQ(&stranger, lights[0]);
    range.Order("take 241151");
    // The ability takes its two remaining lights along. The third pointer is the same as before
    // but belongs to a new life, so it must be spared.
    EXPECT_EQ(Helpers(), std::vector{&stranger});
}

TEST_F(AutomataTest, TwoInternsKeepApartAndOneThatIsLostComesBack) {
    range.Order("targets off; give 241100 241101");
    for (int round = 0; round < 2; round++) {
        // Long enough for a lost intern to be replaced: the second round finds two again after the
        // first has killed one.
        range.Run(5.5);
        const auto interns = Helpers();
        ASSERT_EQ(interns.size(), 2u);
        EXPECT_GT(Distance(interns[0]->Position(), interns[1]->Position()), 0.7f);
        interns[0]->Death();
    }
}

TEST_F(AutomataTest, AnInternFiresAlsoWhileThePlayerStandsAtTheNorthWall) {
    range.Order("go 2 4.6; give 241100");
    Enemy& bulwark = *range.Room().CallUp(2101, {1, 0});
    bulwark.StopWorking();
    range.Run(3);
    EXPECT_GT(Lost(bulwark), 0);
}

TEST_F(AutomataTest, TheCopierFiresTheShotOfTheWeaponInHand) {
    range.Order("give 241150");
    range.Run(1);
    mecha.TriggerExtraFuncOnWeaponFire();
    range.Frames(2);
    mecha.TriggerExtraFuncOnWeaponFire();
    range.Frames(2);

    const auto shots = level.PlayerProjectilePool().Spawned();
    // Two triggers two frames apart give a single shot.
    ASSERT_EQ(shots.size(), 1u);
    EXPECT_EQ(shots[0]->Find<AbstractProjectile>()->ExtraOriDmg, 12); // the Longtooth's
}

TEST_F(AutomataTest, TheCopierHitsAlsoWhileItHoversInTheNorthWall) {
    range.Order("go 2 5; give 241150");
    Enemy& bulwark = *range.Room().CallUp(2101, {2, 0});
    bulwark.StopWorking();
    range.Run(1.5);
    mecha.AimTargetDir = {0, -1};
    // Lets the copier turn to the new aim before the shot is triggered.
    range.Run(0.1);
    mecha.TriggerExtraFuncOnWeaponFire();
    range.Run(1);
    EXPECT_GT(Lost(bulwark), 0);
}

TEST_F(AutomataTest, ATouchHurtsAndPushesAwayWithinItsReach) {
    Enemy& crawler = *range.Room().CallUp(1102, {9, 0});
    crawler.StopWorking();
    range.Run(1);
    auto& touch = AddTouch(Summon(Pillar), crawler, 10);
    using Push = AbstractProjectile::LevelOfHitBehavLim;
    engine::Authored<Push>(touch, "HitBackLv") = Push::Lv1;
    engine::Authored<float>(touch, "HitBackVelocity") = 10;
    engine::Authored<float>(touch, "HitBackTime") = 0.3f;
    touch.ReadyToExeAction();
    // At x = 9 the crawler is out of reach, so carrying out the action changes nothing.
    EXPECT_EQ(Lost(crawler), 0);

    crawler.PlaceMeAtAPos({-3, 0});
    touch.ReadyToExeAction();
    range.Run(0.5);
    EXPECT_EQ(Lost(crawler), 10);
    // A speed of 10 for 0.3 seconds is at most about 3 units; half a unit away from the start at
    // -3 is enough to show the push.
    EXPECT_LT(crawler.Position().x, -3.5f);
}

TEST_F(AutomataTest, ATouchHealsAShareOfTheMostAndOnlyWhoNeedsIt) {
    using Touch = AbActAmP2PDmgOrHeal;
    Enemy& target = range.Target();
    auto& touch = AddTouch(Summon(Pillar), target, 0.25f);
    engine::Authored<Touch::TypeOfDeal>(touch, "DealType") = Touch::TypeOfDeal::Heal;
    engine::Authored<Touch::TypeOfValueCalcu>(touch, "ValueCalcuType") =
        Touch::TypeOfValueCalcu::RateByMaxValue;
    // The target is unhurt here, so the condition must refuse.
    EXPECT_FALSE(touch.CheckExeCondition());

    target.MaxStructValue = target.CurMaxStructV = 300;
    target.MaxShieldValue = target.CurMaxShieldV = 100;
    target.AdjustCurStructV(50);
    touch.ReadyToExeAction();
    // From 50 to 150 is 100 healed: 0.25 of the 300 structure and 100 shield together. A share of
    // the structure alone would give 75.
    EXPECT_EQ(target.StructValue(), 150);
}

TEST_F(AutomataTest, HelpersSecondAnAttackFromWhereTheyStand) {
    range.Order("targets off; give 241105");
    Summon(Pillar).PlaceMeAtAPos({-4, 0});
    mecha.Hooks.Fire(TypeOfTriggerAction::OnOwnerAtk);
    const auto shots = level.PlayerProjectilePool().Spawned();
    ASSERT_EQ(shots.size(), 1u);
    range.Frames(2);
    // The shot starts at the pillar and not at the player; the tolerance of 1 allows for two
    // frames of flight.
    EXPECT_NEAR(shots[0]->Position().x, -4, 1);
}

TEST_F(AutomataTest, OneHelperTakesTheBlameForADeadlyHit) {
    range.Order("targets off; give 241106; automaton 1; automaton 1");
    // Automata called by this order do not appear at once, so both need a moment to arrive before
    // the blow.
    range.Run(1);
    range.Order("hurt 5000");
    EXPECT_TRUE(mecha.IsAlive());
    EXPECT_EQ(Helpers().size(), 1u);
}

TEST_F(AutomataTest, OneComesOutOfAFlashReadyToWork) {
    range.Order("automaton 2");
    // The flash comes first, and the helper joins the player's list after it.
    EXPECT_FALSE(mecha.IfHasAm());
    range.Run(2);
    ASSERT_EQ(Helpers().size(), 1u);
    EXPECT_TRUE(Helpers()[0]->MyHPBar);
}

TEST_F(AutomataTest, ALineBetweenPillarsHurtsWhoStandsInItUntilOneOfThemFalls) {
    Enemy& target = range.Target();
    const auto pillarAt = [&](engine::Vec2 place) -> WardenPillar& {
        Automata& pillar = Summon(Pillar);
        pillar.PlaceMeAtAPos(place);
        return *pillar.As<WardenPillar>();
    };
    WardenPillar& first = pillarAt({2, -0.5f});
    WardenPillar& second = pillarAt({8, 1.5f});
    range.Run(1);
    // The length is the distance between the two places, here the root of 36 + 4, about 6.3.
    second.LinkTheWp(first, Distance(first.Position(), second.Position()));
    range.Run(0.7);
    const int lost = Lost(target);
    EXPECT_GE(lost, 15);

    first.Death();
    // As long as the line had to do its damage before, so a line still working would show in the
    // number.
    range.Run(0.7);
    EXPECT_EQ(Lost(target), lost);
    EXPECT_FALSE(second.WpWhichILink);
}

TEST_F(AutomataTest, DovesPeckAtTheFlagAndComeHomeWhenItsTimeIsUp) {
    range.Order("give 2001010; go 2 0");
    range.Run(0.5);
    UseArmorSkill();
    range.Run(4);
    ASSERT_EQ(Helpers().size(), 6u);
    for (const Automata* dove : Helpers()) EXPECT_TRUE(dove->CheckSpecificStateByIndex(2));
    EXPECT_GT(Lost(range.Target(0)) + Lost(range.Target(1)) + Lost(range.Target(2)), 0);

    range.Run(8); // not yet as long as a recall by force would take
    EXPECT_FALSE(mecha.IfHasAm());
}

TEST_F(AutomataTest, DovesThatCannotCatchUpAreRecalledByForceAndTheSkillIsFreeAgain) {
    range.Order("targets off; give 2001010");
    range.Run(0.5);
    UseArmorSkill();
    range.Run(9.5);
    // Leaps of 18 units each half second keep the doves from reaching the player. Together with
    // the 9.5 seconds before, that makes 14.5 with six still out; 0.6 later the recall must have
    // taken them.
    for (int leaps = 0; leaps < 10; leaps++) {
        range.Order(leaps % 2 ? "go 9 -6" : "go -9 -6");
        range.Run(0.5);
    }
    EXPECT_EQ(Helpers().size(), 6u);
    range.Run(0.6);
    EXPECT_FALSE(mecha.IfHasAm());

    // A second use must bring six doves again, which shows that the forced recall has released the
    // skill.
    UseArmorSkill();
    range.Run(6);
    EXPECT_EQ(Helpers().size(), 6u);
}

TEST_F(AutomataTest, AtTheHighestLevelAPillarShutsDownWhoStandsNear) {
    range.Order("give 2000510; go 3.5 0");
    ReachHighestSkillLevel();
    UseArmorSkill();
    range.Run(1);
    EXPECT_TRUE(range.Target().IsShutDown());
}

TEST_F(AutomataTest, AtTheHighestLevelDovesDropEggs) {
    range.Order("give 2001010; go 2 0");
    ReachHighestSkillLevel();
    UseArmorSkill();
    const auto hasFallen = [&](std::string_view name) {
        return std::ranges::count(level.PlayerProjectilePool().Spawned(), name,
                                  &engine::SceneObject::Name) > 0;
    };
    for (const char* shot : {"Egg", "SmallBlast"}) {
        // Looks again while time runs, since a shot may be gone before a fixed wait is over. The
        // egg has to come first, then its blast.
        range.RunUntil([&] { return hasFallen(shot); }, 3.4);
        EXPECT_TRUE(hasFallen(shot)) << shot;
    }
}

TEST_F(AutomataTest, NoneComesHomeFromARun) {
    // Mixes helpers from abilities, from direct orders and from the armour skill, so that several
    // ways of summoning are cleared at once.
    range.Order("give 2001010 241100 241150 241151; automaton 2; automaton 7");
    range.Run(0.5);
    UseArmorSkill();
    range.Run(1.5);
    level.BackToBornPlace(LeaveDungeonReason::Manually);
    range.Run(8);
    EXPECT_FALSE(Player::Current()->IfHasAm());
    EXPECT_TRUE(level.AutomataPool().Spawned().empty());
    // Circling ones are parented to the manager's satellite group, so its object is searched as
    // well as the pool.
    EXPECT_FALSE(AutomataManager::Instance().Object().FindBelow<Automata>());
}

} // namespace
