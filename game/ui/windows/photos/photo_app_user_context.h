/*
 * Declares the cells of the level ladder and the page that owns them. A cell knows its table row
 * and its state; the page compares levels with the save, refreshes the cells and claims the
 * presents for all of them together.
 */
#pragma once

#include "game/data/tables/cafe.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/windows/home/user_info_context.h"

ENUM(UserLevelReceiveStatus, Received, Receivable, Locked)

// A level of the player, and its present.
class PhotoAppUserLevelCellContext : public Context {
 public:
  // A snapshot: it changes just when RefreshButton runs, so the page has to refresh the cells
  // after levels or claims change.
  Property<UserLevelReceiveStatus> ReceiveStatus;
  Property<std::string> Level;
  Collection<ItemCellContext> RewardItems;

  explicit PhotoAppUserLevelCellContext(const DataTable::UserLevel& row) : _row(row) {}
  void Initialize() override;
  int UserLevel() const { return _row.Level; }
  const std::vector<Item>& GetRewardItems() const { return _row.Rewards; }
  void RefreshButton();
  void PressRewardReceiveButton();  // claims the presents of all levels reached

 private:
  // Held by reference, so the table has to outlive the cell.
  const DataTable::UserLevel& _row;
};

// The page of the player's level.
class PhotoAppUserContext : public Context {
 public:
  Property<std::shared_ptr<UserInfoContext>> UserInfo;
  Collection<PhotoAppUserLevelCellContext> Cells;
  Property<bool> IsLevelUpWindowSkip, HasNotification;
  Property<float> LevelLineFillAmount;
  Property<vec2> LevelScrollRectNormalizedPosition{vec2(0, 1)};
  Event<int> RefreshScrollPositionTrigger;  // to this cell

  void Initialize() override;
  void Dispose() override;
  void Refresh();
  void RefreshScrollPosition();
  void PressLevelInfoButton(SceneObject& button) { UserInfo.Get()->PressLevelInfoButton(button); }
  void ToggleSkipButton();
  void ReceiveAllReceivableRewards();

 private:
  void RefreshLadder();
};
