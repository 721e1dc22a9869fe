/*
 * Makes the automata classes known to the engine: the manager and the relay of animation events,
 * then the units with the drones' flag, and last the abilities they use.
 */
#include "enemies/register.h"

#include "enemies/automata/am_abilities.h"
#include "enemies/automata/automata_anim_event.h"
#include "enemies/automata/automata_manager.h"
#include "enemies/automata/carrier_drones.h"
#include "enemies/automata/warden_pillar.h"
#include "engine/fields.h"

void RegisterAutomata() {
    engine::RegisterClasses<AutomataManager, AutomataAnimEvent>();
    engine::RegisterClasses<Automata, Am_SpiderMine, WardenPillar, MiniACFlyingVehicle,
                            FlightFlagOfAC>();
    engine::RegisterClasses<BasicAmAbility, AmAb_Suicide, AmAb_VirtualTypeMotion,
                            AmAb_ACFlyMotion>();
}
