/*
 * Gives names to fixed strings, layer numbers and constants that several parts of the game have to
 * spell alike. Everything is inline constexpr, so the files that include it share one definition
 * and nothing is computed at start-up. A wrong string still compiles and shows only where it is
 * looked up, so a change here goes together with one in the data. The namespaces do not depend on
 * each other, though some texts occur in more than one.
 */
#pragma once

#include "engine/base/color.h"
#include "engine/base/vec.h"

#include <cstdint>
#include <string_view>

// The words and numbers on which code, scenes, input and collisions agree. They are spelled as the
// data spell them, odd ones included.
namespace Defination {

namespace InputDef {
inline constexpr std::string_view Start = "Start";
inline constexpr std::string_view Select = "Select";
inline constexpr std::string_view Interact = "Interact";
inline constexpr std::string_view ChangeTalentSide = "ChangeTalentSide";
inline constexpr std::string_view ResetCam = "ResetCam";
inline constexpr std::string_view BodySkill = "BodySkill";
inline constexpr std::string_view EngineSkill = "EngineSkill";
inline constexpr std::string_view SwitchWeapon = "SwitchWeapon";
inline constexpr std::string_view Map = "Map";
inline constexpr std::string_view Fire1 = "Fire1";
inline constexpr std::string_view Fire2 = "Fire2";
inline constexpr std::string_view Submit = "Submit";
inline constexpr std::string_view Cancel = "Cancel";
inline constexpr std::string_view L1 = "L1";
inline constexpr std::string_view R1 = "R1";
inline constexpr std::string_view X = "X";
inline constexpr std::string_view Y = "Y";
inline constexpr std::string_view Horizontal = "Horizontal";
inline constexpr std::string_view Vertical = "Vertical";
// The text has a space that the constant's name has not.
inline constexpr std::string_view MouseScrollWheel = "Mouse ScrollWheel";
inline constexpr std::string_view HorizontalR = "HorizontalR";
inline constexpr std::string_view VerticalR = "VerticalR";
inline constexpr std::string_view ChangeCurosrType = "ChangeCurosrType";
inline constexpr std::string_view Fire = "Fire";
inline constexpr std::string_view ActiveCool = "ActiveCool";
inline constexpr std::string_view InstallEquipment = "InstallEquipment";
inline constexpr std::string_view DestoryEquipment = "DestoryEquipment";
inline constexpr std::string_view Unload = "Unload";
inline constexpr std::string_view DPadHorizontal = "DPadHorizontal";
inline constexpr std::string_view DPadVertical = "DPadVertical";
inline constexpr std::string_view Trigger = "L2NR2"; // both triggers of a controller as one axis
} // namespace InputDef

// Names and numbers agree with content/Layers.layers.json.
namespace LayerNTagDef {
inline constexpr std::string_view Default = "Default";
inline constexpr std::string_view TransparentFX = "TransparentFX";
inline constexpr std::string_view IgnoreRaycast = "IgnoreRaycast";
inline constexpr std::string_view Water = "Water";
inline constexpr std::string_view UI = "UI";
inline constexpr std::string_view Projectile = "Projectile";
inline constexpr std::string_view Equipment = "Equipment";
inline constexpr std::string_view Player = "Player";
inline constexpr std::string_view Obstacle = "Obstacle";
inline constexpr std::string_view Enemy = "Enemy";
inline constexpr std::string_view Radar = "Radar";
inline constexpr std::string_view Interactive = "Interactive";
inline constexpr std::string_view NavWalkable = "NavWalkable";
inline constexpr std::string_view BasePointDetect = "BasePointDetect";
inline constexpr std::string_view Gizmos = "Gizmos";
inline constexpr std::string_view VisualObs = "VisualObs";
inline constexpr std::string_view NavCliff = "NavCliff";
inline constexpr std::string_view ForTriggerEnemyByAlarm = "ForTriggerEnemyByAlarm";

// These are layer indices and not masks. A mask for enemies is 1 shifted left by IEnemy, which is
// 4096; 12 itself taken as a mask would mean layers 2 and 3.
inline constexpr int IProjectile = 8;
inline constexpr int IPlayer = 10;
inline constexpr int IObstacle = 11;
inline constexpr int IEnemy = 12;
inline constexpr int IInteractiveObj = 14;
// Automata and the effect area have a number here but no name above, while Equipment and Radar
// have a name but no number.
inline constexpr int IAutomata = 15;
inline constexpr int IEffectObjArea = 16;
inline constexpr int INavWalkable = 18;
inline constexpr int IBasePointDetect = 19;
inline constexpr int IGizmos = 20;
inline constexpr int IVisualObs = 21;
inline constexpr int INavCliff = 22;
inline constexpr int IForTriggerEnemyByAlarm = 24;

inline constexpr std::string_view Tag_Untagged = "Untagged";
inline constexpr std::string_view Tag_BreakableGiz = "BreakableGiz";
inline constexpr std::string_view Tag_BreakableTrap = "BreakableTrap";
inline constexpr std::string_view Tag_Bunker = "Bunker";
inline constexpr std::string_view Tag_TerrainObs = "TerrainObs";
inline constexpr std::string_view Tag_ElectricMark = "ElectricMark";
inline constexpr std::string_view Tag_Alternator = "Alternator";
} // namespace LayerNTagDef

namespace Tags {
inline constexpr std::string_view Wall = "Wall";
// Equal in text to LayerNTagDef::Player, which names a layer; the compiler cannot tell the two
// apart.
inline constexpr std::string_view Player = "Player";
inline constexpr std::string_view Target = "Target";
inline constexpr std::string_view Shield = "Shield";
// The same text as Tag_BreakableGiz above; the two have to change together.
inline constexpr std::string_view BreakableGiz = "BreakableGiz";
} // namespace Tags

namespace ObjectPoolNameDef {
inline constexpr std::string_view Bullet = "Bullet";
}

namespace StringDef {
// Numbers held as text: a numeric id has to be turned into a string before it can be compared with
// these.
inline constexpr std::string_view Style_Origin = "1000";
inline constexpr std::string_view Style_Hercucles = "1005";
inline constexpr std::string_view Style_Ultaheat = "1006";
inline constexpr std::string_view Style_Ninja = "1007";
} // namespace StringDef

namespace ConstValue {
// Differs from the visible white in alpha alone, so a fade between the two stays white: halfway is
// 1, 1, 1, 0.5. From a clear black the halfway colour would be grey.
inline constexpr engine::Color Color_InvisibleWhite{1, 1, 1, 0};
inline constexpr engine::Color Color_VisibleWhite{1, 1, 1, 1};
// A single float despite its name, for places that take a rotation as one angle.
inline constexpr float ZeronQuaternion = 0; // no rotation
inline constexpr engine::Vec3 ZZPO{0.01f, 0.01f, 0.01f};
// Unsigned: a signed -1 compared with it is converted to 4294967295 and counts as larger than 5.
// Slots counted from 0 run to 4.
inline constexpr uint32_t EquipmentSlotCount = 5;
} // namespace ConstValue

// Placements of an advertisement service. The identifiers of the app there are settings of a build
// that has one; the game is not connected to any.
namespace AdsDef {
// The constant's name lacks a letter that its text has; the text is what counts in a lookup.
inline constexpr std::string_view Interstital = "Interstitial_Android";
inline constexpr std::string_view Banner = "Banner_Android";
inline constexpr std::string_view Rewarded = "Rewarded_Android";
} // namespace AdsDef

} // namespace Defination
