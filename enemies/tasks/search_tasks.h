#pragma once

#include "actors/radar_detecter.h"
#include "data/definitions/definitions.h"
#include "enemies/tasks/task_bases.h"

// One question after another to a radar. The answers go into the tree's "SearchedObjList" and
// "SearchedObjDisList", and to the actor.
class RadarSearch {
public:
    enum class TargetPosOfSearch { AtAvaOwnerPos, AtSpecificPos };

protected:
    ~RadarSearch() = default;

    template <class Task> static void DescribeIn(engine::Fields<Task>& fields);

    // The radius counts for a search for the actor's foes.
    void SetUp(BehavAvatar& searcher, RadarDetecter* radar, float foesRadius);
    bool CanSearch() const;
    // No longer when somebody else has taken over the radar.
    bool IsRadarRunning() const { return m_isWaiting && m_listening.IsConnected(); }
    void StartSearch();

    virtual bool IsWanted(const engine::SceneObject& found) const;
    virtual void OnSearchResult() = 0;

    bool IsListed(uint32_t id) const { return std::ranges::count(TargetEnemyOrAmIDList, id); }

    BehavAvatar::Objects TargetObjList; // of the last answer, as far as they are wanted
    std::vector<float> TargetDisList;
    bool m_LastTargetIsEmpty = true; // the answer before that

private:
    void GetSearchResult(RadarDetecter::Targets targets, std::span<const float> distances);
    uint32_t LayersOfFoes() const;

    bool IsForOriRadar = true; // it looks for the nearest foe; otherwise as these say:
    uint32_t AssignedLayerMask = 0;
    float AssignedRadius = 0;
    bool IfLimitResultNum = true;
    int MaxNumOfResult = 1;
    bool IfIgnoreAmAsEnemyOriRadar = false;
    TargetPosOfSearch SearchPos = TargetPosOfSearch::AtAvaOwnerPos;
    engine::Ref<engine::SharedObject> TargetSearchPos;
    std::vector<RadarDetecter::RuleOfExclude> ExcludeElementsRules;
    RadarDetecter::ExtraRuleOfSearch ExtraRule{};
    bool IfExceptSameIDEnemyOrAm = false;
    bool IfOnlyTargetIDEnemyOrAm = false;
    std::vector<uint32_t> TargetEnemyOrAmIDList;

    BehavAvatar* m_searcher = nullptr;
    RadarDetecter* m_CurRadar = nullptr;
    engine::ScopedConnection m_listening;
    bool m_isWaiting = false;
};

// Succeeds when it finds somebody. For 0.2 seconds after each answer it fails without asking.
class BtActRadarSearchTargetObj : public BtActBehavAvaAction, public RadarSearch {
public:
    static void Describe(engine::Fields<BtActRadarSearchTargetObj>& fields);

    void OnLoad() override;
    void OnStart() override;
    TaskStatus OnTick() override;

private:
    bool IsWanted(const engine::SceneObject& found) const override;
    void OnSearchResult() override;
    template <class Kind> void Note(const engine::Ref<engine::SharedBool>& hasFound) const;

    bool UseDefRadar = true;
    int SubRadarIndex = 0;
    bool IfTargetIDEnemy = false;        // of enemies only the listed kinds
    bool NeedRayCondFirstTime = false;   // it doesn't discover anybody behind terrain
    bool ChangeRadiusAfterCatch = false; // an enemy keeps whom it has as far as its SearchRange
    uint32_t _obsMask = 1u << Defination::LayerNTagDef::IObstacle;
    engine::Ref<engine::SharedBool> PlayerCheckRes, EnemyCheckRes, AutomataCheckRes;
};

// The same as a condition: while it is watched it keeps searching.
class BtCdtIfCanSearchTarget : public BtCdtBehavAvaCondt, public RadarSearch {
public:
    static void Describe(engine::Fields<BtCdtIfCanSearchTarget>& fields);

    void OnStart() override;
    TaskStatus OnTick() override;

private:
    void OnSearchResult() override;
};
