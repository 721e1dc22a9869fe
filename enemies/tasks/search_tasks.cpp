/*
 * Asks a radar for targets, filters what comes back and hands it to the behaviour tree and the
 * actor. SetUp stores the searcher and configures the radar, so it must run before CanSearch or
 * StartSearch. StartSearch places the radar and subscribes to its answer. GetSearchResult then
 * filters the targets through the virtual IsWanted, fills the lists and calls OnSearchResult.
 * There each task turns the lists into AvaTaskResult, which its OnTick reports.
 */
#include "enemies/tasks/search_tasks.h"

#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "enemies/actor/ground_search.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/collision/queries.h"
#include "engine/fields.h"

// ---- RadarSearch

template <class Task> void RadarSearch::DescribeIn(engine::Fields<Task>& fields) {
    using S = RadarSearch;
    fields.template Add<&S::IsForOriRadar, &S::AssignedLayerMask, &S::AssignedRadius,
                        &S::IfLimitResultNum, &S::MaxNumOfResult, &S::IfIgnoreAmAsEnemyOriRadar,
                        &S::SearchPos, &S::TargetSearchPos, &S::ExcludeElementsRules, &S::ExtraRule,
                        &S::IfExceptSameIDEnemyOrAm, &S::IfOnlyTargetIDEnemyOrAm,
                        &S::TargetEnemyOrAmIDList>();
}

// Accepts a null radar; CanSearch then refuses, so nothing dereferences it. Clearing m_isWaiting
// makes a question from an earlier run no longer count as running.
void RadarSearch::SetUp(BehavAvatar& searcher, RadarDetecter* radar, float foesRadius) {
    m_searcher = &searcher;
    m_CurRadar = radar;
    m_isWaiting = false;
    if (!radar) return;

    // A search for foes works out its own layers and asks for a single target. Otherwise the
    // assigned values count, and without IfLimitResultNum no maximum is passed at all.
    if (IsForOriRadar)
        radar->AssignSearchData({.layers = LayersOfFoes(), .radius = foesRadius, .maxTargets = 1});
    else
        radar->AssignSearchData(
            {.layers = AssignedLayerMask,
             .radius = AssignedRadius,
             .maxTargets = IfLimitResultNum ? std::optional(MaxNumOfResult) : std::nullopt});
    // Assigned for both kinds of search, so these rules replace whatever another task left on the
    // same radar.
    radar->ExtraSearchRule = ExtraRule;
    radar->ExcludeElementsRules = ExcludeElementsRules;
}

// Reads m_searcher, which is why SetUp stores it before asking for the layers.
uint32_t RadarSearch::LayersOfFoes() const {
    using namespace Defination::LayerNTagDef;
    if (m_searcher->ClassType == TypeOfClass::Automata) return engine::LayerBits(IEnemy);

    return IfIgnoreAmAsEnemyOriRadar ? engine::LayerBits(IPlayer)
                                     : engine::LayerBits(IPlayer, IAutomata);
}

// StartSearch dereferences the radar and, for a specific position, TargetSearchPos and its object
// without checking, so this has to hold first.
bool RadarSearch::CanSearch() const {
    return m_CurRadar && m_CurRadar->ActiveAndEnabled() &&
           (SearchPos == TargetPosOfSearch::AtAvaOwnerPos ||
            (TargetSearchPos && TargetSearchPos->Value));
}

void RadarSearch::StartSearch() {
    // Set before the radar starts, so that an answer arriving within that call could still clear
    // it.
    m_isWaiting = true;
    m_CurRadar->Object().SetPosition(SearchPos == TargetPosOfSearch::AtSpecificPos
                                         ? TargetSearchPos->Value->Position()
                                         : m_searcher->Position());
    // A connection that still holds is reused for the next question. Otherwise the other listeners
    // are dropped first; clearing after Connect would drop this one too.
    if (!m_listening.IsConnected()) {
        m_CurRadar->ClearMyEvent();
        m_listening = m_CurRadar->UpdateTargetEvent.Connect(
            [this](auto targets, auto distances) { GetSearchResult(targets, distances); });
    }
    m_CurRadar->StartSearchingTarget();
}

