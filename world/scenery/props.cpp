/*
 * Small props that pick a random state on spawning, twitch at random intervals, or hand objects to
 * another parent on the first frame.
 */
#include "world/scenery/props.h"

#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/scene_object.h"

void BillboardGiz::Describe(engine::Fields<BillboardGiz>& fields) {
    fields.Base<BasicGizmos>();
    fields.Add<&BillboardGiz::RandomAnimNum>();
}

void BillboardGiz::InitialGizOnSpawned() {
    BasicGizmos::InitialGizOnSpawned();
    // The upper bound is excluded: with RandomAnimNum 4 the draw is below 3, giving "0", "1" or
    // "2".
    if (GizAnimator)
        GizAnimator->Play(std::to_string(engine::Draws().IntBelow(0, RandomAnimNum - 1)));
}

void RandomBreakLoopAnim::Describe(engine::Fields<RandomBreakLoopAnim>& fields) {
    fields.Base<BasicGizmos>();
    fields.Add<&RandomBreakLoopAnim::m_TransformTriggerName, &RandomBreakLoopAnim::m_MaxBreak>();
}

void RandomBreakLoopAnim::ToggleMyAnimator(bool isOn) {
    BasicGizmos::ToggleMyAnimator(isOn);
    // Stops the old routine in both cases, so switching on twice doesn't leave two twitching side
    // by side.
    m_CoroBreakTran.Stop();
    if (isOn && GizAnimator) m_CoroBreakTran = Start(Twitch());
}

engine::Routine RandomBreakLoopAnim::Twitch() {
    GizAnimator->SetTrigger(m_TransformTriggerName);
    // With a maximum of 2, each pause lasts 0.1 to 2 seconds.
    while (m_MaxBreak != 0) {
        co_await engine::Seconds(double(engine::Draws().Float(0.1f, m_MaxBreak)));
        GizAnimator->SetTrigger(m_TransformTriggerName);
    }
}

void AutoAddGroup::Describe(engine::Fields<AutoAddGroup>& fields) {
    fields.Add<&AutoAddGroup::TargetParent, &AutoAddGroup::AddType>();
}

void AutoAddGroup::OnFirstFrame() {
    // The children are copied first, because SetParent changes the list they come from.
    std::vector<engine::SceneObject*> movers{&Object()};
    if (AddType == EAddType::ChildrenObject)
        movers.assign(Object().Children().begin(), Object().Children().end());
    // A mover that has the target below it is skipped, since the tree would become a loop.
    for (engine::SceneObject* mover : movers)
        if (!TargetParent || !TargetParent->IsBelow(*mover)) mover->SetParent(TargetParent.Get());
}
