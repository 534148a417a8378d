#include <gtest/gtest.h>

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/server_clock.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/photo_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/windows/mastery/mastery_upgrade_context.h"
#include "tests/achievements/achievement_steps.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/floor/later_cafe.h"
#include "tests/late_game.h"

namespace {

constexpr int Cafe = 1, Hazel = 11000;

void ReadCatBook() {
  auto stories = Saved::Stories();
  for (int post : std::set(stories->UnwatchedCatBookFeeds)) stories->RemoveUnwatchedCatBookFeed(post);
  for (auto& [cat, unlocked] : OrderedMap(stories->UnlockedCatStoryIndexDict))
    for (int story : unlocked) stories->AddWatchedCatStoryIndex(cat, story);
}

// New products alone do not light the badge.
void TakeShopPresents() {
  Saved::Shop()->ClearStorageProducts();
  for (int product : {ProductId::FreeGem, ProductId::DailyGift}) Saved::Shop()->AddPurchaseCount(product);
}

void BeginMasteryUpgrade() {
  auto now = ServerClock::DateTimeUtcNow();
  Saved::Masteries()->UnlockMastery(MasteryId::Crew);
  Saved::Times()->AddCountDownTimer(TimeDataModel::TimerKey::MasteryUpgrade, now, now + std::chrono::hours(1),
                                    {MasteryId::Crew, 1});
}

// The badge stays off while the cafe is too expensive.
void OpenThirdCafeToThePoor() {
  auto& third = DataContainer::Instance()->CafeDict.at(2);
  Saved::CurrentCafe()->AddFame(third.RequireFame);
  MeetManagersFor(third.Index);
  Item::SubtractItem(Item(ItemType::Cash, Saved::Resources()->Cash));
}

TEST(BadgesTest, EachLightsUpAndGoesOutWithItsCause) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::Mentoring)});

  struct {
    BadgeType Badge;
    Action PutOut, Light;
  } const cases[] = {
      {BadgeType::CafePass, [] { GameLogic::Pass().GrantAllRewards(Cafe); },
       [] { Item::AddItem(Item(ItemType::CafePassExp, 1000, Cafe)); }},
      {BadgeType::Worker, [] { Saved::CurrentCafe()->ResetMouseCoin(); },
       [] { Saved::CurrentCafe()->AddMouseCoin(BigNumber(1, 30), false); }},
      {BadgeType::Facility, [] { Saved::CurrentCafe()->ResetCoin(); },
       [] { Saved::CurrentCafe()->AddCoin(BigNumber(1, 30)); }},
      {BadgeType::OfflineReward, [] { GameLogic::GetDutchTowerLogic(Cafe).AddTimerPassedSeconds(-60); },
       [] { GameLogic::GetDutchTowerLogic(Cafe).AddTimerPassedSeconds(1'000'000); }},
      {BadgeType::CatBook, ReadCatBook, [] { Saved::Stories()->AddUnwatchedCatBookFeed(2000001); }},
      {BadgeType::SpecialOrder, {}, [] { QuestManager::Instance()->AddSpecialOrderQuest(Cafe, 1); }},
      {BadgeType::Mastery, BeginMasteryUpgrade, [] { MasteryUpgradeContext::UpgradeTimer()->Execute(); }},
      {BadgeType::Manager, {}, [] { Saved::Managers()->AddManager(Hazel, 50); }},
      {BadgeType::Shop, TakeShopPresents, [] { Saved::Shop()->AddStorageProduct(ProductId::Growth1); }},
      {BadgeType::Photo, [] { GameLogic::Photo().GrantPhotoReward(); },
       [] { Saved::Times()->RemoveCountDownTimer(PhotoLogic::GetPhotoRewardTimerKey(Cafe)); }},
      {BadgeType::PhotoApp, [] { Saved::Resources()->SetUserLevelRewardReceivedLevel(Saved::Resources()->Level); },
       [] { Saved::Resources()->SetUserLevelRewardReceivedLevel(0); }},
      {BadgeType::Mentoring,
       {},
       [] { Saved::Mentoring()->SetRegisteredAsMentorCount(Tables()->MentoringConfig.HonorRewardCondition1); }},
      {BadgeType::Achievement, AchievementSteps::ClaimAll, [] { AchievementSteps::ReachAll(1'000'000'000); }},
      {BadgeType::WorldMap, OpenThirdCafeToThePoor, [] { Item::AddItem(Item(ItemType::Cash, 10'000)); }},
  };
  for (auto& [badge, putOut, light] : cases) {
    if (putOut) putOut();
    game.RunSeconds(0.1);
    EXPECT_FALSE(NotificationContainerContext::IsActive(badge)) << EnumName(badge);
    light();
    game.RunSeconds(0.1);
    EXPECT_TRUE(NotificationContainerContext::IsActive(badge)) << EnumName(badge);
  }
}

}  // namespace
