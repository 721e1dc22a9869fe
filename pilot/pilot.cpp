/*
 * Plays whole runs from the title screen on: it settles in the hall, visits the people there,
 * walks onto the pad and takes turns until the mecha is home again. A turn moves the fingers and
 * then waits, and it is the waiting that lets the game go on. After each frame Hands calls
 * AfterFrame, which takes pictures and feeds the logbook. When the logbook gives up, its exception
 * passes from there through the waiting to PlayRun, and no further run begins.
 */
#include "pilot/pilot.h"

#include "actors/player/player.h"
#include "data/tables/mecha_data.h"
#include "dungeon/dungeon_room.h"
#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/input/input.h"
#include "engine/ui/toggle.h"
#include "game/flow/level/main_level_scene.h"
#include "npc/shops/mecha_views.h"
#include "pilot/clerk.h"
#include "pilot/explorer.h"
#include "pilot/fighter.h"
#include "pilot/hands.h"
#include "pilot/inspection.h"
#include "pilot/logbook.h"
#include "pilot/options.h"
#include "pilot/ways.h"
#include "world/transport/level_entrances.h"

#include <filesystem>

namespace pilot {

namespace {

void Print(const std::string& line) {
    std::puts(line.c_str());
    std::fflush(stdout); // in step with the log
}

class Pilot {
public:
    Pilot(engine::Remote& game, const Options& options)
        : m_game(game), m_options(options), m_hands(game), m_whim(options.seed) {
        m_hands.frameLength = 1 / float(options.frameRate);
        m_hands.afterEachFrame = [this] { AfterFrame(); };
    }

    void Play() {
        GetPastTheTitle();
        SettleAtHome();
        if (m_options.mecha) ClimbInto(m_options.mecha);
        // Made after the mecha was changed and the hall is calm, so that neither counts as
        // something a run has left behind.
        m_inspection.emplace();

        Print(Logbook::Headings());
        for (m_run = 1; m_run <= m_options.runs; m_run++) {
            const bool isHome = PlayRun();
            Print(m_logbook->Line(m_options.seed, m_run));
            // A run that got stuck still gets its line, but is the last: the next one would not
            // begin in a settled hall.
            if (!isHome) return;
            m_inspection->AfterRun(m_run);
        }
    }

private:
    static bool IsAtHome() {
        return MainLevelScene::Instance()->GamePart() == PartOfGame::AtBornPlace;
    }
    // Meant to be asked once a turn: for 8 seconds the chance is 0.1 / 8 = 0.0125, which comes to
    // about once in eight seconds.
    bool OnceIn(double seconds) { return m_whim.Chance(float(Fighter::k_turn / seconds)); }

    void GetPastTheTitle() {
        // There is no logbook yet, so it is AfterFrame's limit for the start that ends this loop
        // if no player appears.
        while (!Player::Current()) {
            const auto* agreement = engine::World::Current().FindObject("AgreementToggle");
            if (agreement && !agreement->Find<engine::Toggle>()->IsOn())
                m_hands.Tap("AgreeBtn") || m_hands.Tap("AgreementToggle");
            else
                m_hands.Tap("TouchScreen");
            m_hands.Wait(0.5);
        }
    }

    // A new save can't pay for one, so it is a present.
    static void ClimbInto(uint32_t id) {
        auto& mechas = ZoDirovu::Data::MechaData::Instance();
        const auto* mecha = mechas.Fixed().TryGetValue(id);
        if (!mecha || MechaChoiceButton::IsOnlyAnnounced(id))
            throw std::invalid_argument(fmt::format("there is no mecha {} to be had", id));
        if (!mechas.IsUnlocked(id)) mechas.Surroundings().AddEmblems((*mecha)->moneyCost);
        mechas.Unlock(id);
        mechas.Install(*Player::Current(), id, false);
    }

