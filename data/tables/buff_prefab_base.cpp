/*
 * Loads shared buff prefabs and tunes the buff that burns for the player. The tuning is written
 * into the template found on PlayerDotPrefab, so the loading has to be over first. Later changes
 * and the way back to the starting values go through the same Update overloads.
 */
#include "data/tables/buff_prefab_base.h"

#include "engine/fields.h"
#include "foundation/flow/asset_util.h"

namespace ZoDirovu::Data {

void BuffPrefabBase::Describe(engine::Fields<BuffPrefabBase>& fields) {
    using B = BuffPrefabBase;
    fields.Add<&B::HitBackBehavLimBuffPre, &B::InvincibleBuffPre, &B::IgnoreForceMoveBuffPre,
               &B::EnemyRayFailSlowBuff, &B::OutBattleSpdBuffPre, &B::OutBattleSpdBuffValue,
               &B::WRotSpdDebuffPreInOH, &B::OHWRotDebuffValue, &B::HurtExtraRateDebuffPreInOH,
               &B::HurtExtraRateInOH, &B::PlayerDotPrefab, &B::PlayerFlameDotOriDmg,
               &B::PlayerFlameDotOriBTime, &B::PlayerFlameDotOriDTime, &B::PlayerDotOriSupMaxTimes,
               &B::UnstopableBuff, &B::InviBuff_OT, &B::Dot_DogFFlameDot, &B::Dot_PlayerFlameDot>();
}

// The game goes on only when all of them are there.
engine::Task<> BuffPrefabBase::InitializeAsyncImpl() {
    // Gathered first and awaited together, so that no load has to wait for the one before it.
    std::vector<engine::Task<engine::SceneObject*>> loads;
    for (const Prefab& prefab :
         {HitBackBehavLimBuffPre, InvincibleBuffPre, IgnoreForceMoveBuffPre, EnemyRayFailSlowBuff,
          OutBattleSpdBuffPre, WRotSpdDebuffPreInOH, HurtExtraRateDebuffPreInOH, UnstopableBuff,
          InviBuff_OT, Dot_DogFFlameDot, PlayerDotPrefab})
        loads.push_back(Kelvane::AAExtensions::GetGameObjectAsync(prefab));
    co_await engine::All(std::move(loads));

    // With the defaults each hop does 10, hops are 1 second apart, and the buff lasts 4 seconds
    // with at most 3 layers.
    PlayerDot().SetValuePerHop(float(PlayerFlameDotOriDmg));
    PlayerDot().SetBreakTime(PlayerFlameDotOriBTime);
    UpdatePlayerDotPrefabProperty(PlayerDotOriSupMaxTimes, PlayerFlameDotOriDTime);
}

// Looked up anew at each call. An empty reference and a prefab without such a buff both end in the
// exception, so callers need no check of their own.
IDurationBuffTemplate& BuffPrefabBase::PlayerDot() const {
    auto* buff = PlayerDotPrefab ? PlayerDotPrefab->Find<IDurationBuffTemplate>() : nullptr;
    if (!buff) throw std::runtime_error("PlayerDotPrefab is no buff that lasts");
    return *buff;
}

void BuffPrefabBase::UpdatePlayerDotPrefabProperty(int maxLayers, float durationTime) {
    UpdatePlayerDotPrefabProperty(maxLayers);
    UpdatePlayerDotPrefabProperty(durationTime);
}
void BuffPrefabBase::UpdatePlayerDotPrefabProperty(int maxLayers) {
    // The template comes first: if PlayerDot throws, the remembered limit stays as it was.
    PlayerDot().SetSuperpositionMaxTimes(maxLayers);
    m_PlayerHotDotCurMaxSupNum = maxLayers;
}
void BuffPrefabBase::UpdatePlayerDotPrefabProperty(float durationTime) {
    PlayerDot().SetDurationTime(durationTime);
}
// Brings back the limit of layers alone; a changed duration stays, and the method below does the
// reverse.
void BuffPrefabBase::RecoverPlayerDotPrefabProperty_MaxLayers() {
    UpdatePlayerDotPrefabProperty(PlayerDotOriSupMaxTimes);
}
void BuffPrefabBase::RecoverPlayerDotPrefabProperty_DurTime() {
    UpdatePlayerDotPrefabProperty(PlayerFlameDotOriDTime);
}

} // namespace ZoDirovu::Data
