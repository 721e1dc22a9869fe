/*
 * Gathers the figures of one run and gives them as one line of tab-separated columns. Signals of
 * the game count kills, bosses, sub-levels and emblems as they happen, while NoteFrame, called
 * after a frame, measures what lasts and looks for what these signals don't tell. Both note
 * progress, and when that stays out for too long, NoteFrame throws Stuck through whoever plays the
 * frame. The order in Line has to match Headings.
 */
#include "pilot/logbook.h"

#include "actors/player/player.h"
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "enemies/bosses/basic_boss.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "npc/dialogue/dialog_manager.h"
#include "pilot/hands.h"
#include "world/interactive/loot_boxes.h"
#include "world/traps/basic_trap.h"

#include <fmt/ranges.h>

namespace pilot {

const char* Logbook::Headings() {
    return "seed\trun\tend\tminutes\tsublevels\trooms\tkills\tbosses\tkiller\tweapons\t"
           "shield\temblems\tframe_us\tworst_us\tworst_at\tspeed";
}

Logbook::Logbook(const Hands& hands)
    : m_hands(hands), m_began(hands.Played()), m_launched(m_began), m_lastProgress(m_began),
      m_now(m_began) {
    // The listeners hold this, so their connections are kept in the logbook and end with it.
    const auto listen = [this](auto& signal, auto listener) {
        m_listening.emplace_back(signal.Connect(listener));
    };
    // The minutes and the share of time under a shield start here, so the visits in the hall don't
    // count.
    listen(MainLevelScene::OnEnterDungeon, [this] {
        m_launched = m_hands.Played();
        m_shielded = 0;
    });
    listen(CurrencyManager::Instance()->OnCurrencyChanged, [this] {
        // Only gains are added up: from 100 to 130 and then down to 90 makes 30 earned.
        const int change = Emblems() - std::exchange(m_emblems, Emblems());
        m_earned += std::max(change, 0);
    });
    listen(MainLevelScene::OnEnterSubLevel, [this] { m_subLevels++; });
    listen(Enemy::OnTookDamage, [this](const SourceRef&, int) { NoteProgress(); });
    listen(Enemy::OnBeKilled, [this](Enemy&) { m_kills++; });
    listen(Player::OnDie, [this](Player& player) { NoteDeath(player); });
    listen(MainLevelScene::Instance()->OnEnemyAdded, [this](Enemy& enemy) {
        if (enemy.As<BasicBoss>()) m_bosses.push_back({enemy.EnemyId});
    });
    listen(MainLevelScene::OnLeaveDungeon, [this](LeaveDungeonReason reason) {
        using enum LeaveDungeonReason;
        // The first reason given stands, and a later one can't replace it.
        if (m_end != "stuck") return;
        m_end = reason == DefeatedFinalBoss ? "won" : reason == Died ? "died" : "left";
    });
}

void Logbook::NoteDeath(const Player& player) {
    if (const auto* enemy = dynamic_cast<Enemy*>(player.AvaHurtMeThisTime.Get()))
        m_killer = std::to_string(enemy->EnemyId);
    else if (player.TrapHurtMeThisTime)
        m_killer = player.TrapHurtMeThisTime->Class().name;
    else
        m_killer = "?"; // its own heat, or one who has not lived to see it
}

int Logbook::Emblems() { return CurrencyManager::Instance()->DizedevEmblemNum(); }

void Logbook::NoteProgress() { m_lastProgress = m_hands.Played(); }

void Logbook::NoteFrame() {
    static constexpr double k_longestRun = 3600, k_longestStandstill = 90;

    // What takes long behind the curtain holds up nobody's thumbs.
    const bool isHidden = MainLevelScene::Instance()->SceneCurtainController().HidesAll();
    // A frame counts when neither it nor the one before was hidden, so the one in which the
    // curtain opens is left out.
    if (!std::exchange(m_wasHidden, isHidden) && !isHidden) {
        m_frames++;
        m_work += m_hands.FrameWork();
        if (m_hands.FrameWork() > m_mostWork) {
            m_mostWork = m_hands.FrameWork();
            m_workedMostAt = m_hands.Played();
        }
    }

    const Player& player = *Player::Current();
    DungeonRoom* room = player.RelativeDungRoom();
    const double passed = m_hands.Played() - std::exchange(m_now, m_hands.Played());
    if (player.ShieldValue() > 0) m_shielded += passed;
    if (const auto* arena = dynamic_cast<BasicBossRoom*>(room);
        arena && arena->IsInBattle() && !m_bosses.empty())
        m_bosses.back().seconds += passed;
    // Searched from the newest room backwards. A room entered again is neither counted twice nor
    // taken for progress, so mere walking to and fro ends as stuck.
    if (room && std::ranges::find(m_rooms.rbegin(), m_rooms.rend(), room,
                                  &engine::SpawnRef<DungeonRoom>::Get) == m_rooms.rend()) {
        m_rooms.emplace_back(room);
        NoteProgress();
    }
    // Away from boxes the last one stays remembered, so its opening is noticed even after the
    // mecha has turned from it.
    if (auto* box = dynamic_cast<RoomLootBox*>(player.CurInteractObj())) m_box = box;
    if (m_box && !m_box->Get()) { // it is gone once it is open
        m_box.reset();
        NoteProgress();
    }
    if (std::exchange(m_lastSpeaker, DialogManager::StartNPC()) != DialogManager::StartNPC())
        NoteProgress();
    if (const BasicWeapon* weapon = player.CurrentWeapon()) m_weapons.insert(weapon->EquipmentID());

    // Both limits are in played seconds, not real ones. The end is set before the throw, as the
    // line is still printed after it.
    if (m_hands.Played() - m_began > k_longestRun ||
        m_hands.Played() - m_lastProgress > k_longestStandstill) {
        m_end = "stuck";
        throw Stuck();
    }
}

std::string Logbook::Line(uint64_t seed, int run) const {
    const double played = m_hands.Played() - m_began;
    // For the speed, which is played seconds per real second: 600 played in 20 make 30.
    const std::chrono::duration<double> really = std::chrono::steady_clock::now() - m_reallyBegan;
    std::vector<std::string> bosses;
    for (const auto& [id, seconds] : m_bosses)
        bosses.push_back(fmt::format("{}:{:.0f}s", id, seconds));
    if (bosses.empty()) bosses.push_back("-");
    const double away = m_hands.Played() - m_launched;
    return fmt::format("{}\t{}\t{}\t{:.1f}\t{}\t{}\t{}\t{}\t{}\t{}\t{:.2f}\t{}\t{:.0f}\t{:.0f}\t"
                       "{:.1f}\t{:.0f}",
                       seed, run, m_end, away / 60, m_subLevels, m_rooms.size(), m_kills,
                       fmt::join(bosses, ","), m_killer, fmt::join(m_weapons, ","),
                       m_shielded / away, m_earned, m_work * 1000 / m_frames, m_mostWork * 1000,
                       m_workedMostAt, played / really.count());
}

} // namespace pilot
