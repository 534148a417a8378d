#include "game/save/models/tower_data_model.h"

void TowerDataModel::Store(SaveFields& save) {}
