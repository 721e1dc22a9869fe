/*
 * Picks what a hall NPC says and holds the player while it talks or has its window open. The
 * reason for leaving the dungeon is stored until the next interaction, which chooses the matching
 * list of talks, takes its front entry and moves that to the back. WindowKeeperNPC adds a window
 * to this. Two flags record whether it holds the player and the camera, so that the end of the
 * talk and the closing of the window, in whichever order they come, give back only what was taken.
 */
#include "npc/hall/born_place_npc.h"

#include "actors/player/player.h"
#include "engine/base/random.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "foundation/flow/async_util.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "game/tutorial/in_game_tutorial.h"
#include "npc/dialogue/dialogue_graph.h"
#include "ui/framework/window.h"

void BornPlaceNPC::Describe(engine::Fields<BornPlaceNPC>& fields) {
    fields.Base<BasicNPC>();
    fields.Add<&BornPlaceNPC::m_afterDefeat, &BornPlaceNPC::m_afterVictory>();
}

void BornPlaceNPC::OnCreate() {
    BasicNPC::OnCreate();
    MainLevelScene::OnEnterDungeon.Connect(this, &BornPlaceNPC::ShuffleTalks);
    MainLevelScene::OnLeaveDungeon.Connect(this,
                                           [this](LeaveDungeonReason why) { m_lastRun = why; });
}

void BornPlaceNPC::ActualInteractFunc() {
    // Must come before the base call, which is to find RelDialogueGraph already set.
    ChooseNextTalk();
    BasicNPC::ActualInteractFunc();
}

// Once, or every evening would begin like the last. The first run ends the tutorial, and whoever
// starts it without a word is new all the same: so this is settled before.
void BornPlaceNPC::ShuffleTalks() {
    // An empty DialogGroup returns before the flag is set. This also keeps subspan(1) below from
    // being called on an empty list.
    if (DialogGroup.empty() || std::exchange(m_isShuffled, true)) return;

    const auto* tutorial = InGameTutorial::Find();
    // If no tutorial is found, the player counts as new.
    const bool isRegular = tutorial && tutorial->HasCompletedTutorial();
    engine::Shuffles().Shuffle(m_afterDefeat);
    engine::Shuffles().Shuffle(m_afterVictory);
    // For a new player the first talk keeps its place: of A, B, C, D only B, C and D are mixed.
    engine::Shuffles().Shuffle(std::span(DialogGroup).subspan(isRegular ? 0 : 1));
}

void BornPlaceNPC::ChooseNextTalk() {
    ShuffleTalks();
    // Taken out as it is read, so one run is talked about once. It is used up even if its list
    // turns out to be empty; the current graph then stays, and the next talk comes from
    // DialogGroup.
    const LeaveDungeonReason lastRun = std::exchange(m_lastRun, {});
    auto& talks = lastRun == LeaveDungeonReason::Died                ? m_afterDefeat
                  : lastRun == LeaveDungeonReason::DefeatedFinalBoss ? m_afterVictory
                                                                     : DialogGroup;
    if (talks.empty()) return;
    RelDialogueGraph = talks.front();
    // A, B, C becomes B, C, A, so A returns only after B and C have been heard.
    std::ranges::rotate(talks, talks.begin() + 1);
}

void BornPlaceNPC::ReCheck() {
    if (!CheckCollider) return;
    // Off now and on again in the next frame, so that the collider really is gone in between.
    CheckCollider->SetEnabled(false);
    Kelvane::AsyncUtil::InvokeNextFrame([this] { CheckCollider->SetEnabled(true); },
                                        CheckCollider.Get());
}

// ---- With a window

void WindowKeeperNPC::Keep(Kelvane::Window& window, std::string event, Camera camera) {
    // Needed by IsOpen and Open, so Keep has to run before either of them is used.
    m_window = &window;
    OnFromAnyone(std::move(event), [this, camera] { Open(camera); });
    // Stays connected for every closing, unlike a one-time choice, because the window can be
    // opened again and again.
    window.OnLeave.Connect(this, &WindowKeeperNPC::HandleOnClosedWindow);
}

bool WindowKeeperNPC::IsOpen() const { return Kelvane::Window::Current() == m_window.Get(); }

void WindowKeeperNPC::ActualInteractFunc() {
    BornPlaceNPC::ActualInteractFunc();
    // The base call may have begun a talk or opened the window; if it did neither, the player
    // stays free.
    if (IsTalking() || IsOpen()) HoldPlayer();
}

void WindowKeeperNPC::SpeakUp(const Graph& graph, const engine::Picture* icon) {
    BornPlaceNPC::SpeakUp(graph, icon);
    if (IsTalking()) HoldPlayer();
}

void WindowKeeperNPC::Open(Camera camera) {
    static constexpr float k_glide = 0.2f;
    MainLevelScene& level = *MainLevelScene::Instance();
    m_window->Enter();
    // Following is switched off only once, however often the window is opened before it is given
    // back. The glide to the focus below is repeated each time.
    if (!std::exchange(m_holdsCamera, true))
        level.ToggleCameraFollowPlayer(false, m_window->Object());
    if (camera == Camera::GoesToFocus)
        level.MainCamControl().MoveToAssignedPos(m_FocusAnchor->Position(), k_glide);
}

void WindowKeeperNPC::OnTalkEnd() {
    BornPlaceNPC::OnTalkEnd();
    // If the talk ended by opening the window, the player is kept until HandleOnClosedWindow.
    if (m_holdsPlayer && !IsOpen()) ReleasePlayer();
}

void WindowKeeperNPC::HandleOnClosedWindow() {
    if (IsOpen()) return; // the news takes a frame, in which it was opened anew
    if (std::exchange(m_holdsCamera, false))
        MainLevelScene::Instance()->ToggleCameraFollowPlayer(true, m_window->Object());
    ReleasePlayer();
}

void WindowKeeperNPC::HoldPlayer() {
    RelativePlayer()->SuspendAllBehaviour();
    // Interaction and speech may both call this during one talk. The flag lets only the first
    // enter the action mode, so that the single exit in ReleasePlayer matches it.
    if (!std::exchange(m_holdsPlayer, true)) RelativePlayer()->EnterEquipmentActionMode(Object());
}

void WindowKeeperNPC::ReleasePlayer() {
    if (std::exchange(m_holdsPlayer, false)) RelativePlayer()->ExitEquipmentActionMode(Object());
}
