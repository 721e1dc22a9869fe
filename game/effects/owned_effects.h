#pragma once

#include "game/effects/effect_anim_obj.h"

class BasicWeapon;
class DungeonRoom;
class EnemySpawnEffect;
class Equipment;
class SoundEffectObj;

// The fire of a weapon.
class WeaponEffectAnimObj : public EffectAnimObj {
public:
    enum class TypeOfGunEffect { Flame, Smoke };

    static void Describe(engine::Fields<WeaponEffectAnimObj>& fields);

    void InitWeaponEffect(BasicWeapon& weapon);
    void OnDespawned() override;

    TypeOfGunEffect GunEffectType = TypeOfGunEffect::Flame;
    bool IfSameWithWeaponRot = true;
    bool IfFollowWeapon = false;
    bool IfSyncWithWeaponAtkSpd = false;

private:
    engine::SpawnRef<BasicWeapon> m_relativeWeapon;
    float m_weaponFireRate = 1;
};

// The flash out of which somebody comes, at the key frame of its clip.
class ArrivalEffect : public EffectAnimObj {
public:
    static void Describe(engine::Fields<ArrivalEffect>& fields);

    engine::Ref<SoundEffectObj> ArriveSFXPre;

protected:
    void PlayArriveSFX() const;
};

// ... one of the player's automata.
class AmSummonEffect : public ArrivalEffect {
public:
    void AssignRelativeObj(uint32_t AmID) { m_toSpawnAmID = AmID; }
    void NoneParaFun01() override;

protected:
    void InitSelfData() override;

private:
    uint32_t m_toSpawnAmID = 0;
};

// A wave of enemies that arrive out of effects: that of a room, or of the range.
class EnemyWave {
public:
    virtual bool IsSpawningLastOne() const = 0;
    virtual void SpawnEnemyAtEndOfEffect(EnemySpawnEffect& effect, uint32_t enemyID,
                                         engine::SceneObject& place) = 0;

protected:
    ~EnemyWave() = default;
};

// Brings an enemy of such a wave.
class EnemySpawnEffect : public ArrivalEffect {
public:
    void AssignRelativeObj(EnemyWave& roomAct, uint32_t enemyID);
    void AssignRelativeObj(DungeonRoom& room, uint32_t enemyID); // without a wave nobody comes
    bool IsThisWaveLastOne() const { return m_isThisWaveLastOne; }

    void NoneParaFun01() override;
    void OnDespawned() override;

protected:
    void InitSelfData() override;

private:
    engine::SpawnRef<DungeonRoom> m_relativeRoom;
    engine::SpawnRef<EnemyWave> m_spawnEnemyRoomAct;
    uint32_t m_toSpawnEnemyID = 0;
    bool m_isThisWaveLastOne = false;
};

// The flyer that carries a piece of equipment away.
class RecycleBotEffect : public EffectAnimObj {
public:
    void AssignTargetEquipment(Equipment& equipment);

    void NoneParaFun01() override;
    void DisappearSelf() override;

protected:
    void InitSelfData() override;

private:
    engine::SpawnRef<Equipment> m_targetE;
};
