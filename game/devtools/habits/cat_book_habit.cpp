/*
 * Opens the cat book from the home screen, goes to a cat with news, and works through the posts on
 * its profile. The flags of the cells tell what is left, so no progress is kept besides the pace
 * of reruns. A handler that finds nothing to touch returns false.
 */
#include "game/devtools/habit.h"
#include "game/devtools/habits/tasks.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/cats/cat_book_profile_window_context.h"
#include "game/ui/windows/cats/cat_book_window_context.h"

namespace {

// Reads the regulars' news: likes each post, and watches each story. For a mission it watches one again.
class CatBookHabit : public Habit {
 public:
  CatBookHabit() : Habit(Eagerness::WhenIdle) {
    Handle(WindowName::CatBook, OpenCatWithNews);
    Handle(WindowName::CatBookProfile, ReadPosts);
  }

  bool PlayAtHome() override {
    auto open = [this] { return OpenApp(AppType::CatBook); };
    // The pause of 30 minutes holds for visits made for the mission alone; an active badge opens
    // the app without asking _reruns.
    return NotificationContainerContext::IsActive(BadgeType::CatBook) ? open() : WantsRerun() && _reruns.Try(open);
  }

 private:
  static bool WantsRerun() { return Tasks::MissionAsksFor(OnboardingMission::WatchSpecialStory); }

  static bool OpenCatWithNews() {
    // For the mission, an unlocked cat will do even if its story is already watched.
    for (auto& cat : ContextOf<CatBookWindowContext>()->Cells)
      if (cat->IsUnwatched.Get() || (WantsRerun() && !cat->IsLocked.Get())) return Finger::PressIn(*cat, "Button");
    return false;
  }

  static bool ReadPosts() {
    for (auto& post : ContextOf<CatBookProfileWindowContext>()->FeedCells) {
      if (!post->IsLiked.Get()) return Finger::PressIn(*post, "Author/Like");
      if (post->IsStoryUnwatched.Get()) return Finger::PressIn(*post, "Story/Watch");
    }
    // Comes after the loop, so posts still to be liked or watched go before a rerun.
    return WantsRerun() && Finger::Press("CatBookProfile/Story/Again");
  }

  NowAndThen _reruns{std::chrono::minutes(30)};
};
HABIT(CatBookHabit)

}  // namespace
