#include "game/devtools/packaged_tables.h"

#include "game/data/data_container.h"

namespace PackagedTables {
namespace {
std::string Folder() { return Files::ContentFolder() + "/tables"; }
}  // namespace

std::optional<std::string> Text(const std::string& tableName) {
  return Files::Read(Folder() + "/" + tableName + ".json");
}

void Load() {
  auto data = DataContainer::Instance();
  for (auto& [path, time] : Files::List(Folder(), ".json"))
    data->AddDataTableJson(std::filesystem::path(path).stem(), Files::Read(path).value());
  data->SetDataTablesLoaded(true);
  data->ProcessData();
}

}  // namespace PackagedTables
