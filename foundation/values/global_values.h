#pragma once

#include "engine/content/asset.h"
#include "foundation/flow/asset_util.h"
#include "foundation/values/modifiable.h"

#include <ranges>
#include <unordered_map>

namespace Kelvane::GlobalValue {

// What names a value for good, whatever it is called: a GUID in its text form.
struct GuidKey {
    std::string text;
    static GuidKey New();
    bool IsEmpty() const { return text.find_first_not_of("0-") == text.npos; }
};

// One of the game's named switches and numbers. Abilities and enhancements attach modifiers to it,
// unless it is read-only.
template <class T> class GlobalModifiableValue : public ModifiableValue<T> {
public:
    std::string Name = "RenameThis";
    std::string Comment;
    std::string PrimaryKey = GuidKey::New().text;
    bool IsReadOnly = false;

    static void Describe(engine::Fields<GlobalModifiableValue>& fields) {
        using Value = GlobalModifiableValue;
        fields.template Base<ModifiableValue<T>>();
        fields
            .template Add<&Value::Name, &Value::Comment, &Value::PrimaryKey, &Value::IsReadOnly>();
    }
    using ModifiableValue<T>::ModifiableValue;
};

template <class T> using IGlobalValueSource = GlobalModifiableValue<T>;

// All global values of one type. The table that was initialised last is the one in use:
//     GlobalFloat::Instance()[GlobalFloatName::Id230109].Value()
template <class T> class GlobalValueTable : public engine::Asset, public Core::IInitialize<> {
public:
    using Source = IGlobalValueSource<T>;

    static GlobalValueTable& Instance();

    static void Describe(engine::Fields<GlobalValueTable>& fields) {
        fields.template Base<engine::Asset>();
        fields.template Add<&GlobalValueTable::m_values>();
    }
    void OnLoaded() override;

    bool IsInitialized() const override { return m_isInitialized; }
    void Init() override;

    const std::vector<Source>& Values() const { return m_values; }
    auto Names() const { return std::views::transform(m_values, &Source::Name); }
    auto Keys() const { return std::views::transform(m_values, &Source::PrimaryKey); }
    int Count() const { return int(m_values.size()); }
    bool ContainsName(const std::string& name) const { return m_nameToValue.contains(name); }
    bool ContainsKey(const GuidKey& key) const { return m_keyToValue.contains(key.text); }

    // Absent when there is no such value.
    Source* TryGetValue(const std::string& name) { return Find(m_nameToValue, name); }
    Source* TryGetValue(const GuidKey& key) { return Find(m_keyToValue, key.text); }
    template <class E>
        requires std::is_enum_v<E>
    Source* TryGetValue(E nameEnum) {
        auto& sources = m_enumToValues[&engine::NamesOf<E>()];
        if (sources.empty())
            for (const auto& entry : engine::NamesOf<E>().entries)
                sources.push_back(TryGetValue(std::string(entry.name)));
        return sources.at(size_t(nameEnum));
    }

    // Fails when there is no such value.
    Source& operator[](const GuidKey& key) { return Existing(TryGetValue(key), key.text); }
    template <class E>
        requires std::is_enum_v<E>
    Source& operator[](E nameEnum) {
        return Existing(TryGetValue(nameEnum), engine::NameOf(nameEnum));
    }

private:
    using Index = std::unordered_map<std::string, Source*>;
    static Source* Find(const Index& index, const std::string& text) {
        const auto found = index.find(text);
        return found == index.end() ? nullptr : found->second;
    }
    static Source& Existing(Source* source, std::string_view wanted);

    std::vector<Source> m_values;
    Index m_nameToValue;
    Index m_keyToValue;
    // Code asks by enumerator all the time: each name is looked up once.
    std::unordered_map<const engine::EnumNames*, std::vector<Source*>> m_enumToValues;
    bool m_isInitialized = false;
};

using GlobalBool = GlobalValueTable<bool>;
using GlobalInt = GlobalValueTable<int>;
using GlobalFloat = GlobalValueTable<float>;
using GlobalString = GlobalValueTable<std::string>;

// How an asset names one global value. One that leads nowhere has the default value.
template <class T> class GlobalValueLocator {
public:
    static void Describe(engine::Fields<GlobalValueLocator>& fields) {
        using Locator = GlobalValueLocator;
        fields.template Add<&Locator::m_table, &Locator::m_name, &Locator::m_primaryKey>();
    }

    GlobalValueLocator() = default;
    GlobalValueLocator(GlobalValueTable<T>& table, const IGlobalValueSource<T>& source)
        : m_table(&table), m_name(source.Name), m_primaryKey(source.PrimaryKey) {}

    const std::string& Name() const { return m_name; } // for authors: nothing is looked up by it
    GuidKey PrimaryKey() const { return {m_primaryKey}; }

    bool IsValid() const { return TryGetSource(); }
    bool IsMissingReference() const { return m_table && !PrimaryKey().IsEmpty() && !IsValid(); }
    // Absent without a table; fails when the table has no such value.
    IGlobalValueSource<T>* GetSource() const {
        GlobalValueTable<T>* table = AAExtensions::GetAsset(m_table);
        return table ? &(*table)[PrimaryKey()] : nullptr;
    }
    T GetValueOrDefault() const {
        const auto* source = TryGetSource();
        return source ? source->Value() : T();
    }
    // Absent for a read-only value, too.
    IModifiable<T>* AsModifiable() const {
        IGlobalValueSource<T>* source = GetSource();
        return source && !source->IsReadOnly ? source : nullptr;
    }

private:
    IGlobalValueSource<T>* TryGetSource() const {
        GlobalValueTable<T>* table = AAExtensions::GetAsset(m_table);
        if (!table) return nullptr;
        if (!m_source) m_source = table->TryGetValue(PrimaryKey());
        return m_source;
    }

    engine::Ref<GlobalValueTable<T>> m_table;
    std::string m_name;
    std::string m_primaryKey;
    mutable IGlobalValueSource<T>* m_source = nullptr; // once it was asked for; tables stay
};

using GlobalBoolLocator = GlobalValueLocator<bool>;
using GlobalIntLocator = GlobalValueLocator<int>;
using GlobalFloatLocator = GlobalValueLocator<float>;
using GlobalStringLocator = GlobalValueLocator<std::string>;

} // namespace Kelvane::GlobalValue

namespace Kelvane {
using namespace GlobalValue;
}

// The names that code asks for.
enum class GlobalBoolName {
    IsAddExtraFlameDamage,
    IsEnable230100,
    IsEnable231101,
    IsEnable231105,
    IsEnable231104,
    IsBanCommonEngineDash,
    IsEnable221105
};

enum class GlobalFloatName {
    AcquireAbilityExtraDropRate,
    PlayerExtraMaxElectrValue,
    PlayerExtraFlameDmgValue,
    PlayerExtraSlowDownRate,
    Id230109
};

struct IntPresetsKey {
    enum class Group { Ability };
    enum class AbilityKey { MaxNatureAbilityNum, MaxAcquiredAbilityNum };
};
