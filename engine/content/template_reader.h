#pragma once

#include "engine/content/field_json.h"

#include <functional>

namespace engine {

class Component;
class SceneObject;

// Builds the tree of a template file: first all objects and components, then their fields, so that
// references find everything.
class TemplateReader {
public:
    using FindAsset = std::function<Identified*(const std::string&, const FieldType&)>;
    enum class Need { Place, AllValues }; // to refer to it, or to copy it
    using FindTemplate = std::function<SceneObject&(const std::string&, Need)>;

    TemplateReader(FindAsset findAsset, FindTemplate findTemplate)
        : m_findAsset(std::move(findAsset)), m_findTemplate(std::move(findTemplate)) {}

    SceneObject& Build(const std::string& name, SceneObject& above, const Json& json);
    void ReadInto(SceneObject& object, const Json& json);

    // The object itself or the first of its components that a reference of this type can hold.
    static Identified* FindOn(const SceneObject& object, const FieldType& type);

private:
    void CheckMembers(const Json& json);
    void BuildComponents(SceneObject& object, const Json& components);
    void BuildChildren(SceneObject& object, const Json& children);
    void BuildInside(SceneObject& object, const Json& json);
    void Replace(const std::string& name, Component& heir);

    template <class T> T Read(const Json& json);
    Vec3 ScaleOf(const Json& json);
    int LayerOf(const Json& json);
    void ReadComponents(SceneObject& object, const Json& json);

    const ClassInfo& ClassNamed(std::string_view name);
    Component* FindComponent(SceneObject& object, std::string_view name);
    Identified* FindThing(const std::string& text, const FieldType& type);
    SceneObject& Other(const std::string& key, Need need);

    FindAsset m_findAsset;
    FindTemplate m_findTemplate;
    SceneObject* m_object = nullptr; // whose fields are being read
    FieldReader m_reader{
        FieldReader::Unknown::Refused,
        [this](const std::string& text, const FieldType& type) { return FindThing(text, type); }};
};

} // namespace engine
