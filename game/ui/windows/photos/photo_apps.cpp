/*
 * Announces the camera and the photo feed to the rest of the game: their badges, their apps on the
 * phone, the spots that story guides point at, and the ways that missions lead to them. The
 * entries are data with small callbacks, and the callbacks look up windows and contexts when they
 * run, not when they are announced. Guides and missions then go through the same window methods as
 * the player's own taps, so the same conditions apply to them.
 */
#include "game/app/scenes/scene_control.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/photo_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/notification_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/photos/photo_app_window_context.h"
#include "game/ui/windows/photos/photo_buttons_context.h"
#include "game/ui/windows/photos/photo_window_context.h"
#include "game/ui/windows/story/guide_spot.h"

// The entry points to the camera and to the photo feed.

namespace {

// The next photo earns a reward.
class PhotoNotificationContext : public NotificationContext {
  // The reward is checked for the cafe the player is in, so the same moment can light the badge in
  // one cafe and not in another.
  bool IsLit() override {
    return IsUnlocked(ContentType::Photo) &&
           GameLogic::Photo().IsPhotoRewardGrantable(SceneControl::CurrentCafeIndex());
  }
  RedDotCauses DependsOn() override { return {SaveDataName::TimeData, SaveDataName::TowerData}; }
};

// The present for a level can be claimed.
class PhotoAppNotificationContext : public NotificationContext {
  // Asks the same HasLevelReward as the notification on the profile page, so the badge and the
  // page agree.
  bool IsLit() override { return IsUnlocked(ContentType::PhotoApp) && Saved::Resources()->HasLevelReward(); }
  RedDotCauses DependsOn() override { return {ChangeEventType::Fame, SaveDataName::ResourceData}; }
};

// The feed unlocks separately from the app. OnClickFeed does nothing while it is locked, so the
// lock is checked here and the profile opens instead.
void ChooseFirstPage() {
  auto window = ContextOf<PhotoAppWindowContext>();
  if (GameLogic::Content().IsContentUnlocked(ContentType::PhotoAppFeed))
    window->OnClickFeed();
  else
    window->OnClickUser();
}

// For a tap on a guide: closes the story, and runs the command of the window below it.
template <class Window>
Action PressIn(WindowName name, void (Window::*command)()) {
  // Copies the name and the method pointer, as the action runs long after PressIn has returned.
  // The windows above are popped first, so the command runs with its own window on top.
  return [=] {
    UINavigation::PopUntil(name);
    (*ContextOf<Window>().*command)();
  };
}

// Pops to the app first, as PressIn does, but the click goes to a cell of the list and not to the
// window. The list must hold at least one cafe.
void ChooseFirstCafe() {
  UINavigation::PopUntil(WindowName::PhotoApp);
  ContextOf<PhotoAppWindowContext>()->PhotoAppCafeList.Get()->Cells[0]->OnClick();
}

// ---- missions

void OpenCamera() { PhoneApp::OpenWithPhone(AppType::Photo); }

// The element is a path below the feed view: "Feed/Like" becomes "PhotoApp/FeedView/Feed/Like".
// The pointing is requested for soon, not at once, as the feed is just being opened.
void OpenFeedAt(const std::string& element) {
  HomePartOf<PhotoButtonsContext>()->OpenPhotoAppFeed();
  QuestGuide::PointSoonAt("PhotoApp/FeedView/" + element);
}

}  // namespace

ANNOUNCE(Badge::Of<PhotoNotificationContext>(BadgeType::Photo));
// The phone button carries this badge as well, so a waiting present is noticed without opening the
// phone.
ANNOUNCE(Badge::Of<PhotoAppNotificationContext>(BadgeType::PhotoApp, Badge::AlsoOnPhoneButton));

// Names no window, unlike the feed below: the camera opens through its own method, which is told
// that the player came from the phone.
ANNOUNCE(PhoneApp{.Type = AppType::Photo, .Content = ContentType::Photo, .Badge = BadgeType::Photo, .OnOpen = [] {
                    PhotoWindowContext::Open(PhotoEntryPoint::Phone);
                  }});
// OnOpen picks the page on each opening, so the app does not simply resume at the page left last.
ANNOUNCE(PhoneApp{.Type = AppType::PhotoApp,
                  .Content = ContentType::PhotoApp,
                  .Window = WindowName::PhotoApp,
                  .Badge = BadgeType::PhotoApp,
                  .OnOpen = ChooseFirstPage,
                  .IsInstalledInStory = true});

ANNOUNCE(GuideSpot::OfApp(GuideType::PhonePhotoApp, AppType::PhotoApp));
ANNOUNCE(GuideSpot{.Type = GuideType::PhonePhotoAppUserLevel, .Path = "PhotoApp/ProfileView/UserInfo"});
// The tap runs OnClickNewFeed, so a full feed gives its message here too instead of opening the
// camera.
ANNOUNCE(GuideSpot{.Type = GuideType::PhonePhotoAppNewFeed,
                   .Path = "PhotoApp/FeedView/Bottom/New",
                   .Click = PressIn(WindowName::PhotoApp, &PhotoAppWindowContext::OnClickNewFeed),
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::CameraTakeAPhoto,
                   .Path = "Photo/ControlPanel/CenterButton",
                   .Click = PressIn(WindowName::Photo, &PhotoWindowContext::PressCenterButton),
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::CameraPhotoApp,
                   .Path = "Photo/ControlPanel/PhotoAppButton",
                   .Click = PressIn(WindowName::Photo, &PhotoWindowContext::PressPhotoAppButton),
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::PhonePhotoAppNewFeedMood, .Path = "PhotoAppNewFeed/Adjective"});
// The #0 in the path and Cells[0] in ChooseFirstCafe have to mean the same cafe, or the guide
// would point at one and open another.
ANNOUNCE(GuideSpot{.Type = GuideType::PhonePhotoAppCafe1,
                   .Path = "PhotoApp/ProfileView/CafeList/Content/#0",
                   .Click = ChooseFirstCafe,
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{.Type = GuideType::PhonePhotoAppCafeInfo, .Path = "PhotoApp/ProfileView/CafePage/Medal"});

// Both photo missions end at the camera, opened by way of the phone and the app entry above.
ANNOUNCE(MissionWay{.Type = OnboardingMission::TakePhotoAny, .Content = ContentType::Photo, .Lead = OpenCamera});
ANNOUNCE(MissionWay{.Type = OnboardingMission::SharePhoto, .Content = ContentType::Photo, .Lead = OpenCamera});
// Tied to the unlock of the feed, not of the app, because the element to point at is on the feed
// page.
ANNOUNCE(MissionWay{.Type = OnboardingMission::PhotoAppLike, .Content = ContentType::PhotoAppFeed, .Lead = [] {
                      OpenFeedAt("Feed/Like");
                    }});
// Points at the same button as the PhonePhotoAppNewFeed guide, so a change to its path has to be
// made in both places.
ANNOUNCE(MissionWay{.Type = OnboardingMission::UploadPhotoAppFeed, .Content = ContentType::PhotoAppFeed, .Lead = [] {
                      OpenFeedAt("Bottom/New");
                    }});
