#include "game/save/models/manager_data_model.h"

void ManagerDataModel::Store(SaveFields& save) {}
