/*
 * Splits a text with tags into bare characters, runs of style, links and pictures. Reader walks
 * through the text: TagAt cuts out what may be a tag, Take acts on it, and what is refused there
 * is shown as it stands. Open tags lie on a stack, from which the current style is worked out
 * afresh at each change, so tags may be closed in any order.
 */
#include "engine/text/markup.h"

#include "engine/content/json.h"
#include "engine/text/characters.h"

#include <algorithm>
#include <iterator>

namespace engine {
namespace {

struct Tag {
    std::string_view name;
    std::string_view value;
    size_t length = 0; // with its brackets; 0 when there is no tag
};

// A quoted value may hold anything, other brackets too.
Tag TagAt(std::string_view text) {
    size_t end = text.find('>');
    const size_t equals = text.find('=');
    if (end == text.npos) return {};
    // The equals sign belongs to later text, or there is none: npos is larger than any position.
    if (equals > end) return {text.substr(1, end - 1), {}, end + 1};

    std::string_view value = text.substr(equals + 1, end - equals - 1);
    if (value.starts_with('"')) {
        // The first bracket found may lie within the quotes, so the end is sought anew, right
        // behind the closing quote.
        const size_t quote = text.find('"', equals + 2);
        if (quote == text.npos || !text.substr(quote + 1).starts_with('>')) return {};
        value = text.substr(equals + 2, quote - equals - 2);
        end = quote + 1;
    }
    return {text.substr(1, equals - 1), value, end + 1};
}

class Reader {
public:
    Reader(MarkedText& marked, float size) : m_marked(marked), m_base{.size = size} {
        // Thus there is a run from character 0 on, even without tags.
        Begin(m_base);
    }

    void Read(std::string_view text) {
        while (!text.empty()) {
            const Tag tag = text[0] == '<' ? TagAt(text) : Tag{};
            if (tag.length > 0 && Take(tag))
                text.remove_prefix(tag.length);
            else
                m_marked.characters.push_back(TakeCharacter(text));
        }
    }

private:
    struct OpenTag {
        Tag tag;
        int link = -1;
    };

    bool Take(const Tag& tag) {
        if (tag.name.starts_with('/')) return Close(tag.name.substr(1));

        TextStyle style = CurrentStyle();
        if (tag.name == "sprite") {
            // A picture is a run of one character. It never goes onto the stack, so it needs no
            // closing tag.
            style.picture = int(m_marked.pictures.size());
            m_marked.pictures.emplace_back(tag.value);
            Begin(style);
            m_marked.characters.push_back(k_pictureCharacter);
            Begin(CurrentStyle());
            return true;
        }
        // The number that the link gets below, once the tag is accepted.
        const OpenTag open{tag, tag.name == "link" ? int(m_marked.links.size()) : -1};
        if (!Apply(open, style)) return false;
        if (open.link >= 0) m_marked.links.emplace_back(tag.value);
        m_open.push_back(open);
        Begin(style);
        return true;
    }

    // Ends the innermost tag of that name; those opened since go on.
    bool Close(std::string_view name) {
        const auto isSame = [&](const OpenTag& open) { return open.tag.name == name; };
        const auto found = std::find_if(m_open.rbegin(), m_open.rend(), isSame);
        // With nothing to close, these names are swallowed; others stay visible in the text.
        if (found == m_open.rend())
            return name == "color" || name == "size" || name == "b" || name == "link";
        // The base of a reverse iterator lies one behind its element, hence the step.
        m_open.erase(std::next(found).base());
        Begin(CurrentStyle());
        return true;
    }

    // False when it is no tag that makes sense.
    static bool Apply(const OpenTag& open, TextStyle& style) {
        const auto& [name, value, length] = open.tag;
        if (name == "color") {
            style.color.emplace();
            return ParseColor(value, *style.color);
        }
        if (name == "size") {
            // What is no number becomes 0, and is refused together with sizes of 0 and less.
            style.size = ParseNumber(value).value_or(0);
            return style.size > 0;
        }
        if (name == "b") return style.isBold = value.empty();
        if (name == "link") style.link = open.link;
        return name == "link";
    }

    TextStyle CurrentStyle() const {
        TextStyle style = m_base;
        // From the outermost to the innermost, so the innermost wins. Tags that Apply refuses
        // never get onto the stack.
        for (const OpenTag& open : m_open) Apply(open, style);
        return style;
    }

    void Begin(const TextStyle& style) {
        const size_t here = m_marked.characters.size();
        // A run that got no characters is replaced, so no two runs begin at the same place.
        if (!m_marked.runs.empty() && m_marked.runs.back().first == here) m_marked.runs.pop_back();
        m_marked.runs.push_back({here, style});
    }

    MarkedText& m_marked;
    TextStyle m_base;
    // Names and values in here are views into the text being read, which must outlive the reader.
    std::vector<OpenTag> m_open;
};

} // namespace

void MarkedText::Read(std::string_view text, float size) {
    characters.clear();
    runs.clear();
    links.clear();
    pictures.clear();
    Reader(*this, size).Read(text);
}

} // namespace engine
