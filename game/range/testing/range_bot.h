/*
 * Keeps a bot playing in turns until its time is up or a check has failed. On the range a turn
 * checks the room, then walks, fires and uses skills; after a death the bot waits to be home,
 * checks what is left there, and launches again from the pad. The game advances only while the bot
 * waits, and those frames add up to the clock by which everything is timed. Stamps of the last
 * change of wave and of the last moment it could walk or fire tell a hanging game from a slow one.
 */
#pragma once

#include "abilities/gear_skill.h"
#include "actors/player/ability_component.h"
#include "data/tables/ability_data.h"
#include "data/tables/equipment_data.h"
#include "engine/pool.h"
#include "equipment/basic_armor.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/effects/skill_area_effect.h"
#include "game/range/testing/played_range.h"
#include "ui/controls/action_buttons.h"
#include "ui/controls/player_sticks.h"
#include "ui/framework/window.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

// Plays on the range with its fingers, wave after wave and run after run, and fails the test when
// it meets something that must never be.
class RangeBot : public PlayedRange {
public:
    struct Habits {
        uint64_t seed = 1;
        int framesPerSecond = 60;
        bool meddles = false; // changes parts and abilities, pauses and gives up, at any moment
    };

    // Seeds the bot's choices and the engine's chance alike, so that a seed named in a failure can
    // be played again with the same habits. The base class has brought the player onto the range
    // before this runs, so the seed governs what comes after the arrival.
    explicit RangeBot(Habits habits) : m_habits(habits), m_whim(habits.seed) {
        engine::SeedChance(habits.seed);
    }

    // The time is looked at only between turns, so the last turn or a wait for home may run past
    // the end.
    void Play(double seconds) {
        const double end = m_played + seconds;
        while (m_played < end && !testing::Test::HasFailure()) {
            if (!Range::Room())
                LaunchAgain();
            else if (Mecha().IsAlive())
                TakeTurn();
            else
                WaitForHome();
        }
    }

    void GiveUp() {
        Wait(0.3); // or it would be a double tap on a window that has just closed
        // Touch passes over a control that is missing, so if no window opens here it is
        // WaitForHome that fails.
        Touch("PasueFunctionWidget");
        Wait(0.5);
        Touch("BackToBornPlaceBtn");
        Wait(0.5);
        Touch("ConfirmBtn");
        WaitForHome();
    }

private:
    using Vec2 = engine::Vec2;
    // One number for each finger, so that both sticks can be held while a third finger taps.
    enum Finger { Walking, Firing, Tapping };
    // Seconds between two turns. OnceIn reckons with it, so chances keep their meaning when it is
    // changed.
    static constexpr double k_reaction = 0.2;
    // Seconds that a wave, the way to the plate or an open window may take before the test fails.
    static constexpr double k_longestWave = 240;

    // ---- Hands

    void Wait(double seconds) {
        // Runs whole frames, so a wait may end up to one frame late.
        const float frame = 1.0f / float(m_habits.framesPerSecond);
        for (const double end = m_played + seconds; m_played < end; m_played += double(frame))
            world.Frame(frame);
    }

    // Taps the middle of a control, or drags from there. Press, move and lift are all given before
    // the next frame runs. A control that is not in the world is skipped without a failure or a
    // wait, so callers may try one that need not be there.
    void Touch(const char* control, Vec2 drag = {}) {
        engine::SceneObject* object = world.FindObject(control);
        if (!object) return;
        const Vec2 place = CenterOf(*object->FindBelow<engine::Element>());
        input.PressFinger(Tapping, place);
        if (drag != Vec2()) input.MoveFinger(Tapping, place + drag);
        input.LiftFinger(Tapping);
        Wait(0.1);
    }

    // A stick that was taken from under the finger is gripped anew.
    void Push(Finger finger, const Joystick& stick, std::optional<Vec2> way) {
        // Without a way the finger is only lifted. Otherwise it stays down from turn to turn and
        // is moved to 60 units from the middle, however long the way is, so a stick is told a
        // direction and no strength.
        if (!way || !stick.IsTouching()) input.LiftFinger(finger);
        if (!way || !stick.Object().Active()) return;
        if (!stick.IsTouching()) input.PressFinger(finger, CenterOf(stick));
        input.MoveFinger(finger, CenterOf(stick) + Normalized(*way) * 60);
    }
    void Walk(std::optional<Vec2> way) { Push(Walking, Joystick::Get<MovementJoystick>(), way); }
    void Fire(std::optional<Vec2> way) { Push(Firing, Joystick::Get<FiringJoystick>(), way); }

