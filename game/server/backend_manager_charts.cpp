#include "game/app/release_settings.h"
#include "game/foundation/text_util.h"
#include "game/server/backend_extension.h"
#include "game/server/backend_manager.h"

// The chart manager is a chart that lists the others with the time of their last change. Unchanged charts are read from
// the device. The manager is stored only after all charts on its list, so that an interrupted fetch continues later.
namespace {
using BackendExtension::TextOf;

constexpr auto ChartFolder = "1969";

// Chart names come from the server, so a chart is only stored if its name is safe as a file name.
std::optional<std::string> FileOf(const std::string& chartName) {
  if (!TextUtil::IsPlainName(chartName)) return {};
  return Files::Folder() + "/charts/" + chartName + ".json";
}

// A chart that cannot be stored is fetched again next time.
void Keep(const std::string& chartName, const Json& chart) {
  auto file = FileOf(chartName);
  if (!file) return;
  std::filesystem::remove(*file);
  Log::Guard("BackendManager", [&] { Files::Write(*file, chart.dump()); });
}

std::optional<Json> ReadKept(const std::string& chartName) {
  auto file = FileOf(chartName);
  auto text = file ? Files::Read(*file) : std::nullopt;
  if (!text) return {};
  auto chart = Json::parse(*text, nullptr, false);
  return chart.is_object() && chart["rows"].is_array() ? std::optional(chart) : std::nullopt;
}

std::string UpdateDateIn(const Json& manager, const std::string& chartName) {
  for (auto& row : manager.at("rows"))
    if (TextOf(row, "chartName") == chartName) return TextOf(row, "updateDate");
  return "";
}
}  // namespace

std::string BackendManager::GetChartName(ChartName name) {
  return EnumName(name) + (ReleaseSettings::TargetServer() == TargetServer::LIVE ? "" : "_Debug");
}

std::string BackendManager::GetChartNameWithVersion(const std::string& name, int version) {
  return fmt::format("{}_v{}", name, version);
}

Answer<bool> BackendManager::FetchAndCacheCharts() { return Begin(LoadCharts()); }

// The old charts stay in use until all new ones have arrived.
Task<bool> BackendManager::LoadCharts() {
  auto managerName = GetChartName(ChartName::ChartManager);
  auto list = co_await GameServer::Charts(ChartFolder);
  if (!list.IsSuccess) co_return false;
  std::string managerId;
  for (auto& row : list.Data.at("rows"))
    if (TextOf(row, "chartName") == managerName) managerId = TextOf(row, "selectedChartFileId");
  if (managerId.empty()) co_return false;
  auto manager = co_await GameServer::Chart(managerId);
  if (!manager.IsSuccess) co_return false;

  auto kept = ReadKept(managerName).value_or(Json{{"rows", Json::array()}});
  OrderedMap<std::string, Json> charts;
  for (auto& row : manager.Data.at("rows")) {
    auto name = TextOf(row, "chartName");
    auto keptChart = ReadKept(name);
    if (keptChart && UpdateDateIn(kept, name) == TextOf(row, "updateDate")) {
      charts[name] = *keptChart;
      continue;
    }
    auto chart = co_await GameServer::Chart(TextOf(row, "chartFileId"));
    if (!chart.IsSuccess) co_return false;
    Keep(name, chart.Data);
    charts[name] = chart.Data;
  }
  for (auto& row : kept.at("rows"))
    if (auto name = TextOf(row, "chartName"); !charts.contains(name) && FileOf(name))
      std::filesystem::remove(*FileOf(name));
  Keep(managerName, manager.Data);
  ChartPayloadDict = std::move(charts);
  OnChartsFetched.Raise();
  co_return true;
}

Answer<bool> BackendManager::FetchTemporaryCharts(std::set<std::string> names) {
  return Begin(LoadTemporaryCharts(std::move(names)));
}

Task<bool> BackendManager::LoadTemporaryCharts(std::set<std::string> names) {
  for (auto& name : names) {
    if (ChartPayloadDict.contains(name)) continue;
    auto chart = co_await GameServer::Chart(name);
    if (!chart.IsSuccess) co_return false;
    ChartPayloadDict[name] = chart.Data;
  }
  co_return true;
}

void BackendManager::ClearCharts() { ChartPayloadDict.clear(); }
