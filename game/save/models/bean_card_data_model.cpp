#include "game/save/models/bean_card_data_model.h"

void BeanCardDataModel::Store(SaveFields& save) {}
