/*
 * Moves a weapon between stored and in use. Closing goes from SwitchToCloseState through
 * EnterCloseAnimation to ExitCloseAnimation, which stores it and, in an exchange, starts the other
 * weapon's opening; that goes through EnterOpenAnimation to ExitOpenAnimation. The work state
 * follows the clips, while the total state tells whether the weapon counts as active, which it
 * does from the start of opening until it is stored. OpenAtOnce and ForceToResetWeapon reach the
 * end states directly.
 */
#include "abilities/trigger_types.h"
#include "abilities/weapon_fire.h"
#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "equipment/weapon/basic_weapon.h"
#include "equipment/weapon/fire_position_detect.h"
#include "game/flow/level/main_level_scene.h"

// ---- Closing

void BasicWeapon::SwitchToCloseState() {
    SetWorkState(StateOfWeaponWork::Transforming);
    EquipmentAnim()->SetFloat("TransformSpeed", RelativePlayer()->CurWExchangeSpdRate);
    PlayAnimByStateName("TransformClose", 0);
}

void BasicWeapon::EnterCloseAnimation() {
    Player& player = *RelativePlayer();
    SetWorkState(StateOfWeaponWork::Transforming);
    if (MainLevelScene::Instance()->GamePart() == PartOfGame::InDungeon)
        player.PlayWeaponTransformSound();
    CanFireDetectArea->ToggleSelf(false);
    player.TriggerOnStoreWeaponPAb(*this);
    m_lastFire = false;
}

void BasicWeapon::ExitCloseAnimation() {
    Player& player = *RelativePlayer();
    BeStored();

    BasicWeapon* other = player.UnuseWeapon();
    // In an exchange the transform sound runs on into the other weapon's opening, whose end stops
    // it.
    if (player.WTransPurpose == PurposeOfWTransform::Exchange && other)
        other->PlayWeaponOpenAnim();
    else
        player.StopWeaponTransformSound();
    player.BodyPartSpriteCorrect(player.CharaToward);
}

void BasicWeapon::BeStored() {
    // This must look at the work state before the next line overwrites it. A weapon that is
    // already stored and did not fire last has nothing to interrupt.
    if (m_lastFire || m_weaponWorkState != StateOfWeaponWork::Stored) InterruptFire();
    SetWorkState(StateOfWeaponWork::Stored);
    SetTotalState(EquipmentState::InActive);
    m_BeStored = true;
    IsFireCD = false;
    TotalFailureAllLocPAb();

    DespawnAimLaser();
    StopColorFlashOnHitted();
    RecoverAnimToIdleState();
    if (WeaponBlend) WeaponBlend->Object().SetActive(false);
    MySprite().SetActive(false);
    CanFireDetectArea->ToggleSelf(false);
    if (m_myFireAb) m_myFireAb->OnWeaponBeStored();
}

void BasicWeapon::TotalFailureAllLocPAb() {
    using enum TypeOfTriggerAction;
    // These last until they are ended, so a weapon that is put away must end them itself. The one
    // for overheat is started again by OnWeaponOpened if the heat still calls for it.
    for (const auto lasting : {OnPlayerWKeepFiring, OnPlayerInOverHeat, OnPlayerWeaponCharge})
        TotallyFailLocal(lasting);
    FailureAllLocalLTWPAb();
}

// ---- Opening

void BasicWeapon::PlayWeaponOpenAnim() {
    Player& player = *RelativePlayer();
    SetWorkState(StateOfWeaponWork::Transforming);
    player.UpdateNewWRotSpd(m_oriRotateSpeed);
    MySprite().SetActive(true);
    EquipmentAnim()->SetFloat("TransformSpeed", player.CurWExchangeSpdRate);
    PlayAnimByStateName("TransformOpen", 0);
}

void BasicWeapon::PureOpenWeapon() {
    // Any purpose but Exchange makes EnterOpenAnimation leave the player's current weapon as it
    // is.
    RelativePlayer()->WTransPurpose = PurposeOfWTransform::Open;
    PlayWeaponOpenAnim();
}

void BasicWeapon::EnterOpenAnimation() {
    SetWorkState(StateOfWeaponWork::Transforming);
    // In an exchange the weapon becomes the current one before it opens, since its heat is
    // reported only for the weapon in hand.
    if (RelativePlayer()->WTransPurpose == PurposeOfWTransform::Exchange)
        RelativePlayer()->AssignCurrentWeapon(this);
    BeOpenedIntoUsing();
}

// It is active first of all: its passives ask, and so does heat that has waited for the opening.
void BasicWeapon::BeOpenedIntoUsing() {
    Player& player = *RelativePlayer();
    SetTotalState(EquipmentState::Active);
    m_lastFire = false;
    UpdateWeaponAllProperty();
    // The event is emptied before it is raised, so each handler runs once, and one added during
    // the raise waits for the next opening.
    std::exchange(EventOnWeaponOpen, {}).Raise();

    player.BodyPartSpriteCorrect(player.CharaToward);
    player.WeaponTransCorrect();
    CanFireDetectArea->ToggleSelf(true);
    MakeAllLocalLTWPAbWork();
    player.TriggerOnOpenWeaponPAb(*this);
    m_heat.OnWeaponOpened();
    if (m_myFireAb) m_myFireAb->OnWeaponOpenIntoUsing();
}

void BasicWeapon::ExitOpenAnimation() {
    Player& player = *RelativePlayer();
    // The weapon is idle and no longer marked as stored before listeners hear of the switch.
    SettleInHand();
    player.StopWeaponTransformSound();
    player.EndWeaponSwitch();
    player.BodyPartSpriteCorrect(player.CharaToward);
    player.OnSwitchedWeapon.Raise(*this);
}

void BasicWeapon::SettleInHand() {
    SetWorkState(StateOfWeaponWork::Idle);
    // Until this is cleared the aim laser stays hidden, so it does not show during the opening
    // clip.
    m_BeStored = false;
    MySprite().SetActive(true);
    if (WeaponBlend) WeaponBlend->Object().SetActive(true);
    RecoverAnimToIdleState();
}

// ---- Without the clips

void BasicWeapon::OpenAtOnce() {
    // A weapon caught while closing is still active but its muzzle detector is already off. The
    // full opening below is skipped for it, so the detector has to be switched on here.
    if (m_weaponWorkState == StateOfWeaponWork::Transforming) {
        RelativePlayer()->StopWeaponTransformSound();
        CanFireDetectArea->ToggleSelf(true);
    }
    InterruptFire();
    SettleInHand();
    // Only a weapon that was put away goes through the whole opening; repeating it for an active
    // one would trigger the opening passives again.
    if (TotalState() == EquipmentState::InActive)
        BeOpenedIntoUsing();
    else
        m_heat.TellPlayer();
}

void BasicWeapon::ForceToResetWeapon() {
    IsFireCD = false;
    if (IsInHand())
        OpenAtOnce();
    else
        BeStored();
}
