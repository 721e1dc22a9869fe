/*
 * Fills the windows of a run with data picked mainly by the length of its text. Each builder hands
 * a fill function to FillWhenLoaded, directly or through FillWorkshop; it waits for the tables,
 * puts the window up without its Window scripts, enters the panels and then calls the fill.
 * AddTablesForRunPages has to run with the scene, since the fills read tables. Some fills write to
 * state shared beyond the page, such as the current mecha, module levels and currency, and leave
 * it changed.
 */
#include "ui/book/run_pages.h"

#include "data/tables/ability_data.h"
#include "data/tables/equipment_data.h"
#include "data/tables/level_enhancement_data.h"
#include "data/tables/mecha_data.h"
#include "engine/animation/animator.h"
#include "engine/ui/toggle.h"
#include "equipment/progression/enhancement_choice_window.h"
#include "game/modules/module_views.h"
#include "game/modules/peripheral_module_data.h"
#include "npc/shops/arms_dealer_window.h"
#include "npc/shops/mecha_views.h"
#include "ui/book/show_look.h"
#include "ui/screens/acquired_ability_windows.h"
#include "ui/screens/equipment_panels.h"
#include "ui/screens/nature_ability_window.h"
#include "ui/screens/preserve_ability_window.h"
#include "ui/screens/reward_window.h"
#include "ui/screens/trade_button.h"

using engine::SceneObject;
using ZoDirovu::Data::AbilityData;
using ZoDirovu::Data::EquipmentData;

namespace {

// Callers start this and don't wait for it. The page is held as a Ref because it may be gone on
// resuming. key stays a bare pointer across the waits, so it must outlive them, as string literals
// do. fill is a plain function pointer, so a lambda passed for it can't capture anything.
engine::Task<> FillWhenLoaded(engine::Ref<SceneObject> page, const char* key,
                              void (*fill)(SceneObject& window)) {
    co_await engine::Until([] { return Kelvane::Data::DataBase::TotalProgress() == 1; });
    // Waits a frame even when the tables are ready, so the window is never built inside the call
    // that asked for it.
    co_await engine::NextFrame();
    // Both are tested, since a page is switched off before it is destroyed and may be met in
    // between.
    if (!page || !page->Active()) co_return; // somebody has turned on
    SceneObject& window = ShowLook<Kelvane::Window>(key, *page);
    // Panels are entered before the fill, so that the sample data is written last and Enter can't
    // replace it.
    for (auto* panel : window.FindAllBelow<Kelvane::Panel>()) panel->Enter();
    fill(window);
}

// Its pages move the gauge of the load, which stands beside them.
void FillWorkshop(SceneObject& page, void (*fill)(SceneObject& window)) {
    // Goes up at once, without waiting for the tables, so it is already on the page when the
    // workshop is filled.
    Instantiate(engine::Catalogue::Get().LoadTemplate("UiScreens/Pieces/Load"), &page);
    FillWhenLoaded(&page, "UiScreens/Workshop", fill);
}

// The ids of a table, from the one with the most of that text downwards.
template <class Table> std::vector<uint32_t> ByLengthOf(auto text) {
    const auto& words = Table::Instance().Localized();
    std::vector<uint32_t> ids;
    for (const auto& [id, row] : words) ids.push_back(id);
    // Stable, so texts of equal size keep the order of the table: sizes 5, 9 and 5 for ids 1, 2
    // and 3 give 2, 1, 3. The size is that of the stored string, not the width it takes when
    // drawn.
    std::ranges::stable_sort(ids, std::greater(),
                             [&](uint32_t id) { return (words.At(id)->*text).size(); });
    return ids;
}

using GearText = Kelvane::Data::EquipmentLocalizedDataRecord;
using AbilityText = ZoDirovu::Data::AbilityLocalizedDataRecord;

// These three read and sort the whole table again at each call; nothing is cached.
std::vector<uint32_t> LongGearNames() { return ByLengthOf<EquipmentData>(&GearText::name); }
std::vector<uint32_t> LongAbilityNames() { return ByLengthOf<AbilityData>(&AbilityText::name); }
// Takes the first id, so the table must have at least one row.
uint32_t WordiestAbility() { return ByLengthOf<AbilityData>(&AbilityText::description)[0]; }

// Hands out one id per view, in the order in which FindAllBelow gives them. ids must hold at least
// as many entries as there are views, since the iterator isn't compared with the end; ids left
// over are ignored.
template <class View> void FillAll(SceneObject& root, const std::vector<uint32_t>& ids) {
    auto id = ids.begin();
    for (View* view : root.FindAllBelow<View>()) view->UpdateViewData(*id++);
}

SceneObject& AddCard(const std::string& name, SceneObject& parent) {
    return Instantiate(engine::Catalogue::Get().LoadTemplate("UiScreens/Cards/" + name), &parent);
}

// Shows one window of the workshop and hides the others by the ending of their names; children
// such as Bar keep their state. page and tab are separate names and must be given as a matching
// pair, since neither is derived from the other.
SceneObject& TurnWorkshopTo(SceneObject& workshop, std::string_view page, const char* tab) {
    for (SceneObject* child : workshop.Children())
        if (child->Name().ends_with("Window")) child->SetActive(child->Name() == page);
    workshop.Child(std::string("Bar/") + tab)->Find<engine::Toggle>()->TurnOn();
    return *workshop.Child(page);
}

void FillBoard(SceneObject& page, const char* board) {
    // The nodes go in before FillAll, which reaches only the buttons that exist by then.
    for (SceneObject* place : page.Child(board)->Children())
        if (place->Name().starts_with("Place")) AddCard("Node", *place);
    FillAll<AbilityChoiceButton>(page, LongAbilityNames());
    // The same id that FillAll gave to the first button.
    page.FindBelow<AbilityDetailPanel>()->UpdateViewData(LongAbilityNames()[0]);
}

void WriteOn(SceneObject& object, std::string_view text) {
    object.Find<engine::Label>()->SetText(text);
}

void FillReward(SceneObject& window) {
    ZoDirovu::Data::MechaData::Instance().CurrentMechaId.SetValue(1001); // one that has levels
    // Entered after the id is set, so that the panel can start from this mecha.
    window.FindBelow<PlayerStatePanel>()->Enter();
    FillAll<EquipmentDataThumbnail>(window, LongGearNames());
    for (auto* panel : window.FindAllBelow<IRewardDataView>()) panel->UpdateViewData({1200, 1265});
}

} // namespace

