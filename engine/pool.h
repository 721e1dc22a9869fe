#pragma once

#include "engine/templates.h"
#include "engine/world.h"

namespace engine {

// Whose copy an object is, and in which life.
struct PooledCopy {
    TreeCopy copy;
    Ref<const SceneObject> source;
    Pool* pool = nullptr;
    bool isSpawned = false;
};

// Spawns copies of templates and takes them back to use them again. Look pools up by name at each
// use: one of the same name may be a new one in the next run.
class Pool {
public:
    Pool(std::string name, SceneObject* node);
    ~Pool();

    // The one that exists, or a new one. Its node is the parent of what it spawns without one.
    static Pool& Create(std::string_view name, SceneObject* node = nullptr);
    static Pool* Find(std::string_view name);
    static void Destroy(std::string_view name); // with all its copies, wherever they are

    const std::string& Name() const { return m_name; }
    SceneObject* Node() const { return m_node.Get(); }

    // Despawned objects stay under the parent that they were given.
    void SetLeavesParents(bool leaves) { m_leavesParents = leaves; }

    // All fields are restored from the template; every component has been told when this returns.
    // Spawning from a live copy means spawning from its template.
    SceneObject& Spawn(const SceneObject& source, Vec3 position, float angle = 0,
                       SceneObject* parent = nullptr);
    // With the template's own pose, seen from the parent.
    SceneObject& Spawn(const SceneObject& source, SceneObject* parent = nullptr);

    // By a component of the template's root; gives that of the copy.
    template <class T>
        requires std::derived_from<T, Component>
    T& Spawn(const T& source, Vec3 position, float angle = 0, SceneObject* parent = nullptr) {
        return *Spawn(source.Object(), position, angle, parent).template Find<T>();
    }

    // Does nothing for what is not spawned here.
    void Despawn(SceneObject& object);
    void DespawnAll();
    void Clear(); // destroys what waits for its next life

    bool IsSpawned(const SceneObject& object) const;
    std::vector<SceneObject*> Spawned() const;

private:
    friend class SceneObject;
    friend class World;

    using Sleeping = std::unordered_map<Identity, std::vector<Identity>, IdentityHash>;

    SceneObject& Take(const SceneObject& source, const SceneObject* parent);
    SceneObject& Wake(SceneObject& root, SceneObject* parent);
    static void ChangeLives(const SceneObject& tree, void (Identified::*change)() const);
    static void BeginLives(const SceneObject& tree);
    void DestroyCopies();

    std::string m_name;
    Ref<SceneObject> m_node;
    bool m_ownsNode;
    bool m_leavesParents = false;
    Sleeping m_sleeping; // by template
    std::vector<Identity> m_copies;
};

// Whichever pool it lives in.
void Despawn(SceneObject& object);
bool IsSpawned(const SceneObject& object);
const SceneObject* TemplateOf(const SceneObject& object); // absent for what never was pooled

} // namespace engine
