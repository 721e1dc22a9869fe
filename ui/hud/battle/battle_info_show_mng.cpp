/*
 * Fills the battle HUD with pieces from the UI pool and takes them back. Bars and marks go through
 * a Registry that ties one piece to one thing, so asking twice gives no second piece; process bars
 * have a list of their own, while texts, timers and key tips are not recorded here. Switches
 * decide what appears: IfShowBattleInforBySetting for texts above actors, the display type in
 * UIManager for enemy bars, and a setting together with a list of bans for the aim mark.
 */
#include "ui/hud/battle/battle_info_show_mng.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "enemies/automata/automata.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "game/stage/camera_manager.h"
#include "ui/hud/battle/boss_bars.h"
#include "ui/hud/battle/pos_tips.h"
#include "ui/manager/ui_manager.h"

using engine::SceneObject;
using engine::Vec3;
using ZoDirovu::Data::IconManager;

static SceneObject& SpawnPiece(const SceneObject& pre, SceneObject& parent) {
    return UIManager::Instance()->UIPool().Spawn(pre, &parent);
}

void BattleInfoShowMng::Describe(engine::Fields<BattleInfoShowMng>& fields) {
    using Self = BattleInfoShowMng;
    fields.Add<&Self::ScreenSpaceCanvas, &Self::WorldSpaceCanvas, &Self::m_weaponRotHud,
               &Self::m_followPlayerRoot, &Self::IfToggleWRotHUDBySetting>();
    fields.Add<&Self::BattleTextParent, &Self::InfoTextPre, &Self::BattleTextScale,
               &Self::IfShowBattleInforBySetting, &Self::CurrencyInfoParent,
               &Self::CurrencyInfoPre>();
    fields
        .Add<&Self::EnemyHPBarParent, &Self::EnemyHPBarPre, &Self::EnemyHPBarScale,
             &Self::BossStateBarPre, &Self::HorBossHPBar, &Self::VerBossHPBar, &Self::AmHpBarParent,
             &Self::AmHpBarPre, &Self::AmHpBarScale, &Self::IfToggleAmHpBarBySys>();
    fields.Add<&Self::EnemyPosTipParent, &Self::m_enemyPosTipEnable, &Self::GenPosTipParent,
               &Self::GenPosTipPreList, &Self::UICenter, &Self::URProcessBarPosList,
               &Self::TimerPre, &Self::GeneralProcessBarPre>();
}

// The aim mark starts switched off and stays so until a call of ToggleWeaponRotHUDByGo finds the
// setting on and no ban left.
void BattleInfoShowMng::OnCreate() {
    SingletonMonoClass::OnCreate();
    m_weaponRotHud->SetActive(false);
}

// CameraManager must exist by the first frame; before that the canvases have not been given its
// cameras.
void BattleInfoShowMng::OnFirstFrame() {
    WorldSpaceCanvas->SetCamera(&CameraManager::Instance()->UI3dCamera());
    ScreenSpaceCanvas->SetCamera(&CameraManager::Instance()->UI2dCamera());
}

// Works through the registries and the list of process bars. HideBossHPBar is not called from
// here, so whoever needs the fixed boss bar gone calls that as well.
void BattleInfoShowMng::DespawnAllBattleInfoUI() {
    DespawnAllEnemyHPBar();
    DespawnAllEnemyPosTip();
    DespawnAllGenPosTip();
    DespawnAllProcessBar();
}

// ---- Who has which piece

SceneObject* BattleInfoShowMng::Registry::Spawn(SceneObject& thing, const SceneObject* pre,
                                                const ObjectRef& parent) {
    // Despawn and DespawnAll leave their entries in place, so those whose piece has gone are swept
    // out here. Without this a thing that once lost its piece could be taken for one that still
    // has it.
    std::erase_if(m_entries, [](const Entry& entry) { return !entry.piece; });
    const auto isOfThing = [&](const Entry& entry) { return entry.thing == &thing; };
    if (!pre || !parent || std::ranges::any_of(m_entries, isOfThing)) return nullptr;
    m_entries.push_back({&thing, &SpawnPiece(*pre, *parent)});
    return m_entries.back().piece.Get();
}

// Only the piece goes back; the entry stays until the next Spawn, so the list does not change
// while this loop walks it.
void BattleInfoShowMng::Registry::Despawn(const SceneObject& thing) {
    for (const Entry& entry : m_entries)
        if (entry.thing == &thing && entry.piece) engine::Despawn(*entry.piece);
}

void BattleInfoShowMng::Registry::DespawnAll() {
    for (const Entry& entry : m_entries)
        if (entry.piece) engine::Despawn(*entry.piece);
}

// ---- Floating texts

