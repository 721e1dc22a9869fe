/*
 * Lets one tab of a group be chosen at a time. A press goes from the tag to its manager, which
 * refuses a repeat, updates the look of all tags and records the choice, after which the tag tells
 * its listeners. The manager has to be created before a tag is pressed, since it gives the tags
 * their link to it.
 */
#include "ui/widgets/tag_button.h"

#include "engine/fields.h"
#include "ui/widgets/interface_sound.h"

void BasicTagButton::Describe(engine::Fields<BasicTagButton>& fields) {
    fields.Base<CustomButton>();
    fields.Add<&BasicTagButton::m_tagIndex, &BasicTagButton::OnceEvent>();
}

void BasicTagButton::OnFirstFrame() {
    const auto choose = [this] { PointerFunc_ConfirmButtonClick(); };
    OnPointerClickEvent_Confirm.Connect(this, choose);
    OnSubmitDownEvent.Connect(this, choose);
}

void BasicTagButton::PointerFunc_ConfirmButtonClick() {
    if (CanBePEnterState) ChangeButtonState(TARGET_STATE::ON_ENTER, false);
    // The comparison is by tag index, so two tags that share one count as the same tab.
    if (!TagManager->CheckIfRepeatCurTag(m_tagIndex)) ActualChooseTagFunc();
}

void BasicTagButton::ActualChooseTagFunc() {
    // The manager records the choice before the event, so listeners already find the new tag in
    // CurChosenTag.
    TagManager->ChangeTagVisualState(*this);
    OnChooseEvent.Raise();
    if (OnceEvent) OnChooseEvent.Clear();
}

void BasicTagButton::OnPointerEnter(engine::Pointer& pointer) {
    CustomButton::OnPointerEnter(pointer);
    ExePFunc_PointerEnter();
}

void BasicTagButton::OnPointerExit(engine::Pointer& pointer) {
    CustomButton::OnPointerExit(pointer);
    ExePFunc_PointerExit();
}

// ---- TagButtonManager

void TagButtonManager::Describe(engine::Fields<TagButtonManager>& fields) {
    fields.Add<&TagButtonManager::TagButtonList>();
}

void TagButtonManager::OnCreate() {
    for (const auto& tag : TagButtonList) tag->TagManager = this;
}

void TagButtonManager::AutoFirstTagChosen() {
    if (TagButtonList.empty()) return;
    // Skips ActualChooseTagFunc, so OnChooseEvent isn't raised; the virtual call after it is the
    // tag's chance to react.
    ChangeTagVisualState(*TagButtonList[0]);
    TagButtonList[0]->OnBeAutoChosenAsFirstTag();
}

void TagButtonManager::ChangeTagVisualState(BasicTagButton& tag) {
    for (const auto& other : TagButtonList)
        other->ChangeButtonState(CustomButton::TARGET_STATE::ON_CHOOSEN, other == &tag);
    RecordCurTag(tag);
}

void TagButtonManager::RecordCurTag(BasicTagButton& tag) {
    m_curChosenTag = &tag;
    m_curChosenTagIndex = tag.TagIndex();
}

void TagButtonManager::ChooseTagByIndex(int position) {
    // A position outside the list throws, a negative one too, as it turns into a huge size_t.
    BasicTagButton& tag = *TagButtonList.at(size_t(position));
    // Takes the same path as a press, so choosing the current tag again raises no event, though
    // the sound below still plays.
    tag.PointerFunc_ConfirmButtonClick();
    m_curChosenTagIndex = tag.TagIndex();
    PlayInterfaceSound(&AudioDatabase::CommonUIEnter);
}
