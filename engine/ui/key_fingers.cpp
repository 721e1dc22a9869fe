/*
 * Turns keys, sticks and the mouse into pointers of the EventSystem, so that controls meet the
 * same presses, moves and releases as from a finger. In Process, NoteWhoPoints first settles
 * whether the mouse aims, WayOf then gives each hand a direction or none, and from that its
 * pointer is pressed, moved, released or cancelled. What has to last from one frame to the next is
 * in m_held, by the name of the control, and in the flags about the mouse and the fight.
 */
#include "engine/ui/key_fingers.h"

#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/event_system.h"
#include "engine/ui/layout.h"

namespace engine {

static constexpr int k_firstId = 100; // no touch has such a number
static constexpr float k_restingStick = 0.25f;

void Fingers::Hand::Describe(Fields<Hand>& fields) {
    fields.Add<&Hand::button, &Hand::trigger, &Hand::keys, &Hand::stick, &Hand::followsMouse,
               &Hand::mouseReach, &Hand::isOfFight>();
}

void Fingers::Describe(Fields<Fingers>& fields) {
    fields.Base<Asset>();
    fields.Add<&Fingers::controls>();
}

// Only these four buttons and a stick beyond its rest count. A trigger that is held alone doesn't
// take the aim from the mouse.
static bool IsControllerInHand(const Input& input) {
    static constexpr std::string_view k_buttons[] = {"Pad A", "Pad B", "Pad X", "Pad Y"};
    return std::max(Length(input.Stick("Left")), Length(input.Stick("Right"))) > k_restingStick ||
           std::ranges::any_of(k_buttons, [&](auto button) { return input.IsHeld(button); });
}

void KeyFingers::NoteWhoPoints() {
    const Input& input = m_world.Get<Input>();
    const bool isSteered = IsControllerInHand(input);
    const bool hasOtherHands = isSteered || input.IsTouched();
    // While a controller steers, m_lastMouse isn't renewed, so a move made meanwhile still counts
    // once the controller rests.
    const bool hasMouseMoved =
        !isSteered && std::exchange(m_lastMouse, input.MousePosition()) != input.MousePosition();
    // Other hands win over a mouse that moves in the same frame. When nobody stirs, the flag stays
    // as it was.
    if (hasOtherHands || hasMouseMoved) m_mouseLiesIdle = hasOtherHands;
    // m_mousePoints keeps itself up until the mouse lies idle. After that it takes a press beside
    // the controls, or a moved mouse once m_areInUse is set.
    m_mousePoints =
        IsMouseHeldBesideControls() || (!m_mouseLiesIdle && (m_mousePoints || m_areInUse));
}

bool KeyFingers::IsMouseHeldBesideControls() const {
    const Pointer* mouse = m_world.Get<EventSystem>().FindPointer(Input::k_mouseFinger);
    return m_world.Get<Input>().IsHeld("Mouse 0") || (mouse && !mouse->pressHit);
}

Vec2 KeyFingers::WayToMouse(const Fingers::Hand& hand) const {
    const Vec2 mouse = m_world.Get<Input>().MousePosition();
    const Vec2 way = WayInWorld ? WayInWorld(mouse) : mouse - ScreenSize() * 0.5f;
    // With a reach of 4, a mouse 2 units away pushes half the way and one 8 units away all of it.
    // Without a reach only the direction counts.
    return hand.mouseReach > 0 ? ClampLength(way / hand.mouseReach, 1) : Normalized(way);
}

std::optional<Vec2> KeyFingers::WayOfMouse(const SceneObject& control) const {
    if (!m_mousePoints || !control.Active()) return {};
    const auto hand = m_fingers->controls.find(control.Name());
    if (hand == m_fingers->controls.end() || !hand->second.followsMouse) return {};
    return WayToMouse(hand->second);
}

// The direction in which the hand holds its control, or none when it doesn't.
std::optional<Vec2> KeyFingers::WayOf(const Fingers::Hand& hand) const {
    // The sources are asked by rank: keys, then the stick, then the mouse, and last a mere hold
    // without direction. A button is a condition for all of them, while a trigger is just one more
    // way to hold.
    const Input& input = m_world.Get<Input>();
    const std::string& button = hand.button.empty() ? hand.trigger : hand.button;
    const bool isHeld = !button.empty() && input.IsHeld(button);
    if (!hand.button.empty() && !isHeld) return {};

    static constexpr Vec2 k_ways[] = {{0, 1}, {-1, 0}, {0, -1}, {1, 0}};
    Vec2 way;
    // Kept apart from the way, because opposite keys cancel each other out and still hold the
    // control.
    bool hasKey = false;
    for (size_t i = 0; i < std::min(hand.keys.size(), std::size(k_ways)); i++)
        if (input.IsHeld(hand.keys[i])) {
            way += k_ways[i];
            hasKey = true;
        }
    if (hasKey) return Normalized(way);

    const Vec2 stick = input.Stick(hand.stick);
    if (Length(stick) > k_restingStick) return ClampLength(stick, 1);

    const bool aims = (isHeld && !m_mouseLiesIdle) || IsMouseHeldBesideControls();
    if (hand.followsMouse && aims) return WayToMouse(hand);
    // An empty direction means held in the middle; no value at all makes Process let go.
    return isHeld ? std::optional(Vec2{}) : std::nullopt;
}

void KeyFingers::Process() {
    // Fingers given by SetFingers come first; otherwise the content is loaded once, and as long as
    // there is none nothing is held.
    if (!m_fingers && Catalogue::Get().Has("Fingers"))
        m_fingers = &Catalogue::Get().Load<Fingers>("Fingers");
    if (!m_fingers) return;
    NoteWhoPoints();
    auto& events = m_world.Get<EventSystem>();
    // The number goes up for every hand, also for one that holds nothing. So a name keeps its id
    // from frame to frame, as the map has a fixed order.
    int id = k_firstId;
    for (const auto& [name, hand] : m_fingers->controls) {
        Held& held = m_held[name];
        const auto way = WayOf(hand);
        const bool wasWanted = std::exchange(held.wasWanted, way.has_value());
        Pointer* pointer = events.FindPointer(id);
        // The place of the press is tested, not where the pointer has been dragged to: a stick may
        // be pulled out of its control, but a window above it ends the hold.
        const bool isStillHeld = pointer && pointer->Holds() && held.control &&
                                 IsReached(*held.control, pointer->pressPosition);
        if (pointer && !isStillHeld) { // it was taken away, or covered
            events.Cancel(*pointer);
            pointer = nullptr;
        }
        // A direction goes on when its stick is back; a button wants another press.
        if (!pointer && way && (!wasWanted || *way != Vec2{})) {
            // A spared button forgets its control and isn't given another, so nothing is pressed
            // until it is spared no more and pressed again.
            const bool isSpared = !hand.button.empty() && hand.button == m_sparedButton;
            held.control = isSpared ? nullptr : Find(name, held.control.Get());
            if (held.control) pointer = Press(id, *held.control);
            // Who hammers his way through a talk doesn't mean the window behind it, however often.
            if (!pointer && held.wasInVain) held.control = nullptr;
        }
        // Judged only when the button is let go. The control is remembered beyond the release, so
        // a tap that has found one isn't in vain.
        if (wasWanted && !way) held.wasInVain = FoundNothing(hand.button);
        // Hands that follow the mouse don't count, or a trigger on the mouse's own control would
        // pass for walking by keys.
        m_areInUse |= pointer && hand.isOfFight && !hand.followsMouse;
        // The way is a share of the full drag: (0.5, 0) with a full drag of 80 puts the pointer 40
        // to the right of its press, and an empty way puts it back there.
        if (pointer && way)
            events.Move(*pointer, pointer->pressPosition + *way * pointer->FullDrag());
        else if (pointer)
            events.Release(*pointer);
        else if (wasWanted && !way && !held.control && !hand.isOfFight)
            events.NoteVainKey(id);
        id++;
    }
}

// One button may hold several controls, such as one that opens the map and one that closes it.
bool KeyFingers::FoundNothing(const std::string& button) {
    return std::ranges::none_of(m_fingers->controls, [&](const auto& it) {
        return it.second.button == button && m_held[it.first].control;
    });
}

// The nearest object upwards that has a hand decides, starting with the one that was hit. Where
// none has, the mouse stays a finger.
bool KeyFingers::MouseAimsAcross(const SceneObject* hit) const {
    for (; m_areInUse && hit; hit = hit->Parent())
        if (const auto hand = m_fingers->controls.find(hit->Name());
            hand != m_fingers->controls.end())
            return hand->second.isOfFight;
    return false;
}

// Whether a finger at that place of the screen would press it.
bool KeyFingers::IsReached(const SceneObject& control, Vec2 place) const {
    const SceneObject* topmost = m_world.Get<Canvases>().TopmostAt(place);
    return topmost && topmost->IsBelow(control);
}

// The place to press on the screen: the grip that a drag handler names, or else the middle of the
// rectangle. There is none for what is inactive or outside a canvas.
static std::optional<Vec2> GripOf(const SceneObject& control) {
    const Canvas* canvas = Canvas::Of(control);
    const auto* place = static_cast<const Rectangle*>(control.Placement());
    if (!canvas || !place || !control.Active()) return {};
    const auto* stick = control.Find<DragHandler>();
    const auto grip = stick ? stick->Grip() : std::nullopt;
    return grip ? *grip : canvas->ToScreen(control.ToWorld(place->Area().Center()));
}

// Depth first, and a parent before its children. What is inactive is skipped with all that is
// below it.
static SceneObject* FindIn(std::span<SceneObject* const> among, const auto& isWanted) {
    for (SceneObject* object : among) {
        if (!object->Active()) continue;
        if (isWanted(*object)) return object;
        if (SceneObject* found = FindIn(object->Children(), isWanted)) return found;
    }
    return nullptr;
}

// The last one again, if that is still possible.
SceneObject* KeyFingers::Find(const std::string& name, SceneObject* last) const {
    const auto isMeant = [&](const SceneObject& object) {
        if (object.Name() != name && object.Tag() != name) return false;
        const auto grip = GripOf(object);
        return grip && IsReached(object, *grip);
    };
    m_world.Get<Layouts>().ArrangeChanged(); // it may not have been drawn yet
    return last && isMeant(*last) ? last : FindIn(m_world.Roots(), isMeant);
}

Pointer* KeyFingers::Press(int id, const SceneObject& control) {
    auto& events = m_world.Get<EventSystem>();
    Pointer& pointer = events.PointerOf(id);
    pointer.isKey = true;
    // Read without a test, because Find returns only controls that have a grip. Others must not be
    // passed in.
    pointer.position = *GripOf(control);
    events.Press(pointer);
    return events.FindPointer(id); // unless it was too quick
}

} // namespace engine
