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
  std::shared_ptr<SaveDataModel> Model;  // with the values of a new player if nothing could be read
  std::string Damage = {};
  bool IsReadable = true;

  bool HasProgress() const { return Damage.empty() && !Model->SavedAt.empty(); }
};

constexpr auto ChangedFromOutside = "it was changed from outside";

// A newer version of the game may have saved things that this one does not know. That is not damage.
void RefuseNewer(const Json& row) {
  auto version = row.find("vsn");
  if (row.contains(DamagedRowMark) || version == row.end() || !version->is_string()) return;
  if (SaveDataMigrationUtil::IsOfNewerGame(*version)) throw OfNewerGame();
}

Copy Read(SaveDataName name, const Json& row) {
  if (name == SaveDataName::UserData) RefuseNewer(row);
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
  if (mark->is_string()) copy.IsReadable = false;  // only its text is left
  return copy;
}

// ---- all tables of a player

struct State {
  const char* Place;
  OrderedMap<SaveDataName, Copy> Tables = {};

  template <class Table>
  Table& Get(SaveDataName name) const {
    return static_cast<Table&>(*Tables.at(name).Model);
  }
  const UserDataModel& User() const { return Get<UserDataModel>(SaveDataName::UserData); }
  CafeSummary Cafe() const {
    return {Get<CafeDataModel>(SaveDataName::CafeData), Get<ResourceDataModel>(SaveDataName::ResourceData), User()};
  }
  RunEnd End() const { return {User().Run, Cafe()}; }
  bool IsWhole() const {
    return std::ranges::all_of(Tables, [](auto& table) { return table.second.Damage.empty(); });
  }
  const SaveDataModel* LatestTable() const {  // null without progress
    const SaveDataModel* latest = nullptr;
    for (auto& [name, copy] : Tables)
      if (copy.HasProgress() && (!latest || copy.Model->HasHigherPriorityThan(*latest))) latest = copy.Model.get();
    return latest;
  }
  DateTime SavedAt() const {
    auto latest = LatestTable();
    return latest ? latest->SavedAtTime() : DateTime();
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
  // A device writes all tables together, so if only some are missing, they were lost.
  void FindLost(const State& other) {
    if (!LatestTable()) return;
    for (auto& [name, copy] : Tables)
      if (copy.Model->SavedAt.empty() && copy.Damage.empty() && other.Tables.at(name).HasProgress())
        copy.Damage = "it is gone";
  }
};

bool HasAnotherDeviceSaved(const State& device, const State& server) {
  auto& run = server.User().Run;  // older versions did not store it
  return !run.empty() && run != device.User().Run && run != device.User().RunBefore;
}

// Equal time stamps come from one save. Then the device's copy is used: its check value covers every number in it.
bool IsDeviceLater(const State& device, const State& server) {
  auto ours = device.LatestTable(), theirs = server.LatestTable();
  return ours && !(theirs && theirs->HasHigherPriorityThan(*ours)) && !HasAnotherDeviceSaved(device, server);
}

// The state of the cafe when another device continued from it.
const CafeSummary& PartingOf(const State& device, const State& server) {
  auto& ends = server.User().RunEnds;
  auto end = ends.find(device.User().Run);
  return end == ends.end() ? device.User().CafeBefore : end->second;
}

// Returns none if both devices have continued since they parted: then only the player can say which cafe to keep.
std::optional<bool> IsDeviceBetter(const State& device, const State& server) {
  bool isDeviceGood = device.IsWhole() && device.LatestTable();
  bool isServerGood = server.IsWhole() && server.LatestTable();
  if (isDeviceGood != isServerGood) return isDeviceGood;
  if (!isDeviceGood || !HasAnotherDeviceSaved(device, server)) return IsDeviceLater(device, server);
  auto& parting = PartingOf(device, server);
  bool isOfOlderGame = server.User().Run.find('/') == std::string::npos;
  if (parting.Cafes == 0 || isOfOlderGame) return false;  // older versions did not store it
  if (!device.Cafe().HasGoneOnSince(parting)) return false;
  if (!server.Cafe().HasGoneOnSince(parting)) return true;
  return {};
}

void ReportDamage(const State& state) {
  for (auto& [name, copy] : state.Tables)
    if (!copy.Damage.empty())
      CrashLog::LogCrashReportException(
          fmt::format("[SaveCopies] The {}'s copy of {} is damaged: {}", state.Place, EnumName(name), copy.Damage));
}

void FindDamagedRows(Choice& choice, const State& server, const std::vector<LoadPayload>& rows, bool isDeviceLater) {
  for (auto& [name, copy] : server.Tables) {
    if (!copy.Damage.empty()) choice.DamagedRows.insert(name);
    if (copy.IsReadable && (copy.Damage.empty() || isDeviceLater)) continue;
    choice.DoubtfulRows[EnumName(name)] = std::ranges::find(rows, EnumName(name), &LoadPayload::TableName)->LoadedData;
  }
}

// If both copies are damaged, each table is taken from the copy in which it is intact.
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

void TakeGifts(const State& kept, const State& dropped) {
  auto areWhole = [&](SaveDataName name) {
    return kept.Tables.at(name).Damage.empty() && dropped.Tables.at(name).Damage.empty();
  };
  if (auto shop = SaveDataName::ShopData; areWhole(shop))
    kept.Get<ShopDataModel>(shop).TakeGiftsFrom(dropped.Get<ShopDataModel>(shop));
  if (auto posts = SaveDataName::PostData; areWhole(posts))
    kept.Get<PostDataModel>(posts).TakeGiftsFrom(dropped.Get<PostDataModel>(posts));
}

}  // namespace

