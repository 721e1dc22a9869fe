#pragma once

#include "abilities/buffs/buff_types.h"
#include "actors/avatar/source_ref.h"
#include "engine/component.h"
#include "engine/routine.h"
#include "engine/signal.h"
#include "foundation/persistence/midrun.h"

namespace engine {
class Animator;
class SpriteRenderer;
class Visible;
} // namespace engine

class Enemy;
class Player;
class SoundEffectObj;

// Something that changes one actor for a time or for good. It is a pooled copy of a template:
// filled by whoever places it, accepted or merged by the actor, at work from StartTheBuff to
// EndTheBuffWork, and then recycled. Its kinds say what the work is.
class Buff : public engine::Component, public IMidwaySaveable {
public:
    enum class ClassOfOwner { Null, Avatar, Trap };
    enum class LimitTypeOfTargetAva { NoLim, OnlyPlayer, OnlyEnemy };
    enum class WayOfVisionEffect { NoVisionEffect, ControlByAvatar, ControlBySelf };

    struct BuffSaveData;

    static constexpr int k_order = 100; // after the sprites were sorted by height
    static void Describe(engine::Fields<Buff>& fields);

    engine::Signal<BasicAvatar*> OnBuffRecycle; // once, with the target if it had one

    // ---- Placing it

    void GetSourceBuffPrefab(const engine::SceneObject& buffPre);
    virtual void ChangeBuffProperty(const SourceRef& source, const BuffValues& values);
    void StackAs(BuffStacking stacking);
    bool CheckTargetAvaIfRightType(const BasicAvatar& target) const;

    // ---- For whoever has placed it

    void RemoveSelfFromTargetAva();
    void ReassignBuffEffectTimeByRate(float rate);
    float RemainTime() const; // seconds; of one that is timed

    // ---- For the actor

    virtual void InitBuff(BasicAvatar& target);
    virtual void StartTheBuff();
    void RefreshBuff(); // the full duration from now on
    virtual void SuperpositionByLayers(int oriLayers, int addLayers, int maxLayers);
    int MaxLayersAsPlaced() const { return PlacedAs.maxLayers.value_or(SuperpositionMaxTimes); }
    virtual int MaxLayersWhenMerging() const { return MaxLayersAsPlaced(); }
    virtual void EndTheBuffWork(TypeOfEnding endingType);
    void RecycleTheBuff();
    void ReturnToPool(); // at once
    void ToggleMyVisionEffect(bool show);
    void ChangeRenderSort(int order);

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;
    void RedoMidway(const ZoDirovu::SaveDataContainer&) override {}

    void OnCreate() override;
    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnLateFrame() override;

    // From the template
    int BuffID = 0;
    TotalTypeOfBuff BuffTotalType = TotalTypeOfBuff::Null;
    SPE_SUB_TYPE_BUFF SubTypeBuff = SPE_SUB_TYPE_BUFF::NORMAL;
    LimitTypeOfTargetAva TargetAvaLimitType = LimitTypeOfTargetAva::NoLim;
    bool IfGetPropertyFromOwner = true; // or the template's own values count, whoever places it
    bool IfNeedCheckSuperpos = false;   // it merges with one of the same template
    bool CanSuperposition = false;      // in layers, or else it only refreshes that one
    int SuperpositionMaxTimes = 2;
    bool CanBeEliminated = true;
    TypeOfDuration DurationType = TypeOfDuration::ByTime;
    float DurationTime = 0; // seconds
    TypeOfEnding EndingType = TypeOfEnding::NaturalEnding;

    WayOfVisionEffect VisionEffectWay = WayOfVisionEffect::NoVisionEffect;
    engine::Ref<engine::SpriteRenderer> MySpriteRenderer;
    engine::Ref<engine::Animator> MyAnimator;
    bool IfHasSizeVE = false;        // the animator knows "Small", "Middle" and "Large"
    float DelyRecycleTimeForVFX = 0; // seconds for the clip of its end
    std::string EndTriggerName = "ToEnd";
    bool SelfIcon = false; // in the player's row of buffs
    engine::Ref<SoundEffectObj> LoopSFXPre;

    // Of this use
    engine::Ref<const engine::SceneObject> SourceBuffPrefab;
    ClassOfOwner OwnerClass = ClassOfOwner::Null;
    engine::SpawnRef<BasicAvatar> MyAvatarOwner;
    engine::SpawnRef<BasicTrap> MyTrapOwner;
    engine::SpawnRef<BasicAvatar> TargetAvatar;
    BuffStacking PlacedAs;
    int CurSuperposTimes = 1;
    bool HasStarted = false; // and has not ended yet
    bool IsFinished = false;
    double StartTime = 0, FirstStartTime = 0, FinishTime = 0;

    Player* MyPlayerOwner() const; // owner and target again, when they are of that class
    Enemy* MyEnemyOwner() const;
    Player* TargetPlayer() const;
    Enemy* TargetEnemy() const;

protected:
    static constexpr float k_forgottenDuration = 0.5f; // in place of one of 0 seconds

    void FinishAfter(float duration); // from its last start
    void AddLayers(int oriLayers, int addLayers, int maxLayers);

private:
    void GetBuffSourceOwner(const SourceRef& source);
    void FollowTargetsOrder();
    engine::Routine ReturnAfterItsEnd();

    std::vector<engine::Visible*> m_visibles; // all that its vision effect is made of
    engine::SpawnRef<SoundEffectObj> m_loopSFX;
    engine::RoutineHandle m_CoroDelyRecycleCheck;
};

// Takes it off its actor, if it still works there, and forgets it.
void EndBuff(engine::SpawnRef<Buff>& held);
