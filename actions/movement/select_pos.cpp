/*
 * Chooses places and puts a marker, a copy of it or the enemy itself there. The two ring actions
 * share SearchRing, which draws random places around the player until one passes or the attempts
 * run out; without a result nothing is moved. The marker action also remembers where its copy
 * went, can hold the last place while the player is near, and takes the marker back on undo or
 * despawn. The remaining two change one coordinate, or pick from a rectangle or the room's ground.
 */
#include "actions/movement/select_pos.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "enemies/actor/ground_search.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"

using namespace engine;

void RingSearchAction::Describe(Fields<RingSearchAction>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&RingSearchAction::InnerCircleRadius, &RingSearchAction::OutterCircleRadius>();
}

// SearchRing and the actions built on it use the enemy and the player unchecked and rely on this.
bool RingSearchAction::CheckSpecificExtraCond() { return MyEnemy && Player::Current(); }

// Once a ray from the player ends on the floor, all further attempts are made along it.
std::optional<Vec2> RingSearchAction::SearchRing(bool mustBeReachable, float stray) const {
    const DungeonRoom* room = MyEnemy->RelativeDungRoom();
    if (!room) return std::nullopt;

    const GroundSearch ground;
    const Vec2 player = Player::Current()->Position().XY();
    std::optional<Vec2> ray;
    for (int attempt = 0; attempt < ground.Attempts(); attempt++) {
        if (!ray) {
            const Vec2 direction = Normalized(Draws().InUnitDisc());
            // Tests the far end of the ray. A direction that fails uses up an attempt, just as a
            // place does.
            if (!room->IsOnRoomGround(player + direction * OutterCircleRadius)) continue;
            ray = direction;
        }
        // With radii 3 and 5, a player at (0, 0) and a ray along x, a draw of 4 gives (4, 0). A
        // stray of 2 then shifts that by 2 along y.
        Vec2 place = player + *ray * Draws().Float(InnerCircleRadius, OutterCircleRadius);
        place += Rotated(*ray, -90) * Draws().Float(-stray, stray);
        // Tested again for the place itself, since the ray was tested at its end alone and the
        // stray leads away from it.
        if (room->IsOnRoomGround(place) &&
            (!mustBeReachable || ground.IsGoodPlace(*MyEnemy, place)))
            return place;
    }
    return std::nullopt;
}

// ---- AbActEnemySelectPos

void AbActEnemySelectPos::Describe(Fields<AbActEnemySelectPos>& fields) {
    using A = AbActEnemySelectPos;
    fields.Base<RingSearchAction>();
    fields.Add<&A::EffectTran, &A::EnableEffTranWhenActive, &A::NeedSpawnTran,
               &A::RecycleTranWhenFinish, &A::ReCalcUntilLastPosIllegal, &A::ReCheckRange,
               &A::NeedReachable>();
}

void AbActEnemySelectPos::ChooseWarpEndPos() {
    if (!EffectTran) return;

    // Once a copy has been made, its place counts instead of the marker's. Before that it is the
    // marker's own position, so even a first call may leave it there if the player is near.
    const Vec2 last = m_placeOfCopy.value_or(EffectTran->Position().XY());
    if (ReCalcUntilLastPosIllegal &&
        Distance(last, Player::Current()->Position().XY()) <= ReCheckRange)
        return;

    const std::optional<Vec2> place = SearchRing(NeedReachable);
    if (!place) return;

    // A copy needs both flags. With NeedSpawnTran alone the marker itself is moved.
    if (NeedReachable && NeedSpawnTran) {
        m_SpawnedEffectTran = &EffectPool().Spawn(*EffectTran, *place);
        m_placeOfCopy = place;
        return;
    }
    m_isMarkerDetached = true;
    // Detached, so that the owner's later movement does not carry the marker off its place.
    EffectTran->SetParent(nullptr);
    EffectTran->SetPosition(*place);
    if (EnableEffTranWhenActive) EffectTran->SetActive(true);
}

void AbActEnemySelectPos::Undo() {
    if (RecycleTranWhenFinish && m_SpawnedEffectTran) Despawn(*m_SpawnedEffectTran);
    TakeMarkerBack();
}

