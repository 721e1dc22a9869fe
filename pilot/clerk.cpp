/*
 * Works the menus by tapping controls that are found by name or by view type among those a finger
 * can reach. Nearly all taps go through Clerk::Tap, which waits and then clears tutorial pages, so
 * the next lookup sees what the last tap has brought. AnswerWhatIsOpen deals with whatever has
 * popped up, either by talking on or by doing business and then closing it. DoErrands goes the
 * other way: it picks a piece or an ability first and then opens the windows for it. Both kinds of
 * id go into m_tried, which limits each to one attempt until BeginRun clears it.
 */
#include "pilot/clerk.h"

#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "data/tables/ability_data.h"
#include "data/tables/equipment_data.h"
#include "engine/input/input.h"
#include "equipment/progression/enhancement_choice_window.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/missions/mission_slots.h"
#include "game/tutorial/in_game_tutorial.h"
#include "npc/dialogue/dialog_manager.h"
#include "npc/dialogue/speech_bubble.h"
#include "npc/dialogue/text_player.h"
#include "npc/dungeon/traders.h"
#include "npc/shops/arms_dealer_window.h"
#include "npc/shops/mecha_views.h"
#include "pilot/hands.h"
#include "ui/framework/window.h"
#include "ui/screens/ability_views.h"
#include "ui/screens/acquired_ability_windows.h"
#include "ui/screens/equipment_views.h"
#include "ui/screens/preserve_ability_window.h"
#include "ui/widgets/custom_button.h"

