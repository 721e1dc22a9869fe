#pragma once

#include "abilities/buffs/buff_types.h"
#include "actors/avatar/avatar_types.h"
#include "actors/avatar/chain_immunity.h"
#include "actors/avatar/held_buffs.h"
#include "actors/avatar/passive_hooks.h"
#include "actors/avatar/source_ref.h"
#include "actors/avatar/stats.h"
#include "actors/basic_obj.h"
#include "engine/routine.h"
#include "engine/tween/tween.h"
#include "foundation/objects/ban_list.h"
#include "foundation/values/notifiable.h"

namespace engine {
class Animator;
class Body;
class CapsuleCollider;
} // namespace engine

class BasicGizmos;
class BehavLimitDebuff;
class EffectAnimObj;
class SpriteCustomRender;

// Whoever fights: the player's mecha, enemies, bosses and automata. It is hit, healed and killed,
// holds buffs, tells its passive abilities what happens, and is pushed around.
class BasicAvatar : public BasicObj, public AvatarStats, public HeldBuffs {
public:
    enum class StateOfSpawn { Despawned, Spawned };
    enum class TypeOfEffectRenderSort { AtTop, AtBottom, CoverOwner, BeCovered };

    struct BasicAvatarSaveData : BasicObjSaveData {
        std::vector<ZoDirovu::SaveDataContainer> BuffSaveDataContainers;
        static void Describe(engine::Fields<BasicAvatarSaveData>& fields);
    };

    static void Describe(engine::Fields<BasicAvatar>& fields);

    // ---- Who it is, from the template

    TypeOfClass ClassType = TypeOfClass::Enemy;
    SizeOfAvatar AvatarSize = SizeOfAvatar::Small;
    StructOfBody BodyStruct = StructOfBody::Whole;
    bool IfCheckBehavLimImmune = false; // chains of stuns and knock-backs make it immune
    bool IgnoreAllPro = false;          // shots fly through it

    engine::Ref<engine::CapsuleCollider> RigiCollider; // solid, meets the walls
    engine::Ref<engine::SceneObject> LogicCollider;    // where it is hit
    engine::Ref<engine::SceneObject> VEffectTrans_Top, VEffectTrans_Center, VEffectTrans_Bottom;
    engine::Ref<engine::SceneObject> AttachedStuffTrans;

    // Found when it is created; those of the base sprite by InitAvatar.
    engine::Ref<engine::Body> m_rigid;
    engine::Ref<engine::Collider> MyLogicColl;
    engine::Ref<engine::SceneObject> MyBuffGroupParent, GlobalPAbInstGroup;
    engine::Ref<engine::Animator> AvatarAnim;
    engine::Ref<SpriteCustomRender> BaseSpriteCR;

    static engine::Pool& BuffPool();
    static engine::Pool& ProPool();
    static engine::Pool& GizmosPool();
    static engine::Pool& GpCompPool();

    // ---- Its life

    engine::Signal<BasicAvatar&> OnDespawnRR; // once, for whoever is tied to it
    StateOfSpawn SpawnState = StateOfSpawn::Despawned;
    bool CharacterInitCompleted = false; // set by the subclass; the work of each frame waits for it

    ::TotalStateOfAvatar AvatarTotalState() const { return m_avatarTotalState; }
    bool IsAlive() const { return m_avatarTotalState == TotalStateOfAvatar::Alive; }
    bool IsDead() const { return !IsAlive(); }
    // From the first moment of Death() on, when it is still Alive for the passives of its killer.
    // It then takes no hit, hurt or buff, and doesn't die again.
    bool IsDying() const { return m_isDying; }
    bool CanDie() const { return !m_avaDeathLock && !m_isDying && IsAlive(); }
    bool AvaDeathLock() const { return m_avaDeathLock; }
    void SetAvaDeathLock(bool isLocked) { m_avaDeathLock = isLocked; }

