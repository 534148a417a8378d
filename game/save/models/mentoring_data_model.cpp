#include "game/save/models/mentoring_data_model.h"

void MentoringDataModel::Store(SaveFields& save) {}
