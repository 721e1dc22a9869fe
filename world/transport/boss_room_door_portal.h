#pragma once

#include "world/interactive/interactive_obj.h"
#include "world/transport/off_screen_tip.h"

enum class DirOfDoor;

// The gate in the wall of the last room before a boss. It opens with the room's doors.
class BossRoomDoorPortal : public InteractiveObj {
public:
    static void Describe(engine::Fields<BossRoomDoorPortal>& fields);

    DirOfDoor Direction() const { return MyDirection; }

    void InitBossRoomDoorPortal(DungeonRoom& myRoom, DirOfDoor direction);
    void OpenPortal();
    void CloseTip() { m_PosTip.Close(Object()); }

    void OnFrame() override;

protected:
    void ActualInteractFunc() override;

private:
    engine::Ref<engine::Animator> ExPartAnim, InterAnim;
    engine::Ref<BasicObj> SortPart;

    engine::SpawnRef<DungeonRoom> TargetBossRoom;
    DirOfDoor MyDirection{};
    OffScreenTip m_PosTip;
};
