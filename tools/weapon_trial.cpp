/*
 * Measures weapons by playing the real game headless, with a simulated finger on the firing stick.
 * For each weapon a Trial goes through the distances, first with one target and then with three,
 * and keeps the best of several firing rhythms. Every run sets up mecha and targets anew, counts
 * damage through the enemies' common signal and divides it by the minute. The trials share one
 * running game, so TakePlaces has to clear away what the run before has left.
 */
#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "enemies/enemy.h"
#include "engine/app/app.h"
#include "engine/collision/collider.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"
#include "game/program.h"
#include "game/range/range.h"
#include "game/range/range_orders.h"
#include "game/range/range_room.h"
#include "ui/controls/player_sticks.h"

#include <fmt/format.h>

using engine::Vec2;
using ZoDirovu::Data::EquipmentData;

namespace {

// The heading printed in main names these distances in this order, so the two must change
// together.
constexpr float k_distances[] = {1.5f, 3, 5, 7};
constexpr uint32_t k_firstRifle = 1000210, k_firstBlade = 1000310;

// Each weapon fires for a minute at one target, and at three that stand together.
class Trial {
public:
    // The ID must belong to a weapon, since its row is kept by reference for the whole trial.
    // AllWeapons picks only such IDs.
    Trial(engine::Remote& game, uint32_t weaponId)
        : m_game(game), m_id(weaponId), m_row(*EquipmentData::GetWeaponDetailInfo(weaponId)) {}

    void Print() {
        std::string line = fmt::format("{}\t{:10}\t{:15}", m_id, engine::NameOf(m_row.quality),
                                       EquipmentData::GetName(m_id));
        // Eight figures, each the best of three or four runs of a minute: a charging weapon plays
        // about 24 minutes of game time, any other about 32.
        for (const bool isGroup : {false, true})
            for (const float distance : k_distances)
                line += fmt::format("\t{:.0f}", BestOfAllRhythms(distance, isGroup));
        std::puts(line.c_str());
        std::fflush(stdout);
    }

private:
    // For how long the finger stays, and is away.
    struct Rhythm {
        double hold, pause;
    };
    static constexpr double k_length = 60, k_frame = 1 / 60.0;

    float BestOfAllRhythms(float distance, bool isGroup) {
        // Charged shots go off on release, so these differ in how long they charge, with three
        // frames between them.
        static constexpr Rhythm k_charging[] = {{1.3, 0.05}, {1.6, 0.05}, {2, 0.05}};
        // Quick taps, taps with a long rest, long bursts, and a finger that stays down for the
        // whole minute.
        static constexpr Rhythm k_others[] = {{0.1, 0.05}, {0.1, 1.6}, {2.5, 0.05}, {k_length, 0}};

        const bool isCharged =
            m_row.fireActionType == BasicWeapon::FIRE_ACTION_TYPE::CHARGE_RELEASE_SEMI;
        float best = 0;
        for (const Rhythm& rhythm : isCharged ? std::span<const Rhythm>(k_charging) : k_others)
            best = std::max(best, DamagePerSecond(distance, isGroup, rhythm));
        return best;
    }

    float DamagePerSecond(float distance, bool isGroup, Rhythm rhythm) {
        // Comes before the counting starts, so that shots still flying from the last run are left
        // out.
        TakePlaces(distance, isGroup);
        int damage = 0;
        // The signal speaks for all enemies, so with three targets the figure is the sum of their
        // damage.
        const engine::ScopedConnection counting =
            Enemy::OnTookDamage.Connect([&](const SourceRef&, int points) { damage += points; });
        for (double played = 0; played < k_length; played += rhythm.hold + rhythm.pause) {
            Press();
            Wait(rhythm.hold);
            Screen().LiftFinger(0);
            Wait(rhythm.pause);
        }
        return float(damage / k_length);
    }

