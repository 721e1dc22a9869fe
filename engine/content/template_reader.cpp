/*
 * Makes scene objects from the JSON of a template in two passes over the same text. Build()
 * creates objects and components, copies the parent template and settles removals and
 * replacements; ReadInto() then fills in the values and resolves references against the finished
 * tree. A null entry removes something in the first pass and is skipped in the second. While
 * values are read, m_object is the object from which relative paths start, and each level of the
 * JSON leaves its step in m_reader.
 */
#include "engine/content/template_reader.h"

#include "engine/content/layers.h"
#include "engine/templates.h"

#include <algorithm>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {

// ---- The tree

SceneObject& TemplateReader::Build(const std::string& name, SceneObject& above, const Json& json) {
    CheckMembers(json);
    SceneObject* object;
    if (const auto parent = json.find("parent"); parent != json.end()) {
        FieldReader::Step step(m_reader, "parent");
        // A copy needs the other template with its values filled in, while a mere reference is
        // content with Need::Place.
        object = &CopyTemplate(Other(Read<std::string>(*parent), Need::AllValues));
        object->SetParent(&above, Keep::LocalPose);
        object->SetName(name);
    } else
        object = &SceneObject::Create(name, &above);
    // A copied parent has brought components and children of its own, so the entries inside may
    // name things that already exist.
    BuildInside(*object, json);
    return *object;
}

void TemplateReader::CheckMembers(const Json& json) {
    static constexpr std::string_view k_members[] = {"parent",   "tag",     "layer", "active",
                                                     "position", "angle",   "scale", "components",
                                                     "children", "replaces"};
    if (!json.is_object()) m_reader.Fail("expected the object of a template");
    for (const auto& [name, value] : json.items())
        if (std::ranges::find(k_members, name) == std::end(k_members)) {
            FieldReader::Step step(m_reader, name);
            m_reader.Fail(fmt::format("a template has no member \"{}\"", name));
        }
}

// What refers to the old thing anywhere in the tree refers to its heir.
template <class T> static void Redirect(const SceneObject& root, T& old, T& heir) {
    // The lambda captures nothing, so the old thing and its heir reach it through the context
    // pointer.
    std::pair change{&old, &heir};
    for (Component* holder : root.FindAllBelow<Component>())
        holder->Class().ForEachRef(holder, &change, [](void* context, UntypedRef& ref) {
            const auto [from, to] = *static_cast<decltype(change)*>(context);
            if (ref.identity == Identity(from)) ref = Redirected(ref, *to);
        });
}

static const SceneObject& RootOf(const SceneObject& object) {
    const SceneObject* above = object.Parent();
    // The climb ends only below Templates(), so the object must already stand in a template's
    // tree.
    return above == &SceneObject::Templates() ? object : RootOf(*above);
}

// What refers to a part of the old child refers to the part of that path and class in the new.
static void TakeOverReferences(SceneObject& old, SceneObject& heir) {
    // The object itself comes first, then its components, then the children by name. Among several
    // twins of one class the first wins: once the references have moved to it, the later ones find
    // none left. A child without a namesake in the heir is passed over, and references to it stay
    // as they are.
    Redirect(RootOf(heir), old, heir);
    for (Component* component : old.Components())
        for (Component* twin : heir.Components())
            if (&twin->Class() == &component->Class()) Redirect(RootOf(heir), *component, *twin);
    for (SceneObject* child : old.Children())
        if (SceneObject* twin = heir.Child(child->Name())) TakeOverReferences(*child, *twin);
}

void TemplateReader::BuildInside(SceneObject& object, const Json& json) {
    if (const auto components = json.find("components"); components != json.end()) {
        FieldReader::Step inside(m_reader, "components");
        BuildComponents(object, *components);
    }
    if (const auto children = json.find("children"); children != json.end()) {
        FieldReader::Step inside(m_reader, "children");
        BuildChildren(object, *children);
    }
}

