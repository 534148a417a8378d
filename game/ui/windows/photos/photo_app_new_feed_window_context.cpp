/*
 * Turns a photo and the thing it shows into a saved post. Each time the window shows, it draws up
 * to five random moods as cells, of which the player may select one. Uploading works out the
 * subject from the type of the focused object, saves the post, and then moves on to the feed and
 * the story. A failed save leaves the window open.
 */
#include "game/ui/windows/photos/photo_app_new_feed_window_context.h"

#include <numeric>

#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/speed_boost_box.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/towers/tower.h"
#include "game/data/deeds.h"
#include "game/foundation/collection_extensions.h"
#include "game/foundation/utilities.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/photos/photo_app_window_context.h"
#include "texts/UI.h"

FIELDS(PhotoAppNewFeedCellContext, Text, CellColor, IsSelected, OnClick)
FIELDS(PhotoAppNewFeedWindowContext, Cells, PhotoTexture, OnClickUpload)

namespace {
constexpr auto Moods = "UI/PhotoApp/SetPicture/Mood";
constexpr int NoMood = -1;

struct Subject {
  PhotoAppFeedTargetType Type = PhotoAppFeedTargetType::Cafe;
  int Index = 0;
};

// Tells by dynamic type what was photographed. Just managers and towers carry an index; the others
// keep 0. A null target, or one of another kind, falls through to the cafe.
Subject SubjectOf(FocusableObject* target) {
  using enum PhotoAppFeedTargetType;
  if (dynamic_cast<WorkerMouse*>(target)) return {Worker};
  if (auto manager = dynamic_cast<ManagerMouse*>(target)) return {Manager, manager->ManagerData->Index};
  // The leading :: is needed, because using enum brings in enumerators with the same names as the
  // classes.
  if (auto tower = dynamic_cast<::Tower*>(target)) return {Tower, tower->TowerIndex()};
  if (dynamic_cast<::CheeseBox*>(target)) return {CheeseBox};
  if (dynamic_cast<::SpeedBoostBox*>(target)) return {SpeedBoostBox};
  return {};
}
}  // namespace

PhotoAppNewFeedCellContext::PhotoAppNewFeedCellContext(int cellIndex, int termIndex)
    : TermIndex(termIndex), _cellIndex(cellIndex) {
  auto term = fmt::format("{}/{}", Moods, termIndex);
  auto columns = Localization::Find(term);  // the last one holds its colour
  Text.Set("#" + Localization::Text(term));
  CellColor.Set(Utilities::ColorFromHex(columns && !columns->empty() ? columns->back() : ""));
}

void PhotoAppNewFeedCellContext::OnClick() { ContextOf<PhotoAppNewFeedWindowContext>()->OnClickCell(_cellIndex); }

void PhotoAppNewFeedWindowContext::OnShowing() {
  constexpr int offered = 5;
  // The numbers run from 0 to the count of terms minus one and become part of the term, so the
  // texts have to be numbered without gaps.
  std::vector<int> moods(Localization::TermsUnder(Moods).size());
  std::iota(moods.begin(), moods.end(), 0);
  DisposeAll(Cells);
  // The count before adding serves as the cell's index, which has to equal its position for
  // OnClickCell. With fewer than five moods, all are offered.
  for (int mood : Shuffle(moods))
    if (Cells.Count() < offered) Cells.Add(Make<PhotoAppNewFeedCellContext>(Cells.Count(), mood));
}

void PhotoAppNewFeedWindowContext::OnClickCell(int cellIndex) {
  for (int i = 0; i < Cells.Count(); i++) Cells[i]->IsSelected.Set(i == cellIndex);
}

// A post needs no mood: without a selection, NoMood is what gets saved.
int PhotoAppNewFeedWindowContext::SelectedMood() const {
  for (auto& cell : Cells)
    if (cell->IsSelected.Get()) return cell->TermIndex;
  return NoMood;
}

void PhotoAppNewFeedWindowContext::OnClickUpload() {
  if (!IsWindowVisible()) return;
  auto [type, index] = SubjectOf(_target.Get());
  auto& feed = Saved::PhotoFeed();
  if (!feed.AddFeed(PhotoTexture.Get(), SelectedMood(), type, index)) {  // the photo stays, to try again
    ContextControl::ToastSystemMessage(ScriptLocalization::UI_PhotoApp_Feed::SaveFailed());
    return;
  }
  // Comes after AddFeed, because OnDequeued empties PhotoTexture.
  UINavigation::PopWhile(WindowName::PhotoAppNewFeed);
  ContextOf<PhotoAppWindowContext>()->OnClickFeed();
  Tell(Deed::PostPhoto);
  StoryManager::Instance()->ResumeStory(false, false);
}
