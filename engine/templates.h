#pragma once

#include "engine/scene_object.h"

namespace engine {

// Copies a tree of objects. References within the tree point into the copy, all others stay
// shared. The copy keeps the pose of its template, and wakes up before this returns.
SceneObject& Instantiate(const SceneObject& source, SceneObject* parent = nullptr);

// The same by a component of the template's root; gives that of the copy.
template <class T> T& Instantiate(const T& source, SceneObject* parent = nullptr) {
    return *Instantiate(source.Object(), parent).template Find<T>();
}

// A copy that sleeps, to be changed and copied in its turn.
SceneObject& CopyTemplate(const SceneObject& source);

// Makes the children of a scene's template objects of the current scene. All of them exist before
// the first create hook runs.
void InstantiateScene(const SceneObject& source);

// The same reference, but to a copy of its thing.
UntypedRef Redirected(const UntypedRef& ref, Identified& copy);

// The objects and components of a template, parents first, each object before its components.
struct TreePlan {
    struct Part {
        SceneObject* object;
        Component* component = nullptr; // of that object; absent for the object itself
        uint32_t parent = 0;            // part number of what it hangs on; 0 for the root as well

        Identified* Thing() const {
            return component ? static_cast<Identified*>(component) : object;
        }
    };
    uint32_t structure = 0; // of the template when the plan was made
    uint64_t number = 0;
    std::vector<Part> parts;
};

// The parts of one copy in the order of its template's plan.
class TreeCopy {
public:
    TreeCopy() = default;
    // Makes blank objects and components: Restore gives them their values.
    explicit TreeCopy(const SceneObject& source);

    SceneObject& Root() const { return *static_cast<SceneObject*>(m_parts[0].Find()); }

    // Gives every described field, pose, flag, layer and tag the template's present value; leaves
    // alone what the template doesn't have. Only while the copy is inactive. False when template
    // and copy no longer match.
    bool Restore();

    // Puts sleeping trees into the scene or below a parent, then wakes them up together.
    static void Join(std::span<SceneObject* const> trees, SceneObject* parent);

private:
    void RestoreObject(SceneObject& to, const SceneObject& from) const;
    void RestoreComponent(Component& to, const Component& from) const;

    static const TreePlan& PlanOf(const SceneObject& source);

    Ref<const SceneObject> m_source;
    std::shared_ptr<const TreePlan> m_plan;
    std::vector<Identity> m_parts;
};

} // namespace engine
