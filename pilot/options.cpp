/*
 * Turns the words of the command line into Options. Parse goes through them from left to right,
 * takes a value where an option needs one, and throws at the first mistake with a message for the
 * user. An option given twice keeps its last value.
 */
#include "pilot/options.h"

#include <algorithm>
#include <charconv>
#include <fmt/format.h>
#include <stdexcept>

namespace pilot {

// The defaults named here are written by hand and have to match those in Options.
const char* Options::Help() {
    return R"(tools/pilot [OPTION...]  plays whole runs of the game by fingers, as fast as it can

  --seed N       the same seed gives the same runs (1)
  --runs N       so many, one after another, with what it has earned (1)
  --style NAME   careful: dodges, minds its heat, uses its skills (if not told)
                 clumsy: a first-time player
                 unhurt: careful, and cannot die
  --restless     pauses, looks at map and workshop, taps anywhere, stutters and gives up
  --mecha ID     is given that mecha, and pilots it: 1001 is the Mule
  --fps N        30 or 60 frames a second (60)
  --save FOLDER  begins with what was earned there, in the place of a new save
  --keep FOLDER  leaves there what it has earned
  --film FOLDER  a picture at every five seconds, and of every window
  --record FILE  all that sounds, as a WAV file: 10 MB a minute
  --size WxH     of the window and the pictures, 1920x1080 if not told
  --watch        in a window, at the speed of life
  --help         this text

It prints a line for each run. The exit code is 0 only if it was never stuck, found the game as it
should be after each return, and nothing was logged as an error.
)";
}

// The whole text has to be the number: 12x fails because the reading ends before the x, and a
// number too large for the type fails by its error. With a least of 1, a 0 is refused too. For the
// unsigned types a minus sign isn't read at all.
template <class Number> static Number AtLeast(Number least, std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    if (error != std::errc() || end != text.end() || number < least)
        throw std::invalid_argument(
            fmt::format("\"{}\" is no whole number from {} on", text, least));
    return number;
}

static int FrameRate(std::string_view text) {
    if (text == "30") return 30;
    if (text == "60") return 60;
    throw std::invalid_argument(fmt::format("the game has 30 or 60 frames a second, not {}", text));
}

static Style StyleCalled(std::string_view name) {
    const auto* style = std::ranges::find(k_styles, name, &Style::name);
    if (style == std::end(k_styles))
        throw std::invalid_argument(fmt::format("there is no style \"{}\"", name));
    return *style;
}

Options Options::Parse(std::span<const char* const> arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); i++) {
        const std::string_view name = arguments[i];
        // Called only by the options that need a value. It moves i on, so that the loop doesn't
        // take the value for an option. What begins with two dashes is no value: in "--save --keep
        // out" it is --save that complains. A single dash passes, so -5 gets as far as AtLeast.
        const auto value = [&]() -> std::string_view {
            if (i + 1 < arguments.size() && !std::string_view(arguments[i + 1]).starts_with("--"))
                return arguments[++i];
            throw std::invalid_argument(fmt::format("{} wants a value", name));
        };
        // Folders, file and size are taken as they stand, while numbers, frame rate and style are
        // checked at once.
        if (name == "--seed")
            options.seed = AtLeast<uint64_t>(0, value());
        else if (name == "--runs")
            options.runs = AtLeast(1, value());
        else if (name == "--style")
            options.style = StyleCalled(value());
        else if (name == "--restless")
            options.isRestless = true;
        else if (name == "--mecha")
            options.mecha = AtLeast<uint32_t>(1, value());
        else if (name == "--fps")
            options.frameRate = FrameRate(value());
        else if (name == "--save")
            options.save = value();
        else if (name == "--keep")
            options.keep = value();
        else if (name == "--film")
            options.film = value();
        else if (name == "--record")
            options.recording = value();
        else if (name == "--size")
            options.size = value();
        else if (name == "--watch")
            options.isWatched = true;
        else if (name == "--help" || name == "-h")
            options.help = true;
        else
            throw std::invalid_argument(fmt::format("there is no option \"{}\"", name));
    }
    return options;
}

} // namespace pilot
