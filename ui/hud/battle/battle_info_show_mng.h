#pragma once

#include "foundation/objects/ban_list.h"
#include "foundation/objects/singletons.h"
#include "ui/hud/battle/battle_texts.h"
#include "ui/hud/battle/quest_gauges.h"

namespace engine {
class Canvas;
}

class Automata;
class BasicBoss;
class BehavAvatar;
class BossIndieHPBar;
class Enemy;
enum class ENEMY_HP_BAR_DISPLAY_TYPE;

enum class BOSS_HP_BAR_TYPE { HOR, VERT };

// Spawns, places and takes back every piece of the HUD that belongs to something in the world:
// numbers, bars, marks at the screen's edge, gauges of quests and the player's aim mark.
class BattleInfoShowMng final : public Kelvane::SingletonMonoClass<BattleInfoShowMng> {
public:
    using BOSS_HP_BAR_TYPE = ::BOSS_HP_BAR_TYPE;
    using TypeOfDmgInfo = ::TypeOfDmgInfo;
    using ProcessbarType = ProcessBarUI::ProcessbarType;

    static void Describe(engine::Fields<BattleInfoShowMng>& fields);

    engine::Ref<engine::Canvas> ScreenSpaceCanvas, WorldSpaceCanvas;
    float EnemyHPBarScale = 0.02f;
    bool IfShowBattleInforBySetting = true;
    bool IfToggleAmHpBarBySys = true;
    bool IfToggleWRotHUDBySetting = true;

    // ---- Floating texts. None while they are switched off.

    BattleInfoText* ShowBattleInfoText(TypeOfDmgInfo infoType, int value, engine::Vec3 place,
                                       bool withRandomOffset);
    void ShowBattleInfoText(TypeOfDmgInfo infoType, std::string_view str, engine::Vec3 place,
                            bool withRandomOffset);
    void SpawnCurrencyChangeInfo(ZoDirovu::CurrencyType type, int value, engine::Vec3 place);

    // ---- Bars. An actor has one at most.

    void SpawnEnemyHPBar(Enemy& enemy);
    void DespawnEnemyHpBar(Enemy& enemy);
    void DespawnAllEnemyHPBar() { EnemyHpBarDict.DespawnAll(); }
    static void RespawnEnemyHPBar(); // for those in the player's room
    void OnChangeHPBarDisplayType(ENEMY_HP_BAR_DISPLAY_TYPE newType);

    // One above the boss, for its icons, and one that is fixed on the screen.
    void SpawnBossHPBar(BasicBoss& boss, BOSS_HP_BAR_TYPE barType);
    void HideBossHPBar(); // the fixed one

    void SpawnAmHpBar(Automata& am);
    void DespawnAmHpBar(Automata& am);
    static void RespawnAmHPBar();

    // ---- Marks at the edge of the screen

    bool EnemyPosTipEnable() const { return m_enemyPosTipEnable; }
    static void SOEnemyPosTip();
    static void SOffEnemyPosTip();
    void SpawnEnemyPosTip(Enemy& enemy);
    void DespawnEnemyPosTip(Enemy& enemy);
    void DespawnAllEnemyPosTip() { EnemyPosTipDict.DespawnAll(); }

    // None when the source has one already.
    engine::SceneObject* SpawnGenPosTip(engine::SceneObject& sourceObj,
                                        const engine::SceneObject* tipObj = nullptr);
    void DespawnGenPosTip(engine::SceneObject& sourceObj) { GenPosTipDict.Despawn(sourceObj); }
    void DespawnAllGenPosTip() { GenPosTipDict.DespawnAll(); }

    // ---- Gauges of quests, below a parent, in a slot or at a place in the world

    TimerUI& ShowTimer(engine::SceneObject& parent, float maxTime, bool autoHideWhenFinish,
                       const TimerUI* customTimerPre = nullptr);
    TimerUI& ShowTimer(engine::Vec3 place, float maxTime, bool autoHideWhenFinish,
                       const TimerUI* customTimerPre = nullptr);
    static void HideTimer(TimerUI* timer);

    ProcessBarUI* ShowProcessBar(ProcessbarType type, int slot, float maxValue, bool autoHide,
                                 const ProcessBarUI* customProcessBar = nullptr);
    ProcessBarUI* ShowProcessBar(ProcessbarType type, engine::Vec3 place, float maxValue,
                                 bool autoHide, const ProcessBarUI* customProcessBar = nullptr);
    static void HideProcessBar(ProcessBarUI* bar);
    void DespawnAllProcessBar();

    engine::SceneObject& SpawnInteractionKeyTip(engine::Vec3 place);
    static void RecyleKeyTip(engine::SceneObject& tipObj) { engine::Despawn(tipObj); }

    // ---- The mark that shows where the player aims

    bool IfOpenWeaponRotHUD() const { return m_weaponRotHud->ActiveSelf(); }
    // Bans count: each requester lifts as many as it has placed.
    void ToggleWeaponRotHUDByGo(bool allow, const engine::SceneObject& requester);
    void CorrectWRotHUDAngle();
    void UpdateWeaponRotHUDPos(engine::Vec3 place, std::optional<float> weaponAngle = {});

    // All but timers, texts and the bars of automata.
    void DespawnAllBattleInfoUI();

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    // One piece for each thing in the world.
    class Registry {
    public:
        // None without parent or template, or when the thing has one already.
        engine::SceneObject* Spawn(engine::SceneObject& thing, const engine::SceneObject* pre,
                                   const ObjectRef& parent);
        void Despawn(const engine::SceneObject& thing);
        void DespawnAll();

    private:
        struct Entry {
            engine::SpawnRef<engine::SceneObject> thing, piece;
        };
        std::vector<Entry> m_entries;
    };

    BattleInfoText* SpawnText(engine::Vec3 place, bool withRandomOffset);
    static void SpawnBar(Registry& bars, BehavAvatar& ava, const ObjectRef& pre,
                         const ObjectRef& parent, float scale);
    ProcessBarUI* SpawnProcessBar(engine::SceneObject& parent, ProcessbarType type, float maxValue,
                                  bool autoHide, const ProcessBarUI* pre);

    ObjectRef m_weaponRotHud, m_followPlayerRoot;
    ObjectRef BattleTextParent, InfoTextPre;
    ObjectRef CurrencyInfoParent, CurrencyInfoPre;
    float BattleTextScale = 0.02f;
    ObjectRef EnemyHPBarParent, EnemyHPBarPre;
    ObjectRef BossStateBarPre;
    engine::Ref<BossIndieHPBar> HorBossHPBar, VerBossHPBar;
    ObjectRef AmHpBarParent, AmHpBarPre;
    float AmHpBarScale = 0.02f;
    ObjectRef EnemyPosTipParent, GenPosTipParent;
    std::vector<ObjectRef> GenPosTipPreList;
    ObjectRef UICenter;
    std::vector<ObjectRef> URProcessBarPosList;
    engine::Ref<TimerUI> TimerPre;
    engine::Ref<ProcessBarUI> GeneralProcessBarPre;
    bool m_enemyPosTipEnable = true;

    Registry EnemyHpBarDict, AmHpBarDict, EnemyPosTipDict, GenPosTipDict;
    std::vector<engine::SpawnRef<ProcessBarUI>> m_SpanwedPorcessBar;
    Kelvane::BanList m_banWRotHUDObjs;
};
