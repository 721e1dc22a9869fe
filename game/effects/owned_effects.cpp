/*
 * Links pooled effects to the things they serve: a firing weapon, an automaton or enemy that
 * arrives, or equipment that is carried off. For arrivals and recycling a caller assigns the
 * partner after the spawn, and NoneParaFun01 acts on it at the key frame. InitSelfData forgets the
 * partner at each spawn, so an assignment made earlier would be lost.
 */
#include "game/effects/owned_effects.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "enemies/automata/automata.h"
#include "enemies/automata/automata_manager.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/scene_object.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"

using namespace engine;

// ---- Weapons

void WeaponEffectAnimObj::Describe(Fields<WeaponEffectAnimObj>& fields) {
    using W = WeaponEffectAnimObj;
    fields.Base<EffectAnimObj>();
    fields.Add<&W::GunEffectType, &W::IfSameWithWeaponRot, &W::IfFollowWeapon,
               &W::IfSyncWithWeaponAtkSpd>();
}

void WeaponEffectAnimObj::InitWeaponEffect(BasicWeapon& weapon) {
    m_relativeWeapon = &weapon;
    Object().SetLocalScale(weapon.Object().LocalScale());
    if (IfSameWithWeaponRot) Object().SetAngle(weapon.Object().Angle());
    if (IfFollowWeapon) Object().SetParent(&weapon.DefFirePosition());
    if (IfSyncWithWeaponAtkSpd) {
        m_weaponFireRate = weapon.EquipmentAnim()->GetFloat("FireStateSpeed");
        // Multiplies the present speed, so call this once in a life: at a rate of 1.5 a second
        // call would give 2.25.
        MyAnimator->SetSpeed(MyAnimator->Speed() * m_weaponFireRate);
    }
}

void WeaponEffectAnimObj::OnDespawned() {
    EffectAnimObj::OnDespawned(); // the next life has the speed of the template again
    m_weaponFireRate = 1;
}

// ---- Arrivals

void ArrivalEffect::Describe(Fields<ArrivalEffect>& fields) {
    fields.Base<EffectAnimObj>();
    fields.Add<&ArrivalEffect::ArriveSFXPre>();
}

void ArrivalEffect::PlayArriveSFX() const { PlaySound(ArriveSFXPre, Object().Position()); }

void AmSummonEffect::InitSelfData() {
    ArrivalEffect::InitSelfData();
    m_toSpawnAmID = 0;
}

void AmSummonEffect::NoneParaFun01() {
    // Without a player, or when the manager returns null, nobody comes but the sound still plays.
    Player* player = Player::Current();
    if (auto* am = player ? AutomataManager::Instance().SpawnAutomataByID(m_toSpawnAmID, *player)
                          : nullptr) {
        am->ActiveAndGetReady();
        am->InitMyHpBar();
    }
    PlayArriveSFX();
}

void EnemySpawnEffect::InitSelfData() {
    ArrivalEffect::InitSelfData();
    m_toSpawnEnemyID = 0;
    m_relativeRoom = nullptr;
    m_spawnEnemyRoomAct = nullptr;
}

void EnemySpawnEffect::AssignRelativeObj(EnemyWave& roomAct, uint32_t enemyID) {
    m_spawnEnemyRoomAct = &roomAct;
    m_toSpawnEnemyID = enemyID;
    // The wave is asked now and not at the key frame. What changes in it later doesn't alter the
    // answer.
    if (roomAct.IsSpawningLastOne()) m_isThisWaveLastOne = true;
}

void EnemySpawnEffect::AssignRelativeObj(DungeonRoom& room, uint32_t enemyID) {
    m_relativeRoom = &room;
    m_toSpawnEnemyID = enemyID;
}

void EnemySpawnEffect::NoneParaFun01() {
    if (m_spawnEnemyRoomAct)
        m_spawnEnemyRoomAct->SpawnEnemyAtEndOfEffect(*this, m_toSpawnEnemyID, Object());
    PlayArriveSFX();
}

void EnemySpawnEffect::OnDespawned() {
    ArrivalEffect::OnDespawned();
    // InitSelfData leaves this flag alone, so a despawn is what keeps it from reaching the next
    // life.
    m_isThisWaveLastOne = false;
}

// ---- Recycling

void RecycleBotEffect::InitSelfData() {
    EffectAnimObj::InitSelfData();
    m_targetE = nullptr;
}

void RecycleBotEffect::AssignTargetEquipment(Equipment& equipment) { m_targetE = &equipment; }

void RecycleBotEffect::NoneParaFun01() {
    if (m_targetE) m_targetE->BeHidden();
}

void RecycleBotEffect::DisappearSelf() {
    EffectAnimObj::DisappearSelf();
    const MainLevelScene* level = MainLevelScene::Instance();
    if (level && m_targetE) {
        // The equipment moves to the origin of its pool's node, so it no longer hangs on its
        // former parent.
        m_targetE->Object().SetParent(level->EquipmentPool().Node(), Keep::LocalPose);
        m_targetE->Object().SetLocalPosition({});
    }
    // A second call in the same life then leaves the equipment where it is.
    m_targetE = nullptr;
}
