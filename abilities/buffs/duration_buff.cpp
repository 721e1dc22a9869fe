/*
 * Deals damage or healing to a buff's target in regular hops. Placing the buff sets the value and
 * spacing of its hops, starting it charges a timer, and OnFrame feeds that timer until a hop is
 * due, which reaches the target as healing or as a hit. The player's flames hang on to the same
 * path to report layers, hops and their end to the enemy and the player. The code at the end
 * rescales the value of a hop by the player's mass while the buff's properties are being set.
 */
#include "abilities/buffs/duration_buff.h"

#include "actors/player/player.h"
#include "data/tables/buff_prefab_base.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"
#include "ui/hud/battle/hp_bars.h"

void DurationBuff::Describe(engine::Fields<DurationBuff>& fields) {
    using D = DurationBuff;
    fields.Base<Buff>();
    fields.Add<&D::DurationEffectType, &D::DmgOrHealType, &D::ValuePerHop, &D::BreakTime,
               &D::AdditParam, &D::m_SFXOnPerHop, &D::HasWorkedHop>();
}

void DurationBuff::ChangeBuffProperty(const SourceRef& source, const BuffValues& values) {
    Buff::ChangeBuffProperty(source, values);
    if (values.hops && IfGetPropertyFromOwner) {
        ValuePerHop = values.hops->valuePerHop;
        BreakTime = values.hops->breakTime;
    }
    if (DurationTime <= 0) DurationTime = k_forgottenDuration;
    // Each parameter takes the result of the one before, so their order in the list matters.
    for (const auto& param : AdditParam) ValuePerHop = param->GetActuEffectValue(ValuePerHop);
}

void DurationBuff::StartTheBuff() {
    Buff::StartTheBuff();
    m_passTimeForBreak = BreakTime - FrameTime(); // the first hop comes with the next frame
}

void DurationBuff::SuperpositionByLayers(int oriLayers, int addLayers, int maxLayers) {
    AddLayers(oriLayers, addLayers, maxLayers);
    RefreshBuff();
    // A buff that was already at its maximum is refreshed but has no new layer to report.
    if (oriLayers < maxLayers) ExtraFuncOnSuperpos();
}

void DurationBuff::OnFrame() {
    // With a BreakTime of 0 the comparison below would let a hop through even while no time
    // passes.
    if (!HasStarted || !TargetAvatar || FrameTime() == 0) return;
    m_passTimeForBreak += FrameTime();
    if (m_passTimeForBreak < BreakTime) return;
    // Time beyond BreakTime is dropped, so a long frame gives one hop at most. The reset comes
    // before the hop, which may end this buff.
    m_passTimeForBreak = 0;
    PerHopEffect();
}

// The hop may kill, and so end this buff: it comes last.
void DurationBuff::PerHopEffect() {
    HasWorkedHop++;
    PlaySound(m_SFXOnPerHop, Object().Position());
    if (DurationEffectType == TypeOfDurationEffect::Healing)
        TargetAvatar->BeHealed(*this, DmgOrHealType, ValueOfOneHop());
    else
        Hurt(*TargetAvatar);
}

void DurationBuff::Hurt(BasicAvatar& target) {
    if (target.Invincible) return;
    const float rate = MyAvatarOwner ? MyAvatarOwner->CurFlameDotDmgRate : 1;
    const int damage = engine::RoundToInt(rate * float(ValueOfOneHop()));
    target.GetHittedJudgement(*this, {DmgOrHealType, damage, target.Position()});
}

int DurationBuff::ValueOfOneHop() const {
    // One layer is rounded before it is multiplied: 2.4 with three layers gives 6, not 7.
    return CurSuperposTimes * engine::RoundToInt(ValuePerHop);
}

int DurationBuff::HopsIn(float seconds) const {
    // Only complete hops count: 3.5 seconds with a BreakTime of 1 give 3.
    return BreakTime > 0 ? int(seconds / BreakTime) : 0;
}

float DurationBuff::TotalValue() const { return float(ValueOfOneHop() * HopsIn(DurationTime)); }

