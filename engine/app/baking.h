#pragma once

#include <atomic>
#include <thread>
#include <vector>

namespace engine {

class Picture;
struct Palette;

// Bakes all pictures that were never baked, also in the palettes in which templates show them, so
// that none of it happens in a fight. The game starts meanwhile, and bakes what it needs earlier.
class Bakery {
public:
    Bakery(); // when the content has been read

private:
    struct Order {
        const Picture* picture;
        const Palette* palette;
        int density;
        auto operator<=>(const Order&) const = default;
    };

    void Work(std::stop_token stop);

    std::vector<Order> m_orders;
    std::atomic<size_t> m_next = 0;
    std::vector<std::jthread> m_bakers; // last, so that they are the first to go
};

} // namespace engine