    virtual void InitAvatar() { OriginalInitAvatar(); } // by whoever has spawned or made it
    // An override begins with `if (!CanDie()) return;`, calls this one, then EnterDyingInLogic.
    virtual void Death();
    virtual void EnterDyingInLogic() { m_avatarTotalState = TotalStateOfAvatar::Dead; }
    virtual void TakeCreditFor(BasicAvatar& /*victim*/) {} // whom it has killed

    // ---- Shield and structure

    Kelvane::IntNotifiableValue ListenableStructValue, ListenableShieldValue;
    float ShieldDmgVoidRate = 0; // the share of the damage to the shield that is voided
    float EntireHPRate = 0, m_curShieldVRate = 0, m_curStructVRate = 0; // by CalculateHPRate

    int StructValue() const { return ListenableStructValue; }
    int ShieldValue() const { return ListenableShieldValue; }
    void SetStructValue(int value) { ListenableStructValue.SetValue(value); }
    void SetShieldValue(int value) { ListenableShieldValue.SetValue(value); }
    virtual void CalculateHPRate();

    // ---- Hits and healing

    struct HurtCondition {
        bool passes;
        bool isExplosion;
    };

    // Every hit and every heal of the game comes in through these two.
    virtual void GetHittedJudgement(const SourceRef& source, const HitInfo& hit);
    virtual void BeHealed(const SourceRef& source, TypeOfDmgOrHeal healType, int value);

    HurtCondition IfPassHurtCondition(const SourceRef& source) const;
    // Records who it was. An override begins with `if (IsDying()) return;`, calls this one, and
    // takes the points.
    virtual void Hurt(const SourceRef& source, const HitInfo& hit);
    // What the last attacker's rates against the burning, chilled and so on make of a damage.
    int CheckHurtRateBySpecificPAb(int oriDmg) const;
    virtual bool HoldsOverheatedWeapon() const { return false; } // or one that recovers from it
    bool CheckIfCauseDeathByAHurt(TypeOfDmgOrHeal dmgVType, int dmgV) const;
    virtual void ShowInvalidAtkTip();

    ClassOfHurtHealSource HurtHealSourceClassThisTime = ClassOfHurtHealSource::Null;
    engine::SpawnRef<BasicAvatar> AvaHurtMeThisTime, AvaHealMeThisTime;
    engine::SpawnRef<BasicProjectile> ProHurtMeThisTime, ProHealMeThisTime;
    engine::SpawnRef<Buff> BuffHurtMeThisTime, BuffHealMeThisTime;
    engine::SpawnRef<BasicTrap> TrapHurtMeThisTime;
    int FinalHurtVThisTime = 0; // what has arrived of the last hit

    // ---- Buffs; the lists are those of HeldBuffs

    // Spawns, fills and offers one. Gives the buff that the actor carries for it now, which is an
    // older one when they have merged; absent when it was refused.
    Buff* PlaceBuff(const engine::SceneObject& buffPre, const SourceRef& source,
                    const BuffValues& values, std::optional<BuffStacking> stacking = {});
    // The same in two steps.
    Buff& SpawnAndAssignBuff(const engine::SceneObject& buffPre, const SourceRef& source,
                             const BuffValues& values);
    virtual void CheckBuffAndAdd(Buff& buff);
    engine::SpawnRef<Buff> AddedBuffThisTime;

    // Does nothing for one that is absent or has ended.
    virtual void RemoveBuffByIns(Buff* buff, TypeOfEnding endingType);
    void DespawnAllBuff();

    // The templates that all actors share.
    static const engine::SceneObject& GeneralInvincibleBuffPre();
    static const engine::SceneObject& GeneralUnstoppableBuffPre();
    static const engine::SceneObject& GeneralIgnoreFMBuffPre();
    static const engine::SceneObject& GeneralBehavLimBuffPre();

    // Each holds until its buff is removed.
    Buff* MakeMeInvincible();
    Buff* MakeMeUnstoppable();
    Buff* MakeMeIgnoreForeceMove();
    Buff* MakeMeIgnoreExplosion();
    Buff* BecameInvincibleByMech() { return MakeMeInvincible(); }
    Buff* BecameUnstoppableByMech() { return MakeMeUnstoppable(); }

