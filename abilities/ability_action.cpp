/*
 * Runs one step of an ability or a gizmo. A binding drops the old links, takes the owners from the
 * ability or gizmo, then prepares the conditions and the subclass; this has to come before a run.
 * ReadyToExeAction then uses up a check that has passed, or makes one, and calls ExecuteAction.
 * The check joins the drawn chance, the listed conditions, the owner and the subclass's own word,
 * and refuses an action that would set off its own passive again. Suspending and failing both stop
 * the work and drop the pending check, but only a failure undoes. Spawn helpers choose pools and
 * drawing orders for the subclasses.
 */
#include "abilities/ability_action.h"

#include "abilities/gear_skill.h"
#include "abilities/midway_record.h"
#include "abilities/passive_ability.h"
#include "abilities/weapon_fire.h"
#include "actors/player/player.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/pool.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "world/basic_gizmos.h"

void BasicAbAction::Describe(engine::Fields<BasicAbAction>& fields) {
    using A = BasicAbAction;
    // The links to owners and TriggerTypeActWillDirectCause are not listed, as a binding sets them
    // anew.
    fields.Add<&A::ConditionsList, &A::IfHasExeChance, &A::ExecuteChance, &A::IfNeedAvaOwner,
               &A::IfNeedPlayerOwner, &A::IfNeedOwnerAlive>();
    fields.Add<&A::m_EffectByLvExtraChance, &A::m_extraDataChances, &A::m_AffectLvChanceByCondData,
               &A::m_affectLvChanceByGlobalBool, &A::m_ExtraExeChanceInLv1,
               &A::m_ExtraExeChanceInLv2, &A::m_ExtraExeChanceInLv3>();
    // Not authored, but so each life begins without them.
    fields.Add<&A::AbActionState, &A::IsMainAction, &A::IfPassExeChance, &A::ConditionOfExe,
               &A::m_CheckAndPass, &A::m_hasSomethingToUndo, &A::m_hasRunSinceCheck>();
}

// ---- Running

void BasicAbAction::ReadyToExeAction() {
    // The stored pass is tested first: another check would draw again and ask the counting
    // conditions again, and might answer differently.
    if (m_CheckAndPass || CheckExeCondition()) {
        // Used up before the run, so one pass pays for one run, also if ExecuteAction leads back
        // here.
        m_CheckAndPass = false;
        // Set before ExecuteAction, so that a failure in the middle of the run already finds
        // something to undo.
        m_hasSomethingToUndo = m_hasRunSinceCheck = true;
        ExecuteAction();
    } else {
        OnDidntPassExeCondition();
    }
    OnActExeEvent.Raise();
}

// Each call replaces the earlier answer, so a refusal also cancels a pass that was still waiting.
// A lost draw ends the chain before ConditionsList is asked; conditions that count do not count
// that attempt.
bool BasicAbAction::CheckExeCondition() {
    IfPassExeChance = !RelativePAb || !IfHasExeChance || engine::Draws().Chance(ChanceToExecute());
    // Asked outside the chain below, so a loop is logged even when the draw is lost.
    const bool formsCircle = CheckIfCauseCircleTrigger();

    // An action's own check may rely on the owner that it needs.
    ConditionOfExe = IfPassExeChance && CheckBaseExtraCondition() && HasTheOwnerItNeeds() &&
                     CheckSpecificExtraCond() && !formsCircle;
    // A refusal leaves the flag alone, since no run will follow it.
    if (ConditionOfExe) m_hasRunSinceCheck = false;
    return m_CheckAndPass = ConditionOfExe;
}

// Adds the extras to ExecuteChance, without a clamp: 0.2 with one data extra of 0.1 and 0.3 for
// Lv2 gives 0.6 at Lv2, and 0.3 when the level is switched off.
float BasicAbAction::ChanceToExecute() const {
    float chance = ExecuteChance;
    if (!m_EffectByLvExtraChance) return chance;

    for (const auto& extra : m_extraDataChances) chance += extra.GetValueOrDefault();

    // Only a valid global bool that reads false switches the level part off. A locator that is not
    // valid leaves it on.
    const bool levelIsSwitchedOff = m_AffectLvChanceByCondData &&
                                    m_affectLvChanceByGlobalBool.IsValid() &&
                                    !m_affectLvChanceByGlobalBool.GetValueOrDefault();
    const Player* player = Player::Current();
    // Without a player there is no level to read, but the data extras already added still count.
    if (levelIsSwitchedOff || !player) return chance;

    const LevelOfAAb level = player->CurAAbLevel();
    if (level == LevelOfAAb::Lv1) chance += m_ExtraExeChanceInLv1;
    if (level == LevelOfAAb::Lv2) chance += m_ExtraExeChanceInLv2;
    if (level == LevelOfAAb::Lv3) chance += m_ExtraExeChanceInLv3;
    return chance;
}

