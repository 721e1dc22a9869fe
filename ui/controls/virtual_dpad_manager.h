/*
 * Turns button presses into a direction with -1, 0 or 1 on each axis. The press and release
 * methods write to one shared vector, which GetAxis returns; which buttons are held is not
 * recorded.
 */
#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

// A pad of eight buttons. On each axis the last press or release counts, whatever else is held.
class VirtualDPadManager : public engine::Component {
public:
    engine::Vec2 GetAxis() const { return m_InputValue; }

    void PressLeftButton() { m_InputValue.x = -1; }
    void PressRightButton() { m_InputValue.x = 1; }
    void PressUpButton() { m_InputValue.y = 1; }
    void PressDownButton() { m_InputValue.y = -1; }
    // Diagonals set both axes, but a single release clears one: ReleaseRightButton after this
    // leaves {0, 1}.
    void PressUpperRightButton() { m_InputValue = {1, 1}; }
    void PressLowerRightButton() { m_InputValue = {1, -1}; }
    void PressLowerLeftButton() { m_InputValue = {-1, -1}; }
    void PresssUpperLeftButton() { m_InputValue = {-1, 1}; }

    void ReleaseLeftButton() { m_InputValue.x = 0; }
    void ReleaseRightButton() { m_InputValue.x = 0; }
    void ReleaseUpButton() { m_InputValue.y = 0; }
    void ReleaseDownButton() { m_InputValue.y = 0; }
    void ResetInputValue() { m_InputValue = {}; }

private:
    engine::Vec2 m_InputValue;
};
