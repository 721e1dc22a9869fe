#pragma once

#include "engine/behaviour/tasks.h"
#include "engine/component.h"
#include "engine/fields.h"

#include <map>

namespace engine {

class TreeFile;

// Ticks a tree of tasks once in each frame, after the frame hooks, whatever the time scale.
//
// SetEnabled(false) ends the tasks that run, innermost first. Switched on again it begins at the
// root; tasks and variables keep their values. Each pooled life has new ones.
class BehaviourTree : public Component {
public:
    static void Describe(Fields<BehaviourTree>& fields);

    // The value of a variable, to read or change: Variable<int>("Rounds"). Absent when the tree has
    // none of that name and type. Good for this life.
    template <class T> T* Variable(std::string_view name) {
        auto* variable = dynamic_cast<Shared<T>*>(FindVariable(name));
        return variable ? &variable->Value : nullptr;
    }
    std::span<BehaviourTask* const> Tasks(); // of this life, parents first

    void SetTree(const TreeFile* tree); // for the next life, or before the first tick

    void OnEnable() override;
    void OnDisable() override;
    void OnDespawned() override;

private:
    friend class BehaviourTrees;

    TreeRun* PresentRun();
    SharedVariable* FindVariable(std::string_view name);
    void Stop();

    Ref<const TreeFile> m_tree;
    std::map<std::string, Owned<SharedVariable>> m_values; // other start values than the file's

    std::shared_ptr<TreeRun> m_run;
    uint32_t m_life = 0; // that the run belongs to
};

// Tells content about trees, the stock of tasks and the types of variables.
void RegisterBehaviour();

} // namespace engine
