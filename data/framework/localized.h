#pragma once

#include "engine/localization/localization.h"

namespace Kelvane::Data {

// Something that exists once for each language, always that of the selected one. While another
// language loads, the one before still answers. It lives within its owner and ends with it.
template <class T> class Localized : public engine::Identified {
public:
    engine::Signal<T> OnChanged; // after another language was selected and has loaded

    virtual ~Localized() = default;

protected:
    virtual engine::Task<T> Load() const = 0;

    engine::Task<> Build() {
        m_selecting = engine::World::Current().Get<engine::Localization>().OnSelected.Connect(
            [this](const std::string&) { Reload(this); });
        return LoadFirst(this);
    }
    const T& Loaded() const { return m_loaded; }

private:
    // False when a later choice of language has made this one obsolete.
    static engine::Task<bool> Update(engine::Ref<Localized> self) {
        const int number = ++self->m_loads;
        T loaded = co_await self->Load();
        if (!self || number != self->m_loads) co_return false;
        self->m_loaded = std::move(loaded);
        co_return true;
    }
    static engine::Task<> Reload(engine::Ref<Localized> self) {
        if (co_await Update(self)) self->OnChanged.Raise(self->m_loaded);
    }
    static engine::Task<> LoadFirst(engine::Ref<Localized> self) {
        while (self && !co_await Update(self)) {
        }
    }

    T m_loaded{};
    int m_loads = 0;
    engine::ScopedConnection m_selecting;
};

// The texts of one table:
//     co_await m_texts.BuildAsync("PopupUIVocabularyTable");
//     label.SetText(m_texts["确认"]);
class StringTableLoader : public Localized<engine::StringTable> {
public:
    engine::Task<> BuildAsync(std::string tableName) {
        m_tableName = std::move(tableName);
        return Build();
    }

    const std::string& TableName() const { return m_tableName; }
    const std::string& operator[](std::string_view key) const { return Loaded()[key]; } // or throws
    const std::string* TryGetValue(std::string_view key) const { return Loaded().Find(key); }
    bool ContainsKey(std::string_view key) const { return TryGetValue(key); }
    size_t Count() const { return Loaded().Count(); }

private:
    engine::Task<engine::StringTable> Load() const override {
        return engine::World::Current().Get<engine::Localization>().LoadStringTable(m_tableName);
    }

    std::string m_tableName;
};

// An asset that a table names for each language. The callback gets the first one before BuildAsync
// ends, and then every other.
template <class T> class AssetTableLoader : public Localized<T*> {
public:
    engine::Task<> BuildAsync(std::string tableName, std::string entryName,
                              std::function<void(T*)> onChanged = {}) {
        m_tableName = std::move(tableName);
        m_entryName = std::move(entryName);
        return BuildAndTell(this, std::move(onChanged));
    }

    const std::string& TableName() const { return m_tableName; }
    const std::string& EntryName() const { return m_entryName; }
    T* Asset() const { return this->Loaded(); }

private:
    static engine::Task<> BuildAndTell(engine::Ref<AssetTableLoader> self,
                                       std::function<void(T*)> onChanged) {
        co_await self->Build();
        if (!self || !onChanged) co_return;
        onChanged(self->Asset());
        self->OnChanged.Connect(onChanged);
    }
    engine::Task<T*> Load() const override {
        return engine::World::Current().Get<engine::Localization>().LoadAsset<T>(m_tableName,
                                                                                 m_entryName);
    }

    std::string m_tableName;
    std::string m_entryName;
};

// A table of texts with a subject of its own.
class VocabularyTable {
public:
    virtual ~VocabularyTable() = default;
    engine::Task<> InitializeAsync() { return m_loader.BuildAsync(std::string(TableName())); }
    const std::string& operator[](std::string_view key) const { return m_loader[key]; }

protected:
    virtual std::string_view TableName() const = 0;

    StringTableLoader m_loader;
};

} // namespace Kelvane::Data
