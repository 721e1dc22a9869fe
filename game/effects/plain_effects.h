#pragma once

#include "engine/component.h"
#include "engine/routine.h"

namespace engine {
class ParticleEmitter;
}
class Automata;
class BasicAvatar;
class BasicObj;
class Equipment;

// Particles that the clips of an enemy switch on and off.
class ParticleEffectGo : public engine::Component {
public:
    enum class TypeOfRenderSort { Static, SyncWithAnObj };
    enum class TypeOfRenderSortSync { Null, CoverTheObj, BelowTheObj };

    static constexpr int k_order = 100; // after the sprites were sorted by height
    static void Describe(engine::Fields<ParticleEffectGo>& fields);

    void AssignRenderSort(int index);
    void SyncWithAnObjRenderSort(BasicObj& obj); // and from now on in every frame
    void EndTheParticle();

    void OnDisable() override;
    void OnLateFrame() override;

    TypeOfRenderSort RenderSortType = TypeOfRenderSort::Static;
    TypeOfRenderSortSync RSortSyncType = TypeOfRenderSortSync::Null;
    engine::Ref<engine::ParticleEmitter> ParticlePart;
    float DelayDisappearTime = 1; // seconds

private:
    engine::Routine DeactivateLater();

    engine::SpawnRef<BasicObj> m_theSyncObj;
};

// A trail that goes with a projectile, and stays when it is gone.
class ProTrailObj : public engine::Component {
public:
    void InitData(engine::SceneObject& projectile);
    void DespawnSelf();

    void OnPhysicsStep() override;

private:
    engine::SpawnRef<engine::SceneObject> m_followPro;
};

// An area that is no shot, and knows whose it is.
class BasicRangeEffect : public engine::Component {
public:
    void InitDataByAva(const engine::SpawnRef<BasicAvatar>& ava) { RelativeAva = ava; }
    void InitDataByEquipment(const engine::SpawnRef<Equipment>& e) { RelativeEquipment = e; }
    void InitDataByAm(const engine::SpawnRef<Automata>& am) { RelativeAutomata = am; }

    engine::SpawnRef<BasicAvatar> RelativeAva;
    engine::SpawnRef<Equipment> RelativeEquipment;
    engine::SpawnRef<Automata> RelativeAutomata;
};
