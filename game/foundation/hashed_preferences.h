#pragma once

// Preferences that stay readable but detect changes from outside the game: a changed value reads as `missing`.
// This keeps honest players honest but does not stop an attacker: never base an access right on it.
// Nothing is written to the disk before Preferences::Save.
namespace HashedPreferences {

void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetString(const std::string& key, const std::string& value);
int GetInt(const std::string& key, int missing = 0);
float GetFloat(const std::string& key, float missing = 0);
std::string GetString(const std::string& key, const std::string& missing = "");
bool HasKey(const std::string& key);  // true for a changed value, too
void DeleteKey(const std::string& key);

}  // namespace HashedPreferences