void RadarSearch::GetSearchResult(RadarDetecter::Targets targets,
                                  std::span<const float> distances) {
    m_isWaiting = false;
    // A dead searcher keeps its old lists and OnSearchResult isn't called. As m_isWaiting is
    // already cleared, a task still marked Running sees that its search is over.
    if (m_searcher->IsDead()) return;

    // Has to be read before the list is cleared, and before the loop, because an override of
    // IsWanted depends on it.
    m_LastTargetIsEmpty = TargetObjList.empty();
    TargetObjList.clear();
    TargetDisList.clear();
    // Targets and distances share one index, and both lists grow together, so entry i of one
    // belongs to entry i of the other. Null targets are left out.
    for (size_t i = 0; i < targets.size(); i++)
        if (targets[i] && IsWanted(*targets[i])) {
            TargetObjList.push_back(targets[i]);
            TargetDisList.push_back(distances[i]);
        }

    // The tree's variables may be absent. They get the filtered lists, whereas
    // OnFoundTargetByRadar below gets the radar's full answer, and only from a radar that isn't a
    // sub radar.
    if (auto* list = m_searcher->SearchedObjList()) *list = TargetObjList;
    if (auto* list = m_searcher->SearchedObjDisList()) *list = TargetDisList;
    if (!m_CurRadar->IsSubRadar) m_searcher->OnFoundTargetByRadar(targets, distances);
    OnSearchResult();
}

// Absent for whoever is neither an enemy nor an automaton.
static std::optional<std::pair<TypeOfClass, uint32_t>> KindOf(const engine::SceneObject& actor) {
    // The type is part of the value, so an enemy with id 3 and an automaton with id 3 compare as
    // different.
    if (const auto* enemy = actor.Find<Enemy>()) return {{TypeOfClass::Enemy, enemy->EnemyId}};
    if (const auto* am = actor.Find<Automata>()) return {{TypeOfClass::Automata, am->AutomataID}};
    return std::nullopt;
}

// Whoever is neither enemy nor automaton, such as a player, passes before the id rules are looked
// at. The list compares bare ids, so a listed 3 admits both an enemy and an automaton with that
// id.
bool RadarSearch::IsWanted(const engine::SceneObject& found) const {
    const auto kind = KindOf(found);
    if (!kind) return true;
    if (IfExceptSameIDEnemyOrAm && kind == KindOf(m_searcher->Object())) return false;

    return !IfOnlyTargetIDEnemyOrAm || IsListed(kind->second);
}

// ---- BtActRadarSearchTargetObj

void BtActRadarSearchTargetObj::Describe(engine::Fields<BtActRadarSearchTargetObj>& fields) {
    using T = BtActRadarSearchTargetObj;
    fields.Base<BtActBehavAvaAction>();
    DescribeIn(fields);
    fields.Add<&T::UseDefRadar, &T::SubRadarIndex, &T::IfTargetIDEnemy, &T::NeedRayCondFirstTime,
               &T::ChangeRadiusAfterCatch, &T::_obsMask, &T::PlayerCheckRes, &T::EnemyCheckRes,
               &T::AutomataCheckRes>();
}

void BtActRadarSearchTargetObj::OnLoad() {
    BtActBehavAvaAction::OnLoad();
    // Replaces whatever CDTime held, and stays above the lower bound that the base applies.
    CDTime = 0.2f;
}

void BtActRadarSearchTargetObj::OnStart() {
    const auto& others = MyBehavAva->SubRadarList;
    RadarDetecter* radar = MyBehavAva->MyRadar.Get();
    // The cast turns a negative index into a huge one, so a single comparison rejects -1 as well
    // as an index past the end. The radar is then null and each tick fails.
    if (!UseDefRadar)
        radar =
            size_t(SubRadarIndex) < others.size() ? others[size_t(SubRadarIndex)].Get() : nullptr;

    // TargetObjList survives from the previous run, so an enemy that found somebody last time
    // searches as far as its SearchRange, and falls back to AlarmRange after an empty answer.
    const bool keepsTrack = MyEnemy && ChangeRadiusAfterCatch && !TargetObjList.empty();
    SetUp(*MyBehavAva, radar, keepsTrack ? MyEnemy->SearchRange : MyBehavAva->AlarmRange);
}

