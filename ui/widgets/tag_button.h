#pragma once

#include "ui/widgets/custom_button.h"

class TagButtonManager;

// One of several tabs, of which one is chosen. Pressing that one again does nothing.
class BasicTagButton : public CustomButton {
public:
    static void Describe(engine::Fields<BasicTagButton>& fields);

    engine::Signal<> OnChooseEvent;

    int TagIndex() const { return m_tagIndex; }
    void ToggleInteractPermit(bool toggle) { SetInteractable(toggle); }

    virtual void PointerFunc_ConfirmButtonClick();
    virtual void OnBeAutoChosenAsFirstTag() {}

    void OnFirstFrame() override;
    void OnPointerEnter(engine::Pointer& pointer) override;
    void OnPointerExit(engine::Pointer& pointer) override;

protected:
    virtual void ActualChooseTagFunc();
    virtual void ExePFunc_PointerEnter() {}
    virtual void ExePFunc_PointerExit() {}

private:
    friend class TagButtonManager;

    int m_tagIndex = 0;
    bool OnceEvent = false; // its listeners are told of the first choice only
    engine::Ref<TagButtonManager> TagManager;
};

class ModuleTagButton : public BasicTagButton {};

class TagButtonManager : public engine::Component {
public:
    static void Describe(engine::Fields<TagButtonManager>& fields);

    BasicTagButton* CurChosenTag() const { return m_curChosenTag.Get(); }
    int CurChosenTagIndex() const { return m_curChosenTagIndex; } // -1 before the first choice

    void AutoFirstTagChosen();           // without telling its listeners
    void ChooseTagByIndex(int position); // in the list, whatever the tag's own index is

    // For the tags
    bool CheckIfRepeatCurTag(int tagIndex) const { return tagIndex == m_curChosenTagIndex; }
    void ChangeTagVisualState(BasicTagButton& tag);

    void OnCreate() override;

private:
    void RecordCurTag(BasicTagButton& tag);

    std::vector<engine::Ref<BasicTagButton>> TagButtonList;
    engine::Ref<BasicTagButton> m_curChosenTag;
    int m_curChosenTagIndex = -1;
};