// Only whole seconds count.
float DurationBuff::RemainValue() const {
    // The seconds are cut, but the hops are not: with 3.7 seconds left, a BreakTime of 2 and 10
    // for each hop this gives 3 / 2 * 10 = 15. The flames' version counts one whole hop and gives
    // 10.
    return BreakTime > 0 ? std::trunc(RemainTime()) / BreakTime * float(ValueOfOneHop()) : 0;
}

// ---- The player's flames

float DotFromPlayer::RemainValue() const { return float(ValueOfOneHop() * HopsIn(RemainTime())); }

float DotFromPlayer::TotalValue() const {
    return float(ValueOfOneHop() * HopsIn(float(FinishTime - FirstStartTime)));
}

// Abilities raise the number of layers for all shots at once, whatever their rows say.
int DotFromPlayer::MaxLayersWhenMerging() const {
    if (!PlacedAs.maxLayers) return SuperpositionMaxTimes;
    return ZoDirovu::Data::BuffPrefabBase::Instance().PlayerHotDotCurMaxSupNum();
}

void DotFromPlayer::StartTheBuff() {
    DurationBuff::StartTheBuff();
    ExtraFuncOnSuperpos();
}

void DotFromPlayer::ExtraFuncOnSuperpos() {
    Enemy* burning = TargetEnemy();
    if (!burning) return;
    if (burning->MyHPBar) burning->MyHPBar->UpdateDotLayerTips(CurSuperposTimes);
    burning->UpdateMyFlameDotInfo(*this);
}

void DotFromPlayer::PerHopEffect() {
    // The hop can end this buff, so the reference is asked first, before any member is read again.
    const engine::SpawnRef<DotFromPlayer> self = this;
    DurationBuff::PerHopEffect();
    if (self && HasStarted && MyPlayerOwner() && TargetEnemy())
        MyPlayerOwner()->TriggerOnFlameDotPerHop(*TargetEnemy());
}

void DotFromPlayer::EndTheBuffWork(TypeOfEnding endingType) {
    DurationBuff::EndTheBuffWork(endingType);
    const engine::SpawnRef<Enemy> burnt = TargetEnemy();
    if (burnt && MyPlayerOwner()) MyPlayerOwner()->TriggerOnFlameDotEnd(*burnt);

    // If flames are burning on the enemy at this point, the tips on its bar belong to them and
    // must stay.
    const bool burnsAgain = burnt && burnt->FlameDotBuff && burnt->FlameDotBuff->HasStarted;
    if (!burnt || burnsAgain) return;
    if (burnt->MyHPBar) burnt->MyHPBar->RemoveAllDotTip();
    burnt->OnMyFlameDotEnd();
}

// ---- Values that follow the game

void AbstractDurBuffDynParam::Describe(engine::Fields<AbstractDurBuffDynParam>& fields) {
    using P = AbstractDurBuffDynParam;
    fields.Add<&P::EffectType, &P::ParamCalcType, &P::BaseValue, &P::EffectValueInEachRate,
               &P::EffectNegativeValue>();
}

// Once it has an effect, the result builds on its own BaseValue and not on the one it is given.
float DurBuffParamCurWeight::GetActuEffectValue(float baseValue) const {
    const Player* player = Player::Current();
    if (!player) return baseValue;
    if (ParamCalcType == PARAM_CALC_TYPE::DIV && BaseValue == 0) {
        engine::LogError("BaseValue Cant Be Zero In Div");
        return baseValue;
    }
    const float mass = float(player->TotalMass());
    // With a mass of 60, a BaseValue of 40 and a rate of 0.01, SUB gives an effect of 0.2. MUL
    // then returns 1.2 * 40 = 48 and PLUS returns 40.2.
    const float effect =
        EffectValueInEachRate *
        (ParamCalcType == PARAM_CALC_TYPE::SUB ? mass - BaseValue : mass / BaseValue);
    if (effect <= 0 && !EffectNegativeValue) return baseValue;
    return EffectType == EFFECT_TYPE::MUL ? (effect + 1) * BaseValue : effect + BaseValue;
}
