#include "game/save/models/post_data_model.h"

void PostDataModel::Store(SaveFields& save) {}
