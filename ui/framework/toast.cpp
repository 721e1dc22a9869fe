/*
 * Shows short messages as pooled objects that animate themselves and then despawn.
 * ToastFactory::Create spawns one from the prefab, which restarts its tween through OnSpawned,
 * then sets its text and puts it at the origin of its parent.
 */
#include "ui/framework/toast.h"

#include "engine/fields.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/image.h"

using engine::Ease;

namespace Kelvane::UI {

void Toast::Describe(engine::Fields<Toast>& fields) { fields.Add<&Toast::m_content>(); }

void Toast::OnCreate() {
    using Factory = ToastFactory;
    engine::BindChildren(*this);
    const auto y = LocalYOf(Object());
    // Runs for 3.5 seconds: 1 to rise by 15, 1.5 to hold, 1 to sink and fade. The move of zero
    // duration puts a toast that is used again back to its start.
    m_sequence = engine::Tween(this)
                     .InRealTime() // it lies above the pause window, too
                     .To(LocalPositionOf(Object()), {}, 0)
                     .To(y, Factory::moveYValue, Factory::moveDuration, Ease::OutCubic)
                     .Wait(Factory::holdDuration)
                     .To(y, 0, Factory::moveDuration)
                     .With(AlphaOf(*m_content), 0, Factory::moveDuration);
    if (auto* plate = Object().Find<engine::Image>())
        m_sequence.With(AlphaOf(*plate), 0, Factory::moveDuration);
    m_sequence.Then([this] { engine::Despawn(Object()); }).Kept();
}

void ToastFactory::Describe(engine::Fields<ToastFactory>& fields) {
    fields.Add<&ToastFactory::m_toastPrefab>();
}

void ToastFactory::OnCreate() {
    SingletonMonoClass::OnCreate();
    engine::Pool::Create("Toast", &Object());
}

engine::Pool& ToastFactory::Pool() { return *engine::Pool::Find("Toast"); }

void ToastFactory::Create(std::string_view infoText) {
    auto& toast = Pool().Spawn(*Instance()->m_toastPrefab, Instance()->Object().Position());
    toast.SetContent(infoText);
    toast.Object().SetLocalPosition({});
}

} // namespace Kelvane::UI
