/*
 * Sets the player down at another place within one call. It works out a distance and a direction,
 * tests the landing place alone, and if that isn't free, falls back to rays that shorten the way.
 * The direction is kept in m_CurTransVec, so it has to be chosen before either test runs.
 */
#include "actions/gear/warp.h"

#include "abilities/gear_skill.h"
#include "actions/looks/effect_actions.h"
#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "engine/base/log.h"
#include "engine/fields.h"

using engine::Shape;
using engine::Vec2;
using engine::Vec3;

static constexpr float k_gapToWalls = 0.1f;

void AbActBodyEq_Trans_Warp::Describe(engine::Fields<AbActBodyEq_Trans_Warp>& fields) {
    using W = AbActBodyEq_Trans_Warp;
    fields.Base<BodyEqAbAction>();
    fields.Add<&W::TransportDisType, &W::TransMaxDisUpperLimit, &W::TransVecType, &W::ObsLayer>();
    fields.AddAs<&W::OriTransportDis>("MaxTransportDis");
}

float AbActBodyEq_Trans_Warp::MaxTransportDis() const {
    // The limit applies before and after the rate. With a limit of 24, 20 at rate 1.5 gives 30 and
    // is cut to 24, while 30 at rate 0.5 counts as 24 and gives 12.
    return std::min(std::min(OriTransportDis, TransMaxDisUpperLimit) * m_rate,
                    TransMaxDisUpperLimit);
}

void AbActBodyEq_Trans_Warp::ExecuteAction() {
    const float reach = TransportDisType == TypeOfTransportDis::AccordingCursor ? DistanceToCursor()
                                                                                : MaxTransportDis();
    float distance = TransportDisType == TypeOfTransportDis::WithMaxRange
                         ? std::min(reach, DistanceToCursor())
                         : reach;
    ChooseDirection();

    const Vec3 start = MyPlayer->Position();
    if (!CheckWarpWithCapCollider(start + Vec3(m_CurTransVec * distance)))
        distance = CheckWarpWithRay(reach);
    MyPlayer->Object().SetPosition(start + Vec3(m_CurTransVec * distance));
}

// Without a skill area or a cursor in it, the full distance stands in for the cursor's.
float AbActBodyEq_Trans_Warp::DistanceToCursor() const {
    const AbActShowSkillAreaHUD* area = m_RelBEActiveAb ? m_RelBEActiveAb->SkillArea() : nullptr;
    if (!area || !area->CursorPos()) return MaxTransportDis();
    return std::min(Distance(MyPlayer->Position(), *area->CursorPos()), TransMaxDisUpperLimit);
}

void AbActBodyEq_Trans_Warp::ChooseDirection() {
    if (TransVecType == TypeOfTransVec::AimVec)
        m_CurTransVec = Normalized(MyPlayer->AimTargetDir);
    else if (TransVecType == TypeOfTransVec::WeaponVec)
        m_CurTransVec = Normalized(MyPlayer->WeaponAimDir);
    else if (m_RelBEActiveAb)
        m_CurTransVec = m_RelBEActiveAb->JoyDirInfoOnConfirmTriggerAbility.XY();
    else
        engine::LogError("CANT FIND REL_BE_ACTIVE_AB COND SELECT ERROR?");
}

// The landing is free if the feet are on the room's ground, the footprint is off the cliffs and
// the body touches no obstacle. Without a room it counts as blocked, which leads to the rays.
bool AbActBodyEq_Trans_Warp::CheckWarpWithCapCollider(Vec3 landing) const {
    using namespace Defination::LayerNTagDef;
    const DungeonRoom* room = MyPlayer->RelativeDungRoom();
    const Vec3 feet = landing + Vec3(0, MyPlayer->GetBasePoint()->LocalPosition().y);
    // The capsule lies along z, so in the plane it is a circle of the player's radius.
    const Vec3 depth{0, 0, 10};
    const Shape body =
        Shape::Capsule(landing - depth, landing + depth, MyPlayer->RigiCollider->Radius());
    return room && room->IsOnRoomGround(feet) &&
           !FootprintTouches(landing, engine::LayerBits(INavCliff)) &&
           !OverlapsAny(body, engine::LayerBits(IObstacle));
}

// Casts one ray from the middle and one from either flank, and keeps the shortest result. With a
// radius of 0.5, a wall at 6 leaves 6 - 0.5 - 0.1 = 5.4; one at 0.4 leaves 0.
float AbActBodyEq_Trans_Warp::CheckWarpWithRay(float distance) const {
    const Vec3 start = MyPlayer->Position();
    const float radius = MyPlayer->RigiCollider->Radius();
    const Vec2 flank = Normalized(Vec2{m_CurTransVec.y, -m_CurTransVec.x}) * radius;
    // The extra radius finds walls that the body would touch although its centre stops short of
    // them.
    const float lookAhead = distance + radius;
    for (const Vec2 side : {Vec2(), flank, -flank})
        if (const auto wall = Raycast(start + Vec3(side), m_CurTransVec, lookAhead, ObsLayer))
            distance = std::clamp(wall->distance - radius - k_gapToWalls, 0.0f, distance);

    // The rays can pass by something narrow or miss what lies at the feet. If the footprint still
    // touches, the player stays where it is.
    return FootprintTouches(start + Vec3(m_CurTransVec * distance), ObsLayer) ? 0 : distance;
}

bool AbActBodyEq_Trans_Warp::FootprintTouches(Vec3 place, uint32_t layers) const {
    const engine::SceneObject& feet = *MyPlayer->GetBasePoint();
    const auto* box = feet.Find<engine::BoxCollider>();
    // Without a box the footprint shrinks to a line through the feet along z.
    const Vec3 half{box ? box->Size().XY() / 2 : Vec2(), 5};
    return OverlapsAny(Shape::Box(place + Vec3(0, feet.LocalPosition().y), half), layers);
}
