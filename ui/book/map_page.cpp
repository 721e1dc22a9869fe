/*
 * Lays out a sample map by hand: eight cells at grid places, each with its own marks, links and
 * icons, and then the small map widget. All of these come through ShowLook, which takes the named
 * scripts off a copy of the template before it is instantiated, so the looks stand still as they
 * are set here. The continue page is the opposite case: its template keeps its scripts, and
 * ContinueMenu does the showing.
 */
#include "ui/book/map_page.h"

#include "engine/content/catalogue.h"
#include "engine/pool.h"
#include "engine/ui/rectangle.h"
#include "ui/book/show_look.h"
#include "ui/manager/continue_menu.h"
#include "ui/map/little_map_manager.h"
#include "ui/map/little_map_room.h"
#include "ui/map/map_drag_action.h"
#include "ui/map/mini_map_widget.h"

using namespace engine;

void BuildMapPage(SceneObject& page) {
    using Names = std::vector<std::string>;
    const struct {
        Vec2 place;
        Names shown, links, kind, loot;
    } cells[] = {
        {{-1, -2}, {"Visited"}, {"Up"}},
        {{-1, -1}, {"Visited", "Transfer"}, {"Down", "Right"}, {}, {"HoleDone"}},
        {{0, -1}, {"Visited", "Transfer"}, {"Left", "Up"}, {}, {"Box", "Hole"}},
        {{0, 0}, {"Here", "Transfer"}, {"Up", "Down", "Left", "Right"}, {}, {"Box"}},
        {{-1, 0}, {"Unknown"}, {"Right"}, {"Merchant"}},
        {{1, 0}, {"Unknown", "Question"}, {"Left"}},
        {{0, 1}, {"Unknown"}, {"Down"}, {"Boss"}},
        {{1, 1}, {"Unknown"}, {}, {"Lift"}},
    };
    // Goes by the names of direct children only; what isn't listed is switched off, whatever the
    // template had.
    const auto showOnly = [](const SceneObject& parent, const Names& names) {
        for (SceneObject* child : parent.Children())
            child->SetActive(std::ranges::count(names, child->Name()));
    };

    SceneObject& window = ShowLook<LittleMapManager, MapDragAction>("UiMap/Window", page);
    for (const auto& [place, shown, links, kind, loot] : cells) {
        SceneObject& cell = ShowLook<LittleMapRoom, LMTransfer>(
            "UiMap/Pieces/Cell", *window.Child("Frame/MapScroll/LittleMapGroup/Cells"));
        // Places count cells, 40 units apart: {-1, -2} ends up at {-40, -80}.
        Rectangle::Of(cell).SetAnchoredPosition(place * 40);
        showOnly(cell, shown);
        showOnly(*cell.Child("Links"), links);
        // The first showOnly has just hidden these three holders, as no cell lists them in shown.
        // Without this step the links and icons would be set but not seen.
        for (const char* part : {"Links", "Kind", "Loot"}) cell.Child(part)->SetActive(true);
        cell.Child("Transfer/Outline")->SetActive(place == Vec2(-1, -1));
        for (const auto& icon : kind)
            ShowLook<LittleMapRoom>("UiMap/Pieces/" + icon, *cell.Child("Kind"));
        for (const auto& icon : loot)
            ShowLook<LittleMapRoom>("UiMap/Pieces/" + icon, *cell.Child("Loot"));
    }

    SceneObject& widget = ShowLook<MiniMapWidget>("UiMap/Pieces/Widget", page);
    Rectangle::Of(widget).SetAnchoredPosition({-4, -146});
    for (SceneObject* part : widget.Children()) part->SetActive(part->Name() != "BelowGround");
}

void BuildContinuePage(SceneObject& page) {
    Instantiate(Catalogue::Get().LoadTemplate("UiWindows/Continue"), &page);
    ContinueMenu::ShowContinueMenu();
}
