#include "game/devtools/harnesses/asset_store_tester.h"

#include "game/app/assets/asset_label.h"
#include "game/app/assets/cloud_asset_store.h"
#include "game/devtools/packaged_tables.h"

FIELDS(AssetStoreTester)

namespace {
void LogComparison(const TextFile& delivered) {
  auto packaged = PackagedTables::Text(delivered.Name());
  Log::Info("[TEST] Loaded: {}, {}\n{}\n{}", delivered.Name(), packaged == delivered.Text() ? "True" : "False",
            delivered.Text(), packaged.value_or(""));
}
}  // namespace

void AssetStoreTester::Started() { StartRoutine(Compare()); }

Task<> AssetStoreTester::Compare() {
  Log::Info("AssetStore Test A");
  co_await CloudAssetStoreInitializer::ExecuteTask({AssetLabel::Persistent});
  Log::Info("AssetStore Test B");
  auto tables = co_await AssetStore::LoadAssets(AssetStore::Locate({AssetLabel::DataTable}, MergeMode::None));
  for (auto& table : tables)
    if (auto file = std::get_if<TextFile>(&table)) LogComparison(*file);
  tables.clear();
  AssetStore::Release();
}
