/*
 * Sets out rows of buttons, toggles, tabs and lists, some made from bare components and some from
 * templates. Add creates an object with one component, Place instantiates a template, and both put
 * the result at a given place. BuildWidgetsPage hands each row its height, and the states on show
 * are reached by calling the widgets' own methods.
 */
#include "ui/book/widgets_page.h"

#include "engine/content/catalogue.h"
#include "engine/templates.h"
#include "engine/ui/layout.h"
#include "engine/ui/look.h"
#include "engine/ui/scroll_view.h"
#include "engine/world.h"
#include "ui/widgets/custom_toggle.h"
#include "ui/widgets/small_components.h"
#include "ui/widgets/tag_button.h"

using namespace engine;

namespace {

template <class T> T& Add(SceneObject& page, const char* name, Vec2 place) {
    T& widget = SceneObject::Create(name, &page).Add<T>();
    Rectangle::Of(widget.Object()).SetAnchoredPosition(place);
    return widget;
}

void AddButtons(SceneObject& page, float y) {
    Add<CustomButton>(page, "ReadyBtn", {-480, y});
    auto& pressed = Add<CustomButton>(page, "PressedBtn", {-220, y});
    // A press with no release after it, so the button is left pressed. The pointer itself lasts
    // only until this function returns.
    Pointer finger;
    pressed.OnPointerDown(finger);
    Add<CustomButton>(page, "SelectedBtn", {40, y}).Select();
    Add<CustomButton>(page, "DisabledBtn", {300, y}).SetInteractable(false);
    auto& dropdown = Add<CustomDropDown>(page, "Languages", {560, y});
    dropdown.SetOptions({"中文", "日本語", "English"});
}

void AddToggles(SceneObject& page, float y) {
    Add<CustomToggle>(page, "Screen shake", {-480, y}).SetOnSilently(true);
    Add<CustomToggle>(page, "Battery save mode", {-120, y});
    Add<CustomToggle>(page, "Not now", {240, y}).SetInteractable(false);
}

SceneObject& Place(const char* piece, SceneObject& page, Vec2 place) {
    SceneObject& object = Instantiate(Catalogue::Get().LoadTemplate(piece), &page);
    Rectangle::Of(object).SetAnchoredPosition(place);
    return object;
}

// Both lists take the same nine answers; what differs is the list around them, one built in code
// and one from a template.
void FillWithAnswers(SceneObject& content) {
    for (int i = 1; i <= 9; i++)
        SceneObject::Create("Answer " + std::to_string(i), &content).Add<DialogueChoiceBox>();
}

void AddLists(SceneObject& page, float y) {
    SceneObject& content = Add<ScrollView>(page, "List", {-340, y}).Content().Object();
    auto& column = content.Add<ColumnLayout>();
    column.SetMargin({16, 16});
    column.SetStretches(true);
    // Lets the content grow with its column in height but not in width, so that nine answers can
    // outgrow the view and be scrolled.
    content.Add<FitContent>().SetFits(false, true);
    FillWithAnswers(content);
    FillWithAnswers(*Place("Controls/Widgets/List", page, {360, y}).Child("View/Content"));
}

} // namespace

void BuildWidgetsPage(SceneObject& page) {
    AddButtons(page, 380);
    AddToggles(page, 270);
    Place("UiBook/Tabs", page, {0, 150}).Find<TagButtonManager>()->AutoFirstTagChosen();
    AddLists(page, -110);
}
