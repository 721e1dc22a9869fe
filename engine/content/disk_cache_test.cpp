/*
 * Checks that Cached makes a thing once, makes it anew when its text has changed or its file is
 * damaged, and stays in its folder. The fixture points XDG_CACHE_HOME into a temporary data
 * folder. LengthOf counts in made how often the maker ran, which is how the tests tell a hit from
 * a miss.
 */
#include "engine/content/disk_cache.h"

#include "engine/storage/files.h"

#include <gtest/gtest.h>

using namespace engine;
namespace fs = std::filesystem;

struct DiskCache : testing::Test {
    TemporaryDataFolder data;
    // Members are set up in this order, so DataFolder() is asked only after the temporary folder
    // is there.
    const fs::path caches = DataFolder() / "caches";
    int made = 0;

    DiskCache() { setenv("XDG_CACHE_HOME", caches.c_str(), 1); }
    ~DiskCache() override { unsetenv("XDG_CACHE_HOME"); }

    std::vector<size_t> LengthOf(const std::string& text, const std::string& name = "words/one") {
        return Cached<size_t>(name, HashOf(text), [&] {
            made++;
            return std::vector{text.size(), text.size()};
        });
    }
    fs::path OnlyFile() const {
        // Takes the first entry it meets, so something must have been cached before.
        const fs::path ofThisProgram = fs::directory_iterator(caches)->path();
        return fs::directory_iterator(ofThisProgram)->path();
    }
};

TEST_F(DiskCache, MakesAThingOnceUntilItsTextChanges) {
    EXPECT_EQ(LengthOf("bolt"), (std::vector<size_t>{4, 4}));
    EXPECT_EQ(LengthOf("bolt"), (std::vector<size_t>{4, 4}));
    EXPECT_EQ(made, 1);
    EXPECT_TRUE(IsCached("words/one", HashOf("bolt")));
    EXPECT_FALSE(IsCached("words/one", HashOf("rocket")));
    EXPECT_EQ(LengthOf("rocket"), (std::vector<size_t>{6, 6}));
    EXPECT_EQ(made, 2);
}

TEST_F(DiskCache, MakesAnewWhatADiskHasDamaged) {
    LengthOf("rocket");
    // Shorter than the 24 bytes of the header, which then can't be read.
    fs::resize_file(OnlyFile(), 20); // as after a full disk
    EXPECT_EQ(LengthOf("rocket"), (std::vector<size_t>{6, 6}));
    EXPECT_EQ(made, 2);

    std::string bytes = ReadFile(OnlyFile());
    // Header and size still fit, so only the checksum can find this.
    bytes.back() ^= 1;
    WriteFile(OnlyFile(), bytes);
    EXPECT_EQ(LengthOf("rocket"), (std::vector<size_t>{6, 6}));
    EXPECT_EQ(made, 3);
    LengthOf("rocket");
    EXPECT_EQ(made, 3);
}

TEST_F(DiskCache, KeepsToItsFolderWhateverAThingIsCalled) {
    const fs::path precious = DataFolder() / "precious.txt";
    WriteFile(precious, "dear diary");
    for (const std::string& name : {std::string("../../precious.txt"), precious.string()}) {
        LengthOf("bolt", name);
        LengthOf("bolt", name);
    }
    // One making for each name: the second call of each was a hit, and the two names don't share a
    // file.
    EXPECT_EQ(made, 2);
    EXPECT_EQ(ReadFile(precious), "dear diary");
}
