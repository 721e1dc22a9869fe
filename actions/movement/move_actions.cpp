/*
 * Moves an object or an enemy over the x-y plane, one StepTowards a frame inside a routine. The
 * first action heads for wherever its target object is now, while the second fixes a path at the
 * start and walks its corners with the agent off. Both empty their routine handle before the
 * follow-up action, which may execute them again.
 */
#include "actions/movement/move_actions.h"

#include "enemies/enemy.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"

using namespace engine;

// One frame's step. True once it is there.
static bool StepTowards(SceneObject& mover, Vec3 goal, float speed) {
    const Vec2 place = MoveTowards(mover.Position().XY(), goal.XY(), speed * FrameTime());
    // The exact comparison relies on MoveTowards returning the goal itself once it is within
    // reach. At speed 6 and a frame of 0.02 a step covers at most 0.12. The height changes only on
    // arrival.
    const bool hasArrived = place == goal.XY();
    mover.SetPosition(hasArrived ? goal : Vec3(place, mover.Position().z));
    return hasArrived;
}

void AbActMoveToTargetPos::Describe(Fields<AbActMoveToTargetPos>& fields) {
    using A = AbActMoveToTargetPos;
    fields.Base<BasicAbAction>();
    fields.Add<&A::TranToMove, &A::TargetPos, &A::MoveSpd, &A::ActAfterMoveComplete>();
}

void AbActMoveToTargetPos::ExecuteAction() {
    if (!TranToMove) return;

    // Taken even while a move is running, so an undo then returns to the place of this call.
    m_OriPos = TranToMove->Position();
    if (!m_MoveCoro.IsRunning()) m_MoveCoro = Start(Move());
}

void AbActMoveToTargetPos::StopWork() {
    // Must be asked before Stop, after which the routine no longer counts as running.
    const bool isOfThisRun = HasRunSinceCheck() || m_MoveCoro.IsRunning();
    m_MoveCoro.Stop();
    if (isOfThisRun) UndoOnce();
}

void AbActMoveToTargetPos::Undo() {
    if (TranToMove) TranToMove->SetPosition(m_OriPos);
}

Routine AbActMoveToTargetPos::Move() {
    do {
        co_await NextFrame();
        // Either object may go during the wait. The move then ends without its follow-up action.
        if (!TranToMove || !TargetPos) co_return;
    } while (!StepTowards(*TranToMove, TargetPos->Position(), MoveSpd));

    m_MoveCoro = {}; // what follows may begin the next move
    if (ActAfterMoveComplete) ActAfterMoveComplete->ReadyToExeAction();
}

void AbActMoveToTargetTransform::Describe(Fields<AbActMoveToTargetTransform>& fields) {
    using A = AbActMoveToTargetTransform;
    fields.Base<BasicAbAction>();
    fields.Add<&A::TargetTran, &A::UseOwnerMoveSpeed, &A::MoveSpeed, &A::OnMoveCompleteAct,
               &A::ReopenAgentAfterComplete>();
}

bool AbActMoveToTargetTransform::CheckSpecificExtraCond() {
    // A running move passes without a search, because FindWay would switch the agent on in the
    // middle of it.
    return m_MoveCoro.IsRunning() || !FindWay().empty();
}

// The way is found anew: the enemy may have been pushed since the check.
void AbActMoveToTargetTransform::ExecuteAction() {
    if (m_MoveCoro.IsRunning()) return;

    std::vector<Vec3> way = FindWay();
    if (way.empty()) return;

    MyEnemy->MyAgent->SetEnabled(false);
    m_MoveCoro = Start(Follow(std::move(way)));
}

void AbActMoveToTargetTransform::StopWork() {
    if (!m_MoveCoro.IsRunning()) return;

    m_MoveCoro.Stop();
    ReopenAgent();
}

std::vector<Vec3> AbActMoveToTargetTransform::FindWay() const {
    if (!MyEnemy || !MyEnemy->MyAgent || !TargetTran) return {};

    MyEnemy->MyAgent->SetEnabled(true);
    return MyEnemy->GetPath(TargetTran->Position());
}

Routine AbActMoveToTargetTransform::Follow(std::vector<Vec3> way) {
    // Read anew each frame, so a change of the enemy's speed takes effect on the way.
    const auto speed = [this] { return UseOwnerMoveSpeed ? MyEnemy->CurMoveSpeed : MoveSpeed; };
    for (const Vec3 corner : way) {
        do co_await NextFrame();
        while (!StepTowards(MyEnemy->Object(), corner, speed()));
    }

    m_MoveCoro = {};
    if (OnMoveCompleteAct) OnMoveCompleteAct->ReadyToExeAction();
    // If the follow-up has started this move again, the agent must stay off.
    if (!m_MoveCoro.IsRunning()) ReopenAgent();
}

void AbActMoveToTargetTransform::ReopenAgent() const {
    if (ReopenAgentAfterComplete && MyEnemy && MyEnemy->IsWorking())
        MyEnemy->MyAgent->SetEnabled(true);
}
