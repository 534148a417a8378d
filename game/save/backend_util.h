#pragma once

#include "game/save/save_data_name.h"

class SaveDataModel;

// Helpers for making the rows of the save tables.
namespace BackendUtil {

// Pools of rows, and of the lists in them. Every save needs the same ones, so their storage is reused: they come empty,
// and can be reclaimed once they are written.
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
std::span<const TableType> FindAllDerivedTypes();  // in alphabetical order
std::vector<std::shared_ptr<SaveDataModel>> GetAllDerivedInstances();

}  // namespace BackendUtil
