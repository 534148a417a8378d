/*
 * Plays the camera, the photo feed, the hall of fame and the profile in a late game with the fame
 * that the feed asks for. A photo goes from the viewfinder to a preview, then to a new post, and
 * from there into the save and the cells of the feed. Pictures of the hall of fame come from a
 * server folder, are chosen by a manifest and pass through a cache on the device. Loading runs on
 * other threads, so the tests wait for a condition and not for a fixed time. Faults delays or
 * fails cloud calls until it is cleared.
 */
#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"

#include "game/cafe/achievements/miniroom.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/photographer.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/logic/photo_logic.h"
#include "game/progression/photos/photo_app_logic.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/photo_util.h"
#include "game/save/save_data_container.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/home/phone_window_context.h"
#include "game/ui/windows/photos/photo_app_window_context.h"
#include "game/ui/windows/photos/photo_window_context.h"
#include "services/faults.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/simulated_player.h"

namespace {
namespace fs = std::filesystem;

// Looks the window up on each call and keeps no reference, so the tests can go on using it after a
// restart.
auto& App() { return *ContextOf<PhotoAppWindowContext>(); }
auto& Feed() { return *App().PhotoAppFeed.Get(); }

struct PhotosTest : testing::Test {
  LateGame Game;

  void SetUp() override { Game.Begin({.Fame = FameFor(ContentType::PhotoAppFeed)}); }

