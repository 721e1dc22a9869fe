/*
 * Starts, stops and mixes the game's audio. A caller names a situation or hands over a template,
 * and the manager spawns a copy from its sound or its music pool. Loudness is a product: the
 * global rate times the rate for music or for sounds, times what the weight groups leave of the
 * single object. Running copies are tracked by SpawnRef, which turns empty when that life of the
 * pooled object ends, so a reference held too long never reaches the next life. The level's time
 * scale and its end are answered here too.
 */
#pragma once

#include "data/definitions/enums.h"
#include "foundation/objects/singletons.h"
#include "game/audio/audio_database.h"
#include "game/audio/music_obj.h"

#include <map>

// Plays all music and all sounds of the game, and decides how loud each of them is.
class AudioManager : public Kelvane::SingletonMonoClass<AudioManager> {
    using SoundTemplate = engine::Ref<SoundEffectObj>;
    using MusicTemplate = engine::Ref<MusicObj>;

public:
    enum class TypeOfListenerPos { AtPlayerPos, AtCameraPos };
    // Null does not mean silence. CurBGMType also reports it while the loop started by
    // PlayBossRoomBGM is playing, and right after the dungeon is left, when the old piece is still
    // fading.
    enum class TypeOfBGM {
        Null,
        Theme,
        BornPlace,
        PreHeat,
        Combat_Normal,
        Combat_Boss,
        Title,
        Boss_Intro,
        Boss_Loop
    };
    enum class TypeOfBGMLinkUp { Immediately, WaitForLoopEnd };
    enum class LOOP_MOVE_SE_TYPE { Null, WHEEL };
    enum class ProTypeOfProHit { GeneralPro, Explosion, EnergyPro, Slash, Smash };

    static constexpr std::string_view SEPoolName = "SE";
    static constexpr std::string_view BGMPoolName = "BGM";

    static void Describe(engine::Fields<AudioManager>& fields);

    engine::Pool& SEPool() const;
    engine::Pool& BGMPool() const;
    // Absent while it is loading.
    ::AudioDatabase* AudioDatabase() const { return m_loadedDatabase.Get(); }
    const engine::ReverbLevels& DefaultReverData() const { return m_defaultReverData; }
    SoundTemplate WheelEngineMove() const { return SE_WheelEngineMove; }
    SoundTemplate ChargeRise() const { return m_chargeRise; }

    // ---- Volumes and switches

    float GlobalVolRate() const { return m_GloalVolRate; }
    float BGMVolRate() const { return m_BGMVolRate; }
    float SEVolRate() const { return m_SEVolRate; }
    // A new rate also reaches what is already playing, so a settings slider can be heard while it
    // moves.
    void SetGlobalVolRate(float rate);
    void SetBGMVolRate(float rate);
    void SetSEVolRate(float rate);
    // Both toggles store the given value rather than flip it. A sound that already plays goes on
    // when sounds are forbidden; only new requests come back empty.
    void ToggleBGMPermission(bool isAllowed) { PlayBGMPermission = isAllowed; }
    void ToggleSEPermission(bool isAllowed) { PlaySEPermission = isAllowed; }
    void UpdateListenerPos(engine::Vec3 position);

    // ---- Music

    TypeOfBGM CurBGMType() const { return m_curBGMType; }
    // Null when no music plays. The pointer is to a pooled object, so keep it in a SpawnRef if it
    // must outlive the current call.
    MusicObj* CurPlayingBGM() const { return m_curPlayingBGM.Get(); }
    MusicObj* CurSubBGM() const { return m_curSubBGM.Get(); }
    float BGMFadeTime() const { return m_BGMFadeTime; }

    // WaitForLoopEnd leaves the current piece and its type in place until its loop is over. With
    // nothing playing, or only a piece that is fading out, the new one starts at once. Asking for
    // a piece that already plays leaves it running instead of starting it again.
    void PlayAssignedBGM(TypeOfBGM type, TypeOfBGMLinkUp linkUp);
    void PlayNextBGM(bool isSubBGM);
    void PlayBornPlaceSubBGM();
    void PlayBossRoomBGM(); // the intro once, then the loop
    // A piece stopped with a fade stays spawned until it is silent, but it no longer starts a
    // piece that was waiting for its loop to end.
    void StopCurBGM(MusicObj::TypeOfMusicStop stopType);
    void OnCurBGMEnd(MusicObj& music);

