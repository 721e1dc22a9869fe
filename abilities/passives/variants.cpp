/*
 * Implements three kinds of passive that differ in what sets them to work. The first asks its
 * conditions in each frame, the second runs a salvo as a routine that starts one more routine for
 * each bomb, and the third copies values of its own over the usual ones when it is bound in place.
 * The last two also extend the record of a run by their own fields.
 */
#include "abilities/passives/variants.h"

#include "abilities/passives/passive_record.h"
#include "actions/launch/single_launch.h"
#include "actions/looks/effect_actions.h"
#include "actors/avatar/basic_avatar.h"
#include "dungeon/dungeon_room.h"
#include "engine/base/random.h"
#include "engine/scene_object.h"
#include "projectiles/basic_projectile.h"

using ConditionToggle = CustomConditionPositiveToggleWorkPassiveAbility;

void ConditionToggle::Describe(engine::Fields<ConditionToggle>& fields) {
    fields.Base<BasicPassiveAbility>();
    fields.Add<&ConditionToggle::m_TriggerConditions, &ConditionToggle::m_CanRepeat>();
}

// These settings follow the base call, so they win over whatever it leaves in the same fields.
void ConditionToggle::InitOriginProp() {
    BasicPassiveAbility::InitOriginProp();
    PassiveTotalType = TotalTypeOfPassive::TriggerType;
    TriggerArea = AreaOfTrigger::GlobalTrigger;
    WorkStyleType = TypeOfWorkStyle::PositiveToggleWork;
}

// The conditions are asked anew in each frame, and FailurePAb runs in each frame in which they
// don't hold, not just in the first. Without m_CanRepeat, IfHasToggledWork holds back further work
// for as long as it is set.
void ConditionToggle::FuncOnUpdate() {
    BasicPassiveAbility::FuncOnUpdate();
    if (!CheckConditionOfWork())
        FailurePAb();
    else if (!IfHasToggledWork || m_CanRepeat)
        PAbActualWork();
}

// An empty list counts as fulfilled. The first condition that fails ends the search, so later ones
// are not asked in that frame. The result also stays in ConditionOfWork.
bool ConditionToggle::CheckConditionOfWork() {
    return ConditionOfWork = std::ranges::all_of(m_TriggerConditions, [](const auto& condition) {
               return condition->CheckCondition();
           });
}

void ConditionToggle::PAbActualWork() {
    BasicPassiveAbility::PAbActualWork();
    IfHasToggledWork = true;
}

// ---- Bombs

void PAb_RandomBombInRoom::Describe(engine::Fields<PAb_RandomBombInRoom>& fields) {
    using P = PAb_RandomBombInRoom;
    fields.Base<BasicPassiveAbility>();
    fields.Add<&P::Act_ShowWarnArea, &P::Act_LaunchPro, &P::RandomRadius, &P::BombNum,
               &P::EveryBombBreakTime>();
}

// The kind of trigger and work is fixed here, before the base call, so that the base already finds
// it.
void PAb_RandomBombInRoom::AssignRelativeObj(const AbilityOwner& owner) {
    TriggerActionType = TypeOfTriggerAction::OnRoomInBattle;
    WorkStyleType = TypeOfWorkStyle::BreakWork;
    ContinueWorkEndType = TypeOfContinueWorkEnd::ByCondition;
    BasicPassiveAbility::AssignRelativeObj(owner);
}

engine::Routine PAb_RandomBombInRoom::Salvo() {
    if (!Act_ShowWarnArea || !Act_LaunchPro)
        throw std::logic_error(Object().Name() + " needs a warning and a launch");

    for (int i = 0; i < BombNum; i++) {
        // The room is looked up for each bomb, because the owner may have left it during the
        // pause. Without an owner or a room the salvo ends early.
        const DungeonRoom* room = MyAvaOwner ? MyAvaOwner->RelativeDungRoom() : nullptr;
        if (!room) co_return;

        // Started and not awaited: the salvo goes on while the warning fills, and stopping
        // BombCoro leaves this strike running.
        Start(Strike(room->RandomGetRoomGroundPos(MyAvaOwner->Position(), RandomRadius, 0)));
        // The pause also follows the last bomb, so the passive stays busy for that long.
        co_await engine::Seconds(double(EveryBombBreakTime * engine::Draws().Float(0.8f, 1.2f)));
    }
}

