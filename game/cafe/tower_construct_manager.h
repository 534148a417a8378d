#pragma once

#include "game/data/tables/tower.h"
#include "game/foundation/singleton.h"

ENUM(ConstructStatus, None, Construct, Move)

// The tower that the player is building or moving. Free seats for it show circles.
class TowerConstructManager : public Singleton<TowerConstructManager> {
 public:
  ConstructStatus Status = ConstructStatus::None;
  const DataTable::BuildOrder* CurrentBuildOrder = nullptr;
  int MovedSeat = 0;

  void BeginConstruction(const DataTable::BuildOrder& build);
  void ShowSeats();  // the camera shows all circles until End(), then returns
  void BeginMove(int seat);
  void End();

 private:
  bool _isShowingSeats = false;
};