  // Pictures are loaded on other threads, in real time.
  void Await(const std::function<bool()>& condition) {
    // The game's time is simulated, so the short sleep gives the loading threads real time between
    // the checks. Without it the wait could run out before a picture is there.
    Game.RunUntil([&] {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      return condition();
    });
  }
  void Open(AppType app) {
    PhoneApp::OpenWithPhone(app);
    Game.RunSeconds(0.5);
  }
  // Starts from the home screen. The loading flag falls after a failure too, so the tests of cloud
  // errors can use this as well.
  void OpenHallOfFame() {
    Game.Reach("Home/HallOfFame/Button");
    Await([] { return !Feed().IsHallOfFameLoading.Get(); });
    Game.RunSeconds(0.3);
  }
  // Calls the click handler directly, without a touch on the screen, and then runs the game for a
  // second.
  void PressMiddleOf(FocusableObject& object) {
    object.OnClickObject();
    Game.RunSeconds(1);
  }
  // Writes posts straight into the save, without the camera or the upload. The clock moves on a
  // second before each one, so that no two share a time. Ids go on from the last: three posts and
  // then two give 1 to 5.
  static void Post(int count) {
    for (int i = 0; i < count; i++) {
      Clock::Set(Clock::UtcNow() + std::chrono::seconds(1), {});
      Saved::PhotoFeed().AddFeed(Picture(4, 4), i, {}, 0);
    }
  }
  // Every id is followed by a space, the last one too, so the expected strings end with a space.
  static std::string Order() {
    std::string ids;
    for (auto& cell : Feed().Cells) ids += cell->Id + " ";
    return ids;
  }
  // Asks the cloud itself and not the model held by the game, so it shows whether a like really
  // arrived. It throws if the picture has no count.
  static int64_t StoredLikes(const std::string& id) {
    return std::stoi(CloudServicesManager::FetchStorageFileMetadataTask("hall_of_fame/" + id).Wait().at("lk_cnt"));
  }
  // The server's folder lies beside the player's own, so a test publishes a new manifest by
  // writing a file.
  static fs::path Storage() { return fs::path(Files::Folder()).parent_path() / "server/storage"; }
  static fs::path Cache() { return fs::path(Files::Folder()) / "hall_of_fame"; }
  // The request needs the game to run while it is pending; its result is read once it is done. The
  // game is a parameter because the function is static.
  static StorageResult Fetch(LateGame& game) {
    auto fetch = GameLogic::PhotoApp().FetchHallOfFameStorageFilesIfNeeded();
    game.RunUntil([&] { return fetch.IsDone(); });
    return fetch.Get();
  }
};

TEST_F(PhotosTest, APhotoOfATowerIsPaidOncePostedLikedAndDeleted) {
  auto& tower = *Tower::GetAll<Tower>()[0];
  PressMiddleOf(tower);
  EXPECT_TRUE(Game.IsShown("FocusMode/Camera/Badge"));
  Game.Shot("focus");
  Game.Reach("FocusMode/Camera/Button");
  Game.Reach("Photo/Frame/Button");
  EXPECT_TRUE(Game.IsShown("Photo/Reward"));
  Game.Shot("viewfinder");
  Game.Reach("Photo/CenterButton");
  auto photo = ContextOf<PhotoWindowContext>()->PhotoTexture.Get();
  // A vector made from one number has it in both parts, so the photo must be a square as wide as
  // the screen: 1080 by 1080 on a screen 1080 wide.
  EXPECT_EQ(vec2(photo.Width(), photo.Height()), vec2(Screen::Size().x));
  // The reward is used up when the picture is taken, before it is posted or shared.
  EXPECT_FALSE(GameLogic::Photo().IsPhotoRewardGrantable(1));
  EXPECT_FALSE(NotificationContainerContext::IsActive(BadgeType::Photo));
  Game.Shot("preview");

  // Back drops the preview and returns to the viewfinder, where the second photo no longer
  // promises coins.
  Game.PressBack();
  EXPECT_FALSE(Game.IsShown("Photo/Reward"));
  Game.Reach("Photo/CenterButton");
  Game.Reach("Photo/PhotoAppButton");
  EXPECT_FALSE(tower.IsFocused);
  Game.Reach("PhotoAppNewFeed/Adjective/Button");
  Game.Shot("new_post");
  Game.Reach("PhotoAppNewFeed/Upload");
  auto post = Saved::PhotoFeed().PhotoAppFeeds.Find(1);
  ASSERT_TRUE(post);
  EXPECT_EQ(post->TargetIndex, tower.TowerIndex());
  EXPECT_GE(post->AdjectiveIndex, 0);

  // After a restart the picture has to come from its file, which shows that the upload stored more
  // than the entry in the save.
  Game.Restart(std::chrono::hours(3));
  Open(AppType::PhotoApp);
  Await([] { return Feed().Cells[0]->PhotoTexture.Get() && !Feed().HasNoFeed() && Feed().HofCells.Count() > 0; });
  Game.ReachHome();
  EXPECT_FALSE(Feed().Cells[0]->PhotoTexture.Get()) << "photos take memory only while the app is open";
  // The window is closed by now, so the search has to include inactive elements.
  EXPECT_FALSE(OnScreen("PhotoApp/Feed/Picture", true).Get<Image>()->Sprite);
  // A load that ends after its window was closed must not leave a picture in memory, even if the
  // feed is refreshed in between.
  UINavigation::Push(WindowName::PhotoApp);
  UINavigation::Pop();  // before the photo is loaded
  Feed().Refresh();     // the feed changes while the window fades out
  Game.RunSeconds(1);
  EXPECT_FALSE(Saved::PhotoFeed().PhotoAppFeeds.Find(1)->LoadedPhotoTexture);
  Open(AppType::PhotoApp);
  Await([] { return bool(Feed().Cells[0]->PhotoTexture.Get()); });
  Game.Reach("PhotoApp/Feed/Like");
  // The time of the first, paid like. The two presses below take the like back and give it again;
  // the post ends up liked, but the timer must not move.
  auto paidAt = Saved::Times()->TimerDict.at(TimeDataModel::TimerKey::LastSnsLikeTime);
  Game.Shot("feed");
  for (int i = 0; i < 2; i++) Game.Reach("PhotoApp/Feed/Like");
  EXPECT_TRUE(Saved::PhotoFeed().PhotoAppFeeds.Find(1)->IsLiked);
  EXPECT_EQ(Saved::Times()->TimerDict.at(TimeDataModel::TimerKey::LastSnsLikeTime), paidAt);

  Game.Reach("PhotoApp/Feed/More");
  Game.Shot("options");
  Game.Reach("PhotoApp/Options/Delete");
  Game.Reach("Confirm/Buttons/Confirm");
  // With the last post gone, the entry of the hall of fame still stands in the feed.
  EXPECT_EQ(Order(), "HOF ");
  Game.Shot("feed_empty");
}

TEST_F(PhotosTest, ADoubleTapNeitherSharesAPhotoNorClosesTheCamera) {
  auto tapTwice = [this](const char* path) {
    // The point is worked out once, before the first tap, because that tap can replace the button.
    // The second tap then lands on whatever has taken its place.
    auto middle = *Fingers::MiddleOf(OnScreen(path));
    for (int i = 0; i < 2; i++) {
      PlayScript::Touch(middle);
      Game.RunSeconds(0.2);
    }
  };
  Open(AppType::Photo);
  tapTwice("Photo/CenterButton");
  EXPECT_EQ(ContextOf<PhotoWindowContext>()->PhotoMode.Get(), PhotoMode::Share);
  // The first tap takes the photo; the second must not reach the share button, which would create
  // this folder.
  EXPECT_FALSE(fs::exists(fs::path(Files::Folder()) / "shared"));
  Game.Reach("Photo/ShareButton");
  EXPECT_TRUE(fs::exists(fs::path(Files::Folder()) / "shared"));
  Game.Shot("shared");
  Game.Press("Card/Done");
  tapTwice("Photo/Discard");
  // The second tap on the discard button must not close the camera, so the viewfinder is still
  // open.
  EXPECT_EQ(ContextOf<PhotoWindowContext>()->PhotoMode.Get(), PhotoMode::TakeAPhoto);
}

TEST_F(PhotosTest, TakingAPhotoLeavesNothingBehindInTheOverlay) {
  PressMiddleOf(*Tower::GetAll<Tower>()[0]);
  Game.Press("FocusMode/Camera/Button");
  Game.Press("Photo/CenterButton");
  Game.PressBack();
  Game.Press("Photo/CenterButton");  // while the coins for the first photo are still shown
  Game.RunSeconds(4);
  // Four seconds are given for the coins to finish. Starting a second photo during their flight
  // must not strand them in the overlay.
  EXPECT_EQ(UIWindow::Get(WindowName::Overlay)->Object().ChildCount(), 0);
}

TEST_F(PhotosTest, ClosingTheCameraLeadsBackToWhereItWasOpened) {
  auto& bubbles = ContextOf<InGameWindowContext>()->InteractableBubbles.All();
  // Picks a bubble that follows a mouse, since bubbles can follow other things too.
  auto camera = std::ranges::find_if(bubbles, [](auto& bubble) { return bubble->FollowTarget->template Get<Mouse>(); });
  ASSERT_NE(camera, bubbles.end());
  // Tries again at each step until the press lands, because the bubble moves with its mouse and
  // may be out of reach at first.
  Game.RunUntil([bubble = *camera] { return Finger::PressIn(*bubble, "Button"); });
  Game.RunSeconds(1);
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::Photo));
  auto mouse = dynamic_cast<WorkerMouse*>(Photographer::Instance()->SelectedPhotoTarget());
  ASSERT_TRUE(mouse);
  // The target changes while the camera is open. Closing must still give the focus back to the
  // mouse it was opened from, not to the tower chosen last.
  Photographer::Instance()->SelectPhotoTarget(*Tower::GetAll<Tower>()[0]);
  Game.Reach("Photo/Close");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::FocusMode));
  EXPECT_TRUE(mouse->IsFocused);
  EXPECT_FALSE(Tower::GetAll<Tower>()[0]->IsFocused);
  Game.Reach("FocusMode/Cancel");

  // Opened from the phone, the camera has no focused object to return to and must lead to the main
  // window.
  Open(AppType::Photo);
  Game.Reach("Photo/Close");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Main));

  Open(AppType::Photo);
  Photographer::Instance()->SelectPhotoTarget(*mouse);
  // This closes the camera without its close button, and photo mode and the orbiting camera must
  // end all the same.
  UINavigation::PopAll();  // as a story does
  EXPECT_FALSE(Photographer::Instance()->IsPhotoMode());
  EXPECT_FALSE(CameraManager::Instance()->IsCameraOrbiting());
}

