/*
 * Spawns effects on actors and leaves the hurting to them. AbActSpawnEffectToDmg finds its target
 * and works out the damage when it executes, then hands both to the effect. AbActExplodeDotObj
 * lights a fuse on each burning enemy, either the one just hit or those its radar finds, and stays
 * Running until the first blast or until no fuse is left. Both rely on their condition check
 * having passed, since execution uses the target, prefabs and owner without asking again.
 */
#include "actions/combat/effect_damage.h"

#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/scene_object.h"
#include "equipment/weapon/basic_weapon.h"
#include "foundation/text/cells.h"
#include "game/effects/acting_effects.h"

// Throws when the prefab carries another kind of effect; the message names the object and the
// class that was expected.
template <class Kind> static Kind& EffectAs(EffectAnimObj& effect) {
    if (Kind* kind = effect.As<Kind>()) return *kind;
    throw std::invalid_argument(
        fmt::format("{} is no {}", effect.Object().Name(), engine::ClassOf<Kind>().name));
}

void AbActSpawnEffectToDmg::Describe(engine::Fields<AbActSpawnEffectToDmg>& fields) {
    using A = AbActSpawnEffectToDmg;
    fields.Base<BasicAbAction>();
    fields.Add<&A::DealDmgEffectPre, &A::CauseEffectDmgType, &A::IfEffectFollowTargetAva,
               &A::DmgType, &A::CalculationType, &A::FixedDmgV, &A::FixedDmgVForAdjust,
               &A::RateAboutDmg, &A::SpecialToBossType, &A::HPRateToBoss, &A::m_extraDataLocator,
               &A::m_EffectWithPlayerExData, &A::DmgUpperLim>();
}

bool AbActSpawnEffectToDmg::CheckSpecificExtraCond() {
    BasicAvatar* target = Target();
    // Only an absent amount refuses the action. An amount of 0 passes, and is raised to 1 on
    // execution.
    return DealDmgEffectPre && target && DamageTo(*target);
}

void AbActSpawnEffectToDmg::ExecuteAction() {
    BasicAvatar& target = *Target();
    // Limited after the extra is added: with a limit of 500, 480 + 50 deals 500, while a negative
    // sum deals 1.
    const int damage = WithinLimits(*DamageTo(target) + ExtraDamage(), 1, DmgUpperLim);

    auto& effect = EffectAs<DmgEnemyEffect>(SpawnEffectAttachtoAvaPos(
        *DealDmgEffectPre, target, Anchor::Center, TypeOfEffectRenderSort::CoverOwner));
    // The amount is settled here; later changes of heat, power or layers don't alter it.
    effect.ReadyForDmg(target, MyPlayer.Get(), DmgType, damage);
    if (IfEffectFollowTargetAva) target.GetEffectObjAttachToSelf(effect);
}

BasicAvatar* AbActSpawnEffectToDmg::Target() const {
    if (CauseEffectDmgType == TypeOfCauseEffectDmg::ToOwner) return MyAvaOwner.Get();

    using enum TypeOfTriggerAction;
    // Only these triggers are taken to name an actor that was hit. Under others there is no target
    // and the check fails.
    const bool hasHit = IsTriggeredBy({OnOwnerDmgAva, OnOwnerProHitAva, OnAmDealDmg});
    return hasHit ? Event().AvaOwnerAtked.Get() : nullptr;
}

std::optional<int> AbActSpawnEffectToDmg::DamageTo(BasicAvatar& target) const {
    const Enemy* enemy = target.As<Enemy>();
    const BasicAvatar* owner = MyAvaOwner.Get();
    const BasicWeapon* weapon = MyPlayer ? MyPlayer->CurrentWeapon() : nullptr;
    const auto share = [&](int whole) { return engine::RoundToInt(RateFor(enemy) * float(whole)); };
    // At 25 points of power, a FixedDmgV of 3 rises to 75; a FixedDmgV of 70 with 2 off for each
    // point falls to 20. With 40 points the latter gives -10, which the lower limit turns into 1.
    const auto rising = [&](float points) { return engine::RoundToInt(points * float(FixedDmgV)); };
    const auto falling = [&](float points) {
        return FixedDmgV - engine::RoundToInt(points * float(FixedDmgVForAdjust));
    };

    using enum TypeOfCalculation;
    switch (CalculationType) {
    case FixValue:
        return FixedDmgV;
    case RateOfTargetTotalHP:
        return share(target.MaxStructValue + target.MaxShieldValue);
    case RateOfTargetShieldV:
        return share(target.MaxShieldValue);
    case RateOfTargetStructV:
        return share(target.MaxStructValue);
    case RateOfOwnerTotalHP:
        if (owner) return share(owner->MaxStructValue + owner->MaxShieldValue);
        break;
    case RateOfOwnerShieldV:
        if (owner) return share(owner->MaxShieldValue);
        break;
    case RateOfOwnerStructV:
        if (owner) return share(owner->MaxStructValue);
        break;
    case ByTargetDotLayers:
        // Flames of 3 layers at 10 each make 30. Without flames the result is absent and not 0,
        // which would still deal 1.
        if (enemy && enemy->FlameDotBuff) return FixedDmgV * enemy->FlameDotLayers;
        break;
    case ByPlayerCurHeatV_Positive:
        if (weapon) return rising(weapon->CurHeatValue());
        break;
    case ByPlayerCurHeatV_Negative:
        if (weapon) return falling(weapon->CurHeatValue());
        break;
    case ByPlayerCurElecV_Positive:
        if (MyPlayer) return rising(MyPlayer->ElectricityValue());
        break;
    case ByPlayerCurElecV_Negative:
        if (MyPlayer) return falling(MyPlayer->ElectricityValue());
        break;
    }
    return {};
}