namespace pilot {

using ZoDirovu::EquipmentQuality;
using ZoDirovu::EquipmentType;
using ZoDirovu::Data::AbilityData;
using ZoDirovu::Data::EquipmentData;

static constexpr double k_glance = 0.5; // at what a tap has brought

static bool IsTutorialOpen() {
    const InGameTutorial* tutorial = InGameTutorial::Find();
    return tutorial && tutorial->IsPageOpen();
}

// Checks again after every tap and wait, since one page may follow another; it returns only when
// no page is open.
void Clerk::ReadTheTutorial() {
    for (; IsTutorialOpen(); m_hands.Wait(k_glance)) m_hands.Tap("TutorialContinueBtn");
}

// False means that the tap itself failed, and then no time is spent waiting.
bool Clerk::Tap(engine::SceneObject* control) {
    if (!m_hands.Tap(control)) return false;
    m_hands.Wait(k_glance);
    ReadTheTutorial(); // it may have something to say about what has opened
    return true;
}

// Stops at the first control that can't be tapped. Each name is looked up just before its own tap,
// so a later one may belong to a window that an earlier one opens. On false, the taps before the
// failed one have still happened.
bool Clerk::TapEach(std::initializer_list<const char*> controls) {
    return std::ranges::all_of(controls,
                               [this](const char* name) { return Tap(Hands::Find(name)); });
}

// Those of the open window that a finger can reach.
template <class View> static std::vector<View*> Shown() {
    if (!Kelvane::Window::Current()) return {};
    auto views = Kelvane::Window::Current()->Object().FindAllBelow<View>();
    // What lies under something else is dropped here, so callers may tap whatever they get.
    std::erase_if(views, [](View* view) { return !Hands::Reaches(view->Object()); });
    return views;
}

template <class View> bool Clerk::TapViewOf(uint32_t id) {
    for (View* view : Shown<View>())
        if (view->ViewData() == id) return Tap(&view->Object());
    return false;
}

// The test for emptiness has to come first, as the random index needs at least one view: three
// views give 0, 1 or 2.
template <class View> bool Clerk::TapAny() {
    const auto views = Shown<View>();
    return !views.empty() && Tap(&views[size_t(m_whim.IntBelow(0, int(views.size())))]->Object());
}

// The order is the rule: a tutorial hides a window, a window hides a question, and talk is named
// only when none of them is there. A window counts here even when it can't be reached.
std::string Clerk::WhatIsOpen() {
    if (IsTutorialOpen()) return "Tutorial";
    if (const auto* window = Kelvane::Window::Current()) return window->GetName();
    if (Hands::Find("ConfirmBtn")) return "Question";
    return DialogManager::IsInDialog() ? "Talk" : "";
}

// Differs from WhatIsOpen in that a window or question must be within reach. One that is still
// covered gives an empty name and not "Talk", because WhatIsOpen names it before any talk.
std::string Clerk::WhatIsInFront() {
    if (IsTutorialOpen()) return "Tutorial";
    if (auto* window = Kelvane::Window::Current(); window && Hands::Reaches(window->Object()))
        return window->GetName();
    if (auto* yes = Hands::Find("ConfirmBtn"); yes && Hands::Reaches(*yes)) return "Question";
    return WhatIsOpen() == "Talk" ? "Talk" : "";
}

// It takes what it is given, and leaves whatever else has opened.
bool Clerk::AnswerWhatIsOpen() {
    if (WhatIsOpen().empty()) return false;
    // The hands stop what they were holding before they start on the controls.
    m_hands.LetGo();
    ReadTheTutorial();
    std::string seen;
    // Goes on until two looks, half a second apart, agree. A window that comes into reach between
    // them changes the name, and so brings another round.
    do {
        seen = WhatIsInFront();
        m_hands.Wait(k_glance);
    } while (seen != WhatIsInFront());
    if (seen == "Talk") {
        GoOnTalking();
        return true;
    }
    // Business comes before the answers below, as those may close the window. They are tried in
    // their order and the first that can be tapped ends the loop: with both LeaveBtn and
    // ConfirmBtn there, it leaves.
    DoBusiness();
    for (const char* answer : {"LeaveBtn", "ConfirmBtn", "CollectBtn", "CloseBtn"})
        if (TapEach({answer})) break;
    return true;
}

// At home, and where something is free, the first answer leads to business; in the Works it is
// mostly the last.
void Clerk::GoOnTalking() {
    const Corvala& talk = DialogManager::Ins()->TextPlayer();
    // With no question to answer, a tap at half the width and 0.9 of the height moves the talk on.
    if (!talk.IsAsking()) return m_hands.TapAt(engine::ScreenSize() * Vec2{0.5f, 0.9f});

    const auto& options = talk.Bubble().Options();
    if (options.empty()) return;
    size_t choice = 0;
    // The choice stays 0 outside the dungeon and with an engineer. Otherwise the last option is
    // taken outright with a chance of 0.6, and the random pick may hit it too: of three options it
    // gets 0.6 + 0.4 / 3, about 0.73.
    if (MainLevelScene::Instance()->GamePart() == PartOfGame::InDungeon &&
        !dynamic_cast<const NPCEngineer*>(DialogManager::StartNPC()))
        choice = m_whim.Chance(0.6f) ? options.size() - 1
                                     : size_t(m_whim.IntBelow(0, int(options.size())));
    Tap(&options[choice]->Object());
}

// It needn't know which window is open, since a kind of view that isn't shown makes its step do
// nothing. BuyBtn is tapped only once a weapon has been picked.
void Clerk::DoBusiness() {
    TapAny<AcquiredAbilityChoiceButton>();
    TapAny<ItemLikeEnhanceChoiceBtn>();
    TapAny<PreserverAbilityButton>();
    if (TapAny<ArmsChoiceButton>()) TapEach({"BuyBtn"});
    for (auto* slot : Shown<HuntMissionSlot>()) Tap(slot->Object().Child("Btn"));
    BuyModules();
    // What follows commits the pilot to challenges or another mecha, so only a fickle one gets
    // there.
    if (!m_isFickle) return;
    for (auto* slot : Shown<ChallengeMissionSlot>()) Tap(slot->Object().Child("Btn"));
    // A mecha that can't be piloted, as PilotBtn can't be tapped, is bought instead if BuyBtn is
    // there.
    if (TapAny<MechaChoiceButton>() && !TapEach({"PilotBtn"})) TapEach({"BuyBtn"});
}

// For as long as any is marked as one that can be had.
void Clerk::BuyModules() {
    // The mark sits on the thing to be tapped, hence the parent. It is looked up anew each round
    // because a purchase can change what is marked; a failed tap also ends the loop.
    while (Hands::Find("BuyableMark") && Tap(Hands::Find("BuyableMark")->Parent()) &&
           TapEach({"BuyBtn"})) {
    }
}

void Clerk::GiveUp() { TapEach({"PasueFunctionWidget", "BackToBornPlaceBtn", "ConfirmBtn"}); }

// One errand a call, with pieces before abilities. True means that an errand was begun, even if a
// later tap in Install or Buy failed.
bool Clerk::DoErrands() {
    const auto piece = BetterPiece();
    const auto ability = piece ? std::nullopt : AffordableAbility();
    if (!piece && !ability) return false;

    m_hands.LetGo();
    if (!TapEach({"AvatarWidget"})) return false;
    // Noted before the attempt, so that a failed one isn't repeated, but after the avatar was
    // tapped, so that an id isn't used up when the window can't be opened.
    m_tried.insert(piece ? *piece : *ability);
    if (piece)
        Install(*piece);
    else
        Buy(*ability);
    return true;
}

// ---- Pieces

static EquipmentQuality QualityIn(EquipmentType type, int weaponSlot) {
    const auto slot = Player::ConvertEquipmentTypeToInstallSlot(type, weaponSlot);
    const auto id = Player::Current()->InstallSlotToId().at(slot);
    // An empty slot counts as Null and is compared like any other quality.
    return id ? EquipmentData::GetQuality(*id) : EquipmentQuality::Null;
}

// Slot 1 is named only if it is strictly worse; equal slots give 2.
static int WorseWeaponSlot() {
    return QualityIn(EquipmentType::Weapon, 1) < QualityIn(EquipmentType::Weapon, 2) ? 1 : 2;
}

// Or as good, so that many get their turn.
std::optional<uint32_t> Clerk::BetterPiece() const {
    const Player& mecha = *Player::Current();
    const auto installed = mecha.InstallSlotToId();
    for (const uint32_t id : mecha.InventoryEquipmentIds()) {
        if (m_tried.contains(id) || EquipmentData::IsInitialEquipment(id)) continue;
        // A piece that is already worn would pass the comparison with itself below.
        if (std::ranges::any_of(installed, [&](const auto& slot) { return slot.second == id; }))
            continue;
        const EquipmentType type = EquipmentData::GetEquipmentType(id);
        if (const auto* weapon = EquipmentData::GetWeaponDetailInfo(id);
            weapon && weapon->weaponType == ZoDirovu::TypeOfWeapon::Melee && WorseWeaponSlot() == 1)
            continue; // it keeps something that shoots
        // Takes the first that is good enough, not the best. As equals pass, m_tried is what keeps
        // two equal pieces from replacing each other for ever.
        if (EquipmentData::GetQuality(id) >= QualityIn(type, WorseWeaponSlot())) return id;
    }
    return {};
}

void Clerk::Install(uint32_t pieceId) {
    const auto type = EquipmentData::GetEquipmentType(pieceId);
    // A type named Weapon gives "WeaponFilter". The string is a local because TapEach gets only a
    // pointer into it.
    const std::string filter = fmt::format("{}Filter", engine::NameOf(type));
    // The answer to the question depends on the worse weapon slot, ConfirmBtn for 1 and RejectBtn
    // for 2. It is worked out before InstallBtn is tapped, from the slots as they were.
    if (TapEach({filter.c_str()}) && TapViewOf<EquipmentChoiceButton>(pieceId))
        TapEach({"InstallBtn", WorseWeaponSlot() == 1 ? "ConfirmBtn" : "RejectBtn"});
}

// ---- Abilities

std::optional<uint32_t> Clerk::AffordableAbility() {
    auto& bought =
        Player::Current()->AbilityComponent().Installer(ZoDirovu::AbilityObtainWay::Nature);
    // Without a free slot there is nothing to buy for, whatever the price.
    if (bought.RemainingSlotNum() == 0) return {};

    std::vector<uint32_t> ids = bought.UnusedIds();
    std::erase_if(ids, [&](uint32_t id) {
        return m_tried.contains(id) || !CurrencyManager::CheckHasEnoughCurrency(
                                           ZoDirovu::CurrencyType::SecrectData,
                                           AbilityData::Instance().Fixed().At(id)->price, true);
    });
    if (ids.empty()) return {};
    return ids[size_t(m_whim.IntBelow(0, int(ids.size())))];
}

// Expects the window that DoErrands has opened. The tab and the category button must come first,
// since TapViewOf finds only views that are shown.
void Clerk::Buy(uint32_t abilityId) {
    const auto category = AbilityData::Instance().Fixed().At(abilityId)->category;
    const std::string button = fmt::format("{}Btn", engine::NameOf(category));
    if (TapEach({"NatureAbilityTab", button.c_str()}) && TapViewOf<AbilityChoiceButton>(abilityId))
        TapEach({"BuyBtn"});
}

} // namespace pilot
