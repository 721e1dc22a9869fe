#pragma once

#include "abilities/buffs/buff.h"

class EffectAnimObj;

// Makes its target invincible, unstoppable, or immune to being moved or to explosions.
class SpecialStateBuff : public Buff {
public:
    static void Describe(engine::Fields<SpecialStateBuff>& fields);

    void ChangeBuffProperty(const SourceRef& source, const BuffValues& values) override;
    void StartTheBuff() override;
    void EndTheBuffWork(TypeOfEnding endingType) override;

    TypeOfSpecialState SpecialStateType = TypeOfSpecialState::Invincible;

private:
    void HoldState(bool isHeld);
};

// Holds its target where it is, or keeps it from doing anything.
class BehavLimitDebuff : public Buff {
public:
    enum class SubClassOfLv2BehavLim { NormalLv2Limit, ShutDownDebuff };

    static void Describe(engine::Fields<BehavLimitDebuff>& fields);

    virtual SubClassOfLv2BehavLim Lv2BehavLimSubClass() const {
        return SubClassOfLv2BehavLim::NormalLv2Limit;
    }

    void ChangeBuffProperty(const SourceRef& source, const BuffValues& values) override;
    void StartTheBuff() override;
    void EndTheBuffWork(TypeOfEnding endingType) override;

    TypeOfBehavLimit BehavLimitType = TypeOfBehavLimit::Lv1;

private:
    bool TakesHoldOf(BasicAvatar& target) const;
    void LimitBehaviour();
    void RecoverBehaviour();

    bool m_isLimiting = false;
};

// A shutdown. How long it lasts also depends on whom it hits.
class ShutDownBuff : public BehavLimitDebuff {
public:
    static void Describe(engine::Fields<ShutDownBuff>& fields);

    SubClassOfLv2BehavLim Lv2BehavLimSubClass() const override {
        return SubClassOfLv2BehavLim::ShutDownDebuff;
    }

    void InitBuff(BasicAvatar& target) override;
    void StartTheBuff() override;

    float DurTimeLowerLimForE = 1, DurTimeUpperLimForE = 4;     // seconds, on all but the player
    float DurTimeLowerLimForP = 0.01f, DurTimeUpperLimForP = 3; // on the player
    bool EffectByShutdownRate = true;
};

// An extra shield, which takes whole hits before anything else does.
class AdditShieldBuff : public Buff {
public:
    static void Describe(engine::Fields<AdditShieldBuff>& fields);

    bool ShieldTakeDmg(int damage); // false when that was its last one
    void UpdatePlayerShieldData();  // the player's bonus to extra shields has changed

    void ChangeBuffProperty(const SourceRef& source, const BuffValues& values) override;
    void StartTheBuff() override;
    void EndTheBuffWork(TypeOfEnding endingType) override;

    DMG_CALC_TYPE DmgCalcType = DMG_CALC_TYPE::COUNT;
    int MaxDmgTaken = 0; // hits or damage
    bool EffectByPlayerAdditShieldParam = false;
    engine::Ref<EffectAnimObj> ShieldEffect;
    bool m_shouldCostElecOnRecycleShield = false;

private:
    int m_CurMaxDmgTaken = 0; // with the player's bonus
    int m_TakenDmg = 0;
    engine::SpawnRef<EffectAnimObj> m_SpawnedShieldEffect;
};
