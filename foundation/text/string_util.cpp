#include "foundation/text/string_util.h"

namespace Kelvane::Utility::StringUtil {

static constexpr size_t k_mostPooled = 10000;

static std::vector<std::string>& Pool() {
    static std::vector<std::string> pool(10);
    return pool;
}

PooledStringBuilder::PooledStringBuilder() {
    if (Pool().empty()) return;
    m_text = std::move(Pool().back());
    Pool().pop_back();
}

PooledStringBuilder::~PooledStringBuilder() {
    m_text.clear();
    if (Pool().size() < k_mostPooled) Pool().push_back(std::move(m_text));
}

} // namespace Kelvane::Utility::StringUtil
