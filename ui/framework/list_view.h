#pragma once

#include "engine/pool.h"
#include "foundation/values/global_values.h"
#include "ui/framework/views.h"

#include <algorithm>

namespace Kelvane {

namespace UI {

// Keeps a row of views in step with a list of values, one view for each. Views are used again from
// one list to the next, and stand below their parent in the order of the values.
template <class T> class ListView final : public IDataView<std::vector<T>> {
public:
    using Element = IDataView<T>;
    using Callback = std::function<void(Element&)>;

    // The prefab has an IDataView<T> on its root. Below the number of place holders there are
    // always so many views: those without a value show the default of T.
    ListView(engine::SceneObject& parent, const engine::SceneObject& elementPrefab, bool usePool,
             int placeHolderNum = 0, Callback onSpawnedCallback = {},
             Callback onDespawnCallback = {})
        : m_parent(&parent), m_elementPrefab(&elementPrefab), m_placeHolderNum(placeHolderNum),
          m_onSpawnedCallback(std::move(onSpawnedCallback)),
          m_onDespawnCallback(std::move(onDespawnCallback)) {
        if (!usePool) return;
        m_poolName = "nameof(T)_ListView_" + GuidKey::New().text;
        engine::Pool::Create(m_poolName, &parent);
    }
    ListView(const ListView&) = delete;
    ListView& operator=(const ListView&) = delete;
    ~ListView() override {
        if (!engine::World::Exists()) return;
        for (const auto& element : m_elements)
            if (element) ObjectOf(*element).Destroy();
        if (!m_poolName.empty()) engine::Pool::Destroy(m_poolName);
    }

    const std::vector<T>& ViewData() const override { return m_viewData; }
    void UpdateViewData(const std::vector<T>& data) override {
        m_viewData = data;
        RefreshView();
    }
    bool ValidateData(const std::vector<T>&) const override { return true; }

    void RefreshView() override {
        std::erase(m_elements, nullptr);
        const size_t count = std::max(m_viewData.size(), size_t(m_placeHolderNum));
        while (m_elements.size() < count) Spawn();
        for (size_t i = 0; i < count; i++)
            m_elements[i]->UpdateViewData(i < m_viewData.size() ? m_viewData[i] : T());
        while (m_elements.size() > count) Despawn(m_elements[count]);
    }

    void ToggleVisible(bool isVisible) override {
        for (const auto& element : m_elements)
            if (element) element->ToggleVisible(isVisible);
    }
    void Clear() {
        while (!m_elements.empty()) Despawn(m_elements[0]);
    }

    // Place holders included.
    size_t Count() const { return m_elements.size(); }
    bool Contains(const Element& element) const {
        return std::ranges::count(m_elements, &element, &engine::Ref<Element>::Get);
    }
    Element& operator[](size_t position) const { return *m_elements.at(position); }
    auto begin() const { return m_elements.begin(); }
    auto end() const { return m_elements.end(); }

private:
    static engine::SceneObject& ObjectOf(Element& element) {
        return dynamic_cast<engine::Component&>(element).Object();
    }

    void Spawn() {
        engine::SceneObject* object;
        if (m_poolName.empty())
            object = &engine::Instantiate(*m_elementPrefab, m_parent.Get());
        else {
            object = &engine::Pool::Find(m_poolName)->Spawn(*m_elementPrefab, m_parent.Get());
            object->SetLocalPosition({});
            object->MoveToChildIndex(m_parent->Children().size()); // it may be an old one
        }
        m_elements.push_back(object->Find<Element>());
        if (m_onSpawnedCallback) m_onSpawnedCallback(*m_elements.back());
    }
    void Despawn(engine::Ref<Element> element) {
        std::erase(m_elements, element);
        if (!element) return;
        if (m_onDespawnCallback) m_onDespawnCallback(*element);
        if (m_poolName.empty())
            ObjectOf(*element).Destroy();
        else
            engine::Despawn(ObjectOf(*element));
    }

    engine::Ref<engine::SceneObject> m_parent;
    engine::Ref<const engine::SceneObject> m_elementPrefab;
    int m_placeHolderNum;
    Callback m_onSpawnedCallback;
    Callback m_onDespawnCallback;
    std::string m_poolName; // empty: every view is made anew
    std::vector<T> m_viewData;
    std::vector<engine::Ref<Element>> m_elements;
};

} // namespace UI

using namespace UI;

} // namespace Kelvane

// As the spawn callback of a list of buttons: tells which one was clicked.
template <class Button> auto OnEachClick(std::function<void(Button&)> handler) {
    return [handler](auto& view) {
        auto& button = static_cast<Button&>(view);
        button.OnClicked.Connect(engine::ListenerOwner::ForThisLife(&button),
                                 [handler, &button] { handler(button); });
    };
}
