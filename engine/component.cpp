/*
 * Decides when a component runs and hands the work to the current World: switching, destruction
 * and routines all go through it. UpdateRunning compares what should be with m_running and calls
 * the world only on a difference.
 */
#include "engine/component.h"

#include "engine/base/log.h"
#include "engine/world.h"

namespace engine {

void Component::SetEnabled(bool enabled) {
    // Raised while the component still counts as enabled and running.
    if (!enabled && m_running) World::Current().BeforeSleep.Raise(*m_object, this);
    m_enabled = enabled;
    UpdateRunning();
}

void Component::UpdateRunning() {
    const bool shouldRun = m_enabled && m_created && !m_isEnding && m_object->Active();
    if (shouldRun != m_running) World::Current().SetRunning(*this, shouldRun);
}

void Component::HaveFirstFrame() {
    // Flag and list are settled before the hook, so one that throws isn't called again.
    m_hadFirstFrame = true;
    World::Current().m_hookLists[int(Hook::FirstFrame)].Remove(*this);
    OnFirstFrame();
}

void Component::Destroy() {
    if (std::exchange(m_isDestroyed, true)) return;
    World::Current().m_destroyedComponents.push_back(this);
}

RoutineHandle Component::Start(Routine routine) {
    if (m_isEnding) return {}; // it would outlive its component
    if (!m_object->Active()) {
        LogWarning("{} can't start a routine: {} is inactive", Class().name, m_object->Name());
        return {};
    }
    // Set before the start, because the first part runs at once and may already call StopRoutines.
    m_hasRoutines = true;
    return World::Current().Scheduler().Start(this, std::move(routine));
}

void Component::StopRoutines() {
    if (std::exchange(m_hasRoutines, false)) World::Current().Scheduler().StopOwnedBy(this);
}

void Component::LogFailure() const {
    LogCurrentException(fmt::format("in {} of {}", Class().name, m_object->Name()));
}

} // namespace engine
