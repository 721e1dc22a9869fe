/*
 * Gives an owner lasting effects and takes them back: property buffs, buffs that grow with a count
 * of the player, and a rate on the cooldowns of other passives. Each firing of a buff passive
 * compares the buffs it keeps with the values it wants and replaces those that have ended or
 * differ, so it may be fired as often as one likes. The count variant first turns its count into
 * layers and these into values, then takes the same way through KeepBuffs. FailurePAb ends the
 * effects and needs the owner to be still set.
 */
#include "abilities/passives/long_term.h"

#include "abilities/buffs/property_buff.h"
#include "abilities/passives/passive_record.h"
#include "actors/player/player.h"
#include "engine/drawing/picture.h"
#include "engine/pool.h"
#include "equipment/basic_core.h"
#include "ui/hud/player_buff_state_node.h"

void LTWPropertyPAb::Describe(engine::Fields<LTWPropertyPAb>& fields) {
    using P = LTWPropertyPAb;
    fields.Base<BasicPassiveAbility>();
    fields.Add<&P::RelativeBuffPreList, &P::EffectValueList, &P::m_globalValueLocator,
               &P::IsCoreElecLTW, &P::BuffIcon>();
}

void LTWPropertyPAb::InitOriginProp() {
    BasicPassiveAbility::InitOriginProp();
    // Set whatever was authored, because it decides that the owner keeps the passive in
    // AllLTWPAbList and not in a hook list.
    PassiveTotalType = TotalTypeOfPassive::LongTermWork;
    m_SpawnedBuffList.clear();
    // The values of level 1 take the place of the authored ones; without such a level the authored
    // ones stay.
    TakeValuesOf(1);
}

void LTWPropertyPAb::TakeValuesOf(int level) {
    if (const PAbLvEffect* effect = LvEffectOf(level)) EffectValueList = effect->LTWBuffValueThisLv;
}

void LTWPropertyPAb::AttachToOwner(bool needReparent, engine::SceneObject* parentNode) {
    BasicPassiveAbility::AttachToOwner(needReparent, parentNode);
    if (!BuffIcon || m_SpawnedBuffNode) return;

    m_SpawnedBuffNode = PlayerBuffStateNode::Spawn(PlayerBuffStateNode::Row::Buffs, BuffIcon.Get());
    ShowIcon(false);
}

void LTWPropertyPAb::OnEquipedFunc() {
    if (IsCoreElecLTW) {
        const BasicCore* core = MyPlayerOwner ? MyPlayerOwner->CoreMode() : nullptr;
        if (!core) return;
        // Two values in this order, so RelativeBuffPreList must hold exactly two buffs, maximum
        // first, or HasValueForEachBuff refuses the work.
        EffectValueList = {core->ExtraElecMaxLim(), core->ExtraElecRecover()};
    }
    PAbReadyToWork();
}

bool LTWPropertyPAb::RespondToTrigger() {
    // Its buffs may change the very thing whose change fires it.
    return !m_isChangingBuffs && BasicPassiveAbility::RespondToTrigger();
}

bool LTWPropertyPAb::CheckConditionOfWork() {
    const bool isPutAway = TriggerArea == AreaOfTrigger::LocalTrigger && PAbRelativeEquipment &&
                           PAbRelativeEquipment->TotalState() != EquipmentState::Active;
    return ConditionOfWork = MyAvaOwner && !isPutAway && HasValueForEachBuff();
}

// KeepBuffs reads EffectValueList at the index of each buff and dereferences the template without
// asking, so it relies on this check having passed.
bool LTWPropertyPAb::HasValueForEachBuff() const {
    return EffectValueList.size() == RelativeBuffPreList.size() &&
           std::ranges::all_of(RelativeBuffPreList, [](const auto& buff) { return bool(buff); });
}

void LTWPropertyPAb::PAbActualWork() {
    KeepBuffs(m_globalValueLocator.GetValueOrDefault());
    ShowIcon(std::ranges::any_of(m_SpawnedBuffList, &KeptBuff::IsWorking));
}

