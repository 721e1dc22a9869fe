/*
 * Runs a program from its command line to its exit code. RunApp parses the options, chooses the
 * data folder and builds an App, whose Run goes through the start-up stages in a fixed order. Then
 * either Play loops over the frames or the program's own play function drives them through Remote.
 * Both ways meet in Frame, which moves the world on and lets a recording listen, and in Draw,
 * which renders what the world put into DrawPasses.
 */
#include "engine/app/app.h"

#include "engine/app/application.h"
#include "engine/app/baking.h"
#include "engine/app/finger_script.h"
#include "engine/app/window.h"
#include "engine/audio/recording.h"
#include "engine/audio/sound_output.h"
#include "engine/base/log.h"
#include "engine/base/memory.h"
#include "engine/base/random.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/draw_passes.h"
#include "engine/drawing/renderer.h"
#include "engine/localization/localization.h"
#include "engine/register.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"

#include <SDL.h>
#include <chrono>
#include <random>
#include <thread>

namespace engine {

namespace fs = std::filesystem;

namespace {

constexpr float k_frameLength = 1 / 60.0f; // when the clocks are driven by hand
constexpr float k_longestFrame = 0.1f;     // after a hitch the game goes on where it was
constexpr double k_headlessSeconds = 10;
constexpr int64_t k_headlessFramesPerPicture = 60;
constexpr int k_stripColumns = 3, k_stripFrames = 12;

// Holds the loop back to the frame-rate cap and tells how long a frame took.
class Pace {
public:
    // Due times are counted from the last due time, not from waking up, so waking 1 ms late
    // doesn't shift the frames after it. The rate must not be zero, because it divides whole
    // numbers.
    float Next(int framesPerSecond) {
        // From when this frame should have begun: nobody wakes up to the moment.
        m_due += std::chrono::nanoseconds(1'000'000'000 / framesPerSecond);
        m_due = std::max(m_due, Clock::now()); // a late frame isn't made up for
        std::this_thread::sleep_until(m_due);
        const auto now = Clock::now();
        // The exchange stores this wake-up and yields the one before, so the length covers both
        // the work and the sleep between them.
        const std::chrono::duration<float> length = now - std::exchange(m_last, now);
        return std::min(length.count(), k_longestFrame);
    }

private:
    using Clock = std::chrono::steady_clock;
    // The order matters: m_due starts from m_last.
    Clock::time_point m_last = Clock::now(), m_due = m_last;
};

// Gives the scene's index, which is 0 for an empty name and the first match for a name that occurs
// twice. The subtraction works because the loop variable refers into the vector itself. An unknown
// name throws, which RunApp turns into exit code 2.
int NumberOfScene(const std::string& name, const std::vector<SceneSource>& scenes) {
    if (name.empty()) return 0;
    std::string names;
    for (const SceneSource& scene : scenes) {
        if (scene.name == name) return int(&scene - scenes.data());
        names += " " + scene.name;
    }
    throw std::invalid_argument(fmt::format("there is no scene \"{}\", only{}", name, names));
}

SystemLanguage DeviceLanguage() {
    // SDL hands over a list with the most preferred locale first, and the caller has to free it.
    // Only that first entry counts: "ja" with "JP" becomes "ja-JP", and without a country "ja-".
    SDL_Locale* const preferred = SDL_GetPreferredLocales();
    SystemLanguage language = SystemLanguage::Unknown;
    if (preferred && preferred->language)
        language = LanguageOf(fmt::format("{}-{}", preferred->language,
                                          preferred->country ? preferred->country : ""));
    SDL_free(preferred);
    return language;
}

} // namespace

class App final : Remote {
public:
    // PlaysByHand is called here before m_world exists. That works because it reads nothing but
    // m_options, which is bound by then.
    App(const Program& program, const Options& options, int firstScene)
        : m_program(program), m_options(options), m_firstScene(firstScene),
          m_window(options.headless ? Window::Kind::InMemory : Window::Kind::OnScreen,
                   program.title, options.size),
          m_world(PlaysByHand() ? World::Clocks::ByHand : World::Clocks::Real) {
        m_application.m_version = program.version;
        m_application.m_language = DeviceLanguage();
        m_application.m_wantedLanguage = options.language;
        m_application.m_orders = options.orders;
        m_application.m_hasWindow = !options.headless;
        m_application.OnLowMemory.Connect([this] { m_renderer.reset(); }); // with all pictures
        SeedChance(options.seed ? *options.seed : std::random_device()());
        if (!options.fingers.empty()) m_fingers = FingerScript(options.fingers);
    }

