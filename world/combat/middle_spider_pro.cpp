/*
 * Carries a thrown shell to a landing point that is chosen once, at the start, and sets off its
 * abilities there. InitGizOnGetRelatedObj ties the abilities to the owner and has to come first;
 * InitPieceByGizmos then picks the point and marks it. The move methods advance the shell step by
 * step, and ChangeMoveState fires the abilities and ends its life. The mark goes when the shell
 * despawns.
 */
#include "world/combat/middle_spider_pro.h"

#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"

using namespace engine;

static constexpr float k_shellFlightTime = 1;
static constexpr int k_landingMarkOrder = -7;
static constexpr int k_landingDraws = 5;

void MiddleSpiderPro::Describe(Fields<MiddleSpiderPro>& fields) {
    using S = MiddleSpiderPro;
    fields.Base<PiecesGizmos>();
    fields.Add<&S::LandPosSelecter, &S::LandPosTran, &S::MinRange, &S::MaxRange, &S::DropPosEffect,
               &S::AbList, &S::YOffsetSprite, &S::YOffsetCurve>();
}

void MiddleSpiderPro::InitGizOnGetRelatedObj(BasicAvatar& owner) {
    PiecesGizmos::InitGizOnGetRelatedObj(owner);
    for (const auto& passive : AbList) passive->InitAsLocPAbByPrefab(owner);
}

void MiddleSpiderPro::InitPieceByGizmos(Vec3 centerPosition, Vec2 outsideForce) {
    m_LandPos = SelectLandPos();
    PiecesGizmos::InitPieceByGizmos(centerPosition, outsideForce);
    Object().SetAngle(0);
    // Read only after the base class has set the piece up, since that may move it.
    m_startPos = Object().Position();
    if (LandPosTran) LandPosTran->SetPosition(m_LandPos);
    if (YOffsetSprite) m_OriSpritePos = YOffsetSprite->LocalPosition();
    m_life.flight.velocity.x = Normalized(m_LandPos - m_startPos).x; // only gravity reads it

    // Set to null when there is no effect, so that OnDespawned cannot reach a mark from an earlier
    // life.
    m_SpawnedEffectObj = DropPosEffect ? &EffectPool().Spawn(*DropPosEffect, m_LandPos) : nullptr;
    if (m_SpawnedEffectObj) m_SpawnedEffectObj->AssignSpriteRenderSort(k_landingMarkOrder);
}

Vec3 MiddleSpiderPro::SelectLandPos() const {
    const Player* player = Player::Current();
    // The owner's room counts if there is an owner, otherwise the shell's own.
    const DungeonRoom* room = MyOwner() ? MyOwner()->RelativeDungRoom() : RelativeDungRoom();
    switch (LandPosSelecter) {
    case LAND_POS_SELECTER::AT_PLAYER_POS:
        if (player) return player->Position();
        break;
    case LAND_POS_SELECTER::NEAR_PLAYER_POS:
        if (player) return FreePlaceNear(*player);
        break;
    case LAND_POS_SELECTER::RANDOM_IN_ROOM:
        if (room) return room->RandomGetRoomGroundPos(Object().Position(), 50, 3);
        break;
    case LAND_POS_SELECTER::ASSIGN_BY_OUTSIDE:
        if (LandPosTran) return LandPosTran->Position();
        break;
    }
    // Reached when the player, the room or the marker is absent: the shell comes down where it is.
    return Object().Position();
}

Vec3 MiddleSpiderPro::FreePlaceNear(const Player& player) const {
    const DungeonRoom* room = player.RelativeDungRoom();
    // Each axis is drawn on its own, so a range of -2 to 2 covers a square around the player.
    // After five refused places, or without a room, the player's own position serves.
    for (int draw = 0; room && draw < k_landingDraws; draw++) {
        const Vec3 place = player.Position() + Vec3{Draws().Float(MinRange, MaxRange),
                                                    Draws().Float(MinRange, MaxRange)};
        if (room->IsRoomPosAvailable(place, 0.1f)) return place;
    }
    return player.Position();
}

void MiddleSpiderPro::MoveWithLine() {
    m_life.timeSlid += k_stepLength;
    // Capped at 1, so that the last step ends exactly on the landing point.
    const float progress = std::min(m_life.timeSlid / k_shellFlightTime, 1.0f);
    Object().SetPosition(Lerp(m_startPos, m_LandPos, progress));
    // Only the sprite follows the curve; the object itself moves in a straight line.
    if (YOffsetSprite && YOffsetCurve)
        YOffsetSprite->SetLocalPosition(m_OriSpritePos + Vec3{0, YOffsetCurve->At(progress)});
    if (progress < 1) return;

    if (YOffsetSprite) YOffsetSprite->SetLocalPosition(m_OriSpritePos);
    ChangeMoveState();
}

// A shell that is thrown falls twice as fast as debris.
void MiddleSpiderPro::MoveWithGravity() {
    PiecesGizmos::MoveWithGravity();
    // The first step may already have landed the shell, and a second one must not move it on or
    // land it again.
    if (CanMove()) PiecesGizmos::MoveWithGravity();
}

void MiddleSpiderPro::ChangeMoveState() {
    m_canMove = false;
    // Fired before EndLife, while the shell is still in place at its landing point.
    for (const auto& passive : AbList) passive->MainAction->ReadyToExeAction();
    EndLife();
}

void MiddleSpiderPro::OnDespawned() {
    // Also clears the mark of a shell that is removed before it lands.
    if (m_SpawnedEffectObj) Despawn(m_SpawnedEffectObj->Object());
    PiecesGizmos::OnDespawned();
}
