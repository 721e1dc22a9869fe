/*
 * Searches for targets around the radar and hands them to whoever listens. A start merely notes
 * that an answer is owed; a later physics step pays it by taking one candidate list through
 * discovery, exclusion, sorting by distance, the extra rule and the cut to the limit, and then
 * copies it into the two final lists. Exclusion has to come before the cut, or places would be
 * spent on targets that are then dropped. The events are raised last, when the radar's own state
 * is complete.
 */
#include "actors/radar_detecter.h"

#include "actors/avatar/self_coll_detecter.h"
#include "data/definitions/definitions.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/collision/queries.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/flow/level/main_level_scene.h"

using engine::SceneObject;
using Candidate = RadarDetecter::DiscoveredObjStruct;

void RadarDetecter::Describe(engine::Fields<RadarDetecter>& fields) {
    using R = RadarDetecter;
    fields.Add<&R::TargetObjLayerMask, &R::SearchRadius, &R::IfLimitTargetNum,
               &R::MaxNumOfTargetObj, &R::SearchType, &R::SearchBreakTime, &R::ExcludeElementsRules,
               &R::ExcludeFunctionByOutsideList, &R::ExtraSearchRule, &R::IsSubRadar>();
}

// The exclude rules and the extra rule are not part of the data and stay as they were.
void RadarDetecter::AssignSearchData(const SearchData& data) {
    TargetObjLayerMask = data.layers;
    SearchRadius = data.radius;
    IfLimitTargetNum = data.maxTargets.has_value();
    // Without a limit the old number stays in place, and the flag above keeps it from being used.
    // The break time below is treated likewise.
    MaxNumOfTargetObj = data.maxTargets.value_or(MaxNumOfTargetObj);
    SearchType = data.breakTime ? TypeOfSearch::ContinueSearch : TypeOfSearch::Once;
    SearchBreakTime = data.breakTime.value_or(SearchBreakTime);
}

// A whole frame passes first, in which what was spawned together with the radar finds its place.
void RadarDetecter::StartSearchingTarget() {
    // If an answer is already due, another start must not move the frame on, or a caller that asks
    // in each frame would wait forever. A repeating radar that rests between two searches is due
    // in the future, so a start brings its next search forward.
    if (!Object().Active() || m_dueAt <= Now()) return;
    m_dueAt = Now();
    // Started in frame 10, it answers in frame 12 at the earliest, so that frame 11 passes in
    // full.
    m_notBeforeFrame = engine::FrameNumber() + 2;
}

void RadarDetecter::StopSearchingTarget() {
    // A single search cannot be called off here; it still answers, and no end is announced now.
    if (SearchType != TypeOfSearch::ContinueSearch) return;
    m_dueAt = engine::k_never;
    OnSearchEndExtraEvent.Raise(*this);
}

void RadarDetecter::ClearMyEvent() {
    UpdateTargetEvent.Clear();
    OnSearchEndExtraEvent.Clear();
}

RadarDetecter& RadarDetecter::SpawnInstanceAtPos(engine::Vec3 position) const {
    return MainLevelScene::Instance()->GPComponentPool().Spawn(*this, position);
}

void RadarDetecter::DespawnSelf() { engine::Despawn(Object()); }

void RadarDetecter::OnDespawned() {
    // The pool hands out the same object again, and its next user must not inherit listeners or
    // results.
    ClearMyEvent();
    FinalTargetObjList.clear();
    FinalTargetDistanceList.clear();
}

// ---- Searching

// They are few, and stable_sort would ask for memory.
static void SortKeepingTies(std::vector<Candidate>& candidates, auto rankOf) {
    // An insertion sort: all before next is in order already. upper_bound finds the first place
    // with a greater rank, so equals keep their order. Distances 3, 1, 2 become 1, 3, 2 and then
    // 1, 2, 3.
    for (auto next = candidates.begin(); next != candidates.end(); ++next) {
        const auto rank = std::invoke(rankOf, *next);
        const auto place = std::ranges::upper_bound(candidates.begin(), next, rank, {}, rankOf);
        std::rotate(place, next, next + 1);
    }
}

void RadarDetecter::OnPhysicsStep() {
    static constexpr float k_shortestBreak = 0.2f;

    if (Now() < m_dueAt || engine::FrameNumber() < m_notBeforeFrame) return;
    // The due time is left alone here, so the search stays owed and runs in the first step after
    // the level goes on.
    if (!MainLevelScene::Instance()->IsOngoing()) return;
    // Set before the events are raised, so that a listener which starts or stops the radar is not
    // overruled afterwards. A break of 0.01 seconds counts as 0.2.
    m_dueAt = SearchType == TypeOfSearch::Once
                  ? engine::k_never
                  : Now() + double(std::max(SearchBreakTime, k_shortestBreak));

    Discover();
    ApplyExcludeRules();
    SortKeepingTies(DiscObjDataList, &Candidate::Distance);
    ApplyExtraRule();
    SelectTargetObjList();

    const engine::SpawnRef<RadarDetecter> self = this; // whoever hears may give it back
    UpdateTargetEvent.Raise(FinalTargetObjList, FinalTargetDistanceList);
    if (self) OnSearchEndExtraEvent.Raise(*this);
}

