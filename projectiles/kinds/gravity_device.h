#pragma once

#include "projectiles/kinds/areas.h"
#include "projectiles/projectile_anim_event.h"

class AAb_GravityBreaker;
class Buff;

// The black hole. It flies to an ordered point and blooms there, or at a wall. Then it draws common
// enemies and their bullets in on curved ways, until its clip lets it collapse. Of its colliders
// the first is that of the flight, the second that of the bloom.
class GravityDevice : public RangeEffectPro {
public:
    enum class StateOfGD { Inactived, Flying, Blooming };

    static void Describe(engine::Fields<GravityDevice>& fields);

    StateOfGD GDState() const { return m_state; }

    void InitDataByBodyEquip(BodyEquipment& e, AbActBodyEqLaunchPro& act) override;
    void InitDataByAbAction(AbActLaunchProjectile& abAct) override;
    void OnAtkJudgeStart() override;
    void OnAtkJudgeEnd() override;
    void OnMainBloomFinish();
    void OnBlackHoleCollapse();

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnTriggerExit(engine::Collider& other) override;

    engine::Ref<engine::SpriteRenderer> HorizonSp;
    engine::Ref<engine::Animator> HorizonAnim;
    engine::Ref<engine::SpriteRenderer> SmokeEffectSp;
    engine::Ref<engine::Animator> SmokeEffectAnim;
    float AvaDrawnSpeed = 6;
    float DeltaRadianForAva = 0.9f; // how much faster its way bends with each second
    float ProDrawnSpeed = 8;
    float DeltaRadianForPro = 1.3f;
    float CenternRadius = 1; // within it the way is straight
    float DmgRateWhenOver = 0.15f;
    float HitBackVelocity = 12;
    float HitBackTime = 0.3f;
    float MaxMoveDisWhenLaunchByAbAct = 6;
    Sound BloomSoundPre;
    Sound WorkingSEPre;
    Sound EndSoundPre;
    Passives m_TriggerOnBloom; // when a passive has launched it

protected:
    void Step() override;
    void Touch(engine::Collider& other) override;

private:
    // The way into the hole: it begins askew and bends ever faster.
    struct Spiral {
        engine::Vec2 heading;
        float turnRate = 1; // radians in a second
        engine::Vec2 Bend(engine::Vec2 inwards, float growth);
    };
    struct HeldAvatar {
        engine::SpawnRef<BasicAvatar> avatar;
        engine::SpawnRef<Buff> debuff;
        Spiral way;
    };
    struct HeldShot {
        engine::SpawnRef<BasicProjectile> shot;
        Spiral way;
    };

    void FlyTo(engine::Vec3 target, float bloomTime);
    void GravityBloom();
    void BloomTimer();
    void Capture(BasicAvatar& avatar);
    void Capture(BasicProjectile& shot);
    void ForceAllObjToMove();
    void Release(HeldAvatar& held);
    void StopWorkingSE();
    void EndBlackHole();
    engine::Vec2 WayFrom(const engine::Component& thing) const;

    StateOfGD m_state = StateOfGD::Inactived;
    engine::SpawnRef<AAb_GravityBreaker> m_myGBAb;
    engine::Vec3 m_start;
    float m_flightLength = 0;
    float m_bloomLastTime = 0;
    float m_hasBloomedTime = 0;
    std::vector<HeldAvatar> m_targetAddedAvaList;
    std::vector<HeldShot> m_targetAddedProList;
    engine::SpawnRef<SoundEffectObj> m_workingSE;
};

class GravityDeviceAnimEvent : public ProjectileAnimEvent {
public:
    static void Describe(engine::Fields<GravityDeviceAnimEvent>& fields);

    void OnBloomFinish();
    void OnCollapse();
    void HideHorizonSp() { HideSelf(); }
    void HideSmokeEffect() { HideSelf(); }

private:
    void HideSelf();
};
