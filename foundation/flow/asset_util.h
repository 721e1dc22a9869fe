#pragma once

#include "engine/routine.h"
#include "engine/scene_object.h"
#include "foundation/objects/interfaces.h"

namespace Kelvane::Utility {

namespace AA {

// All content is resident, so loads end at once. A test may let them take some frames instead, to
// see that the game can wait:
//     AA::SlowLoading slow(3);
class SlowLoading {
public:
    explicit SlowLoading(int frames);
    ~SlowLoading();
    SlowLoading(const SlowLoading&) = delete;
};

namespace detail {

void BeginLoad(const engine::Identified& asset);
bool IsLoaded(const engine::Identified& asset);
// For whoever can't wait. Fails while the load is under way; false, with a warning, when this had
// to load the asset itself.
bool WasLoaded(const engine::Identified& asset);
engine::Task<> LoadFrames();

template <class T> void Initialise(T& asset) {
    if constexpr (std::derived_from<T, Core::IInitialize<>>) asset.Init();
}

} // namespace detail

// What a field refers to, ready to be used.
namespace AAExtensions {

template <class T> T* GetAsset(const engine::Ref<T>& reference) {
    T* asset = reference.Get();
    if (asset && detail::WasLoaded(*asset)) detail::Initialise(*asset);
    return asset;
}

template <class T> engine::Task<T*> GetAssetAsync(engine::Ref<T> reference) {
    if (reference && detail::IsLoaded(*reference))
        detail::Initialise(*reference);
    else if (reference) {
        detail::BeginLoad(*reference);
        co_await engine::Until([&] { return !reference || detail::IsLoaded(*reference); });
    }
    co_return reference.Get();
}

inline engine::SceneObject* GetGameObject(const engine::Ref<engine::SceneObject>& reference) {
    return GetAsset(reference);
}
inline engine::Task<engine::SceneObject*>
GetGameObjectAsync(engine::Ref<engine::SceneObject> reference) {
    return GetAssetAsync(std::move(reference));
}

} // namespace AAExtensions
} // namespace AA

using namespace AA;

} // namespace Kelvane::Utility

namespace Kelvane {
using namespace Utility;
}
