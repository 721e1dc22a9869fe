#pragma once

#include "abilities/ability_action.h"
#include "enemies/actor/behav_avatar.h"
#include "game/effects/special_effects.h"

// Plays a clip on one of a boss's animators, or states and flags on body and weapon. An empty name
// is skipped.
class AbActEnemyPlayTargetAnim : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActEnemyPlayTargetAnim>& fields);

protected:
    bool CheckSpecificExtraCond() override { return bool(MyEnemy); }
    void ExecuteAction() override;

private:
    int TargetAnimControllerIndex = -1;
    std::string TargetAnimClipName;
    std::string BodyTargetStateName;
    float TargetProcess_Body = 0;
    std::string IndieWTargetStateName;
    float TargetProcess_IndieW = 0;
    std::string BodyAnimBoolName;
    bool BodyAnimTargetBool = false;
    std::string IndieAnimBoolName;
    bool IWAnimTargetBool = false;
};

// Changes something on its enemy's weapon, and changes it back when it is failed or suspended.
class EnemyWeaponAction : public BasicAbAction {
protected:
    bool CheckSpecificExtraCond() override { return Weapon(); }
    void StopWork() override { UndoOnce(); }

    BehavAvaIndieWeapon* Weapon() const;
};

class AbActModifEnemyAimLine : public EnemyWeaponAction {
public:
    static void Describe(engine::Fields<AbActModifEnemyAimLine>& fields);

protected:
    void ExecuteAction() override;
    void Undo() override;

private:
    Effect_AimLaser* AimLaser() const;

    Effect_AimLaser::StateOfAimLaer AimLaserTargetState{};
};

class AbActToggleEneAimLaser : public EnemyWeaponAction {
protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void Undo() override;
};

class AbActToggleEneIndieWeapon : public EnemyWeaponAction {
public:
    enum class FuncOfToggle { Show, Hide };

    static void Describe(engine::Fields<AbActToggleEneIndieWeapon>& fields);

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override;
    void Undo() override;

private:
    void SetShown(bool isShown) const;

    FuncOfToggle ToggleFunc = FuncOfToggle::Show;
    bool IfNegativeToggleOnSuspend = true;
    std::string AnimBoolNameAfterShow;
};

// Puts all whom its owner's radar has found into one of their special states.
class AbActChangeOwnerSearchedAvaSpecState : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActChangeOwnerSearchedAvaSpecState>& fields);

    std::vector<engine::SpawnRef<BehavAvatar>> TargetBehavAvaList; // as of its last check

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

private:
    BehavAvatar::TagOfSpecState TargetSpecState = BehavAvatar::TagOfSpecState::SpecState01;
    bool IfRestartTargetAvaBT = true;
};