TEST_F(PhotosTest, TheCameraDimsNothingAndThenGivesTheFocusBack) {
  // Three kinds of things that can be in focus: a tower, a mouse and the miniroom, which has a
  // camera button of its own.
  std::pair<FocusableObject*, const char*> ways[] = {
      {Tower::GetAnyTower(TowerId::ShotMachine), "FocusMode/Camera/Button"},
      {Scenes::FindFirst<WorkerMouse>(), "FocusMode/Camera/Button"},
      {Miniroom::Get(), "Miniroom/Buttons/Photo"},
  };
  for (auto [thing, button] : ways) {
    auto name = thing->Object().Name;
    thing->Focus(true);
    Game.RunSeconds(1);
    Game.Reach(button);
    // The veil darkens what is around the thing in focus. It must be gone while a photo is framed,
    // come back with the focus, and go again at home.
    EXPECT_FALSE(Game.IsShown("Cameras/Veil")) << name;
    Game.Shot("camera_" + name);
    Game.Reach("Photo/Close");
    EXPECT_TRUE(Game.IsShown("Cameras/Veil")) << name;
    // The thing must be back on the spotlight layer together with the veil.
    EXPECT_EQ(thing->Object().Layer, Names("Spotlight")) << name;
    Game.Shot("after_camera_" + name);
    Game.ReachHome();
    EXPECT_FALSE(Game.IsShown("Cameras/Veil")) << name;
  }
}

