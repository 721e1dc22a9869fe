#pragma once

#include "actors/avatar/basic_avatar.h"
#include "actors/index_anim_player.h"
#include "engine/routine.h"
#include "engine/tween/tween.h"
#include "foundation/objects/ban_list.h"

#include <span>
#include <string>
#include <vector>

namespace engine {
class Animator;
class BehaviourTree;
class NavAgent;
class SpriteRenderer;
} // namespace engine

class AbstractProjectile;
class BasicPassiveAbility;
class BehavAbility;
class BehavAvaHPBar;
class BehavAvaIndieWeapon;
class EnemyPosTip;
class RadarDetecter;
class SpriteCustomRender;

// An actor that a behaviour tree drives: an enemy, a boss or one of the player's automata. It never
// turns its body. It faces left or right, and aims with a vector that its weapon follows.
//
// Who spawns one calls InitAvatar, PlaceMeAtAPos and, when its time has come, ActiveAndGetReady.
class BehavAvatar : public BasicAvatar {
public:
    enum class WorkStateOfBehavAva { Inactive, Working };
    enum class TypeOfBodyRenderSort { Null, BodyBehindWeapon, WeaponBehindBody, Auto };
    enum class BtTaskResult { None, Running, Success, Failure };
    enum class TagOfSpecState {
        SpecState01 = 1,
        SpecState02,
        SpecState03,
        SpecState04,
        SpecState05
    };
    using Objects = std::vector<engine::SpawnRef<engine::SceneObject>>;

    static constexpr std::string_view k_OriDeathStateName = "Death";

    static void Describe(engine::Fields<BehavAvatar>& fields);

    // Each is raised once and then forgets its listeners.
    engine::Signal<> OnReady;
    engine::Signal<BehavAvatar&> OnDeathDelEvent;

    // ---- Coming and going

    bool IsWorking() const { return BehavAvaWorkState == WorkStateOfBehavAva::Working; }

    engine::SceneObject& BodySprite() const;
    BehavAvaIndieWeapon* CarriedWeapon() const; // absent for a whole body

    void InitAvatar() override;
    void PlaceMeAtAPos(engine::Vec3 position);
    // After a move without its agent, which it gets back if it lives. Where no ground is near, it
    // returns to the last that it stood on.
    void StandOnNearestGround(engine::Vec3 lastGround);
    virtual void ActiveAndGetReady();
    void StopWorking();
    virtual void InitMyHpBar() = 0;

    // Absent beyond the list of its abilities.
    virtual BehavAbility* AbilityAt(int index) const = 0;

    // ---- The tree

    // While its main part is banned the tree runs on, but only to wait.
    bool IfExeBTMainPart() const { return BanExeBTMainPartGoList.IsEmpty(); }
    const Kelvane::BanList& ExeBTMainPartBans() const { return BanExeBTMainPartGoList; }
    void ToggleExeBTMainPartPermission(bool allow, const engine::SceneObject& sourceGo);
    void ClearExeBTMainPartBanList() { BanExeBTMainPartGoList.Clear(); }
    bool& TreeFlag(std::string_view name) const; // a variable that its tree must have
    void PauseMyBt();
    void RestartMyBT(); // it drops what it does and decides anew
    void ReActiveBTInSec(float waitTime);
    void PlayPerformanceAnim(std::string_view stateName); // until OnEndPerformanceAnim
    void OnEndPerformanceAnim();

    // The state number that some kinds keep for their tree.
    virtual bool CheckSpecificStateByIndex(int /*index*/) const { return false; }
    virtual void ChangeCurSpecStateByIndex(int /*index*/) {}

    // ---- Targets

    // The tree's "SearchedObjList" and "SearchedObjDisList": whom it knows of, the nearest first.
    // Absent without such a tree.
    Objects* SearchedObjList() const { return m_SearchedObjList; }
    std::vector<float>* SearchedObjDisList() const { return m_SearchObjDisList; }
    engine::Vec2 DirectionToTarget() const; // zero without a TargetAvatar

    void OnFoundTargetByRadar(std::span<const Objects::value_type> targets,
                              std::span<const float> distances);
    void ForceToGetAvaAsTarget(BasicAvatar* avatar);
    void CleanMyTargetObj();
    BtTaskResult CheckIfFindMyTarget() const;

    void CheckDisBtwTarget();
    void CheckIfHasObsBtwTarget();
    bool CheckIfCanAtkTarget();
    bool CheckIfWeaponAimToTarget(const engine::SceneObject& target) const;
    static constexpr float k_nextToIt = 1; // nearer than this, no obstacle is looked for
    // Whether a shot in that direction would reach the target's layer before any obstacle.
    bool CanShootAt(const engine::SceneObject& target, engine::Vec3 direction, float length) const;
    bool CheckIfCanAimtoTarget(const engine::SceneObject& target, float checkDistance) const {
        return CanShootAt(target, CurAimVec, checkDistance);
    }

