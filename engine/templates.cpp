/*
 * Copies trees of scene objects by way of a plan: a flat list of the template's parts, kept on the
 * template until its structure number changes. A TreeCopy makes blank parts in the order of the
 * plan, so that the same index means the same part on both sides. Restore then fills in the values
 * and turns references within the tree towards the copy, and can be repeated while both sides
 * still match. Join comes last: it attaches the trees and wakes them.
 */
#include "engine/templates.h"

#include "engine/world.h"

namespace engine {

// An object's number is lower than those of its components and children, so one pass forward meets
// parents first. A root with one component and one child gives parts 0, 1 and 2, the last two with
// parent 0.
static void AddParts(const SceneObject& object, uint32_t parent, TreePlan& plan) {
    const auto number = uint32_t(plan.parts.size());
    auto* source = const_cast<SceneObject*>(&object);
    plan.parts.push_back({source, nullptr, parent});
    for (Component* component : object.Components())
        plan.parts.push_back({source, component, number});
    for (const SceneObject* child : object.Children()) AddParts(*child, number, plan);
}

// A new structure gets a new plan instead of a change to the old one, which earlier copies still
// share; Restore notices by the address that theirs is out of date. Plan numbers begin at 1, so 0
// can mean that no plan was used yet.
const TreePlan& TreeCopy::PlanOf(const SceneObject& source) {
    static uint64_t s_plans = 0;
    auto& plan = const_cast<SceneObject&>(source).m_plan;
    if (!plan || plan->structure != source.m_structure) {
        auto made = std::make_shared<TreePlan>();
        made->structure = source.m_structure;
        made->number = ++s_plans;
        AddParts(source, 0, *made);
        plan = std::move(made);
    }
    return *plan;
}

TreeCopy::TreeCopy(const SceneObject& source) : m_source(&source) {
    PlanOf(source);
    m_plan = source.m_plan;
    m_parts.reserve(m_plan->parts.size());
    // The places of components stay null. That does no harm, because a part's parent is always the
    // number of an object.
    std::vector<SceneObject*> objects(m_plan->parts.size());
    for (size_t i = 0; i < objects.size(); i++) {
        const TreePlan::Part& part = m_plan->parts[i];
        if (part.component) {
            m_parts.emplace_back(&objects[part.parent]->Add(part.component->Class()));
            continue;
        }
        objects[i] = new SceneObject(part.object->m_name);
        if (i > 0) objects[i]->Attach(objects[part.parent]);
        m_parts.emplace_back(objects[i]);
    }
}

bool TreeCopy::Restore() {
    const SceneObject* source = m_source.Get();
    if (!source || &PlanOf(*source) != m_plan.get()) return false;
    // Everything is checked before the first value is written, so a mismatch leaves the copy's
    // values as they were. What was added to the copy isn't looked for.
    for (size_t i = 0; i < m_parts.size(); i++) {
        const Identified* part = m_parts[i].Find();
        if (!part) return false; // destroyed from outside
        if (i == 0 || m_plan->parts[i].component) continue;
        const auto* parent = m_parts[m_plan->parts[i].parent].Find();
        if (static_cast<const SceneObject*>(part)->m_parent != parent) return false; // moved away
    }

    // Templates may lie within each other, so the numbers on their parts are those of the plan
    // that was used last.
    static uint64_t s_numbered = 0;
    const auto& parts = m_plan->parts;
    // Further copies of the same template skip this loop.
    if (std::exchange(s_numbered, m_plan->number) != m_plan->number)
        for (size_t i = 0; i < parts.size(); i++) parts[i].Thing()->m_partOfTree = uint32_t(i);

    for (size_t i = 0; i < parts.size(); i++) {
        Identified* copy = m_parts[i].Find();
        if (parts[i].component)
            RestoreComponent(*static_cast<Component*>(copy), *parts[i].component);
        else
            RestoreObject(*static_cast<SceneObject*>(copy), *parts[i].object);
    }
    // A pass of its own, so that m_repeat finds the other parts restored as well.
    for (size_t i = 0; i < parts.size(); i++)
        if (parts[i].component)
            if (auto& component = *static_cast<Component*>(m_parts[i].Find()); component.m_repeat)
                component.m_repeat(component);
    return true;
}

void TreeCopy::RestoreObject(SceneObject& to, const SceneObject& from) const {
    to.m_name = from.m_name;
    to.m_tag = from.m_tag;
    to.m_layer = from.m_layer;
    // m_active is left alone: waking up is the business of Join.
    to.m_activeSelf = from.m_activeSelf;
    to.m_localAngle = from.m_localAngle;
    to.m_localScale = from.m_localScale;
    to.SetLocalPosition(from.m_localPosition);
}

// A reference may point into the middle of its thing, so the distance from the start is kept: 16
// bytes into the original become 16 bytes into the copy. Both must be of the same class.
UntypedRef Redirected(const UntypedRef& ref, Identified& copy) {
    const auto* original = reinterpret_cast<char*>(ref.identity.Find());
    return {reinterpret_cast<char*>(&copy) + (static_cast<char*>(ref.pointer) - original), &copy};
}

void TreeCopy::RestoreComponent(Component& to, const Component& from) const {
    const ClassInfo& type = from.Class();
    to.m_enabled = from.m_enabled;
    // References arrive here as they are in the template, and are turned below.
    type.CopyFields(&to, &from);
    if (!type.HoldsRefs()) return;

    // What pointed at a part of the template points at the same part of the copy.
    type.ForEachRef(&to, const_cast<TreeCopy*>(this), [](void* context, UntypedRef& ref) {
        const auto& copy = *static_cast<TreeCopy*>(context);
        Identified* original = ref.identity.Find();
        // The number may stem from another plan, or belong to a thing outside this template. It
        // counts only if the plan has this very thing in that place; otherwise the reference stays
        // shared.
        if (!original || original->m_partOfTree >= copy.m_parts.size()) return;
        const uint32_t part = original->m_partOfTree;
        if (copy.m_plan->parts[part].Thing() == original)
            ref = Redirected(ref, *copy.m_parts[part].Find());
    });
}

void TreeCopy::Join(std::span<SceneObject* const> trees, SceneObject* parent) {
    for (SceneObject* tree : trees) {
        if (tree->m_parent) tree->Detach();
        tree->Attach(parent);
        tree->PoseChanged();
    }
    // After the loop, so that no tree wakes before the others are in place. Below an inactive
    // parent they sleep on.
    if (!parent || parent->m_active) World::Current().Activate(trees);
}

SceneObject& Instantiate(const SceneObject& source, SceneObject* parent) {
    TreeCopy copy(source);
    copy.Restore();
    TreeCopy::Join(std::array{&copy.Root()}, parent);
    return copy.Root();
}

SceneObject& CopyTemplate(const SceneObject& source) {
    return Instantiate(source, &SceneObject::Templates());
}

void InstantiateScene(const SceneObject& source) {
    TreeCopy copy(source);
    copy.Restore();
    const auto children = copy.Root().Children();
    // A list of its own, because Join detaches the children from the root while it walks through
    // them.
    TreeCopy::Join(std::vector(children.begin(), children.end()), nullptr);
    delete &copy.Root();
}

} // namespace engine
