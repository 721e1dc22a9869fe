#pragma once

#include "enemies/automata.h"

#include <span>

class AAb_MiniAC;
class AmAb_ACFlyMotion;
class RadarDetecter;

// One of the drones of the carrier skill: it flies to the skill's flag and circles it.
class MiniACFlyingVehicle : public Automata {
public:
    static void Describe(engine::Fields<MiniACFlyingVehicle>& fields);

    void ReceiveNewTargetFromAC(engine::SceneObject& go);
    void StartMyFlight(); // towards the flag of its skill

    void InitAutomata(engine::Component& summoner) override;

    engine::Ref<AmAb_ACFlyMotion> MyMotionAb;
    engine::Ref<BasicAmAbility> Lv3BombAb;

private:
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
    void CancleReturnTimer();

    void OnFrame() override;

    engine::Ref<AAb_MiniAC> MiniACAb;
    FlightFlagState WorkState = FlightFlagState::Null;
};
