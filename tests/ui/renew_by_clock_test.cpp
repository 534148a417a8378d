/*
 * Keeps windows open while time passes and checks that their texts, lists and buttons follow
 * without being opened again. Time moves in two ways: RunSeconds plays the game on, while
 * Clock::Set jumps the clock ahead and needs a few played seconds after it before the windows are
 * read. Each test begins its game with the fame for one content type and then walks from window to
 * window in the same game.
 */
#include "game/cafe/towers/menu_tower.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/photo_logic.h"
#include "game/progression/skill_manager.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/home/main_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/mail/post_window_context.h"
#include "game/ui/windows/photos/photo_app_window_context.h"
#include "game/ui/windows/photos/photo_window_context.h"
#include "game/ui/windows/shop/shop_cell_kinds.h"
#include "game/ui/windows/shop/shortcut_window_context.h"
#include "game/ui/windows/world/world_map_window_context.h"
#include "tests/fame_for.h"
#include "tests/shop/shop_game.h"

using namespace std::chrono_literals;

namespace {

// Windows that are open while something fills up or ends.
struct RenewByClockTest : testing::Test {
  ShopGame Game;

  // Reads the text before, during and after a boost. The skill's whole Duration is played on top
  // of the two seconds already gone, so the last check comes about two seconds after the end,
  // which leaves the window time to renew its text. Nothing else may change the income meanwhile,
  // or the first text would not come back.
  void ExpectToFollowABoost(const Property<std::string>& income) {
    constexpr int everythingEarnsMore = 10000;
    auto& boost = DataContainer::Instance()->ManagerActiveSkillDict.at(everythingEarnsMore);
    auto before = income.Get();
    SkillManager::Instance()->AddSkill(std::make_shared<ManagerActiveSkill>(boost, everythingEarnsMore));
    Game.RunSeconds(2);
    EXPECT_NE(income.Get(), before);
    Game.RunSeconds(boost.Duration, 0.25);
    EXPECT_EQ(income.Get(), before);
  }
};

TEST_F(RenewByClockTest, ABoostRaisesIncomesOnlyAsLongAsItLasts) {
  constexpr int hourOfCoins = 300000;
  Game.Begin({.Fame = FameFor(ContentType::Manager)});
  Tower::GetAll<MenuTower>().front()->Focus(true);
  Game.RunSeconds(1);
  ExpectToFollowABoost(ContextOf<FocusModeWindowContext>()->TowerFocusContext.Get()->BeforeIncome);
  // The cast to a reference throws if the product's cell is of another kind, so the test ends here
  // instead of going on with a null pointer.
  ExpectToFollowABoost(dynamic_cast<TicketShopCellContext&>(Game.Browse(hourOfCoins)).Amount);
  Game.ReachHome();
  UINavigation::OpenPhone();
  Game.RunSeconds(1);
  ExpectToFollowABoost(ContextOf<MainWindowContext>()->CoinIncome);
  UINavigation::Push(WindowName::PhotoApp, {.HidesBefore = true});
  Game.RunSeconds(1);
  auto cafe = ContextOf<PhotoAppWindowContext>()->PhotoAppCafe.Get();
  cafe->SetCafe(1);
  ExpectToFollowABoost(cafe->CoinIncome);

  Game.ReachHome();
  Item::AddItem({ItemType::CoinTicket, 2, 1});
  ContextControl::OpenNotEnoughPopup({ItemType::Coin, 1, 20});
  Game.RunSeconds(1);
  auto sheet = ContextOf<ShortCutWindowContext>();
  // The cell is found by its title, compared with the name that a ticket item gives itself, so
  // neither the order of the cells nor the language matters. The ticket has to be in the save
  // before the popup opens, as the search result is used at once.
  auto ticket = [](auto& cell) { return cell->Title.Get() == Item(ItemType::CoinTicket, 1, 1).GetItemName(); };
  Game.TapIn(**std::ranges::find_if(sheet->Cells, ticket), "Go");
  ExpectToFollowABoost(sheet->ShortCutMultiCountUse.Get()->Description);
}

TEST_F(RenewByClockTest, OpenWindowsShowProgressAsItGrows) {
  constexpr int cafe = 1;
  Game.Begin({.Fame = FameFor(ContentType::Photo)});
  // Jumps a minute ahead, plays two seconds and expects another text. Only a change is noticed, so
  // whatever fills up must not be full yet when this is called.
  auto expectToFill = [this](const Property<std::string>& text) {
    auto before = text.Get();
    Clock::Set(Clock::UtcNow() + 60s, {});
    Game.RunSeconds(2);
    EXPECT_NE(text.Get(), before);
  };
  auto& coldBrew = GameLogic::GetDutchTowerLogic(cafe);
  // MinMinute is in minutes and the timer takes seconds, hence the factor: a minimum of 10 would
  // add 600 seconds.
  coldBrew.AddTimerPassedSeconds(coldBrew.MinMinute() * 60);
  ContextControl::OpenNotEnoughPopup({ItemType::Coin, 1, 20});
  Game.RunSeconds(1);
  expectToFill(ContextOf<ShortCutWindowContext>()->Cells[0]->Description);

  Game.ReachHome();
  Game.Press("Home/WorldButton/Button");
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::WorldMap); });
  ContextOf<WorldMapWindowContext>()->SetCafeIndex(fmt::format("Cafe_{}", cafe));
  expectToFill(ContextOf<WorldMapWindowContext>()->DutchProgress);
  Game.PressBack();
  Game.RunUntil([] { return UINavigation::ContainsWindow(WindowName::Home); });

  Game.ReachHome();
  // The reset makes the wait for the reward begin anew, so the window opens without it. The clock
  // then jumps by the whole cool time while the window stays open, and the reward has to appear by
  // itself.
  GameLogic::Photo().ResetPhotoRewardTimer(cafe);
  Game.RunSeconds(1);
  PhotoWindowContext::Open(PhotoEntryPoint::Phone);
  Game.RunSeconds(1);
  EXPECT_FALSE(Game.IsShown("Photo/Reward"));
  Clock::Set(Clock::UtcNow() + std::chrono::seconds(DataContainer::Instance()->Config.PhotoRewardCoolTime), {});
  Game.RunSeconds(3);
  EXPECT_TRUE(Game.IsShown("Photo/Reward"));
}

