/*
 * Goes through the described fields of a component and fills the empty references by object name.
 * BindOne and BindList search the objects below the component's own, and SetRef checks the type
 * and writes pointer and identity together. If a single reference stays empty and its class is a
 * known one, MakePlain creates an object of that name in the box from PlainBox. Made objects stand
 * below the root too, so a later field of the same name and a fitting type finds the first one
 * instead of making a second. Lists are filled with what is found, and nothing is made for them.
 */
#include "engine/ui/bind_children.h"

#include "engine/fields.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/look.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"

namespace engine {

namespace {

// A static inside the function exists from the first call on, so MakeMissing may run while other
// statics are still being set up.
std::vector<const ClassInfo*>& KnownKinds() {
    static std::vector<const ClassInfo*> kinds{&ClassOf<Element>(), &ClassOf<Selectable>(),
                                               &ClassOf<ScrollView>(), &ClassOf<Rectangle>()};
    return kinds;
}

// "m_confirmBtn" and "_confirmBtn" are both about the "ConfirmBtn".
std::string ObjectName(std::string_view field) {
    if (field.starts_with("m_")) field.remove_prefix(2);
    while (field.starts_with('_')) field.remove_prefix(1);
    std::string name(field);
    // A field called just "m_" leaves an empty name, which has no first letter to raise.
    if (!name.empty()) name[0] = char(std::toupper(name[0]));
    return name;
}

// Tries the object itself, then its components in order, and stops at the first that casts to the
// type. On failure the identity stays as it was, so callers can go on searching.
bool SetRef(const FieldType& type, UntypedRef& ref, SceneObject& object) {
    const auto take = [&](Identified* thing) {
        ref.pointer = type.castRef(thing);
        if (ref.pointer) ref.identity = thing;
        return ref.pointer != nullptr;
    };
    return take(&object) || std::ranges::any_of(object.Components(), take);
}

// Depth first, parents before their children, without the starting object. A visit can't end the
// walk, so visitors have to ignore what comes after their match.
template <class Visit> void VisitBelow(SceneObject& object, Visit visit) {
    for (SceneObject* child : object.Children()) {
        visit(*child);
        VisitBelow(*child, visit);
    }
}

void BindOne(const FieldType& type, UntypedRef& ref, SceneObject& root, const std::string& name) {
    VisitBelow(root, [&](SceneObject& object) {
        // The first match wins, because from then on the identity finds something. An object with
        // the right name but no fitting component doesn't end the search.
        if (!ref.identity.Find() && object.Name() == name) SetRef(type, ref, object);
    });
}

void BindList(const FieldType& type, void* list, SceneObject& root, const std::string& name) {
    // "QuitBtns" has 8 letters and loses one, "QuitBtn"; a name without an "s" at its end stays
    // whole.
    const std::string one = name.substr(0, name.size() - name.ends_with('s'));
    VisitBelow(root, [&](SceneObject& object) {
        const bool isNamed = object.Name() == one || object.Name().starts_with(one + " ");
        // The root may itself bear the name of the list. Without the second test all its direct
        // children would then count as members.
        if (!isNamed && !(object.Parent()->Name() == name && object.Parent() != &root)) return;
        UntypedRef found;
        if (!SetRef(type.element(), found, object)) return;
        const size_t place = type.count(list);
        type.resize(list, place + 1);
        *static_cast<UntypedRef*>(type.at(list, place)) = found;
    });
}

// Where missing parts of an object go: into the object itself when it is empty.
SceneObject& PlainBox(SceneObject& object) {
    // A box from an earlier call is used again, so parts don't spread over several boxes.
    if (SceneObject* box = object.Child("Plain")) return *box;
    SceneObject& box = object.Children().empty() ? object : SceneObject::Create("Plain", &object);
    if (!box.Find<Element>()) ShowPart(box, LookPart::Plate);
    auto& column = box.Add<ColumnLayout>();
    column.SetMargin({36, 32});
    column.SetSpacing({0, 14});
    column.SetAlignment({0.5f, 0.5f});
    box.Add<FitContent>();
    return box;
}

// Buttons and toggles stand side by side, in a block of their own.
SceneObject& BlockOf(SceneObject& box, std::string_view name, int columns, Vec2 cellSize) {
    // Found by name, so the second button joins the grid that the first one made.
    if (SceneObject* block = box.Child(name)) return *block;
    SceneObject& block = SceneObject::Create(name, &box);
    auto& grid = block.Add<GridLayout>();
    grid.SetColumns(columns);
    grid.SetCellSize(cellSize);
    grid.SetSpacing({20, 14});
    block.Add<FitContent>();
    return block;
}

// A slider can't tell what it is for.
SceneObject& CaptionedRow(SceneObject& box, const std::string& name) {
    // BindOne compares whole names, so the row "Volume Row" isn't mistaken for the slider "Volume"
    // inside it.
    SceneObject& row = SceneObject::Create(name + " Row", &box);
    auto& layout = row.Add<RowLayout>();
    layout.SetSpacing({24, 0});
    layout.SetAlignment({0, 0.5f});
    row.Add<FitContent>();
    auto& caption = SceneObject::Create("Caption", &row).Add<Label>();
    caption.SetText(PlainName(name));
    caption.Place().SetSize({260, 40});
    return row;
}

Component& MakePlain(const ClassInfo& kind, const std::string& name, SceneObject& box) {
    SceneObject* parent = &box;
    // The special kinds are asked for before Selectable, so one that is also a Selectable still
    // gets its own place.
    if (kind.IsA(ClassOf<Slider>()))
        parent = &CaptionedRow(box, name);
    else if (kind.IsA(ClassOf<Toggle>()))
        parent = &BlockOf(box, "Toggles", 2, {460, 56});
    else if (kind.IsA(ClassOf<Selectable>()))
        parent = &BlockOf(box, "Buttons", 4, {240, 72});
    SceneObject& object = SceneObject::Create(name, parent);
    if (kind.IsA(ClassOf<Label>())) object.Add<FitContent>();
    return object.Add(kind);
}

} // namespace

// Keeps only the address, so the class description has to outlive all later calls of BindChildren.
void MakeMissing(const ClassInfo& kind) { KnownKinds().push_back(&kind); }

void BindChildren(Component& component) {
    component.RepeatInEachLife(&BindChildren);
    SceneObject& root = component.Object();
    SceneObject* box = nullptr;
    for (const Field& field : component.Class().fields) {
        const FieldType& type = *field.type;
        void* value = reinterpret_cast<char*>(&component) + field.offset;
        const std::string name = ObjectName(field.name);
        if (type.kind == FieldKind::List && type.element().kind == FieldKind::Ref &&
            !type.element().refersToAsset && type.count(value) == 0)
            BindList(type, value, root, name);
        if (type.kind != FieldKind::Ref || type.refersToAsset) continue;
        auto& ref = *static_cast<UntypedRef*>(value);
        // What the content has set is left alone.
        if (ref.identity.Find()) continue;
        BindOne(type, ref, root, name);
        const ClassInfo& kind = type.record();
        const bool isKnown = std::ranges::any_of(
            KnownKinds(), [&](const ClassInfo* known) { return kind.IsA(*known); });
        if (ref.identity.Find() || !isKnown || !kind.construct) continue;
        // The box is made with the first missing part; a component that finds everything gets
        // none.
        if (!box) box = &PlainBox(root);
        SetRef(type, ref, MakePlain(kind, name, *box).Object());
    }
    // Parts made after the first button would otherwise stand below the block of buttons.
    if (SceneObject* buttons = box ? box->Child("Buttons") : nullptr)
        buttons->MoveToChildIndex(box->Children().size());
}

} // namespace engine
