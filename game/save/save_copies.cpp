#include "game/save/save_copies.h"

#include "services/game_server.h"

#include "game/foundation/crash_log.h"
#include "game/foundation/hashed_preferences.h"
#include "game/save/backend_facade.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_migration.h"

namespace SaveCopies {
namespace {

// ---- one table

struct Copy {
  std::shared_ptr<SaveDataModel> Model;  // with the values of a new player where nothing could be read
  std::string Damage = {};
  bool IsReadable = true;

  bool HasProgress() const { return Damage.empty() && !Model->SavedAt.empty(); }
};

constexpr auto ChangedFromOutside = "it was changed from outside";

Copy Read(SaveDataName name, const Json& row) {
  auto model = MakeSaveDataModel(name);
  try {
    model->Construct(row);
  } catch (const std::exception& error) {
    return {MakeSaveDataModel(name), error.what(), false};
  }
  return {model};
}

Copy ReadFromDevice(SaveDataName name) {
  if (!HashedPreferences::HasKey(EnumName(name))) return {MakeSaveDataModel(name)};
  auto text = HashedPreferences::GetString(EnumName(name));
  if (text.empty()) return {MakeSaveDataModel(name), ChangedFromOutside};
  return Read(name, Json::parse(text, nullptr, false));
}

Copy ReadFromServer(SaveDataName name, const std::vector<LoadPayload>& rows) {
  auto row = std::ranges::find(rows, EnumName(name), &LoadPayload::TableName);
  if (row == rows.end()) return {MakeSaveDataModel(name)};
  auto copy = Read(name, row->LoadedData);
  copy.Model->RowInDate = row->RowInDate;
  auto mark = row->LoadedData.find(DamagedRowMark);
  if (mark == row->LoadedData.end()) return copy;
  if (copy.Damage.empty()) copy.Damage = ChangedFromOutside;
  if (mark->is_string()) copy.IsReadable = false;  // all that is left of it is a text
  return copy;
}

// ---- all tables of a player

struct State {
  const char* Place;
  OrderedMap<SaveDataName, Copy> Tables = {};

  const UserDataModel& User() const { return static_cast<UserDataModel&>(*Tables.at(SaveDataName::UserData).Model); }
  bool IsWhole() const {
    return std::ranges::all_of(Tables, [](auto& table) { return table.second.Damage.empty(); });
  }
  const SaveDataModel* LatestTable() const {  // none without progress
    const SaveDataModel* latest = nullptr;
    for (auto& [name, copy] : Tables)
      if (copy.HasProgress() && (!latest || copy.Model->HasHigherPriorityThan(*latest))) latest = copy.Model.get();
    return latest;
  }

  void Verify() {
    if (SaveDataMigrationUtil::HasRetiredIds(User().Version)) return;
    for (auto& [name, copy] : Tables) {
      try {
        copy.Model->Verify();
      } catch (const std::exception& error) {
        copy.Damage = error.what();
      }
    }
  }
  // A device writes all tables together.
  void FindLost(const State& other) {
    if (!LatestTable()) return;
    for (auto& [name, copy] : Tables)
      if (copy.Model->SavedAt.empty() && copy.Damage.empty() && other.Tables.at(name).HasProgress())
        copy.Damage = "it is gone";
  }
};

bool HasAnotherDeviceSaved(const State& device, const State& server) {
  auto& run = server.User().Run;  // older versions noted none
  return !run.empty() && run != device.User().Run && run != device.User().RunBefore;
}

// Equal stamps are those of one save. The device's copy is taken then: its check value vouches for every number in it.
bool IsDeviceLater(const State& device, const State& server) {
  auto ours = device.LatestTable(), theirs = server.LatestTable();
  return ours && !(theirs && theirs->HasHigherPriorityThan(*ours)) && !HasAnotherDeviceSaved(device, server);
}

bool IsDeviceBetter(const State& device, const State& server) {
  bool isDeviceGood = device.IsWhole() && device.LatestTable();
  bool isServerGood = server.IsWhole() && server.LatestTable();
  return isDeviceGood == isServerGood ? IsDeviceLater(device, server) : isDeviceGood;
}

void Report(const State& state, SaveDataName table, const std::string& damage) {
  CrashLog::LogCrashReportException(
      fmt::format("[SaveCopies] The {}'s copy of {} is damaged: {}", state.Place, EnumName(table), damage));
}

// Where both copies are damaged, each lends the other what is whole.
std::shared_ptr<SaveDataModel> Take(SaveDataName table, const State& better, const State& other) {
  auto* kept = &better.Tables.at(table);
  auto* dropped = &other.Tables.at(table);
  if (!kept->Damage.empty()) {
    if (!dropped->HasProgress()) throw NoGoodCopy(table, kept->Damage);
    std::swap(kept, dropped);
  }
  if (dropped->Damage.empty()) kept->Model->TakeFrom(*dropped->Model);
  dropped->Model->Dispose();
  return kept->Model;
}

}  // namespace

NoGoodCopy::NoGoodCopy(SaveDataName table, const std::string& why)
    : runtime_error(fmt::format("{} is damaged: {}", EnumName(table), why)), Table(table) {}

Choice Choose(const std::vector<LoadPayload>& serverRows) {
  State device{"device"}, server{"server"};
  for (auto name : EnumValues<SaveDataName>()) {
    device.Tables[name] = ReadFromDevice(name);
    server.Tables[name] = ReadFromServer(name, serverRows);
  }
  device.Verify();
  server.Verify();
  device.FindLost(server);

  bool isDevice = IsDeviceBetter(device, server), isDeviceLater = IsDeviceLater(device, server);
  auto runBefore = server.User().Run;
  Log::Info("[SaveCopies] The {}'s copy is taken", isDevice ? device.Place : server.Place);
  Choice choice;
  if (auto latest = (isDevice ? device : server).LatestTable()) choice.SavedAt = latest->SavedAtTime();
  for (auto name : EnumValues<SaveDataName>()) {
    auto& model = choice.Tables.emplace_back(isDevice ? Take(name, device, server) : Take(name, server, device));
    auto& row = server.Tables.at(name);
    model->RowInDate = row.Model->RowInDate;
    if (!row.Damage.empty()) choice.DamagedRows.insert(name);
    if (!row.IsReadable || (!row.Damage.empty() && !isDeviceLater))
      choice.DoubtfulRows[EnumName(name)] =
          std::ranges::find(serverRows, EnumName(name), &LoadPayload::TableName)->LoadedData;
    for (auto state : {&device, &server})
      if (auto& damage = state->Tables.at(name).Damage; !damage.empty()) Report(*state, name, damage);
  }
  auto& user = static_cast<UserDataModel&>(*choice.Tables[static_cast<size_t>(SaveDataName::UserData)]);
  user.RunBefore = runBefore;
  user.Run = BackendFacade::GetServerTimeString();
  return choice;
}

}  // namespace SaveCopies
