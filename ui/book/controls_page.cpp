/*
 * Shows the touch controls in their states by working the real pieces, not by drawing copies. Each
 * piece is instantiated from its template, placed from the middle of the page and captioned.
 * States that need a finger are brought about by sending the piece's own handlers pointer events a
 * frame later. No event lifts that finger, so the piece stays held.
 */
#include "ui/book/controls_page.h"

#include "engine/content/catalogue.h"
#include "engine/templates.h"
#include "engine/ui/canvas.h"
#include "engine/ui/look.h"
#include "ui/book/caption.h"
#include "ui/controls/player_sticks.h"
#include "ui/controls/virtual_button.h"
#include "ui/controls/virtual_button_cooldown_gauge.h"

using namespace engine;
using SkillStatus = SkillStick::SkillStatus;

namespace {

// The room is the distance from the piece's place down to its caption; large sticks need more than
// the usual 92.
SceneObject& Place(std::string_view piece, SceneObject& page, Vec2 place, std::string_view caption,
                   float room = 92) {
    SceneObject& object = Instantiate(Catalogue::Get().LoadTemplate(piece), &page);
    Rectangle::Of(object).SetAnchors({0.5f, 0.5f});
    Rectangle::Of(object).SetAnchoredPosition(place);
    AddCaption(page, caption, place - Vec2{0, room});
    return object;
}

// As a finger would that stays there for good; the way is told in radii of the stick.
void HoldNow(SceneObject& control, Vec2 way) {
    Pointer finger;
    finger.position = Canvas::Of(control)->ToScreen(control.Position().XY());
    // The press comes first, at the middle of the control, so that the drag has a start to be
    // measured from.
    for (PressHandler* listener : control.FindAll<PressHandler>()) listener->OnPointerDown(finger);
    for (DragHandler* stick : control.FindAll<DragHandler>()) {
        // A way of 1, 0 ends on the rim. The movement sticks get 1.1, 0.7, which is 1.3 radii
        // long, and so show a thumb pulled past it.
        finger.position += way * stick->FullDrag();
        stick->OnDrag(finger);
    }
}

void Hold(SceneObject& control, Vec2 way = {}) { // once it has had its first frame
    // The control is captured by reference and must still exist in the next frame; the way is
    // copied, since this call is over by then.
    World::Current().OnNextFrame([&control, way] { HoldNow(control, way); }, &control);
}

VirtualButton& AddButton(SceneObject& page, Vec2 place, const char* caption, const char* icon) {
    SceneObject& object = Place("Controls/Pieces/Button", page, place, caption);
    object.Child("Face/Icon")
        ->Find<Image>()
        ->SetPicture(&Catalogue::Get().Load<Picture>("art/hud_icon_" + std::string(icon)));
    return object.Add<VirtualButton>();
}

// The control must have a gauge somewhere below it.
void Cool(const SceneObject& control, float seconds) {
    control.FindBelow<VirtualButtonCooldownGauge>()->PlayCooldownAnim(seconds);
}

void AddRoundButtons(SceneObject& page, float y) {
    AddButton(page, {-480, y}, "Tab", "swap").Object().SetName("SwitchWeaponButton");
    Hold(AddButton(page, {-300, y}, "pressed", "vent").Object());
    AddButton(page, {-120, y}, "not usable", "hand").SetInteractable(false);
    // Eight seconds leave time to watch the gauge run. The next button needs only one, so it soon
    // shows how a finished cooldown looks.
    Cool(AddButton(page, {60, y}, "cooling", "vent").Object(), 8);
    Cool(AddButton(page, {240, y}, "cooled down", "vent").Object(), 1);
    AddButton(page, {420, y}, "F", "aim").Object().SetName("ToggleAutoAimButton");
}

// Both sticks are looked up in the play field, so its template must contain them. One shows a
// skill ready for use, the other a skill that is not, with its cooldown running.
void AddSkillSticks(SceneObject& field) {
    field.FindBelow<ArmorSkillStick>()->SetCurrentSkillStatus(SkillStatus::HasSkillWithUseable);
    auto& dash = *field.FindBelow<EngineSkillStick>();
    dash.SetCurrentSkillStatus(SkillStatus::HasSkillWithOutUseable);
    Cool(dash.Object(), 5);
}

void AddSticks(SceneObject& page, float y) {
    const struct {
        JoystickType type;
        const char* caption;
    } sticks[] = {{JoystickType::Fixed, "fixed"},
                  {JoystickType::Floating, "floating"},
                  {JoystickType::Dynamic, "dynamic"}};
    float x = -480;
    for (const auto& [type, caption] : sticks) {
        SceneObject& object = Place("Controls/Pieces/MovementStick", page, {x, y}, caption, 142);
        // With the pivot in the middle, the new size spreads evenly around the place and the
        // caption stays centred below.
        Rectangle::Of(object).SetPivot({0.5f, 0.5f});
        Rectangle::Of(object).SetSize({388, 388});
        object.Find<MovementJoystick>()->SetMode(type);
        Hold(object, {1.1f, 0.7f});
        x += 300;
    }
    // The loop has moved x on by three steps of 300, so this stick stands at 420, in line with the
    // others.
    Hold(Place("Controls/Pieces/FiringStick", page, {x, y}, "aiming", 142), {-0.9f, 0.5f});
}

} // namespace

void BuildControlsPage(SceneObject& page) {
    AddRoundButtons(page, 380);
    AddSticks(page, 100);
    AddSkillSticks(Instantiate(Catalogue::Get().LoadTemplate("Controls/PlayField"), &page));
}
