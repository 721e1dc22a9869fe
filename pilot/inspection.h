#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace pilot {

// For whoever has to find out why nothing goes on: the room, who lives, what is open or banned.
std::string Situation();

// Looks at the game after each return, when the mecha stands in the hall and no window is open.
// Whatever the run has left behind is logged as an error.
class Inspection {
public:
    Inspection();     // at the first arrival
    void BeforeRun(); // when the mecha has been chosen
    void AfterRun(int run);

private:
    using Values = std::map<std::string, float>; // what is missing is 0

    static Values OfTheGame();
    static Values OfTheMecha();
    static void Compare(int run, Values before, Values now);

    Values m_game, m_mecha, m_objects;
    uint32_t m_mechaOfObjects = 0;
};

} // namespace pilot
