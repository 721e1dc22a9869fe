/*
 * Puts the hall into the level and fills it with the people whose flags are set. OnCreate makes
 * the place, and OnFirstFrame then spawns the residents at its markers and shows everything. From
 * then on ActiveOriginPlace and DeactiveOriginPlace switch the same objects on and off instead of
 * building them again.
 */
#include "game/hall/born_place_manager.h"

#include "engine/fields.h"
#include "engine/templates.h"
#include "game/hall/born_place.h"
#include "npc/basic_npc.h"

using M = BornPlaceManager;

// Each row joins a template, its flag and its marker through member pointers, so a new kind needs
// a row here, its fields in Describe and a larger array size.
const std::array<M::Kind, 6> M::k_kinds{{
    {&M::UnlockTalentNPCPre, &M::SpawnUnlockTalNPC, &BornPlace::UnlockTalentNPCTrans},
    {&M::UnlockGearNPCPre, &M::SpawnUnlockGearNPC, &BornPlace::UnlockGearNPCTrans},
    {&M::MechaSellerNPC, &M::SpawnMechaSellerNPC, &BornPlace::UnlockMechaNPCTrans},
    {&M::ArmsDealerNPC, &M::SpawnArmsDealerNPC, &BornPlace::ArmsDealerNPCTrans},
    {&M::MissionCenterNPC, &M::SpawnMissionCenterNPC, &BornPlace::MissionCenterNPCTrans},
    {&M::PeripheralModuleNPCPrefab, &M::IsSpawnPeripheralModuleNPC,
     &BornPlace::PeripheralModuleNPCPlacement},
}};

void M::Describe(engine::Fields<M>& fields) {
    fields.Add<&M::BornPlacePrefab, &M::BornPlaceTrans, &M::UnlockTalentNPCPre,
               &M::UnlockGearNPCPre, &M::MechaSellerNPC, &M::ArmsDealerNPC, &M::MissionCenterNPC,
               &M::PeripheralModuleNPCPrefab, &M::SpawnUnlockTalNPC, &M::SpawnUnlockGearNPC,
               &M::SpawnMechaSellerNPC, &M::SpawnArmsDealerNPC, &M::SpawnMissionCenterNPC,
               &M::IsSpawnPeripheralModuleNPC>();
}

void M::OnCreate() {
    s_instance = this;
    engine::SceneObject& place = engine::Instantiate(*BornPlacePrefab);
    place.SetPosition(BornPlaceTrans->Position());
    // BornPosition and the spawning read this reference, so neither works before OnCreate.
    m_theBornPlace = place.Find<BornPlace>();
}

void M::OnFirstFrame() {
    // Spawning goes first, because showing walks through m_residents.
    SpawnAllNPCs();
    ActiveOriginPlace();
}

engine::Vec3 M::BornPosition() const { return m_theBornPlace->PlayerBornTrans->Position(); }

void M::SpawnAllNPCs() {
    for (const Kind& kind : k_kinds) {
        // A kind that is switched off is skipped before its template is touched, so that template
        // may stay unset.
        if (!(this->*kind.isSpawned)) continue;
        engine::SceneObject& npc = engine::Instantiate(*(this->*kind.npcTemplate));
        npc.SetPosition((m_theBornPlace.Get()->*kind.place)->Position());
        // The list is never cleared, so a second call would add a second set of people.
        m_residents.emplace_back(npc.Find<BasicNPC>());
        m_residents.back()->ActiveNPC();
    }
}

void M::ShowAllNPCs() {
    for (const auto& resident : m_residents) resident->ShowNPC();
}

void M::HideAllNPCs() {
    for (const auto& resident : m_residents) resident->HideNPC();
}

void M::ActiveOriginPlace() {
    ShowAllNPCs();
    m_theBornPlace->Object().SetActive(true);
    for (const auto& obj : m_theBornPlace->SortGroup) obj->ToggleRenderSort(true);
}

void M::DeactiveOriginPlace() {
    HideAllNPCs();
    // The door is reset on leaving, so the hall comes back without the finished launch.
    m_theBornPlace->ResetLaunchRocketDoor();
    m_theBornPlace->Object().SetActive(false);
    for (const auto& obj : m_theBornPlace->SortGroup) obj->ToggleRenderSort(false);
}
