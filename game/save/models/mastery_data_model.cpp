#include "game/save/models/mastery_data_model.h"

void MasteryDataModel::Store(SaveFields& save) {}
