#pragma once

#include "foundation/collections/live_list.h"
#include "game/effects/effect_anim_event.h"
#include "world/traps/breakable_trap.h"

class GroupElectricGenerator;
class ProjectileElectricGenLv1;

// Throws currents in all directions for a while when somebody comes near, and explodes at its last
// stage. Its first ability launches a current, the second the explosion.
class ElectricGenerator : public BasicBreakableTrap {
public:
    static void Describe(engine::Fields<ElectricGenerator>& fields);

    void SpawnThunder();
    void ExplodeByOther() { BrokenOnce(); }
    void TirggerReset() override;

    void OnCreate() override;
    void OnSpawned(engine::Pool& pool) override;

    engine::Ref<GroupElectricGenerator> GroupManager;

private:
    void BreakLv3Event() override;
    void ActuBrokenOnceFunc() override;
    void OnBreakDown() override;

    void OnFindTarget();
    void StartEmissionElec();
    engine::Routine EmitForAWhile();
    void SetEmitting(bool isEmitting);
    engine::Routine Burst();
    engine::Routine ReplaceCurrent();
    void SpawnSingleRay();
    float FreeLength(const ProjectileElectricGenLv1& current, float longest) const;
    bool IsKin(const engine::Collider& collider) const;

    float Lv1ThunderMinLength = 1;
    float Lv1ThunderMaxLength = 1;
    int Lv1MaxThunderNum = 1;
    engine::Ref<EffectAnimObj> Lv1EnterEffect; // its clip says when the currents begin
    std::vector<engine::Ref<engine::SceneObject>> Lv1ThunderGenPosList; // the last of several rests
    engine::Ref<engine::SceneObject> Lv2GenPos;
    engine::Ref<engine::SceneObject> WarnArea;
    engine::Ref<ExtraChecker> m_ExtraChecker;
    float m_EffectTimeWhenTriggerByExtraChecker = 2;

    bool m_StartEmissionElectric = false;
    Kelvane::LiveList<ProjectileElectricGenLv1> m_workingCurrentList;
    engine::RoutineHandle m_CoroDelyElectric;
    engine::RoutineHandle m_spawnCoro;
};

// Generators that take each other along, and whose currents pass through each other.
class GroupElectricGenerator : public engine::Component {
public:
    static void Describe(engine::Fields<GroupElectricGenerator>& fields);

    void TriggerBreakDown(const ElectricGenerator& sourceGen);

    void OnCreate() override;

private:
    engine::Routine BreakSoon(engine::Ref<ElectricGenerator> generator);

    std::vector<engine::Ref<ElectricGenerator>> GenList;
    bool m_CalledBreak = false;
};

// Beside the animator of the effect with which a generator wakes up.
class ElectricGeneratorEffectAnimEvent : public EffectAnimEvent {
public:
    static void Describe(engine::Fields<ElectricGeneratorEffectAnimEvent>& fields);

    void StartSpawnThunder();
    void FinalExplosion() {} // the last stage explodes by itself

    engine::SpawnRef<ElectricGenerator> RelativeEleGen;
};
