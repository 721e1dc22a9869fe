/*
 * Registers the classes of the battle HUD with the engine in one call. FloatingText isn't listed:
 * its Rise is pure, so there can be no object of that class itself.
 */
#include "ui/register.h"

#include "engine/fields.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/hud/battle/boss_bars.h"
#include "ui/hud/battle/info_boxes.h"
#include "ui/hud/battle/pos_tips.h"

void RegisterBattleHud() {
    engine::RegisterClasses<BattleInfoShowMng, EnemyHPBar, AutomataHpBar, BattleInfoText,
                            CurrencyInfoTip, GenPosTip, EnemyPosTip, TimerUI, ProcessBarUI>();
    engine::RegisterClasses<BossStateBar, BossIndieHPBar>();
    engine::RegisterClasses<BasicPureInfoBoxUI, AutoAddPureInforBoxUI, BasicEnemyUI>();
}
