/*
 * Connects the cat book to the phone, its badge, the guide and three onboarding missions. The
 * announcements at the end register the functions above them, which run later when a badge is
 * checked or a player is led somewhere. Each mission opens the book and one cat's profile, waits
 * for a possible story to finish, and then scrolls or points. As the player can move on during
 * these waits, every delayed step checks again that the profile is the current window.
 */
#include "engine/scene/object_tree.h"
#include "game/data/data_container.h"
#include "game/foundation/coroutine_helper.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/story/story_conditions.h"
#include "game/progression/story/story_event.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/cats/cat_book_profile_window_context.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "game/ui/windows/cats/regular.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/story/guide_spot.h"

// The entry points to the cat book.

namespace {

// A regular cat has news.
class CatbookNotificationContext : public NotificationContext {
  bool IsLit() override {
    auto hasNews = [](auto& entry) { return Regular{entry.second.CatIndex}.HasNews(); };
    // One cat with news is enough. The cats are not looked at until the book is unlocked.
    return IsUnlocked(ContentType::CatBook) && std::ranges::any_of(DataContainer::Instance()->CatBookDict, hasNews);
  }
  RedDotCauses DependsOn() override { return {SaveDataName::StoryData}; }
};

void OpenFirstCat() {
  // Closes what lies above the book first, then presses the first cell as a tap would. An empty
  // list is left alone.
  UINavigation::PopUntil(WindowName::CatBook);
  if (auto& cells = ContextOf<CatBookWindowContext>()->Cells; cells.Count() > 0) cells[0]->PressButton();
}

// ---- missions

// The profile may open with a hint, which needs the timeline. The way goes on afterwards, if the player is still there.
void LeadInProfile(std::function<void(CatBookProfileWindowContext&)> lead) {
  HomeWindowContext::OpenCatBook();
  ContextOf<CatBookWindowContext>()->OpenCatBookProfile(CatId::Drizzle);
  auto isHintOver = [] { return !StoryManager::Instance()->IsPlayingStory(); };
  // If no story is playing the condition already holds. The lead is captured by value, because it
  // can run long after this function has returned.
  CoroutineHelper::Instance()->InvokeOnCondition(isHintOver, [lead] {
    if (UINavigation::IsCurrent(WindowName::CatBookProfile)) lead(*ContextOf<CatBookProfileWindowContext>());
  });
}

// Points at an element below a cell of the profile, if the profile is still open by then.
void PointSoonInProfile(SceneObject* (CatBookProfileWindowContext::*findCell)() const, const std::string& name) {
  // The cell is looked up when the delayed call runs, not now. The captures are copies for the
  // same reason: the name passed in may be gone by then.
  QuestGuide::Soon([=] {
    if (!UINavigation::IsCurrent(WindowName::CatBookProfile)) return;
    auto cell = std::invoke(findCell, ContextOf<CatBookProfileWindowContext>());
    // Either search can come up empty, for the cell or for the element below it, and then nothing
    // is pointed at.
    if (auto element = cell ? ObjectFiles::FindBelow(cell->Children(), name) : nullptr)
      ContextControl::PointAt(*element, QuestGuide::Glance);
  });
}

void ShowPosts() { LeadInProfile(&CatBookProfileWindowContext::ScrollToFirstFeed); }

void ShowLike() {
  LeadInProfile([](auto& profile) {
    // Scrolls before pointing, so that the search for the first post starts from a list that has
    // already been moved.
    profile.ScrollToFirstFeed();
    PointSoonInProfile(&CatBookProfileWindowContext::GetFirstFeedCellTransform, "Like");
  });
}

void ShowStory() {
  LeadInProfile([](auto& profile) {
    // The story tab has to be selected first, since the cell to point at belongs to it.
    profile.SelectStory();
    PointSoonInProfile(&CatBookProfileWindowContext::GetStoryTapFirstFeedTransform, "Tale");
  });
}

const DataTable::SpecialOrderQuest& FirstWish() {
  // The dictionary must not be empty. NoWish and ShowWish both use this row, so they speak of the
  // same cat and story.
  return DataContainer::Instance()->SpecialOrderQuestDict.begin()->second;
}

// The first wish comes later than the book.
std::string NoWish() {
  auto coming = DataContainer::Instance()->GetStoryUnlockCondition(StoryType::CatStory, FirstWish().CatIndex,
                                                                   FirstWish().StoryIndex);
  // An empty text means that the wish is open now. Otherwise the text is made from the cafe and
  // the first parameter of the story's condition, which must exist for this cat and story.
  return StoryConditions::IsMet(*coming) ? "" : QuestGuide::OpensAt(coming->CafeId, coming->ConditionParam_0);
}

// The cat has no wish until the player has seen her story.
void ShowWish() {
  // The feed entry in the save tells whether her story has been seen. With it the way leads to her
  // posts, without it to the story that comes first.
  if (Saved::Stories()->CatBookFeeds.contains(FirstWish().CatBookIndex))
    ShowPosts();
  else
    ShowStory();
}

}  // namespace

ANNOUNCE(Badge::Of<CatbookNotificationContext>(BadgeType::CatBook, Badge::AlsoOnPhoneButton));
ANNOUNCE(PhoneApp{.Type = AppType::CatBook,
                  .Content = ContentType::CatBook,
                  .Window = WindowName::CatBook,
                  .Badge = BadgeType::CatBook,
                  .IsInstalledInStory = true});

ANNOUNCE(GuideSpot::OfApp(GuideType::PhoneCatBook, AppType::CatBook));
// The click opens the profile, which the next two spots need: their paths lie inside it.
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneCatBookFirstCat,
                   .Path = "CatBook/Scroll View/Content/#0",
                   .Click = OpenFirstCat,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneCatBookFeed, .Path = "CatBookProfile/Scroll View - Timeline/Timeline/#0"});
ANNOUNCE(GuideSpot{.Type = GuideType::PhoneCatBookStory, .Path = "CatBookProfile/StoryButton"});
ANNOUNCE(StoryEvent{.Name = "CatBookFeedScrollDown",
                    .ListMoves = {{"CatBookProfile/Contents/Scroll View - Timeline", 325}}});

// Unlike the two missions below, this one can still be closed when the book is unlocked, so it
// also brings NoWish.
ANNOUNCE(MissionWay{.Type = OnboardingMission::DoSpecialOrder,
                    .Content = ContentType::CatBook,
                    .OpensLater = NoWish,
                    .Lead = ShowWish});
ANNOUNCE(MissionWay{.Type = OnboardingMission::CatbookLike, .Content = ContentType::CatBook, .Lead = ShowLike});
ANNOUNCE(MissionWay{.Type = OnboardingMission::WatchSpecialStory, .Content = ContentType::CatBook, .Lead = ShowStory});
