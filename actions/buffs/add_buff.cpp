/*
 * Places buffs on an actor, either with a duration or for as long as the action holds them. The
 * check before execution settles the receiver through ReceiverOf and stores it in TargetAva;
 * execution then packs the settings into BuffValues, calls PlaceBuff on that actor and keeps the
 * result in SpawnedBuffThisTime, through which the buff can be ended later. The curve action
 * places nothing itself: it writes a value into a wrapped AbActAddOneBuff, runs it and remembers
 * its buff. A subclass supplies the place on the curve from the working time of a passive.
 */
#include "actions/buffs/add_buff.h"

#include "abilities/buffs/buff.h"
#include "abilities/passive_ability.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/tween/curve.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"

using engine::SceneObject;

// Absent when it cannot take a buff.
static BasicAvatar* ReceiverOf(const BasicAbAction& action, AbActAddOneBuff::TypeOfAddToAva type,
                               BasicAvatar* confirmed) {
    using enum AbActAddOneBuff::TypeOfAddToAva;
    // With ToBeConfirmed the actor handed in beforehand is used; the last branch serves the
    // enemy's target and gives nothing when the action has no enemy.
    BasicAvatar* receiver = type == ToBeConfirmed      ? confirmed
                            : type == AddToOwner       ? action.MyAvaOwner.Get()
                            : type == AddToAtkedTarget ? action.Event().AvaOwnerAtked.Get()
                            : action.MyEnemy           ? action.MyEnemy->TargetAvatar.Get()
                                                       : nullptr;
    return receiver && receiver->IsAlive() ? receiver : nullptr;
}

static TypeOfTriggerAction TriggerCausedByLimit(bool isLimit, TypeOfBehavLimit level) {
    // The level field holds a value even when the buff is of another kind, hence the separate
    // flag. Lv1 causes no trigger.
    return isLimit && level == TypeOfBehavLimit::Lv2 ? TypeOfTriggerAction::OnEnterShutDown
                                                     : TypeOfTriggerAction::Null;
}

// ---- One timed buff

void AbActAddOneBuff::Describe(engine::Fields<AbActAddOneBuff>& fields) {
    using A = AbActAddOneBuff;
    fields.Base<BasicAbAction>();
    fields.Add<&A::AddToAvaType, &A::AddedBuffType, &A::RelativeBuffPre, &A::m_LoadedBuffPre,
               &A::EffectTime, &A::PropertyEffectValue, &A::ValuePerHop, &A::HopBreakTime,
               &A::SuperposMaxLayers, &A::SuperposLayersPerTime, &A::SsBuffType, &A::BehavLimLv,
               &A::DmgCalcType, &A::ExShieldValue, &A::ExShieldExistTime,
               &A::IfRemoveBuffWhenFailureAct, &A::IfRemoveBuffWhenSuspend, &A::EffectPreOnAdd,
               &A::SFXPreOnAdd, &A::SyncEffect>();
}

void AbActAddOneBuff::GetTargetAvaFromOutside(BasicAvatar* ava) { TargetAva = ava; }

void AbActAddOneBuff::CheckValue() {
    // Out-of-range settings are pulled in rather than refused: a maximum of 1 becomes 2, 150
    // becomes 100, and 0 layers at a time become 1.
    SuperposMaxLayers = std::clamp(SuperposMaxLayers, 2, 100);
    SuperposLayersPerTime = std::clamp(SuperposLayersPerTime, 1, 10);
}

TypeOfTriggerAction AbActAddOneBuff::CheckDirectCauseTriggerType() const {
    return TriggerCausedByLimit(AddedBuffType == TypeOfAddedBuff::BehavLimit, BehavLimLv);
}

const SceneObject* AbActAddOneBuff::BuffPre() const {
    return m_LoadedBuffPre ? m_LoadedBuffPre.Get() : RelativeBuffPre.Get();
}

bool AbActAddOneBuff::CheckSpecificExtraCond() {
    // The result is written back, so a confirmed actor who has died in the meantime is forgotten
    // and must be named again.
    TargetAva = ReceiverOf(*this, AddToAvaType, TargetAva.Get());
    // A missing target or a template without a Buff refuses quietly; a missing template is also
    // logged below.
    if (BuffPre()) return TargetAva && BuffPre()->Find<Buff>();
    engine::LogError("buff pre is null : {} | {}", MyAvaOwner ? MyAvaOwner->Object().Name() : "",
                     Object().Name());
    return false;
}

