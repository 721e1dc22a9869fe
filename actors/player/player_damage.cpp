/*
 * A hit passes through GetHittedJudgement, where the extra shield, a parry or a passive can stop
 * it before Hurt hands it to the armor and tells the passives. DirectHurt goes round all that and
 * takes a price straight from shield and structure. Death raises one event before the collapse and
 * another after it, and pauses the game in between. ActionBeforeRespawn strips the mecha of what
 * the run left on it, and OnStageComplete makes it ready to act in the next place.
 */
#include "actors/player/player.h"

#include "actions/combat/super_defend.h"
#include "dungeon/dungeon_room.h"
#include "engine/animation/animator.h"
#include "equipment/basic_armor.h"
#include "equipment/weapon/basic_weapon.h"
#include "equipment/weapon/fire_position_detect.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/hall/born_place_manager.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "projectiles/basic_projectile.h"
#include "ui/framework/window.h"
#include "ui/map/little_map_manager.h"
#include "world/interactive/interactive_obj.h"

// How the mecha is hit and dies, and how it is made whole for the next run.

// ---- Hits

// Traps work on when a room is cleared, and a window hides them from its reader, who pays only its
// own costs.
static bool IsReadingInPeace(const Player& mecha, const SourceRef& source) {
    // Without a room the answer is no, even while a window is open, so hits land there as usual.
    const DungeonRoom* room = mecha.RelativeDungRoom();
    return source.avatar != &mecha && Kelvane::Window::Current() && room && room->IsCleared();
}

// Its passives hear of every hit that no extra shield takes, also of one that is parried.
void Player::GetHittedJudgement(const SourceRef& source, const HitInfo& hit) {
    // The order decides who gets a say: a hit that the extra shield takes reaches neither the
    // guards nor the passives, and leaves IfSuccessSDThisHit as the hit before it set it.
    if (IsDying() || IsReadingInPeace(*this, source)) return;
    if (TakenByExtraShield(hit.damage))
        return AudioManager::Instance()->PlayExtraShieldHurtSE(Position());

    // The parry comes before the passives, so they can already read its result in
    // IfSuccessSDThisHit. Both calls are made before either result is tested, or a parry would
    // keep the passives from hearing of the hit.
    const bool parried = IfSuccessSDThisHit = CheckAndExeSuperDefend(source);
    const bool voided = TriggerOnBeHittedPAb(source, hit.damage) > 0;
    if (parried || voided) return;

    // Only an explosion is weakened, by the avoid rate of this moment. All other hits go on with
    // their full damage.
    const auto [passes, isExplosion] = IfPassHurtCondition(source);
    if (passes) Hurt(source, isExplosion ? hit.Weakened(CurExplosionDamageAvoidRate) : hit);
}

// Damage is worked out by the armor, so without one a hit does nothing at all, not even the flash.
void Player::Hurt(const SourceRef& source, const HitInfo& hit) {
    BasicArmor* armor = ArmorMode();
    if (IsDying() || !armor || IsReadingInPeace(*this, source)) return;
    AvaWithIndeWeapon::Hurt(source, hit);

    // Remembered before the armor takes the hit, since a shield of 0 afterwards could also have
    // been empty before. Going from 5 to 0 counts as broken, staying at 0 does not.
    const bool hadShield = ShieldValue() > 0;
    ColorFlashOnHited();
    armor->Hurt(source, hit.type, hit.damage);
    const int damage = FinalHurtVThisTime = armor->FinalHurtVThisTime();
    // The damage is done by now. A hit that triggers no passives ends here, and so does a deadly
    // one, and neither of them reports a broken shield.
    if (!hit.triggersPassives || IsDead()) return;

    // The attacker and its projectile are told before the mecha's own passives. The shield is read
    // again only after all three, so a passive that refills it in time keeps the break from being
    // reported.
    if (AvaHurtMeThisTime) AvaHurtMeThisTime->TriggerOnDmgAvaPAb(*this, damage, hit.position);
    if (ProHurtMeThisTime) ProHurtMeThisTime->TriggerOnDmgAvaLocPab(*this, damage, hit.position);
    TriggerOnHurtPAb(source, damage);
    if (hadShield && ShieldValue() == 0) OnShieldTotallyBroken();
    TriggerLTWPAbByPayloadPercent();
}

