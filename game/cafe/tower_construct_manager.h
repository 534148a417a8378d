#pragma once

#include "game/data/tables/tower.h"
#include "game/foundation/singleton.h"

ENUM(ConstructStatus, None, Construct, Move)

// What the player is building or moving just now. The free seats for it show circles.
class TowerConstructManager : public Singleton<TowerConstructManager> {
 public:
  ConstructStatus Status = ConstructStatus::None;
  const DataTable::BuildOrder* CurrentBuildOrder = nullptr;
  int MovedSeat = 0;

  void BeginConstruction(const DataTable::BuildOrder& build);
  void ShowSeats();  // the camera looks at all circles until the end, and goes back
  void BeginMove(int seat);
  void End();

 private:
  bool _isShowingSeats = false;
};