// Fills in just the values that the chosen kind needs and leaves the others at their defaults. A
// layer limit is passed for the two WithSup kinds alone, and a shield lasts for ExShieldExistTime,
// not EffectTime.
BuffValues AbActAddOneBuff::Values() const {
    const BuffValues::Hops hops{ValuePerHop, HopBreakTime};
    switch (AddedBuffType) {
    case TypeOfAddedBuff::PropertyNoSup:
        return {.effectValue = PropertyEffectValue, .duration = EffectTime};
    case TypeOfAddedBuff::PropertyWithSup:
        return {.effectValue = PropertyEffectValue,
                .duration = EffectTime,
                .maxLayers = SuperposMaxLayers};
    case TypeOfAddedBuff::DurationNoSup:
        return {.hops = hops, .duration = EffectTime};
    case TypeOfAddedBuff::DurationWithSup:
        return {.hops = hops, .duration = EffectTime, .maxLayers = SuperposMaxLayers};
    case TypeOfAddedBuff::SpecialState:
        return {.state = SsBuffType, .duration = EffectTime};
    case TypeOfAddedBuff::BehavLimit:
        return {.limit = BehavLimLv, .duration = EffectTime};
    case TypeOfAddedBuff::ExtraShield:
        return {.shield = {{DmgCalcType, ExShieldValue}}, .duration = ExShieldExistTime};
    }
    // Reached only if the stored kind matches none of the enumerators, since each case above
    // returns.
    return {};
}

void AbActAddOneBuff::ExecuteAction() {
    BasicAvatar* target = TargetAva.Get();
    // Assigned even without a target, so that after a run it names this run's buff or none, and a
    // later failure cannot end a buff from an earlier run.
    SpawnedBuffThisTime =
        target ? target->PlaceBuff(*BuffPre(), *this, Values(), {{.layers = SuperposLayersPerTime}})
               : nullptr;
    // Sound and effect announce a buff that was really placed; PlaceBuff may return none.
    if (!SpawnedBuffThisTime) return;

    PlaySound(SFXPreOnAdd, target->Position());
    if (!EffectPreOnAdd) return;
    EffectAnimObj& effect = SpawnEffectAtSpecPos(*EffectPreOnAdd, target->Position(),
                                                 TypeOfEffectRenderSort::CoverOwner, target);
    if (SyncEffect) effect.AttachToAvatar(*target);
}

void AbActAddOneBuff::FailureAction() {
    BasicAbAction::FailureAction();
    // Without the flag the buff outlives the action and is left to its own duration.
    if (IfRemoveBuffWhenFailureAct) EndBuff(SpawnedBuffThisTime);
}

void AbActAddOneBuff::SuspendAction() {
    BasicAbAction::SuspendAction();
    if (IfRemoveBuffWhenSuspend) EndBuff(SpawnedBuffThisTime);
}

void AbActAddOneBuff::OnDespawned() {
    BasicAbAction::OnDespawned();
    // Both references belong to the life that ends here and must not reach into the next one.
    TargetAva = nullptr;
    SpawnedBuffThisTime = nullptr;
}

void AbActEnemyAddBuff::Describe(engine::Fields<AbActEnemyAddBuff>& fields) {
    fields.Base<AbActAddOneBuff>();
    fields.Add<&AbActEnemyAddBuff::AddEffect, &AbActEnemyAddBuff::EffectSpawnPos>();
}

void AbActEnemyAddBuff::ExecuteAction() {
    static constexpr int k_beforeItsOwner = 10;

    AbActAddOneBuff::ExecuteAction();
    if (!AddEffect || !MyEnemy) return;
    const SceneObject& place = EffectSpawnPos ? *EffectSpawnPos : MyEnemy->Object();
    // The order is relative to the enemy's own sprite: at order 200 the effect gets 210.
    EffectPool()
        .Spawn(*AddEffect, place.Position())
        .AssignSpriteRenderSort(MyEnemy->BaseSprite()->Order() + k_beforeItsOwner);
}

// ---- Values from a curve

void AbActAddOneBuffByCurveValue::Describe(engine::Fields<AbActAddOneBuffByCurveValue>& fields) {
    using A = AbActAddOneBuffByCurveValue;
    fields.Base<BasicAbAction>();
    fields.Add<&A::MyAddBuffAction, &A::BuffValueCurve, &A::MaxValueOfBuff>();
}

void AbActAddOneBuffByCurveValue::InitAbActionProperty() {
    if (MyAddBuffAction) MyAddBuffAction->BindLike(*this);
}

TypeOfTriggerAction AbActAddOneBuffByCurveValue::CheckDirectCauseTriggerType() const {
    // The wrapper has no kind of buff of its own, so the wrapped action tells which trigger it
    // causes.
    return MyAddBuffAction ? MyAddBuffAction->CheckDirectCauseTriggerType()
                           : TypeOfTriggerAction::Null;
}

void AbActAddOneBuffByCurveValue::ExecuteAction() {
    EndBuff(m_lastTimeAddedBuff);
    // Must be written before the wrapped action runs, since that reads it while placing the buff.
    // A curve value of 0.5 with a maximum of 40 gives 20. The wrapped action uses this field for
    // its two property kinds, so with other kinds the curve has no influence.
    MyAddBuffAction->PropertyEffectValue = BuffValueCurve->At(PlaceOnCurve()) * MaxValueOfBuff;
    MyAddBuffAction->ReadyToExeAction();
    m_lastTimeAddedBuff = MyAddBuffAction->SpawnedBuffThisTime;
}

