#include "game/save/models/cafe_data_model.h"

void CafeDataModel::Store(SaveFields& save) {}
