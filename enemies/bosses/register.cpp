#include "enemies/bosses/register.h"

#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/bomber/register.h"
#include "enemies/bosses/boss_anim_event.h"
#include "enemies/bosses/boss_body_part.h"
#include "enemies/bosses/boss_tasks.h"
#include "enemies/bosses/part_moves.h"
#include "enemies/bosses/spider/register.h"
#include "enemies/bosses/terminal/register.h"
#include "engine/fields.h"

void RegisterBosses() {
    using engine::RegisterClasses;
    RegisterClasses<BasicBoss, BossBodyPartEnemy, BossAnimEvent, BPEMoveToDestInRoom>();
    RegisterClasses<BtActBossMoveToRoomPos, BtActBossPartMoveToRoomPos, BtActDecideBossStage,
                    BtCdtCheckBossStage, CutAllAbilityAndReDecide, AllSequence,
                    WithPrioritySelector, WithPrioritySequence>();
    RegisterSpider();
    RegisterBomber();
    RegisterTerminal();
}
