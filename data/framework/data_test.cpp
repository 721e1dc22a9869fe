/*
 * Tests the start-up of data components, the reading of tables and the texts that follow the
 * language. The start-up and language tests run in a headless scene and advance its frames by
 * hand, so the numbers given to Frames decide which loads have ended at a check. The table tests
 * parse JSON directly and need no scene.
 */
#include "data/framework/data_base.h"
#include "data/framework/table_loading.h"
#include "engine/base/log.h"
#include "engine/headless_scene.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace Kelvane::Data;
using engine::Task;
using testing::ElementsAre;

namespace {

// Each number makes a class of its own, and so a separate Instance. A load can be made to run a
// callback, wait some frames and then throw, in that order.
template <int number> class Table : public Data<Table<number>> {
public:
    int frames = 0;
    const char* problem = nullptr;
    std::function<void()> whileLoading;

protected:
    Task<> InitializeAsyncImpl() override {
        if (whileLoading) whileLoading();
        for (int i = 0; i < frames; i++) co_await engine::NextFrame();
        if (problem) throw std::runtime_error(problem);
    }
};

struct Row : Record<Row> {
    int price = 0;
    static void Describe(engine::Fields<Row>& fields) {
        fields.Base<DataRecord>();
        fields.Add<&Row::price>();
    }
};

// Stays abstract, as it doesn't override Class, so a DataTable of it holds owned pointers and its
// JSON rows name their class.
struct Piece : DataRecord {
    static void Describe(engine::Fields<Piece>& fields) { fields.Base<DataRecord>(); }
};
struct Blade : Record<Blade, Piece> {};
struct Shield : Record<Shield, Piece> {};

template <class T> std::unique_ptr<DataTable<T>> TableOf(const char* json) {
    auto table = std::make_unique<DataTable<T>>();
    engine::ReadRecord(*table, engine::Json::parse(json));
    return table;
}

} // namespace

struct StartUp : testing::Test {
    engine::HeadlessScene scene;
    int allDone = 0;
    StartUp() {
        DataBase::OnAllDone().Connect([this] { allDone++; });
        scene.Add<Table<1>>();
        scene.Add<Table<2>>();
        scene.Add<Table<3>>().frames = 60;
        scene.Add<Table<4>>();
    }
};

TEST_F(StartUp, GoesOnOnceWhenAllTablesAreThere) {
    DataBase::Initialize();
    scene.Frames(30);
    // Tables 1, 2 and 4 are done while 3 still waits for its 60 frames: 3 / 4.
    EXPECT_EQ(DataBase::TotalProgress(), 0.75f);
    scene.Frames(60);
    EXPECT_EQ(DataBase::TotalProgress(), 1);
    EXPECT_EQ(allDone, 1);
}

TEST_F(StartUp, StopsAtATableThatFailsAndNamesIt) {
    Table<4>::Instance().problem = "no such asset";
    DataBase::Initialize();
    scene.Frames(30);
    // Tables 1 and 2 are done, 4 has thrown and 3 is waiting: 2 / 4. Later 3 ends as well, which
    // gives 3 / 4 but no signal.
    EXPECT_EQ(DataBase::TotalProgress(), 0.5f);
    scene.Frames(60);
    EXPECT_EQ(DataBase::TotalProgress(), 0.75f);
    EXPECT_EQ(allDone, 0);
    ASSERT_EQ(DataBase::Failures().size(), 1u);
    EXPECT_EQ(DataBase::Failures()[0].taskId, "Table<4>");
    EXPECT_EQ(DataBase::Failures()[0].message, "no such asset");
    EXPECT_EQ(engine::Log::ErrorCount(), 1);
    engine::Log::Clear();
}

TEST_F(StartUp, LoadsWhatIsAskedForLaterAndIgnoresDuplicates) {
    DataBase::Initialize();
    scene.Frames(90);
    engine::Ref duplicate = &scene.Add<Table<1>>();
    auto& late = Table<5>::Instance();
    EXPECT_EQ(late.Object().Name(), "Table<5>");
    // Four of five are done. The duplicate left OnCreate before it could enter the list; had it
    // been counted, this would be 4 / 6.
    EXPECT_EQ(DataBase::TotalProgress(), 0.8f);
    scene.Frames(2);
    EXPECT_EQ(DataBase::TotalProgress(), 1);
    EXPECT_EQ(duplicate, nullptr);
}

