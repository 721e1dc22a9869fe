/*
 * Prepares a mecha and targets for ability tests whose damage can be counted exactly. TargetAt
 * brings in targets with a fixed amount of structure, Give or AddAction supplies the ability, and
 * the short methods such as Shoot, Hurt or Overheat cause the events that may trigger it. Lost
 * then tells what a target has taken.
 */
#pragma once

#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "actors/player/ability_component.h"
#include "enemies/enemy.h"
#include "equipment/basic_armor.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/range/testing/played_range.h"

#include <gtest/gtest.h>

// The mecha on the range, with its rifle pointing along +x, and targets where a test wants them.
struct AbilityRangeTest : testing::Test, PlayedRange {
    using PlayedRange::Run;
    static constexpr int k_points = 1000;

    Player& mecha = Mecha();

    AbilityRangeTest() {
        for (Enemy* target : Room().Targets()) target->AssignNewPosition({-9, 5});
        // Lowers the chance by a full 1 to keep critical hits out of the damage; the call after it
        // puts the change into effect.
        mecha.GlobalCritChanceDeltaValue -= 1;
        mecha.EffectOnCritChance();
        MainLevelScene::Instance()->SetAutoAim(false);
        mecha.AssignCurWeaponRotation(0);
    }

    // Each call takes the next one.
    Enemy& TargetAt(engine::Vec2 place) {
        // Counts up with each call, so a test cannot ask for more targets than the room holds.
        Enemy& target = Target(m_targetsInUse++);
        target.AssignNewPosition(place);
        // Without a shield all damage shows in the structure, which is what Lost reads.
        target.MaxShieldValue = target.CurMaxShieldV = 0;
        target.MaxStructValue = target.CurMaxStructV = k_points;
        target.SetShieldValue(0);
        target.SetStructValue(k_points);
        Frames(2);
        return target;
    }
    static int Lost(const Enemy& target) { return k_points - target.StructValue(); }

    // Whatever its chance is, it works.
    void Give(uint32_t id) {
        Order(fmt::format("give {}", id));
        // A failed assertion leaves only this helper; the test itself goes on.
        ASSERT_TRUE(mecha.AbilityComponent().IsInstalled(id));
        for (BasicPassiveAbility& passive : mecha.AllTPAbList) passive.MainActTriggerChance = 1;
    }

    // The one action of a passive that the mecha has, and that only the test fires.
    template <class Action> Action& AddAction(TypeOfTriggerAction trigger = {}) {
        auto& passive = Add<BasicPassiveAbility>();
        auto& action = Add<Action>(&passive.Object());
        passive.TriggerActionType = trigger;
        passive.MainAction = &action;
        // Comes last, after trigger and main action have been set.
        passive.InitAsLocPAbByPrefab(mecha);
        return action;
    }

    void Shoot(double andWait = 0.5) {
        mecha.CurrentWeapon()->HoldNormalKeyAction();
        Frames(1);
        mecha.CurrentWeapon()->ReleaseNormalKeyAction();
        Run(andWait);
    }
    void Hurt(Enemy& target, int damage) { target.GetHittedJudgement(mecha, {.damage = damage}); }
    void Kill(Enemy& target) { Hurt(target, 10 * k_points); }
    void UseSkill() { mecha.TriggerOnReleaseSkillPAb(*mecha.ArmorMode(), 10); }
    void Overheat() { mecha.CurrentWeapon()->GetExtraHeatToOH(); }
    void CoolActively() {
        mecha.CurrentWeapon()->IncreaseHeat(50);
        mecha.ClickSpecialKeyFunc();
    }
    void ChangeWeapons() {
        ASSERT_TRUE(mecha.SwitchWeapon());
        Run(0.6);
    }

private:
    size_t m_targetsInUse = 0;
};
