/*
 * Moves an enemy along one axis, a step each frame, in two ways. The first action switches the
 * navigation agent off, draws level with the player between two limits and then starts its
 * follow-up. The second picks a side marker in its condition check, slides there, waits and slides
 * back before its follow-up, so the check has to come first. Each runs as one routine, whose
 * handle keeps a second start from doubling it.
 */
#include "actions/movement/axis_moves.h"

#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"

using namespace engine;

static constexpr float k_nearSideMarker = 0.5f;

// It cannot overshoot: with a step of 2 towards 10, 3 becomes 5 and 9 becomes 10.
static float Approached(float from, float to, float step) {
    return from + std::clamp(to - from, -step, step);
}

// ---- Level with the player

void AbActTrackPlayerInCoordinate::Describe(Fields<AbActTrackPlayerInCoordinate>& fields) {
    using A = AbActTrackPlayerInCoordinate;
    fields.Base<BasicAbAction>();
    fields.Add<&A::TracklCoordinate, &A::EndOffset, &A::EffectTran, &A::UseSelfSpeed,
               &A::CustomMoveSpd, &A::MaxPos, &A::MinPos, &A::CondDis, &A::ActOnEnd,
               &A::ReopenAgentAfterComplete>();
}

void AbActTrackPlayerInCoordinate::ExecuteAction() {
    if (!m_PosCheckCoro.IsRunning()) m_PosCheckCoro = Start(Track());
}

void AbActTrackPlayerInCoordinate::StopWork() {
    m_PosCheckCoro.Stop();
    ReopenAgent();
}

Routine AbActTrackPlayerInCoordinate::Track() {
    if (MyEnemy && MyEnemy->MyAgent) MyEnemy->MyAgent->SetEnabled(false);
    while (!StepToPlayer()) co_await NextFrame();

    if (ActOnEnd) ActOnEnd->ReadyToExeAction();
    ReopenAgent();
}

bool AbActTrackPlayerInCoordinate::StepToPlayer() {
    const Player* player = Player::Current();
    if (!player) return false;

    SceneObject& mover = EffectTran ? *EffectTran : MyEnemy->Object();
    const float speed = UseSelfSpeed && MyEnemy ? MyEnemy->CurMoveSpeed : CustomMoveSpd;
    const float step = speed * FrameTime();
    const float wanted = CoordinateOf(player->Object()) + EndOffset;
    const float least = CoordinateOf(*MinPos), most = CoordinateOf(*MaxPos);

    Vec3 place = mover.Position();
    // A reference into place, so that writing to it leaves the other coordinates as they were.
    float& own = OnAxis(place);
    const float distance = std::abs(wanted - own);
    // Within CondDis it ends even just past a limit; otherwise it ends when this frame's step
    // covers the rest, strictly between the limits. With limits 0 and 10 and a CondDis of 0.1, a
    // wanted 12 holds it at 10, but 10.05 counts as level and is taken exactly.
    const bool isLevel = distance < CondDis || (least < wanted && wanted < most && distance < step);
    own = isLevel ? wanted : Approached(own, std::min(std::max(wanted, least), most), step);
    mover.SetPosition(place);
    return isLevel;
}

float& AbActTrackPlayerInCoordinate::OnAxis(Vec3& place) const {
    return TracklCoordinate == TRACK_COORDINATE::HOR ? place.x : place.y;
}

float AbActTrackPlayerInCoordinate::CoordinateOf(const SceneObject& object) const {
    Vec3 place = object.Position();
    return OnAxis(place);
}

void AbActTrackPlayerInCoordinate::ReopenAgent() const {
    // StopWork comes here too, and an enemy that is no longer working must not get its agent back.
    if (ReopenAgentAfterComplete && MyEnemy && MyEnemy->MyAgent && MyEnemy->IsWorking())
        MyEnemy->MyAgent->SetEnabled(true);
}

// ---- Over the player and back

void AbActMoveToTargetSideByPlayerPos::Describe(Fields<AbActMoveToTargetSideByPlayerPos>& fields) {
    using A = AbActMoveToTargetSideByPlayerPos;
    fields.Base<BasicAbAction>();
    fields.Add<&A::MoveSpd, &A::WaitTime, &A::LeftsidePos, &A::RightsidePos, &A::DefaultPos,
               &A::OnMoveEndAct>();
}

bool AbActMoveToTargetSideByPlayerPos::CheckSpecificExtraCond() {
    const Player* player = Player::Current();
    if (!MyEnemy || !player || !LeftsidePos || !RightsidePos || !DefaultPos) return false;

    m_TargetPosThisTime = MyEnemy->Position().x > player->Position().x ? LeftsidePos : RightsidePos;
    // Without a positive speed SlideTo would not get any nearer, and the pass would not end.
    return MoveSpd > 0;
}

void AbActMoveToTargetSideByPlayerPos::ExecuteAction() {
    if (!m_CoroMoveAndCheck.IsRunning()) m_CoroMoveAndCheck = Start(Pass());
}

Routine AbActMoveToTargetSideByPlayerPos::Pass() {
    // Read before it sets out, so that the way back leads to where the marker stood then, even if
    // the marker moves meanwhile.
    const Vec3 home = DefaultPos->Position();
    co_await SlideTo(m_TargetPosThisTime->Position().x);
    co_await Seconds(double(WaitTime));
    co_await SlideTo(home.x);
    // The slide stops less than half a unit away and leaves the height alone, so the last bit is a
    // jump onto the marker.
    MyEnemy->Object().SetPosition(home);

    m_CoroMoveAndCheck = {}; // what follows may begin the next pass
    if (OnMoveEndAct) OnMoveEndAct->ReadyToExeAction();
}

Routine AbActMoveToTargetSideByPlayerPos::SlideTo(float x) {
    SceneObject& mover = MyEnemy->Object();
    while (std::abs(x - mover.Position().x) >= k_nearSideMarker) {
        co_await NextFrame();
        const Vec3 place = mover.Position();
        mover.SetPosition(Vec2(Approached(place.x, x, MoveSpd * FrameTime()), place.y));
    }
}
