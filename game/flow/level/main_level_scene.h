#pragma once

#include "data/definitions/enums.h"
#include "enemies/enemy_spawner.h"
#include "engine/routine.h"
#include "foundation/collections/live_list.h"
#include "foundation/objects/scene_base.h"
#include "foundation/persistence/persistable.h"
#include "foundation/values/notifiable.h"
#include "game/flow/level/time_scale.h"
#include "game/flow/scenes/scene_curtain_ctrl.h"
#include "game/stage/render_sort_list.h"
#include "ui/framework/main_level.h"
#include "ui/framework/widget.h"

#include <list>

class BasicPassiveAbility;
class CameraController;
class DungeonRoom;
class Player;
class TransportMachine;

enum class PartOfGame { AtBornPlace, InDungeon };

namespace ZoDirovu {
class GameRoundInfomationRecorder;
}

namespace ZoDirovu::Scene {

enum class LeaveDungeonReason { Null, Died, DefeatedFinalBoss, Manually };

// The scene in which the game is played: the born place and the runs through the dungeon. It knows
// what is going on, carries the player over the seams of a run, and tells everybody about it.
class MainLevelScene final : public Kelvane::SceneBase,
                             public Kelvane::IMainLevel,
                             public Kelvane::IPersistable {
public:
    enum class GameTotalState { Initialization, Generating, Ongoing, OnPause };
    enum class ActionModeOfGame { PeaceMode, FightMode };
    using PartOfGame = ::PartOfGame;
    using ETypeOfTimeChange = ::ETypeOfTimeChange;

    struct SaveData {
        int64_t runtime = 0;       // seconds
        int64_t lastLoginDate = 0; // local time

        static void Describe(engine::Fields<SaveData>& fields);
    };

    static constexpr double k_waitPlayerTransport = 1;
    static constexpr double k_playerTransportEffectLength = 0.2;
    static constexpr std::string_view k_enemyPoolName = "Enemy";
    static constexpr std::string_view k_enemyProPoolName = "EnermyPro";
    static constexpr std::string_view k_effectPoolName = "Effect";
    static constexpr std::string_view k_gizmosPoolName = "Gizmos";

    // ---- What happens, in the order of a run. OnEnterBornPlace, OnEnteredBornPlace and
    // OnEnterDungeon come from the interface's view of this scene.
    static inline engine::Signal<> OnPlayerInitComplete;
    static inline engine::Signal<> OnEnterSubLevel;
    static inline engine::Signal<> OnEnteredDungeon;
    static inline engine::Signal<> OnFinalBossDefeated;
    static inline engine::Signal<LeaveDungeonReason> OnLeaveDungeon; // twice after a death
    static inline engine::Signal<float> OnChangedTimeScale;          // direct changes only

    MainLevelScene();
    ~MainLevelScene() override;
    static void Describe(engine::Fields<MainLevelScene>& fields);

    static MainLevelScene* Instance() { return GetCurrent<MainLevelScene>(); }
    static Player* PlayerSc(); // absent until it is made, a frame after the start
    static engine::SceneObject* PlayerObj();

    // ---- State

    GameTotalState GameState() const { return m_gameState; }
    bool IsOngoing() const { return m_gameState == GameTotalState::Ongoing; }
    bool IsOnPause() const { return m_gameState == GameTotalState::OnPause; } // the player is dying
    void SetGameState(GameTotalState state) { m_gameState = state; }
    ActionModeOfGame GameActionMode() const { return m_gameActionMode; }
    void SetGameActionMode(ActionModeOfGame mode) { m_gameActionMode = mode; }
    PartOfGame GamePart() const { return ListenableGamePart; }
    void SetGamePart(PartOfGame part) { ListenableGamePart.SetValue(part); }
    Kelvane::EnumNotifiValue<PartOfGame> ListenableGamePart{PartOfGame::AtBornPlace};

    bool ShowDoorTip() const { return m_showDoorTip; }
    void SetShowDoorTip(bool shows) { m_showDoorTip = shows; }
    float AutoAimScreenEdgeOffset = -2;
    bool GetAutoAim() const { return m_isAutoAim; }
    void SetAutoAim(bool isAuto);

    // The newest run since the game was started; absent before the first one.
    GameRoundInfomationRecorder* CurrentRoundInformation() const;
    const auto& RoundRecorders() const { return m_roundRecorders; }

    SceneCurtainCtrl& SceneCurtainController() const { return *m_sceneCurtainController; }
    CameraController& MainCamControl() const;
    const Kelvane::WidgetUsageConfig& DungeonWidgetUsage() const { return m_dungeonWidgetUsage; }

    // ---- Pools

    static engine::Pool& EffectPool();
    static engine::Pool& ProTemplatePool();     // of projectiles, to copy from
    static engine::SceneObject& UnactiveNode(); // for things that are parked
    engine::Pool& EnemyPool() const;
    engine::Pool& EnemyProjectilePool() const;
    engine::Pool& GizmosPool() const;
    engine::Pool& PlayerPool() const;
    engine::Pool& PlayerProjectilePool() const;
    engine::Pool& EquipmentPool() const;
    engine::Pool& AutomataPool() const;
    engine::Pool& GPComponentPool() const;
    engine::Pool& BuffPool() const;
    engine::Pool& AbilityPool() const;
    engine::Pool& UIPool() const;
    engine::Pool& InteractObjPool() const;

    void EnsureRelativePoolsExists(); // those that each run has anew
    void CleanRelativePools();

    // ---- Enemies

    engine::Signal<Enemy&> OnEnemyAdded; // to those that are active
    engine::Signal<Enemy&> OnEnemyRemoved;
    const Kelvane::LiveList<Enemy>& ActivedEnemies() const { return m_activedEnemies; }

    // Set up and placed, but neither in a room nor at work.
    Enemy* SpawnEnemy(uint32_t enemyId, engine::Vec3 position); // absent for an unknown one
    Enemy& SpawnEnemy(const engine::SceneObject& enemyTemplate, engine::Vec3 position);
    void RemoveEnemy(Enemy& enemy); // when it begins to die
    void SetEnemySpawnerModifier(const EnemyGlobalPropertyModifier& modifier) {
        m_enemySpawner.EnemyPropertyModifier = modifier;
    }
    // Then it goes to work, in the player's room.
    engine::Routine DelayActiveEnemy(engine::SpawnRef<Enemy> enemy, float seconds);

    // ---- Player, camera and curtain

    engine::Ref<engine::SceneObject> PlayerRobotFrame; // the player is made from it
    // Bans count: each requester lifts as many as it has placed.
    void TogglePlayerActionPermit(bool allow, engine::SceneObject& requester);
    BasicPassiveAbility& AddTargetPAbByPrefab(const engine::SceneObject& pabTemplate);
    void ToggleCameraFollowPlayer(bool allow, engine::SceneObject& requester);
    void RecoverCamAllPermission();
    void ToggleMainView(bool isShown) override;
    void ToggleGenerationCurtain(bool isShown);
    void FadeCurtainCover(SceneCurtainCtrl::TypeForUse type);
    void FadeCurtainRemove(SceneCurtainCtrl::TypeForUse type);

    // ---- Drawing order

    int LayersNumPerUnit = 5; // between two neighbours
    int TopRenderSortLayer = 550;
    int GroundEffectRenderSort = -1;
    int ShadowRenderSort = -1;
    int GroundGizmosRenderSort = -4;
    int CliffBackRenderSort = -17;

    void AddToRenderSortList(BasicObj& obj) { OrderRenderSortObjList.Add(obj); }
    void RemoveFromRenderSortList(BasicObj& obj) { OrderRenderSortObjList.Remove(obj); }
    void RenderSortObjByYPosition();

    // ---- Time

    // Held until the same source withdraws it.
    void ChangeTimeScale(engine::Identity source, float value, ETypeOfTimeChange type) {
        m_timeScale.Place(source, value, type);
    }
    void RestoreTimeScale(engine::Identity source, float value, ETypeOfTimeChange type) {
        m_timeScale.Withdraw(source, value, type);
    }
    // At once and whatever is held: windows stop the game with 0 and let it go on with 1.
    static void ChangeTimeScale(float scale);
    // Slow, then fast, then as it was. The waits count game time.
    engine::Routine ControlTimeScale(engine::Identity source, float slowScaleV, float slowTime,
                                     float speedupScaleV, float speedupTime);

    // ---- The seams of a run

    engine::Task<> LaunchRocketToStartLevel(); // only from home, and once
    engine::Task<> MoveToNextSubLevel();       // one move at a time
    void BackToBornPlace(LeaveDungeonReason reason);
    void StartTranspotToTPM(TransportMachine& machine);
    void TransportPlayerToARoomPos(DungeonRoom* room, engine::Vec3 position, bool enterRoom);
    void SpawnPlayerTransportEffect(engine::Vec3 position);

    // ---- The archive

    void WriteAllAsync(); // every persistable object
    std::string Key() const override { return "MainLevelScene"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

    static constexpr int k_order = 50; // sorts after all objects have moved
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnLateFrame() override { RenderSortObjByYPosition(); }

private:
    engine::Pool& PoolCalled(std::string_view name) const;
    Enemy& AddEnemy(Enemy& enemy);

    void ConnectEvents();
    void CreatePlayerAtBornPlace();
    void HandleOnFinalBossDefeated();
    void EndRound(LeaveDungeonReason reason);
    void ComeHomeWithTheOwnMecha();

    void BeginRound();
    void PrepareGenerating();
    void StageOnStartingRoom();
    void CleanRelativeObjAndDataThisGame();
    void StageOnBornRoom();
    engine::Routine ArriveAtBornPlace();
    void OfferDailyReward();
    void GrantDailyReward();
    void OnlyPlayerIsSorted();

    // From the scene
    engine::Ref<SceneCurtainCtrl> m_sceneCurtainController;
    engine::Ref<engine::SceneObject> SpawnPoolRootTrans; // of the pools
    engine::Ref<engine::SceneObject> PlayerTransportEffect;
    std::vector<uint32_t> m_fixedDungeonEnhancement; // the player has them from the start

    engine::Ref<engine::SceneObject> m_UnactiveNode;
    GameTotalState m_gameState = GameTotalState::Initialization;
    ActionModeOfGame m_gameActionMode = ActionModeOfGame::PeaceMode;
    Kelvane::WidgetUsageConfig m_bornPlaceWidgetUsage;
    Kelvane::WidgetUsageConfig m_dungeonWidgetUsage;
    RenderSortList OrderRenderSortObjList;
    bool m_showDoorTip = true;
    bool m_isAutoAim = true;
    EnemySpawner m_enemySpawner;
    Kelvane::LiveList<Enemy> m_activedEnemies;
    std::list<std::unique_ptr<GameRoundInfomationRecorder>> m_roundRecorders;
    int64_t m_lastProvideFreeRedCoinDateTime = 0;
    int64_t m_runTime = 0;
    TimeScaleRequests m_timeScale;
    engine::RoutineHandle m_transport;
};

} // namespace ZoDirovu::Scene

using ZoDirovu::Scene::LeaveDungeonReason;
using ZoDirovu::Scene::MainLevelScene;
