#pragma once

#include "data/definitions/enums.h"
#include "npc/dungeon/tester.h"

class EffectAnimObj;

// Forges one piece of the chosen kind for money, and then a last one for hit points. His graphs
// only set him to work: it is his clips that take the price and drop the box.
class RandomBlackSmith : public BasicNPC {
public:
    static void Describe(engine::Fields<RandomBlackSmith>& fields);

    void ActiveNPC() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;

    // ---- For his clips

    void StartNormalWork();
    void SpawnSmoke();
    void SpawnLoot();
    void NormalWorkComplete();
    void StartFinalWork(); // it can kill
    void SpawnFinalSmoke() {}
    void FinalWorkComplete() { Retire(); }

private:
    void Listen() override;
    void IntoWork(int kind);

    ZoDirovu::CurrencyType CostType{};
    int Cost = 0;
    float HPCostRate = 0; // of maximum shield and structure together
    std::string NormalWorkName, FinalWorkName;
    engine::Ref<EffectAnimObj> SmokeEffect;
    engine::Ref<engine::SceneObject> EffectPos, DropPos;
    Graph MainPartDia, NotEnoughCash, m_noneLeft, ReAsk;

    int m_CurSelectedIndex = -1; // armor, core, engine; any other number is any piece
    bool m_SpawnThisTime = false;
    bool m_OnFinalBuild = false;
};

class RandomBlackSmithAnimEvent : public GenEventRoomNPCAnimEvent {
public:
    static void Describe(engine::Fields<RandomBlackSmithAnimEvent>& fields);

    void StartNormalWork() { Tell(&RandomBlackSmith::StartNormalWork); }
    void SpawnSmoke() { Tell(&RandomBlackSmith::SpawnSmoke); }
    void SpawnLoot() { Tell(&RandomBlackSmith::SpawnLoot); }
    void NormalWorkComplete() { Tell(&RandomBlackSmith::NormalWorkComplete); }
    void StartFinalWork() { Tell(&RandomBlackSmith::StartFinalWork); }
    void SpawnFinalSmoke() { Tell(&RandomBlackSmith::SpawnFinalSmoke); }
    void FinalWorkComplete() { Tell(&RandomBlackSmith::FinalWorkComplete); }

private:
    void Tell(void (RandomBlackSmith::*moment)()) {
        if (RelBlackSmith) (*RelBlackSmith.*moment)();
    }

    engine::Ref<RandomBlackSmith> RelBlackSmith;
};
