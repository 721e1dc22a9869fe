/*
 * Registers the equipment classes with the engine, one call for each family: parts that are worn,
 * independent parts, animation events and cores. The progression classes follow through a function
 * of their own, so one call of RegisterEquipment covers both.
 */
#include "equipment/register.h"

#include "engine/fields.h"
#include "equipment/anim_relays.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "equipment/cores.h"
#include "equipment/independent_part.h"
#include "equipment/weapon/basic_weapon.h"
#include "equipment/weapon/fire_position_detect.h"

void RegisterEquipment() {
    engine::RegisterClasses<BasicWeapon, FirePositionDetect, BasicArmor, BasicEngine, SingleWheel,
                            Dish>();
    engine::RegisterClasses<IndependentPartComp, IndeWeaponLikePart, CrossFireIndePart>();
    engine::RegisterClasses<WeaponAnimEvent, BodyEquipAnimEvent, EquipIndePartAnimEvent,
                            CommonEqSkillAnimEvent, ColliderSizeAnimEvent>();
    // A core that isn't listed here is not registered by this function, so a new one needs its
    // class in this list and its header among the includes.
    engine::RegisterClasses<BasicCore, CoreTriLaunchSinglePro, CoreMessager, CoreFocus,
                            CoreJusticeDefend, CoreTriDissHeat, CoreHeatThirst, CoreBackflow,
                            CoreBlackhole, CoreBlueShift, CoreBomberbot, CoreC2H8N2, CoreCatalyst,
                            CoreDefence, CoreEmergRes, CoreEngineer, CoreExtinguisher, CoreH2O2,
                            CoreKiller, CoreLED, CorePWUp, CoreRedShift, CoreSH, CoreSkilledShield,
                            CoreSolo, CoreSpoils, CoreTransPort, TestCore02My>();
    RegisterProgression();
}
