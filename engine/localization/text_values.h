#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace engine {

// Something to put into a text.
class TextValue {
public:
    template <class T>
        requires std::is_arithmetic_v<T>
    TextValue(T value) {
        if constexpr (std::is_same_v<T, bool>)
            m_value = value;
        else if constexpr (std::is_integral_v<T>)
            m_value = int64_t(value);
        else
            m_value = double(value);
    }
    TextValue(std::string_view text) : m_value(std::string(text)) {}
    TextValue(const std::string& text) : m_value(text) {}
    TextValue(const char* text) : m_value(text) {}

    // As the part after the colon wants it; throws std::invalid_argument when it can't be had.
    std::string ToText(std::string_view format) const;

private:
    std::variant<bool, int64_t, double, std::string> m_value;
};

struct NamedValue {
    std::string_view name;
    TextValue value;
};

// Fills a text that a translator wrote. Values are numbered or named:
//     {0}   {total}     shortest form, at most 7 significant digits
//     {0:0} {0:0.0}     without decimals, with one
//     {0:00}            two digits at least
//     {1:yes|no}        one of two texts, for a bool
// "{{" is a brace. A place without a value is logged and stays as it is.
std::string FillText(std::string_view text, std::initializer_list<TextValue> values);
std::string FillText(std::string_view text, std::initializer_list<NamedValue> values);

} // namespace engine