void AddTablesForRunPages() {
    // Instantiated without a parent, so they belong to no page and turning a page doesn't take
    // them down.
    for (const char* tables : {"GameData/Tables", "GameData/Colours"})
        Instantiate(engine::Catalogue::Get().LoadTemplate(tables));
    SceneObject::Create("CurrencyManager").Add<CurrencyManager>();
}

void BuildArmsDealerPage(SceneObject& page) {
    FillWhenLoaded(&page, "UiShops/Windows/ArmsDealer", [](SceneObject& window) {
        static constexpr Price k_tooDear{ZoDirovu::CurrencyType::DizedevEmblem, -99};
        const auto pieces = window.FindAllBelow<ArmsChoiceButton>();
        // The cases are spread by index: piece 0 is made the chosen one below, piece 1 has the
        // flag of its item set, and from piece 2 on the price is -99 instead of the dealer's own.
        for (size_t i = 0; i < pieces.size(); i++) {
            pieces[i]->UpdateViewData(SaleItem{LongGearNames()[i], i == 1});
            pieces[i]->UpdateViewData(i < 2 ? ArmsDealerWindow::itemPrice : k_tooDear);
        }
        pieces[0]->ChangeButtonState(CustomButton::TARGET_STATE::ON_CHOOSEN, true);
        FillAll<EquipmentDetailPanel>(window, LongGearNames());
        window.FindBelow<TradeButton>()->UpdateViewData(ArmsDealerWindow::itemPrice);
    });
}

void BuildMechaSellerPage(SceneObject& page) {
    FillWhenLoaded(&page, "UiShops/Windows/MechaSeller", [](SceneObject& window) {
        static constexpr uint32_t k_wordiest = 1003;
        const auto& mechas = ZoDirovu::Data::MechaData::Instance().Fixed();
        // One choice for each mecha in the table. The flag goes by the id: 1002 would get true,
        // 1003 gets false.
        for (uint32_t id : mechas.Keys())
            Instantiate(engine::Catalogue::Get().LoadTemplate("UiShops/Pieces/Mecha"),
                        window.Child("Frame/Mechas/Content"))
                .Find<MechaChoiceButton>()
                ->UpdateViewData({id, id < k_wordiest});
        // The views show the same mecha as the figure and the price below. There are two ids, so
        // the window may hold no more than two such views.
        FillAll<IMechaDataView>(window, {k_wordiest, k_wordiest});
        window.Child("Frame/Summary/Turntable/Figure")
            ->Find<engine::Image>()
            ->SetPicture(mechas.At(k_wordiest)->tachie.Get());
        window.Child("Frame/PilotBtn")->SetActive(false);
        // The table's cost is negated, in line with the other prices written out here, such as
        // -100 and -99.
        window.FindBelow<TradeButton>()->UpdateViewData(ZoDirovu::CurrencyType::DizedevEmblem,
                                                        -mechas.At(k_wordiest)->moneyCost);
    });
}

void BuildWorkshopPage(SceneObject& page) {
    FillWorkshop(page, [](SceneObject& workshop) {
        SceneObject& shown = TurnWorkshopTo(workshop, "EquipmentModifierWindow", "EquipmentTab");
        shown.FindBelow<EquipmentChoicePanel>()->List(LongGearNames());
        // Kept to Slots, so that buttons elsewhere in the window, such as those of the choice
        // panel, get no ids from here.
        FillAll<EquipmentChoiceButton>(*shown.Child("Slots"), LongGearNames());
        const auto cards = shown.FindAllBelow<EquipmentDetailPanel>();
        // The first card takes the gear with the longest name and the second the one with the
        // longest abilityDesc, so each has a different text at its longest. At least two cards are
        // expected.
        cards[0]->ShowOrLeave(LongGearNames()[0]);
        cards[1]->ShowOrLeave(ByLengthOf<EquipmentData>(&GearText::abilityDesc)[0]);
    });
}

