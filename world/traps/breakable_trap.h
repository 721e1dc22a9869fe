#pragma once

#include "world/breakage.h"
#include "world/traps/basic_trap.h"
#include "world/traps/trap_ability.h"

#include <optional>

class BasicProjectile;
class SpriteCustomRender;

// Tells when somebody of the chosen kinds enters its trigger.
class ExtraChecker : public engine::Component {
public:
    static void Describe(engine::Fields<ExtraChecker>& fields);

    engine::Signal<> OnFindTarget;

    void SetArmed(bool isArmed); // once it is armed again, whoever is still there is found anew

    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool m_CheckByBasePoint = false;
    bool m_CheckPlayer = false;
    bool m_CheckEnemy = false;
    bool m_CheckUAV = false;
};

// A trap that shots destroy like a breakable gizmo. It may take its time over that, and may come
// back afterwards.
class BasicBreakableTrap : public BasicTrap, public Breakage {
public:
    static void Describe(engine::Fields<BasicBreakableTrap>& fields);

    TotalTypeOfGiz CurGizmosTotalType() const final { return GizmosTotalType; }

    // What its clips call.
    void DelyAnimEnd();
    void EnterDestroyedState();
    virtual void EndLife(); // one that wasn't spawned stays where it is
    virtual void SpecialAnimAction() {}
    virtual void TirggerReset();

    void OnSpawned(engine::Pool& pool) override;

protected:
    void InitTrapData() override;

    // On its way to the end, in this order; each of the first three once.
    virtual void BreakLv3Event() {}             // only when it has gone through stages
    virtual void WorkBeforeBrokenOnceCount() {} // only when it breaks with a delay
    virtual void ActuBrokenOnceFunc();
    virtual void OnBreakDown();
    virtual void QuitRoomRenderSort();

    // Fires an ability whose first action is a launch. Absent when that has brought nothing.
    struct Aim {
        engine::Vec3 place;
        engine::Vec2 toward;
    };
    BasicProjectile* Launch(size_t ability, std::optional<Aim> aim = {});
    void Explode(size_t ability, std::optional<Aim> aim = {});
    int SpriteOrder() const;

    float ShakeSpeed = 0;
    float ShakeDistance = 0;
    int ShakeNumber = 0;
    bool m_AutoResetAfterBroken = false;

private:
    void OnHit() override;
    void OnCracked(int stage) override;
    void OnDestroyed() override;
    void GoOffOnce();
    engine::Routine GoOffAfterDelay();
    engine::Routine DelayEndLife();
    engine::Routine ResetAfterWait();
    void ToggleRoomSort(bool isSorted);

    TotalTypeOfGiz GizmosTotalType = TotalTypeOfGiz::UnbreakableVirtual;
    bool IfHasAnim = false;
    bool HideSpriteAfterBreakdown = false;
    bool DelyBroken = false;
    float DelyBeforeBroken = 0; // seconds
    bool HasDelyAnim = false;
    bool DelyContByAnim = false; // its clip ends the delay
    float m_AutoResetWaitTime = 0.1f;
    std::string m_ResetAnimName; // with one, the reset is left to its clips
    engine::Ref<EffectAnimObj> m_ResetEffectPre;
    engine::Ref<engine::SceneObject> m_ResetEffectTran;
    bool m_MoveColliderWhenDestroy = true; // or else it goes on stopping bodies, but no shots

    engine::Ref<SpriteCustomRender> SpriteCR;
    float m_oriDepth = 0;
    bool m_ExcuteFlag = false; // it has gone off
    engine::RoutineHandle m_DelyBrokenCoro;
    engine::RoutineHandle m_CoroAutoReset;
};

// Blows up when it is shot, or when somebody comes too near.
class ExplosiveBucket : public BasicBreakableTrap {
public:
    static void Describe(engine::Fields<ExplosiveBucket>& fields);

    void TirggerReset() override;

    void OnCreate() override;

private:
    void WorkBeforeBrokenOnceCount() override;
    void ActuBrokenOnceFunc() override;

    engine::Ref<engine::SceneObject> WarningArea;
    engine::Ref<ExtraChecker> m_ExChecker;
};

// Stays among the things that stand until the end of its life, a moment after it has collapsed.
class Pillar : public BasicBreakableTrap {
public:
    void SpecialAnimAction() override;
    void EndLife() override { BasicBreakableTrap::QuitRoomRenderSort(); }

private:
    void QuitRoomRenderSort() override {}
};

class BreakableTrapAnimEvent : public TrapAnimEvent {
public:
    static void Describe(engine::Fields<BreakableTrapAnimEvent>& fields);

    void EnterDestroyedState() { Tell(&BasicBreakableTrap::EnterDestroyedState); }
    void EnterLifeEnd() { Tell(&BasicBreakableTrap::EndLife); }
    void SpecialAction() { Tell(&BasicBreakableTrap::SpecialAnimAction); }
    void DelyAnimEnd() { Tell(&BasicBreakableTrap::DelyAnimEnd); }
    void TirggerReset() { Tell(&BasicBreakableTrap::TirggerReset); }

    engine::Ref<BasicBreakableTrap> MyBreakableTrap;

private:
    void Tell(void (BasicBreakableTrap::*what)()) const {
        if (MyBreakableTrap) (*MyBreakableTrap.*what)();
    }
};