void Player::OnShieldTotallyBroken() { AudioManager::Instance()->PlayShieldBreakSE(Position()); }

// The move speed is worked out anew even for a damage of 0, while the passives hear only of real
// damage.
void Player::TriggerOnShieldHurtPAb(const SourceRef& source, int damage) {
    CalculateMoveSpeedPunishment();
    if (damage > 0) AvaWithIndeWeapon::TriggerOnShieldHurtPAb(source, damage);
}

// A price that takes exactly all that it has leaves it alive.
void Player::DirectHurt(int dmgValue) {
    ColorFlashOnHited();
    // Taken before the shield is lowered, as it needs the old value. With shield 3 and structure
    // 5, a price of 8 leaves 5 beyond the shield and the structure falls to 0 without a death; a
    // price of 9 leaves 6, which is more than 5, and calls Death.
    const int beyondShield = std::max(dmgValue - ShieldValue(), 0);
    SetShieldValue(std::max(ShieldValue() - dmgValue, 0));
    if (beyondShield > StructValue())
        Death();
    else
        SetStructValue(StructValue() - beyondShield);
    CalculateHPRate();
}

// The passives that watch the payload are asked last, when the armor has already taken the
// healing.
void Player::BeHealed(const SourceRef& source, TypeOfDmgOrHeal healType, int value) {
    AvaWithIndeWeapon::BeHealed(source, healType, value);
    if (ArmorMode()) ArmorMode()->BeHealed(healType, value);
    TriggerLTWPAbByPayloadPercent();
}

// ---- Parrying

void Player::AddNewSuperDefendHelper(SuperDefendHelper& sdh) { SuperDefendHelperList.Add(sdh); }
void Player::RemoveSuperDefendHelper(SuperDefendHelper& sdh) { SuperDefendHelperList.Remove(sdh); }

// Gives null when no guard passes its condition at this moment.
SuperDefendHelper* Player::ReadyGuard() const {
    return SuperDefendHelperList.Find([](auto& guard) { return guard.CheckIfPassCondition(); });
}

// Only a projectile can be parried. For any other source the guards are not even asked, and the
// hit goes on.
bool Player::CheckAndExeSuperDefend(const SourceRef& source) {
    SuperDefendHelper* guard = source.projectile ? ReadyGuard() : nullptr;
    if (guard) guard->ExecuteRelativeFunc(*source.projectile);
    return guard;
}

// ---- Death

void Player::Death() {
    static constexpr int k_aboveTheCurtain = 3;
    // A refused death returns before the first event, so nobody hears of it and the game is not
    // paused.
    if (!CanDie()) return;

    OnDie.Raise(*this);
    AvaWithIndeWeapon::Death();
    EnterDyingInLogic();
    ForEachBodyPart([](BodyEquipment& part) { part.EquipmentAnim()->Play("Collapse"); });
    // Lifts the mecha over the curtain, so that its collapse stays in view. With the curtain's top
    // at 10 it is drawn at 13.
    UpdateSpriteRenderSort(MyCamera().EnviCurtainTopRenderSort + k_aboveTheCurtain);
    AudioManager::Instance()->StopCurBGM(MusicObj::TypeOfMusicStop::FadeGradually);
    CameraManager::Instance()->UI2dCamera().SetEnabled(false);
    MainLevelScene::OnLeaveDungeon.Raise(LeaveDungeonReason::Died);
    OnDied.Raise(*this);
}

// The death passives fire first, while the automata still stand and the game is not yet paused.
// There may be no room to tell.
void Player::EnterDyingInLogic() {
    TriggerOnDeathPAb();
    AvaWithIndeWeapon::EnterDyingInLogic();
    if (RelativeDungRoom()) RelativeDungRoom()->OnPlayFailedInTheRoom();
    MainLevelScene::Instance()->SetGameState(MainLevelScene::GameTotalState::OnPause);
    TogglePlayerActionPermit(false, Object());
    DespawnAllMyAutomata();
    LittleMapManager::ToggleMap(false);
    m_jamWatch.Reset();
}

// ---- The way home

