#include "game/save/models/pass_data_model.h"

void PassDataModel::Store(SaveFields& save) {}