    // ---- Moving

    void Move(engine::Vec2 input) override;
    void StopMoving() override;
    void SuspendAllBehaviour() override;
    void EffectOnMoveSpeed() override;
    void EnterIdleState() { StopMoving(); }
    void MoveToDestination(engine::Vec3 place);
    BtTaskResult MoveToTargetPos(engine::Vec3 place, bool faceTargetPos);
    BtTaskResult ChaseTargetObj(const engine::SceneObject& target);
    void WarpToRandomPosAroundTargetPos(engine::Vec3 target, float radius);
    std::vector<engine::Vec3> GetPath(engine::Vec3 place) const; // empty without a whole way
    static bool CheckPointOnNavMeshIfWalkable(engine::Vec3 point);

    void ResetEnemyStopDis() { OverrideEnemyStopDis(StopDistance); }
    void OverrideEnemyStopDis(float distance);
    void ChangeAgentRadius(float radius);
    void RecoverAgentRadius() { ChangeAgentRadius(OriginAgentRadius); }
    void AddLayerToAgentAreaMask(std::string_view area);
    void RemoveLayerFromAgentAreaMask(std::string_view area);

    // ---- Aiming

    // Turns the aim by one frame's worth, and weapon and body with it.
    void CheckDirection(engine::Vec2 point);
    // A further pivot follows the main aim.
    void CheckDirection(engine::SceneObject& pivot, engine::Vec3 target);
    BtTaskResult AimTargetObj(const engine::SceneObject& target);
    BtTaskResult RotateWeaponToTarget();
    void FaceToMyTargetVec(); // at once
    void AssignAvaToward(CharacterToward toward) override;
    void AssignCurWeaponRotation(float degrees);
    void WeaponTransCorrect();
    void ChangeCharaToward();
    void FlipBodyByToward(int typeIndex) override;
    void BodyPartSpriteCorrect(CharacterToward toward) override;

    bool CanRotateWeapon() const { return LimitWeaponRotGoList.IsEmpty(); }
    void BanCanRotWByGo(const engine::SceneObject& go) { LimitWeaponRotGoList.Toggle(false, go); }
    void RecoverRotWByGo(const engine::SceneObject& go) { LimitWeaponRotGoList.Toggle(true, go); }
    void AssignNewAimSpd(float speed) { CurAimRotateSpd = speed; }
    void RecoverOriAimSpd() { CurAimRotateSpd = OriAimRotateSpd; }

    void GeneralCorrectProVec(AbstractProjectile& pro, engine::Vec2 direction) const;
    void GeneralAccuracyCheck(AbstractProjectile& pro, engine::Vec2 direction) const;
    void UpdateAtkPropByPro(int damage, float speed, float lifeTime, float accuracy, float hitForce,
                            float hitTime);

    // ---- Animation. What names the weapon does nothing without one.

    virtual void ToggleMyAnimator(bool isOn);
    void PlayBodyTargetAnimState(std::string_view stateName, float process = 0);
    void PlayIndieWeaponTargetAnimState(std::string_view stateName, float process = 0);
    // On an owner that is no IIndexAnimPlayer this is told once and skipped.
    void PlayIndexedAnim(int index, std::string_view clip);
    void RecoverBodyAnimToIdleState();
    void RecoverIndieWAnimToIdleState();
    void ChangeBodyIdleAnimSName(std::string_view name) { IdleAnimStateName = name; }
    void RecoverBodyIdleSNameToOrigin() { IdleAnimStateName = "Idle"; }
    void ChangeIndWIdleAnimSName(std::string_view name);
    void RecoverIndWIdleSnameToOrigin();
    void SetTargetAnimBool(std::string_view name, bool value);
    void SetWeaponTargetAnimBool(std::string_view name, bool value);
    void SetTargetAnimTrigger(std::string_view name);
    void ResetTargetAnimTrigger(std::string_view name);
    void PlayMovementAnim() { SetRuns(true); }
    void StopMovementAnim() { SetRuns(false); }
    void OnEndNormalAtk();
    void CancleAimLaser();

    // ---- Hits, healing and buffs

    void Hurt(const SourceRef& source, const HitInfo& hit) override;
    void NormalShieldHurt(int damage); // the rest goes to the structure
    void PureShieldHurt(int damage);
    virtual void StructHurt(int damage);
    virtual void OnShieldTotallyBroken();
    virtual void OnGetDamageSpecFunc(const SourceRef&, TypeOfDmgOrHeal, int /*damage*/) {}