void BuildNatureAbilitiesPage(SceneObject& page) {
    FillWorkshop(page, [](SceneObject& workshop) {
        SceneObject& shown = TurnWorkshopTo(workshop, "NatureAbilityWindow", "NatureAbilityTab");
        shown.FindBelow<NatureAbilityGenerTypeSelectPanel>()->Expand();
        shown.FindBelow<InstalledAbilityMiniPanel>()->ResetAllTipsAsUninstalled();
        FillBoard(shown, "Nodes");
    });
}

void BuildAcquiredAbilitiesPage(SceneObject& page) {
    FillWorkshop(page, [](SceneObject& workshop) {
        FillBoard(TurnWorkshopTo(workshop, "AcquiredAbilityWindow", "AcquiredAbilityTab"), "Board");
    });
}

void BuildDroppedEquipmentPage(SceneObject& page) {
    FillWhenLoaded(&page, "UiScreens/Windows/DroppedEquipment", [](SceneObject& window) {
        FillAll<EquipmentDataThumbnail>(window, LongGearNames());
        // Panels go by the longest story and thumbnails by the longest name, so the two need not
        // show the same piece.
        FillAll<EquipmentDetailPanel>(window, ByLengthOf<EquipmentData>(&GearText::story));
        WriteOn(*window.Child("Frame/RejectBtn/Price/Amount"), "+40");
    });
}

void BuildAbilityOfferPage(SceneObject& page) {
    FillWhenLoaded(&page, "UiScreens/Windows/AbilityOffer", [](SceneObject& window) {
        static constexpr uint32_t k_mostExplained = 231104;
        // Each card is filled right after it is added, with a list of a single id, so there may be
        // only one choice button in a card.
        for (uint32_t id : {LongAbilityNames()[0], WordiestAbility(), k_mostExplained})
            FillAll<AcquiredAbilityChoiceButton>(
                AddCard("Offered", *window.Child("Frame/Shelf/Cards")), {id});
        for (const auto& entry : AbilityData::Instance().Localized().At(k_mostExplained)->entries)
            AddCard("EntryBox", *window.Child("Frame/EntryParent"))
                .Find<AbilityEntryView>()
                ->UpdateViewData(entry);
    });
}

void BuildPreserveAbilityPage(SceneObject& page) {
    FillWhenLoaded(&page, "UiScreens/Windows/PreserveAbility", [](SceneObject& window) {
        for (int i = 0; i < 3; i++) AddCard("Preserved", *window.Child("Frame/AbilityNodeRoot"));
        FillAll<PreserverAbilityButton>(window, LongAbilityNames());
        window.FindBelow<PreserverAbilityButton>()->SetIsPicked(true);
        window.FindBelow<TradeButton>()->UpdateViewData(ZoDirovu::CurrencyType::DizedevEmblem,
                                                        -100);
        // Picked by the length of the description, while the buttons go by the length of the name,
        // so this text need not belong to the picked button.
        const auto& text = AbilityData::Instance().Localized().At(WordiestAbility())->description;
        WriteOn(*window.Child("Frame/Hint"),
                PeripheralModuleData::Instance().DescriptionsOf(502).first);
        WriteOn(*window.Child("Frame/Desk/AblityDesc"), text);
    });
}

void BuildPresentsPage(SceneObject& page) {
    FillWhenLoaded(&page, "UiScreens/Presents/Window", [](SceneObject& window) {
        const auto& card = engine::Catalogue::Get().LoadTemplate("UiScreens/Presents/Card");
        for (int i = 0; i < 3; i++) Instantiate(card, window.Child("Frame/Shelf/Cards"));
        FillAll<ItemLikeEnhanceChoiceBtn>(window, {2001, 2008, 2009});
    });
}

void BuildModulesPage(SceneObject& page) {
    FillWhenLoaded(&page, "UiScreens/Modules/Window", [](SceneObject& window) {
        // The first pair is spelled out to give the list its type; the bare braces after it
        // couldn't be deduced alone.
        for (const auto& [id, level] : {std::pair(101u, 3), {103, 1}, {202, 1}, {203, 2}})
            PeripheralModuleData::Instance().Nodes().At(id)->RestoreLevel(level);
        CurrencyManager::SetCurrency(ZoDirovu::CurrencyType::DizedevEmblem, 45);
        // Comes after the levels and the currency are set, so that the panel is drawn with them.
        window.FindBelow<PeripheralModulePanel>()->RefreshView();
        window.FindBelow<ModuleNodeStatusView>()->UpdateViewData(403);
    });
}

void BuildDefeatPage(SceneObject& page) {
    FillWhenLoaded(&page, "UiScreens/Windows/Reward", FillReward);
}

// The same window and data as for a defeat; only the animation played after the fill tells them
// apart.
void BuildVictoryPage(SceneObject& page) {
    FillWhenLoaded(&page, "UiScreens/Windows/Reward", [](SceneObject& window) {
        FillReward(window);
        window.Find<engine::Animator>()->Play("Victory");
    });
}
