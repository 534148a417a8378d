/*
 * Keeps the lists behind the photo feed in step with the save and with what the cloud delivers.
 * Refresh rebuilds the player's own list, Cells, from the saved posts plus a strip and a promotion
 * taken from HofCells and PromotionCells. Those two start empty and are filled by coroutines,
 * which end in another Refresh so that the new cells reach the page. A tap on a hall of fame cell
 * builds a separate set of cells and hands it to the window through OnDetailWindowRequested. The
 * panel of a post remembers just the post's index and looks the post up again when it acts.
 */
#include "game/ui/windows/photos/photo_app_feed_context.h"

#include "game/app/services/remote_config_util.h"
#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/game_logic.h"
#include "game/progression/photos/photo_app_logic.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/time_texts.h"
#include "texts/UI.h"

FIELDS(PhotoAppFeedContext, Cells, HofCells, HallOfFamePromotionCell, IsHallOfFamePhotosFetched,
       IsHallOfFamePromotionPhotoFetched, IsHallOfFameLoading, HasPosts, FeedCount, IsSettingActive,
       SelectedFeedCreatedAtText, ResetScrollPageTrigger, RandomizeHallOfFameCellArrangementTrigger, CloseSetting,
       SavePhoto, DeleteFeed)

namespace {
using Cell = std::shared_ptr<PhotoAppFeedCellBaseContext>;

// Picks a cell out of the mixed list by its dynamic type, or gives null. For the strip and the
// promotion the first match is the sole one, since RefreshRemoteCells adds either just when none
// is there.
template <class Kind>
std::shared_ptr<Kind> FirstOf(const Collection<PhotoAppFeedCellBaseContext>& cells) {
  for (auto& cell : cells)
    if (auto found = std::dynamic_pointer_cast<Kind>(cell)) return found;
  return nullptr;
}

// Writes the new order back slot by slot, so the number of cells stays the same throughout.
template <class T>
void ShuffleCells(Collection<T>& cells) {
  for (int i = 0; auto& cell : Shuffle(cells)) cells.Set(i++, cell);
}

// Exchanges two cells, so the displaced one lands where the moved one was: with the strip at 6 and
// place 2, the post at 2 goes to 6. A null cell is ignored. Otherwise the cell has to be in the
// list and place below its count.
void SwapTo(Collection<PhotoAppFeedCellBaseContext>& cells, const Cell& cell, int place) {
  if (!cell) return;
  cells.Set(std::ranges::find(cells, cell) - cells.begin(), cells[place]);
  cells.Set(place, cell);
}

// Turns a storage fetch into a condition for the loaders. The player is told about a failure here,
// so callers just stop.
Task<bool> SucceedsOrTells(Answer<StorageResult> fetch) {
  auto result = co_await fetch;
  if (!result.IsSuccess) ContextControl::ToastSystemMessage(result.Message);
  co_return result.IsSuccess;
}
}  // namespace

void PhotoAppFeedContext::Initialize() {
  // Changes that are not critical leave the lists alone, so they cause no sorting or shuffling
  // while the player looks at them.
  Listen(Saved::PhotoFeed().OnDirty, [this](bool isCritical) {
    if (isCritical) Refresh();
  });
  Listen(GameLogic::PhotoApp().OnLikeFailed,
         [] { ContextControl::ToastSystemMessage(ScriptLocalization::UI_PhotoApp_HallOfFame::LikeFailed()); });
  Refresh();
}

void PhotoAppFeedContext::Dispose() {
  Context::Dispose();
  DisposeAll(Cells);
  DisposeAll(HofCells);
  DisposeAll(PromotionCells);
}

// ---- the player's own list

int PhotoAppFeedContext::CustomFeedCount() const { return Saved::PhotoFeed().PhotoAppFeeds.Count(); }

std::shared_ptr<PhotoAppScrollableFeedCellContext> PhotoAppFeedContext::Strip() const {
  return FirstOf<PhotoAppScrollableFeedCellContext>(Cells);
}

std::shared_ptr<PhotoAppPromotionFeedCellContext> PhotoAppFeedContext::FeedPromotion() const {
  return FirstOf<PhotoAppPromotionFeedCellContext>(Cells);
}

std::shared_ptr<PhotoAppPromotionFeedCellContext> PhotoAppFeedContext::FindPromotion(bool isForHallOfFame) const {
  for (auto& cell : PromotionCells)
    if (cell->IsIncludedInHallOfFame == isForHallOfFame) return cell;
  return nullptr;
}

