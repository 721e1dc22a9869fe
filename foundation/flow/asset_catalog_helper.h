#pragma once

#include "engine/content/catalogue.h"
#include "foundation/flow/asset_util.h"

#include <optional>

namespace Kelvane::Utility {

// Finds assets by address (their key in the catalogue) or by label. T may be SceneObject, for
// templates.
namespace AssetCatalogHelper {

template <class T> std::map<std::string, T*> Locate(std::string_view key) {
    std::map<std::string, T*> found;
    if constexpr (std::same_as<T, engine::SceneObject>) {
        for (const auto& [address, asset] : Locate<engine::Template>(key))
            found.emplace(address, &asset->Root());
    } else {
        for (T* asset : engine::Catalogue::Get().WithLabels<T>({}))
            if (asset->Key() == key || std::ranges::count(asset->Labels(), key))
                found.emplace(asset->Key(), asset);
    }
    return found;
}

template <class T> bool IfResourceExists(std::string_view key) { return !Locate<T>(key).empty(); }

// The addresses of all that the key finds.
template <class T> engine::Task<std::vector<std::string>> LoadLocationsAsync(std::string key) {
    co_await detail::LoadFrames();
    std::vector<std::string> addresses;
    for (const auto& [address, asset] : Locate<T>(key)) addresses.push_back(address);
    co_return addresses;
}

template <class T>
engine::Task<std::map<std::string, T*>> BuildAddressToResourceDictionary(std::string label) {
    co_await detail::LoadFrames();
    co_return Locate<T>(label);
}

// The callback hears of each asset.
template <class T>
engine::Task<std::vector<T*>> LoadAssetsAsync(std::string key, std::function<void(T&)> callback) {
    co_await detail::LoadFrames();
    std::vector<T*> assets;
    for (const auto& [address, asset] : Locate<T>(key)) {
        if (callback) callback(*asset);
        assets.push_back(asset);
    }
    if (assets.empty()) throw std::runtime_error("there is no asset \"" + key + "\"");
    co_return assets;
}

// None, at once, when there is nothing of that key.
template <class T>
engine::Task<std::optional<std::vector<T*>>> TryLoadAssetsAsync(std::string key,
                                                                std::function<void(T&)> callback) {
    if (!IfResourceExists<T>(key)) co_return std::nullopt;
    co_return co_await LoadAssetsAsync<T>(key, callback);
}
template <class T>
engine::Task<std::optional<std::vector<std::string>>> TryLoadLocationsAsync(std::string key) {
    if (!IfResourceExists<T>(key)) co_return std::nullopt;
    co_return co_await LoadLocationsAsync<T>(key);
}

} // namespace AssetCatalogHelper

} // namespace Kelvane::Utility
