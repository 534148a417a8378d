/*
 * Makes a table by name from BackendUtil's list and throws if the name is not there.
 */
#include "game/save/models/all_save_data_models.h"

#include "game/save/backend_util.h"

std::shared_ptr<SaveDataModel> MakeSaveDataModel(SaveDataName name) {
  for (auto& type : BackendUtil::FindAllDerivedTypes())
    if (type.Name == name) return type.MakeInstance();
  throw std::invalid_argument("unknown save table");
}
