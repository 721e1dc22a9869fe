/*
 * Fills boxes with lines of text and shows an enemy's properties as fills. AssignTextBoxValue
 * writes one label per line; the growing box first matches its labels to the lines and then leaves
 * the writing to its base. BasicEnemyUI glides a fill to its new value and, with AutoHide on,
 * hides its panel after a quiet time.
 */
#include "ui/hud/battle/info_boxes.h"

#include "engine/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "ui/manager/ui_manager.h"

void BasicPureInfoBoxUI::Describe(engine::Fields<BasicPureInfoBoxUI>& fields) {
    fields.Base<BasicUI>();
    fields.Add<&BasicPureInfoBoxUI::TextBoxList>();
}

void BasicPureInfoBoxUI::AssignTextBoxValue(std::span<const std::string> strList) {
    // More lines than labels make at() throw; labels beyond the last line keep their old text.
    for (size_t i = 0; i < strList.size(); i++) TextBoxList.at(i)->SetText(strList[i]);
}

void AutoAddPureInforBoxUI::Describe(engine::Fields<AutoAddPureInforBoxUI>& fields) {
    fields.Base<BasicPureInfoBoxUI>();
    fields.Add<&AutoAddPureInforBoxUI::TextParent, &AutoAddPureInforBoxUI::TextPre>();
}

void AutoAddPureInforBoxUI::AssignTextBoxValue(std::span<const std::string> strList) {
    // One of the two loops at most has work to do, and after them there are as many labels as
    // lines, as the base needs. An empty list, as given by OnDespawned, hands back the spawned
    // labels.
    while (TextBoxList.size() < strList.size()) {
        auto& line = UIManager::Instance()->UIPool().Spawn(TextPre->Object(), TextParent.Get());
        TextBoxList.push_back(line.Find<engine::Label>());
    }
    for (; TextBoxList.size() > strList.size(); TextBoxList.pop_back()) {
        engine::SceneObject& line = TextBoxList.back()->Object();
        IsSpawned(line) ? engine::Despawn(line) : line.SetActive(false); // it came with the box
    }
    BasicPureInfoBoxUI::AssignTextBoxValue(strList);
}

void BasicEnemyUI::Describe(engine::Fields<BasicEnemyUI>& fields) {
    using Self = BasicEnemyUI;
    fields.Base<BasicUI>();
    fields.Add<&Self::UIPanel, &Self::PropertyBarList, &Self::AutoHide, &Self::ExistTime>();
}

void BasicEnemyUI::UpdateProperty(int uiIndex, float uiParam) {
    // A negative index turns into a huge size_t and fails this test like one past the end. The
    // panel is still shown and its timer restarted.
    if (size_t(uiIndex) < PropertyBarList.size())
        engine::Tween(this).To(FillOf(*PropertyBarList[size_t(uiIndex)]), uiParam, 0.3f);
    if (!AutoHide) return;
    UIPanel->SetActive(true);
    // Without this, the timer of an earlier change would switch the panel off too soon.
    StopRoutines();
    Start(AutoHideTimer());
}

engine::Routine BasicEnemyUI::AutoHideTimer() {
    co_await engine::Seconds(double(ExistTime));
    SwitchActiveState();
}
