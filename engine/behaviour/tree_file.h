#pragma once

#include "engine/behaviour/tasks.h"
#include "engine/content/asset.h"
#include "engine/content/json.h"
#include "engine/fields.h"

namespace engine {

// A behaviour tree as content has it, "Shooter.tree.json":
//     {"variables": {"Friends": "SharedObjectList", "Rounds": {"is": "SharedInt", "value": 3}},
//      "root": {"is": "Selector", "children": [
//          {"use": "Trees/Stunned"},
//          {"is": "Sequence", "watch": "Own", "children": [
//              "SeesPlayer", {"is": "Walk", "name": "Go"}]}]}}
// A task or variable without fields is just its class. "use" stands for the root of another tree
// and brings its variables along.
class TreeFile : public Asset {
public:
    struct Task {
        std::string name;
        Owned<BehaviourTask> authored;
        size_t parent = 0; // the root is the first, and its own parent
    };
    struct Variable {
        std::string name;
        Owned<SharedVariable> authored;
    };

    explicit TreeFile(const Json& json); // FieldError tells what is wrong, and where

    std::span<const Task> Tasks() const { return m_tasks; } // parents first
    std::span<const Variable> Variables() const { return m_variables; }

private:
    friend class TreeReader;

    std::vector<Task> m_tasks;
    std::vector<Variable> m_variables;
    std::shared_ptr<const Json> m_json; // for the trees that use this one
};

} // namespace engine
