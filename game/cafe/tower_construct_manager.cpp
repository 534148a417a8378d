/*
 * Keeps track of whether the player is building or moving a tower, and shows circles on the seats
 * for that type. BeginConstruction or BeginMove comes first, then ShowSeats, which frames only
 * seats that have a circle by then, and End undoes both.
 */
#include "game/cafe/tower_construct_manager.h"

#include "game/cafe/camera_manager.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/ui/context_control.h"

void TowerConstructManager::BeginConstruction(const DataTable::BuildOrder& build) {
  Status = ConstructStatus::Construct;
  // Only the address is kept, so the build order must outlive the construction.
  CurrentBuildOrder = &build;
  TowerSpace::SetConstructCircleStatus(true, DataContainer::Instance()->GetTowerData(build.TowerIndex)->Type);
}
void TowerConstructManager::ShowSeats() {
  _isShowingSeats = true;
  CameraManager::Instance()->DisablePanZoomCamera();  // remembers where the player was
  std::vector<vec3> places;
  for (auto seat : Scenes::FindAll<TowerSpace>())
    if (seat->HasCircle()) places.push_back(seat->Object().Position());
  CameraManager::Instance()->Overlook(places, 0.25f);
}
void TowerConstructManager::BeginMove(int seat) {
  Status = ConstructStatus::Move;
  MovedSeat = seat;
  TowerSpace::SetConstructCircleStatus(true, TowerSpace::GetTowerSeat(seat)->SeatType);
}
void TowerConstructManager::End() {
  Status = ConstructStatus::None;
  TowerSpace::SetConstructCircleStatus(false, TowerType::All);
  ContextControl::DestroyAllHighlightGuide();
  // The flag is cleared as it is read, so the camera returns only after ShowSeats, and only once.
  if (std::exchange(_isShowingSeats, false)) CameraManager::Instance()->MoveToLastPanZoomCameraDisabledPosition(0.5f);
}
