/*
 * Plays the phone's mail app in a running game and compares what the inbox shows with what the
 * save holds. Posts get there in two ways: Send writes them into the server's file in a private
 * copy of the content, from which the game fetches them, or a test adds them straight to the save.
 * Presses and fetches take game time, so tests run the game before they look at the effect.
 */
#include "game/ui/windows/mail/post_window_context.h"

#include <gtest/gtest.h>

#include "services/faults.h"

#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/post_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/backend_manager.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "tests/balance.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/pages_on_the_web.h"
#include "tests/simulated_player.h"
#include "tests/wealth.h"

namespace {

// A copy of the real content, so that the test can add posts to the server.
struct PostWindowTest : testing::Test {
  // The process id keeps parallel runs apart. Tests of one process use the same path one after
  // another, so each copies over what may be left and removes the folder at its end.
  const std::filesystem::path Content = fmt::format("{}mail_content_{}", testing::TempDir(), getpid());
  LateGame Game;

  void SetUp() override {
    std::filesystem::copy(CONTENT_FOLDER, Content,
                          std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
    WritePages(Content);
    Game.Content = Content;
    Game.Begin({.Fame = 50});
  }
  ~PostWindowTest() override { std::filesystem::remove_all(Content); }

  // Replaces dates and items that the given post may have, then reads and rewrites the whole file;
  // the game learns of the post at its next fetch. The dates follow the game's clock, which a test
  // may move.
  void Send(Json post, int gems) {
    post["inDate"] = post["sentDate"] = Clock::UtcNow().Text(ServerTimeFormat);
    post["expirationDate"] = (Clock::UtcNow() + std::chrono::days(1)).Text(ServerTimeFormat);
    post["items"] = {{{"item", {{"Type", "Gem"}}}, {"itemCount", gems}}};
    auto posts = Json::parse(Files::Read(Content / "server/posts.json").value());
    posts["postList"].push_back(post);
    Files::Write(Content / "server/posts.json", posts.dump());
  }
  void Open(AppType app = AppType::Mail) {
    PhoneApp::OpenWithPhone(app);
    Game.RunSeconds(1);
  }
  void ConfirmItems() {
    Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::ReceiveItem); });
    Game.RunSeconds(1);
    Game.Reach("ReceiveItem/Confirm");
  }
  void SwipeLeft(const std::string& path) {
    // Read once, so that each touch is measured from the same point even when the element moves
    // along: x, x - 60, x - 120 and the release there.
    vec2 from = OnScreen(path).Position();
    for (auto [phase, way] : {std::pair(TouchPhase::Began, 0),
                              {TouchPhase::Moved, 60},
                              {TouchPhase::Moved, 120},
                              {TouchPhase::Ended, 120}}) {
      Input::Feed({.Phase = phase, .Position = from - vec2(way, 0)});
      Game.RunSeconds(0.03);
    }
    Game.RunSeconds(1);
  }
  static auto& Cells() { return ContextOf<PostWindowContext>()->PostCells; }
};

// Five posts wait when all are received: the four of the start and the repeating one just sent.
// The gems are the table's reward, 20 from the server and 7 from the sent post.
TEST_F(PostWindowTest, AllPresentsAreReceivedOnceAndAReceivedPostSlidesAsideToBeRemoved) {
  int gems = Gems();
  Open();
  Game.Shot("mail_first");
  EXPECT_EQ(Cells().Count(), 4) << "the present of the first start, the ad, and two from the server";
  UINavigation::ClosePhone();
  Send({{"title", "Daily treat"}, {"content", "For you"}, {"repeatDays", 1}}, 7);
  Game.RunUntil([] { return NotificationContainerContext::IsActive(BadgeType::Post); }, 15);
  Game.Shot("mail_toast");
  Open();
  Game.Shot("mail_repeating");
  EXPECT_TRUE(Game.IsShown("Post/Repeating"));

  Game.Reach("Post/ReceiveAll/Button");
  // A manager among the presents is revealed first, then listed as a result, and the window with
  // the received items comes last, so the presses have to follow this order.
  Game.RunUntil([&] { return Game.IsShown("ManagerGachaReveal/Continue"); });
  Game.Expect("ManagerGachaReveal/Card/Name", "Parcel");
  Game.Press("ManagerGachaReveal/Anywhere");
  Game.RunSeconds(1);
  EXPECT_TRUE(Game.IsShown("RandomPickResult/New"));
  Game.Press("RandomPickResult/Confirm");
  ConfirmItems();
  EXPECT_EQ(Gems(), gems + Tables()->GetPostRewards("PreOrderGem").at(0).Amount + 20 + 7);
  EXPECT_TRUE(Saved::Managers()->ManagerModelDict.Find(12010));
  EXPECT_FALSE(Game.IsShown("Post/ReceiveAll/Button"));
  ASSERT_EQ(Cells().Count(), 2) << "the ad, and the post that would not have stayed for long";
  EXPECT_EQ(Cells()[Cells()[0]->IsAd() ? 1 : 0]->Post->Rewards[0].RewardAmount, 7);
  SwipeLeft("Post/Received");
  Game.Shot("mail_slid");
  Game.Reach("Post/Remove/Button");
  EXPECT_EQ(Cells().Count(), 1);

  for (int ad = 0; ad < 3; ad++) {
    Game.Reach("Post/Open");
    ConfirmItems();
  }
  EXPECT_EQ(Cells().Count(), 0);
  Game.Shot("mail_empty");
  UINavigation::ClosePhone();
  Clock::Set(Clock::UtcNow() + std::chrono::hours(16), TimeSpan(0));
  Open();
  Game.Expect("Post/Open", "A present for an ad (3/3)");
}

