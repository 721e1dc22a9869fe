#pragma once

#include "engine/signal.h"
#include "projectiles/actions/pro_action.h"

#include <vector>

// The hit that hurts. It also ends a shot that doesn't pierce.
class ProActOnHit : public BasicProAction {
public:
    static void Describe(engine::Fields<ProActOnHit>& fields);

    void HitAvatarFunction(BasicAvatar& targetAva, engine::Vec3 hitPos) override;

    bool WillDoDmg = true;
    float DmgRateToEnemyAsUnalliedPro = 2;
    bool DoShakeWhenHit = false;
    bool m_OnlyForRoomEnemy = false;
    bool m_OnlyForBoss = false;

protected:
    virtual int Damage() const;
    void Hurt(BasicAvatar& target, engine::Vec3 hitPos) const;

private:
    bool Spares(BasicAvatar& target) const;
};

// Deals a part of the damage of the weapon in the player's hands.
class ProActOnHitWithPercentDmg : public ProActOnHit {
public:
    static void Describe(engine::Fields<ProActOnHitWithPercentDmg>& fields);

    float m_DmgRate = 1;

protected:
    int Damage() const override;
};

// The hit of a beam: passives come after the damage, and the beam shows the hit itself.
class ProActRayGunRay : public ProActOnHit {
public:
    void HitAvatarFunction(BasicAvatar& targetAva, engine::Vec3 hitPos) override;
};

// The hit of an orbital strike, which keeps a list of its victims.
class ProActOrbitalAttackArea : public ProActOnHit {
public:
    void HitAvatarFunction(BasicAvatar& targetAva, engine::Vec3 hitPos) override;
};

// Opens and closes the shot's collision in turn: who stays inside is hit once in each open window.
class ProActBreakDmg : public ProActOnUpdateBegin {
public:
    enum class TypeOfBreakTrigger { ByFixTime, ByAnimEvent };

    static void Describe(engine::Fields<ProActBreakDmg>& fields);

    engine::Signal<bool> OnToggleJudgeEvent; // loses its listeners with every life

    bool IfInBreakDmgState() const { return m_isPulsing; }
    void SetIfInBreakDmgState(bool isPulsing) { m_isPulsing = isPulsing; }
    void ToggleBreakDmgJudgement(bool toggle);
    void OnBreakDmgOpen() { ToggleBreakDmgJudgement(true); }
    void OnBreakDmgClose() { ToggleBreakDmgJudgement(false); }

    void InitProAction(BasicProjectile& relativePro) override;
    void OnUpdateBegin() override;
    void OnDespawned() override { OnToggleJudgeEvent.Clear(); }

    TypeOfBreakTrigger BreakTriggerType = TypeOfBreakTrigger::ByFixTime;
    bool IfBreakStateOnSpawned = true;
    bool IfAbleDmgOnSpanw = true;
    float CloseContiTime = 0.2f;
    float OpenContiTime = 0.3f;
    std::vector<engine::Ref<engine::Collider>> ColliderList; // more that open and close

private:
    bool m_isPulsing = true;
    bool m_isOpen = false;
    float m_passedTime = 0; // in this window
};