void AbActEnemySelectPos::TakeMarkerBack() {
    // Clears the flag as it reads it: a second call does nothing, and a marker this action has not
    // detached is left alone.
    if (!std::exchange(m_isMarkerDetached, false) || !EffectTran) return;

    EffectTran->SetParent(&Object());
    if (EnableEffTranWhenActive) EffectTran->SetActive(false);
}

void AbActEnemySelectPos::OnDespawned() {
    RingSearchAction::OnDespawned();
    Undo();
    // Forgotten after Undo, so the next use does not hold on to a place from before the despawn.
    m_placeOfCopy.reset();
}

// ---- AbActEnemyWarp

void AbActEnemyWarp::Describe(Fields<AbActEnemyWarp>& fields) {
    fields.Base<RingSearchAction>();
    fields.Add<&AbActEnemyWarp::WarpPosSelectType, &AbActEnemyWarp::TargetPos>();
}

void AbActEnemyWarp::ExecuteAction() {
    if (WarpPosSelectType == WARP_POS_SELECT_TYPE::BY_SELF)
        ChooseWarpEndPos();
    else if (TargetPos)
        MyEnemy->PlaceMeAtAPos(TargetPos->Position());
}

void AbActEnemyWarp::ChooseWarpEndPos() {
    // The enemy can therefore end up outside the ring: with an outer radius of 5, as far as about
    // 7.07 from the player.
    constexpr float k_stray = 5;
    if (const auto place = SearchRing(true, k_stray)) MyEnemy->PlaceMeAtAPos(*place);
}

// ---- AbActSelectPosInCoordinate

void AbActSelectPosInCoordinate::Describe(Fields<AbActSelectPosInCoordinate>& fields) {
    using A = AbActSelectPosInCoordinate;
    fields.Base<BasicAbAction>();
    fields.Add<&A::EffectCoordinate, &A::EffectTran, &A::SelectRange, &A::SearchCenter,
               &A::AssignedCenter>();
}

const SceneObject* AbActSelectPosInCoordinate::CurCenter() const {
    // May be null. CheckSpecificExtraCond refuses the action then, which is why ExecuteAction can
    // use the result directly.
    if (SearchCenter == SEARCH_CENTER::ASSIGNED_TRAN) return AssignedCenter.Get();
    return Player::Current() ? &Player::Current()->Object() : nullptr;
}

void AbActSelectPosInCoordinate::ExecuteAction() {
    // A pointer to the member picks the coordinate, and the others keep their values. With VER, a
    // centre at y 6 and a range of 1, y falls between 5 and 7.
    const auto axis = EffectCoordinate == EFFECT_COORDINATE::HOR ? &Vec3::x : &Vec3::y;
    Vec3 place = EffectTran->Position();
    place.*axis = CurCenter()->Position().*axis + Draws().Float(-SelectRange, SelectRange);
    EffectTran->SetPosition(place);
}

// ---- AbActSelectPosInRange

void AbActSelectPosInRange::Describe(Fields<AbActSelectPosInRange>& fields) {
    using A = AbActSelectPosInRange;
    fields.Base<BasicAbAction>();
    fields.Add<&A::EffectTran, &A::PosSelectCond, &A::ExpandRadius, &A::CollRadius, &A::TopLeftPos,
               &A::BottomRightPos>();
}

void AbActSelectPosInRange::ExecuteAction() {
    // Separate draws for x and y cover the whole rectangle; a single one would keep to its
    // diagonal. The corners may be given in either order.
    if (PosSelectCond == POS_SELECT_CONDITION::IN_RANGE)
        return EffectTran->SetPosition({Lerp(TopLeftPos.x, BottomRightPos.x, Draws().Float(0, 1)),
                                        Lerp(TopLeftPos.y, BottomRightPos.y, Draws().Float(0, 1)),
                                        0});
    if (!RelativeAb) return LogError("CAUTION, SOMETHING WRONG HERE : {}", Object().Name());

    const DungeonRoom* room = MyAvaOwner ? MyAvaOwner->RelativeDungRoom() : nullptr;
    // Without a room or a player the marker stays where it is.
    if (room && Player::Current())
        EffectTran->SetPosition(
            room->RandomGetRoomGroundPos(Player::Current()->Position(), ExpandRadius, CollRadius));
}
