/*
 * Carries an enemy through one life in a pool: reset on spawning, values from its table row, start
 * of tree and passives, alarm, hurts, and the way out. Room, wave and summoning action are tied on
 * after spawning and told when it goes. A kill and a recycling both pass through
 * EnterDyingInLogic, which runs once per life. OnDespawned clears up again for those that never
 * got that far. Since objects are reused, whatever belongs to one life has to be reset in
 * OnSpawned or OnDespawned.
 */
#include "enemies/enemy.h"

#include "abilities/buffs/duration_buff.h"
#include "actions/spawning/spawn_enemies.h"
#include "actors/player/player.h"
#include "actors/radar_detecter.h"
#include "data/definitions/asset_keys.h"
#include "data/definitions/definitions.h"
#include "data/tables/buff_prefab_base.h"
#include "data/tables/enemy_data.h"
#include "dungeon/actions/enemy_wave.h"
#include "dungeon/dungeon_room.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/actor/indie_weapon.h"
#include "enemies/actor/range_caution.h"
#include "enemies/relays/enemy_anim_event.h"
#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "engine/pool.h"
#include "game/dev/speed_adjusters.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_manager.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/hud/battle/hp_bars.h"

namespace Layer = Defination::LayerNTagDef;

void Enemy::Describe(engine::Fields<Enemy>& fields) {
    fields.Base<BehavAvatar>();
    fields.Add<&Enemy::EnemyId, &Enemy::EnemyStrengthClass, &Enemy::EnemyJob,
               &Enemy::EnemyImageClass, &Enemy::MyAbilityList, &Enemy::ActiveAfterHit,
               &Enemy::m_ActiveKeepTime, &Enemy::RangeCautioner>();
}

const ZoDirovu::Data::EnemyFixedDataRecord& Enemy::FixedDataEntry() const {
    // EnemyId must have a row in the table, as the entry is dereferenced without a check.
    return *ZoDirovu::Data::EnemyData::Instance().Fixed().At(EnemyId);
}

BehavAbility* Enemy::AbilityAt(int index) const {
    // The cast turns a negative index into a huge one, so -1 fails the same comparison as an index
    // past the end and gives null.
    return size_t(index) < MyAbilityList.size() ? MyAbilityList[size_t(index)].Get() : nullptr;
}

bool Enemy::IsOfBoss() const {
    return EnemyTotalClass == TotalClassOfEnemy::Boss ||
           EnemyTotalClass == TotalClassOfEnemy::BossPartEnemy;
}

bool Enemy::DrawsAim() const {
    static constexpr float k_hardlyFeelsIt = 0.9f;
    // The comparison is strict: a rate of 0.95 draws no aim, one of 0.85 does. An enemy without a
    // logic collider isn't ruled out by that.
    return IsAlive() && !IsInvisible() && !IgnoreAllPro && CurDamageVoidRate < k_hardlyFeelsIt &&
           (!LogicCollider || LogicCollider->Active());
}

// ---- Coming

void Enemy::OnSpawned(engine::Pool& pool) {
    BehavAvatar::OnSpawned(pool);
    ClassType = TypeOfClass::Enemy;
    Object().SetLayer(Layer::IEnemy);
    // Whoever spawns a boss or a part of one has to set the class after this, or it counts as a
    // general enemy.
    EnemyTotalClass = TotalClassOfEnemy::General;
    // References left from the last life would report this one's death to a wave or summoner it
    // doesn't belong to.
    SpawnSourceRoomAct = nullptr;
    SpawnSourceAbAct = nullptr;
    OnMyFlameDotEnd();
}

void Enemy::InitAvatar() {
    BehavAvatar::InitAvatar();
    InitEnemyData();
    CharacterInitCompleted = true;
}

