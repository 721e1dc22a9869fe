/*
 * Builds pages for whole windows, toasts, screen effects and views of data. Pause and settings are
 * copies without the Window script, so their sheets are switched by hand. The questions, the
 * agreement and the plain window keep their scripts and are entered a frame later through
 * EnterLater. Gauges and choices get fixed data through UpdateViewData, and BookChoice has to be
 * registered through RegisterBook before its template can be used.
 */
#include "ui/book/windows_page.h"

#include "engine/animation/animator.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/ui/button.h"
#include "engine/ui/event_system.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "ui/book/show_look.h"
#include "ui/framework/choice_buttons.h"
#include "ui/framework/confirm_choice_panel.h"
#include "ui/framework/gauge.h"
#include "ui/framework/list_view.h"
#include "ui/framework/page_views.h"
#include "ui/framework/privacy_policy_agreement_panel.h"
#include "ui/framework/toast.h"
#include "ui/framework/window.h"
#include "ui/text/localized_text.h"

using namespace engine;
using Kelvane::Panel;
using Kelvane::Window;

namespace {

SceneObject& Place(std::string_view key, SceneObject& page) {
    return Instantiate(Catalogue::Get().LoadTemplate(key), &page);
}

// Once everything on the page has had its first frame.
void EnterLater(Kelvane::IUIModuleSwitcher& module, SceneObject& object) {
    // The lambda holds a bare reference, so module must live as long as object, which is handed
    // over along with the call.
    World::Current().OnNextFrame([&module] { module.Enter(); }, &object);
}

std::string Popup(const std::string& entry) {
    return LocalizedText::Of("PopupUIVocabularyTable", entry);
}

class Toaster : public Component {
public:
    void OnCreate() override { Start(Repeat()); }

private:
    Routine Repeat() {
        // The loop has no end of its own. The first toast comes before any wait, and the later
        // ones follow four seconds apart.
        while (true) {
            Kelvane::ToastFactory::Create(Popup("安装后将超重，无法安装"));
            co_await Seconds(4);
        }
    }
};

void Ask(SceneObject& page, std::string_view key, Vec2 place, const std::string& reject) {
    SceneObject& object = Place(key, page);
    Rectangle::Of(object).SetAnchoredPosition(place);
    // Two questions share the page, and the shade of one would fall on the other as well.
    object.Child("Shade")->SetActive(false);
    auto& panel = *object.Find<Kelvane::ConfirmChoicePanel>();
    // Texts and pictures go in now and Enter follows a frame later, so the panel is already filled
    // when it is entered.
    panel.UpdateViewData({Popup("请选择安装的武器槽位"), Popup("一号位"), reject, {}, {}});
    panel.Illustrate(&Catalogue::Get().Load<Picture>("art/weapon_rifle_longtooth"),
                     &Catalogue::Get().Load<Picture>("art/weapon_blade_arc"));
    EnterLater(panel, object);
}

} // namespace

void BuildQuestionsPage(SceneObject& page) {
    Ask(page, "UiWindows/Questions/Confirm", {-470, 0}, Popup("二号位"));
    Ask(page, "UiWindows/Questions/ConfirmAbleClose", {470, 0}, "");
    Place("UiWindows/Questions/Toasts", page).Add<Toaster>();
}

void BuildAgreementPage(SceneObject& page) {
    SceneObject& object = Place("UiWindows/Questions/Agreement", page);
    EnterLater(*object.Find<Panel>(), object);
}

void BuildPausePage(SceneObject& page) {
    SceneObject& window = ShowLook<Window>("UiWindows/Pause", page);
    // With the script gone nothing else picks a sheet, so two are switched off here and
    // DefaultPauseWindow is left.
    window.Child("Frame/Page/SettingWindow")->SetActive(false);
    window.Child("Frame/Page/Manual")->SetActive(false);
}

