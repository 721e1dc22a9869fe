/*
 * A gate that stays shut to interaction until OpenPortal, then beams the player to the boss room.
 * InitBossRoomDoorPortal must come first, as it sets the room, the direction and the target.
 */
#include "world/transport/boss_room_door_portal.h"

#include "dungeon/boss_rooms/basic_boss_room.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/generator/dungeon_generator.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "world/transport/carrying.h"

void BossRoomDoorPortal::Describe(engine::Fields<BossRoomDoorPortal>& fields) {
    using P = BossRoomDoorPortal;
    fields.Base<InteractiveObj>();
    fields.Add<&P::ExPartAnim, &P::InterAnim, &P::SortPart, &P::MyDirection>();
}

void BossRoomDoorPortal::InitBossRoomDoorPortal(DungeonRoom& myRoom, DirOfDoor direction) {
    static constexpr int k_beforeTheUpperWall = 0, k_aboveTheOtherWalls = 504;

    SetRelativeDungRoom(&myRoom);
    MyDirection = direction;
    TargetBossRoom = QzDungeonGenerator::Instance()->FinalRoom()->As<BasicBossRoom>();
    if (SortPart) myRoom.UpdateNeedRenderSortObjList(*SortPart, true);
    UpdateSpriteRenderSort(direction == DirOfDoor::Up ? k_beforeTheUpperWall
                                                      : k_aboveTheOtherWalls);
    // Banned in the name of the gate's own object, the same one with which OpenPortal permits it
    // again.
    ToggleInteractPermit(false, Object());
}

void BossRoomDoorPortal::OpenPortal() {
    for (const auto& animator : {MainSpAnimator, ExPartAnim, InterAnim})
        if (animator) animator->SetBool("Open", true);
    ToggleInteractPermit(true, Object());
    MeetThePlayerAnew();
}

void BossRoomDoorPortal::ActualInteractFunc() {
    // The final room may not be a BasicBossRoom, which leaves no target; and only one carrying may
    // run at a time.
    if (!TargetBossRoom || Carrying::IsUnderWay()) return;
    Start(Carrying::Beam(&Object(), TargetBossRoom->ArrivalPlace(), TargetBossRoom.Get()));
}

void BossRoomDoorPortal::OnFrame() {
    using enum OffScreenTip::Mark;
    // Indexed by the value of MyDirection, so the order must match that of DirOfDoor: up, down,
    // left, right.
    static constexpr std::array k_marks{BossUpRoad, BossDownRoad, BossLeftRoad, BossRightRoad};

    // The tip is updated only while the player is in this room and the room is cleared.
    if (const DungeonRoom* room = RelativeDungRoom();
        room && room->CurIfPlayerInRoom && room->IsCleared())
        m_PosTip.Update(Object(), k_marks.at(size_t(MyDirection)));
}
