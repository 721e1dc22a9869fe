/*
 * Fills the window of the practice range in which equipment, abilities, opponents and rooms are
 * chosen. A table joins the key of each tab to a function that gathers the offers of its page,
 * mostly from the game's data; ShowPage turns these into cells. A click passes the offer's order
 * on as text to ObeyOrders, which also serves the command line. Pages are gathered anew each time
 * they are shown, so that their marks tell what is in use now. The time of the game stands still
 * while the window is open.
 */
#include "game/range/range_desk.h"

#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "data/tables/ability_data.h"
#include "data/tables/enemy_data.h"
#include "data/tables/equipment_data.h"
#include "data/tables/icon_manager.h"
#include "enemies/actor/behav_avatar.h"
#include "enemies/automata/automata_manager.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/localization/text_values.h"
#include "engine/templates.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/flow/level/main_level_scene.h"
#include "game/range/range_orders.h"
#include "ui/hud/battle/info_boxes.h"
#include "ui/manager/ui_manager.h"
#include "ui/text/image_text_box.h"
#include "ui/widgets/custom_button.h"

#include <fmt/format.h>

namespace {

using namespace ZoDirovu::Data;
using Offers = std::vector<RangeDesk::Offer>;
using ZoDirovu::EquipmentType;

// The keys are Chinese words of the common table; what the player reads is the text found under
// them.
std::string DeskText(const std::string& key) { return UIManager::Instance()->CommonUITable()[key]; }

// Offers all equipment of one type that has a prefab. What is in use is marked and carries no
// order, unlike an ability, which can be taken away again. Another piece with the id 12 carries
// "give 12".
template <EquipmentType type> Offers EquipmentOffers() {
    // Asked once for the whole page; each row is then compared with these ids.
    const auto installed = Player::Current()->InstallSlotToId();
    Offers offers;
    for (const auto& [id, row] : EquipmentData::Instance().Fixed()) {
        if (EquipmentData::GetEquipmentType(id) != type || !row->prefab) continue;
        const bool isInUse =
            std::ranges::any_of(installed, [id = id](auto& slot) { return slot.second == id; });
        offers.push_back({EquipmentData::GetName(id),
                          {{IconManager::GetEquipIcon(id)}},
                          isInUse ? "" : fmt::format("give {}", id),
                          isInUse,
                          false,
                          {EquipmentData::GetAbilityInfo(id), EquipmentData::GetDescript(id)}});
    }
    return offers;
}

Offers AbilityOffers() {
    Offers offers;
    for (const auto& [id, row] : AbilityData::Instance().Fixed()) {
        if (!row->container) continue;
        // Decides both the mark and the order: an installed ability 7 offers "take 7", any other
        // "give 7". The same cell thus switches it on and off.
        const bool isInUse = Player::Current()->AbilityComponent().IsInstalled(id);
        const auto& texts = *AbilityData::Instance().Localized().At(id);
        // The description comes first, then one text for each term that it explains.
        std::vector<std::string> words{texts.GetDescriptionWithCd()};
        for (const auto& entry : texts.entries)
            words.push_back(
                engine::FillText(DeskText("名词解释"), {entry.name, entry.description}));
        offers.push_back({texts.name,
                          {{row->icon.Get()}},
                          fmt::format("{} {}", isInUse ? "take" : "give", id),
                          isInUse,
                          false,
                          words});
    }
    return offers;
}

// Builds an offer from a prefab without bringing the actor to life: the sprites of its body and
// separate weapon become the pieces of a figure. Choosing it leaves the desk.
RangeDesk::Offer OfferOfActor(const engine::SceneObject& actor, std::string order) {
    const BehavAvatar& avatar = *actor.Find<BehavAvatar>();
    std::vector<engine::SpriteRenderer*> sprites;
    // An actor need not have a separate weapon, so absent parts are skipped.
    for (const engine::SceneObject* part : {avatar.BodyPart.Get(), avatar.IndieWeaponPart.Get()})
        if (part)
            std::ranges::copy(part->FindAllBelow<engine::SpriteRenderer>(),
                              std::back_inserter(sprites));
    // Later pieces are drawn over earlier ones, so the sprites go by their order. A stable sort
    // leaves those of equal order as they were found.
    std::ranges::stable_sort(sprites, {}, &engine::SpriteRenderer::Order);

    RangeDesk::Figure figure;
    for (const engine::SpriteRenderer* sprite : sprites) {
        const engine::SceneObject& part = sprite->Object();
        // A piece keeps only picture, place and angle. Sprites that are switched off, translucent
        // or mirrored can't be shown by these and are left out.
        const bool isPlainlySeen =
            part.ActiveSelf() && sprite->Color().a == 1 && part.Scale().x > 0;
        // Places are turned from units into pixels, the measure of the pictures' frames. A sprite
        // may have no picture; such pieces are dropped when the figure is shown.
        if (isPlainlySeen)
            figure.push_back({sprite->Picture(),
                              part.Position().XY() * engine::Picture::k_pixelsPerUnit,
                              part.Angle()});
    }
    return {actor.Name(), figure, std::move(order), false, true};
}

Offers EnemyOffers() {
    Offers offers;
    for (const auto& [id, row] : EnemyData::Instance().Fixed()) {
        // Rows without a prefab have nothing to show or to place in the room.
        if (!row->prefab) continue;
        offers.push_back(OfferOfActor(*row->prefab, fmt::format("enemy {}", id)));
        // OfferOfActor leaves the words empty, so the comment of the row is filled in afterwards.
        offers.back().words = {row->comment};
    }
    return offers;
}

Offers AutomataOffers() {
    Offers offers;
    for (const auto& model : AutomataManager::Instance().AllData())
        if (model.prefabRef)
            offers.push_back(OfferOfActor(*model.prefabRef, fmt::format("automaton {}", model.id)));
    return offers;
}

Offers RoomOffers() {
    // Each row has the key of the name, the icon's file and the order. "wave" alone names no
    // surroundings, the four after it do.
    static constexpr const char* k_nameIconAndOrder[][3] = {
        {"下一波", "Damage", "wave"},           {"沙漠", "Aim", "wave Desert"},
        {"森林", "Aim", "wave Forest"},         {"空间站", "Aim", "wave SpaceStation"},
        {"赛博空间", "Aim", "wave Cyberspace"}, {"开始战斗", "Heat", "fight"},
        {"新房间", "Speed", "explore"},
    };
    Offers offers;
    for (const auto& [name, icon, order] : k_nameIconAndOrder) {
        const auto& picture = engine::Catalogue::Get().Load<engine::Picture>(
            fmt::format("IconGroup/BuffGroup/{}", icon));
        // All of these leave the desk, since nothing could happen in the room while time stands
        // still.
        offers.push_back({DeskText(name), {{&picture}}, order, false, true});
    }
    return offers;
}

// The place in this table is the number of the page. Tabs are made in the same order, and OnCreate
// and ShowPage rely on that.
constexpr std::pair<const char*, Offers (*)()> k_pages[] = {
    {"武器", EquipmentOffers<EquipmentType::Weapon>},
    {"装甲", EquipmentOffers<EquipmentType::Armor>},
    {"引擎", EquipmentOffers<EquipmentType::Engine>},
    {"核心", EquipmentOffers<EquipmentType::Core>},
    {"能力", AbilityOffers},
    {"敌人", EnemyOffers},
    {"自动机", AutomataOffers},
    {"房间", RoomOffers},
};

// Draws a figure into a frame, shrunk or enlarged as one whole so that its pieces keep their
// places to each other. It takes a copy, because it removes pieces from it.
void ShowAsLargeAsItFits(RangeDesk::Figure figure, engine::SceneObject& frame) {
    using engine::Vec2;
    // The loops below read the frame of each picture, so pieces without one have to go first.
    std::erase_if(figure, [](const RangeDesk::Piece& piece) { return !piece.picture; });
    engine::Rect whole;
    // Widens the rectangle piece by piece until it encloses the frames of all pictures at their
    // places.
    for (const auto& [picture, place, angle] : figure) {
        const Vec2 min = place + picture->Frame().min, max = place + picture->Frame().max;
        whole = {{std::min(whole.min.x, min.x), std::min(whole.min.y, min.y)},
                 {std::max(whole.max.x, max.x), std::max(whole.max.y, max.y)}};
    }
    const Vec2 room = engine::Rectangle::Of(frame).Size();
    // The tighter side decides, and small figures grow by 1.4 at most. In a frame of 100 by 100, a
    // figure of 200 by 50 gets min(0.5, 2, 1.4) = 0.5, and one of 20 by 20 gets 1.4 instead of 5.
    const float scale = std::min({room.x / whole.Size().x, room.y / whole.Size().y, 1.4f});
    for (const auto& [picture, place, angle] : figure) {
        auto& image = engine::SceneObject::Create("Piece", &frame).Add<engine::Image>();
        // A new object doesn't know the layer of the frame, so it is handed on.
        image.Object().SetLayer(frame.Layer());
        image.SetPicture(picture);
        image.Place().SetSize(picture->Frame().Size() * scale);
        // Moves the middle of the whole figure to the anchor. A picture's centre may lie beside
        // its origin and turns with the piece. Without an angle, place (10, 0), centre (0, 5),
        // whole centre (10, 15) and scale 0.5 give (0, -5).
        image.Place().SetAnchoredPosition(
            (place + Rotated(picture->Frame().Center(), angle) - whole.Center()) * scale);
        image.Object().SetLocalAngle(angle);
    }
}

} // namespace

