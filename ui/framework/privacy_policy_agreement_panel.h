#pragma once

#include "ui/framework/panel.h"

class HyperlinkUI;
namespace engine {
class Button;
}

// Tells what the player agrees to. Whoever rejects it leaves the game.
class PrivacyPolicyAgreementPanel final : public Kelvane::Panel {
public:
    static void Describe(engine::Fields<PrivacyPolicyAgreementPanel>& fields);
    void OnFirstFrame() override;

protected:
    void EnterImpl() override;

private:
    engine::Ref<HyperlinkUI> m_detailedText;
    engine::Ref<engine::Button> m_rejectBtn;
    engine::Ref<engine::Button> m_agreeBtn;
};
