/*
 * Follows the special cats through the cat book, where posts lead to stories and to special
 * orders. The save keeps which posts have come and which stories are unlocked and watched: a post
 * or the order in it unlocks a story, and watching that story lets the next post come. The tests
 * begin a late game, tap through the windows or change the save directly, and then read window
 * contexts, quests and the save. New posts come with the check for forced stories, which some
 * tests start themselves.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/cats/special_cat.h"
#include "game/cafe/looks/portraits.h"
#include "game/cafe/showcase/menu.h"
#include "game/cafe/showcase/pickup_case.h"
#include "game/data/data_container.h"
#include "game/progression/photos/photo_app_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/phone_toast_context.h"
#include "game/ui/windows/cats/cat_book_profile_window_context.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "game/ui/windows/floor/make_order_window_context.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/recipes/cell_of_recipe.h"
#include "tests/see_all_stories.h"
#include "tests/simulated_player.h"

namespace {

constexpr int Drizzle = 20000, Mackerel = 20003, Almost = 20010, FirstStory = 100, SecondStory = 200;
constexpr int HarbourOpens = 3700;        // a main story that brings more cat posts on later days
constexpr int SecondsOfNight = 8 * 3600;  // enough for the next post
constexpr int UmbrellaOrder = 1, PartyOrder = 3;
constexpr int ChocolateDonut = 20101, StrawberryDonut = 20102;

auto Profile() { return ContextOf<CatBookProfileWindowContext>(); }
auto Quests() { return QuestManager::Instance(); }
bool HasBadge() { return NotificationContainerContext::IsActive(BadgeType::CatBook); }
// Falls as the gems rise, so a reward is the value before minus the value after: 300 gems give
// 999'700, 50 more give 999'650, and the difference is 50.
double GemsShortOfAMillion() { return Item::NeedItem(Item(ItemType::Gem, 1e6))->Amount; }
int Delivered(int menu) { return Saved::Quests()->GetSpecialOrderQuestValue(UmbrellaOrder, menu); }
bool HasWatched(int cat, int story) { return Saved::Stories()->GetWatchedCatStoryIndex(cat).contains(story); }

struct CatBookTest : testing::Test {
  LateGame Game;

  void OpenProfile(int cat) {
    Game.OpenApp(AppType::CatBook);
    Game.TapIn(*ContextOf<CatBookWindowContext>()->GetCell(cat), "Button");
  }
};

TEST_F(CatBookTest, EachRegularHasAPortraitOfItsModel) {
  Game.Begin({.Fame = 3000});
  for (auto& [index, cat] : DataContainer::Instance()->CatDict) {
    if (cat.Type != DataTable::CatType::Special) continue;
    EXPECT_TRUE(PortraitOfCat(index)) << index;
    // With PICTURES set to a folder, the portraits are also written there for a look; the test
    // does not depend on it.
    if (auto folder = std::getenv("PICTURES"))
      Files::Write(fmt::format("{}/portrait_{}.png", folder, index), PortraitOfCat(index).Png());
  }
}

TEST_F(CatBookTest, TheHintWaitsForTheFirstWish) {
  // The post numbers here are the cat's index times 100 plus a count: 2000002 belongs to Drizzle,
  // 20000.
  constexpr int wishForAnUmbrella = 2000002;
  Game.Begin({.Fame = FameFor(ContentType::CatBook), .UnseenStories = {StoryId::CatBook}});
  OpenProfile(Drizzle);
  // Her profile alone must not start the hint, though its story is still unseen; it takes the
  // wish.
  EXPECT_FALSE(StoryManager::Instance()->IsPlayingStory());
  Saved::Stories()->AddCatBookFeed(wishForAnUmbrella);
  CatBookWindowContext::OpenPost(Drizzle, wishForAnUmbrella);
  EXPECT_TRUE(StoryManager::Instance()->IsPlaying(StoryId::CatBook));
  Game.Shot("wish_hint");
}

TEST_F(CatBookTest, EachStoryIsAnnouncedOnce) {
  // Owning pointers keep each toast alive after it leaves the screen. Otherwise a new toast could
  // get the address of an old one and be taken for it.
  std::vector<std::shared_ptr<PhoneToastCellContext>> toasts;
  auto collect = [&] {
    for (auto& toast : PhoneToastContext::Shared()->PhoneToasts)
      if (std::ranges::count(toasts, toast) == 0) toasts.push_back(toast);
  };
  // One fame short of the cat book, so that the limit is crossed in the running game.
  Game.Begin({.Fame = FameFor(ContentType::CatBook) - 1});
  Saved::CurrentCafe()->AddFame(1);
  SimulatedPlayer(Game, {"PopupHabit"}).Play(1, collect);
  ASSERT_EQ(toasts.size(), 1u) << "her post came before the cat book, so only the story is announced";
  EXPECT_EQ(toasts[0]->MessageText.Get(), "Drizzle has a story for you.");
  constexpr int nextCatComes = 2600;
  Saved::CurrentCafe()->AddFame(nextCatComes - FameFor(ContentType::CatBook));
  SimulatedPlayer(Game, {"PopupHabit"}).Play(1, collect);
  EXPECT_EQ(toasts.size(), 2u) << "the post leads to the story";
}

TEST_F(CatBookTest, ASpecialOrderLeadsFromThePostToTheStoryAndItsReward) {
  Game.Begin({.Fame = 3000, .Towers = 8});
  EXPECT_TRUE(HasBadge());
  EXPECT_FALSE(Game.IsShown("Home/SpecialOrderButton"));
  OpenProfile(Drizzle);
  EXPECT_EQ(Profile()->Name.Get(), "???");
  Game.Tap("CatBookProfile/Post/Watch");
  Game.ReachHome();
  ASSERT_TRUE(Quests()->SpecialOrderQuests.contains(UmbrellaOrder)) << "her next post asks for something";
  Game.Shot("order_home");

  Game.Tap("Home/SpecialOrderButton/Button");
  Game.Shot("order_open");
  Game.Tap("SpecialOrder/Order/Go");
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::MakeOrder));
  Game.TapIn(CellOfRecipe(ContextOf<MakeOrderWindowContext>()->OrderRecipes, RecipeId::Latte), "Button");
  // Time has to pass before the first latte exists. Until then the list is empty, and the next
  // check reads its element 0.
  Game.RunUntil([] { return !Menu::GetAllMenus(RecipeId::Latte).empty(); });
  EXPECT_TRUE(Menu::GetAllMenus(RecipeId::Latte)[0]->PickupCase);
  Game.PressBack();
  Game.PressBack();
  Game.RunSeconds(2, 0.1);
  int delivered = Delivered(RecipeId::Latte);
  ASSERT_GT(delivered, 0);
  // The restart below has to fall into a half-filled order, so something is delivered and
  // something is still missing.
  ASSERT_FALSE(Quests()->IsSpecialOrderQuestCompleted(UmbrellaOrder));
  EXPECT_FALSE(Saved::Stories()->GetUnlockedCatStoryIndex(Drizzle).contains(SecondStory));

  Game.Restart();
  // Not an exact match, because deliveries may go on while the game starts again.
  EXPECT_GE(Delivered(RecipeId::Latte), delivered);
  Game.RunUntil([] { return Quests()->IsSpecialOrderQuestCompleted(UmbrellaOrder); }, 300);
  auto& wish = Tables()->SpecialOrderQuestDict.at(UmbrellaOrder);
  EXPECT_EQ(Delivered(RecipeId::Latte), wish.RecipeAmount_0);
  EXPECT_EQ(Delivered(ChocolateDonut), wish.RecipeAmount_1);
  Game.Shot("order_done");
  Game.Tap("Home/PhoneToast/Button");
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::CatBookProfile));
  Game.Shot("order_post");
  EXPECT_EQ(Profile()->Name.Get(), "Drizzle");
  // Read before the story plays. The same number serves again after the second viewing, to show
  // that nothing more was paid.
  auto gems = GemsShortOfAMillion();
  auto reward = Tables()->GetStoryInfo(StoryType::CatStory, Drizzle, SecondStory)->Reward->Amount;
  Game.Tap("CatBookProfile/Post/Watch");  // already in view, because the toast led there
  Game.ReachHome();
  EXPECT_EQ(gems - GemsShortOfAMillion(), reward);
  EXPECT_TRUE(Quests()->SpecialOrderQuests.empty());
  EXPECT_FALSE(Game.IsShown("Home/SpecialOrderButton"));
  EXPECT_FALSE(Game.IsShown("PickupCase/Case"));

  OpenProfile(Drizzle);
  Game.Tap("CatBookProfile/StoryButton");
  Game.Shot("profile_stories");
  Game.TapIn(*Profile()->BranchCells[0]->StoryCells[1], "Button");
  ASSERT_TRUE(StoryManager::Instance()->IsPlayingStory());
  Game.ReachHome();
  EXPECT_EQ(gems - GemsShortOfAMillion(), reward) << "a story pays once";
}

TEST_F(CatBookTest, AnOrderLeadsToItsCafeAndCountsWhereverItsStoryIsWatched) {
  Game.Begin({.Fame = 3000, .Towers = 8});
  OpenProfile(Drizzle);
  Game.Tap("CatBookProfile/Post/Watch");
  Game.ReachHome();
  ASSERT_EQ(QuestManager::CafeOfSpecialOrder(UmbrellaOrder), 1);
  // The order belongs to cafe 1, so from cafe 0 the post has to bring the player back there.
  auto moveToFirstCafe = [this] {
    SceneControl::ChangeToCafeScene(0);
    Game.ReachHome();
    OpenProfile(Drizzle);
  };
  moveToFirstCafe();
  auto wish = std::ranges::find_if(Profile()->FeedCells, [](auto& cell) { return cell->Quest.Get()->HasQuest.Get(); });
  ASSERT_NE(wish, Profile()->FeedCells.end());
  (*wish)->Quest.Get()->MoveToFeed();
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::MakeOrder); });
  EXPECT_EQ(SceneControl::CurrentCafeIndex(), 1);
  Game.ReachHome();

  auto& order = Tables()->SpecialOrderQuestDict.at(UmbrellaOrder);
  for (int i = 0; i < order.RecipeAmount_0; i++) Quests()->AchieveSpecialOrderQuest(order.RecipeIndex_0);
  for (int i = 0; i < order.RecipeAmount_1; i++) Quests()->AchieveSpecialOrderQuest(order.RecipeIndex_1);
  moveToFirstCafe();
  // A failed ASSERT returns from the lambda only, before the missing post would be dereferenced.
  auto watchStory = [] {
    auto post = std::ranges::find_if(Profile()->FeedCells, [](auto& cell) { return cell->IsStoryUnwatched.Get(); });
    ASSERT_NE(post, Profile()->FeedCells.end());
    (*post)->ToStory();
  };
  // Looks the mission up by its type, as its index is a matter of the table. Without such a
  // mission it gives -1, which fails both checks below.
  auto delivered = [] {
    for (auto& [index, mission] : DataContainer::Instance()->OnboardingQuestDict)
      if (mission.QuestType == OnboardingMission::DoSpecialOrder)
        return Saved::Quests()->GetOnboardingQuestMissionValue(index);
    return -1;
  };
  // Makes the size query for downloads fail, so watching stops at a question, which is cancelled.
  // The faults are cleared before the second try, after which the mission has to count exactly 1.
  Faults::Fail("Assets.DownloadSize");
  watchStory();
  Game.RunUntil([&] { return Game.IsShown("Confirm/Buttons/Cancel"); });
  Game.Press("Confirm/Buttons/Cancel");
  Faults::Clear();
  Game.ReachHome();
  EXPECT_EQ(delivered(), 0) << "the player has not gone there";
  OpenProfile(Drizzle);
  watchStory();
  Game.ReachHome();
  EXPECT_FALSE(QuestManager::CafeOfSpecialOrder(UmbrellaOrder));
  EXPECT_EQ(delivered(), 1);
}

TEST_F(CatBookTest, ThePickupCaseKeepsItsBubbleWhileAnOrderIsOpen) {
  Game.Begin({.Fame = FameFor(ContentType::CatBook)});
  Quests()->AddSpecialOrderQuest(1, UmbrellaOrder);
  // Filters a copy of the list down to the bubbles that follow the pickup case, so the window's
  // own list stays whole.
  auto bubbles = [] {
    auto all = ContextOf<InGameWindowContext>()->InteractableBubbles.All();
    std::erase_if(all, [](auto& bubble) { return bubble->FollowTarget.Get() != &PickupCase::Get()->Object(); });
    return all;
  };
  // Two rounds, because the bubble has to outlive being opened and closed.
  for (int visit = 0; visit < 2; visit++) {
    Game.RunSeconds(1, 0.1);
    ASSERT_EQ(bubbles().size(), 1u);
    Game.TapIn(*bubbles()[0], "Button");
    ASSERT_TRUE(UINavigation::IsCurrent(WindowName::SpecialOrder));
    Game.PressBack();
  }
  Quests()->RemoveSpecialOrderQuest(UmbrellaOrder);
  EXPECT_TRUE(bubbles().empty());
}

TEST_F(CatBookTest, AnOrderTakesOnlyMissingMenusAndMayUnlockTheNext) {
  Game.Begin({.Fame = 3400});
  Quests()->AddSpecialOrderQuest(0, PartyOrder);
  EXPECT_FALSE(Quests()->AchieveSpecialOrderQuest(RecipeId::PlainDonut)) << "the order belongs to another cafe";
  Quests()->AddSpecialOrderQuest(1, UmbrellaOrder);
  Saved::Stories()->AddWatchedCatStoryIndex(CatId::Pumpkin, FirstStory);  // her order comes at the next check
  auto& order = Tables()->SpecialOrderQuestDict.at(UmbrellaOrder);
  for (int latte = 0; latte < order.RecipeAmount_0; latte++)
    EXPECT_TRUE(Quests()->AchieveSpecialOrderQuest(RecipeId::Latte));
  EXPECT_FALSE(Quests()->AchieveSpecialOrderQuest(RecipeId::Latte));
  // No open order in this cafe wants this donut yet. It is accepted at the end, once the finished
  // umbrella order has let Pumpkin's order in.
  EXPECT_FALSE(Quests()->AchieveSpecialOrderQuest(StrawberryDonut));
  for (int donut = 0; donut < order.RecipeAmount_1; donut++)
    EXPECT_TRUE(Quests()->AchieveSpecialOrderQuest(ChocolateDonut));
  EXPECT_TRUE(Quests()->IsSpecialOrderQuestCompleted(UmbrellaOrder));
  EXPECT_TRUE(Quests()->AchieveSpecialOrderQuest(StrawberryDonut));
}

TEST_F(CatBookTest, EachOrderOpensItsStoryWhenItIsComplete) {
  Game.Begin({.Fame = FameFor(ContentType::CatBook)});
  for (auto& [index, order] : DataContainer::Instance()->SpecialOrderQuestDict) {
    SCOPED_TRACE(index);
    auto isOpen = [&] { return Saved::Stories()->GetUnlockedCatStoryIndex(order.CatIndex).contains(order.StoryIndex); };
    // Earlier stories count as watched, in steps of 100: for story 300 these are 100 and 200.
    for (int story = FirstStory; story < order.StoryIndex; story += FirstStory)
      Saved::Stories()->AddWatchedCatStoryIndex(order.CatIndex, story);
    Saved::Stories()->AddCatBookFeed(order.CatBookIndex);
    Quests()->AddSpecialOrderQuest(1, index);
    // The post alone must not open the story. That takes the last missing menu, after which
    // MissingSpecialOrderMenu gives 0 and the loop ends.
    EXPECT_FALSE(isOpen());
    while (int menu = QuestManager::MissingSpecialOrderMenu(order)) Quests()->AchieveSpecialOrderQuest(menu);
    EXPECT_TRUE(isOpen());
    Quests()->RemoveSpecialOrderQuest(index);
  }
}

// Each post waits for the previous story, and each story for its post and the order in it.
TEST_F(CatBookTest, AllCatsTellAllTheirStories) {
  // Three visits a day, 8 hours apart, make 84 in 28 days.
  constexpr int visitsOfMonth = 84;
  Game.Begin();
  auto data = DataContainer::Instance();
  auto stories = Saved::Stories();
  for (int cafe : {2, 3, 4}) Saved::Cafes()->PurchaseCafe(cafe);
  for (auto& cafe : Saved::Cafes()->CafeModelDict) cafe.AddFame(10000);
  SeeAllStories();
  for (int visit = 0; visit < visitsOfMonth; visit++) {
    Saved::Times()->AddTimerPassedSecondsAll(SecondsOfNight);
    StoryManager::Instance()->StartForceStoryTrigger();
    // Goes over its own set of orders, so deliveries that change the saved list cannot disturb the
    // loop.
    for (int order : std::set(Saved::Quests()->GetSpecialOrderQuestFromAllCafe()))
      while (int menu = QuestManager::MissingSpecialOrderMenu(data->SpecialOrderQuestDict.at(order)))
        Saved::Quests()->AddSpecialOrderQuestValue(order, menu, 1);
    // Watches only what is already unlocked. This may let further posts come at the next visit, so
    // the chain moves on step by step.
    for (auto& [index, post] : data->CatBookDict)
      if (post.StoryIndex && stories->GetUnlockedCatStoryIndex(post.CatIndex).contains(post.StoryIndex))
        stories->AddWatchedCatStoryIndex(post.CatIndex, post.StoryIndex);
  }
  for (auto& [index, post] : data->CatBookDict) {
    EXPECT_TRUE(stories->CatBookFeeds.contains(index)) << index;
    if (post.StoryIndex) EXPECT_TRUE(HasWatched(post.CatIndex, post.StoryIndex)) << index;
  }
}

TEST_F(CatBookTest, NewPostsAreSpreadOverSeveralVisits) {
  Game.Begin({.Fame = FameFor(ContentType::CatBook)});
  for (int cafe : {2, 3}) Saved::Cafes()->PurchaseCafe(cafe);
  // Several posts are now due at once, from the main story and from two cats, yet a single visit
  // must not bring them all.
  Saved::Stories()->AddWatchedMainStoryIndex(HarbourOpens);
  for (int cat : {Mackerel, Almost}) Saved::Stories()->AddWatchedCatStoryIndex(cat, FirstStory);
  // Keeps the last count between calls, which is why it is mutable: from 5 to 6 posts it returns 1
  // and remembers 6, so the next call without news returns 0.
  auto newsOfVisit = [before = Saved::Stories()->CatBookFeeds.size()]() mutable {
    StoryManager::Instance()->StartForceStoryTrigger();
    auto posts = Saved::Stories()->CatBookFeeds.size();
    return posts - std::exchange(before, posts);
  };
  EXPECT_EQ(newsOfVisit(), 1u);
  EXPECT_EQ(newsOfVisit(), 0u) << "hardly any time has passed";
  Saved::Times()->AddTimerPassedSecondsAll(SecondsOfNight);
  EXPECT_EQ(newsOfVisit(), 1u);
}

TEST_F(CatBookTest, LikesPayOncePerIntervalAndPostsAreSeenWhenTheProfileCloses) {
  Game.Begin({.Fame = FameFor(ContentType::CatBook)});
  OpenProfile(CatId::Pumpkin);
  auto post = Profile()->FeedCells[0];
  auto cafe = Saved::CurrentCafe();
  // No game time is run between the two readings, so the difference is the pay for the press and
  // not income of the cafe.
  auto coinsOfPress = [&] {
    double before = SimulatedPlayer::Number(cafe->Coin);
    PlayScript::Press("CatBookProfile/Like");
    return SimulatedPlayer::Number(cafe->Coin) - before;
  };
  double reward = SimulatedPlayer::Number(PhotoAppLogic::GetLikeRewardOfCoin(1));
  int likes = std::stoi(post->LikeCount.Get());
  EXPECT_NEAR(coinsOfPress(), reward, reward / 100);
  Game.RunSeconds(0.3);
  EXPECT_EQ(post->LikeCount.Get(), std::to_string(likes + 1));
  // A second press takes the like back. The third likes again, but too soon to be paid. After the
  // interval the fourth takes it back for nothing, and the fifth is paid.
  EXPECT_EQ(coinsOfPress(), 0);
  EXPECT_EQ(post->LikeCount.Get(), std::to_string(likes));
  EXPECT_EQ(coinsOfPress(), 0);
  Saved::Times()->AddTimerPassedSeconds(TimeDataModel::TimerKey::LastSnsLikeTime,
                                        Tables()->Config.SnsLikeRewardInterval + 1);
  EXPECT_EQ(coinsOfPress(), 0);
  EXPECT_NEAR(coinsOfPress(), reward, reward / 100);

  EXPECT_TRUE(Saved::Stories()->UnwatchedCatBookFeeds.contains(post->FeedIndex()));
  Game.PressBack();
  auto book = ContextOf<CatBookWindowContext>();
  EXPECT_FALSE(book->GetCell(CatId::Pumpkin)->IsUnwatched.Get());
  EXPECT_TRUE(book->GetCell(Drizzle)->IsUnwatched.Get());

  constexpr int baron = 20002;
  CatBookWindowContext::OpenPost(baron, 2000201);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::CatBook)) << "he has not posted yet";
}

// Only one cat has an unread post. It is an early one, which older versions did not have.
TEST_F(CatBookTest, UnreadPostsComeFirst) {
  constexpr int moss = 20011, firstPost = 2001100;
  Game.Begin({.Fame = FameFor(ContentType::CatBook)});
  auto stories = Saved::Stories();
  for (auto& [index, post] : DataContainer::Instance()->CatBookDict) {
    stories->AddCatBookFeed(index);
    // Adding a post marks it unread, so all but one are taken off that list again.
    if (index != firstPost) stories->RemoveUnwatchedCatBookFeed(index);
    if (!post.StoryIndex) continue;
    stories->AddUnlockedCatStoryIndex(post.CatIndex, post.StoryIndex);
    stories->AddWatchedCatStoryIndex(post.CatIndex, post.StoryIndex);
  }
  OpenProfile(Drizzle);
  Game.Tap("CatBookProfile/StoryButton");
  Game.Shot("book_all_stories");
  // Used again after the profile has been closed and reopened, so this relies on the window
  // keeping its objects.
  auto& tales = *OnScreen("CatBookProfile/Contents/Scroll View - Story").Get<Scroll>();
  // Far past the end: the position stops near 0, the bottom, while 1 is the top.
  tales.ScrollTo({0, 10000}, 0);
  Game.RunSeconds(0.5);
  EXPECT_LT(tales.Position.Get().y, 0.1);
  Game.PressBack();
  Game.RunSeconds(1);
  EXPECT_EQ(ContextOf<CatBookWindowContext>()->Cells[0]->CatIndex(), moss);
  Game.Tap("CatBook/Regular/Button");
  EXPECT_EQ(Profile()->FeedCells[0]->FeedIndex(), firstPost);
  // This is 2001108, a post already read. The unread one stands before it in spite of its lower
  // number.
  EXPECT_EQ(Profile()->FeedCells[1]->FeedIndex(), firstPost + 8);
  Game.Tap("CatBookProfile/StoryButton");
  EXPECT_EQ(tales.Position.Get().y, 1) << "the latest story, whatever was read before";
}

// In an older version, she had only two stories, and this post had none.
TEST_F(CatBookTest, ACatInAnOlderSaveContinuesWithHerNextStory) {
  constexpr int thirdStory = 300, sunnyDay = 2000003;
  Game.Begin({.Fame = 4600});
  for (int story : {FirstStory, SecondStory}) {
    Saved::Stories()->AddUnlockedCatStoryIndex(Drizzle, story);
    Saved::Stories()->AddWatchedCatStoryIndex(Drizzle, story);
  }
  // The save has this post but has not unlocked story 300, so the return to the game has to make
  // up for it.
  Saved::Stories()->AddCatBookFeed(sunnyDay);
  Game.ComeBack();
  OpenProfile(Drizzle);
  Game.Tap("CatBookProfile/Post/Watch");
  Game.ReachHome();
  EXPECT_TRUE(HasWatched(Drizzle, thirdStory));
}

TEST_F(CatBookTest, TheSimulatedPlayerFollowsTheRegularsToPumpkinsParty) {
  Game.Begin({.Fame = 3400, .Towers = 10, .MicePerTower = 1});
  SimulatedPlayer player(Game, {"CatBookHabit"});
  // True once Pumpkin is in the cafe, has reached her target and the hat is there. The null check
  // comes first, because she may not have come yet.
  auto isHatOn = [] {
    auto pumpkin = CafeSceneManager::Instance()->GetSpecialCat(CatId::Pumpkin);
    return pumpkin && pumpkin->IsReachTarget() && PlayScript::Find("Cats/PartyHat");
  };
  player.PlayUntil(isHatOn, 10);
  Game.Shot("party");
  player.PlayUntil([] { return HasWatched(CatId::Pumpkin, SecondStory) && HasWatched(Drizzle, SecondStory); });
  // Watching is not the end: the player also has to read until no badge is left and find the way
  // back to Home.
  player.PlayUntil([] { return !HasBadge() && UINavigation::IsCurrent(WindowName::Home); });
}

}  // namespace
