#pragma once

#include "abilities/ability_action.h"
#include "foundation/collections/live_list.h"

class Buff;
class SpreadDotEffect;

// Puts a timed property buff on every living enemy of the owner's room.
class AbActBuffRoomEnemy : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActBuffRoomEnemy>& fields);

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

private:
    engine::Ref<engine::SceneObject> RelativeBuffPre;
    float EffectTime = 0; // seconds
    float PropertyEffectRate = 0;
};

// ... and keeps it there until the action fails.
class AbActAddTimelessBuffRoomEnemy : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActAddTimelessBuffRoomEnemy>& fields);

    const Kelvane::LiveList<Buff>& SpawnedBuffs() const { return m_spawnedBuffs; }
    void SetPropertyEffectRate(float rate) { m_PropertyEffectRate = rate; } // for the next ones
    void DespawnAllBuffs();

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override;
    void Undo() override { DespawnAllBuffs(); }

private:
    bool HoldsABuffOn(const Enemy& enemy) const;

    engine::Ref<engine::SceneObject> m_BuffPrefab;
    float m_PropertyEffectRate = 0;
    bool m_IfRemoveBuffOnSuspend = false;
    bool m_IsSingleton = false; // one on each enemy at most
    Kelvane::LiveList<Buff> m_spawnedBuffs;
};

// Lets a buff spread from one enemy to those around it: the effect's own passive says which.
class AbActSpreadDotToRoundEnemy : public BasicAbAction {
public:
    enum class TypeOfCenter { EnemyHurtByDot, ProHitted, EnemyKilled };

    static void Describe(engine::Fields<AbActSpreadDotToRoundEnemy>& fields);

protected:
    bool CheckSpecificExtraCond() override { return SpreadEffectPre && CenterEnemy(); }
    void ExecuteAction() override;

private:
    Enemy* CenterEnemy() const;

    engine::Ref<SpreadDotEffect> SpreadEffectPre;
    int SupLayersPerSpread = 1;
    TypeOfCenter CenterTargetType = TypeOfCenter::EnemyHurtByDot;
};