void Enemy::InitEnemyData() {
    const auto& row = FixedDataEntry();
    InitFromRow({row.alarmRange, row.startAtkRange, row.stopDistance, row.moveSpd, row.towardSpd,
                 row.aimRotateSpd, row.maxShieldV, row.maxStructV, row.dmgVoidRate});
    SearchRange = row.searchRange;
    CautionRange = row.cautionRange;
    // Other strengths keep what their template says.
    if (EnemyStrengthClass == StrengthOfEnemy::Normal) IfCheckBehavLimImmune = false;

    InitParts();
    // Needs the CautionRange read from the row above.
    if (RangeCautioner) RangeCautioner->InitCollider(CautionRange, *this);
}

void Enemy::InitSpriteObjComponent() {
    for (auto* relay : Object().FindAllBelow<EnemyAnimEvent>()) relay->Init(*this);
}

void Enemy::InitRadarAsDefault() {
    // The radar looks for the player and for automata alike but holds one target at a time.
    if (MyRadar)
        MyRadar->AssignSearchData({.layers = engine::LayerBits(Layer::IPlayer, Layer::IAutomata),
                                   .radius = AlarmRange,
                                   .maxTargets = 1});
}

void Enemy::InitMyAbilities() {
    for (const auto& ability : MyAbilityList) ability->AssignRelativeObj(*this);
}

void Enemy::ActiveComponent() {
    BehavAvatar::ActiveComponent();
    ToggleSelfRigiCollider(true);
    ToggleSelfLogicCollider(true);
    ToggleSelfBasePointCollider(true);
}

void Enemy::GetReadyToWork() {
    // Off the mesh it gets neither tree nor passives. A general enemy is recycled a frame later,
    // which takes it off its room's list; a boss stays where it is, without having started.
    if (IsOffMesh()) {
        engine::LogWarning("!!---------Enemy: {} 不在NavMesh表面，准备失败", Object().Name());
        if (!IsOfBoss()) Start(RecycleInNextFrame()); // or its room could never be cleared
        return;
    }

    if (!IsOfBoss()) TurnToPlayersSide();
    ToggleMyAnimator(true);
    ToggleRenderSort(true);
    if (auto* weapon = CarriedWeapon()) weapon->EnterWork();
    BehavAvaWorkState = WorkStateOfBehavAva::Working;
    StartMyBT();
    // Has to come before the passives are equipped and started, so that it doesn't suspend what
    // has just begun.
    SuspendAllBehaviour();
    EquipOriginPassives();
    StartOnKeepAlivePAb();
    // OnDespawned takes this back, so each start is matched by one removal.
    SpdAdjuster::AddBuff(*this);
}

// Or it would begin the fight by walking backwards, while its aim comes round.
void Enemy::TurnToPlayersSide() {
    const Player* player = Player::Current();
    // Only the left side needs a turn: with the enemy at x 3 and the player at x -2 it turns left,
    // otherwise it keeps the way it faces.
    if (player && player->Position().x < Position().x) AssignAvaToward(CharacterToward::Left);
}

engine::Routine Enemy::RecycleInNextFrame() {
    co_await engine::NextFrame();
    RecycleByRecycleAction();
}

// ---- Whom it belongs to

void Enemy::AssignEnemyRelatedRoom(DungeonRoom& room) {
    // The room has to be set first, because ShowBarInPlayersRoom compares it with the player's.
    AssignRelativeRoom(&room);
    room.CurRoomAliveEnemyList.Add(*this);
    ShowBarInPlayersRoom();
}

void Enemy::AssignRoomActRelation(SpawnSpecificWaveEnemy& wave) {
    SpawnSourceRoomAct = &wave;
    ShowBarInPlayersRoom();
}

void Enemy::AssignSummonAbAct(AbActSpawnEnemy& action) {
    SpawnSourceAbAct = &action;
    ShowBarInPlayersRoom();
}

void Enemy::RemoveRoomRelation() {
    if (!RelativeDungRoom()) return;

    // The list is reached through the relation, so the enemy leaves it before the relation is cut.
    RelativeDungRoom()->CurRoomAliveEnemyList.Remove(*this);
    SetRelativeDungRoom(nullptr);
}

void Enemy::RemoveRoomActRelation() {
    // The reference is emptied before the wave hears of it, so the wave is told once, even if its
    // answer leads back here. A wave that no longer exists isn't told.
    if (auto* wave = std::exchange(SpawnSourceRoomAct, {}).Get()) wave->OnMyEnemyDie(*this);
}

