/*
 * Keeps a note clear of the player's mecha. OnCreate stores the place and size it was laid out
 * with; each late frame then chooses between these and the lower pair.
 */
#include "game/tutorial/tutorial_note.h"

#include "actors/player/player.h"
#include "engine/drawing/camera.h"
#include "engine/input/input.h"
#include "engine/ui/rectangle.h"
#include "game/stage/camera_manager.h"

using engine::Rectangle;

void TutorialNote::OnCreate() {
    m_home = Rectangle::Of(Object()).AnchoredPosition();
    m_size = Rectangle::Of(Object()).Size();
}

static bool ReachesTheNote(const Player& mecha) {
    static constexpr engine::Vec3 k_upToItsDial{0, 2.6f, 0};
    static constexpr float k_footOfTheNote = 0.7f; // of the screen's height

    const engine::Camera& view = CameraManager::Instance()->MainCamera();
    // On a screen 1000 high the limit is 700: a point at 710 moves the note, one at 700 doesn't.
    return view.ToScreen(mecha.Position() + k_upToItsDial).y >
           engine::ScreenSize().y * k_footOfTheNote;
}

void TutorialNote::OnLateFrame() {
    const Player* mecha = Player::Current();
    const bool goesBelow = mecha && ReachesTheNote(*mecha);
    Rectangle::Of(Object()).SetAnchoredPosition(goesBelow ? m_below : m_home);
    Rectangle::Of(Object()).SetSize(goesBelow ? m_sizeBelow : m_size);
}
