#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/cafe/seasons/dice_game_manager.h"
#include "game/data/items/item.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/save/models/seasonal_event_data_model.h"
#include "game/ui/ui_navigation.h"

namespace SeasonSteps {

constexpr int OpeningFame = 3200;
constexpr int Snow = 1, Blossom = 2;  // a test begins on the first day of the blossoms

inline SeasonalEventLogic& Seasons() { return GameLogic::SeasonalEvent(); }
inline DiceGameEventModel& Record(int season) { return *Seasons().GetSeasonalEventModel(season); }
inline void GiveTickets(int season, int count) { Item::AddItem(Item(ItemType::SeasonalTicket, count, season)); }

inline bool IsAtTable() {
  return UINavigation::IsCurrent(WindowName::DiceGameEvent) && !SceneControl::IsSceneMoving() &&
         DiceGameManager::Instance()->IsReady();
}

}  // namespace SeasonSteps
