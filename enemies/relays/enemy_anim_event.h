/*
 * Declares the relay between an enemy's animations and the enemy itself, which other relays extend
 * with events for their own abilities. Its fields say which sounds, effects and pieces to use, and
 * its events use them on the bound Owner.
 */
#pragma once

#include "enemies/actor/behav_ava_relay.h"
#include "engine/base/vec.h"

class EffectAnimObj;
class Enemy;
class EnemySuicide;
class SoundEffectObj;

class EnemyAnimEvent : public BehavAvaRelay {
public:
    enum class TypeOfDecideDeadPiece { RandomByProperty, ByFixedList };
    using Prefab = engine::Ref<engine::SceneObject>;

    static void Describe(engine::Fields<EnemyAnimEvent>& fields);

    // Has to run before any event, since the events use Owner unchecked.
    virtual void Init(Enemy& enemy) { Owner = &enemy; }
    void BindTo(BehavAvatar& owner) final;

    void FaceToPlayer();
    void SpawnIndieWGunFlame();
    void PlayStepSFXByIndex(int stepSFXIndex);

    void OnEnterDeath();
    void SpawnDeadBodyPieces();
    void SpawnGeneralDeathEffect();
    void OnEndDeath();

protected:
    EffectAnimObj* CoverOwnerWith(const engine::SceneObject* effectPre, engine::Vec3 place) const;

    engine::Ref<Enemy> Owner;

private:
    const BehavAvatar& BoundActor() const final;
    void ShowDeathEffect(const Prefab& effectPre) const;
    void RandomSelectDeadBodyByProperty(int targetNum, bool areLarge);
    void LeaveGroundRemain() const;

    // The event's number is the place in this list, so reordering it changes which step is heard.
    std::vector<engine::Ref<SoundEffectObj>> WalkStepSFXPreList;
    engine::Ref<EnemySuicide> SuicideAb; // ends with the death clip
    Prefab OnEnterDeathEffectPre;
    Prefab OnEndDeathEffectPre;
    bool IfSpawnGeneralDeathEffect = true;
    TypeOfDecideDeadPiece DecideDeadPieceType = TypeOfDecideDeadPiece::RandomByProperty;
    // Upper limits: fewer pieces come when the table offers fewer.
    int DeadBodySmallPieceNum = 12;
    int DeadBodyLargePieceNum = 4;
    std::vector<Prefab> FixedDeadPiecesPreList;
    bool SpawnGroundEffectOnDeath = true;
    Prefab m_GroundDeathEffect; // beside fixed pieces; random ones bring their own

    std::vector<Prefab> DecidedDeadPieceList;
};