TEST_F(PhotosTest, TheSoftEffectPalesTheDistanceAndHidesNothing) {
  auto& eye = *CameraManager::Instance()->GetCamera(CameraType::Main);
  Open(AppType::Photo);
  Game.Reach("Photo/Effect/Button");
  EXPECT_GT(eye.PaleFrom, 0);
  // The effect has to work through PaleFrom alone and leave Focus at zero.
  EXPECT_EQ(eye.Focus, 0);
  Game.Shot("soft");
  Game.Reach("Photo/Close");
  // The main camera also shows the cafe, so the effect must not outlast the photo window.
  EXPECT_EQ(eye.PaleFrom, 0);
}

TEST_F(PhotosTest, PostingAPhotoNeedsRoomInTheAlbumAndOnTheDevice) {
  // A folder where the file of the first photo belongs makes the save fail. The folder inside it
  // keeps it from being removed as an empty one could be.
  fs::create_directories(PhotoUtil::PhotoRawDataPath(1) / "in the way");
  Open(AppType::Photo);
  for (auto path : {"Photo/CenterButton", "Photo/PhotoAppButton", "PhotoAppNewFeed/Upload"}) Game.Reach(path);
  Game.Expect("SystemMessage", "The photo could not be saved.");
  EXPECT_EQ(Feed().CustomFeedCount(), 0);

  fs::remove_all(PhotoUtil::PhotoRawDataPath(1));
  // The failed upload must keep the window and the photo, so that a second press is enough.
  Game.Reach("PhotoAppNewFeed/Upload");
  ASSERT_EQ(Feed().CustomFeedCount(), 1) << "the photo was kept";
  // Removes the one real post first, so that the posts added next fill the album exactly to its
  // limit.
  Saved::PhotoFeed().DeleteFeed(1);
  Post(DataContainer::Instance()->Config.PhotoFeedMaxCount);
  Game.Reach("PhotoApp/Bottom/New");
  Game.Expect("SystemMessage", "The album is full. Delete an old photo first.");
  // The full album is noticed before the camera opens, so the player stays in the feed.
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::PhotoApp));
}

TEST_F(PhotosTest, OnlyPhotosNearTheScreenAreLoaded) {
  Post(12);
  Open(AppType::PhotoApp);
  auto hasPhoto = [](auto& cell) { return bool(cell->PhotoTexture.Get()); };
  auto& posts = Feed().Cells.All();
  Await([&] { return hasPhoto(posts.front()); });
  // An extra second gives a picture far down the feed the chance to load by mistake before the
  // check.
  Game.RunSeconds(1);
  EXPECT_FALSE(hasPhoto(posts.back()));
  // Jumps to the end of the feed. The last post must load now, and the first must give its picture
  // back.
  OnScreen("PhotoApp/Feed/ScrollView").Get<Scroll>()->Position.Set({0, 0});
  Await([&] { return hasPhoto(posts.back()) && !hasPhoto(posts.front()); });
}

