#pragma once

#include "engine/routine.h"
#include "world/interactive/interactive_obj.h"

class Carrying;

// A point of fast travel. It opens when its room is entered cleared, and from then on the map sends
// the player there. One with a fixed target sends the player to that machine, which offers the way
// back.
class TransportMachine : public InteractiveObj {
public:
    enum class TypeOfTPMachine { AnyTarget, FixedTarget };
    enum class StateOfTP { Closed, Opening, Idle, Approaching, Arrived };

    static void Describe(engine::Fields<TransportMachine>& fields);

    engine::Ref<engine::SceneObject> TransportTrans; // where the player leaves and arrives
    TypeOfTPMachine TPMachineType = TypeOfTPMachine::AnyTarget;
    engine::Ref<TransportMachine> FixedTargetTPM;

    StateOfTP TPState() const { return m_tpState; }
    bool IsReady() const { return m_tpState == StateOfTP::Idle || m_tpState == StateOfTP::Arrived; }
    bool CheckInteractCondition() const override { return IsReady(); } // whatever is banned

    void ActiveTPMachine();
    void Approaching();
    void ReturnIdleState();
    void RecordLastPosAndRoom(engine::Vec3 pos, DungeonRoom* room);
    void TogglePillarRenderSort(bool toggle);

    // For its clips
    void EnterIdleState();
    void EnterArrivedState();

    void Init() override;
    void AssignRelativeRoom(const engine::Ref<DungeonRoom>& room) override;
    void ToggleOutLine(bool toggle) override;
    void ToggleInterTip(bool toggle) override;

    void OnDespawned() override;

protected:
    void ActualInteractFunc() override;

private:
    void ShowParts(bool areShown);
    void SetAnimBool(std::string_view parameter, bool value);
    void MovePillar(bool isUp);
    void SeeOff(Carrying& carrying);
    engine::Routine Receive(Carrying& carrying, engine::Vec3 place,
                            engine::SpawnRef<DungeonRoom> room);
    engine::Routine Transport(engine::Ref<TransportMachine> targetTP);
    engine::Routine Transport(engine::Vec3 targetPos);

    engine::Ref<engine::Animator> BottomAnim, PillarAnim, StepOnPart;
    engine::Ref<BasicObj> PillarPart;

    StateOfTP m_tpState = StateOfTP::Closed;
    engine::Vec3 LastPosition; // where the way back leads
    engine::SpawnRef<DungeonRoom> LastDungRoom;
};

// Stands beside the animator of a machine's base.
class TPMachineAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<TPMachineAnimEvent>& fields);

    engine::Ref<TransportMachine> MyTPM;

    void EnterIdleState() { MyTPM->EnterIdleState(); }
    void EnterArrivedState() { MyTPM->EnterArrivedState(); }
};
