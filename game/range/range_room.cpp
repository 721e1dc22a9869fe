/*
 * Runs a practice room that changes between peace, with a target on each post, and fights against
 * called-up enemies or whole waves. SendNextWave derives region and size from the waves won,
 * SendWave lists the enemies, and LetComeOneByOne starts an effect for each, which ends in
 * SpawnEnemyAtEndOfEffect and CallUp. Meanwhile m_toCome holds back the end of the fight, and
 * m_arriving keeps the room from filling up. ClearThisRoom leads back to peace, counts the win and
 * puts the targets up again.
 */
#include "game/range/range_room.h"

#include "actors/player/player.h"
#include "data/tables/enemy_data.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/grading.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/text/world_text.h"
#include "engine/tween/tween.h"
#include "game/audio/audio_manager.h"
#include "game/effects/owned_effects.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_manager.h"

using engine::Vec2;
using ZoDirovu::DungeonLevel;

static constexpr int k_waveSizes[] = {4, 7, 11}; // in each region
// Follows the table above, so another size there also makes each region last a wave longer.
static constexpr int k_wavesOfARegion = std::size(k_waveSizes);

void RangeTarget::InitEnemyData() {
    // The row is made from the values that the template already carries, in place of one from the
    // enemy table.
    InitFromRow(
        {.moveSpd = OriMoveSpeed, .maxShieldV = MaxShieldValue, .maxStructV = MaxStructValue});
    InitParts();
}

void RangeRoom::Post::Describe(engine::Fields<Post>& fields) {
    fields.Add<&Post::target, &Post::place>();
}

void RangeRoom::Region::Describe(engine::Fields<Region>& fields) {
    fields.Add<&Region::level, &Region::floor, &Region::light>();
}

void RangeRoom::Describe(engine::Fields<RangeRoom>& fields) {
    using R = RangeRoom;
    fields.Base<DungeonRoom>();
    fields.Add<&R::m_regions, &R::m_posts, &R::m_plate, &R::m_signals, &R::m_board,
               &R::m_spawnEffect, &R::m_bell>();
}

void RangeRoom::OnPlayerEnterRoom() {
    DungeonRoom::OnPlayerEnterRoom();
    for (BasicObj* prop : Object().FindAllBelow<BasicObj>()) {
        prop->AssignRelativeRoom(this);
        prop->ToggleRenderSort(true);
    }
    AudioManager::Instance()->SetCurBGMLFPass_AfterBattle();
    // Coming back during a fight takes the targets away instead.
    SetTargetsUp(IsCleared());
    ShowState();
}

void RangeRoom::OnFrame() {
    static constexpr Vec2 k_halfOfThePlate{1.1f, 0.7f};

    DungeonRoom::OnFrame();
    if (!CurIfPlayerInRoom) return;
    const engine::Vec3 way = Player::Current()->Position() - m_plate->Position();
    // An ellipse, 2.2 wide and 1.4 high. A step of (0.55, 0.35) from the middle scales to (0.5,
    // 0.5), length 0.71, and is on it; the corner (1.1, 0.7) gives 1.41 and is off.
    const bool isOnThePlate =
        Length(Vec2{way.x / k_halfOfThePlate.x, way.y / k_halfOfThePlate.y}) < 1;
    // Just the step onto the plate counts. The exchange stands first so that the new state is
    // stored in each of these frames, also during a fight. Who still stands there when the fight
    // is won must step off and on again.
    if (!std::exchange(m_wasOnThePlate, isOnThePlate) && isOnThePlate && IsCleared())
        SendNextWave();
}

void RangeRoom::ShowState() {
    m_signals->SetBool("Fight", !IsCleared());
    m_board->SetText(std::to_string(m_wavesWon + 1));
}

DungeonLevel RangeRoom::RegionOfNextWave() const {
    // With three waves to a region, 0 to 2 wins give the first and 3 to 5 the second. With two
    // regions, 6 wins lead back to the first. There must be at least one region, or the remainder
    // divides by zero.
    return m_regions[size_t(m_wavesWon / k_wavesOfARegion) % m_regions.size()].level;
}

void RangeRoom::ShowRegion(DungeonLevel level) {
    static constexpr float k_fade = 0.8f;

    for (const Region& region : m_regions) {
        const bool isShown = region.level == level;
        // The light changes at once while the floors fade. It is set before the floor is tested,
        // so a region without a floor of its own still gets its light.
        if (isShown) CameraManager::Instance()->MainCamera().SetGrading(region.light.Get());
        if (!region.floor) continue;
        for (auto* sprite : region.floor->FindAllBelow<engine::SpriteRenderer>())
            engine::Tween(this).To(AlphaOf(*sprite), isShown ? 1 : 0, k_fade);
    }
}

