#pragma once

#include "engine/content/asset.h"

#include <array>
#include <map>
#include <string_view>

namespace engine {

// The names of the 32 layers and which ones meet: the content file "Layers.layers.json". Two
// layers meet when either side names the other.
class Layers : public Asset {
public:
    static constexpr int k_count = 32;

    static void Describe(Fields<Layers>& fields);
    static int Number(std::string_view name); // -1 for an unknown one
    static const std::string& Name(int number);
    static uint32_t MeetsMask(int number); // one bit for each layer that it meets

    void OnLoaded() override;

private:
    std::map<std::string, int> m_numbers;
    std::map<std::string, std::vector<std::string>> m_meetings;
};

} // namespace engine
