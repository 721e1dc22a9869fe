// How a passive comes to its owner and leaves again, and what it is told there.
#include "abilities/passive_ability.h"

#include "abilities/ability_action.h"
#include "abilities/buffs/buff.h"
#include "abilities/pab_container.h"
#include "abilities/passives/long_term.h"
#include "actors/player/player.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/pool.h"
#include "equipment/body_equipment.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"
#include "projectiles/basic_projectile.h"

// Both limits are in seconds. CheckPAbValue raises smaller values to them, so a BreakWorkTime of 0
// becomes 0.2 and the work doesn't repeat in each frame.
static constexpr float k_shortestBreak = 0.2f;
static constexpr float k_shortestContinuedWork = 0.5f;

// Pooled copies are used again, so a new field whose value must not outlive one life belongs in
// this list or in InitOriginProp.
void BasicPassiveAbility::Describe(engine::Fields<BasicPassiveAbility>& fields) {
    using P = BasicPassiveAbility;
    fields.Base<BasicAbility>();
    fields.Add<&P::PassiveTotalType, &P::TriggerArea, &P::TriggerActionType,
               &P::MainActTriggerChance, &P::MainAction, &P::AddiActionList,
               &P::m_Lv2AdditActionList, &P::m_Lv3AdditActionList, &P::LvEffectList>();
    fields.Add<&P::WorkStyleType, &P::BreakWorkTime, &P::IfFirstBreakWork, &P::ContinueWorkEndType,
               &P::ContinueWorkPAbTime, &P::WhenCondTypeNeedTimer>();
    fields.Add<&P::CDIcon, &P::m_SFXOnExecuteAbility, &P::m_StopSFXWhenFail>();
    // Not authored, but so each life begins without them.
    fields.Add<&P::InstallState, &P::IfOnlyForPlayerOwner, &P::ConditionOfWork, &P::BreakWorkFlag,
               &P::m_breakWorkPassTime, &P::IfHasToggledWork, &P::m_contiWorkTimerFlag,
               &P::PassedContiWorkTime>();
}

void PAbLvEffect::Describe(engine::Fields<PAbLvEffect>& fields) {
    using L = PAbLvEffect;
    fields.Add<&L::PAbLvIndex, &L::OriCDTime, &L::MainActTriggerChance, &L::BreakWorkTime,
               &L::MainAction, &L::AddiActionList, &L::LTWBuffValueThisLv, &L::MaxLTWLayers>();
}

void PAbContainer::Describe(engine::Fields<PAbContainer>& fields) {
    using C = PAbContainer;
    fields.Base<Asset>();
    fields.Add<&C::RelativePAbPreList, &C::LTWWhichEffectMaxCW, &C::LTWWhichEffectMaxShield,
               &C::LTWWhichEffectMaxStruct>();
}

// The event and the list of caused triggers are not among the described fields, so they are
// emptied by hand. UpdateFrames comes last, to decide on the fresh state.
void BasicPassiveAbility::InitOriginProp() {
    BasicAbility::InitOriginProp();
    m_event = {};
    CurAllTriggerTypeMyActWillCause.clear();
    UpdateFrames();
}

// ---- Coming

BasicPassiveAbility& BasicPassiveAbility::InstallOn(BasicAvatar& owner,
                                                    Equipment* equipment) const {
    // The order counts: AttachToOwner needs the owner that InstanPAb has bound, and OnEquipedFunc
    // may already fire the passive, as LTWPropertyPAb does, so it must come last.
    BasicPassiveAbility& copy = InstanPAb(owner, equipment);
    copy.AttachToOwner();
    copy.OnEquipedFunc();
    return copy;
}

