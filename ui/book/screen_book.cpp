/*
 * Shows the pages of a fixed table one at a time. ScreenBook keeps the number of the open page,
 * and Turn does all the work of changing it: it writes the title, takes down the old page and
 * hands a fresh, empty object to the builder from the table. The scene creates the data tables
 * before the book, because the book builds its first page as soon as it is created. A builder may
 * leave a task running after it returns, so a page can be taken down while its task still waits.
 */
#include "ui/book/screen_book.h"

#include "engine/content/catalogue.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/look.h"
#include "ui/book/bubbles_page.h"
#include "ui/book/controls_page.h"
#include "ui/book/hud_page.h"
#include "ui/book/map_page.h"
#include "ui/book/notice_pages.h"
#include "ui/book/run_pages.h"
#include "ui/book/texts_page.h"
#include "ui/book/widgets_page.h"
#include "ui/book/windows_page.h"

#include <fmt/format.h>

using namespace engine;

// The order here is the order of turning, and the first entry is the page that opens. A name
// serves as the title and also as the name of the page's object.
static constexpr BookPage k_pages[] = {
    {"Touch controls", BuildControlsPage},
    {"How the mecha is", BuildHudPage},
    {"Widgets", BuildWidgetsPage},
    {"Gauges, lists and choices", BuildViewsPage},
    {"Texts", BuildTextsPage},
    {"Pause", BuildPausePage},
    {"Settings", BuildSettingsPage},
    {"Manual", BuildManualPage},
    {"Tutorial: the first fight", BuildFirstFightPage},
    {"Tutorial: overheated", BuildOverheatPage},
    {"Missions", BuildMissionsPage},
    {"Questions and toasts", BuildQuestionsPage},
    {"Map", BuildMapPage},
    {"Before a launch", BuildContinuePage},
    {"Agreement", BuildAgreementPage},
    {"A window that nobody has drawn", BuildPlainWindowPage},
    {"Effects over the whole screen", BuildScreenEffectsPage},
    {"Arms dealer", BuildArmsDealerPage},
    {"Mecha seller", BuildMechaSellerPage},
    {"Workshop", BuildWorkshopPage},
    {"Abilities to buy", BuildNatureAbilitiesPage},
    {"Abilities that were found", BuildAcquiredAbilitiesPage},
    {"A find", BuildDroppedEquipmentPage},
    {"An offer", BuildAbilityOfferPage},
    {"Presents", BuildPresentsPage},
    {"Modules", BuildModulesPage},
    {"Abilities to keep", BuildPreserveAbilityPage},
    {"Speech bubbles", BuildBubblesPage},
    {"The end of a run: defeat", BuildDefeatPage},
    {"The end of a run: victory", BuildVictoryPage},
};
std::span<const BookPage> BookPages() { return k_pages; }

namespace {

class ScreenBook : public Component {
public:
    void OnCreate() override {
        auto& ground = SceneObject::Create("Ground", &Object()).Add<Image>();
        ground.SetPicture(&Catalogue::Get().Load<Picture>("art/floor_yard"));
        ground.SetShape(ImageShape::Tiled);
        ground.SetCatchesTouches(false);
        ground.Place().Fill();
        m_title = &AddText(Object(), "Title", "");
        m_title->Place().SetAnchors({0.5f, 1});
        // Measured from the middle of the upper edge: 300 to either side and from 64 to 8 below
        // it, a strip of 600 by 56.
        m_title->Place().SetOffsets({-300, -64}, {300, -8});
        AddArrow("Previous", -90, -340, -1);
        AddArrow("Next", 90, 340, 1);
        // Comes last, because Turn writes to m_title.
        Turn(0);
    }
    void OnFrame() override {
        const auto& input = World::Current().Get<Input>();
        if (input.IsPressed("Right")) Turn(1);
        if (input.IsPressed("Left")) Turn(-1);
    }

private:
    void AddArrow(const char* name, float angle, float x, int step) {
        auto& arrow = SceneObject::Create(name, &Object()).Add<Image>();
        arrow.SetPicture(&PictureOf(LookPart::Arrow));
        arrow.Place().SetAnchors({0.5f, 1});
        arrow.Place().SetAnchoredPosition({x, -36});
        arrow.Place().SetSize({56, 56});
        arrow.Object().SetLocalAngle(angle);
        // step is captured by value, since the handler runs long after this call has returned.
        arrow.Object().Add<Button>().OnClicked.Connect(this, [this, step] { Turn(step); });
    }

    void Turn(int step) {
        const int count = int(BookPages().size());
        // Adding count keeps the sum from falling below zero, where % would give a negative
        // number. With 30 pages, a step back from 0 gives (0 - 1 + 30) % 30 = 29, and a step on
        // from 29 gives 60 % 30 = 0. This holds for steps down to -count.
        m_number = (m_number + step + count) % count;
        const BookPage& page = BookPages()[size_t(m_number)];
        m_title->SetText(fmt::format("{}  {} / {}", page.name, m_number + 1, count));

        if (m_page) {
            // Switched off first, so that a waiting task that tests Active gives up even if the
            // object lingers after Destroy.
            m_page->SetActive(false);
            m_page->Destroy();
        }
        m_page = &SceneObject::Create(page.name, &Object());
        Rectangle::Of(*m_page).Fill();
        page.build(*m_page);
    }

    int m_number = 0;
    Ref<Label> m_title;
    Ref<SceneObject> m_page;
};

} // namespace

SceneSource ScreenBookScene() {
    return {"ScreenBook", [] {
                AddTablesForRunPages();
                SceneObject::Create("Book").Add<Canvas>().Object().Add<ScreenBook>();
            }};
}
