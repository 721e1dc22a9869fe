/*
 * Plays the game's music and sound effects from two pools and keeps their volume, pitch and weight
 * in step. Music goes from PlayAssignedBGM through NextBGMPreToPlay to PlayNextBGM and SpawnMusic;
 * effects go through the PlaySEWithOverride overloads, the last of which spawns them. What these
 * spawn is entered in a list of playing objects and in a weight group, and OnCurBGMEnd or
 * OnSEDespawned takes it out again. OnCreate has to run first, as it makes both pools and reads
 * the volume options.
 */
#include "game/audio/audio_manager.h"

#include "actors/player/player.h"
#include "data/options/gameplay_setting.h"
#include "engine/fields.h"
#include "foundation/collections/sequences.h"
#include "foundation/flow/asset_util.h"
#include "game/flow/level/level_dungeon.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_settings.h"
#include "game/stage/camera_manager.h"

using engine::SpawnRef;
using engine::Vec3;
using Kelvane::EnumerableExtensions::PickRandom;
using ZoDirovu::CurrencyType;
using ZoDirovu::DungeonLevel;
using ZoDirovu::ImageClassOfEnemy;
using ZoDirovu::LootType;

// What each group of heavier sounds loses to the lighter ones.
static constexpr float k_weightStep = 0.3f;

void AudioManager::Describe(engine::Fields<AudioManager>& fields) {
    using A = AudioManager;
    fields.Add<&A::ListenerTrans, &A::ListenerPosType, &A::m_audioDatabase, &A::BGM_BornPlaceBGM,
               &A::BGM_BornPlaceSubBGM, &A::BGM_PreHeatA, &A::BGM_LevelGroup, &A::BGM_Boss_Intro,
               &A::BGM_Boss_Loop, &A::BGM_Title, &A::AudioShieldBreak, &A::SE_TransportAway,
               &A::SE_TransportArrive, &A::MLabDoorCloseSEPre, &A::MLabWorkingSEPre,
               &A::MLabDoorOpenSEPre, &A::ClearRoomSEPre, &A::SE_EventPortalShow,
               &A::SE_WheelEngineMove, &A::ProHitSFXPre_General, &A::ProHitSFXPre_Exp,
               &A::ProHitSFXPre_Energy, &A::ProHitSFXPre_Slash, &A::ProHitSFXPre_Smash,
               &A::SE_BoxOpen, &A::SE_GetGear, &A::SE_GetCurrency02, &A::SE_GetCurrency03,
               &A::SE_BoxRecycle, &A::BossHitDownSFXPre, &A::m_ExtraShieldDamaged,
               &A::m_SFXOnAlternatorExist, &A::SE_PlayerDead, &A::BioEnemyDeathVoicePreList,
               &A::MacEnemyDeathVoicePreList, &A::BioEnemyDeathExpSFXPreList,
               &A::MacEnemyDeathExpSFXPreList>();
    // These three are registered under names of their own, so renaming the member does not change
    // the name of the field.
    fields.AddAs<&A::m_BGMFadeTime>("BGMFadeTime");
    fields.AddAs<&A::m_defaultReverData>("DefaultReverData");
    fields.AddAs<&A::m_chargeRise>("ChargeRise");
}

// ---- Start and frame

// There is none on the title.
static bool IsLevelOngoing() {
    return MainLevelScene::Instance() && MainLevelScene::Instance()->IsOngoing();
}

static bool IsAtBornPlace() {
    const MainLevelScene* level = MainLevelScene::Instance();
    return level && level->GamePart() == PartOfGame::AtBornPlace;
}

void AudioManager::OnCreate() {
    SingletonMonoClass::OnCreate();
    // The load is a coroutine, so m_loadedDatabase may still be empty when OnCreate returns.
    Start(LoadDatabase());
    for (std::string_view name : {BGMPoolName, SEPoolName})
        engine::Pool::Create(name, &engine::SceneObject::Create(name, &Object()));
    const auto& options = ZoDirovu::GameSettings::Get<ZoDirovu::GameplaySetting>().Value();
    // These two rates are set directly; SetGlobalVolRate then applies all three in one pass.
    m_BGMVolRate = options.bgmVol;
    m_SEVolRate = options.seVol;
    SetGlobalVolRate(options.globalVol);
    Object().KeepOverScenes();
}

