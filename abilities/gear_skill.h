#pragma once

#include "abilities/basic_ability.h"
#include "data/definitions/definitions.h"
#include "engine/base/vec.h"

#include <string>
#include <vector>

namespace AbActCondt {
class AbActCondition;
}

class AbActShowSkillAreaHUD;
class Automata;
class BasicAbAction;
class Buff;
class SoundEffectObj;

enum class TypeOfReleaseSkillAct { OnceRelease, ComfirmReleaseOnKeyUp, EndSkillOnKeyUp };
enum class StateOfSkillRelease { NotWorking, InReleasing, InExtraSkillLogic };
enum class StateOfSwitchAnim { Origin, PositiveSwitch, SwitchedState, NegativeSwitch };
enum class LevelOfAAb { Null, Lv1, Lv2, Lv3 };
enum class GEAR_TYPE { ARMOR, ENGINE };

// The active skill of an armor or an engine. Released, it pays its electricity, holds the mecha as
// far as it needs to and plays a clip, whose events run its actions and end it. Its cooldown begins
// at that end. Some skills change the part between two forms.
class BasicBEActiveAb : public BasicAbility {
public:
    using TypeOfReleaseSkillAct = ::TypeOfReleaseSkillAct;
    using StateOfSkillRelease = ::StateOfSkillRelease;
    using StateOfSwitchAnim = ::StateOfSwitchAnim;
    using LevelOfAAb = ::LevelOfAAb;
    using GEAR_TYPE = ::GEAR_TYPE;

    static void Describe(engine::Fields<BasicBEActiveAb>& fields);

    TypeOfReleaseSkillAct ReleaseSkillActType = TypeOfReleaseSkillAct::OnceRelease;
    bool IsExtraAbility = false;
    bool IfCostElec = false;
    float ElecFixedCost = 0;
    engine::Vec3 JoyDirInfoOnConfirmTriggerAbility; // of its stick, at the release
    engine::Vec3 SkillOrderedTargetPos;

    GEAR_TYPE GearType() const; // that of its part
    StateOfSkillRelease SkillReleaseState() const { return m_skillReleaseState; }
    StateOfSwitchAnim SwitchAnimState() const { return m_switchAnimState; }
    LevelOfAAb CurAAbLevel() const { return m_curAAbLevel; }
    bool HasShownSkillArea() const { return m_hasShownSkillArea; }
    bool IsReleasing() const { return m_skillReleaseState == StateOfSkillRelease::InReleasing; }
    const AbActShowSkillAreaHUD* SkillArea() const;
    float CDRate() const; // 1 when it is ready
    float SkillElecCostV() const;
    bool CheckIfHasEnoughElec() const;
    bool IfHasEnoughElec() const { return CheckIfHasEnoughElec(); }

    // As CheckAAbExeCondition found them.
    bool CanReleaseSkill() const { return m_canReleaseSkill; }
    bool ReleaseExtraCond() const { return m_releaseExtraCond; }

    // ---- From the press to the end

    void CheckAAbExeCondition();
    void ReadyToExeAAb();
    void OnEndSkillReleaseAnim();  // nothing unless it is being released
    void EnterSkillEndByOutside(); // once for each release
    void SuspendAbility() override;
    void TotalFailureAbility() override;

    virtual void ShowSkillHUD();
    void UpdateSkillHUD();
    void CloseSkillHUD();

    // ---- Its two forms

    void OnEnterPositiveSwitchAnim();
    void OnExitPositiveSwitchAnim();
    void OnEnterNegativeSwitchAnim();
    void OnExitNegativeSwitchAnim();

    // ---- What it is told

    void UpdateCD();
    void UpdateAAbLvByAAbStrength(LevelOfAAb lv);
    void UpdateLocalElecCostVoidRate(float rate);
    void ReplaceSkillBodyAnimSName(std::string name) { SkillBodyAnimStateName = std::move(name); }
    void ReplaceSkillIndiePAnimSName(std::string name) { IndiePSkillStateName = std::move(name); }
    void ReplaceBodySwitchAnimSName(std::string positive, std::string negative);
    void AddExtraCondition(AbActCondt::AbActCondition& condition);
    void RemoveExtraCondition(AbActCondt::AbActCondition& condition);

    void OnSummonedMyAm(Automata& am);
    void OnMyAmCalledBack(Automata& am);
    void TotalCheckIfEndExtraLogicEnd();
    virtual void OnPlayerEnterMachineLab() {}
    virtual void OnPlayerLeaveCurRoom() {}
    virtual void OnMyBodyEqBeUnload() { TotalFailureAbility(); }

    // ---- Where it aims

