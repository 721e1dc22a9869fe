/*
 * Holds the launch settings of one projectile row as plain data with no behaviour.
 * ProjectileData::Build fills most fields from the columns of the same names, and the result
 * travels inside ProjectileModel as LaunchData. The enumerators are the very words that cells
 * contain, so renaming one changes what the table may say. Their order matters as well, because a
 * blank cell becomes the first enumerator.
 */
#pragma once

#include "engine/base/vec.h"

#include <vector>

// How a row of the projectile table is launched: by a weapon, or as a sub-projectile, alone or as
// fallout.
struct LaunchActData {
    enum class FIRE_ACTION_TYPE { WEAPON_FIRE_ACT, SINGLE_ACT, FALLOUT_ACT };
    enum class TIRGGER_CONDITION_FOR_WEAPON {
        WEAPON_OVER_HEAT,
        WEAPON_NOT_OVER_HEAT,
        WEAPON_OVER_HEAT_OR_SUPER_HEAT,
        WEAPON_CHARGE_COMPLETE
    };
    enum class TRIGGER_CONDITION_FOR_PRO {
        WEAPON_OVER_HEAT,
        WEAPON_NOT_OVER_HEAT,
        WEAPON_OVER_HEAT_OR_SUPER_HEAT,
        WEAPON_CHARGE_COMPLETE,
        NOT_OVERHEAT_PRO_HIT,
        OVERHEAT_PRO_HIT,
        PRO_IS_CHARGED
    };
    enum class PRO_SPREAD_TYPE { SINGLE_PRO, SCATTER };
    enum class PRO_DEFAULT_TOWARD { WEAPON_AIM_DIRECTION, RIGHT };
    enum class TRIGGER_TYPE { ON_HIT_TARGET, ON_HIT_OBS, ON_RECYCLE };
    enum class LAUNCH_POS_AND_VEC_TYPE { BY_PASSIVE_WAY, BY_CUSTOM };
    enum class LAUNCH_VEC_TYPE {
        OWNER_POS,
        FROM_OWNER_TO_ATKER,
        FROM_OWNER_TO_HITTED_AVA,
        PRO_HIT_POS,
        FROM_FIRE_POS_TO_ATK_VEC,
        PAB_POS,
        POS_OF_ENEMY_IN_DOT,
        POS_OF_TRIGGER_AM,
        WEAPON_FIRE_POS,
        KILLED_ENEMY_POS,
        RANDOM_IN_ROOM
    };
    enum class FALLOUT_VEC_TYPE { AVERAGE, RANDOM };
    enum class BASE_POINT_TYPE {
        AT_OWNER_POS,
        AT_HIT_POS,
        AT_TARGET_AVATAR,
        AT_PAB_POS,
        AT_OWNER_ATK_POS
    };
    // A cell may spell the first one "Null" or "NULL"; the reader turns the latter into the
    // former.
    enum class START_POINT_OFFSET_TYPE { Null, OFFSET_WITH_FIXED_DIS, OFFSET_WITH_RANDOM_DIS };

    FIRE_ACTION_TYPE FireActType{};

    // By a weapon. The table has no columns for these.
    std::vector<TIRGGER_CONDITION_FOR_WEAPON> TriggerCond4Weapon;
    // Stays at 0 for rows of the table, since Build doesn't read it.
    float MaxRayDistance = 0; // 0 leaves that of the action
    PRO_SPREAD_TYPE ProSpreadStyle{};
    bool IfAccuracyWork = true;
    int ScatterProNum = 2;
    float ScatterAngle = 35;
    float ScatterAngleRandomIntensity = 0.5f;
    PRO_DEFAULT_TOWARD ProDefaultToward{};

    // As a sub-projectile
    std::vector<TRIGGER_CONDITION_FOR_PRO> TriggerCond4Pro;
    TRIGGER_TYPE TriggerType{};

    // ...alone
    LAUNCH_POS_AND_VEC_TYPE LaunchPosAndVecType{};
    LAUNCH_VEC_TYPE PAbProLaunchVecType{};
    // The 6 holds only for a record made in code. A blank cell overwrites it with 0, and the same
    // goes for the other defaults that have a column.
    float RandomRadiusOfSpawnPos = 6;
    bool IfOffsetAngle = false;
    float MaxOffsetAngle = 20;
    bool IfNeedProFollowOwner = false;
    bool IfNeedFlipByOwnerToward = false;
    bool NeedCustomVec = false;
    bool AssignLaunchPosHere = false;
    // Written as "x,y,z". With fewer than three pieces it stays at zero, and no error is raised.
    engine::Vec3 AssignLaunchPos;
    bool AssignLaunchVecHere = false;
    engine::Vec3 AssignLaunchVec;

    // ...as fallout
    FALLOUT_VEC_TYPE FalloutVecType{};
    // Must be a whole number: "2.5" makes the reader reject the row.
    int FalloutDirNum = 0;
    bool DeflectWhenAverageFallout = false;
    BASE_POINT_TYPE BasePointType{};
    START_POINT_OFFSET_TYPE StartPointOffset{};
    float StartPOffsetBaseDis = 0;
    float StartPOffsetRandomRate = 0.33f;

    bool IfRandomShakeToward = false;
    float ShakeSpeed = 0;
    float ShakeDistance = 0;
    int ShakeNumber = 0;

    bool CanActThrough = false;
    bool CanActBounce = false;
    // A row that is launched from the table and leaves this blank gets 0 bounces here, not 3.
    int ActMaxBounceTime = 3;
};
