#pragma once

#include "dungeon/room_npc.h"
#include "engine/scene_object.h"
#include "world/interactive/interactive_obj.h"

namespace engine {
class Canvas;
}

class SoundEffectObj;
class UnderRoom;

// Stands in an under-room where its host belongs, with a notice of what the host would say. Ringing
// it is to accept the quest; then it sinks into the floor. Its animator knows the state "Rung".
class QuestBell : public InteractiveObj, public RoomNPC {
public:
    static void Describe(engine::Fields<QuestBell>& fields);

    void InitTheNPC(DungeonRoom& home) override;
    void ActiveNPC() override {}
    void InactiveNPC() override {}
    void HideNPC() override { Object().SetActive(false); }

protected:
    void ActualInteractFunc() override;

private:
    engine::Routine RingAndVanish();

    engine::Ref<SoundEffectObj> m_sound;
    engine::Ref<engine::Canvas> m_notice;
    engine::SpawnRef<UnderRoom> m_room;
};
