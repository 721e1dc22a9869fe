/*
 * Runs the single choice that a safe-room NPC offers. An interaction withdraws the permit, opens
 * the window named by Choice and waits for its leave signal, which leads to OnClosePanel. By
 * default that plays the closing clip, whose two events return through SafeRoomNPCAnimEvent and
 * end with the object inactive. Subclasses differ in the window and in what follows its closing.
 */
#include "npc/dungeon/safe_room_npcs.h"

#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "equipment/progression/enhancement_choice_window.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/screens/acquired_ability_windows.h"

using engine::ListenerOwner;
using Kelvane::Window;

void SafeRoomNPCAnimEvent::Describe(engine::Fields<SafeRoomNPCAnimEvent>& fields) {
    fields.Event<&SafeRoomNPCAnimEvent::EnterClose, &SafeRoomNPCAnimEvent::EndClose>();
}

void SafeRoomNPC::Describe(engine::Fields<SafeRoomNPC>& fields) {
    fields.Base<InteractiveObj>();
    fields.Add<&SafeRoomNPC::AnimEvent, &SafeRoomNPC::AnimName_CloseNPC>();
}

void SafeRoomNPC::ActiveNPC() {
    Object().SetActive(true);
    MainSpAnimator->Rebind();
}

void SafeRoomNPC::InactiveNPC() { Object().SetActive(false); }

void SafeRoomNPC::ActualInteractFunc() {
    // Comes first, so that a second interaction can't open the window again.
    Retire();
    // Connected before Enter, so that the closing can't be missed.
    Choice().OnLeave.ConnectOnce(ListenerOwner::ForThisLife(this), [this] { OnClosePanel(); });
    Choice().Enter();
}

void SafeRoomNPC::OnClosePanel() {
    // Both handlers must be in place before the clip plays. The relay empties each signal as it
    // raises it, so every closing has to connect them afresh.
    AnimEvent->OnEnterClose.Connect(ListenerOwner::ForThisLife(this), [this] { Retire(); });
    AnimEvent->OnEndClose.Connect(ListenerOwner::ForThisLife(this), [this] { InactiveNPC(); });
    MainSpAnimator->Play(AnimName_CloseNPC);
}

// ---- The three

Window& Yhoundeh::Choice() const { return Window::Get<AcquiredAbilityChoiceWindow>(); }
Window& Bast::Choice() const { return Window::Get<ItemLikeEnhanceChoiceWindow>(); }
Window& Vulthoom::Choice() const { return Window::Get<AcquiredAbilityChoiceWindow>(); }

// A death closes the window, too, and so does the way home.
void Yhoundeh::OnClosePanel() {
    // The closing clip plays in any case; only the move to the next sub-level depends on the
    // checks below.
    SafeRoomNPC::OnClosePanel();
    MainLevelScene& level = *MainLevelScene::Instance();
    if (level.IsOngoing() && level.GamePart() == PartOfGame::InDungeon &&
        !RelativePlayer()->IsDying())
        level.MoveToNextSubLevel();
}

void Vulthoom::ActiveNPC() {
    // Each activation shows the figure and then takes the permit away again. Choice has to exist
    // all the same, because the base class declares it pure virtual.
    SafeRoomNPC::ActiveNPC();
    Retire();
}
