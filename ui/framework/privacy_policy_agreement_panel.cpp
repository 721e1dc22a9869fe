/*
 * Closes the panel when the agree button is clicked and quits the game on the reject button, both
 * connected once in the first frame, while Enter sets the links through EnterImpl.
 */
#include "ui/framework/privacy_policy_agreement_panel.h"

#include "engine/fields.h"
#include "engine/ui/button.h"
#include "game/flow/startup/game_manager.h"
#include "ui/text/hyperlink_ui.h"

using ZoDirovu::GameManager;

void PrivacyPolicyAgreementPanel::Describe(engine::Fields<PrivacyPolicyAgreementPanel>& fields) {
    using P = PrivacyPolicyAgreementPanel;
    fields.Base<Panel>();
    fields.Add<&P::m_detailedText, &P::m_rejectBtn, &P::m_agreeBtn>();
}

void PrivacyPolicyAgreementPanel::OnFirstFrame() {
    m_agreeBtn->OnClicked.Connect(this, [this] { Leave(); });
    m_rejectBtn->OnClicked.Connect(this, GameManager::Quit);
}

// The text comes anew with every opening.
void PrivacyPolicyAgreementPanel::EnterImpl() {
    // A panel without its text still opens, with no links set.
    if (!m_detailedText) return;
    m_detailedText->SetLink(0, GameManager::privacyAgreementUrl);
    m_detailedText->SetLink(1, GameManager::userAgreementUrl);
}
