/*
 * Puts one question after another on the same panel. UpdateViewData leaves a question that is
 * still open, numbers the new one and hands on its data; RefreshView fills in the texts and
 * replaces the listeners of the buttons. Each answer remembers the number of its question, and
 * LeaveImpl takes the listeners off again.
 */
#include "ui/framework/confirm_choice_panel.h"

#include "engine/fields.h"
#include "engine/ui/image.h"
#include "foundation/objects/ui_extensions.h"
#include "foundation/text/cells.h"
#include "ui/widgets/custom_button.h"

namespace Kelvane::UI {

void ConfirmChoicePanel::Describe(engine::Fields<ConfirmChoicePanel>& fields) {
    fields.Base<Panel>();
    using P = ConfirmChoicePanel;
    fields.Add<&P::m_titleLab, &P::m_rejectBtn, &P::m_confirmBtn, &P::m_rejectPicture,
               &P::m_confirmPicture, &P::m_leaveBtn>();
}

void ConfirmChoicePanel::UpdateViewData(const ConfirmChoiceSetting& setting) {
    if (Object().Active()) Leave();
    // Has to change before Bind runs, which copies the number into the answers.
    m_question++;
    DataView::UpdateViewData(setting);
}

void ConfirmChoicePanel::RefreshView() {
    m_titleLab->SetText(Setting().titleLabel);
    Bind(*m_confirmBtn, Setting().confirmLabel, Setting().confirmCallback);
    Bind(*m_rejectBtn, Setting().rejectLabel, Setting().rejectCallback);
    // Removes the pictures of the question before, so Illustrate has to be called after the
    // refresh.
    Illustrate(nullptr, nullptr);
    if (m_leaveBtn)
        UiExtensions::OverrideListener(m_leaveBtn->Find<engine::Button>()->OnClicked,
                                       {[this] { Leave(); }});
}

void ConfirmChoicePanel::Illustrate(const engine::Picture* confirm, const engine::Picture* reject) {
    const auto show = [](engine::Image& image, const engine::Picture* picture) {
        image.SetEnabled(picture);
        image.SetPicture(picture);
    };
    show(*m_confirmPicture, confirm);
    show(*m_rejectPicture, reject);
}

void ConfirmChoicePanel::Bind(TMPButton& button, const std::string& label,
                              const std::function<void()>& callback) {
    button.Object().SetActive(!StringExtensions::IsNullOrWhiteSpace(label));
    button.UpdateDisplayLab(label);
    const auto answer = [this, callback, question = m_question] {
        if (callback) callback();
        // If the callback of question 1 has asked question 2, the numbers differ and the new
        // question stays open.
        if (question == m_question) Leave();
    };
    UiExtensions::OverrideListener(button.OnClicked, {answer});
}

void ConfirmChoicePanel::LeaveImpl() {
    m_confirmBtn->OnClicked.Clear();
    m_rejectBtn->OnClicked.Clear();
    if (m_leaveBtn) m_leaveBtn->Find<engine::Button>()->OnClicked.Clear();
}

} // namespace Kelvane::UI
