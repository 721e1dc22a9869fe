#pragma once

#include "abilities/ability_action.h"
#include "data/definitions/definitions.h"

// Moves the player in no time. If the floor of its room is free where it would land, nothing
// between matters; otherwise it goes as far as the obstacles let it.
class AbActBodyEq_Trans_Warp : public BodyEqAbAction {
public:
    enum class TypeOfTransportDis { FixedDis, AccordingCursor, WithMaxRange };
    enum class TypeOfTransVec { AimVec, WeaponVec, GEAR_ACTIVE_ABILITY_INFOR };

    static void Describe(engine::Fields<AbActBodyEq_Trans_Warp>& fields);

    float MaxTransportDis() const;
    void UpdateTransMaxDisByRate(float rate) { m_rate = rate; }
    void RecoverTransDisToOrigin() { m_rate = 1; }

protected:
    void ExecuteAction() override;

private:
    float DistanceToCursor() const;
    void ChooseDirection();
    bool CheckWarpWithCapCollider(engine::Vec3 landing) const;
    float CheckWarpWithRay(float distance) const; // how much of it is free
    bool FootprintTouches(engine::Vec3 place, uint32_t layers) const;

    TypeOfTransportDis TransportDisType = TypeOfTransportDis::FixedDis;
    float OriTransportDis = 0;
    float TransMaxDisUpperLimit = 24;
    TypeOfTransVec TransVecType = TypeOfTransVec::AimVec;
    uint32_t ObsLayer =
        1 << Defination::LayerNTagDef::IObstacle | 1 << Defination::LayerNTagDef::INavCliff;

    float m_rate = 1;
    engine::Vec2 m_CurTransVec; // a stick that is pushed half way warps half as far
};
