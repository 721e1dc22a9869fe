/*
 * Spawns automata for the player, takes them back, or ends a random one. Each way of summoning
 * goes through Spawn and then SetToWork, which lists the newcomer, activates and places it, raises
 * the event, heats the weapon and shows the arrival. Two lists are kept apart: one counts what the
 * present attempt has spawned, the other holds those still alive and shrinks when
 * OnSpawnedAmDespawn reports a death. The action for passives wraps a summoning action and, when
 * undone, kills whoever is on its list of the living.
 */
#include "actions/automata/summon_actions.h"

#include "abilities/gear_skill.h"
#include "abilities/weapon_fire.h"
#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "enemies/abilities/summoning.h"
#include "enemies/automata/am_abilities.h"
#include "enemies/automata/automata.h"
#include "enemies/automata/automata_manager.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "equipment/weapon/basic_weapon.h"
#include "foundation/collections/sequences.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"

using namespace engine;

void AbActSummonAm::Describe(Fields<AbActSummonAm>& fields) {
    using A = AbActSummonAm;
    fields.Base<BasicAbAction>();
    // Names the settings; the event and the lists of summoned automata are run-time state and stay
    // out.
    fields.Add<&A::SummonType, &A::TheAmPrefab, &A::TargetSummonNum, &A::SummonBreakTime,
               &A::IfLimitNum, &A::MaxNumOfThisAm, &A::AmSpawnPosType, &A::AssignedBornPos,
               &A::IfRandomPosAroundBornPos, &A::RadiusAroundBornPos, &A::SummonEffectPre,
               &A::EffectPos, &A::EffectRotToPosDir, &A::RenderSortType, &A::SummonSFXPre,
               &A::RelEnemyAmSpawnAbil>();
}

void AbActSummonAm::InitAbActionProperty() {
    // A series must be able to reach its own target: with TargetSummonNum 5 and MaxNumOfThisAm 3
    // the limit becomes 5, or HasRoomForMore would end the series after three.
    if (SummonType == TypeOfSummon::OneByOneUntilNum && IfLimitNum)
        MaxNumOfThisAm = std::max(MaxNumOfThisAm, TargetSummonNum);
}

void AbActSummonAm::OnDespawned() {
    BasicAbAction::OnDespawned();
    EachAmSummonedEvent.Clear();
    ForgetLastTime();
    SummonedAndAliveAmList.clear(); // its next life would never hear of their deaths
}

void AbActSummonAm::OnSpawnedAmDespawn(Automata& am) {
    if (RelEnemyAmSpawnAbil) RelEnemyAmSpawnAbil->OnSpawnedAmDespawn(am);
    std::erase(SummonedAndAliveAmList, &am);
}

bool AbActSummonAm::CheckSpecificExtraCond() {
    if (!MyPlayer || !TheAmPrefab) return false;
    // Whoever walks needs ground to come to: there is none on the way to another room.
    if (TheAmPrefab->Find<NavAgent>() && !DungeonRoom::IsWalkable(MyPlayer->Position()))
        return false;

    return AmSpawnPosType == SpawnPosTypeOfAm::AverageRoundPlayer ? bool(AssignedBornPos)
                                                                  : HasRoomForMore();
}

bool AbActSummonAm::HasRoomForMore() const {
    return !IfLimitNum || std::ssize(SummonedAndAliveAmList) < MaxNumOfThisAm;
}

// Counts this attempt's spawns, including those that have died since, so a death does not earn the
// series a replacement. The limit, by contrast, looks at the living.
bool AbActSummonAm::CheckCanContinSummon() const {
    return std::ssize(SpawnedAmListThisTime) < TargetSummonNum && HasRoomForMore();
}

void AbActSummonAm::ForgetLastTime() {
    SpawnedAMThisTime = nullptr;
    SpawnedAmListThisTime.clear();
}

void AbActSummonAm::ExecuteAction() {
    // A series still running from an earlier attempt has to stop before the list is cleared, or it
    // would go on adding its automata to the new attempt's count.
    StopRoutines();
    ForgetLastTime();
    switch (SummonType) {
    case TypeOfSummon::JustOne:
        if (Automata* am = Spawn()) SetToWork(*am);
        break;
    case TypeOfSummon::OneByOneUntilNum:
        Start(SummonOneByOne());
        break;
    case TypeOfSummon::SummonAll:
        SummonAllAm();
        break;
    }
}

void AbActSummonAm::StopWork() {
    StopRoutines();
    // A stopped series never reaches its own last lines, so the state it set to Running is put
    // back here.
    AbActionState = StateOfAbAction::ReadyOrFinished;
}

