/*
 * Makes the children of its object active or inactive by comparing each name with the number of
 * the running season. It does so at the start, when the seasons change and when the seasonal event
 * is unlocked; while the event is locked, the season counts as none.
 */
#include "game/cafe/seasons/seasonal_props.h"

#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"

FIELDS(SeasonalProps)

namespace {
// Passed on like a season, so it hides the children as long as none is named "0".
constexpr int NoSeason = 0;
}

void SeasonalProps::Started() {
  CheckSeasonalPropActivate();
  Listen(GameLogic::SeasonalEvent().OnSeasonsChanged, &SeasonalProps::CheckSeasonalPropActivate);
  Listen(GameLogic::Content().OnContentUnlocked, [this](ContentType content) {
    if (content == ContentType::SeasonalEvent) ShowRunningSeason();
  });
}

void SeasonalProps::CheckSeasonalPropActivate() {
  if (GameLogic::Content().IsContentUnlocked(ContentType::SeasonalEvent))
    ShowRunningSeason();
  else
    SetActiveSeasonalProp(NoSeason);
}

void SeasonalProps::ShowRunningSeason() {
  auto seasons = GameLogic::SeasonalEvent().GetValidCurrentSeasonIndexes();
  SetActiveSeasonalProp(seasons.empty() ? NoSeason : seasons.front());
}

void SeasonalProps::SetActiveSeasonalProp(int seasonIndex) {
  for (auto& prop : Object().Children()) prop->SetActive(prop->Name == std::to_string(seasonIndex));
}