BattleInfoText* BattleInfoShowMng::SpawnText(Vec3 place, bool withRandomOffset) {
    // Null when texts are switched off or have no parent, so callers have to check the result.
    if (!BattleTextParent || !IfShowBattleInforBySetting) return nullptr;
    // Up to half a unit to either side and up to half a unit upwards, never downwards: a text for
    // (3, 2) lands with x from 2.5 to 3.5 and y from 2 to 2.5.
    if (withRandomOffset)
        place += engine::Vec2{engine::Draws().Float(-0.5f, 0.5f), engine::Draws().Float(0, 0.5f)};
    auto& text = *SpawnPiece(*InfoTextPre, *BattleTextParent).Find<BattleInfoText>();
    text.Object().SetPlace(place.XY());
    text.InitBattleInfoUI(BattleTextScale);
    return &text;
}

BattleInfoText* BattleInfoShowMng::ShowBattleInfoText(TypeOfDmgInfo infoType, int value, Vec3 place,
                                                      bool withRandomOffset) {
    BattleInfoText* text = SpawnText(place, withRandomOffset);
    if (text) text->StartLife(infoType, value);
    return text;
}

// Until it fades.
static bool IsThereAlready(const SceneObject& texts, std::string_view str, Vec3 place) {
    static constexpr float k_bodyWidth = 1.5f;
    // Only a text at full alpha with the very same words counts, and only within 1.5 units: one
    // that is 1 unit away holds the new text back, one that is 2 away does not. The test reads the
    // place of the piece itself, which stays put while BattleInfoText::Rise moves just the label
    // inside it.
    return std::ranges::any_of(texts.FindAllBelow<BattleInfoText>(), [&](const auto* text) {
        return text->MyText->Text() == str && text->MyText->Color().a == 1 &&
               Distance(text->Object().Position().XY(), place.XY()) < k_bodyWidth;
    });
}

// A burst of shots would pile up the same words until nobody could read them.
void BattleInfoShowMng::ShowBattleInfoText(TypeOfDmgInfo infoType, std::string_view str, Vec3 place,
                                           bool withRandomOffset) {
    // Has to come before SpawnText, or the new text would be on the HUD already. Numbers skip this
    // check, so equal damage numbers may stand side by side.
    if (BattleTextParent && IsThereAlready(*BattleTextParent, str, place)) return;
    if (BattleInfoText* text = SpawnText(place, withRandomOffset)) text->StartLife(infoType, str);
}

void BattleInfoShowMng::SpawnCurrencyChangeInfo(ZoDirovu::CurrencyType type, int value,
                                                Vec3 place) {
    // Needs only its parent; IfShowBattleInforBySetting has no say over money.
    if (!CurrencyInfoParent) return;
    auto& tip = *SpawnPiece(*CurrencyInfoPre, *CurrencyInfoParent).Find<CurrencyInfoTip>();
    // The place must be set before StartLife, which takes the piece's position as the start of its
    // climb.
    tip.Object().SetPlace(place.XY());
    tip.InitBattleInfoUI(BattleTextScale);
    tip.StartLife(type, value);
}

// ---- Bars

void BattleInfoShowMng::SpawnBar(Registry& bars, BehavAvatar& ava, const ObjectRef& pre,
                                 const ObjectRef& parent, float scale) {
    // An actor without HPBarPos gets no bar. When it has one already, Spawn returns null and the
    // existing bar is left as it is, not set up again.
    SceneObject* piece = ava.HPBarPos ? bars.Spawn(ava.Object(), pre.Get(), parent) : nullptr;
    if (!piece) return;
    auto& bar = *piece->Find<BehavAvaHPBar>();
    // Places the bar once, at where the anchor is now; it does not keep following by this call
    // alone.
    bar.FollowAWorldPos(ava.HPBarPos.Get());
    bar.InitBattleInfoUI(scale);
    bar.InitBehavAvaHPBar(ava);
}

// While the type is ALWAYS_TURN_OFF no bar is made at all, not even a hidden one. That is why
// OnChangeHPBarDisplayType has to make bars when the type is left.
void BattleInfoShowMng::SpawnEnemyHPBar(Enemy& enemy) {
    if (UIManager::Instance()->EnemyHPBarDisplayType != ENEMY_HP_BAR_DISPLAY_TYPE::ALWAYS_TURN_OFF)
        SpawnBar(EnemyHpBarDict, enemy, EnemyHPBarPre, EnemyHPBarParent, EnemyHPBarScale);
}

void BattleInfoShowMng::SpawnBossHPBar(BasicBoss& boss, BOSS_HP_BAR_TYPE barType) {
    // The bar above a boss is made whatever the display type says, unlike that of other enemies.
    SpawnBar(EnemyHpBarDict, boss, BossStateBarPre, EnemyHPBarParent, EnemyHPBarScale);
    const auto& fixedBar = barType == BOSS_HP_BAR_TYPE::VERT ? VerBossHPBar : HorBossHPBar;
    // The fixed bar is fed through the boss's own bar, so it is not shown when the boss has none.
    if (!boss.MyBossHPBar || !fixedBar) return;

    boss.MyBossHPBar->SetIndieBar(fixedBar.Get());
    fixedBar->ActiveSelf(boss);
}

