/*
 * Prepares the rows of the seasonal tables: dates are parsed, rewards become items and ingredients
 * are sorted. The key is the season throughout, so rows of one season share it. All but the event
 * itself have a second key that tells them apart.
 */
#include "game/data/tables/seasonal.h"

#include "game/data/tables/chart_date.h"

namespace DataTable {
FIELDS(SeasonalEvent, SeasonIndex, StartDate, EndDate)
FIELDS(SeasonalDice, SeasonIndex, DiceIndex, DiceFace, ItemType, ItemAmount, ItemIndex, BackgroundColor)
FIELDS(SeasonalMission, SeasonIndex, Index, Order, MissionType, MissionTypeParam, MissionGoal, IsDailyMission,
       RewardTicketCount)
FIELDS(SeasonalPassReward, SeasonIndex, Level, FreeRewardType, FreeRewardAmount, FreeRewardIndex, PaidRewardType,
       PaidRewardAmount, PaidRewardIndex, IsHighlightedLevel)
FIELDS(SeasonalProduct, SeasonIndex, Index, Type, Color)
FIELDS(SeasonalRecipe, SeasonIndex, Index, Ingredient0, Ingredient1, Ingredient2)

int SeasonalEvent::GetKey() {
  StartDateTime = ParseChartDate(StartDate);
  EndDateTime = ParseChartDate(EndDate);
  return SeasonIndex;
}

int SeasonalDice::GetKey() {
  // Before `::` the name means the enum, elsewhere here the member. Without a type, `Item` keeps
  // its initial value.
  if (ItemType != ItemType::None) Item = {ItemType, ItemAmount, ItemIndex};
  return SeasonIndex;
}

int SeasonalPassReward::GetKey() {
  // The two sides are independent: a level can have either reward, both or none.
  FreeReward = FilledItem({FreeRewardType, FreeRewardAmount, FreeRewardIndex});
  PaidReward = FilledItem({PaidRewardType, PaidRewardAmount, PaidRewardIndex});
  return SeasonIndex;
}

int SeasonalRecipe::GetKey() {
  Ingredients = {Ingredient0, Ingredient1, Ingredient2};
  // 7, 3, 5 is kept as 3, 5, 7; a selection must be sorted too before it is compared with this.
  std::ranges::sort(Ingredients);
  return SeasonIndex;
}
}  // namespace DataTable
