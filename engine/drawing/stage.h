#pragma once

#include "engine/base/random.h"
#include "engine/world.h"

namespace engine {

class Camera;
class Visible;

// All that cameras can show, and the cameras that are switched on.
class Stage : public System {
public:
    explicit Stage(World& world);

    void Add(Visible& thing);
    void Remove(Visible& thing);
    void Add(Camera& camera) { m_cameras.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(m_cameras, &camera); }

    // For what is only seen: the game's draws stay the same whatever shakes and smokes.
    Rng& Chance() { return m_chance; }

private:
    void Draw(Camera& camera);

    std::vector<Visible*> m_things;
    uint32_t m_arrivals = 0;
    std::vector<Camera*> m_cameras;
    Rng m_chance;

    struct Entry {
        uint64_t key; // order number, then arrival
        const Visible* thing;
    };
    std::vector<Entry> m_backToFront; // of the camera at hand
};

} // namespace engine
