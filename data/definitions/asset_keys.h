/*
 * Holds compile-time names in three forms: a single key such as MechaGroup/FixedData stands for
 * one asset, a Labels pair for a set of them, and a LocalizedKey for a table and an entry in it,
 * without the locale. The strings have to match the content exactly, and the compiler cannot
 * notice a wrong one. Each namespace gathers the keys of one part of the game, so that equal names
 * such as FixedData do not clash.
 */
#pragma once

#include <array>
#include <string_view>

// The names under which data assets, templates, icons and localized tables are found in the
// catalogue. A pair of labels finds every asset that carries both.
namespace ZoDirovu::ResourceKey {

using Labels = std::array<std::string_view, 2>;

// An entry of an asset table that exists once for each locale.
struct LocalizedKey {
    std::string_view table;
    std::string_view entry;
};

// Stands first because the LocalizedKeys of enhancements, mechas, abilities and equipment are
// built from it. A new name for the table needs this one change.
inline constexpr std::string_view LocalizedDataTableName = "QzAssetTable";
inline constexpr std::string_view BuffGroup = "BuffGroup";
// The content tests use it as a lone label and expect four assets to carry it; single tables are
// loaded under longer keys, such as GlobalValueGroup/Bool.
inline constexpr std::string_view GlobalValueGroup = "GlobalValueGroup";

namespace UIVocabularyTable {
inline constexpr std::string_view CommonUI = "CommonUIVocabularyTable";
inline constexpr std::string_view PopupUI = "PopupUIVocabularyTable";
} // namespace UIVocabularyTable

namespace LevelEnhancementGroup {
inline constexpr std::string_view FixedData = "LevelEnhancementGroup/FixedData";
inline constexpr LocalizedKey LocalizedData{LocalizedDataTableName, "LevelEnhancement"};
// PrefabGroup alone would not do: the pairs for enemies and automata use that label too, and the
// second one tells them apart.
inline constexpr Labels PrefabGroup{"PrefabGroup", "LevelEnhancementGroup"};
} // namespace LevelEnhancementGroup

namespace MissionGroup {
inline constexpr std::string_view VocabularyTable = "MissionVocabularyTable";
inline constexpr Labels DataText{"DataText", "MissionGroup"};
} // namespace MissionGroup

namespace MechaGroup {
inline constexpr std::string_view FixedData = "MechaGroup/FixedData";
inline constexpr LocalizedKey LocalizedData{LocalizedDataTableName, "Mecha"};
inline constexpr Labels ArmorAnimationControllerGroup{"ArmorAnimationControllerGroup",
                                                      "MechaGroup"};
inline constexpr Labels EngineAnimationControllerGroup{"EngineAnimationControllerGroup",
                                                       "MechaGroup"};
} // namespace MechaGroup

namespace AbilityGroup {
inline constexpr std::string_view FixedData = "AbilityGroup/FixedData";
inline constexpr LocalizedKey LocalizedData{LocalizedDataTableName, "Ability"};
inline constexpr Labels ContainerGroup{"ContainerGroup", "AbilityGroup"};
// The label IconGroup is also in the pairs for weapons, cores, armor and engines below, so
// AbilityGroup is needed to narrow it.
inline constexpr Labels IconGroup{"IconGroup", "AbilityGroup"};
inline constexpr Labels GrayIconGroup{"GrayIconGroup", "AbilityGroup"};
} // namespace AbilityGroup

namespace EquipmentGroup {
inline constexpr std::string_view FixedData = "EquipmentGroup/FixedData";
inline constexpr LocalizedKey LocalizedData{LocalizedDataTableName, "Equipment"};
inline constexpr std::string_view VocabularyTable = "EquipmentVocabularyTable";
} // namespace EquipmentGroup

namespace SkinGroup {
// The content tests load this asset by the literal text, so a change here has to be made there
// too.
inline constexpr std::string_view Database = "SkinGroup/Database";
inline constexpr Labels AnimControllerGroup{"AnimControllerGroup", "SkinGroup"};
} // namespace SkinGroup

namespace EnemyGroup {
inline constexpr std::string_view FixedData = "EnemyGroup/FixedData";
inline constexpr Labels PrefabGroup{"PrefabGroup", "EnemyGroup"};
// Here the shared label comes first, unlike in PrefabGroup. Since an asset has to carry both, the
// order makes no difference.
inline constexpr Labels BioSmallGroup{"EnemyGroup", "BioSmallGroup"};
inline constexpr Labels BioLargeGroup{"EnemyGroup", "BioLargeGroup"};
inline constexpr Labels MacSmallGroup{"EnemyGroup", "MacSmallGroup"};
inline constexpr Labels MacLargeGroup{"EnemyGroup", "MacLargeGroup"};
inline constexpr Labels BioDeadGroundRemain{"EnemyGroup", "BioDeadGroundRemain"};
inline constexpr Labels MacDeadGroundRemain{"EnemyGroup", "MacDeadGroundRemain"};
inline constexpr Labels BioNMacDeadGroundRemain{"EnemyGroup", "BioNMacDeadGroundRemain"};
// These three are keys of single assets in EffectGroup, not labels, although they stand among the
// enemy names.
inline constexpr std::string_view EnemyTransportEffect = "EffectGroup/TeleportAway";
inline constexpr std::string_view EnemyDeathEffect_Mac = "EffectGroup/DeathEffect01";
inline constexpr std::string_view EnemyDeathEffect_Bio = "EffectGroup/DeathEffect02";
} // namespace EnemyGroup

namespace DungeonGroup {
inline constexpr std::string_view FixedData = "DungeonGroup/FixedData";
} // namespace DungeonGroup

namespace IconGroup {
inline constexpr Labels WeaponGroup{"WeaponGroup", "IconGroup"};
inline constexpr Labels CoreGroup{"CoreGroup", "IconGroup"};
inline constexpr Labels ArmorGroup{"ArmorGroup", "IconGroup"};
inline constexpr Labels EngineGroup{"EngineGroup", "IconGroup"};
} // namespace IconGroup

namespace AutomataGroup {
inline constexpr std::string_view Database = "AutomataGroup/Database";
inline constexpr Labels PrefabGroup{"PrefabGroup", "AutomataGroup"};
} // namespace AutomataGroup

} // namespace ZoDirovu::ResourceKey
