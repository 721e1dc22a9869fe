/*
 * Makes the classes of the regular enemies known to the engine, together with the abilities,
 * animation events and behaviour tree tasks they are built from, so that content can refer to
 * them. RegisterEnemies is the way in and has to run before content is loaded; it ends by handing
 * over to the automata and the bosses.
 */
#include "enemies/register.h"

#include "enemies/abilities/attacks.h"
#include "enemies/abilities/running_away.h"
#include "enemies/abilities/stalking.h"
#include "enemies/abilities/summoning.h"
#include "enemies/actor/hit_flinch.h"
#include "enemies/actor/indie_weapon.h"
#include "enemies/actor/range_caution.h"
#include "enemies/automata/automata.h"
#include "enemies/regular/loot_box_thief.h"
#include "enemies/regular/regular_enemies.h"
#include "enemies/relays/regular_relays.h"
#include "enemies/relays/small_relays.h"
#include "enemies/tasks/ability_tasks.h"
#include "enemies/tasks/move_tasks.h"
#include "enemies/tasks/search_tasks.h"
#include "enemies/tasks/state_tasks.h"
#include "enemies/tasks/target_conditions.h"
#include "engine/fields.h"

using engine::RegisterClasses;

// Kept apart only to group the tree's parts: first the shared variables through which tasks pass
// values, then the tasks and conditions.
static void RegisterEnemyTasks() {
    RegisterClasses<SharedEnemy, SharedEnemyList, SharedAutomata, SharedAutomataList,
                    SharedFloatList>();
    RegisterClasses<ExeEnemyAbility, ExeAmAbility, BtCdtCheckEnemyAbCD, BtCdtCheckAmAbCD>();
    RegisterClasses<BtActRadarSearchTargetObj, BtCdtIfCanSearchTarget>();
    RegisterClasses<BtActMoveToTarget, BtActFindRandomDest, BtActFindRunAwayPos, SelectLootTrans,
                    BtActRandomSelectTrans, BtActBehavAvaAimTarget, BtActTrackPlayerInCoordinate,
                    BtActBehavAvaEnterIdle>();
    RegisterClasses<BtCdtIfNeedChaseTarget, BtCdtCheckBaseCdt, CheckDistance, BtCdtCheckTargetDis,
                    BtCdtCheckDisBtwPlayer>();
    RegisterClasses<BtCdtIfBehavAvaCantAct, BtCdtCheckHP, BtCdtCheckBehavAvaSpecState,
                    BtActChangeBehavAvaSpecState, BtCdtCheckTargetBool, BtChangeTargetBool,
                    BtCdtByTaskContinTimes, IfNeedSummonEnemy, BtCdtCanSummonAm>();
}

// A new class needs its header included above as well as a place in one of these lists, since the
// templates take the types themselves.
void RegisterEnemies() {
    RegisterClasses<Enemy, BehavAvaIndieWeapon, RangeCaution, HitFlinch>();
    RegisterClasses<IronBall, MedicalRob01, TheLittleOne, FireDog, MechanicE, RobDogTypeH1,
                    AWCGhost, LootBoxThief>();

    RegisterClasses<BasicEnemyAbility, EnemyNormalAtk, DelyAtk, DashMeleeAtk, DoubleSwingDash,
                    EnemySuicide, EnemyAbility_AlterOther, EnemyAbility_MoveToRandomPos,
                    SpawnEnemyUntilNum, SpawnAmUntilNum, LootThiefUnlock, EnemyAb_ActThenKeepFollow,
                    EnemyAb_InvisibleWarp>();

    RegisterClasses<EnemyAnimEvent, BDGeneratorBAnimEvent, LittleOneAnimEvent, MechanicEAnimEvent,
                    MedicalRob01AnimEvent, Monitor01AnimEvent, MonitorAlterEffect,
                    RobDogH1AnimEvent, RobZombieR0AnimEvent, LootThiefAnimEvent>();
    RegisterClasses<AdditSEAnimEvent, EnemyAddBuffAnimEvent, EnemyHealAnimEvent,
                    EnemyHPBarAnimEvent, ShadowSizeAdjust>();

    RegisterEnemyTasks();
    // The header promises that this function reaches the other registrations. Only these two are
    // called directly, so the single bosses have to be reached through them and need no call here.
    RegisterAutomata();
    RegisterBosses();
}
