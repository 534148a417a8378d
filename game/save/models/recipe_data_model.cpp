#include "game/save/models/recipe_data_model.h"

void RecipeDataModel::Store(SaveFields& save) {}
