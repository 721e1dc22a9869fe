/*
 * Keeps the pretended loading state of assets. Without a SlowLoading all counts as loaded; with
 * one, s_loadedAt notes the frame from which each requested asset is ready, and the functions in
 * detail compare it with the current frame.
 */
#include "foundation/flow/asset_util.h"

#include "engine/base/log.h"
#include "engine/content/asset.h"

namespace Kelvane::Utility::AA {

static int s_loadFrames = 0;
static std::unordered_map<engine::Identity, int64_t, engine::IdentityHash> s_loadedAt; // frame

SlowLoading::SlowLoading(int frames) { s_loadFrames = frames; }
SlowLoading::~SlowLoading() {
    // Back to 0, not to an earlier value, so these objects can't be nested.
    s_loadFrames = 0;
    s_loadedAt.clear();
}

static const std::string& NameOf(const engine::Identified& asset) {
    if (const auto* object = dynamic_cast<const engine::SceneObject*>(&asset))
        return object->Name();
    return dynamic_cast<const engine::Asset&>(asset).Key();
}

void detail::BeginLoad(const engine::Identified& asset) {
    // The first request counts: begun in frame 10 with 3 frames, a load ends in frame 13, even if
    // asked for again.
    s_loadedAt.try_emplace(&asset, engine::FrameNumber() + s_loadFrames);
}

bool detail::IsLoaded(const engine::Identified& asset) {
    if (s_loadFrames == 0) return true;
    const auto load = s_loadedAt.find(&asset);
    return load != s_loadedAt.end() && load->second <= engine::FrameNumber();
}

bool detail::WasLoaded(const engine::Identified& asset) {
    if (IsLoaded(asset)) return true;
    // An entry that exists isn't due yet. A new one is due at once, so the next call returns true.
    if (!s_loadedAt.try_emplace(&asset, engine::FrameNumber()).second)
        throw std::runtime_error(NameOf(asset) + " 仍在载入");
    engine::LogWarning("使用了同步载入素材 {}：或许应该考虑预载", NameOf(asset));
    return false;
}

engine::Task<> detail::LoadFrames() {
    for (int i = 0; i < s_loadFrames; i++) co_await engine::NextFrame();
}

} // namespace Kelvane::Utility::AA
