#pragma once

#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace engine {

// Shows the chosen one of several texts, and all of them to choose from when it is clicked.
class Dropdown : public Selectable, public ClickHandler, public SubmitHandler {
public:
    static void Describe(Fields<Dropdown>& fields);

    Signal<int> OnValueChanged;

    int Value() const { return m_value; }
    void SetValue(int value);
    void SetOptions(std::vector<std::string> options);
    const std::vector<std::string>& Options() const { return m_options; }

    void Show();
    void Hide();
    bool IsShown() const { return m_list != nullptr; }

    void OnEnable() override;
    void OnDisable() override;
    bool TakesClicks() const override { return IsInteractable(); }
    void OnPointerClick(Pointer&) override { Show(); }
    void OnSubmit() override {
        if (IsInteractable()) Show();
    }

protected:
    // Makes the list from its template, on a canvas of its own above the neighbours.
    virtual SceneObject& CreateDropdownList(SceneObject& source);
    void MakeLook() override;

private:
    void ShowValue();
    void FillIn(SceneObject& first); // a copy of it for every option

    std::vector<std::string> m_options;
    int m_value = 0;
    Ref<Label> m_caption; // the child "Caption" unless authored
    // Inactive; its first button is copied for every option. The child "Template" unless authored.
    Ref<SceneObject> m_template;

    Ref<SceneObject> m_list;
    Ref<SceneObject> m_around;
};

} // namespace engine
