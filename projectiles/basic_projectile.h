#pragma once

#include "data/definitions/definitions.h"
#include "engine/routine.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"
#include "projectiles/abstract_projectile.h"
#include "projectiles/homing.h"
#include "projectiles/table/projectile_model.h"

#include <optional>

namespace engine {
class Trail;
struct Hit;
struct Shape;
} // namespace engine

class BasicObj;
class BasicProAction;
class BasicProHitBunkerAction;
class IBreakableObj;
class ProActOnUpdateBegin;
class ProShell;
struct SourceRef;

// Every shot, blow and blast of the game. It flies along its right axis, finds what it hits by the
// contacts of its colliders or, when it is fast, by a ray, and hands each hit to its actions: they
// decide about damage, and whether that was its end.
class BasicProjectile : public AbstractProjectile {
public:
    enum class LvOfHurtToHostilePro { Null, Lv1, Lv2 };
    enum class TypeOfProSelfMove { FreeSelfMove, BanSelfMove };
    enum class TypeOfHitBackVec { ProTowardVec, BloomVec, HVVec, SuckVec, VerVec, HorVec };

    using Actions = std::vector<engine::Ref<BasicProAction>>;
    using Effect = engine::Ref<EffectAnimObj>;
    using Sound = engine::Ref<SoundEffectObj>;

    static void Describe(engine::Fields<BasicProjectile>& fields);

    // Both lose their listeners with every life.
    engine::Signal<> OnOpenCollisionEvent;
    engine::Signal<> OnCloseCollisionEvent;

    // Makes a template of a sleeping copy of a row's logic and a sleeping copy of its shell.
    void AssembleShellAndLogic(ProShell& visShell, const ProjectileModel& proData,
                               float weaponHeatIncreas);

    // ---- Flight

    bool IsWorking() const { return m_life.isWorking; }
    bool CanMove() const { return m_life.canMove; }
    void SetCanMove(bool can) { m_life.canMove = can; }
    void SetTimeScaleParam(float factor) { m_life.timeScale = factor; }
    bool IfUseRayDetect() const { return UseRayDetect; }
    bool IfCanBeForcedToMove() const { return CanBeForcedToMove; }
    void BeForcedToMove(engine::Vec2 vec, float velocity); // for one physics step

    engine::SceneObject* CurTrackObj() const { return m_homing.Target(); }
    void AssignTrackData(engine::SceneObject& target, float rotateSpd, float delayTime);
    void AssignTrackData(engine::SceneObject& target, float rotateSpd, float delayTime,
                         float lastTime);
    void SetIfCircusTrack(bool sways) { CircusTrack = sways; }

    int CurMaxBounceTimes() const { return m_life.maxBounces; }
    void AssginBounceEffect(int maxtimes); // 4 at most
    void PassiveBounce(engine::Vec2 normal);

    void StartFollowTargetTrans(engine::SceneObject& targetTrans) final;
    void StartSyncTowardWithATrans(engine::SceneObject& targetTrans) final;

    // A bullet that was launched inside a wall stands still, and ends two frames later.
    bool SpawnInObsFlag() const { return m_life.isSpawnedInObs; }
    virtual void SetAsSpawnInObs();
    void SetAsNotSpawnInObs();

    // ---- Hits

    bool CanJudgeTrigger() const { return m_life.canJudge; }
    // Those whom it won't hit again, as a melee range or on the owner's layer.
    const std::vector<engine::SpawnRef<BasicAvatar>>& ImpactChar() const { return m_impactChar; }
    void CleanImpactInfo();
    void SetIgnoreCollider(engine::Collider* collider);
    // While anybody rejects them, a ray shot hits nothing but walls.
    void AddRayHitReject(const engine::Identified& who);
    void RemoveRayHitReject(const engine::Identified& who);

    bool MayDamage(const IBreakableObj& breakable) const;
    virtual bool StopsBullets() const { return false; } // hostile ones, which fly into it
    // A ray shot has no collider. It tells those that have one on the layer EffectObjArea.
    virtual void OnCrossedBy(BasicProjectile& /*rayShot*/) {}

    engine::Collider* MyNormalCollider() const;
    void ToggleProCollision(bool toggle) override;
    void SwitchCollider(int index); // this one alone is enabled
    void ChangeNormalColliderSize(engine::Vec3 size);
    void AssignColliderRadius(float radius);

