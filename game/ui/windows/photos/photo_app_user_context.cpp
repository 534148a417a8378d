/*
 * Shows the ladder of player levels and hands out the presents for those reached. What has been
 * claimed is a single number in the save, the highest level received, from which StatusOf derives
 * the state of every cell. A tap on one receivable cell goes through the window to the page and
 * claims them all, after which the ladder is refreshed.
 */
#include "game/ui/windows/photos/photo_app_user_context.h"

#include "game/data/data_container.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/check_marks.h"
#include "game/ui/collect_effect.h"
#include "game/ui/level_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/level_up_window_context.h"
#include "game/ui/windows/photos/photo_app_window_context.h"

FIELDS(PhotoAppUserLevelCellContext, ReceiveStatus, Level, RewardItems, PressRewardReceiveButton)
FIELDS(PhotoAppUserContext, UserInfo, Cells, IsLevelUpWindowSkip, HasNotification, LevelLineFillAmount,
       LevelScrollRectNormalizedPosition, RefreshScrollPositionTrigger, PressLevelInfoButton, ToggleSkipButton)

namespace {
constexpr auto SkipKey = "SKIP_LEVELUP_VIEW_PHOTO_APP";

// Received is checked first. With 3 as the last level received and the player at 5, levels up to 3
// are Received, 4 and 5 Receivable, and 6 Locked.
UserLevelReceiveStatus StatusOf(int level) {
  if (Saved::Resources()->UserLevelRewardReceivedLevel >= level) return UserLevelReceiveStatus::Received;
  return Saved::Resources()->Level < level ? UserLevelReceiveStatus::Locked : UserLevelReceiveStatus::Receivable;
}
}  // namespace

void PhotoAppUserLevelCellContext::Initialize() {
  Level.Set(LevelBadgeOf(_row.Level));
  for (auto& item : _row.Rewards) RewardItems.Add(Make<ItemCellContext>(item));
  RefreshButton();
}

void PhotoAppUserLevelCellContext::RefreshButton() { ReceiveStatus.Set(StatusOf(_row.Level)); }

void PhotoAppUserLevelCellContext::PressRewardReceiveButton() {
  if (ReceiveStatus.Get() == UserLevelReceiveStatus::Receivable)
    ContextOf<PhotoAppWindowContext>()->PhotoAppUser.Get()->ReceiveAllReceivableRewards();
}

void PhotoAppUserContext::Initialize() {
  // The table's order becomes the order of the cells. It has to ascend from level 1 without gaps,
  // as the line, the scrolling and the claiming below count on it.
  for (auto& [level, row] : DataContainer::Instance()->UserLevelDict)
    Cells.Add(Make<PhotoAppUserLevelCellContext>(row));
  UserInfo.Set(Make<UserInfoContext>());
  RememberCheckMark(*this, IsLevelUpWindowSkip, SkipKey);
}

void PhotoAppUserContext::Dispose() {
  Context::Dispose();
  DisposeAll(Cells);
}

void PhotoAppUserContext::Refresh() {
  UserInfo.Get()->Refresh();
  RefreshLadder();
  RefreshScrollPosition();
}

void PhotoAppUserContext::RefreshLadder() {
  for (auto& cell : Cells) cell->RefreshButton();
  HasNotification.Set(Saved::Resources()->HasLevelReward());
  // The line spans the gaps between cells: with 10 cells, level 1 gives 0, level 4 gives 3/9 and
  // level 10 gives 1. A single cell has no gap, and would divide by zero.
  LevelLineFillAmount.Set(Cells.Count() > 1 ? (Saved::Resources()->Level - 1.f) / (Cells.Count() - 1) : 1);
}

void PhotoAppUserContext::RefreshScrollPosition() {
  // Cells count from 0, so at level 5 index 3 is the cell of level 4. Level 1 would give -1 and is
  // held at 0.
  RefreshScrollPositionTrigger.Raise(std::max(Saved::Resources()->Level - 2, 0));  // the previous level stays visible
}

void PhotoAppUserContext::ToggleSkipButton() { IsLevelUpWindowSkip.Set(!IsLevelUpWindowSkip.Get()); }

void PhotoAppUserContext::ReceiveAllReceivableRewards() {
  int before = Saved::Resources()->UserLevelRewardReceivedLevel, after = before;
  std::vector<Item> rewards;
  for (auto& cell : Cells) {
    if (StatusOf(cell->UserLevel()) != UserLevelReceiveStatus::Receivable) continue;
    std::ranges::copy(cell->GetRewardItems(), std::back_inserter(rewards));
    // The last receivable cell wins, which is the highest level because the cells ascend.
    after = cell->UserLevel();
  }
  if (after == before) return;
  rewards = Item::CollapseItemList(rewards);
  // Once this is raised, no level in the list counts as receivable any more, so a further tap
  // claims nothing twice.
  Saved::Resources()->SetUserLevelRewardReceivedLevel(after);
  for (auto& item : rewards) Item::AddItem(item, ItemChangeReason::PhotoApp);

  for (auto& item : rewards) CollectEffect::ExecuteEffect(item);
  RefreshLadder();
  // Skipping spares the player just the window; the presents have been added by now.
  if (IsLevelUpWindowSkip.Get()) return;
  // A player who has claimed nothing yet has 0 here, and the window then starts from level 1.
  ContextOf<LevelUpWindowContext>()->SetUserLevelData(std::max(before, 1), after, rewards);
  UINavigation::Push(WindowName::LevelUp);
}