BasicPassiveAbility& BasicPassiveAbility::InstanPAb(BasicAvatar& owner,
                                                    Equipment* equipment) const {
    BasicPassiveAbility& copy = MainLevelScene::Instance()->AbilityPool().Spawn(*this, {});
    copy.AssignRelativeObj(owner);
    copy.PAbRelativeEquipment = equipment;
    // Long-term ones get neither limits nor bound actions here; those like LTWPropertyPAb work
    // through buffs instead.
    if (!copy.IsLongTerm()) copy.GetReady();
    return copy;
}

void BasicPassiveAbility::InitByEquipmentPrefabBind(Player& player, Equipment& equipment) {
    AssignRelativeObj(player);
    // Must follow AssignRelativeObj, which sets the state back to NotInstalled. This way of
    // binding makes no copy and joins no list of the owner.
    InstallState = StateOfInstall::Installed;
    PAbRelativeEquipment = &equipment;
    GetReady();
    if (IsInCD) EnterCoolDown(); // it goes on, and its icon is back
}

void BasicPassiveAbility::InitAsBehavAvaOriginPAb(BasicAvatar& behavAva) {
    AssignRelativeObj(behavAva);
    InstallState = StateOfInstall::Installed;
    GetReady();
}

void BasicPassiveAbility::InitAsLocPAbByPrefab(const AbilityOwner& owner) {
    TriggerArea = AreaOfTrigger::LocalTrigger;
    AssignRelativeObj(owner);
    GetReady();
}

void BasicPassiveAbility::AssignRelativeObj(const AbilityOwner& owner) {
    BasicAbility::AssignRelativeObj(owner);
    InstallState = StateOfInstall::NotInstalled;
    IfOnlyForPlayerOwner = IsOnlyForPlayer(TriggerActionType);
}

void BasicPassiveAbility::GetReady() {
    CheckPAbValue();
    BindActions();
}

void BasicPassiveAbility::CheckPAbValue() {
    using enum TypeOfWorkStyle;
    // Such a passive is kept in the owner's list even if it was authored as local, and a chance of
    // 0.3 becomes 1.
    if (TriggerActionType == TypeOfTriggerAction::OnEquiped) {
        TriggerArea = AreaOfTrigger::GlobalTrigger;
        MainActTriggerChance = 1;
    }
    // It works from its installation on, so no draw may decide whether it starts.
    if (WorkStyleType == NegativeToggleWork) MainActTriggerChance = 1;
    if (WorkStyleType == BreakWork) BreakWorkTime = std::max(BreakWorkTime, k_shortestBreak);
    // With ByCondition the time ends nothing and stays as authored.
    if (WorkStyleType != Once && ContinueWorkEndType == TypeOfContinueWorkEnd::ByTime)
        ContinueWorkPAbTime = std::max(ContinueWorkPAbTime, k_shortestContinuedWork);
}

void BasicPassiveAbility::BindActions() {
    ForEachAction([this](BasicAbAction& action) {
        // Set before the action is initialised, so that it can know its role by then. A change of
        // level binds again, because an additional action may have become the main one.
        action.IsMainAction = MainAction == &action;
        action.TotalInitAbAction(*this);
    });
}

void BasicPassiveAbility::AttachToOwner(bool needReparent, engine::SceneObject* parentNode) {
    InstallState = StateOfInstall::Installed;
    if (!IsKeptByOwner() || !MyAvaOwner) return;

    // The list is joined before needReparent is asked, so a passive that keeps its place in the
    // scene is still fired by its owner.
    AddToOwnerGlobalPAbList();
    if (!needReparent) return;
    Object().SetParent(parentNode ? parentNode : MyAvaOwner->GlobalPAbInstGroup.Get());
    Object().SetLocalPosition({});
}

void BasicPassiveAbility::AddToOwnerGlobalPAbList() {
    if (!MyAvaOwner) return;

    if (IsLongTerm())
        MyAvaOwner->AllLTWPAbList.Add(*this);
    else
        MyAvaOwner->AddPAb(ListToJoin(), *this);
}

