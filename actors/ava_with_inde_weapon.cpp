/*
 * Keeps an actor's two weapon slots, its hand, its aim and its attack stats in step. The slots and
 * the index are the source, and DeriveHand publishes the current and the unused weapon from them.
 * SwitchWeapon only starts the exchange, while SettleHand forces a finished state. CheckDirection,
 * called in every frame, turns the weapon a limited step towards the target and flips the body
 * when the aim crosses to its other side. Stat updates go to the weapon in hand, or to the actor's
 * own calculation when the hand is empty.
 */
#include "actors/ava_with_inde_weapon.h"

#include "abilities/buffs/buff.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"

using engine::Vec2;

void AvaWithIndeWeapon::Describe(engine::Fields<AvaWithIndeWeapon>& fields) {
    fields.Base<BasicAvatar>();
    fields.Add<&AvaWithIndeWeapon::WeaponInstallPos, &AvaWithIndeWeapon::AimSpdWhenNonWeapon>();
}

void AvaWithIndeWeapon::OnSpawned(engine::Pool& pool) {
    BasicAvatar::OnSpawned(pool);
    // An install point that was already set is kept; otherwise the actor's own object serves, so
    // AimOriginFor has a position to read.
    if (!WeaponInstallPos) WeaponInstallPos = &Object();
}

void AvaWithIndeWeapon::OnDespawned() {
    BasicAvatar::OnDespawned();
    AssignAvaToward(CharacterToward::Right);
    // The actor returns to a pool, so listeners left here would still be attached in its next
    // life.
    ListenableShieldValue.ClearAllListener();
    ListenableStructValue.ClearAllListener();
    for (ListenableWeapon* weapon : {&ListenableCurrentWeapon, &ListenableUnusedWeapon,
                                     &ListenableWeapon01, &ListenableWeapon02})
        weapon->ClearAllListener();
}

// ---- Slots and hand

engine::Animator* AvaWithIndeWeapon::MyWeaponAnim() const {
    return CurrentWeapon() ? CurrentWeapon()->EquipmentAnim() : nullptr;
}

bool AvaWithIndeWeapon::HoldsOverheatedWeapon() const {
    return CurrentWeapon() && CurrentWeapon()->HeatState() != StateOfHeat::Normal;
}

// With index 1 the hand gets Weapon01 and the unused side Weapon02, otherwise the reverse. The
// unused side is set first, so whoever reacts to the current weapon already reads the new pair. An
// empty hand keeps the last rotation speed.
void AvaWithIndeWeapon::DeriveHand() {
    const bool holdsFirst = m_CurrentWeaponIndex == 1;
    ListenableUnusedWeapon.SetValue(holdsFirst ? Weapon02() : Weapon01());
    ListenableCurrentWeapon.SetValue(holdsFirst ? Weapon01() : Weapon02());
    if (CurrentWeapon()) UpdateNewWRotSpd(CurrentWeapon()->OriRotateSpeed());
}

void AvaWithIndeWeapon::AssignCurrentWeapon(BasicWeapon* targetW) {
    // Null empties only the hand; the index and the unused weapon stay as they are.
    if (!targetW) return ListenableCurrentWeapon.SetValue(nullptr);
    // The weapon must already be in a slot, since whatever isn't Weapon01 counts as the second
    // one.
    m_CurrentWeaponIndex = targetW == Weapon01() ? 1 : 2;
    DeriveHand();
    if (IsInvisible())
        targetW->MySpriteRender().SetEnabled(false); // the mecha shows it when it appears
    else
        targetW->ShowEquip();
}

static bool IsOpen(const BasicWeapon& weapon) {
    return weapon.WeaponWorkState() != StateOfWeaponWork::Transforming &&
           weapon.WeaponWorkState() != StateOfWeaponWork::Stored;
}

// If index 1 points at an empty slot while slot 2 is filled, AssignCurrentWeapon changes the index
// to 2 and the unused side becomes empty. With both slots empty the hand stays empty. Storing and
// opening come after that, because only then is it certain which weapon plays which part.
void AvaWithIndeWeapon::SettleHand() {
    DeriveHand();
    if (!CurrentWeapon()) AssignCurrentWeapon(UnuseWeapon()); // nobody goes on with an empty hand
    EndWeaponSwitch();
    if (UnuseWeapon()) UnuseWeapon()->BeStored();
    // A switch cut short can leave the weapon stored or halfway through its transformation, so it
    // is opened without waiting for a clip.
    if (CurrentWeapon() && !IsOpen(*CurrentWeapon())) CurrentWeapon()->OpenAtOnce();
    WeaponTransCorrect();
    BodyPartSpriteCorrect(CharaToward);
}

