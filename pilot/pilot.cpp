#include "pilot/pilot.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/input/input.h"
#include "engine/ui/toggle.h"
#include "game/flow/level/main_level_scene.h"
#include "pilot/clerk.h"
#include "pilot/explorer.h"
#include "pilot/fighter.h"
#include "pilot/hands.h"
#include "pilot/inspection.h"
#include "pilot/logbook.h"
#include "pilot/options.h"
#include "pilot/ways.h"
#include "ui/framework/window.h"
#include "world/transport/level_entrances.h"

#include <filesystem>

namespace pilot {

namespace {

class Pilot {
public:
    Pilot(engine::Remote& game, const Options& options)
        : m_game(game), m_options(options), m_hands(game), m_whim(options.seed) {
        m_hands.afterEachFrame = [this] { AfterFrame(); };
    }

    void Play() {
        GetPastTheTitle();
        SettleAtHome();
        Inspection inspection;

        std::puts(Logbook::Headings());
        for (m_run = 1; m_run <= m_options.runs; m_run++) {
            const bool isHome = PlayRun();
            std::puts(m_logbook->Line(m_options.seed, m_run).c_str());
            std::fflush(stdout);
            if (!isHome) return;
            inspection.AfterRun(m_run);
        }
    }

private:
    static bool IsAtHome() {
        return MainLevelScene::Instance()->GamePart() == PartOfGame::AtBornPlace;
    }
    bool OnceIn(double seconds) { return m_whim.Chance(float(Fighter::k_turn / seconds)); }

    void GetPastTheTitle() {
        static constexpr double k_patience = 60;

        while (!Player::Current()) {
            if (m_hands.Played() > k_patience) throw std::runtime_error("The title lets nobody in");
            const auto* agreement = engine::World::Current().FindObject("AgreementToggle");
            if (agreement && !agreement->Find<engine::Toggle>()->IsOn())
                m_hands.Tap("AgreeBtn") || m_hands.Tap("AgreementToggle");
            else
                m_hands.Tap("TouchScreen");
            m_hands.Wait(0.5);
        }
    }

    // Until nothing has asked for anything for a while.
    void SettleAtHome() {
        static constexpr double k_calm = 3;

        m_hands.LetGo();
        for (double since = m_hands.Played(); m_hands.Played() - since < k_calm; m_hands.Wait(0.2))
            if (m_clerk.AnswerWhatIsOpen()) since = m_hands.Played();
    }

    bool PlayRun() try {
        m_logbook.emplace(m_hands);
        m_clerk.BeginRun();
        WalkOntoThePad();
        while (!IsAtHome()) TakeTurn();
        SettleAtHome();
        return true;
    } catch (const Logbook::Stuck&) {
        const std::string picture = PictureFile("stuck");
        m_game.SavePicture(picture);
        engine::LogError("The pilot is stuck, see {}:\n{}", picture, Logbook::Situation());
        return false;
    }

    void WalkOntoThePad() {
        static constexpr engine::Vec3 k_aroundThePad{25, 25, 0};

        auto& pad = *engine::World::Current().FindFirst<LevelEntranceTriggerArea>();
        const engine::Vec3 place = pad.Object().Position();
        m_ways.LookAnew({place - k_aroundThePad, place + k_aroundThePad});
        for (; IsAtHome(); m_hands.Wait(Fighter::k_turn))
            if (!m_clerk.AnswerWhatIsOpen() && Player::Current()->IsFreeToAct())
                m_explorer.Use(pad);
    }

    void TakeTurn() {
        const Player& mecha = *Player::Current();
        const DungeonRoom* room = mecha.RelativeDungRoom();
        if (m_clerk.AnswerWhatIsOpen() || !room || !mecha.IsAlive() || !mecha.IsFreeToAct())
            m_hands.LetGo();
        else if (!room->IsCleared() || !m_clerk.DoErrands())
            m_explorer.TakeTurn(*room);
        if (m_options.isRestless) Fidget();
        m_hands.Wait(Fighter::k_turn);
    }

    void Fidget() {
        static constexpr float k_longestFrame = 0.1f;

        const Vec2 screen = engine::ScreenSize();
        if (OnceIn(8)) m_hands.TapAt({m_whim.Float(0, screen.x), m_whim.Float(0, screen.y)});
        if (OnceIn(10)) engine::World::Current().Get<engine::Input>().DropTouches();
        if (OnceIn(5)) m_hands.Frame(k_longestFrame);
        if (OnceIn(40)) m_hands.frameLength = m_whim.Chance(0.5f) ? 1 / 30.0f : 1 / 60.0f;
        for (const char* opener : {"PasueFunctionWidget", "MiniMapWidget", "AvatarWidget"})
            if (OnceIn(40) && m_hands.Tap(opener)) {
                m_hands.Wait(double(m_whim.Float(0, 1)));
                m_hands.TapAt({m_whim.Float(0, screen.x), m_whim.Float(0, screen.y)});
            }
        if (OnceIn(900)) m_clerk.GiveUp();
    }

    void AfterFrame() {
        if (!m_options.film.empty()) Film();
        Player* mecha = Player::Current();
        if (!mecha || !m_logbook) return;
        if (m_options.style.isUnhurt) KeepAlive(*mecha);
        m_logbook->NoteFrame();
    }

    // The only thing that it does by other means than its fingers.
    static void KeepAlive(Player& mecha) {
        mecha.SetAvaDeathLock(!IsAtHome());
        if (mecha.StructValue() < mecha.CurMaxStructV / 2) mecha.SetArmorFullStruct();
    }

    void Film() {
        static constexpr double k_between = 5, k_untilItIsOpen = 0.45;

        const auto* window = Kelvane::Window::Current();
        if (std::exchange(m_lastWindow, window) != window && window)
            m_nextPicture = m_hands.Played() + k_untilItIsOpen;
        if (m_hands.Played() < m_nextPicture) return;
        m_nextPicture = m_hands.Played() + k_between;
        m_game.SavePicture(PictureFile(window ? window->GetName() : "play"));
    }

    std::string PictureFile(std::string_view what) const {
        const std::filesystem::path folder = m_options.film.empty() ? "build" : m_options.film;
        std::filesystem::create_directories(folder);
        return folder /
               fmt::format("{}-{}-{:06.1f}-{}.png", m_options.seed, m_run, m_hands.Played(), what);
    }

    engine::Remote& m_game;
    const Options& m_options;
    Hands m_hands;
    engine::Rng m_whim; // its own: the game's chance stays the game's
    Ways m_ways;
    Fighter m_fighter{m_hands, m_ways, m_options.style, m_whim};
    Explorer m_explorer{m_hands, m_ways, m_fighter};
    Clerk m_clerk{m_hands, m_whim};

    int m_run = 0;
    std::optional<Logbook> m_logbook;
    const Kelvane::Window* m_lastWindow = nullptr;
    double m_nextPicture = 0;
};

} // namespace

void Play(engine::Remote& game, const Options& options) try {
    Pilot(game, options).Play();
} catch (const Hands::WindowClosed&) {
}

} // namespace pilot
