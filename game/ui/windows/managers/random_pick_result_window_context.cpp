/*
 * Shows what a draw has brought, one cell for each pick. Each setter disposes the cells of the
 * draw before and fills the list anew. Duplicates raise their token trigger a frame later, and
 * confirming closes the window and resumes the story.
 */
#include "game/ui/windows/managers/random_pick_result_window_context.h"

#include "game/progression/managers/manager_pick.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/managers/manager_cell_context.h"

FIELDS(RandomPickResultCellContext, IsNew, TokenGetTrigger)
FIELDS(RandomPickResultWindowContext, Items, OnClickConfirm)

RandomPickResultCellContext::RandomPickResultCellContext(int skinIndex, bool isNew)
    : ItemCellContext(::Item(ItemType::Skin, 1, skinIndex)), IsNew(isNew) {}

void RandomPickResultCellContext::Initialize() {
  if (!IsNew.Get()) After(NextFrame(), [this] { TokenGetTrigger.Raise(); });  // by then its cell exists
}

void RandomPickResultWindowContext::SetManagerGachaResult(const std::vector<ManagerPick>& picks) {
  DisposeAll(Items);
  for (auto& pick : picks) {
    auto cell = Make<ManagerCellContext>(Item(ItemType::Manager, pick.Reward.Amount, pick.Index()));
    cell->IsNew.Set(!pick.Before);
    // The reward is something other than a manager when the pick was turned into tokens. The
    // lambda holds its own copy of the cell pointer for the next frame.
    if (pick.Reward.ItemType != ItemType::Manager) After(NextFrame(), [cell] { cell->ManagerTokenTrigger.Raise(); });
    Items.Add(cell);
  }
}

void RandomPickResultWindowContext::SetInteriorGachaResult(const std::vector<Item>& rewards) {
  DisposeAll(Items);
  for (auto& reward : rewards)
    Items.Add(Make<RandomPickResultCellContext>(reward.Id, reward.ItemType == ItemType::Skin));
}

void RandomPickResultWindowContext::OnClickConfirm() {
  // The back key leads here too. Once the window is closed, a second press must not pop another
  // window or resume the story again.
  if (!UINavigation::IsCurrent(WindowName::RandomPickResult)) return;
  UINavigation::Pop();
  StoryManager::Instance()->ResumeStory(true, false);
}

void RandomPickResultWindowContext::Dispose() {
  DisposeAll(Items);
  WindowContext::Dispose();
}
