#pragma once

#include "abilities/ability_action.h"
#include "actors/avatar/avatar_types.h"
#include "actors/radar_detecter.h"

// Actions that put an effect on an actor, which hurts it at the key frame of its clip.

class AbActSpawnEffectToDmg : public BasicAbAction {
public:
    enum class TypeOfCauseEffectDmg { ToTargetAva, ToOwner };
    enum class TypeOfCalculation {
        FixValue,
        RateOfTargetTotalHP,
        RateOfTargetShieldV,
        RateOfTargetStructV,
        RateOfOwnerTotalHP,
        RateOfOwnerShieldV,
        RateOfOwnerStructV,
        ByTargetDotLayers,
        ByPlayerCurHeatV_Positive,
        ByPlayerCurHeatV_Negative,
        ByPlayerCurElecV_Positive,
        ByPlayerCurElecV_Negative
    };
    static void Describe(engine::Fields<AbActSpawnEffectToDmg>& fields);

    engine::Ref<engine::SceneObject> DealDmgEffectPre; // a DmgEnemyEffect
    TypeOfCauseEffectDmg CauseEffectDmgType = TypeOfCauseEffectDmg::ToTargetAva;
    bool IfEffectFollowTargetAva = false;
    TypeOfDmgOrHeal DmgType = TypeOfDmgOrHeal::Normal;

    TypeOfCalculation CalculationType = TypeOfCalculation::FixValue;
    int FixedDmgV = 0;          // or the factor of layers, heat or power
    int FixedDmgVForAdjust = 0; // what the negative kinds take off for each point
    float RateAboutDmg = 0;
    bool SpecialToBossType = false;
    float HPRateToBoss = 0;
    Kelvane::GlobalFloatLocator m_extraDataLocator; // is added
    std::string m_EffectWithPlayerExData; // the old way to say so: a global integer's name
    int DmgUpperLim = 500;

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

    BasicAvatar* Target() const;
    std::optional<int> DamageTo(BasicAvatar& target) const; // absent when what it counts is missing
    float RateFor(const Enemy* enemy) const;
    int ExtraDamage() const;
};

// Sets off the player's flames: on the enemy that was hit, or on all around its owner.
class AbActExplodeDotObj : public BasicAbAction {
public:
    enum class TypeOfExplode { RangeExplode, ProHitted };
    static void Describe(engine::Fields<AbActExplodeDotObj>& fields);

    void OnDisable() override;

    TypeOfExplode ExplodeType = TypeOfExplode::RangeExplode;
    engine::Ref<engine::SceneObject> ExplosionEffectPre; // an ExpDotObjEffect

    engine::Ref<engine::SceneObject> TriggerEffectPre; // the rest is for the range alone
    engine::Ref<RadarDetecter> MyRadar;
    uint32_t AssignedLayerMask = 0;
    float AssignedRadius = 0;
    int MaxNumOfResult = 10;
    RadarDetecter::ExtraRuleOfSearch ExtraRule = RadarDetecter::ExtraRuleOfSearch::NoRule;

private:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

    void GetSearchResult(RadarDetecter::Targets targets, std::span<const float> distances);
    void Explode(engine::SceneObject& target);
    engine::Routine RunUntilFirstBlast();

    std::vector<engine::SpawnRef<EffectAnimObj>> m_fuses; // until the first of them goes off
};
