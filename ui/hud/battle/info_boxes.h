#pragma once

#include "ui/widgets/basic_single_button.h"

namespace engine {
class Image;
}

// Lines of text. It needs as many labels as it is given lines.
class BasicPureInfoBoxUI : public BasicUI {
public:
    static void Describe(engine::Fields<BasicPureInfoBoxUI>& fields);

    virtual void AssignTextBoxValue(std::span<const std::string> strList);

protected:
    std::vector<engine::Ref<engine::Label>> TextBoxList;
};

// One that takes from the pool as many labels as it needs.
class AutoAddPureInforBoxUI : public BasicPureInfoBoxUI {
public:
    static void Describe(engine::Fields<AutoAddPureInforBoxUI>& fields);

    void AssignTextBoxValue(std::span<const std::string> strList) override;

    void OnDespawned() override { AssignTextBoxValue({}); }

private:
    engine::Ref<engine::SceneObject> TextParent;
    engine::Ref<engine::Label> TextPre;
};

// A panel of fills for one enemy, which can hide itself while nothing changes.
class BasicEnemyUI : public BasicUI {
public:
    static void Describe(engine::Fields<BasicEnemyUI>& fields);

    void UpdateProperty(int uiIndex, float uiParam);
    void SwitchActiveState() { UIPanel->SetActive(!UIPanel->ActiveSelf()); }
    void DisappearAnim() { engine::Despawn(Object()); }

private:
    engine::Routine AutoHideTimer();

    engine::Ref<engine::SceneObject> UIPanel;
    std::vector<engine::Ref<engine::Image>> PropertyBarList;
    bool AutoHide = false;
    float ExistTime = 0;
};