TEST_F(PhotosTest, TheHallOfFameAndThePromotionHaveTheirPlacesInTheFeed) {
  OpenHallOfFame();
  // The promotion has to be loaded before the posts are counted, or it would be missing from the
  // expected order.
  Await([] { return Feed().PromotionCells.Count() > 0; });
  Post(3);
  // The hall of fame comes after two posts once there are at least four, and at the end with
  // three. The promotion shows with five posts but not with four. Behind the hall of fame the
  // posts do not follow their ids: 2 stands before 3 here, and 1 before 2 after the deletion.
  EXPECT_EQ(Order(), "3 2 1 HOF ");
  Post(2);
  EXPECT_EQ(Order(), "5 4 HOF 2 dice.png 3 1 ");
  Saved::PhotoFeed().DeleteFeed(5);
  EXPECT_EQ(Order(), "4 3 HOF 1 2 ");
}

TEST_F(PhotosTest, APromotionLeadsToItsPageIfThereIsOne) {
  auto manifest = Storage() / "promotion/file_manager.csv";
  // The first round uses the manifest as it is, where the promotion has no page; the second writes
  // one with an address. The restart makes the game read it anew.
  for (std::string page : {"", "https://example.com/join"}) {
    if (!page.empty())
      Files::Write(manifest,
                   "file_name,update_date,expiration_date,url,header_en\n"
                   "hof_join.png,2026-01-01-00:00,2999-01-01-00:00," +
                       page + ",Join in");
    Game.Restart();
    OpenHallOfFame();
    Await([] { return Feed().HallOfFamePromotionCell.Get() != nullptr; });
    EXPECT_EQ(Game.IsShown("PhotoApp/Famous/Promotion/Link"), !page.empty());
    Game.Reach("PhotoApp/Famous/Promotion/Thumbnail");
    EXPECT_EQ(Game.IsShown("PhotoApp/DetailView/Promotion/Link"), !page.empty());
    Game.Shot(page.empty() ? "promotion" : "promotion_with_page");
  }
}

TEST_F(PhotosTest, ALikeInTheHallOfFameIsSeenByAnotherPlayer) {
  OpenHallOfFame();
  Game.Shot("hall_of_fame");
  auto id = Feed().HofCells[2]->Id;
  auto likes = StoredLikes(id);
  Game.Reach("PhotoApp/Small2/Thumbnail");
  EXPECT_FALSE(ContextOf<PhoneWindowContext>()->IsActiveAssetInfo.Get());
  // Keeps the first request open for half a second, so that the second press really falls into it.
  // The stored count must rise by one, not by two or by nothing.
  Faults::Delay(0.5);
  for (int i = 0; i < 2; i++) Game.Press("PhotoApp/DetailView/Like");  // the second while the first request is pending
  Game.RunSeconds(2);
  Faults::Clear();
  Game.Shot("detail");
  EXPECT_EQ(StoredLikes(id), likes + 1);
  Game.PressBack();
  EXPECT_TRUE(ContextOf<PhoneWindowContext>()->IsActiveAssetInfo.Get());
  Game.Restart();
  OpenHallOfFame();
  EXPECT_TRUE(GameLogic::PhotoApp().GetHallOfFameFeedModel(id)->IsLiked);

  // Another player begins a game against the same storage. The new count must be visible there,
  // but the mark of having liked the picture belongs to the first player.
  Game.Player = "neighbour";
  Game.Begin({.Fame = FameFor(ContentType::PhotoAppFeed)});
  OpenHallOfFame();
  auto seen = GameLogic::PhotoApp().GetHallOfFameFeedModel(id);
  EXPECT_EQ(seen->LikeCount, likes + 1);
  EXPECT_FALSE(seen->IsLiked);
}

