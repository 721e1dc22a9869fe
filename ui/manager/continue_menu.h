#pragma once

#include "engine/component.h"

class CustomButton;

// A last question for a launch whose clip asks for it in place of starting the run itself. Both
// answers start the run; who says no has the game saved first.
class ContinueMenu : public engine::Component {
public:
    static void Describe(engine::Fields<ContinueMenu>& fields);

    static void ShowContinueMenu();
    void OnConfirmContinue() { ClosePanel(); }
    void OnRejectContinue();

    void OnCreate() override;

private:
    void ClosePanel();
    void Show(bool isShown);

    static inline engine::Ref<ContinueMenu> Ins;

    engine::Ref<CustomButton> BtnConfirm, BtnReject;
};
