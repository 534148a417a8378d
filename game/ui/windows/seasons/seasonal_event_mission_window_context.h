/*
 * Declares the mission list of the entered season and its rows. A row answers the questions of
 * MissionCellContext from its table row and the seasonal logic, while the window supplies the rows
 * and their order.
 */
#pragma once

#include "game/data/tables/seasonal.h"
#include "game/ui/ad_button_context.h"
#include "game/ui/mission_list_context.h"

// A mission of a season, which earns throws.
class SeasonalMissionCellContext : public MissionCellContext {
 public:
  Property<bool> HasAdButton;
  // Filled in Initialize, and only when HasAdButton is true.
  Property<std::shared_ptr<AdButtonContext>> AdButton;

  SeasonalMissionCellContext(int seasonIndex, const DataTable::SeasonalMission& mission);
  void Initialize() override;
  void Dispose() override;

  int MissionIndex() const override { return _mission.Index; }
  int MissionOrder() const override { return _mission.Order; }

 private:
  MissionButtonType GetButtonType() const override;
  std::string GetTitle() const override;
  bool GetIsDailyMission() const override { return _mission.IsDailyMission; }
  std::string GetProgressText() const override;
  float GetProgressRatio() const override;
  std::string GetRewardText() const override;
  Item GetReward() const override;
  std::string WhyLocked() const override;
  void GrantedMissionReward() override;

  int Value() const;
  void OnAdButtonClicked();

  int _seasonIndex;
  // A reference into the data table, not a copy, so the table has to outlive the cell.
  const DataTable::SeasonalMission& _mission;
};

// The missions of the season that the player has entered.
class SeasonalEventMissionWindowContext : public MissionListContext {
 public:
  void PressCancelButton();

 private:
  void OnShowing() override;
  // Ends the routine that OnShowing starts, or each reopening would add another one.
  void OnHiding() override { StopRoutines(); }
  void AddCells() override;
  // Rows are placed by the Order column of the table, not by their index.
  int PlaceOf(const MissionCellContext& row) const override { return row.MissionOrder(); }
};
