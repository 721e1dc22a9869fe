/*
 * Turns the command line into an Options value and holds the help text. Parse goes through the
 * arguments once; an option with a value takes the next argument, and the Read functions convert
 * it or throw by way of Refuse. An option given twice keeps its last value, and one not given
 * keeps its default. Asking for help doesn't end the parsing, so a mistake after it still throws.
 */
#include "engine/app/options.h"

#include "engine/content/json.h"

#include <charconv>
#include <cstring>
#include <fmt/format.h>
#include <stdexcept>

namespace engine {

// The text is returned as it stands, line breaks and indentation included. It isn't derived from
// Parse, so a new option needs a line here and a branch there.
const char* Options::Help() {
    return R"(./play [OPTION...]  builds the game if need be and starts it

  --headless        no screen, no sound, no waiting: plays as fast as it can
  --scene NAME      starts in this scene
  --orders TEXT     for that scene; the range takes "give 1000310; wave", and lists all on "help"
  --for SECONDS     ends after so much play, 60 frames a second (headless: 10 if not told)
  --seed N          the same chance each time
  --fingers FILE    plays back touches and keys
  --picture FILE    saves the last frame as a PNG
  --strip SECONDS   makes that picture one of twelve frames, which lie so far apart
  --record FILE     saves all that sounds as a WAV file, in the place of playing it
  --language CODE   zh, ja or en, whatever the device speaks and the settings have stored
  --size WxH        of the window and the picture, 1920x1080 if not told
  --help            this text

The exit code is 0 only if nothing was logged as an error.

A file of touches has a line for each: seconds since the start, who, what, where. Places count from
the lower left corner, whole numbers are pixels, numbers with a point are fractions of the screen.

  # pushes the stick to the right, fires twice, opens the menu
  1.0  finger 0  press 0.12 0.2
  1.1  finger 0  move  0.18 0.2
  1.5  finger 1  press 1740 180
  1.6  finger 1  lift
  2.0  finger 0  lift
  2.5  key Space   press
  2.6  key Space   lift
  3.0  key Escape  press
  3.1  mouse 0     press 0.7 0.6   # moves there first; 0 is the left button
  3.2  stick Right move  0.5 -1    # of a game controller
)";
}

// Since this never returns, callers may go on as if the value were good: ReadSeconds reads its
// optional right after the check.
[[noreturn]] static void Refuse(std::string_view option, std::string_view text,
                                std::string_view wanted) {
    // For instance: --seed wants a whole number, not "x".
    throw std::invalid_argument(fmt::format("{} wants {}, not \"{}\"", option, wanted, text));
}

template <class Whole>
static Whole Read(std::string_view option, std::string_view text, std::string_view wanted) {
    Whole number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars stops at the first character it can't use, so "12a" leaves end before the end of
    // the text and is refused, as are empty text and numbers too big for the type. The check for
    // negative numbers matters for int; for unsigned types the minus sign is already an error.
    if (error != std::errc() || end != text.data() + text.size() || number < 0)
        Refuse(option, text, wanted);
    return number;
}

static double ReadSeconds(std::string_view option, std::string_view text) {
    const auto seconds = ParseNumber(text);
    // Zero is accepted.
    if (!seconds || *seconds < 0) Refuse(option, text, "a number of seconds");
    return double(*seconds);
}

static Vec2 ReadSize(std::string_view text) {
    static constexpr int k_most = 8192;
    // For "1280x720" cross is 4 and the height starts at 5. Without an x, find returns npos, to
    // which adding 1 would wrap to 0; the limit to the text's length makes the height empty
    // instead, and Read refuses it.
    const size_t cross = std::min(text.find('x'), text.size());
    const std::string_view height = text.substr(std::min(cross + 1, text.size()));
    static constexpr const char* k_wanted = "a size like 1280x720";
    const int w = Read<int>("--size", text.substr(0, cross), k_wanted);
    const int h = Read<int>("--size", height, k_wanted);
    // Read lets 0 pass, so the lower bound is checked here along with the upper one.
    if (w < 1 || h < 1 || w > k_most || h > k_most)
        throw std::invalid_argument(fmt::format("--size goes from 1x1 to {0}x{0}", k_most));
    return {float(w), float(h)};
}

static SystemLanguage ReadLanguage(std::string_view code) {
    const SystemLanguage language = LanguageOf(code);
    if (language == SystemLanguage::Unknown) Refuse("--language", code, "zh, ja or en");
    return language;
}

Options Options::Parse(std::span<const char* const> arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); i++) {
        const std::string_view name = arguments[i];
        // Takes the next argument and moves i past it, so that the loop doesn't read it as an
        // option. It must therefore be called once at most for an option, and only in the branch
        // that wants a value. An argument that begins with two dashes isn't taken: "--scene
        // --headless" complains about --scene and doesn't look for a scene named --headless. A
        // single dash passes, so "--for -1" gets as far as ReadSeconds, which refuses it.
        const auto value = [&]() -> std::string_view {
            if (i + 1 < arguments.size() && std::strncmp(arguments[i + 1], "--", 2) != 0)
                return arguments[++i];
            throw std::invalid_argument(fmt::format("{} wants a value", name));
        };
        if (name == "--headless")
            options.headless = true;
        else if (name == "--help" || name == "-h")
            options.help = true;
        else if (name == "--scene")
            options.scene = value();
        else if (name == "--orders")
            options.orders = value();
        else if (name == "--for")
            options.seconds = ReadSeconds(name, value());
        else if (name == "--seed")
            options.seed = Read<uint64_t>(name, value(), "a whole number");
        else if (name == "--fingers")
            options.fingers = value();
        else if (name == "--picture")
            options.picture = value();
        else if (name == "--strip")
            options.strip = ReadSeconds(name, value());
        else if (name == "--record")
            options.recording = value();
        else if (name == "--language")
            options.language = ReadLanguage(value());
        else if (name == "--size")
            options.size = ReadSize(value());
        else
            throw std::invalid_argument(fmt::format("there is no option \"{}\"", name));
    }
    return options;
}

} // namespace engine
