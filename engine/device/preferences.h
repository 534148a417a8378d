#pragma once

// Small values that stay on the device. A missing one, or one of another kind, gives `missing`.
namespace engine::Preferences {

int GetInt(const std::string& key, int missing = 0);
float GetFloat(const std::string& key, float missing = 0);
std::string GetText(const std::string& key, const std::string& missing = "");

void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetText(const std::string& key, const std::string& value);

bool Has(const std::string& key);
void Delete(const std::string& key);
void DeleteAll();

// Each frame with changes is written as one transaction, on a worker thread. The answer comes once everything is on the
// disk.
Answer<> Save();

// For Program.
void Open(const std::string& folder);
void Close();

}  // namespace engine::Preferences
