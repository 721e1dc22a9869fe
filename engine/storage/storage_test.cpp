/*
 * Checks that files are replaced whole and that a lock on them is noticed, then that preferences
 * last from one run to the next. SavedPreferences keeps one data folder for a test, and each Start
 * builds a fresh scene over it, so what the preferences save as they are destroyed is what the
 * next Start reads. Errors that a test provokes are counted and then cleared, since the test
 * listener turns those left in the log into failures.
 */
#include "engine/base/log.h"
#include "engine/headless_scene.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <unistd.h>

using namespace engine;
namespace fs = std::filesystem;

TEST(Files, AreReplacedWholeAndLeaveNothingBesideThem) {
    const TemporaryDataFolder data;
    const fs::path file = DataFolder() / "Save" / "a.sav";
    WriteFile(file, "long old text");
    // The length is given because the text begins with a zero byte, where a plain literal would
    // end.
    WriteFile(file, std::string_view("\0\xff", 2));
    EXPECT_EQ(ReadFile(file), std::string("\0\xff", 2));

    fs::create_directories(DataFolder() / "Save" / "taken" / "x");
    EXPECT_THROW(WriteFile(DataFolder() / "Save" / "taken", "text"), fs::filesystem_error);
    EXPECT_THROW(ReadFile(DataFolder() / "absent"), fs::filesystem_error);
    EXPECT_THROW(ReadFile(DataFolder()), fs::filesystem_error); // opens, but can't be read
    // The file and the folder "taken" remain: the failed write has left nothing either.
    EXPECT_EQ(std::distance(fs::directory_iterator(file.parent_path()), {}), 2);
}

TEST(Files, TellWhetherSomebodyHoldsThem) {
    const TemporaryDataFolder data;
    const fs::path file = DataFolder() / "a.sav";
    EXPECT_FALSE(IsLocked(file));
    WriteFile(file, "text");
    // flock ties the lock to this opening of the file, not to the process, so one process can be
    // both holder and asker.
    const int holder = open(file.c_str(), O_RDONLY);
    flock(holder, LOCK_EX);
    EXPECT_TRUE(IsLocked(file));
    close(holder);
    EXPECT_FALSE(IsLocked(file));
}

struct SavedPreferences : testing::Test {
    TemporaryDataFolder data;

    // The program starts, does this and ends.
    template <class Use> void Start(Use use) {
        HeadlessScene scene;
        use(scene.world.Get<Preferences>());
    }
};

TEST_F(SavedPreferences, OutliveTheProgram) {
    Start([](Preferences& preferences) {
        EXPECT_FALSE(preferences.Has("Language"));
        EXPECT_EQ(preferences.Get("Language"), "");
        preferences.Set("Language", "{\"text\": \"日本語\"}\n");
        // Get can't tell an empty text from an absent one; Has must.
        preferences.Set("Empty", "");
    });
    Start([](Preferences& preferences) {
        EXPECT_EQ(preferences.Get("Language"), "{\"text\": \"日本語\"}\n");
        EXPECT_TRUE(preferences.Has("Empty"));
        preferences.Clear();
    });
    Start([](Preferences& preferences) { EXPECT_FALSE(preferences.Has("Language")); });
}

TEST_F(SavedPreferences, AreWrittenLaterWhenThatFailsAtFirst) {
    const std::filesystem::path inTheWay = DataFolder() / "preferences.json";
    Start([&](Preferences& preferences) {
        // Made only after the start, so that loading doesn't meet it.
        std::filesystem::create_directory(inTheWay);
        preferences.Set("Language", "ja");
        preferences.Save();
        EXPECT_EQ(Log::ErrorCount(), 1);
        Log::Clear();
        // The save at the end of this run now finds the way free, and the change must still be
        // pending.
        std::filesystem::remove(inTheWay);
    });
    Start([](Preferences& preferences) { EXPECT_EQ(preferences.Get("Language"), "ja"); });
}

TEST_F(SavedPreferences, StartAnewWhenTheirFileIsDamagedAndKeepIt) {
    const std::string deep = std::string(200000, '[') + std::string(200000, ']');
    // Cut off, empty, a number for a text, a list for an object, and nested too deep to read by
    // plain recursion.
    for (const char* damaged :
         {"{\"Language\": \"ja", "", "{\"Language\": 3}", "[1]", deep.c_str()}) {
        WriteFile(DataFolder() / "preferences.json", damaged);
        Start([](Preferences& preferences) {
            EXPECT_FALSE(preferences.Has("Language"));
            preferences.Set("Language", "en");
        });
        // Counted after the scene has ended, so the save must have gone without an error of its
        // own.
        EXPECT_EQ(Log::ErrorCount(), 1) << damaged;
        Log::Clear();
        EXPECT_EQ(ReadFile(DataFolder() / "preferences.json.damaged"), damaged);
        Start([](Preferences& preferences) { EXPECT_EQ(preferences.Get("Language"), "en"); });
    }
}