void RangeRoom::SetToWork(Enemy& enemy) {
    // The enemy is told its room before it is activated.
    enemy.AssignEnemyRelatedRoom(*this);
    enemy.ActiveAndGetReady();
}

// ---- Targets

std::vector<Enemy*> RangeRoom::Targets() const {
    std::vector<Enemy*> standing;
    // A place can be empty, or hold a target that has fallen but isn't gone yet.
    for (const auto& target : m_targets)
        if (target && target->IsAlive()) standing.push_back(target.Get());
    return standing;
}

void RangeRoom::SetTargetsUp(bool areUp) {
    // Stopped in either case: two routines would otherwise fill the same posts, or the old one
    // would replace the targets that are sent away here.
    m_keepingTargets.Stop();
    if (areUp)
        m_keepingTargets = Start(KeepTargetsStanding(0));
    else
        for (Enemy* target : Targets()) target->DespawnByTransportEffect();
}

engine::Routine RangeRoom::KeepTargetsStanding(double delay) {
    static constexpr double k_lyingDown = 1.5;

    if (delay > 0) co_await engine::Seconds(delay);
    m_targets.resize(m_posts.size());
    for (;;) {
        for (size_t i = 0; i < m_posts.size(); i++) {
            // Targets that still stand are kept, also when the routine was started anew.
            if (m_targets[i]) continue;
            const auto& [target, place] = m_posts[i];
            m_targets[i] =
                &MainLevelScene::Instance()->SpawnEnemy(target->Object(), Object().ToWorld(place));
            SetToWork(*m_targets[i]);
        }
        // Relies on a SpawnRef giving null once its enemy is gone. Targets lost during the pause
        // below are replaced in the same pass.
        co_await engine::Until([this] {
            return std::ranges::count(m_targets, nullptr, &engine::SpawnRef<Enemy>::Get) > 0;
        });
        co_await engine::Seconds(k_lyingDown);
    }
}

// ---- Fights

void RangeRoom::BeginFight() {
    // Makes a second call harmless to a running fight, so CallUp and SendWave can call this each
    // time.
    if (!IsCleared()) return;
    SetTargetsUp(false);
    // Must come before ShowState, which reads it.
    SetIsCleared(false);
    SetSpawnNewEnemyPermission(true);
    BeginCombat();
    Player::Current()->StartOnRoomInBattlePAb();
    AudioManager::Instance()->PlaySEWithOverride(m_bell);
    ShowState();
}

Enemy* RangeRoom::CallUp(uint32_t enemyId, Vec2 place) {
    // The place is one in the world, not in the room. Spawning comes first, so an unknown id
    // doesn't begin a fight.
    Enemy* enemy = MainLevelScene::Instance()->SpawnEnemy(enemyId, place);
    if (!enemy) return nullptr;
    BeginFight();
    SetToWork(*enemy);
    enemy->ForceToGetAvaAsTarget(Player::Current());
    return enemy;
}

// Those of that strength that a wave may take, in the order of the table.
static std::vector<uint32_t> EnemiesOf(DungeonLevel region, Enemy::StrengthOfEnemy strength) {
    std::vector<uint32_t> ids;
    for (const auto& [id, row] : ZoDirovu::Data::EnemyData::Instance().Fixed())
        if (row->level == region && row->strength == int(strength) && row->prefab &&
            !row->jobs.empty())
            ids.push_back(id);
    return ids;
}

// Small waves keep to the first kinds of their region, and every seventh enemy is an elite.
void RangeRoom::SendWave(DungeonLevel region, int size) {
    static constexpr int k_toEachElite = 7;

    const auto common = EnemiesOf(region, Enemy::StrengthOfEnemy::Normal);
    const auto elites = EnemiesOf(region, Enemy::StrengthOfEnemy::Elite);
    // Also keeps the upper bound of the clamp below from falling under its lower one.
    if (common.empty()) return;
    // Half the size, within what the region has: a wave of 4 uses up to 2 kinds, one of 7 up to 3
    // and one of 11 up to 5.
    const int kinds = std::clamp(size / 2, 1, int(common.size()));

    std::vector<uint32_t> wave;
    // With 7 enemies and the kinds A, B and C this gives A B C A B C and then an elite drawn at
    // random. Without elites the seventh is A again.
    for (int number = 1; number <= size; number++)
        wave.push_back(number % k_toEachElite == 0 && !elites.empty()
                           ? elites[size_t(engine::Draws().IntBelow(0, int(elites.size())))]
                           : common[size_t((number - 1) % kinds)]);
    ShowRegion(region);
    BeginFight();
    // Added and not set, because a wave may be sent while another is still arriving.
    m_toCome += size;
    Start(LetComeOneByOne(std::move(wave)));
}

