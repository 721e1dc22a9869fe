/*
 * Shows each enabled Gliding between its last two physics places, and puts it back before the next
 * frame's steps. Glides keeps the list and calls PutBack, StepIsOver and Show at three phases.
 * OnEnable and OnDisable enter and leave that list.
 */
#include "engine/gliding.h"

#include "engine/clock.h"
#include "engine/world.h"

namespace engine {

class Glides : public System {
public:
    explicit Glides(World& world) {
        const auto forAll = [this](void (Gliding::*act)()) {
            return [this, act] {
                for (Gliding* one : all) (one->*act)();
            };
        };
        world.At(Phase::Input, forAll(&Gliding::PutBack));
        world.At(Phase::Bodies, forAll(&Gliding::StepIsOver));
        world.At(Phase::Animators, forAll(&Gliding::Show));
    }

    std::vector<Gliding*> all;
};

void Gliding::OnEnable() {
    // All three equal, so the first picture does not slide in from an old place.
    m_before = m_after = m_shown = Place();
    World::Current().Get<Glides>().all.push_back(this);
}

void Gliding::OnDisable() {
    // Otherwise it would stay at a place that was only for show.
    PutBack();
    std::erase(World::Current().Get<Glides>().all, this);
}

Vec2 Gliding::Place() const { return Object().Position().XY(); }

Vec2 Gliding::Put(Vec2 place) {
    Object().SetPlace(place);
    // Read back because PutBack compares exactly, and setting may round.
    return Place();
}

void Gliding::StepIsOver() { m_before = std::exchange(m_after, Place()); }

// Who was put somewhere else since the last step is seen there at once.
void Gliding::Show() {
    if (Place() != m_after) m_before = m_after = Place();
    m_shown = Put(Lerp(m_before, m_after, SinceStep() / k_stepLength));
}

void Gliding::PutBack() {
    // A place other than the shown one was set by somebody else and is kept.
    m_after = Place() == m_shown ? Put(m_after) : Place();
    m_shown = m_after;
}

} // namespace engine
