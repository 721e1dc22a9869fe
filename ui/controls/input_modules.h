#pragma once

#include "engine/ui/event_system.h"

// Decides what points at the interface for as long as it is switched on.
class InputModuleBase : public engine::Component, public engine::InputModule {
public:
    void OnEnable() override { Events().SetModule(this); }
    void OnDisable() override { Events().SetModule(nullptr); }

protected:
    static engine::EventSystem& Events() {
        return engine::World::Current().Get<engine::EventSystem>();
    }
};

// Touches, and nothing else.
class StandardInputModule : public InputModuleBase {
public:
    void Process() override { Events().ProcessTouches(); }
};

// The cursor of the VirtualCursorManager. The buttons "Fire1" and "Fire2" press what is under it:
// the first frame clicks, the ones after it hold, and the release lets go.
class VirtualCursorInputModule : public InputModuleBase {
public:
    enum class ActionInLastProcess {
        Null,
        ConfirmClick,
        CancelClick,
        ConfirmDown,
        ConfirmUp,
        CancelDown,
        CancelUp
    };

    ActionInLastProcess LastProcessAct() const { return m_lastProcessAct; }

    void Process() override;
    void OnDisable() override;

private:
    static constexpr int k_cursor = 0; // the pointer that hovers
    static constexpr int k_confirm = -1;
    static constexpr int k_cancel = -2;

    void Click(engine::Pointer& pointer, int id);
    void Down(engine::Pointer& pointer, int id);
    void Up(engine::Pointer& pointer, int id);
    void CheckRelease(engine::Pointer& pointer, ActionInLastProcess next);
    template <class Act> void SendAs(engine::Pointer& pointer, int id, Act act);

    ActionInLastProcess m_lastProcessAct{};
    engine::Ref<engine::SceneObject> m_pressed; // hears of the release wherever the cursor is then
};
