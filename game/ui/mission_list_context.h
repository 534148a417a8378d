#pragma once

#include "game/ui/mission_cell_context.h"
#include "game/ui/window_context.h"

// The missions of a cafe's or season's pass.
class MissionListContext : public WindowContext {
 public:
  Collection<MissionCellContext> Missions;
  Property<std::string> RemainDailyResetTime;

  void Initialize() override;
  void Dispose() override;
  void RecreateCells();
  void Refresh();
  void Arrange();  // see Reorder
  void InvokeEverySecond();

 protected:
  virtual void AddCells() = 0;
  virtual int PlaceOf(const MissionCellContext& row) const = 0;  // among those in the same state
};