void BuildSettingsPage(SceneObject& page) {
    SceneObject& window = ShowLook<Window>("UiWindows/Pause", page);
    window.Child("Frame/Page/DefaultPauseWindow")->SetActive(false);
    window.Child("Frame/Page/Manual")->SetActive(false);
    window.Child("Frame/Menu/EnterSettingWndBtn/Mark")->SetActive(true);
    for (Slider* slider : window.FindAllBelow<Slider>()) slider->SetValue(0.7f);
    for (Toggle* toggle : window.FindAllBelow<Toggle>())
        if (toggle->Object().Name().starts_with("On")) toggle->SetOn(true);
    // Turned on whatever its name is: this goes by the order of the toggles in the template and
    // needs at least three of them.
    window.FindAllBelow<Toggle>()[2]->SetOn(true);
}

namespace {

// A window on a bare object, with no template to bring its controls. Nothing in this class sets
// the fields; Describe passes their member pointers to Fields, which lets code outside reach them
// although they are private. A control added to the class needs an entry there too.
class PlainWindow : public Window {
public:
    static void Describe(Fields<PlainWindow>& fields) {
        fields.Base<Window>();
        fields.Add<&PlainWindow::m_hint, &PlainWindow::m_volumeSlider, &PlainWindow::m_shakeToggle,
                   &PlainWindow::m_saveToggle, &PlainWindow::m_confirmBtn,
                   &PlainWindow::m_rejectBtn>();
    }

private:
    Ref<Label> m_hint;
    Ref<Slider> m_volumeSlider;
    Ref<Toggle> m_shakeToggle, m_saveToggle;
    Ref<Button> m_confirmBtn, m_rejectBtn;
};

} // namespace

void BuildPlainWindowPage(SceneObject& page) {
    auto& window = SceneObject::Create("PlainWindow", &page).Add<PlainWindow>();
    EnterLater(window, window.Object());
}

void BuildScreenEffectsPage(SceneObject& page) {
    // This is the template itself and not an instance. Only the three named children are
    // instantiated from it, so the rest of the play field stays out of the page.
    const SceneObject& playField = Catalogue::Get().LoadTemplate("UiWindows/PlayField");
    for (const char* name : {"StructDamageEffect", "ShutdownEffect", "RoomCompleteTip"}) {
        SceneObject& effect = Instantiate(*playField.Child(name), &page);
        effect.SetLocalScale({1, 1, 1});
        for (Animator* animator : effect.FindAllBelow<Animator>()) {
            animator->SetSpeed(0.02f); // slow enough to be looked at
            animator->SetEnabled(true);
            // Moves the animation on from its very start, where there may be little to see; from
            // there it creeps on at a fiftieth of the usual speed.
            animator->Advance(5);
        }
    }
}

// ---- Gauges, lists, choices

namespace {

// One thing of a shelf; an empty place without one.
class BookChoice : public Kelvane::DataView<Ref<const Picture>, MultipleChoiceButton<BookChoice>> {
public:
    static void Describe(Fields<BookChoice>& fields) {
        fields.Base<CustomButton>();
        fields.Add<&BookChoice::m_icon>();
    }
    void RefreshView() override {
        // An empty Ref means an empty place: the icon is disabled here, and further down the
        // button stops reacting.
        m_icon->SetEnabled(bool(ViewData()));
        m_icon->SetPicture(ViewData().Get());
        const Vec2 size = m_icon->PreferredSize(0);
        // Brings the longer side to 92 and keeps the proportions: a picture of 184 by 46 is scaled
        // by 0.5 to 92 by 23. The 1.0f keeps a picture without size from causing a division by
        // zero.
        m_icon->Place().SetSize(size * (k_iconSize / std::max({size.x, size.y, 1.0f})));
        SetInteractable(bool(ViewData()));
        // Each refresh clears the chosen state, so a view that is given new data doesn't keep the
        // mark of the old.
        ChangeButtonState(TARGET_STATE::ON_CHOOSEN, false);
    }

private:
    static constexpr float k_iconSize = 92;