TEST_F(PhotosTest, TheHallOfFameReportsACloudErrorAndLoadsLater) {
  // The pictures and their metadata are fetched by separate calls. If either fails, the list must
  // stay empty and not be half filled.
  for (auto call : {"Cloud.Download", "Cloud.Metadata"}) {
    Faults::Fail(call);
    OpenHallOfFame();
    EXPECT_TRUE(Game.IsShown("PhotoApp/Missing/Failed")) << call;
    EXPECT_TRUE(GameLogic::PhotoApp().HallOfFameFeedModels().empty()) << call;
    Game.Shot("hall_of_fame_missing");
    Faults::Clear();
    Game.ReachHome();
  }
  GameLogic::PhotoApp().LoadHallOfFameFeedModels();  // still pending when the window asks again
  OpenHallOfFame();
  // Two overlapping loads must not add the six pictures twice.
  EXPECT_EQ(Feed().HofCells.Count(), 6);

  // Now loading works but storing a like fails. The heart and the count must return to what they
  // were, and the same button must work once the cloud answers again.
  Faults::Fail("Cloud.SetMetadata");
  auto id = Feed().HofCells[0]->Id;
  auto likes = StoredLikes(id);
  Game.Reach("PhotoApp/Big/Thumbnail");
  Game.Reach("PhotoApp/DetailView/Like");
  Game.Expect("SystemMessage", "Your heart did not arrive.");
  auto detail = ContextOf<PhotoAppWindowContext>()->PhotoAppDetailWindowContext.Get();
  EXPECT_FALSE(detail->IsLiked.Get());
  EXPECT_EQ(GameLogic::PhotoApp().GetHallOfFameFeedModel(id)->LikeCount, likes);
  Faults::Clear();
  Game.Reach("PhotoApp/DetailView/Like");
  EXPECT_TRUE(detail->IsLiked.Get());
  EXPECT_EQ(StoredLikes(id), likes + 1);
}

TEST_F(PhotosTest, TheCacheFollowsTheManifestAndStaysInItsFolder) {
  auto publish = [](std::initializer_list<const char*> rows) {
    Files::Write(Storage() / "hall_of_fame/file_manager.csv",
                 fmt::format("file_name,update_date,expiration_date\n{}", fmt::join(rows, "\n")));
  };
  ASSERT_TRUE(Fetch(Game).IsSuccess);
  // The first fetch filled the cache. The marker text shows later which files were downloaded
  // again: those that still read "old" were kept.
  for (auto name : {"rain.png", "nap.png"}) Files::Write(Cache() / name, "old");
  fs::remove(Cache() / "moon.png");

  // The storage has no gone.png, so this update fails. A failed update must delete nothing, not
  // even cake.png, which this manifest no longer lists.
  publish({"rain.png,2026-01-01-00:00,2999-01-01-00:00", "gone.png,2026-01-01-00:00,2999-01-01-00:00"});
  EXPECT_EQ(Fetch(Game).Message, "The pictures could not be updated");
  EXPECT_TRUE(fs::exists(Cache() / "cake.png"));

  // Each row is a case of its own: rain.png is unchanged and stays, nap.png has a later date and
  // is listed twice, moon.png is missing from the cache, cake.png has expired, and the date of
  // latte.png has a space where a dash belongs. The last two rows name a path outside the folder
  // and the manifest itself.
  publish({"rain.png,2026-01-01-00:00,2999-01-01-00:00", "nap.png,2026-02-01-00:00,2999-01-01-00:00",
           "nap.png,2026-02-01-00:00,2999-01-01-00:00", "moon.png,2026-01-01-00:00,2999-01-01-00:00",
           "cake.png,2026-01-01-00:00,2026-02-01-00:00", "latte.png,2026-01-01 00:00,2999-01-01-00:00",
           "../pictures.json,2026-01-01-00:00,2999-01-01-00:00", "file_manager.csv,2026-01-01-00:00,2999-01-01-00:00"});
  ASSERT_TRUE(Fetch(Game).IsSuccess);
  std::set<std::string> files;
  for (auto& file : fs::directory_iterator(Cache())) files.insert(file.path().filename());
  EXPECT_EQ(files, (std::set<std::string>{"file_manager.csv", "moon.png", "nap.png", "rain.png"}));
  EXPECT_FALSE(fs::exists(Cache() / "../pictures.json"));
  EXPECT_EQ(Files::Read(Cache() / "rain.png"), "old");
  EXPECT_NE(Files::Read(Cache() / "nap.png"), "old");

  // The nickname is chosen by a player and becomes part of the feed's text, so its size tag must
  // not get there. The three cells are rain, nap and moon.
  CloudServicesManager::UpdateStorageFileMetadataTask("hall_of_fame/nap.png", {{"nk_name", "<size=900>Big"}}).Wait();
  OpenHallOfFame();
  EXPECT_EQ(Feed().HofCells.Count(), 3);
  for (auto& cell : Feed().HofCells) EXPECT_EQ(cell->FeedText.Get().find("<size"), std::string::npos);
}