    // Healing ends at the maxima of its row, whatever rates have made of them.
    void BeHealed(const SourceRef& source, TypeOfDmgOrHeal healType, int value) override;
    void RecoverShield(int value);
    void RecoverStruct(int value);
    virtual void OnGetShieldVFromZero() { CheckFinalResistHitBackRate(); }
    void AdjustCurShieldV(int targetV);
    void AdjustCurStructV(int targetV);

    void StartHitBackForceMove(const SourceRef& source, engine::Vec2 vec, float velocity,
                               float time, TypeOfBehavLimit limLevel) override;
    void StopBeingForcedMoveOnce() override;

    void CheckBuffAndAdd(Buff& buff) override;
    void RemoveBuffByIns(Buff* buff, TypeOfEnding endingType) override;
    void BanAllBehaviourByBuff(Buff& buff) override;
    void RecoverAllBehavByB(Buff& buff) override;

    // ---- Looks, of all its sprites together

    void UpdateSpriteRenderSort(int order) override;
    virtual void ColorFlashOnHited();
    virtual void CancleColorFlashOnHited();
    void EnableShutDownVisionEffect() override;
    void DisableShutDownVisionEffect() override;
    void EnableUnstoppableVisionEffect() override;
    void DisableUnstoppableVisionEffect() override;
    void SetOpacity(float opacity);
    void HideCharacter() override;
    void ShowCharacter() override;
    void HideCharacter(float time) override;
    void ShowCharacter(float time) override;

    // ---- Death

    void Death() override;
    void EnterDyingInLogic() override; // once in a life
    void FallIntoCliff(float fallTime, float fallSpd) override;

    // Without a killer. An empty name keeps the usual death clip.
    void Suicide(std::string_view clip = {});
    virtual void OnEnterDeath(); // these two are called by the death clip
    virtual void OnEndDeath();

    void OnCreate() override;
    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnFrame() override;

    // ---- From the template

    engine::Ref<engine::SceneObject> BodyPart;        // mirrored when it faces left
    engine::Ref<engine::SceneObject> IndieWeaponPart; // the anchor of the weapon
    engine::Ref<BehavAvaIndieWeapon> IndieWeaponObj;
    TypeOfBodyRenderSort BodyRenderSortType = TypeOfBodyRenderSort::BodyBehindWeapon;
    engine::Ref<engine::BehaviourTree> MyBT;
    engine::Ref<engine::NavAgent> MyAgent;
    engine::Ref<RadarDetecter> MyRadar;
    std::vector<engine::Ref<RadarDetecter>> SubRadarList;
    std::vector<engine::Ref<BasicPassiveAbility>> MyOriginPAbList;
    bool IfHasMyHPBar = true;
    engine::Ref<engine::SceneObject> HPBarPos;
    bool ForceToReady = false; // also off the mesh
    float ActiveBtDely = 0.1f;
    bool IfFlipBodyOnChangeToward = true;
    bool IfHasBehavLimAnim = true; // the body has states for rigidity and shutdown
    bool CanEnterHitBackRigidty = true;
    float ResistHitBackRate = 0;
    float FixedResistHitBackRate = 0.3f; // more of it while the shield holds
    float m_delayDespawnTime = 0.1f;
    std::string IdleAnimStateName = "Idle";
    std::string LockedAnimTransName = "Locked"; // holds a boss still until its entrance
    std::string RigidityAnimStateName = "RigidityState";
    std::string ExitRigStateBoolName = "RecoverRigidity";
    std::string ShutDownStateName = "ShutDownState";
    std::string ExitShutDownBoolName = "ExitShutDown";
    std::string DeathStateName{k_OriDeathStateName};
    std::string DeathAnimTagName = "Death";
    std::string FireAnimBoolName = "NormalAtk";

    // ---- From its row

    float AlarmRange = 0; // of the main radar
    float StartAttackingRange = 0;
    float StopDistance = 0;
    float TowardSpeed = 0;
    float OriAimRotateSpd = 0; // radians a second

    // ---- Of this life

    WorkStateOfBehavAva BehavAvaWorkState = WorkStateOfBehavAva::Inactive;
    engine::SpawnRef<BehavAvaHPBar> MyHPBar;
    engine::SpawnRef<EnemyPosTip> MyPosTip;
    engine::Ref<engine::Animator> MyAnim;
    engine::Ref<engine::Animator> MyIndieWAnim;
    float FinalResistHitBackRate = 0;

    engine::Vec2 TargetAimVec{1, 0};
    engine::Vec2 CurAimVec{1, 0};
    float CurAimRotateSpd = 0;