// On the layers of actors it is the actor, if one may aim at it; elsewhere whatever is there.
static SceneObject* TargetBehind(const engine::Collider& collider) {
    using namespace Defination::LayerNTagDef;
    const int layer = collider.Object().Layer();
    if (layer != IPlayer && layer != IEnemy && layer != IAutomata) return &collider.Object();

    BasicAvatar* avatar = AvaSelfCollDetecter::AvatarOf(collider);
    if (!avatar || avatar->IsDead() || avatar->IgnoreAllPro) return nullptr;
    if (const auto* driven = avatar->As<BehavAvatar>(); driven && !driven->IsWorking())
        return nullptr;
    if (const auto* automata = avatar->As<Automata>();
        automata && !automata->CanBeSearchedAsEnemyTarget)
        return nullptr;
    // Several colliders of one actor lead to the same root object, which is how Discover
    // recognises duplicates.
    return &avatar->Object();
}

void RadarDetecter::Discover() {
    // Distances run from position to position, while the search goes by colliders. A large target
    // may therefore be listed with a distance beyond the radius.
    const engine::Vec3 here = Object().Position();
    engine::Overlaps(engine::Shape::Sphere(here, SearchRadius), TargetObjLayerMask, m_touched);
    DiscObjDataList.clear();
    for (const engine::Collider* collider : m_touched) {
        SceneObject* target = TargetBehind(*collider);
        if (target && std::ranges::count(DiscObjDataList, target, &Candidate::DiscoveredObj) == 0)
            DiscObjDataList.push_back({target, Distance(target->Position(), here)});
    }
}

void RadarDetecter::ApplyExcludeRules() {
    for (const RuleOfExclude rule : ExcludeElementsRules)
        std::erase_if(DiscObjDataList, [rule](const Candidate& candidate) {
            // Candidates without an avatar are kept by these rules, and None matches nobody.
            const auto* avatar = candidate.DiscoveredObj->Find<BasicAvatar>();
            return avatar && ((rule == RuleOfExclude::InvisibleAva && avatar->IsInvisible()) ||
                              (rule == RuleOfExclude::InvincibleAva && avatar->Invincible));
        });
    // The outside rules see just those whom the rules above have left, and empty entries are
    // skipped.
    for (const auto& rule : ExcludeFunctionByOutsideList)
        if (rule) rule->ExecuteExclude(DiscObjDataList);
}

void RadarDetecter::ApplyExtraRule() {
    using enum ExtraRuleOfSearch;
    if (ExtraSearchRule == NoRule) return;

    // The lowest comes first, and who has none is left out.
    const auto rankOf = [this](const Candidate& candidate) -> std::optional<float> {
        const auto* enemy = candidate.DiscoveredObj->Find<Enemy>();
        if (!enemy) return {};
        if (ExtraSearchRule == GetEnemyWithLowerHPRate) return enemy->EntireHPRate;
        // Negated, so that more comes first: 3 layers rank as -3, ahead of 1 layer with -1.
        if (ExtraSearchRule == GetEnemyWithDotLayers && enemy->FlameDotBuff)
            return -enemy->FlameDotLayers;
        if (ExtraSearchRule == GetEnemyWithShieldValue && enemy->ShieldValue() != 0)
            return -enemy->ShieldValue();
        return {};
    };
    // An empty optional counts as false and is erased, while a rank of 0 still counts as present
    // and stays.
    std::erase_if(DiscObjDataList, std::not_fn(rankOf));
    // The list is already sorted by distance, so among equal ranks the nearer one stays in front.
    SortKeepingTies(DiscObjDataList, rankOf);
}

void RadarDetecter::SelectTargetObjList() {
    static constexpr int k_mostTargets = 10;

    // A limit of 0 becomes 1 and one of 25 becomes 10. With the limit switched off, more than ten
    // may pass.
    const size_t most = std::clamp(MaxNumOfTargetObj, 1, k_mostTargets);
    if (IfLimitTargetNum && DiscObjDataList.size() > most) DiscObjDataList.resize(most);

    // Both lists are filled together: the same index means the same target.
    FinalTargetObjList.clear();
    FinalTargetDistanceList.clear();
    for (const auto [target, distance] : DiscObjDataList) {
        FinalTargetObjList.push_back(target);
        FinalTargetDistanceList.push_back(distance);
    }
}

void RadarRule_SelectWithEnemyID::Describe(engine::Fields<RadarRule_SelectWithEnemyID>& fields) {
    using Rule = RadarRule_SelectWithEnemyID;
    fields.Add<&Rule::ExcludeTargetType, &Rule::TargetIDList>();
}

void RadarRule_SelectWithEnemyID::ExecuteExclude(std::vector<Candidate>& candidates) const {
    std::erase_if(candidates, [this](const Candidate& candidate) {
        const auto* enemy = candidate.DiscoveredObj->Find<Enemy>();
        if (!enemy) return false;
        const bool isListed = std::ranges::count(TargetIDList, enemy->EnemyId) > 0;
        // Erases the listed in one mode and the unlisted in the other. With an empty list,
        // EXCLUDE_OTHER_ID thus removes every enemy and EXCLUDE_TARGET_ID none; whatever is not an
        // enemy stays in both.
        return isListed == (ExcludeTargetType == ID_ADJUST_TYPE::EXCLUDE_TARGET_ID);
    });
}
