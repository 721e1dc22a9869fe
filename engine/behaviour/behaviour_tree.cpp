/*
 * Ticks the behaviour trees of enabled components once a frame. Enabling puts a component on the
 * list of one system, whose tick asks it for its present run. That run holds the tasks and
 * variables of one pooled life and is made on first need, be it for a tick or for a look at a
 * variable. Disabling or despawning stops its tasks but keeps the run.
 */
#include "engine/behaviour/behaviour_tree.h"

#include "engine/base/log.h"
#include "engine/behaviour/tree_run.h"
#include "engine/content/catalogue.h"
#include "engine/world.h"

namespace engine {

// Gives the trees that are switched on their turn in the frame.
class BehaviourTrees : public System {
public:
    explicit BehaviourTrees(World& world) {
        world.At(Phase::Behaviour, [this] { Tick(); });
    }

    void Add(BehaviourTree& tree) { m_trees.push_back(&tree); }
    // The slot is emptied and not erased, because a task may switch trees off while Tick counts
    // through the list. The tree must be in the list.
    void Remove(BehaviourTree& tree) { *std::ranges::find(m_trees, &tree) = nullptr; }

private:
    void Tick() {
        std::erase(m_trees, nullptr);
        const size_t count = m_trees.size(); // who comes meanwhile begins in the next frame
        for (size_t i = 0; i < count; i++)
            if (BehaviourTree* tree = m_trees[i]; tree && tree->PresentRun())
                std::shared_ptr(tree->m_run)->Tick(); // a task may begin the object's next life
    }

    std::vector<BehaviourTree*> m_trees;
};

void BehaviourTree::Describe(Fields<BehaviourTree>& fields) {
    fields.Add<&BehaviourTree::m_tree, &BehaviourTree::m_values>();
}

void BehaviourTree::SetTree(const TreeFile* tree) { m_tree = tree; }

TreeRun* BehaviourTree::PresentRun() {
    const uint32_t life = Identity(this).LastLife();
    // A run of an earlier life is dropped here, at the first call in the new one. While a run
    // stands, a tree given to SetTree has no effect on it.
    if (std::exchange(m_life, life) != life) m_run = nullptr;
    if (m_run || !m_tree) return m_run.get();

    m_run = std::make_shared<TreeRun>(*this, *m_tree);
    for (const auto& [name, value] : m_values) {
        SharedVariable* variable = m_run->FindVariable(name);
        if (variable && value && typeid(*variable) == *value.Class()->type)
            variable->StartFrom(*value);
        else
            LogError("{} gives a value to {}, but {} has no such variable of that type",
                     Object().Name(), name, m_tree->Key());
    }
    return m_run.get();
}

SharedVariable* BehaviourTree::FindVariable(std::string_view name) {
    return PresentRun() ? m_run->FindVariable(name) : nullptr;
}

std::span<BehaviourTask* const> BehaviourTree::Tasks() {
    return PresentRun() ? m_run->Tasks() : std::span<BehaviourTask* const>();
}

void BehaviourTree::Stop() {
    // The local copy keeps the run alive even if the end of a task begins a new life and m_run is
    // replaced.
    if (const auto run = m_run) run->Stop();
}

void BehaviourTree::OnEnable() { World::Current().Get<BehaviourTrees>().Add(*this); }

void BehaviourTree::OnDisable() {
    World::Current().Get<BehaviourTrees>().Remove(*this);
    Stop();
}

// The tasks end while what they refer to still lives.
void BehaviourTree::OnDespawned() { Stop(); }

void RegisterBehaviour() {
    RegisterClasses<BehaviourTree, Sequence, Selector, RandomSelector, PrioritySelector, Parallel,
                    Invert, Succeed, Repeat, Wait>();
    RegisterClasses<SharedBool, SharedInt, SharedFloat, SharedObject, SharedObjectList>();
    Catalogue::Get().AddKind("tree", [](const Catalogue::File&, const Json& json) {
        return std::make_unique<TreeFile>(json);
    });
}

} // namespace engine