engine::Routine AudioManager::LoadDatabase() {
    m_loadedDatabase = co_await Kelvane::AAExtensions::GetAssetAsync(m_audioDatabase);
}

void AudioManager::OnFirstFrame() {
    MainLevelScene::OnChangedTimeScale.Connect(this, &AudioManager::HandleOnChangedTimeScale);
    MainLevelScene::OnLeaveDungeon.Connect(this, [this](auto) { HandleOnLeaveDungeon(); });
}

void AudioManager::OnFrame() {
    const Player* player = Player::Current();
    // Without a player the listener stays where it was, even if it follows the camera.
    if (!player) return;
    const bool atPlayer = ListenerPosType == TypeOfListenerPos::AtPlayerPos;
    const engine::SceneObject& ear =
        atPlayer ? player->Object() : CameraManager::Instance()->MainCamera().Object();
    UpdateListenerPos(ear.Position().XY());
}

void AudioManager::UpdateListenerPos(Vec3 position) {
    if (ListenerTrans) ListenerTrans->SetPosition(position);
}

engine::Pool& AudioManager::SEPool() const { return *engine::Pool::Find(SEPoolName); }
engine::Pool& AudioManager::BGMPool() const { return *engine::Pool::Find(BGMPoolName); }

void AudioManager::HandleOnLeaveDungeon() {
    StopAllCurrentSEDirectly();
    // The node is fetched while the pool still exists, and the new pool takes it over.
    engine::SceneObject* node = SEPool().Node();
    engine::Pool::Destroy(SEPoolName);
    engine::Pool::Create(SEPoolName, node);
    StopCurBGM(MusicObj::TypeOfMusicStop::FadeGradually);
}

// Sounds stand still with the game; music plays on.
void AudioManager::HandleOnChangedTimeScale(float scale) {
    for (const auto& sound : m_CurPlayingSEList)
        if (sound) sound->Source().SetPitch(scale);
    // At scale 0 the sounds get pitch 0 while the music keeps its last pitch; at 0.5 both get 0.5.
    if (scale == 0) return;
    for (const auto& music : m_CurPlayingMusicList)
        if (music) music->Source().SetPitch(scale);
}

// ---- Volumes

void AudioManager::SetGlobalVolRate(float rate) {
    m_GloalVolRate = rate;
    ApplyBGMVolume();
    ApplySEVolume();
}

void AudioManager::SetBGMVolRate(float rate) {
    m_BGMVolRate = rate;
    ApplyBGMVolume();
}

void AudioManager::SetSEVolRate(float rate) {
    m_SEVolRate = rate;
    ApplySEVolume();
}

// Reaches only the music that is playing now; later tracks get the current volume in SpawnMusic.
void AudioManager::ApplyBGMVolume() {
    for (const auto& music : m_CurPlayingMusicList)
        if (music) music->UpdateVolumeByOriginRate(FinalBGMVol());
}

void AudioManager::ApplySEVolume() {
    for (const auto& sound : m_CurPlayingSEList)
        if (sound) sound->UpdateVolumeByOriginRate(FinalSEVol());
}

// ---- Weight groups

void AudioManager::AddToWeightGroup(BasicAudioObj& sound) {
    auto& group = m_weightAudioGroup[sound.Weight()];
    group.emplace_back(&sound);
    WeightEffect();
}

void AudioManager::RemoveFromWeightGroup(BasicAudioObj& sound) {
    // The weight must be the same as when the sound was added, or it is looked for in the wrong
    // group and stays in its own.
    const auto group = m_weightAudioGroup.find(sound.Weight());
    if (group == m_weightAudioGroup.end()) return;
    std::erase(group->second, SpawnRef(&sound));
    WeightEffect();
}

