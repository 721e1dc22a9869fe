#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

class BasicAvatar;
class BasicProjectile;
class EffectAnimObj;
class IBreakableObj;
class SoundEffectObj;

// Something that a shot does to whom it hits. It hangs below the shot and stands in one of its
// lists.
class BasicProAction : public engine::Component {
public:
    static void Describe(engine::Fields<BasicProAction>&) {}

    BasicProjectile* RelativePro() const { return m_relativePro; }
    bool WorkFlag() const { return m_workFlag; }
    void ToggleWorkFlag(bool toggle) { m_workFlag = toggle; }

    virtual void InitProAction(BasicProjectile& relativePro); // at each spawn
    virtual void HitAvatarFunction(BasicAvatar& /*targetAva*/, engine::Vec3 /*hitPos*/) {}

protected:
    BasicProjectile& Shot() const;
    void TriggerRelativeProOnHitPAb(BasicAvatar& targetAva, engine::Vec3 hitPos) const;
    void ShowOn(BasicAvatar& avatar, const engine::Ref<EffectAnimObj>& effect) const;

private:
    BasicProjectile* m_relativePro = nullptr;
    bool m_workFlag = true;
};

// A hit that only fires passives.
class ProActONLY_TRIGGER_PAB : public BasicProAction {
public:
    void HitAvatarFunction(BasicAvatar& targetAva, engine::Vec3 hitPos) override {
        TriggerRelativeProOnHitPAb(targetAva, hitPos);
    }
};

// Something that a shot does in every frame.
class ProActOnUpdateBegin : public BasicProAction {
public:
    virtual void OnUpdateBegin() {}
};

// What a shot does to a bunker: damage and a sound.
class BasicProHitBunkerAction : public BasicProAction {
public:
    static void Describe(engine::Fields<BasicProHitBunkerAction>& fields);

    virtual void HitBunkerFunction(IBreakableObj& bunker, engine::Vec3 hitPos, int sortOrder);

    engine::Ref<EffectAnimObj> SpecialEffectObj;
    engine::Ref<SoundEffectObj> SoundOnHitObsPre;
};

// ...and also effects and passives.
class ProAct_Bunker_DmgNSpanwEffect : public BasicProHitBunkerAction {
public:
    static void Describe(engine::Fields<ProAct_Bunker_DmgNSpanwEffect>& fields);

    void HitBunkerFunction(IBreakableObj& bunker, engine::Vec3 hitPos, int sortOrder) override;

    bool NeedVFX = false;
};
