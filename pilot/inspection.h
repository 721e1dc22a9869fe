#pragma once

#include <map>
#include <string>

namespace pilot {

// Looks at the game after each return, when the mecha stands in the hall and no window is open.
// Whatever is not as at the first arrival is logged as an error.
class Inspection {
public:
    Inspection(); // at the first arrival
    void AfterRun(int run);

private:
    using Values = std::map<std::string, float>;

    static Values OfTheGame();
    static Values OfTheMecha();

    Values m_game, m_mecha;
    int m_mechaLevel;
    int m_mostObjects = 0;
};

} // namespace pilot