// Gives each group that has live sounds a factor, in the order of the map: the first gets 1, the
// second 0.7, the third 0.4. An empty group takes no step, so with weights 1, 2 and 3 and nothing
// left in 2, the third group gets 0.7. A group that fills or empties shifts those after it, which
// is why every add and remove ends here.
void AudioManager::WeightEffect() {
    float factor = 1;
    for (auto& [weight, sounds] : m_weightAudioGroup) {
        // Sounds may also end with the object that they hang on.
        std::erase_if(sounds, [](const auto& sound) { return !sound; });
        if (sounds.empty()) continue; // it stays, to allocate nothing
        for (const auto& sound : sounds) sound->UpdateVolumeByWeight(factor, false);
        factor -= k_weightStep;
    }
}

// ---- Music

AudioManager::MusicTemplate AudioManager::TemplateFor(TypeOfBGM type) const {
    switch (type) {
    case TypeOfBGM::BornPlace:
        return BGM_BornPlaceBGM;
    case TypeOfBGM::PreHeat:
        return BGM_PreHeatA;
    case TypeOfBGM::Combat_Normal:
        return PickRandom(BGM_LevelGroup);
    case TypeOfBGM::Title:
        return BGM_Title;
    case TypeOfBGM::Boss_Intro:
        return BGM_Boss_Intro;
    case TypeOfBGM::Boss_Loop:
        return BGM_Boss_Loop;
    // These types have no track, and PlayAssignedBGM stops at the null.
    case TypeOfBGM::Null:
    case TypeOfBGM::Theme:
    case TypeOfBGM::Combat_Boss:
        return nullptr;
    }
    return nullptr;
}

// A track that is fading away has no loop end to wait for.
static bool Plays(const SpawnRef<MusicObj>& music) { return music && !music->IsEnding(); }

static bool HasSeenALevel() {
    const LevelDungeon* dungeon = LevelDungeon::Current();
    return dungeon && dungeon->CurrentLevel() != DungeonLevel::Null;
}

// Asking for the current type again changes nothing, so callers may repeat a request without
// restarting the track. Before a first level has been seen, PreHeat becomes Combat_Normal, and the
// second call repeats the check against the current type. A type without a track leaves the
// current music playing but clears what was to follow it.
void AudioManager::PlayAssignedBGM(TypeOfBGM type, TypeOfBGMLinkUp linkUp) {
    if (!PlayBGMPermission || type == m_curBGMType) return;
    if (type == TypeOfBGM::PreHeat && !HasSeenALevel())
        return PlayAssignedBGM(TypeOfBGM::Combat_Normal, linkUp);
    if (type == TypeOfBGM::BornPlace && !Plays(m_curSubBGM)) PlayBornPlaceSubBGM();
    NextBGMPreToPlay = TemplateFor(type);
    if (!NextBGMPreToPlay) return;

    NextBGMType = type;
    const bool plays = Plays(m_curPlayingBGM);
    // The current track plays on and m_curBGMType keeps its value; the change is left to a later
    // PlayNextBGM(false).
    if (plays && linkUp == TypeOfBGMLinkUp::WaitForLoopEnd)
        return m_curPlayingBGM->AddFlagToWaitLoopEnd();
    if (plays) m_curPlayingBGM->StopMusic(MusicObj::TypeOfMusicStop::Immediately);
    PlayNextBGM(false);
}

MusicObj& AudioManager::SpawnMusic(const MusicObj& musicTemplate) {
    MusicObj& music = BGMPool().Spawn(musicTemplate, {});
    music.UpdateVolumeByOriginRate(FinalBGMVol());
    // Both entries are needed: the list carries volume and pitch changes, the group carries the
    // weight factor.
    m_CurPlayingMusicList.emplace_back(&music);
    AddToWeightGroup(music);
    return music;
}

void AudioManager::PlayNextBGM(bool isSubBGM) {
    if (!PlayBGMPermission || !NextBGMPreToPlay) return;
    // The sub track picks its own successor at random, and only while the player is at the born
    // place; NextBGMPreToPlay stays as it is for the main track.
    if (isSubBGM) {
        if (IsAtBornPlace()) PlayBornPlaceSubBGM();
        return;
    }
    m_curPlayingBGM = &SpawnMusic(*NextBGMPreToPlay);
    m_curBGMType = NextBGMType;
}

