#include "ui/text/custom_text.h"

#include "engine/fields.h"
#include "engine/text/characters.h"

using namespace engine;

// Lines move as breaks come and go, so one pass may leave something for the next. In a column of
// one character there is always something left.
static constexpr int k_mostPasses = 4;

void CustomText::Describe(Fields<CustomText>& fields) { fields.Base<Label>(); }

void CustomText::OnLateFrame() {
    const float width = Place().Width();
    if (Text() == m_clearedText && width == m_clearedWidth) return;
    if (Text() != m_clearedText) m_givenText = Text();

    SetText(m_givenText);
    for (int pass = 0; pass < k_mostPasses; pass++) {
        std::vector<size_t> lines;
        for (const TextLayout::Line& line : Layout().Lines()) lines.push_back(line.first);
        const std::u32string_view text = Layout().Characters();
        const std::u32string cleared = MClearUpExplainMode(text, lines);
        if (cleared == text) break;
        SetText(ToUtf8(cleared));
    }
    m_clearedText = Text();
    m_clearedWidth = width;
}

namespace {

bool IsMark(char32_t c) {
    return std::u32string_view(U"！？，。《》（）()：“‘、；+·-#￥”【】/").find(c) !=
           std::u32string_view::npos;
}
bool IsOfNumber(char32_t c) { return (c >= '0' && c <= '9') || c == U'·' || c == '.'; }

class LineClearing {
public:
    explicit LineClearing(std::u32string_view text) : m_text(text), m_result(text) {}

    std::u32string Run(std::span<const size_t> lines) {
        for (size_t i = 1; i < lines.size(); i++) {
            m_at = int(lines[i]) - m_added;
            if (m_at >= int(m_text.size())) break;
            if (IsMark(At(m_at)))
                BringMarkDown();
            else if (At(m_at) == '%')
                BringNumberDown();
        }
        return std::move(m_result);
    }

private:
    // 0 before and behind the text.
    char32_t At(int index) const {
        return index >= 0 && index < int(m_text.size()) ? m_text[size_t(index)] : 0;
    }

    // Steps back from the sign that begins a line. False when there is nothing to bring down.
    bool StepBack() {
        m_at--;
        if (m_at <= 1) return false;
        if (At(m_at) != '\n') return true;
        if (size_t(m_at) < m_result.size() && m_result[size_t(m_at)] == '\n')
            m_result.erase(size_t(m_at), 1);
        return false;
    }

    void BringMarkDown() {
        if (!StepBack()) return;
        int first = m_at;
        for (; IsMark(At(first)); first--) {
            while (At(m_at) == '%') BringNumberDown();
            m_added++;
        }
        BreakAt(first);
        m_added++;
    }

    void BringNumberDown() {
        if (!StepBack()) return;
        int first = m_at;
        for (; IsOfNumber(At(first)); first--) m_percent++;
        BreakAt(m_percent > 0 ? first + 1 : first);
        m_percent = (m_percent + 1) / 2;
        m_added += m_percent + 1;
    }

    void BreakAt(int index) {
        // Where a text begins with marks only, there is nothing to break before them.
        const int place = std::min(m_offset + index, int(m_result.size()));
        if (place > 0) m_result.insert(size_t(place), 1, U'\n');
        m_offset += m_added;
    }

    std::u32string_view m_text;
    std::u32string m_result;
    int m_at = 0;
    int m_added = 0;
    int m_percent = 0;
    int m_offset = 0;
};

} // namespace

std::u32string CustomText::MClearUpExplainMode(std::u32string_view text,
                                               std::span<const size_t> MExplainTextLine) {
    return LineClearing(text).Run(MExplainTextLine);
}
