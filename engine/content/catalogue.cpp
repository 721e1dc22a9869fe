#include "engine/content/catalogue.h"

#include "engine/base/log.h"
#include "engine/content/layers.h"
#include "engine/storage/files.h"
#include "engine/templates.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace engine {

SceneObject& Template::Root() const {
    if (auto write = std::exchange(m_write, nullptr)) try {
            write();
        } catch (...) {
            m_write = std::move(write); // the next one who asks hears the same
            throw;
        }
    if (!m_root) throw std::runtime_error(fmt::format("{} is made of itself", Key()));
    return *m_root;
}

Catalogue& Catalogue::Get() {
    static auto* catalogue = new Catalogue; // assets outlive every world and static
    return *catalogue;
}

bool Catalogue::HasLabels(const Asset& asset, std::span<const std::string_view> labels) {
    return std::ranges::all_of(labels, [&](std::string_view label) {
        return std::ranges::find(asset.m_labels, label) != asset.m_labels.end();
    });
}

Asset& Catalogue::Add(std::unique_ptr<Asset> asset, std::string_view key,
                      std::vector<std::string> labels) {
    asset->m_key = key;
    asset->m_labels = std::move(labels);
    const auto [entry, isNew] = m_assets.emplace(key, std::move(asset));
    if (!isNew) throw std::runtime_error(fmt::format("two assets have the key \"{}\"", key));
    return *entry->second;
}

int Catalogue::AddFolder(const std::filesystem::path& folder,
                         std::initializer_list<std::string_view> parts) {
    std::vector<std::string> keys;
    const auto add = [&](const std::filesystem::path& path) {
        const auto relative = path.lexically_relative(folder);
        const std::string name = relative.filename().string();
        File file{path, (relative.parent_path() / name.substr(0, name.find('.'))).string(), {}};
        for (const auto& label : relative.parent_path()) file.labels.push_back(label.string());
        if (const auto [old, isNew] = m_files.emplace(file.key, file); !isNew)
            LogError("{} and {} have the same key", old->second.path.string(), path.string());
        keys.push_back(file.key);
    };
    for (std::string_view part : parts)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / part))
            if (entry.is_regular_file()) add(entry.path());

    int errors = 0;
    std::ranges::sort(keys);
    for (const std::string& key : keys) {
        const auto waiting = m_files.extract(key);
        if (!waiting) continue; // another file needed it
        try {
            LoadFile(waiting.mapped());
        } catch (const std::exception& problem) {
            LogError("{}", problem.what());
            errors++;
        }
    }
    return errors;
}

Catalogue::File Catalogue::File::Part(std::string_view name) const {
    File part{path, fmt::format("{}/{}", key, name), labels, {std::string(name)}};
    part.labels.push_back(NameInKey(key));
    return part;
}

void Catalogue::ReadWaiting(std::string_view key) {
    if (m_assets.contains(key)) return;
    // One file may hold several assets, whose keys go on behind its own.
    for (size_t end = key.size(); end != key.npos && end > 0; end = key.rfind('/', end - 1)) {
        const auto waiting = m_files.find(key.substr(0, end));
        if (waiting != m_files.end()) return LoadFile(m_files.extract(waiting).mapped());
    }
}

Asset& Catalogue::LoadAny(std::string_view key) {
    ReadWaiting(key);
    const auto found = m_assets.find(key);
    if (found == m_assets.end())
        throw std::runtime_error(fmt::format("there is no asset \"{}\"", key));
    return *found->second;
}

void Catalogue::LoadFile(const File& file) {
    const std::string name = file.path.filename().string();
    const std::string extension = name.substr(name.find('.') + 1);
    if (const auto loader = m_loaders.find(extension); loader != m_loaders.end())
        return loader->second(*this, file);
    if (!extension.ends_with(".json"))
        throw std::runtime_error(
            fmt::format("{}: nobody reads .{}", file.path.string(), extension));
    LoadDescribed(file, extension.substr(0, extension.size() - 5));
}

// The object itself or the first of its components that a reference of this type can hold.
static Identified* FindOn(const SceneObject& object, const FieldType& type) {
    if (type.castRef(const_cast<SceneObject*>(&object))) return const_cast<SceneObject*>(&object);
    for (Component* component : object.Components())
        if (type.castRef(component)) return component;
    return nullptr;
}