    // ---- Passive abilities

    PassiveHooks Hooks; // `Hooks.Fire(OnOwnerDeath)`, `Hooks.Stop(OnOwnerKeepAlive)`
    Kelvane::LiveList<BasicPassiveAbility> AllTPAbList; // once for each list that one is in
    Kelvane::LiveList<BasicPassiveAbility> AllLTWPAbList;

    // Into the list of a trigger, and out of it. Twice is once.
    virtual void AddPAb(TypeOfTriggerAction trigger, BasicPassiveAbility& pab);
    virtual void RemovePAb(TypeOfTriggerAction trigger, BasicPassiveAbility& pab);
    void DespawnAllMyPAb();
    bool CheckIfWillCausePAbCircleTrigger(const BasicAbAction& action) const;

    void TriggerOnAtkPAb(std::span<const engine::SpawnRef<AbstractProjectile>> launchedProList);
    void TriggerOnDmgAvaPAb(BasicAvatar& hittedAva, int causedDmgV, engine::Vec3 hitPos);
    void TriggerOnProHitAvaPAb(BasicAvatar& hittedAva, AbstractProjectile& pro,
                               engine::Vec3 hitPos);
    // Without an actor it was an obstacle.
    void TriggerOnProHitAandOPAb(BasicAvatar* hittedAva, AbstractProjectile& pro,
                                 engine::Vec3 hitPos);
    // How many of them have worked: a single one voids the hit.
    int TriggerOnBeHittedPAb(const SourceRef& source, int damage);
    void TriggerOnHurtPAb(const SourceRef& source, int damage);
    virtual void TriggerOnShieldHurtPAb(const SourceRef& source, int damage);
    void TriggerStructHurtPAb(const SourceRef& source, int damage);
    bool TriggerOnTakeDeadlyDmgPAb(); // whether one has rescued it
    void TriggerOnHittedBackPAb();
    void TriggerOnDeathPAb();
    void TriggerEnterShutDownPAb();
    void StartOnKeepAlivePAb();
    void StopOnKeepAlivePAb();

    // ---- Moving and being moved

    engine::Vec2 m_MoveVec; // where it wants to go
    float RigidVelocityUpperLim = 45;
    bool HasCollideObs = false; // it touched something solid in the last physics step
    engine::Vec2 OnColliNormal;
    bool IsFallingIntoCliff = false;

    engine::Vec3 Position() const;
    virtual void AssignNewPosition(engine::Vec3 pos);
    virtual void TransToRoom(DungeonRoom* room);
    void ResetBasePointPosition(engine::Vec3 pos);

    virtual void Move(engine::Vec2 input);
    virtual void StopMoving(); // but for a knock-back
    virtual void SuspendAllBehaviour() { StopMoving(); }
    // A normal move takes only the direction, and has the actor's own speed.
    void AssignRigiVelocity(engine::Vec2 velocity, bool assignAsNormalMove);
    void PlusRigidVelocity(engine::Vec2 velocity);
    virtual void BeForcedKeepMoving(engine::Vec2 vec, float velocity); // for one physics step
    void BeForcedKeepMovingByVelocityChange(engine::Vec2 vec, float velocity,
                                            bool clearVelocityBeforeAdd);
    virtual void FallIntoCliff(float /*fallTime*/, float /*fallSpd*/) {}

    virtual void ToggleSelfRigiCollider(bool isOn);
    virtual void ToggleSelfLogicCollider(bool isOn);
    void ToggleSelfBasePointCollider(bool isOn);
    engine::Routine DelayTurnOffObstacleFlag();

    // ---- Knock-backs

    bool IsBeingHittedBack = false;
    bool BeingForcedMoveFlag = false;
    ChainImmunity HitBackImmunity{{.allowedInChain = 4, .window = 1.8f, .immuneTime = 2}};
    ChainImmunity ShutDownImmunity{{.allowedInChain = 3, .window = 2, .immuneTime = 6}};

