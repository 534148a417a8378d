/*
 * Turns the mission rows of a season into cells and handles their claims and ads. The window makes
 * a cell for each row of the entered season, and the cell asks the seasonal logic for its state
 * whenever it is needed instead of keeping a copy. Claiming a reward or earning an ad changes that
 * logic first and then refreshes the whole window.
 */
#include "game/ui/windows/seasons/seasonal_event_mission_window_context.h"

#include "game/app/services/ad_manager.h"
#include "game/data/data_container.h"
#include "game/data/rows_under.h"
#include "game/foundation/share.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/save/models/seasonal_event_model.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "texts/UI.h"

FIELDS(SeasonalMissionCellContext, HasAdButton, AdButton)
FIELDS(SeasonalEventMissionWindowContext, PressCancelButton)

SeasonalMissionCellContext::SeasonalMissionCellContext(int seasonIndex, const DataTable::SeasonalMission& mission)
    : MissionCellContext(ItemChangeReason::SeasonalEvent),
      HasAdButton(mission.MissionType == SeasonalMissionType::WatchAd),
      _seasonIndex(seasonIndex),
      _mission(mission) {}

void SeasonalMissionCellContext::Initialize() {
  // The constructor has already set HasAdButton from the mission type. For other missions AdButton
  // stays empty.
  if (HasAdButton.Get())
    AdButton.Set(Make<AdButtonContext>(ScriptTerms::UI_Shortcut_Button::Ad, WindowName::SeasonalEventMission,
                                       [this] { OnAdButtonClicked(); }));
}

void SeasonalMissionCellContext::Dispose() {
  DisposePart(AdButton);
  MissionCellContext::Dispose();
}

MissionButtonType SeasonalMissionCellContext::GetButtonType() const {
  auto& seasons = GameLogic::SeasonalEvent();
  return ButtonTypeOf(seasons.IsSeasonalMissionGranted(_seasonIndex, _mission.Index),
                      seasons.IsSeasonalMissionGrantable(_seasonIndex, _mission.Index));
}

std::string SeasonalMissionCellContext::GetTitle() const {
  // The text key is built from the enumerator's name, so renaming a SeasonalMissionType, or adding
  // one, needs a matching entry in the texts.
  return WithValue(Localization::Text("UI/SeasonEvent/MissionType/" + EnumName(_mission.MissionType)),
                   _mission.MissionGoal);
}

int SeasonalMissionCellContext::Value() const {
  // The model is used without a check here. AddCells makes no cells for a season without one.
  return GameLogic::SeasonalEvent().GetSeasonalEventModel(_seasonIndex)->GetMissionValue(_mission.Index);
}

std::string SeasonalMissionCellContext::GetProgressText() const {
  // Capped at the goal: a value of 7 with a goal of 5 reads "5 / 5".
  return fmt::format("{} / {}", std::min(Value(), _mission.MissionGoal), _mission.MissionGoal);
}

float SeasonalMissionCellContext::GetProgressRatio() const { return ShareOf(Value(), _mission.MissionGoal); }

std::string SeasonalMissionCellContext::GetRewardText() const {
  // An ad mission shows its reward only once its button type is no longer Default.
  if (HasAdButton.Get() && GetButtonType() == MissionButtonType::Default) return "";
  // The season's index is part of the sprite name, so season 2 with 3 tickets shows the sprite
  // SeasonalTicket2 followed by 3.
  return fmt::format("<sprite=\"SeasonalTicket{}\" index= 0>   {}", _seasonIndex, _mission.RewardTicketCount);
}

Item SeasonalMissionCellContext::GetReward() const {
  // The season goes along as the third value, since tickets belong to one season.
  return Item(ItemType::SeasonalTicket, _mission.RewardTicketCount, _seasonIndex);
}

// The roastery opens later than the seasons.
std::string SeasonalMissionCellContext::WhyLocked() const {
  using enum SeasonalMissionType;
  // Only these two mission types can give a reason. The others return an empty text.
  bool isInRoastery = _mission.MissionType == Roasting || _mission.MissionType == BeanPackaging;
  return isInRoastery ? QuestGuide::WhyLocked(ContentType::Roasting) : "";
}

void SeasonalMissionCellContext::GrantedMissionReward() {
  // Marked as granted before the refresh, so that GetButtonType already sees the new state.
  GameLogic::SeasonalEvent().SetSeasonalMissionGranted(_seasonIndex, _mission.Index);
  ContextOf<SeasonalEventMissionWindowContext>()->Refresh();
}

// The ad counts for this row's season, even if that season has ended in the meantime.
void SeasonalMissionCellContext::OnAdButtonClicked() {
  Listen(AdManager::Instance()->ShowRewardAd(AdEntryPoint::SeasonalEventMission), [this](bool isEarned) {
    // An ad that wasn't earned leaves the mission value as it was.
    if (!isEarned) return;
    GameLogic::SeasonalEvent().AddSeasonalMissionValue(_seasonIndex, SeasonalMissionType::WatchAd, 1);
    ContextOf<SeasonalEventMissionWindowContext>()->Refresh();
  });
}

// ---- the window

void SeasonalEventMissionWindowContext::OnShowing() {
  // The cells are made anew at each showing, because the entered season may differ from the last
  // time.
  RecreateCells();
  EverySecond([this] { InvokeEverySecond(); });
}

void SeasonalEventMissionWindowContext::AddCells() {
  int season = GameLogic::SeasonalEvent().CurrentEnteredSeasonIndex;
  // Without a saved model for the season the list stays empty.
  if (!GameLogic::SeasonalEvent().GetSeasonalEventModel(season)) return;
  for (auto& [index, mission] : RowsUnder(DataContainer::Instance()->SeasonalMissionDict, season))
    Missions.Add(Make<SeasonalMissionCellContext>(season, mission));
}

void SeasonalEventMissionWindowContext::PressCancelButton() { UINavigation::Pop(); }