float AbActSpawnEffectToDmg::RateFor(const Enemy* enemy) const {
    using enum Enemy::TotalClassOfEnemy;
    const bool isOfBoss =
        enemy && (enemy->EnemyTotalClass == Boss || enemy->EnemyTotalClass == BossPartEnemy);
    // A target that is no enemy gets the ordinary rate, also with SpecialToBossType set.
    return SpecialToBossType && isOfBoss ? HPRateToBoss : RateAboutDmg;
}

int AbActSpawnEffectToDmg::ExtraDamage() const {
    // A valid locator wins, and the old name isn't looked at. Its value loses its fraction: 3.9
    // adds 3.
    if (m_extraDataLocator.IsValid())
        return engine::TruncateToInt(m_extraDataLocator.GetValueOrDefault());
    if (Kelvane::StringExtensions::IsNullOrWhiteSpace(m_EffectWithPlayerExData)) return 0;

    engine::LogWarning("存在仍在使用的旧系统：{}", m_EffectWithPlayerExData);
    const auto* extra = Kelvane::GlobalInt::Instance().TryGetValue(m_EffectWithPlayerExData);
    // An unknown name adds nothing.
    return extra ? extra->Value() : 0;
}

// ---- Flames that go off

void AbActExplodeDotObj::Describe(engine::Fields<AbActExplodeDotObj>& fields) {
    using A = AbActExplodeDotObj;
    fields.Base<BasicAbAction>();
    fields.Add<&A::ExplodeType, &A::ExplosionEffectPre, &A::TriggerEffectPre, &A::MyRadar,
               &A::AssignedLayerMask, &A::AssignedRadius, &A::MaxNumOfResult, &A::ExtraRule>();
}

void AbActExplodeDotObj::InitAbActionProperty() {
    // A hit enemy comes with the event, so only the range kind needs the radar.
    if (ExplodeType != TypeOfExplode::RangeExplode || !MyRadar) return;

    MyRadar->AssignSearchData(
        {.layers = AssignedLayerMask, .radius = AssignedRadius, .maxTargets = MaxNumOfResult});
    MyRadar->ExtraSearchRule = ExtraRule;
    MyRadar->ClearMyEvent();
    MyRadar->UpdateTargetEvent.Connect(this, &AbActExplodeDotObj::GetSearchResult);
}

bool AbActExplodeDotObj::CheckSpecificExtraCond() {
    // One set of fuses at a time: a second execution would clear m_fuses under the first one's
    // wait.
    if (IsRunning() || !ExplosionEffectPre) return false;
    if (ExplodeType == TypeOfExplode::ProHitted) return bool(Event().AvaOwnerAtked);
    return TriggerEffectPre && MyRadar && MyAvaOwner;
}

void AbActExplodeDotObj::ExecuteAction() {
    // Set before anything is lit, because the radar may answer later and the action must refuse to
    // start again until then.
    AbActionState = StateOfAbAction::Running;
    m_fuses.clear();
    if (ExplodeType == TypeOfExplode::ProHitted) {
        Explode(Event().AvaOwnerAtked->Object());
        Start(RunUntilFirstBlast());
    } else {
        SpawnEffectAttachtoAvaPos(*TriggerEffectPre, *MyAvaOwner, Anchor::Center,
                                  TypeOfEffectRenderSort::AtBottom);
        MyRadar->StartSearchingTarget();
    }
}

void AbActExplodeDotObj::GetSearchResult(RadarDetecter::Targets targets, std::span<const float>) {
    for (const auto& target : targets)
        if (target) Explode(*target);
    // Also started when nobody was found or nobody burns: with no fuses the wait ends at once and
    // the action is ready again.
    Start(RunUntilFirstBlast());
}

void AbActExplodeDotObj::Explode(engine::SceneObject& target) {
    Enemy* enemy = target.Find<Enemy>();
    if (!enemy || !enemy->FlameDotBuff) return;

    auto& fuse = EffectAs<ExpDotObjEffect>(SpawnEffectAttachtoAvaPos(
        *ExplosionEffectPre, *enemy, Anchor::Center, TypeOfEffectRenderSort::CoverOwner));
    fuse.ReadyForDotExplosion(*enemy, MyPlayer.Get());
    fuse.AfterExplosionEvent.Connect(this, [this, &fuse] {
        // With three fuses, the first blast empties the list and so ends the wait, though two have
        // yet to go off. A fuse left from an earlier execution isn't in the list, so its blast
        // doesn't cut the present one short.
        if (std::ranges::count(m_fuses, engine::SpawnRef<EffectAnimObj>(&fuse))) m_fuses.clear();
    });
    enemy->GetEffectObjAttachToSelf(fuse);
    fuse.Object().SetPosition(enemy->Position());
    m_fuses.emplace_back(&fuse);
}

engine::Routine AbActExplodeDotObj::RunUntilFirstBlast() {
    co_await engine::Until([this] {
        // True when a blast has cleared the list, and also when each fuse has vanished without
        // one, as with a despawned victim.
        return std::ranges::none_of(m_fuses, [](const auto& fuse) { return bool(fuse); });
    });
    AbActionState = StateOfAbAction::ReadyOrFinished;
}

// Its search and its wait end with the object.
void AbActExplodeDotObj::OnDisable() {
    // The routine that would reset the state is gone by then; left Running, the action would be
    // refused from then on.
    if (IsRunning()) AbActionState = StateOfAbAction::ReadyOrFinished;
}
