/*
 * Spawns copies of template trees and keeps despawned ones asleep for reuse. A spawn passes
 * through Take, which restores a sleeping copy or builds a new one, and Wake, which begins its
 * life, joins it to its parent and tells its components; Despawn goes the other way and files the
 * copy under its template. The root of each copy carries a PooledCopy with its pool and state. The
 * pool itself keeps identities, not pointers, so a copy destroyed elsewhere is simply no longer
 * found.
 */
#include "engine/pool.h"

namespace engine {

Pool::Pool(std::string name, SceneObject* node)
    : m_name(std::move(name)), m_node(node ? node : &SceneObject::Create(m_name)),
      m_ownsNode(!node) {}

// What its copies spawned while they were destroyed goes on as an ordinary object.
Pool::~Pool() {
    // Each copy holds a plain pointer to its pool, which must not outlive the pool.
    for (const Identity& id : m_copies)
        if (auto* copy = static_cast<SceneObject*>(id.Find())) copy->m_pooledCopy = nullptr;
}

Pool& Pool::Create(std::string_view name, SceneObject* node) {
    // An existing pool is returned as it is, and node is then ignored.
    if (Pool* pool = Find(name)) return *pool;
    auto& pool = World::Current().m_pools[std::string(name)];
    pool = std::make_unique<Pool>(std::string(name), node);
    return *pool;
}

Pool* Pool::Find(std::string_view name) {
    const auto& pools = World::Current().m_pools;
    const auto found = pools.find(name);
    return found == pools.end() ? nullptr : found->second.get();
}

void Pool::Destroy(std::string_view name) {
    World& world = World::Current();
    const auto found = world.m_pools.find(name);
    if (found == world.m_pools.end()) return;
    // The name is free at once, but the pool itself stays alive in this list, so code still
    // running inside it keeps a valid object.
    world.m_destroyedPools.push_back(std::move(found->second));
    world.m_pools.erase(found);
}

SceneObject& Pool::Take(const SceneObject& source, const SceneObject* parent) {
    auto& sleeping = m_sleeping[&source];
    while (!sleeping.empty()) {
        auto* root = static_cast<SceneObject*>(sleeping.back().Find());
        // Taken off the list before anything below can run hooks, so a spawn from inside them
        // cannot get the same copy.
        sleeping.pop_back();
        if (!root) continue;
        root->SetActive(false); // somebody may have woken it up
        if (root->m_active || root->m_isDestroyed || root->m_isEnding) continue;
        if (parent && parent->IsBelow(*root)) continue; // nobody hangs below itself
        if (root->m_pooledCopy->copy.Restore()) {
            if (!root->m_parent) root->Detach(); // it hangs nowhere, like a new one
            return *root;
        }
        root->Destroy(); // its template has got other parts
    }

    TreeCopy copy(source);
    copy.Restore();
    SceneObject& root = copy.Root();
    // root was fetched before copy is moved from; from here on the copy's data belongs to its own
    // root.
    root.m_pooledCopy = std::make_unique<PooledCopy>(PooledCopy{std::move(copy), &source, this});
    m_copies.emplace_back(&root);
    return root;
}

// Tells the whole tree, inactive parts included; what lives there in a pool of its own is told by
// its own pool.
template <class Call> static void Tell(SceneObject& tree, Hook hook, Call call) {
    tree.CallHook(hook, call);
    // The size is read anew each round, because a hook may add or remove children.
    for (size_t i = 0; i < tree.Children().size(); i++)
        if (!TemplateOf(*tree.Children()[i])) Tell(*tree.Children()[i], hook, call);
}

SceneObject& Pool::Wake(SceneObject& root, SceneObject* parent) {
    // Flag and lives come before Join, so hooks that run while the tree wakes already see a
    // spawned object and can remember this life.
    root.m_pooledCopy->isSpawned = true;
    root.m_activeSelf = true;
    BeginLives(root);
    TreeCopy::Join(std::array{&root}, parent);
    const SpawnRef<SceneObject> life = &root; // the first that hears of it may end it
    Tell(root, Hook::Spawned, [&](Component& component) {
        // If a component despawns the tree, life expires, even when the same root is spawned again
        // at once, and the rest of this round stays silent.
        if (life) component.OnSpawned(*this);
    });
    return root;
}

static const SceneObject& SourceOf(const SceneObject& source) {
    const SceneObject* original = TemplateOf(source);
    return original ? *original : source;
}

SceneObject& Pool::Spawn(const SceneObject& source, SceneObject* parent) {
    if (!parent) parent = m_node.Get();
    return Wake(Take(SourceOf(source), parent), parent);
}

SceneObject& Pool::Spawn(const SceneObject& source, Vec3 position, float angle,
                         SceneObject* parent) {
    if (!parent) parent = m_node.Get();
    SceneObject& root = Take(SourceOf(source), parent);
    // The parent has to be right before the pose is set, since angle and position are given in
    // world terms and stored relative to it.
    if (root.m_parent != parent) {
        if (root.m_parent) root.Detach();
        root.Attach(parent);
    }
    root.SetAngle(angle);
    root.SetPosition(position);
    return Wake(root, parent);
}

void Pool::ChangeLives(const SceneObject& tree, void (Identified::*change)() const) {
    (tree.*change)();
    for (const Component* component : tree.m_components) (component->*change)();
    // A pooled child has its own pool to begin and end its lives.
    for (const SceneObject* child : tree.m_children)
        if (!child->m_pooledCopy) ChangeLives(*child, change);
}

void Pool::BeginLives(const SceneObject& tree) { ChangeLives(tree, &Identified::BeginLife); }

void Pool::Despawn(SceneObject& object) {
    if (!IsSpawned(object)) return;
    if (object.Active()) World::Current().BeforeSleep.Raise(object, nullptr);
    // Cleared before the components are told, so an OnDespawned that calls Despawn again returns
    // at the first check.
    if (!std::exchange(object.m_pooledCopy->isSpawned, false)) return; // done by a listener
    Tell(object, Hook::Despawned, [](Component& component) { component.OnDespawned(); });
    // Lives end after the telling, so references to this life still hold inside OnDespawned.
    ChangeLives(object, &Identified::EndLife);
    object.SetActive(false);
    if (!m_leavesParents && object.Parent() != Node()) object.SetParent(Node(), Keep::LocalPose);
    // Filed last: a spawn made by one of the hooks above cannot pick a copy that is still being
    // put to sleep.
    m_sleeping[object.m_pooledCopy->source.Id()].emplace_back(&object);
}

std::vector<SceneObject*> Pool::Spawned() const {
    std::vector<SceneObject*> spawned;
    for (const Identity& id : m_copies)
        if (auto* copy = static_cast<SceneObject*>(id.Find()); copy && IsSpawned(*copy))
            spawned.push_back(copy);
    return spawned;
}

void Pool::DespawnAll() {
    // Goes through a finished list, as hooks may spawn and make m_copies grow; what a hook has
    // already despawned is passed over by Despawn.
    for (SceneObject* object : Spawned()) Despawn(*object);
}

void Pool::Clear() {
    for (auto& [source, sleeping] : m_sleeping) // the lists stay: a spawn may be looking into one
        for (const Identity& id : std::exchange(sleeping, {}))
            if (auto* copy = static_cast<SceneObject*>(id.Find())) copy->Destroy();
}

void Pool::DestroyCopies() {
    for (const Identity& id : m_copies)
        if (auto* copy = static_cast<SceneObject*>(id.Find())) copy->Destroy();
    // A node handed in by the caller stays.
    if (m_ownsNode && m_node) m_node->Destroy();
}

bool Pool::IsSpawned(const SceneObject& object) const {
    return engine::IsSpawned(object) && object.m_pooledCopy->pool == this;
}

bool IsSpawned(const SceneObject& object) {
    // Only the root of a copy carries the data, so this is false for the children of a spawned
    // object.
    return object.m_pooledCopy && object.m_pooledCopy->isSpawned;
}

void Despawn(SceneObject& object) {
    if (IsSpawned(object)) object.m_pooledCopy->pool->Despawn(object);
}

const SceneObject* TemplateOf(const SceneObject& object) {
    return object.m_pooledCopy ? object.m_pooledCopy->source.Get() : nullptr;
}

} // namespace engine
