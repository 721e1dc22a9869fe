/*
 * Carries a boss's hands from spawn to death, with the extras of the drill hand and the life of
 * the drills themselves. A hand starts with its building flag up, its collider off and its
 * additional parts hidden; events during its build switch these over one by one, and its end is
 * reported to the Inquisitor. The drill hand passes the room's cells to its cell action and makes
 * each summoned drill known to room and boss.
 */
#include "enemies/bosses/inquisitor/hands.h"

#include "abilities/buffs/buff.h"
#include "dungeon/boss_rooms/inquisitor_room.h"
#include "enemies/abilities/summoning.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"

using namespace engine;

static constexpr double k_restAfterBuilding = 2;

// ---- Any hand

void InquisitorHand::Describe(Fields<InquisitorHand>& fields) {
    using H = InquisitorHand;
    fields.Base<BossBodyPartEnemy>();
    fields.Add<&H::HandType, &H::HandSide, &H::m_BuildingName>();
    fields.AddAs<&H::m_partAnimators>("AdditGroup");
}

Inquisitor* InquisitorHand::RelInquisitor() const {
    return RelatedBoss ? RelatedBoss->As<Inquisitor>() : nullptr;
}

void InquisitorHand::OnSpawned(Pool& pool) {
    BossBodyPartEnemy::OnSpawned(pool);
    TreeFlag(m_BuildingName) = true;
}

void InquisitorHand::GetReadyToWork() {
    BossBodyPartEnemy::GetReadyToWork();
    ToggleSelfLogicCollider(false);
    ShowAdditGroup(false);
}

void InquisitorHand::OnBuildComplete() {
    ShowAdditGroup(true);
    // A repeated event during the two seconds does not start the wait again.
    if (!m_DelyComplete.IsRunning()) m_DelyComplete = Start(FinishBuilding());
}

Routine InquisitorHand::FinishBuilding() {
    co_await Seconds(k_restAfterBuilding);
    TreeFlag(m_BuildingName) = false;
}

void InquisitorHand::ShowAdditGroup(bool isShown) {
    for (const auto& part : m_partAnimators) part->Object().SetActive(isShown);
}

void InquisitorHand::Death() {
    BossBodyPartEnemy::Death();
    CancleColorFlashOnHited();
}

void InquisitorHand::OnEnterDeath() {
    BossBodyPartEnemy::OnEnterDeath();
    ShowAdditGroup(false);
    // Otherwise the wait could end during the dying and clear the building flag of a dead hand.
    m_DelyComplete.Stop();
}

void InquisitorHand::OnEndDeath() {
    // Hands killed by the fake death find ChangeToLv2 already true, and so cost the boss nothing
    // and get no successor.
    if (Inquisitor* boss = RelInquisitor(); boss && boss->IsAlive() && !boss->ChangeToLv2())
        boss->OnOneHandBroken(HandSide);
    BossBodyPartEnemy::OnEndDeath();
}

// ---- The drill hand

void ProjectileInquisitorHand_Drill::Describe(Fields<ProjectileInquisitorHand_Drill>& fields) {
    using H = ProjectileInquisitorHand_Drill;
    fields.Base<InquisitorHand>();
    fields.Add<&H::SpawnAbility, &H::CellAct, &H::DrillSE>();
}

void ProjectileInquisitorHand_Drill::InitEnemyData() {
    InquisitorHand::InitEnemyData();
    SpawnAbility->OnSummonEnemy.Connect(ListenerOwner::ForThisLife(this),
                                        [this] { OnSummonEnemy(); });
}

void ProjectileInquisitorHand_Drill::AssignEnemyRelatedRoom(DungeonRoom& room) {
    InquisitorHand::AssignEnemyRelatedRoom(room);
    const auto* court = room.As<BossRoom_Inquisitor>();
    if (!court) return;

    CellAct->ShareCellsOf(room.Object());
    CellAct->UpdateBoundary(*court->CellLeftTop, *court->CellRightBottom);
    for (const auto& [leftTop, rightBottom] : court->ExTranList)
        CellAct->UpdateExBoundary(*leftTop, *rightBottom);
}

// The room frees the cell, for a drill may outlive its hand.
void ProjectileInquisitorHand_Drill::OnSummonEnemy() {
    // The ability must have listed the newcomer before it raises the event, as the last entry is
    // taken for it.
    Enemy& drill = *SpawnAbility->HasSummonedAliveEnemyList.back();
    if (auto* court = RelatedBossRoom->As<BossRoom_Inquisitor>())
        court->FreeCellAtDeathOf(drill, CellAct->LastIndex());
    if (Inquisitor* boss = RelInquisitor()) boss->AddDrill(drill);
}

void ProjectileInquisitorHand_Drill::OnBuildComplete() {
    InquisitorHand::OnBuildComplete();
    if (!m_SpawnedDrillSE) m_SpawnedDrillSE = PlaySoundOn(DrillSE, Object());
}

void ProjectileInquisitorHand_Drill::Death() {
    StopSound(m_SpawnedDrillSE);
    InquisitorHand::Death();
}

void ProjectileInquisitorHand_Drill::OnDespawned() {
    // Covers a hand that is taken away without having died.
    StopSound(m_SpawnedDrillSE);
    InquisitorHand::OnDespawned();
}

// ---- Its drills

void Inquisitor_Drill::Describe(Fields<Inquisitor_Drill>& fields) {
    fields.Base<Enemy>();
    fields.Add<&Inquisitor_Drill::InviBuffPre>();
}

void Inquisitor_Drill::SpawnInviBuff() {
    if (std::exchange(m_hasBeenInvincible, true)) return;

    ToggleSelfLogicCollider(false);
    m_SpawnedInviBuff = PlaceBuff(*InviBuffPre, *this, {.state = TypeOfSpecialState::Invincible});
}

void Inquisitor_Drill::RemoveInviBuff() {
    // Without a buff the collider is left as it is.
    if (!m_SpawnedInviBuff) return;

    ToggleSelfLogicCollider(true);
    EndBuff(m_SpawnedInviBuff);
}

void Inquisitor_Drill::HitByPunch() {
    // Shield 30 and structure 50, say, make one hit of 80.
    const int allItHas = ShieldValue() + StructValue(); // which is what the number shows
    Hurt(*this, {.damage = allItHas, .position = Position(), .triggersPassives = false});
}

void Inquisitor_Drill::OnDespawned() {
    Enemy::OnDespawned();
    // The object may be spawned anew, and a drill still marked would rise without protection.
    m_hasBeenInvincible = false;
}
