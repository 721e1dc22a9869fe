#pragma once

#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "engine/routine.h"

class AbActLaunchSinglePro;
class AbActShowWarnAreaEffect;

// No event fires it: it works for as long as all of its conditions hold.
class CustomConditionPositiveToggleWorkPassiveAbility : public BasicPassiveAbility {
public:
    static void Describe(engine::Fields<CustomConditionPositiveToggleWorkPassiveAbility>& fields);

    const auto& TriggerConditions() const { return m_TriggerConditions; }

    bool CheckConditionOfWork() override;
    void PAbActualWork() override;

    std::vector<engine::Ref<AbActCondition>> m_TriggerConditions;
    bool m_CanRepeat = false; // in every frame

private:
    void InitOriginProp() override;
    bool NeedsFrames() const override { return true; }
    void FuncOnUpdate() override;
};

// While the room fights, it drops salvo after salvo on the ground around its owner. Each strike is
// announced by a warning. The two actions must be among its own, or nobody binds them.
class PAb_RandomBombInRoom : public BasicPassiveAbility {
public:
    struct PAb_RandomBombInRoomSaveData;
    static void Describe(engine::Fields<PAb_RandomBombInRoom>& fields);

    void AssignRelativeObj(const AbilityOwner& owner) override;
    void PAbActualWork() override { BombCoro = Start(Salvo()); }
    void FailurePAb() override;
    void TotalFailureAbility() override;

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;

    engine::Ref<AbActShowWarnAreaEffect> Act_ShowWarnArea;
    engine::Ref<AbActLaunchSinglePro> Act_LaunchPro;
    float RandomRadius = 20;
    int BombNum = 5;
    float EveryBombBreakTime = 0.25f; // on average

private:
    bool IsBusy() const override { return BombCoro.IsRunning() || BasicPassiveAbility::IsBusy(); }
    engine::Routine Salvo();
    engine::Routine Strike(engine::Vec3 place);

    engine::RoutineHandle BombCoro;
};

// Has values of its own for being bound in place. They count for nothing in any other installation.
class LocalPrefabTPAb : public BasicPassiveAbility {
public:
    struct LocalPrefabTPAbSaveData;
    static void Describe(engine::Fields<LocalPrefabTPAb>& fields);

    void InitLocalPreTPAb(BasicAvatar& owner);

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;

    float TriggerCDTimeValue = 0;
    float TriggerChanceValue = 0;
    float BreakTimeValue = 0;
    float ContinueWorkTimeValue = 0;
};

class LocalPAbAddTimelessBuff : public LocalPrefabTPAb {};
class LocPrePAbAddBuff : public LocalPrefabTPAb {};
class LocPrePAbLaunchPro : public LocalPrefabTPAb {};