    Objects SearchedTargetObjList; // what the radar found last
    std::vector<float> SearchedTargetDisList;
    engine::SpawnRef<engine::SceneObject> CurrentTarget;
    engine::SpawnRef<BasicAvatar> TargetAvatar;

    // Results of the last checks against the current target.
    float TargetDistance = 0;
    bool IfTarInAtkRange = false;
    bool IfTarInStopDis = false;
    bool IfNoneObsBtwTarget = false;
    bool NeedToMoveToPoint = false;
    bool IfHasMoveToPoint = false;
    engine::SpawnRef<engine::SceneObject> CurrentObstacle;

protected:
    // What the rows of enemies and of automata have in common.
    struct Row {
        float alarmRange, startAtkRange, stopDistance, moveSpd, towardSpd, aimRotateSpd;
        int maxShieldV, maxStructV;
        float dmgVoidRate;
    };
    // Ranges, speeds, full points and the immunity to chains of hit-backs.
    void InitFromRow(const Row& row);
    // After the row: resistance, weapon, facing, agent, tree, radar and abilities, in this order.
    void InitParts();

    virtual void InitSpriteObjComponent() = 0;
    void InitDetectData();
    void InitMyIndieWeapon();
    virtual void InitRadarAsDefault() = 0;
    virtual void InitMyAbilities() = 0;
    void InitNavData();
    void InitMyBT();

    virtual void ActiveComponent();
    virtual void GetReadyToWork() = 0;
    // Steps of getting ready.
    bool IsOffMesh() const; // with an agent that stands on no ground
    void StartMyBT();       // its main part follows after ActiveBtDely
    void EquipOriginPassives();

    void ShowShield(); // these two also work out the rates
    void ShowStruct();

    virtual void OnLifeTime() {} // each frame while it works and lives
    void CheckFinalResistHitBackRate();
    virtual void PlayRigidityAnim();
    virtual void PlayDeathAnim();
    void IndieWeaponFuncOnDeath();
    engine::Routine DelayDespawnDeadBehavAva();

    bool HasEnteredDying() const { return m_hasEnteredDying; } // an override returns if so

    void GetHitBackDebuff(const SourceRef& source, TypeOfBehavLimit limLevel) override;
    void ForcedToMoveByCurveRigSpd() override;
    void AfterHitBackFinished() override;

private:
    // A sprite of body or weapon. All flash, fade and are sorted together.
    struct Part {
        engine::Ref<engine::SpriteRenderer> sprite;
        engine::Ref<SpriteCustomRender> flash;
        int orderOffset = 0; // from the main sprite of body or weapon, as authored
        float alpha = 1;
        bool isOfWeapon = false;
    };

    void SetRuns(bool runs);
    void AddParts(const engine::SceneObject& root, const engine::SpriteRenderer& main,
                  bool isOfWeapon);
    void TellFlashes(void (SpriteCustomRender::*what)());
    std::optional<int> WeaponOrderBeside(int bodyOrder) const;
    void FadeTo(float opacity, float time);
    void RefreshStateIcons();

    void RaiseShieldTo(int value);
    int DamageThatArrives(const HitInfo& hit) const;
    void TellOfDamage(const SourceRef& source, const HitInfo& dealt, int shieldBefore);
    engine::Routine SyncAnimWithHitBack(float time);
    void LeaveRigidity();
    void BeginDeathClip();
    engine::Routine Fall(float fallTime);

    bool LiesBehind(engine::Vec2 direction, float tilt) const;
    bool MayTurnAim() const;
    engine::Vec2 AimAfterFrame() const;

    void SetRadarsActive(bool areActive);
    engine::Routine BanMainPartFor(double seconds);
    engine::Routine SuspendBTForOneFrame();

    std::vector<Part> m_parts;
    Objects* m_SearchedObjList = nullptr;
    std::vector<float>* m_SearchObjDisList = nullptr;
    Kelvane::BanList BanExeBTMainPartGoList;
    Kelvane::BanList LimitWeaponRotGoList;
    engine::Vec3 OriginAnchorLocalPos;
    engine::Vec3 OriginIWLocalPos;
    float OriginAgentRadius = 0;
    bool HasAimedLockedArea = false;
    bool HasWEnterLockedArea = false;
    bool m_hasEnteredDying = false;
    bool m_hasFallen = false;
    bool m_runs = false;
    float m_opacity = 1;
    bool m_toldOfMissingAnimators = false;
    engine::RoutineHandle DelayStartBTCoro;
    engine::RoutineHandle m_CoroReactiveBT;
    engine::RoutineHandle m_SyncHitBackAnimCoro;
    engine::Tween m_selfAlpha;
};
