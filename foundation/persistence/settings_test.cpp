/*
 * Follows one setting through a change, a repeated value and a trip through the preferences,
 * counting its signals on the way.
 */
#include "foundation/persistence/settings.h"

#include "engine/headless_scene.h"
#include "engine/storage/files.h"

#include <gtest/gtest.h>

namespace {

class Volume : public Kelvane::SettingBase<int> {
public:
    void SetDefault() override { SetValue(5); }
    void Load(const std::string& saveData) override { SetValue(std::stoi(saveData)); }
    std::string Save() const override { return std::to_string(Value()); }
};

} // namespace

TEST(Setting, TellsOfOtherValuesAndComesBackFromTheStorage) {
    const engine::TemporaryDataFolder data;
    int changes = 0;
    Volume volume;
    volume.OnChanged.Connect([&] { changes++; });
    volume.SetDefault();
    volume.SetValue(5);
    // The default took the value from 0 to 5 and raised the signal; writing 5 again did not.
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(volume.Id(), "Volume");

    Kelvane::PreferenceSettingsStorage storage;
    {
        // This scene ends with the block, so the next one has to find the value in what was saved.
        engine::HeadlessScene scene;
        storage.Set(volume.Id(), volume.Save());
        storage.Save();
    }
    engine::HeadlessScene scene;
    ASSERT_TRUE(storage.HasKey("Volume"));
    volume.Load(storage.Get("Volume"));
    // The stored "5" equals the present value, so loading it raises nothing.
    EXPECT_EQ(changes, 1);
    storage.Clear();
    EXPECT_FALSE(storage.HasKey("Volume"));
}
