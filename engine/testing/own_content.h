#pragma once

#include "engine/content/catalogue.h"

#include <list>

namespace engine {

// An empty catalogue, without kinds and loaders, for as long as this lives: neither does a test
// meet what others have read, nor do they what it reads.
class OwnContent {
public:
    OwnContent() : m_others(std::exchange(Catalogue::Get(), {})) {}
    ~OwnContent() {
        static auto& s_old = *new std::list<Catalogue>; // assets outlive every world and static
        s_old.push_back(std::exchange(Catalogue::Get(), std::move(m_others)));
    }
    OwnContent(const OwnContent&) = delete;

private:
    Catalogue m_others;
};

} // namespace engine