void Enemy::RemoveAbActRelation() {
    if (auto* action = std::exchange(SpawnSourceAbAct, {}).Get()) action->OnMyEnemyDie(*this);
}

// ---- In the fight

void Enemy::Hurt(const SourceRef& source, const HitInfo& hit) {
    if (IsDying() || IsDead()) return;

    // The base works out FinalHurtVThisTime, which the signal below passes on. Passives may hurt
    // the enemy again within this call, so it can be dead afterwards although this hit alone
    // wouldn't have killed it.
    BehavAvatar::Hurt(source, hit);
    OnTookDamage.Raise(source, FinalHurtVThisTime);
    if (ActiveAfterHit) TriggerByOutside();
    // A passive of this hurt may have dealt the last blow, and told of it.
    if (IsDead() && StructValue() <= 0 && !std::exchange(m_wasKilled, true))
        OnBeKilled.Raise(*this);
}

void Enemy::SuspendAllBehaviour() {
    BehavAvatar::SuspendAllBehaviour();
    // An ability that hasn't been initialised has nothing to suspend yet.
    for (const auto& ability : MyAbilityList)
        if (ability->HasBeenInit) ability->SuspendAbility();
}

void Enemy::EffectOnMoveSpeed() {
    BehavAvatar::EffectOnMoveSpeed();
    ShowValuesOnBar();
}

void Enemy::UpdateHPToMax() {
    AdjustCurShieldV(CurMaxShieldV);
    AdjustCurStructV(CurMaxStructV);
    ShowValuesOnBar();
}

void Enemy::SpawnSlowBuff() {
    // Asked for again and again while the way is blocked, it keeps one buff and doesn't stack
    // them.
    if (m_SpawnedSlowBuff) return;

    m_SpawnedSlowBuff = PlaceBuff(*ZoDirovu::Data::BuffPrefabBase::Instance().EnemyRayFailSlowBuff,
                                  *this, {.effectValue = 0.5f});
}

void Enemy::RemoveSlowBuff() { EndBuff(m_SpawnedSlowBuff); }

void Enemy::UpdateMyFlameDotInfo(DotFromPlayer& flames) {
    FlameDotBuff = &flames;
    FlameDotLayers = flames.CurSuperposTimes;
}

void Enemy::OnMyFlameDotEnd() {
    // Also called on spawning, so flames from an earlier life don't count for this one.
    FlameDotBuff = nullptr;
    FlameDotLayers = 0;
}

// ---- Alarm

void Enemy::TriggerByOutside() {
    const Objects* known = SearchedObjList();
    // An entry whose object has gone doesn't count as knowing somebody; an enemy with only such
    // entries can still be alarmed.
    const auto isThere = [](const auto& target) { return bool(target); };
    if (IsDead() || !Player::Current() || (known && std::ranges::any_of(*known, isThere))) return;

    // A routine that is still running isn't started a second time or prolonged, but the neighbours
    // are told either way.
    if (!ForceToKnowPlayer()) m_CoroActive = Start(KnowThePlayer());
    FindByBTToTirggerNearby();
}

void Enemy::FindByBTToTirggerNearby() {
    if (RangeCautioner) RangeCautioner->TriggerNearbyEnemy();
}

engine::Routine Enemy::KnowThePlayer() {
    // Keeps the player known for m_ActiveKeepTime seconds, 2 by default, and puts the player back
    // if something has cleared the list meanwhile.
    for (float passed = 0; passed < m_ActiveKeepTime; passed += FrameTime()) {
        co_await engine::NextFrame();
        Player* player = Player::Current();
        // Checked after each wait, as the player or the enemy may have died during the frame.
        if (IsDead() || !player || !SearchedObjList() || !SearchedObjDisList()) co_return;

        Objects& known = *SearchedObjList();
        const size_t index =
            size_t(std::find(known.begin(), known.end(), &player->Object()) - known.begin());
        // Both lists share their indexes. With one other target known, the player gets index 1,
        // both lists grow to two, and the distance goes to place 1.
        if (index == known.size()) known.emplace_back(&player->Object());
        SearchedObjDisList()->resize(known.size());
        (*SearchedObjDisList())[index] = Distance(Position(), player->Position());
    }
}

