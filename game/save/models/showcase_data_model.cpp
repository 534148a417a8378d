#include "game/save/models/showcase_data_model.h"

void ShowcaseDataModel::Store(SaveFields& save) {}
