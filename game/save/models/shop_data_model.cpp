#include "game/save/models/shop_data_model.h"

void ShopDataModel::Store(SaveFields& save) {}
