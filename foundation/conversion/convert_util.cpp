/*
 * Turns values into truths, texts, vectors, colours, dates and times, and chooses a conversion by
 * type code. A value that already holds a fitting type is converted directly; otherwise it usually
 * goes through ToString, and that text is parsed. The forms that Writer produces and those that
 * the readers accept therefore have to change together. Null writes itself as an empty text, so it
 * takes the same path as a blank one.
 */
#include "foundation/conversion/convert_util.h"

#include "engine/text/characters.h"
#include "foundation/numeric/quaternion_util.h"
#include "foundation/numeric/vector_util.h"
#include "foundation/text/string_util.h"

#include <fmt/format.h>

namespace Kelvane::Utility::ConvertUtil {

using std::chrono::days;

// ---- Truth

bool IsTrueText(std::string_view text) {
    return !StringUtil::Equals(text, StringUtil::Words{"", "false", "0", "off"}, true);
}

// A text held by a Value must say "true", so "1" gives false, while the numbers 1 and 0.5 give
// true. Null and dates fall through to false.
bool ToBool(const Value& value) {
    if (const auto* text = value.As<std::string>())
        return StringUtil::Equals(StringUtil::Trim(*text), "true");
    if (value.Is<bool>() || ValueIsNumericType(value)) return ToDouble(value) != 0;
    return TypeCodeOf(value) == TypeCode::Object && IsTrueText(ToString(value));
}

// ---- Texts

namespace {

// The text of each thing that a value may hold.
struct Writer {
    std::string operator()(std::monostate) const { return ""; }
    std::string operator()(bool truth) const { return truth ? "True" : "False"; }
    std::string operator()(char32_t character) const { return engine::ToUtf8({&character, 1}); }
    // Takes whatever has no overload of its own; a type added to the variant without one lands
    // here and has to be formattable by fmt.
    std::string operator()(const auto& numberOrText) const { return fmt::to_string(numberOrText); }

    std::string operator()(EnumValue value) const {
        const auto* entry = value.names->Find(value.number);
        return entry ? std::string(entry->name) : fmt::to_string(value.number);
    }

    template <VectorUtil::AnyVector V> std::string operator()(const V& v) const {
        return VectorUtil::Stringify(v);
    }
    std::string operator()(Quaternion q) const { return QuaternionUtil::Stringify(q); }
    std::string operator()(engine::Color c) const { return (*this)(ToVector4(c)); }
    // The alpha comes last here but first in a colour's number: opaque 255, 216, 74 is "#FFD84AFF"
    // as a text and 0xFFFFD84A as a number.
    std::string operator()(Color32 c) const {
        return fmt::format("#{:02X}{:02X}{:02X}{:02X}", c.r, c.g, c.b, c.a);
    }

    // hh_mm_ss gives its fields without a sign, so the sign is written once, in front: -95400
    // seconds are a day and 9000 seconds, "-1.02:30:00".
    std::string operator()(TimeSpan span) const {
        const std::chrono::hh_mm_ss time(span % days(1));
        const auto wholeDays = std::abs(span / days(1));
        return fmt::format("{}{}{:02}:{:02}:{:02}", span.count() < 0 ? "-" : "",
                           wholeDays ? fmt::format("{}.", wholeDays) : "", time.hours().count(),
                           time.minutes().count(), time.seconds().count());
    }
    std::string operator()(Date date) const {
        // floor, unlike a cast, also finds the right day before the epoch, where the count is
        // negative.
        const std::chrono::year_month_day day(floor<days>(date));
        return fmt::format("{:04}-{:02}-{:02} {}", int(day.year()), unsigned(day.month()),
                           unsigned(day.day()), (*this)(ToTime(date)));
    }

