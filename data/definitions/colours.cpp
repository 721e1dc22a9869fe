#include "data/definitions/colours.h"

#include "engine/base/vec.h"
#include "engine/fields.h"

#include <fmt/format.h>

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
    return GetColorByQuality(int(quality));
}

engine::Color ColorDef::GetColorByQuality(int qualityIndex) {
    const QualityColor& colors = *Instance()->QualityColorDef;
    switch (qualityIndex) {
    case int(EquipmentQuality::Superior):
        return colors.LvSuperiorColor;
    case int(EquipmentQuality::Classified):
        return colors.LvClassifiedColor;
    case int(EquipmentQuality::Titan):
        return colors.LvTitanColor;
    default:
        return colors.LvGeneralColor;
    }
}

engine::Color ColorDef::GetGreyColorByQuality(int qualityIndex) {
    const QualityColor& colors = *Instance()->QualityColorDef;
    switch (qualityIndex) {
    case int(EquipmentQuality::Superior):
        return colors.LvSuperiorGreyColor;
    case int(EquipmentQuality::Classified):
        return colors.LvClassifiedGreyColor;
    case int(EquipmentQuality::Titan):
        return colors.LvTitanGreyColor;
    default:
        return colors.LvGeneralGreyColor;
    }
}

std::string ColorDef::GetColoredString(std::string_view str, FixedScanColor targetColor) {
    static constexpr engine::Color ColorDef::* k_colors[] = {
        &ColorDef::NormalTextColor, &ColorDef::AAbLevelColor, &ColorDef::FixedTalentColor,
        &ColorDef::RandomTalentColor, &ColorDef::ChipColor};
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
    const auto byte = [](float part) {
        return engine::RoundToInt(std::clamp(part, 0.0f, 1.0f) * 255);
    };
    return fmt::format("#{:02X}{:02X}{:02X}", byte(color.r), byte(color.g), byte(color.b));
}

} // namespace ZoDirovu