// ---- Switching

bool AvaWithIndeWeapon::CanSwitchWeapon() const {
    const MainLevelScene& level = *MainLevelScene::Instance();
    return level.IsOngoing() &&
           level.GameActionMode() == MainLevelScene::ActionModeOfGame::FightMode &&
           CharacterInitCompleted &&
           m_exchangeWeaponCDTimer.State() != Kelvane::TimerState::Running;
}

// The hand doesn't change here. With two weapons the held one starts to close; with an empty hand
// the other one opens directly. A lone held weapon only stops firing, yet the signal is raised and
// the result is true. Nothing is touched before all the refusals are past.
bool AvaWithIndeWeapon::SwitchWeapon() {
    BasicWeapon* held = CurrentWeapon();
    BasicWeapon* other = UnuseWeapon();
    if (!CanSwitchWeapon() || (!held && !other)) return false;
    if (other && other->WeaponWorkState() == StateOfWeaponWork::Transforming) return false;
    if (other && held && !IsOpen(*held)) return false;

    if (held) held->InterruptFire();
    if (other) {
        WTransPurpose = PurposeOfWTransform::Exchange;
        // While this timer runs, CanSwitchWeapon refuses another switch. EndWeaponSwitch stops it
        // early.
        m_exchangeWeaponCDTimer.SetDuration(GetSwitchWeaponAnimLength()).Start();
        if (held)
            held->SwitchToCloseState();
        else
            other->PlayWeaponOpenAnim();
    }
    OnSwitchWeapon.Raise(held);
    return true;
}

float AvaWithIndeWeapon::GetSwitchWeaponAnimLength() const {
    const auto length = [](const BasicWeapon* weapon, std::string_view clip) {
        const engine::Animator* animator = weapon ? weapon->EquipmentAnim() : nullptr;
        // A missing weapon or animator adds 0.
        return animator ? animator->ClipLength(clip) * animator->GetFloat("TransformSpeed") : 0;
    };
    return length(CurrentWeapon(), "TransformOpen") + length(UnuseWeapon(), "TransformClose");
}

void AvaWithIndeWeapon::EndWeaponSwitch() {
    m_exchangeWeaponCDTimer.Stop();
    WTransPurpose = PurposeOfWTransform::Null;
}

// ---- Aiming

void AvaWithIndeWeapon::CheckDirection(Vec2 targetPos) {
    // The target and its locked flag are updated even while rotation is banned; the weapon and the
    // body then stay as they are.
    AimTargetDir = Normalized(targetPos);
    CheckAimDir();
    if (!CanRotateWeapon()) return;

    BodyAimDir = WeaponAimDir;
    if (AimTargetDir != Vec2{}) {
        m_slowTurn.Kill();
        const float speed = CurrentWeapon() ? CurWRotateSpeed : AimSpdWhenNonWeapon;
        // The weapon halts when the target lies behind a body that cannot turn and the weapon has
        // reached the border; the second flag comes from an earlier frame. Otherwise, at 2.5
        // radians a second and a frame of 0.02 seconds, it turns by at most 0.05 radians.
        if (!HasAimedLockedArea || !HasWEnterLockedArea)
            WeaponAimDir = RotateTowards(WeaponAimDir, AimTargetDir, speed * FrameTime());
        // Looks one step beyond the weapon, so that the body flips before the weapon itself has
        // crossed the border.
        BodyAimDir = RotateTowards(WeaponAimDir, AimTargetDir, CurWRotateSpeed * FrameTime());
    }
    // During a slow turn WeaponAimDir already holds the final direction, so applying it would make
    // the weapon jump to the end.
    if (!m_slowTurn.IsPlaying()) WeaponTransCorrect();
    ChangeCharaToward();
}

// The two sides part along a slanted line: straight up belongs to the left one, straight down to
// the right one, so that a trembling thumb doesn't flip the body there.
static const Vec2 k_rightSide = engine::Rotated({1, 0}, -22.5f);

bool AvaWithIndeWeapon::IsInLockedArea(Vec2 direction) const {
    // k_rightSide is about (0.92, -0.38), so straight up gives -0.38 and is locked for a body
    // facing right. A zero direction or one exactly on the border is locked for neither side.
    const float toTheRight = Dot(direction, k_rightSide);
    return CharaToward == CharacterToward::Right ? toTheRight < 0 : toTheRight > 0;
}

