/*
 * Tests a table of named floats and the locators that refer to one of its entries. The table is
 * read from a JSON file that the fixture writes, once for the whole run, so the tests share it and
 * each must leave its values as it found them. The fixture calls Init() on it before each test,
 * since that decides which table GlobalFloat::Instance() returns.
 */
#include "foundation/values/global_values.h"

#include "engine/content/catalogue.h"
#include "engine/headless_scene.h"
#include "engine/storage/files.h"
#include "foundation/register.h"

#include <gmock/gmock.h>

using namespace Kelvane;

struct GlobalValues : testing::Test {
    engine::HeadlessScene scene;
    // Declared after the scene, because Made() needs the scene to stand when it loads the table.
    GlobalFloat& table = Made();

    GlobalFloat& Made() {
        static GlobalFloat* table = [] {
            // This folder object lives only until the lambda returns, so the table has to be
            // loaded in here.
            const engine::TemporaryDataFolder data;
            engine::WriteFile(engine::DataFolder() / "Floats.globalFloat.json", R"({"m_values": [
                {"Name": "Id230109", "PrimaryKey": "1-1", "m_initialValue": 0.5},
                {"Name": "Fixed", "PrimaryKey": "2-2", "m_initialValue": 3, "IsReadOnly": true}
            ]})");
            RegisterFoundation();
            EXPECT_EQ(engine::Catalogue::Get().AddFolder(engine::DataFolder()), 0);
            return &engine::Catalogue::Get().Load<GlobalFloat>("Floats");
        }();
        table->Init();
        return *table;
    }

    // The game's own tables take their places again, if others have loaded them.
    static void TearDownTestSuite() {
        for (auto* other : engine::Catalogue::Get().WithLabels<GlobalFloat>({"GlobalValueGroup"}))
            other->OnLoaded();
    }
};

TEST_F(GlobalValues, ShowWhatIsAttachedThroughALocator) {
    auto& source = GlobalFloat::Instance()[GlobalFloatName::Id230109];
    const GlobalFloatLocator locator(table, source);
    // Detached by its own destruction at the end of the test, which gives the shared entry its 0.5
    // back.
    FloatAdditionModifier bonus(0.25f);
    locator.AsModifiable()->AddModifier(bonus);
    EXPECT_EQ(source.Value(), 0.75f);
    EXPECT_EQ(locator.GetValueOrDefault(), 0.75f);

    const GlobalFloatLocator fixed(table, *table.TryGetValue("Fixed"));
    EXPECT_EQ(fixed.GetValueOrDefault(), 3);
    EXPECT_EQ(fixed.AsModifiable(), nullptr);
}

TEST_F(GlobalValues, AreAbsentOrAnErrorWhenNobodyMadeThem) {
    EXPECT_EQ(table.TryGetValue(GlobalFloatName::PlayerExtraSlowDownRate), nullptr);
    EXPECT_THROW(table[GlobalFloatName::PlayerExtraSlowDownRate], std::out_of_range);

    const GlobalFloatLocator nowhere;
    EXPECT_FALSE(nowhere.IsValid() || nowhere.IsMissingReference() || nowhere.GetSource());
    EXPECT_EQ(nowhere.GetValueOrDefault(), 0);

    // The table has no such entry, so the locator reads as 0 and not as the 5 it was given.
    const GlobalFloatLocator lost(table, GlobalModifiableValue<float>(5));
    EXPECT_FALSE(lost.IsValid());
    EXPECT_TRUE(lost.IsMissingReference());
    EXPECT_EQ(lost.GetValueOrDefault(), 0);
    EXPECT_THROW(lost.GetSource(), std::out_of_range);
}

TEST_F(GlobalValues, ComeFromTheTableThatWasInitialisedLast) {
    GlobalFloat second;
    second.Init();
    EXPECT_EQ(&GlobalFloat::Instance(), &second);
    // The fixture has already initialised this table, so the call changes nothing; only after
    // OnLoaded() does Init() count again.
    table.Init(); // once is enough
    EXPECT_EQ(&GlobalFloat::Instance(), &second);
    table.OnLoaded();
    table.Init();
    EXPECT_EQ(&GlobalFloat::Instance(), &table);
}
