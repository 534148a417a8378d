/*
 * Plays a cloud service on the player's own machine, with files and a database in place of a
 * network. A call that answers later asks Faults for its disturbance and hands its work to
 * Faults::Reply. Those made with Try turn a disturbance into false; those made with Ask throw, so
 * that the failure becomes the answer's error. Settings and stored files each live in one shared
 * object, and the settings are also copied to the player's folder for the next start.
 */
#include "services/cloud.h"

#include "engine/core/secrets.h"
#include "services/cloud_storage.h"
#include "services/digest.h"
#include "services/faults.h"
#include "services/game_server.h"

namespace engine::Cloud {
namespace {

std::string KeptSettings() { return Files::Folder() + "/cloud_settings.json"; }

struct State {
  std::string User;
  bool IsVerbose = false;
  // With exceptions turned off, a damaged file gives a discarded value and does not stop the
  // start.
  Json Settings = Json::parse(Files::Read(KeptSettings()).value_or("{}"), nullptr, false);
};
Static<State> s_state;

struct SharedStorage : CloudStorage {
  SharedStorage() : CloudStorage(GameServer::Folder()) {}
};
Static<SharedStorage> s_storage;

Faults::Disturbance Call(const std::string& call) {
  if (s_state->IsVerbose) Log::Info("[Cloud] {}", call);
  return Faults::Of("Cloud." + call);
}

template <class F>
Answer<bool> Try(const std::string& call, F work) {
  auto disturbance = Call(call);
  return Faults::Reply(disturbance, [=] {
    if (disturbance.IsFailing) return false;
    work();
    return true;
  });
}

template <class F>
auto Ask(const std::string& call, F work) {
  auto disturbance = Call(call);
  return Faults::Reply(disturbance, [=] {
    if (disturbance.IsFailing) throw std::runtime_error("the cloud does not answer");
    return work();
  });
}

}  // namespace

Answer<bool> Start() {
  return Try("Start", [] {});
}

void SetVerbose(bool isVerbose) { s_state->IsVerbose = isVerbose; }

Answer<std::string> PushToken() {
  return Ask("PushToken", [] { return DigestOf("push:" + Device::Id()); });
}

Answer<bool> FetchSettings() {
  return Try("FetchSettings", [] {
    s_state->Settings = Files::ReadContent("server/settings.json").value_or(Json::object());
    // The new settings are already in use here, so a copy that cannot be written does not undo the
    // fetch.
    Log::Guard("Cloud", [] { Files::Write(KeptSettings(), s_state->Settings.dump()); });
  });
}

const Json& Settings() { return s_state->Settings; }

void SetUser(const std::string& id) { s_state->User = id; }

void Report(const std::string& line) {
  std::ofstream(Files::Folder() + "/crash_reports.log", std::ios::app)
      << Clock::UtcNow().Text("yyyy-MM-ddTHH:mm:ss ") << Secrets::Masked(line) << '\n';
}

Answer<> Download(const std::string& path, const std::string& file, std::stop_token stop) {
  return Ask("Download", [=] {
    // The stop request is looked at once, before the file is read or written; a later one changes
    // nothing.
    if (stop.stop_requested()) throw std::runtime_error("the download was cancelled");
    Files::Write(file, s_storage->Read(path));
  });
}

Answer<> SetMetadata(const std::string& path, const TextMap& metadata) {
  return Ask("SetMetadata", [=] { s_storage->SetMetadata(path, metadata); });
}

Answer<TextMap> Metadata(const std::string& path) {
  return Ask("Metadata", [=] { return s_storage->Metadata(path); });
}

}  // namespace engine::Cloud
