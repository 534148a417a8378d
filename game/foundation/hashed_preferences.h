#pragma once

// Preferences that stay readable but notice a change from outside the game: such a value reads as `missing`.
// This keeps honest players honest and proves nothing against an attacker: never decide an access right by it.
// Nothing is on the disk before Preferences::Save.
namespace HashedPreferences {

void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetString(const std::string& key, const std::string& value);
int GetInt(const std::string& key, int missing = 0);
float GetFloat(const std::string& key, float missing = 0);
std::string GetString(const std::string& key, const std::string& missing = "");
bool HasKey(const std::string& key);  // also of a changed value
void DeleteKey(const std::string& key);

}  // namespace HashedPreferences
