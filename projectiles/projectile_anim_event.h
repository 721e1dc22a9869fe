#pragma once

#include "engine/component.h"

class BasicProjectile;

// Stands beside an animator of a shot, and passes the events of its clips on to the shot.
class ProjectileAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<ProjectileAnimEvent>& fields);

    void AssignProjectile(BasicProjectile& bp);

    void SpecialAction();
    void OnProjAnimStart();
    void OnAtkJudgeStart();
    void OnAtkJudgeEnd();
    void EnterProEndAnim();
    virtual void OnProjAnimEnd();
    void BeforeTriggerDelyRecycle();
    void TriggerDelyRecycle();
    void SpawnIndieEffectAnim();
    void DoProShake();

protected:
    BasicProjectile& Shot() const; // unless it was told one, that which it hangs on

private:
    engine::Ref<BasicProjectile> RelativeProjectile;
};
