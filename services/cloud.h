#pragma once

// The cloud suite: settings from afar, crash reports and stored files.
namespace engine::Cloud {

Answer<bool> Start();

// Settings.
Answer<bool> FetchSettings();
std::string Setting(const std::string& key);

// Crash reports.
void SetUser(const std::string& id);
void Report(const std::string& text, LogLevel level = LogLevel::Error);

// Stored files.
Answer<> Download(const std::string& path, const std::string& file, std::stop_token stop = {});
Answer<> SetMetadata(const std::string& path, const TextMap& metadata);
Answer<TextMap> Metadata(const std::string& path);

}  // namespace engine::Cloud
