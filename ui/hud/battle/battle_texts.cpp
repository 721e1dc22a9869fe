/*
 * Moves, scales and fades the short texts that pop up in battle. A StartLife sets look and path
 * and calls BeginToFloat, which stamps the time of birth; from then on OnFrame derives scale,
 * alpha and position from the age until it gives the piece back. Subclasses shape the motion
 * through ScaleAt and Rise. Pieces are pooled, so a StartLife must set again what an earlier life
 * may have changed.
 */
#include "ui/hud/battle/battle_texts.h"

#include "data/definitions/colours.h"
#include "engine/fields.h"
#include "engine/tween/ease.h"

#include <fmt/format.h>

using ZoDirovu::ColorDef;

void FloatingText::Describe(engine::Fields<FloatingText>& fields) {
    using Self = FloatingText;
    fields.Base<BasicUI>();
    fields.Add<&Self::MyText, &Self::TargetScaleTimes, &Self::ScaleTime, &Self::DisOnYAxis,
               &Self::MoveTime>();
}

void FloatingText::BeginToFloat(std::string_view text) {
    static constexpr float k_readableSeconds = 0.8f;
    if (m_wasKeptReadable) {
        MoveTime = std::max(MoveTime, k_readableSeconds);
        ScaleTime = std::max(ScaleTime, k_readableSeconds);
    }
    MyText->SetText(text);
    m_bornAt = Now();
}

void FloatingText::KeepReadable() { m_wasKeptReadable = true; }

float FloatingText::ScaleAt(float age) const {
    return engine::Lerp(1, TargetScaleTimes, engine::Eased({}, age / ScaleTime));
}

void FloatingText::OnFrame() {
    const auto age = float(Now() - m_bornAt);
    // Returning here keeps part below 1, and a MoveTime of 0 ends the text before anything is
    // divided by it.
    if (age >= MoveTime) return engine::Despawn(Object());

    const float part = age / MoveTime, scale = ScaleAt(age);
    MyText->Object().SetLocalScale({scale, scale, scale});
    // The fade begins at half of the life: with a MoveTime of 1 s the eased value is 0 at 0.5 s,
    // 0.5 at 0.75 s and 1 at the end.
    MyText->SetColor(MyText->Color().WithAlpha(1 - engine::Eased({}, 2 * part - 1)));
    Rise(part);
}

// ---- Above actors

void BattleInfoText::Describe(engine::Fields<BattleInfoText>& fields) {
    using Self = BattleInfoText;
    fields.Base<FloatingText>();
    fields.Add<&Self::NormalFont, &Self::CritFont, &Self::NormalFontSize, &Self::CritFontSize,
               &Self::m_spread>();
}

// Places in a square from (0, 0) to (1, 1), each far from the last few: seven pellets read as seven
// numbers.
static engine::Vec2 NextPlace() {
    static constexpr engine::Vec2 k_step{0.7549f, 0.5698f}; // of the plastic number
    // Shared by all numbers, whoever they belong to. The first is at (0.7549, 0.5698), the second
    // wraps round to (0.5098, 0.1396).
    static engine::Vec2 s_place;
    s_place = {std::fmod(s_place.x + k_step.x, 1.0f), std::fmod(s_place.y + k_step.y, 1.0f)};
    return s_place;
}

void BattleInfoText::StartLife(TypeOfDmgInfo infoType, int value) {
    if (infoType == TypeOfDmgInfo::String) throw std::logic_error("a number is no message");
    ChangeTextColor(infoType);
    m_isCritical = infoType == TypeOfDmgInfo::CriticDamage;
    const engine::Vec2 place = NextPlace();
    // Sideways up to m_spread either way, upwards 0.6 to 1.5 times DisOnYAxis. The place (0.7549,
    // 0.5698) gives about 0.51 of m_spread and 1.11 of DisOnYAxis.
    m_way = {m_spread * (2 * place.x - 1), DisOnYAxis * (0.6f + 0.9f * place.y)};
    BeginToFloat(fmt::format("{}{}", infoType == TypeOfDmgInfo::NormalHeal ? "+" : "", value));
}

void BattleInfoText::StartLife(TypeOfDmgInfo infoType, std::string_view str) {
    ChangeTextColor(infoType);
    m_isCritical = false;
    m_way = {0, DisOnYAxis};
    BeginToFloat(str);
    KeepReadable();
}

void BattleInfoText::ChangeTextColor(TypeOfDmgInfo infoType) {
    const ColorDef& colors = *ColorDef::Instance();
    // Indexed by the value of TypeOfDmgInfo, so the order here must match the enum, and a fifth
    // type needs a fifth colour.
    const engine::Color byType[] = {engine::k_white, colors.CritDmg, colors.StructHeal,
                                    colors.NormalDmg};
    const bool isCritical = infoType == TypeOfDmgInfo::CriticDamage;
    MyText->SetColor(byType[size_t(infoType)]);
    MyText->SetFont(isCritical ? CritFont.Get() : NormalFont.Get());
    MyText->SetFontSize(float(isCritical ? CritFontSize : NormalFontSize));
}

// A critical hit punches out and settles.
float BattleInfoText::ScaleAt(float age) const {
    static constexpr float k_punchSeconds = 0.2f, k_settledScale = 1.8f;
    if (!m_isCritical) return FloatingText::ScaleAt(age);
    // With a TargetScaleTimes of 1.2 the text reaches 3.6 at 0.2 s and is back at 1.8 by 0.4 s.
    // ScaleTime plays no part in this.
    const float peak = 3 * TargetScaleTimes, part = age / k_punchSeconds;
    return part < 1 ? std::lerp(1.0f, peak, engine::Eased(engine::Ease::InElastic, part))
                    : std::lerp(peak, k_settledScale, engine::Eased({}, part - 1));
}

void BattleInfoText::Rise(float part) {
    static constexpr float k_start = 0.4f; // of the way: two that come at once are apart at once
    // Moves the label and not the piece, whose own position the check for repeated messages relies
    // on.
    MyText->Object().SetLocalPosition(m_way * std::lerp(k_start, 1.0f, engine::Eased({}, part)));
}

// ---- Money

void CurrencyInfoTip::Describe(engine::Fields<CurrencyInfoTip>& fields) {
    using Self = CurrencyInfoTip;
    fields.Base<FloatingText>();
    fields.Add<&Self::SecDataSprite, &Self::HESprite, &Self::SecDataColor, &Self::HEColor>();
}

void CurrencyInfoTip::StartLife(ZoDirovu::CurrencyType type, int value) {
    const bool isData = type == ZoDirovu::CurrencyType::SecrectData;
    const bool isEmblem = type == ZoDirovu::CurrencyType::DizedevEmblem;
    SecDataSprite->SetActive(isData);
    HESprite->SetActive(isEmblem);
    // For another currency both sprites are off and the text keeps the colour it had.
    if (isData || isEmblem) MyText->SetColor(isData ? SecDataColor : HEColor);
    m_start = Object().Position().XY();
    // Widened before abs, since the lowest int has no positive counterpart in an int.
    BeginToFloat(fmt::format("{}{}", value > 0 ? '+' : '-', std::abs(int64_t(value))));
    KeepReadable();
}

void CurrencyInfoTip::Rise(float part) {
    // Moves the whole piece, at an even pace, from where it stood when StartLife ran.
    Object().SetPlace(m_start + engine::Vec2{0, DisOnYAxis * part});
}