    Ref<Image> m_icon;
};

// Keeps the list alive as long as the page.
class Shelf : public Component {
public:
    void Fill(int placeHolders) {
        m_list = std::make_unique<Kelvane::ListView<Ref<const Picture>>>(
            Object(), Catalogue::Get().LoadTemplate("UiBook/Views/Choice"), true, placeHolders);
        // Five pictures, while the page asks for 16 place holders, so that empty places can be
        // seen beside filled ones.
        std::vector<Ref<const Picture>> icons;
        for (const char* icon : {"weapon_rifle_longtooth", "weapon_gatling_trio",
                                 "weapon_blade_arc", "mecha_engine_strider", "mecha_armor_hauler"})
            icons.push_back(&Catalogue::Get().Load<Picture>("art/" + std::string(icon)));
        m_list->UpdateViewData(icons);
    }

private:
    std::unique_ptr<Kelvane::ListView<Ref<const Picture>>> m_list;
};

void AddGauges(SceneObject& page, float y) {
    // The bars stand at x = -460, 0 and 460 and show an empty, a partly filled and a full gauge.
    float x = -460;
    for (const float rate : {0.0f, 0.35f, 1.0f}) {
        SceneObject& bar = Place("UiBook/Views/Gauge", page);
        Rectangle::Of(bar).SetAnchoredPosition({x, y});
        x += 460;
        bar.FindBelow<Kelvane::Gauge>()->UpdateViewData(rate);
    }
}

void AddInfoWidgets(SceneObject& page, float y) {
    SceneObject& widgets = ShowLook<Kelvane::Widget>("UiHud/Widgets", page);
    auto& place = Rectangle::Of(widgets);
    // Both anchors go to the middle first, since the size and position that follow are taken
    // relative to them.
    place.SetAnchors({0.5f, 0.5f});
    place.SetSize({1760, 160});
    place.SetAnchoredPosition({0, y});
    // The emblems are in the place of the data, and the others have pages of their own.
    for (const char* other : {"CurrencyInfoWidget", "MiniMapWidget", "WeightGaugeWidget"})
        widgets.Child(other)->SetActive(false);
    // The widget scripts were removed with ShowLook, so the amounts are written straight into the
    // labels.
    for (const char* amount : {"DizedevEmblemInfoWidget/Num", "DiamondInfoWidget/Num"})
        widgets.Child(amount)->Find<Label>()->SetText("12345");
}

} // namespace

void BuildViewsPage(SceneObject& page) {
    AddInfoWidgets(page, -400);
    AddGauges(page, 360);
    Rectangle::Of(Place("UiBook/Views/Explosion", page)).SetAnchoredPosition({0, 200});
    SceneObject& shelf = Place("UiBook/Views/Choices", page);
    Rectangle::Of(shelf).SetAnchoredPosition({0, -60});
    shelf.Add<Shelf>().Fill(16);
    // Waits a frame so that the choices are ready for a click. The click goes through the
    // EventSystem, so the second choice is marked by its own handling of a tap and not by a state
    // set from here. Index 1 is one of the five with a picture; an empty place would not react.
    World::Current().OnNextFrame(
        [&shelf] {
            World::Current().Get<EventSystem>().Click(
                shelf.FindAllBelow<BookChoice>()[1]->Object());
        },
        &shelf);
    for (int i = 0; i < 5; i++) {
        SceneObject& dot = Place("UiBook/Views/Page", page);
        // Subtracting 2 centres the five dots: they stand at x = -88, -44, 0, 44 and 88, and the
        // second one is selected.
        Rectangle::Of(dot).SetAnchoredPosition({float(i - 2) * 44, -280});
        dot.Find<TutorialManualProcessPoint>()->SelectPoint(i == 1);
    }
}

// No code here adds a BookChoice; it comes with the Choice template, so the class must be
// registered before that template is loaded.
void RegisterBook() { RegisterClasses<BookChoice>(); }
