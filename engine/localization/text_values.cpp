/*
 * Puts values into the places of a translated text. Both FillText functions hand Fill a way to
 * look values up, by number or by name; Fill walks through the text once, copies what lies between
 * the places and lets TextValue write each value in the wanted format. Errors travel as
 * std::invalid_argument up to Fill, which logs them and keeps the place as written.
 */
#include "engine/localization/text_values.h"

#include "engine/base/log.h"

#include <fmt/format.h>

namespace engine {

static std::string NumberText(double number, std::string_view format) {
    // 5.0 becomes "5" and 123456.789 "123456.8"; from 10000000 on the exponent form appears, as in
    // "1.234568e+07".
    if (format.empty()) return fmt::format("{:.7g}", number);
    if (format == "0") return fmt::format("{:.0f}", number);
    if (format == "00") return fmt::format("{:02.0f}", number);
    if (format == "0.0") return fmt::format("{:.1f}", number);
    throw std::invalid_argument(fmt::format("no number looks like \"{}\"", format));
}

std::string TextValue::ToText(std::string_view format) const {
    if (const bool* answer = std::get_if<bool>(&m_value)) {
        const size_t bar = format.find('|');
        if (bar == format.npos) throw std::invalid_argument("a yes or no needs two texts");
        // Either text may be empty: with the bar at the end, the second substr starts at size(),
        // which is allowed.
        return std::string(*answer ? format.substr(0, bar) : format.substr(bar + 1));
    }
    if (const double* number = std::get_if<double>(&m_value)) return NumberText(*number, format);
    // Without a format an integer avoids the detour through double and keeps all its digits.
    if (const int64_t* number = std::get_if<int64_t>(&m_value))
        return format.empty() ? std::to_string(*number) : NumberText(double(*number), format);
    return std::get<std::string>(m_value);
}

template <class FindValue> static std::string Fill(std::string_view text, FindValue findValue) {
    std::string filled;
    while (!text.empty()) {
        // With no brace left, the rest is copied in one go.
        const size_t open = std::min(text.find('{'), text.size());
        filled += text.substr(0, open);
        text.remove_prefix(open);
        if (text.starts_with("{{")) {
            filled += '{';
            text.remove_prefix(2);
            continue;
        }
        const size_t close = text.find('}');
        // Adding 1 to npos would give 0, so a brace that is never closed takes all the rest as its
        // place.
        const std::string_view place = text.substr(0, close == text.npos ? close : close + 1);
        // Cut off before it is filled, so the loop also moves on after an error, and inserted
        // values are never searched for braces.
        text.remove_prefix(place.size());
        if (place.empty()) break;

        // For a lone "{" the length wraps round to the largest number, and substr cuts it down to
        // nothing.
        const std::string_view inside = place.substr(1, place.size() - 2);
        const size_t colon = std::min(inside.find(':'), inside.size());
        // "2:00" splits into "2" and "00"; without a colon the format is empty.
        const std::string_view format = inside.substr(std::min(colon + 1, inside.size()));
        try {
            const TextValue* value = findValue(inside.substr(0, colon));
            if (!value) throw std::invalid_argument("there is no such value");
            filled += value->ToText(format);
        } catch (const std::invalid_argument& problem) {
            LogError("{} can't be filled: {}", place, problem.what());
            filled += place;
        }
    }
    return filled;
}

std::string FillText(std::string_view text, std::initializer_list<TextValue> values) {
    return Fill(text, [&](std::string_view name) -> const TextValue* {
        // Names are compared as text, so "{00}" doesn't find value 0.
        for (size_t i = 0; i < values.size(); i++)
            if (name == std::to_string(i)) return values.begin() + i;
        return nullptr;
    });
}

std::string FillText(std::string_view text, std::initializer_list<NamedValue> values) {
    return Fill(text, [&](std::string_view name) -> const TextValue* {
        for (const NamedValue& value : values)
            if (name == value.name) return &value.value;
        return nullptr;
    });
}

} // namespace engine
