/*
 * Checks that preferences survive from one object to the next on the same folder, and that a
 * damaged file costs the values but not the ability to save.
 */
#include "engine/data/Preferences.h"

#include "tests/engine/data/DataFixture.h"

namespace engine {
namespace {

using PreferencesTest = DataFixture;

TEST_F(PreferencesTest, ValuesAreKeptForTheNextRun) {
    {
        Preferences preferences(folder);
        EXPECT_EQ(preferences.GetInt("sound", 1), 1);
        preferences.SetInt("sound", 0);
        preferences.SetText("name", "Zoë");
        preferences.SetInt("old", 5);
        preferences.Delete("old");
    }
    const Preferences preferences(folder);
    EXPECT_EQ(preferences.GetInt("sound", 1), 0);
    EXPECT_EQ(preferences.GetText("name"), "Zoë");
    // A value of another kind counts as missing, so the default is returned.
    EXPECT_EQ(preferences.GetInt("name", 3), 3);
    EXPECT_FALSE(preferences.Has("old"));
    EXPECT_EQ(TakeMessages(), "");
}

TEST_F(PreferencesTest, DamagedFileIsRenamedAndValuesAreReset) {
    Write("preferences.json", "{\"sound\": 0");
    Preferences preferences(folder);
    // The text has 11 characters, so the error lies just behind them.
    EXPECT_EQ(TakeMessages(), "the preferences are lost: preferences.json:1:12: expected a comma or }");
    EXPECT_EQ(preferences.GetInt("sound", 1), 1);
    EXPECT_EQ(ReadFile(folder / "preferences.json.damaged"), "{\"sound\": 0");
    preferences.SetInt("sound", 2);
    // The first object still exists here, so the value must reach the file without waiting for its
    // destructor.
    EXPECT_EQ(Preferences(folder).GetInt("sound"), 2);
    EXPECT_EQ(TakeMessages(), "");
}

}  // namespace
}  // namespace engine
