#include "game/save/models/quest_data_model.h"

void QuestDataModel::Store(SaveFields& save) {}
