/*
 * Looks in one room for places beside obstacles and at doorways where a motionless mecha takes no
 * damage for half a minute. The game runs headless, and this code drives it frame by frame through
 * a Remote. Building a Siege enters the room, prepares it and gathers the places.
 * PrintPlacesSafeFrom then sets the mecha on each place in turn and prints one line for the enemy.
 * A boss room keeps its boss through all trials, while other rooms are emptied before each trial
 * and get new enemies.
 */
#include "actors/player/player.h"
#include "data/tables/enemy_data.h"
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/generator/dungeon_generator.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/app/app.h"
#include "engine/collision/queries.h"
#include "engine/content/catalogue.h"
#include "engine/pool.h"
#include "game/flow/level/main_level_scene.h"
#include "game/program.h"
#include "game/range/range.h"
#include "game/range/range_room.h"
#include "game/range/room_visits.h"
#include "game/range/run_shortcuts.h"
#include "world/breakable_gizmos.h"
#include "world/interactive/ax_switch.h"

#include <fmt/format.h>

using engine::Vec2;
using ZoDirovu::Data::EnemyData;

namespace {

// The mecha stands still in one place of a room after the other, and an enemy comes for it.
class Siege {
public:
    Siege(engine::Remote& game, const engine::Template& source, bool breaksCrates)
        : m_game(game), m_name(source.Key()), m_room(Enter(source)) {
        if (breaksCrates)
            for (auto* crate : m_room.Object().FindAllBelow<BreakAbleGizmos>()) crate->BrokenOnce();
        // Both branches play at least a second before FindPlaces, so the walk meets the room as it
        // will be during the trials.
        IsOfBoss() ? WakeTheBoss() : BeginQuietly();
        FindPlaces();
    }

    // In a boss room the ID only names the printed line, because nobody is sent in there.
    // Elsewhere these are the enemies of the current dungeon level that have at least one job.
    std::vector<uint32_t> WhoMayCome() const {
        if (IsOfBoss()) return {m_room.As<BasicBossRoom>()->CurMainBoss->EnemyId};
        std::vector<uint32_t> ids;
        for (const auto& [id, row] : EnemyData::Instance().Fixed())
            if (row->level == QzDungeonGenerator::Instance()->CurrentLevel() && !row->jobs.empty())
                ids.push_back(id);
        return ids;
    }

    void PrintPlacesSafeFrom(uint32_t enemyId) {
        std::string places;
        int count = 0;
        for (size_t i = 0; i < m_places.size(); i++)
            if (!IsHitAt(m_places[i], enemyId, i)) {
                // Places are told from the room's position: 103, 52 in a room at 100, 50 is
                // printed as 3.00 2.00.
                const Vec2 place = m_places[i] - m_room.Object().Position().XY();
                places += fmt::format("\t{:.2f} {:.2f}", place.x, place.y);
                count++;
            }
        fmt::print("{}\t{}\t{} of {}{}\n", m_name, enemyId, count, m_places.size(), places);
        // A single enemy can take many minutes of play, so its line is pushed out before the next
        // one starts.
        std::fflush(stdout);
    }

private:
    static constexpr double k_frame = 1 / 60.0, k_entrance = 12, k_longest = 30, k_thrust = 0.5;

    static Player& Mecha() { return *Player::Current(); }
    bool IsOfBoss() const { return m_room.RoomClass == DungeonRoom::ClassOfRoom::BossRoom; }

    static DungeonRoom& Enter(const engine::Template& source) {
        return VisitRoom(source,
                         source.Root().Find<BasicBossRoom>() ? Visit::AsItIs : Visit::InPeace);
    }

    // Plays whole frames until the time is reached, so it can end up to a frame late.
    void Wait(double seconds) {
        for (double waited = 0; waited < seconds; waited += k_frame)
            m_game.PlayFrame(float(k_frame));
    }

    void WakeTheBoss() {
        Wait(1);
        // Not every boss room needs to have a switch; the long wait follows either way.
        if (auto* button = m_room.Object().FindBelow<AXSwitch>()) StepUpAndUse(*button);
        Wait(k_entrance);
    }

