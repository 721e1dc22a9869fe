#pragma once

#include "engine/component.h"

#include <vector>

namespace engine {
class Group;
class Image;
} // namespace engine

// For whoever plays by keys or a game controller: the sticks fade, and the buttons shrink to a row
// that ends here, each with its key. Only what is drawn goes there. The controls stay where fingers
// find them and keys hold them; a touch brings everything back.
class KeyRow : public engine::Component {
public:
    static void Describe(engine::Fields<KeyRow>& fields);

    void OnCreate() override;
    void OnLateFrame() override; // after the sticks have moved their knobs, and touches their faces

private:
    struct Face {
        engine::Ref<engine::SceneObject> object;
        engine::Vec2 place; // of its own
        float scale;
    };
    bool IsWanted() const;
    void Place(const Face& face, int seat, float part) const;

    std::vector<engine::Ref<engine::SceneObject>> m_buttons; // from the right
    engine::Ref<engine::Group> m_paleParts; // lest they hide the fight, which the row doesn't
    std::vector<engine::Ref<engine::Group>> m_sticks;
    std::vector<engine::Ref<engine::Image>> m_rims; // of what a stick may become
    float m_size = 84, m_gap = 22;

    std::vector<Face> m_faces;
    double m_lastTouch = -1;
    float m_paleness = 1;
    float m_part = 0; // of the way into the row
};

// Marks what the mouse aims at, in place of the system's arrow.
class Sight : public engine::Component {
public:
    void OnLateFrame() override;
    void OnDisable() override;
};
