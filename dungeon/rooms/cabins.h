#pragma once

#include "world/basic_gizmos.h"
#include "world/interactive/interactive_obj.h"

class OriginDungRoom;
class SoundEffectObj;

// What both cabins are made of, and how it moves: the body falls, lands and opens its door. Its
// animator knows the triggers "Fall" and "OpenDoor".
struct CabinParts {
    using Node = engine::Ref<engine::SceneObject>;

    engine::Ref<engine::Animator> BodyAnim, DoorAnim;
    engine::Ref<engine::SpriteRenderer> DoorSp;
    Node BottomSprite, LandRock01, LandRock02, RoofLight;
    Node LandSmokeEffect01, LandSmokeEffect02, DoorSmokeEffect; // templates
    Node DoorSmokeTrans;

    static void Describe(engine::Fields<CabinParts>& fields);

    void WaitAbove(bool isRaised) const;
    void Fall(const engine::Ref<SoundEffectObj>& sound, engine::Vec3 place, bool shakes) const;
    void Land(engine::Vec3 place) const;
    engine::Routine OpenDoor(bool atOnce) const;
    engine::Routine LayDoorDown() const; // from then on it is walked over
    void SpawnDoorSmoke() const;
};

// Brings the player into a level, and lets it out.
class OriRoomCabin : public BasicGizmos {
public:
    static void Describe(engine::Fields<OriRoomCabin>& fields);

    engine::Routine StartFallCabin();

    // For its clips
    void SpawnLandEffect();
    void SpawnDoorSmoke();
    void DirOpenDoor(); // for one that stands there already

    void OnSpawned(engine::Pool& pool) override;

    engine::Ref<OriginDungRoom> MyOriRoom; // which puts itself here
    engine::Ref<engine::SceneObject> PlayerBornTrans;

private:
    engine::Routine OpenCabinDoor(bool atOnce);

    CabinParts m_parts;
    bool ChangeStartPos = true;
};

// Comes down when a boss has fallen, and takes the player to the next level, or home.
class BossRoomCabin : public InteractiveObj {
public:
    static constexpr int k_afterTheFinalBoss = 10; // as NextLvIndex

    static void Describe(engine::Fields<BossRoomCabin>& fields);

    engine::Routine StartFallCabin(); // once it has been activated

    // For its clips
    void SpawnLandEffect();
    void SpawnDoorSmoke() { m_parts.SpawnDoorSmoke(); }
    void OnDoorOpenComplete();

    void OnSpawned(engine::Pool& pool) override;

    int NextLvIndex = 0; // from its room

protected:
    void ActualInteractFunc() override;

private:
    engine::Routine OpenCabinDoor();

    CabinParts m_parts;
    engine::Ref<SoundEffectObj> SE_CabinLand;
    engine::Ref<engine::SceneObject> ToNextLevelTip;
};

// These stand beside the animators of a cabin.
class OriRoomCabinAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<OriRoomCabinAnimEvent>& fields);

    void SpawnLandEffect() { MyCabin->SpawnLandEffect(); }
    void SpawnDoorSmoke() { MyCabin->SpawnDoorSmoke(); }
    void DirOpenDoor() { MyCabin->DirOpenDoor(); }
    void OnDoorOpenComplete() {} // both cabins share their door's clip

private:
    engine::Ref<OriRoomCabin> MyCabin;
};

class BossRoomCabinAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<BossRoomCabinAnimEvent>& fields);

    void SpawnLandEffect() { MyCabin->SpawnLandEffect(); }
    void SpawnDoorSmoke() { MyCabin->SpawnDoorSmoke(); }
    void OnDoorOpenComplete() { MyCabin->OnDoorOpenComplete(); }

private:
    engine::Ref<BossRoomCabin> MyCabin;
};

// The robot of an origin room, which hears the cabin coming.
class OriRoomPoorRobAnimEvent : public GizmosAnimEvent {
public:
    static void Describe(engine::Fields<OriRoomPoorRobAnimEvent>& fields);

    void PlayCabinFallingSE();
    void StartOriRoomCabinShow();

private:
    engine::Ref<OriginDungRoom> MyOriRoom;
};