    // Until nothing has asked for anything for a while, and the last scorch has faded.
    void SettleAtHome() {
        static constexpr double k_calm = 5;

        m_hands.LetGo();
        for (double since = m_hands.Played(); m_hands.Played() - since < k_calm; m_hands.Wait(0.2))
            if (m_clerk.AnswerWhatIsOpen()) since = m_hands.Played();
    }

    bool PlayRun() try {
        m_logbook.emplace(m_hands);
        m_clerk.BeginRun();
        m_explorer.ForgetPeople();
        LookAroundTheHall();
        VisitEverybody();
        // Comes after the visits, so that what they change in the mecha is part of the values
        // before the run.
        m_inspection->BeforeRun();
        WalkOntoThePad();
        while (!IsAtHome()) TakeTurn();
        SettleAtHome();
        return true;
    } catch (const Logbook::Stuck&) {
        engine::LogError("The pilot is stuck, see {}:\n{}", TakePicture("stuck"), Situation());
        return false;
    }

    static LevelEntranceTriggerArea& Pad() {
        return *engine::World::Current().FindFirst<LevelEntranceTriggerArea>();
    }

    void LookAroundTheHall() {
        static constexpr engine::Vec3 k_aroundThePad{25, 25, 0};
        const engine::Vec3 place = Pad().Object().Position();
        m_ways.LookAnew({place - k_aroundThePad, place + k_aroundThePad});
    }

    void UseAtHome(InteractiveObj& thing) {
        // Time has to pass even when nothing could be used, as the callers repeat this until the
        // game has moved on.
        if (!m_clerk.AnswerWhatIsOpen() && Player::Current()->IsFreeToAct()) m_explorer.Use(thing);
        EndTurn();
    }

    // It collects what it is owed, and spends on what lasts before it looks at arms.
    void VisitEverybody() {
        for (const char* name :
             {"Accounts", "Stockkeeper", "SafetyManual", "AuntieMei", "OldGu", "Rookie"}) {
            auto& person = *Hands::Find(name)->Find<InteractiveObj>();
            while (IsAtHome() && !m_explorer.HasMet(person)) UseAtHome(person);
        }
        SettleAtHome();
    }

    void WalkOntoThePad() {
        while (IsAtHome()) UseAtHome(Pad());
    }

    void TakeTurn() {
        const Player& mecha = *Player::Current();
        const DungeonRoom* room = mecha.RelativeDungRoom();
        // Both fingers are lifted while there is nothing to steer, so no stick stays pushed behind
        // a window. The test for a room also guards its use below. Errands are tried only in a
        // cleared room, and exploring goes on when there are none to do.
        if (m_clerk.AnswerWhatIsOpen() || !room || !mecha.IsAlive() || !mecha.IsFreeToAct())
            m_hands.LetGo();
        else if (!room->IsCleared() || !m_clerk.DoErrands())
            m_explorer.TakeTurn(*room);
        EndTurn();
    }

    void EndTurn() {
        if (m_options.isRestless) Fidget();
        m_hands.Wait(Fighter::k_turn);
    }

    void Fidget() {
        static constexpr float k_longestFrame = 0.1f;
        static constexpr std::pair<const char*, double> k_openers[] = {
            {"PasueFunctionWidget", 40},
            {"AvatarWidget", 40},
            {"MiniMapWidget", 12}, // it is there only between the fights
        };

        const Vec2 screen = engine::ScreenSize();
        const auto tapAnywhere = [&] {
            m_hands.TapAt({m_whim.Float(0, screen.x), m_whim.Float(0, screen.y)});
        };
        if (OnceIn(8)) tapAnywhere();
        if (OnceIn(10)) m_hands.LoseTouch();
        if (OnceIn(5)) m_hands.Frame(k_longestFrame);
        if (OnceIn(40)) m_hands.frameLength = m_whim.Chance(0.5f) ? 1 / 30.0f : 1 / 60.0f;
        // What was opened gets a tap somewhere after up to a second, and may stay open. The next
        // turn then begins by answering it.
        for (const auto& [opener, seconds] : k_openers)
            if (OnceIn(seconds) && m_hands.Tap(opener)) {
                m_hands.Wait(double(m_whim.Float(0, 1)));
                tapAnywhere();
            }
        if (OnceIn(900)) m_clerk.GiveUp();
    }

