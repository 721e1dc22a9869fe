/*
 * Turns a module's raw description into the text for its present and its next level. GetFormat
 * picks a formatter by the dynamic type of the configuration and falls back to one that only adds
 * the delimiter. The choice of levels is made once, in LevelsFormatter; each constant built from
 * it supplies a function that works out the numbers for one given level.
 */
#include "game/modules/formatters.h"

#include "data/tables/equipment_data.h"
#include "engine/localization/text_values.h"
#include "game/modules/property_tasks.h"
#include "game/modules/recycle_tasks.h"

namespace ZoDirovu::ModuleStack::Formatter {

namespace {

using engine::FillText;

class DefaultFormatter final : public TaskConfigFormatter {
    std::string Format(std::string_view rawDesc, const TaskConfig&) const override {
        // The delimiter is added even without a second half, so the result has the same two-part
        // form as that of the other formatters.
        return std::string(rawDesc) + kDelimiter;
    }
};

template <class TConfig> class LevelsFormatter final : public TaskConfigFormatter {
public:
    using Fill = std::string (*)(std::string_view words, const TConfig& config, int level);

    explicit LevelsFormatter(Fill fill) : m_fill(fill) {}

    // The cast also accepts classes derived from TConfig, so the order of the checks in GetFormat
    // would matter if one handled type derived from another.
    bool Takes(const TaskConfig& config) const { return dynamic_cast<const TConfig*>(&config); }

    std::string Format(std::string_view rawDesc, const TaskConfig& any) const override {
        // The static_cast below relies on this check.
        if (!Takes(any))
            throw std::invalid_argument(fmt::format("{} 类型错误", typeid(any).name()));
        const auto& config = static_cast<const TConfig&>(any);
        // Level 0 counts as 1 here, so a node that yields 10 a level reads 10 and 20 both before
        // its purchase and at level 1.
        const int level = std::max<int>(config.CurrentLevel, 1);
        const std::string now = m_fill(rawDesc, config, level) + kDelimiter;
        return config.CurrentLevel.IsMax() ? now : now + m_fill(rawDesc, config, level + 1);
    }

private:
    Fill m_fill;
};

// For each death.
const LevelsFormatter<DeathNumberAffectPropertyTaskConfig>
    AffectPropertyFormatter([](std::string_view words, const auto& config, int level) {
        const Kelvane::LimitedFloat influence = config.InfluenceValue();
        // Only the value grows with the level: 0.05 at level 2 reads 10, while bounds of 0.02 and
        // 0.3 read 2 and 30 at each level.
        return FillText(words, {{"value", influence.Value() * float(level) * 100},
                                {"min", influence.Min() * 100},
                                {"max", influence.Max() * 100}});
    });

const LevelsFormatter<DroppingEquipmentWhenDiedTaskConfig>
    DroppingEquipmentWhenDiedFormatter([](std::string_view words, const auto& config, int level) {
        // Format can ask for a level past the top: with a MaxLevel of 1, an unbought node is asked
        // for levels 1 and 2. The min gives both the rule of level 1.
        const DroppingEquipmentRule& rule =
            config.LevelToDroppingRule().At(std::min(level, config.MaxLevel));
        EquipmentQuality best = EquipmentQuality::General;
        // Only the best quality is named, which relies on the enum's values rising with quality. A
        // rule that lists none reads as General.
        for (EquipmentQuality quality : rule.DroppingQualities()) best = std::max(best, quality);
        const auto& vocabulary = Data::EquipmentData::Instance().Vocabulary();
        return FillText(words, {{"num", *rule.LimitedDroppingNum()},
                                {"quality", vocabulary.GetQualityDesc(best)}});
    });

const LevelsFormatter<ProvideDizedevEmblemWhenDiedTaskConfig> ProvideDizedevEmblemWhenDiedFormatter(
    [](std::string_view words, const auto& config, int level) {
        return FillText(words, {engine::NamedValue{"value", level * config.ProvideNumEachLevel()}});
    });

const LevelsFormatter<RetainCurrencyConfig> RetainCurrencyProportionallyWhenDiedFormatter(
    [](std::string_view words, const auto& config, int level) {
        // The rate is a fraction and the text gets percent: 0.25 reads 25 at level 1 and 50 at
        // level 2.
        return FillText(words,
                        {engine::NamedValue{"value", float(level) * config.RetainRate() * 100}});
    });

} // namespace

const TaskConfigFormatter& TaskConfigFormatterProvider::GetFormat(const TaskConfig& config) {
    static const DefaultFormatter k_defaultFormatter;
    if (AffectPropertyFormatter.Takes(config)) return AffectPropertyFormatter;
    if (DroppingEquipmentWhenDiedFormatter.Takes(config)) return DroppingEquipmentWhenDiedFormatter;
    if (ProvideDizedevEmblemWhenDiedFormatter.Takes(config))
        return ProvideDizedevEmblemWhenDiedFormatter;
    if (RetainCurrencyProportionallyWhenDiedFormatter.Takes(config))
        return RetainCurrencyProportionallyWhenDiedFormatter;
    return k_defaultFormatter;
}

} // namespace ZoDirovu::ModuleStack::Formatter
