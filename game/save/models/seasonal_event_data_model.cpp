#include "game/save/models/seasonal_event_data_model.h"

void SeasonalEventDataModel::Store(SaveFields& save) {}
