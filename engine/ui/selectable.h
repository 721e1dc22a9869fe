#pragma once

#include "engine/signal.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer.h"

namespace engine {

enum class ControlState { Normal, Pressed, Selected, Disabled };

// How a control shows one of its states.
struct StateLook {
    static void Describe(Fields<StateLook>& fields);

    Color tint;                 // multiplies the colour of its element
    Ref<const Picture> picture; // in place of that of its image
};

// What all controls share: they can be pressed, selected and switched off, and show it. Whoever
// overrides a hook or reaction calls the one of the base as well.
class Selectable : public Component,
                   public PressHandler,
                   public HoverHandler,
                   public SelectHandler {
public:
    static void Describe(Fields<Selectable>& fields);

    bool Interactable() const { return m_interactable; }
    void SetInteractable(bool interactable);
    bool IsInteractable() const; // switched on, and the groups around it allow it, too

    ControlState State() const;
    StateLook& Look(ControlState state); // ShowState() after changes
    void SetTarget(Element* target) { m_target = target; }
    // What shows the state: its own element or that of the child "Face" unless authored.
    Element* Target() const;
    virtual void ShowState();

    void Select(); // see EventSystem

    void OnCreate() override;
    void OnEnable() override { ShowState(); }
    void OnDisable() override;
    void OnFieldsWritten() override { ShowState(); }

    void OnPointerDown(Pointer& pointer) override;
    void OnPointerUp(Pointer& pointer) override;
    void OnPointerEnter(Pointer&) override {}
    void OnPointerExit(Pointer&) override {}
    void OnSelect() override { ShowState(); }
    void OnDeselect() override { ShowState(); }

protected:
    virtual void MakeLook(); // when there is nothing to see on it or below it

private:
    bool m_interactable = true;
    StateLook m_normal;
    StateLook m_pressed{Rgb(0xb4b4c0)};
    StateLook m_selected;
    StateLook m_disabled{Rgb(0x8c8c9c, 0.55f)};
    Ref<Element> m_target;
    bool m_isPlain = false;     // nobody has drawn it
    std::vector<int> m_fingers; // pointers that hold it
};

} // namespace engine