void RangeDesk::Describe(engine::Fields<RangeDesk>& fields) {
    using D = RangeDesk;
    fields.Base<Window>();
    fields.Add<&D::m_tabs, &D::m_tabTemplate, &D::m_cellTemplate, &D::m_list, &D::m_touched,
               &D::m_explanation>();
}

void RangeDesk::OnCreate() {
    Window::OnCreate();
    // One tab for each page, in the order of the table. The number is captured by value, since the
    // loop variable is gone when the click comes.
    for (size_t page = 0; page < std::size(k_pages); page++)
        engine::Instantiate(*m_tabTemplate, m_tabs.Get())
            .Find<engine::Button>()
            ->OnClicked.Connect(this, [this, page] {
                ShowPage(page);
                // Only a change of tab scrolls up. ShowPage doesn't do it itself, so the list
                // isn't sent to the top when a click on a cell shows the page again.
                m_list->ScrollToTop();
            });
}

void RangeDesk::EnterImpl() {
    MainLevelScene::ChangeTimeScale(0);
    // m_page outlives the closing, so the desk opens again on the page last seen, with fresh
    // offers.
    ShowPage(m_page);
}

// Sets the normal speed, not the one that was in force before the desk was opened.
void RangeDesk::LeaveImpl() { MainLevelScene::ChangeTimeScale(1); }

