/*
 * Shows the widgets of the mecha's status display with fixed figures, so that their states can be
 * seen side by side without a fight. Each row takes its height from BuildHudPage and places its
 * pieces through HudPiece, which instantiates a template and captions it. The widgets are then set
 * through their own methods, as plain values with no player or weapon behind them.
 */
#include "ui/book/hud_page.h"

#include "engine/content/catalogue.h"
#include "engine/templates.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/look.h"
#include "equipment/weapon/basic_weapon.h"
#include "ui/book/caption.h"
#include "ui/hud/heat_views.h"
#include "ui/hud/player_buff_state_node.h"
#include "ui/hud/status_widgets.h"

using namespace engine;

namespace {

SceneObject& HudPiece(const std::string& name, SceneObject& page, Vec2 place, const char* caption) {
    SceneObject& piece = Instantiate(Catalogue::Get().LoadTemplate("UiHud/Mecha/" + name), &page);
    Rectangle& area = Rectangle::Of(piece);
    area.SetAnchors({0.5f, 0.5f});
    // The pivot goes to the middle too, so the place means the centre of the piece whatever pivot
    // its template has.
    area.SetPivot({0.5f, 0.5f});
    area.SetAnchoredPosition(place);
    AddCaption(page, caption, place - Vec2{0, 56});
    return piece;
}

void AddDials(SceneObject& page, float y) {
    const struct {
        const char* caption;
        StateOfHeat state;
        float rate;
        // Names a child picture to switch on by hand, because the state and rate alone are all
        // that ShowHeat is given. Null leaves the marks as they are.
        const char* mark = nullptr;
    } dials[] = {{"warm", StateOfHeat::Normal, 0.35f},
                 {"hot", StateOfHeat::Normal, 0.75f},
                 {"about to overheat", StateOfHeat::Normal, 0.92f, "Warning"},
                 {"overheated", StateOfHeat::OverHeat, 1},
                 {"recovering", StateOfHeat::Recovering, 0.6f, "Recovering"}};
    // Five dials in steps of 260 run from -520 to 520 and so are centred on the page.
    float x = -520;
    for (const auto& [caption, state, rate, mark] : dials) {
        SceneObject& dial = HudPiece("Dial", page, {x, y}, caption);
        dial.Find<WeaponHeatGauge>()->ShowHeat(state, rate);
        if (mark) dial.Child(mark)->Find<Image>()->SetEnabled(true);
        x += 260;
    }
}

void AddPointsBars(SceneObject& page, float y) {
    float x = -460;
    for (const auto& [caption, points] : {std::pair{"whole", 140}, {"low", 42}, {"wrecked", 0}}) {
        SceneObject& bar = HudPiece("BarWithFigure", page, {x, y}, caption);
        Rectangle::Of(bar).SetSize({328, 36});
        // Each bar is out of 140 points, so 42 fills three tenths and 0 shows it empty.
        bar.Find<PointsBar>()->Show(points, 140);
        x += 460;
    }
}

void AddBuffNodes(SceneObject& page, float y) {
    SceneObject& row = HudPiece("Row", page, {0, y}, "buffs");
    // Returns the node after it has been set up, so the calls below can each add one feature: a
    // plain icon, one filled to six tenths, and one with a text.
    const auto add = [&](const char* icon) -> PlayerBuffStateNode& {
        const auto& source = Catalogue::Get().LoadTemplate("UiHud/Mecha/BuffNode");
        auto& node = *Instantiate(source, &row).Find<PlayerBuffStateNode>();
        node.InitNode(row, &Catalogue::Get().Load<Picture>(icon));
        return node;
    };
    add("art/hud_icon_raise");
    add("art/hud_icon_flame").ChangeIconFillAmount(0.6f);
    add("art/hud_icon_dash").ChangeText("3");
}

void AddLoads(SceneObject& page, float y) {
    const struct {
        const char* caption;
        // Zero means that no change of part is planned, and the bar then shows only the present
        // load of 2200 out of 3600.
        float planned;
    } loads[] = {{"load", 0}, {"with a heavier part", 3100}, {"with a lighter one", 1500}};
    float x = -460;
    for (const auto& [caption, planned] : loads) {
        auto& load = *HudPiece("Load", page, {x, y}, caption).Find<WeightGaugeWidget>();
        load.ShowLoad(2200, 3600);
        if (planned > 0)
            Tween(&load).Wait(1).Then(
                [&load, planned] { load.MovePlayloadChanger(planned, 3600); });
        x += 460;
    }
}

} // namespace

void BuildHudPage(SceneObject& page) {
    AddDials(page, 300);
    AddPointsBars(page, 110);
    AddBuffNodes(page, -60);
    AddLoads(page, -260);
}