    std::string operator()(const Value::List& list) const {
        std::vector<std::string> texts;
        for (const Value& element : list) texts.push_back(ToString(element));
        return fmt::to_string(fmt::join(texts, ","));
    }
};

} // namespace

std::string ToString(const Value& value) { return std::visit(Writer(), value.held); }

std::string ToString(bool value, std::string_view sFormat) {
    const std::vector<std::string> words = StringUtil::Split(sFormat, ";");
    return words.size() < 2 ? ToString(value) : words[value ? 0 : 1];
}

char32_t ToChar(const Value& value) {
    if (ValueIsNumericType(value)) return ToUShort(value);
    // An empty text gives 0, the terminator that c_str() ends with.
    return engine::ToCharacters(ToString(value)).c_str()[0];
}

// ---- Vectors, rotations and colours

Vector4 ToVector4(const Value& value) {
    if (const auto* c = value.As<engine::Color>()) return std::bit_cast<Vector4>(*c);
    if (const auto* q = value.As<Quaternion>()) return std::bit_cast<Vector4>(*q);
    if (const auto* v = value.As<Vector4>()) return *v;
    if (const auto* v = value.As<Vector3>()) return {v->x, v->y, v->z};
    if (const auto* v = value.As<Vector2>()) return {v->x, v->y};
    if (value.Is<Color32>()) return ToVector4(ToColor(value));
    // A numeric value fills all components, so 2 gives 2,2,2,2; the text "2" is split below and
    // gives 2,0,0,0.
    if (const float all = ToSingle(value); ValueIsNumericType(value)) return {all, all, all, all};

    const auto parts = StringUtil::SplitFixedLength(ToString(value), ",", 4);
    const auto part = [&](size_t i) { return ToSingle(parts[i].value_or("")); };
    return {part(0), part(1), part(2), part(3)};
}

Vector3 ToVector3(const Value& value) {
    const Vector4 v = ToVector4(value);
    return {v.x, v.y, v.z};
}

Quaternion ToQuaternion(const Value& value) {
    // Has to come before the next check, since these vectors are objects too but hold angles, not
    // the components of a quaternion.
    if (value.Is<Vector2>() || value.Is<Vector3>()) return QuaternionUtil::Euler(ToVector3(value));
    if (TypeCodeOf(value) == TypeCode::Object) return std::bit_cast<Quaternion>(ToVector4(value));

    const std::string text = StringUtil::RemoveChar(ToString(value), ' ');
    // Without the check for an empty text, ToVector4 would give four zeros instead of a default
    // Quaternion.
    return text.empty() ? Quaternion() : std::bit_cast<Quaternion>(ToVector4(text));
}

engine::Color ToColor(const Value& value) {
    if (const auto* c = value.As<Color32>())
        return {c->r / 255.0f, c->g / 255.0f, c->b / 255.0f, c->a / 255.0f};
    if (ValueIsNumericType(value)) {
        // Keeps the low 32 bits, so -1 gives 0xFFFFFFFF, opaque white. A number below 0x01000000
        // has alpha 0.
        const auto argb = uint32_t(ToLong(value));
        return engine::Rgb(argb, float(argb >> 24) / 255);
    }
    const std::string text = ToString(value);
    if (engine::Color color; engine::ParseColor(text, color)) return color;

    const auto color = std::bit_cast<engine::Color>(ToVector4(value));
    // Three components have two commas: "1,0.5,0" becomes opaque, while "1,0.5,0,0.2" keeps its
    // alpha. An empty text is left out, so null doesn't turn into opaque black here.
    const bool lacksAlpha = !text.empty() && std::ranges::count(text, ',') < 3;
    return lacksAlpha ? color.WithAlpha(1) : color;
}

Color32 ToColor32(const Value& value) {
    // Clamps first, because ToByte gives 0 for what doesn't fit: a channel of 1.5 would be 382.5
    // and go dark instead of full.
    const auto byte = [](float channel) { return ToByte(MathUtil::Clamp01(channel) * 255); };
    const engine::Color color = ToColor(value);
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

// ---- Dates and times

// Within ten thousand years, so that no sum of them overflows and the calendar knows each date.
static TimeSpan SpanOfSeconds(int64_t count) {
    static constexpr int64_t k_most = TimeSpan(std::chrono::years(10000)).count();
    return TimeSpan(MathUtil::ClampOrDefault(count, k_most, -k_most, 0));
}

// "[-][days.]hours:minutes[:seconds]"
static TimeSpan ReadTimeSpan(std::string_view text) {
    text = StringUtil::Trim(text);
    const bool isNegative = text.starts_with('-');
    text.remove_prefix(isNegative);

    TimeSpan span{};
    // A point ends the days only when it is before the first colon. "-1.02:30" gives 86400 + 2 *
    // 3600 + 30 * 60 = 95400, negated at the end.
    if (const size_t point = text.find('.'); point < text.find(':')) {
        span = days(ToInt(text.substr(0, point)));
        text.remove_prefix(point + 1);
    }
    const auto parts = StringUtil::SplitFixedLength(text, ":", 3);
    const auto part = [&](size_t i) { return TimeSpan(ToInt(parts[i].value_or(""))); };
    span += 3600 * part(0) + 60 * part(1) + part(2);
    return SpanOfSeconds(isNegative ? -span.count() : span.count());
}

// "year-month-day [time]"
static std::optional<Date> ReadDate(std::string_view text) {
    using namespace std::chrono;
    const auto parts =
        StringUtil::SplitFixedLength(StringUtil::Trim(text), {'-', '/', ' ', 'T'}, 4);
    const auto part = [&](size_t i) { return parts[i].value_or(""); };
    // Missing or unreadable parts become 0, and no month or day is 0, so ok() turns away a text
    // like "18:30" and the callers read it as a time.
    const year_month_day date(year(ToShort(part(0))), month(ToByte(part(1))), day(ToByte(part(2))));
    if (!date.ok()) return std::nullopt;
    return local_days(date) + ReadTimeSpan(part(3));
}

// What is no date is read as a time and counted from the epoch: 86400 gives 1970-01-02.
Date ToDate(const Value& value) {
    if (const auto* date = value.As<Date>()) return *date;
    if (const auto date = ReadDate(ToString(value))) return *date;
    return Date(ToTime(value));
}

Date ToDate(const Value& day, const Value& secondsIntoDay) {
    return floor<days>(ToDate(day)) + ToTime(secondsIntoDay);
}

TimeSpan ToTime(const Value& value) {
    if (const auto* span = value.As<TimeSpan>()) return *span;
    if (const auto* date = value.As<Date>()) return *date - floor<days>(*date);
    // Must come before ReadTimeSpan, which would take the text "90" for hours instead of seconds.
    if (IsNumeric(value)) return SpanOfSeconds(ToLong(value));
    const auto date = ReadDate(ToString(value));
    return date ? ToTime(*date) : ReadTimeSpan(ToString(value));
}

int TimeOfDayToSeconds(const Value& value) {
    // The way through Date brings a negative time into the day: -3600 becomes 82800. The result is
    // from 0 to 86399.
    return int(ToTime(Date(ToTime(value) % days(1))).count());
}

// ---- By type code

TypeCode TypeCodeOf(const Value& value) {
    using enum TypeCode;
    // In the order of the variant; all behind these are objects.
    static constexpr TypeCode k_codes[] = {Empty,  Boolean, Char,     Int64,  UInt64, Single,
                                           Double, String,  DateTime, Object, Int64};
    // Goes by position, so a type inserted or moved in the variant needs the same change in
    // k_codes.
    return value.held.index() < std::size(k_codes) ? k_codes[value.held.index()] : Object;
}

Value ToPrim(const Value& value, TypeCode code) {
    if (IsWhole(code))
        return WithWholeType(code, [&]<class T>(T) { return Value(ToWhole<T>(value)); });
    switch (code) {
    case TypeCode::Boolean:
        return ToBool(value);
    case TypeCode::Char:
        return ToChar(value);
    case TypeCode::Single:
        return ToSingle(value);
    case TypeCode::Double:
    case TypeCode::Decimal:
        return ToDouble(value);
    case TypeCode::DateTime:
        return ToDate(value);
    case TypeCode::String:
        return ToString(value);
    default:
        return code == TypeCode::Object ? value : Value();
    }
}

// Tells failure from zero: "300" as a Byte is absent here, while ToPrim gives 0. Asking IsNumeric
// matters for Single, Double and Decimal, where ToPrim would give 0 for a text without a number.
std::optional<Value> TryToPrim(const Value& value, TypeCode code) {
    if (!IsSupportedType(code) || (IsNumericType(code) && !IsNumeric(value))) return std::nullopt;
    return IsWhole(code) ? TryToWhole(value, code) : ToPrim(value, code);
}

} // namespace Kelvane::Utility::ConvertUtil
