#pragma once

#include "engine/component.h"

class BasicAvatar;
class BasicWeapon;
class BehavAvaIndieWeapon;

// Sits on the muzzle of a weapon and is on while that weapon is in use. No terrain forbids a shot:
// it only has its owner judge anew whether he may fire, whenever it is switched.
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
