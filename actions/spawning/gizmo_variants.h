#pragma once

#include "actions/spawning/spawn_gizmos.h"
#include "actors/radar_detecter.h"
#include "foundation/collections/live_list.h"

class GizDragonBomb;

// Spawns gizmos that blow up. A hit by one of their blasts never calls for more of them.
class BombSpawningAction : public AbActSpawnGizmos {
public:
    void RecordBombSpawnedMeleePro(AbstractProjectile& blast);
    void IgnoreBombSpawnedMeleePro(AbstractProjectile& blast);

protected:
    BasicAvatar* HitByAnotherShot() const; // whom the shot of its passive's event has hit

private:
    Kelvane::LiveList<AbstractProjectile> BombSpawnedProList;
};

// Calls down strikes around whom its owner has hit, or around its owner.
class AbActSpawnAirStrikeGiz : public BombSpawningAction {
public:
    enum class TowardOfStrike { Auto, FromLeftUp, FromRightUp, Random };

    static void Describe(engine::Fields<AbActSpawnAirStrikeGiz>& fields);

protected:
    std::optional<engine::Vec3> FindStart() const override;
    void BeforeSpawnAGizmos() override;
    void AfterSpawnAGizmos(BasicGizmos& gizmo) override;

private:
    bool ComesFromTheRight() const;

    TowardOfStrike StrikeToward = TowardOfStrike::Auto;
    float TargetAreaRadius = 6;
};

// Sticks bombs on whom its owner has hit, on the side that faces the owner.
class AbActSpawnAttachedBomb : public BombSpawningAction {
public:
    static void Describe(engine::Fields<AbActSpawnAttachedBomb>& fields);

    void OnTheBombExplored(GizDragonBomb& bomb);

protected:
    std::optional<engine::Vec3> FindStart() const override;
    bool CheckContiSpawnGizCdt() override;
    void AfterSpawnAGizmos(BasicGizmos& gizmo) override;

private:
    int MaxNum = 5; // on one avatar
    float OffsetAngleRange = 70;
    float OffsetDisRate01 = 0.85f; // of the avatar's radius
    float OffsetDisRate02 = 1.1f;

    Kelvane::LiveList<GizDragonBomb> m_tickingBombs;
};

// Sends a shard of shield flying to its owner.
class AbActPlunderShieldGiz : public AbActSpawnGizmos {
public:
    static void Describe(engine::Fields<AbActPlunderShieldGiz>& fields);

    int FixedHealV = 5;

protected:
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnOwnerGetHeal;
    }
    void InitSpawnedGizmos(BasicGizmos& gizmo) override;
};

// Takes shield from all around, again and again, and sends it to its owner.
class AbActSearchAndPlunderShield : public BasicAbAction {
public:
    enum class TypeOfWork { UntilTimeUp, UntilStopByOutside };
    enum class TypeOfPlunderValue { ByFixValue, ByMaxShieldRate };

    static void Describe(engine::Fields<AbActSearchAndPlunderShield>& fields);

    void StopSearchingPlunder();

    void OnDespawned() override;

protected:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override { StopSearchingPlunder(); }

private:
    void PlunderShieldFromTarget(BasicAvatar& target);
    engine::Routine StopInTime();

    engine::Ref<RadarDetecter> TrackRadarPre;
    engine::Ref<engine::SceneObject> SearchPos;
    float SearchRadius = 10;
    uint32_t SearchLayerM = 0;
    int MaxSearchNum = 5;
    RadarDetecter::ExtraRuleOfSearch ExtraSearchRule{};
    float SearchBreakTime = 0.33f;
    TypeOfWork WorkType = TypeOfWork::UntilTimeUp;
    float KeepTime = 1;
    TypeOfPlunderValue PlunderValueType = TypeOfPlunderValue::ByFixValue;
    int PlunderShieldV = 5;  // from each target at each search
    float PlunderHPRate = 0; // of the owner's own greatest shield
    float HealRateOfPlunderValue = 1;
    engine::Ref<AbActPlunderShieldGiz> SpawnShieldGizAct;

    engine::SpawnRef<RadarDetecter> SpawnedTrackRadar;
};