// The weapon hangs elsewhere when the body faces the other way, and from both places the target may
// lie behind: the body would flip in every frame. So it flips only when the target lies behind the
// middle of both, too. Until then the weapon aims along the line between the sides, just in front
// of it.
Vec2 AvaWithIndeWeapon::AimOriginFor(Vec2 target) const {
    static constexpr float k_inFront = 0.01f;
    const Vec2 weapon = WeaponInstallPos->Position().XY();
    const Vec2 way = target - weapon;
    const Vec2 middle = VEffectTrans_Center->Position().XY() + MiddleOfMounts;
    if (!IsInLockedArea(way) || IsInLockedArea(target - middle)) return weapon;
    // The origin is shifted along k_rightSide so that the target ends up 0.01 in front. Facing
    // right with behind at -0.3, the shift is -0.31, and seen from the new origin the target
    // scores +0.01.
    const float behind = Dot(way, k_rightSide);
    return weapon + k_rightSide * (behind + std::copysign(k_inFront, behind));
}

void AvaWithIndeWeapon::CheckAimDir() {
    // Tests the plain sign of x and not the slanted border: straight up counts as right here,
    // though it belongs to the left side of the body. No aim counts as right too.
    AimDirToward = AimTargetDir.x < 0 ? TowardOfAimDir::Left : TowardOfAimDir::Right;
    HasAimedLockedArea = IsInLockedArea(AimTargetDir) && !CanFlipBody;
}

void AvaWithIndeWeapon::ChangeCharaToward() {
    using enum CharacterToward;
    // The flag outlives this call: CheckDirection reads it in the next frame to decide whether the
    // weapon may go on turning.
    HasWEnterLockedArea = IsInLockedArea(BodyAimDir);
    if (HasWEnterLockedArea) Face(CharaToward == Right ? Left : Right);
}

void AvaWithIndeWeapon::Face(CharacterToward toward) {
    FlipBodyByToward(toward == CharacterToward::Left ? 1 : 2);
}

BasicWeapon* AvaWithIndeWeapon::TurningWeapon() const {
    BasicWeapon* weapon = CurrentWeapon();
    return weapon && weapon->CanRotateNaturally() ? weapon : nullptr;
}

void AvaWithIndeWeapon::WeaponTransCorrect() {
    if (BasicWeapon* weapon = TurningWeapon(); weapon && CanRotateWeapon())
        weapon->Object().SetLocalAngle(AngleOf(WeaponAimDir));
}

// At rest the weapon points at the ground in front.
void AvaWithIndeWeapon::AssignAvaToward(CharacterToward toward) {
    const bool isLeft = toward == CharacterToward::Left;
    // These level directions remain when no turning weapon is in hand. Otherwise
    // AssignCurWeaponRotation replaces WeaponAimDir with the lowered one, for -45 degrees about
    // (0.71, -0.71).
    WeaponAimDir = BodyAimDir = {isLeft ? -1.0f : 1.0f, 0};
    AimDirToward = isLeft ? TowardOfAimDir::Left : TowardOfAimDir::Right;
    CharaToward = toward;
    HasAimedLockedArea = false;
    Face(toward);
    AssignCurWeaponRotation(isLeft ? 225 : -45);
}

void AvaWithIndeWeapon::AssignCurWeaponRotation(float degrees) {
    if (!TurningWeapon()) return;
    // A running slow turn would go on writing the angle and undo this one.
    m_slowTurn.Kill();
    TurningWeapon()->Object().SetLocalAngle(degrees);
    WeaponAimDir = engine::Rotated({1, 0}, degrees);
}

void AvaWithIndeWeapon::CorrectWeaponRotation() {
    // Changes only the object's angle. WeaponAimDir stays, so the next WeaponTransCorrect that
    // takes effect puts the weapon back on its aim.
    if (TurningWeapon()) TurningWeapon()->Object().SetLocalAngle(180);
}

void AvaWithIndeWeapon::AutoRotWeaponAndToward(CharacterToward toward) {
    Face(toward);
    TurnWeaponSlowly(toward);
}

void AvaWithIndeWeapon::TurnWeaponSlowly(CharacterToward toward) {
    // Set to the end of the turn at once, also without a turning weapon. Aiming at something kills
    // the tween and goes on from this direction.
    WeaponAimDir = {toward == CharacterToward::Left ? -1.0f : 1.0f, 0};
    if (!TurningWeapon()) return;
    engine::SceneObject& weapon = TurningWeapon()->Object();
    const float from = weapon.LocalAngle();
    m_slowTurn.Kill();
    // The end is the present angle plus the difference: from 30 degrees, a turn to the right adds
    // -30 and ends at 0.
    m_slowTurn = engine::Tween(this).To(
        LocalAngleOf(weapon), from + engine::AngleDifference(from, AngleOf(WeaponAimDir)), 1);
}

