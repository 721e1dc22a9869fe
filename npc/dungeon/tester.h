#pragma once

#include "npc/basic_npc.h"

// Offers the quest of an under-room, and gets out of the way when it is accepted.
class AWCTesterNPC : public BasicNPC {
public:
    static void Describe(engine::Fields<AWCTesterNPC>& fields);

    void LeaveAndStartQuest();

    // Its clip tells these two.
    void BeforeLeave();
    void OnLeaveComplete();

    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;

private:
    std::string LeaveAnimName;
    engine::Ref<UnderRoom> RelUnderRoom;
};

class GenEventRoomNPCAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<GenEventRoomNPCAnimEvent>& fields);

    void BeforeLeave();
    void OnLeaveComplete();

private:
    engine::Ref<AWCTesterNPC> RelNPC;
};
