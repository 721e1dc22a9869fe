#include "ui/framework/confirm_choice_panel.h"

#include "engine/fields.h"
#include "foundation/objects/ui_extensions.h"
#include "foundation/text/cells.h"
#include "ui/widgets/custom_button.h"

namespace Kelvane::UI {

void ConfirmChoicePanel::Describe(engine::Fields<ConfirmChoicePanel>& fields) {
    fields.Base<Panel>();
    fields.Add<&ConfirmChoicePanel::m_titleLab, &ConfirmChoicePanel::m_rejectBtn,
               &ConfirmChoicePanel::m_confirmBtn, &ConfirmChoicePanel::m_leaveBtn>();
}

void ConfirmChoicePanel::UpdateViewData(const ConfirmChoiceSetting& setting) {
    if (Object().Active()) Leave();
    m_question++;
    DataView::UpdateViewData(setting);
}

void ConfirmChoicePanel::RefreshView() {
    m_titleLab->SetText(Setting().titleLabel);
    Bind(*m_confirmBtn, Setting().confirmLabel, Setting().confirmCallback);
    Bind(*m_rejectBtn, Setting().rejectLabel, Setting().rejectCallback);
    if (m_leaveBtn)
        UiExtensions::OverrideListener(m_leaveBtn->Find<engine::Button>()->OnClicked,
                                       {[this] { Leave(); }});
}

void ConfirmChoicePanel::Bind(TMPButton& button, const std::string& label,
                              const std::function<void()>& callback) {
    button.Object().SetActive(!StringExtensions::IsNullOrWhiteSpace(label));
    button.UpdateDisplayLab(label);
    const auto answer = [this, callback, question = m_question] {
        if (callback) callback();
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