    void TakePlaces(float distance, bool isGroup) {
        static constexpr int k_plenty = 1'000'000;
        static constexpr Vec2 k_here{-4, 0}, k_farOff{-12, 4};

        Player& mecha = *Player::Current();
        mecha.PickEquipment(m_id);
        // The second weapon is the first rifle, or the first blade when that rifle is on trial, so
        // the mecha does not carry the same weapon twice.
        mecha.InstallWeapon(m_id, m_id == k_firstRifle ? k_firstBlade : k_firstRifle);
        Wait(2); // the last shots end
        ObeyOrders(fmt::format("heal; go {} {}", k_here.x, k_here.y));
        MainLevelScene::Instance()->SetAutoAim(true);

        const Vec2 place = mecha.RelativeDungRoom()->Object().ToWorld(k_here + Vec2{distance, 0});
        // The last place is the exact one, and the target with index 2 takes it in both cases.
        // Alone it stands at the asked distance; in a group the other two stand a little behind
        // it, one to each side. There are three places, so a group can have no more targets than
        // that.
        const Vec2 group[] = {place + Vec2{1.2f, 1.2f}, place + Vec2{1.4f, -1.1f}, place};
        const auto targets = Range::Room()->Targets();
        for (size_t i = 0; i < targets.size(); i++) {
            targets[i]->AssignNewPosition(
                engine::Vec3(isGroup || i == 2 ? group[i] : k_farOff - Vec2{0, float(i) * 8}));
            // A million points last the minute unless a weapon does more than 16,666 a second.
            // They are filled up before each run, so no target falls and stops the count.
            targets[i]->MaxStructValue = k_plenty;
            targets[i]->EffectOnMaxStructV();
            targets[i]->SetStructValue(k_plenty);
            targets[i]->SetShieldValue(0);
        }
        Wait(0.2);
    }

    static engine::Input& Screen() { return engine::World::Current().Get<engine::Input>(); }

    static void Press() {
        const auto& stick = Joystick::Get<FiringJoystick>();
        // The layout is brought up to date first, or the stick's area could be an old one and the
        // finger would miss it.
        engine::World::Current().Get<engine::Layouts>().ArrangeChanged();
        const Vec2 middle = engine::Rectangle::Of(stick.Object()).Area().Center();
        const Vec2 thumb =
            engine::Canvas::Of(stick.Object())->ToScreen(stick.Object().ToWorld(middle));
        Screen().PressFinger(0, thumb);
        // Full drag to the right, because the targets stand on that side of the mecha.
        Screen().MoveFinger(0, thumb + Vec2{stick.FullDrag(), 0});
    }

    void Wait(double seconds) {
        // The small margin keeps rounding in the sum from adding a frame: 0.05 seconds are three
        // frames, not four.
        for (double played = 0; played < seconds - 1e-4; played += k_frame)
            m_game.PlayFrame(float(k_frame));
    }

    engine::Remote& m_game;
    uint32_t m_id;
    const ZoDirovu::Data::WeaponFixedDataRecord& m_row;
};

// Leaves out rows without a prefab, those that must be unlocked first, and equipment that has no
// weapon details.
std::vector<uint32_t> AllWeapons() {
    std::vector<uint32_t> ids;
    for (const auto& [id, row] : EquipmentData::Instance().Fixed())
        if (row->prefab && !row->needUnlock && EquipmentData::GetWeaponDetailInfo(id))
            ids.push_back(id);
    return ids;
}

} // namespace

// weapon_trial [ID...]: the damage in a second that weapons do on the range, overheats included.
int main(int count, char** arguments) {
    engine::Program program = GameProgram();
    program.play = [&](engine::Remote& game) {
        while (!Range::Room() || !Range::Room()->CurIfPlayerInRoom) game.PlayFrame(1 / 60.0f);

        std::vector<uint32_t> ids;
        for (int i = 1; i < count; i++) ids.push_back(uint32_t(std::stoul(arguments[i])));
        std::puts(
            "id\tquality   \tname           \tone: 1.5\t3\t5\t7 away\tthree: 1.5\t3\t5\t7 away");
        for (const uint32_t id : ids.empty() ? AllWeapons() : ids) Trial(game, id).Print();
    };
    const char* const options[] = {"--headless", "--scene", "Range", "--language", "en"};
    return engine::RunApp(program, options);
}
