#pragma once

#include "actors/index_anim_player.h"
#include "world/traps/step_on_trap.h"
#include "world/traps/trap_ability.h"

// A plate that raises lasers, and shows that it is pressed until they are down again.
class LaserPlate : public StepOnHammer {
public:
    static void Describe(engine::Fields<LaserPlate>& fields);

    void OnTriggerComplete();

protected:
    void InitTrapData() override;
    bool Press(); // false when it is pressed already

private:
    bool ShowsIdle() const;
    void Show(bool isPressed);

    std::vector<engine::Ref<engine::SceneObject>> IdleBottom;
    std::vector<engine::Ref<engine::SceneObject>> ActiveBottom;
    engine::Vec3 m_OriLocalPos; // of its sprite
};

// Tries its ability at each step, pressed or not.
class StepOnLaserTrigger : public LaserPlate {
protected:
    void WhenTargetStepOn() override;
};

// Stands beside its animator, and hears its clips itself.
class StepOnLaserTriggerT3 : public LaserPlate {
public:
    static void Describe(engine::Fields<StepOnLaserTriggerT3>& fields);

private:
    void WhenTargetStepOn() override;
};

// Sets off groups of abilities one after another, each with an animator of its own.
class StepOnMulLaserTrigger : public StepOnLaserTrigger, public IIndexAnimPlayer {
public:
    struct Cont {
        std::vector<engine::Ref<BasicTrapAbility>> SubsTriggerGroup;
        static void Describe(engine::Fields<Cont>& fields);
    };

    static void Describe(engine::Fields<StepOnMulLaserTrigger>& fields);

    engine::Animator* PartAnimator(int index) const override;
    void PlayTargetAnim(int index, std::string_view clip) override;

private:
    void WhenTargetStepOn() override;
    void ToggleAnimator(bool toggle) override;
    engine::Routine FireOneByOne();

    float DelyTime = 0; // seconds between two groups
    std::vector<Cont> SubTriggerGroup;
    std::vector<engine::Ref<engine::Animator>> AnimGroup;
};

// One trigger for several plates that have none.
class GroupLaserTrigger : public engine::Component {
public:
    static void Describe(engine::Fields<GroupLaserTrigger>& fields);

    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    std::vector<engine::Ref<StepOnLaserTrigger>> LaserTriggers;
};

// Beside the animator of a laser's pillar, which stands among the actors only while it is up.
class LaserTriggerAnimEvent : public TrapAnimEvent {
public:
    static void Describe(engine::Fields<LaserTriggerAnimEvent>& fields);

    void OnPillarDown();
    void AddToSortGroup();
    void RemoveFromSortGroup();

    void OnDespawned() override { RemoveFromSortGroup(); }

private:
    engine::Ref<StepOnLaserTrigger> RelTrigger;
    engine::Ref<BasicObj> SortObj;
};