void Player::ActionBeforeRespawn() {
    static constexpr engine::Vec3 k_outOfSight{-50, -50};

    // Has to come before the parts are taken off, since it stops skills and fire on those that are
    // still installed.
    EndWhateverRuns();
    CancleColorFlashOnHited();
    DisableShutDownVisionEffect();
    DisableUnstoppableVisionEffect();
    DespawnAllBuff();
    DespawnAllMyAutomata();
    ForEachWeapon(&BasicWeapon::ClearHeatBeforeRespawn);
    // Asked before the uninstalling, which can change the weapon in hand. The same slot is drawn
    // again afterwards, whatever weapon is in it by then.
    const bool heldFirst = CurrentWeaponIndex() == 1;
    UninstallAllEquipments(); // where one weapon is left, it is drawn
    ProvideOriginWeapons();
    AssignCurrentWeapon(heldFirst ? Weapon01() : Weapon02());
    SettleHand();
    DespawnAllMyPAb();
    LiftBansOfTheRun();
    EffectOnAAbStrength();

    AssignNewPosition(k_outOfSight);
    ToggleWeaponRotHUD(false);
    m_LastInteractObj = nullptr;
    if (m_CurInteractObj) m_CurInteractObj->ExitInteract();
    RefillInventory();
    // Comes after the new weapons are in their slots, so that they count as installed and are
    // kept.
    Equipment::DestoryAllNotInstalled();
}

void Player::EndWhateverRuns() {
    ForEachBodyPart(&BodyEquipment::TotalFailureAllSkills);
    // Must be asked before the kill, after which the move no longer plays and the HUD would stay
    // hidden.
    if (m_autoMove.IsPlaying()) ToggleWeaponRotHUD(true);
    m_autoMove.Kill();
    StopBeingForcedMoveOnce();
    StopMoving();
    ToggleOffTriggerExtraFuncOnWeaponFire();
    if (BasicWeapon* weapon = CurrentWeapon()) {
        weapon->InterruptFire();
        weapon->ExitFireWorkState(); // by itself it would do so in the next fight
    }
    SettleHand();
    CallForFakeImageObjList.clear();
    ReleaseAAbState = StateOfReleaseAAb::None;
}

// Also those of enemies and rooms, who are gone without a word.
void Player::LiftBansOfTheRun() {
    for (Kelvane::BanList* bans :
         {&LimitMovingGOList, &LimitFireGOList, &LimitFlipBodyGoList, &LimitWeaponRotGoList})
        bans->Clear();
    // Clearing the lists is not enough: whether it can fire and flip is judged again from the now
    // empty lists.
    JudgeCanFire();
    JudgeCanFlipBody();
}

void Player::OnStageComplete(PartOfGame gamepart, bool recoverToBest) {
    const bool isInDungeon = gamepart == PartOfGame::InDungeon;
    if (isInDungeon && IsDead()) return; // it has died on the way, and goes home
    HasCollideObs = false;
    if (const BasicWeapon* weapon = CurrentWeapon())
        if (auto* detector = weapon->DefFirePosition().Find<FirePositionDetect>())
            detector->ToggleSelf(isInDungeon);
    // Only outside the dungeon does the run's tally end and the mecha lose its room. Between two
    // stages of a run both are kept.
    if (!isInDungeon) {
        KilledEnemyCount = 0; // those whom it left behind have fallen by now, too
        AssignRelativeRoom(nullptr);
        BornPlaceManager::BornPlaceMIns()->ActiveOriginPlace();
    }
    ClearAllActBan();
    MainLevelScene::Instance()->RecoverCamAllPermission();

    PlayerMoveState = StateOfPlayerMove::Idle;
    // It has to live before it is filled up. The displays below come later still, so that they
    // show the restored values.
    ComeToLife();
    if (recoverToBest) RecoverToBestState(true);
    CheckSpriteDisplay();
    CheckCurElecValue();
    PlaceAllAmBackToPlayer();
    ShowCharacter();
    ToggleWeaponRotHUD(true);
}

// Heat, structure and power are always restored, the shield only on request.
void Player::RecoverToBestState(bool ifMaxShield) {
    MakeAllWeaponExitOH();
    SetArmorFullStruct();
    if (ifMaxShield) AdjustCurShieldV(MaxShieldValue);
    AdjustCurElecV(CurElecMaxLim);
}