    // ---- On the range

    static Vec2 Here() { return Mecha().Position().XY(); }
    // Meant to be asked once a turn: OnceIn(2) is then true with a chance of 0.2 / 2, or one turn
    // in ten, which makes once in 2 seconds on average.
    bool OnceIn(double seconds) { return m_whim.Chance(float(k_reaction / seconds)); }

    // In the second form of an armor, which only its skill leads out of.
    static bool IsKneeling() {
        const BasicArmor* armor = Mecha().ArmorMode();
        const BasicBEActiveAb* skill = armor ? armor->MyActiveAbility() : nullptr;
        return skill && skill->SwitchAnimState() == StateOfSwitchAnim::SwitchedState &&
               !Mecha().CanMove;
    }

    void TakeTurn() {
        CheckTheRoom();
        // In a cleared room the targets stand again and could be the nearest, so no enemy is
        // sought and the bot heads for the plate.
        const Enemy* enemy = Room().IsCleared() ? nullptr : Mecha().FindNearestEnemy();
        if (enemy)
            Fight(enemy->Position().XY() - Here());
        else {
            Fire({});
            // The goal wanders around the plate, since standing still on it sends no further wave.
            Walk(BestWay(world.FindObject("Plate")->Position().XY() + m_whim.InUnitDisc() * 2, 0));
        }
        // While kneeling the mecha can't move, and CheckTheRoom would fail the test after 20
        // seconds of that.
        if (IsKneeling() && OnceIn(1)) Touch("ArmorSkillStick");
        if (m_habits.meddles) Meddle();
        Wait(k_reaction);
    }

    void Fight(Vec2 toEnemy) {
        // Looks along the line to the enemy, ending 1 unit short of it and after 6 units at most:
        // for an enemy 4 units away it checks 3. If something is in between, the bot closes in to
        // 2 units instead of keeping 5.
        const bool isHidden = !IsFree(Normalized(toEnemy), std::min(Length(toEnemy) - 1, 6.0f));
        Walk(BestWay(Here() + toEnemy, isHidden || m_habits.meddles ? 2 : 5));

        const BasicWeapon* weapon = Mecha().CurrentWeapon();
        // A meddling bot never counts as hot and so fires on whatever the heat.
        const bool isHot = weapon && weapon->CurHeatRate() > 0.85f && !m_habits.meddles;
        // Every 2 seconds or so the firing finger is lifted for a turn, so the stick is pressed
        // anew now and then.
        Fire(isHot || OnceIn(2) ? std::nullopt : std::optional(toEnemy));
        if (isHot || OnceIn(20)) Touch("DissHeatButton");
        // A single enemy 2 units away gives 3 * (3 - 2) = 3 and is reason enough to dash; at 2.5
        // units it gives 1.5 and is not.
        if (DangerAt(Here()) > 2 && OnceIn(0.5)) Touch("EngineSkillStick");
        if (OnceIn(4)) Touch("ArmorSkillStick", m_whim.Chance(0.5f) ? toEnemy * 8 : Vec2());
    }

    // Expects a way of length 1 and tests it every half unit: a length of 1.3 is tested at 0.5 and
    // 1.0. A length of 0.5 or less has no test and counts as free.
    static bool IsFree(Vec2 way, float length) {
        for (float along = 0.5f; along < length; along += 0.5f)
            if (!Room().IsRoomPosAvailable(Here() + way * along, 0.3f)) return false;
        return true;
    }

    // Of enemies, of their shots on their way, and of warnings on the ground.
    static float DangerAt(Vec2 place) {
        float danger = 0;
        const auto fear = [&](Vec2 what, float within) {
            // Grows evenly from nothing at the rim to 3 * within at the middle, and several
            // dangers add up.
            danger += 3 * std::max(0.0f, within - Length(what - place));
        };
        for (const Enemy& enemy : Room().CurRoomAliveEnemyList) fear(enemy.Position().XY(), 3);
        // A shot is feared at two points ahead of it, not where it is, so the bot leaves its path
        // early.
        for (const auto* shot : MainLevelScene::Instance()->EnemyProjectilePool().Spawned())
            for (const float ahead : {1.0f, 2.5f})
                fear(shot->ToWorld(Vec2{ahead, 0}) - Vec2{0, 0.6f}, 1.5f);
        for (const auto* effect : MainLevelScene::EffectPool().Spawned())
            if (const auto* warning = effect->Find<SkillAreaEffect>())
                fear(effect->Position().XY(), warning->CircleTargetRadius + 1);
        return danger;
    }

