/*
 * Turns touches, keys and the wheel into calls on the handlers of whatever lies topmost on the
 * canvases. A finger or key has a Pointer: Press gathers the listeners for it, Move keeps hovering
 * up to date and may turn the press into a drag, and Release or Cancel lets go of them all.
 * Handlers may put listeners to sleep or cancel other presses in between. So listeners leave their
 * lists before they are told of the end, loops over pointers go by index, and a finished pointer
 * is only marked until the next frame.
 */
#include "engine/ui/event_system.h"

#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/key_fingers.h"

namespace engine {

static constexpr double k_quickly = 0.3;    // seconds between the presses of a double click
static constexpr float k_dragStart = 0.01f; // of the screen's height
static constexpr float k_sameSpot = 0.06f;  // likewise

using Listeners = std::vector<Ref<Component>>;

static bool IsAny(const Ref<Component>&) { return true; }
static bool IsIn(const Listeners& list, const Ref<Component>& listener) {
    return std::ranges::find(list, listener) != list.end();
}
static bool TakesClicks(const Ref<Component>& listener) {
    return listener->As<ClickHandler>()->TakesClicks();
}

// The test runs twice for each listener, so it has to give the same answer both times. What it
// picks is out of the list before anyone is told, and can't be told again by a nested call.
template <class Test> static Listeners Taken(Listeners& from, const Test& test) {
    Listeners taken;
    std::ranges::copy_if(from, std::back_inserter(taken), test);
    std::erase_if(from, test);
    return taken;
}

EventSystem::Test EventSystem::IsClickedBy(const Pointer& pointer) {
    // Collected once, when the release is judged: a listener must have been there at the press and
    // lie under the finger now.
    const auto under = ListenersFrom<ClickHandler>(pointer.hit.Get());
    return [under](const Ref<Component>& listener) {
        return IsIn(under, listener) && TakesClicks(listener);
    };
}

float Pointer::FullDrag() const {
    return dragged.empty() ? 0 : dragged[0]->As<DragHandler>()->FullDrag();
}

EventSystem::EventSystem(World& world) {
    world.Get<Input>(); // reads its touches first
    auto& keys = world.Get<KeyFingers>();
    world.At(Phase::Input, [this, &keys] {
        std::erase_if(m_pointers, [](const auto& pointer) { return pointer->isOver; });
        if (m_module)
            m_module->Process();
        else
            ProcessTouches();
        keys.Process();
        ProcessWheel();
    });
    world.BeforeSleep.Connect([this](SceneObject& object, Component* component) {
        const auto isGoing = [&](const Ref<Component>& listener) {
            return component ? listener == component : listener->Object().IsBelow(object);
        };
        for (size_t i = 0; i < m_pointers.size(); i++) {
            EndPress(*m_pointers[i], isGoing, true);
            Leave(*m_pointers[i], isGoing);
        }
        // Only the control is forgotten. For the rest of the 0.3 seconds a tap on that spot is
        // still refused if another control has appeared there, and let through if there is none.
        for (auto& [hand, tap] : m_lastTaps)
            if (tap.control && tap.control->IsBelow(object)) tap.control = {};
    });
}

void EventSystem::ProcessTouches() {
    const Input& input = World::Current().Get<Input>();
    // What a click does may cancel touches that had their turn already: they are just missing.
    for (size_t i = 0; i < m_pointers.size(); i++)
        if (m_pointers[i]->isTouch && std::ranges::find(input.Touches(), m_pointers[i]->id,
                                                        &Touch::id) == input.Touches().end())
            Cancel(*m_pointers[i]);

    // Touches are copied and counted anew each round, since a click may call CancelPresses, which
    // drops them from Input in the middle of this loop.
    for (size_t i = 0; i < input.Touches().size(); i++) {
        const Touch touch = input.Touches()[i];
        if (touch.phase == TouchPhase::Began && input.HasFocus()) {
            Pointer& pointer = PointerOf(touch.id);
            pointer.isTouch = true;
            pointer.position = touch.position;
            Press(pointer);
            continue;
        }
        Pointer* pointer = FindPointer(touch.id);
        if (!pointer) continue; // means nothing until it is lifted
        if (touch.phase == TouchPhase::Cancelled) {
            Cancel(*pointer);
            continue;
        }
        Move(*pointer, touch.position);
        if (touch.phase == TouchPhase::Ended) Release(*pointer);
    }
}

void EventSystem::ProcessWheel() {
    const Input& input = World::Current().Get<Input>();
    const float notches = input.Axis("Mouse ScrollWheel");
    if (notches == 0) return;
    Send<ScrollHandler>(World::Current().Get<Canvases>().TopmostAt(input.MousePosition()),
                        [&](auto& it) { it.OnScroll(notches); });
}

Pointer* EventSystem::FindPointer(int id) const {
    for (const auto& pointer : m_pointers)
        if (pointer->id == id && !pointer->isOver) return pointer.get();
    return nullptr;
}

Pointer& EventSystem::PointerOf(int id) {
    if (Pointer* pointer = FindPointer(id)) return *pointer;
    m_pointers.push_back(std::make_unique<Pointer>());
    m_pointers.back()->id = id;
    return *m_pointers.back();
}

// ---- The life of a press

void EventSystem::Press(Pointer& pointer) {
    // This also makes the rest of the touch meaningless, and as no tap is noted, the 0.3 seconds
    // still run from the earlier one.
    if (IsTooSoon(pointer)) return Cancel(pointer);
    SceneObject* hit = World::Current().Get<Canvases>().TopmostAt(pointer.position);
    const auto& keys = World::Current().Get<KeyFingers>();
    if (pointer.id == Input::k_mouseFinger && keys.MouseAimsAcross(hit)) hit = nullptr;
    Hover(pointer, hit);
    pointer.pressPosition = pointer.position;
    pointer.pressTime = RealNow();
    pointer.pressHit = hit;
    // Measured from press to press: at 0, 0.2 and 0.4 seconds on one object the counts are 1, 2
    // and 3, and at 0.8 it is 1 again.
    const bool isRepeated =
        m_lastPress.hit == hit && pointer.pressTime - m_lastPress.time < k_quickly;
    pointer.clickCount = isRepeated ? m_lastPress.count + 1 : 1;
    m_lastPress = {hit, pointer.pressTime, pointer.clickCount};

    SelectFrom(hit);

    pointer.dragged = ListenersFrom<DragHandler>(hit);
    pointer.clicked = ListenersFrom<ClickHandler>(hit);
    std::erase_if(pointer.clicked, std::not_fn(TakesClicks));
    auto pressed = ListenersFrom<PressHandler>(hit);
    // A second finger gets nothing from an object that another one holds, but it may still press a
    // button inside a list that is being dragged.
    for (Listeners* listeners : {&pointer.dragged, &pointer.clicked, &pressed})
        std::erase_if(*listeners, [&](const auto& it) { return IsDraggedByAnother(pointer, *it); });
    TellAll<DragHandler>(pointer.dragged, [&](auto& it) { it.OnGrasp(pointer); });
    // One by one: what the first does may switch the second off.
    for (const Ref<Component>& listener : pressed) {
        if (!listener || !listener->ActiveAndEnabled()) continue;
        // Noted before it is told, so that EndPress finds it if OnPointerDown switches it off.
        pointer.pressed.push_back(listener);
        TellAll<PressHandler>({listener}, [&](auto& it) { it.OnPointerDown(pointer); });
    }
}

// The control that a finger there would press.
SceneObject* EventSystem::ControlAt(Vec2 place) {
    const auto pressed =
        ListenersFrom<PressHandler>(World::Current().Get<Canvases>().TopmostAt(place));
    return pressed.empty() ? nullptr : &pressed[0]->Object();
}

// Each key has a memory of its own; mouse and fingers share one, so a hasty tap with another
// finger counts, too.
static int HandOf(const Pointer& pointer) { return pointer.isKey ? pointer.id : -1; }

// No control is noted, so one that appears within 0.3 seconds won't take a second press of this
// key.
void EventSystem::NoteVainKey(int id) { m_lastTaps[id] = {.time = RealNow()}; }

// Who taps twice quickly, on one spot or with one key, means what was there the first time, and
// can't have read what has come since.
bool EventSystem::IsTooSoon(const Pointer& pointer) {
    const Tap& last = m_lastTaps[HandOf(pointer)];
    if (RealNow() - last.time >= k_quickly) return false;
    if (pointer.isKey) return last.control != ControlAt(pointer.position);
    // On a screen 1000 high the same spot is anything closer than 60. It asks what is now at the
    // first place, so a quick tap on a second button nearby passes as long as the first is still
    // there.
    return Distance(pointer.position, last.place) < ScreenSize().y * k_sameSpot &&
           last.control != ControlAt(last.place);
}

bool EventSystem::IsDraggedByAnother(const Pointer& pointer, const Component& listener) const {
    return std::ranges::any_of(m_pointers, [&](const auto& other) {
        return other.get() != &pointer && !other->dragged.empty() &&
               &other->dragged[0]->Object() == &listener.Object();
    });
}

void EventSystem::Move(Pointer& pointer, Vec2 position) {
    const bool hasMoved = std::exchange(pointer.position, position) != position;
    // Comes even if the finger rests, because something may have moved or closed under it.
    Hover(pointer, World::Current().Get<Canvases>().TopmostAt(position));
    if (!hasMoved || pointer.dragged.empty()) return;
    if (!pointer.isDragging) BeginDrag(pointer);
    if (!pointer.isDragging) return;
    TellAll<DragHandler>(pointer.dragged, [&](auto& it) { it.OnDrag(pointer); });
}

void EventSystem::BeginDrag(Pointer& pointer) {
    const SceneObject& target = pointer.dragged[0]->Object();
    // Only a drag that robs another object of its press needs a threshold, 10 on a screen 1000
    // high. A slider pressed directly moves at once; a list waits while the finger is on one of
    // its buttons.
    const auto isElsewhere = [&](const auto& listener) { return &listener->Object() != &target; };
    if (std::ranges::any_of(pointer.pressed, isElsewhere) ||
        std::ranges::any_of(pointer.clicked, isElsewhere)) {
        const float distance = Distance(pointer.position, pointer.pressPosition);
        if (distance < ScreenSize().y * k_dragStart) return;
        EndPress(pointer, isElsewhere, true);
    }
    pointer.isDragging = true;
    TellAll<DragHandler>(pointer.dragged, [&](auto& it) { it.OnBeginDrag(pointer); });
}

// Takes the press away from some listeners.
void EventSystem::EndPress(Pointer& pointer, const Test& isGoing, bool isCancelled) {
    if (isCancelled) std::erase_if(pointer.clicked, isGoing);
    const auto released = Taken(pointer.pressed, isGoing);
    const auto dropped = Taken(pointer.dragged, isGoing);
    if (released.empty() && dropped.empty()) return;

    // The flag is changed for these calls and then put back, as other listeners may keep their
    // press.
    const bool before = std::exchange(pointer.isCancelled, isCancelled);
    TellAll<PressHandler>(released, [&](auto& it) { it.OnPointerUp(pointer); });
    if (pointer.isDragging) TellAll<DragHandler>(dropped, [&](auto& it) { it.OnEndDrag(pointer); });
    pointer.isDragging &= !pointer.dragged.empty();
    pointer.isCancelled = before;
}

void EventSystem::Release(Pointer& pointer) {
    // Noted before any handler runs, since the click may put something else in this place. A drag
    // isn't a tap and leaves the earlier note alone.
    if (!pointer.isDragging)
        m_lastTaps[HandOf(pointer)] = {ControlAt(pointer.position), pointer.position, RealNow()};
    EndPress(pointer, IsAny, false);
    const auto clicked = Taken(pointer.clicked, IsClickedBy(pointer));
    TellAll<ClickHandler>(clicked, [&](auto& it) { it.OnPointerClick(pointer); });
    Leave(pointer, IsAny);
    pointer.isOver = true;
}

void EventSystem::Cancel(Pointer& pointer) {
    EndPress(pointer, IsAny, true);
    Leave(pointer, IsAny);
    pointer.isOver = true;
}

void EventSystem::CancelPresses() {
    for (size_t i = 0; i < m_pointers.size(); i++) Cancel(*m_pointers[i]);
    World::Current().Get<Input>().DropTouches();
}

void EventSystem::Click(SceneObject& object) {
    auto clicked = ListenersFrom<ClickHandler>(&object);
    std::erase_if(clicked, std::not_fn(TakesClicks));
    if (clicked.empty()) return;
    // Stands in for a finger during this call only; nobody gets OnPointerDown or OnPointerUp from
    // it, and listeners mustn't keep it.
    Pointer pointer;
    if (const Canvas* canvas = Canvas::Of(object))
        pointer.position = pointer.pressPosition = canvas->ToScreen(object.Position().XY());
    pointer.pressTime = RealNow();
    pointer.clickCount = 1;
    pointer.hit = pointer.pressHit = &object;
    SelectFrom(&object);
    TellAll<ClickHandler>(clicked, [&](auto& it) { it.OnPointerClick(pointer); });
}

// ---- What it is over

void EventSystem::Hover(Pointer& pointer, SceneObject* hit) {
    // A null hit goes on even if the stored one is null too: the object may have been destroyed,
    // while listeners further up still wait for their OnPointerExit.
    if (hit && pointer.hit == hit) return;
    pointer.hit = hit;
    Listeners now;
    // The parents count as entered, too, so going from one button to another in the same window
    // gives the window neither exit nor enter.
    for (const SceneObject* object = hit; object; object = object->Parent())
        std::ranges::copy(ListenersOn<HoverHandler>(*object), std::back_inserter(now));

    Leave(pointer, [&](const auto& listener) { return !IsIn(now, listener); });
    std::erase_if(now, [&](const auto& listener) { return IsIn(pointer.entered, listener); });
    pointer.entered.insert(pointer.entered.begin(), now.begin(), now.end());
    TellAll<HoverHandler>(now, [&](auto& it) { it.OnPointerEnter(pointer); });
}

void EventSystem::Leave(Pointer& pointer, const Test& isLeft) {
    TellAll<HoverHandler>(Taken(pointer.entered, isLeft),
                          [&](auto& it) { it.OnPointerExit(pointer); });
}

// ---- Selection

void EventSystem::Select(SceneObject* object) {
    if (m_selected == object) return;
    const Ref<SceneObject> before = std::exchange(m_selected, object);
    if (before)
        TellAll<SelectHandler>(ListenersOn<SelectHandler>(*before),
                               [](auto& it) { it.OnDeselect(); });
    // OnDeselect may have selected something else by now; then this object must not hear OnSelect.
    if (object && m_selected == object)
        TellAll<SelectHandler>(ListenersOn<SelectHandler>(*object),
                               [](auto& it) { it.OnSelect(); });
}

// The nearest one that can be selected, or none.
void EventSystem::SelectFrom(SceneObject* hit) {
    const auto selectable = ListenersFrom<SelectHandler>(hit);
    Select(selectable.empty() ? nullptr : &selectable[0]->Object());
}

void EventSystem::Submit() {
    TellAll<SubmitHandler>(ListenersFrom<SubmitHandler>(m_selected.Get()),
                           [](auto& it) { it.OnSubmit(); });
}

} // namespace engine
