/*
 * Three actions through which automata act in a fight: one launches shots by filling in the hooks
 * of BehavLaunchAction, one picks several automata and leaves the shot itself to a separate
 * single-shot action, and one deals damage or healing straight to a target. The launcher answers
 * the base class's questions about template, place, direction, muzzle flash and owner one hook at
 * a time, with CurProPre as the state behind the template. The enumerations and the initialised
 * fields are the settings that select among the variants.
 */
#pragma once

#include "actions/enemies/behav_launch.h"
#include "projectiles/abstract_projectile.h"

// Forward declarations are enough here, since both classes appear in this header only as arguments
// of Ref; a source file that calls into them has to include their definitions.
class AbActLaunchSinglePro;
class SoundEffectObj;

// An automaton fires: its own shots, or those of the weapon that the player holds.
class AbActAmLaunchPro : public BehavLaunchAction {
public:
    enum class WayToDecideProPre { ByInspector, ByPlayerCurrentWeapon };
    enum class TypeOfLaunchPos { ByRelativeTrans, AtAmTargetObjPos, AtPlayerPos };
    enum class TypeOfLaunchVec {
        DefaultByOwnerAimVec,
        ByCharacterToward,
        ByAssignedVec,
        ByCharacterNegToward,
        ByAssignedTransToward,
        TowardPlayerCursor,
        ByPlayerAimVec
    };

    static void Describe(engine::Fields<AbActAmLaunchPro>& fields);

protected:
    bool CheckSpecificExtraCond() override;

    // Reads CurProPre at the moment of the call, so the template must have been chosen before the
    // base class asks for it.
    const engine::SceneObject* ProTemplate() const override { return CurProPre.Get(); }
    engine::SceneObject* ChooseLaunchPos() override;
    engine::Vec2 StartAt(const engine::SceneObject& launchPos) const override;
    engine::Vec2 ChooseToward(engine::SceneObject& launchPos) override;
    void ShowMuzzleFlash(engine::SceneObject& launchPos) override;
    void GiveToOwner(BasicProjectile& pro) override;

private:
    void DecideProPre();

    WayToDecideProPre DecideProPreWay = WayToDecideProPre::ByInspector;
    TypeOfLaunchPos LaunchPosType = TypeOfLaunchPos::ByRelativeTrans;
    TypeOfLaunchVec LaunchVecType = TypeOfLaunchVec::DefaultByOwnerAimVec;
    bool IfUpDmgByPlayerAAbPower = false;
    float DmgUpRateByOneAAbPoint = 0.001f;

    engine::Ref<engine::SceneObject> CurProPre;
    engine::SpawnRef<BasicWeapon> TheWeaponToGetPro; // while CurProPre is borrowed from it
};

// Lets some of the player's automata, any, each fire one shot of another action.
class AbActSelectAmPosToPro : public BasicAbAction {
public:
    enum class TypeOfLaunch { AllAtOnce, ByRandomBreakTime };

    static void Describe(engine::Fields<AbActSelectAmPosToPro>& fields);

protected:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

private:
    // The list comes by value because a coroutine keeps its parameters in its own frame: a
    // reference could dangle once the caller has returned while the routine still waits.
    engine::Routine LaunchFromEach(std::vector<engine::SpawnRef<Automata>> chosen);

    int SelectAmNum = 1;
    engine::Ref<AbActLaunchSinglePro> LaunchProAct;
    TypeOfLaunch LaunchType = TypeOfLaunch::AllAtOnce;
    float BreakRandomTimeMax = 0.6f;
};

// An automaton hurts or heals its target without a shot.
class AbActAmP2PDmgOrHeal : public BasicAbAction {
public:
    enum class TypeOfDeal { Damage, Heal };
    enum class TypeOfValueCalcu { FixValue, RateByMaxValue };
    enum class VecOfHitBack { FromAmToTarget, Horizontal, FromTargetToAm };

    static void Describe(engine::Fields<AbActAmP2PDmgOrHeal>& fields);

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

private:
    BasicAvatar* LivingTarget() const;
    // DealValue is a float and the result an int, so a fraction such as the half in 2.5 cannot
    // survive the way.
    int HealValueFor(const BasicAvatar& target) const;
    int CheckDmgPropertyWithOwnerEffect() const;
    void PushBack(BasicAvatar& target) const;
    void SpawnP2PAtkEffect(engine::Vec2 toTarget) const;

    TypeOfDeal DealType = TypeOfDeal::Damage;
    float DealValue = 0;
    TypeOfDmgOrHeal ValueType = TypeOfDmgOrHeal::Normal;
    TypeOfValueCalcu ValueCalcuType = TypeOfValueCalcu::FixValue; // of heals only
    float MaxDistance = 8;
    AbstractProjectile::LevelOfHitBehavLim HitBackLv{};
    VecOfHitBack HitBackVecType = VecOfHitBack::FromAmToTarget;
    float HitBackVelocity = 0;
    float HitBackTime = 0;
    engine::Ref<engine::SceneObject> AtkEffectPreOnAm;
    engine::Ref<engine::SceneObject> AtkEffectTrans;
    engine::Ref<engine::SceneObject> RayEffectPreToTarget;
    engine::Ref<SoundEffectObj> SFXP2PAtk;
};
