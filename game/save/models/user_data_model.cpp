/*
 * Keeps the player's settings, counters and the chain of runs that led to this save. Most setters
 * report a change only if the value differs; the counters report each call. BeginRun links a new
 * run to the one on the server and remembers how earlier runs ended, with one entry for each
 * device.
 */
#include "game/save/models/user_data_model.h"

#include "game/save/backend_facade.h"
#include "game/server/backend_extension.h"

UserDataModel::UserDataModel() : Language(BackendExtension::ToCountryCode(Device::Language())) {}

void UserDataModel::Store(SaveFields& save) {
  save("lang", Language, "vsn", Version, "c_flgs", _configFlags);
  save("run", Run, "run_bf", RunBefore, "cf_bf", CafeBefore, "run_ends", RunEnds, "sec", SecondsPlayed);
  save("l_bcol", LogoBackColor, "l_scol", LogoSymbolColor, "l_sym", LogoSymbol, "stat", _statistic);
}

int UserDataModel::Statistic(int key) const {
  // Find leaves the map alone, where the [] operator would add an entry for a key that was merely
  // asked for.
  auto count = _statistic.Find(key);
  return count ? *count : 0;
}

void UserDataModel::SetLanguage(const std::string& code) {
  // The exchange returns the old code, so the new one is already in place when the two are
  // compared.
  if (std::exchange(Language, code) != code) Changed();
}

void UserDataModel::SetVersion(const std::string& version) {
  if (std::exchange(Version, version) != version) Changed();
}

void UserDataModel::AddConfigFlag(const std::string& flag) {
  if (_configFlags.insert(flag).second) Changed(true);
}

void UserDataModel::RemoveConfigFlag(const std::string& flag) {
  if (_configFlags.erase(flag)) Changed(true);
}

void UserDataModel::SetLogo(int backColorIndex, int symbolColorIndex, int symbolIndex) {
  std::tuple logo(backColorIndex, symbolColorIndex, symbolIndex);
  // The three parts are compared and set together, so a new logo raises one event, not three.
  if (std::tie(LogoBackColor, LogoSymbolColor, LogoSymbol) == logo) return;
  std::tie(LogoBackColor, LogoSymbolColor, LogoSymbol) = logo;
  Changed(false, ChangeEventType::Logo);
}

void UserDataModel::AddStatistic(int key, int value) {
  _statistic[key] += value;
  Changed();
}

void UserDataModel::AddSecondsPlayed(int seconds) {
  SecondsPlayed += seconds;
  Changed();
}

// The name of a run includes the device, because two devices may start at the same time.
void UserDataModel::BeginRun(const RunEnd& onDevice, const RunEnd& onServer) {
  NoteEnd(onServer);
  NoteEnd(onDevice);  // the last of two runs on this device stays, because the next start may still read its save
  RunBefore = onServer.Run;
  CafeBefore = onServer.Cafe;
  Run = fmt::format("{}/{}", Device::Id(), BackendFacade::GetServerTimeString());
}

void UserDataModel::NoteEnd(const RunEnd& end) {
  // An empty name means that there is no run to note, and the entries stay as they are.
  if (end.Run.empty()) return;
  auto deviceOf = [](const std::string& run) { return run.substr(0, run.find('/')); };
  // The device is the text before the first slash. Noting "A/12" removes "A/10" but leaves "B/11".
  std::erase_if(RunEnds, [&](auto& other) { return deviceOf(other.first) == deviceOf(end.Run); });
  RunEnds[end.Run] = end.Cafe;
}