    void TriggerActionByHitTargetLayer(BasicAvatar& avatar, engine::Vec3 hitPos);
    void TriggerActionByHitOwnerLayer(BasicAvatar& avatar, engine::Vec3 hitPos);
    void TriggerActionByHitTargetAndOwnerLayer(BasicAvatar& avatar, engine::Vec3 hitPos);
    void TriggerActionByHitBunker(IBreakableObj& bunker, engine::Vec3 hitPos, int sortOrder);
    void ExecuteOnceForceMove(BasicAvatar& targetAva); // the knock-back
    SourceRef OwnerAsSource() const; // its trap or actor; nobody once that is gone

    // ---- The end

    bool HasEnterTheEndOfPro() const { return m_life.hasEnded; }
    void EnterTheEndOfPro(TypeOfProEndLife endLifeType) override;
    void BeEliminated() final;
    void EndIn(float seconds);                    // from now on, whatever its life was to be
    void OnRecycle(TypeOfProEndLife endLifeType); // back to the pool, without a show

    // ---- What is seen and heard

    engine::Animator* GetProAnimator() const { return ProjectileAnim.Get(); }
    int SortOrder() const;
    void ChangeRenderSortIndex(int index) override;
    void UpdateSpriteSortingOrder(int sortingOrder);
    void SyncRenderSortWithTargetObj(BasicObj& targetObj,
                                     EffectAnimObj::TypeOfSyncWithObjSort type);
    void ChangeSpriteRenderSize(engine::Vec2 size);
    void ChangeProjState(std::string_view targetBoolName); // sets it in the animator

    EffectAnimObj* SpawnHitEffectObj(const Effect& effectObj, engine::Vec3 position,
                                     engine::Vec2 dir, TypeOfEffectRenderSort renderType,
                                     int baseSortOrder) const;
    void SpawnEffectOnHitTarget(engine::Vec3 position, int baseSortOrder) const;
    void SpawnEffectOnHitObstacle(engine::Vec3 position, engine::Vec2 dir) const;
    void SpawnHitTargetSE(engine::Vec3 pos) const;
    // Absent without a template.
    static EffectAnimObj* SpawnEffect(const Effect& effect, engine::Vec3 position);

    // ---- What its clips call, through a ProjectileAnimEvent

    virtual void SpecialAction() {}
    virtual void OnProjAnimStart() {}
    virtual void OnAtkJudgeStart() { m_life.canJudge = true; }
    virtual void OnAtkJudgeEnd() { m_life.canJudge = false; }
    void EnterProEndAnim() { GeneralFuncOnProLifeEnd(TypeOfProEndLife::Naturally); }
    void OnProAnimEnd() { OnRecycle(TypeOfProEndLife::Naturally); }
    void BeforeTriggerDelyRecycle();
    void SpawnIndieEffectAnim() const;
    void DoProShake() const;

    void OnCreate() override;
    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnDisable() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnTriggerEnter(engine::Collider& other) final;
    void OnTriggerStay(engine::Collider& other) final;
    void OnTriggerExit(engine::Collider& other) override;

    // ---- From the template, or from a row of the table

    engine::Ref<engine::SceneObject> ProActionNode; // assembly adds actions here...
    engine::Ref<engine::SceneObject> PAbNode;       // ...and passives here
    engine::Ref<engine::SpriteRenderer> MySpriteRenderer;
    engine::Ref<engine::Animator> ProjectileAnim;
    std::vector<engine::Ref<engine::Collider>> ProjCollList; // each life begins with the first
    bool OverrideTypeSortOrder = false;

    Actions TriggerByHitTargetLayerList;
    Actions TriggerByHitSelfLayerList;
    Actions TriggerByHitTargetAndSelfLayerList;
    std::vector<engine::Ref<BasicProHitBunkerAction>> TriggerByHitBunkerList;
    std::vector<engine::Ref<ProActOnUpdateBegin>> TriggerOnUpdateBegin;

    bool IfCanJudgeTriggerOnSpawned = true;
    bool IfJudgeByBasePoint = false; // it meets actors where they stand, not at their hit boxes
    LvOfHurtToHostilePro HurtHostileProLv = LvOfHurtToHostilePro::Null;
    LevelOfHitBehavLim HitBehavLimLevel = LevelOfHitBehavLim::None;
    TypeOfHitBackVec HitBackVecType = TypeOfHitBackVec::ProTowardVec;

