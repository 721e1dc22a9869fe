#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

#include <span>
#include <string>
#include <string_view>

namespace engine {

struct PooledCopy;
struct TreePlan;

// What a scene object keeps when it gets another parent.
enum class Keep {
    WorldPose,
    LocalPose,
    Nothing // local position zero, no rotation, scale 1
};

// Is told when the pose in the world or the layer of an object changes after somebody looked at it.
class PoseListener {
protected:
    ~PoseListener() = default;

private:
    friend class SceneObject;
    virtual void OnPoseChanged() = 0;

    PoseListener* m_next = nullptr; // on the same object
};

// A component that decides the local position of its object, as the rectangles of the interface
// do, which hang on the edges of their parents. It also hears of what changes on the object.
class Placement {
public:
    virtual ~Placement() = default;

    virtual Vec2 LocalPlace() const = 0; // asked whenever the pose is out of date
    virtual void SetLocalPlace(Vec2 place) = 0;

    virtual void OnMoved() {}          // also turned or scaled
    virtual void OnContentChanged() {} // components or children came, went, woke up or fell asleep
};

// A thing in the scene: a name, a place, children, and components that make it do something.
class SceneObject final : public Identified {
public:
    // An active object of the current scene, or below a parent.
    static SceneObject& Create(std::string_view name, SceneObject* parent = nullptr);
    // An object to copy from: it and what is put below it never wake up.
    static SceneObject& CreateTemplate(std::string_view name);
    static SceneObject& Templates(); // the node above all templates, which is never active
    ~SceneObject() override;

    const std::string& Name() const { return m_name; }
    void SetName(std::string_view name) { m_name = name; }
    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string_view tag) { m_tag = tag; }
    int Layer() const { return m_layer; }
    void SetLayer(int layer);

    bool ActiveSelf() const { return m_activeSelf; }
    bool Active() const { return m_active; } // itself and all its parents
    void SetActive(bool active);

    // At the end of the frame, with all below it; until then everything goes on working.
    void Destroy();
    // Loading another scene leaves the whole tree of this object alone.
    void KeepOverScenes();

    SceneObject* Parent() const { return m_parent; }
    void SetParent(SceneObject* parent, Keep keep = Keep::WorldPose);
    std::span<SceneObject* const> Children() const { return m_children; }
    void MoveToChildIndex(size_t index);             // among its siblings
    SceneObject* Child(std::string_view path) const; // "Arm/Muzzle"
    bool IsBelow(const SceneObject& other) const;    // or the same

