#pragma once

#include "engine/component.h"

// The mask of a room that the player is not in. Nobody sees such a room, so it needs no dark
// picture: all that is only there to be looked at sleeps, and costs nothing.
class SceneryCover : public engine::Component {
public:
    static void Describe(engine::Fields<SceneryCover>& fields);

    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Ref<engine::SceneObject> m_scenery;
};