TEST_F(PostWindowTest, ALetterThatCannotBeFetchedComesOnceTheServerAnswers) {
  auto hasNews = [] { return NotificationContainerContext::IsActive(BadgeType::Post); };
  Open();
  int count = Cells().Count();
  UINavigation::ClosePhone();
  Send({{"title", "Late treat"}}, 7);
  Game.RunUntil(hasNews, 15);
  Faults::Fail("GameServer.Posts");
  Open();
  // The inbox opens with the posts already known, without the late one. Opening it also puts out
  // the badge, so the badge awaited below is a new one, raised after the fault is cleared.
  EXPECT_EQ(Cells().Count(), count);
  UINavigation::ClosePhone();
  EXPECT_FALSE(hasNews());
  Faults::Clear();
  Game.RunUntil(hasNews, 15);
  Open();
  EXPECT_EQ(Cells().Count(), count + 1);
}

TEST_F(PostWindowTest, LettersSentAtTheSameTimeKeepTheirOrder) {
  std::vector<std::shared_ptr<IPost>> letters;
  for (auto name : {"A", "B", "C"})
    letters.push_back(PostDataModel::MakeInGameRewardPost(name, name, "", Clock::UtcNow() + std::chrono::days(1), {}));
  // The letters are made one after another and might differ in their dates, so the first date is
  // given to all of them to force a tie.
  for (auto& letter : letters) letter->SentDate = letters[0]->SentDate;
  for (int turn = 0; turn < 2; turn++) {
    for (auto& letter : letters) Saved::Posts()->AddPost(letter);
    Open();
    std::string order;
    for (auto& cell : Cells())
      if (std::ranges::count(letters, cell->Post)) order += cell->Post->Title;
    EXPECT_EQ(order, "CBA");
    UINavigation::ClosePhone();
    for (auto& letter : letters) Saved::Posts()->RemovePost(letter->Id);
    Open();  // the letters are gone
    UINavigation::ClosePhone();
    // The next turn adds C, B, A instead of A, B, C and expects the same CBA, so the order cannot
    // depend on which letter was added first.
    std::ranges::reverse(letters);
  }
}

TEST_F(PostWindowTest, ReceivingAllGivesEachDuplicatePresent) {
  constexpr int turbo = 12000, antlers = 10006, parcel = 10000, minutes = 30, cashOfParcel = 50, tokensOfGold = 10;
  // With this many cards the manager cannot take more, so each of the two given ones turns into
  // tokens: 2 * 10 = 20 more. Cash grows by 2 * 50 = 100.
  Saved::Managers()->AddManager(turbo, 1000);
  auto held = [] { return std::tuple(Cash(), Saved::Resources()->ManagerToken); };
  auto [cash, tokens] = held();
  for (int letter = 0; letter < 2; letter++)
    Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost(
        "Twins", "Twins", "", Clock::UtcNow() + std::chrono::days(300),
        {{"BaristaM", minutes, 1}, {"ItemPack", parcel, 1}, {"Manager", turbo, 1}, {"Skin", antlers, 1}}));
  Open();
  Game.Reach("Post/ReceiveAll/Button");
  Game.RunUntil([&] { return Saved::Resources()->ManagerToken > tokens; });
  EXPECT_EQ(held(), std::tuple(cash + 2 * cashOfParcel, tokens + 2 * tokensOfGold));
  // Both times add up to 2 * 30 * 60 = 3600 seconds; the margin of 5 covers the time that has run
  // since.
  EXPECT_NEAR(GameLogic::Shop().GetPeriodBaristaRemainSecond(), 2 * minutes * 60, 5);
  EXPECT_EQ(Saved::Resources()->SkinDict.at(antlers), 1);
  EXPECT_GT(Saved::Resources()->InteriorToken, 0) << "given instead of the second one";
}

TEST_F(PostWindowTest, ThePhonesButtonLeadsFromALetterBackToTheInbox) {
  Open();
  for (auto& cell : Cells())
    if (cell->CellType.Get() == PostCellType::AdminPost) cell->PressSelectButton();
  Game.RunSeconds(1);
  ASSERT_TRUE(Game.IsShown("Post/Detail"));
  Game.Reach("Phone/MainButton");
  EXPECT_TRUE(Game.IsShown("Post/Overview"));
  Game.Reach("Phone/MainButton");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Main));
}

