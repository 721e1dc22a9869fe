/*
 * Lets automata attack or heal in three ways: by launching a projectile, by running one launch
 * action for several picked automata, and by acting on the target directly. For a launch, the
 * condition check settles the template and the weapon it came from; the start position and the
 * ownership of the shot then depend on that weapon. The action for several automata moves each
 * shot to its automaton after the launch. The direct one checks its target again when it runs.
 */
#include "actions/automata/am_attacks.h"

#include "abilities/skills/fire_variants.h"
#include "actions/combat/health_actions.h"
#include "actions/launch/single_launch.h"
#include "actions/launch/weapon_launch.h"
#include "actors/player/player.h"
#include "enemies/automata/automata.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "foundation/collections/sequences.h"
#include "game/audio/sound_effect_obj.h"
#include "projectiles/basic_projectile.h"

using namespace engine;

void AbActAmLaunchPro::Describe(Fields<AbActAmLaunchPro>& fields) {
    using A = AbActAmLaunchPro;
    fields.Base<BehavLaunchAction>();
    fields.Add<&A::DecideProPreWay, &A::LaunchPosType, &A::LaunchVecType,
               &A::IfUpDmgByPlayerAAbPower, &A::DmgUpRateByOneAAbPoint, &A::CurProPre>();
    fields.AddAs<&A::m_flipsWithOwner>("IfFlipProByAmToward");
}

bool AbActAmLaunchPro::CheckSpecificExtraCond() {
    if (!MyAutomata) return false;

    // This check has a side effect: it refreshes CurProPre and TheWeaponToGetPro, so that the
    // template test and the launch go by the weapon now in hand.
    DecideProPre();
    return HasProjectileTemplate() &&
           (LaunchPosType != TypeOfLaunchPos::AtAmTargetObjPos || MyAutomata->CurrentTarget);
}

// Between two weapons it goes on with the shot that it had.
void AbActAmLaunchPro::DecideProPre() {
    // Cleared first, so that any path which returns early launches the shot as the automaton's
    // own.
    TheWeaponToGetPro = nullptr;
    if (DecideProPreWay == WayToDecideProPre::ByInspector) {
        CurProPre = TheProPre;
        return;
    }
    BasicWeapon* weapon = MyPlayer ? MyPlayer->CurrentWeapon() : nullptr;
    BasicAbAction* fire =
        weapon && weapon->MyFireAb() ? weapon->MyFireAb()->CurrentFireAct() : nullptr;
    if (!fire) return;

    const auto* launch = fire->As<AbActWeaponLaunchPro>();
    // Only shots that the weapon needn't hold can be borrowed. For other fire actions the
    // automaton uses TheProPre, and the weapon stays null.
    const bool endsByItself =
        launch && !launch->HoldsItsShots() && !weapon->MyFireAb()->As<WFireAb_OrbitalMark>();
    if (endsByItself) TheWeaponToGetPro = weapon;
    CurProPre = TheWeaponToGetPro ? launch->TheProPre : TheProPre;
}

SceneObject* AbActAmLaunchPro::ChooseLaunchPos() {
    switch (LaunchPosType) {
    case TypeOfLaunchPos::ByRelativeTrans:
        break;
    case TypeOfLaunchPos::AtAmTargetObjPos:
        return MyAutomata->CurrentTarget.Get();
    case TypeOfLaunchPos::AtPlayerPos:
        return MyPlayer ? &MyPlayer->Object() : nullptr;
    }
    return AssignedLaunchPos.Get();
}

// Automata hover over walls. Their own shots fly out of one, the player's don't.
Vec2 AbActAmLaunchPro::StartAt(const SceneObject& launchPos) const {
    // DecideProPre sets the weapon only when there is a player, which is why MyPlayer goes
    // unchecked here.
    const bool isInWall = TheWeaponToGetPro && CheckProSpawnPosObs(launchPos.Position());
    return (isInWall ? MyPlayer->Object() : launchPos).Position().XY();
}

