#pragma once

#include "enemies/actor/indie_weapon.h"

#include <vector>

class BasicAbAction;
class EffectAnimObj;
class Enemy;
class EnemySuicide;
class SoundEffectObj;

// Stands beside the animator of an enemy's body or weapon, and passes on what the clips call.
// Numbers beyond their lists are ignored.
class EnemyAnimEvent : public engine::Component, public BehavAvaRelay {
public:
    enum class TypeOfDecideDeadPiece { RandomByProperty, ByFixedList };
    using Prefab = engine::Ref<engine::SceneObject>;

    static void Describe(engine::Fields<EnemyAnimEvent>& fields);

    virtual void Init(Enemy& enemy) { Owner = &enemy; }
    void BindTo(BehavAvatar& owner) final;

    void FaceToPlayer();
    void SpawnIndieWGunFlame();
    void ExeAbActByIndex(int actIndex);
    void FailureAbActByIndex(int actIndex);
    void EndAbilityByAbIndex(int abSort);
    void PlayStepSFXByIndex(int stepSFXIndex);

    void OnEnterDeath();
    void SpawnDeadBodyPieces();
    void SpawnGeneralDeathEffect();
    void OnEndDeath();

    std::vector<engine::Ref<BasicAbAction>> AbActListRelatedWithAnimEvent;

protected:
    EffectAnimObj* CoverOwnerWith(const engine::SceneObject* effectPre, engine::Vec3 place) const;

    engine::Ref<Enemy> Owner;

private:
    BasicAbAction* BoundActionAt(int index) const;
    void ShowDeathEffect(const Prefab& effectPre) const;
    void RandomSelectDeadBodyByProperty(int targetNum, bool areLarge);
    void LeaveGroundRemain() const;

    std::vector<engine::Ref<SoundEffectObj>> WalkStepSFXPreList;
    engine::Ref<EnemySuicide> SuicideAb; // ends with the death clip
    Prefab OnEnterDeathEffectPre;
    Prefab OnEndDeathEffectPre;
    bool IfSpawnGeneralDeathEffect = true;
    TypeOfDecideDeadPiece DecideDeadPieceType = TypeOfDecideDeadPiece::RandomByProperty;
    int DeadBodySmallPieceNum = 12;
    int DeadBodyLargePieceNum = 4;
    std::vector<Prefab> FixedDeadPiecesPreList;
    bool SpawnGroundEffectOnDeath = true;
    Prefab m_GroundDeathEffect; // beside fixed pieces; random ones bring their own

    std::vector<Prefab> DecidedDeadPieceList;
};