void RangeDesk::ShowPage(size_t page) {
    m_page = page;
    for (size_t i = 0; i < std::size(k_pages); i++) {
        // Tab i belongs to page i, so m_tabs must hold no other children before the tabs.
        const engine::SceneObject& tab = *m_tabs->Children()[i];
        // Set at every showing rather than once, so that the tabs follow a change of language.
        tab.FindBelow<engine::Label>()->SetText(DeskText(k_pages[i].first));
        tab.Child("Mark")->SetActive(i == page);
    }
    for (engine::SceneObject* cell : m_list->Content().Object().Children()) {
        // Hides the cell at once. The click that leads here may come from one of these cells,
        // whose handler is still running, so this counts on Destroy not freeing it before that has
        // ended.
        cell->SetActive(false);
        cell->Destroy();
    }
    const Offers offers = k_pages[page].second();
    for (const Offer& offer : offers) AddCell(offer);
    // Until the pointer touches another cell, the first one is explained.
    Explain(offers.front());
}

void RangeDesk::AddCell(const Offer& offer) {
    engine::SceneObject& cell = engine::Instantiate(*m_cellTemplate, &m_list->Content().Object());
    // The cell bears its order as its name, such as "enemy 5".
    cell.SetName(offer.order);
    cell.FindBelow<engine::Label>()->SetText(offer.name);
    ShowAsLargeAsItFits(offer.figure, *cell.Child("Picture"));
    cell.Child("Mark")->SetActive(offer.isInUse);
    // The offer is captured as a copy, because the list it comes from ends with ShowPage.
    cell.Find<engine::Button>()->OnClicked.Connect(this, [this, offer] {
        // The desk closes before the order is obeyed, so that time already runs again when an
        // opponent or a wave appears.
        if (offer.leavesTheDesk) Leave();
        ObeyOrders(offer.order);
        if (offer.leavesTheDesk) return;
        // The order may have changed what is in use, so the marks are renewed. ShowPage explains
        // the first offer, hence the next line returns to the one that was clicked.
        ShowPage(m_page);
        Explain(offer);
    });
    cell.Find<CustomButton>()->OnPointerEnterEvent_Confirm.Connect(
        this, [this, offer] { Explain(offer); });
}

void RangeDesk::Explain(const Offer& offer) {
    // Equipment, abilities and rooms have a single icon to show beside the name. A figure of
    // several pieces has no one picture that could stand for it, so the name is shown alone.
    if (offer.figure.size() == 1)
        m_touched->SetContent(*offer.figure[0].picture, offer.name);
    else
        m_touched->SetContent(offer.name);
    m_explanation->AssignTextBoxValue(offer.words);
}

// Button and key both come through here, so the same conditions hold for them: no other window is
// open, the desk itself included, and the player is alive.
static void OpenRangeDesk() {
    if (!Kelvane::Window::Current() && Player::Current()->IsAlive())
        Kelvane::Window::Get<RangeDesk>().Enter();
}

void RangeDeskButton::OnCreate() {
    Object().Find<engine::Button>()->OnClicked.Connect(this, OpenRangeDesk);
}

void RangeDeskButton::OnFrame() {
    // Asked in each frame; while the desk is open, a further press changes nothing here.
    if (engine::World::Current().Get<engine::Input>().IsPressed("RangeDesk")) OpenRangeDesk();
}
