/*
 * Keeps an object in the level's drawing order: its first frame or its spawn enters it, despawning
 * takes it out, and a new order goes to the sprite while the shadow stays at its own. It also
 * holds the object's room and signals each set.
 */
#include "actors/basic_obj.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"

void BasicObj::Describe(engine::Fields<BasicObj>& fields) {
    fields.Add<&BasicObj::IfRenderSortOnSpawned, &BasicObj::IfHasShadow, &BasicObj::ShadowSprite>();
    fields.AddAs<&BasicObj::m_baseSprite>("BaseSprite");
    fields.AddAs<&BasicObj::m_basePoint>("BasePoint");
}

void BasicObj::SetBaseSprite(engine::SpriteRenderer* sprite) { m_baseSprite = sprite; }

void BasicObj::SetRelativeDungRoom(const engine::Ref<DungeonRoom>& room) {
    m_RelativeDungRoom = room;
    OnRelativeDungRoomChange.Raise(m_RelativeDungRoom.Get());
}

void BasicObj::AssignRelativeRoom(const engine::Ref<DungeonRoom>& room) {
    SetRelativeDungRoom(room);
}

void BasicObj::ToggleRenderSort(bool toggle) {
    MainLevelScene* level = MainLevelScene::Instance();
    if (!level || !m_basePoint || !m_baseSprite) return;
    if (toggle)
        level->AddToRenderSortList(*this);
    else
        level->RemoveFromRenderSortList(*this);
}

void BasicObj::UpdateSpriteRenderSort(int orderinlayer) {
    if (!m_baseSprite) return;
    m_baseSprite->SetOrder(orderinlayer);
    if (IfHasShadow && ShadowSprite) ShadowSprite->SetOrder(m_shadowRenderSortIndex);
}

int BasicObj::CompareYPosition(const ISortObj& x, const ISortObj& y) {
    // Floor, where a bare cast would cut toward zero: heights of 1.4 for x and 1.0 for y differ by
    // -0.4, which becomes -1, so x still comes first.
    return int(std::floor(y.GetBasePoint()->Position().y - x.GetBasePoint()->Position().y));
}

ZoDirovu::SaveDataContainer BasicObj::ExtractMidway() {
    return ZoDirovu::SaveDataContainer(BasicObjSaveData());
}

// What is spawned before its first frame comes by twice; the level lists it once.
void BasicObj::OnFirstFrame() { InitRenderToggle(); }
void BasicObj::OnSpawned(engine::Pool&) { InitRenderToggle(); }

void BasicObj::InitRenderToggle() {
    if (IfRenderSortOnSpawned) ToggleRenderSort(true);
    // Without a level the earlier index stays, 0 at first.
    if (const MainLevelScene* level = MainLevelScene::Instance())
        m_shadowRenderSortIndex = level->ShadowRenderSort;
    if (IfHasShadow && ShadowSprite) ShadowSprite->Object().SetActive(true);
}

void BasicObj::OnDespawned() {
    // Tests the same flag as InitRenderToggle, so only objects that list themselves are taken out.
    if (IfRenderSortOnSpawned) ToggleRenderSort(false);
}