    // The order carries the start: the engine's classes are registered before the program's, and
    // the content folder is added before OpenSound loads the first music from it. Frame(0) takes
    // the opened scene through a frame in which no time passes, before afterFirstScene is called.
    void Run() {
        RegisterEngine();
        m_world.Get<Localization>();
        if (m_program.onReady) m_program.onReady();
        Catalogue& content = Catalogue::Get();
        content.AddFolder(ContentFolder(m_program.name));
        OpenSound();
        const Bakery bakery;
        if (m_program.beforeFirstScene) m_program.beforeFirstScene();
        m_world.SetScenes(m_program.scenes);
        m_world.LoadScene(m_firstScene);
        m_world.Frame(0);
        if (m_program.afterFirstScene) m_program.afterFirstScene();
        m_program.play ? m_program.play(*this) : Play();
        // Raised while the world still exists, so that listeners can store what they keep.
        m_application.OnPutAway.Raise();
        if (m_recording) m_recording->Save(m_options.recording);
    }

private:
    // What shall be repeatable or last for a number of frames can't follow the clock on the wall.
    bool PlaysByHand() const {
        return m_options.headless || m_options.seed || m_options.seconds ||
               !m_options.fingers.empty();
    }

    // A recording takes the place of the sound device, even with a window. A headless run without
    // one opens no device at all.
    void OpenSound() {
        SoundOutput& output = m_world.Get<SoundOutput>();
        if (!m_options.recording.empty())
            m_recording.emplace(output);
        else if (!m_options.headless)
            output.OpenDevice();
        if (!m_program.firstMusic.empty())
            output.Expect(Catalogue::Get().Load<SoundClip>(m_program.firstMusic));
    }

    // Rounding is needed because 1/60 as a float is slightly too large: 2.5 seconds come to
    // 149.99999 frames, which a plain cast would cut to 149 instead of 150. A headless run without
    // a given time lasts 600 frames.
    int64_t FrameLimit() const {
        if (!m_options.seconds && !m_options.headless) return INT64_MAX;
        return std::llround(m_options.seconds.value_or(k_headlessSeconds) / double(k_frameLength));
    }

    void Play() {
        const int64_t limit = FrameLimit();
        for (int64_t frame = 1; frame <= limit && !m_application.IsQuitting(); frame++) {
            // A headless run skips the pacing and goes as fast as it can.
            const float passed =
                m_options.headless ? k_frameLength : NextFrame(m_application.FrameRateCap());
            m_window.ReadEvents(m_devices, m_input, m_application);
            if (!m_options.headless) WaitForPlayer();
            if (m_application.IsQuitting()) break; // a hidden window has nothing to draw in
            m_fingers.Play(m_input, RealNow());
            // With clocks driven by hand the measured time is dropped, so a slow machine plays the
            // same frames as a fast one.
            Frame(PlaysByHand() ? k_frameLength : passed);
            if (IsOfStrip(limit - frame)) TakePicture();
            if (!m_options.headless || frame % k_headlessFramesPerPicture == 0) ShowPicture();
        }
        if (m_options.picture.empty()) return;
        // The final picture is taken here even after an early end. IsOfStrip leaves out the last
        // frame so that it isn't in the strip twice.
        TakePicture();
        WritePng(m_options.picture, SideBySide(m_pictures, k_stripColumns));
    }

    // When it is time for it; how long the last one took.
    float NextFrame(int framesPerSecond) {
        const float passed = m_pace.Next(framesPerSecond);
        // The target is the longer of the two times: a cap of 60 on a screen that needs 1/30
        // second per frame gives 1/30.
        m_renderer->KeepPace(passed,
                             std::max(1 / float(framesPerSecond), m_window.ScreenFrameTime()));
        return passed;
    }

