#pragma once

#include "data/definitions/definitions.h"
#include "engine/tween/curve.h"
#include "world/basic_gizmos.h"

class BasicWeapon;
class GizmosAct_BasicOnInitFunction;
class SoundEffectObj;

// Debris, a spent shell, a thrown part. It flies in an arc across the screen down to a ground of
// its own, hops once and lies there until it fades.
class PiecesGizmos : public BasicGizmos {
public:
    struct GizmovementOption {
        bool CanBounce = false; // off terrain
        int MaxBounceTime = 0;
        uint32_t BounceLayer = 1 << Defination::LayerNTagDef::IObstacle;
        bool MoveWithGravity = false; // otherwise it slides straight on
        float Gravity = 0;            // negative pulls down
        bool MoveWithRotate = false;
        float MinMoveSpd = 0, MaxMoveSpd = 0;
        float MinRotateSpd = 0, MaxRotateSpd = 0;
        float MinHeight = 0, MaxHeight = 0; // of its ground, seen from the start
        float MinOriHAngle = 0, MaxOriHAngle = 0;
        float MinMoveTime = 0, MaxMoveTime = 0;
        engine::Ref<engine::Curve> DampCurve; // the share of its speed that a slide has lost

        static void Describe(engine::Fields<GizmovementOption>& fields);
    };

    struct Throw {
        float groundHeight = 0; // in the world
        float drop = 0;         // from the start to the ground; of shells only
        engine::Vec2 velocity;
        float spin = 0; // degrees a second
        bool isShell = false;
    };

    static void Describe(engine::Fields<PiecesGizmos>& fields);

    // Spawns these templates at a place and sends those that are pieces flying.
    static void Scatter(const std::vector<engine::Ref<engine::SceneObject>>& templates,
                        engine::Vec2 place);

    bool CanMove() const { return m_canMove; }

    virtual void InitPieceByGizmos(engine::Vec3 centerPosition,
                                   engine::Vec2 outsideForce); // as debris
    void InitThrowedTypeGiz(const BasicObj& baseObj);
    void InitGizmos(BasicWeapon& callingSource); // as its shell
    void InitCommonData(const Throw& flight);
    void ForgoHop() { m_life.hasHopped = true; }         // it stays where it first lands
    void FlyToTheMoon(engine::Vec2 oriVec, float force); // blown away by a blast

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    // All that one life changes.
    struct Life {
        Throw flight;
        float launchSpeed = 0;
        float slideTime = 0;
        float timeSlid = 0;
        bool hasHopped = false;
        int wallBounces = 0;
        int touchedObstacles = 0;
        float timeJammed = 0;
        bool isInVisualObs = false;
        bool isOnCliff = false;
        bool isFalling = false;
        bool isFading = false;
        bool ignoresContacts = false;
    };

    virtual void MoveWithGravity();
    virtual void MoveWithLine();
    virtual void ChangeMoveState(); // it has come to rest
    void MoveBy(engine::Vec2 way);

    bool m_canMove = false;
    Life m_life;

private:
    void SetOff();
    void GizmosMovement();
    void Reflect(engine::Vec2 normal);
    void BounceLikeBrass(engine::Vec2 normal);
    void BounceOff(const engine::Collider& wall);
    void OnFall();
    void CountLifeAndJam();
    void PlayBounceSound() const;
    engine::Routine BeBlownAway(engine::Vec2 direction, float force);

    float MaxJamWaitTime = 0;
    bool AutoKilledWhenJam = false;
    bool WillChangeLayerByEndState = false;
    GizmovementOption CurGizmovementOption;
    engine::Ref<GizmosAct_BasicOnInitFunction> GizInitFunction;
    engine::Ref<engine::Collider> CurCollider;
    float DelayRecycleTime = 0.6f; // of a fall off a cliff
    engine::Ref<SoundEffectObj> OnSpawnOnceSFXPre;
    engine::Ref<SoundEffectObj> LifeLoopSFXPre;
    std::vector<engine::Ref<SoundEffectObj>> BounceSFXPreList;

    engine::SpawnRef<SoundEffectObj> LifeLoopSFX;
    engine::RoutineHandle m_FlyCoro;
};

class GizmosAct_BasicOnInitFunction : public BasicGizmosAction {
public:
    virtual void OnInit(BasicWeapon&) {}
};

// Throws its piece out of a weapon, as the weapon's present shell parameters say.
class GizmosAct_ShellOnInitFunction : public GizmosAct_BasicOnInitFunction {
public:
    void OnInit(BasicWeapon& weapon) override;
};