void AudioManager::PlayBornPlaceSubBGM() {
    const MusicTemplate music = PickRandom(BGM_BornPlaceSubBGM);
    if (!music) return;
    m_curSubBGM = &SpawnMusic(*music);
    m_curSubBGM->AddFlagToWaitLoopEnd();
}

// Starts the intro and queues the loop behind it. The loop may be set only after PlayNextBGM,
// which reads the same field and would otherwise start with it. NextBGMType is Null for both, so
// m_curBGMType becomes Null and a later request for a real type is not mistaken for the one that
// is playing.
void AudioManager::PlayBossRoomBGM() {
    NextBGMPreToPlay = BGM_Boss_Intro;
    NextBGMType = TypeOfBGM::Null;
    if (m_curPlayingBGM) m_curPlayingBGM->StopMusic(MusicObj::TypeOfMusicStop::Immediately);
    PlayNextBGM(false);
    if (m_curPlayingBGM) m_curPlayingBGM->AddFlagToWaitLoopEnd();
    NextBGMPreToPlay = BGM_Boss_Loop;
}

void AudioManager::StopCurBGM(MusicObj::TypeOfMusicStop stopType) {
    // Without this reset, asking for the same type after a stop would return at once. A fading
    // track no longer counts as playing, so the next one starts beside it without waiting.
    m_curBGMType = TypeOfBGM::Null;
    if (m_curPlayingBGM) m_curPlayingBGM->StopMusic(stopType);
    if (m_curSubBGM) m_curSubBGM->StopMusic(stopType);
}

void AudioManager::OnCurBGMEnd(MusicObj& music) {
    // A track that has already been replaced matches neither pointer, so its late end does not
    // clear its successor, but it still leaves the list and its group.
    if (m_curPlayingBGM == &music)
        m_curPlayingBGM = nullptr;
    else if (m_curSubBGM == &music)
        m_curSubBGM = nullptr;
    std::erase(m_CurPlayingMusicList, SpawnRef(&music));
    RemoveFromWeightGroup(music);
}

// This and the next three act on the main track only; the sub track keeps its sound.
void AudioManager::SetCurBGMDefaultLFPass() {
    if (m_curPlayingBGM) m_curPlayingBGM->EnterLFPassDefaultly();
}
void AudioManager::SetCurBGMLFPass_TotalPeace() {
    if (m_curPlayingBGM) m_curPlayingBGM->SetLowFrequencyFilter(800, 2.6f);
}
void AudioManager::SetCurBGMLFPass_AfterBattle() {
    if (m_curPlayingBGM) m_curPlayingBGM->SetLowFrequencyFilter(1500, 3.6f);
}
void AudioManager::RecoverCurBGMToOrigin() {
    if (m_curPlayingBGM) m_curPlayingBGM->ExitLFPassDefaultly();
}

// ---- Sounds

SoundEffectObj* AudioManager::PlaySEWithOverride(SoundTemplate soundTemplate) {
    // The overloads lead into each other, down to the one with a parent, so permission, override
    // and registration are handled in one place.
    SoundEffectObj* sound = PlaySEWithOverride(soundTemplate, Vec3());
    if (sound) sound->Source().SetReach(0);
    return sound;
}

SoundEffectObj* AudioManager::PlaySEWithOverride(SoundTemplate soundTemplate, Vec3 position) {
    SoundEffectObj* sound = PlaySEWithOverride(soundTemplate, *SEPool().Node());
    if (sound) sound->Object().SetPosition(position);
    return sound;
}

// Keeps at most one sound per template in play: the last one is stopped before the new one is
// spawned. Returns null for an empty template or without permission, so callers have to check the
// result.
SoundEffectObj* AudioManager::PlaySEWithOverride(SoundTemplate soundTemplate,
                                                 engine::SceneObject& parent) {
    if (!soundTemplate || !PlaySEPermission) return nullptr;
    if (const auto last = m_overrideSEs[soundTemplate]) last->StopAndDespawnDirectly();
    auto& sound = SEPool().Spawn(*soundTemplate, parent.Position(), 0, &parent);
    m_overrideSEs[soundTemplate] = &sound;
    sound.UpdateVolumeByOriginRate(FinalSEVol());
    m_CurPlayingSEList.emplace_back(&sound);
    AddToWeightGroup(sound);
    return &sound;
}

