/*
 * Maps a value within a range to the fill of an image, at once in RefreshView or over time with a
 * tween. OnCreate makes one tween that both Play methods share, so a new animation takes the place
 * of the one before.
 */
#include "ui/framework/gauge.h"

#include "engine/fields.h"

namespace Kelvane::UI {

void Gauge::Describe(engine::Fields<Gauge>& fields) {
    fields.Add<&Gauge::m_fillAmountMin, &Gauge::m_fillAmountMax>();
}

void Gauge::OnCreate() {
    m_gaugeImg = &Object().FindOrAdd<engine::Image>();
    m_tweener = engine::Tween(this).To(FillOf(*m_gaugeImg), 1, 1, engine::Ease::Linear).Kept();
    // Rests until PlayWithDuration gives it its ends and restarts it.
    m_tweener.Pause();
}

void Gauge::RefreshView() {
    if (m_tweener.IsPlaying()) m_tweener.Pause();
    const LimitedFloat& data = ViewData();
    m_gaugeImg->SetFillAmount(ConvertToFillAmount(data.Value(), data.Min(), data.Max()));
}

// Doesn't clamp cur. With fills from 0.1 to 0.9, a value of 25 between 0 and 100 gives 0.1 + 25 *
// 0.008 = 0.3.
float Gauge::ConvertToFillAmount(float cur, float min, float max) const {
    if (max == min) return m_fillAmountMin;
    return m_fillAmountMin + (cur - min) * ((m_fillAmountMax - m_fillAmountMin) / (max - min));
}

engine::Task<> Gauge::PlayWithDuration(float startVal, float endVal, float min, float max,
                                       float duration) {
    m_tweener.Retarget(ConvertToFillAmount(startVal, min, max),
                       ConvertToFillAmount(endVal, min, max), duration);
    m_tweener.Restart();
    return m_tweener.End();
}

engine::Task<> Gauge::PlayWithRate(float startVal, float endVal, float min, float max,
                                   float animRate) {
    // Measured in fill, not in units of the value: half the image at a rate of 0.25 takes 2
    // seconds, up or down. The rate has to be above 0.
    const float way =
        ConvertToFillAmount(endVal, min, max) - ConvertToFillAmount(startVal, min, max);
    return PlayWithDuration(startVal, endVal, min, max, std::abs(way) / animRate);
}

} // namespace Kelvane::UI
