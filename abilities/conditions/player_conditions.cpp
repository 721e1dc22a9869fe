/*
 * Answers questions about the player's mecha: its abilities, states, helpers, mass, input, power
 * and level. The conditions keep no state between calls and read the player afresh each time,
 * either through Player::Current() or through MyPlayer(). With no player most of them fail at
 * once. ElecValueRateLimit goes on with a rate of 0 instead, and IsMechaMaxLevel asks the mecha
 * data and needs no player.
 */
#include "abilities/conditions/player_conditions.h"

#include "abilities/conditions/comparison.h"
#include "abilities/gear_skill.h"
#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "data/tables/mecha_data.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"

namespace AbActCondt {

void AbActCondAbilityInstallationStatusChecker::Describe(
    engine::Fields<AbActCondAbilityInstallationStatusChecker>& fields) {
    using C = AbActCondAbilityInstallationStatusChecker;
    fields.Add<&C::m_targetIds, &C::m_expectStatus>();
}

bool AbActCondAbilityInstallationStatusChecker::CheckCondition() {
    const Player* player = Player::Current();
    // With two ids of which one is installed, this fails for either value of m_expectStatus. An
    // empty list passes as soon as there is a player.
    return player && std::ranges::all_of(m_targetIds, [&](uint32_t id) {
               return player->AbilityComponent().IsInstalled(id) == m_expectStatus;
           });
}

void AbActCondAbilityLv::Describe(engine::Fields<AbActCondAbilityLv>& fields) {
    using C = AbActCondAbilityLv;
    fields.Add<&C::m_CondParam, &C::TargetAbilityLv>();
}

bool AbActCondAbilityLv::CheckCondition() {
    const Player* player = Player::Current();
    return player && Holds(player->CurAAbLevel(), m_CondParam, TargetAbilityLv);
}

void AbActCondPlayerSpecialState::Describe(engine::Fields<AbActCondPlayerSpecialState>& fields) {
    fields.Add<&AbActCondPlayerSpecialState::TargetState>();
}

bool AbActCondPlayerSpecialState::CheckCondition() {
    const Player* player = Player::Current();
    // Both sides are yes-or-no answers that have to agree. SUPER_COOL and IN_ANY_SPECIAL_STATE
    // therefore act alike: each passes in whatever state is not NORMAL_HEATING.
    return player && (player->SuperCoolState() == SUPER_COOL_STATE::NORMAL_HEATING) ==
                         (TargetState == PLAYER_SPECIAL_STATE::NORMAL);
}

void AbActCondUAVNumber::Describe(engine::Fields<AbActCondUAVNumber>& fields) {
    using C = AbActCondUAVNumber;
    fields.Add<&C::TargetNum, &C::PassCondition>();
}

bool AbActCondUAVNumber::CheckCondition() {
    const Player* player = Player::Current();
    if (!player) return false;

    const int automata = player->MyAutomataList.Count();
    // The target stands on the left of the comparison. With TargetNum 3 and 2 automata GREAT
    // passes, and with 4 automata SMALL passes.
    return PassCondition == PASS_CONDITION::GREAT   ? TargetNum > automata
           : PassCondition == PASS_CONDITION::SMALL ? TargetNum < automata
                                                    : TargetNum == automata;
}

bool HaveOneMoreAM::CheckCondition() { return MyPlayer() && MyPlayer()->IfHasAm(); }

void CheckPlayerCarryWeightPercent::Describe(
    engine::Fields<CheckPlayerCarryWeightPercent>& fields) {
    using C = CheckPlayerCarryWeightPercent;
    fields.Add<&C::m_threshold, &C::m_playerCompareThreshold, &C::m_canEqual>();
}

bool CheckPlayerCarryWeightPercent::CheckCondition() {
    const Player* player = MyPlayer();
    if (!player) return false;

    // Both numbers become floats before the division, so the share keeps its fraction: 2160 of
    // 4320 gives 0.5.
    const float load = float(player->TotalMass()) / float(player->CurMaxCarryWeight);
    // An exact hit is settled here for both directions, which leaves the comparisons below strict.
    // A load of 0.5 against a threshold of 0.5 passes only with m_canEqual.
    if (load == m_threshold) return m_canEqual;
    return m_playerCompareThreshold == TypeOfCompare::LessThen ? load < m_threshold
                                                               : load > m_threshold;
}

void CheckPlayerMovementInputValid::Describe(
    engine::Fields<CheckPlayerMovementInputValid>& fields) {
    fields.Add<&CheckPlayerMovementInputValid::MinEffectiveInputValue>();
}

bool CheckPlayerMovementInputValid::CheckCondition() {
    const BasicEngine* legs = MyPlayer() ? MyPlayer()->EngineMode() : nullptr;
    return legs && legs->virtual_hvMax() >= MinEffectiveInputValue;
}

void CheckTrasformEState::Describe(engine::Fields<CheckTrasformEState>& fields) {
    using C = CheckTrasformEState;
    fields.Add<&C::TargetEquip, &C::StateType>();
}

bool CheckTrasformEState::CheckCondition() {
    const Player* player = MyPlayer();
    if (!player) return false;

    const BodyEquipment* part = player->ArmorMode();
    // The armor is the default, and only a target of Engine replaces it.
    if (TargetEquip == TypeOfTargetEqupiment::Engine) part = player->EngineMode();
    const BasicBEActiveAb* skill = part ? part->MyActiveAbility() : nullptr;
    // Transformed passes in each switch state other than Origin, so a switch that is still under
    // way counts too. A part without a skill fails for both values of StateType.
    return skill && (skill->SwitchAnimState() == StateOfSwitchAnim::Origin) ==
                        (StateType == TypeOfState::Origin);
}

void ElecValueRateLimit::Describe(engine::Fields<ElecValueRateLimit>& fields) {
    using C = ElecValueRateLimit;
    fields.Add<&C::LimType, &C::RateOfElec>();
}

bool ElecValueRateLimit::CheckCondition() {
    const Player* player = MyPlayer();
    if (!player) engine::LogError("SOMETHING WRONG HERE");

    // Without a player the rate counts as 0 and the comparison still runs, so LowerThan passes for
    // a limit of 0 or more.
    const float rate = player ? player->ElectricityValue() / player->CurElecMaxLim : 0;
    return LimType == TypeOfLim::HigherThan ? rate >= RateOfElec : rate <= RateOfElec;
}

bool IsMechaMaxLevel::CheckCondition() {
    return ZoDirovu::Data::MechaData::Instance().IsCurrentMechaMaxLv();
}

} // namespace AbActCondt
