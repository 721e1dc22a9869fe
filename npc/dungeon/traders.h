#pragma once

#include "data/definitions/enums.h"
#include "npc/basic_npc.h"

// The people of the event under-rooms who take money, or nothing. What they have done is among
// their described fields, so they remember it until their room is spawned again. Their graphs ask
// for the money before they have it taken.

// Lends the player one of its room's gifts, as often as it is paid.
class NPCCannonOperator : public BasicNPC {
public:
    static void Describe(engine::Fields<NPCCannonOperator>& fields);

private:
    void Listen() override;
    void CheckMoneyToStartCannon();

    ZoDirovu::CurrencyType CurrencyType{};
    int CannonCost = 100;
    Graph MainDia, NotEnouguSD, Thanks4Buying, BuyingLoop;
};

// Sells one box of money, unseen.
class NPCStrangeMerchant : public BasicNPC {
public:
    struct RewardData {
        float TriggerChance = 0;
        int MinNum = 0, MaxNum = 0; // the upper end is never drawn
        ZoDirovu::CurrencyType CurrencyType{};

        static void Describe(engine::Fields<RewardData>& fields);
    };

    static void Describe(engine::Fields<NPCStrangeMerchant>& fields);

    const RewardData& RewardFor(float draw) const; // the last one takes what the chances leave

private:
    void Listen() override;
    void Roll();

    ZoDirovu::CurrencyType m_CostType{};
    int m_Cost = 0;
    engine::Ref<engine::SceneObject> m_BoxSpawnPos;
    std::vector<RewardData> m_RewardData;
    bool m_CompleteRollThisTime = false;
};

// Gives an ability away.
class NPCEngineer : public BasicNPC {
public:
    static void Describe(engine::Fields<NPCEngineer>& fields);

private:
    void Listen() override;
    void OnClose();

    Graph m_OnCompleteDialog;
    engine::Ref<const engine::Picture> m_OnCompleteDiaIcon;
    bool m_CompleteThisTurn = false;
};

// Raises the maximum shield for the rest of the run.
class NPCShieldBlackSmith : public BasicNPC {
public:
    static void Describe(engine::Fields<NPCShieldBlackSmith>& fields);

private:
    void Listen() override;

    ZoDirovu::CurrencyType m_currencyType{};
    int m_cost = 0;
    float m_maxShieldAddend = 0.25f;
    bool m_isTraded = false;
};

// Changes one currency into another.
class NPCMiko : public BasicNPC {
public:
    static void Describe(engine::Fields<NPCMiko>& fields);

private:
    void Listen() override;

    ZoDirovu::CurrencyType m_CostType{}, m_GainType{};
    int m_CostNum = 0, m_GainNum = 0;
    bool m_CompleteThisTime = false;
};
