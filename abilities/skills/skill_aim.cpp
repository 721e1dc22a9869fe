/*
 * Turns the player's current armor skill aim into a target order for a skill.
 */
#include "abilities/skills/skill_aim.h"

#include "abilities/gear_skill.h"
#include "actors/player/aiming.h"
#include "actors/player/player.h"

void OrderTargetByAim(BasicBEActiveAb& skill, engine::Vec3 origin, float reach) {
    AimStrategy& aim = skill.MyPlayerOwner->ArmorSkillAimControlComp().CurrentStrategy();
    // No aim counts as a zero offset. Stick aims are scaled by the reach, others already are
    // offsets.
    const engine::Vec2 way = aim.GetAimDirection().value_or(engine::Vec2());
    skill.GetTargetPosByRay(origin.XY(), aim.As<StickAimStrategy>() ? way * reach : way, reach);
}