TEST_F(PostWindowTest, TheHomeScreenLeadsToUnreadMail) {
  Game.Expect("Home/AppNews/Label", "Mail");
  Game.Shot("mail_news");
  Game.Reach("Home/AppNews/Button");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Post));
  UINavigation::ClosePhone();
  Game.RunSeconds(1);
  EXPECT_FALSE(Game.IsShown("Home/AppNews"));
  GameLogic::Shop().GrantDailyGem(1);  // as after a purchase
  Game.RunSeconds(1);
  EXPECT_TRUE(Game.IsShown("Home/AppNews"));
}

TEST_F(PostWindowTest, PostsAndNewsFollowTheLanguage) {
  // Granted before the language changes, so its title must not be fixed when the post is made.
  GameLogic::Shop().GrantDailyGem(3);
  Open();
  Localization::SetLanguage("German");
  Game.RunSeconds(1);
  UINavigation::ClosePhone();
  Open();
  auto names = std::views::transform(Cells(), [](auto& cell) { return cell->Name.Get(); });
  EXPECT_EQ(std::ranges::count(names, "Tägliche Edelsteine, Tag 3"), 1);
  EXPECT_EQ(std::ranges::count(names, "Von nebenan"), 1);
  EXPECT_EQ(BackendManager::Instance()->Notices().at(0).Title, "Willkommen");
}

TEST_F(PostWindowTest, ACouponArrivesWhenThePlayerIsBackFromItsPage) {
  Open(AppType::Setting);
  Game.Reach("Setting/Coupon");
  Send({{"title", "Secret word"}, {"postType", "Coupon"}}, 3);
  Game.Reach("Setting/Coupon");
  Game.RunSeconds(7);
  EXPECT_EQ(Cells().Count(), 0) << "the player is still away";
  // Stands for the return to the game. The same seven seconds left the cells empty before it; now
  // the coupon joins the four posts of the start.
  Program::OnFocused.Raise(true);
  Game.RunSeconds(7);
  ASSERT_EQ(Cells().Count(), 5);

  int gems = Gems();
  Open();
  auto openCoupon = [] {
    (*std::ranges::find(Cells(), "Secret word", [](auto& cell) { return cell->Post->Title; }))->PressSelectButton();
  };
  openCoupon();
  Game.Shot("mail_detail");
  Game.Reach("Phone/MainButton");
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::Post)) << "it leads back to the list";
  openCoupon();
  Game.RunSeconds(0.5);
  Game.Reach("Post/Detail/Receive/Button");
  ConfirmItems();
  EXPECT_EQ(Gems(), gems + 3);
}

TEST_F(PostWindowTest, APostFromTheServerIsPaidOnceWheneverTheGameIsClosed) {
  // Looks in the save, not in the window, so it also works right after a restart, when no inbox is
  // open; null when the post is gone.
  auto coupon = [] {
    auto& posts = Saved::Posts()->Posts;
    auto post = std::ranges::find(posts, "Opening coupon", [](auto& post) { return post->Title; });
    return post == posts.end() ? nullptr : *post;
  };
  auto receive = [&] {
    Open();
    (*std::ranges::find(Cells(), coupon(), &PostCellContext::Post))->PressSelectButton();
    // Called on the context rather than pressed on the screen, so no time passes here and the
    // restart can fall before the server's answer.
    ContextOf<PostWindowContext>()->PressReceiveButton();
  };
  int gems = Gems();
  receive();
  Game.Restart();  // before the server's answer
  ASSERT_TRUE(coupon());
  EXPECT_EQ(Gems(), gems);

  // From here the server fails to confirm. The gems still come, a second attempt on the same post
  // is refused, and after the restart they are counted once and the server has no coupon left.
  Faults::Fail("GameServer.ConfirmPost");
  receive();
  Game.RunSeconds(1);
  BackendManager::Instance()->RefreshPosts({PostKind::Coupon});
  Game.RunSeconds(1);
  BackendManager::Instance()->Posts().back()->Receive([](auto& again) { EXPECT_FALSE(again.IsSuccess); });
  Game.Restart();  // before the request reaches the server
  EXPECT_FALSE(coupon());
  EXPECT_EQ(Gems(), gems + 20);
  EXPECT_TRUE(GameServer::Posts(PostKind::Coupon, 1).Wait().Data.at("postList").empty());
}

// Adds no posts to the server and so needs no copy of the content; the fame is 1300 instead of the
// fixture's 50.
TEST(PostBanners, LeadToTheirProduct) {
  LateGame game;
  game.Begin({.Fame = 1300});
  PhoneApp::OpenWithPhone(AppType::Mail);
  game.Shot("mail_banner");
  game.Reach("Post/Banners/Button");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::ShopDetail));
}

TEST_F(PostWindowTest, TheSimulatedPlayerFetchesTheMail) {
  int gems = Gems();
  SimulatedPlayer(Game, {"MailHabit", "PopupHabit", "RevealHabit"}).PlayUntil([&] { return Gems() >= gems + 520; }, 1);
}

}  // namespace
