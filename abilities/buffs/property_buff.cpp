/*
 * Applies a buff's value to one stat of its target and takes the same value back when it ends. The
 * rule of the property decides how: by a modifier, by an effect function, or by both. Starting
 * applies the first layer; a change of layers or of the value first recovers what is in force and
 * then applies the new figure. Properties of the Once kind are the exception, as they are handed
 * over in increments and not taken back.
 */
#include "abilities/buffs/property_buff.h"

#include "abilities/buffs/property_rules.h"
#include "actors/avatar/basic_avatar.h"
#include "engine/drawing/picture.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "ui/hud/player_buff_state_node.h"

void PropertyBuff::Describe(engine::Fields<PropertyBuff>& fields) {
    using P = PropertyBuff;
    fields.Base<Buff>();
    fields.Add<&P::PropertyType, &P::ValueType, &P::EffectValue, &P::m_extraValueWhenSpawnByPlayer,
               &P::TargetPAbCond, &P::BuffIcon>();
}

void PropertyBuff::ChangeBuffProperty(const SourceRef& source, const BuffValues& values) {
    Buff::ChangeBuffProperty(source, values);
    if (values.effectValue && IfGetPropertyFromOwner) EffectValue = *values.effectValue;
    if (values.duration && *values.duration <= 0) DurationTime = k_forgottenDuration;
    // Keeps the value of one layer, since EffectValue becomes the sum of all layers later on.
    m_EachLayerEffectValue = EffectValue;
    if (PropertyType != TypeOfProperty::Null)
        TargetAvaLimitType = PropertyRule::Of(PropertyType).limit;
}

void PropertyBuff::StartTheBuff() {
    Buff::StartTheBuff();
    ShowIcon();
    // Once properties apply the difference to this figure, so one left from an earlier run would
    // falsify the first layer.
    m_actualEffectValue = 0;
    UpdateTargetAvaProperty();
}

void PropertyBuff::SuperpositionByLayers(int oriLayers, int addLayers, int maxLayers) {
    AddLayers(oriLayers, addLayers, maxLayers);
    RefreshBuff();
    if (m_SpawnedBuffStateNode)
        m_SpawnedBuffStateNode->ChangeText(std::to_string(CurSuperposTimes));

    EffectValue = m_EachLayerEffectValue * float(CurSuperposTimes);
    if (oriLayers == 0 && CurSuperposTimes == 1) return; // its start has applied that one layer
    RecoverTargetAvaProperty();
    UpdateTargetAvaProperty();
}

void PropertyBuff::EndTheBuffWork(TypeOfEnding endingType) {
    Buff::EndTheBuffWork(endingType);
    if (m_SpawnedBuffStateNode) engine::Despawn(m_SpawnedBuffStateNode->Object());
    RecoverTargetAvaProperty();
}

// ---- The stat

void PropertyBuff::ChangeEffectValue(float value) {
    // Has to come before the new value is stored in the modifiers, as it takes back the old one.
    // The value of a layer stays untouched, so the next change of layers computes EffectValue from
    // that again.
    RecoverTargetAvaProperty();
    EffectValue = value;
    UpdateTargetAvaProperty();
}

bool PropertyBuff::Increases() const {
    // Two negatives make a rise: a debuff with a Negative value increases its stat, while a debuff
    // with a Positive one lowers it.
    return (BuffTotalType == TotalTypeOfBuff::PropertyBuff) == (ValueType == TypeOfValue::Positive);
}

float PropertyBuff::ActualValueBy(const PropertyRule& rule) const {
    const float sign = Increases() ? 1 : -1;
    if (rule.calc == PropertyRule::Calc::Multi) {
        const float extra = MyPlayerOwner() ? m_extraValueWhenSpawnByPlayer : 0;
        // A malus of 0.3 gives the factor 0.7, and one of 1.5 gives 0 instead of turning the stat
        // negative.
        return std::max(1 + sign * (EffectValue + extra), 0.0f);
    }
    return sign *
           (rule.calc == PropertyRule::Calc::WholePlus ? std::trunc(EffectValue) : EffectValue);
}

void PropertyBuff::UpdateTargetAvaProperty() {
    if (!HasStarted) return; // a passive that heard of the last change has ended it
    const PropertyRule& rule = PropertyRule::Of(PropertyType);
    // For Once with 5 a layer, the start hands over 5; a second layer raises the figure to 10 and
    // hands over the other 5.
    const float before = std::exchange(m_actualEffectValue, ActualValueBy(rule));
    if (rule.calc == PropertyRule::Calc::Once) // so each layer counts as it comes
        return rule.effect(*TargetAvatar, *this, m_actualEffectValue - before);

    // Set before the stat changes, so that if the change itself ends this buff, the recovery finds
    // something to take back.
    m_isInForce = true;
    m_factor.Multiplier = m_amount.Addend = m_actualEffectValue;
    if (GlobalModifier* global = rule.modifier ? rule.modifier(*TargetAvatar) : nullptr)
        global->AddModifier(ModifierFor(rule));
    if (rule.effect) rule.effect(*TargetAvatar, *this, m_actualEffectValue);
}

void PropertyBuff::RecoverTargetAvaProperty() {
    // A second call does nothing, so the stat cannot be restored twice.
    if (!std::exchange(m_isInForce, false)) return;
    const PropertyRule& rule = PropertyRule::Of(PropertyType);
    if (GlobalModifier* global = rule.modifier ? rule.modifier(*TargetAvatar) : nullptr)
        global->RemoveModifier(ModifierFor(rule));
    if (rule.effect) rule.effect(*TargetAvatar, *this, -m_actualEffectValue);
}

const Kelvane::IValueModifier<float>& PropertyBuff::ModifierFor(const PropertyRule& rule) const {
    if (rule.calc == PropertyRule::Calc::Multi) return m_factor;
    return m_amount;
}

// ---- The icon

void PropertyBuff::ShowIcon() {
    using enum PlayerBuffStateNode::Row;
    if (!SelfIcon || !BuffIcon || !TargetPlayer()) return;
    m_SpawnedBuffStateNode = PlayerBuffStateNode::Spawn(
        BuffTotalType == TotalTypeOfBuff::PropertyDebuff ? Debuffs : Buffs, BuffIcon.Get());
}

void PropertyBuff::OnLateFrame() {
    Buff::OnLateFrame();
    // Runs from 1 down to 0: with 3 of 12 seconds left the icon is filled to 0.25.
    if (m_SpawnedBuffStateNode && DurationType == TypeOfDuration::ByTime)
        m_SpawnedBuffStateNode->ChangeIconFillAmount(RemainTime() / DurationTime);
}
