#pragma once

#include "projectiles/kinds/melee_ranges.h"
#include "projectiles/projectile_anim_event.h"

// The shots of the final boss.

// A chain that grows out of the ground link by link, stands for its life time, and sinks back. Only
// its root and its tip hurt. It counts no time itself: the clip of the last link to sink ends it.
class InquisitorBurster : public NonSpritePro {
public:
    static void Describe(engine::Fields<InquisitorBurster>& fields);

    void InitDataByEnemy(Enemy& ea, AbActEnemyLaunchPro& act) override;
    void SpawnComplete(int index); // that link has grown

    void OnSpawned(engine::Pool& pool) override;

private:
    void Step() override;
    engine::Routine GrowAndSink();
    void SetTipAt(size_t index, bool isThere);

    std::vector<engine::Ref<engine::Animator>> SplitAnimGroup; // from the root to the tip
    std::vector<engine::Ref<engine::SceneObject>> ColliderGroup;
    float EnableBreak = 0.5f; // seconds before each link
    float DisableBreak = 0.5f;

    engine::RoutineHandle m_CoroSpawn;
};

class ICBursterAnimEvent : public ProjectileAnimEvent {
public:
    static void Describe(engine::Fields<ICBursterAnimEvent>& fields);

    void SpawnComplete(int index) { RelBurster->SpawnComplete(index); }

private:
    engine::Ref<InquisitorBurster> RelBurster;
};

// These two split the balls, although they are on their side.
class ProjectileInquisitorDrill : public NonSpritePro {};
class ProjectileInquisitorMG : public BasicProjectile {};

// A shot that others do something to, whether they have colliders or fly by rays.
class ShootableShot : public BasicProjectile {
public:
    void OnCrossedBy(BasicProjectile& rayShot) final;

protected:
    virtual void OnShotBy(BasicProjectile& shot) = 0;

private:
    bool LooksForShots() const final { return true; }
    void Touch(engine::Collider& other) final;
};

// A ball that falls into three when it is shot.
class ProjectileInquisitorElectroBall : public ShootableShot {
public:
    static void Describe(engine::Fields<ProjectileInquisitorElectroBall>& fields);

    void InitDataByEnemy(Enemy& ea, AbActEnemyLaunchPro& act) override;
    // What has split its parent doesn't split it, until that has left it or a moment has passed.
    void IgnoreForAMoment(BasicProjectile* shot);

    void OnTriggerExit(engine::Collider& other) override;
    void OnDespawned() override;

private:
    void OnShotBy(BasicProjectile& shot) override;
    bool IsSplitBy(BasicProjectile& shot) const;
    void SplitProjectile(engine::Vec2 centerDir, BasicProjectile* ignorePro);
    void RecycleByHit();
    engine::Routine CancelIgnore();

    Passives SplitAct;
    std::vector<engine::Ref<AbActEnemyLaunchPro>> LaunchProAct; // the actions of those
    engine::Ref<engine::SceneObject> SplitCenter01, SplitCenter02, SplitCenter03;
    float SplitAngle = 0; // to either side

    engine::SpawnRef<BasicProjectile> IgnoreSplitTrigger;
    engine::RoutineHandle m_OnCancelCoro;
};

// One of the three. It pops when it is shot.
class ProjectileInquisitorElectroBall_Small : public ShootableShot {
public:
    void OnDespawned() override;

    engine::SpawnRef<BasicProjectile> IgnorePro; // which has split its parent

private:
    void OnShotBy(BasicProjectile& shot) override;
};
