#pragma once

// What others say about the player's mecha without needing the whole of it.

enum class EquipmentInstallSlot { Weapon01, Weapon02, Armor, Engine, Core };

// What the heat button does.
enum class SPECIAL_KEY_FUNC_TYPE { ACTIVE_COOL, DIR_OVER_HEAT, SKILL_LV_UP };

// Shots add no heat in super cool.
enum class SUPER_COOL_STATE { NORMAL_HEATING, IN_SUPER_COOL };

enum class PlayerTotalActPermit { Free, BanAll };
enum class StateOfPlayerMove { Idle, Walk };
enum class StateOfReleaseAAb { None, ReleasingSkill };
enum class TowardOfAimDir { Right, Left };
enum class PurposeOfWTransform { Null, Exchange, Open, Close };