engine::Routine PAb_RandomBombInRoom::Strike(engine::Vec3 place) {
    Act_ShowWarnArea->ReadyToExeAction();
    // If the action's condition failed, SpawnedEffect could still be the warning of an earlier
    // strike, which must not be moved.
    if (const auto& warning = Act_ShowWarnArea->SpawnedEffect;
        warning && Act_ShowWarnArea->ConditionOfExe)
        warning->Object().SetPosition(place);
    // Waits until the warning has filled, and a tenth of a second more.
    co_await engine::Seconds(double(Act_ShowWarnArea->TimeForFill + 0.1f));

    Act_LaunchPro->ReadyToExeAction();
    if (!Act_LaunchPro->ConditionOfExe) co_return;
    for (const auto& shot : Act_LaunchPro->SpawnedProList())
        if (shot) shot->Object().SetPosition(place);
}

// What has been announced still strikes.
void PAb_RandomBombInRoom::FailurePAb() {
    BasicPassiveAbility::FailurePAb();
    BombCoro.Stop();
}

void PAb_RandomBombInRoom::TotalFailureAbility() {
    BasicPassiveAbility::TotalFailureAbility();
    BombCoro.Stop();
}

// ---- With values of its own

void LocalPrefabTPAb::Describe(engine::Fields<LocalPrefabTPAb>& fields) {
    using P = LocalPrefabTPAb;
    fields.Base<BasicPassiveAbility>();
    fields.Add<&P::TriggerCDTimeValue, &P::TriggerChanceValue, &P::BreakTimeValue,
               &P::ContinueWorkTimeValue>();
}

// Binds the passive to its owner in place. A passive that isn't of the trigger type gets its owner
// and nothing else. For the others the values must be set before BindActions.
void LocalPrefabTPAb::InitLocalPreTPAb(BasicAvatar& owner) {
    AssignRelativeObj(owner);
    if (PassiveTotalType != TotalTypeOfPassive::TriggerType) return;

    OriCDTime = CurCDTime = TriggerCDTimeValue;
    MainActTriggerChance = TriggerChanceValue;
    // A longer break is cut to 5 seconds: 8 becomes 5, while 3 stays 3.
    if (WorkStyleType == TypeOfWorkStyle::BreakWork) BreakWorkTime = std::min(BreakTimeValue, 5.0f);
    if (WorkStyleType != TypeOfWorkStyle::Once &&
        ContinueWorkEndType == TypeOfContinueWorkEnd::ByTime)
        ContinueWorkPAbTime = std::max(ContinueWorkTimeValue, 0.5f);
    BindActions();
}

// ---- In the middle of a run

struct PAb_RandomBombInRoom::PAb_RandomBombInRoomSaveData : BasicPassiveAbilitySaveData {
    float RandomRadius = 20;
    int BombNum = 5;
    float EveryBombBreakTime = 0.25f;

    static void Describe(engine::Fields<PAb_RandomBombInRoomSaveData>& fields) {
        using R = PAb_RandomBombInRoomSaveData;
        fields.Base<BasicPassiveAbilitySaveData>();
        fields.Add<&R::RandomRadius, &R::BombNum, &R::EveryBombBreakTime>();
    }
};

// The record holds the settings of the salvo, not how far it has come.
ZoDirovu::SaveDataContainer PAb_RandomBombInRoom::ExtractMidway() {
    return ExtractAs<PAb_RandomBombInRoomSaveData>();
}

void PAb_RandomBombInRoom::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    ResetAs<PAb_RandomBombInRoomSaveData>(container);
}

struct LocalPrefabTPAb::LocalPrefabTPAbSaveData : BasicPassiveAbilitySaveData {
    float TriggerCDTimeValue = 0;
    float TriggerChanceValue = 0;
    float BreakTimeValue = 0;
    float ContinueWorkTimeValue = 0;

    static void Describe(engine::Fields<LocalPrefabTPAbSaveData>& fields) {
        using R = LocalPrefabTPAbSaveData;
        fields.Base<BasicPassiveAbilitySaveData>();
        fields.Add<&R::TriggerCDTimeValue, &R::TriggerChanceValue, &R::BreakTimeValue,
                   &R::ContinueWorkTimeValue>();
    }
};

ZoDirovu::SaveDataContainer LocalPrefabTPAb::ExtractMidway() {
    return ExtractAs<LocalPrefabTPAbSaveData>();
}

void LocalPrefabTPAb::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    ResetAs<LocalPrefabTPAbSaveData>(container);
}
