/*
 * Slides a boss part through its room with a tween, once, a set number of times, or until the
 * ability's time is up. The condition check asks for a room and a speed, OnRunBegan starts the
 * Slide routine, and each round picks a destination, waits for the tween and then idles. Whichever
 * way the run ends, OnRunOver stops both routine and tween.
 */
#include "enemies/bosses/part_moves.h"

#include "dungeon/boss_rooms/basic_boss_room.h"
#include "enemies/bosses/boss_body_part.h"
#include "engine/base/random.h"
#include "engine/fields.h"

void BPEMoveToDestInRoom::Describe(engine::Fields<BPEMoveToDestInRoom>& fields) {
    using A = BPEMoveToDestInRoom;
    fields.Base<BasicEnemyAbility>();
    fields.Add<&A::MotionEndType, &A::AssignedMotionTimes, &A::IdleTimeBtwPerMotion,
               &A::DestinationType, &A::RoomTargetPosIndex, &A::Room2PosIndexForRandom,
               &A::MinMoveTime>();
}

void BPEMoveToDestInRoom::AssignRelativeObj(const AbilityOwner& owner) {
    BasicEnemyAbility::AssignRelativeObj(owner);
    // An idle time of zero or less is replaced, so repeated slides always have a pause between
    // them.
    if (IdleTimeBtwPerMotion <= 0) IdleTimeBtwPerMotion = 0.2f;
    TargetBodyAnimStateName = TargetIndiWeaponAnimStateName = "";
    IfAssignNewAnimStateOnEnd = IfChangeIdleSNameOnEndAb = false;
    // A single slide keeps its configured value; otherwise only ByDurationTime ends by the clock.
    if (MotionEndType != TypeOfMotionEnd::JustOnce)
        IfEndByFixedTime = MotionEndType == TypeOfMotionEnd::ByDurationTime;
}

const BasicBossRoom* BPEMoveToDestInRoom::Room() const {
    const auto* part = Owner().As<BossBodyPartEnemy>();
    return part ? part->RelatedBossRoom.Get() : nullptr;
}

void BPEMoveToDestInRoom::CheckAbExeCondition() {
    BasicEnemyAbility::CheckAbExeCondition();
    // Slide divides by the speed, so it must be above zero.
    IfPassExeCondt &= Room() && Owner().CurMoveSpeed > 0;
}

void BPEMoveToDestInRoom::OnRunBegan() {
    BasicEnemyAbility::OnRunBegan();
    m_sliding = Start(Slide());
}

void BPEMoveToDestInRoom::OnRunOver(bool wasSuspended) {
    BasicEnemyAbility::OnRunOver(wasSuspended);
    m_sliding.Stop();
    MotionTw.Kill();
}

engine::Routine BPEMoveToDestInRoom::Slide() {
    // Room and speed are tested again each round, as either can change during the waits.
    for (int motions = 1; Room() && Owner().CurMoveSpeed > 0; motions++) {
        const engine::Vec3 destination = DecideDestination();
        // A distance of 6 at speed 3 takes 2 s; one of 0.3 would take 0.1 s and is stretched to
        // MinMoveTime.
        const float time = Distance(Owner().Position(), destination) / Owner().CurMoveSpeed;
        MotionTw = engine::Tween(this).To(PositionOf(Owner().Object()), destination,
                                          std::max(time, MinMoveTime), engine::Ease::InSine);
        co_await MotionTw;

        if (MotionEndType == TypeOfMotionEnd::JustOnce) break;
        // With two motions it slides, idles, slides and ends without a last pause.
        if (MotionEndType == TypeOfMotionEnd::ByCountTimes && motions >= AssignedMotionTimes) break;
        co_await engine::Seconds(double(IdleTimeBtwPerMotion));
    }
    // Cleared first, so that an OnRunOver reached from EndAbility does not stop the routine it is
    // called from.
    m_sliding = {};
    EndAbility();
}

// Between two places it goes a third of the way at least, and away from one that is near.
engine::Vec3 BPEMoveToDestInRoom::DecideDestination() const {
    const engine::Vec3 own = Owner().Position();
    if (DestinationType == TypeOfDestination::FixTransInRoom) {
        const engine::SceneObject* place = Room()->MoveDestination(RoomTargetPosIndex);
        // With no such place the part stays where it is.
        return place ? place->Position() : own;
    }

    if (Room2PosIndexForRandom.size() < 2) return own;
    const engine::SceneObject* first = Room()->MoveDestination(Room2PosIndexForRandom[0]);
    const engine::SceneObject* second = Room()->MoveDestination(Room2PosIndexForRandom[1]);
    if (!first || !second) return own;

    // With the places 10 apart, a part up to 1.5 from the first heads for the second, and from 8.5
    // on for the first. In between it is an even chance.
    const float way = Distance(first->Position(), second->Position());
    const float fromFirst = Distance(own, first->Position());
    const bool headsForFirst =
        fromFirst >= 0.85f * way || (fromFirst > 0.15f * way && engine::Draws().Chance(0.5f));
    return own +
           ((headsForFirst ? first : second)->Position() - own) * engine::Draws().Float(0.33f, 1);
}