    void AfterFrame() {
        static constexpr double k_longestStart = 90;

        // The picture comes first, since NoteFrame may throw. The logbook is missing only before
        // the first run, and then the limit for the start holds.
        if (!m_options.film.empty()) Film();
        if (m_logbook) {
            if (m_options.style.isUnhurt) KeepAlive(*Player::Current());
            m_logbook->NoteFrame();
        } else if (m_hands.Played() > k_longestStart) {
            throw std::runtime_error("The pilot can't begin, see " + TakePicture("stuck"));
        }
    }

    // The only thing that it does by other means than its fingers.
    static void KeepAlive(Player& mecha) {
        mecha.SetAvaDeathLock(!IsAtHome());
        if (!IsAtHome() && mecha.StructValue() < mecha.CurMaxStructV / 2)
            mecha.SetArmorFullStruct();
    }

    void Film() {
        static constexpr double k_between = 5, k_untilItIsOpen = 0.4;

        const double now = m_hands.Played();
        const std::string open = Clerk::WhatIsInFront();
        // A window gets its picture 0.4 s after it came to the front. If it closes sooner the plan
        // is dropped, and if another takes its place the wait begins anew, so open isn't empty
        // when the picture is taken.
        if (std::exchange(m_lastOpen, open) != open)
            m_nextPictureOfWindow = open.empty() ? engine::k_never : now + k_untilItIsOpen;
        if (now >= m_nextPictureOfWindow) {
            m_nextPictureOfWindow = engine::k_never;
            TakePicture(open);
        }
        if (now >= m_nextPicture) {
            // Added to the planned time and not to now, so the pictures keep to 0, 5 and 10 s
            // instead of drifting.
            m_nextPicture += k_between;
            TakePicture("play");
        }
    }

    // Gives the name of its file.
    std::string TakePicture(std::string_view what) {
        const std::filesystem::path folder = m_options.film.empty() ? "build" : m_options.film;
        std::filesystem::create_directories(folder);
        // The zeros make the names of one seed sort by run and time: seed 1, run 2 at 75.3 s gives
        // 1-02-00075.3-play.png.
        const std::string file = folder / fmt::format("{}-{:02}-{:07.1f}-{}.png", m_options.seed,
                                                      m_run, m_hands.Played(), what);
        m_game.SavePicture(file);
        return file;
    }

    engine::Remote& m_game;
    const Options& m_options;
    // Members are built in this order, and the fighter, the explorer and the clerk are given those
    // above them, so hands, chance and ways have to come first.
    Hands m_hands;
    engine::Rng m_whim; // its own: the game's chance stays the game's
    Ways m_ways;
    Fighter m_fighter{m_hands, m_ways, m_options.style, m_whim};
    Explorer m_explorer{m_hands, m_ways, m_fighter};
    Clerk m_clerk{m_hands, m_whim, m_options.isRestless};

    int m_run = 0;
    std::optional<Inspection> m_inspection;
    std::optional<Logbook> m_logbook;
    std::string m_lastOpen;
    double m_nextPicture = 0, m_nextPictureOfWindow = engine::k_never;
};

} // namespace

// A program that ends in the middle of a run passes by PlayRun, which catches only Stuck, so that
// run gets no line.
void Play(engine::Remote& game, const Options& options) try {
    Pilot(game, options).Play();
} catch (const Hands::ProgramEnded&) {
    // Whoever watches may have seen enough.
    if (!options.isWatched) engine::LogError("The program has ended before the pilot was through");
}

} // namespace pilot
