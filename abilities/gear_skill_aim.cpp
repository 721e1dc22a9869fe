// Where a skill aims, and how the player sees it.

#include "abilities/gear_skill.h"
#include "actions/looks/effect_actions.h"
#include "actors/player/aiming.h"
#include "actors/player/player.h"
#include "engine/collision/queries.h"
#include "equipment/basic_engine.h"
#include "projectiles/basic_projectile.h"
#include "ui/controls/player_sticks.h"

using engine::Vec2;
using engine::Vec3;

// A mere tap on the engine's stick counts as a full push the way that the mecha walks.
Vec2 BasicBEActiveAb::StickDirection() const {
    // The cast tells the two kinds of part apart: an armor gives null and is steered by its own
    // stick.
    const auto* legs = MyBodyEqOwner->As<BasicEngine>();
    if (!legs) return Joystick::Get<ArmorSkillStick>().Direction();

    const Joystick& stick = Joystick::Get<EngineSkillStick>();
    return stick.IsDraging() ? stick.Direction() : Normalized(legs->LastNotZeroInputMoveVec());
}

const AbActShowSkillAreaHUD* BasicBEActiveAb::SkillArea() const { return ShowSkillAreaAbAct.Get(); }

// Hooks the area action up to its source of input, then starts it. The flag is raised only past
// the null check, so CloseSkillHUD may follow the pointer whenever it finds the flag set.
void BasicBEActiveAb::ShowSkillHUD() {
    if (!ShowSkillAreaAbAct) return;

    // Asked afresh at each call, so a change of strategy takes effect while the area is open. Null
    // means manual control, which is always so for an engine.
    const auto automaticAim = [this]() -> AimStrategy* {
        if (GearType() == GEAR_TYPE::ENGINE) return nullptr;
        return MyPlayerOwner->ArmorSkillAimControlComp()
            .CurrentStrategy()
            .As<AimAutomaticallyStrategy>();
    };
    ShowSkillAreaAbAct->IsManualControl = [automaticAim] { return !automaticAim(); };
    // Until its stick is dragged, the cursor shows the enemy whom a tap would send the skill at.
    ShowSkillAreaAbAct->GetRawInput = [this, automaticAim] {
        AimStrategy* aim = automaticAim();
        // With no direction to aim in, the input is zero. A farther one is shortened to the
        // circle: at a radius of 5, (6, 8) becomes (3, 4).
        return aim ? ClampLength(aim->GetAimDirection().value_or(Vec2()),
                                 ShowSkillAreaAbAct->CircleTargetRadius)
                   : StickDirection();
    };
    ShowSkillAreaAbAct->ReadyToExeAction();
    m_hasShownSkillArea = true;
}

// May be called repeatedly, as an area that is already open is not started again.
void BasicBEActiveAb::UpdateSkillHUD() {
    if (!m_hasShownSkillArea) ShowSkillHUD();
}

void BasicBEActiveAb::CloseSkillHUD() {
    if (std::exchange(m_hasShownSkillArea, false)) ShowSkillAreaAbAct->FailureAction();
}

Vec3 BasicBEActiveAb::GetTargetPosByRay(Vec2 start, Vec2 offset, float maxDistance) {
    // An offset within the range is kept as it is. With a range of 5, (6, 8) is cut to (3, 4).
    const Vec2 way = ClampLength(offset, maxDistance);
    // The unobstructed end is stored first and stands unless a hit below replaces it.
    SkillOrderedTargetPos = start + way;
    // A zero way has no direction to cast along, so the target stays at the start.
    if (way != Vec2())
        for (const auto& hit : RaycastAll(start, way, Length(way), SkillOrderPosDetectLM))
            if (!FliesToItsTarget() || BasicProjectile::StopsShots(*hit.collider))
                return SkillOrderedTargetPos = hit.point;
    return SkillOrderedTargetPos;
}

Vec3 BasicBEActiveAb::GetPosInMaxRange(float maxRange) const {
    const Vec3 own = Object().Position();
    // Without an area or a cursor this falls back to the own position, which makes the offset
    // below zero.
    const Vec3 cursor = ShowSkillAreaAbAct ? ShowSkillAreaAbAct->CursorPos().value_or(own) : own;
    return own + ClampLength(cursor - own, maxRange);
}
