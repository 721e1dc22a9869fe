#pragma once

#include "engine/pool.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "foundation/objects/singletons.h"

namespace Kelvane {

namespace UI {

// A line of text that rises a little, stays, sinks back while it fades, and is gone.
class Toast : public engine::Component {
public:
    static void Describe(engine::Fields<Toast>& fields);

    void SetContent(std::string_view infoText) { m_content->SetText(infoText); }

    void OnCreate() override;
    void OnSpawned(engine::Pool&) override { m_sequence.Restart(); }

private:
    engine::Ref<engine::Label> m_content;
    engine::Tween m_sequence; // built once
};

class ToastFactory : public SingletonMonoClass<ToastFactory> {
public:
    static constexpr float holdDuration = 1.5f;
    static constexpr float moveDuration = 1;
    static constexpr float moveYValue = 15;

    static void Describe(engine::Fields<ToastFactory>& fields);

    static engine::Pool& Pool(); // toasts appear at its node
    static void Create(std::string_view infoText);

    void OnCreate() override;

private:
    engine::Ref<Toast> m_toastPrefab;
};

} // namespace UI

using namespace UI;

} // namespace Kelvane
