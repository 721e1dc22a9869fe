#pragma once

#include "engine/component.h"

class BasicAvatar;
class BasicWeapon;
class BehavAvaIndieWeapon;

// Sits on the muzzle of a weapon and is on while that weapon is in use. Whenever it is switched,
// the terrain lets its owner fire again; it never forbids it.
class FirePositionDetect : public engine::Component {
public:
    static void Describe(engine::Fields<FirePositionDetect>&) {}

    void InitForRealWeapon(BasicWeapon* weapon);
    void InitForEnemyIndieW(BehavAvaIndieWeapon& weapon);
    void DetachRelation() { m_relativeAva = nullptr; }

    void ManualRecoverFirePermit();
    void ToggleSelf(bool on);

private:
    engine::Ref<BasicAvatar> m_relativeAva;
};
