#pragma once

#include "engine/pool.h"
#include "engine/ui/canvas.h"

#include <string>

class VirtualCursorInputModule;

// Knows the cursor of a VirtualCursorInputModule, which takes the place of all fingers. Stays over
// all scenes. The game itself gives a controller a finger among the others: see StickCursor.
class VirtualCursorManager : public engine::Component {
public:
    enum class MOVE_TYPE { FREE_MOVE, FIX_RANGE, UI_MODULE };

    static void Describe(engine::Fields<VirtualCursorManager>& fields);

    static VirtualCursorManager* VCursorMngIns() { return s_instance.Get(); }

    engine::SceneObject* VirtualCursorObj() const { return m_virtualCursorObj.Get(); }
    void SetVirtualCursorObj(engine::SceneObject* cursor) { m_virtualCursorObj = cursor; }
    engine::Vec3 GetCurrentCursorScreenPos();
    engine::Vec3 CursorScreenPos() const { return m_cursorScreenPos; } // as last asked for

    // Names of input buttons.
    const std::string& CurConfirmButtonName() const { return m_curConfirmButtonName; }
    const std::string& CurCancelButtonName() const { return m_curCancelButtonName; }
    void UpdateCurrentActionButtonName();

    MOVE_TYPE MoveType() const { return m_moveType; }
    void EnterUIModule();
    void LeaveUIModule() { m_moveType = _lastMoveType; }

    void OnScreenScaleChange();

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    static inline engine::Ref<VirtualCursorManager> s_instance;

    engine::Ref<VirtualCursorInputModule> VCursorInputMd;
    engine::Ref<engine::SceneObject> m_virtualCursorObj, CursorPre, CursorParent;
    engine::Ref<engine::Canvas> UICanvas;
    engine::Ref<engine::Camera> UICamera;
    std::string ConfirmButtonName_Mouse = "Fire1", ConfirmButtonName_Controller = "Submit";
    std::string CancelButtonName_Mouse = "Fire2", CancelButtonName_Controller = "Cancel";
    float BaseMovePrecent = 0; // of the screen

    std::string m_curConfirmButtonName = "Fire1";
    std::string m_curCancelButtonName = "Fire2";
    engine::Vec3 m_cursorScreenPos;
    engine::Vec2 m_baseMovePX;
    MOVE_TYPE m_moveType = MOVE_TYPE::FIX_RANGE;
    MOVE_TYPE _lastMoveType = MOVE_TYPE::FIX_RANGE;
};
