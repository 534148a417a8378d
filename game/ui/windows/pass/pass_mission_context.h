/*
 * Declares the mission list of a cafe's pass and its rows, which plug into the general mission
 * list by overriding its hooks. The list makes the cells; a cell answers from its data row where
 * that is enough and from saved progress otherwise.
 */
#pragma once

#include "game/data/tables/pass.h"
#include "game/ui/mission_list_context.h"

// A mission of a cafe's pass.
class PassMissionCellContext : public MissionCellContext {
 public:
  PassMissionCellContext(int cafeIndex, const DataTable::PassMission& mission);

  int MissionIndex() const override { return _mission.Index; }
  int MissionOrder() const override { return _mission.Order; }

 private:
  MissionButtonType GetButtonType() const override;
  std::string GetTitle() const override;
  bool GetIsDailyMission() const override { return _mission.IsDailyMission; }
  std::string GetProgressText() const override;
  float GetProgressRatio() const override;
  std::string GetRewardText() const override;
  // Carries the cafe index, since experience belongs to the pass of one cafe.
  Item GetReward() const override { return Item(ItemType::CafePassExp, _mission.Exp, _cafeIndex); }
  void GrantedMissionReward() override;

  std::pair<int, int> Progress() const;  // done, and required

  int _cafeIndex;
  // A reference, not a copy: the data row must outlive the cell.
  const DataTable::PassMission& _mission;
};

// The missions of the current cafe's pass.
class PassMissionContext : public MissionListContext {
 public:
  void Initialize() override;

 private:
  void AddCells() override;
  int PlaceOf(const MissionCellContext& row) const override { return row.MissionIndex(); }
};
