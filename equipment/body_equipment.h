#pragma once

#include "data/tables/body_equipment_template.h"
#include "equipment/equipment.h"
#include "foundation/objects/ban_list.h"

class AbActBodyEqLaunchPro;
class BasicBEActiveAb;
class IndependentPartComp;
enum class LevelOfAAb;
enum class TypeOfReleaseSkillAct;

// What armor and engine share: up to two active skills, and perhaps a part that moves by itself.
class BodyEquipment : public Equipment, public ZoDirovu::Data::IBodyEquipmentTemplate {
public:
    static constexpr std::string_view IdleAnimSName = "Idle";
    static constexpr std::string_view SwitchedIdleAnimSName = "SwitchedIdle";

    static void Describe(engine::Fields<BodyEquipment>& fields);

    bool CanTurnToward = true;
    engine::Vec3 CurLaunchProVec{1, 0};

    BasicBEActiveAb* MyActiveAbility() const { return m_myActiveAbility.Get(); }
    BasicBEActiveAb* ExtraAbility() const { return m_extraAbility.Get(); }
    IndependentPartComp* IndiePartObj() const { return m_indiePartObj.Get(); }
    bool HasMainSkill() const override { return MyActiveAbility(); }

    // ---- The skill stick

    // What the stick releases and shows: the main skill, else the extra one, else nothing.
    BasicBEActiveAb* SkillOfStick() const;
    TypeOfReleaseSkillAct ReleaseSkillActType() const;
    bool CanReleaseSkill() const; // the gate for the stick; each skill has its own test, too
    float GetActiveAbilityCDRate() const;

    void KeyFunc_PressSkillKey();
    void KeyFunc_SkillKeyKeepDown();
    void KeyFunc_SkillKeyUp();
    void CancelSkillKey(); // the finger has left and wants nothing: a held skill still ends

    void ReadyToReleaseSkill();
    void ReadyToReleaseExSkill();

    // ---- Its skills

    bool CanReleaseSkillByGo() const { return LimitSkillReleaseGoList.IsEmpty(); }
    const Kelvane::BanList& SkillReleaseBans() const { return LimitSkillReleaseGoList; }
    void BanSkillReleaseByGo(const engine::SceneObject& go);
    void RecoverSkillReleaseByGo(const engine::SceneObject& go); // as often as it has banned

    LevelOfAAb CurAAbLevel() const { return m_curAAbLevel; }
    void UpdateAAbLvByStrength(LevelOfAAb lv);
    void UpdateAbilityCD();
    void CheckAAbExeCondition();
    void SuspendMyActiveAbility();
    void TotalFailureAllSkills(); // back to how it was installed: no form, no ban, idle animators

    // ---- The projectiles of its skills. The rates of a launch count for one projectile.

    void GetPropRateFromAAbAct(const AbActBodyEqLaunchPro& act);
    void UpdateProPropByOutside(int dmg, float spd, float lifeTime, float critChance,
                                float hitForce, float hitTime);
    int CurProDmg() const { return m_curPro.damage; }
    float CurProSpd() const { return m_curPro.speed; }
    float CurProLifeTime() const { return m_curPro.lifeTime; }
    float CurProCritChance() const { return m_curPro.critChance; }
    float CurProHitForceV() const { return m_curPro.hitForce; }
    float CurProHitTime() const { return m_curPro.hitTime; }

    static void GeneralCorrectProVec(AbstractProjectile& pro, engine::Vec2 vec);
    static void GeneralAccuracyCheck(AbstractProjectile& pro, engine::Vec2 oriVec,
                                     float offsetAngle);

    // ---- Animation

    void PlayBodyTargetStateAnim(std::string_view stateName, float process);
    void IndiePartPlayWorkStateAnim(std::string_view stateName);
    void PlayExtraAnim(int controllerIndex, std::string_view clipName);
    void RecoverBodyAnimStateToIdle() { PlayBodyTargetStateAnim(IdleAnimSName, 0); }
    void RecoverBodyAnimStateToSwitchedIdle() { PlayBodyTargetStateAnim(SwitchedIdleAnimSName, 0); }
    void ResetIdleStateByCurIdleState();
    void SetTargetAnimBool(std::string_view name, bool toggle);
    void SetTargetAnimTrigger(std::string_view name);
    void ResetTargetAnimTrigger(std::string_view name);
    void SetIndiePartTargetAnimBool(std::string_view name, bool toggle);
    void SetIndiePartTargetAnimTrigger(std::string_view name);
    void OnIndiePartIdle();
    void TriggerIndePartFireFunc(); // the weapon in hand has fired
    void OnFlipBody(bool facesRight);

    // Brings the idle clips of armor and engine into step, within two frames.
    void SyncIdleStateWithAnotherBE();

    void SpecialInitAction() override;
    void OnEnterMachineLab() override;
    void OnPlayerLeaveCurRoom() override;
    void ShowEquip() override;
    void HideEquip() override;
    void ShowEquip(float time) override;
    void HideEquip(float time) override;
    void BeHidden() override;

    void OnSpawned(engine::Pool& pool) override;

protected:
    void OnBeEquiped() override;
    void OnBeUnloaded() override;
    void BeginToWork(); // at once, unless the player is still being put together

private:
    struct ProValues {
        int damage = 0;
        float speed = 0;
        float lifeTime = 0;
        float critChance = 0;
        float hitForce = 0;
        float hitTime = 0;
    };
    struct LaunchRates {
        float DmgRateByAAb = 1;
        float ProSpdRateByAAb = 1;
        float CritChanceByAAb = 0;
        float HitBackRateByAAb = 1;
    };

    template <class Call> void ForEachSkill(Call call) const;
    void EndDashes();
    engine::Routine PulseEnterLocked();

    engine::Ref<IndependentPartComp> m_indiePartObj;
    engine::Ref<BasicBEActiveAb> m_myActiveAbility;
    engine::Ref<BasicBEActiveAb> m_extraAbility;
    std::vector<engine::Ref<engine::Animator>> ExtraAbAnim;

    Kelvane::BanList LimitSkillReleaseGoList;
    LevelOfAAb m_curAAbLevel{};
    LaunchRates m_launchRates;
    ProValues m_curPro;
};
