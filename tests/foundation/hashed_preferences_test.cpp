/*
 * Checks that HashedPreferences reads back what it wrote and refuses values changed behind its
 * back. Beside each value it stores the index of the key used and a check value. The tests reach
 * these through the plain Preferences.
 */
#include "game/foundation/hashed_preferences.h"

#include "tests/foundation/foundation_test.h"

namespace {

struct HashedPreferencesTest : FoundationTest {
  // The base constructor empties the folder, so the settings can only be written here, after it.
  HashedPreferencesTest() {
    std::filesystem::create_directories(Folder / "content/settings");
    Files::Write(Folder / "content/settings/hashed_preferences.json",
                 R"({"privateKey": "private", "keys": ["a", "b", "c", "d", "e", "f", "g", "h"]})");
  }
};

TEST_F(HashedPreferencesTest, ReadsWhatWasWritten) {
  for (int draw = 0; draw < 8; draw++) {
    // Each eighth picks another of the eight keys, so every key is used once.
    Random::Script({draw / 8.0});
    HashedPreferences::SetInt("Level", -draw);
    EXPECT_EQ(HashedPreferences::GetInt("Level", 9), -draw);
  }
  HashedPreferences::SetFloat("Volume", 0.5);
  EXPECT_EQ(HashedPreferences::GetFloat("Volume"), 0.5);
  HashedPreferences::SetString("Save", "{}");
  EXPECT_EQ(HashedPreferences::GetString("Save"), "{}");
  EXPECT_EQ(HashedPreferences::GetString("Other", "none"), "none");
}

TEST_F(HashedPreferencesTest, KeepsTheFormOfItsCheckValues) {
  Random::Script({2 / 8.0});
  HashedPreferences::SetFloat("Volume", 0.5);
  EXPECT_EQ(Preferences::GetInt("Volume_used_key"), 2);
  EXPECT_EQ(Preferences::GetText("Volume_encryption_check"),
            "1262fb9804438f895870efb3278bb3e1");  // of float_private_c_500
}

TEST_F(HashedPreferencesTest, RefusesValuesThatWereTamperedWith) {
  HashedPreferences::SetInt("Gems", 5);
  Preferences::SetInt("Gems", 5000);
  // The value no longer fits its check, so the default comes back. Nothing is deleted: with 5
  // restored it can be read again.
  EXPECT_EQ(HashedPreferences::GetInt("Gems", 9), 9);
  EXPECT_TRUE(HashedPreferences::HasKey("Gems"));
  Preferences::SetInt("Gems", 5);
  EXPECT_EQ(HashedPreferences::GetInt("Gems"), 5);
  // Both lie just outside the valid indexes 0 to 7.
  for (int usedKey : {-1, 8}) {
    Preferences::SetInt("Gems_used_key", usedKey);
    EXPECT_EQ(HashedPreferences::GetInt("Gems"), 0);
  }
  HashedPreferences::DeleteKey("Gems");
  for (auto key : {"Gems", "Gems_used_key", "Gems_encryption_check"}) EXPECT_FALSE(Preferences::Has(key));
}

}  // namespace