    // Tries twelve directions, 30 degrees apart, each with a step of 1.3 units, and takes the
    // cheapest that is free. The cost is the danger at the end of the step, plus how far that end
    // is from the wanted distance to the goal, plus a little chance. For a goal 10 away and a
    // distance of 5, a step straight at it costs 8.7 - 5 = 3.7. Keeping the last direction is
    // worth up to 1, which stops the bot from turning to and fro.
    Vec2 BestWay(Vec2 goal, float distance) {
        // Stands when no direction is free, so that the bot still pushes some way.
        Vec2 best = m_whim.InUnitDisc();
        float least = std::numeric_limits<float>::infinity();
        for (float angle = 0; angle < 360; angle += 30) {
            const Vec2 way = Rotated(Vec2{1, 0}, angle), place = Here() + way * 1.3f;
            const float cost = DangerAt(place) + std::abs(Length(goal - place) - distance) -
                               Dot(way, m_lastWay) + m_whim.Float(0, 0.5f);
            if (cost >= least || !IsFree(way, 1.3f)) continue;
            best = way;
            least = cost;
        }
        return m_lastWay = best;
    }

    // At least one row has to pass the test, or there is nothing to draw from.
    template <class Table> uint32_t AnyOf(const Table& table, auto isBuilt) {
        std::vector<uint32_t> ids;
        for (const auto& [id, row] : table.Fixed())
            if (std::invoke(isBuilt, *row)) ids.push_back(id);
        return ids[size_t(m_whim.IntBelow(0, int(ids.size())))];
    }

    void Meddle() {
        using namespace ZoDirovu::Data;
        // The touches earlier in the turn have run frames, in which the mecha may have died or
        // left the range.
        if (!Range::Room() || !Mecha().IsAlive()) return;
        if (OnceIn(6)) {
            const auto id = AnyOf(EquipmentData::Instance(), [](auto& row) { return row.prefab; });
            Order(fmt::format("give {}", id));
        }
        if (OnceIn(5)) {
            const auto id = AnyOf(AbilityData::Instance(), [](auto& row) { return row.container; });
            // Takes an ability that is there and gives one that is not, so either way something
            // changes.
            const bool has = Mecha().AbilityComponent().IsInstalled(id);
            Order(fmt::format("{} {}", has ? "take" : "give", id));
        }
        if (OnceIn(60)) Order(fmt::format("strength {}", m_whim.IntBelow(0, 250)));
        if (OnceIn(10)) Order("heal");
        if (OnceIn(5)) Touch("SwitchWeaponButton");
        if (OnceIn(5)) Touch("EngineSkillStick", m_whim.InUnitDisc() * 60);
        if (OnceIn(30)) Touch("ToggleAutoAimButton");
        if (OnceIn(15)) {
            Touch(m_whim.Chance(0.5f) ? "PasueFunctionWidget" : "RangeDeskButton");
            Wait(double(m_whim.Float(0, 1)));
            // Either window may be open, so both buttons are tried. The limit counts from the last
            // change of wave, not from the opening of the window.
            while (Kelvane::Window::Current() && CameSoon(m_played - m_lastCalm, "a window")) {
                Touch("CloseBtn");
                Touch("LeaveBtn");
            }
        }
        // Stands last because it leads off the range, which the orders above need.
        if (OnceIn(500)) GiveUp();
    }

    // An EXPECT does not leave the function, so the result is also returned for loops that have to
    // stop.
    bool CameSoon(double waited, const char* what) {
        EXPECT_LT(waited, k_longestWave) << what << " has no end; " << Situation();
        return waited < k_longestWave;
    }