void RangeRoom::SendNextWave() {
    static constexpr int k_moreInEachRound = 3;

    // Full rounds through all regions. With two regions, 6 wins make 6 / 3 / 2 = 1, so the next
    // wave has 4 + 3 = 7 enemies.
    const int round = m_wavesWon / k_wavesOfARegion / int(m_regions.size());
    // Tells ClearThisRoom that this win counts; CallUp and SendWave don't set it.
    m_isWaveFought = true;
    SendWave(RegionOfNextWave(),
             k_waveSizes[m_wavesWon % k_wavesOfARegion] + round * k_moreInEachRound);
}

engine::Routine RangeRoom::LetComeOneByOne(std::vector<uint32_t> enemyIds) {
    static constexpr double k_between = 0.4;
    static constexpr int k_mostAtATime = 6;

    for (const uint32_t id : enemyIds) {
        co_await engine::Seconds(k_between);
        // Enemies whose effect is still playing count as well, or more than six could end up in
        // the room.
        co_await engine::Until(
            [this] { return CurRoomAliveEnemyList.Count() + m_arriving < k_mostAtATime; });
        m_arriving++;
        auto& effect = EffectPool().Spawn(*m_spawnEffect, FreePlaceAwayFromThePlayer());
        effect.AssignSpriteRenderSort(MainLevelScene::Instance()->TopRenderSortLayer);
        effect.AssignRelativeObj(static_cast<EnemyWave&>(*this), id);
    }
}

void RangeRoom::SpawnEnemyAtEndOfEffect(EnemySpawnEffect&, uint32_t enemyID,
                                        engine::SceneObject& place) {
    // An effect that was playing when the fight ended still arrives here, and finds the count at
    // 0.
    if (m_toCome == 0 || Player::Current()->IsDead()) return; // the fight was called off
    m_toCome--;
    m_arriving--;
    CallUp(enemyID, place.Position().XY());
}

// Near enough to be seen coming, if there is such a place.
Vec2 RangeRoom::FreePlaceAwayFromThePlayer() const {
    static constexpr float k_nearest = 5;
    static constexpr Vec2 k_inView{11, 6};

    const Vec2 player = Player::Current()->Position().XY();
    for (int attempt = 0; attempt < 100; attempt++) {
        const Vec2 way{engine::Draws().Float(-k_inView.x, k_inView.x),
                       engine::Draws().Float(-k_inView.y, k_inView.y)};
        // The distance must exceed 5: (3, 4) is exactly 5 and is refused, (6, 0) passes if the
        // place is free.
        if (Length(way) > k_nearest && IsRoomPosAvailable(player + way, 1)) return player + way;
    }
    // After 100 failed draws, even if the player stands close by.
    return ArrivalPlace().XY();
}

void RangeRoom::CheckIfNextWaveOrCleared() {
    // While some are still to come, the room may be empty for a moment without being won.
    if (m_toCome == 0 && !IsCleared()) DungeonRoom::CheckIfNextWaveOrCleared();
}

void RangeRoom::ClearThisRoom() {
    static constexpr double k_breath = 2;

    if (IsCleared()) return;
    // Stops the rest of the wave from coming. The targets' routine is started at the very end,
    // since it would be stopped here too.
    StopRoutines();
    m_toCome = m_arriving = 0;
    DungeonRoom::ClearThisRoom();
    EndBattlePassives();
    // A dead player wins nothing, and the targets stay away.
    if (Player::Current()->IsDead()) return;

    if (std::exchange(m_isWaveFought, false)) {
        // Raised before the next region and the board are shown, as both are worked out from it.
        m_wavesWon++;
        Player::Current()->RecoverToBestState(true);
        ShowRegionOfNextWave();
    }
    ShowState();
    m_keepingTargets = Start(KeepTargetsStanding(k_breath));
}
