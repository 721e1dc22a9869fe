#pragma once

#include "engine/class_info.h"

#include <string>
#include <vector>

namespace GraphSpace {

// What an event node sends along.
struct EventValueClass {
    int ValueType = 0;
    int intValue = 0;
    float floatValue = 0;
    std::string stringValue;
    bool boolValue = false;
    std::string guid; // of the waiting node, in the first one of a list
    static void Describe(engine::Fields<EventValueClass>& fields);
};
using EventValues = std::vector<EventValueClass>;

// One of the answers that a check takes.
struct ReceiveValueClass {
    std::string Value;
    std::string guid; // of the asking node, in the first one of a list
    static void Describe(engine::Fields<ReceiveValueClass>& fields);
};
using ReceiveValues = std::vector<ReceiveValueClass>;

} // namespace GraphSpace