// An empty list passes. The &= evaluates its right side in every round, where && would stop at the
// first no.
bool BasicAbAction::CheckBaseExtraCondition() {
    bool allPass = true;
    // All are asked, also after a no: some count, or choose the next shot.
    for (const auto& condition : ConditionsList) allPass &= condition->CheckCondition();
    return allPass;
}

// Which owner counts depends on the binding: the enemy for an enemy's ability, the player if the
// ability had one, otherwise the avatar.
bool BasicAbAction::HasTheOwnerItNeeds() const {
    const bool isThere = RelativeEnemyAb     ? bool(MyEnemy)
                         : IfNeedPlayerOwner ? bool(MyPlayer)
                                             : bool(MyAvaOwner);
    if (IfNeedAvaOwner && !isThere) return false;
    // Being alive is asked only of an avatar that is there; its absence is a matter for the line
    // above.
    return !IfNeedOwnerAlive || !MyAvaOwner || MyAvaOwner->IsAlive();
}

// Finds an action whose effect would fire its passive again. If a passive waits for trigger T and
// its action directly causes T, running it would start it once more, without end. Actions of body
// equipment and passives fired by OnEquiped are exempt.
bool BasicAbAction::CheckIfCauseCircleTrigger() const {
    using enum TypeOfTriggerAction;
    if (TriggerTypeActWillDirectCause == Null || !RelativePAb || RelativeBodyEq) return false;
    const TypeOfTriggerAction firedBy = RelativePAb->TriggerActionType;
    if (firedBy == Null || firedBy == OnEquiped) return false;

    const bool firesItself = firedBy == TriggerTypeActWillDirectCause;
    // The second way round: the owner is asked whether the loop closes through its other passives.
    // Both ways are worked out, so that the log can name both.
    const bool firesItsCause = MyAvaOwner && MyAvaOwner->CheckIfWillCausePAbCircleTrigger(*this);
    if (!firesItself && !firesItsCause) return false;

    const std::string& name = Object().Name();
    if (firesItself) engine::LogError("危！---循环触发 情况01。。。 行为：{}", name);
    if (firesItsCause) engine::LogError("危！---循环触发 情况02。。。 行为：{}", name);
    engine::LogError("危！ 行为：{}  将构成循环触发，不执行", name);
    return true;
}

// ---- Ending

void BasicAbAction::CompleteAction() { OnActCompletedEvent.Raise(); }

// The base version is named outright, so an override of SuspendAction does not run at a failure.
// StopWork is still virtual and comes before Undo.
void BasicAbAction::FailureAction() {
    BasicAbAction::SuspendAction();
    UndoOnce();
}

void BasicAbAction::SuspendAction() {
    ResetCondCheckFlag();
    StopWork();
    // Cleared after StopWork, which may still ask HasRunSinceCheck.
    m_hasRunSinceCheck = false;
}

void BasicAbAction::UndoOnce() {
    // The flag falls before Undo is called, so a failure raised inside Undo cannot undo twice.
    if (std::exchange(m_hasSomethingToUndo, false)) Undo();
}

void BasicAbAction::OnDespawned() {
    OnActExeEvent.Clear();
    OnActCompletedEvent.Clear();
}

// ---- Binding

void BasicAbAction::TotalInitAbAction(BasicAbility& ability) {
    // Needed because the body equipment and the weapon are set only for some kinds of ability
    // below; links of an earlier binding would otherwise remain.
    ForgetOwners();
    RelativeAb = &ability;
    RelativePAb = ability.As<BasicPassiveAbility>();
    RelativeWeaponFireAb = ability.As<BasicWeaponFireAb>();
    RelativeBEAAb = ability.As<BasicBEActiveAb>();
    RelativeEnemyAb = ability.As<BasicEnemyAbility>();

    MyAvaOwner = ability.MyAvaOwner;
    MyEnemy = ability.MyEnemyOwner;
    MyAutomata = ability.MyAutomataOwner;
    // An automaton's action takes the player from the automaton. IfNeedPlayerOwner below looks at
    // the ability's own player only.
    MyPlayer = MyAutomata ? MyAutomata->RelativePlayer : ability.MyPlayerOwner;
    RelativeTrap = ability.MyTrapOwner;
    if (RelativeBEAAb) RelativeBodyEq = ability.MyBodyEqOwner;
    if (RelativeWeaponFireAb) RelativeWeapon = ability.MyWeaponOwner;

    IfNeedPlayerOwner = bool(ability.MyPlayerOwner);
    // A trap's action needs no owner at all, other active ones need one, and a passive's action
    // keeps both flags as they were.
    if (RelativeTrap || ability.AbilityTotalType == TotalTypeOfAbility::TrapAbility)
        IfNeedAvaOwner = IfNeedOwnerAlive = false;
    else if (!RelativePAb)
        IfNeedAvaOwner = true;
    FinishBinding();
}

