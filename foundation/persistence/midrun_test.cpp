/*
 * Checks that a record boxed inside another comes back intact, and that a wrong type is refused.
 */
#include "foundation/persistence/midrun.h"

#include "engine/fields.h"

#include <gtest/gtest.h>

using ZoDirovu::SaveDataContainer;

namespace {

struct BuffRecord {
    float left = 0;
    static void Describe(engine::Fields<BuffRecord>& fields) { fields.Add<&BuffRecord::left>(); }
};
struct ActorRecord {
    std::vector<float> position;
    std::vector<SaveDataContainer> buffs;
    static void Describe(engine::Fields<ActorRecord>& fields) {
        fields.Add<&ActorRecord::position, &ActorRecord::buffs>();
    }
};

} // namespace

TEST(SaveDataContainer, HoldsRecordsWithinRecords) {
    // The buff is boxed first, so its JSON lies as a quoted string within the actor's. 0.1f and
    // 0.7f have no exact binary form, which makes equality a test of full precision.
    const ActorRecord actor{{1.5f, 0, 0.1f}, {SaveDataContainer(BuffRecord{0.7f})}};
    const auto back = SaveDataContainer(actor).Unbox<ActorRecord>();
    EXPECT_EQ(back.position, actor.position);
    EXPECT_EQ(back.buffs.at(0).Unbox<BuffRecord>().left, 0.7f);
    EXPECT_ANY_THROW(SaveDataContainer(true).Unbox<ActorRecord>());
}
