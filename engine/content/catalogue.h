#pragma once

#include "engine/content/asset.h"
#include "engine/content/field_json.h"

#include <filesystem>
#include <map>
#include <span>

namespace engine {

class SceneObject;

// A tree of sleeping objects to copy from.
class Template : public Asset {
public:
    SceneObject& Root() const; // throws when it has to be written first, and can't be

private:
    friend class Catalogue;
    mutable std::function<void()> m_write; // of one that waits for its first use
    SceneObject* m_root = nullptr;
    bool m_isComplete = false;
};

// All assets. What a file is, the last two parts of its name tell: "Bolt.template.json" is a
// template, "Walk.recipe.json" has the described fields of the class that was registered for
// "recipe", "title.svg" goes to the loader for "svg". A kind with an s holds several by name: in
// "Bolts.templates.json" are "Bolts/Fast" and "Bolts/Slow".
class Catalogue {
public:
    struct File {
        std::filesystem::path path;
        std::string key;
        std::vector<std::string> labels;
        JsonPath place; // within the file

        File Part(std::string_view name) const; // one of several assets that the file holds
    };
    using Loader = std::function<void(Catalogue& catalogue, const File& file)>;
    using JsonLoader = std::function<std::unique_ptr<Asset>(const File& file, const Json& json)>;
    using TemplateWriter = std::function<Json(const File& file, const Json& json)>;

    static Catalogue& Get();

    template <class T> void AddKind(std::string_view kind) {
        m_kinds[std::string(kind)] = &ClassOf<T>();
    }
    // For kinds whose files say more than a field list; FieldError tells where one is wrong.
    void AddKind(std::string_view kind, JsonLoader loader) {
        m_jsonLoaders[std::string(kind)] = std::move(loader);
    }
    // For short ways to write large templates: the writer makes a template's JSON of the file's.
    // It is called when the root is first asked for, so the start waits for none of them.
    void AddTemplateKind(std::string_view kind, TemplateWriter writer) {
        m_templateWriters[std::string(kind)] = std::move(writer);
    }
    void AddLoader(std::string_view extension, Loader loader) {
        m_loaders[std::string(extension)] = std::move(loader);
    }

    // Reads everything in a folder, or in some folders within it. Files may refer to each other in
    // any order. What is wrong is logged with file and line, file by file; gives the number of such
    // errors.
    int AddFolder(const std::filesystem::path& folder,
                  std::initializer_list<std::string_view> parts = {""});

    // For loaders and tools: an asset that no described file holds. A taken key is an error.
    Asset& Add(std::unique_ptr<Asset> asset, std::string_view key,
               std::vector<std::string> labels = {});

    bool Has(std::string_view key) const { return m_assets.contains(key) || m_files.contains(key); }

    // An unknown key, or one of another class, is an error that names it.
    template <class T> T& Load(std::string_view key) {
        Asset& asset = LoadAny(key);
        if (auto* found = dynamic_cast<T*>(&asset)) return *found;
        throw std::runtime_error("\"" + std::string(key) + "\" is no " +
                                 std::string(detail::TypeName<T>()));
    }
    SceneObject& LoadTemplate(std::string_view key) { return Load<Template>(key).Root(); }

    // For readers of fields: what "Key" or "@Template" means to a reference of that type.
    Identified* FindAsset(const std::string& key, const FieldType& type);

    // All that carry all of these labels, by key.
    template <class T> std::vector<T*> WithLabels(std::span<const std::string_view> labels) const {
        std::vector<T*> found;
        for (const auto& [key, asset] : m_assets)
            if (auto* match = dynamic_cast<T*>(asset.get()); match && HasLabels(*asset, labels))
                found.push_back(match);
        return found;
    }
    template <class T>
    std::vector<T*> WithLabels(std::initializer_list<std::string_view> labels) const {
        return WithLabels<T>(std::span(labels.begin(), labels.size()));
    }

private:
    Asset& LoadAny(std::string_view key);
    void ReadWaiting(std::string_view key);
    void LoadFile(const File& file);
    void LoadTemplate(const File& file, const Json& json);
    void ReadTemplate(Template& asset, const Json& json);
    void AddUnwritten(const TemplateWriter& writer, const File& file, const Json& json);
    template <class Read> void AddAndRead(std::unique_ptr<Asset> made, const File& file, Read read);
    void LoadDescribed(const File& file, const std::string& kind);
    bool IsKind(const std::string& kind) const;
    void LoadAs(const std::string& kind, const File& file, const Json& json);
    static bool HasLabels(const Asset& asset, std::span<const std::string_view> labels);

    std::map<std::string, const ClassInfo*, std::less<>> m_kinds;
    std::map<std::string, JsonLoader, std::less<>> m_jsonLoaders;
    std::map<std::string, TemplateWriter, std::less<>> m_templateWriters;
    std::map<std::string, Loader, std::less<>> m_loaders;
    std::map<std::string, std::unique_ptr<Asset>, std::less<>> m_assets;
    std::map<std::string, File, std::less<>> m_files; // not read yet
};

} // namespace engine
