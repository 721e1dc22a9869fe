#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

namespace engine {
class Input;
}

// Lets a game controller choose in windows and questions: its left stick leads this cursor there,
// and "Submit" is a finger under it. That button gives the main answer until the stick is moved,
// and afterwards on what is chosen already.
class StickCursor : public engine::Component {
public:
    static void Describe(engine::Fields<StickCursor>& fields);

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override { Show(false); }

private:
    void Show(bool isShown);
    void Lead(const engine::Input& input);

    float m_speed = 1; // heights of the screen a second

    engine::Vec2 m_place; // on the screen
    engine::Ref<const engine::Component> m_front;
    bool m_stillWalks = false; // as when the window opened, so the stick doesn't mean the cursor
    bool m_isShown = false;
    bool m_isOnTheChosen = false;
};