// ---- On the screen

void Enemy::InitMyHpBar() {
    // Several callers ask for the bar as the enemy is being assigned; one that has a bar already
    // gets no other.
    if (auto* hud = BattleInfoShowMng::Find(); hud && IfHasMyHPBar && !MyHPBar && HPBarPos)
        hud->SpawnEnemyHPBar(*this);
}

void Enemy::ShowBarInPlayersRoom() {
    const Player* player = Player::Current();
    // Two missing rooms compare as equal, so an enemy outside of rooms shows its bar to a player
    // who is outside as well.
    if (player && player->RelativeDungRoom() == RelativeDungRoom()) InitMyHpBar();
}

void Enemy::ShowValuesOnBar() {
    if (auto* bar = MyHPBar ? MyHPBar->As<EnemyHPBar>() : nullptr)
        bar->UpdateTextLab(CurMaxShieldV, CurMaxStructV, CurMoveSpeed);
}

void Enemy::CheckIfShowPosTip() {
    const Player* player = Player::Current();
    auto* hud = BattleInfoShowMng::Find();
    if (IsOfBoss() || !player || player->IsDead() || !hud) return;

    // The tip is for enemies out of view. It is spawned or despawned only when the wish and the
    // present state differ.
    const bool isWanted =
        hud->EnemyPosTipEnable() && !CameraManager::Instance()->IsInMainView(Position());
    if (isWanted && !MyPosTip) hud->SpawnEnemyPosTip(*this);
    if (!isWanted && MyPosTip) hud->DespawnEnemyPosTip(*this);
}

// ---- Going

void Enemy::EnterDyingInLogic() {
    // A recycling also comes through here for one that is dying already, and the room must not
    // count it twice.
    if (HasEnteredDying()) return;

    BehavAvatar::EnterDyingInLogic();
    BehavAvaWorkState = WorkStateOfBehavAva::Inactive;
    LeaveTheLevel();
    PauseMyBt();
    ClearExeBTMainPartBanList();
    if (MyAgent) MyAgent->SetEnabled(false);

    if (DungeonRoom* room = RelativeDungRoom()) {
        // The room is told while the enemy is still on its list; the relation is cut afterwards,
        // then wave and summoner hear of it.
        room->OnMyEnemyDie(*this);
        RemoveRoomRelation();
        RemoveRoomActRelation();
        RemoveAbActRelation();
    }
}

void Enemy::LeaveTheLevel() {
    // Runs on dying and again on despawning, and does without a HUD or level that isn't there.
    if (auto* hud = BattleInfoShowMng::Find()) {
        hud->DespawnEnemyHpBar(*this);
        hud->DespawnEnemyPosTip(*this);
    }
    if (auto* level = MainLevelScene::Instance()) level->RemoveEnemy(*this);
}

void Enemy::RecycleByRecycleAction() {
    SuspendAllBehaviour();
    DespawnAllBuff();
    EnterDyingInLogic();
    // Last, because the object goes back to its pool and may then be reused.
    engine::Despawn(Object());
}

void Enemy::DespawnByTransportEffect() {
    const auto key = ZoDirovu::ResourceKey::EnemyGroup::EnemyTransportEffect;
    EffectPool().Spawn(engine::Catalogue::Get().LoadTemplate(key), Position());
    // Named with its class, so this runs Enemy's own version even where a derived class overrides
    // it. The effect is placed before, while the position still counts.
    Enemy::RecycleByRecycleAction();
}

// Also for one that is swept away with its whole pool, and never died.
void Enemy::OnDespawned() {
    LeaveTheLevel();
    RemoveRoomRelation();
    BehavAvatar::OnDespawned();
    SpdAdjuster::RemoveBuff(*this);
    // Otherwise the next life of this object could be killed without OnBeKilled being raised.
    m_wasKilled = false;
}
