/*
 * Shows the page of one cat, starting from its latest post. SetProfile fills the header, opens the
 * timeline tab and rebuilds both lists from the save. It has to run first, because the fill
 * methods read the cat from _post without a check. An unlocked story runs the same path again for
 * the same post. The methods for toasts and guides look up objects in the window, so they need it
 * to exist.
 */
#include "game/ui/windows/cats/cat_book_profile_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/collection_extensions.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/components/scroll_rect_position_setter.h"
#include "game/ui/windows/cats/regular.h"

FIELDS(CatBookProfileWindowContext, Name, FlavorText, OccupationTerm, StoryCount, NameParams, FavoriteMenuParams,
       ProfileImage, IsTimelineEnabled, IsStoryEnabled, HasTimelineNotification, HasStoryNotification, FeedCells,
       BranchCells, SelectTimeline, SelectStory)

namespace {
const std::string TimelineView = "Contents/Scroll View - Timeline";
const std::string StoryView = "Contents/Scroll View - Story";

// Works for posts and for branches, since both cells have IsUnwatched. An empty list gives false.
template <class Cell>
bool HasUnwatched(const Collection<Cell>& cells) {
  return std::ranges::any_of(cells, [](auto& cell) { return cell->IsUnwatched.Get(); });
}

// Counts the cat's stories in the table, locked ones included; for cat stories, StoryTypeParam
// holds the cat. Without any cat stories in the table the total is 0.
auto CountStoriesOf(int catIndex) {
  auto stories = DataContainer::Instance()->StoryInfoDict.Find(DataTable::StoryType::CatStory);
  auto isOwn = [=](auto& entry) { return entry.second.StoryTypeParam == catIndex; };
  return stories ? std::ranges::count_if(*stories, isOwn) : 0;
}
}  // namespace

void CatBookProfileWindowContext::SetProfile(const DataTable::CatBook& latestPost) {
  // Only the address is kept, for a later refill after an unlock, so the post must be a table row
  // and not a temporary.
  _post = &latestPost;
  Regular cat{latestPost.CatIndex};
  Name.Set(cat.KnownName());
  NameParams.Set(LocalizeParams::Value, Name.Get());
  FlavorText.Set(Localization::Text(fmt::format("CatBookFlavorText/{}", latestPost.Index)));
  ProfileImage.Set(ObjectFactory::GetCatBookProfile(cat.CatIndex, 1));
  OccupationTerm.Set(fmt::format("Cat/{}_Status", cat.CatIndex));
  FavoriteMenuParams.Set(LocalizeParams::Value,
                         ProductNameOf(DataContainer::Instance()->CatDict.at(cat.CatIndex).FavoriteMenuIndex));
  // Two unlocked stories out of five in the table read "2/5".
  StoryCount.Set(fmt::format("{}/{}", cat.UnlockedStories().size(), CountStoriesOf(cat.CatIndex)));
  SelectTimeline();
  FillTimeline();
  FillStories();
}

void CatBookProfileWindowContext::FillTimeline() {
  DisposeAll(FeedCells);
  // Reads the saved posts from the last to the first. Indices that are no longer in the table and
  // posts of other cats are skipped.
  for (int index : Saved::Stories()->CatBookFeeds | std::views::reverse)
    if (auto post = DataContainer::Instance()->CatBookDict.Find(index); post && post->CatIndex == _post->CatIndex)
      FeedCells.Add(Make<CatBookFeedCellContext>(*post));
  // true counts as greater than false, so unwatched posts move ahead of the watched ones.
  Sort(FeedCells, [](auto& one, auto& other) { return one->IsUnwatched.Get() > other->IsUnwatched.Get(); });
  HasTimelineNotification.Set(HasUnwatched(FeedCells));
}

void CatBookProfileWindowContext::FillStories() {
  OrderedMap<int, std::vector<const DataTable::StoryInfo*>> storiesByCafe;
  // The unlocked stories are a sorted set, so reading it backwards gives falling indices: 1, 2 and
  // 5 arrive as 5, 2, 1, and each cafe's list keeps that order.
  for (int index : Regular{_post->CatIndex}.UnlockedStories() | std::views::reverse)
    if (auto story = DataContainer::Instance()->GetStoryInfo(DataTable::StoryType::CatStory, _post->CatIndex, index))
      storiesByCafe[story->CafeId].push_back(story);
  DisposeAll(BranchCells);
  for (auto& [cafe, stories] : storiesByCafe) BranchCells.Add(Make<CatBookBranchCellContext>(cafe, stories));
  HasStoryNotification.Set(HasUnwatched(BranchCells));
}

// Both flags come from one value, so exactly one tab is open after each call.
void CatBookProfileWindowContext::ShowTab(bool isTimeline) {
  IsTimelineEnabled.Set(isTimeline);
  IsStoryEnabled.Set(!isTimeline);
}

void CatBookProfileWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  // Before the first SetProfile there is no cat to show, so an unlock is ignored.
  if (type == ChangeEventType::UnlockedStory && _post) SetProfile(*_post);
}

void CatBookProfileWindowContext::Dispose() {
  AssetContext::Dispose();
  DisposeAll(FeedCells);
  DisposeAll(BranchCells);
}

// ---- for toasts and guides

SceneObject* CatBookProfileWindowContext::Element(const std::string& path) const {
  return UIWindow::Get(WindowName::CatBookProfile)->Object().Find(path);
}

void CatBookProfileWindowContext::ScrollToFeed(int catBookFeedIndex) {
  // The wait gives cells that were added in this frame time to get their rows. A cell's place in
  // FeedCells serves as its row number, and a post that is not in the list moves nothing.
  After(NextFrame(), [=, this] {
    for (int place = 0; place < FeedCells.Count(); place++)
      if (FeedCells[place]->FeedIndex() == catBookFeedIndex)
        Element(TimelineView)->Get<ScrollRectPositionSetter>()->MoveToCell(place);
  });
}

void CatBookProfileWindowContext::ScrollToFirstFeed() {
  // Takes the cell at place 0, which is an unwatched post if the cat has one.
  if (FeedCells.Count() > 0) ScrollToFeed(FeedCells[0]->FeedIndex());
}

SceneObject* CatBookProfileWindowContext::GetFirstFeedCellTransform() const {
  return Element(TimelineView + "/Viewport/Timeline")->Child(0);
}

SceneObject* CatBookProfileWindowContext::GetStoryTapFirstFeedTransform() const {
  return Element(StoryView + "/Viewport/Branches")->Child(0);
}