// The order matters: the cells have to be in the list before SortCells places them, and the flags
// at the end read the strip and the promotion that the earlier steps put there.
void PhotoAppFeedContext::Refresh() {
  RefreshPostCells();
  RefreshRemoteCells();
  SortCells();
  ShuffleHallOfFame();
  RefreshCells();
  HasPosts.Set(CustomFeedCount() > 0);
  FeedCount.Set(fmt::format("{}/{}", CustomFeedCount(), DataContainer::Instance()->Config.PhotoFeedMaxCount));
  HallOfFamePromotionCell.Set(FindPromotion(true));
  IsHallOfFamePhotosFetched.Set(HallOfFameFeedCount() > 0);
  IsHallOfFamePromotionPhotoFetched.Set(HallOfFamePromotionCell.Get() != nullptr);
}

void PhotoAppFeedContext::RefreshCells() {
  for (auto& cell : Cells) cell->Refresh();
}

void PhotoAppFeedContext::RefreshPostCells() {
  // Posts still in this map after the loop have no cell yet. A cell whose post is found survives
  // as the same object, and one whose post is gone is removed.
  OrderedMap<std::string, const PhotoAppFeedModel*> posts;
  for (auto& post : Saved::PhotoFeed().PhotoAppFeeds) posts[std::to_string(post.Index)] = &post;
  // Walks a copy, because Remove changes Cells during the loop.
  for (auto& cell : std::vector(Cells.All())) {
    if (!std::dynamic_pointer_cast<PhotoAppFeedCellContext>(cell)) continue;
    if (!posts.erase(cell->Id)) Cells.Remove(cell);
  }
  int end = Cells.Count();
  for (auto& [id, post] : posts) Cells.Insert(end, Make<PhotoAppFeedCellContext>(*post));  // the last one first
}

void PhotoAppFeedContext::RefreshRemoteCells() {
  if (!Strip() && HofCells.Count() > 0)
    Cells.Add(
        Make<PhotoAppScrollableFeedCellContext>(HallOfFameFeedId, std::vector<Cell>(HofCells.begin(), HofCells.end())));
  // The strip counts as one feed, so it has to be added first. Five posts and the strip make 6,
  // which is over 5 and admits the promotion; five posts alone do not. Deleting posts can take the
  // promotion out again, while its cell stays in PromotionCells for later.
  bool isLongEnough = CustomFeedCount() + HallOfFameFeedCount() > ShowPromotionFeedCountThreshold;
  if (!isLongEnough)
    Cells.Remove(FeedPromotion());
  else if (auto promotion = FindPromotion(false); promotion && !FeedPromotion())
    Cells.Add(promotion);
}

// Newest first. In a longer list, the strip and the promotion move up to where players see them.
void PhotoAppFeedContext::SortCells() {
  constexpr int shortList = 3, stripPlace = 2, promotionPlace = 4;
  Sort(Cells, [](auto& one, auto& other) { return one->CreatedAtDt() > other->CreatedAtDt(); });
  // Beyond this line there are at least four posts, so place 2 exists for the strip. A promotion
  // needs more than five feeds besides itself, so place 4 exists too.
  if (CustomFeedCount() <= shortList) return;
  SwapTo(Cells, FeedPromotion(), promotionPlace);
  SwapTo(Cells, Strip(), stripPlace);
}

void PhotoAppFeedContext::ShuffleHallOfFame() {
  ShuffleCells(HofCells);
  for (auto& cell : HofCells) cell->Refresh();
  // The strip has its own vector of the same cells, so its order is drawn separately from that of
  // HofCells.
  if (auto strip = Strip()) {
    ShuffleCells(strip->FeedCellContexts);
    strip->Refresh();
  }
}

// ---- what comes from the cloud

void PhotoAppFeedContext::RefreshHallOfFameFeeds() {
  if (HofCells.Count() > 0)
    ShuffleHallOfFame();
  else if (Device::IsOnline() && RemoteConfigUtil::GetBoolValue(RemoteConfigKey::HallOfFameEnabled))
    StartRoutine(LoadHallOfFame());
}

void PhotoAppFeedContext::RefreshPromotionFeeds() {
  for (auto& cell : PromotionCells) cell->Refresh();
  if (PromotionCells.Count() == 0 && Device::IsOnline()) StartRoutine(LoadPromotions());
}