    bool IfImmuneHitBackNow() const { return HitBackImmunity.IsImmune(); }

    virtual void StartHitBackForceMove(const SourceRef& source, engine::Vec2 vec, float velocity,
                                       float time, TypeOfBehavLimit limLevel);
    virtual void StopBeingForcedMoveOnce();
    virtual bool FeelsEveryShot() const { return false; } // also those that push nobody

    // ---- Bans. They count: each requester lifts as many as it has placed.

    bool CanMove = true, CanFire = true, CanFlipBody = true; // as they were last judged
    Kelvane::BanList LimitMovingGOList, LimitFireGOList, LimitFlipBodyGoList;

    bool IsShutDown() const { return m_isShutDown; }
    bool MoveConditionByGO() const { return LimitMovingGOList.IsEmpty(); }
    bool CanFireByOutsideGo() const { return LimitFireGOList.IsEmpty(); }
    bool CanFlipBodyByGo() const { return LimitFlipBodyGoList.IsEmpty(); }
    virtual void JudgeIsShutDown() { m_isShutDown = !ShutDownBuffList.IsEmpty(); }
    virtual void JudgeCanMove() { CanMove = MoveConditionByGO(); }
    void JudgeCanFire() { CanFire = CanFireByOutsideGo(); }
    void JudgeCanFlipBody() { CanFlipBody = CanFlipBodyByGo(); }

    virtual void BanCanMoveByGo(engine::SceneObject& go);
    void RecoverCanMoveByGo(engine::SceneObject& go);
    virtual void BanFireByGo(engine::SceneObject&) {}
    virtual void RecoverCanFireByGo(engine::SceneObject&) {}
    void BanCanFlipBodyByGo(engine::SceneObject& go);
    void RecoverFlipBodyByGo(engine::SceneObject& go);
    virtual void BanAllBehaviourByBuff(Buff& buff);
    virtual void RecoverAllBehavByB(Buff& buff);
    void ShutDownByBuff(BehavLimitDebuff& buff);
    void RecoverShutDownByBuff(BehavLimitDebuff& buff);

    // ---- Facing and looks

    CharacterToward CharaToward = CharacterToward::Right;
    bool FacesLeft() const { return CharaToward == CharacterToward::Left; }

    virtual void AssignAvaToward(CharacterToward) {}
    virtual void FlipBodyByToward(int typeIndex); // 1 is left, 2 right
    virtual void BodyPartSpriteCorrect(CharacterToward) {}

    bool IsInvisible() const { return m_isInvisible; } // nobody aims at it
    void SetIsInvisible(bool isInvisible) { m_isInvisible = isInvisible; }
    virtual void HideCharacter();
    virtual void ShowCharacter();
    virtual void HideCharacter(float /*time*/) { BasicAvatar::HideCharacter(); }
    virtual void ShowCharacter(float /*time*/) { BasicAvatar::ShowCharacter(); }
    void ToggleAvatarShadow(bool isShown);

    virtual void EnableShutDownVisionEffect() {}
    virtual void DisableShutDownVisionEffect() {}
    virtual void EnableUnstoppableVisionEffect() {}
    virtual void DisableUnstoppableVisionEffect() {}
    // Of several buffs of a kind only the first one is seen.
    void CheckDotDeBuffVEWork();
    void CheckShutDownDebuffVisionEffectWork();
    virtual void CheckUnstoppableVisionEffectWork();

    // ---- What hangs on it and is let go when it dies

    Kelvane::LiveList<BasicGizmos> AttachedGizmosList;
    Kelvane::LiveList<EffectAnimObj> AttachedEffecObjList;
    Kelvane::LiveList<BasicAbAction> ActListKeepRelateWithMe;

    void GetGizmosAttachToSelf(BasicGizmos& giz);
    void RemoveAttachedGiz(BasicGizmos& giz);
    void GetEffectObjAttachToSelf(EffectAnimObj& effect);
    void RemoveAttachedEffectObj(EffectAnimObj& effect);
    void DealAttachedStuffOnDeath();
    void AddAKeepRelateActToMe(BasicAbAction& act);
    void RemoveAKeepRelateActFromMe(BasicAbAction& act);
    void FailAllActKeepRelateWithMe();

