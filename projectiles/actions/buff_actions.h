#pragma once

#include "abilities/buffs/buff_types.h"
#include "actors/avatar/avatar_types.h"
#include "actors/avatar/source_ref.h"
#include "projectiles/actions/pro_action.h"

// Heals whom the shot touches, and lets the shot live.
class ProActHeal : public BasicProAction {
public:
    static void Describe(engine::Fields<ProActHeal>& fields);

    void HitAvatarFunction(BasicAvatar& targetAva, engine::Vec3 hitPos) override;

    bool IsHealValuePercent = false; // the value is a part of the maximum
    float HealValue = 0;
    TypeOfDmgOrHeal HealType{};
    engine::Ref<EffectAnimObj> HealEffectObj;
};

// Gives a buff to whom the shot touches, in the name of the shot's owner.
class ProActAddBuff : public BasicProAction {
public:
    enum class BUFF_TYPE { PROPERTY, BEHAV_LIM, DOT };

    static void Describe(engine::Fields<ProActAddBuff>& fields);

    void HitAvatarFunction(BasicAvatar& targetAva, engine::Vec3 hitPos) override;

    engine::Ref<engine::SceneObject> BuffPre;
    BUFF_TYPE BuffType = BUFF_TYPE::PROPERTY;
    float BuffLastTime = 0;
    float BuffEffectValue = 0;
    TypeOfBehavLimit BehavLimitType = TypeOfBehavLimit::Lv2;
    float DotBreak = 0;
    bool WithMaxLayer = false;
    int MaxLayer = 0; // the player's shots take the player's maximum instead
    int LayerAdd = 1;
    engine::Ref<EffectAnimObj> Effect_AddComplete;

private:
    SourceRef Source() const;
    BuffValues Values() const;
    std::optional<int> MostLayers() const;
};
