#pragma once

#include "engine/ref.h"
#include "engine/signal.h"

#include <chrono>
#include <optional>
#include <set>
#include <string>
#include <vector>

class BasicNPC;
class DungeonRoom;
class Player;
class RoomLootBox;

namespace pilot {

class Hands;

// What happens in one run, from the first step in the hall to the next.
class Logbook {
public:
    struct Stuck {}; // thrown

    static const char* Headings();

    explicit Logbook(const Hands& hands);

    void NoteFrame();
    std::string Line(uint64_t seed, int run) const;

private:
    struct BossFight {
        uint32_t bossId;
        double seconds = 0; // without the entrance
    };

    static int Emblems();
    void NoteProgress();
    void NoteDeath(const Player& player);

    const Hands& m_hands;
    std::vector<engine::ScopedConnection> m_listening;

    std::string m_end = "stuck"; // until the game tells another
    double m_began, m_launched, m_lastProgress, m_now;
    int m_subLevels = 0, m_kills = 0;
    std::vector<engine::SpawnRef<DungeonRoom>> m_rooms;
    std::vector<BossFight> m_bosses;
    std::set<uint32_t> m_weapons;
    double m_shielded = 0; // seconds
    int m_emblems = Emblems(), m_earned = 0;
    std::string m_killer = "-";
    std::optional<engine::SpawnRef<RoomLootBox>> m_box; // the last one that it stood by
    const BasicNPC* m_lastSpeaker = nullptr;

    const std::chrono::steady_clock::time_point m_reallyBegan = std::chrono::steady_clock::now();
    bool m_wasHidden = false;          // by the curtain
    int m_frames = 0;                  // that were seen
    double m_work = 0, m_mostWork = 0; // of those, in milliseconds
    double m_workedMostAt = 0;
};

} // namespace pilot
