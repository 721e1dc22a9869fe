/*
 * Conditions and small actions that test or change an actor's state, the tree's shared booleans,
 * or the number of summoned pawns. Each OnTick answers at once with Success or Failure, never
 * Running. Most look at the present state only, but BtCdtIfBehavAvaCantAct remembers a yes within
 * a run, and BtCdtByTaskContinTimes keeps its count from one run to the next.
 */
#include "enemies/tasks/state_tasks.h"

#include "enemies/automata/automata.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/base/random.h"
#include "engine/fields.h"

using engine::SuccessIf;
using engine::TaskStatus;

TaskStatus BtCdtIfBehavAvaCantAct::OnTick() {
    const BehavAvatar& actor = *MyBehavAva;
    const auto* boss = MyBehavAva->As<BasicBoss>();
    // The |= keeps an earlier yes when the actor recovers during the run. The stage is tested only
    // for a boss, as the pointer is null for others.
    passFlag |= actor.IsDead() || actor.IsShutDown() || !actor.IfExeBTMainPart() ||
                !actor.Lv2HitBackDebuffList.IsEmpty() ||
                (boss && boss->BossStage == BasicBoss::StageOfBoss::NotReady);
    return SuccessIf(passFlag);
}

void BtCdtCheckHP::Describe(engine::Fields<BtCdtCheckHP>& fields) {
    using T = BtCdtCheckHP;
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&T::TargetValueType, &T::OperateType, &T::TargetValue, &T::IsTargetPercentValue>();
}

TaskStatus BtCdtCheckHP::OnTick() {
    const BehavAvatar& actor = *MyBehavAva;
    // Each value is left out only when the other one alone is asked for, so Total adds both.
    const int points = (TargetValueType != TypeOfTargetValue::Shield ? actor.StructValue() : 0) +
                       (TargetValueType != TypeOfTargetValue::Struct ? actor.ShieldValue() : 0);
    // With maxima of 80 and 20 and a TargetValue of 0.5 the threshold is 50, even if only the
    // shield is tested. Without the percentage the factor is 1, and a value of 2.9 is cut to 2.
    const int whole = IsTargetPercentValue ? actor.MaxStructValue + actor.MaxShieldValue : 1;
    const bool isLess = points < engine::TruncateToInt(TargetValue * float(whole));
    // Points equal to the threshold aren't less, so Great succeeds on them and Less fails.
    return SuccessIf(isLess == (OperateType == TypeOfOperate::Less));
}

void BtCdtCheckBehavAvaSpecState::Describe(engine::Fields<BtCdtCheckBehavAvaSpecState>& fields) {
    using T = BtCdtCheckBehavAvaSpecState;
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&T::SpecStateTag, &T::CheckTargetType, &T::TargetEnemyID, &T::EffectBool,
               &T::SetBoolTrueWhenSuccess, &T::SetBoolFalseWhenFail>();
}

TaskStatus BtCdtCheckBehavAvaSpecState::OnTick() {
    const bool isOfSelf = CheckTargetType == CHECK_TARGET_TYPE::SELF;
    const bool holds =
        isOfSelf ? MyBehavAva->CheckSpecificStateByIndex(int(SpecStateTag)) : HasFoundOneInState();

    // A yes is written only for the state of others, but a no is written for the actor itself too.
    // If the matching flag is off, EffectBool keeps its old value.
    const bool isNoted = holds ? SetBoolTrueWhenSuccess && !isOfSelf : SetBoolFalseWhenFail;
    if (isNoted && EffectBool) EffectBool->Value = holds;
    return SuccessIf(holds);
}

// Entries of the list may have gone since the search, so each is checked before use. Without a
// list nobody is found.
bool BtCdtCheckBehavAvaSpecState::HasFoundOneInState() const {
    const BehavAvatar::Objects* found = MyBehavAva->SearchedObjList();
    return found && std::ranges::any_of(*found, [this](const auto& object) {
               const Enemy* enemy = object ? object->template Find<Enemy>() : nullptr;
               return enemy && enemy->EnemyId == TargetEnemyID &&
                      enemy->CheckSpecificStateByIndex(int(SpecStateTag));
           });
}