// Which of the two was shown is not remembered, so both are told to hide.
void BattleInfoShowMng::HideBossHPBar() {
    for (const auto& bar : {HorBossHPBar, VerBossHPBar})
        if (bar) bar->InactiveSelf();
}

void BattleInfoShowMng::SpawnAmHpBar(Automata& am) {
    if (IfToggleAmHpBarBySys) SpawnBar(AmHpBarDict, am, AmHpBarPre, AmHpBarParent, AmHpBarScale);
}

void BattleInfoShowMng::DespawnEnemyHpBar(Enemy& enemy) { EnemyHpBarDict.Despawn(enemy.Object()); }
void BattleInfoShowMng::DespawnAmHpBar(Automata& am) { AmHpBarDict.Despawn(am.Object()); }

void BattleInfoShowMng::RespawnEnemyHPBar() {
    if (DungeonRoom* room = DungeonRoom::OfThePlayer())
        for (Enemy& enemy : room->CurRoomAliveEnemyList) enemy.InitMyHpBar();
}

void BattleInfoShowMng::RespawnAmHPBar() {
    if (Player* player = Player::Current())
        for (Automata& am : player->MyAutomataList) am.InitMyHpBar();
}

void BattleInfoShowMng::OnChangeHPBarDisplayType(ENEMY_HP_BAR_DISPLAY_TYPE newType) {
    using enum ENEMY_HP_BAR_DISPLAY_TYPE;
    // The player has to be in a room: otherwise this returns before either type in UIManager is
    // touched.
    DungeonRoom* room = DungeonRoom::OfThePlayer();
    if (!room) return;
    UIManager& ui = *UIManager::Instance();
    ui.PrevEnemyHPBarDisplayType = std::exchange(ui.EnemyHPBarDisplayType, newType);
    // Must follow the exchange, since SpawnEnemyHPBar makes nothing while the stored type is still
    // ALWAYS_TURN_OFF. Enemies that came during that time have no bar yet.
    if (ui.PrevEnemyHPBarDisplayType == ALWAYS_TURN_OFF) RespawnEnemyHPBar();

    for (Enemy& enemy : room->CurRoomAliveEnemyList) {
        // Exactly 0 and exactly 1 both count as not hurt: at a rate of 0.4 the bar shows under
        // ONLY_NOT_FULL, at 0 or 1 it hides. FAD and ALWAYS_TURN_OFF hide every bar here; under
        // FAD the next hit brings it back.
        const bool isHurt = enemy.EntireHPRate != 0 && enemy.EntireHPRate != 1;
        if (enemy.MyHPBar)
            enemy.MyHPBar->DirectToggle(newType == ONLY_NOT_FULL ? isHurt
                                                                 : newType == ALWAYS_TURN_ON);
    }
}

// ---- Marks at the edge

void BattleInfoShowMng::SOEnemyPosTip() {
    // Goes through Find and does nothing when there is no HUD. The flag neither spawns nor removes
    // marks, and SpawnEnemyPosTip does not look at it; callers ask EnemyPosTipEnable.
    if (auto* hud = Find()) hud->m_enemyPosTipEnable = true;
}

void BattleInfoShowMng::SOffEnemyPosTip() {
    if (auto* hud = Find()) hud->m_enemyPosTipEnable = false;
}

void BattleInfoShowMng::SpawnEnemyPosTip(Enemy& enemy) {
    const SceneObject* pre = IconManager::GetIconPre(IconManager::GenPosMark::EnemyPosMarkUI);
    if (SceneObject* tip = EnemyPosTipDict.Spawn(enemy.Object(), pre, EnemyPosTipParent))
        tip->Find<EnemyPosTip>()->InitEnemyPosTip(enemy);
}

void BattleInfoShowMng::DespawnEnemyPosTip(Enemy& enemy) {
    EnemyPosTipDict.Despawn(enemy.Object());
}

SceneObject* BattleInfoShowMng::SpawnGenPosTip(SceneObject& sourceObj, const SceneObject* tipObj) {
    // The first template is the default. An empty list makes at() throw rather than return null.
    if (!tipObj) tipObj = GenPosTipPreList.at(0).Get();
    SceneObject* tip = GenPosTipDict.Spawn(sourceObj, tipObj, GenPosTipParent);
    if (tip) tip->Find<GenPosTip>()->InitGenPosTip(sourceObj);
    return tip;
}

// ---- Gauges of quests

