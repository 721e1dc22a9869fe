#pragma once

#include "actors/basic_obj.h"
#include "foundation/flow/timers.h"
#include "foundation/objects/ban_list.h"
#include "foundation/objects/interfaces.h"

namespace engine {
class Animator;
}

class Player;
class SpriteCustomRender;

// Something that the player uses by standing in its trigger: a box, a portal, a switch, a person.
// It outlines itself, shows the interact button and minds bans and cooldown; what a use does is
// told by ActualInteractFunc.
class InteractiveObj : public BasicObj, public Kelvane::IInitialize<> {
public:
    enum class TypeOfTriggerAct {
        Null,          // only notices the player
        ActiveTrigger, // waits for the interact button
        PassiveTrigger // acts at once
    };
    enum class StateOfInterObj { Inactive, Actived }; // whether the player stands in it

    static void Describe(engine::Fields<InteractiveObj>& fields);

    static Player* RelativePlayer();
    // Of the mecha's colliders only the one at its feet counts: the other reaches through doors.
    static bool IsPlayersFeet(const engine::Collider& collider);

    TypeOfTriggerAct TriggerActType = TypeOfTriggerAct::ActiveTrigger;
    float InteractCDTime = 0.5f; // real seconds
    bool IfShowOutLine = true;
    engine::Ref<engine::SceneObject> InteractAreaSprite; // without one the button is never shown
    engine::Ref<engine::Animator> MainSpAnimator;
    engine::Ref<engine::Collider> MainTrigger;

    StateOfInterObj InterObjState() const { return m_interObjState; }
    bool CanInteract() const { return BanInteractObjList.IsEmpty(); }
    virtual bool CheckInteractCondition() const;

    bool IsInitialized() const final { return false; } // so that each Init begins anew
    void Init() override;

    // Bans count: each requester lifts as many as it has placed.
    void ToggleInteractPermit(bool toggle, const engine::SceneObject& sourceObj);
    void RecoverInteractPermit() { BanInteractObjList.Clear(); }

    virtual void ToggleOutLine(bool toggle); // and the button with it
    virtual void ToggleInterTip(bool toggle);
    void PlayTargetStateAnim(std::string_view stateName, float rate);

    // For the player
    virtual void OnBeInteracted();
    void ExitInteract() { ToggleInterTip(false); }
    void MeetThePlayerAnew(); // who stands in it enters once more

    void OnCreate() override { Init(); }
    void OnSpawned(engine::Pool& pool) override;
    void OnDisable() override;
    void OnDespawned() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    virtual void OnPlayerStandBy();
    virtual void OnPlayerWalkAway();
    void PassiveTriggerFunc();
    virtual void ActualInteractFunc() {}

    StateOfInterObj m_interObjState = StateOfInterObj::Inactive;
    Kelvane::Timer m_cdTimer;

private:
    void TryToBeUsed();
    void SeeThePlayerGo();

    Kelvane::BanList BanInteractObjList;
    engine::Ref<SpriteCustomRender> m_interactAreaCustomRenderer;
};