void TemplateReader::BuildComponents(SceneObject& object, const Json& components) {
    // Null removes what is present, and a new name adds one component. A name that is already
    // present needs nothing here, since ReadInto() sets its fields.
    for (const auto& [name, value] : components.items()) {
        FieldReader::Step step(m_reader, name);
        Component* present = FindComponent(object, name);
        if (value.is_null() && present)
            object.Remove(*present);
        else if (!value.is_null() && !present) {
            Component& added = object.Add(ClassNamed(name));
            // The heir is added before the old component goes, because both must exist while
            // values and references move.
            if (value.contains("replaces")) Replace(Read<std::string>(value["replaces"]), added);
        }
    }
}

void TemplateReader::BuildChildren(SceneObject& object, const Json& children) {
    for (const auto& [name, child] : children.items()) {
        FieldReader::Step step(m_reader, name);
        // In a reference ".." leads to the parent, so a child of that name could not be reached.
        if (name == "..") m_reader.Fail("no child can be called \"..\"");
        // Looked up before Build(), since a replacement stands beside the old child under the same
        // name for a while.
        SceneObject* present = object.Child(name);
        if (child.is_null()) {
            if (present) object.Remove(*present);
        } else if (!present)
            Build(name, object, child);
        else if (child.contains("replaces")) {
            // The old child has to outlast the takeover, which walks its components and children
            // to find their twins.
            TakeOverReferences(*present, Build(name, object, child));
            object.Remove(*present);
        } else {
            CheckMembers(child);
            BuildInside(*present, child);
        }
    }
}

// The heir takes over the other one's values, and all references to it.
void TemplateReader::Replace(const std::string& name, Component& heir) {
    Component* old = FindComponent(heir.Object(), name);
    if (!old || !heir.Class().IsA(old->Class()))
        m_reader.Fail(fmt::format("there is no \"{}\" that it derives from", name));
    // The old class describes the fields to copy, and the heir has them too because it derives
    // from it. Values that the template itself gives come later, in ReadInto(), and win over
    // these.
    old->Class().CopyFields(&heir, old);
    heir.SetEnabled(old->Enabled());
    Redirect(RootOf(heir.Object()), *old, heir);
    heir.Object().Remove(*old);
}

// ---- Its values

template <class T> T TemplateReader::Read(const Json& json) {
    T value{};
    m_reader.Read(TypeOf<T>(), &value, json);
    return value;
}

// Needs Build() to have gone over the same JSON: unknown members were refused there, so the chain
// below lets other names pass. Members that are absent leave the values of a copied parent as they
// are.
void TemplateReader::ReadInto(SceneObject& object, const Json& json) {
    m_object = &object;
    for (const auto& [name, value] : json.items()) {
        FieldReader::Step step(m_reader, name);
        if (name == "tag")
            object.SetTag(Read<std::string>(value));
        else if (name == "layer")
            object.SetLayer(LayerOf(value));
        else if (name == "active")
            object.SetActive(Read<bool>(value));
        else if (name == "position")
            object.SetLocalPosition(Read<Vec3>(value));
        else if (name == "angle")
            object.SetLocalAngle(Read<float>(value));
        else if (name == "scale")
            object.SetLocalScale(ScaleOf(value));
        else if (name == "components")
            ReadComponents(object, value);
    }
    // Children wait until all of the object's own members are read: each call for a child moves
    // m_object, and nothing moves it back, so a later component of this object would resolve its
    // paths from the wrong place.
    if (const auto children = json.find("children"); children != json.end()) {
        FieldReader::Step inside(m_reader, "children");
        for (const auto& [name, child] : children->items()) {
            FieldReader::Step step(m_reader, name);
            if (child.is_null()) continue;
            SceneObject* present = object.Child(name);
            if (!present) m_reader.Fail(fmt::format("there is no child \"{}\"", name));
            ReadInto(*present, child);
        }
    }
}

Vec3 TemplateReader::ScaleOf(const Json& json) {
    if (!json.is_number()) {
        const Vec3 scale = Read<Vec3>(json);
        // A pair such as [2, 3] becomes (2, 3, 1), so that z is not scaled to nothing; a plain 2
        // becomes (2, 2, 2) below.
        return json.size() == 2 ? Vec3(scale.x, scale.y, 1) : scale;
    }
    const auto scale = json.get<float>();
    return {scale, scale, scale};
}