TimerUI& BattleInfoShowMng::ShowTimer(SceneObject& parent, float maxTime, bool autoHideWhenFinish,
                                      const TimerUI* customTimerPre) {
    // TimerPre must be set unless the caller brings a template, because the result is a reference
    // and cannot report a failure. The caller has to keep it: no list here knows the timer, so
    // only HideTimer or the timer itself ends it.
    const TimerUI& pre = customTimerPre ? *customTimerPre : *TimerPre;
    auto& timer = *SpawnPiece(pre.Object(), parent).Find<TimerUI>();
    timer.InitialTimer(maxTime, autoHideWhenFinish);
    return timer;
}

TimerUI& BattleInfoShowMng::ShowTimer(Vec3 place, float maxTime, bool autoHideWhenFinish,
                                      const TimerUI* customTimerPre) {
    TimerUI& timer = ShowTimer(*UICenter, maxTime, autoHideWhenFinish, customTimerPre);
    timer.Object().SetPlace(place.XY());
    return timer;
}

void BattleInfoShowMng::HideTimer(TimerUI* timer) {
    if (timer) engine::Despawn(timer->Object());
}

ProcessBarUI* BattleInfoShowMng::SpawnProcessBar(SceneObject& parent, ProcessbarType type,
                                                 float maxValue, bool autoHide,
                                                 const ProcessBarUI* pre) {
    if (!pre) pre = GeneralProcessBarPre.Get();
    if (!pre) return nullptr;
    auto* bar = SpawnPiece(pre->Object(), parent).Find<ProcessBarUI>();
    // Recorded so that DespawnAllProcessBar can find it; bars made from a custom template are
    // recorded too.
    m_SpanwedPorcessBar.push_back(bar);
    bar->InitialProcessBar(type, maxValue, autoHide);
    return bar;
}

ProcessBarUI* BattleInfoShowMng::ShowProcessBar(ProcessbarType type, int slot, float maxValue,
                                                bool autoHide,
                                                const ProcessBarUI* customProcessBar) {
    // A slot outside the list throws. A negative one does too, as -1 turns into a huge size_t.
    SceneObject& parent = *URProcessBarPosList.at(size_t(slot));
    return SpawnProcessBar(parent, type, maxValue, autoHide, customProcessBar);
}

ProcessBarUI* BattleInfoShowMng::ShowProcessBar(ProcessbarType type, Vec3 place, float maxValue,
                                                bool autoHide,
                                                const ProcessBarUI* customProcessBar) {
    ProcessBarUI* bar = SpawnProcessBar(*UICenter, type, maxValue, autoHide, customProcessBar);
    if (bar) bar->Object().SetPlace(place.XY());
    return bar;
}

void BattleInfoShowMng::HideProcessBar(ProcessBarUI* bar) {
    if (bar) engine::Despawn(bar->Object());
}

void BattleInfoShowMng::DespawnAllProcessBar() {
    // The list is emptied before the first bar goes, so the loop walks a copy of its own and a bar
    // added meanwhile lands in the new list.
    for (const auto& bar : std::exchange(m_SpanwedPorcessBar, {})) HideProcessBar(bar.Get());
}

SceneObject& BattleInfoShowMng::SpawnInteractionKeyTip(Vec3 place) {
    // Belongs to no registry: the caller keeps the reference and gives it back through
    // RecyleKeyTip.
    SceneObject& tip = SpawnPiece(*IconManager::IconIns().InterKeyObj, *UICenter);
    tip.SetPlace(place.XY());
    return tip;
}

// ---- The aim mark

void BattleInfoShowMng::ToggleWeaponRotHUDByGo(bool allow, const SceneObject& requester) {
    m_banWRotHUDObjs.Toggle(allow, requester);
    // The setting is read only here, so a change of it shows at the next call. One ban left by any
    // requester keeps the mark off.
    m_weaponRotHud->SetActive(IfToggleWRotHUDBySetting && m_banWRotHUDObjs.IsEmpty());
    // While the mark was off, UpdateWeaponRotHUDPos did not turn it, so its old angle has to be
    // replaced when it comes back.
    if (IfOpenWeaponRotHUD()) CorrectWRotHUDAngle();
}

void BattleInfoShowMng::CorrectWRotHUDAngle() {
    if (const Player* player = Player::Current()) m_weaponRotHud->SetRight(player->AimTargetDir);
}

void BattleInfoShowMng::UpdateWeaponRotHUDPos(Vec3 place, std::optional<float> weaponAngle) {
    if (!IfOpenWeaponRotHUD()) return;
    m_weaponRotHud->SetPlace(place.XY());
    // Optional, so that an angle of 0 differs from none: without one the mark moves but keeps its
    // direction.
    if (weaponAngle) m_weaponRotHud->SetAngle(*weaponAngle);
    if (m_followPlayerRoot) m_followPlayerRoot->SetPlace(place.XY());
}