Routine AbActSummonAm::SummonOneByOne() {
    AbActionState = StateOfAbAction::Running;
    for (bool goesOn = CheckCanContinSummon(); goesOn;) {
        if (Automata* am = Spawn()) SetToWork(*am);
        // Decided right after the spawn and before the pause, so a death during the pause does not
        // change it. The pause follows the last one too: three automata at 0.2 seconds arrive at
        // about 0, 0.2 and 0.4, and the action completes at about 0.6.
        goesOn = CheckCanContinSummon();
        co_await Seconds(double(SummonBreakTime));
    }
    AbActionState = StateOfAbAction::ReadyOrFinished;
    CompleteAction();
}

// Those that circle the player share the ring evenly.
void AbActSummonAm::SummonAllAm() {
    for (int i = 0; i < TargetSummonNum; i++) {
        Automata* am = Spawn();
        if (!am) return;

        if (const auto& motion = am->VirtualAmMotionAb) {
            motion->AssignDefAngle = true;
            // Four automata get 0, 90, 180 and 270 degrees. The divisor is the number asked for,
            // so if a spawn fails and the loop ends early, the rest of the ring stays empty.
            motion->AssignedAngle = 360 * float(i) / float(TargetSummonNum);
        }
        SetToWork(*am);
    }
}

Automata* AbActSummonAm::Spawn() {
    return AutomataManager::Instance().SpawnAutomataByPrefab(*TheAmPrefab, *this);
}

// It is listed first: whoever hears of its coming may end it at once.
void AbActSummonAm::SetToWork(Automata& am) {
    SpawnedAMThisTime = &am;
    SpawnedAmListThisTime.push_back(&am);
    SummonedAndAliveAmList.push_back(&am);

    am.ActiveAndGetReady();
    SetAmAtSpawnPos(am);
    // Activation or placing may already have ended it, and then it gets no health bar.
    if (am.IsWorking()) am.InitMyHpBar();
    EachAmSummonedEvent.Raise();
    HeatTheWeapon();
    ShowArrival(am);
}

// A place that is asked for but not set, be it the transform or the ability, falls through to a
// spot near the player. AverageRoundPlayer is not placed here at all.
void AbActSummonAm::SetAmAtSpawnPos(Automata& am) const {
    using enum SpawnPosTypeOfAm;
    if (AmSpawnPosType == AtAssignedTrans && AssignedBornPos)
        am.PlaceMeAtAPos(AssignedBornPos->Position());
    else if (AmSpawnPosType == AtPlayerBEAbOrderPos && RelativeBEAAb)
        am.PlaceMeAtAPos(RelativeBEAAb->SkillOrderedTargetPos);
    else if (AmSpawnPosType != AverageRoundPlayer)
        am.SetPlaceNearToPlayer();

    // Scatters around the spot just chosen, so it has to come after the placing.
    if (IfRandomPosAroundBornPos)
        am.WarpToRandomPosAroundTargetPos(am.Position(), RadiusAroundBornPos);
}

void AbActSummonAm::HeatTheWeapon() const {
    // The weapon heats up only when this action is what it is firing at present. The call comes
    // once for each automaton set to work, so three at once heat it three times.
    if (RelativeWeaponFireAb && RelativeWeaponFireAb->CurrentFireAct() == this && RelativeWeapon)
        RelativeWeapon->IncreaseHeat();
}

void AbActSummonAm::ShowArrival(const Automata& am) const {
    PlaySound(SummonSFXPre, am.Position());
    if (!SummonEffectPre) return;

    EffectAnimObj& effect = SpawnEffectAtSpecPos(
        *SummonEffectPre, EffectPos ? EffectPos->Position() : am.Position(), RenderSortType);
    if (EffectPos && EffectRotToPosDir) effect.SetEffectToward(EffectPos->Right());
}

void AbActCallAMAndRecycle::Describe(Fields<AbActCallAMAndRecycle>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActCallAMAndRecycle::SummonAMAction>();
}

void AbActCallAMAndRecycle::InitAbActionProperty() {
    if (SummonAMAction) SummonAMAction->BindLike(*this);
}

void AbActCallAMAndRecycle::Undo() {
    // Failing the summoning alone leaves its automata standing, so each is killed here. The loop
    // walks a copy because a death reported to OnSpawnedAmDespawn erases from the list itself.
    SummonAMAction->FailureAction();
    for (const auto& am : std::vector(SummonAMAction->SummonedAndAliveAmList))
        if (am) am->Death();
}

void AbActRecycleAM::ExecuteAction() {
    // The pick below is dereferenced unchecked and relies on this test for a list that is not
    // empty.
    if (!MyPlayer || !MyPlayer->IfHasAm()) return;

    Automata& am =
        *Kelvane::Utility::EnumerableExtensions::PickRandom(MyPlayer->MyAutomataList.Items());
    am.SuspendAllBehaviour();
    am.Death();
}
