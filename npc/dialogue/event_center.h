#pragma once

#include "engine/signal.h"
#include "npc/dialogue/single_class_base.h"

#include <map>
#include <string>
#include <string_view>

namespace CorvalaSupport {

struct IEventInfo {
    virtual ~IEventInfo() = default;
};

template <class... Value> struct EventInfo : IEventInfo {
    engine::Signal<const Value&...> actions;
};

// Where graphs, text player and people hear of each other, by name. A name carries nothing or one
// value, as its first listener has it; whoever takes it for another kind gets an error in the log.
//     center.AddEventListener<EventValues>("Roll", this, [this](const EventValues&) { Roll(); });
//     center.EventTriggered("Corvala.Stop");
class EventCenter : public SingleClassBase<EventCenter> {
public:
    template <class... Value, class Action>
    engine::Connection AddEventListener(std::string_view name, engine::ListenerOwner owner,
                                        Action action) {
        auto& entry = EventDic[std::string(name)];
        if (!entry)
            entry = std::make_unique<EventInfo<Value...>>();
        else if (sizeof...(Value) > 0)
            LogAddedAction();
        auto* info = Find<Value...>(name);
        return info ? info->actions.Connect(owner, std::move(action)) : engine::Connection();
    }
    static void RemoveEventListener(engine::Connection& listener) { listener.Disconnect(); }

    template <class... Value> void EventTriggered(std::string_view name, const Value&... value) {
        if (auto* info = Find<Value...>(name)) info->actions.Raise(value...);
    }

    void Clear() { EventDic.clear(); }

private:
    template <class... Value> EventInfo<Value...>* Find(std::string_view name) const {
        const auto entry = EventDic.find(name);
        if (entry == EventDic.end()) return nullptr;
        auto* info = dynamic_cast<EventInfo<Value...>*>(entry->second.get());
        if (!info) LogOtherKind(name);
        return info;
    }
    void LogAddedAction() const;
    static void LogOtherKind(std::string_view name);

    std::map<std::string, std::unique_ptr<IEventInfo>, std::less<>> EventDic;
};

} // namespace CorvalaSupport
