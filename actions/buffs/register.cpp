/*
 * Registers the buff action classes with the engine; the second call names the three of
 * buff_enemies.h, the first the rest.
 */
#include "actions/register.h"

#include "actions/buffs/add_buff.h"
#include "actions/buffs/buff_enemies.h"
#include "engine/fields.h"

void RegisterBuffActions() {
    engine::RegisterClasses<AbActAddOneBuff, AbActEnemyAddBuff, AbActAddOneBuffByCurveValue,
                            AbActBuffValueByContiTime, AbActAddTimelessBuff>();
    engine::RegisterClasses<AbActBuffRoomEnemy, AbActAddTimelessBuffRoomEnemy,
                            AbActSpreadDotToRoundEnemy>();
}
