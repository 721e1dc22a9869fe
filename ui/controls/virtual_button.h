#pragma once

#include "engine/ui/button.h"
#include "foundation/objects/singletons.h"
#include "ui/controls/group_element.h"
#include "ui/framework/views.h"

#include <optional>

// A round button on the play field. It knows how long it has been held, and locks the other
// controls of its touch group meanwhile. Found by its class: VirtualButton::Get<DissHeatButton>().
class VirtualButton : public Kelvane::SelfCollectionButton<VirtualButton, engine::Button>,
                      public virtual Kelvane::IToggleVisible {
public:
    static void Describe(engine::Fields<VirtualButton>& fields);

    engine::Signal<> OnPointDown;

    bool IsTouching() const { return m_touchStartupTime.has_value(); }
    float TouchDruation() const; // in real seconds; 0 while it is not held

    void ToggleVisible(bool isVisible) override { Object().SetActive(isVisible); }
    void ShowState() override; // pale while it can't be used

    // A release that is marked as cancelled was not the player's: derived classes act on nothing.
    void OnPointerDown(engine::Pointer& pointer) override;
    void OnPointerUp(engine::Pointer& pointer) override;

protected:
    void AwakeImpl() override;
    void MakeLook() override;

private:
    int m_groupId = GroupElement::DefaultGroupId;
    std::optional<GroupElement> m_groupElement;
    std::optional<double> m_touchStartupTime;
};