// Nothing fires the list of Null, but the owner ends those in it with all the others.
TypeOfTriggerAction BasicPassiveAbility::ListToJoin() const {
    // Joining and leaving both ask here, so the trigger and the kind of owner must not change in
    // between, or the passive would be looked for in the wrong list.
    return IfOnlyForPlayerOwner && !MyPlayerOwner ? TypeOfTriggerAction::Null : TriggerActionType;
}

// ---- Leaving

void BasicPassiveAbility::Uninstall() {
    // Failure comes first, while MyAvaOwner is still set: detaching can clear it, and then buffs
    // and rates could no longer be taken back from the owner.
    TotalFailureAbility();
    DetachFromOwner();
}

void BasicPassiveAbility::DetachFromOwner() {
    RecycleCDIcon();
    InstallState = StateOfInstall::NotInstalled;
    if (!IsKeptByOwner()) return;

    // Before DespawnThisPAb, which clears MyAvaOwner; without an owner the removal does nothing
    // and the list would keep the passive.
    RemoveFromOwnerPAbList();
    DespawnThisPAb();
}

void BasicPassiveAbility::RemoveFromOwnerPAbList() {
    if (!MyAvaOwner) return;

    if (IsLongTerm())
        MyAvaOwner->AllLTWPAbList.Remove(*this);
    else
        MyAvaOwner->RemovePAb(ListToJoin(), *this);
}

// One that is bound in place stays where it is, but works no more.
void BasicPassiveAbility::DespawnThisPAb() {
    RecycleCDIcon();
    MainLevelScene::Instance()->AbilityPool().Despawn(Object());
    HasBeenInit = false;
    MyAvaOwner = nullptr;
    MyPlayerOwner = nullptr;
    PAbRelativeEquipment = nullptr;
}

// A despawn need not come through DetachFromOwner, so the icon is handed back here too.
// RecycleCDIcon therefore has to bear repeated calls.
void BasicPassiveAbility::OnDespawned() {
    RecycleCDIcon();
    BasicAbility::OnDespawned();
}

// ---- Levels

void BasicPassiveAbility::UpdatePAbToLvEffect(int level) {
    const PAbLvEffect* effect = LvEffectOf(level);
    if (!effect) return;

    const auto failIfDropped = [&](const engine::Ref<BasicAbAction>& action) {
        if (action && action != effect->MainAction &&
            !std::ranges::count(effect->AddiActionList, action))
            action->FailureAction();
    };
    // Has to happen before the fields are overwritten, as the old actions can't be reached from
    // here afterwards. An action that the new level also has goes on without being undone, even if
    // it changes from additional to main.
    failIfDropped(MainAction);
    std::ranges::for_each(AddiActionList, failIfDropped);

    OriCDTime = effect->OriCDTime;
    // Makes CurCDTime follow the new OriCDTime, with the rates that already apply.
    UpdateValueOfCDTime();
    MainActTriggerChance = effect->MainActTriggerChance;
    BreakWorkTime = effect->BreakWorkTime;
    MainAction = effect->MainAction;
    AddiActionList = effect->AddiActionList;
    BindActions();
    GetAllTriggerTypeCurActionsWillCause();
}

const PAbLvEffect* BasicPassiveAbility::LvEffectOf(int level) const {
    // Levels count from 1 and the list from 0: with two entries, level 2 reads index 1, while 0
    // and 3 give nullptr.
    return level >= 1 && level <= int(LvEffectList.size()) ? LvEffectList[level - 1].Get()
                                                           : nullptr;
}

void BasicPassiveAbility::GetAllTriggerTypeCurActionsWillCause() {
    // Emptied first because CheckIsNewCauseTriggerType looks into this same list. Causes of
    // OnOwnerHurt, OnOwnerHurt and OnOwnerAtk leave two entries.
    CurAllTriggerTypeMyActWillCause.clear();
    ForEachAction([this](const BasicAbAction& action) {
        if (CheckIsNewCauseTriggerType(action.TriggerTypeActWillDirectCause))
            CurAllTriggerTypeMyActWillCause.push_back(action.TriggerTypeActWillDirectCause);
    });
}