    // A fight for which nobody comes by itself.
    void BeginQuietly() {
        m_room.AllTrapQuitWork(); // they would hurt it, or carry it away
        ShutIn();
        Wait(1); // until broken crates are gone
    }

    void ShutIn() {
        m_room.CloseRoomAllDoors();
        m_room.SetIsCleared(false);
    }

    // ---- Where it stands

    // It walks through the whole room, and notes where something stops it.
    void FindPlaces() {
        static constexpr float k_apart = 0.4f;

        std::vector<Vec2> walked{m_room.ArrivalPlace().XY()};
        // Doorways are noted without the check for near neighbours; the stops found below must
        // keep their distance from them.
        for (const auto& doorway : m_room.ActivedNewAreaList)
            m_places.push_back(doorway->PosForEnterRoom->Position().XY());
        // The list grows while it is read, which spreads the walk outwards until no new spot turns
        // up. This needs the index and the copy of the spot below, since push_back may move the
        // storage.
        for (size_t i = 0; i < walked.size(); i++)
            for (int turn = 0; turn < 8; turn++) {
                const Vec2 from = walked[i], way = Rotated(Vec2{1, 0}, 45 * float(turn));
                // Odd turns are diagonals. Their longer step keeps all spots on a grid of one
                // unit: from 0, 0 turn 1 leads to 1, 1.
                const float step = turn % 2 ? std::numbers::sqrt2_v<float> : 1;
                const float free = FreeLength(from, way, step);
                // A full step gives a new spot to walk on from, a shorter one a place to try. With
                // 0.3 free to the right of 2, 0 the place is 2.3, 0.
                if (free < step)
                    AddIfNew(m_places, from + way * free, k_apart);
                else
                    AddIfNew(walked, from + way * step, k_apart);
            }
    }

    // Grid spots lie 1 apart, so with 0.4 only repeats that differ by rounding are dropped from
    // the walk. Among the places it also merges stops that nearly coincide.
    static void AddIfNew(std::vector<Vec2>& places, Vec2 place, float apart) {
        if (std::ranges::none_of(places, [&](Vec2 it) { return Distance(it, place) < apart; }))
            places.push_back(place);
    }

    static float FreeLength(Vec2 from, Vec2 way, float most) {
        static constexpr float k_gap = 0.01f;

        const engine::Collider& body = *Mecha().RigiCollider;
        engine::Shape feet = body.InWorld();
        // The collider may sit off the mecha's origin, so the shape is shifted by the difference
        // of the positions and keeps that offset. The mecha itself does not move.
        feet.center += from - Mecha().Position().XY();
        // The first solid hit that the body collides with decides, which relies on hits coming
        // nearest first. A hit at 0.31 leaves 0.3 free, and one nearer than the gap leaves 0.
        for (const engine::Hit& hit : ShapeCastAll(feet, way, most, engine::k_allLayers))
            if (hit.collider->IsSolid() && body.Meets(*hit.collider))
                return std::max(hit.distance - k_gap, 0.0f);
        return most;
    }

    // ---- Who comes

    bool IsHitAt(Vec2 place, uint32_t enemyId, size_t number) {
        bool isHit = false;
        MakePeace();
        Wait(k_thrust); // the last blow would carry it on from its new place
        Mecha().AssignNewPosition(place);
        // Connected only after the peace and the move, so a blow from the last trial does not
        // count. The handler writes to a local variable, and the connection ends with this method.
        const engine::ScopedConnection feeling =
            Player::OnTookDamage.Connect([&](int) { isHit = true; });
        // The first damage ends the trial, whatever dealt it; otherwise it lasts about 1800
        // frames.
        for (double waited = 0; waited < k_longest && !isHit; waited += k_frame) {
            if (!IsOfBoss() && IsAlone()) Send(enemyId, number++); // a trap may have taken the last
            m_game.PlayFrame(float(k_frame));
        }
        return isHit;
    }

