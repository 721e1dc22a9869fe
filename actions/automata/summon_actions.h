#pragma once

#include "abilities/ability_action.h"

class Automata;
class SoundEffectObj;
class SpawnAmUntilNum;

// Calls up automata of one kind for the player: one, one after another, or all at once.
class AbActSummonAm : public BasicAbAction {
public:
    enum class TypeOfSummon { JustOne, OneByOneUntilNum, SummonAll };
    enum class SpawnPosTypeOfAm {
        AtPlayerPos,
        AtAssignedTrans,
        AtPlayerBEAbOrderPos,
        AverageRoundPlayer
    };

    engine::Signal<> EachAmSummonedEvent;

    static void Describe(engine::Fields<AbActSummonAm>& fields);

    void OnSpawnedAmDespawn(Automata& am); // when it dies

    TypeOfSummon SummonType = TypeOfSummon::JustOne;
    engine::Ref<engine::SceneObject> TheAmPrefab;
    int TargetSummonNum = 1;
    float SummonBreakTime = 0.2f;
    bool IfLimitNum = false;
    int MaxNumOfThisAm = 3;

    // Each execution begins these two anew; a refused one leaves them.
    engine::SpawnRef<Automata> SpawnedAMThisTime; // the newest
    std::vector<engine::SpawnRef<Automata>> SpawnedAmListThisTime;
    std::vector<engine::SpawnRef<Automata>> SummonedAndAliveAmList;
};