void LTWPropertyPAb::KeepBuffs(float bonus) {
    // Placing or ending a buff can fire this passive again. While the flag is up, RespondToTrigger
    // refuses, so the list doesn't change in the middle of the loop.
    m_isChangingBuffs = true;
    m_SpawnedBuffList.resize(RelativeBuffPreList.size());
    for (size_t i = 0; i < m_SpawnedBuffList.size(); i++) {
        KeptBuff& kept = m_SpawnedBuffList[i];
        const float value = EffectValueList[i] + bonus;
        // With 0.5 in force, a wanted 0.5 leaves the buff alone, and 0.25 ends it and places a new
        // one. The same inputs give the same float, so an exact comparison is enough.
        if (kept.IsWorking() && kept.value == value) continue;

        EndBuff(kept.buff);
        kept = {MyAvaOwner->PlaceBuff(*RelativeBuffPreList[i], *MyAvaOwner, {.effectValue = value}),
                value};
    }
    m_isChangingBuffs = false;
}

bool LTWPropertyPAb::KeptBuff::IsWorking() const { return buff && buff->HasStarted; }

void LTWPropertyPAb::FailurePAb() {
    BasicPassiveAbility::FailurePAb();
    m_isChangingBuffs = true;
    for (KeptBuff& kept : m_SpawnedBuffList) EndBuff(kept.buff);
    m_isChangingBuffs = false;
}

void LTWPropertyPAb::TotalFailureAbility() {
    BasicPassiveAbility::TotalFailureAbility();
    FailurePAb();
}

void LTWPropertyPAb::DetachFromOwner() {
    // Before the base call, which may give this object back to the pool.
    if (m_SpawnedBuffNode) engine::Despawn(m_SpawnedBuffNode->Object());
    BasicPassiveAbility::DetachFromOwner();
}

void LTWPropertyPAb::ShowIcon(bool isShown) {
    if (m_SpawnedBuffNode) m_SpawnedBuffNode->Object().SetActive(isShown);
}

// ---- By a count

void LTWPropByCountLayers::Describe(engine::Fields<LTWPropByCountLayers>& fields) {
    using P = LTWPropByCountLayers;
    fields.Base<LTWPropertyPAb>();
    fields.Add<&P::LTWPropWorkType, &P::NumOfPerLayer, &P::PerLayerValueList, &P::IfHasMaxLayer,
               &P::MaxLayerLim, &P::CurLayerIndex>();
}

void LTWPropByCountLayers::TakeValuesOf(int level) {
    if (const PAbLvEffect* effect = LvEffectOf(level))
        PerLayerValueList = effect->LTWBuffValueThisLv;
    // Gives the list its size before the first count, since CheckConditionOfWork wants one value
    // for each buff.
    EffectValueList.resize(PerLayerValueList.size()); // each count fills it
}

void LTWPropByCountLayers::UpdatePAbToLvEffect(int level) {
    // The base is not called: a level changes only the values and the limit here, and they take
    // effect with the next count that is worked.
    TakeValuesOf(level);
    if (const PAbLvEffect* effect = LvEffectOf(level); effect && IfHasMaxLayer)
        MaxLayerLim = effect->MaxLTWLayers;
}

void LTWPropByCountLayers::AttachToOwner(bool needReparent, engine::SceneObject* parentNode) {
    LTWPropertyPAb::AttachToOwner(needReparent, parentNode);
    if (MyPlayerOwner) MyPlayerOwner->AddToCountList(LTWPropWorkType, *this);
}

void LTWPropByCountLayers::DetachFromOwner() {
    // Must come before the base call, after which MyPlayerOwner may be null and the player's list
    // would keep the passive.
    if (MyPlayerOwner) MyPlayerOwner->RemoveFromCountList(LTWPropWorkType, *this);
    LTWPropertyPAb::DetachFromOwner();
}