void AbActAddOneBuffByCurveValue::Undo() {
    // The exchange makes a second undo do nothing. The buff itself ends through the wrapped
    // action's failure, which requires IfRemoveBuffWhenFailureAct to be set there.
    if (std::exchange(m_lastTimeAddedBuff, nullptr)) MyAddBuffAction->FailureAction();
}

void AbActBuffValueByContiTime::Describe(engine::Fields<AbActBuffValueByContiTime>& fields) {
    fields.Base<AbActAddOneBuffByCurveValue>();
    fields.Add<&AbActBuffValueByContiTime::MaxContinueTime>();
}

bool AbActBuffValueByContiTime::CheckSpecificExtraCond() {
    // Also guarantees the passive that PlaceOnCurve dereferences without a test of its own.
    return RelativePAb && RelativePAb->WorkStyleType != TypeOfWorkStyle::Once &&
           AbActAddOneBuffByCurveValue::CheckSpecificExtraCond();
}

float AbActBuffValueByContiTime::PlaceOnCurve() const {
    // With a maximum of 4 seconds, 1 second of work gives 0.25. Longer work gives more than 1, as
    // nothing is clamped here. A maximum of zero or less would break the division and counts as
    // the end of the curve.
    return MaxContinueTime > 0 ? RelativePAb->PassedContiWorkTime / MaxContinueTime : 1;
}

// ---- A buff that is held

void AbActAddTimelessBuff::Describe(engine::Fields<AbActAddTimelessBuff>& fields) {
    using A = AbActAddTimelessBuff;
    fields.Base<BasicAbAction>();
    fields.Add<&A::TargetType, &A::PropBuffPre, &A::AddedBuffType, &A::BuffEffectValue,
               &A::SStateType, &A::BehavLimLv, &A::m_ShieldCalcType, &A::IfRemoveBuffOnSuspend,
               &A::IsSingleton>();
}

void AbActAddTimelessBuff::GetTargetAvaFromOutside(BasicAvatar* ava) { TargetAva = ava; }

// The template's own type outranks AddedBuffType, which decides when there is no template, no Buff
// on it or a type not listed here. A shield can therefore come only from the setting.
AbActAddTimelessBuff::TypeOfAddedBuff AbActAddTimelessBuff::Kind() const {
    const Buff* buff = PropBuffPre ? PropBuffPre->Find<Buff>() : nullptr;
    switch (buff ? buff->BuffTotalType : TotalTypeOfBuff::Null) {
    case TotalTypeOfBuff::PropertyBuff:
    case TotalTypeOfBuff::PropertyDebuff:
        return TypeOfAddedBuff::Property;
    case TotalTypeOfBuff::BehavLimit:
        return TypeOfAddedBuff::BehavLimit;
    case TotalTypeOfBuff::SpecialState:
        return TypeOfAddedBuff::SpecialState;
    default:
        return AddedBuffType;
    }
}

// No duration is given for any kind, which is what sets these apart from the timed buffs.
BuffValues AbActAddTimelessBuff::Values() const {
    switch (Kind()) {
    case TypeOfAddedBuff::Property:
        return {.effectValue = BuffEffectValue};
    case TypeOfAddedBuff::SpecialState:
        return {.state = SStateType};
    case TypeOfAddedBuff::BehavLimit:
        return {.limit = BehavLimLv};
    case TypeOfAddedBuff::EXTRA_SHIELD:
        // The fraction is cut off, not rounded: 12.9 becomes a shield of 12.
        return {.shield = {{m_ShieldCalcType, engine::TruncateToInt(BuffEffectValue)}}};
    }
    return {};
}

TypeOfTriggerAction AbActAddTimelessBuff::CheckDirectCauseTriggerType() const {
    return TriggerCausedByLimit(Kind() == TypeOfAddedBuff::BehavLimit, BehavLimLv);
}

// The cast goes by number, so both enumerations must keep their enumerators in the same order; a
// new target type has to be added to both at the same position.
bool AbActAddTimelessBuff::CheckSpecificExtraCond() {
    // The two enumerations say the same in other words.
    TargetAva = ReceiverOf(*this, AbActAddOneBuff::TypeOfAddToAva(TargetType), TargetAva.Get());
    return TargetAva && PropBuffPre && PropBuffPre->Find<Buff>();
}

void AbActAddTimelessBuff::ExecuteAction() {
    // A buff that is referred to but has not started does not count as held, so a new one may be
    // placed.
    if (IsSingleton && SpawnedBuffThisTime && SpawnedBuffThisTime->HasStarted) return;
    // Takes the target out as it is used, so that with ToBeConfirmed each run needs its actor
    // named again.
    if (BasicAvatar* target = std::exchange(TargetAva, nullptr).Get())
        SpawnedBuffThisTime = target->PlaceBuff(*PropBuffPre, *this, Values());
}

void AbActAddTimelessBuff::StopWork() {
    if (IfRemoveBuffOnSuspend) DespawnMyTimelessBuff();
}

void AbActAddTimelessBuff::DespawnMyTimelessBuff() { EndBuff(SpawnedBuffThisTime); }