void AvaWithIndeWeapon::BodyPartSpriteCorrect(CharacterToward toward) {
    BasicWeapon* weapon = TurningWeapon();
    if (!weapon) return;
    // Right is 1 and left is 0 here, unlike in Face, where left is 1 and right is 2.
    weapon->WeaponPartSPriteCorrect(toward == CharacterToward::Right ? 1 : 0);
    if (BaseSprite()) weapon->UpdateERenderSort(BaseSprite()->Order());
}

void AvaWithIndeWeapon::UpdateSpriteRenderSort(int order) {
    BasicAvatar::UpdateSpriteRenderSort(order);
    // The stored weapon is passed over; it gets the body's order through BodyPartSpriteCorrect
    // when SettleHand puts it in hand.
    if (CurrentWeapon()) CurrentWeapon()->UpdateERenderSort(order);
}

void AvaWithIndeWeapon::BanAllBehaviourByBuff(Buff& buff) {
    BasicAvatar::BanAllBehaviourByBuff(buff);
    // The ban is entered under the buff's object, so RecoverRotWByGo needs the same object to lift
    // it. The weapon turns again only when no ban is left.
    BanCanRotWByGo(buff.Object());
}

// ---- Stats

void AvaWithIndeWeapon::PreInitPropertyData() {
    BasicAvatar::PreInitPropertyData();
    // Both modifiers are reset before the two calculations that read them.
    GlobalWRotateSpeedRate.Reset();
    GlobalWExchangeSpdRate.Reset();
    EffectOnWRotSpeed();
    EffectOnWExchangeSpd();
}

void AvaWithIndeWeapon::EffectOnWRotSpeed() {
    // A factor: 2.5 at a rate of 2 gives 5, while a rate of 0.1 would give 0.25 and is raised to
    // the lower limit of 0.5.
    CurWRotateSpeed = WithinLimits(OriWRotateSpeed * GlobalWRotateSpeedRate, WRotSpeedLowerLim,
                                   WRotSpeedUpperLim);
}

void AvaWithIndeWeapon::UpdateNewWRotSpd(float newWRotSpd) {
    OriWRotateSpeed = newWRotSpd;
    EffectOnWRotSpeed();
}

void AvaWithIndeWeapon::EffectOnWExchangeSpd() {
    // A sum, unlike the rotation speed: 1 and a delta of 0.5 give 1.5, while a delta of -0.8 ends
    // at the lower limit of 0.33.
    CurWExchangeSpdRate = WithinLimits(OriWExchangeSpdRate + GlobalWExchangeSpdRate,
                                       WExchangeSpdLowerLim, WExchangeSpdUpperLim);
}

bool AvaWithIndeWeapon::UpdateWeaponInHand(void (BasicWeapon::*update)()) {
    if (CurrentWeapon()) (CurrentWeapon()->*update)();
    return CurrentWeapon();
}

void AvaWithIndeWeapon::EffectOnPerHitDamage() {
    // The weapon's update replaces the actor's own calculation rather than adding to it. The class
    // name in the fallback also keeps the call from coming back to this override. The stat methods
    // below follow the same pattern.
    if (!UpdateWeaponInHand(&BasicWeapon::UpdatePerHitDamage)) AvatarStats::EffectOnPerHitDamage();
}
void AvaWithIndeWeapon::EffectOnProSpeed() {
    if (!UpdateWeaponInHand(&BasicWeapon::UpdateProSpeed)) AvatarStats::EffectOnProSpeed();
}
void AvaWithIndeWeapon::EffectOnAtkSpeed() {
    if (!UpdateWeaponInHand(&BasicWeapon::UpdateAtkSpeed)) AvatarStats::EffectOnAtkSpeed();
}
void AvaWithIndeWeapon::EffectOnCritChance() {
    if (!UpdateWeaponInHand(&BasicWeapon::UpdateCritChance)) AvatarStats::EffectOnCritChance();
}
void AvaWithIndeWeapon::EffectOnAccuracy() {
    if (!UpdateWeaponInHand(&BasicWeapon::UpdateAccuracy)) AvatarStats::EffectOnAccuracy();
}
void AvaWithIndeWeapon::EffectOnHitForce() {
    if (!UpdateWeaponInHand(&BasicWeapon::UpdateHitForce)) AvatarStats::EffectOnHitForce();
}
void AvaWithIndeWeapon::EffectOnHitTime() {
    if (!UpdateWeaponInHand(&BasicWeapon::UpdateHitTime)) AvatarStats::EffectOnHitTime();
}
