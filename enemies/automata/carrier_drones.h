#pragma once

#include "enemies/automata/automata.h"

class AAb_MiniAC;
class AmAb_ACFlyMotion;
class FlightFlagOfAC;
class RadarDetecter;

// One of the drones of the carrier skill: it flies to the skill's flag and circles it.
class MiniACFlyingVehicle : public Automata {
public:
    static void Describe(engine::Fields<MiniACFlyingVehicle>& fields);

    void ReceiveNewTargetFromAC(engine::SceneObject& go);
    void StartMyFlight(); // towards the flag of its skill

    void InitAutomata(engine::Component& summoner) override;
    bool CheckSpecificStateByIndex(int index) const override; // that of its flight
    void EnterDyingInLogic() override;

protected:
    void OnLifeTime() override;

private:
    FlightFlagOfAC* FlightFlag() const;
    void DoLv3BombAb();

    engine::Ref<AmAb_ACFlyMotion> MyMotionAb;
    engine::Ref<BasicAmAbility> Lv3BombAb;
    engine::SpawnRef<AAb_MiniAC> MyACAb;
};

// Where the carrier's drones are wanted. It sits on an enemy if it finds one, and calls the drones
// home when its time is up or the player has gone too far.
class FlightFlagOfAC : public engine::Component {
public:
    enum class FlightFlagState { Null, Waiting, Actived };

    static void Describe(engine::Fields<FlightFlagOfAC>& fields);

    void InitData();
    void StartSearchWork();
    void StopSearchWork();
    void ReturnToBase();
    void CancleReturnTimer() { m_returnTimer.Stop(); }

    void OnFrame() override;

    engine::Ref<AAb_MiniAC> MiniACAb;
    FlightFlagState WorkState = FlightFlagState::Null;

private:
    void OnFindTargetByRadar(engine::SceneObject* target);
    bool IsTimeToReturn();
    void FollowTarget();
    engine::Routine ReturnTimer();

    float SearchRadius = 0;
    float MaxReturnDistance = 0; // from the carrier
    float m_CheckBreakTime = 0.25f;
    float m_MaxReturnTime = 5; // then the drones are recalled by force
    engine::Ref<RadarDetecter> MyRadar;
    engine::Ref<engine::SceneObject> MySprite;

    engine::SpawnRef<BasicAvatar> CurTargetAva;
    bool m_hasTarget = false; // also one that has died since
    float CurLastTime = 15;
    float m_TotalPassedTime = 0;
    float m_CurrentCheckTime = 0;
    engine::RoutineHandle m_returnTimer;
};
