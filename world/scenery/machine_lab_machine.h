#pragma once

#include "world/interactive/interactive_obj.h"

class SoundEffectObj;
class TFAnimEvent;

// The facility that the mecha walks into to have its equipment worked on. The stay lasts until
// somebody calls the player's ExitEquipmentActionMode with the machine's object.
class MachineLabMachine : public InteractiveObj {
public:
    enum class StateOfMLM { Idle, Transform, ShieldAction };

    static void Describe(engine::Fields<MachineLabMachine>& fields);

    // Its two programmes. Neither begins unless the door rests.
    void PlayTransformWorkAnim() { BeginProgramme(StateOfMLM::Transform); }
    void PlayShieldActionAnim() { BeginProgramme(StateOfMLM::ShieldAction); }

    // What their clips call, in this order.
    void PlayBracketWorkAnim();
    void OperateTheEquipment() { StopBracket(StateOfMLM::Transform); }
    void FinishShieldAction() { StopBracket(StateOfMLM::ShieldAction); }
    void DelyToggleAct() {}
    void PlayDoorOpenSE() const;
    void OnWorkAnimEnd();

    void Init() override;
    bool CheckInteractCondition() const override;
    void UpdateSpriteRenderSort(int order) override;

private:
    void ActualInteractFunc() override;
    engine::Routine ForcePlayerEnterFacility();
    void OpenMachineLab();
    void BeginProgramme(StateOfMLM programme);
    void StopBracket(StateOfMLM programme);
    void StopWorkingSE();

    StateOfMLM MlmState = StateOfMLM::Idle; // the programme that began last
    engine::Ref<engine::Animator> BottomAnimator, BracketAnimator, DoorAnimator;
    engine::Ref<engine::SpriteRenderer> DoorSprite;
    engine::Ref<engine::SceneObject> StandPos, CameraPos;
    engine::Ref<TFAnimEvent> MyAnimEvent;

    engine::SpawnRef<SoundEffectObj> MyWorkingSE;
};

// Stands beside the animators of the lab's machine.
class TFAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<TFAnimEvent>& fields);

    void PlayBracketWorkAnim() { MyMachineLabM->PlayBracketWorkAnim(); }
    void OperateTheEquipment();
    void FinishShieldAction();
    void CheckAndChangeActPre();
    void PlayDoorOpenSE() { MyMachineLabM->PlayDoorOpenSE(); }
    void OnWorkAnimEnd() { MyMachineLabM->OnWorkAnimEnd(); }

    engine::Ref<MachineLabMachine> MyMachineLabM;

private:
    bool m_ChangeByHere = false;
};