Identified* Catalogue::FindAsset(const std::string& key, const FieldType& type) {
    if (key.starts_with('@')) return FindOn(Load<Template>(key.substr(1)).Root(), type);
    ReadWaiting(key);
    if (!Has(key)) return nullptr;
    Asset& asset = LoadAny(key);
    return type.castRef(&asset) ? &asset : nullptr;
}

namespace {

// Builds the tree of a template file: first all objects and components, then their fields, so that
// references find everything.
class TemplateReader {
public:
    using FindAsset = std::function<Identified*(const std::string&, const FieldType&)>;
    enum class Need { Place, AllValues }; // to refer to it, or to copy it
    using FindTemplate = std::function<SceneObject&(const std::string&, Need)>;

    TemplateReader(FindAsset findAsset, FindTemplate findTemplate)
        : m_findAsset(std::move(findAsset)), m_findTemplate(std::move(findTemplate)) {}

    SceneObject& Build(const std::string& name, SceneObject& above, const Json& json) {
        CheckMembers(json);
        SceneObject* object;
        if (const auto parent = json.find("parent"); parent != json.end()) {
            FieldReader::Step step(m_reader, "parent");
            object = &CopyTemplate(Other(parent->get<std::string>(), Need::AllValues));
            object->SetParent(&above, Keep::LocalPose);
            object->SetName(name);
        } else
            object = &SceneObject::Create(name, &above);
        BuildInside(*object, json);
        return *object;
    }