    // Muffle the music by what is going on in the room.
    void SetCurBGMDefaultLFPass();
    // Does nothing when no music plays.
    void SetCurBGMLFPass_TotalPeace();
    void SetCurBGMLFPass_AfterBattle();
    void RecoverCurBGMToOrigin();

    // ---- Sounds

    // One template sounds once at a time: a new request cuts the old one. Absent when there is no
    // template or when sounds are switched off. Without a place it is heard everywhere.
    SoundEffectObj* PlaySEWithOverride(SoundTemplate soundTemplate);
    SoundEffectObj* PlaySEWithOverride(SoundTemplate soundTemplate, engine::Vec3 position);
    // The sound starts at the parent's position.
    SoundEffectObj* PlaySEWithOverride(SoundTemplate soundTemplate, engine::SceneObject& parent);
    void PlayProHitGeneralSE(ProTypeOfProHit kind, engine::Vec3 position);

    // The helper called here decides when a sound may be heard: PlayWhileOngoing stays silent
    // unless the level is being played, while PlaySEWithOverride also works during generation.
    // Pick it with care for a new sound.
    void PlayShieldBreakSE(engine::Vec3 p) { PlayWhileOngoing(AudioShieldBreak, p); }
    void PlayTransportAwaySE(engine::Vec3 p) { PlaySEWithOverride(SE_TransportAway, p); }
    void PlayTransportArriveSE(engine::Vec3 p) { PlaySEWithOverride(SE_TransportArrive, p); }
    void PlayMLabDoorCloseSE(engine::Vec3 p) { PlaySEWithOverride(MLabDoorCloseSEPre, p); }
    void PlayMLabDoorOpenSE(engine::Vec3 p) { PlaySEWithOverride(MLabDoorOpenSEPre, p); }
    SoundEffectObj* PlayMLabWorkingSE(engine::Vec3 p) {
        return PlaySEWithOverride(MLabWorkingSEPre, p);
    }
    void PlayClearRoomSE(engine::Vec3 p) { PlayWhileOngoing(ClearRoomSEPre, p); }
    void PlayEventPortalShowSE(engine::Vec3 p) { PlayWhileOngoing(SE_EventPortalShow, p); }
    void PlayLootBoxOpenSE(engine::Vec3 p) { PlayWhileOngoing(SE_BoxOpen, p); }
    void PlayLootBoxRecycleSE(engine::Vec3 p) { PlayWhileOngoing(SE_BoxRecycle, p); }
    void PlayLootGetSE(ZoDirovu::LootType type, engine::Vec3 position);
    void PlayGetCurrencySE(ZoDirovu::CurrencyType type, engine::Vec3 position);
    void PlayExtraShieldHurtSE(engine::Vec3 p) { PlaySEWithOverride(m_ExtraShieldDamaged, p); }
    SoundEffectObj* PlayAlternatorExistSFX(engine::Vec3 p) {
        return PlaySEWithOverride(m_SFXOnAlternatorExist, p);
    }
    void PlayEnemyDeathVoice(ZoDirovu::ImageClassOfEnemy image, engine::Vec3 position);
    void PlayEnemyDeathExpSFX(ZoDirovu::ImageClassOfEnemy image, engine::Vec3 position);
    SoundEffectObj* PlayBossHitDownSE(engine::Vec3 p) {
        return PlaySEWithOverride(BossHitDownSFXPre, p);
    }
    void PlayPlayerDeadSE();

    void StopAllCurrentSE();
    void StopAllCurrentSEDirectly();
    // Static, so that a sound which outlives the manager can still end without one.
    static void OnSEDespawned(SoundEffectObj& sound);

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    using Sounds = std::vector<SoundTemplate>;

