/*
 * Looks up the colours that content has set on the ColorDef singleton and wraps texts in colour
 * tags. Grades go through GradeOf, which gives a pair of member pointers to be applied to the
 * QualityColor in use, so QualityColorDef has to be set before a grade is asked for. The
 * GetColoredString overloads end in the one that takes text for the colour, after Hex has turned a
 * Color into its digits.
 */
#include "data/definitions/colours.h"

#include "engine/base/vec.h"
#include "engine/fields.h"

namespace ZoDirovu {

void QualityColor::Describe(engine::Fields<QualityColor>& fields) {
    using Q = QualityColor;
    fields.Add<&Q::LvGeneralColor, &Q::LvGeneralGreyColor, &Q::LvSuperiorColor,
               &Q::LvSuperiorGreyColor, &Q::LvClassifiedColor, &Q::LvClassifiedGreyColor,
               &Q::LvTitanColor, &Q::LvTitanGreyColor>();
}

void ColorDef::Describe(engine::Fields<ColorDef>& fields) {
    using C = ColorDef;
    fields.Add<&C::NormalTextColor, &C::AAbLevelColor, &C::FixedTalentColor, &C::RandomTalentColor,
               &C::ChipColor, &C::m_PAbDesNormalColor, &C::m_PAbDesCurLvColor, &C::NormalDmg,
               &C::CritDmg, &C::StructHeal, &C::ShieldHeal, &C::InactivedTechColor,
               &C::ActivedTechColor, &C::QualityColorDef>();
}

engine::Color ColorDef::GetColorByQuality(EquipmentQuality quality) {
    if (quality < EquipmentQuality::General || quality > EquipmentQuality::Titan)
        throw std::invalid_argument(fmt::format("quality {} has no colour", int(quality)));
    // The cast chooses the overload by number; without it the function would call itself. That
    // overload takes an unknown grade for the lowest, which is why the range is checked first.
    return GetColorByQuality(int(quality));
}

namespace {
struct Grade {
    engine::Color QualityColor::* color;
    engine::Color QualityColor::* grey;
};
} // namespace

static const Grade& GradeOf(int qualityIndex) {
    using Q = QualityColor;
    // The order has to follow the enum, numbered without gaps from General. General + 2 gives
    // place 2, Classified; a place of -1 or 4 falls back to 0.
    static constexpr Grade k_grades[] = {
        {&Q::LvGeneralColor, &Q::LvGeneralGreyColor},
        {&Q::LvSuperiorColor, &Q::LvSuperiorGreyColor},
        {&Q::LvClassifiedColor, &Q::LvClassifiedGreyColor},
        {&Q::LvTitanColor, &Q::LvTitanGreyColor},
    };
    const int place = qualityIndex - int(EquipmentQuality::General);
    return k_grades[place >= 0 && place < int(std::size(k_grades)) ? place : 0];
}

engine::Color ColorDef::GetColorByQuality(int qualityIndex) {
    return Instance()->QualityColorDef.Get()->*GradeOf(qualityIndex).color;
}

engine::Color ColorDef::GetGreyColorByQuality(int qualityIndex) {
    return Instance()->QualityColorDef.Get()->*GradeOf(qualityIndex).grey;
}

std::string ColorDef::GetColoredString(std::string_view str, FixedScanColor targetColor) {
    static constexpr engine::Color ColorDef::* k_colors[] = {
        &ColorDef::NormalTextColor, &ColorDef::AAbLevelColor, &ColorDef::FixedTalentColor,
        &ColorDef::RandomTalentColor, &ColorDef::ChipColor};
    // A negative value becomes a huge size_t, so one comparison covers both ends. The table above
    // has to keep the order of FixedScanColor.
    const auto place = size_t(targetColor);
    if (place >= std::size(k_colors)) return GetColoredString(str, "");
    return GetColoredString(str, Instance()->*k_colors[place]);
}

std::string ColorDef::GetColoredString(std::string_view str, std::string_view targetColor) {
    return fmt::format("<color={}>{}</color>", targetColor, str);
}

std::string ColorDef::GetColoredString(std::string_view str, engine::Color targetColor) {
    return GetColoredString(str, Hex(targetColor));
}

void ColorDef::LogColoredString(std::string_view str, engine::Color targetColor) {
    engine::LogInfo("{}", GetColoredString(str, targetColor));
}

std::string ColorDef::Hex(engine::Color color) {
    // Without the clamp, 1.2 would give 306 and three digits, 132. Parts of 1, 0.847 and 0.29 give
    // 255, 216 and 74, which is #FFD84A. Alpha is dropped.
    const auto byte = [](float part) {
        return engine::RoundToInt(std::clamp(part, 0.0f, 1.0f) * 255);
    };
    return fmt::format("#{:02X}{:02X}{:02X}", byte(color.r), byte(color.g), byte(color.b));
}

} // namespace ZoDirovu