    bool UseRayDetect = false;
    engine::Ref<engine::SceneObject> RayDe1Center; // the tail of a ray shot
    engine::Ref<engine::SceneObject> RayDe2Center; // its nose
    uint32_t RayDetectLayer = k_allThatIsHit;
    uint32_t ReflectionLayer = 1u << Defination::LayerNTagDef::IObstacle;
    int OriMaxBounceTimes = 1;

    TypeOfProSelfMove ProSelfMovePermit = TypeOfProSelfMove::FreeSelfMove;
    float DelyChangeMovePermitTime = -1; // seconds until the permit is reversed; -1: never
    bool CanBeForcedToMove = false;
    bool MoveOnlyWhenTrack = false;
    bool CircusTrack = false; // it sways on its way to the target
    bool ReduceSpdWhenArrive = false;
    float ReduceSpdStartDis = 3;
    float m_TrackASpdChangeTime = 2;
    engine::Ref<engine::SceneObject> SubNodeForTrackDirection; // turns in place of the whole shot

    bool IsRocketType = false; // it starts slowly
    float RocketTypeSpdReduPercent = 0;
    float RocketEffectTime = 0; // seconds that it stays slow
    float AccKeepTime = 0;

    TypeOfLifeTime LifeTimeType = TypeOfLifeTime::ByTime;
    bool DisappearAnim = true; // it ends with its clip "Bloom"
    bool DisAnimOnly4Life = false;
    bool DisWithMoving = false;
    float SpdRedParam = 0;

    Effect HitTargetObjEffectPre;
    Effect HitObsEffectPre;
    Effect IndieEffectAnimPre;
    bool IfAssignEffectToward = true;
    engine::Ref<ShellConfigure> VisualData;
    engine::Ref<engine::SceneObject> TrailParticleObj;
    engine::Ref<engine::SceneObject> ParticleTrackingPosition;
    bool HasTrailRender = false; // it waits, unseen, until its trail has faded
    float TrailExistTime = 0;

    bool IfUseGeneralHitSFX = true;
    AudioManager::ProTypeOfProHit HitTargetSETexture{};
    Sound SpecificHitSFXPre;
    Sound OnceSFXPreOnSpawn;
    Sound LifeLoopSFXPre;
    float LoopSEDely = 0;

    float ShakeSpeed = 0;
    float ShakeRange = 0;
    int ShakeTime = 0;
    float ShakeDecay = k_usualShakeDecay;

    // They fly over some obstacles, such as the foot of an upper wall.
    static bool StopsShots(const engine::Collider& obstacle) {
        return IsTerrain(obstacle) || IsBunker(obstacle);
    }
    static bool IsStoppedAt(const engine::Shape& place, uint32_t layers);

protected:
    // While one of these lives, the shot may end but doesn't return to its pool: a passive could
    // launch it anew under the hands of whoever still works with it.
    class Busy {
    public:
        explicit Busy(BasicProjectile& shot) : m_shot(shot) { shot.m_busy++; }
        Busy(const Busy&) = delete;
        ~Busy();

    private:
        BasicProjectile& m_shot;
    };

    // An actor whom a collider stands for.
    struct Touched {
        BasicAvatar* avatar = nullptr;
        bool isOnOwnersSide = false;
        explicit operator bool() const { return avatar; }
    };

    void OnBound() final;
    void IgniteIfRocket() final;
    void AssignRenderSortIndex() override;

    virtual void Step(); // its work in a physics step
    virtual void ProjectileMovement();
    void SyncTransformWithATransOnFixUpdate();

    // Shots pass each other unnoticed, unless one of the two says yes.
    virtual bool LooksForShots() const { return HurtHostileProLv != LvOfHurtToHostilePro::Null; }

    // The one filter of all kinds of shots.
    Touched WhoIsTouched(const engine::Collider& collider) const;
    BasicAvatar* TargetBehind(const engine::Collider& hitBox) const;
    bool MayHit(const BasicAvatar& avatar) const;
    IBreakableObj* BreakableBehind(const engine::Collider& collider) const; // if it may damage it
    BasicProjectile* HostileBulletBehind(const engine::Collider& collider) const;
    static bool IsTerrain(const engine::Collider& collider);
    static bool IsBunker(const engine::Collider& collider);
    bool StillTouches(const BasicAvatar& avatar) const;

