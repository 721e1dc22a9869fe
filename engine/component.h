#pragma once

#include "engine/base/vec.h"
#include "engine/class_info.h"
#include "engine/clock.h"
#include "engine/ref.h"

#include <concepts>
#include <stdexcept>
#include <string>

namespace engine {

class Collider;
class Pool;
class Routine;
class RoutineHandle;
class SceneObject;
struct Collision;

// A piece of behaviour on a scene object. Override the hooks that are needed: only overridden ones
// are ever called. They are public, and set-up belongs into OnCreate, never into a constructor.
class Component : public Identified {
public:
    engine::SceneObject& Object() const { return *m_object; }
    const ClassInfo& Class() const { return *m_class; }

    bool Enabled() const { return m_enabled; }
    bool ActiveAndEnabled() const { return m_running; }
    void SetEnabled(bool enabled);

    // At the end of the frame; until then it goes on working.
    void Destroy();

    // Its class, a base class or an interface; absent when it is none.
    template <class T> T* As();

    // What OnCreate puts into described fields is lost when a pooled copy gets back the values of
    // its template. Whoever does so names here what puts it there again in every life.
    void RepeatInEachLife(void (*repeat)(Component&)) { m_repeat = repeat; }

    // Runs a call to this component. What it throws is logged, and the game goes on.
    template <class Call> void Guarded(Call call) {
        try {
            call(*this);
        } catch (...) {
            LogFailure();
        }
    }

    // The first part runs at once. The routine ends when its object is deactivated, despawned or
    // destroyed; disabling the component alone does not end it.
    RoutineHandle Start(Routine routine);
    void StopRoutines();

    // Once, when the object is first active: the whole tree around it exists.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // Once in all pooled lives together, before the first step, frame or late frame.
    virtual void OnFirstFrame() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnPhysicsStep() {}

    // Disabled components hear these, too. The other collider leads to its object.
    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerStay(Collider&) {}
    virtual void OnTriggerExit(Collider&) {}
    virtual void OnCollisionEnter(const Collision&) {}
    virtual void OnCollisionStay(const Collision&) {}
    virtual void OnCollisionExit(const Collision&) {}

    // Every component of a pooled tree, inactive ones included, parents first.
    virtual void OnSpawned(Pool&) {}
    virtual void OnDespawned() {}
    virtual void OnDestroy() {}

    // Clips write described fields while the component is awake, and tell it afterwards.
    virtual void OnFieldsWritten() {}

protected:
    static double Now() { return engine::Now(); }
    static float FrameTime() { return engine::FrameTime(); }

private:
    friend class HookList;
    friend class SceneObject;
    friend class TreeCopy;
    friend class World;

    void UpdateRunning();
    void HaveFirstFrame();
    void LogFailure() const;

    engine::SceneObject* m_object = nullptr;
    const ClassInfo* m_class = nullptr;
    uint64_t m_key = 0; // place among the components of the world, see HookList
    uint32_t m_places[4] = {};
    bool m_enabled = true;
    bool m_created = false;
    bool m_running = false; // between OnEnable and OnDisable
    bool m_hadFirstFrame = false;
    bool m_isDestroyed = false;
    bool m_isEnding = false; // no hook can wake it up again
    bool m_hasRoutines = false;
    void (*m_repeat)(Component&) = nullptr;
};

enum class Hook {
    FirstFrame, // these four have a HookList each
    Frame,
    LateFrame,
    PhysicsStep,
    Create,
    Enable,
    Disable,
    TriggerEnter,
    TriggerStay,
    TriggerExit,
    CollisionEnter,
    CollisionStay,
    CollisionExit,
    Spawned,
    Despawned,
    Destroy
};

constexpr uint32_t Bit(Hook hook) { return 1u << int(hook); }
inline bool Overrides(const ClassInfo& info, Hook hook) { return info.hooks & Bit(hook); }

template <class T> T* Component::As() {
    const ptrdiff_t offset = m_class->OffsetOf<T>(this);
    return offset == ClassInfo::k_notPart
               ? nullptr
               : reinterpret_cast<T*>(reinterpret_cast<char*>(this) + offset);
}

namespace detail {

// A hook that T and its bases leave alone still belongs to Component.
template <class Member> inline constexpr bool k_isOverridden = true;
template <class... Args> inline constexpr bool k_isOverridden<void (Component::*)(Args...)> = false;

template <class T> void FillComponentPart(ClassInfo& info) {
    // The engine takes one pointer for the other when it copies fields.
    if (static_cast<Component*>(reinterpret_cast<T*>(0x1000)) != reinterpret_cast<void*>(0x1000))
        throw std::logic_error(std::string(info.name) + " needs Component as its first base");
    info.asComponent = [](void* object) {
        return static_cast<Component*>(static_cast<T*>(object));
    };
    if constexpr (requires { T::k_order; }) info.order = T::k_order;

    const std::pair<Hook, bool> hooks[] = {
        {Hook::FirstFrame, k_isOverridden<decltype(&T::OnFirstFrame)>},
        {Hook::Frame, k_isOverridden<decltype(&T::OnFrame)>},
        {Hook::LateFrame, k_isOverridden<decltype(&T::OnLateFrame)>},
        {Hook::PhysicsStep, k_isOverridden<decltype(&T::OnPhysicsStep)>},
        {Hook::Create, k_isOverridden<decltype(&T::OnCreate)>},
        {Hook::Enable, k_isOverridden<decltype(&T::OnEnable)>},
        {Hook::Disable, k_isOverridden<decltype(&T::OnDisable)>},
        {Hook::TriggerEnter, k_isOverridden<decltype(&T::OnTriggerEnter)>},
        {Hook::TriggerStay, k_isOverridden<decltype(&T::OnTriggerStay)>},
        {Hook::TriggerExit, k_isOverridden<decltype(&T::OnTriggerExit)>},
        {Hook::CollisionEnter, k_isOverridden<decltype(&T::OnCollisionEnter)>},
        {Hook::CollisionStay, k_isOverridden<decltype(&T::OnCollisionStay)>},
        {Hook::CollisionExit, k_isOverridden<decltype(&T::OnCollisionExit)>},
        {Hook::Spawned, k_isOverridden<decltype(&T::OnSpawned)>},
        {Hook::Despawned, k_isOverridden<decltype(&T::OnDespawned)>},
        {Hook::Destroy, k_isOverridden<decltype(&T::OnDestroy)>},
    };
    for (auto [hook, isOverridden] : hooks)
        if (isOverridden) info.hooks |= Bit(hook);
}

} // namespace detail
} // namespace engine
