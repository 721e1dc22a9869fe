/*
 * Registers the classes of the scenery headers with the engine, in four calls grouped by kind. A
 * class added to those headers needs an entry in one of the lists to be registered here.
 */
#include "world/register.h"

#include "engine/fields.h"
#include "world/scenery/acts.h"
#include "world/scenery/breakable_scenery.h"
#include "world/scenery/fake_loot_box.h"
#include "world/scenery/landmark.h"
#include "world/scenery/machine_lab_machine.h"
#include "world/scenery/props.h"

void RegisterScenery() {
    engine::RegisterClasses<Bunker, SmallLanter, TimeDelayActionGiz, FakeLootBox>();
    engine::RegisterClasses<Landmark, BillboardGiz, RandomBreakLoopAnim, Neon, GKK36Wreckage,
                            AutoAddGroup, ConveyorMoveableObj>();
    engine::RegisterClasses<MachineLabMachine, TFAnimEvent>();
    engine::RegisterClasses<ShakeObj, SpawnRecycleRobot>();
}
