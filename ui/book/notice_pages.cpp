/*
 * Builds the manual, two moments of the tutorial and the missions out of the game's own templates.
 * The tutorial pages share one helper, which lays the mask over a set of touch controls and
 * returns it, so that each page only picks the moment to enter. The missions can't be built at
 * once: a task waits for the data and may outlive the page it was started for.
 */
#include "ui/book/notice_pages.h"

#include "engine/ui/group.h"
#include "game/missions/mission_slots.h"
#include "game/tutorial/tutorial_pages.h"
#include "ui/book/show_look.h"
#include "ui/controls/player_sticks.h"
#include "ui/framework/window.h"

using engine::SceneObject;

void BuildManualPage(SceneObject& page) {
    SceneObject& window = ShowLook<Kelvane::Window>("UiWindows/Pause", page);
    // ShowLook has removed the Window script, so the sheet, its mark in the menu and the chosen
    // tab are set by hand and have to agree.
    for (SceneObject* sheet : window.Child("Frame/Page")->Children())
        sheet->SetActive(sheet->Name() == "Manual");
    window.Child("Frame/Menu/EnterManualBtn/Mark")->SetActive(true);
    window.Child("Frame/Page/Manual/Fight")->SetActive(true);
    window.Child("Frame/Page/Manual/Tabs/FightTab/Chosen")->SetActive(true);
}

static InGameTutCombatUIMask& AddTutorialOverControls(SceneObject& page) {
    const auto add = [&](const char* key) -> SceneObject& {
        return Instantiate(engine::Catalogue::Get().LoadTemplate(key), &page);
    };
    SceneObject& controls = add("Controls/PlayField");
    controls.SetName("PlayField");
    for (const char* hidden : {"RightThumb/InteractiveButton", "RightThumb/CancelSkillButton"})
        controls.Child(hidden)->SetActive(false);
    for (auto* skill : controls.FindAllBelow<SkillStick>())
        skill->SetCurrentSkillStatus(SkillStick::SkillStatus::HasSkillWithUseable);
    add("Tutorial/Pieces/TutorialContinueBtn");
    return *add("Tutorial/Pages").Find<InGameTutCombatUIMask>();
}

void BuildFirstFightPage(SceneObject& page) { AddTutorialOverControls(page).EnterCombat(); }
void BuildOverheatPage(SceneObject& page) { AddTutorialOverControls(page).OverHeat(); }

static engine::Task<> ShowMissionsWhenLoaded(engine::Ref<SceneObject> page) {
    co_await engine::Until([] { return Kelvane::Data::DataBase::TotalProgress() == 1; });
    // The page may have been destroyed during the wait, which is why the task holds a Ref and not
    // a plain reference.
    if (!page) co_return;
    const auto slots =
        ShowLook<Kelvane::Window>("Missions/Window", *page).FindAllBelow<MissionSlot>();
    for (MissionSlot* slot : slots) slot->Refresh();
    // Counts on at least two slots and on a HuntMission in the second.
    slots[1]->Mission()->As<HuntMission>()->SetKillCount(1);
    slots[1]->Mission()->Complete();
    page->Add<engine::Group>().SetCatchesTouches(false); // nobody is here to take the reward
}

void BuildMissionsPage(SceneObject& page) { ShowMissionsWhenLoaded(&page); }
