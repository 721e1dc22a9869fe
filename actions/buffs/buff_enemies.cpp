/*
 * Acts on the enemies in the room where the owner is fighting. Two actions buff every living enemy
 * there, one for a set time and one until the buffs are taken back, for which it collects them in
 * m_spawnedBuffs. Both look up the room through FoughtRoomOf when checking and again when
 * executing. The third finds an enemy named by the triggering event and starts an effect on it
 * that receives the number of layers to spread.
 */
#include "actions/buffs/buff_enemies.h"

#include "abilities/buffs/buff.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "game/effects/acting_effects.h"

// Absent unless somebody is left to fight there.
static DungeonRoom* FoughtRoomOf(const BasicAbAction& action) {
    DungeonRoom* room = action.MyAvaOwner ? action.MyAvaOwner->RelativeDungRoom() : nullptr;
    // No room, a cleared one and one without living enemies all count as the same refusal.
    return room && !room->IsCleared() && !room->CurRoomAliveEnemyList.IsEmpty() ? room : nullptr;
}

void AbActBuffRoomEnemy::Describe(engine::Fields<AbActBuffRoomEnemy>& fields) {
    using A = AbActBuffRoomEnemy;
    fields.Base<BasicAbAction>();
    fields.Add<&A::RelativeBuffPre, &A::EffectTime, &A::PropertyEffectRate>();
}

bool AbActBuffRoomEnemy::CheckSpecificExtraCond() { return RelativeBuffPre && FoughtRoomOf(*this); }

void AbActBuffRoomEnemy::ExecuteAction() {
    if (const DungeonRoom* room = FoughtRoomOf(*this))
        for (Enemy& enemy : room->CurRoomAliveEnemyList)
            enemy.PlaceBuff(*RelativeBuffPre, *this,
                            {.effectValue = PropertyEffectRate, .duration = EffectTime});
}

void AbActAddTimelessBuffRoomEnemy::Describe(
    engine::Fields<AbActAddTimelessBuffRoomEnemy>& fields) {
    using A = AbActAddTimelessBuffRoomEnemy;
    fields.Base<BasicAbAction>();
    fields.Add<&A::m_BuffPrefab, &A::m_PropertyEffectRate, &A::m_IfRemoveBuffOnSuspend,
               &A::m_IsSingleton>();
}

bool AbActAddTimelessBuffRoomEnemy::CheckSpecificExtraCond() {
    return m_BuffPrefab && FoughtRoomOf(*this);
}

void AbActAddTimelessBuffRoomEnemy::ExecuteAction() {
    const DungeonRoom* room = FoughtRoomOf(*this);
    if (!room) return;
    for (Enemy& enemy : room->CurRoomAliveEnemyList) {
        // Judged enemy by enemy: those who already carry a buff are skipped, while newcomers to
        // the room still get theirs.
        if (m_IsSingleton && HoldsABuffOn(enemy)) continue;
        // PlaceBuff may return none, and only real buffs may enter the list that is walked when
        // they are removed.
        if (Buff* buff =
                enemy.PlaceBuff(*m_BuffPrefab, *this, {.effectValue = m_PropertyEffectRate}))
            m_spawnedBuffs.Append(*buff);
    }
}

bool AbActAddTimelessBuffRoomEnemy::HoldsABuffOn(const Enemy& enemy) const {
    // A listed buff that has not started is ignored, so its enemy can receive another.
    return m_spawnedBuffs.Find(
        [&](const Buff& buff) { return buff.HasStarted && buff.TargetAvatar == &enemy; });
}

void AbActAddTimelessBuffRoomEnemy::StopWork() {
    // Without the flag the buffs stay on the enemies and in the list, where the singleton test
    // still finds them.
    if (m_IfRemoveBuffOnSuspend) DespawnAllBuffs();
}

void AbActAddTimelessBuffRoomEnemy::DespawnAllBuffs() {
    for (Buff& buff : m_spawnedBuffs) buff.RemoveSelfFromTargetAva();
    m_spawnedBuffs.Clear();
}

void AbActSpreadDotToRoundEnemy::Describe(engine::Fields<AbActSpreadDotToRoundEnemy>& fields) {
    using A = AbActSpreadDotToRoundEnemy;
    fields.Base<BasicAbAction>();
    fields.Add<&A::SpreadEffectPre, &A::SupLayersPerSpread, &A::CenterTargetType>();
}

Enemy* AbActSpreadDotToRoundEnemy::CenterEnemy() const {
    switch (CenterTargetType) {
    case TypeOfCenter::EnemyHurtByDot:
        return Event().EnemyHurtByDot.Get();
    case TypeOfCenter::ProHitted:
        // The event holds the actor that was hit as a general avatar, so it is narrowed to an
        // enemy here; the other two cases already name enemies.
        return Event().AvaOwnerAtked ? Event().AvaOwnerAtked->As<Enemy>() : nullptr;
    case TypeOfCenter::EnemyKilled:
        return Event().EnemyWhoPlayerKilled.Get();
    }
    return nullptr;
}

void AbActSpreadDotToRoundEnemy::ExecuteAction() {
    Enemy* center = CenterEnemy();
    // The event need not name a fitting enemy, and then nothing is spawned.
    if (!center) return;
    EffectAnimObj& effect = SpawnEffectAttachtoAvaPos(
        SpreadEffectPre->Object(), *center, Anchor::Center, TypeOfEffectRenderSort::CoverOwner);
    effect.Object().SetPosition(center->Position());
    // Neighbours are not touched here: the effect gets the layers, so the template has to carry a
    // SpreadDotEffect, which is dereferenced unchecked.
    effect.As<SpreadDotEffect>()->GetRelativeData(SupLayersPerSpread);
}
