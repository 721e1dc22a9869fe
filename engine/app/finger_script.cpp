/*
 * Reads a script of timed inputs and plays it into Input. The constructor turns each line into a
 * time and a function that already holds its names and numbers, so bad wording is reported on
 * reading and not during play. Fractions become pixels at that moment too, so the screen size must
 * be set before. Play then moves through the lines with a single index, which relies on times that
 * never go back.
 */
#include "engine/app/finger_script.h"

#include "engine/content/json.h"
#include "engine/storage/files.h"

#include <SDL_keyboard.h>
#include <sstream>

namespace engine {

// "960" is a pixel, "0.5" the middle.
static float ReadPlace(std::istream& words, float screen) {
    std::string word;
    words >> word;
    size_t end = 0;
    // stof stops at the first foreign character: "12px" yields 12 with end at 2 of 4, and is
    // refused.
    const float number = std::stof(word, &end);
    if (end != word.size()) throw std::invalid_argument(word);
    // The point decides, not the size: "1" is one pixel, "1.0" the whole screen.
    return word.find('.') == word.npos ? number : number * screen;
}

static bool IsKey(const std::string& name) {
    // The name must come back from SDL exactly as written. SDL ignores case when it looks a name
    // up, so "space" is found but returns as "Space" and is refused.
    return name.starts_with("Pad ") ||
           SDL_GetScancodeName(SDL_GetScancodeFromName(name.c_str())) == name;
}

static std::function<void(Input&)> ReadAction(std::istream& words) {
    std::string who, name, what;
    words >> who >> name;
    // Names may have several words, so all up to the verb belongs to the name. Without a verb the
    // name swallows the rest, and none of the branches below accepts that.
    while (words >> what && what != "press" && what != "move" && what != "lift")
        name += " " + what; // "Left Shift"
    const bool isPress = what == "press";
    if (who == "key" && IsKey(name) && (isPress || what == "lift"))
        return [=](Input& input) { input.SetButton(name, isPress); };
    if (who == "stick" && what == "move") {
        const float x = ReadPlace(words, 1), y = ReadPlace(words, 1);
        return [=](Input& input) { input.SetStick(name, {x, y}); };
    }
    const bool isMouse = who == "mouse";
    if (!isMouse && who != "finger") throw std::invalid_argument(who);

    const int number = std::stoi(name);
    if (what == "lift")
        return [=](Input& input) {
            isMouse ? input.SetMouseButton(number, false) : input.LiftFinger(number);
        };
    if (!isPress && what != "move") throw std::invalid_argument(what);
    const float x = ReadPlace(words, ScreenSize().x);
    const float y = ReadPlace(words, ScreenSize().y);
    if (isMouse)
        return [=](Input& input) {
            input.MoveMouse({x, y});
            if (isPress) input.SetMouseButton(number, true);
        };
    return [=](Input& input) {
        isPress ? input.PressFinger(number, {x, y}) : input.MoveFinger(number, {x, y});
    };
}

FingerScript::FingerScript(const std::filesystem::path& file) {
    std::istringstream text(ReadFile(file));
    std::string line;
    for (int number = 1; std::getline(text, line); number++) {
        std::istringstream words(line.substr(0, line.find('#')));
        // Blank lines and pure comments are skipped, but still count for the line numbers in
        // errors.
        if ((words >> std::ws).eof()) continue;
        double time = 0;
        std::string rest;
        try {
            if (!(words >> time)) throw std::invalid_argument("time");
            m_lines.push_back({time, ReadAction(words)});
            // Words left over are an error too, such as the 5 in "1 finger 0 lift 5".
            if (words >> rest) throw std::invalid_argument(rest);
        } catch (const std::logic_error&) {
            throw ContentError(file.string(), number,
                               "expected something like \"1.5 finger 0 press 0.2 0.3\" or "
                               "\"2 key Space lift\"");
        }
        // Equal times are allowed and play in the order of the file.
        if (m_lines.size() > 1 && time < m_lines.end()[-2].time)
            throw ContentError(file.string(), number, "the times must not go back");
    }
}

void FingerScript::Play(Input& input, double now) {
    static constexpr double k_rounding = 1e-6;
    // All lines that are due play in one call. The tolerance helps a clock summed from frame
    // times, which may fall a hair short of a written time and would delay the line by a frame.
    while (m_next < m_lines.size() && m_lines[m_next].time <= now + k_rounding)
        m_lines[m_next++].play(input);
}

} // namespace engine
