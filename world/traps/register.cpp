/*
 * Registers the trap components with the engine, one call for each family: basic traps, breakable
 * ones, generators, step-on plates, laser plates, and automatic and ground traps.
 */
#include "world/register.h"

#include "engine/fields.h"
#include "world/traps/automatic_traps.h"
#include "world/traps/electric_generator.h"
#include "world/traps/ground_traps.h"
#include "world/traps/laser_plates.h"

void RegisterTraps() {
    engine::RegisterClasses<BasicTrap, RayGenerator, BasicTrapAbility, TrapAnimEvent>();
    engine::RegisterClasses<BasicBreakableTrap, ExplosiveBucket, Pillar, BreakableTrapAnimEvent,
                            ExtraChecker>();
    engine::RegisterClasses<ElectricGenerator, GroupElectricGenerator,
                            ElectricGeneratorEffectAnimEvent>();
    engine::RegisterClasses<StepOnTrap, StepOnHammer, StepOnTriggerAbilityIndexOne>();
    // LaserPlate itself is not listed; it serves as the common base of the three plates named
    // first.
    engine::RegisterClasses<StepOnLaserTrigger, StepOnLaserTriggerT3, StepOnMulLaserTrigger,
                            GroupLaserTrigger, LaserTriggerAnimEvent>();
    engine::RegisterClasses<AutoActiveTrap, Trap_DmgArea, Conveyor, Cliff>();
}
