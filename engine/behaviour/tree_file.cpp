/*
 * Turns the JSON of a behaviour tree into a flat list of tasks, each with the index of its parent,
 * and a list of variables. A reader does this within the constructor, in two passes over the same
 * JSON, and throws at the first fault. A tree named by "use" is walked in place, so its tasks and
 * variables join the same lists. References by name are looked up in those lists or in the
 * catalogue.
 */
#include "engine/behaviour/tree_file.h"

#include "engine/content/catalogue.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {

// Walks over a tree twice: first to make all tasks and variables, then to read their fields, so
// that names find everything.
class TreeReader {
public:
    TreeReader(TreeFile& file, const Json& json) : m_file(file) {
        ReadTree(json, 0);
        m_readsFields = true;
        // Both passes must meet the tasks in the same order, as the second finds each one by its
        // number alone.
        m_nextTask = 0;
        ReadTree(json, 0);
    }

private:
    using Step = FieldReader::Step;

    void ReadTree(const Json& json, size_t parent) {
        if (!json.is_object() || !json.contains("root")) m_reader.Fail("a tree needs a \"root\"");
        for (const auto& [member, value] : json.items()) {
            Step step(m_reader, member);
            if (member == "root")
                ReadTask(value, parent);
            else if (member != "variables")
                m_reader.Fail(fmt::format("a tree has no member \"{}\"", member));
            else if (!m_readsFields)
                for (const auto& [name, variable] : value.items()) ReadVariable(name, variable);
        }
    }

    // A tree that is used may have it, too: the first one counts.
    void ReadVariable(const std::string& name, const Json& json) {
        Step step(m_reader, name);
        Owned<SharedVariable> variable;
        m_reader.Read(TypeOf<Owned<SharedVariable>>(), &variable, InFull(json));
        // A second variable of the same name and class is dropped together with its value.
        const auto* known = Named(m_file.m_variables, name);
        if (!known)
            m_file.m_variables.push_back({name, std::move(variable)});
        else if (known->authored.Class() != variable.Class())
            m_reader.Fail(fmt::format("{} is a {} already", name, known->authored.Class()->name));
    }

    void ReadTask(const Json& written, size_t parent) {
        Json json = InFull(written);
        if (const Json used = Take(json, "use"); !used.is_null()) {
            Step step(m_reader, "use");
            // No other member may stand beside "use". The root of the used tree takes this place
            // under the same parent, and the reference itself gets no index.
            if (!json.empty()) m_reader.Fail("a tree is used as it is");
            return ReadTree(*Used(used).m_json, parent);
        }
        const Json name = Take(json, "name"), children = Take(json, "children");
        // Taken before the children are read, so parents come before their children. A Sequence of
        // Invert(A) and B gets the indices 0, 1, 2, 3 with the parents 0, 0, 1, 0; the root is its
        // own parent.
        const size_t index = m_nextTask++;
        if (!m_readsFields) {
            if (!name.is_null() && (!name.is_string() || Find(name.get<std::string>())))
                m_reader.Fail(fmt::format("{} is no name of its own", name.dump()));
            m_file.m_tasks.push_back({name.is_null() ? "" : name.get<std::string>(), {}, parent});
            // Only the class matters in the first pass; unknown fields and names that lead nowhere
            // come to light in the second.
            json = {{"is", Take(json, "is")}};
        }
        // Not to be used after the loop below, whose calls may grow m_tasks and move its elements.
        auto& task = m_file.m_tasks[index].authored;
        m_reader.Read(TypeOf<Owned<BehaviourTask>>(), &task, json);
        CheckChildren(*task.Class(), children);

        Step inside(m_reader, "children");
        for (size_t i = 0; i < children.size(); i++) {
            Step step(m_reader, std::to_string(i));
            ReadTask(children[i], index);
        }
    }

    // Parallel and the decorators reach for their first child without a check and rely on this
    // one. Children that are left out are null, which has size 0.
    void CheckChildren(const ClassInfo& type, const Json& children) {
        const size_t count = children.size();
        if (!children.is_null() && !children.is_array()) m_reader.Fail("children are a list");
        if (type.IsA(ClassOf<CompositeTask>())) {
            if (count == 0) m_reader.Fail(fmt::format("{} needs children", type.name));
        } else if (const size_t wanted = type.IsA(ClassOf<DecoratorTask>()); count != wanted)
            m_reader.Fail(fmt::format("{} takes {} child", type.name, wanted ? "one" : "no"));
    }

    const TreeFile& Used(const Json& key) {
        try {
            return Catalogue::Get().Load<TreeFile>(key.get<std::string>());
        } catch (const ContentError&) {
            throw; // it names its own file and line
        } catch (const std::exception& problem) {
            m_reader.Fail(problem.what());
        }
    }

    Json InFull(const Json& json) {
        if (!json.is_string() && !json.is_object()) m_reader.Fail("expected a class or an object");
        return json.is_string() ? Json{{"is", json}} : json;
    }

    // Removes the member as well, since the field reader would refuse it as unknown. An absent
    // member gives null.
    static Json Take(Json& json, const char* member) {
        Json taken = json.value(member, Json());
        json.erase(member);
        return taken;
    }

    template <class T> static const T* Named(const std::vector<T>& list, const std::string& name) {
        const auto found = std::ranges::find(list, name, &T::name);
        return found == list.end() ? nullptr : &*found;
    }

    Identified* Find(const std::string& name) const {
        // A variable hides a task of the same name.
        if (const auto* variable = Named(m_file.m_variables, name)) return variable->authored.Get();
        const auto* task = Named(m_file.m_tasks, name);
        return task ? task->authored.Get() : nullptr;
    }

    TreeFile& m_file;
    bool m_readsFields = false;
    size_t m_nextTask = 0;
    FieldReader m_reader{FieldReader::Unknown::Refused,
                         [this](const std::string& name, const FieldType& type) {
                             const bool isContent = type.refersToAsset || name.starts_with('@');
                             return isContent ? Catalogue::Get().FindAsset(name, type) : Find(name);
                         }};
};

// The copy of the JSON stays with the file, so that other trees can walk it when they use this
// one.
TreeFile::TreeFile(const Json& json) : m_json(std::make_shared<Json>(json)) {
    TreeReader(*this, json);
}

} // namespace engine