TEST_F(PhotosTest, TheProfileGivesAllPresentsOnceAndDescribesTheCafe) {
  auto resources = Saved::Resources();
  int gems = resources->Gem();
  // Adds up by hand the presents of the levels reached so far: at level 3 those of levels 1 to 3,
  // but not of 4.
  for (auto& [level, row] : DataContainer::Instance()->UserLevelDict)
    if (level <= resources->Level) gems += row.RewardAmount_0;
  Game.Shot("home");
  Game.Reach("Home/LevelReward/Button");
  Game.Shot("levels");
  Game.Reach("PhotoApp/Ladder/Receive");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::LevelUp));
  // The button has already paid everything, so this second call must add no gems.
  App().PhotoAppUser.Get()->ReceiveAllReceivableRewards();
  EXPECT_EQ(resources->Gem(), gems);
  EXPECT_FALSE(NotificationContainerContext::IsActive(BadgeType::PhotoApp));
  Game.PressBack();
  Game.Reach("PhotoApp/UserInfo/Edit");
  // Editing has to select the field by itself, so that the player can type at once.
  ASSERT_EQ(Canvas::Selected(), &OnScreen("PhotoApp/UserInfo/NickName"));
  OnScreen("PhotoApp/UserInfo/NickName").Get<TextField>()->Type("Mocha");

  Game.Reach("PhotoApp/StatTab");
  Game.Shot("statistics");
  Game.Reach("PhotoApp/CafeTab");
  Game.Shot("cafes");
  Game.Reach("PhotoApp/CafeList/Button");
  Game.Expect("PhotoApp/CafePage/Name", "Cafe 2");
  Game.Shot("cafe");
  Game.Reach("PhotoApp/CafePage/Desk/Button");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::ManagerChoose));
  // The first step back leaves the choice of a manager, the second leaves the cafe's page for the
  // list.
  Game.PressBack();
  Game.PressBack();
  EXPECT_TRUE(Game.IsShown("PhotoApp/CafeList"));

  // Leaves the cafe's page open and switches to another tab. One step back must then close the app
  // and not be spent on the hidden page.
  Game.Reach("PhotoApp/CafeList/Button");
  Game.Reach("PhotoApp/FeedTab");
  Game.PressBack();
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Main)) << "the cafe's page was hidden by the feed";
  Game.Expect("Main/User/NickName", "Mocha");
}

TEST_F(PhotosTest, TheSimulatedPlayerPostsAndCollects) {
  // With the photo habit alone the player has to find the whole way. The post does not exist at
  // first, so it is checked before its like is read.
  SimulatedPlayer(Game, {"PhotoHabit"}).PlayUntil([] {
    auto post = Saved::PhotoFeed().PhotoAppFeeds.Find(1);
    return post && post->IsLiked && Saved::Resources()->UserLevelRewardReceivedLevel > 0;
  });
}

TEST(PhotoHintsTest, EachPageExplainsItselfAndStaysOpen) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::PhotoAppFeed),
              .UnseenStories = {StoryId::HallOfFame, StoryId::UserLevel, StoryId::WorldMap}});
  game.Reach("Home/PhoneButton");
  for (auto path : {"Main/Cafe", "PhotoApp/CafeTab", "PhotoApp/HallOfFameTab"}) {
    game.Reach(path);
    EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Story)) << path;
    SimulatedPlayer(game, {"PopupHabit"}).PlayUntil([] { return UINavigation::IsCurrent(WindowName::PhotoApp); });
    game.RunSeconds(0.3);
  }
}

TEST(LikeCountTest, IsShortened) {
  // Counts below 1000 stay as they are; from there on two decimals and a letter are used, even for
  // round numbers: 1000 gives 1.00K, and 1,234,567 gives 1.23M.
  for (auto [count, text] : {std::pair(999, "999"), {1000, "1.00K"}, {1'234'567, "1.23M"}, {1'000'000'000, "1.00B"}})
    EXPECT_EQ(PhotoAppFeedCellBaseContext::ConvertLikeCountToString(count), text);
}

}  // namespace
