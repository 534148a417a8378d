#include "game/save/models/user_data_model.h"

void UserDataModel::Store(SaveFields& save) {}