Vec2 AbActAmLaunchPro::ChooseToward(SceneObject&) {
    // Relies on the order of the enum: the kinds before TowardPlayerCursor must match
    // CommonLaunchVec value for value, as the cast shows.
    if (LaunchVecType < TypeOfLaunchVec::TowardPlayerCursor)
        return CommonToward(CommonLaunchVec(LaunchVecType));
    if (!MyPlayer) return FiredToward();
    if (LaunchVecType == TypeOfLaunchVec::ByPlayerAimVec) return MyPlayer->WeaponAimDir;

    // The cursor is a direction, seen from the player.
    return Normalized((MyPlayer->Position() - MyAutomata->Position()).XY() +
                      MyPlayer->AimTargetDir);
}

void AbActAmLaunchPro::GiveToOwner(BasicProjectile& pro) {
    if (TheWeaponToGetPro)
        pro.InitWProDataByAutomata(*TheWeaponToGetPro, *MyAutomata, *this);
    else
        pro.InitDataByAutomata(*MyAutomata, *this);

    // With 0.05 a point and a CurAAbStrength of 10, the rate passed on is 0.5.
    if (IfUpDmgByPlayerAAbPower && MyPlayer)
        pro.UpdateProDmgByRate(AbstractProjectile::TypeOfProExtraRate::Increase,
                               DmgUpRateByOneAAbPoint * float(MyPlayer->CurAAbStrength));
}

void AbActAmLaunchPro::ShowMuzzleFlash(SceneObject&) {
    ShowLaunchEffect(TypeOfEffectRenderSort::CoverOwner, MyAutomata->FacesLeft());
}

// ---- Shots from where the automata are

void AbActSelectAmPosToPro::Describe(Fields<AbActSelectAmPosToPro>& fields) {
    using A = AbActSelectAmPosToPro;
    fields.Base<BasicAbAction>();
    fields.Add<&A::SelectAmNum, &A::LaunchProAct, &A::LaunchType, &A::BreakRandomTimeMax>();
}

void AbActSelectAmPosToPro::InitAbActionProperty() {
    if (LaunchProAct) LaunchProAct->BindLike(*this);
}

bool AbActSelectAmPosToPro::CheckSpecificExtraCond() {
    return LaunchProAct && MyPlayer && MyPlayer->IfHasAm();
}

void AbActSelectAmPosToPro::ExecuteAction() {
    const auto chosen = Kelvane::Utility::EnumerableExtensions::PickRandom(
        MyPlayer->MyAutomataList.Items(), SelectAmNum);
    Start(LaunchFromEach({chosen.begin(), chosen.end()}));
}

// The list comes by value, because the routine can still be waiting after ExecuteAction has
// returned. An automaton may be gone or idle by its turn, hence the check in the loop.
Routine AbActSelectAmPosToPro::LaunchFromEach(std::vector<SpawnRef<Automata>> chosen) {
    for (const auto& am : chosen) {
        if (!am || !am->IsWorking()) continue;

        // A launch that is refused can leave the previous shot in SpawnedPro. Comparing the two
        // keeps that shot from being pulled to this automaton.
        const SpawnRef earlier = LaunchProAct->SpawnedPro();
        LaunchProAct->ReadyToExeAction();
        if (auto* shot = LaunchProAct->SpawnedPro(); shot && earlier != shot)
            shot->Object().SetPosition(am->Position());

        // Other launch types never wait, so their shots all leave in one go.
        if (LaunchType == TypeOfLaunch::ByRandomBreakTime)
            co_await Seconds(double(Draws().Float(0, BreakRandomTimeMax)));
    }
}

// ---- Without a shot

static constexpr float k_rayWidth = 0.1f;

void AbActAmP2PDmgOrHeal::Describe(Fields<AbActAmP2PDmgOrHeal>& fields) {
    using A = AbActAmP2PDmgOrHeal;
    fields.Base<BasicAbAction>();
    fields.Add<&A::DealType, &A::DealValue, &A::ValueType, &A::ValueCalcuType, &A::MaxDistance,
               &A::HitBackLv, &A::HitBackVecType, &A::HitBackVelocity, &A::HitBackTime,
               &A::AtkEffectPreOnAm, &A::AtkEffectTrans, &A::RayEffectPreToTarget, &A::SFXP2PAtk>();
}

