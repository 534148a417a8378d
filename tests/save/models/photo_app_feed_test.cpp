/*
 * Checks how photo posts are kept in a local file and how their likes are computed from the time
 * that has passed. The fixture signs in a guest on a server folder of its own before any post is
 * made. Most checks load a second model from the file, so they see what was really written and not
 * what the first model still holds in memory.
 */
#include "game/save/models/photo_app_feed_data_model.h"
#include "tests/rule_test.h"

namespace {

struct PhotoFeed : RuleTest {
  PhotoAppFeedDataModel Feed;
  PhotoFeed() {
    GameServer::SetFolder(Folder + "/server");
    GameServer::Connect();
    GameServer::SignInAsGuest();
    Step();
  }
  bool Post() { return Feed.AddFeed(Picture(4, 4), 2, PhotoAppFeedTargetType::CheeseBox, 0); }
};

TEST_F(PhotoFeed, KeepsPostsInAFileAndNeverUsesAnIndexTwice) {
  for (int i = 0; i < 3; i++) EXPECT_TRUE(Post());
  // After indexes 1 to 3 this removes the latest post. The next one becomes 4 and not 3 again, so
  // three posts remain while the count of posts made is 4.
  Feed.DeleteFeed(3);
  Post();
  Feed.AddHallOfFameFeed("2024-05/1", false);
  Feed.PhotoAppHallOfFameFeeds.Find("2024-05/1")->SetLiked(true);
  EXPECT_FALSE(Feed.AddFeed(Picture(), 2, {}, 0)) << "without a photo there is no post";

  PhotoAppFeedDataModel loaded;
  loaded.LocalLoad();
  EXPECT_EQ(loaded.PhotoAppFeeds.Count(), 3);
  EXPECT_EQ(loaded.FeedPostCount, 4);
  EXPECT_TRUE(loaded.PhotoAppFeeds.Has(4));
  EXPECT_EQ(loaded.PhotoAppFeeds.Find(1)->TargetType, PhotoAppFeedTargetType::CheeseBox);
  EXPECT_TRUE(loaded.PhotoAppHallOfFameFeeds.Find("2024-05/1")->IsLiked);
  EXPECT_EQ(loaded.PhotoAppFeeds.Find(1)->GetLikedManager(0), -1) << "the player has no manager";

  // Loading without a file must empty a model that already holds posts, not keep the old ones.
  std::filesystem::remove(PhotoAppFeedDataModel::FilePath());
  loaded.LocalLoad();
  EXPECT_TRUE(loaded.PhotoAppFeeds.IsEmpty());
}

TEST_F(PhotoFeed, SetsADamagedFileAside) {
  Post();
  auto path = PhotoAppFeedDataModel::FilePath();
  // The first 50 characters are no complete JSON. Loading then starts with an empty feed and keeps
  // the broken text under another name.
  Files::Write(path, Files::Read(path)->substr(0, 50));
  PhotoAppFeedDataModel loaded;
  loaded.LocalLoad();
  EXPECT_EQ(loaded.FeedPostCount, 0);
  EXPECT_TRUE(Files::Read(path.string() + ".damaged"));
}

TEST_F(PhotoFeed, KeepsItsLikesInOtherTimeZones) {
  constexpr std::chrono::hours tokyo(9), losAngeles(-8), afternoon(10);
  auto morning = Clock::UtcNow();
  Clock::Set(morning, tokyo);
  Post();
  auto likesIn = [&](TimeSpan zone) {
    // The instant is the same for both zones, ten hours after the post. Only the zone of the
    // device differs, so the like count may not change.
    Clock::Set(morning + afternoon, zone);
    PhotoAppFeedDataModel loaded;
    loaded.LocalLoad();
    return loaded.PhotoAppFeeds.Find(1)->GetLikeCount();
  };
  int likes = likesIn(tokyo);
  EXPECT_GT(likes, 0);
  EXPECT_EQ(likesIn(losAngeles), likes);

  auto path = PhotoAppFeedDataModel::FilePath();
  auto file = Json::parse(*Files::Read(path));
  // Without this key the loader falls back to the stored local time. That is why the last check
  // uses the zone in which the post was made.
  for (auto& post : file["fd_mdls"]) post.erase("s_utc");
  Files::Write(path, file.dump());
  EXPECT_EQ(likesIn(tokyo), likes) << "an older post knows only its local time";
}

TEST_F(PhotoFeed, GathersLikesForSomeHours) {
  PhotoAppFeedModel post;
  post.MaxLikeCount = 4001;
  post.RandomLikeRiseCount = 30;
  post.SavedAt = ServerClock::DateTimeLocalNow();
  EXPECT_EQ(post.GetLikeCount(), 0);
  // The clock started at noon, so ten hours or 36000 seconds have passed. Half of 4001 is 2000.5,
  // which rounds to 2000.
  SetTime(22, 0, 0);
  EXPECT_EQ(post.GetLikeCount(), 2000) << "half of 72000 seconds have passed; halves go to the even number";
  SetTime(8, 0, 0, 2);
  EXPECT_EQ(post.GetLikeCount(), 4001);

  auto& managers = Saved::Managers()->ManagerModelDict;
  for (auto& [manager, row] : DataContainer::Instance()->ManagerDict)
    if (managers.Count() < 12) managers.Add(std::make_shared<ManagerModel>(manager));
  post.GetLikeDescription();
  // The number of likers depends on how many managers are owned: one below ten, otherwise two.
  ASSERT_EQ(post.LikedManagers.size(), managers.Count() < 10 ? 1 : 2);
}

}  // namespace
