#pragma once

#include "engine/component.h"
#include "engine/pool.h"

// Who plays in the gallery. Each of them is as small as it can be and leans on some services.
namespace engine {

class ParticleEmitter;
class Visible;

// Whoever stands lower in the picture stands in front.
class Standing : public Component {
public:
    static constexpr int k_order = 1000; // after everybody has moved
    static void Describe(Fields<Standing>&) {}

    void OnCreate() override;
    void OnLateFrame() override;

private:
    std::vector<std::pair<Visible*, int>> m_parts; // and their order among themselves
};

// Walks from corner to corner, or where a finger leads it; what is in the way lets it slide along.
class Stroller : public Component {
public:
    static void Describe(Fields<Stroller>& fields);
    void OnPhysicsStep() override;
    void Step(); // a foot comes down

private:
    Vec2 Goal() const;

    std::vector<Vec2> m_corners;
    float m_speed = 2;
    Ref<SceneObject> m_mirrored; // when it walks to the left
    Ref<ParticleEmitter> m_dust;
    bool m_obeysFingers = false;
    size_t m_next = 0;
    double m_givesUpAt = 0; // a corner may be out of reach
};

// Walks from one place to another, around whatever stands in the room.
class Rover : public Component {
public:
    static void Describe(Fields<Rover>& fields);
    void OnFrame() override;

private:
    Vec2 m_least; // the room
    Vec2 m_most;
    Ref<SceneObject> m_mirrored; // when it walks to the left
    float m_x = 0;               // in the last frame
};

// Is hit by shots: flashes, shows a number and, when it had enough, explodes.
class Target : public Component {
public:
    static void Describe(Fields<Target>& fields);
    void BeHit(Vec3 place);
    void SetMarked(bool isMarked); // with an outline

    void OnSpawned(Pool& pool) override;

private:
    template <class Change> void Shade(Change change);

    int m_endures = 0; // hits; 0: any number
    Ref<SceneObject> m_number;
    Ref<SceneObject> m_explosion;
    int m_hits = 0;
};

class Shot : public Component {
public:
    static void Describe(Fields<Shot>& fields);
    void OnPhysicsStep() override;
    void OnTriggerEnter(Collider& other) override;

private:
    float m_speed = 8;
    Ref<SceneObject> m_spark;
};

// Turns its weapons towards the nearest target of a layer and shoots in turn.
class Gunner : public Component {
public:
    static void Describe(Fields<Gunner>& fields);
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine Shoot();
    Target* NearestTarget() const;

    std::vector<Ref<SceneObject>> m_weapons; // each with a child "Muzzle"
    Ref<SceneObject> m_mirrored;             // when it aims to the left
    bool m_marks = false;                    // shows whom it aims at
    int m_aimsAt = 12;                       // layer
    Ref<SceneObject> m_shot;
    Ref<SceneObject> m_flash;
    double m_pause = 0.3;
    int m_shots = 1; // at once, spread over an angle
    float m_spread = 0;
    SpawnRef<Target> m_target;
};

// Brings a guest back some time after it has gone.
class Nest : public Component {
public:
    static void Describe(Fields<Nest>& fields);
    void OnFirstFrame() override;

private:
    Routine Invite();

    Ref<SceneObject> m_guest;
    double m_pause = 2;
};

// An effect that is over when its clip is.
class Fleeting : public Component {
public:
    static void Describe(Fields<Fleeting>& fields);
    void OnAnimEnd() { Despawn(Object()); }
};

// The number that a hit leaves behind.
class RisingNumber : public Component {
public:
    static void Describe(Fields<RisingNumber>&) {}
    void OnSpawned(Pool& pool) override;
};

void RegisterGallery();

} // namespace engine
