#pragma once

#include "data/definitions/enums.h"
#include "engine/base/color.h"
#include "foundation/objects/singletons.h"

namespace ZoDirovu {

// What equipment of each grade is written in, and what stands beside it.
class QualityColor : public engine::Component {
public:
    engine::Color LvGeneralColor, LvGeneralGreyColor;
    engine::Color LvSuperiorColor, LvSuperiorGreyColor;
    engine::Color LvClassifiedColor, LvClassifiedGreyColor;
    engine::Color LvTitanColor, LvTitanGreyColor;

    static void Describe(engine::Fields<QualityColor>& fields);
};

// The colours that texts of one kind share on all screens. Content decides them.
//     label.SetText(ColorDef::GetColoredString("电弧", ColorDef::FixedScanColor::ChipColor));
class ColorDef : public Kelvane::SingletonMonoClass<ColorDef> {
public:
    enum class FixedScanColor {
        NormalTextColor,
        AAbLevelColor,
        FixedTalentColor,
        RandomTalentColor,
        ChipColor
    };

    engine::Color NormalTextColor;
    engine::Color AAbLevelColor; // of active skills
    engine::Color FixedTalentColor;
    engine::Color RandomTalentColor;
    engine::Color ChipColor;
    engine::Color m_PAbDesNormalColor; // descriptions of passive abilities,
    engine::Color m_PAbDesCurLvColor;  // and in them what holds at the present level
    engine::Color NormalDmg;
    engine::Color CritDmg;
    engine::Color StructHeal;
    engine::Color ShieldHeal;
    engine::Color InactivedTechColor;
    engine::Color ActivedTechColor;
    engine::Ref<QualityColor> QualityColorDef;

    static void Describe(engine::Fields<ColorDef>& fields);

    static engine::Color GetColorByQuality(EquipmentQuality quality);
    // By number, where whatever is no higher grade is the lowest.
    static engine::Color GetColorByQuality(int qualityIndex);
    static engine::Color GetGreyColorByQuality(int qualityIndex);

    static std::string GetColoredString(std::string_view str, FixedScanColor targetColor);
    static std::string GetColoredString(std::string_view str, std::string_view targetColor);
    static std::string GetColoredString(std::string_view str, engine::Color targetColor);
    static void LogColoredString(std::string_view str, engine::Color targetColor);

    // For the tags of texts: "#FFD84A".
    static std::string PAbDesNormalColor() { return Hex(Instance()->m_PAbDesNormalColor); }
    static std::string PAbDesCurLvColor() { return Hex(Instance()->m_PAbDesCurLvColor); }
    static std::string HexInactivedTechColor() { return Hex(Instance()->InactivedTechColor); }
    static std::string HexActivedTechColor() { return Hex(Instance()->ActivedTechColor); }

private:
    static std::string Hex(engine::Color color);
};

} // namespace ZoDirovu