Task<> PhotoAppFeedContext::LoadHallOfFame() {
  auto& logic = GameLogic::PhotoApp();
  // A second load can start while the first still waits, as HofCells is empty until then. Counting
  // keeps the flag right: with two under way, the first to end leaves 1 and the flag on, the
  // second leaves 0 and clears it.
  IsHallOfFameLoading.Set(++_hallOfFameLoads > 0);
  if (logic.IsHallOfFameStorageFetched() || co_await SucceedsOrTells(logic.FetchHallOfFameStorageFilesIfNeeded())) {
    if (co_await logic.LoadHallOfFameFeedModels())
      Fill(HofCells, logic.HallOfFameFeedModels());
    else
      Log::Warning("Failed to fetch HallOfFameFeedModel.");
  }
  IsHallOfFameLoading.Set(--_hallOfFameLoads > 0);
}

Task<> PhotoAppFeedContext::LoadPromotions() {
  auto& logic = GameLogic::PhotoApp();
  // Storage already fetched skips the download. A failed download has shown its message by now,
  // whereas a failure to load the models below is just logged.
  if (!logic.IsPromotionStorageFetched() && !co_await SucceedsOrTells(logic.FetchPromotionStorageFilesIfNeeded()))
    co_return;
  if (co_await logic.LoadPromotionFeedModels())
    Fill(PromotionCells, logic.PromotionFeedModels());
  else
    Log::Warning("Failed to fetch PromotionFeedModel.");
}

template <class Kind, class Models>
void PhotoAppFeedContext::Fill(Collection<Kind>& cells, const Models& models) {
  if (cells.Count() > 0) return;  // two refreshes waited for the same load
  for (auto& model : models) {
    auto cell = Make<Kind>(model);
    Listen(cell->OnDetailWindowRequested, &PhotoAppFeedContext::OnHallOfFameDetailWindowRequested);
    cells.Add(cell);
  }
  // Brings the new cells into the player's own list and updates the flags that depend on them.
  Refresh();
}

void PhotoAppFeedContext::OnHallOfFameDetailWindowRequested(const std::string& selectedFeedId) {
  auto& logic = GameLogic::PhotoApp();
  // The detail page gets cells of its own, made from the models, because the window disposes its
  // detail context on leaving while the lists live on.
  std::vector<Cell> pages;
  for (auto& cell : HofCells)
    pages.push_back(Make<PhotoAppHallOfFameFeedCellContext>(logic.GetHallOfFameFeedModel(cell->Id)));
  if (pages.empty()) {
    Log::Warning("Detail window requested but feed not found.");
    return;
  }
  if (auto promotion = FindPromotion(true))
    pages.push_back(Make<PhotoAppPromotionFeedCellContext>(logic.GetPromotionFeedModel(promotion->Id)));
  // The tapped photo becomes the first page by trading places with it: A B C D with C selected
  // gives C B A D. An unknown id leaves the order as it is.
  auto selected = std::ranges::find(pages, selectedFeedId, &PhotoAppFeedCellBaseContext::Id);
  if (selected != pages.end()) std::iter_swap(selected, pages.begin());
  OnDetailWindowRequested.Raise(Make<PhotoAppScrollableFeedCellContext>(HallOfFameFeedId, pages));
  After(NextFrame(), [this] { ResetScrollPageTrigger.Raise(); });
}

// ---- the panel of a post

void PhotoAppFeedContext::SetSelectedFeedAndOpenSetting(const PhotoAppFeedModel& post) {
  // Keeps the index instead of a reference, since the post may be deleted while the panel is open.
  // SavePhoto then finds nothing and does nothing.
  _selectedIndex = post.Index;
  SelectedFeedCreatedAtText.Set(DateAndTimeOf(post.SavedAt));
  IsSettingActive.Set(true);
}

void PhotoAppFeedContext::SavePhoto() {
  if (auto post = Saved::PhotoFeed().PhotoAppFeeds.Find(_selectedIndex)) post->SavePhotoOnDevice();
}

void PhotoAppFeedContext::DeleteFeed() {
  auto question =
      ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::UI_PhotoApp_Feed_Option_Warning::Title(),
                                        .Text = ScriptLocalization::UI_PhotoApp_Feed_Option_Warning::Desc(),
                                        .Cancel = ScriptLocalization::UI::Cancel(),
                                        .TitleColor = ConfirmPopup::WarningColor,
                                        .ConfirmColor = ConfirmPopup::WarningColor});
  // The index is captured when the question is asked, so the answer applies to that post even if
  // another gets selected meanwhile. The post's cell goes with the next Refresh.
  Listen(question, [this, index = _selectedIndex](bool isConfirmed) {
    if (!isConfirmed) return;
    Saved::PhotoFeed().DeleteFeed(index);
    CloseSetting();
  });
}
