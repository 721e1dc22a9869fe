/*
 * Runs the main level: it creates the player at the born place, keeps the pools and the list of
 * active enemies, and passes requests on to player, camera, curtain and time scale. The first
 * frame draws the curtain and makes the pools; the next one creates the player and then lets the
 * archive hand out what was saved. After that, events of the run trigger saving, the end of a
 * round and the return to the own mecha. Most static helpers go through Instance() or the current
 * player, so they depend on a living level.
 */
#include "game/flow/level/main_level_scene.h"

#include "abilities/passive_ability.h"
#include "actors/player/aiming.h"
#include "actors/player/player.h"
#include "data/tables/level_enhancement_data.h"
#include "data/tables/mecha_data.h"
#include "enemies/enemy.h"
#include "engine/drawing/atlas.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "foundation/flow/async_util.h"
#include "foundation/persistence/archive.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/round_recorder.h"
#include "game/flow/startup/surroundings.h"
#include "game/hall/born_place_manager.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "ui/hud/info_widgets.h"
#include "ui/hud/status_widgets.h"
#include "ui/map/mini_map_widget.h"

namespace ZoDirovu::Scene {

using engine::SceneObject;
using engine::Vec3;

using Kelvane::AsyncUtil::InvokeNextFrame;

static Kelvane::IDataPersistenceStorage& Archive() {
    return SaveManager::Instance().PersistentSave();
}

void MainLevelScene::SaveData::Describe(engine::Fields<SaveData>& fields) {
    fields.Add<&SaveData::runtime, &SaveData::lastLoginDate>();
}

void MainLevelScene::Describe(engine::Fields<MainLevelScene>& fields) {
    using M = MainLevelScene;
    fields.Add<&M::m_sceneCurtainController, &M::SpawnPoolRootTrans, &M::PlayerRobotFrame,
               &M::PlayerTransportEffect, &M::m_fixedDungeonEnhancement, &M::LayersNumPerUnit,
               &M::TopRenderSortLayer, &M::GroundEffectRenderSort, &M::GroundGizmosRenderSort,
               &M::CliffBackRenderSort, &M::ShadowRenderSort>();
}

// ---- The start

MainLevelScene::MainLevelScene()
    : m_bornPlaceWidgetUsage(
          Kelvane::WidgetUsageConfig::Of<DizedevEmblemInfoWidget, PasueFunctionWidget>()),
      m_dungeonWidgetUsage(
          Kelvane::WidgetUsageConfig::Of<CurrencyInfoWidget, PasueFunctionWidget, AvatarWidget,
                                         PlayerPropertyWidget, BuffStatusWidget, MiniMapWidget>()) {
}

// To quit in the middle of a run is no mistake.
MainLevelScene::~MainLevelScene() {
    // There is no round information outside of a run.
    if (auto* round = CurrentRoundInformation()) round->PauseRecord();
}

void MainLevelScene::OnCreate() {
    SceneBase::OnCreate();
    // Made in OnCreate, so that UnactiveNode() can hand it out before the first frame.
    m_UnactiveNode = &SceneObject::Create("UnactiveNode", &Object());
    m_UnactiveNode->SetActive(false);
}

void MainLevelScene::OnFirstFrame() {
    Archive().RegisterService(*this);
    Data::MechaData::Instance().SetSurroundings(std::make_unique<GameAroundMechas>());
    EnsureRelativePoolsExists();
    // Covers the level until CreatePlayerAtBornPlace takes the curtain away a frame later.
    ToggleGenerationCurtain(true);
    // The mecha exists before its past is restored, so that the saved one can take its place.
    InvokeNextFrame([this] { CreatePlayerAtBornPlace(); }, this);
    InvokeNextFrame([] { Archive().DispatchAll(); }, this);
    // The two calls above wait for the next frame, so these listeners are connected before the
    // player is created.
    ConnectEvents();
}

// Two events with similar names do different work: OnEnterBornPlace brings back the own mecha,
// while OnEnteredBornPlace writes the archive. Entering a sub-level writes it too, so progress is
// saved along the way.
void MainLevelScene::ConnectEvents() {
    OnFinalBossDefeated.Connect(this, &MainLevelScene::HandleOnFinalBossDefeated);
    OnLeaveDungeon.Connect(this, &MainLevelScene::EndRound);
    OnEnterSubLevel.Connect(this, &MainLevelScene::WriteAllAsync);
    OnEnteredBornPlace.Connect(this, &MainLevelScene::WriteAllAsync);
    OnEnterDungeon.Connect(this, [] { Data::MechaData::Instance().ChangeEnterDungeonFlag(true); });
    OnEnterBornPlace.Connect(this, &MainLevelScene::ComeHomeWithTheOwnMecha);
}

void MainLevelScene::CreatePlayerAtBornPlace() {
    // The room is staged first, because the player is then put at the position that
    // BornPlaceManager gives.
    StageOnBornRoom();
    Player& player = Player::Create(BornPlaceManager::BornPlaceMIns()->BornPosition());
    // The player starts hidden and unable to act, with the level's own object as the one who asked
    // for it.
    player.TogglePlayerActionPermit(false, Object());
    player.HideCharacter();
    player.MoveInRenderSort();
    // Applied before OnPlayerInitComplete, so that its listeners meet a player who already has
    // these enhancements.
    for (uint32_t id : m_fixedDungeonEnhancement) Data::LevelEnhancementData::Instance().Apply(id);
    OnPlayerInitComplete.Raise();

    // The curtain goes once the player is complete, and the state turns to Ongoing last.
    ToggleGenerationCurtain(false);
    Kelvane::Widget::SetBaseUsage(m_bornPlaceWidgetUsage);
    SetGameState(GameTotalState::Ongoing);
}

// A free try ends at home.
void MainLevelScene::ComeHomeWithTheOwnMecha() {
    auto& mechas = Data::MechaData::Instance();
    // Outside of a free try the installed mecha stays. The flag below is taken back in both cases,
    // as OnEnterDungeon had set it.
    if (mechas.IsFreeTrying()) mechas.Install(*PlayerSc(), Data::MechaData::kOriginMechaId, false);
    mechas.ChangeEnterDungeonFlag(false);
}

// ---- The archive

Kelvane::PersistentData MainLevelScene::Persist() const {
    // Filled by position, so the order of SaveData's members matters: lastLoginDate holds
    // m_lastProvideFreeRedCoinDateTime, and Restore reads it back the same way.
    return Kelvane::PersistentData(SaveData{m_runTime, m_lastProvideFreeRedCoinDateTime});
}

void MainLevelScene::Restore(const Kelvane::PersistentData& data) {
    const auto saved = data.Unbox<SaveData>();
    m_runTime = saved.runtime;
    m_lastProvideFreeRedCoinDateTime = saved.lastLoginDate;
}

void MainLevelScene::WriteAllAsync() { Archive().WriteAllAsync(); }

// ---- Pools

static constexpr std::string_view k_poolsOfARun[] = {
    MainLevelScene::k_enemyPoolName, MainLevelScene::k_enemyProPoolName,
    MainLevelScene::k_effectPoolName, MainLevelScene::k_gizmosPoolName};

// Finds a pool by name or makes it on first use, so a pool destroyed after a run comes back when
// it is next asked for. A child of SpawnPoolRootTrans with the same name becomes its node; without
// one a new node is created there.
engine::Pool& MainLevelScene::PoolCalled(std::string_view name) const {
    if (engine::Pool* pool = engine::Pool::Find(name)) return *pool;
    SceneObject* node = SpawnPoolRootTrans->Child(name);
    return engine::Pool::Create(name,
                                node ? node : &SceneObject::Create(name, SpawnPoolRootTrans.Get()));
}

void MainLevelScene::EnsureRelativePoolsExists() {
    // The result is not needed; the call is made so that the pools exist before the run uses them.
    for (std::string_view name : k_poolsOfARun) PoolCalled(name);
}

// Empties pools first and destroys those of a run afterwards. The player's projectiles are
// despawned as well, but their pool is not in the list and stays for the next run.
void MainLevelScene::CleanRelativePools() {
    EnemyPool().DespawnAll(); // their buffs belong to a pool that stays
    PlayerProjectilePool().DespawnAll();
    EffectPool().DespawnAll();
    for (std::string_view name : k_poolsOfARun) engine::Pool::Destroy(name);
}

// The leading colons reach the global function; without them this would call itself.
engine::Pool& MainLevelScene::EffectPool() { return ::EffectPool(); }
engine::Pool& MainLevelScene::ProTemplatePool() { return Instance()->PoolCalled("TemplatePool"); }
SceneObject& MainLevelScene::UnactiveNode() { return *Instance()->m_UnactiveNode; }
// Enemies, their projectiles, effects and gizmos have pools that CleanRelativePools destroys, so a
// reference to one must not be kept beyond the run. The pools below with plain names are not
// destroyed there.
engine::Pool& MainLevelScene::EnemyPool() const { return PoolCalled(k_enemyPoolName); }
engine::Pool& MainLevelScene::EnemyProjectilePool() const { return PoolCalled(k_enemyProPoolName); }
engine::Pool& MainLevelScene::GizmosPool() const { return PoolCalled(k_gizmosPoolName); }
engine::Pool& MainLevelScene::PlayerPool() const { return PoolCalled("Player"); }
engine::Pool& MainLevelScene::PlayerProjectilePool() const { return PoolCalled("PlayerPro"); }
engine::Pool& MainLevelScene::EquipmentPool() const { return PoolCalled("Equipment"); }
engine::Pool& MainLevelScene::AutomataPool() const { return PoolCalled("Automata"); }
engine::Pool& MainLevelScene::GPComponentPool() const { return PoolCalled("GPComponent"); }
engine::Pool& MainLevelScene::BuffPool() const { return PoolCalled("Buff"); }
engine::Pool& MainLevelScene::AbilityPool() const { return PoolCalled("Ability"); }
engine::Pool& MainLevelScene::UIPool() const { return PoolCalled("UI"); }
engine::Pool& MainLevelScene::InteractObjPool() const { return PoolCalled("InteractObj"); }

// ---- Enemies

Enemy* MainLevelScene::SpawnEnemy(uint32_t enemyId, Vec3 position) {
    // The spawner may return null for an id. Then nothing is listed or announced, and the caller
    // gets the null.
    Enemy* enemy = m_enemySpawner.Spawn(enemyId, position, EnemyPool());
    return enemy ? &AddEnemy(*enemy) : nullptr;
}

Enemy& MainLevelScene::SpawnEnemy(const SceneObject& enemyTemplate, Vec3 position) {
    return AddEnemy(m_enemySpawner.Spawn(enemyTemplate, position, EnemyPool()));
}

Enemy& MainLevelScene::AddEnemy(Enemy& enemy) {
    // Listed before the event, so that a listener who looks through the active enemies finds the
    // new one.
    m_activedEnemies.Append(enemy);
    OnEnemyAdded.Raise(enemy);
    return enemy;
}

void MainLevelScene::RemoveEnemy(Enemy& enemy) {
    // Removing an enemy that is not in the list raises nothing, so a second call for the same one
    // does no harm.
    if (m_activedEnemies.Remove(enemy)) OnEnemyRemoved.Raise(enemy);
}

// The enemy is held by a SpawnRef because it may be gone when the wait is over.
engine::Routine MainLevelScene::DelayActiveEnemy(engine::SpawnRef<Enemy> enemy, float seconds) {
    co_await engine::Seconds(double(seconds));
    // An enemy that despawned or died during the wait is not woken.
    if (!enemy || enemy->IsDead()) co_return;

    enemy->ActiveAndGetReady();
    // The room is the one where the player is now, not where they were when the wait began.
    // Without a player or a room the enemy is activated all the same and gets no room here.
    if (const Player* player = Player::Current(); player && player->RelativeDungRoom())
        enemy->AssignEnemyRelatedRoom(*player->RelativeDungRoom());
}

// ---- Player, camera and curtain

Player* MainLevelScene::PlayerSc() { return Player::Current(); }
// Null while there is no player, so callers have to check.
SceneObject* MainLevelScene::PlayerObj() { return PlayerSc() ? &PlayerSc()->Object() : nullptr; }

void MainLevelScene::SetAutoAim(bool isAuto) {
    // The exchange stores the new value and yields the old one, so the aim control hears of real
    // changes alone. Without a player the choice is just remembered.
    if (std::exchange(m_isAutoAim, isAuto) != isAuto && PlayerSc())
        PlayerSc()->WeaponAimControlComp().SetAutoAim(isAuto);
}

void MainLevelScene::TogglePlayerActionPermit(bool allow, SceneObject& requester) {
    if (PlayerSc()) PlayerSc()->TogglePlayerActionPermit(allow, requester);
}

BasicPassiveAbility& MainLevelScene::AddTargetPAbByPrefab(const SceneObject& pabTemplate) {
    // Needs a current player and a template that carries a BasicPassiveAbility; neither is checked
    // for.
    return pabTemplate.Find<BasicPassiveAbility>()->InstallOn(*PlayerSc());
}

CameraController& MainLevelScene::MainCamControl() const {
    return *CameraManager::Instance()->MainCameraController();
}

void MainLevelScene::ToggleCameraFollowPlayer(bool allow, SceneObject& requester) {
    MainCamControl().ToggleCamFollowPlayer(allow, requester);
}

void MainLevelScene::RecoverCamAllPermission() {
    // Following and moving to an anchor are permitted separately, so both have to be recovered.
    MainCamControl().RecoverFollowPermission();
    MainCamControl().RecoverAnchorMovePermission();
}

void MainLevelScene::ToggleMainView(bool isShown) {
    if (isShown)
        CameraManager::Instance()->EnableMainCameraRender();
    else
        CameraManager::Instance()->DisableMainCameraRrender();
}

// The generation curtain and the UI camera take turns: while one is on, the other is off. The
// atlas starts anew when the curtain comes, not when it goes.
void MainLevelScene::ToggleGenerationCurtain(bool isShown) {
    if (isShown) engine::World::Current().Get<engine::Atlas>().StartAnew();
    m_sceneCurtainController->ToggleGenerationStuff(isShown);
    CameraManager::Instance()->UI2dCamera().SetEnabled(!isShown);
}

void MainLevelScene::FadeCurtainCover(SceneCurtainCtrl::TypeForUse type) {
    // The UI camera is off before the fade begins, so the interface does not show over it.
    CameraManager::Instance()->UI2dCamera().SetEnabled(false);
    m_sceneCurtainController->CurtainFadeCover(type);
}

void MainLevelScene::FadeCurtainRemove(SceneCurtainCtrl::TypeForUse type) {
    // If the player died while the screen was covered, the curtain still goes but the UI camera
    // stays off. With a living player, or none, it comes back on.
    const bool hasDiedBehindIt = PlayerSc() && PlayerSc()->IsDead();
    CameraManager::Instance()->UI2dCamera().SetEnabled(!hasDiedBehindIt);
    m_sceneCurtainController->CurtainFadeRemove(type);
}

void MainLevelScene::RenderSortObjByYPosition() {
    // Outside of the ongoing state the render order is left as it is.
    if (IsOngoing()) OrderRenderSortObjList.Sort(LayersNumPerUnit);
}

// ---- Time

void MainLevelScene::ChangeTimeScale(float scale) {
    // With a level its own m_timeScale takes the value; elsewhere, as on the title, it goes
    // straight to the engine. The event is raised either way.
    if (Instance())
        Instance()->m_timeScale.SetDirectly(scale);
    else
        engine::SetTimeScale(scale);
    OnChangedTimeScale.Raise(scale);
}

// Slows time down, then speeds it up, then gives the change back. With 0.2, 1, 1.5 and 2 it asks
// for a scale of 0.2, waits one second, asks for 1.5, waits two seconds and restores.
engine::Routine MainLevelScene::ControlTimeScale(engine::Identity source, float slowScaleV,
                                                 float slowTime, float speedupScaleV,
                                                 float speedupTime) {
    using enum ETypeOfTimeChange;
    ChangeTimeScale(source, slowScaleV, BulletTime);
    co_await engine::Seconds(double(slowTime));
    // The same source and type as in the first call, and again in the restore, so that the three
    // steps belong to one change.
    ChangeTimeScale(source, speedupScaleV, BulletTime);
    co_await engine::Seconds(double(speedupTime));
    RestoreTimeScale(source, speedupScaleV, BulletTime);
}

} // namespace ZoDirovu::Scene
