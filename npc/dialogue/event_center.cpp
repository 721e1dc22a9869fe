/*
 * Holds the parts of the event centre and of the single services that need no template: log
 * messages and the making of a named object.
 */
#include "npc/dialogue/event_center.h"

#include "engine/base/log.h"

namespace CorvalaSupport {

engine::SceneObject& detail::NewSingleObject(const engine::ClassInfo& type) {
    return engine::SceneObject::Create(fmt::format("Corvala.CorvalaSupport.{}", type.name));
}

// Counts the event names, not the listeners.
void EventCenter::LogAddedAction() const { engine::LogInfo("Add Action:   {}", EventDic.size()); }

void EventCenter::LogOtherKind(std::string_view name) {
    engine::LogError("The event \"{}\" carries another kind of value", name);
}

} // namespace CorvalaSupport
