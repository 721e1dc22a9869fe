#pragma once

#include "engine/content/asset.h"
#include "engine/ui/pointer.h"
#include "engine/world.h"

#include <map>
#include <string>

namespace engine {

// The content file "Fingers.fingers.json" tells which keys, sticks and mouse moves hold which
// controls, so that these know fingers alone:
//     "controls": {
//         "MovementJoystick": { "keys": ["W", "A", "S", "D"], "stick": "Left" },
//         "FiringJoystick": { "stick": "Right", "trigger": "Pad R2", "followsMouse": true },
//         "DissHeatButton": { "button": "Space" }
//     }
// A control is called after its object or after its tag. Of several, the first is held that a
// finger could reach.
struct Fingers : Asset {
    struct Hand {
        static void Describe(Fields<Hand>& fields);

        std::string button;            // holds it; without one, the directions do
        std::string trigger;           // holds it too, where the directions do
        std::vector<std::string> keys; // buttons for up, left, down, right
        std::string stick;             // of a game controller
        // From the middle of the action to the mouse, as long as that is held where no control is.
        bool followsMouse = false;
        float mouseReach = 0;   // in units of the world: a nearer mouse pushes part of the way
        bool isOfFight = false; // the mouse may aim across it; all others always take a click
    };
    static void Describe(Fields<Fingers>& fields);

    std::map<std::string, Hand> controls;
};

// Fingers that keys, sticks and the mouse make, one for each control that they hold. They press its
// middle, and only as long as a finger could: not while it is hidden, disabled or under a window.
class KeyFingers : public System {
public:
    explicit KeyFingers(World& world) : m_world(world) {}

    void SetFingers(const Fingers* fingers) { m_fingers = fingers; }

    // The way in the world from the player to that place of the screen. Unless somebody knows it,
    // it begins in the middle.
    std::function<Vec2(Vec2 mouse)> WayInWorld;

    // Once the player has taken to the keys, the mouse aims, also across the controls of the
    // fight. Until then it is a finger like any other.
    bool MouseAimsAcross(const SceneObject* hit) const;

    // How the mouse would push a control that follows it, held or not. Absent unless the player
    // points with it, which begins with a click beside the controls or with walking by keys, and
    // ends with a finger or a game controller.
    std::optional<Vec2> WayOfMouse(const SceneObject& control) const;

    // Whether keys or a game controller have held controls of the fight.
    bool AreInUse() const { return m_areInUse; }

    // This one holds no control for now.
    void SetSparedButton(std::string_view button) { m_sparedButton = button; }

    void Process(); // after the touches of the frame

private:
    struct Held {
        Ref<SceneObject> control;
        bool wasWanted = false;
        bool wasInVain = false; // when its button was last let go, it had found no control at all
    };
    void NoteWhoPoints();
    std::optional<Vec2> WayOf(const Fingers::Hand& hand) const;
    Vec2 WayToMouse(const Fingers::Hand& hand) const;
    bool IsMouseHeldBesideControls() const;
    bool IsReached(const SceneObject& control, Vec2 place) const;
    SceneObject* Find(const std::string& control, SceneObject* last) const;
    bool FoundNothing(const std::string& button);
    Pointer* Press(int id, const SceneObject& control);

    World& m_world;
    const Fingers* m_fingers = nullptr;
    std::map<std::string, Held> m_held;
    std::string m_sparedButton;
    bool m_areInUse = false;
    bool m_mouseLiesIdle = true; // it has not moved since a finger or a game controller has
    bool m_mousePoints = false;
    Vec2 m_lastMouse;
};

} // namespace engine
