#pragma once

#include "game/save/save_data_name.h"

class SaveDataModel;

// What the tables' rows are made with.
namespace BackendUtil {

// Rows, and lists of records in them. Saving makes the same ones again and again, so their storage is used anew: each
// comes empty, and may be given back once it is written.
Json GetParam();
void ReclaimParam(Json param);  // with the lists in it
void ReleaseParamPool();
Json GetParamList();
void ReclaimParamList(Json list);
void ReleaseParamListPool();

// The classes of the save's tables. An instance has the values of a new player.
struct TableType {
  SaveDataName Name;
  std::shared_ptr<SaveDataModel> (*MakeInstance)();
};
std::span<const TableType> FindAllDerivedTypes();  // by the alphabet
std::vector<std::shared_ptr<SaveDataModel>> GetAllDerivedInstances();

}  // namespace BackendUtil
