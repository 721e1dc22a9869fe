/*
 * Loads assets and scenes, reuses scene objects and plays sounds for the text player. CachePool
 * and AudioMgr get what they lack through ResMgr, whose LoadAsync answers a frame later, so they
 * look again at what may have gone in the meantime. Scene objects are held by references that turn
 * empty when the object is destroyed, and the parents and sound sources are made anew on the next
 * use. AudioMgr owns one source for music, one for all single sounds and one for each loop.
 */
#include "npc/dialogue/support_singletons.h"

#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_source.h"
#include "engine/templates.h"
#include "engine/world.h"
#include "game/flow/flow.h"
#include "npc/dialogue/event_center.h"

namespace CorvalaSupport {

using engine::SceneObject;
using engine::SoundClip;
using engine::SoundSource;

// ---- ResMgr

SceneObject& ResMgr::Copy(const SceneObject& source) { return engine::Instantiate(source); }

engine::Identified* ResMgr::LoadAny(std::string_view name) {
    auto& catalogue = engine::Catalogue::Get();
    if (!catalogue.Has(name)) return nullptr;
    auto& asset = catalogue.Load<engine::Asset>(name);
    // A template gives a new copy on each call, while any other asset is the catalogue's own and
    // shared by all who load it.
    if (auto* source = dynamic_cast<engine::Template*>(&asset)) return &Copy(source->Root());
    return &asset;
}

// ---- ScenesMgr

void ScenesMgr::LoadScene(std::string_view name, std::function<void()> callback) {
    auto& world = engine::World::Current();
    const auto scenes = GameScenes();
    const auto scene = std::ranges::find(scenes, name, &engine::SceneSource::name);
    // Thrown before anything has changed, so an unknown name leaves the present scene running.
    if (scene == scenes.end()) throw std::out_of_range("there is no scene " + std::string(name));
    world.LoadScene(int(scene - scenes.begin()));
    // Connecting after the request is early enough, because the scene changes only at the end of
    // the frame. The connection serves once, so later changes do not call it again.
    if (callback) world.OnSceneChanged.ConnectOnce(this, [=](const std::string&) { callback(); });
}

void ScenesMgr::LoadSceneAsyn(std::string_view name, std::function<void()> callback) {
    LoadScene(name, std::move(callback));
    EventCenter::GetInstance().EventTriggered("ProgressUpdate", 0.0f); // it takes this one frame
}

// ---- CachePool

void CachePool::GetObject(const std::string& name, Callback callback) {
    auto& waiting = PoolDic[name].PoolList;
    // This must come before the front is used, since an empty reference there could not be woken.
    std::erase(waiting, nullptr); // gone with their scene
    if (waiting.empty())
        return ResMgr::GetInstance().LoadAsync<SceneObject>(name, [=](SceneObject* made) {
            if (made) made->SetName(name);
            if (callback) callback(made);
        });

    SceneObject& oldest = *waiting.front();
    // It leaves the list before the callback runs, so a callback that asks for the same key gets
    // another object. A waiting object is handed over within this call, unlike a new one.
    waiting.pop_front();
    oldest.SetParent(nullptr);
    oldest.SetActive(true);
    if (callback) callback(&oldest);
}

void CachePool::PutObject(const std::string& name, SceneObject& object) {
    if (!Pool) Pool = &SceneObject::Create("Pool");
    PoolData& cache = PoolDic[name];
    // Each key has its own parent below the common one, named after the first object that is put
    // there.
    if (!cache.fatherObj) cache.fatherObj = &SceneObject::Create(object.Name(), Pool.Get());
    object.SetActive(false);
    object.SetParent(cache.fatherObj.Get());
    cache.PoolList.push_back(&object);
}

void CachePool::Clear() {
    PoolDic.clear();
    Pool = nullptr;
}

// ---- AudioMgr

static void PlayLooped(SoundSource& source, SoundClip* clip, float volume) {
    source.SetClip(clip);
    source.SetVolume(volume);
    source.SetLoops(true);
    source.Play();
}

void AudioMgr::PlayBackMusic(const std::string& name) {
    if (!BGMusic) BGMusic = &SceneObject::Create("BGMusic").Add<SoundSource>();
    ResMgr::GetInstance().LoadAsync<SoundClip>(name, [this](SoundClip* clip) {
        // The source may have gone with its scene since the request. The volume is read only now,
        // so a change made in between counts.
        if (BGMusic) PlayLooped(*BGMusic, clip, BGMVolume);
    });
}

void AudioMgr::PauseBackMusic() {
    if (BGMusic) BGMusic->Pause();
}

void AudioMgr::StopBackMusic() {
    if (BGMusic) BGMusic->Stop();
}

void AudioMgr::ChangeBGMValue(float volume) {
    // Kept even when no music plays, for the next piece to start with.
    BGMVolume = volume;
    ChangeAudioVolume(BGMusic.Get(), volume);
}

void AudioMgr::PlayAudio(const std::string& name, float volume, bool isLoop, Callback callback) {
    ResMgr::GetInstance().LoadAsync<SoundClip>(name, [=, this](SoundClip* clip) {
        if (clip) PlayAudio(*clip, volume, isLoop, callback);
    });
}

void AudioMgr::PlayAudio(SoundClip& clip, float volume, bool isLoop, Callback callback) {
    if (!SoundObj) {
        SoundObj = &SceneObject::Create("Sound");
        m_oneShots = &SoundObj->Add<SoundSource>();
    }
    // A loop needs a source of its own, because its volume and its end are its own. Single sounds
    // share one source and bring their volume with the call, so that source's own volume stays as
    // it is.
    SoundSource& source = isLoop ? SoundObj->Add<SoundSource>() : *m_oneShots;
    if (isLoop) {
        PlayLooped(source, &clip, volume);
        SoundList.push_back(&source);
    } else
        source.PlayOnce(clip, volume);
    if (callback) callback(source);
}

void AudioMgr::ChangeAudioVolume(SoundSource* source, float volume) {
    if (source) source->SetVolume(volume);
}

void AudioMgr::ChangeAllAudioVolumeTo(float volume) {
    for (const auto& source : SoundList) ChangeAudioVolume(source.Get(), volume);
}

void AudioMgr::ChangeAllAudioVolumeByRatio(float ratio) {
    // The ratio applies to the present volume: 0.8 becomes 0.4 with 0.5, and 0.8 again with 2.
    // After a ratio of 0 no other ratio brings the sound back.
    for (const auto& source : SoundList)
        if (source) source->SetVolume(source->Volume() * ratio);
}

void AudioMgr::StopAudio(SoundSource& source) {
    // Only loops are in the list, so the music and the shared source are left alone when they are
    // passed here.
    if (std::erase(SoundList, &source) == 0) return;
    source.Stop();
    source.Destroy();
}

void AudioMgr::OnFrame() {
    // Loops that were stopped from outside are destroyed here too, so whoever still holds a
    // reference finds it empty afterwards.
    std::erase_if(SoundList, [](const engine::Ref<SoundSource>& source) {
        const bool isOver = !source || !source->IsPlaying();
        if (isOver && source) source->Destroy();
        return isOver;
    });
}

} // namespace CorvalaSupport
