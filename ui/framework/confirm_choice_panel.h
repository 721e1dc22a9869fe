#pragma once

#include "ui/framework/panel.h"

class TMPButton;
namespace engine {
class Image;
class Label;
class Picture;
} // namespace engine

namespace Kelvane {

namespace UI {

// A question and up to two answers. Texts are shown as they are; a blank label hides its button.
struct ConfirmChoiceSetting {
    std::string titleLabel;
    std::string confirmLabel;
    std::string rejectLabel;
    std::function<void()> confirmCallback;
    std::function<void()> rejectCallback;
};

class IConfirmChoicePanelView : public IDataView<ConfirmChoiceSetting> {
public:
    const ConfirmChoiceSetting& Setting() const { return ViewData(); }
};

// Asks the player. Each answer runs its callback, and then the panel leaves; a callback may ask the
// next question on the same panel.
class ConfirmChoicePanel : public DataView<ConfirmChoiceSetting, Panel, IConfirmChoicePanelView> {
public:
    static void Describe(engine::Fields<ConfirmChoicePanel>& fields);

    // A question that is still open counts as left.
    void UpdateViewData(const ConfirmChoiceSetting& setting) override;
    void RefreshView() override;

    // Above the answers to the present question.
    void Illustrate(const engine::Picture* confirm, const engine::Picture* reject);

protected:
    void LeaveImpl() override;

private:
    void Bind(TMPButton& button, const std::string& label, const std::function<void()>& callback);

    engine::Ref<engine::Label> m_titleLab;
    engine::Ref<TMPButton> m_rejectBtn;
    engine::Ref<TMPButton> m_confirmBtn;
    engine::Ref<engine::Image> m_rejectPicture, m_confirmPicture;
    engine::Ref<engine::SceneObject> m_leaveBtn; // closes it without an answer, if there is one
    int m_question = 0;                          // number of the one that is shown
};

} // namespace UI

using namespace UI;

} // namespace Kelvane
