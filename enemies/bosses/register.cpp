/*
 * Registers the classes that bosses share, then those of the bosses without a register function of
 * their own, and last calls the functions of the others.
 */
#include "enemies/register.h"

#include "enemies/bosses/banana_bro/gorilla_rock.h"
#include "enemies/bosses/banana_bro/rob_gorilla.h"
#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_anim_event.h"
#include "enemies/bosses/boss_body_part.h"
#include "enemies/bosses/boss_tasks.h"
#include "enemies/bosses/foreman/heavy_gunner.h"
#include "enemies/bosses/gatekeeper/asu.h"
#include "enemies/bosses/gatekeeper/asu_relays.h"
#include "enemies/bosses/gaze.h"
#include "enemies/bosses/part_moves.h"
#include "engine/fields.h"

void RegisterBosses() {
    using engine::RegisterClasses;
    RegisterClasses<BasicBoss, BossBodyPartEnemy, BossAnimEvent, BPEMoveToDestInRoom, Gaze>();
    // Tasks, conditions and composites for the bosses' behaviour trees.
    RegisterClasses<BtActBossMoveToRoomPos, BtActBossPartMoveToRoomPos, BtActDecideBossStage,
                    BtCdtCheckBossStage, CutAllAbilityAndReDecide, AllSequence,
                    WithPrioritySelector, WithPrioritySequence>();

    RegisterClasses<RobGorilla, RobGorillaAnimEvent, RobGorillaMRock>();
    RegisterClasses<HeavyGunner, HeavyGunnerAnimEvent>();
    RegisterClasses<ASU_Host, ASU_Trap, ASU_Dog, ASU_Host_AnimEvent, ASU_Trap_AnimEvent,
                    ASU_Dog_AnimEvent>();
    // The Spider and the Inquisitor, for instance, list their classes in their own folders, so
    // their headers are not needed here. Without its call a boss's list would not be run from
    // here.
    RegisterSpider();
    RegisterBomber();
    RegisterTerminal();
    RegisterDominator();
    RegisterInquisitor();
}
