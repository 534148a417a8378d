#include "game/save/save_copies.h"

#include "services/game_server.h"

#include "game/foundation/crash_log.h"
#include "game/foundation/hashed_preferences.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_data_migration.h"

namespace SaveCopies {
namespace {

struct Copy {
  std::shared_ptr<SaveDataModel> Model;  // with the values of a new player where nothing could be read
  std::string Damage;

  bool HasProgress() const { return Damage.empty() && !Model->SavedAt.empty(); }
};

Copy Read(SaveDataName name, const Json& row) {
  auto model = MakeSaveDataModel(name);
  try {
    model->Construct(row);
  } catch (const std::exception& error) {
    return {MakeSaveDataModel(name), error.what()};
  }
  return {model};
}

Copy ReadFromDevice(SaveDataName name) {
  if (!HashedPreferences::HasKey(EnumName(name))) return {MakeSaveDataModel(name)};
  auto text = HashedPreferences::GetString(EnumName(name));
  if (text.empty()) return {MakeSaveDataModel(name), "it was changed from outside"};
  return Read(name, Json::parse(text, nullptr, false));
}

// A row that cannot be read may be later than the device's copy, so that nothing may take its place.
Copy ReadFromServer(SaveDataName name, const std::vector<LoadPayload>& rows) {
  auto row = std::ranges::find(rows, EnumName(name), &LoadPayload::TableName);
  if (row == rows.end()) return {MakeSaveDataModel(name)};
  auto copy = Read(name, row->LoadedData);
  if (!copy.Damage.empty()) throw NoGoodCopy(name, copy.Damage);
  if (row->LoadedData.contains(DamagedRowMark)) copy.Damage = "it was changed from outside";
  return copy;
}

void Verify(Copy& copy) {
  try {
    copy.Model->Verify();
  } catch (const std::exception& error) {
    copy.Damage = error.what();
  }
}

// Equal stamps are those of one save. The device's copy is taken then: its check value vouches for every number in it.
bool IsDeviceLater(const Copy& device, const Copy& server) {
  return device.HasProgress() && !server.Model->HasHigherPriorityThan(*device.Model);
}

bool IsDeviceBetter(SaveDataName name, const Copy& device, const Copy& server) {
  if (device.Damage.empty() && server.Damage.empty()) return IsDeviceLater(device, server);
  bool isDeviceGood = device.Damage.empty();
  auto& damage = isDeviceGood ? server.Damage : device.Damage;
  if (!(isDeviceGood ? device : server).HasProgress()) throw NoGoodCopy(name, damage);
  CrashLog::LogCrashReportException(fmt::format("[SaveCopies] The {}'s copy of {} is damaged: {}",
                                                isDeviceGood ? "server" : "device", EnumName(name), damage));
  return isDeviceGood;
}

std::shared_ptr<SaveDataModel> ResolveTable(SaveDataName name, const std::vector<LoadPayload>& rows, bool verifies) {
  auto device = ReadFromDevice(name);
  auto server = ReadFromServer(name, rows);
  if (verifies) {
    Verify(device);
    Verify(server);
  }
  bool isDevice = IsDeviceBetter(name, device, server);
  auto kept = isDevice ? device.Model : server.Model;
  auto dropped = isDevice ? server.Model : device.Model;
  kept->RowInDate = server.Model->RowInDate;
  kept->TakeFrom(*dropped);
  dropped->Dispose();
  Log::Info("[SaveCopies] {} taken from the {}", EnumName(name), isDevice ? "device" : "server");
  return kept;
}

}  // namespace

NoGoodCopy::NoGoodCopy(SaveDataName table, const std::string& why)
    : runtime_error(fmt::format("{} is damaged: {}", EnumName(table), why)), Table(table) {}

std::vector<std::shared_ptr<SaveDataModel>> Resolve(const std::vector<LoadPayload>& serverRows) {
  auto user = ResolveTable(SaveDataName::UserData, serverRows, true);
  bool verifies = !SaveDataMigrationUtil::HasRetiredIds(static_cast<UserDataModel&>(*user).Version);
  std::vector<std::shared_ptr<SaveDataModel>> models;
  for (auto name : EnumValues<SaveDataName>())
    models.push_back(name == SaveDataName::UserData ? user : ResolveTable(name, serverRows, verifies));
  return models;
}

}  // namespace SaveCopies
