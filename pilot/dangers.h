#pragma once

#include "engine/collision/shape.h"
#include "engine/ref.h"

#include <vector>

namespace engine {
class SceneObject;
}

namespace pilot {

using engine::Vec2;

// The shots and warnings that the pilot has noticed, and where they will be.
class Dangers {
public:
    void Look(double now, double reaction); // what is younger than the reaction goes unnoticed
    // What it would cost to run so, and to stand still after that many seconds.
    float Of(Vec2 velocity, float seconds) const;

private:
    struct Danger {
        engine::SpawnRef<engine::SceneObject> object;
        engine::Shape shape;
        Vec2 velocity;
        double since = 0;
        bool isOnTheGround = false; // it is the feet that have to keep out of it
        bool isNoticed = false;
    };

    std::vector<Danger> m_dangers;
    double m_lastLook = 0;
};

} // namespace pilot