// No ability is linked here, so the action draws no chance, skips the loop check and sees the
// empty event.
void BasicAbAction::TotalInitForGizmos(BasicGizmos& gizmos) {
    ForgetOwners();
    RelativeGizmos = &gizmos;
    MyAvaOwner = gizmos.MyOwner();
    MyPlayer = gizmos.MyPlayer();
    MyEnemy = gizmos.MyEnemy();
    IfNeedAvaOwner = true;
    IfNeedPlayerOwner = false;
    FinishBinding();
}

void BasicAbAction::BindLike(const BasicAbAction& other) {
    // If A binds B while it prepares itself and B binds A back, the second call for A ends here
    // instead of recursing.
    if (m_isBinding) return;

    if (other.RelativeAb)
        TotalInitAbAction(*other.RelativeAb);
    else if (other.RelativeGizmos)
        TotalInitForGizmos(*other.RelativeGizmos);
}

// MyAvaOwner, MyPlayer and MyEnemy are not cleared, because both bindings assign them outright.
void BasicAbAction::ForgetOwners() {
    RelativeAb = nullptr;
    RelativePAb = nullptr;
    RelativeWeaponFireAb = nullptr;
    RelativeBEAAb = nullptr;
    RelativeEnemyAb = nullptr;
    MyAutomata = nullptr;
    RelativeBodyEq = nullptr;
    RelativeWeapon = nullptr;
    RelativeGizmos = nullptr;
    RelativeTrap = nullptr;
}

void BasicAbAction::FinishBinding() {
    // Conditions copy the passive link in Init, so the owners must be set by now.
    for (const auto& condition : ConditionsList) condition->Init(*this);
    m_isBinding = true;
    InitAbActionProperty();
    m_isBinding = false;
    TriggerTypeActWillDirectCause = CheckDirectCauseTriggerType();
    AbActionState = StateOfAbAction::ReadyOrFinished;
}

// The base binding knows the equipment only for an active skill. A passive finds it through the
// equipment it came with, and one without any is an error that throws.
void BodyEqAbAction::TotalInitAbAction(BasicAbility& ability) {
    BasicAbAction::TotalInitAbAction(ability);
    if (!RelativeBodyEq) {
        Equipment* cameWith = RelativePAb ? RelativePAb->PAbRelativeEquipment.Get() : nullptr;
        if (!cameWith) throw std::logic_error("这个被动没有被关联 : " + ability.Object().Name());
        RelativeBodyEq = cameWith->As<BodyEquipment>();
    }
    // Equipment that is no BodyEquipment is accepted, and leaves the three links below untouched.
    if (!RelativeBodyEq) return;

    // Filled only after the base binding, so InitAbActionProperty cannot rely on them yet.
    MyArmor = RelativeBodyEq->As<BasicArmor>();
    MyEngine = RelativeBodyEq->As<BasicEngine>();
    m_RelBEActiveAb = RelativeBodyEq->MyActiveAbility();
}

// ---- What it reads

static const TriggerEvent k_noEvent;

const TriggerEvent& BasicAbAction::Event() const {
    return RelativePAb ? RelativePAb->Event() : k_noEvent;
}

bool BasicAbAction::IsTriggeredBy(std::initializer_list<TypeOfTriggerAction> triggers) const {
    return RelativePAb && std::ranges::count(triggers, RelativePAb->TriggerActionType) > 0;
}

void AbActCondition::Init(BasicAbAction& action) {
    MyAbAct = &action;
    MyPAb = action.RelativePAb;
}

Player* AbActCondition::MyPlayer() const {
    // A bound action without a player gives null here; the scene's player is no substitute for it.
    return MyAbAct ? MyAbAct->MyPlayer.Get() : Player::Current();
}

const TriggerEvent& AbActCondition::Event() const { return MyPAb ? MyPAb->Event() : k_noEvent; }

