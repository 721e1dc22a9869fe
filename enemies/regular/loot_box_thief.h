#pragma once

#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/enemy.h"

class RoomLootBox;
class UR_LootBoxFight01;

// Walks from box to box and takes them, unless it is hurt enough while it picks the lock. With the
// last one it leaves.
class LootBoxThief : public Enemy {
public:
    static void Describe(engine::Fields<LootBoxThief>& fields);

    // Each box with the place where it stands to unlock it.
    void GetLootBoxList(std::span<RoomLootBox* const> boxes,
                        std::span<engine::SceneObject* const> positions);
    void DoFakeUnlockAction(); // it waits for this, and is invincible until the show is over

    // Never where it was just driven off; absent when there is no other.
    engine::SceneObject* SelectUnlockBox();
    void EnterUnlocking(float seconds);
    void ExitUnlocking();
    void CompleteUnlock();
    void AfterFailAnimEnd() { OnEndPerformanceAnim(); }

    void AssignEnemyRelatedRoom(DungeonRoom& room) override;
    void ActiveAndGetReady() override;
    void OnGetDamageSpecFunc(const SourceRef&, TypeOfDmgOrHeal, int damage) override;
    void Death() override;
    void OnDespawned() override;

private:
    struct Loot {
        engine::SpawnRef<RoomLootBox> box;
        engine::SpawnRef<engine::SceneObject> place;

        bool operator==(const Loot&) const = default;
    };

    engine::Routine ShowItsTrick();
    engine::Routine Celebrate();
    engine::Routine CelebrateAndGoOn();

    float TriggerRunDmgRate = 0.2f; // of all its points
    float FakeLootAnimTime = 3;
    engine::Ref<engine::SceneObject> SuccessEffectPre;

    engine::Ref<UR_LootBoxFight01> MyLootFightRoom;
    std::vector<Loot> MyLootBoxList;
    Loot m_chosen;
    bool IsUnlocing = false;
    int accumulatedDmg = 0;
    engine::SpawnRef<Buff> MyInviBuff;
    engine::RoutineHandle m_showing;
};

// Picks a lock for its DurationTime. Each success runs another one of its actions, while they last.
class LootThiefUnlock : public BasicEnemyAbility {
public:
    void AssignRelativeObj(const AbilityOwner& owner) override;
    void ExeAbilityFunc() override;
    void EndAbility() override;
    void SuspendAbility() override;

private:
    engine::Ref<LootBoxThief> MyLootThief;
    std::vector<int> CanUseActIndexList; // in the order in which they come, the next one last
};
