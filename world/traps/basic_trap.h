#pragma once

#include "actors/basic_obj.h"

#include <vector>

namespace engine {
class Animator;
}

class BasicAvatar;
class BasicTrapAbility;

// A hazard or device that is built into a room. It works while the player is in that room, cleared
// or not, and takes no sides. What it does is mostly left to its abilities.
class BasicTrap : public BasicObj {
public:
    enum class StateOfTrap { Inactived, Actived };

    static void Describe(engine::Fields<BasicTrap>& fields);

    bool IsWorking() const { return TrapState == StateOfTrap::Actived; }
    engine::Animator* Animator() const { return MyAnimator.Get(); }

    // For its room: the first in each life, the others as the player comes and goes.
    void AssignRelativeRoom(const engine::Ref<DungeonRoom>& room) override;
    void EnterWork();
    void QuitWork();

    void OnDespawned() override;

    bool IfEnterWorkOnRoomActive = true;

protected:
    // Somebody who is on it. No exit is reported for who vanishes there, so it has to ask.
    struct Guest {
        engine::SpawnRef<BasicAvatar> avatar;
        engine::Ref<engine::Collider> contact;

        bool HasVanished() const;
    };

    virtual void InitTrapData() {} // the last step of each binding
    virtual void StartWorkingFunc() {}
    virtual void StopWorkingFunc() {} // also reaches a trap that wasn't working
    virtual void ToggleAnimator(bool toggle);
    virtual bool CheckTartgetCanBeEffect(const BasicAvatar& avatar) const;

    BasicTrapAbility& Ability(size_t index) const;
    static BasicAvatar* AvatarStandingOn(const engine::Collider& contact); // if it is a base point
    // Nothing touches what lies out of the plane of play, and its return is a new entry.
    static void MoveToDepth(engine::SceneObject& object, float z);

    engine::Ref<engine::Animator> MyAnimator;
    bool HasAnim = true;

private:
    std::vector<engine::Ref<BasicTrapAbility>> TrapAbilitiesList;
    bool IfCloseAnimatorOnExitWork = true;
    StateOfTrap TrapState = StateOfTrap::Inactived;
};

// A trap whose abilities need nobody to set them off.
class RayGenerator : public BasicTrap {};
