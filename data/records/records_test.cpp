/*
 * Checks how records compare, copy and print themselves, with rows of equipment as the example.
 */
#include "data/records/equipment_records.h"

#include <gtest/gtest.h>

using namespace Kelvane::Data;

TEST(Records, AreEqualWhenClassAndAllFieldsAre) {
    WeaponFixedDataRecord rifle;
    EXPECT_EQ(rifle.maxDmg, -1) << "the row leaves it out";
    rifle.id = 7;
    rifle.comment = "draft";
    WeaponFixedDataRecord other = rifle;
    EXPECT_EQ(rifle, other);
    other.fireActionType = ZoDirovu::FIRE_ACTION_TYPE::FULL_AUTO;
    EXPECT_FALSE(rifle == other);

    // Same id and comment as the rifle but another class, so the two differ even when compared
    // through their common base.
    ArmorFixedDataRecord armor;
    armor.id = 7;
    armor.comment = "draft";
    EXPECT_FALSE(static_cast<const DataRecord&>(rifle) == armor);

    // Unlike the plain copy above, CopyOf keeps the id but leaves the comment "draft" behind.
    const auto copy = CopyOf(rifle);
    EXPECT_EQ(copy.id, 7u);
    EXPECT_EQ(copy.comment, "");
}

TEST(Records, TellWhatTheyHold) {
    CoreFixedDataRecord core;
    core.id = 4000210;
    core.quality = ZoDirovu::EquipmentQuality::Titan;
    core.elecRecover = 0.5f;
    // Empty text prints as nothing, an empty reference as null, and a whole float still with its
    // decimal, 0.0.
    EXPECT_EQ(core.ToString(),
              "CoreFixedDataRecord { id = 4000210, isBanned = false, comment = , mass = 0, "
              "quality = Titan, needUnlock = false, isInitial = false, prefab = null, "
              "elecLimDelta = 0.0, elecRecover = 0.5 }");
}
