#pragma once

#include "engine/content/catalogue.h"
#include "foundation/flow/async_util.h"
#include "npc/dialogue/single_class_base.h"

#include <deque>

namespace engine {
class SoundClip;
class SoundSource;
} // namespace engine

// The small services that the text player has for itself.
namespace CorvalaSupport {

// Hands out assets by their keys, and copies in the place of templates (T is a SceneObject then).
// What is missing, or no T, is absent.
class ResMgr : public SingleClassBase<ResMgr> {
public:
    template <class T> T* Load(std::string_view name) { return dynamic_cast<T*>(LoadAny(name)); }
    template <class T> void LoadAsync(std::string name, std::function<void(T*)> callback) {
        if (callback)
            Kelvane::AsyncUtil::InvokeNextFrame([=, this] { callback(Load<T>(name)); }, this);
    }
    template <class T>
    void LoadObjectAsyns(engine::Identified& thing, const std::function<void(T*)>& callback) {
        auto* source = dynamic_cast<engine::SceneObject*>(&thing);
        if (callback) callback(dynamic_cast<T*>(source ? &Copy(*source) : &thing));
    }
    static engine::SceneObject& Copy(const engine::SceneObject& source);

private:
    static engine::Identified* LoadAny(std::string_view name);
};

class ScenesMgr : public SingleClassBase<ScenesMgr> {
public:
    // Scenes change at the end of a frame; the callback comes when the new one stands.
    void LoadScene(std::string_view name, std::function<void()> callback);
    // Also raises "ProgressUpdate" until then.
    void LoadSceneAsyn(std::string_view name, std::function<void()> callback);
};

struct PoolData {
    engine::Ref<engine::SceneObject> fatherObj;
    std::deque<engine::Ref<engine::SceneObject>> PoolList; // the oldest first
};

// Keeps objects asleep until they are needed again, by the keys of their templates.
class CachePool : public SingleClassBase<CachePool> {
public:
    using Callback = std::function<void(engine::SceneObject*)>;

    void GetObject(const std::string& name, Callback callback); // a new one comes a frame later
    void PutObject(const std::string& name, engine::SceneObject& object);
    void Clear();

private:
    std::map<std::string, PoolData> PoolDic;
    engine::Ref<engine::SceneObject> Pool;
};

// It knows nothing of the player's volumes.
class AudioMgr : public SingleClassBase<AudioMgr> {
public:
    using Callback = std::function<void(engine::SoundSource&)>;

    void PlayBackMusic(const std::string& name);
    void PauseBackMusic();
    void StopBackMusic();
    void ChangeBGMValue(float volume);

    void PlayAudio(const std::string& name, float volume, bool isLoop, Callback callback = {});
    void PlayAudio(engine::SoundClip& clip, float volume, bool isLoop, Callback callback = {});
    static void ChangeAudioVolume(engine::SoundSource* source, float volume);

    // Of those that loop.
    void ChangeAllAudioVolumeTo(float volume);
    void ChangeAllAudioVolumeByRatio(float ratio);
    void StopAudio(engine::SoundSource& source);

    void OnFrame() override;

private:
    engine::Ref<engine::SoundSource> BGMusic;
    float BGMVolume = 1;
    engine::Ref<engine::SceneObject> SoundObj;
    engine::Ref<engine::SoundSource> m_oneShots;
    std::vector<engine::Ref<engine::SoundSource>> SoundList;
};

} // namespace CorvalaSupport