bool LTWPropByCountLayers::CanGrowByLayers(const engine::SceneObject& buffPre) {
    const auto* buff = buffPre.Find<PropertyBuff>();
    if (!buff) throw std::invalid_argument(buffPre.Name() + " is no property buff");

    // Taking one of these off and on again would cost the points above the plain maximum.
    return buff->PropertyType != TypeOfProperty::MaxShieldV &&
           buff->PropertyType != TypeOfProperty::MaxStructV;
}

bool LTWPropByCountLayers::CheckConditionOfWork() {
    // The base check comes first and stops the rest if it fails, so no null template is
    // dereferenced in CanGrowByLayers.
    return ConditionOfWork = LTWPropertyPAb::CheckConditionOfWork() && MyPlayerOwner &&
                             std::ranges::all_of(RelativeBuffPreList, [](const auto& buffPre) {
                                 return CanGrowByLayers(*buffPre);
                             });
}

void LTWPropByCountLayers::PAbActualWork() {
    // Without a count, the buffs and layers stay as they are.
    if (const std::optional<int> count = Count()) CalculateEffectVByStage(*count);
}

std::optional<int> LTWPropByCountLayers::Count() const {
    using engine::TruncateToInt;
    const Player& player = *MyPlayerOwner;

    using enum TypeOfLTWPropWork;
    switch (LTWPropWorkType) {
    case LayersByAmNum:
        return player.MyAutomataList.Count();
    case LayersByCurShieldV:
        return player.ShieldValue();
    case LayersByKillEnemy:
        return player.KilledEnemyCount;
    case ToggleByWeaponNum:
        return bool(player.Weapon01()) + bool(player.Weapon02());
    case LayersByNonOHTime:
        return TruncateToInt(player.KeepNonOverHeatTime);
    case LayersByCurLostHeat:
        return player.CurLostHeatValue;
    case LayersByCurElecV:
        return TruncateToInt(player.ElectricityValue());
    case LayersByCurLostElecV:
        return TruncateToInt(player.CurLostElecV());
    case LayersByAbilityLv:
        return player.CurAAbStrength;
    case LayerByPayloadPercent:
        // Keeps the division below from a zero. A mass of 45 with a limit of 60 gives 75.
        if (player.CurMaxCarryWeight == 0) return 0;
        return TruncateToInt(float(player.TotalMass()) / float(player.CurMaxCarryWeight) * 100);
    case AssignedValue:
    case LayersByCurStructV:
    case ToggleInOneWeaponEquip:
        break;
    }
    return {};
}

void LTWPropByCountLayers::CalculateEffectVByStage(int count) {
    // Whole layers only: a count of 7 with 3 per layer gives 2, and 0.1 per layer then makes a
    // value of 0.2. A NumOfPerLayer of 0 or less is taken as 1.
    int layers = count / std::max(NumOfPerLayer, 1);
    if (IfHasMaxLayer) layers = std::min(layers, MaxLayerLim);

    ShowIcon(layers != 0);
    if (m_SpawnedBuffNode && layers != CurLayerIndex)
        m_SpawnedBuffNode->ChangeText(std::to_string(layers));
    CurLayerIndex = layers;

    for (size_t i = 0; i < EffectValueList.size(); i++)
        EffectValueList[i] = PerLayerValueList[i] * float(layers);
    // No global bonus is added here. With 0 layers the buffs are kept with a value of 0, so the
    // icon goes by the layers and not by the buffs.
    KeepBuffs(0);
}

void LTWPropByWeaponNum::CalculateEffectVByStage(int count) {
    if (count == 1) LTWPropByCountLayers::CalculateEffectVByStage(count);
}

// ---- Cooldowns

void LTWReducePAbCDPAb::Describe(engine::Fields<LTWReducePAbCDPAb>& fields) {
    using P = LTWReducePAbCDPAb;
    fields.Base<BasicPassiveAbility>();
    fields.Add<&P::EffectType, &P::EffectRate, &P::ActualEffectRate>();
}

