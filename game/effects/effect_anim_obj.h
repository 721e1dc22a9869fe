#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"
#include "engine/routine.h"
#include "engine/tween/tween.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class ParticleEmitter;
class SpriteRenderer;
} // namespace engine

class BasicAvatar;
class BasicObj;
class EffectAnimEvent;
class SoundEffectObj;

// Where all effects come from and go back to.
engine::Pool& EffectPool();

// A short-lived visual effect: muzzle fire, a hit, an explosion, a mark on an actor. It is spawned
// from the effect pool and ends by itself: after a fixed time, or when its clip says so.
class EffectAnimObj : public engine::Component {
public:
    enum class StateOfSpawn { Null, Despawned, Spawned };
    enum class TypeOfSyncWithObjSort { CoverTarget, UnderTarget };
    enum class AxisOfStretch { StretchX, StretchY };

    static constexpr int k_order = 100; // after the sprites were sorted by height
    static void Describe(engine::Fields<EffectAnimObj>& fields);

    StateOfSpawn SpawnState() const { return m_spawnState; }
    bool IsSpawned() const { return m_spawnState == StateOfSpawn::Spawned; }

    // The ordinary end: particles die out or the sprite fades first, as the template says.
    virtual void DisappearSelf();
    void TriggerRecycleOutside(); // by the clip for it, if there is one
    virtual void DetachFromTargetAva();
    virtual void NoneParaFun01() {} // at the key frame of its clip

    void StarttoFollowTrans(engine::SceneObject& target);
    void StopFollowing();
    void StartToSyncTowardWithTrans(engine::SceneObject& target);
    void StopSyncToward();
    void SetEffectToward(engine::Vec3 direction);
    void SetPositionBtwTwo(engine::Vec3 a, engine::Vec3 b);
    void FlipOnXAxis(int index); // 2 mirrors, 1 doesn't
    void FlipOnYAxis(int index);
    void CorrectYAxisFlipByToward();
    void SetMySpriteSize(float length, float width);

    void ChangeAnimSpeed(float speed);
    void PlayAnim(const std::string& clipName);
    void PlayTargetStateAnim(const std::string& stateName); // nothing without an animator
    void PlayMyParticle();
    void StopMyParticle();

    virtual void AssignSpriteRenderSort(int index);
    void AssignParticleRenderSort(int index);
    void SyncRenderSortWithAnObj(BasicObj& target,
                                 TypeOfSyncWithObjSort type = TypeOfSyncWithObjSort::CoverTarget,
                                 int changeParam = 5);
    void StopSyncRender();

    void AttachToAvatar(BasicAvatar& avatar);

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnFrame() override;
    void OnLateFrame() override;

    bool IfEndByFixTime = false;
    float LastTime = 1; // seconds
    bool IfSetParentWhenDespawn = true;
    engine::Ref<engine::SpriteRenderer> MySprite;
    engine::Ref<engine::Animator> MyAnimator;
    engine::Ref<engine::ParticleEmitter> MyParticle;
    std::vector<engine::Ref<engine::ParticleEmitter>> ParticleSysList;
    engine::Ref<EffectAnimEvent> MyEffectAnimEvent;
    bool IfDespawnByFade = false;
    float DespawnDelayTime = 1; // seconds to fade, or for the last particles
    bool IfParticleRotateWithObj = false;
    engine::Ref<engine::SceneObject> ParticleSyncRotTrans;
    float ParticleSyncRotOffsetAngle = 0;
    bool IfKeepStretchOneAxis = false;
    AxisOfStretch StretchAxis = AxisOfStretch::StretchX;
    float StretchAxisOriValue = 0.05f;
    float StretchAxisTargetValue = 1;
    float FinishStretchTime = 1;
    bool IfDoAlphaBounceInLife = false;
    float MinAlphaForBounceTw = 0.2f;
    float MaxAlphaForBounceTw = 1;
    float AlphaDownTime = 0.75f;
    float AlphaUpTime = 0.75f;
    engine::Ref<SoundEffectObj> OnceSFXPre;
    engine::Ref<SoundEffectObj> LifeTimeSFXPre;
    std::string DisappearClipName;

protected:
    virtual void InitSelfData(); // at each spawn

    // Frames are for those effects that do more than play a clip: the others are disabled while
    // they live, which stops neither clips nor routines.
    virtual bool NeedsFrames() const;
    void UpdateFrames() { SetEnabled(NeedsFrames()); }

private:
    template <class Call> void ForEachParticle(Call call) const;
    void BounceAlpha();
    engine::Routine DespawnAfterParticles();
    void DespawnFinally();

    StateOfSpawn m_spawnState = StateOfSpawn::Null;
    engine::Pool* m_pool = nullptr; // while it is spawned
    float m_passedTime = 0;
    engine::SpawnRef<engine::SceneObject> m_followingTrans;
    engine::SpawnRef<engine::SceneObject> m_transSyncToward;
    engine::SpawnRef<BasicAvatar> m_attachedAva;
    engine::SpawnRef<BasicObj> m_targetRenderSyncObj;
    TypeOfSyncWithObjSort m_syncWithObjSortType = TypeOfSyncWithObjSort::CoverTarget;
    int m_changeParam = 0; // how far above or below
    engine::SpawnRef<SoundEffectObj> m_lifeTimeSFX;
    engine::Tween m_stretchAxisTw;
    engine::Tween m_alphaBounceTw;
    engine::Tween m_fade;
    engine::RoutineHandle m_particleEnd;
};
