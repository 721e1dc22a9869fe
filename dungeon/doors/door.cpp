/*
 * Opens and shuts a doorway. SetOpened keeps the flag and the collider in step, and the public
 * calls add animation, sound and draw order around it. It also points the player to this door from
 * a cleared room, and takes that tip down when the door despawns.
 */
#include "dungeon/doors/door.h"

#include "dungeon/dungeon_room.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"

static constexpr int k_orderWhenOpen = -9; // behind whoever walks through
static constexpr int k_orderOfNearWalls = 501;

void Door::Describe(engine::Fields<Door>& fields) {
    fields.Base<BasicObj>();
    fields.Add<&Door::DoorType, &Door::DoorDirectionType, &Door::MyColl, &Door::m_LiftDis,
               &Door::OpenSingleSFXPre, &Door::CloseSingleSFXPre>();
}

void Door::OnSpawned(engine::Pool& pool) {
    BasicObj::OnSpawned(pool);
    // A door taken from the pool may have been left open, so it starts shut.
    SetOpened(false);
    ToggleRenderSort(true);
}

void Door::OnDespawned() {
    BasicObj::OnDespawned();
    ToggleRenderSort(false);
    CloseDoorPosTip();
}

engine::Animator& Door::DoorAnim() const {
    return *BaseSprite()->Object().Find<engine::Animator>();
}

void Door::SetOpened(bool isOpened) {
    m_isOpened = isOpened;
    // The collider is not switched off but moved along z: with the default lift it stands at 20
    // while open and at 0, in the plane, while shut.
    if (MyColl) MyColl->SetLocalPosition({MyColl->LocalPosition().XY(), isOpened ? m_LiftDis : 0});
    if (isOpened) UpdateSpriteRenderSort(k_orderWhenOpen);
}

void Door::OpenDoor() {
    // A second call would otherwise repeat the trigger and the sound.
    if (m_isOpened) return;
    SetOpened(true);
    DoorAnim().SetTrigger("Open");
    PlaySound(OpenSingleSFXPre, Object().Position());
}

void Door::ForceSetOpen() {
    // No check of the flag here: the state is set and the animator put into "Opened" whatever went
    // before.
    SetOpened(true);
    DoorAnim().Play("Opened");
}

void Door::CloseDoor() {
    if (!m_isOpened) return;
    SetOpened(false);
    // An upper door keeps the order it was given on opening.
    if (DoorDirectionType != DirOfDoor::Up) UpdateSpriteRenderSort(k_orderOfNearWalls);
    DoorAnim().SetTrigger("Close");
    PlaySound(CloseSingleSFXPre, Object().Position());
}

void Door::CheckIfShowPosTip() {
    using enum OffScreenTip::Mark;
    // Indexed by DirOfDoor, so the marks must stand in the order of its values.
    static constexpr PerSide<OffScreenTip::Mark> k_marks{{UpRoad, DownRoad, LeftRoad, RightRoad}};

    const DungeonRoom* room = RelativeDungRoom();
    if (!room || !room->CurIfPlayerInRoom || !room->IsCleared()) return;
    // A safe room shows no tips, even when it counts as cleared.
    if (room->RoomClass == DungeonRoom::ClassOfRoom::SafeRoom) return;
    if (MainLevelScene::Instance()->ShowDoorTip())
        m_PosTip.Update(Object(), k_marks[DoorDirectionType]);
}
