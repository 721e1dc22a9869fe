#include "engine/content/json.h"

#include "engine/content/cbor.h"

#include <cmath>
#include <cstdlib>
#include <fmt/format.h>
#include <locale.h>
#include <nlohmann/json.hpp>

namespace engine {

ContentError::ContentError(const std::string& file, int line, const std::string& message)
    : std::runtime_error(fmt::format("{}:{}: {}", file, line, message)) {}

namespace {

// Walks over a text and counts its lines.
struct LineCounter {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* at;
    int* line;

    reference operator*() const { return *at; }
    LineCounter& operator++() {
        if (*at++ == '\n') ++*line;
        return *this;
    }
    LineCounter operator++(int) {
        LineCounter old = *this;
        ++*this;
        return old;
    }
    bool operator==(const LineCounter& other) const { return at == other.at; }
    bool operator!=(const LineCounter& other) const { return at != other.at; }
};

struct Broken {
    int line;
    std::string message;
};

// Builds the document and knows the way to the value at hand. A line is taken where a member's
// name or an opening bracket has been read: behind a number the parser has already looked ahead.
class Builder : public nlohmann::json_sax<Json> {
public:
    explicit Builder(const int& line, const JsonPath* wanted = nullptr)
        : m_line(line), m_wanted(wanted) {}

    Json root;
    int lineOfWanted = 1;

    bool null() override { return Put(nullptr); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(number_integer_t value) override { return Put(value); }
    bool number_unsigned(number_unsigned_t value) override { return Put(value); }
    bool number_float(number_float_t value, const string_t&) override { return Put(value); }
    bool string(string_t& value) override { return Put(std::move(value)); }
    bool binary(binary_t& value) override { return Put(std::move(value)); }

    bool start_object(size_t) override { return Open(Json::object()); }
    bool start_array(size_t) override { return Open(Json::array()); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }

    bool key(string_t& name) override {
        if (m_open.back()->contains(name))
            throw Broken{m_line, fmt::format("\"{}\" stands here twice", name)};
        m_key = name;
        Look(name);
        return true;
    }
    bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& e) override {
        const std::string_view what = e.what(); // "[json.exception...] parse error at ...: reason"
        throw Broken{m_line, std::string(what.substr(what.find(": ") + 2))};
    }

private:
    // Whoever reads further than this, level within level, runs out of stack in the end.
    static constexpr size_t k_deepest = 256;

    bool Put(Json value) {
        Place(std::move(value));
        return true;
    }
    bool Open(Json empty) {
        if (m_open.size() == k_deepest) throw Broken{m_line, "it nests too deeply"};
        if (!m_open.empty() && m_open.back()->is_array())
            Look(std::to_string(m_open.back()->size()));
        m_open.push_back(&Place(std::move(empty)));
        return true;
    }
    bool Close() {
        m_open.pop_back();
        return true;
    }
    Json& Place(Json value) {
        if (m_open.empty()) return root = std::move(value);
        Json& parent = *m_open.back();
        if (parent.is_array()) {
            parent.push_back(std::move(value));
            return parent.back();
        }
        MakeRoom(parent.get_ref<Json::object_t&>());
        return parent[m_key] = std::move(value);
    }
    // By itself an object copies all that it holds whenever it grows.
    static void MakeRoom(Json::object_t& members) {
        if (members.size() < members.capacity()) return;
        Json::object_t larger;
        larger.reserve(2 * members.size() + 4);
        for (auto& [name, value] : members) larger.emplace_back(name, std::move(value));
        members.swap(larger);
    }
    // Is this the next step on the way to the wanted value? The way is never left once a step was
    // found: members are unique.
    void Look(const std::string& step) {
        if (!m_wanted || m_found != m_open.size() - 1 || m_found >= m_wanted->size()) return;
        if ((*m_wanted)[m_found] != step) return;
        m_found++;
        lineOfWanted = m_line;
    }

    const int& m_line;
    const JsonPath* m_wanted;
    size_t m_found = 0;
    std::vector<Json*> m_open;
    std::string m_key;
};

} // namespace

Json ParseJson(std::string_view text, const std::string& file) {
    int line = 1;
    Builder builder(line);
    try {
        Json::sax_parse(LineCounter{text.data(), &line},
                        LineCounter{text.data() + text.size(), &line}, &builder);
    } catch (const Broken& broken) {
        throw ContentError(file, broken.line, broken.message);
    }
    return std::move(builder.root);
}

// The standard library of phones can't read floats with std::from_chars.
std::optional<float> ParseNumber(std::string_view text) {
    static const locale_t s_plain = newlocale(LC_ALL_MASK, "C", nullptr);
    if (text.empty() || text[0] == '+' || text.find_first_not_of("0123456789.eE+-") != text.npos)
        return {};
    const std::string whole(text);
    char* end = nullptr;
    const float number = strtof_l(whole.c_str(), &end, s_plain);
    return *end == 0 && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

Json ParseCbor(std::string_view bytes) {
    int line = 1;
    Builder builder(line);
    try {
        Json::sax_parse(bytes.begin(), bytes.end(), &builder, Json::input_format_t::cbor);
    } catch (const Broken& broken) {
        throw std::runtime_error(broken.message);
    }
    return std::move(builder.root);
}

int LineOf(std::string_view text, const JsonPath& path) {
    int line = 1;
    Builder builder(line, &path);
    Json::sax_parse(LineCounter{text.data(), &line}, LineCounter{text.data() + text.size(), &line},
                    &builder);
    return builder.lineOfWanted;
}

} // namespace engine
