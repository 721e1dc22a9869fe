/*
 * Turns wishes into touches on the game's screen and plays the game frame by frame. A control is
 * found by its name, its middle becomes a point on the screen, and a finger of its own for
 * walking, firing or tapping goes there. The touches themselves let no time pass: Frame does that,
 * and Wait repeats Frame.
 */
#include "pilot/hands.h"

#include "engine/app/app.h"
#include "engine/base/worked_time.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "ui/controls/player_sticks.h"

namespace pilot {

using engine::SceneObject;
using engine::World;

static engine::Input& Screen() { return World::Current().Get<engine::Input>(); }

static Vec2 CenterOf(SceneObject& control) {
    World::Current().Get<engine::Layouts>().ArrangeChanged();
    const Vec2 middle = engine::Rectangle::Of(control).Area().Center();
    return engine::Canvas::Of(control)->ToScreen(control.ToWorld(middle));
}

void Hands::Frame(float seconds) {
    const double before = engine::MillisecondsWorked();
    if (!m_game.PlayFrame(seconds)) throw ProgramEnded();
    // Taken before the callback runs, so that what the callback does isn't counted as the game's
    // work.
    m_frameWork = engine::MillisecondsWorked() - before;
    m_played += double(seconds);
    if (afterEachFrame) afterEachFrame();
}

void Hands::Wait(double seconds) {
    // The small allowance catches sums of rounded frame lengths that fall just short of the end:
    // 0.1 s at 60 frames a second shall be six frames, not seven.
    for (const double end = m_played + seconds - 1e-4; m_played < end;) Frame(frameLength);
}

// A stick that was taken from under the finger is gripped anew.
void Hands::Push(Finger finger, const Joystick& stick, std::optional<Vec2> way) {
    if (!way || !stick.IsTouching()) Screen().LiftFinger(finger);
    if (!way || !stick.Object().Active()) return;
    // Pressed at the middle and then moved, so that the drag starts from there. Of the way only
    // the direction counts, as the drag is a full one.
    const Vec2 middle = CenterOf(stick.Object());
    if (!stick.IsTouching()) Screen().PressFinger(finger, middle);
    Screen().MoveFinger(finger, middle + Normalized(*way) * stick.FullDrag());
}

void Hands::Walk(std::optional<Vec2> way) { Push(Walking, Joystick::Get<MovementJoystick>(), way); }
void Hands::Fire(std::optional<Vec2> way) { Push(Firing, Joystick::Get<FiringJoystick>(), way); }

void Hands::LetGo() {
    Screen().LiftFinger(Walking);
    Screen().LiftFinger(Firing);
}

void Hands::LoseTouch() {
    Screen().SetFocus(false);
    Screen().SetFocus(true);
}

SceneObject* Hands::Find(std::string_view name) { return World::Current().FindObject(name); }

bool Hands::Tap(std::string_view name, Vec2 drag) { return Tap(Find(name), drag); }

bool Hands::Reaches(SceneObject& control) {
    if (!control.Active()) return false;
    const SceneObject* hit = World::Current().Get<engine::Canvases>().TopmostAt(CenterOf(control));
    return hit && hit->IsBelow(control);
}

bool Hands::Tap(SceneObject* control, Vec2 drag) {
    if (!control || !Reaches(*control)) return false;
    TapAt(CenterOf(*control), drag);
    return true;
}

void Hands::TapAt(Vec2 screenPoint, Vec2 drag) {
    Screen().PressFinger(Tapping, screenPoint);
    if (drag != Vec2()) Screen().MoveFinger(Tapping, screenPoint + drag);
    Screen().LiftFinger(Tapping);
}

} // namespace pilot