engine::TaskStatus BtActRadarSearchTargetObj::OnTick() {
    if (!CanSearch()) return TaskStatus::Failure;
    if (MyEnemy && MyEnemy->ForceToKnowPlayer()) return TaskStatus::Success;

    if (AvaTaskResult == BtTaskResult::None) {
        if (CheckIsInCD()) return TaskStatus::Failure;
        // Set before StartSearch, so an immediate answer isn't overwritten with Running.
        AvaTaskResult = BtTaskResult::Running;
        StartSearch();
    }
    // Still Running without a running radar means that no answer will come: another task took the
    // radar over, or the searcher was dead when it answered.
    if (AvaTaskResult == BtTaskResult::Running && !IsRadarRunning()) return TaskStatus::Failure;
    return ReturnTaskResult();
}

bool BtActRadarSearchTargetObj::IsWanted(const engine::SceneObject& found) const {
    if (!RadarSearch::IsWanted(found)) return false;
    if (const auto* enemy = found.Find<Enemy>(); enemy && IfTargetIDEnemy)
        if (!IsListed(enemy->EnemyId)) return false;

    // Terrain matters only if the previous answer was empty. Somebody already found isn't lost by
    // stepping behind an obstacle.
    return !(NeedRayCondFirstTime && m_LastTargetIsEmpty &&
             IsTerrainBetween(MyBehavAva->Position(), found.Position(), _obsMask));
}

template <class Kind>
void BtActRadarSearchTargetObj::Note(const engine::Ref<engine::SharedBool>& hasFound) const {
    // Writes false as well as true, so an old yes doesn't linger. The entries can be dereferenced
    // because GetSearchResult kept no null ones.
    if (hasFound)
        hasFound->Value = std::ranges::any_of(
            TargetObjList, [](const auto& found) { return found->template Find<Kind>(); });
}

void BtActRadarSearchTargetObj::OnSearchResult() {
    Note<Player>(PlayerCheckRes);
    Note<Enemy>(EnemyCheckRes);
    Note<Automata>(AutomataCheckRes);

    AvaTaskResult = TargetObjList.empty() ? BtTaskResult::Failure : BtTaskResult::Success;
    if (MyEnemy && !TargetObjList.empty()) MyEnemy->FindByBTToTirggerNearby();
    // Starts after an empty answer too: one at 10.0 seconds blocks new questions until 10.2.
    EnterCD();
}

// ---- BtCdtIfCanSearchTarget

void BtCdtIfCanSearchTarget::Describe(engine::Fields<BtCdtIfCanSearchTarget>& fields) {
    fields.Base<BtCdtBehavAvaCondt>();
    DescribeIn(fields);
}

void BtCdtIfCanSearchTarget::OnStart() {
    SetUp(*MyBehavAva, MyBehavAva->MyRadar.Get(), MyBehavAva->AlarmRange);
    // A search can be answered after the last run has ended; this discards that result.
    AvaTaskResult = BtTaskResult::None;
}

// Between two answers it runs, which a watch takes for no change.
engine::TaskStatus BtCdtIfCanSearchTarget::OnTick() {
    if (!CanSearch()) return TaskStatus::Failure;

    const bool wasDropped = AvaTaskResult == BtTaskResult::Running && !IsRadarRunning();
    // A running task gives up when its radar was taken over. One that is merely watched goes on
    // and asks again below.
    if (wasDropped && IsRunning()) return TaskStatus::Failure;

    if (AvaTaskResult == BtTaskResult::None) AvaTaskResult = BtTaskResult::Running;
    // The result is taken before the next search starts, so a quick new answer can't replace it.
    // After a Success has been reported, the next tick reports Running until the new answer is in.
    const TaskStatus answer = ReturnTaskResult();
    if (!IsRadarRunning()) StartSearch();
    return answer;
}

void BtCdtIfCanSearchTarget::OnSearchResult() {
    AvaTaskResult = TargetObjList.empty() ? BtTaskResult::Failure : BtTaskResult::Success;
}
