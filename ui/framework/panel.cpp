/*
 * Shows and hides a panel by switching its scene object, raising the signal first and running the
 * derived class's hook last.
 */
#include "ui/framework/panel.h"

#include "engine/fields.h"
#include "engine/ui/bind_children.h"
#include "foundation/flow/async_util.h"

using engine::Vec3;

namespace Kelvane::UI {

void StartClosed(engine::SceneObject& object) {
    object.SetLocalScale({0, 0, 0});
    AsyncUtil::InvokeNextFrame(
        [&object] {
            // Enter sets the scale to 1, so a panel entered before this callback runs is no longer
            // at zero and stays open.
            const bool isEntered = object.LocalScale() != Vec3{0, 0, 0};
            if (isEntered) return;
            object.SetActive(false);
            object.SetLocalScale({1, 1, 1});
        },
        &object);
}

void Panel::Describe(engine::Fields<Panel>& fields) { fields.Add<&Panel::m_defaultSubPanels>(); }

void Panel::OnCreate() {
    engine::BindChildren(*this);
    StartClosed(Object());
}

void Panel::Enter() {
    OnEnter.Raise();
    Object().SetActive(true);
    Object().SetLocalScale({1, 1, 1});
    for (const auto& panel : m_defaultSubPanels)
        if (panel) panel->Enter();
    EnterImpl();
}

void Panel::Leave() {
    OnLeave.Raise();
    Object().SetActive(false);
    LeaveImpl();
}

} // namespace Kelvane::UI
