#include "engine/ref.h"

namespace engine {

std::vector<Identity::Slot> Identity::s_slots(1);

// Freed slots are taken again in the order in which they were freed last.
static std::vector<uint32_t>& FreeSlots() {
    static auto* slots = new std::vector<uint32_t>; // outlives every static owner of objects
    return *slots;
}

Identified::Identified() {
    auto& slots = Identity::s_slots;
    if (FreeSlots().empty()) {
        m_slot = uint32_t(slots.size());
        slots.emplace_back();
    } else {
        m_slot = FreeSlots().back();
        FreeSlots().pop_back();
    }
    slots[m_slot].thing = this;
    slots[m_slot].generation++; // 0 is the generation of absent things
}

Identified::~Identified() {
    auto& slot = Identity::s_slots[m_slot];
    slot.thing = nullptr;
    slot.generation++;
    slot.life = (slot.life | 1) + 1;
    FreeSlots().push_back(m_slot);
}

void Identified::EndLife() const { Identity::s_slots[m_slot].life |= 1; }

void Identified::BeginLife() const {
    if (Identity(this).IsAsleep()) Identity::s_slots[m_slot].life++;
}

} // namespace engine