engine::Pool& BasicAbAction::ProPool() const {
    const MainLevelScene& level = *MainLevelScene::Instance();
    // The side is told by the player link, so shots of the player's gizmos and automata also land
    // in the player's pool.
    return MyPlayer ? level.PlayerProjectilePool() : level.EnemyProjectilePool();
}

engine::Pool& BasicAbAction::GizmosPool() { return MainLevelScene::Instance()->GizmosPool(); }
engine::Pool& BasicAbAction::BuffPool() { return MainLevelScene::Instance()->BuffPool(); }
engine::Pool& BasicAbAction::GPComponentPool() {
    return MainLevelScene::Instance()->GPComponentPool();
}

// ---- Effects

static int EffectOrder(BasicAbAction::TypeOfEffectRenderSort sort, const BasicAvatar* owner) {
    // Without an owner, or one with a sprite, the two covering sorts fall back to 500 and 501.
    // With a sprite at order 100, CoverCoverOwner gives 106.
    const engine::SpriteRenderer* covered = owner ? owner->BaseSprite() : nullptr;

    using enum BasicAbAction::TypeOfEffectRenderSort;
    switch (sort) {
    case AtTop:
        return 550;
    case AtBottom:
        return 0;
    case CoverOwner:
        return covered ? covered->Order() + MainLevelScene::Instance()->LayersNumPerUnit : 500;
    case CoverCoverOwner:
        return covered ? covered->Order() + 6 : 501;
    }
    return 500;
}

engine::SceneObject& BasicAbAction::AnchorOf(const BasicAvatar& avatar, Anchor anchor) {
    return anchor == Anchor::Top      ? *avatar.VEffectTrans_Top
           : anchor == Anchor::Bottom ? *avatar.VEffectTrans_Bottom
                                      : *avatar.VEffectTrans_Center;
}

EffectAnimObj& BasicAbAction::SpawnEffectAttachtoAvaPos(const engine::SceneObject& effectPre,
                                                        BasicAvatar& target, Anchor anchor,
                                                        TypeOfEffectRenderSort sort) {
    engine::SceneObject& place = AnchorOf(target, anchor);
    // The order is reckoned from the target, not from the owner of the action. Spawned at the
    // anchor and then parented to it, the effect moves along.
    EffectAnimObj& effect = SpawnEffectAtSpecPos(effectPre, place.Position(), sort, &target);
    effect.Object().SetParent(&place);
    // Or it would sleep there, and wake up in the actor's next life.
    target.OnDespawnRR.Connect(engine::ListenerOwner::ForThisLife(&effect),
                               [&effect](BasicAvatar&) { engine::Despawn(effect.Object()); });
    return effect;
}

EffectAnimObj& BasicAbAction::SpawnEffectAtSpecPos(const engine::SceneObject& effectPre,
                                                   engine::Vec3 position,
                                                   TypeOfEffectRenderSort sort) const {
    return SpawnEffectAtSpecPos(effectPre, position, sort, MyAvaOwner.Get());
}

EffectAnimObj& BasicAbAction::SpawnEffectAtSpecPos(const engine::SceneObject& effectPre,
                                                   engine::Vec3 position,
                                                   TypeOfEffectRenderSort sort,
                                                   const BasicAvatar* owner) {
    const EffectAnimObj* effectTemplate = effectPre.Find<EffectAnimObj>();
    // Tested before the spawn, so a wrong template leaves nothing behind in the pool.
    if (!effectTemplate) throw std::invalid_argument(effectPre.Name() + " is no effect");

    EffectAnimObj& effect = EffectPool().Spawn(*effectTemplate, position);
    const int order = EffectOrder(sort, owner);
    effect.AssignSpriteRenderSort(order);
    effect.AssignParticleRenderSort(order);
    return effect;
}

// ---- In the middle of a run

void BasicAbAction::BasicAbActionSaveData::Describe(engine::Fields<BasicAbActionSaveData>& fields) {
    using R = BasicAbActionSaveData;
    // The record has no place for a waiting pass or for the undo flags.
    fields.Add<&R::IsMainAction, &R::IfHasExeChance, &R::ExecuteChance, &R::IfPassExeChance,
               &R::IfNeedAvaOwner, &R::IfNeedPlayerOwner, &R::IfNeedOwnerAlive, &R::ConditionOfExe,
               &R::AbActionState>();
}

ZoDirovu::SaveDataContainer BasicAbAction::ExtractMidway() {
    return BoxedRecordOf<BasicAbActionSaveData>(*this);
}

void BasicAbAction::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    RestoreFromRecord<BasicAbActionSaveData>(*this, container);
}