    void ReadInto(SceneObject& object, const Json& json) {
        m_object = &object;
        for (const auto& [name, value] : json.items()) {
            FieldReader::Step step(m_reader, name);
            if (name == "tag")
                object.SetTag(value.get<std::string>());
            else if (name == "layer")
                object.SetLayer(LayerOf(value));
            else if (name == "active")
                object.SetActive(value.get<bool>());
            else if (name == "position")
                object.SetLocalPosition(Read<Vec3>(value));
            else if (name == "angle")
                object.SetLocalAngle(Read<float>(value));
            else if (name == "scale")
                object.SetLocalScale(ScaleOf(value));
            else if (name == "components")
                ReadComponents(object, value);
        }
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

private:
    template <class T> T Read(const Json& json) {
        T value{};
        m_reader.Read(TypeOf<T>(), &value, json);
        return value;
    }

    SceneObject& Other(const std::string& key, Need need) {
        try {
            return m_findTemplate(key, need);
        } catch (const ContentError&) {
            throw; // it names its own file and line
        } catch (const std::runtime_error& problem) {
            m_reader.Fail(problem.what());
        }
    }

    Vec3 ScaleOf(const Json& json) {
        if (!json.is_number()) {
            const Vec3 scale = Read<Vec3>(json);
            return json.size() == 2 ? Vec3(scale.x, scale.y, 1) : scale;
        }
        const auto scale = json.get<float>();
        return {scale, scale, scale};
    }

    int LayerOf(const Json& json) {
        const int layer = json.is_number_integer() ? json.get<int>()
                          : json.is_string()       ? Layers::Number(json.get<std::string>())
                                                   : -1;
        if (layer < 0 || layer >= Layers::k_count)
            m_reader.Fail(fmt::format("{} is no layer", json.dump()));
        return layer;
    }

    void CheckMembers(const Json& json) {
        static constexpr std::string_view k_members[] = {
            "parent", "tag",   "layer",      "active",   "position",
            "angle",  "scale", "components", "children", "replaces"};
        if (!json.is_object()) m_reader.Fail("expected the object of a template");
        for (const auto& [name, value] : json.items())
            if (std::ranges::find(k_members, name) == std::end(k_members)) {
                FieldReader::Step step(m_reader, name);
                m_reader.Fail(fmt::format("a template has no member \"{}\"", name));
            }
    }

    void BuildInside(SceneObject& object, const Json& json) {
        if (const auto components = json.find("components"); components != json.end()) {
            FieldReader::Step inside(m_reader, "components");
            for (const auto& [name, value] : components->items()) {
                FieldReader::Step step(m_reader, name);
                Component* present = FindComponent(object, name);
                if (value.is_null() && present)
                    object.Remove(*present);
                else if (!value.is_null() && !present) {
                    Component& added = object.Add(ClassNamed(name));
                    if (value.contains("replaces")) Replace(value["replaces"], added);
                }
            }
        }
        if (const auto children = json.find("children"); children != json.end()) {
            FieldReader::Step inside(m_reader, "children");
            for (const auto& [name, child] : children->items()) {
                FieldReader::Step step(m_reader, name);
                SceneObject* present = object.Child(name);
                if (child.is_null()) {
                    if (present) object.Remove(*present);
                } else if (!present)
                    Build(name, object, child);
                else if (child.contains("replaces")) {
                    TakeOverReferences(*present, Build(name, object, child));
                    object.Remove(*present);
                } else {
                    CheckMembers(child);
                    BuildInside(*present, child);
                }
            }
        }
    }

    // The heir takes over the other one's values, and all references to it.
    void Replace(const std::string& name, Component& heir) {
        Component* old = FindComponent(heir.Object(), name);
        if (!old || !heir.Class().IsA(old->Class()))
            m_reader.Fail(fmt::format("there is no \"{}\" that it derives from", name));
        old->Class().CopyFields(&heir, old);
        heir.SetEnabled(old->Enabled());

        Redirect(RootOf(heir.Object()), *old, heir);
        heir.Object().Remove(*old);
    }

    // What refers to a part of the old child refers to the part of that path and class in the new.
    static void TakeOverReferences(SceneObject& old, SceneObject& heir) {
        Redirect(RootOf(heir), old, heir);
        for (Component* component : old.Components())
            for (Component* twin : heir.Components())
                if (&twin->Class() == &component->Class())
                    Redirect(RootOf(heir), *component, *twin);
        for (SceneObject* child : old.Children())
            if (SceneObject* twin = heir.Child(child->Name())) TakeOverReferences(*child, *twin);
    }

    template <class T> static void Redirect(const SceneObject& root, T& old, T& heir) {
        std::pair change{&old, &heir};
        for (Component* holder : root.FindAllBelow<Component>())
            holder->Class().ForEachRef(holder, &change, [](void* context, UntypedRef& ref) {
                const auto [from, to] = *static_cast<decltype(change)*>(context);
                if (ref.identity == Identity(from)) ref = Redirected(ref, *to);
            });
    }

    static const SceneObject& RootOf(const SceneObject& object) {
        const SceneObject* above = object.Parent();
        return above == &SceneObject::Templates() ? object : RootOf(*above);
    }

    void ReadComponents(SceneObject& object, const Json& json) {
        for (const auto& [name, value] : json.items()) {
            if (value.is_null()) continue;
            FieldReader::Step step(m_reader, name);
            Component* component = FindComponent(object, name);
            if (!component)
                m_reader.Fail(fmt::format("too few of this class come before \"{}\"", name));
            Json fields = value;
            fields.erase("replaces");
            if (const auto enabled = fields.find("enabled"); enabled != fields.end()) {
                component->SetEnabled(enabled->get<bool>());
                fields.erase("enabled");
            }
            m_reader.Read(component->Class(), component, fields);
        }
    }

    // "Collider" or, for the second one of a class, "Collider 2".
    static std::string_view ClassPart(std::string_view name) {
        return name.substr(0, name.find(' '));
    }
    const ClassInfo& ClassNamed(std::string_view name) {
        const ClassInfo* info = FindClass(ClassPart(name));
        if (!info || !info->asComponent || !info->construct)
            m_reader.Fail(fmt::format("there is no component \"{}\"", ClassPart(name)));
        return *info;
    }
    Component* FindComponent(SceneObject& object, std::string_view name) {
        const ClassInfo& info = ClassNamed(name);
        const size_t space = name.find(' ');
        int skip = space == name.npos ? 0 : std::stoi(std::string(name.substr(space + 1))) - 1;
        for (Component* component : object.Components())
            if (&component->Class() == &info && skip-- == 0) return component;
        return nullptr;
    }

    // "Arm/Muzzle" is a child, "../Body" leads up, "/Body" begins at the root, "." is the object
    // itself, "@Shots/Bolt" another template. A component is found on the object that the path
    // names.
    Identified* FindThing(const std::string& text, const FieldType& type) {
        if (type.refersToAsset) return m_findAsset(text, type);
        const SceneObject* object = m_object;
        if (text.starts_with('@'))
            object = &Other(text.substr(1), Need::Place);
        else if (text.starts_with('/'))
            object = text == "/" ? &RootOf(*object) : RootOf(*object).Child(text.substr(1));
        else if (text != ".")
            object = object->Child(text);
        return object ? FindOn(*object, type) : nullptr;
    }

    FindAsset m_findAsset;
    FindTemplate m_findTemplate;
    SceneObject* m_object = nullptr; // whose fields are being read
    FieldReader m_reader{
        FieldReader::Unknown::Refused,
        [this](const std::string& text, const FieldType& type) { return FindThing(text, type); }};
};

} // namespace

// It can be referred to while it is being read. What can't be read to its end is no asset.
template <class Read>
void Catalogue::AddAndRead(std::unique_ptr<Asset> made, const File& file, Read read) {
    Asset& asset = Add(std::move(made), file.key, file.labels);
    try {
        read(asset);
    } catch (...) {
        m_assets.erase(file.key);
        throw;
    }
}

void Catalogue::ReadTemplate(Template& asset, const Json& json) {
    using Need = TemplateReader::Need;
    const auto findTemplate = [&](const std::string& other, Need need) -> SceneObject& {
        auto& found = Load<Template>(other);
        if (found.m_write) found.Root();
        if (!found.m_root || (need == Need::AllValues && !found.m_isComplete))
            throw std::runtime_error(
                fmt::format("{} and {} are made of each other", asset.Key(), other));
        return *found.m_root;
    };
    TemplateReader reader(std::bind_front(&Catalogue::FindAsset, this), findTemplate);
    asset.m_root = &reader.Build(asset.Name(), SceneObject::Templates(), json);
    reader.ReadInto(*asset.m_root, json);
    asset.m_isComplete = true;
}

void Catalogue::LoadTemplate(const File& file, const Json& json) {
    AddAndRead(std::make_unique<Template>(), file,
               [&](Asset& made) { ReadTemplate(static_cast<Template&>(made), json); });
}

// Whatever goes wrong in the call gets its file and line.
static void InFile(const Catalogue::File& file, const std::function<void()>& call) try {
    call();
} catch (const ContentError&) {
    throw; // it names its own
} catch (const std::exception& error) {
    JsonPath path = file.place;
    if (const auto* inField = dynamic_cast<const FieldError*>(&error))
        path.insert(path.end(), inField->path.begin(), inField->path.end());
    throw ContentError(file.path.string(), LineOf(ReadFile(file.path), path), error.what());
}

void Catalogue::AddUnwritten(const TemplateWriter& writer, const File& file, const Json& json) {
    auto& asset = static_cast<Template&>(Add(std::make_unique<Template>(), file.key, file.labels));
    asset.m_write = [=, this, &asset] {
        InFile(file, [&] { ReadTemplate(asset, writer(file, json)); });
    };
}

void Catalogue::LoadDescribed(const File& file, const std::string& kind) {
    const Json json = ParseJson(ReadFile(file.path), file.path.string());
    const std::string one = kind.substr(0, kind.size() - 1);
    InFile(file, [&] {
        if (IsKind(kind) || !kind.ends_with('s') || !IsKind(one)) return LoadAs(kind, file, json);
        for (const auto& [name, value] : json.items())
            InStep(name, [&] { LoadAs(one, file.Part(name), value); });
    });
}

bool Catalogue::IsKind(const std::string& kind) const {
    return kind == "template" || kind == "scene" || m_kinds.contains(kind) ||
           m_jsonLoaders.contains(kind) || m_templateWriters.contains(kind);
}

void Catalogue::LoadAs(const std::string& kind, const File& file, const Json& json) {
    if (kind == "template" || kind == "scene") return LoadTemplate(file, json);
    if (const auto writer = m_templateWriters.find(kind); writer != m_templateWriters.end())
        return AddUnwritten(writer->second, file, json);

    if (const auto loader = m_jsonLoaders.find(kind); loader != m_jsonLoaders.end()) {
        Add(loader->second(file, json), file.key, file.labels).OnLoaded();
        return;
    }

    const auto known = m_kinds.find(kind);
    if (known == m_kinds.end()) throw FieldError({}, fmt::format("nobody reads .{}.json", kind));
    const ClassInfo& info = *known->second;
    // Asset comes first in its classes, as their field lists demand.
    std::unique_ptr<Asset> made(static_cast<Asset*>(info.construct()));
    AddAndRead(std::move(made), file, [&](Asset& asset) {
        FieldReader(FieldReader::Unknown::Refused, std::bind_front(&Catalogue::FindAsset, this))
            .Read(info, &asset, json);
        asset.OnLoaded();
    });
}

} // namespace engine
