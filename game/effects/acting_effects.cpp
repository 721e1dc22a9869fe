/*
 * Carries out the effects that change the fight: a hit, flames that explode or spread, and
 * alternators. A hit or an explosion is prepared first by its Ready method, which stores target,
 * source and damage; the key frame then calls NoneParaFun01, which deals the damage and raises the
 * signal. Actors may vanish in between, so the references are checked before use. Effects are
 * reused, so OnDespawned drops targets and listeners. Alternators report their number and their
 * contacts to AlternatorManager, which they share.
 */
#include "game/effects/acting_effects.h"

#include "abilities/buffs/duration_buff.h"
#include "abilities/buffs/electric_mark.h"
#include "abilities/passive_ability.h"
#include "actions/buffs/add_buff.h"
#include "actors/player/player.h"
#include "actors/radar_detecter.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"

using namespace engine;

static SourceRef AsSource(const SpawnRef<Player>& player) {
    // An empty reference must not be dereferenced, so a player who is gone becomes an empty
    // source.
    return player ? SourceRef(*player) : SourceRef();
}

// ---- Damage

void DmgEnemyEffect::Describe(Fields<DmgEnemyEffect>& fields) {
    fields.Base<EffectAnimObj>();
    fields.Add<&DmgEnemyEffect::m_TriggerDmgPAb>();
}

void DmgEnemyEffect::ReadyForDmg(BasicAvatar& target, Player* source, TypeOfDmgOrHeal dmgType,
                                 int dmgValue) {
    m_target = &target;
    m_source = source;
    m_dmgType = dmgType;
    m_dmgValue = dmgValue;
}

void DmgEnemyEffect::NoneParaFun01() {
    DealDmgAtAnimPoint();
    AfterDealDmgEvent.Raise();
}

void DmgEnemyEffect::DealDmgAtAnimPoint() {
    if (!m_target) return;
    m_target->GetHittedJudgement(AsSource(m_source),
                                 {m_dmgType, m_dmgValue, m_target->Position(), m_TriggerDmgPAb});
}

void DmgEnemyEffect::DetachFromTargetAva() {
    // Raised before the base method, because that despawns the effect and OnDespawned clears the
    // listeners.
    AfterDealDmgEvent.Raise();
    EffectAnimObj::DetachFromTargetAva();
}

void DmgEnemyEffect::OnDespawned() {
    EffectAnimObj::OnDespawned();
    AfterDealDmgEvent.Clear();
    m_target = nullptr;
}

// ---- Flames that explode

void ExpDotObjEffect::Describe(Fields<ExpDotObjEffect>& fields) {
    fields.Base<EffectAnimObj>();
    fields.Add<&ExpDotObjEffect::HitBackV, &ExpDotObjEffect::HitBackT>();
}

void ExpDotObjEffect::ReadyForDotExplosion(Enemy& target, Player* source) {
    m_targetEnemy = &target;
    m_source = source;
    DotFromPlayer* flames = target.FlameDotBuff.Get();
    // The remaining value is read before the flames are removed below. An enemy without flames
    // gives 0.
    m_dmgValue = flames ? RoundToInt(flames->RemainValue()) : 0;
    // The exchange sets the damage to 0 and hands the old value to the log: -5 is logged as -5 and
    // dealt as 0.
    if (m_dmgValue < 0) LogError("find neg value : {}", std::exchange(m_dmgValue, 0));
    if (flames) flames->RemoveSelfFromTargetAva();
}

void ExpDotObjEffect::NoneParaFun01() {
    DealDmgByDotLayers();
    AfterExplosionEvent.Raise();
}

void ExpDotObjEffect::DealDmgByDotLayers() {
    Enemy* enemy = m_targetEnemy.Get(); // its death may end this effect
    // The damage was fixed in ReadyForDotExplosion, so flames caught since then do not count. An
    // enemy that is gone by now gets neither damage nor push.
    if (!enemy) return;
    const SourceRef source = AsSource(m_source);
    enemy->GetHittedJudgement(source, {.damage = m_dmgValue, .position = enemy->Position()});
    enemy->StartHitBackForceMove(source, Draws().Scatter(), HitBackV, HitBackT,
                                 TypeOfBehavLimit::Lv2);
}

void ExpDotObjEffect::DetachFromTargetAva() {
    AfterExplosionEvent.Raise();
    EffectAnimObj::DetachFromTargetAva();
}

void ExpDotObjEffect::OnDespawned() {
    EffectAnimObj::OnDespawned();
    AfterExplosionEvent.Clear();
    m_targetEnemy = nullptr;
}

// ---- Flames that spread