    // Poses. Angles are degrees; axes and angles contain rotation only, whatever the scales.
    Vec3 LocalPosition() const {
        if (m_placement) InWorld();
        return m_localPosition;
    }
    float LocalAngle() const { return m_localAngle; }
    Vec3 LocalScale() const { return m_localScale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalAngle(float degrees);
    void SetLocalScale(Vec3 scale);

    Vec3 Position() const { return InWorld().position; }
    float Angle() const;                           // in [0, 360)
    Vec3 Scale() const { return InWorld().scale; } // product of all scales up to the root
    Vec2 Right() const { return Rotated({1, 0}, InWorld().angle); }
    Vec2 Up() const { return Rotated({0, 1}, InWorld().angle); }
    void SetPosition(Vec3 position);
    void SetPlace(Vec2 place) { SetPosition({place, Position().z}); } // stays at its depth
    void SetAngle(float degrees);
    void SetRight(Vec2 direction) { SetAngle(AngleOf(direction)); }
    Vec2 ToWorld(Vec2 local) const;
    Vec2 ToLocal(Vec2 world) const;
    Vec2 VectorToWorld(Vec2 local) const; // turned and scaled, but not moved
    Vec2 VectorToLocal(Vec2 world) const;
    void Listen(PoseListener& listener);
    void Unlisten(PoseListener& listener);

    engine::Placement* Placement() const { return m_placement; }
    void PoseChanged(); // a placement would give other places now, to it or to its children

    // Grows when the pose in the world or the layer has changed since somebody looked at the pose.
    uint32_t Version() const { return m_version; }
    // Grows when objects or components below it come or go.
    uint32_t Structure() const { return m_structure; }

    // The new component works on the next line.
    template <class T> T& Add() { return static_cast<T&>(Add(ClassOf<T>())); }
    Component& Add(const ClassInfo& type);
    // At once, which only sleeping things allow that nobody knows yet.
    void Remove(Component& component);
    void Remove(SceneObject& child);

    // By class, base class or interface; inactive objects count.
    template <class T> T* Find() const;           // on this object
    template <class T> T* FindRunning() const;    // on this object, active and enabled
    template <class T> T* FindBelow() const;      // on it or, depth first, below it
    template <class T> T* FindAbove() const;      // on the nearest parent that has one
    template <class T> T* FindOnChildren() const; // on the first direct child that has one
    template <class T> std::vector<T*> FindAll() const;
    template <class T> std::vector<T*> FindAllBelow() const;
    template <class T> T& FindOrAdd() {
        T* found = Find<T>();
        return found ? *found : Add<T>();
    }
    std::span<Component* const> Components() const { return m_components; }

    // Calls one hook on the components that override it, disabled ones included.
    template <class Call> void CallHook(Hook hook, Call call);

private:
    friend class Component;
    friend class Pool;
    friend class TreeCopy;
    friend class World;
    friend bool IsSpawned(const SceneObject& object);
    friend const SceneObject* TemplateOf(const SceneObject& object);
    friend void Despawn(SceneObject& object);

    struct WorldPose {
        Vec3 position;
        float angle = 0;
        Vec3 scale{1, 1, 1};
        Vec2 xAxis{1, 0}; // where the local axes lead, with all scales and mirrorings
        Vec2 yAxis{0, 1};
    };

    explicit SceneObject(std::string_view name);

    const WorldPose& InWorld() const { return m_poseIsOld ? UpdatePose() : m_world; }
    const WorldPose& UpdatePose() const;
    void TakeWorldPose(const WorldPose& pose);
    void OutdatePose();
    void TellListeners();
    void StructureChanged();
    void Forget(Component& component);
    void Attach(SceneObject* parent);
    void Detach();
    bool MayBeActive() const {
        return m_activeSelf && !m_isEnding && (!m_parent || m_parent->m_active);
    }
    template <class T> void Collect(std::vector<T*>& found) const;

    std::string m_name;
    std::string m_tag;
    uint8_t m_layer = 0;
    bool m_activeSelf = true;
    bool m_active = false;
    bool m_isDestroyed = false;
    bool m_isEnding = false; // no hook can wake it up again
    bool m_outlivesScenes = false;
    mutable bool m_poseIsOld = true;
    uint32_t m_version = 0;
    uint32_t m_structure = 0;
    uint32_t m_hooks = 0; // no other ones are overridden by its components
    PoseListener* m_listeners = nullptr;

    mutable Vec3 m_localPosition;
    float m_localAngle = 0;
    Vec3 m_localScale{1, 1, 1};
    mutable WorldPose m_world;

    SceneObject* m_parent = nullptr;
    engine::Placement* m_placement = nullptr;
    std::vector<SceneObject*> m_children;
    std::vector<Component*> m_components;

    std::shared_ptr<const TreePlan> m_plan;   // how to copy it, once it served as a template
    std::unique_ptr<PooledCopy> m_pooledCopy; // when it is the root of one
};

template <class T> T* SceneObject::Find() const {
    for (Component* component : m_components)
        if (T* found = component->As<T>()) return found;
    return nullptr;
}

template <class T> T* SceneObject::FindRunning() const {
    for (Component* component : m_components)
        if (T* found = component->As<T>(); found && component->ActiveAndEnabled()) return found;
    return nullptr;
}

template <class T> T* SceneObject::FindBelow() const {
    if (T* found = Find<T>()) return found;
    for (SceneObject* child : m_children)
        if (T* found = child->FindBelow<T>()) return found;
    return nullptr;
}

template <class T> T* SceneObject::FindAbove() const {
    for (SceneObject* parent = m_parent; parent; parent = parent->m_parent)
        if (T* found = parent->Find<T>()) return found;
    return nullptr;
}

template <class T> T* SceneObject::FindOnChildren() const {
    for (SceneObject* child : m_children)
        if (T* found = child->Find<T>()) return found;
    return nullptr;
}

template <class T> std::vector<T*> SceneObject::FindAll() const {
    std::vector<T*> found;
    for (Component* component : m_components)
        if (T* part = component->As<T>()) found.push_back(part);
    return found;
}

template <class T> void SceneObject::Collect(std::vector<T*>& found) const {
    for (Component* component : m_components)
        if (T* part = component->As<T>()) found.push_back(part);
    for (SceneObject* child : m_children) child->Collect(found);
}

template <class T> std::vector<T*> SceneObject::FindAllBelow() const {
    std::vector<T*> found;
    Collect(found);
    return found;
}

template <class Call> void SceneObject::CallHook(Hook hook, Call call) {
    if (!(m_hooks & Bit(hook))) return;
    for (size_t i = 0; i < m_components.size(); i++) // a hook may add components
        if (Overrides(m_components[i]->Class(), hook)) m_components[i]->Guarded(call);
}

} // namespace engine
