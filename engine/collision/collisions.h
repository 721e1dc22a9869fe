#pragma once

#include "engine/collision/collider.h"
#include "engine/collision/grid.h"
#include "engine/world.h"

namespace engine {

// All enabled colliders, and which ones touch. Game code asks through engine/collision/queries.h
// and hears of contacts in the hooks of its components.
class Collisions : public System {
public:
    explicit Collisions(World& world);
    ~Collisions() override;
    static Collisions& Current();

    // For colliders, which go by numbers from 1.
    uint32_t Enter(Collider& collider);
    void Leave(uint32_t number);
    void Changed(uint32_t number) {
        if (!std::exchange(m_places[number].isOutdated, true)) m_outdated.push_back(number);
    }

    // Those on some layers whose bounds meet an area, or may be touched by it on its way.
    template <class Visit> void ForEachIn(const Bounds& area, uint32_t layers, Visit visit) {
        Update();
        m_grid.ForEachIn(area, layers, [&](uint32_t number) {
            visit(*m_places[number].collider, m_places[number].shape);
        });
    }
    template <class Visit>
    void ForEachOnWay(const Bounds& start, Vec3 direction, float length, uint32_t layers,
                      Visit visit) {
        Update();
        length = std::min(length, m_grid.FarthestFrom(start.Center().XY()));
        m_grid.ForEachOnWay(start, direction.XY() * length, layers, [&](uint32_t number) {
            visit(*m_places[number].collider, m_places[number].shape);
        });
    }

private:
    // One enabled collider, as it was when somebody looked last.
    struct Place {
        Collider* collider = nullptr;
        Shape shape;
        uint32_t life = 0;    // a collider that was switched off and on is another one
        uint32_t asksFor = 0; // layers
        uint32_t refuses = 0;
        uint32_t layer = 0; // as a bit
        bool isTrigger = false;
        bool looksAlways = false; // nobody looks back on the layers that only it asks for
        bool isOutdated = false;
        bool hasChanged = false; // since the last step
        uint64_t looked = 0;     // the last step in which it searched its surroundings
    };
    struct Side {
        uint32_t number = 0;
        uint32_t life = 0;
        Ref<SceneObject> body; // hears of the contact, too, when it is another object
    };
    enum class ContactState { New, Lasting, Parted };
    struct Contact {
        Side sides[2]; // the older life first
        Vec2 normal;   // from the second to the first
        bool isTrigger = false;
        bool isWithinBody = false; // parts of one body don't notice each other
        ContactState state = ContactState::New;
        uint64_t seen = 0; // the last step that found it
    };

    void Update();
    void Step();
    void FindContacts();
    void LookAround(uint32_t number);
    void Touch(uint32_t number, uint32_t otherNumber, Vec2 normal);
    uint32_t& IndexOfContact(uint32_t life, uint32_t otherLife);
    void IndexContacts();
    void TellContacts();
    void Tell(const Contact& contact) const;
    bool IsIn(const Side& side) const {
        return m_places[side.number].collider && m_places[side.number].life == side.life;
    }

    Grid m_grid;
    std::vector<Place> m_places{1}; // the first one stays empty
    std::vector<uint32_t> m_free;
    std::vector<uint32_t> m_outdated;
    uint32_t m_lives = 0;
    uint64_t m_step = 0;

    std::vector<Contact> m_contacts; // in the order in which they began
    std::vector<uint32_t> m_indexes; // into them, by the lives of both sides
};

} // namespace engine
