#pragma once

#include "foundation/text/cells.h"

namespace Kelvane::Utility::StringUtil {

template <class... Texts> bool IsAnyNullOrWhiteSpace(const Texts&... texts) {
    return (StringExtensions::IsNullOrWhiteSpace(texts) || ...);
}

// A text to build in, whose memory serves the next one:
//     StringUtil::PooledStringBuilder description;
//     description->append(line);
class PooledStringBuilder {
public:
    PooledStringBuilder();
    ~PooledStringBuilder();
    PooledStringBuilder(const PooledStringBuilder&) = delete;
    PooledStringBuilder& operator=(const PooledStringBuilder&) = delete;

    std::string* operator->() { return &m_text; }
    std::string& operator*() { return m_text; }

private:
    std::string m_text;
};

} // namespace Kelvane::Utility::StringUtil
