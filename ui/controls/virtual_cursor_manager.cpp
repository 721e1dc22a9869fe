/*
 * Holds the one manager that VCursorMngIns returns and turns the place of its cursor into screen
 * coordinates. OnCreate sets the instance; the button names and the base step are worked out in
 * OnFirstFrame.
 */
#include "ui/controls/virtual_cursor_manager.h"

#include "engine/drawing/camera.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "ui/controls/input_modules.h"

void VirtualCursorManager::Describe(engine::Fields<VirtualCursorManager>& fields) {
    using Self = VirtualCursorManager;
    fields
        .Add<&Self::VCursorInputMd, &Self::m_virtualCursorObj, &Self::CursorPre,
             &Self::CursorParent, &Self::UICanvas, &Self::UICamera, &Self::ConfirmButtonName_Mouse,
             &Self::ConfirmButtonName_Controller, &Self::CancelButtonName_Mouse,
             &Self::CancelButtonName_Controller, &Self::BaseMovePrecent, &Self::m_moveType>();
}

void VirtualCursorManager::OnCreate() {
    s_instance = this;
    Object().KeepOverScenes();
}

void VirtualCursorManager::OnFirstFrame() {
    UpdateCurrentActionButtonName();
    OnScreenScaleChange();
}

// Without a cursor it returns zeros and leaves the stored position as it was. Without UICamera the
// canvas converts, so UICanvas has to be set then.
engine::Vec3 VirtualCursorManager::GetCurrentCursorScreenPos() {
    if (!m_virtualCursorObj) return {};
    const engine::Vec3 place = m_virtualCursorObj->Position();
    m_cursorScreenPos = UICamera ? UICamera->ToScreen(place) : UICanvas->ToScreen(place.XY());
    return m_cursorScreenPos;
}

void VirtualCursorManager::OnScreenScaleChange() {
    // A share of 0.01 on 1920 by 1080 gives (19.2, -10.8).
    m_baseMovePX = engine::ScreenSize() * engine::Vec2{BaseMovePrecent, -BaseMovePrecent};
}

void VirtualCursorManager::UpdateCurrentActionButtonName() {
    m_curConfirmButtonName = ConfirmButtonName_Mouse;
    m_curCancelButtonName = CancelButtonName_Mouse;
}

// Not to be nested: a second call before LeaveUIModule would store UI_MODULE as the type to go
// back to.
void VirtualCursorManager::EnterUIModule() {
    _lastMoveType = m_moveType;
    m_moveType = MOVE_TYPE::UI_MODULE;
}