BasicAvatar* AbActAmP2PDmgOrHeal::LivingTarget() const {
    BasicAvatar* target = MyAutomata ? MyAutomata->TargetAvatar.Get() : nullptr;
    return target && target->IsAlive() ? target : nullptr;
}

bool AbActAmP2PDmgOrHeal::CheckSpecificExtraCond() {
    const BasicAvatar* target = LivingTarget();
    return target && Distance(MyAutomata->Position(), target->Position()) <= MaxDistance &&
           (DealType == TypeOfDeal::Damage || LacksPoints(*target, ValueType));
}

void AbActAmP2PDmgOrHeal::ExecuteAction() {
    // Held as a SpawnRef because the hit may remove the target; PushBack is then skipped, and the
    // effect uses the place noted before the hit.
    const SpawnRef target = LivingTarget();
    if (!target) return;
    if (DealType == TypeOfDeal::Heal)
        return target->BeHealed(*MyAutomata, ValueType, HealValueFor(*target));

    const Vec3 place = target->Position();
    target->GetHittedJudgement(*MyAutomata, {ValueType, CheckDmgPropertyWithOwnerEffect(), place});
    if (target && HitBackLv != AbstractProjectile::LevelOfHitBehavLim::None) PushBack(*target);
    SpawnP2PAtkEffect((place - MyAutomata->Position()).XY());
}

int AbActAmP2PDmgOrHeal::HealValueFor(const BasicAvatar& target) const {
    const bool isFixed = ValueCalcuType == TypeOfValueCalcu::FixValue;
    // A fixed value is in points; otherwise DealValue is a share of the maximum, so 0.1 of 250
    // heals 25.
    return RoundToInt(isFixed ? DealValue : DealValue * float(target.MaxPointsOf(ValueType)));
}

int AbActAmP2PDmgOrHeal::CheckDmgPropertyWithOwnerEffect() const {
    // The rates multiply: 10 with rates of 1.5, 2 and 1 gives 30. The limits come last and so
    // bound the final number. ValueCalcuType has no say here.
    float damage = DealValue * MyAutomata->GlobalDamageRate;
    if (MyPlayer) damage = damage * MyPlayer->GlobalAmDmgRate * MyPlayer->GlobalDamageRate;
    return WithinLimits(RoundToInt(damage), MyAutomata->DamageValueLowerLim,
                        MyAutomata->DamageValueUpperLim);
}

void AbActAmP2PDmgOrHeal::PushBack(BasicAvatar& target) const {
    const Vec2 away = Normalized((target.Position() - MyAutomata->Position()).XY());
    // Indexed by HitBackVecType, so the order must follow that enum: straight away, sideways only,
    // or towards the automaton. A target directly above or below is pushed to the right by the
    // sideways one.
    const Vec2 directions[] = {away, {away.x < 0 ? -1.0f : 1.0f, 0}, -away};
    const bool stuns = HitBackLv == AbstractProjectile::LevelOfHitBehavLim::Lv2;
    target.StartHitBackForceMove(*MyAutomata, directions[int(HitBackVecType)], HitBackVelocity,
                                 HitBackTime,
                                 stuns ? TypeOfBehavLimit::Lv2 : TypeOfBehavLimit::Lv1);
}

void AbActAmP2PDmgOrHeal::SpawnP2PAtkEffect(Vec2 toTarget) const {
    PlaySound(SFXP2PAtk, MyAutomata->Position());
    if (!AtkEffectTrans) return;

    constexpr auto sort = TypeOfEffectRenderSort::CoverOwner;
    if (AtkEffectPreOnAm) SpawnEffectAtSpecPos(*AtkEffectPreOnAm, AtkEffectTrans->Position(), sort);
    if (!RayEffectPreToTarget) return;

    EffectAnimObj& ray =
        SpawnEffectAtSpecPos(*RayEffectPreToTarget, AtkEffectTrans->Position(), sort);
    ray.SetEffectToward(Normalized(toTarget));
    // The ray covers a random 80 to 100 percent of the distance: between 4 and 5 for a target 5
    // away.
    ray.SetMySpriteSize(Length(toTarget) * Draws().Float(0.8f, 1), k_rayWidth);
}
