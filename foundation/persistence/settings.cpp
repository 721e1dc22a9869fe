/*
 * Derives the key of a setting from its class and passes reads and writes on to the preferences of
 * the current world.
 */
#include "foundation/persistence/settings.h"

#include "engine/storage/preferences.h"

#include <cxxabi.h>

namespace Kelvane::Settings::Core {

std::string FullName(const std::type_info& type) {
    // The demangler allocates with malloc, so the buffer goes back through free, after its text is
    // copied.
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    return name.get();
}

std::string ISetting::Id() const {
    const std::string whole = FullName(typeid(*this));
    // "Kelvane::Volume" gives "Volume". Without a colon, npos + 1 is 0 and the whole name remains.
    // Renaming a class therefore changes its key.
    return whole.substr(whole.rfind(':') + 1);
}

static engine::Preferences& Preferences() {
    return engine::World::Current().Get<engine::Preferences>();
}

bool PreferenceSettingsStorage::HasKey(const std::string& key) const {
    return Preferences().Has(key);
}
std::string PreferenceSettingsStorage::Get(const std::string& key) const {
    return Preferences().Get(key);
}
void PreferenceSettingsStorage::Set(const std::string& key, const std::string& value) {
    Preferences().Set(key, value);
}
void PreferenceSettingsStorage::Save() { Preferences().Save(); }
void PreferenceSettingsStorage::Clear() { Preferences().Clear(); }

} // namespace Kelvane::Settings::Core
