/*
 * Tests the mailbox and notices of BackendManager against published server files. Begin publishes
 * the posts and signs in as a guest; a test then reads Posts() or Notices(), receives posts or
 * lets time run. Faults makes chosen calls fail until Clear, which shows how fetching recovers.
 * The clock begins at 2026-03-02 09:00, so the dates in the posts decide what has expired or is
 * due.
 */
#include "game/server/backend_manager.h"
#include "game/server/backend_post.h"
#include "tests/services/stand_in_test.h"

namespace {

// A signed-in player, and a server that holds the posts given here.
struct PostsTest : StandInTest {
  // An ASSERT here leaves only Begin, so after a failed sign-in the calling test still goes on.
  void Begin(const std::vector<Json>& posts) {
    Publish("posts.json", {{"postList", posts}});
    ASSERT_EQ(Await(BackendManager::Instance()->LoginAsGuest()).State, BackendCallbackState::Success);
  }
  // The count is Json so that a test can send an unreadable amount such as "many".
  static Json Post(const std::string& id, const Json& count, const std::string& expires = "") {
    return {{"inDate", id},
            {"title", id},
            {"expirationDate", expires},
            {"items", {{{"item", {{"Type", "Gem"}, {"Index", "0"}}}, {"itemCount", count}}}}};
  }
};

TEST_F(PostsTest, ABadPostDoesNotBlockOthers) {
  Begin({Post("first", "5"), Post("bad", "many"), Post("last", "7")});
  ASSERT_EQ(BackendManager::Instance()->Posts().size(), 2u);
  EXPECT_EQ(BackendManager::Instance()->Posts()[1]->Rewards[0].RewardAmount, 7);
}

TEST_F(PostsTest, EachReceivedPostCountsOnceAndEveryRequestIsAnswered) {
  Begin({Post("old", "100", "2001-01-01T00:00:00Z"), Post("a", "5"), Post("b", "7")});
  auto backend = BackendManager::Instance();
  std::vector<PostReceiveResult> answers;
  auto note = [&](const PostReceiveResult& result) { answers.push_back(result); };
  // Index 2 is "b", as the expired post keeps index 0. Both requests below want "b", yet the sum
  // must be 5 + 7 = 12: the later answer fails and must not add its gems again.
  auto single = backend->Posts()[2];
  backend->ReceiveAllPostsAsync(note);
  single->Receive(note);  // while the request for all of them is pending
  for (int i = 0; i < 20; i++) Program::Step(0.05);
  ASSERT_EQ(answers.size(), 2u);
  int gems = 0;
  for (auto& answer : answers)
    for (auto& reward : answer.Rewards) gems += reward.RewardAmount;
  EXPECT_EQ(gems, 12);
  EXPECT_TRUE(answers[0].IsSuccess);
  EXPECT_FALSE(answers[1].IsSuccess);
  ASSERT_EQ(backend->Posts().size(), 1u) << "the expired one";
}

TEST_F(PostsTest, ManyPostsArriveAndCanBeReceivedAfterTheAccountIsLinked) {
  std::vector<Json> posts;
  for (int i = 0; i < 30; i++) posts.push_back(Post(std::to_string(i), "1"));
  Begin(posts);
  auto backend = BackendManager::Instance();
  ASSERT_EQ(backend->Posts().size(), 30u);
  // Taken before the link, to show that a post object from the guest's time can still be received
  // afterwards.
  auto held = backend->Posts()[0];
  Await(backend->ChangeToFederation(AccountType::Google, "Google:Mocha"));
  bool isReceived = false;
  held->Receive([&](const PostReceiveResult& result) { isReceived = result.IsSuccess; });
  Run(1);
  EXPECT_TRUE(isReceived);
  EXPECT_EQ(backend->Posts().size(), 29u);
}

TEST_F(PostsTest, PostsAndNoticesMissedAtSignInArriveOnceTheServerAnswers) {
  Publish("notices.json", {{"rows", {{{"inDate", "a"}, {"title", "News"}, {"content", "More"}}}}});
  for (auto call : {"Posts", "Notices", "ConnectNotifications"}) Faults::Fail(std::string("GameServer.") + call);
  Begin({Post("early", "5")});
  auto backend = BackendManager::Instance();
  int news = 0;
  Listener mailbox;
  mailbox.Listen(backend->OnNewPostCreated, [&](const NewPost&) { news++; });
  Run(15);
  EXPECT_TRUE(backend->Posts().empty() && backend->Notices().empty());

  Faults::Clear();
  Run(11);
  EXPECT_EQ(backend->Posts().size(), 1u);
  EXPECT_EQ(backend->Notices().size(), 1u);
  Publish("posts.json", {{"postList", {Post("early", "5"), Post("late", "7")}}});
  Run(11);
  // Two posts have come in since the listener began, but the first successful fetch raises no
  // event; "late" alone counts.
  EXPECT_EQ(news, 1);
}

TEST_F(PostsTest, ARepeatingPostArrivesWhilePlayingAndAnOfflineRefreshWaits) {
  auto daily = Post("2026-01-01T10:00:00.000Z", "1", "2026-01-02T10:00:00.000Z");
  daily.update({{"sentDate", "2026-01-01T10:00:00.000Z"}, {"repeatDays", 1}});
  Begin({daily});
  auto backend = BackendManager::Instance();
  std::vector<PostRepeatType> news;
  Listener mailbox;
  mailbox.Listen(backend->OnNewPostCreated, [&](const NewPost& post) { news.push_back(post.RepeatType); });
  Run(15);
  EXPECT_TRUE(news.empty());
  // The clock moves from 09:00 to 10:00, when the daily post first sent at 10:00 is due again. Its
  // lifetime of one day then gives the expiry on 3 March at 10:00 that is checked below.
  Pass(std::chrono::hours(1));
  Run(25);
  EXPECT_EQ(news, std::vector{PostRepeatType::Repetition});

  Faults::Fail("Device.IsOnline");
  // Both requests are made offline and must finish once the fault is cleared, not be dropped.
  auto refresh = backend->RefreshPosts({PostKind::Admin}), next = backend->RefreshPosts({PostKind::Coupon});
  Run(30);
  EXPECT_FALSE(refresh.IsDone());
  Faults::Clear();
  Await(refresh);
  Await(next);
  ASSERT_EQ(backend->Posts().size(), 2u);
  auto& today = dynamic_cast<AdminPostPayload&>(*backend->Posts()[1]);
  EXPECT_TRUE(today.IsRepeating());
  EXPECT_EQ(today.ExpirationDate, DateTime::Of(2026, 3, 3, 10));
}

TEST_F(PostsTest, TheFirstTenNoticesArriveWithTheirPicturesEvenIfSomeAreBroken) {
  std::vector<Json> rows = {
      {{"inDate", "a"}, {"title", 7}, {"content", "Seven"}, {"linkUrl", nullptr}, {"imageKey", "opening.png"}},
      {{"inDate", "b"}, {"title", "Lost"}, {"content", "No picture"}, {"imageKey", "../version.json"}},
      {{"inDate", "c"}, {"title", "none"}, {"content", "Withdrawn"}}};
  // With the three above this makes 12 rows. The limit of ten applies first, leaving a, b, c and
  // seven of these; then c is dropped for its title "none", which gives 9. Dropping it first would
  // give 10.
  for (int i = 0; i < 9; i++) rows.push_back({{"inDate", i}, {"title", "News"}, {"content", "More"}});
  Publish("notices.json", {{"rows", rows}});
  Begin({});
  auto& notices = BackendManager::Instance()->Notices();
  ASSERT_EQ(notices.size(), 9u);
  EXPECT_EQ(notices[0].Title, "7");
  EXPECT_TRUE(notices[0].Texture);
  EXPECT_FALSE(notices[1].Texture);
}

TEST_F(PostsTest, ARefusedTimeRequestReportsItsReason) {
  Faults::Fail("GameServer.Time",
               {{"Status", "401"}, {"ErrorCode", "BadUnauthorizedException"}, {"Message", "bad client_date"}});
  EXPECT_EQ(Await(BackendManager::Instance()->ValidateBackendStatus()), BackendCallbackState::DeviceTimeManipulated);
  EXPECT_TRUE(Await(BackendManager::GetServerTimeUtcString()).starts_with("2026-03-02T09:00")) << "the device's own";
}

}  // namespace
