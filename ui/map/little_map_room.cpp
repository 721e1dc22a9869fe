/*
 * Draws one room of the map by switching prepared child objects on and off, and offers a button
 * that takes the player to the room's machine. ChangeRoomState is the centre: it sets the
 * pictures, the button, the icon parents and, for visited or hidden rooms, the corridors. The
 * manager calls InitData first, because the later steps read the room stored there.
 */
#include "ui/map/little_map_room.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/ui/layout.h"
#include "game/flow/level/main_level_scene.h"
#include "world/transport/transport_machine.h"

// ---- LMTransfer

void LMTransfer::Describe(engine::Fields<LMTransfer>& fields) {
    fields.Add<&LMTransfer::OutlineImage, &LMTransfer::m_machineIcon>();
}

// False for a room without a machine, so its button shows no icon or outline and a tap on it has
// no effect.
bool LMTransfer::IsMachineReady() const {
    return MyTPM && MyTPM->CanInteract() && MyTPM->IsReady();
}

// No machine changes while the map is open.
void LMTransfer::OnEnable() {
    OutlineImage->SetActive(false);
    m_machineIcon->SetActive(IsMachineReady());
}

void LMTransfer::OnPointerEnter(engine::Pointer&) { OutlineImage->SetActive(IsMachineReady()); }
void LMTransfer::OnPointerExit(engine::Pointer&) { OutlineImage->SetActive(false); }

void LMTransfer::Button_OnClick() {
    MainLevelScene& level = *MainLevelScene::Instance();
    const Player& player = *Player::Current();
    // The open map has itself taken the player's permit to act, so being free cannot be the only
    // condition. A ban that comes from the map is accepted too.
    if (level.IsOngoing() && (player.IsFreeToAct() || player.IsBanActByMap()) && IsMachineReady())
        level.StartTranspotToTPM(*MyTPM);
}

// ---- LittleMapRoom

void LittleMapRoom::Describe(engine::Fields<LittleMapRoom>& fields) {
    using R = LittleMapRoom;
    fields.Add<&R::NormalImg, &R::UnExploredImg, &R::UnExploredIcon4NromalRoom, &R::PlayerInsideImg,
               &R::LinkObjParent, &R::RoomTypeIconRootParent, &R::RoomLootIconRootParent,
               &R::MyLMTransfer>();
}

void LittleMapRoom::InitData(DungeonRoom& room) {
    m_relativeDungRoom = &room;
    // Taken over once, so the room must have its machine by the time the cell is made.
    MyLMTransfer->MyTPM = room.MyTPM.Get();
    ChangeRoomState(StateOfRoom::HideAll);
}

void LittleMapRoom::ChangeRoomState(StateOfRoom target) {
    using enum StateOfRoom;
    if (target == UnExplored && m_roomState == Normal) return;

    // The player's room counts as visited as well, so its marker is shown together with the normal
    // picture.
    const bool isVisited = target == Normal || target == PlayerInside;
    m_roomState = target;
    NormalImg->SetActive(isVisited);
    PlayerInsideImg->SetActive(target == PlayerInside);
    UnExploredImg->SetActive(target == UnExplored);
    // The sign for an unknown room gives way to a type icon, and an EndRoom goes without it.
    UnExploredIcon4NromalRoom->SetActive(target == UnExplored && !SpawnedTypeIcon &&
                                         m_relativeDungRoom->RoomClass !=
                                             DungeonRoom::ClassOfRoom::EndRoom);
    MyLMTransfer->Object().SetActive(isVisited);

    // Must precede HideLink, which switches the icons off again for HideAll. An unexplored cell
    // draws no corridors here; the caller picks those.
    ToggleIcons(true);
    if (isVisited) ShowLink();
    if (target == HideAll) HideLink();
}

// Leaves m_roomState alone, and draws the corridors even when isShown is false.
void LittleMapRoom::ToggleShowSelf(bool isShown) {
    ShowLink();
    NormalImg->SetActive(isShown);
}

// ---- Corridors

engine::SceneObject& LittleMapRoom::Link(DirOfDoor side) const {
    // Uses the direction as an index, so the children must stand in the order of DirOfDoor.
    return *LinkObjParent->Children()[size_t(side)];
}

bool LittleMapRoom::ShowsLink(DirOfDoor side) const { return Link(side).ActiveSelf(); }

void LittleMapRoom::ShowSpecificLink(DirOfDoor side) {
    Link(side).SetActive(true);
    ToggleIcons(true);
}

void LittleMapRoom::ShowLink() {
    for (DirOfDoor side : k_allSides)
        if (m_relativeDungRoom->LinkedRoom(side)) ShowSpecificLink(side);
}

void LittleMapRoom::HideLink() {
    for (DirOfDoor side : k_allSides) Link(side).SetActive(false);
    ToggleIcons(false);
}

// ---- Icons

void LittleMapRoom::ToggleIcons(bool areShown) {
    RoomTypeIconRootParent->SetActive(areShown);
    RoomLootIconRootParent->SetActive(areShown);
}

// Without a template there is no icon, and the caller's reference simply stays empty.
static engine::SceneObject* SpawnMapIcon(const engine::SceneObject* iconPre,
                                         engine::SceneObject& parent) {
    return iconPre ? &MainLevelScene::Instance()->UIPool().Spawn(*iconPre, &parent) : nullptr;
}

engine::SceneObject* LittleMapRoom::SpawnLootIcon(const engine::SceneObject* iconPre) const {
    return SpawnMapIcon(iconPre, *RoomLootIconRootParent);
}

void LittleMapRoom::ShowTypeIcon(const engine::SceneObject* iconPre) {
    // Keeps a second call from leaving two type icons on the cell.
    Remove(SpawnedTypeIcon);
    SpawnedTypeIcon = SpawnMapIcon(iconPre, *RoomTypeIconRootParent);
    RoomLootIconRootParent->Find<engine::Layout>()->SetAlignment({0.5f, 0});
}

// An empty reference is fine, so callers need not check whether the icon was ever spawned.
void LittleMapRoom::Remove(const engine::SpawnRef<engine::SceneObject>& icon) {
    if (icon) engine::Despawn(*icon);
}

void LittleMapRoom::RemoveIcons() {
    for (const auto& icon : {SpawnedLootBoxIcon, SpawnedDoorIcon, SpawnedTypeIcon}) Remove(icon);
}