void BtActChangeBehavAvaSpecState::Describe(engine::Fields<BtActChangeBehavAvaSpecState>& fields) {
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&BtActChangeBehavAvaSpecState::TargetSpecState>();
}

TaskStatus BtActChangeBehavAvaSpecState::OnTick() {
    MyBehavAva->ChangeCurSpecStateByIndex(int(TargetSpecState));
    return TaskStatus::Success;
}

void BtCdtCheckTargetBool::Describe(engine::Fields<BtCdtCheckTargetBool>& fields) {
    fields.Base<BehaviourTask>();
    fields.Add<&BtCdtCheckTargetBool::TargetBool, &BtCdtCheckTargetBool::InvertRes>();
}

TaskStatus BtCdtCheckTargetBool::OnTick() {
    // A missing variable fails even when inverted. Otherwise InvertRes names the value that fails:
    // with InvertRes true, a false variable succeeds.
    return SuccessIf(TargetBool && TargetBool->Value != InvertRes);
}

void BtChangeTargetBool::Describe(engine::Fields<BtChangeTargetBool>& fields) {
    using T = BtChangeTargetBool;
    fields.Base<BehaviourTask>();
    fields.Add<&T::TargetBool, &T::ChangeIntoFixedValue, &T::TargetValue>();
}

TaskStatus BtChangeTargetBool::OnTick() {
    // A missing variable is skipped and the task still succeeds, so a sequence goes on.
    if (TargetBool) TargetBool->Value = ChangeIntoFixedValue ? TargetValue : !TargetBool->Value;
    return TaskStatus::Success;
}

void BtCdtByTaskContinTimes::Describe(engine::Fields<BtCdtByTaskContinTimes>& fields) {
    using T = BtCdtByTaskContinTimes;
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&T::ContinuousTriggerTimes, &T::IfRandomContinTimes, &T::RandomContinTimesList>();
}

void BtCdtByTaskContinTimes::OnStart() {
    // A count under way keeps its number; a new one is drawn only after a pass has set the count
    // back to 0. Drawing on each start would move the goal halfway.
    if (m_CurContinTimes > 0) return;

    // An empty list falls back to ContinuousTriggerTimes, which also avoids drawing from an empty
    // range.
    const auto& choices = RandomContinTimesList;
    m_finalContinTimes = IfRandomContinTimes && !choices.empty()
                             ? choices[size_t(engine::Draws().IntBelow(0, int(choices.size())))]
                             : ContinuousTriggerTimes;
}

TaskStatus BtCdtByTaskContinTimes::OnTick() {
    // With 2 times, the first question counts 1 and fails, the second counts 2, succeeds and
    // resets. A number of 1 or less passes each time.
    if (++m_CurContinTimes < m_finalContinTimes) return TaskStatus::Failure;

    m_CurContinTimes = 0;
    return TaskStatus::Success;
}

void IfNeedSummonEnemy::Describe(engine::Fields<IfNeedSummonEnemy>& fields) {
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&IfNeedSummonEnemy::MyPawnList, &IfNeedSummonEnemy::TriggerSummonLimitNum>();
}

// Serves enemy and automata lists alike. References whose pawn is gone stay in the list but aren't
// counted, and a missing list counts as empty.
static TaskStatus HasFewerThan(int limit, const auto& pawnList) {
    const auto isThere = [](const auto& pawn) { return bool(pawn); };
    const auto alive = pawnList ? std::ranges::count_if(pawnList->Value, isThere) : 0;
    // A limit of 0 or less is treated as 1, so with nobody alive the answer is always yes.
    return SuccessIf(alive < std::max(limit, 1));
}

TaskStatus IfNeedSummonEnemy::OnTick() { return HasFewerThan(TriggerSummonLimitNum, MyPawnList); }

void BtCdtCanSummonAm::Describe(engine::Fields<BtCdtCanSummonAm>& fields) {
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&BtCdtCanSummonAm::MyPawnList, &BtCdtCanSummonAm::TriggerSummonLimitNum>();
}

// With the default limit of 3, two living automata still allow another and three don't.
TaskStatus BtCdtCanSummonAm::OnTick() { return HasFewerThan(TriggerSummonLimitNum, MyPawnList); }
