#pragma once

#include "engine/headless_scene.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/event_system.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"

namespace engine {

// A headless scene with a canvas of 1920 x 1080 units on a screen of this size, and fingers that
// know their way to a control.
class HeadlessInterface : public HeadlessScene {
public:
    ~HeadlessInterface() { SetScreenSize({1920, 1080}); }

    Canvas& canvas = Add<Canvas>();
    Input& input = world.Get<Input>();
    EventSystem& events = world.Get<EventSystem>();

    // An element, or an image with that component.
    template <class T = Image> T& AddBox(Vec2 position, Vec2 size, SceneObject* parent = nullptr) {
        T& box = Add<T>(parent ? parent : &canvas.Object());
        if constexpr (!std::derived_from<T, Element>) box.Object().template FindOrAdd<Image>();
        auto& place = Rectangle::Of(box.Object());
        place.SetAnchoredPosition(position);
        place.SetSize(size);
        return box;
    }

    Vec2 CenterOf(const Component& control) {
        world.Get<Layouts>().ArrangeChanged();
        const auto& place = Rectangle::Of(control.Object());
        return Canvas::Of(control.Object())
            ->ToScreen(control.Object().ToWorld(place.Area().Center()));
    }
    void Hold(int finger, const Component& control, Vec2 offset = {}) {
        input.PressFinger(finger, CenterOf(control) + offset);
        Frames(1);
    }
    void Slide(int finger, Vec2 to) {
        input.MoveFinger(finger, to);
        Frames(1);
    }
    void Lift(int finger) {
        input.LiftFinger(finger);
        Frames(1);
    }
    void Tap(const Component& control, int finger = 0) {
        Hold(finger, control);
        Lift(finger);
    }
};

} // namespace engine