    std::string Situation() const {
        std::string text = fmt::format("seed {} at {:.1f} s, mecha at ({:.1f}, {:.1f}) with",
                                       m_habits.seed, m_played, Here().x, Here().y);
        // An empty slot is written as 0 and so keeps its place in the list.
        for (const auto& [slot, id] : Mecha().InstallSlotToId())
            text += fmt::format(" {}", id.value_or(0));
        // It is asked for at home too, where there is no room to list enemies from.
        if (Range::Room())
            for (const Enemy& enemy : Room().CurRoomAliveEnemyList)
                text += fmt::format(", {} at ({:.1f}, {:.1f})", enemy.Object().Name(),
                                    enemy.Position().x, enemy.Position().y);
        return text;
    }

    void CheckTheRoom() {
        const auto isInside = [](Vec2 place) {
            return std::abs(place.x) < 13.5f && place.y > -8 && place.y < 5.5f;
        };
        EXPECT_TRUE(isInside(Here())) << Situation();
        for (const Enemy& enemy : Room().CurRoomAliveEnemyList)
            EXPECT_TRUE(isInside(enemy.Position().XY())) << Situation();

        // The exchange stores the new state and yields the old one; if they differ, a wave has
        // begun or ended since the last turn and the limit starts anew.
        if (std::exchange(m_wasCleared, Room().IsCleared()) != Room().IsCleared())
            m_lastCalm = m_played;
        CameSoon(m_played - m_lastCalm, m_wasCleared ? "the way to the plate" : "the wave");

        // The stamps move on whenever the mecha can act, so short stuns pass and only an unbroken
        // 20 or 30 seconds fail.
        if (Mecha().IsFreeToAct() && Mecha().CanMove) m_lastFree = m_played;
        if (Mecha().CanFireByOutsideGo() && Mecha().CanProcessKeyFunc()) m_lastArmed = m_played;
        EXPECT_LT(m_played - m_lastFree, 20) << "it can't walk; " << Situation();
        EXPECT_LT(m_played - m_lastArmed, 30) << "it can't fire; " << Situation();
    }

    // ---- At home

    void WaitForHome() {
        // Lets go of both sticks, so that no finger is still held when the hall appears.
        Walk({});
        Fire({});
        for (int seconds = 0; seconds < 20 && Range::Room(); seconds++) Wait(1);
        ASSERT_FALSE(Range::Room()) << Situation();
        Wait(4);
        Touch("ConfirmBtn"); // what the day gives
        Touch("CollectBtn"); // and what the run has earned
        Wait(0.5);

        SCOPED_TRACE(Situation());
        const Player& mecha = Mecha();
        EXPECT_TRUE(mecha.IsAlive() && mecha.IsFreeToAct() && !mecha.IsInvisible());
        EXPECT_TRUE(mecha.LimitMovingGOList.IsEmpty() && mecha.CanFireByOutsideGo());
        EXPECT_EQ(engine::TimeScale(), 1);
        const MainLevelScene& level = *MainLevelScene::Instance();
        // The effect pool is not among these, so an effect may still be playing at home.
        for (const engine::Pool* pool :
             {&level.EnemyPool(), &level.EnemyProjectilePool(), &level.PlayerProjectilePool(),
              &level.AutomataPool(), &level.GizmosPool(), &level.BuffPool()})
            for (const engine::SceneObject* left : pool->Spawned())
                ADD_FAILURE() << left->Name() << " is left in " << pool->Name();
    }

    void LaunchAgain() {
        // Has 100 turns of 0.1 seconds, about 10 seconds, to reach the pad. Within 0.7 units it
        // stops and tries to use it in every turn until the range is there.
        for (int turns = 0; turns < 100 && !Range::Room(); turns++) {
            const Vec2 way = world.FindObject("Pad")->Position().XY() - Here();
            Walk(Length(way) > 0.7f ? std::optional(way) : std::nullopt);
            if (Length(way) <= 0.7f) Mecha().InteractAction();
            Wait(0.1);
        }
        ASSERT_TRUE(Range::Room()) << Situation();
        Wait(2);
        // Set only now, or the time at home would count as time without a wave or without being
        // able to act.
        m_lastCalm = m_lastFree = m_lastArmed = m_played;
    }

    Habits m_habits;
    engine::Rng m_whim;
    Vec2 m_lastWay;
    // Seconds of game time run by Wait; all the stamps below are read from it.
    double m_played = 0;
    double m_lastCalm = 0; // when a wave last began or ended
    double m_lastFree = 0, m_lastArmed = 0;
    // The range begins without a wave.
    bool m_wasCleared = true;
};
