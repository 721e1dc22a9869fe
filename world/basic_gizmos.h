#pragma once

#include "actors/basic_obj.h"
#include "engine/routine.h"
#include "world/breakable_obj.h"

#include <vector>

namespace engine {
class Animator;
}

class Automata;
class BasicAbAction;
class BasicAvatar;
class BasicPassiveAbility;
class Enemy;
class Player;

// A thing of a room or a fight that is no actor: scenery, debris, a bomb that an ability leaves
// behind. It stands in its room from the start, or is spawned from the pool of gizmos.
class BasicGizmos : public BasicObj {
public:
    using TotalTypeOfGiz = ::TotalTypeOfGiz;
    enum class TypeOfExist { Mechanical, Duration };

    static void Describe(engine::Fields<BasicGizmos>& fields);

    // Who made it, and the same as what it is.
    BasicAvatar* MyOwner() const { return m_owner.Get(); }
    Player* MyPlayer() const;
    Enemy* MyEnemy() const;
    Automata* MyAutomata() const;
    BasicAvatar* AttachedAva() const { return m_attachedAva.Get(); }

    // Whoever spawns one calls these two in this order, and places and sorts it between them.
    virtual void InitGizOnGetRelatedObj(BasicAvatar& owner);
    virtual void FirstFuncAfterSpawned() {}
    virtual void EndLife(); // one that wasn't spawned stays where it is
    virtual void SpecialAnimAction() {}
    void ExeGeneralActByIndex(int index);

    virtual void ToggleMyAnimator(bool isOn);
    void QuitRoomRenderSort(); // lies flat from now on
    void ChangeSortOrder(int index);
    void AssignTowardVec(engine::Vec2 towardVec);

    void AttachToAvatar(BasicAvatar& targetAva);
    virtual void DetachFromTargetAva();

    // A velocity; with a time, only for so many seconds.
    void AddOutsideForce(engine::Vec2 force, float removeAtTime = 0);
    void RemoveOutsideForce(engine::Vec2 force);
    void DelyRemoveForce(float delay, engine::Vec2 force);
    engine::Vec2 OutsideForce() const { return m_outsideForce; }

    void OnFirstFrame() override;
    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

    bool IfFromSpawn = false;
    TypeOfExist ExistType = TypeOfExist::Mechanical;
    float LifeTime = 0; // seconds, with Duration
    bool CanMoveByOutside = false;

protected:
    virtual void InitialGizOnSpawned(); // at each spawn; a placed one in its first frame

    bool IfHasAnim = false;
    bool IfDefaultOpenAnim = false;
    engine::Ref<engine::Animator> GizAnimator;
    TotalTypeOfGiz GizmosTotalType = TotalTypeOfGiz::UnbreakableVirtual;
    std::vector<engine::Ref<BasicPassiveAbility>> LocPrePAbList;
    std::vector<engine::Ref<BasicAbAction>> GeneralActionList;
    float m_CurLifeTime = 0;

private:
    engine::Routine RemoveForceAfter(float seconds, engine::Vec2 force);

    engine::SpawnRef<BasicAvatar> m_owner;
    engine::SpawnRef<BasicAvatar> m_attachedAva;
    engine::Vec2 m_outsideForce;
    bool m_cameWithASpawn = false; // its own, or that of its room
};

// Behaviour that is added to a gizmo.
class BasicGizmosAction : public engine::Component {
public:
    static void Describe(engine::Fields<BasicGizmosAction>& fields);

    void InitGizAction(BasicGizmos& giz) { RelativeGizmos = &giz; }

protected:
    engine::Ref<BasicGizmos> RelativeGizmos;
};

// Stands beside a gizmo's animator and tells the gizmo what the clips call.
class GizmosAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<GizmosAnimEvent>& fields);

    void EnterDestroyedState();
    void EnterLifeEnd();
    void SpecialAction();
    void ExeGeneralActByIndex(int sortIndex);

    engine::Ref<BasicGizmos> MyGizmos;
};
