#include "game/save/models/resource_data_model.h"

void ResourceDataModel::Store(SaveFields& save) {}