void SpreadDotEffect::Describe(Fields<SpreadDotEffect>& fields) {
    fields.Base<EffectAnimObj>();
    fields.Add<&SpreadDotEffect::MyRadar, &SpreadDotEffect::AddDotPAb>();
}

void SpreadDotEffect::InitSelfData() {
    EffectAnimObj::InitSelfData();
    // This runs at every spawn, so the radar is cleared before the handler is connected again.
    // Handlers left from earlier lives would give the buff more than once.
    MyRadar->ClearMyEvent();
    MyRadar->UpdateTargetEvent.Connect(this, [this](auto targets, auto) {
        for (const SpawnRef<SceneObject>& target : targets) {
            if (!target) continue;
            // The action is shared by all targets, so it is told of one and run before the next is
            // named.
            AddDotAct().GetTargetAvaFromOutside(target->Find<Enemy>());
            AddDotAct().ReadyToExeAction();
        }
    });
}

AbActAddOneBuff& SpreadDotEffect::AddDotAct() const {
    // The passive's main action has to be an AbActAddOneBuff; with any other kind the cast throws
    // std::bad_cast.
    return dynamic_cast<AbActAddOneBuff&>(*AddDotPAb->MainAction);
}

void SpreadDotEffect::GetRelativeData(int supLayerPerTime) {
    AddDotAct().SuperposLayersPerTime = supLayerPerTime;
}

// The passive is bound only now: it hangs below the effect, and hears of the spawn after it.
void SpreadDotEffect::StartToSpreadDot() {
    Player* player = Player::Current();
    if (!player) return;
    // The passive is bound to the player before the search starts, because the radar's handler
    // runs its action.
    AddDotPAb->InitAsLocPAbByPrefab(*player);
    MyRadar->StartSearchingTarget();
}

// ---- Alternators

void Alternator::Describe(Fields<Alternator>& fields) {
    using A = Alternator;
    fields.Base<EffectAnimObj>();
    fields.Add<&A::m_RangeDmgPAb, &A::m_ElectricBloomPAb, &A::m_CheckTrigger>();
}

void Alternator::InitSelfData() {
    EffectAnimObj::InitSelfData();
    // Paired with the -1 in OnDespawned, so that the count follows the alternators that are alive.
    AlternatorManager::UpdateAlternatorCount(1);
    // An earlier life may have switched it off in FindEnoughNearbyAlternator.
    m_CheckTrigger->SetEnabled(true);

    Player* player = Player::Current();
    if (!player || !m_RangeDmgPAb) return;
    // Every life gets its own passive made from the template. It hangs below the alternator before
    // it is equipped, and OnDespawned uninstalls it.
    BasicPassiveAbility& passive = m_RangeDmgPAb->InstanPAb(*player);
    m_spawnedRangeDmgPAb = &passive;
    passive.AttachToOwner(false);
    passive.Object().SetParent(&Object(), Keep::Nothing);
    passive.OnEquipedFunc();
}

void Alternator::SetRelElectricMark(Buff* mark) { m_relElectricMark = mark; }

void Alternator::OnTriggerEnter(Collider& other) {
    // Other colliders pass through this trigger too; only an object with an Alternator makes a
    // link.
    if (auto* found = other.Object().Find<Alternator>())
        AlternatorManager::UpdateLink(LINK_TYPE::ADD, *this, *found);
}

void Alternator::OnTriggerExit(Collider& other) {
    if (auto* found = other.Object().Find<Alternator>())
        AlternatorManager::UpdateLink(LINK_TYPE::REMOVE, *this, *found);
}

void Alternator::FindEnoughNearbyAlternator() {
    // With the trigger off, no further contacts are looked for once this alternator goes off.
    m_CheckTrigger->SetEnabled(false);
    Start(EndMark());
    if (Player* player = Player::Current(); player && m_ElectricBloomPAb) {
        m_ElectricBloomPAb->InitAsLocPAbByPrefab(*player);
        m_ElectricBloomPAb->PAbReadyToWork();
    }
}

// The mark takes its alternator with it.
Routine Alternator::EndMark() {
    // The frame's wait lets the bloom be set off while the alternator is still there, though the
    // routine is started before it.
    co_await NextFrame();
    if (Buff* mark = RelElectricMark()) mark->RemoveSelfFromTargetAva();
}

void Alternator::OnDespawned() {
    AlternatorManager::UpdateAlternatorCount(-1);
    EffectAnimObj::OnDespawned();
    if (m_spawnedRangeDmgPAb) m_spawnedRangeDmgPAb->Uninstall();
    m_relElectricMark = nullptr;
    // This form names no partner: the manager is told of this alternator alone, after its mark has
    // been let go.
    AlternatorManager::UpdateLink(*this);
}
