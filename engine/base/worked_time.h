#pragma once

#include <ctime>

// Of this program: others on the same machine don't count.
inline double MillisecondsWorked() { return double(std::clock()) * 1000 / CLOCKS_PER_SEC; }
