/*
 * Names the fixed choices that data rows and saved options store, from equipment and skills to
 * enemies, dungeons and joysticks. Values follow the order of declaration, so a new enumerator in
 * the middle renumbers those after it and changes what stored numbers mean.
 */
#pragma once

#include "engine/enum_names.h"

// Enumerations that table rows store. The classes that they belong to in play take them over under
// their own names, such as BasicWeapon::TypeOfWeapon.
namespace ZoDirovu {

enum class EquipmentQuality { Null, General, Superior, Classified, Titan };
enum class EquipmentType { Null, Weapon, Armor, Engine, Core };
enum class FIRE_ACTION_TYPE { SEMI, FULL_AUTO, CHARGE_RELEASE_SEMI, CHARGE_PRESS_AUTO };
enum class TypeOfWeapon { Null, Projector, Energy, Launcher, Melee };
enum class SkillType { NoSkill, ActiveSKill, PassiveSkill };

enum class AbilityCategory { Cool, Heat, Electric, Uav, Fortress, Unknow };
enum class AbilityObtainWay { Nature, Acquire, Null };

enum class EnemyJob {
    Null,
    LightMelee,
    HeavyMelee,
    LightRange,
    HeavyRange,
    Tank,
    FireSupport,
    FuncSupport,
    ConsumableT1,
    ConsumableT2,
    ConsumableT3
};
// Counts from 1, so Null is 4 and a zeroed value matches no enumerator.
enum class StrengthOfEnemy { Normal = 1, Elite, Boss, Null };
enum class ImageClassOfEnemy { Machanical, Biological, MacAndBio, Null };
enum class DungeonLevel { Null = -1, Desert, Forest, SpaceStation, Cyberspace };

enum class LevelEnhancementUsage { Mecha, NPC, Mission, GeneralPurpose };
enum class MechaUnlockCriterial { Null, Achivement, InGameMoney };

enum class CurrencyType { SecrectData, DizedevEmblem, DIAMOND };
enum class LootType { Equipment, Currency };

enum class JoystickType { Fixed, Floating, Dynamic };

} // namespace ZoDirovu

// Null at -1 lies below zero, so this enum states its own range. The specialization must be seen
// before the first use of that range in a translation unit.
template <> inline constexpr engine::EnumRange engine::k_enumRange<ZoDirovu::DungeonLevel>{-1, 8};