OfNewerGame::OfNewerGame() : runtime_error("the save is of a newer version of the game") {}
NoGoodCopy::NoGoodCopy(SaveDataName table, const std::string& why)
    : runtime_error(fmt::format("{} is damaged: {}", EnumName(table), why)), Table(table) {}

Choice Choose(const std::vector<LoadPayload>& serverRows, std::optional<bool> isDeviceWanted) {
  State device{"device"}, server{"server"};
  for (auto name : EnumValues<SaveDataName>()) {
    device.Tables[name] = ReadFromDevice(name);
    server.Tables[name] = ReadFromServer(name, serverRows);
  }
  device.Verify();
  server.Verify();
  device.FindLost(server);

  auto isDevice = IsDeviceBetter(device, server);
  if (!isDevice) isDevice = isDeviceWanted;
  if (!isDevice) return {.Rivals = TwoCafes{device.Cafe(), server.Cafe()}};

  auto& kept = *isDevice ? device : server;
  auto& dropped = *isDevice ? server : device;
  Log::Info("[SaveCopies] The {}'s copy is taken", kept.Place);
  ReportDamage(device);
  ReportDamage(server);
  Choice choice{.SavedAt = kept.SavedAt(), .LastStamp = std::max(kept.SavedAt(), dropped.SavedAt())};
  FindDamagedRows(choice, server, serverRows, IsDeviceLater(device, server));
  auto endOfDevice = device.End(), endOfServer = server.End();
  // Gifts that are missing from the server's rows need no help: the store or the server still offers them.
  if (*isDevice && HasAnotherDeviceSaved(device, server)) TakeGifts(kept, dropped);
  for (auto name : EnumValues<SaveDataName>()) {
    auto& model = choice.Tables.emplace_back(Take(name, kept, dropped));
    model->RowInDate = server.Tables.at(name).Model->RowInDate;
  }
  auto& user = static_cast<UserDataModel&>(*choice.Tables[static_cast<size_t>(SaveDataName::UserData)]);
  if (!serverRows.empty()) user.BeginRun(endOfDevice, endOfServer);
  return choice;
}

}  // namespace SaveCopies
