/*
 * Passes a single sale on to three scorekeepers, each of which adds 1 to its own count of products
 * sold.
 */
#include "game/logic/product_sales.h"

#include "game/logic/achievement_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/seasonal_event_logic.h"

void CountProductSale() {
  GameLogic::Pass().AddCafePassMissionValue(DataTable::PassMissionType::SellProduct, 1);
  GameLogic::Achievement().AddAchievementValue(AchievementTrack::SellProduct, 1);
  GameLogic::SeasonalEvent().AddSeasonalMissionValue(SeasonalMissionType::SellProduct, 1);
}
