/*
 * Fills the mission list of the current cafe's pass and gives each row its title, progress, reward
 * text and button state. PassMissionContext makes one cell for each mission row under the cafe. A
 * cell stores only its cafe index and its mission row, and asks the pass logic and the save for
 * the rest each time. Granting a reward refreshes the whole pass window.
 */
#include "game/ui/windows/pass/pass_mission_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/rows_under.h"
#include "game/foundation/share.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/save/models/pass_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/pass/cafe_pass_window_context.h"

FIELDS(PassMissionCellContext)
FIELDS(PassMissionContext)

PassMissionCellContext::PassMissionCellContext(int cafeIndex, const DataTable::PassMission& mission)
    : MissionCellContext(ItemChangeReason::CafePass), _cafeIndex(cafeIndex), _mission(mission) {}

MissionButtonType PassMissionCellContext::GetButtonType() const {
  auto& pass = GameLogic::Pass();
  return ButtonTypeOf(pass.IsCafePassMissionGranted(_mission.Index), pass.IsCafePassMissionGrantable(_mission.Index));
}

std::string PassMissionCellContext::GetTitle() const {
  auto title = Localization::Text("UI/Pass/MissionType/" + EnumName(_mission.PassMissionType));
  if (_mission.PassMissionType != PassMissionType::WatchCatStory) return title;
  return WithValue(title, Localization::Text(fmt::format("StoryTitle/{}", _mission.MissionTypeParam)));
}

// A story mission has no counter in use here: any button state other than Default counts as
// watched, so it reads 0 of 1 or 1 of 1. Other missions pair the saved value with the goal from
// their data row.
std::pair<int, int> PassMissionCellContext::Progress() const {
  if (_mission.PassMissionType == PassMissionType::WatchCatStory)
    return {GetButtonType() == MissionButtonType::Default ? 0 : 1, 1};
  return {Saved::Passes()->GetPassMissionValue(_cafeIndex, _mission.Index), _mission.MissionGoal};
}

std::string PassMissionCellContext::GetProgressText() const {
  auto [value, goal] = Progress();
  return fmt::format("{} / {}", value, goal);
}

float PassMissionCellContext::GetProgressRatio() const {
  auto [value, goal] = Progress();
  return ShareOf(value, goal);
}

// The sprite name ends in the cafe index, so each cafe can have its own icon: cafe 2 with 50
// experience shows CafePassExp2 followed by 50.
std::string PassMissionCellContext::GetRewardText() const {
  return fmt::format("<sprite=\"CafePassExp{}\" index= 0> {}", _cafeIndex, _mission.Exp);
}

void PassMissionCellContext::GrantedMissionReward() {
  // Must come before the refresh, which would otherwise still show the mission as not granted.
  GameLogic::Pass().SetCafePassMissionGranted(_mission.Index);
  ContextOf<CafePassWindowContext>()->Refresh();
}

// ---- the list

void PassMissionContext::Initialize() {
  MissionListContext::Initialize();
  RecreateCells();
  // Cells keep the cafe index they were made with, so a change of scene needs new ones.
  Listen(SceneControl::OnCafeSceneChanged, [this] { RecreateCells(); });
}

void PassMissionContext::AddCells() {
  int cafe = SceneControl::CurrentCafeIndex();
  // A locked pass adds no cells.
  if (!GameLogic::Pass().IsCafePassUnlocked(cafe)) return;
  for (auto& [index, mission] : RowsUnder(DataContainer::Instance()->CafePassMissionDict, cafe))
    Missions.Add(Make<PassMissionCellContext>(cafe, mission));
}
