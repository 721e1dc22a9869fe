#pragma once

#include "abilities/gear_skill.h"
#include "engine/tween/tween.h"

namespace engine {
class Animator;
class SpriteRenderer;
} // namespace engine

class AbActBodyEqLaunchPro;
class EffectAnimObj;
class SpriteCustomRender;

// A piece of an armor or an engine with clips of its own: a turret, a lamp. It works along when
// the weapon fires, and follows its body's skill into the other form and back.
class IndependentPartComp : public engine::Component {
public:
    enum class StateOfWork { Inactive, Idle, Working };

    static constexpr int k_order = 100; // after the sprites were sorted by height
    static void Describe(engine::Fields<IndependentPartComp>& fields);

    engine::Ref<engine::Animator> MyAnimator;
    engine::Vec2 CurTowardVec{1, 0};

    StateOfWork WorkState() const { return m_workState; }
    StateOfSwitchAnim SwitchAnimState() const { return m_switchAnimState; }
    SpriteCustomRender& SpriteCR() const;
    bool CheckAnimIsIdleTag() const;

    // ---- From its body

    virtual void TheOriginalInit(BodyEquipment& be);
    virtual void ReadyToWork();
    void OnMyBEUnloaded();
    virtual void SetLockedState() {}
    void OnFlipBody(bool facesRight) { CurTowardVec = {facesRight ? 1.0f : -1, 0}; }
    void ToggleShow(bool toggle) { MainPartObj->SetActive(toggle); }
    void TurnAlpha(float alpha, float time);
    void SyncWithFixedPoint() { Object().SetLocalPosition(FixedPoint->LocalPosition()); }

    void TriggerWorkAnimByWeaponAtk();
    void TriggerWorkAnimByDissHeat();
    void ExecuteWorkByAnim(std::string_view sName);
    void PlayTargetStateAnim(std::string_view sName, float process);
    void AssignMyBEAbIndieAnimSName(std::string sName);

    // ---- From its clips

    void EndWorkAnim(); // unless another clip has taken the place of the work's
    void BeginSwitch(StateOfSwitchAnim way);
    virtual void SettleIn(StateOfSwitchAnim form); // also when a switch is broken off

    void OnLateFrame() override;

protected:
    bool IsInstalled() const { return m_workState != StateOfWork::Inactive; }

    engine::Ref<engine::SceneObject> MainPartObj; // what turns, and is shown or hidden
    std::string WorkAnimNameTriByWeaponAtk;
    engine::Ref<BodyEquipment> RelativeBE;

private:
    void BecomeIdle();

    engine::Ref<engine::SpriteRenderer> MySpriteRenderer;
    engine::Ref<engine::SceneObject> FixedPoint;
    std::string WorkAnimNameTriByDissHeat;
    std::string IdleAnimSName = "Idle";
    std::string SwithedIdleAnimSName = "SwitchedIdle";
    std::string IdleAnimStateTag = "Idle";
    std::string FireRateParaName = "FireSpdRate";

    StateOfWork m_workState = StateOfWork::Inactive;
    StateOfSwitchAnim m_switchAnimState = StateOfSwitchAnim::Origin;
    std::string SNameOnWorkExecute;
    engine::Tween m_fade;
};

// One that turns: towards the aim, or along the movement stick.
class IndeWeaponLikePart : public IndependentPartComp {
public:
    enum class TypeOfRotateAction { ByAimDir, ByEngineInput };

    static void Describe(engine::Fields<IndeWeaponLikePart>& fields);

    void ReadyToWork() override;
    void SetLockedState() override;
    void OnFrame() override;

private:
    engine::Vec2 Front() const; // of the body that it sits on
    float AngleFromFront() const;
    void TurnTowards(engine::Vec2 target);
    void RotateByAimDir();
    void RotateByEInputVec();

    TypeOfRotateAction RotateActionType = TypeOfRotateAction::ByAimDir;
    float AimRotateAngleSpd = 90;     // degrees a second
    float MaxAngleLimWithRightV = 45; // beyond it, only its aim turns on
};

// A shoulder gun that is a machine gun in its first form, and a cannon in the other.
class CrossFireIndePart final : public IndeWeaponLikePart {
public:
    static void Describe(engine::Fields<CrossFireIndePart>& fields);

    void TheOriginalInit(BodyEquipment& be) override;
    void SettleIn(StateOfSwitchAnim form) override;

private:
    engine::Ref<engine::SceneObject> MGProPre, CNProPre;
    engine::Ref<EffectAnimObj> m_LaunchEffectMG, m_LaunchEffectCN;

    engine::Ref<AbActBodyEqLaunchPro> LaunchProAct; // the first action of its clips
};
