/*
 * Abilities that summon through their actions and keep count until a target number is reached in
 * one run. Each request empties the action's result list, lets the base execute the action, and
 * then reads the list to learn who came. Newcomers are recorded in the ability's own list and in a
 * variable of the owner's behaviour tree, and then counted. The count belongs to a run and starts
 * again from zero, while the lists of the living last until the ability despawns.
 */
#include "enemies/abilities/summoning.h"

#include "actions/automata/summon_actions.h"
#include "actions/spawning/spawn_enemies.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/behaviour/behaviour_tree.h"

// Absent when it is not one of these.
template <class Action>
static Action* Among(const std::vector<engine::Ref<Action>>& actions, const BasicAbAction& action) {
    for (const auto& candidate : actions)
        if (candidate.Get() == &action) return candidate.Get();
    return nullptr;
}

// ---- SummonUntilNum

void SummonUntilNum::Describe(engine::Fields<SummonUntilNum>& fields) {
    fields.Base<BasicEnemyAbility>();
    fields.Add<&SummonUntilNum::TargetMaxSpawnNum, &SummonUntilNum::ActOnFinishSummon>();
}

void SummonUntilNum::AssignRelativeObj(const AbilityOwner& owner) {
    BasicEnemyAbility::AssignRelativeObj(owner);
    CurNum = 0;
}

void SummonUntilNum::Count(int summoned) {
    CurNum += summoned;
    // Reaching or passing the number is enough: with a target of 3, two calls of 2 make 4 and run
    // the last action. Both callers stop counting once HasEnough holds, so it runs at most once
    // before the count is reset.
    if (HasEnough() && ActOnFinishSummon) ActOnFinishSummon->ReadyToExeAction();
}

void SummonUntilNum::OnRunOver(bool wasSuspended) {
    BasicEnemyAbility::OnRunOver(wasSuspended);
    CurNum = 0;
}

// ---- SpawnEnemyUntilNum

void SpawnEnemyUntilNum::Describe(engine::Fields<SpawnEnemyUntilNum>& fields) {
    fields.Base<SummonUntilNum>();
    fields.Add<&SpawnEnemyUntilNum::SpawnEnemyActList, &SpawnEnemyUntilNum::EnemyStoreListName>();
}

SpawnEnemyUntilNum::Enemies* SpawnEnemyUntilNum::TreesList() const {
    // The variable is looked up anew each time, and no tree or no variable of that name gives
    // null, which the loops over both lists skip.
    return Owner().MyBT ? Owner().MyBT->Variable<Enemies>(EnemyStoreListName) : nullptr;
}

void SpawnEnemyUntilNum::ExecuteAssignedMyAct(BasicAbAction& theAct) {
    RaiseEvent(BeforeSummonEnemy);

    AbActSpawnEnemy* spawning = Among(SpawnEnemyActList, theAct);
    if (spawning) spawning->SpawnedEnemyList.clear(); // it may not even be asked
    SummonUntilNum::ExecuteAssignedMyAct(theAct);
    // An empty list means that nobody came this time, so there is nothing to record or announce.
    if (!spawning || spawning->SpawnedEnemyList.empty() || HasEnough()) return;

    const Enemies& newcomers = spawning->SpawnedEnemyList;
    // Both lists are filled before the signal is raised, so its listeners already find the
    // newcomers there. The count comes last, and with it the final action.
    for (Enemies* list : {&HasSummonedAliveEnemyList, TreesList()})
        if (list) list->insert(list->end(), newcomers.begin(), newcomers.end());
    OnSummonEnemy.Raise();
    Count(int(newcomers.size()));
}

void SpawnEnemyUntilNum::OnMyEnemyDie(Enemy& summoned) {
    // Taken out before the event, so listeners see only those still listed. CurNum stays as it is,
    // because it counts the summoned and not the living: a death makes no room for another within
    // the run.
    for (Enemies* list : {&HasSummonedAliveEnemyList, TreesList()})
        if (list) std::erase(*list, &summoned);
    RaiseEvent(OnSummonedEnemyDead, summoned);
}

void SpawnEnemyUntilNum::RemoveAllInviBuffInSpawnedEnemy() {
    for (const auto& action : SpawnEnemyActList) action->RecycleInviBuff();
}

void SpawnEnemyUntilNum::UpdateEnemyPreList(Prefab prefab) {
    for (const auto& action : SpawnEnemyActList) action->UpdateEnemyPre(prefab);
}

void SpawnEnemyUntilNum::UpdateEnemyPreList(std::span<const Prefab> prefabs) {
    for (const auto& action : SpawnEnemyActList) action->UpdateEnemyPre(prefabs);
}

void SpawnEnemyUntilNum::UpdateEnmeyPreList(Prefab prefab, std::span<const Prefab> prefabs) {
    // Every action gets the single prefab first and the span after it.
    UpdateEnemyPreList(prefab);
    UpdateEnemyPreList(prefabs);
}

void SpawnEnemyUntilNum::OnDespawned() {
    SummonUntilNum::OnDespawned();
    HasSummonedAliveEnemyList.clear();
    // Listeners of one life must not hear the events of the next.
    BeforeSummonEnemy.Clear();
    OnSummonEnemy.Clear();
    OnSummonedEnemyDead.Clear();
}

// ---- SpawnAmUntilNum

void SpawnAmUntilNum::Describe(engine::Fields<SpawnAmUntilNum>& fields) {
    fields.Base<SummonUntilNum>();
    fields.Add<&SpawnAmUntilNum::SpawnAmActList, &SpawnAmUntilNum::RelBTVariable>();
}

void SpawnAmUntilNum::ExecuteAssignedMyAct(BasicAbAction& theAct) {
    AbActSummonAm* summoning = Among(SpawnAmActList, theAct);
    if (summoning) summoning->SpawnedAmListThisTime.clear(); // a refused request brings nobody
    SummonUntilNum::ExecuteAssignedMyAct(theAct);
    if (!summoning || summoning->SpawnedAmListThisTime.empty() || HasEnough()) return;

    // Appended, since those of earlier requests may still be alive.
    std::ranges::copy(summoning->SpawnedAmListThisTime, std::back_inserter(HasSummonedAliveAmList));
    TellTree();
    Count(summoning->TargetSummonNum);
}

void SpawnAmUntilNum::OnSpawnedAmDespawn(Automata& am) {
    // Someone who is not in the list changes nothing, so the tree's copy is left alone.
    if (std::erase(HasSummonedAliveAmList, &am)) TellTree();
}

void SpawnAmUntilNum::TellTree() const {
    // The tree's variable is overwritten with the whole list, so whatever the tree itself put
    // there is lost.
    if (auto* list = Owner().MyBT ? Owner().MyBT->Variable<Automatas>(RelBTVariable) : nullptr)
        *list = HasSummonedAliveAmList;
}

void SpawnAmUntilNum::OnDespawned() {
    SummonUntilNum::OnDespawned();
    HasSummonedAliveAmList.clear();
}
