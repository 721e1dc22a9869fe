#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "foundation/values/limited.h"
#include "ui/framework/views.h"

namespace Kelvane {

namespace UI {

// Fills the image of its object as far as a value goes within its range.
class Gauge : public DataView<LimitedFloat> {
public:
    static void Describe(engine::Fields<Gauge>& fields);

    engine::Image& GaugeImage() const { return *m_gaugeImg; }

    using DataView::UpdateViewData;
    void UpdateViewData(float rate) { UpdateViewData(LimitedFloat(rate, 0, 1)); }
    void RefreshView() override; // ends what is played

    // Moves the fill only; the value stays as it is.
    engine::Task<> PlayWithDuration(float startVal, float endVal, float min, float max,
                                    float duration);
    engine::Task<> PlayWithRate(float startVal, float endVal, float min, float max,
                                float animRate); // fill a second

    // The least fill when there is no range, as for the shield of a mecha without one.
    virtual float ConvertToFillAmount(float cur, float min, float max) const;

    void OnCreate() override;

private:
    float m_fillAmountMin = 0; // what the ends of the range look like
    float m_fillAmountMax = 1;
    engine::Ref<engine::Image> m_gaugeImg;
    engine::Tween m_tweener;
};

} // namespace UI

using namespace UI;

} // namespace Kelvane
