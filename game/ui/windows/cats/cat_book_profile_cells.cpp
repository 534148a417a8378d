/*
 * Fills the rows of a cat's profile: a post with its like, order and story, and the stories of one
 * cafe. The constructors copy table and save data into properties; later, this code changes only
 * the like and the seen mark of a post. Post and story cells start a story through the same
 * helper, which needs the phone to be open. The cells keep references to table rows, so those rows
 * must outlive them.
 */
#include "game/ui/windows/cats/cat_book_profile_cells.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/object_factory.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/names.h"
#include "game/logic/game_logic.h"
#include "game/progression/photos/photo_app_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/cats/regular.h"

FIELDS(CatBookFeedCellContext, Name, Text, LikeCount, ProfileImage, FeedImage, HasFeedImage, IsLiked, IsUnwatched,
       Quest, IsUnlockedStory, IsStoryUnwatched, StoryNameParams, PressLikeButton, ToStory)
FIELDS(CatBookStoryCellContext, TitleTerm, CashReward, IsUnwatched, WatchStory)
FIELDS(CatBookBranchCellContext, CafeIdTerm, CafeIdParams, StoryCells, IsStoryExpanded, IsUnwatched)

namespace {
std::string TitleTermOf(int storyKey) { return fmt::format("StoryTitle/{}", storyKey); }

// Does nothing while another story is playing.
void WatchCatStory(int catIndex, int storyIndex) {
  // A second tap after the phone has gone is dropped here too, so one story is not started twice.
  if (StoryManager::Instance()->IsPlayingStory() || !UINavigation::ContainsWindow(WindowName::Phone)) return;
  UINavigation::ClosePhone();
  StoryManager::Instance()->PlayStory(StoryType::CatStory, catIndex, storyIndex, true);
}
}  // namespace

// ---- a post

CatBookFeedCellContext::CatBookFeedCellContext(const DataTable::CatBook& post) : _post(post) {
  Regular cat{post.CatIndex};
  Name.Set(cat.KnownName());
  Text.Set(Localization::Text(fmt::format("CatBookText/{}", post.Index)));
  ProfileImage.Set(ObjectFactory::GetCatBookProfile(post.CatIndex, 0));
  IsUnwatched.Set(Saved::Stories()->UnwatchedCatBookFeeds.contains(post.Index));
  Quest.Set(Make<SpecialOrderQuestCellContext>(post.QuestIndex));
  HasFeedImage.Set(!post.ImageName.empty());
  // Without an image name FeedImage stays unset, and HasFeedImage tells the view so.
  if (HasFeedImage.Get()) FeedImage.Set(ObjectFactory::GetCatBookFeedImage(post.ImageName));
  RefreshLike();
  // A locked story ends the constructor here: the story properties keep their defaults, and
  // ToStory relies on IsUnlockedStory to do nothing.
  if (!cat.UnlockedStories().contains(post.StoryIndex)) return;
  IsUnlockedStory.Set(true);
  IsStoryUnwatched.Set(!cat.HasWatched(post.StoryIndex));
  StoryNameParams.Set(LocalizeParams::Value,
                      Localization::Text(TitleTermOf(DataTable::StoryKey(post.CatIndex, post.StoryIndex))));
}

// The order cell was made by this cell and listens to save changes, so it has to be disposed along
// with it.
void CatBookFeedCellContext::Dispose() {
  WindowContext::Dispose();
  DisposePart(Quest);
}

void CatBookFeedCellContext::OnHiding() {
  // Once the flag is cleared, hiding again returns here and leaves the save alone.
  if (!IsUnwatched.Get()) return;
  IsUnwatched.Set(false);
  Saved::Stories()->RemoveUnwatchedCatBookFeed(_post.Index);
}

void CatBookFeedCellContext::RefreshLike() {
  IsLiked.Set(Saved::Stories()->CatBookLikes.contains(_post.Index));
  // The bool adds 0 or 1 to the table's count: 120 becomes "121" with the player's like, and "120"
  // again without it.
  LikeCount.Set(std::to_string(_post.LikeCount + IsLiked.Get()));
}

void CatBookFeedCellContext::PressLikeButton() {
  Saved::Stories()->ToggleCatBookLike(_post.Index);
  RefreshLike();
  // Taking a like back ends here, so the reward check, the effect and the deed follow only a like
  // that was just given.
  if (!IsLiked.Get()) return;
  GameLogic::PhotoApp().GrantLikeRewardIfDue();
  ObjectFactory::CreateScreenEffect("LikeCatBook");
  Tell(Deed::LikeCatPost);
}

void CatBookFeedCellContext::ToStory() {
  if (IsUnlockedStory.Get()) WatchCatStory(_post.CatIndex, _post.StoryIndex);
}

// ---- stories

CatBookStoryCellContext::CatBookStoryCellContext(const DataTable::StoryInfo& story)
    : TitleTerm(TitleTermOf(story.LocalKey)),
      CashReward(story.Reward ? "+" + story.Reward->ToWithIconString() : ""),
      IsUnwatched(!Regular{story.StoryTypeParam}.HasWatched(story.StoryIndex)),
      _story(story) {}

void CatBookStoryCellContext::WatchStory() { WatchCatStory(_story.StoryTypeParam, _story.StoryIndex); }

CatBookBranchCellContext::CatBookBranchCellContext(int cafeId,
                                                   const std::vector<const DataTable::StoryInfo*>& stories) {
  CafeIdTerm.Set(CafeTermOf(cafeId));
  CafeIdParams.Set(LocalizeParams::Value, std::to_string(CafeNumberOf(cafeId)));
  for (auto story : stories) StoryCells.Add(Make<CatBookStoryCellContext>(*story));
  // One unwatched story marks the whole branch; a branch without stories is not marked. The result
  // is taken once, so the cells must be added before.
  IsUnwatched.Set(std::ranges::any_of(StoryCells, [](auto& cell) { return cell->IsUnwatched.Get(); }));
}