int TemplateReader::LayerOf(const Json& json) {
    // Unknown names and values of another type both end as -1 and share the failure below. A
    // number is taken directly, without asking for the table of names.
    const int layer = json.is_number_integer() ? json.get<int>()
                      : json.is_string()       ? Layers::Number(json.get<std::string>())
                                               : -1;
    if (layer < 0 || layer >= Layers::k_count)
        m_reader.Fail(fmt::format("{} is no layer", json.dump()));
    return layer;
}

void TemplateReader::ReadComponents(SceneObject& object, const Json& json) {
    for (const auto& [name, value] : json.items()) {
        if (value.is_null()) continue;
        FieldReader::Step step(m_reader, name);
        Component* component = FindComponent(object, name);
        // Only one component is added for each new name. "Collider 3" on an object with a single
        // Collider creates the second, and the search for a third fails here.
        if (!component)
            m_reader.Fail(fmt::format("too few of this class come before \"{}\"", name));
        // A copy, because "replaces" and "enabled" are no fields of the component, and the reader
        // refuses members that it does not know.
        Json fields = value;
        fields.erase("replaces");
        if (const auto enabled = fields.find("enabled"); enabled != fields.end()) {
            FieldReader::Step inside(m_reader, "enabled");
            component->SetEnabled(Read<bool>(*enabled));
            fields.erase("enabled");
        }
        m_reader.Read(component->Class(), component, fields);
    }
}

// ---- What it names

// "Collider" or, for the second one of a class, "Collider 2".
static std::string_view ClassPart(std::string_view name) { return name.substr(0, name.find(' ')); }

const ClassInfo& TemplateReader::ClassNamed(std::string_view name) {
    const ClassInfo* info = FindClass(ClassPart(name));
    if (!info || !info->asComponent || !info->construct)
        m_reader.Fail(fmt::format("there is no component \"{}\"", ClassPart(name)));
    return *info;
}

Component* TemplateReader::FindComponent(SceneObject& object, std::string_view name) {
    const ClassInfo& info = ClassNamed(name);
    const size_t space = name.find(' ');
    const auto number = space == name.npos ? 1 : ParseNumber(name.substr(space + 1));
    if (!number) m_reader.Fail(fmt::format("\"{}\" is no class with its number", name));
    // For "Collider 2" skip starts at 1: the first Collider lowers it to 0 and the second is
    // returned. Only the exact class counts, so derived components do not shift the numbers.
    int skip = int(*number) - 1;
    for (Component* component : object.Components())
        if (&component->Class() == &info && skip-- == 0) return component;
    return nullptr;
}

Identified* TemplateReader::FindOn(const SceneObject& object, const FieldType& type) {
    if (type.castRef(const_cast<SceneObject*>(&object))) return const_cast<SceneObject*>(&object);
    for (Component* component : object.Components())
        if (type.castRef(component)) return component;
    return nullptr;
}

// "Arm/Muzzle" is a child, "../Body" leads up, "/Body" begins at the root, "." is the object
// itself, "@Shots/Bolt" another template. A component is found on the object that the path
// names.
Identified* TemplateReader::FindThing(const std::string& text, const FieldType& type) {
    // Text for an asset goes to the finder whole; the path signs below have no meaning in it.
    if (type.refersToAsset) return m_findAsset(text, type);
    const SceneObject* object = m_object;
    if (text.starts_with('@'))
        object = &Other(text.substr(1), Need::Place);
    else if (text.starts_with('/'))
        object = text == "/" ? &RootOf(*object) : RootOf(*object).Child(text.substr(1));
    else if (text != ".")
        object = object->Child(text);
    // A path that leads nowhere gives null, not a failure at this point.
    return object ? FindOn(*object, type) : nullptr;
}

SceneObject& TemplateReader::Other(const std::string& key, Need need) {
    // ContentError is itself a runtime_error, so its handler must come first; otherwise a problem
    // in the other template would be reported again as one of this file.
    try {
        return m_findTemplate(key, need);
    } catch (const ContentError&) {
        throw; // it names its own file and line
    } catch (const std::runtime_error& problem) {
        m_reader.Fail(problem.what());
    }
}

} // namespace engine
