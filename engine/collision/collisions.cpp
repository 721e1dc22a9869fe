/*
 * Keeps the enabled colliders in numbered places and a grid, finds the pairs that touch in each
 * step and calls the hooks on both sides. Step has a fixed order: Update takes over changed
 * shapes, FindContacts marks the pairs it sees with the step's number, and TellContacts reads
 * those marks to tell enter, stay and exit apart. Numbers are used again after Leave, so contacts
 * are known by the lives of their two colliders instead.
 */
#include "engine/collision/collisions.h"

#include "engine/collision/body.h"
#include "engine/content/layers.h"

#include <bit>

namespace engine {

// Solids that lie this close count as touching: a body that leans on a wall is pushed out of it.
static constexpr float k_skin = 0.01f;

static constexpr uint32_t k_none = ~0u;

static Collisions* s_current = nullptr;

Collisions::Collisions(World& world) {
    s_current = this;
    world.At(Phase::Bodies, [this] { Step(); });
}

Collisions::~Collisions() { s_current = nullptr; }

Collisions& Collisions::Current() {
    return s_current ? *s_current : World::Current().Get<Collisions>();
}

uint32_t Collisions::Enter(Collider& collider) {
    uint32_t number = 0;
    if (m_free.empty()) {
        number = uint32_t(m_places.size());
        m_places.emplace_back();
    } else {
        number = m_free.back();
        m_free.pop_back();
    }
    m_places[number].collider = &collider;
    // A reused number gets a new life, so contacts of its former owner no longer match.
    m_places[number].life = ++m_lives;
    Changed(number);
    return number;
}

void Collisions::Leave(uint32_t number) {
    // The number may still be waiting in m_outdated; Update skips places without a collider.
    m_places[number].collider = nullptr;
    m_grid.Remove(number);
    m_free.push_back(number);
}

void Collisions::Update() {
    for (const uint32_t number : m_outdated) {
        Place& place = m_places[number];
        // Cleared for empty places too, as the list that held them is emptied below.
        place.isOutdated = false;
        if (!place.collider) continue;
        const Collider& collider = *place.collider;
        const int layer = collider.Object().Layer();
        const uint32_t byTable = Layers::MeetsMask(layer);
        place.shape = collider.InWorld();
        place.layer = 1u << layer;
        place.refuses = collider.MeetsNever();
        place.asksFor = (byTable | collider.MeetsAlso()) & ~place.refuses;
        // What is asked for beyond the table may be unknown to the other side, whose own search
        // would miss this one. So this one has to look in each step, even at rest.
        place.looksAlways = place.asksFor & ~byTable;
        place.isTrigger = collider.IsTrigger();
        place.hasChanged = true;
        // The margin lets the grid find solids that are close but don't overlap yet.
        m_grid.Put(number, place.shape.Bounds().Grown(2 * k_skin), place.layer);
    }
    m_outdated.clear();
}

// ---- Contacts

void Collisions::Step() {
    m_step++;
    Update();
    FindContacts();
    TellContacts();
}

// Two that meet are found when one of them looks around, which those needn't do that haven't moved.
void Collisions::FindContacts() {
    // The last step erased contacts and moved others up, so the old positions are void.
    IndexContacts();
    // Number 0 stands for a collider that isn't entered.
    for (uint32_t number = 1; number < m_places.size(); number++) {
        Place& place = m_places[number];
        if (!place.collider) continue;
        // The exchange comes first, so the flag is cleared even for those that look always.
        if (!std::exchange(place.hasChanged, false) && !place.looksAlways) continue;
        place.looked = m_step;
        LookAround(number);
    }
}

void Collisions::LookAround(uint32_t number) {
    const Place& place = m_places[number];
    m_grid.ForEachIn(m_grid.BoundsOf(number), place.asksFor, [&](uint32_t otherNumber) {
        const Place& other = m_places[otherNumber];
        // The grid was asked only for layers this one wants; the other's refusal still has to be
        // checked.
        if (otherNumber == number || other.refuses & place.layer) return;
        if (!MeetInDepth(place.shape, other.shape)) return;
        const bool areSolid = !place.isTrigger && !other.isTrigger;
        const Gap gap = GapBetween(place.shape, other.shape);
        // Triggers have to touch really, while solids count from a gap of 0.01 down.
        if (gap.distance <= (areSolid ? k_skin : 0)) Touch(number, otherNumber, gap.normal);
    });
}

// The object's own body comes before one above it; without either, the object stands for itself.
static SceneObject& BodyOf(const Collider& collider) {
    SceneObject& object = collider.Object();
    if (object.Find<Body>()) return object;
    const Body* body = object.FindAbove<Body>();
    return body ? body->Object() : object;
}

void Collisions::Touch(uint32_t number, uint32_t otherNumber, Vec2 normal) {
    // The older life goes first, so a pair found from both sides makes one contact: lives 7 and 3
    // become 3 and 7. The normal turns along, as it points towards the first.
    if (m_places[number].life > m_places[otherNumber].life) {
        std::swap(number, otherNumber);
        normal = -normal;
    }
    const Place &first = m_places[number], &second = m_places[otherNumber];
    uint32_t index = IndexOfContact(first.life, second.life);
    if (index == k_none) {
        index = uint32_t(m_contacts.size());
        SceneObject &body = BodyOf(*first.collider), &otherBody = BodyOf(*second.collider);
        m_contacts.push_back(
            {{{number, first.life, &body}, {otherNumber, second.life, &otherBody}}});
        m_contacts.back().isWithinBody = &body == &otherBody;
        // Keeps at least half the slots empty. With 16 slots the ninth contact makes the table
        // grow to 64, and since it is already in the list, the rebuild includes it.
        if (m_contacts.size() * 2 > m_indexes.size())
            IndexContacts();
        else
            IndexOfContact(first.life, second.life) = index;
    }
    Contact& contact = m_contacts[index];
    contact.normal = normal;
    contact.isTrigger = first.isTrigger || second.isTrigger;
    contact.seen = m_step;
}

// The place in an open hash table that has or would have it.
uint32_t& Collisions::IndexOfContact(uint32_t life, uint32_t otherLife) {
    const size_t mask = m_indexes.size() - 1;
    size_t i = (size_t(life) * 0x9e3779b1u) ^ (size_t(otherLife) * 0x85ebca6bu) >> 7;
    // Ends at the contact or at an empty slot, so the table must never be full. Its size is a
    // power of two, which lets the mask wrap the position around.
    for (;; i++) {
        uint32_t& index = m_indexes[i & mask];
        if (index == k_none) return index;
        const Contact& contact = m_contacts[index];
        if (contact.sides[0].life == life && contact.sides[1].life == otherLife) return index;
    }
}

void Collisions::IndexContacts() {
    m_indexes.assign(std::bit_ceil(4 * m_contacts.size() + 16), k_none);
    for (uint32_t i = 0; i < m_contacts.size(); i++)
        IndexOfContact(m_contacts[i].sides[0].life, m_contacts[i].sides[1].life) = i;
}

// Who was switched off, or on again, has no contacts any more, and nobody hears of their end.
void Collisions::TellContacts() {
    for (Contact& contact : m_contacts) {
        // If neither side looked around, neither has changed, and the contact lasts although
        // nobody saw it in this step.
        const bool searched = m_places[contact.sides[0].number].looked == m_step ||
                              m_places[contact.sides[1].number].looked == m_step;
        if (searched && contact.seen != m_step) contact.state = ContactState::Parted;
    }
    // Exits are told before the erasing below, which drops these contacts together with those of
    // colliders that have left.
    for (const Contact& contact : m_contacts)
        if (contact.state == ContactState::Parted) Tell(contact);
    std::erase_if(m_contacts, [this](const Contact& contact) {
        return contact.state == ContactState::Parted || !IsIn(contact.sides[0]) ||
               !IsIn(contact.sides[1]);
    });
    for (Contact& contact : m_contacts) {
        Tell(contact);
        // Set only after telling, so a new contact is told as an enter once and as a stay from the
        // next step on.
        contact.state = ContactState::Lasting;
    }
}

void Collisions::Tell(const Contact& contact) const {
    static constexpr Hook k_triggerHooks[] = {Hook::TriggerEnter, Hook::TriggerStay,
                                              Hook::TriggerExit};
    static constexpr Hook k_collisionHooks[] = {Hook::CollisionEnter, Hook::CollisionStay,
                                                Hook::CollisionExit};
    static constexpr void (Component::* k_triggerCalls[])(Collider&) = {
        &Component::OnTriggerEnter, &Component::OnTriggerStay, &Component::OnTriggerExit};
    static constexpr void (Component::* k_collisionCalls[])(const Collision&) = {
        &Component::OnCollisionEnter, &Component::OnCollisionStay, &Component::OnCollisionExit};

    // A hook of the last contact may have switched one of them off.
    if (contact.isWithinBody || !IsIn(contact.sides[0]) || !IsIn(contact.sides[1])) return;

    // Picks the entry in the tables above, so the states must keep the order enter, stay, exit.
    const auto kind = size_t(contact.state);
    // Copied before any hook runs: a hook may enable or disable colliders, which changes m_places.
    Collider* colliders[] = {m_places[contact.sides[0].number].collider,
                             m_places[contact.sides[1].number].collider};
    const SpawnRef<Collider> lives[] = {colliders[0], colliders[1]};
    for (size_t side : {0, 1}) {
        // The other one is told of who has ended meanwhile, but not of its next life.
        if (!lives[1 - side] && !lives[1 - side].Id().IsAsleep()) return;
        Collider& other = *colliders[1 - side];
        // Each side gets the normal that points towards itself.
        const Collision collision{other, side == 0 ? contact.normal : -contact.normal};
        const auto tell = [&](SceneObject& object) {
            if (!object.Active()) return;
            const Hook hook = contact.isTrigger ? k_triggerHooks[kind] : k_collisionHooks[kind];
            object.CallHook(hook, [&](Component& component) {
                // Asked again for each component, as the one before may have ended this side.
                if (!lives[side]) return;
                if (contact.isTrigger)
                    (component.*k_triggerCalls[kind])(other);
                else
                    (component.*k_collisionCalls[kind])(collision);
            });
        };
        SceneObject& object = colliders[side]->Object();
        tell(object);
        SceneObject* body = contact.sides[side].body.Get();
        // A body above the collider hears as well; one on the same object was reached by the first
        // call.
        if (body && body != &object) tell(*body);
    }
}

} // namespace engine
