#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"
#include "engine/signal.h"

#include <optional>
#include <span>

class BasicRadarExcludeFunction;

// The one way in which anybody looks for targets: who is within a radius, the nearest first. A
// search answers after a frame and a physics step, and not while the level is being built. Once its
// lists are long enough it allocates nothing.
//     radar.ClearMyEvent();
//     radar.UpdateTargetEvent.Connect(this, [this](auto targets, auto distances) { ... });
//     radar.AssignSearchData({.layers = LayerBits(IEnemy), .radius = 8, .maxTargets = 3});
//     radar.StartSearchingTarget();
class RadarDetecter : public engine::Component {
public:
    enum class RuleOfExclude { None, InvisibleAva, InvincibleAva };
    enum class ExtraRuleOfSearch {
        NoRule,
        GetEnemyWithLowerHPRate,
        GetEnemyWithDotLayers,
        GetEnemyWithShieldValue
    };
    enum class TypeOfSearch { Once, ContinueSearch };

    struct SearchData {
        uint32_t layers; // bits
        float radius;
        std::optional<int> maxTargets;  // 1 to 10
        std::optional<float> breakTime; // with one it searches again and again
    };
    struct DiscoveredObjStruct {
        engine::SceneObject* DiscoveredObj;
        float Distance;
    };
    using Targets = std::span<const engine::SpawnRef<engine::SceneObject>>;

    static void Describe(engine::Fields<RadarDetecter>& fields);

    // Targets, and their distances. Of an actor it is the root object. Copy what you keep.
    engine::Signal<Targets, std::span<const float>> UpdateTargetEvent;
    engine::Signal<RadarDetecter&> OnSearchEndExtraEvent;

    bool CheckIfContainTheLayer(int layer) const { return TargetObjLayerMask >> layer & 1; }

    void AssignSearchData(const SearchData& data);
    void StartSearchingTarget(); // one that is under way answers for this start, too
    void StopSearchingTarget();  // one that searches again and again
    void ClearMyEvent();

    RadarDetecter& SpawnInstanceAtPos(engine::Vec3 position) const; // a copy of this one
    void DespawnSelf();

    void OnPhysicsStep() override;
    void OnDisable() override { m_dueAt = engine::k_never; }
    void OnDespawned() override;

    uint32_t TargetObjLayerMask = 0;
    float SearchRadius = 0;
    bool IfLimitTargetNum = true;
    int MaxNumOfTargetObj = 1;
    TypeOfSearch SearchType = TypeOfSearch::Once;
    float SearchBreakTime = 0.33f; // seconds, 0.2 at least
    std::vector<RuleOfExclude> ExcludeElementsRules;
    std::vector<engine::Ref<BasicRadarExcludeFunction>> ExcludeFunctionByOutsideList;
    ExtraRuleOfSearch ExtraSearchRule = ExtraRuleOfSearch::NoRule;
    bool IsSubRadar = false; // not the main one of its actor

    // What the last search has found.
    std::vector<engine::SpawnRef<engine::SceneObject>> FinalTargetObjList;
    std::vector<float> FinalTargetDistanceList;

private:
    void Discover();
    void ApplyExcludeRules();
    void ApplyExtraRule();
    void SelectTargetObjList();

    double m_dueAt = engine::k_never; // from then on it owes an answer
    int64_t m_notBeforeFrame = 0;
    std::vector<engine::Collider*> m_touched;
    std::vector<DiscoveredObjStruct> DiscObjDataList; // the candidates of a search
};

// A further rule for whom a radar leaves out.
class BasicRadarExcludeFunction : public engine::Component {
public:
    virtual void ExecuteExclude(std::vector<RadarDetecter::DiscoveredObjStruct>&) const = 0;
};

// Leaves out the enemies of some kinds, or those of all others.
class RadarRule_SelectWithEnemyID : public BasicRadarExcludeFunction {
public:
    enum class ID_ADJUST_TYPE { EXCLUDE_TARGET_ID, EXCLUDE_OTHER_ID };

    static void Describe(engine::Fields<RadarRule_SelectWithEnemyID>& fields);
    void ExecuteExclude(std::vector<RadarDetecter::DiscoveredObjStruct>& candidates) const override;

    ID_ADJUST_TYPE ExcludeTargetType = ID_ADJUST_TYPE::EXCLUDE_TARGET_ID;
    std::vector<uint32_t> TargetIDList;
};
