/*
 * Keeps one living part for each id and takes it through its life. Create finds the part or spawns
 * it from the pool, Install links it to a player and shows it, MountOn hangs it on the mecha and
 * marks it Active, and OnBeUnloaded locks it and returns it under the pool's node. The state
 * decides what DestoryAllNotInstalled may clear away. A part also keeps a list of the projectiles
 * attached to it, so that they can be turned along with it.
 */
#include "equipment/equipment.h"

#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "actors/sprite_custom_render.h"
#include "data/tables/equipment_data.h"
#include "data/tables/skin_data.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "projectiles/basic_projectile.h"

#include <map>

using ZoDirovu::Data::EquipmentData;
using ZoDirovu::Data::SkinData;

// Its entries end with the level, whose pool holds the parts.
static std::map<uint32_t, engine::SpawnRef<Equipment>> s_idToSpawnedEquipment;

void Equipment::Describe(engine::Fields<Equipment>& fields) {
    using E = Equipment;
    fields.Base<BasicObj>();
    fields.AddAs<&E::m_equipmentID>("EquipmentID");
    fields.AddAs<&E::m_mySprite>("MySprite");
    fields.AddAs<&E::m_equipmentAnim>("EquipmentAnim");
    fields.Add<&E::MyPAbPreGroup, &E::MyPrefabBindPAbList, &E::TrailParticle,
               &E::TrailParticleSortType, &E::IfStopTrailOnStopMoving, &E::m_TwinkleBreakTime,
               &E::m_oHColor>();
}

// ---- One part for each id

static const engine::SceneObject& TemplateOfPart(uint32_t id) {
    // The chosen skin counts only if the equipment table has an entry for it; otherwise the part
    // looks like its own id.
    const auto skin = SkinData::CheckAndGetLastSkinID(id);
    const uint32_t look = skin && EquipmentData::ContainsKey(*skin) ? *skin : id;
    const auto& prefab = EquipmentData::Instance().Fixed().At(look)->prefab;
    if (!prefab) throw std::runtime_error("Equipment " + std::to_string(look) + " has no prefab");
    return *prefab;
}

Equipment& Equipment::Create(uint32_t id) {
    // Looking up an unknown id leaves an empty entry, which yields null just like that of a part
    // that has been despawned. Both cases go on to spawn.
    if (Equipment* living = s_idToSpawnedEquipment[id].Get()) return *living;

    engine::Pool& pool = MainLevelScene::Instance()->EquipmentPool();
    Equipment& part = *pool.Spawn(TemplateOfPart(id), engine::Vec3()).Find<Equipment>();
    s_idToSpawnedEquipment[id] = &part;
    // OnSpawned has already run by now and skips InitData while the id is 0, so a new part gets
    // its quality and mass here. The id is the one asked for, even when a skin supplied the
    // template.
    part.m_equipmentID = id;
    part.InitData(id);
    part.SetAnimToLocked();
    return part;
}

void Equipment::Destory(uint32_t id) {
    if (Equipment* part = s_idToSpawnedEquipment[id].Get()) engine::Despawn(part->Object());
}

void Equipment::DestoryAllNotInstalled() {
    // Destory looks the id up again but removes no entry, so the loop stays valid. Stored weapons
    // are InActive and survive, while a part put away by BeHidden is Locked and goes.
    for (const auto& [id, part] : s_idToSpawnedEquipment)
        if (part && part->TotalState() == EquipmentState::Locked) Destory(id);
}

void Equipment::OnSpawned(engine::Pool& pool) {
    BasicObj::OnSpawned(pool);
    m_mySpriteRender = m_mySprite->Find<engine::SpriteRenderer>();
    // Starts the list over with the part's own sprite. Those added through AlsoFlash are dropped
    // and have to be added again after each spawn.
    m_flashing = {m_mySprite->Find<SpriteCustomRender>()};
    m_relativePlayer = nullptr;
    m_totalState = EquipmentState::Locked;
    m_ifInMachineLabProcess = false;
    m_CompleteSpecialInitAction = false;
    if (m_equipmentID != 0) InitData(m_equipmentID);
    OpenCollider(true);
}

void Equipment::InitData(uint32_t gearID) {
    m_qualityIndex = int(EquipmentData::GetQuality(gearID));
    m_mass = EquipmentData::GetMass(gearID);
}

// ---- On and off the mecha

void Equipment::Install(engine::SceneObject& owner) {
    // The player is set first because ShowEquip, called by OnBeEquiped, reports to it and asks
    // whether it walks.
    m_relativePlayer = owner.Find<Player>();
    OnBeEquiped();
}

void Equipment::BeEquipedWhenInit(engine::SceneObject& owner) {
    m_relativePlayer = owner.Find<Player>();
    // Goes round ShowEquip, so the player gets no report and no trail starts.
    OpenCollider(false);
    m_mySprite->SetActive(true);
}

void Equipment::OnBeEquiped() {
    OpenCollider(false);
    ShowEquip();
    SetAnimToIdle();
}

void Equipment::MountOn(engine::SceneObject& mountPoint) {
    // Keeps nothing of the old placement, so the part sits exactly at the mount point.
    Object().SetParent(&mountPoint, engine::Keep::Nothing);
    m_totalState = EquipmentState::Active;
}

void Equipment::OnBeUnloaded() {
    m_totalState = EquipmentState::Locked;
    m_ifInMachineLabProcess = false;
    SetAnimToLocked();
    Object().SetParent(MainLevelScene::Instance()->EquipmentPool().Node());
    // Angle and scale may still be those from the mecha, so they are reset for the next use.
    // m_relativePlayer is left as it is.
    Object().SetLocalAngle(0);
    Object().SetLocalScale({1, 1, 1});
    StopTrailEffect();
    ToggleShutdownFlash(false);
    ToggleUnstoppableFlash(false);
    // Forgets the attached projectiles without ending them.
    RemoveAllRelationWithMySpawnedPro();
}

void Equipment::BeHidden() {
    m_totalState = EquipmentState::Locked;
    m_mySprite->SetActive(false);
    OpenCollider(false);
}

void Equipment::OpenCollider(bool isOpen) {
    if (auto* collider = Object().Find<engine::BoxCollider>()) collider->SetEnabled(isOpen);
}

void Equipment::OnBeCollectedToMachineLab() { ToggleRenderSort(false); }

// ---- Projectiles that stay attached to it

void Equipment::AddMyFollowPro(AbstractProjectile& pro, engine::SceneObject& followPos) {
    // A projectile that is already attached is not set up a second time.
    if (std::ranges::count(FollowGearProDict, &pro, &engine::SpawnRef<AbstractProjectile>::Get))
        return;
    FollowGearProDict.emplace_back(&pro);
    pro.StartFollowTargetTrans(followPos);
    pro.StartSyncTowardWithATrans(followPos);
    // Other kinds of projectile follow and turn as well, but the drawing order is matched for a
    // BasicProjectile alone, which is drawn over the part.
    if (auto* shot = pro.As<BasicProjectile>())
        shot->SyncRenderSortWithTargetObj(*this, EffectAnimObj::TypeOfSyncWithObjSort::CoverTarget);
}

void Equipment::RemoveMyFollowPro(AbstractProjectile& pro) {
    // Sweeps out the entries of projectiles that are gone, too, so the list does not grow with
    // them.
    std::erase_if(FollowGearProDict, [&](auto& other) { return !other || other.Get() == &pro; });
}

void Equipment::FlipFollowers(bool facesRight) {
    for (const auto& pro : FollowGearProDict)
        if (pro) pro->FlipProByYAxis(facesRight ? 1 : -1);
}
