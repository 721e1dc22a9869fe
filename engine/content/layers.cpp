/*
 * Turns the layer table of the content into lookups by name, number and bit mask, held in one
 * static record that the static methods share. Number() has the table read on its first call;
 * Name() and MeetsMask() only look at what is there, and until OnLoaded() has run each mask has
 * all its bits set.
 */
#include "engine/content/layers.h"

#include "engine/content/catalogue.h"

namespace engine {

static struct {
    std::map<std::string, int, std::less<>> numbers;
    std::array<std::string, Layers::k_count> names;
    std::array<uint32_t, Layers::k_count> meets;
    bool isRead = false;
} s_layers = {.meets = [] {
    std::array<uint32_t, Layers::k_count> all;
    all.fill(~0u); // without a table everything meets
    return all;
}()};

void Layers::Describe(Fields<Layers>& fields) {
    fields.Base<Asset>();
    fields.Add<&Layers::m_numbers, &Layers::m_meetings>();
}

void Layers::OnLoaded() {
    s_layers.meets.fill(0);
    for (const auto& [name, number] : m_numbers) {
        if (number < 0 || number >= k_count) throw std::runtime_error("no such layer: " + name);
        s_layers.numbers[name] = number;
        s_layers.names[size_t(number)] = name;
    }
    for (const auto& [name, others] : m_meetings)
        for (const std::string& other : others) {
            const int a = m_numbers.at(name), b = m_numbers.at(other);
            // Both sides get their bit: if layer 2 names layer 5, mask 2 gains bit 5 and mask 5
            // gains bit 2.
            s_layers.meets[size_t(a)] |= 1u << b;
            s_layers.meets[size_t(b)] |= 1u << a;
        }
}

// Templates may be read before the table: they ask for it.
static void Prepare() {
    // The flag is set before the load, so a call during it does not start another.
    if (std::exchange(s_layers.isRead, true)) return;
    if (Catalogue::Get().Has("Layers")) Catalogue::Get().Load<Layers>("Layers");
}

int Layers::Number(std::string_view name) {
    Prepare();
    const auto found = s_layers.numbers.find(name);
    return found == s_layers.numbers.end() ? -1 : found->second;
}

const std::string& Layers::Name(int number) { return s_layers.names.at(size_t(number)); }
uint32_t Layers::MeetsMask(int number) { return s_layers.meets[size_t(number) % k_count]; }

} // namespace engine
