#pragma once

#include "game/save/models/achievement_data_model.h"
#include "game/save/models/attendance_data_model.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/pass_data_model.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/seasonal_event_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/showcase_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/models/user_data_model.h"

// A table with the values of a new player.
std::shared_ptr<SaveDataModel> MakeSaveDataModel(SaveDataName name);