    virtual void Touch(engine::Collider& other); // a contact begins
    bool CountContact(BasicAvatar& avatar);      // true for the first of its colliders
    bool Remember(BasicAvatar& avatar);          // false when it is in ImpactChar already
    void HitOnSide(Touched touched, engine::Vec3 hitPos);
    bool Ignores(const engine::Collider& collider) const;
    void Break(const engine::Collider& breakable);

    void StopWorking() { m_life.isWorking = false; }
    void GeneralFuncOnProLifeEnd(TypeOfProEndLife endLifeType);
    void DelayDespawnPro(float trailKeepTime);
    void DespawnLifeLoopSFX();

private:
    static const uint32_t k_allThatIsHit;            // layers
    static constexpr float k_usualShakeDecay = 0.6f; // stands for that of the camera
    static constexpr float k_wallGap = 0.01f;        // it stops this short of a wall

    struct Life {
        bool isWorking = true;
        bool canMove = true;
        bool canJudge = true;
        bool hasEnded = false;
        bool isRecycleDue = false;
        bool isSpawnedInObs = false;
        bool touchesWall = false;
        float timer = 0;
        float timeScale = 1;
        float lastStride = 0;
        int bounces = 0;
        int maxBounces = 1;
        std::optional<engine::Vec2> wallAhead; // the normal to bounce off in the next step
        engine::SpawnRef<engine::SceneObject> followed;
        engine::Vec3 followOffset;
        engine::SpawnRef<engine::SceneObject> aimedWith;
        engine::SpawnRef<BasicObj> sortedWith;
        int sortOffset = 0;
        engine::Identity ignoredCollider;
        engine::SpawnRef<SoundEffectObj> loopSound;
        engine::RoutineHandle loopSoundDelay;
        engine::RoutineHandle endInObs;
    };
    struct Contacts {
        engine::SpawnRef<BasicAvatar> avatar;
        int count = 0;
    };

    void AssembleLooks(ProShell& shell, const ShellConfigure& configure);
    void AssembleColliders(const ProShell& shell, const ShellConfigure& configure);
    void AssembleValues(const ProjectileModel& row);
    void AssembleKind(const ProShell& shell, const ShellConfigure& configure);
    void AssembleActions(const ProjectileModel& row);
    void AddAction(Actions& list, ProjectileModel::EFFECT_TYPE effect, const ProjectileModel& row);
    void AddBuffPassive(const BuffConfigure& configure, engine::SceneObject& buffPre);
    void AddSubProjectile(const ProjectileModel& subRow);
    BasicPassiveAbility& AddPassive(BuffConfigure::TRIGGER_TYPE trigger);

    void OnLifeTimeUpdate();
    void UpdateTrackTowardVec();
    void ObsReflect();
    void StartHoming(engine::SceneObject& target, Homing::Order order);
    engine::Routine RocketEffect();
    engine::Routine ReverseMovePermit();
    engine::Routine EndInObstacle();

    void FlyByRay(float stride);
    void Cross(const engine::Collider& collider, engine::Vec3 point);
    bool CrossesAnew(const engine::Identified& thing);
    void OnHitObsByRay(const engine::Hit& wall);
    void CheckReflection(const engine::Hit& wall);

    void ChooseWhatToMeet();
    void TouchBunker(const engine::Collider& bunker);
    void TouchTerrain(const engine::Collider& terrain);
    void TouchAvatar(Touched touched, const engine::Collider& collider);
    void TouchShot(const engine::Collider& collider);
    void EndWithHitEffect();
    void DisableAllJudgement();
    engine::Routine RecycleAfter(float seconds);

    void SetTrail();
    void AddTrailObj();
    void LeaveTrailBehind();
    void HideAllButTrails();
    void ReturnTrails();
    engine::Routine SpawnLifeLoopSFX();

    Life m_life;
    Homing m_homing;
    int m_busy = 0;
    engine::Ref<engine::Trail> m_trailRenderer;
    std::vector<Contacts> m_impactState;
    std::vector<engine::SpawnRef<BasicAvatar>> m_impactChar;
    std::vector<engine::Identity> m_impactBunkerList;
    std::vector<engine::Identity> m_rayHitEventRejectCond;
    std::vector<engine::Identity> m_crossed;       // by a ray shot, in this step...
    std::vector<engine::Identity> m_crossedBefore; // ...and in the last one
    std::vector<engine::SpawnRef<engine::SceneObject>> m_trailObjList; // the present one last
};