SoundEffectObj* AudioManager::PlayWhileOngoing(SoundTemplate soundTemplate, Vec3 position) {
    return IsLevelOngoing() ? PlaySEWithOverride(soundTemplate, position) : nullptr;
}

void AudioManager::PlayProHitGeneralSE(ProTypeOfProHit kind, Vec3 position) {
    const SoundTemplate sounds[] = {ProHitSFXPre_General, ProHitSFXPre_Exp, ProHitSFXPre_Energy,
                                    ProHitSFXPre_Slash, ProHitSFXPre_Smash};
    // The kind is the index, so the array must keep the order of ProTypeOfProHit. A value past the
    // end plays nothing, nor does a negative one, which turns into a huge size_t.
    if (size_t(kind) < std::size(sounds)) PlayWhileOngoing(sounds[size_t(kind)], position);
}

void AudioManager::PlayLootGetSE(LootType type, Vec3 position) {
    if (type == LootType::Equipment) PlayWhileOngoing(SE_GetGear, position);
}

void AudioManager::PlayGetCurrencySE(CurrencyType type, Vec3 position) {
    if (type == CurrencyType::SecrectData) PlayWhileOngoing(SE_GetCurrency02, position);
    if (type == CurrencyType::DizedevEmblem) PlayWhileOngoing(SE_GetCurrency03, position);
}

void AudioManager::PlayByImage(ImageClassOfEnemy image, const Sounds& mac, const Sounds& bio,
                               Vec3 position) {
    if (image == ImageClassOfEnemy::Null) return;
    // Whatever is neither Null nor Biological takes the mac list. Unlike the hit sounds, these do
    // not ask whether the level is ongoing.
    PlaySEWithOverride(PickRandom(image == ImageClassOfEnemy::Biological ? bio : mac), position);
}

void AudioManager::PlayEnemyDeathVoice(ImageClassOfEnemy image, Vec3 position) {
    PlayByImage(image, MacEnemyDeathVoicePreList, BioEnemyDeathVoicePreList, position);
}

void AudioManager::PlayEnemyDeathExpSFX(ImageClassOfEnemy image, Vec3 position) {
    PlayByImage(image, MacEnemyDeathExpSFXPreList, BioEnemyDeathExpSFXPreList, position);
}

// Nothing cuts or softens this one.
void AudioManager::PlayPlayerDeadSE() {
    const auto* player = Player::Current();
    if (!SE_PlayerDead || !PlaySEPermission || !player) return;
    // Spawned past PlaySEWithOverride and entered nowhere, so time scale, later volume changes,
    // weights and StopAllCurrentSE pass it by. Despawning the whole pool still ends it.
    SEPool().Spawn(*SE_PlayerDead, player->Position()).UpdateVolumeByOriginRate(FinalSEVol());
}

void AudioManager::StopAllCurrentSE() {
    // Walks over a copy, because a sound that despawns meanwhile is erased from the list by
    // OnSEDespawned.
    for (const auto& sound : std::vector(m_CurPlayingSEList))
        if (sound) sound->StopAndDespawnSE();
}

void AudioManager::StopAllCurrentSEDirectly() {
    SEPool().DespawnAll();
    // The weight groups are not cleared here; WeightEffect drops dead entries the next time it
    // runs.
    m_CurPlayingSEList.clear();
}

// Has to be called while the sound still exists, since its weight is read to find the group.
void AudioManager::OnSEDespawned(SoundEffectObj& sound) {
    AudioManager* manager = Find();
    if (!manager) return; // the program ends, and it went first
    std::erase(manager->m_CurPlayingSEList, SpawnRef(&sound));
    manager->RemoveFromWeightGroup(sound);
}