TEST_F(RenewByClockTest, LettersAndOffersLeaveTheMailWhenTheyEnd) {
  Game.Begin({.Fame = FameFor(ContentType::Skin)});
  auto& shop = GameLogic::Shop();
  auto offers = FeaturedPromotionContext::Offers();
  // Takes the first offer with a sell-by date; one without a date would give the later jump of the
  // clock nothing to end.
  auto seasonal = std::ranges::find_if(offers, [&](int offer) { return shop.ShopProductHasSellByDate(offer); });
  ASSERT_NE(seasonal, offers.end());
  // The name is taken once, here, but the banners are read on each call, so the same question can
  // be asked before and after the sale ends.
  auto isOffered = [name = DataContainer::Instance()->ShopDict.at(*seasonal).GetName()] {
    auto& banners = ContextOf<PostWindowContext>()->FeaturedPromotionContext.Get()->FeaturedBanners;
    return std::ranges::any_of(banners, [&](auto& banner) { return banner->BannerText.Get() == name; });
  };
  Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost(PostDataModel::DailyGemPostId, "", "",
                                                              Clock::UtcNow() + 60s, {{"Gem", 0, 1}}));
  PhoneApp::OpenWithPhone(AppType::Mail);
  Game.RunSeconds(1);
  auto& letters = ContextOf<PostWindowContext>()->PostCells;
  // Letters are counted, not looked up, so the one that ends must be the only change: 5 before
  // have to be 4 afterwards. The list is held by reference and shows its present state each time.
  int before = letters.Count();
  EXPECT_TRUE(isOffered());

  Clock::Set(Clock::UtcNow() + 60s, {});
  Game.RunSeconds(2);
  EXPECT_EQ(letters.Count(), before - 1);
  // The time left is asked for only now, because the clock has already moved by a minute since the
  // offer was picked.
  Clock::Set(Clock::UtcNow() + shop.GetRemainSellByDate(*seasonal), {});
  Game.RunSeconds(2);
  EXPECT_FALSE(isOffered());

  Item::AddItem({ItemType::RemoveAd, 1, 1});
  Game.RunSeconds(2);
  EXPECT_TRUE(Game.IsShown("Post/Ad/Free"));
  Clock::Set(Clock::UtcNow() + 24h, {});
  Game.RunSeconds(2);
  EXPECT_TRUE(Game.IsShown("Post/Ad/Watch"));
}

}  // namespace
