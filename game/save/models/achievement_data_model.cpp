#include "game/save/models/achievement_data_model.h"

void AchievementDataModel::Store(SaveFields& save) {}