TEST_F(StartUp, LoadsOnceWhatATableAsksForWhileItLoads) {
    int loads = 0;
    Table<1>::Instance().whileLoading = [&] {
        // Table 6 is created during the start, so it isn't in the list that Initialize copied and
        // loads on the next frame. That delay lets the callback be set before the load runs.
        Table<6>::Instance().whileLoading = [&] { loads++; };
        Table<7>::Instance();
    };
    DataBase::Initialize();
    scene.Frames(90);
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(DataBase::TotalProgress(), 1);
}

TEST(DataTables, GiveTheirLiveRowsInOrder) {
    // The banned row 10 is skipped before the check for duplicates, so the later live 10 is
    // accepted and comes last.
    const auto table = TableOf<Row>(R"({"records": [
        {"id": 30, "price": 3}, {"id": 10, "isBanned": true}, {"id": 20}, {"id": 10}]})");
    const auto rows = table->ToDictionary<Row>();
    EXPECT_THAT(rows.Keys(), ElementsAre(30u, 20u, 10u));
    EXPECT_EQ(rows.At(30)->price, 3);
    EXPECT_THROW(TableOf<Row>(R"({"records": [{"id": 1}, {"id": 1}]})")->ToDictionary<Row>(),
                 std::runtime_error);
}

TEST(DataTables, HoldRowsOfSeveralClasses) {
    engine::RegisterClasses<Blade, Shield>();
    const auto table =
        TableOf<Piece>(R"({"records": [{"is": "Shield", "id": 1}, {"is": "Blade", "id": 2}]})");
    const auto pieces = table->ToDictionary<Piece>();
    EXPECT_TRUE(dynamic_cast<const Shield*>(pieces.At(1)));
    EXPECT_TRUE(dynamic_cast<const Blade*>(pieces.At(2)));
    // Row 1 is a Shield, so the cast to Blade fails and no dictionary is made at all.
    EXPECT_THROW(table->ToDictionary<Blade>(), std::runtime_error);
}

struct LocalizedTexts : testing::Test {
    engine::HeadlessScene scene;
    engine::Localization& languages = scene.world.Get<engine::Localization>();
    LocalizedTexts() {
        auto& catalogue = engine::Catalogue::Get();
        // The catalogue may still hold the table from an earlier test.
        if (!catalogue.Has("Texts/Greetings"))
            catalogue.Add(std::make_unique<engine::LocalizedTable>(
                              engine::LocalizedTable::Rows{{"hello", {"你好", "やあ", "hello"}}}),
                          "Texts/Greetings");
        languages.SetStartupChoice([](auto) { return "en"; });
    }
};

TEST_F(LocalizedTexts, FollowTheLanguageThatWasChosenLast) {
    StringTableLoader texts;
    EXPECT_THROW(texts["hello"], std::out_of_range);
    int changes = 0;
    texts.OnChanged.Connect([&](const auto&) { changes++; });
    const auto built = texts.BuildAsync("Greetings");
    scene.Frames(5);
    ASSERT_TRUE(built.IsDone());
    EXPECT_EQ(texts["hello"], "hello");
    EXPECT_EQ(texts.TryGetValue("bye"), nullptr);

    languages.Select("ja");
    EXPECT_EQ(texts["hello"], "hello"); // until the others are there
    // Selected before the load of ja has ended, which makes that load obsolete: it neither
    // replaces the texts nor raises OnChanged. The first build raises nothing either, hence one
    // change in all.
    languages.Select("zh-Hans");
    scene.Frames(5);
    EXPECT_EQ(texts["hello"], "你好");
    EXPECT_EQ(changes, 1);
}

// Has no expectations and passes when nothing touches the destroyed loader. The load of ja is
// pending when the owner goes, so its coroutine must notice the empty Ref after the await, and the
// later choice of en must find no connection left.
TEST_F(LocalizedTexts, EndWithTheirOwner) {
    auto texts = std::make_unique<StringTableLoader>();
    texts->BuildAsync("Greetings");
    scene.Frames(5);
    languages.Select("ja");
    texts.reset();
    scene.Frames(5);
    languages.Select("en");
    scene.Frames(5);
}
