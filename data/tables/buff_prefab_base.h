/*
 * Holds the references to shared buffs, their configured numbers and the calls that retune the
 * player's burning buff. Update changes the template and not the configured fields, which is why
 * Recover can still read the starting values from them.
 */
#pragma once

#include "data/tables/duration_buff_template.h"
#include "data/tables/framework.h"

namespace ZoDirovu::Data {

// The buffs that many actors and abilities share, and the tuning of the player's flames. Whatever
// is spawned after a change has the new values.
class BuffPrefabBase final : public Data<BuffPrefabBase> {
public:
    using Prefab = engine::Ref<engine::SceneObject>;

    Prefab HitBackBehavLimBuffPre;
    Prefab InvincibleBuffPre;
    Prefab IgnoreForceMoveBuffPre;
    Prefab EnemyRayFailSlowBuff;
    Prefab OutBattleSpdBuffPre;
    float OutBattleSpdBuffValue = 0;
    Prefab WRotSpdDebuffPreInOH;
    float OHWRotDebuffValue = 0.35f;
    Prefab HurtExtraRateDebuffPreInOH;
    float HurtExtraRateInOH = 0.2f;
    Prefab PlayerDotPrefab;
    // Starting values for the template. Damage and break time are applied once, by the
    // initialization, while the duration and the layers can also be restored later.
    int PlayerFlameDotOriDmg = 10;
    float PlayerFlameDotOriBTime = 1;
    float PlayerFlameDotOriDTime = 4;
    int PlayerDotOriSupMaxTimes = 3;
    Prefab UnstopableBuff;
    Prefab InviBuff_OT;
    Prefab Dot_DogFFlameDot;
    Prefab Dot_PlayerFlameDot;

    static void Describe(engine::Fields<BuffPrefabBase>& fields);

    int PlayerHotDotCurMaxSupNum() const { return m_PlayerHotDotCurMaxSupNum; }

    void UpdatePlayerDotPrefabProperty(int maxLayers, float durationTime);
    // The type of the argument chooses the overload: 4 sets the layers, 4.0f the seconds, and 4.0,
    // a double, is ambiguous and does not compile.
    void UpdatePlayerDotPrefabProperty(int maxLayers);
    void UpdatePlayerDotPrefabProperty(float durationTime);
    void RecoverPlayerDotPrefabProperty_MaxLayers();
    void RecoverPlayerDotPrefabProperty_DurTime();

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    IDurationBuffTemplate& PlayerDot() const;

    // The limit last written into the template, not the layers that someone bears. It is 0 until
    // the initialization has set it.
    int m_PlayerHotDotCurMaxSupNum = 0;
};

} // namespace ZoDirovu::Data
