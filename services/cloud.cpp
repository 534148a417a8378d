#include "services/cloud.h"

#include "engine/core/secrets.h"
#include "services/faults.h"

namespace engine::Cloud {
namespace {

struct State {
  std::string User;
  Json Settings = Json::object();
};
Static<State> s_state;

// Crash reports stand in a log in the player's folder.
void AppendLine(const std::string& line) {
  std::ofstream(Files::Folder() + "/crash_reports.log", std::ios::app) << line << '\n';
}

std::string StoredFile(const std::string& path) {  // what the cloud's storage holds
  auto place = std::filesystem::path(path).lexically_normal();
  if (place.empty() || place.is_absolute() || *place.begin() == "..") throw std::runtime_error("no such path: " + path);
  return Files::ContentFolder() + "/server/storage/" + place.string();
}

template <class F>
Answer<bool> Try(const std::string& call, F work) {
  auto disturbance = Faults::Of("Cloud." + call);
  return Faults::Reply(disturbance, [=] {
    if (disturbance.IsFailing) return false;
    work();
    return true;
  });
}

template <class F>
auto Ask(const std::string& call, F work) {
  auto disturbance = Faults::Of("Cloud." + call);
  return Faults::Reply(disturbance, [=] {
    if (disturbance.IsFailing) throw std::runtime_error("the cloud does not answer");
    return work();
  });
}

}  // namespace

Answer<bool> Start() {
  return Try("Start", [] {});
}

Answer<bool> FetchSettings() {
  return Try("FetchSettings", [] {
    s_state->Settings = Json::parse(Files::Read(Files::ContentFolder() + "/server/settings.json").value_or("{}"));
  });
}

std::string Setting(const std::string& key) {
  auto value = s_state->Settings.find(key);
  if (value == s_state->Settings.end()) return "";
  return value->is_string() ? value->get<std::string>() : value->dump();
}

void SetUser(const std::string& id) { s_state->User = id; }

void Report(const std::string& text, LogLevel level) {
  Log::Write(level, text);
  AppendLine(
      fmt::format("{} {} {}", Clock::UtcNow().Text("yyyy-MM-ddTHH:mm:ss"), EnumName(level), Secrets::Masked(text)));
}

Answer<> Download(const std::string& path, const std::string& file, std::stop_token stop) {
  return Ask("Download", [=] {
    if (stop.stop_requested()) throw std::runtime_error("the download was cancelled");
    auto bytes = Files::Read(StoredFile(path));
    if (!bytes) throw std::runtime_error("nothing is stored as " + path);
    Files::Write(file, *bytes);
  });
}

Answer<> SetMetadata(const std::string& path, const TextMap& metadata) {
  return Ask("SetMetadata", [=] {
    Json stored = Json::object();
    for (auto& [key, text] : metadata) stored[key] = text;
    Preferences::SetText("CloudMetadata/" + path, stored.dump());
  });
}

Answer<TextMap> Metadata(const std::string& path) {
  return Ask("Metadata", [=] {
    TextMap metadata;
    auto stored = Json::parse(Preferences::GetText("CloudMetadata/" + path, "{}"));
    for (auto& [key, text] : stored.items()) metadata[key] = text.get<std::string>();
    return metadata;
  });
}

}  // namespace engine::Cloud