    // While the player is elsewhere neither a fight nor its sounds go on.
    void WaitForPlayer() {
        const auto isAway = [&] { return !m_input.HasFocus() || m_window.IsMinimised(); };
        if (!isAway()) return;
        m_world.Get<SoundOutput>().SetPaused(true);
        while (isAway() && !m_application.IsQuitting()) {
            if (!m_window.IsMinimised()) ShowPicture(); // it may have been covered, or another size
            // With a null pointer SDL only waits and leaves the event in the queue, where
            // ReadEvents then finds it.
            SDL_WaitEvent(nullptr);
            m_window.ReadEvents(m_devices, m_input, m_application);
        }
        m_world.Get<SoundOutput>().SetPaused(false);
        // Starts the clocks afresh, or else the first frame after the break would count the time
        // away, up to k_longestFrame.
        m_pace = {};
    }

    void Frame(float seconds) {
        m_world.Frame(seconds);
        if (m_recording) m_recording->Listen(seconds);
    }

    // Here the world moves before the events are read, so they count from the next call on. With a
    // window the length sets the pace too: 0.05 seconds give 20 frames a second. It has to be
    // above zero and short enough for the rate to round to at least 1.
    bool PlayFrame(float seconds) override {
        Frame(seconds);
        if (!m_options.headless) {
            NextFrame(RoundToInt(1 / seconds));
            m_window.ReadEvents(m_devices, m_input, m_application);
            ShowPicture();
        }
        return !m_application.IsQuitting();
    }

    void SavePicture(const std::string& file) override {
        Draw();
        WritePng(file, m_renderer->ReadPicture());
    }

    // Counts back from the end. With half a second between pictures they are 30 frames apart,
    // taken when 330, 300 and so on down to 30 frames are left. That makes 11 at most, and the
    // final one fills up k_stripFrames.
    bool IsOfStrip(int64_t framesLeft) const {
        if (!m_options.strip || framesLeft == 0) return false;
        const int64_t apart = std::max(std::llround(*m_options.strip / double(k_frameLength)), 1LL);
        return framesLeft % apart == 0 && framesLeft / apart < k_stripFrames;
    }

    void Draw() {
        // There is no renderer after low memory, and a lost context makes the old one useless. The
        // atlas has to start anew before the world draws, since its pictures went with the old
        // renderer.
        if (!m_renderer || m_renderer->HasLostContext()) {
            m_renderer.emplace();
            m_world.Get<Atlas>().StartAnew();
        }
        m_world.Draw();
        m_renderer->Render(m_world.Get<DrawPasses>().Take(), ScreenSize());
    }

    void ShowPicture() {
        Draw();
        m_window.ShowPicture();
    }

    void TakePicture() {
        Draw();
        m_pictures.push_back(m_renderer->ReadPicture());
    }

    // Both are only referred to, so they have to outlive the App.
    const Program& m_program;
    const Options& m_options;
    int m_firstScene;
    Window m_window;
    std::optional<Renderer> m_renderer{std::in_place};
    World m_world;
    // These refer into m_world and must stay declared after it, as m_devices must after m_input.
    Application& m_application = m_world.Get<Application>();
    Input& m_input = m_world.Get<Input>();
    Devices m_devices{m_input};
    Pace m_pace;
    FingerScript m_fingers;
    std::vector<Pixels> m_pictures;
    std::optional<Recording> m_recording;
};

// Exit code 2 stands for a mistake in the command line, 1 for errors in the log and 0 for a run
// without any, or for the help text.
int RunApp(const Program& program, std::span<const char* const> arguments) {
    KeepNoFreedMemory();
    Options options;
    int firstScene = 0;
    try {
        options = Options::Parse(arguments);
        firstScene = NumberOfScene(options.scene, program.scenes);
    } catch (const std::invalid_argument& mistake) {
        std::fprintf(stderr, "%s\n--help tells the options\n", mistake.what());
        return 2;
    }
    if (options.help) {
        std::fputs(Options::Help(), stdout);
        return 0;
    }

    try {
        // Declared outside the branch and before the App, so that the folder is still there when
        // OnPutAway has things stored.
        std::optional<TemporaryDataFolder> forgotten; // the player's own files stay as they are
        if (options.headless || program.play)
            forgotten.emplace();
        else
            SetDataFolder(UserFolder(program.name));
        App(program, options, firstScene).Run();
    } catch (...) {
        LogCurrentException("while the program ran");
    }
    // A program that reached its end still gives 1 if an error was logged on the way.
    return Log::ErrorCount() == 0 ? 0 : 1;
}

} // namespace engine
