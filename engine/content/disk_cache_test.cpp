#include "engine/content/disk_cache.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace engine;

TEST(DiskCache, MakesAThingOnceUntilItsTextChanges) {
    const std::string folder = testing::TempDir() + "disk_cache_test";
    std::filesystem::remove_all(folder);
    setenv("XDG_CACHE_HOME", folder.c_str(), 1);

    int made = 0;
    const auto lengthOf = [&](const std::string& text) {
        return Cached<size_t>("words/one", HashOf(text), [&] {
            made++;
            return std::vector{text.size(), text.size()};
        });
    };
    EXPECT_EQ(lengthOf("bolt"), (std::vector<size_t>{4, 4}));
    EXPECT_EQ(lengthOf("bolt"), (std::vector<size_t>{4, 4}));
    EXPECT_EQ(made, 1);
    EXPECT_TRUE(IsCached("words/one", HashOf("bolt")));
    EXPECT_FALSE(IsCached("words/one", HashOf("rocket")));
    EXPECT_EQ(lengthOf("rocket"), (std::vector<size_t>{6, 6}));
    EXPECT_EQ(made, 2);

    // A file that lost its end, as after a full disk.
    std::filesystem::resize_file(folder + "/zodirovu/words/one", 20);
    EXPECT_EQ(lengthOf("rocket"), (std::vector<size_t>{6, 6}));
    EXPECT_EQ(made, 3);
    unsetenv("XDG_CACHE_HOME");
}
