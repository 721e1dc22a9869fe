#pragma once

#include "game/effects/effect_anim_obj.h"
#include "world/pieces_gizmos.h"

// An artillery shell. It marks where it will land, flies there in a second, and sets off its
// passives.
class MiddleSpiderPro : public PiecesGizmos {
public:
    enum class LAND_POS_SELECTER {
        AT_PLAYER_POS,
        NEAR_PLAYER_POS,
        RANDOM_IN_ROOM,
        ASSIGN_BY_OUTSIDE
    };

    static void Describe(engine::Fields<MiddleSpiderPro>& fields);

    void InitGizOnGetRelatedObj(BasicAvatar& owner) override;
    void InitPieceByGizmos(engine::Vec3 centerPosition, engine::Vec2 outsideForce) override;

    void OnDespawned() override;

    engine::Ref<engine::SceneObject> LandPosTran; // is moved there, or says where

protected:
    void MoveWithGravity() override;
    void MoveWithLine() override;
    void ChangeMoveState() override;

private:
    engine::Vec3 SelectLandPos() const;
    engine::Vec3 FreePlaceNear(const Player& player) const;

    LAND_POS_SELECTER LandPosSelecter = LAND_POS_SELECTER::AT_PLAYER_POS;
    float MinRange = 0; // of both offsets from the player
    float MaxRange = 0;
    engine::Ref<EffectAnimObj> DropPosEffect;
    std::vector<engine::Ref<BasicPassiveAbility>> AbList;
    engine::Ref<engine::SceneObject> YOffsetSprite; // rises above the way over the ground
    engine::Ref<engine::Curve> YOffsetCurve;

    engine::Vec3 m_startPos;
    engine::Vec3 m_LandPos;
    engine::Vec3 m_OriSpritePos;
    engine::SpawnRef<EffectAnimObj> m_SpawnedEffectObj;
};
