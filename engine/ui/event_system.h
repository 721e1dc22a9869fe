#pragma once

#include "engine/ui/pointer.h"
#include "engine/world.h"

#include <map>

namespace engine {

// Decides which pointers there are and what they do, once a frame.
class InputModule {
public:
    virtual ~InputModule() = default;
    virtual void Process() = 0;
};

// Tells interface objects what fingers do to them, and knows which one is selected.
class EventSystem : public System {
public:
    explicit EventSystem(World& world);

    // In place of the touches, as long as it exists; none gives them back.
    void SetModule(InputModule* module) { m_module = module; }
    void ProcessTouches();

    // Behaves like a finger's click.
    void Click(SceneObject& object);

    // The control that was touched last. A touch on anything else clears it.
    SceneObject* Selected() const { return m_selected.Get(); }
    void Select(SceneObject* object);
    void Submit(); // to the selected one

    // Ends every press as if its control had been taken away; the fingers mean nothing until they
    // are lifted.
    void CancelPresses();

    // ---- For input modules
    Pointer& PointerOf(int id); // a new one when there is none
    Pointer* FindPointer(int id) const;
    void Press(Pointer& pointer);
    void Move(Pointer& pointer, Vec2 position);
    void Release(Pointer& pointer); // its end
    void Cancel(Pointer& pointer);  // likewise, without a click
    void NoteVainKey(int id);       // one that was let go, and had found no control

    // Calls all listeners of one kind on the nearest object, from this one upwards, that has any.
    // Gives that object.
    template <class Handler, class Call> static SceneObject* Send(SceneObject* from, Call call) {
        const auto listeners = ListenersFrom<Handler>(from);
        TellAll<Handler>(listeners, call);
        return listeners.empty() || !listeners[0] ? nullptr : &listeners[0]->Object();
    }

private:
    using Listeners = std::vector<Ref<Component>>;
    using Test = std::function<bool(const Ref<Component>&)>;

    template <class Handler> static Listeners ListenersOn(const SceneObject& object) {
        Listeners found;
        for (Component* component : object.Components())
            if (component->ActiveAndEnabled() && component->As<Handler>())
                found.push_back(component);
        return found;
    }
    template <class Handler> static Listeners ListenersFrom(const SceneObject* object) {
        for (; object; object = object->Parent())
            if (auto found = ListenersOn<Handler>(*object); !found.empty()) return found;
        return {};
    }
    // On the list as it is now: what they do may change it.
    template <class Handler, class Call> static void TellAll(Listeners listeners, Call call) {
        for (const Ref<Component>& listener : listeners)
            if (listener) listener->Guarded([&](Component& c) { call(*c.As<Handler>()); });
    }

    static Test IsClickedBy(const Pointer& pointer); // when it is lifted where it is

    void ProcessWheel();
    static SceneObject* ControlAt(Vec2 place);
    bool IsTooSoon(const Pointer& pointer);
    bool IsDraggedByAnother(const Pointer& pointer, const Component& listener) const;
    void BeginDrag(Pointer& pointer);
    void EndPress(Pointer& pointer, const Test& isGoing, bool isCancelled);
    void Hover(Pointer& pointer, SceneObject* hit);
    void Leave(Pointer& pointer, const Test& isLeft);
    void SelectFrom(SceneObject* hit);

    Ref<InputModule> m_module;
    Ref<SceneObject> m_selected;
    std::vector<std::unique_ptr<Pointer>> m_pointers;
    struct {
        Ref<SceneObject> hit;
        double time = -1;
        int count = 0;
    } m_lastPress;
    struct Tap {
        Ref<SceneObject> control; // absent if there was none, or once it has been hidden
        Vec2 place;
        double time = -1;
    };
    std::map<int, Tap> m_lastTaps; // one for each key, and one for whatever has a place of its own
};

} // namespace engine
