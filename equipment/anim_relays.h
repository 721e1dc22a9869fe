#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

class BasicAbAction;
class BasicBEActiveAb;
class BasicWeapon;
class BasicWeaponFireAb;
class BodyEquipment;
class EffectAnimObj;
class SoundEffectObj;

// The clips of equipment call these relays by the names of their methods.

// Runs and fails actions by their place in a list; an index outside of it does nothing. The actions
// are bound by the ability in whose own list they stand.
class ActionRelay : public engine::Component {
public:
    static void Describe(engine::Fields<ActionRelay>& fields);

    std::vector<engine::Ref<BasicAbAction>> ToExeAbActList;

    void ExeAbActByIndex(int sortIndex);
    void FailAbActByIndex(int sortIndex);
};

// On the sprite of a weapon.
class WeaponAnimEvent final : public ActionRelay {
public:
    static void Describe(engine::Fields<WeaponAnimEvent>& fields);

    void EnterFireState();
    void ExecuteFireAct();
    void ThrowShell(int shellNum);
    void JudgeNextComboFlag();
    void EndFire();
    void LvChargeCompleted(int lvIndex);
    void OnFallBackChargeFinished();

    void EnterWeaponCloseAnim();
    void ExitWeaponCloseAnim();
    void EnterWeaponOpenAnim();
    void ExitWeaponOpenAnim();

    void ExeAbActBySortIndex(int actIndex) { ExeAbActByIndex(actIndex); }
    void FailAbActBySortIndex(int actIndex) { FailAbActByIndex(actIndex); }

    void OnCreate() override;

private:
    BasicWeaponFireAb* FireAb() const;

    bool CheckIfOHBeforeFire = false;
    engine::Ref<BasicWeapon> MyWeapon;
};

// On the sprite of an armor or an engine. It speaks to the main skill.
class BodyEquipAnimEvent : public ActionRelay {
public:
    static void Describe(engine::Fields<BodyEquipAnimEvent>& fields);

    void InitAnimEvent(BodyEquipment& be);

    void OnEndSkillAnim();
    virtual void OnEnterPositiveSwitch();
    virtual void OnExitPositiveSwitch();
    virtual void OnEnterNegativeSwitch();
    virtual void OnExitNegativeSwitch();
    void PlayStepSFXByIndex(int stepSFXIndex); // and raises the dust

protected:
    engine::Ref<BodyEquipment> RelativeBE;

private:
    void TellSkill(void (BasicBEActiveAb::*event)());

    std::vector<engine::Ref<SoundEffectObj>> WalkStepSFXPreList;
    engine::Ref<EffectAnimObj> m_stepDust;
};

// On the sprite of an independent part, which hears of the switches after the skill.
class EquipIndePartAnimEvent final : public BodyEquipAnimEvent {
public:
    static void Describe(engine::Fields<EquipIndePartAnimEvent>& fields);

    void OnEnterPositiveSwitch() override;
    void OnExitPositiveSwitch() override;
    void OnEnterNegativeSwitch() override;
    void OnExitNegativeSwitch() override;
    void EndIndiePartWorkAnim();
};

// Beside an extra animator. It ends whichever skill of its part is running.
class CommonEqSkillAnimEvent final : public ActionRelay {
public:
    static void Describe(engine::Fields<CommonEqSkillAnimEvent>& fields);

    engine::Ref<BodyEquipment> m_RelativeBE;

    void OnEndSkillAnim();
};

// Gives a collider one of several sizes. A negative number leaves that measure as it is.
class ColliderSizeAnimEvent final : public engine::Component {
public:
    enum class ECOLLIDER_TYPE { Sphere, Box, Capsule };

    static void Describe(engine::Fields<ColliderSizeAnimEvent>& fields);

    void ChangeColliderScale(int index);

private:
    engine::Ref<engine::Collider> TargetCollider;
    ECOLLIDER_TYPE ColliderType = ECOLLIDER_TYPE::Sphere;
    std::vector<engine::Vec3> NewColliderScale;
};