    static bool IsAlone() { return MainLevelScene::Instance()->EnemyPool().Spawned().empty(); }

    void MakePeace() {
        MainLevelScene& level = *MainLevelScene::Instance();
        // The boss is spared, since it is the enemy on trial and Send is not used in its room.
        if (!IsOfBoss()) {
            level.EnemyPool().DespawnAll();
            ShutIn(); // who bursts has won it the room
        }
        // A shot still in flight would otherwise be charged to the next place.
        level.EnemyProjectilePool().DespawnAll();
        Mecha().DespawnAllBuff();
        Mecha().RecoverToBestState(true);
    }

    // From one after the other of the spawn points from which it notices the mecha.
    void Send(uint32_t enemyId, size_t number) {
        static constexpr float k_noticed = 13;

        const auto distance = [](const engine::SceneObject* point) {
            return Distance(point->Position(), Mecha().Position());
        };
        const auto all = m_room.SpawnPosGroup->Children();
        std::vector<engine::SceneObject*> points(all.begin(), all.end());
        // Nearest first, so the loop below can drop points from the back until the last is within
        // 13. The nearest one stays even when it is farther away.
        std::ranges::sort(points, {}, distance);
        while (points.size() > 1 && distance(points.back()) > k_noticed) points.pop_back();

        // The number starts at the index of the place and grows with each enemy sent. With four
        // points left, place 6 begins at point 2 and goes on with 3 and 0.
        Enemy& enemy = *MainLevelScene::Instance()->SpawnEnemy(
            enemyId, points[number % points.size()]->Position());
        enemy.AssignEnemyRelatedRoom(m_room);
        enemy.ActiveAndGetReady();
        // The target is set by hand, so the enemy does not have to find the mecha first.
        enemy.ForceToGetAvaAsTarget(&Mecha());
    }

    engine::Remote& m_game;
    std::string m_name;
    DungeonRoom& m_room;
    std::vector<Vec2> m_places;
};

// The template must hold a DungeonRoom. Either kind of wave setting makes a fight room of one that
// is not a boss room.
bool IsFoughtIn(const engine::Template& source) {
    using enum DungeonRoom::ClassOfRoom;
    const auto& room = *source.Root().Find<DungeonRoom>();
    return room.RoomClass == BossRoom || room.ExternalWaveSetting ||
           !room.SpawnSpecWaveEActList.empty();
}

void ListRooms() {
    for (const engine::Template* room : AllRooms())
        if (IsFoughtIn(*room)) std::puts(room->Key().c_str());
}

} // namespace

// safe_places ROOM [broken] [ENEMY...]: where nobody of that kind hurts a mecha that stands still
// for half a minute, with crates that are whole or broken. Without words it tells all fight rooms.
int main(int count, char** arguments) {
    engine::Program program = GameProgram();
    // A Siege needs a mecha to move, so frames are played until the player stands in the range's
    // room.
    program.play = [&](engine::Remote& game) {
        while (!Range::Room() || !Range::Room()->CurIfPlayerInRoom) game.PlayFrame(1 / 60.0f);
        if (count == 1) return ListRooms();

        std::vector<std::string> words(arguments + 2, arguments + count);
        // std::erase returns how many words it removed, so the flag may stand anywhere after the
        // room. The words left are read as enemy IDs, and std::stoul throws on one that does not
        // begin with a number.
        const bool breaksCrates = std::erase(words, "broken");
        Siege siege(game, engine::Catalogue::Get().Load<engine::Template>(arguments[1]),
                    breaksCrates);
        std::vector<uint32_t> ids;
        for (const std::string& word : words) ids.push_back(uint32_t(std::stoul(word)));
        for (const uint32_t id : ids.empty() ? siege.WhoMayCome() : ids)
            siege.PrintPlacesSafeFrom(id);
    };
    const char* const options[] = {"--headless", "--scene", "Range", "--language", "en"};
    return engine::RunApp(program, options);
}
