#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

// What a room has taken from the player for its shows and its fight. Taking twice is taking once,
// and whatever breaks a show off gives everything back in one call.
class StageLoan {
public:
    explicit StageLoan(engine::Component& borrower) : m_borrower(borrower) {}

    void TakePlayer() { HoldPlayer(true); }
    void GiveBackPlayer() { HoldPlayer(false); }

    void LookAt(engine::Vec3 place, float travelTime); // the camera stays there
    void GiveBackCamera(float travelTime);
    void GiveBackCamera() { HoldCamera(false); } // it follows from where it is

    void ChangeView(float size);
    // From the player; and by those shares of the way from there towards the room's middle.
    void ShiftView(engine::Vec2 offset, engine::Vec2 leaning);

    void GiveBackControl(); // player and camera, at once
    void GiveBackAll();     // the view, too

private:
    void HoldPlayer(bool holds);
    void HoldCamera(bool holds);

    engine::Component& m_borrower;
    bool m_holdsPlayer = false;
    bool m_holdsCamera = false;
    bool m_hasChangedView = false;
    bool m_hasShiftedView = false;
};
