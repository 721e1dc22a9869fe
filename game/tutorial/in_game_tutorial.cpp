/*
 * Watches the player's first run frame by frame and lays an explaining page over it at certain
 * moments. OnFrame asks the checks that are still in m_actionCheck; one that applies calls Show,
 * returns true and is struck off. Show spawns the pages when they are needed, and a routine halts
 * the time until a click on the button leads to CommonResetTimeScale. Once the list is empty or
 * the dungeon is left, m_hasCompletedTutorial is set, and OnFrame does nothing more.
 */
#include "game/tutorial/in_game_tutorial.h"

#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "dungeon/dungeon_room.h"
#include "engine/fields.h"
#include "engine/ui/event_system.h"
#include "foundation/persistence/archive.h"
#include "game/flow/level/main_level_scene.h"
#include "game/tutorial/tutorial_pages.h"
#include "npc/dialogue/dialog_manager.h"
#include "ui/manager/ui_manager.h"
#include "ui/screens/acquired_ability_windows.h"
#include "ui/screens/equipment_panels.h"
#include "ui/screens/modifier_window.h"
#include "ui/screens/nature_ability_window.h"
#include "ui/widgets/interface_sound.h"

using Kelvane::Window;
using ZoDirovu::EquipmentType;
using ZoDirovu::Data::EquipmentData;

void InGameTutorial::Describe(engine::Fields<InGameTutorial>& fields) {
    using T = InGameTutorial;
    fields.Add<&T::BackgroundMask, &T::CombatUITipGroup, &T::m_continueBtnPrefab>();
}

// Only the flag is saved, not the checks already passed: a game that ends between two pages starts
// again with EnterCombat.
Kelvane::PersistentData InGameTutorial::Persist() const {
    return Kelvane::PersistentData(m_hasCompletedTutorial);
}

void InGameTutorial::Restore(const Kelvane::PersistentData& data) {
    m_hasCompletedTutorial = data.Unbox<bool>();
}

void InGameTutorial::OnCreate() {
    SingletonMonoClass::OnCreate();
    Object().KeepOverScenes();
}

void InGameTutorial::OnFirstFrame() {
    SaveManager::Instance().PersistentSave().RegisterService(*this);
    // The other four checks join the list in CheckEnterCombat, so nothing else is explained before
    // the first fight.
    m_actionCheck = {&InGameTutorial::CheckEnterCombat};
    MainLevelScene::OnLeaveDungeon.Connect(this, &InGameTutorial::ResetAllCheck);
}

// The flag comes from the archive long after the first frame.
void InGameTutorial::OnFrame() {
    // The checks use Player::Current() without asking again, so this has to come before them.
    if (m_hasCompletedTutorial || !Player::Current()) return;
    // No page while the time stands: its button would start it again, even under the pause window.
    if (engine::TimeScale() == 0 || IsPageOpen()) return;
    if (DialogManager::IsInDialog()) return; // the tap on its button would go on with the talk

    // The loop runs over a copy, as CheckEnterCombat appends to the list and the erase shortens
    // it. Checks added now are first asked in a later frame.
    for (const Check check : std::vector(m_actionCheck))
        if ((this->*check)()) std::erase(m_actionCheck, check);
    // The list goes from one entry to five, then to four, so it isn't empty after the first page.
    // The flag is set as the last page opens, not when its button is pressed.
    m_hasCompletedTutorial = m_actionCheck.empty();
}

// At once: the way home writes the archive within this frame.
void InGameTutorial::ResetAllCheck(LeaveDungeonReason) {
    // A page that has just opened may still be waiting to enable its button; that wait must not
    // outlive the page.
    StopRoutines();
    m_actionCheck.clear();
    m_hasCompletedTutorial = true;
    // Without an open page the time is left as it is, and the spawned parts may not exist yet.
    if (IsPageOpen()) CommonResetTimeScale();
}

// ---- The first times

static const DungeonRoom* NormalRoomOfThePlayer() {
    const DungeonRoom* room = Player::Current()->RelativeDungRoom();
    return room && room->RoomClass == DungeonRoom::ClassOfRoom::Normal ? room : nullptr;
}

// A piece of gear brought from home is found only after this page, since CheckGetNewGear isn't in
// the list before.
bool InGameTutorial::CheckEnterCombat() {
    if (!NormalRoomOfThePlayer() || !Player::Current()->IsFreeToAct()) return false;

    using T = InGameTutorial;
    m_actionCheck.insert(m_actionCheck.end(),
                         {&T::CheckClearRoom, &T::CheckGetNewGear, &T::CheckOpenNatureAbilityPanel,
                          &T::CheckGetAcquiredAbility});
    Show(&InGameTutCombatUIMask::EnterCombat);
    return true;
}

bool InGameTutorial::CheckClearRoom() {
    const DungeonRoom* room = NormalRoomOfThePlayer();
    if (!room || !room->IsCleared() || !MainLevelScene::Instance()->IsOngoing()) return false;

    Show(&InGameTutCombatUIMask::ClearRoom);
    return true;
}

