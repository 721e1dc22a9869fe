#pragma once

#include "engine/ref.h"

#include <algorithm>
#include <span>
#include <vector>

namespace Kelvane {

// Something is forbidden for as long as anybody wants it to be. Who asked twice lets go twice.
class BanList {
public:
    void Toggle(bool allow, const engine::Identified& requester) {
        if (!allow)
            m_requesters.push_back(&requester);
        else if (const auto found = std::ranges::find(m_requesters, engine::Identity(&requester));
                 found != m_requesters.end())
            m_requesters.erase(found);
    }
    void Clear() { m_requesters.clear(); }

    bool IsEmpty() const { return m_requesters.empty(); }
    std::span<const engine::Identity> Requesters() const { return m_requesters; }

private:
    std::vector<engine::Identity> m_requesters;
};

} // namespace Kelvane
