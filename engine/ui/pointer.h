#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

#include <optional>
#include <vector>

namespace engine {

// One finger on the interface, from its press until it is lifted: a touch, a held key, the virtual
// cursor.
struct Pointer {
    int id = 0;    // 0 or more; only those of a virtual cursor are negative
    Vec2 position; // pixels of the screen
    Vec2 pressPosition;
    double pressTime = 0;      // real
    int clickCount = 0;        // quick ones on the same spot
    Ref<SceneObject> hit;      // topmost under it now
    Ref<SceneObject> pressHit; // topmost when it was pressed
    bool isCancelled = false;  // the release that is told was not the player's: act on nothing
    bool isKey = false;        // it has no place of its own, but goes to its control

    bool Holds() const { return !pressed.empty() || !dragged.empty(); } // a control
    float FullDrag() const;                                             // see DragHandler

private:
    friend class EventSystem;

    using Listeners = std::vector<Ref<Component>>;
    Listeners entered; // from the inside out
    Listeners pressed;
    Listeners clicked; // will be, when it is lifted on them
    Listeners dragged;
    bool isDragging = false;
    bool isTouch = false;
    bool isOver = false;
};

// What components hear of pointers when they have these among their bases. A press, click or drag
// goes to the topmost object under the finger or its nearest parent that listens to it; disabled
// components don't listen.
//
// A finger that is lifted from a control sends up, click and exit, in this order. A control that is
// hidden, disabled or despawned gets its release while it still works, and no click.
class PressHandler {
public:
    virtual ~PressHandler() = default;
    virtual void OnPointerDown(Pointer& pointer) = 0;
    virtual void OnPointerUp(Pointer& pointer) = 0; // wherever the finger is by then
};

class ClickHandler {
public:
    virtual ~ClickHandler() = default;
    virtual void OnPointerClick(Pointer& pointer) = 0; // pressed and released on it
    virtual bool TakesClicks() const { return true; }  // asked at the press and at the release
};

class HoverHandler {
public:
    virtual ~HoverHandler() = default;
    virtual void OnPointerEnter(Pointer& pointer) = 0; // it or something in it
    virtual void OnPointerExit(Pointer& pointer) = 0;
};

// Drags stay with the object on which they began, and that with the finger: others don't press it
// meanwhile. They begin with the first move, on a control inside of the object only after a clear
// one, which then takes the press from it.
class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual void OnGrasp(Pointer&) {} // the press, before any move
    virtual void OnBeginDrag(Pointer&) {}
    virtual void OnDrag(Pointer& pointer) = 0;
    virtual void OnEndDrag(Pointer&) {}
    // How many pixels a stick moves at most: keys drag it so far.
    virtual float FullDrag() const { return 100; }
    // Where on the screen keys take hold of it; in its middle unless it knows better.
    virtual std::optional<Vec2> Grip() const { return {}; }
};

class ScrollHandler {
public:
    virtual ~ScrollHandler() = default;
    virtual void OnScroll(float notches) = 0; // of the wheel, with the mouse over it; up is more
};

class SelectHandler {
public:
    virtual ~SelectHandler() = default;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

class SubmitHandler {
public:
    virtual ~SubmitHandler() = default;
    virtual void OnSubmit() = 0; // the confirm key, while it is selected
};

} // namespace engine