    // Cut short by obstacles, and kept as SkillOrderedTargetPos.
    engine::Vec3 GetTargetPosByRay(engine::Vec2 start, engine::Vec2 offset, float maxDistance);
    engine::Vec3 GetPosInMaxRange(float maxRange) const; // the cursor of its area

    void AssignRelativeObj(const AbilityOwner& owner) override;

protected:
    void InitOriginProp() override;
    virtual void ExecuteActiveAb();
    // What it does beside its clip. Not called when a passive has cut it short.
    virtual void OnReleased() {}
    virtual void CompleteActiveAb(); // nothing unless it is being released: overrides ask first
    virtual void SubFuncOnSkillSuspended() {}
    virtual void ExtraFuncOnEnterSwitchState();
    virtual void ExtraFuncOnExitSwitchState();

    float Strength() const;                          // the player's
    virtual void UpdateAAbFuncByEachAAbStrength() {} // at every change of the strength
    virtual void ChangeAAbFuncByLv1() {}
    virtual void ChangeAAbFuncByLv2() {}
    virtual void ChangeAAbFuncByLv3() {}

    // Whether it goes there as a shot does, which flies over the foot of an upper wall.
    virtual bool FliesToItsTarget() const { return false; }

    std::vector<engine::Ref<BasicAbAction>> AllAbActList;
    engine::Ref<AbActShowSkillAreaHUD> ShowSkillAreaAbAct;

private:
    // What the mecha may still do.
    struct Freedom {
        bool walks = true;
        bool rotatesWeapon = true;
        bool flipsBody = true;
        bool fires = true;
    };

    void TellPassives();
    void HoldMecha();
    void Restrict(Freedom freedom);
    Freedom FreedomOfForm() const;
    void PlayRelease();
    void GeneralFuncOnSkillEnd();
    void ReturnToForm(StateOfSwitchAnim form);
    void RecoverIdleAnim();
    void SetForm(StateOfSwitchAnim form);
    void BeginSwitch(StateOfSwitchAnim way);
    void EndSwitch(StateOfSwitchAnim form);
    void HoldBuffsOfForm();
    bool IsSwitched() const;
    engine::Vec2 StickDirection() const;

    // While it is released
    bool IfBodyTowardAimVecOnSkill = false;
    bool CanRotWWhenSkill = true;
    bool CanFlipBodyWhenSkill = false;
    bool CanWalkInSkill = false;
    bool CanAtkWhenSkill = true;
    bool IfUnstoppableWhenSkill = false;
    bool IfInvincWhenSkill = false;
    std::string SkillBodyAnimStateName;
    std::string IndiePSkillStateName;
    int ExtraAnimIndex = -1; // plays on that extra animator in place of the body
    std::string ExtraExeClipName;
    std::string ExtraIdleClipName = "Idle";
    engine::Ref<SoundEffectObj> BodySFXPre;
    engine::Ref<SoundEffectObj> IndiePartSFXPre;
    engine::Ref<BasicAbAction> PlayEndAnimActByOutSide;

    std::vector<engine::Ref<AbActCondt::AbActCondition>> ExtraCondition;
    bool LogicEnd_NeedNoAliveAm = false;
    bool LogicEnd_IndiePartIdleState = false;
    bool EffectByPlayerCDParam = true;
    uint32_t SkillOrderPosDetectLM = 1 << Defination::LayerNTagDef::IObstacle;

    // With two forms
    std::string PosSwitchAnimStateName, NegSwitchAnimStateName;
    std::string IndiePartPosSwitchAnimSName, IndiePartNegSwitchAnimSName;
    std::vector<engine::Ref<BasicAbAction>> BuffActInOriginState, BuffActInSwitchedState;
    bool CanRotWAfterSwitch = true;
    bool CanFlipBodyAfterSwitch = true;
    bool CanWalkAfterSwitch = true;
    bool CanAtkAfterSwitch = true;
    engine::Ref<SoundEffectObj> SwitchAnimSFXPre;

    StateOfSkillRelease m_skillReleaseState = StateOfSkillRelease::NotWorking;
    StateOfSwitchAnim m_switchAnimState = StateOfSwitchAnim::Origin;
    LevelOfAAb m_curAAbLevel = LevelOfAAb::Null; // so that the hook of the first level runs
    float LocalElecCostVoidRate = 0;

    bool m_canReleaseSkill = true;
    bool m_releaseExtraCond = true;
    bool m_hasShownSkillArea = false;
    bool m_playsItsEnd = false;
    Freedom m_granted; // all else is banned by this skill right now
    engine::SpawnRef<Buff> UnstopBuffWhenSkill, InvincBuffWhenSkill;
    engine::SpawnRef<SoundEffectObj> BodySFX, IndiePartSFX, SFX_SwitchAnim;
    std::vector<engine::SpawnRef<Automata>> SummonedAliveAmList;
};
