#pragma once

#include "engine/component.h"
#include "engine/signal.h"

#include <concepts>
#include <stdexcept>

namespace Kelvane::Settings::Core {

std::string FullName(const std::type_info& type); // as it stands in the source

class ISetting {
public:
    engine::Signal<> OnChanged;

    virtual ~ISetting() = default;
    virtual std::string Id() const; // the class name, which is also its key in the storage
    virtual void SetDefault() = 0;
    virtual void Load(const std::string& saveData) = 0;
    virtual std::string Save() const = 0;
};

// A value that the player chooses. Writing an equal one changes nothing and tells nobody.
template <class TValue> class SettingBase : public ISetting {
public:
    const TValue& Value() const { return m_value; }
    void SetValue(const TValue& value) {
        if (IsValueEqual(value, m_value)) return;
        m_value = value;
        HandleOnChanged();
    }
    void SetDefault() override {}

protected:
    virtual bool IsValueEqual(const TValue& a, const TValue& b) const {
        if constexpr (std::equality_comparable<TValue>)
            return a == b;
        else
            throw std::invalid_argument("'" + FullName(typeid(TValue)) +
                                        "' does not implement operator==, so you need to "
                                        "override IsValueEqual.");
    }
    virtual void HandleOnChanged() { OnChanged.Raise(); }

    TValue m_value{};
};

// Texts by key.
class ISettingsStorage {
public:
    virtual ~ISettingsStorage() = default;
    virtual bool HasKey(const std::string& key) const = 0;
    virtual std::string Get(const std::string& key) const = 0; // empty when absent
    virtual void Set(const std::string& key, const std::string& value) = 0;
    virtual void Save() = 0;
    virtual void Load() = 0;
    virtual void Clear() = 0;
};

// In the preferences of this device.
class PreferenceSettingsStorage final : public ISettingsStorage {
public:
    bool HasKey(const std::string& key) const override;
    std::string Get(const std::string& key) const override;
    void Set(const std::string& key, const std::string& value) override;
    void Save() override;
    void Load() override {} // the preferences load themselves
    void Clear() override;
};

// Shows a setting: anew whenever it opens, and when its owner connects OnSettingChanged.
class SettingViewBase : public engine::Component {
public:
    void OnEnable() override { ResetView(); }
    virtual void OnSettingChanged() { ResetView(); }
    virtual void ResetView() = 0;
};

} // namespace Kelvane::Settings::Core

namespace Kelvane {
using namespace Settings::Core;
}
