/*
 * Finds whom a muzzle answers to, through the player's weapon or by a search above an enemy's
 * weapon object. With no owner set, a toggle still switches the object but asks nobody.
 */
#include "equipment/weapon/fire_position_detect.h"

#include "actors/player/player.h"
#include "enemies/actor/indie_weapon.h"
#include "equipment/weapon/basic_weapon.h"

void FirePositionDetect::InitForRealWeapon(BasicWeapon* weapon) {
    if (weapon) m_relativeAva = weapon->RelativePlayer();
}

void FirePositionDetect::InitForEnemyIndieW(BehavAvaIndieWeapon& weapon) {
    m_relativeAva = weapon.Object().FindAbove<BasicAvatar>();
}

void FirePositionDetect::ManualRecoverFirePermit() {
    if (m_relativeAva) m_relativeAva->JudgeCanFire();
}

void FirePositionDetect::ToggleSelf(bool on) {
    Object().SetActive(on);
    ManualRecoverFirePermit();
}
