/*
 * Lets a bell stand in for the host of an under-room's quest. InitTheNPC ties it to its room, and
 * ringing it starts the quest at once while the bell plays its animation and disappears.
 */
#include "dungeon/under_rooms/quest_bell.h"

#include "dungeon/under_rooms/under_room.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/ui/canvas.h"
#include "game/audio/sound_effect_obj.h"
#include "game/stage/camera_manager.h"

void QuestBell::Describe(engine::Fields<QuestBell>& fields) {
    fields.Base<InteractiveObj>();
    fields.Add<&QuestBell::m_sound, &QuestBell::m_notice>();
}

void QuestBell::InitTheNPC(DungeonRoom& home) {
    AssignRelativeRoom(&home);
    m_room = home.As<UnderRoom>();
    m_notice->SetCamera(&CameraManager::Instance()->UI3dCamera());
}

void QuestBell::ActualInteractFunc() {
    // Comes first, so that the bell can't be rung again during the 1.2 seconds before it is
    // hidden.
    ToggleInteractPermit(false, Object());
    ToggleOutLine(false);
    Start(RingAndVanish());
    // The room has to count as uncleared before its quest begins.
    m_room->SetIsCleared(false);
    m_room->StartRoomQuest();
}

engine::Routine QuestBell::RingAndVanish() {
    PlaySound(m_sound, Object().Position());
    MainSpAnimator->Play("Rung");
    co_await engine::Seconds(1.2);
    HideNPC();
}
