#include "game/save/models/time_data_model.h"

void TimeDataModel::Store(SaveFields& save) {}