bool BasicPassiveAbility::CheckIsNewCauseTriggerType(TypeOfTriggerAction type) const {
    if (CurAllTriggerTypeMyActWillCause.empty()) return true;
    if (type == TypeOfTriggerAction::Null || type == TypeOfTriggerAction::OnEquiped) return false;
    return !std::ranges::count(CurAllTriggerTypeMyActWillCause, type);
}

// ---- What has happened

void BasicPassiveAbility::GetParaByOwnerAtkTrigger(
    std::span<const engine::SpawnRef<AbstractProjectile>> launched) {
    // Replaces the shots of the last attack and copies the references, so they don't depend on the
    // caller's span.
    m_event.LaunchedProThisAtk.assign(launched.begin(), launched.end());
}

// Like its siblings, it writes only the fields of its own event and leaves the others as they
// were. An action should read just those that its trigger fills.
void BasicPassiveAbility::GetParaByDmgOtherTrigger(BasicAvatar& victim, int damage,
                                                   engine::Vec3 position) {
    m_event.AvaOwnerAtked = &victim;
    m_event.OwnerCausedDmg = damage;
    m_event.PosOwnerAtked = position;
}

void BasicPassiveAbility::GetParaByKillOtherTrigger(BasicAvatar& killed) {
    Enemy* enemy = killed.As<Enemy>();
    m_event.EnemyWhoPlayerKilled = enemy;
    // Never the shot of an earlier kill: flames kill without one.
    m_event.ProWhichHitTarget = enemy ? enemy->ProHurtMeThisTime.Get() : nullptr;
}

void BasicPassiveAbility::GetParaByProHitAva(BasicAvatar* victim, AbstractProjectile* shot,
                                             engine::Vec3 position) {
    m_event.AvaOwnerAtked = victim;
    m_event.ProWhichHitTarget = shot;
    m_event.PosOwnerAtked = position;
}

// The first one that is set wins: source.avatar counts only if there is neither a shot nor a buff.
static BasicAvatar* AttackerBehind(const SourceRef& source) {
    if (source.shot) return source.shot->RelativeAvatar();
    if (source.buff) return source.buff->MyAvatarOwner.Get();
    return source.avatar;
}

void BasicPassiveAbility::GetParaByBeHittedTrigger(const SourceRef& source, int damage) {
    m_event.AvaWhoAtkOwner = AttackerBehind(source);
    m_event.DmgValueTaken = damage;
}

void BasicPassiveAbility::GetParaByWeaponTrigger(BasicWeapon& weapon) {
    // One call serves the triggers of exchange and of overheating. The heat is kept as numbers, so
    // later cooling doesn't change what the actions read.
    m_event.ExchTargertWeapon = m_event.OverHeatWeapon = &weapon;
    m_event.HeatValueWhenExchange = weapon.CurHeatValue();
    m_event.HeatRateWhenExchange = weapon.CurHeatRate();
}

void BasicPassiveAbility::GetParaByBodyEquipTrigger(BodyEquipment& equipment, float elecCost) {
    m_event.ReleasingBodyE = &equipment;
    m_event.SkillElecCost = elecCost;
}

void BasicPassiveAbility::GetParaByPlayersFlameDot(Enemy& burning) {
    m_event.EnemyHurtByDot = &burning;
}

void BasicPassiveAbility::GetParaByRelativeAutomata(Automata& automata) {
    m_event.TheTriggerAm = &automata;
}

void BasicPassiveAbility::GetParaByAmCauseDmg(Automata& automata, BasicAvatar& victim, int damage) {
    m_event.TheTriggerAm = &automata;
    m_event.AvaOwnerAtked = &victim;
    m_event.OwnerCausedDmg = damage;
}
