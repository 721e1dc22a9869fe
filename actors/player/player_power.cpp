/*
 * Keeps the charge between nothing and its limit, and carries out cooling, overheating and super
 * cool. A change of charge is followed by CheckCurElecValue, which starts or stops the full-charge
 * passives, shows or drops the effect and asks the waiting skills again. Active cooling starts a
 * cooldown that CheckRobSysDissHeatCD counts by frame time. The overheat checks look at the state
 * of the weapons, both of them or just the one in hand, and bring passives, debuff and smoke into
 * line with it.
 */
#include "actors/player/player.h"

#include "abilities/buffs/buff.h"
#include "abilities/gear_skill.h"
#include "abilities/passive_ability.h"
#include "actors/player/player_special_state_effect.h"
#include "data/tables/buff_prefab_base.h"
#include "engine/base/log.h"
#include "equipment/body_equipment.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/effects/effect_anim_obj.h"

// Electricity, and what of the heat reaches beyond one weapon.

using Trigger = TypeOfTriggerAction;

// ---- Electricity

void Player::AdjustCurElecV(float targetV) {
    // With a limit of 100, a target of 130 gives 100 and one of -5 gives 0.
    ListenableElectricityValue.SetValue(std::clamp(targetV, 0.0f, CurElecMaxLim));
    CheckCurElecValue();
    RecountElectricity();
}

void Player::AutoRecoverElectricity() {
    static constexpr float k_betweenRecounts = 0.5f;
    // The recount stands before the test for a full charge, so it goes on twice a second even when
    // nothing is left to recover.
    m_AutoRecoverEPAbPassedTime += FrameTime();
    if (m_AutoRecoverEPAbPassedTime >= k_betweenRecounts) {
        m_AutoRecoverEPAbPassedTime = 0;
        RecountElectricity();
    }
    // Exact comparison works because a full charge is stored as the limit itself, both by the min
    // below and by CheckCurElecValue.
    if (ElectricityValue() == CurElecMaxLim) return;
    ListenableElectricityValue.SetValue(
        std::min(ElectricityValue() + CurElecRecover * FrameTime(), CurElecMaxLim));
    CheckCurElecValue();
}

void Player::RecountElectricity() {
    Recount(TypeOfLTWPropWork::LayersByCurElecV);
    Recount(TypeOfLTWPropWork::LayersByCurLostElecV);
}

void Player::CheckCurElecValue() {
    if (IsFullyCharged()) ListenableElectricityValue.SetValue(CurElecMaxLim);
    CheckAndSpawnCommonElecSkillEffect();
    if (IsFullyCharged())
        Hooks.Fire(Trigger::OnPlayerFullElec);
    else
        Hooks.Stop(Trigger::OnPlayerFullElec);

    ForEachBodyPart([](BodyEquipment& part) {
        const BasicBEActiveAb* skill = part.MyActiveAbility();
        // A skill that can already be released has nothing to wait for and isn't asked again.
        if (skill && !skill->CanReleaseSkill()) part.CheckAAbExeCondition();
    });
}

// It is seen for as long as a full charge is good for something.
void Player::CheckAndSpawnCommonElecSkillEffect() {
    // Without a passive waiting for a full charge there is no effect, however full it is. The
    // pointer keeps it to one effect at a time, and is emptied on leaving so that a new one can
    // come.
    if (!IsFullyCharged() || Hooks[Trigger::OnPlayerFullElec].IsEmpty()) {
        if (m_fullElecEffect) std::exchange(m_fullElecEffect, {})->DisappearSelf();
    } else if (!m_fullElecEffect) {
        m_fullElecEffect = &AttachEffect(*FullElecEffectPre, TypeOfEffectRenderSort::AtBottom);
        m_fullElecEffect->SyncRenderSortWithAnObj(
            *this, EffectAnimObj::TypeOfSyncWithObjSort::UnderTarget);
    }
}

// ---- Active cooling

// On an overheated weapon it spends its cooldown and cools nothing.
void Player::ActiveDissCurWeaponHeat() {
    BasicWeapon* weapon = CurrentWeapon();
    if (!weapon || ActDissHeatIsCD()) return;
    // Refused before anything is spent: a weapon that is recovering or has no heat costs no
    // cooldown.
    if (weapon->HeatState() == StateOfHeat::Recovering || weapon->CurHeatValue() == 0) return;

    OnTriggerSpecialKeyFunc.Raise(SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL);
    // The rate is a share of the weapon's maximum, not of its present heat: 0.3 of 200 takes 60
    // away.
    weapon->DissHeatOnce(CurActDissHeatRate * weapon->MaxHeat(), true, true);
    // Zeroed before the flag is raised, so a listener that asks SpecialKeyReadyIn gets the full
    // cooldown and not the old time.
    m_passTimeOfActDissHeatCD = 0;
    ListenableActDissHeatIsCD.SetValue(true);
    TriggerExtraFuncOnWeaponFire();
}

