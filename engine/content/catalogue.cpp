/*
 * Finds the files of content folders, turns them into assets and hands those out by key. AddFolder
 * first notes all files as waiting in m_files and only then reads them, so a reference to a file
 * not read yet can pull it in through ReadWaiting. A file leaves m_files before it is read, and
 * AddAndRead puts its asset into m_assets before the fields are filled, so that circles of
 * references end. Loaders and kinds have to be registered before the folder that uses them is
 * added.
 */
#include "engine/content/catalogue.h"

#include "engine/base/log.h"
#include "engine/content/template_reader.h"
#include "engine/scene_object.h"
#include "engine/storage/files.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace engine {

SceneObject& Template::Root() const {
    // m_write is emptied before the call, so a writer that asks for this same root does not start
    // again but finds m_root null below and gets the error.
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
    int errors = 0;
    std::vector<std::string> keys;
    const auto add = [&](const std::filesystem::path& path) {
        const auto relative = path.lexically_relative(folder);
        const std::string name = relative.filename().string();
        // The key ends at the first dot of the name: Food/Soup.recipe.json gets the key Food/Soup
        // and the label Food.
        File file{path, (relative.parent_path() / name.substr(0, name.find('.'))).string(), {}};
        for (const auto& label : relative.parent_path()) file.labels.push_back(label.string());
        // The first file keeps the key. The key goes into the list twice, but its second turn
        // finds nothing waiting and is skipped.
        if (const auto [old, isNew] = m_files.emplace(file.key, file); !isNew) {
            LogError("{} and {} have the same key", old->second.path.string(), path.string());
            errors++;
        }
        keys.push_back(file.key);
    };
    for (std::string_view part : parts)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / part))
            if (entry.is_regular_file()) add(entry.path());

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

// The part Fast of a file with the key Crew/Bolts gets the key Crew/Bolts/Fast and Bolts as one
// more label, as if the file were a folder.
Catalogue::File Catalogue::File::Part(std::string_view name) const {
    File part{path, fmt::format("{}/{}", key, name), labels, {std::string(name)}};
    part.labels.push_back(NameInKey(key));
    return part;
}

void Catalogue::ReadWaiting(std::string_view key) {
    // Without this, a key that is already loaded would be shortened and could start another file:
    // Stall/Sign would read a waiting Stall.
    if (m_assets.contains(key)) return;
    // One file may hold several assets, whose keys go on behind its own.
    for (size_t end = key.size(); end != key.npos && end > 0; end = key.rfind('/', end - 1)) {
        // Bolts/Fast is tried whole, then as Bolts. Only the longest match is read; whether it
        // held the key is for the caller to check.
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
    // All behind the first dot counts: recipe.json for Walk.recipe.json. A name without a dot is
    // its own extension, since npos + 1 is 0.
    const std::string extension = name.substr(name.find('.') + 1);
    if (const auto loader = m_loaders.find(extension); loader != m_loaders.end())
        return loader->second(*this, file);
    if (!extension.ends_with(".json"))
        throw std::runtime_error(
            fmt::format("{}: nobody reads .{}", file.path.string(), extension));
    LoadDescribed(file, extension.substr(0, extension.size() - 5));
}

Identified* Catalogue::FindAsset(const std::string& key, const FieldType& type) {
    if (key.starts_with('@'))
        return TemplateReader::FindOn(Load<Template>(key.substr(1)).Root(), type);
    ReadWaiting(key);
    if (!Has(key)) return nullptr;
    Asset& asset = LoadAny(key);
    return type.castRef(&asset) ? &asset : nullptr;
}

// It can be referred to while it is being read. What can't be read to its end is no asset.
template <class Read>
void Catalogue::AddAndRead(std::unique_ptr<Asset> made, const File& file, Read read) {
    // Stays outside the try: when the key is taken, Add throws, and the erase below would remove
    // the asset that has it.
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
        // A null root means that the other is still being built further up the call, as when i
        // names i as its parent. With AllValues, a built tree is refused too until its values are
        // read.
        if (!found.m_root || (need == Need::AllValues && !found.m_isComplete))
            throw std::runtime_error(
                fmt::format("{} and {} are made of each other", asset.Key(), other));
        return *found.m_root;
    };
    TemplateReader reader(std::bind_front(&Catalogue::FindAsset, this), findTemplate);
    // The root is set between the two steps, so that templates pulled in by ReadInto can already
    // refer to it.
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
    // For a part the place comes first: Odd and then the field's speed lead to the line of speed
    // within Odd.
    JsonPath path = file.place;
    if (const auto* inField = dynamic_cast<const FieldError*>(&error))
        path.insert(path.end(), inField->path.begin(), inField->path.end());
    throw ContentError(file.path.string(), LineOf(ReadFile(file.path), path), error.what());
}

void Catalogue::AddUnwritten(const TemplateWriter& writer, const File& file, const Json& json) {
    auto& asset = static_cast<Template&>(Add(std::make_unique<Template>(), file.key, file.labels));
    // Writer, file and JSON are copied, as the caller's may be gone by the time of the call. The
    // asset itself keeps its address in m_assets.
    asset.m_write = [=, this, &asset] {
        InFile(file, [&] { ReadTemplate(asset, writer(file, json)); });
    };
}

void Catalogue::LoadDescribed(const File& file, const std::string& kind) {
    const Json json = ParseJson(ReadFile(file.path), file.path.string());
    const std::string one = kind.substr(0, kind.size() - 1);
    InFile(file, [&] {
        // The whole kind goes first: layers can be a kind of its own, while recipes is split into
        // parts of the kind recipe. An unknown kind goes on to LoadAs, which throws.
        if (IsKind(kind) || !kind.ends_with('s') || !IsKind(one)) return LoadAs(kind, file, json);
        // The file no longer waits, so a part that is read at once can't find the parts behind it.
        // The first failure leaves those out altogether.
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
        // It enters the catalogue only after the loader has returned, so it can't be found while
        // it is being read.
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
        // Still within AddAndRead, so an exception from the set-up also takes the asset out again.
        asset.OnLoaded();
    });
}

} // namespace engine
