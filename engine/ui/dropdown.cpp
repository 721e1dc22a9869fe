/*
 * Keeps a chosen index and shows its text as the caption. A click makes a copy of the inactive
 * template, fills it with one button for each option and lays a huge button around it, so that a
 * touch elsewhere ends the choice. Choosing goes through Hide, then SetValue, which tells the
 * listeners; disabling the dropdown closes the list as well.
 */
#include "engine/ui/dropdown.h"

#include "engine/fields.h"
#include "engine/templates.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "engine/ui/look.h"

namespace engine {

static constexpr int k_aboveNeighbours = 1000;

void Dropdown::Describe(Fields<Dropdown>& fields) {
    fields.Base<Selectable>();
    fields.Add<&Dropdown::m_options, &Dropdown::m_value, &Dropdown::m_caption,
               &Dropdown::m_template>();
}

void Dropdown::SetOptions(std::vector<std::string> options) {
    m_options = std::move(options);
    ShowValue();
}

void Dropdown::SetValue(int value) {
    // With 3 options 7 becomes 2; with none the upper end is max(-1, 0) = 0. Listeners hear of
    // real changes only.
    value = std::clamp(value, 0, std::max(int(m_options.size()) - 1, 0));
    if (std::exchange(m_value, value) == value) return;
    ShowValue();
    OnValueChanged.Raise(value);
}

void Dropdown::ShowValue() {
    const bool isKnown = m_value >= 0 && m_value < int(m_options.size());
    if (Label* caption = PartOf(Object(), m_caption, "Caption"))
        caption->SetText(isKnown ? m_options[size_t(m_value)] : "");
}

void Dropdown::OnEnable() {
    Selectable::OnEnable();
    ShowValue();
}

void Dropdown::OnDisable() {
    Selectable::OnDisable();
    // A list left open would keep m_list set, and the next Show would return at once.
    Hide();
}

// ---- The list

SceneObject& Dropdown::CreateDropdownList(SceneObject& source) {
    SceneObject& list = Instantiate(source, &Object());
    list.FindOrAdd<Canvas>().SetOrder(k_aboveNeighbours);
    return list;
}

void Dropdown::Show() {
    SceneObject* source = m_template ? m_template.Get() : Object().Child("Template");
    if (m_list || !source) return;
    // Whatever else is touched closes the list.
    auto& around = SceneObject::Create("Around", &Object());
    around.Add<TouchTarget>().Place().SetSize({1e5f, 1e5f});
    around.Add<Button>().OnClicked.Connect(this, [this] { Hide(); });
    m_around = &around;

    SceneObject& list = CreateDropdownList(*source);
    m_list = &list;
    // Takes the order from the list itself, so an override that chose another one keeps both on
    // the same level.
    around.Add<Canvas>().SetOrder(list.FindOrAdd<Canvas>().Order());
    if (Button* first = list.FindBelow<Button>()) FillIn(first->Object());
    list.SetActive(true);
}

void Dropdown::FillIn(SceneObject& first) {
    for (int i = 0; i < int(m_options.size()); i++) {
        SceneObject& item = Instantiate(first, first.Parent());
        item.SetActive(true);
        if (auto* label = item.FindBelow<Label>()) label->SetText(m_options[size_t(i)]);
        item.Find<Button>()->OnClicked.Connect(this, [this, i] {
            // The list closes first, so listeners of OnValueChanged find IsShown false and may
            // open it again.
            Hide();
            SetValue(i);
        });
    }
    first.SetActive(false);
}

void Dropdown::Hide() {
    for (const Ref<SceneObject>& part : {m_around, m_list})
        if (part) {
            part->SetActive(false);
            part->Destroy();
        }
    m_around = m_list = nullptr;
}

void Dropdown::MakeLook() {
    Selectable::MakeLook();
    // ShowValue looks for a child of this name.
    Object().Child("Label")->SetName("Caption");
    auto& arrow = AddPart(Object(), "Arrow", LookPart::Arrow);
    arrow.Place().SetAnchors({1, 0.5f});
    arrow.Place().SetOffsets({-48, -16}, {-16, 16});

    auto& list = SceneObject::Create("Template", &Object());
    list.SetActive(false);
    auto& place = ShowPart(list, LookPart::Plate).Place();
    // With its pivot at the top and its anchors on the dropdown's lower edge, the list grows
    // downwards as options are added.
    place.SetPivot({0.5f, 1});
    place.SetAnchors({0, 0}, {1, 0});
    place.SetOffsets({0, -100}, {0, 0});
    auto& column = list.Add<ColumnLayout>();
    column.SetStretches(true);
    column.SetMargin({8, 10});
    list.Add<FitContent>().SetFits(false, true);

    auto& item = SceneObject::Create("Item", &list);
    item.Add<TouchTarget>().Place().SetSize({200, 56});
    auto& text = AddText(item, "Label", "");
    item.Add<Button>().SetTarget(&text);
}

} // namespace engine