    engine::Routine LoadDatabase();
    void ApplyBGMVolume();
    void ApplySEVolume();
    // With a music rate of 0.4 and a global rate of 0.5 this gives 0.2. Weight is not part of it.
    float FinalBGMVol() const { return m_BGMVolRate * m_GloalVolRate; }
    float FinalSEVol() const { return m_SEVolRate * m_GloalVolRate; }
    void HandleOnChangedTimeScale(float scale);
    void HandleOnLeaveDungeon();

    MusicTemplate TemplateFor(TypeOfBGM type) const;
    MusicObj& SpawnMusic(const MusicObj& musicTemplate);
    SoundEffectObj* PlayWhileOngoing(SoundTemplate soundTemplate, engine::Vec3 position);
    void PlayByImage(ZoDirovu::ImageClassOfEnemy image, const Sounds& mac, const Sounds& bio,
                     engine::Vec3 position);

    void AddToWeightGroup(BasicAudioObj& sound);
    void RemoveFromWeightGroup(BasicAudioObj& sound);
    // Loudness follows the rank of a group, not the weight itself. Groups of weight 1, 5 and 9 get
    // 1, 0.7 and 0.4; once the group of weight 1 is empty, the other two move up to 1 and 0.7.
    void WeightEffect();

    // From the scene
    engine::Ref<engine::SceneObject> ListenerTrans;
    TypeOfListenerPos ListenerPosType{};
    engine::Ref<::AudioDatabase> m_audioDatabase;
    engine::ReverbLevels m_defaultReverData;
    float m_BGMFadeTime = 1.2f;
    MusicTemplate BGM_BornPlaceBGM, BGM_PreHeatA, BGM_Boss_Intro, BGM_Boss_Loop, BGM_Title;
    std::vector<MusicTemplate> BGM_BornPlaceSubBGM, BGM_LevelGroup;
    SoundTemplate AudioShieldBreak, SE_TransportAway, SE_TransportArrive;
    SoundTemplate MLabDoorCloseSEPre, MLabWorkingSEPre, MLabDoorOpenSEPre;
    SoundTemplate ClearRoomSEPre, SE_EventPortalShow, SE_WheelEngineMove;
    SoundTemplate ProHitSFXPre_General, ProHitSFXPre_Exp, ProHitSFXPre_Energy;
    SoundTemplate ProHitSFXPre_Slash, ProHitSFXPre_Smash;
    SoundTemplate SE_BoxOpen, SE_BoxRecycle, SE_GetGear, SE_GetCurrency02, SE_GetCurrency03;
    SoundTemplate m_chargeRise, BossHitDownSFXPre, SE_PlayerDead;
    SoundTemplate m_ExtraShieldDamaged, m_SFXOnAlternatorExist;
    Sounds BioEnemyDeathVoicePreList, MacEnemyDeathVoicePreList;
    Sounds BioEnemyDeathExpSFXPreList, MacEnemyDeathExpSFXPreList;

    bool PlayBGMPermission = true;
    bool PlaySEPermission = true;
    float m_GloalVolRate = 1;
    float m_BGMVolRate = 1;
    float m_SEVolRate = 1;
    // Stays empty until the database has been loaded, which is why AudioDatabase() can return
    // null.
    engine::Ref<::AudioDatabase> m_loadedDatabase;

    engine::SpawnRef<MusicObj> m_curPlayingBGM;
    engine::SpawnRef<MusicObj> m_curSubBGM;
    MusicTemplate NextBGMPreToPlay;
    TypeOfBGM m_curBGMType{};
    TypeOfBGM NextBGMType{};

    std::vector<engine::SpawnRef<SoundEffectObj>> m_CurPlayingSEList;
    std::vector<engine::SpawnRef<MusicObj>> m_CurPlayingMusicList;
    // One entry per template, so the running sound that a new request has to cut can be found
    // directly.
    std::unordered_map<SoundTemplate, engine::SpawnRef<SoundEffectObj>> m_overrideSEs;
    std::map<int, std::vector<engine::SpawnRef<BasicAudioObj>>>
        m_weightAudioGroup; // lightest first
};
