/*
 * Carries a photo from the camera through sharing and posting to a like in the app. Flags pass the
 * intent from one window to the next: PlayAtHome sets _wantsPhoto, UseCamera turns it into
 * _wantsToShare, and Post sets _hasPosted for Browse. Reading them with std::exchange clears them,
 * so each is acted on once.
 */
#include "game/devtools/habit.h"
#include "game/devtools/habits/tasks.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/photos/photo_app_window_context.h"
#include "game/ui/windows/photos/photo_window_context.h"

namespace {

// The main quest counts at any time, the missions only once the feed is unlocked.
bool IsPhotoAskedFor() {
  using enum OnboardingMission;
  auto missions = {TakePhotoAny, SharePhoto, UploadPhotoAppFeed, PhotoAppLike};
  return Tasks::QuestAsksFor(MainQuestType::TakePhoto) ||
         (GameLogic::Content().IsContentUnlocked(ContentType::PhotoAppFeed) &&
          std::ranges::any_of(missions, Tasks::MissionAsksFor));
}

// Takes a photo when it pays or a quest asks for one, shares, posts and likes it; collects the presents of levels, and
// looks at all cafes while it is there.
class PhotoHabit : public Habit {
 public:
  PhotoHabit() {
    Handle(WindowName::Photo, [this] { return UseCamera(); });
    Handle(WindowName::PhotoAppNewFeed, [this] { return Post(); });
    Handle(WindowName::PhotoApp, [this] { return Browse(); });
  }

  bool PlayAtHome() override {
    if (NotificationContainerContext::IsActive(BadgeType::Photo) || IsPhotoAskedFor()) {
      // Stays false if the pause or the press refuses, and then the badge of the photo app gets
      // its chance.
      _wantsPhoto = _photos.Try([this] { return OpenApp(AppType::Photo); });
      if (_wantsPhoto) return true;
    }
    return NotificationContainerContext::IsActive(BadgeType::PhotoApp) &&
           _visits.Try([this] { return OpenApp(AppType::PhotoApp); });
  }

 private:
  bool UseCamera() {
    auto camera = ContextOf<PhotoWindowContext>();
    if (camera->PhotoMode.Get() != PhotoMode::Share) {
      // Hands the wish on, so another call in this mode takes no second photo until PlayAtHome
      // sets it again.
      _wantsToShare = std::exchange(_wantsPhoto, false);
      return _wantsToShare && Finger::Press("Photo/CenterButton");
    }
    if (std::exchange(_wantsToShare, false)) return Finger::Press("Photo/ShareButton");
    // Posting follows sharing, in a later call, unless the feed is full.
    return !camera->IsPhotoAppFeedReachedMax.Get() && Finger::Press("Photo/PhotoAppButton");
  }

  bool Post() {
    // _hasMood flips with each call: the first finds false and presses the adjective, the second
    // finds true, uploads and sets _hasPosted.
    _hasPosted = std::exchange(_hasMood, !_hasMood);
    return Finger::Press(_hasPosted ? "PhotoAppNewFeed/Upload" : "PhotoAppNewFeed/Adjective/Button");
  }

  bool Browse() {
    if (std::exchange(_hasPosted, false) && Finger::Press("PhotoApp/Feed/Like")) return true;
    auto app = ContextOf<PhotoAppWindowContext>();
    // With no presents waiting, the visit is used for the cafe tab, about once a day.
    if (!app->PhotoAppUser.Get()->HasNotification.Get())
      return _looksAtCafes.Try([] { return Finger::Press("PhotoApp/CafeTab"); });
    if (app->UiType.Get() != PhotoAppUIType::Profile || app->ProfileType.Get() != PhotoAppProfileType::User)
      return Finger::Press("PhotoApp/ProfileTab");
    auto& cells = app->PhotoAppUser.Get()->Cells.All();
    auto isDue = [](auto& cell) { return cell->ReceiveStatus.Get() == UserLevelReceiveStatus::Receivable; };
    // Searches from the back: if the last three cells are receivable, the very last is pressed
    // first.
    auto last = std::find_if(cells.rbegin(), cells.rend(), isDue);
    return last != cells.rend() && Finger::PressIn(**last, "Receive");
  }

  NowAndThen _photos{std::chrono::minutes(1)}, _visits{std::chrono::minutes(10)}, _looksAtCafes{std::chrono::hours(24)};
  bool _wantsPhoto = false, _wantsToShare = false, _hasMood = false, _hasPosted = false;
};
HABIT(PhotoHabit)

}  // namespace
