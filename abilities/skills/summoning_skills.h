#pragma once

#include "abilities/gear_skill.h"
#include "engine/signal.h"

class AbActBodyEqLaunchPro;
class AbActSummonAm;
class Act_BodyEqPlayTargetAnim;
class FlightFlagOfAC;
class MiniACFlyingVehicle;
class WardenPillar;

// A small aircraft carrier. It plants a flag and sends its drones there, one after another; they
// fight on after the skill has ended, until the flag calls them home.
class AAb_MiniAC : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_MiniAC>& fields);

    // ---- What flag and drones ask and tell

    FlightFlagOfAC* FlightFlag() const { return m_flightFlag.Get(); }
    engine::Vec3 TargetPos() const { return m_targetPos; }
    engine::SceneObject* TargetObj() const { return m_targetObj.Get(); }
    float FlightFlagLastTime() const;
    bool BombingPermitOfLv3() const;
    bool AllFvHasReleased() const { return m_allFvHasReleased; }

    void ReceiveTargetFromFlag(engine::SceneObject& target);
    void CleanTargetOfAllFv();
    void SuspendAllFvBehav();
    void ForceRecycleAllFv();
    void OnRecycleFV(MiniACFlyingVehicle& vehicle);

    void AssignRelativeObj(const AbilityOwner& owner) override;
    void SuspendAbility() override;
    void TotalFailureAbility() override;
    void OnPlayerEnterMachineLab() override { ForceRecycleAllFv(); }
    void OnPlayerLeaveCurRoom() override { TotalFailureAbility(); }

protected:
    void OnReleased() override;
    void ChangeAAbFuncByLv1() override { SetWing(FvNumOfLv1, 0.3f); }
    void ChangeAAbFuncByLv2() override { SetWing(FvNumOfLv2, 0.18f); }
    void ChangeAAbFuncByLv3() override { ChangeAAbFuncByLv2(); }

private:
    template <class Call> void ForEachVehicle(Call call) const;
    void SetWing(int vehicles, float secondsApart);
    void OnVehicleSummoned();
    void OnAllSummoned();
    void SendAllAfterTarget() const;
    void OnAllReturned();

    engine::Ref<FlightFlagOfAC> m_flightFlag;
    int FvNumOfLv1 = 6;
    int FvNumOfLv2 = 12;
    float MaxReleaseRadius = 15;
    float OriFlagLastTime = 8;
    engine::Ref<AbActSummonAm> KeepSummonFvAct;
    engine::Ref<Act_BodyEqPlayTargetAnim> CloseCabinAct;

    engine::Vec3 m_targetPos;
    engine::SpawnRef<engine::SceneObject> m_targetObj;
    std::vector<engine::SpawnRef<MiniACFlyingVehicle>> MyActivedFVList;
    bool m_allFvHasReleased = false;
    engine::ScopedConnection m_eachSummoned;
    engine::ScopedConnection m_allSummoned;
};

// A slash, after which a blade stays and fights by itself; two at the highest level.
class AAb_SamuraiLegacy : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_SamuraiLegacy>& fields);

    void OnMyBodyEqBeUnload() override;

protected:
    void CompleteActiveAb() override;
    void UpdateAAbFuncByEachAAbStrength() override;
    void ChangeAAbFuncByLv1() override;
    void ChangeAAbFuncByLv2() override;
    void ChangeAAbFuncByLv3() override { ChangeAAbFuncByLv2(); }

private:
    float ElecReduceRate = 0.002f;
    engine::Ref<engine::SceneObject> MSlashPro01;
    engine::Ref<engine::SceneObject> MSlashPro02;
    engine::Ref<AbActBodyEqLaunchPro> LaunchProAct;
    engine::Ref<AbActSummonAm> SummonAmAct;

    std::vector<engine::SpawnRef<Automata>> ActivedKatanaList;
};

// Sets pillars that string lines to each other. A pillar too many pushes the oldest one out.
class AAb_Warden : public BasicBEActiveAb {
public:
    static void Describe(engine::Fields<AAb_Warden>& fields);

    bool DealEMPOnPlacedFlag() const;
    void CheckPillarLink(WardenPillar& pillar); // once it stands
    void WhenPillarAmDeath(WardenPillar& pillar);

    void AssignRelativeObj(const AbilityOwner& owner) override;

protected:
    void OnReleased() override;

private:
    int CurMaxNumOfPillar() const;

    engine::Ref<AbActSummonAm> SummonAmAct;
    float MaxReleaseDis = 15;
    int OriginMaxNumOfPillar = 5;
    int Lv2MaxNumOfPillar = 9;
    float TriggerLinkDis = 10;

    std::vector<engine::SpawnRef<WardenPillar>> ActivedWPList; // the oldest first
};
