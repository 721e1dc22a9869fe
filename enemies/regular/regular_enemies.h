#pragma once

#include "enemies/enemy.h"

class AbActGetHealed;

// Most enemies are plain ones. These keep a state, which their tree knows by its number.

// Rolls as long as its shield holds.
class IronBall : public Enemy {
public:
    bool CheckSpecificStateByIndex(int index) const override { return index == int(m_LoopPer); }
    void ChangeCurSpecStateByIndex(int index) override;
    void OnShieldTotallyBroken() override;
    void OnGetShieldVFromZero() override;

protected:
    void InitEnemyData() override;

private:
    enum class State { Normal = 1, ShieldBroken };

    State m_LoopPer = State::Normal;
};

// Has to charge after each wave of healing.
class MedicalRob01 : public Enemy {
public:
    bool CheckSpecificStateByIndex(int index) const override {
        return index == int(MedicalPowerState);
    }
    void OnFinishHealWave() { MedicalPowerState = State::OutOfPower; }
    void OnFinishCharge() { MedicalPowerState = State::Ready; }

    void OnSpawned(engine::Pool& pool) override;

private:
    enum class State { Ready = 1, InCharge, OutOfPower };

    State MedicalPowerState = State::Ready;
};

// A little one who rides a big one, which is its shield. It can build that again, each time worse.
class TheLittleOne : public Enemy {
public:
    static void Describe(engine::Fields<TheLittleOne>& fields);

    bool CheckSpecificStateByIndex(int index) const override { return index == int(TLOState); }
    void ChangeCurSpecStateByIndex(int index) override;
    void OnShieldTotallyBroken() override;
    void ReduceHealRateAfterArms();

protected:
    void InitEnemyData() override;
    void PlayRigidityAnim() override;
    void PlayDeathAnim() override;

private:
    enum class State { BigGuy = 1, DuringBigToLittle, LittleGuy };

    void SetHealRate(float rate);

    std::string BigGuyRigiAnimName = "RigidityBigGuy";
    std::string LittleGuyRigiAnimName = "RigidityLittleGuy";
    std::string BigGuyDeathAnimName = "DeathBigGuy";
    std::string LittleGuyDeathAnimName = "DeathLittleGuy";
    engine::Ref<AbActGetHealed> SelfArmsHealAct;
    float HealOriRate = 0.8f;
    float HealRateReduceValue = 0.3f;
    float MinHealRate = 0.25f;
    int MaxFallCount = 3;

    State TLOState = State::BigGuy;
    int CurArmsSelfCount = 0;
};

// Fights from afar until it is badly hurt, and then becomes a bomb.
class FireDog : public Enemy {
public:
    static void Describe(engine::Fields<FireDog>& fields);

    bool CheckSpecificStateByIndex(int index) const override { return index == int(m_DogState); }
    void ChangeCurSpecStateByIndex(int index) override;
    void Hurt(const SourceRef& source, const HitInfo& hit) override;

protected:
    void InitEnemyData() override;
    void PlayRigidityAnim() override;

private:
    enum class State { RANGE_TYPE = 1, SUICIDE_TYPE, IN_CHANGINIG };

    float IntoSuicideHPRate = 0.5f;
    std::string m_AnimName_NoramlRig = "RigidityState";
    std::string m_AnimName_SuicideRig = "RigidityState_Suicide";

    State m_DogState = State::RANGE_TYPE;
};

// These differ from a plain one only in their relays and abilities.
class MechanicE : public Enemy {};
class RobDogTypeH1 : public Enemy {};
class AWCGhost : public Enemy {};