bool InGameTutorial::CheckGetNewGear() {
    static constexpr std::pair<EquipmentType, TARGET_GEAR> k_kinds[] = {
        {EquipmentType::Armor, TARGET_GEAR::ARMOR},
        {EquipmentType::Core, TARGET_GEAR::CORE},
        {EquipmentType::Engine, TARGET_GEAR::ENGINE},
        {EquipmentType::Weapon, TARGET_GEAR::WEAPON}};

    std::set<uint32_t> found = Player::Current()->InventoryEquipmentIds();
    // What is left are the pieces the player didn't start with. One new core and one new weapon
    // leave two ids, and put CORE and WEAPON into m_targetGearSet.
    for (uint32_t id : EquipmentData::InitialEquipmentIds()) found.erase(id);
    if (found.empty()) return false;

    Show(&InGameTutCombatUIMask::GetNewGear);
    auto& workshop =
        *Window::Get<EquipmentModifierWindow>().Object().FindBelow<EquipmentChoicePanel>();
    for (const auto& [type, kind] : k_kinds)
        if (std::ranges::count(found, type, EquipmentData::GetEquipmentType)) {
            m_targetGearSet.insert(kind);
            workshop.OpenOn(type);
        }
    return true;
}

bool InGameTutorial::CheckOpenNatureAbilityPanel() {
    if (!Window::Get<NatureAbilityWindow>().ActiveAndEnabled()) return false;

    engine::LogInfo("  打开天赋菜单");
    Show(&InGameTutCombatUIMask::OpenNatureAbilityPanel);
    return true;
}

bool InGameTutorial::CheckGetAcquiredAbility() {
    if (!Window::Get<AcquiredAbilityChoiceWindow>().ActiveAndEnabled()) return false;

    engine::LogInfo("获取进阶改造");
    Show(&InGameTutCombatUIMask::GetAcquireAbility);
    return true;
}

// ---- Pages and their button

bool InGameTutorial::IsPageOpen() const {
    // The button stands for the whole page: the routine activates it and CommonResetTimeScale
    // hides it together with mask and pages.
    return m_spawnedContinueBtn && m_spawnedContinueBtn->Object().Active();
}

void InGameTutorial::Show(void (InGameTutCombatUIMask::*page)()) {
    if (!m_spawnedContinueBtn) SpawnPages();
    auto& fingers = engine::World::Current().Get<engine::EventSystem>();
    // A stick held as the page comes up is let go here, or it would stay pressed behind the page.
    fingers.CancelPresses();
    fingers.Select(nullptr);
    Start(CommonActiveContinueBtn());
    m_spawnedMask->SetActive(true);
    PlayInterfaceSound(&AudioDatabase::Toast);
    (*m_SpawnedCombatUITipGroup.*page)();
    // Comes after the page was switched on, because PlaceButton looks for the active one.
    PlaceButton();
}

// Below all of them, where a page has no place of its own for it.
void InGameTutorial::PlaceButton() {
    // Starting from the template's place brings the button back when an earlier page had moved it.
    engine::SceneObject* place = m_continueBtnPrefab.Get();
    for (const auto* page : m_SpawnedCombatUITipGroup->Object().Children())
        if (auto* own = page->Child("ButtonPlace"); own && page->Active()) place = own;
    // The anchored position is copied as a bare number pair, so a ButtonPlace needs the same
    // anchors as the button.
    engine::Rectangle::Of(m_spawnedContinueBtn->Object())
        .SetAnchoredPosition(engine::Rectangle::Of(*place).AnchoredPosition());
}

void InGameTutorial::SpawnPages() {
    const auto spawn = [](const engine::SceneObject& original) -> engine::SceneObject& {
        const UIManager& ui = *UIManager::Instance();
        // The canvas has to be the direct parent: TutorialMark looks for its controls from the
        // parent of the pages.
        return ui.UIPool().Spawn(original, &ui.UICanvas().Object());
    };
    m_spawnedMask = &spawn(*BackgroundMask);
    m_spawnedContinueBtn = spawn(*m_continueBtnPrefab).FindBelow<engine::Button>();
    m_spawnedContinueBtn->OnClicked.Connect(this, &InGameTutorial::CommonResetTimeScale);
    m_SpawnedCombatUITipGroup = spawn(*CombatUITipGroup).Find<InGameTutCombatUIMask>();
}

engine::Routine InGameTutorial::CommonActiveContinueBtn() {
    static constexpr double k_deadTime = 0.5; // for fingers that are still in the fight

    m_spawnedContinueBtn->Object().SetActive(true);
    m_spawnedContinueBtn->SetInteractable(false);
    MainLevelScene::ChangeTimeScale(0);
    // Real seconds, because the line above has stopped the game's time. A tap after 0.3 s does
    // nothing, one after 0.55 s closes the page.
    co_await engine::RealSeconds(k_deadTime);
    if (m_spawnedContinueBtn) m_spawnedContinueBtn->SetInteractable(true);
}

void InGameTutorial::CommonResetTimeScale() {
    m_spawnedContinueBtn->Object().SetActive(false);
    m_spawnedMask->SetActive(false);
    m_SpawnedCombatUITipGroup->CloseAllPage();
    MainLevelScene::ChangeTimeScale(1);
}
