#include "game/cafe/towers/menu_tower.h"
#include "game/progression/skill_manager.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/mail/post_window_context.h"
#include "game/ui/windows/shop/shop_cell_kinds.h"
#include "tests/shop/shop_game.h"

using namespace std::chrono_literals;

namespace {

// What ends while a window is open.
struct RenewByClockTest : testing::Test {
  ShopGame Game;

  void ExpectToFollowABoost(const Property<std::string>& income) {
    constexpr int everythingEarnsMore = 10000, seconds = 60;
    auto before = income.Get();
    SkillManager::Instance()->AddSkill(std::make_shared<ManagerActiveSkill>(
        DataContainer::Instance()->ManagerActiveSkillDict.at(everythingEarnsMore), everythingEarnsMore));
    Game.RunSeconds(2);
    EXPECT_NE(income.Get(), before);
    Game.RunSeconds(seconds, 0.25);
    EXPECT_EQ(income.Get(), before);
  }
};

TEST_F(RenewByClockTest, ABoostRaisesIncomesOnlyAsLongAsItLasts) {
  constexpr int hourOfCoins = 300000;
  Game.Begin({.Fame = 1300});
  Tower::GetAll<MenuTower>().front()->Focus(true);
  Game.RunSeconds(1);
  ExpectToFollowABoost(ContextOf<FocusModeWindowContext>()->TowerFocusContext.Get()->BeforeIncome);
  ExpectToFollowABoost(dynamic_cast<TicketShopCellContext&>(Game.Browse(hourOfCoins)).Amount);
}

TEST_F(RenewByClockTest, LettersAndOffersLeaveTheMailWhenTheyEnd) {
  Game.Begin({.Fame = 5000});
  auto& shop = GameLogic::Shop();
  auto offers = FeaturedPromotionContext::Offers();
  auto seasonal = std::ranges::find_if(offers, [&](int offer) { return shop.ShopProductHasSellByDate(offer); });
  ASSERT_NE(seasonal, offers.end());
  auto isOffered = [name = DataContainer::Instance()->ShopDict.at(*seasonal).GetName()] {
    auto& banners = ContextOf<PostWindowContext>()->FeaturedPromotionContext.Get()->FeaturedBanners;
    return std::ranges::any_of(banners, [&](auto& banner) { return banner->BannerText.Get() == name; });
  };
  Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost(PostDataModel::DailyGemPostId, "", "",
                                                              Clock::UtcNow() + 60s, {{"Gem", 0, 1}}));
  PhoneApp::OpenWithPhone(AppType::Mail);
  Game.RunSeconds(1);
  auto& letters = ContextOf<PostWindowContext>()->PostCells;
  int before = letters.Count();
  EXPECT_TRUE(isOffered());

  Clock::Set(Clock::UtcNow() + 60s, {});
  Game.RunSeconds(2);
  EXPECT_EQ(letters.Count(), before - 1);
  Clock::Set(Clock::UtcNow() + shop.GetRemainSellByDate(*seasonal), {});
  Game.RunSeconds(2);
  EXPECT_FALSE(isOffered());
}

}  // namespace
