/*
 * Starts an under-room's quest and takes the NPC who offered it off the stage. Accepting withdraws
 * the permit, reopens the room, starts the quest and sets the leaving animation going. The clip's
 * events come back through GenEventRoomNPCAnimEvent, first to switch the trigger off, then to hide
 * the figure.
 */
#include "npc/dungeon/tester.h"

#include "dungeon/under_rooms/under_room.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"

void AWCTesterNPC::Describe(engine::Fields<AWCTesterNPC>& fields) {
    fields.Base<BasicNPC>();
    fields.Add<&AWCTesterNPC::LeaveAnimName, &AWCTesterNPC::RelUnderRoom>();
}

void AWCTesterNPC::LeaveAndStartQuest() {
    Retire();
    // Set before the quest starts, so that it doesn't begin in a room that still counts as
    // cleared.
    RelativeDungRoom()->SetIsCleared(false);
    RelUnderRoom->StartRoomQuest();
    MyAnimator->SetBool(LeaveAnimName, true);
}

void AWCTesterNPC::BeforeLeave() { MainTrigger->SetEnabled(false); }

void AWCTesterNPC::OnLeaveComplete() {
    BaseSprite()->SetEnabled(false);
    HideNPC();
}

void AWCTesterNPC::RedoMidway(const ZoDirovu::SaveDataContainer& container) {
    BasicNPC::RedoMidway(container);
    // Goes straight to the end of the leave, without the clip, once the base class has done its
    // part of the restoring.
    if (RelativeDungRoom()->IsCleared()) OnLeaveComplete();
}

// ---- Its relay

void GenEventRoomNPCAnimEvent::Describe(engine::Fields<GenEventRoomNPCAnimEvent>& fields) {
    using E = GenEventRoomNPCAnimEvent;
    fields.Add<&E::RelNPC>();
    fields.Event<&E::BeforeLeave, &E::OnLeaveComplete>();
}

void GenEventRoomNPCAnimEvent::BeforeLeave() {
    // RelNPC may be unset; the clip's event then has no effect.
    if (RelNPC) RelNPC->BeforeLeave();
}

void GenEventRoomNPCAnimEvent::OnLeaveComplete() {
    if (RelNPC) RelNPC->OnLeaveComplete();
}
