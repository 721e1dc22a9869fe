/*
 * Checks how table text becomes projectile rows, and how such rows become shots. The fixture
 * writes a one-row table under the real table's head, feeds it to the live ProjectileData and
 * returns the stored row, or null if it was refused. The tests then read the row, look at the last
 * log entry, or launch what is assembled from it. Added rows stay in the instance, so within a
 * test an id can be used again only if its row was refused.
 */
#include "actions/launch/fire_action_utility.h"
#include "engine/content/delimited_text.h"
#include "engine/content/text_asset.h"
#include "projectiles/table/projectile_data.h"
#include "projectiles/testing/shot_stage.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

struct ProjectileTableTest : testing::Test, ShotStage {
    using ShotStage::Run;
    using Cells = std::map<std::string, std::string>;

    // A plain bullet, but for these cells.
    const ProjectileModel* AddRow(int id, Cells cells) {
        // merge keeps keys that are already present, so the cells of the caller win over these,
        // even over the ID.
        cells.merge(Cells{{"ID", std::to_string(id)},
                          {"LogicPrefab", "Projectiles/ProLogic/Ray"},
                          {"ShellPrefab", "Projectiles/ProShell/Fang"},
                          {"ShellFeatureCode", "Bullet"}});
        // Taking the head from the real table gives the row every column the reader asks for,
        // without listing them here.
        const std::string& real = Catalogue::Get().Load<TextAsset>(ProjectileData::m_CSVPath).text;
        const auto lines = ReadDelimitedText(real, '|');
        std::string head, row;
        for (const std::string& column : lines[0]) {
            head += column + "|";
            // A column that nobody set is created as an empty string here, and so becomes a blank
            // cell.
            row += cells[column] + "|";
        }
        ProjectileData::Instance()->ParseCSV(head + "\n" + row + "\n");
        // Looks for the id that was passed, not for the ID cell. With that cell blank the row is
        // skipped and this is null.
        return ProjectileData::GetData(id);
    }

    // Clears the log as well, so the next call can't return an old message.
    static std::string TakeError() {
        const std::string text = Log::Recent().empty() ? "" : Log::Recent().back().text;
        Log::Clear();
        return text;
    }
};

} // namespace

TEST_F(ProjectileTableTest, ReadsCellsByTheirTypeAndBlankOnesAsNothing) {
    const ProjectileModel* row =
        AddRow(9001, {{"Damage", "-4"},
                      {"IsAOE", "TRUE"},
                      {"CanProBounce", "yes"},
                      {"EffectToOwnerLayer", "NULL"},
                      {"SubProIDs", "3,,5"},
                      {"SubProTriggerTypes", "ON_PRO_RECYCLE,ON_PRO_RECYCLE"},
                      {"AssignLaunchPos", "1,2"},
                      {"AssignLaunchVec", "1.5,,3,4"}});
    ASSERT_TRUE(row);
    EXPECT_EQ(row->Damage, -4);
    EXPECT_TRUE(row->IsAOE);
    EXPECT_FALSE(row->CanProBounce);
    EXPECT_EQ(row->EffectToTarget, ProjectileModel::EFFECT_TYPE::DAMAGE);
    EXPECT_EQ(row->EffectToOwnerLayer, ProjectileModel::EFFECT_TYPE::Null);
    EXPECT_EQ(row->SubProIDs, (std::vector{3, 5}));
    EXPECT_EQ(row->LaunchData.AssignLaunchPos, Vec3());
    // The empty second piece is 0 and the fourth is dropped, whereas two pieces above weren't
    // enough for a vector.
    EXPECT_EQ(row->LaunchData.AssignLaunchVec, Vec3(1.5f, 0, 3));
    // The record's own default is 3; the blank cell replaces it.
    EXPECT_EQ(row->LaunchData.ActMaxBounceTime, 0);
}

// In turn: a fraction for a whole number, a wrong case, an unknown asset, a shell used as logic, a
// wrong case in a code, a buff configure without its prefab, and a sub-projectile without its
// trigger.
TEST_F(ProjectileTableTest, FaultyRowIsNamedAndLeftOut) {
    const Cells faults[] = {{{"Damage", "1.5"}},
                            {{"EffectToTarget", "heal"}},
                            {{"ShellPrefab", "Projectiles/ProShell/Nowhere"}},
                            {{"LogicPrefab", "Projectiles/ProShell/Fang"}},
                            {{"ShellFeatureCode", "bullet"}},
                            {{"BuffFeatureCodes", "RungOut"}},
                            {{"SubProIDs", "21"}}};
    // The same id serves each time, because a refused row is never stored.
    for (const Cells& cells : faults) {
        EXPECT_FALSE(AddRow(9001, cells)) << cells.begin()->first;
        EXPECT_THAT(TakeError(), testing::HasSubstr("9001"));
    }
    // A blank id skips the row quietly; the two cases below stop the load instead, the last
    // because 21 is already taken.
    EXPECT_FALSE(AddRow(9001, {{"ID", " "}}));
    EXPECT_ANY_THROW(AddRow(9001, {{"ID", "x"}}));
    EXPECT_ANY_THROW(AddRow(21, {}));
}

TEST_F(ProjectileTableTest, RowThatContainsItselfIsAssembledWithoutItself) {
    const auto leadingTo = [](const char* id) {
        return Cells{{"SubProIDs", id},
                     {"SubProTriggerTypes", "ON_PRO_RECYCLE"},
                     {"FireActType", "SINGLE_ACT"}};
    };
    // Names 9001 before that row exists, which parsing allows. The circle closes with the next row
    // and is noticed only when the shot is assembled.
    AddRow(9002, leadingTo("9001"));
    const auto& shot = FireActionUtility::SpawnProByTemplate(*AddRow(9001, leadingTo("9002")), 0);
    EXPECT_THAT(TakeError(), testing::HasSubstr("9001 contains itself"));
    // The one entry is 9002; the 9001 inside it was dropped.
    EXPECT_EQ(shot.Find<BasicProjectile>()->OnProRecyclePAbList.size(), 1);
}

TEST_F(ProjectileTableTest, UnseenRowGetsAColliderAndHeals) {
    auto unseen = std::make_unique<ShellConfigure>();
    unseen->SetFeatureCode("Unseen");
    unseen->ProType = ShellConfigure::PRO_TYPE::NONE_VISUAL;
    unseen->Size = {4, 4, 1};
    // Has to happen before AddRow, which looks the code up while it parses. The label is the one
    // that ProjectileData searches for shell configures.
    Catalogue::Get().Add(std::move(unseen), "Unseen", {"ProShellConfigure"});
    const ProjectileModel* row = AddRow(9001, {{"LogicPrefab", "Projectiles/ProLogic/Trigger"},
                                               {"ShellFeatureCode", "Unseen"},
                                               {"EffectToTarget", "HEAL"},
                                               {"HealValue", "2.5"}});
    TestActor& patient = Foe({2, 0});
    patient.SetStructValue(90);
    Launch(*FireActionUtility::SpawnProByTemplate(*row, 0).Find<BasicProjectile>(), {0, 0});
    Run(0.5);
    EXPECT_EQ(Lost(patient), 7);
}