void Player::CheckRobSysDissHeatCD() {
    if (!ActDissHeatIsCD()) return;
    m_passTimeOfActDissHeatCD += FrameTime();
    if (m_passTimeOfActDissHeatCD >= CurActDissHeatCD) ListenableActDissHeatIsCD.SetValue(false);
}

void Player::ChangeCurActiveCoolPassedCD(float targetTime) {
    m_passTimeOfActDissHeatCD = targetTime;
    // Checked at once, so a time at or beyond the cooldown ends it in this call. The check also
    // adds the time of the frame.
    CheckRobSysDissHeatCD();
}

// ---- Overheat

void Player::OverheatCurWeapon() {
    BasicWeapon* weapon = CurrentWeapon();
    if (!weapon || weapon->HeatState() == StateOfHeat::Recovering) return;
    OnTriggerSpecialKeyFunc.Raise(SPECIAL_KEY_FUNC_TYPE::DIR_OVER_HEAT);
    // A whole bar is added, whatever heat there is already.
    weapon->IncreaseHeat(weapon->MaxHeat());
    SuperHeatEffect->EnterState();
}

static bool IsOverheated(const BasicWeapon* weapon) {
    // An empty hand or slot counts as not overheated, so OnBothWeaponOverHeat needs two weapons.
    return weapon && weapon->HeatState() == StateOfHeat::OverHeat;
}

void Player::CheckWeaponHeatState() {
    if (IsOverheated(Weapon01()) && IsOverheated(Weapon02()))
        Hooks.Fire(Trigger::OnBothWeaponOverHeat);
}

// An overheated weapon turns slowly.
void Player::CheckDebuffWhenOverHeat() {
    const auto& buffs = ZoDirovu::Data::BuffPrefabBase::Instance();
    // It follows the weapon in hand: changing to a cool one ends the debuff at the next check. The
    // pointer keeps a second one from being placed on top.
    if (!IsOverheated(CurrentWeapon()))
        EndBuff(m_WRotSpdDebuffInOH);
    else if (!m_WRotSpdDebuffInOH && buffs.WRotSpdDebuffPreInOH)
        m_WRotSpdDebuffInOH =
            PlaceBuff(*buffs.WRotSpdDebuffPreInOH, *this, {.effectValue = buffs.OHWRotDebuffValue});
}

void Player::CheckAndToggleOHParticle() {
    if (OHSmokeParticleList.empty()) return;
    const BasicWeapon* weapon = CurrentWeapon();
    const bool smokes = IsOverheated(weapon) && !weapon->OHEffectPointList().empty();
    // The smoke goes back to its original place when it stops, and also when the weapon offers no
    // point for it.
    engine::SceneObject* place =
        (smokes ? weapon->OHEffectPointList().front() : OHParticleOriginTrans).Get();
    engine::SceneObject& smoke = *OHSmokeParticleList.front();
    if (smoke.Parent() != place) smoke.SetParent(place, engine::Keep::Nothing);
    smoke.SetActive(smokes);
}

void Player::MakeAllWeaponExitOH() { ForEachWeapon(&BasicWeapon::ExitOHStateImmediately); }

void Player::AddNewElementToPreventOHDmg(BasicPassiveAbility& pab) { PreventOHDmgPAbList.Add(pab); }

// ---- Super cool

void Player::ChangeSuperCoolState(SUPER_COOL_STATE newState) {
    engine::LogInfo("before change : {}", engine::NameOf(m_SuperCoolState));
    // The exchange yields the old state, so setting the same state again fires nothing.
    // OnPlayerInSuperCool lasts: it is fired on entry and stopped on exit.
    if (std::exchange(m_SuperCoolState, newState) != newState) {
        if (newState == SUPER_COOL_STATE::IN_SUPER_COOL) {
            Hooks.Fire(Trigger::OnPlayerEnterSuperCool);
            Hooks.Fire(Trigger::OnPlayerInSuperCool);
            SuperCoolEffect->EnterState();
        } else {
            Hooks.Fire(Trigger::OnPlayerExitSuperCool);
            Hooks.Stop(Trigger::OnPlayerInSuperCool);
            SuperCoolEffect->ExitState();
        }
    }
    engine::LogInfo("change superCool to : {}", engine::NameOf(newState));
}
