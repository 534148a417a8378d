#include "game/save/models/story_data_model.h"

void StoryDataModel::Store(SaveFields& save) {}