    // ---- Around it

    // Absent without a template.
    EffectAnimObj* SpawnEffectAtSpecificPos(const engine::SceneObject* effectPrefab,
                                            engine::Vec3 targetPos, TypeOfEffectRenderSort sortType,
                                            bool ifFlipByToward = false);
    BasicGizmos& SpawnGizmosAtSpecifiPos(const engine::SceneObject& piecePrefab,
                                         engine::Vec3 targetPos, TypeOfEffectRenderSort sortType);
    // From its middle towards its edge; at a rate of 1 onto it.
    engine::Vec3 GetPointOnSelfByRandom(engine::Vec3 vec, float disRate) const;
    // On the floor of its room; its own position when there is none to be found.
    engine::Vec3 SearchWalkableGroundAround(int maxIteratorNum, float radius) const;

    // ---- Whoever overrides one of these calls it, too

    void EffectOnAtkSpeed() override;
    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;

    void OnCreate() override;
    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionEnter(const engine::Collision& collision) override;
    void OnCollisionStay(const engine::Collision& collision) override;
    void OnCollisionExit(const engine::Collision& collision) override;

protected:
    void OriginalInitAvatar();
    void InitAvatarData();
    void ComeToLife(); // Alive and no longer dying: at each spawn, and for the player at home
    void LetGoOfEverything(); // what hangs on it, what is tied to it, and its buffs

    bool TakenByExtraShield(int damage); // the first one takes a hit whole

    virtual bool CheckSecCondtOfHitBack() { return true; }
    virtual void GetHitBackDebuff(const SourceRef& source, TypeOfBehavLimit limLevel);
    virtual void ForcedToMoveByCurveRigSpd(); // in each frame of the curve
    virtual void AfterHitBackFinished() { IsBeingHittedBack = false; }

    bool m_isShutDown = false;

private:
    void InitSelfCollDetecter();

    void TotalTriggerKillerOnKillPAb();
    void ForgetSources();
    void GetHurtSourceObj(const SourceRef& source);
    void GetHealSourceObj(const SourceRef& source);
    bool IsBlastFromAfar(const BasicProjectile& pro) const;

    bool Accepts(Buff& buff);
    void CheckBuffSuperposition(Buff& buff, const BuffList& held);
    void CheckLimitAndAdd(Buff& limit);
    void AddBuff(Buff& buff);
    void BuffTimer();
    Buff* PlaceState(const engine::SceneObject& buffPre, TypeOfSpecialState state);

    bool CheckImmune(ChainImmunity& immunity); // counts one more
    engine::Routine DoCurveSpdDisplace(engine::Vec2 vec, float velocity, float time);
    void EndForcedMove();
    void ResetMovement();
    int OrderFor(TypeOfEffectRenderSort sortType) const;

    TotalStateOfAvatar m_avatarTotalState = TotalStateOfAvatar::Alive;
    bool m_isDying = false;
    bool m_avaDeathLock = false;
    bool m_isInvisible = false;

    // A knock-back slows down in two stages: to a speed, and from there to rest in a time.
    static constexpr float k_OriginHitBackStage2Vel = 3, k_OriginHitBackStage2Time = 0.2f;
    float HitBackStage2V = k_OriginHitBackStage2Vel, HitBackStage2Time = k_OriginHitBackStage2Time;
    engine::Vec2 ForceKeepMoveingVec;
    float ForceKeepMovingVelocity = 0;
    engine::Tween m_forceMoveTw;
    engine::RoutineHandle m_ForceMoveCoro;
    engine::SpawnRef<Buff> m_behavLimBuffByForceMove;

    engine::Vec2 m_curAccumulatedRigiSpd;
    float m_accumRigForceMoveDisInAFrame = 0;
    int64_t m_forceMoveFrame = -1; // in which that was added up
    bool m_touchesObs = false;     // since this physics step began
};