void LTWReducePAbCDPAb::InitPAbData(TypeOfEffect effectType, float effectCDRate) {
    // Reduce with 0.2 gives a rate of -0.2 and a factor of 0.8, so a cooldown of 10 becomes 8.
    EffectRate = effectType == TypeOfEffect::Reduce ? -effectCDRate : effectCDRate;
    ActualEffectRate = 1 + EffectRate;
}

bool LTWReducePAbCDPAb::RespondToTrigger() {
    if (!MyAvaOwner) return false;

    m_factor.Multiplier = ActualEffectRate;
    MyAvaOwner->GlobalPassiveAbCDRate.RemoveModifier(m_factor); // it never counts twice
    MyAvaOwner->GlobalPassiveAbCDRate.AddModifier(m_factor);
    UpdateValueOfAllOwnerPAb();
    return true;
}

void LTWReducePAbCDPAb::FailurePAb() {
    BasicPassiveAbility::FailurePAb();
    // The removal tells whether the factor was in force, so a second failure, or one before any
    // work, recalculates nothing.
    if (MyAvaOwner && MyAvaOwner->GlobalPassiveAbCDRate.RemoveModifier(m_factor))
        UpdateValueOfAllOwnerPAb();
}

void LTWReducePAbCDPAb::TotalFailureAbility() {
    BasicPassiveAbility::TotalFailureAbility();
    FailurePAb();
}

// The passives of other triggers take the rate only when they get a level.
void LTWReducePAbCDPAb::UpdateValueOfAllOwnerPAb() {
    using enum TypeOfTriggerAction;
    for (const TypeOfTriggerAction trigger :
         {OnOwnerAtk, OnOwnerDmgAva, OnOwnerHurt, OnOwnerShieldHurt, OnOwnerStructHurt,
          OnOwnerBeHittedBack, OnOwnerTakeDeadlyDmg, OnOwnerDeath, OnPlayerKillEnermy,
          OnPlayerReleaseActSkill, OnPlayerStoreWeapon, OnPlayerOpenWeapon, OnPlayerEnterOverHeat,
          OnPlayerInOverHeat, OnPlayerMoveForSecs, OnPlayerStayForSecs})
        for (BasicPassiveAbility& passive : MyAvaOwner->Hooks[trigger])
            passive.UpdateValueOfCDTime();
}

// ---- In the middle of a run

struct LTWPropertyPAb::LTWPropertyPAbSaveData : BasicPassiveAbilitySaveData {
    // Recorded because the core, a level or a count may have changed the values since the
    // template.
    std::vector<float> EffectValueList;
    bool IsCoreElecLTW = false;

    static void Describe(engine::Fields<LTWPropertyPAbSaveData>& fields) {
        using R = LTWPropertyPAbSaveData;
        fields.Base<BasicPassiveAbilitySaveData>();
        fields.Add<&R::EffectValueList, &R::IsCoreElecLTW>();
    }
};

ZoDirovu::SaveDataContainer LTWPropertyPAb::ExtractMidway() {
    return ExtractAs<LTWPropertyPAbSaveData>();
}

void LTWPropertyPAb::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    ResetAs<LTWPropertyPAbSaveData>(container);
}

struct LTWReducePAbCDPAb::LTWReducePAbCDPAbSaveData : BasicPassiveAbilitySaveData {
    TypeOfEffect EffectType{};
    float EffectRate = 0;
    // These come from InitPAbData and not just from the template. The modifier itself isn't
    // recorded; RespondToTrigger sets it from this rate each time.
    float ActualEffectRate = 1;

    static void Describe(engine::Fields<LTWReducePAbCDPAbSaveData>& fields) {
        using R = LTWReducePAbCDPAbSaveData;
        fields.Base<BasicPassiveAbilitySaveData>();
        fields.Add<&R::EffectType, &R::EffectRate, &R::ActualEffectRate>();
    }
};

ZoDirovu::SaveDataContainer LTWReducePAbCDPAb::ExtractMidway() {
    return ExtractAs<LTWReducePAbCDPAbSaveData>();
}

void LTWReducePAbCDPAb::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    ResetAs<LTWReducePAbCDPAbSaveData>(container);
}
