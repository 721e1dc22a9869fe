#pragma once

#include "ui/framework/views.h"

#include <vector>

namespace Kelvane {

namespace UI {

// A piece of a window, or a question of its own. Closed until it is entered.
class Panel : public engine::Component,
              public IUIModuleSwitcher,
              public IToggleValidState,
              public virtual IToggleVisible {
public:
    static void Describe(engine::Fields<Panel>& fields);

    void Enter() override; // again when it is open already
    void Leave() override; // its default panels stay as they are inside of it

    std::string GetName() const override { return Object().Name(); }
    void ToggleVisible(bool isVisible) override { Object().SetActive(isVisible); }
    void ToggleValidState(bool isValid) override { ToggleVisible(isValid); }

    void OnCreate() override; // derived classes call it first

protected:
    virtual void EnterImpl() {}
    virtual void LeaveImpl() {}

private:
    std::vector<engine::Ref<Panel>> m_defaultSubPanels; // entered with it
};

// What the scene shows from its start only wakes up, and is closed in the next frame.
void StartClosed(engine::SceneObject& object);

} // namespace UI

using namespace UI;

} // namespace Kelvane
