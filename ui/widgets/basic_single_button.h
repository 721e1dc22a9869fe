#pragma once

#include "engine/pool.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

class UIEventListener;

// A piece of interface that comes from a pool.
class BasicUI : public engine::Selectable {
public:
    enum class TypeOfUI { Null, ComplexBox, Texts, SingleButton };

    static void Describe(engine::Fields<BasicUI>& fields);

    TypeOfUI UIType() const { return m_uiType; }
    engine::Pool* UIPool() const { return m_uiPool; }

    void OnSpawned(engine::Pool& pool) override { m_uiPool = &pool; }

protected:
    void SetUIType(TypeOfUI type) { m_uiType = type; }
    void MakeLook() override {} // bars and texts are no buttons

    std::vector<engine::Ref<engine::Label>> TotalPropertyList;

private:
    TypeOfUI m_uiType{};
    engine::Pool* m_uiPool = nullptr;
};

// A pooled button. What happens to it comes from the UIEventListener beside it, and passes a gate
// first: while the engine's button on the same object can't be used, only releases get through.
class BasicSingleButton : public BasicUI {
public:
    enum ActionState { PointerEnter = 1, Chosen = 2 };

    static void Describe(engine::Fields<BasicSingleButton>& fields);

    engine::Button* MyButtonComp() const { return m_myButtonComp.Get(); }
    bool IfPointerHasEnter() const { return m_ifPointerHasEnter; }
    bool IfHasBeenChosen() const { return m_ifHasBeenChosen; }

    virtual void ChangeButtonActionState(int actionIndex, bool toggle);
    virtual void ClearAllSelectState();
    virtual void ShowRelativeInfoBox();
    virtual void HideRelativeInfoBox();
    virtual void ToggleInteractPermit(bool toggle);
    virtual void ToggleClickPermission(bool toggle);
    virtual void ChangeButtonImageFromResource(std::string_view path);

    void ShowState() override; // the engine's button does, when there is one

    void OnCreate() override;
    void OnDespawned() override { ClearAllSelectState(); }

protected:
    virtual void ExePFunc_ConfirmButtonClick();
    virtual void ExePFunc_CancelButtonClick();
    virtual void ExePFunc_PointerEnter();
    virtual void ExePFunc_PointerExit(); // ends the press as well
    virtual void ExePFunc_ConfirmButtonDown();
    virtual void ExePFunc_ConfirmButtonUp() { PointerFunc_ConfirmButtonUp(); }
    virtual void ExePFunc_CancelButtonDown();
    virtual void ExePFunc_CancelButtonUp() { PointerFunc_CancelButtonUp(); }

    virtual void PointerFunc_ConfirmButtonClick() { ToggleEnterLook(false); }
    virtual void PointerFunc_CancelButtonClick() { ToggleEnterLook(false); }
    virtual void PointerFunc_PEnter() { ToggleEnterLook(true); }
    virtual void PointerFunc_PExit() { ToggleEnterLook(false); }
    virtual void PointerFunc_ConfirmButtonDown() {}
    virtual void PointerFunc_ConfirmButtonUp() {}
    virtual void PointerFunc_CancelButtonDown() {}
    virtual void PointerFunc_CancelButtonUp() {}

private:
    bool IsUsable() const { return !m_myButtonComp || m_myButtonComp->IsInteractable(); }
    void ToggleEnterLook(bool isShown) {
        if (CanBePEnterState) ChangeButtonActionState(PointerEnter, isShown);
    }

    bool CanBePEnterState = true;
    bool CanBeChosenState = false;
    engine::Ref<engine::Image> ImageOnPEnter, ImageOnChosen;
    engine::Ref<engine::Label> RelText, RelTextOnPEnter, RelTextOnChoose;
    engine::Ref<engine::Rectangle> MyPureInfoBox, InfoBoxShowTrans;

    engine::Ref<engine::Image> m_ButtonImage;
    engine::Ref<engine::Button> m_myButtonComp;
    engine::Ref<UIEventListener> MyEventListener;
    bool m_ifPointerHasEnter = false;
    bool m_ifHasBeenChosen = false;
};

// Calls its listeners when it is clicked, others when it is held for a while, and sounds.
class EventSingleButton : public BasicSingleButton {
public:
    static void Describe(engine::Fields<EventSingleButton>& fields);

    engine::Signal<> OnClickEvent;
    engine::Signal<> OnHoldClickEvent; // while the finger is still down

    void ClearEvent() { OnClickEvent.Clear(); }
    void OnDespawned() override;

protected:
    void PointerFunc_PEnter() override;
    void PointerFunc_ConfirmButtonClick() override;
    void PointerFunc_ConfirmButtonDown() override;
    void PointerFunc_ConfirmButtonUp() override;

private:
    engine::Routine CountHold();

    bool ClearFunAfterRun = false; // its listeners hear of one click only
    float HoldTriggerTime = 0.25f; // real seconds
    bool NeedSEAsESB = false;
    engine::RoutineHandle m_CurTimer;
};

class MachineLabUIButton : public BasicSingleButton {};

class SingleButtonWithTextColorChange : public MachineLabUIButton {
public:
    static void Describe(engine::Fields<SingleButtonWithTextColorChange>& fields);
    void ChangeButtonActionState(int actionIndex, bool toggle) override;

private:
    engine::Ref<engine::Label> TextCom;
    engine::Color AfterChangedTextColor, DefTextColor; // under a finger, and else
};

class FixTalentPoolTagButton : public MachineLabUIButton {
public:
    static void Describe(engine::Fields<FixTalentPoolTagButton>& fields);
    int TalentPoolTagIndex = 0;

protected:
    void PointerFunc_ConfirmButtonClick() override;
};
