/*
 * Checks when the phone's toasts appear and when they are left out. News that comes while another
 * window covers home has to wait, and going back lets it through, at most three at a time and in
 * order. If the player has dealt with the matter in the meantime, no toast may follow. Both tests
 * press the fame counter to leave home and PressBack to return.
 */
#include <gtest/gtest.h>

#include "game/cafe/towers/misc_tower.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/server/backend_manager.h"
#include "game/ui/context_control.h"
#include "game/ui/phone_toast_context.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/mail/post_window_context.h"
#include "tests/balance.h"
#include "tests/boxes/box_steps.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"

namespace {

// This is the live list, so its contents change whenever the game runs.
auto& Toasts() { return PhoneToastContext::Shared()->PhoneToasts; }

struct PhoneToastTest : testing::Test {
  LateGame Game;

  void SetUp() override { Game.Begin({.Fame = FameFor(ContentType::CatBook)}); }
};

TEST_F(PhoneToastTest, EachWaitsUntilThePlayerIsAtHomeAndThereIsRoom) {
  Game.Press("Home/Fame/Button");
  const std::vector<std::string> messages = {"First", "Second", "Third", "Fourth", "Fifth"};
  for (auto& message : messages) ContextControl::ToastPhoneMessage(Picture(), "Mail", message, {});
  Game.RunSeconds(5);
  EXPECT_EQ(Toasts().Count(), 0);
  Game.PressBack();
  std::vector<std::string> seen;
  // The loop covers 10 seconds in steps of 0.1, short enough to catch each toast while it is
  // there. A text is noted when it first appears, so the messages must differ from each other for
  // the order to be compared.
  for (int frame = 0; frame < 100; frame++) {
    Game.RunSeconds(0.1);
    EXPECT_LE(Toasts().Count(), 3);
    for (auto& toast : Toasts())
      if (std::ranges::count(seen, toast->MessageText.Get()) == 0) seen.push_back(toast->MessageText.Get());
    if (frame == 10) Game.Shot("phone_toasts");
  }
  EXPECT_EQ(seen, messages);
}

TEST_F(PhoneToastTest, WhatIsDoneBeforeThePlayerIsAtHomeIsNotAnnounced) {
  constexpr int trophy = 14000, post = 2000201;
  auto recipe = Saved::Recipes()->RecipeModelDict.Find(RecipeId::Espresso);
  auto masteries = Saved::Masteries();
  auto tower = dynamic_cast<DutchTower*>(Tower::GetAnyTower(TowerId::Dutch));
  // Come makes the news happen, and AreDone does what the player would do about it. Both run while
  // home is covered.
  struct News {
    std::string Name;
    Action Come, AreDone;
  };
  const News all[] = {
      {"recipe",
       [=] {
         recipe->SetExp(TowerId::ShotMachine, recipe->CalculateLevelUpCondition());
         recipe->ToastLevelUpAvailableAlert();
       },
       [=] { recipe->LevelUp(); }},
      {"mastery",
       [=] {
         auto& level = *masteries->GetMasteryData(MasteryId::MakeOrder);
         masteries->UnlockMastery(MasteryId::MakeOrder);
         masteries->AddMasteryExp(MasteryId::MakeOrder, level.LevelUpCondition);
       },
       [=] { masteries->UpgradeMastery(MasteryId::MakeOrder); }},
      {"trophy",
       [=] {
         auto& logic = GameLogic::Achievement();
         int step = logic.GetAchievementIndex(trophy);
         logic.AddAchievementValue(trophy, AchievementLogic::GetAchievementCondition(step));
       },
       [=] {
         auto& logic = GameLogic::Achievement();
         logic.SetNextAchievementIndex(AchievementLogic::GetNextAchievementIndex(logic.GetAchievementIndex(trophy)));
       }},
      {"cat book",
       [=] {
         // The post may be there from the earlier round, and it has to be new again to be
         // announced.
         Saved::Stories()->CatBookFeeds.erase(post);
         Saved::Stories()->AddCatBookFeed(post);
       },
       [=] { Saved::Stories()->RemoveUnwatchedCatBookFeed(post); }},
      {"cold brew",
       [=, this] {
         // The tower needs its full time to finish the brew. The short run afterwards lets the
         // game notice it.
         LetTimePass(Game, std::chrono::minutes(tower->Logic().MaxMinute()));
         Game.RunSeconds(1.5);
       },
       [=] { tower->Logic().PourAway(); }},
      {"mail", [] { BackendManager::Instance()->OnNewPostCreated.Raise({.Title = "Hello"}); },
       [] { ContextOf<PostWindowContext>()->TogglePostNotification(false); }},
  };
  // The round with everything done comes first and leaves nothing open, so the second round can
  // bring the same news again.
  for (bool areDone : {true, false}) {
    for (auto& news : all) {
      Game.Press("Home/Fame/Button");
      news.Come();
      if (areDone) news.AreDone();
      Game.RunSeconds(0.5);
      Game.PressBack();
      Game.RunSeconds(0.5);
      // The bool counts as a number here: exactly one toast if the matter is still open, and none
      // if it is done.
      EXPECT_EQ(Toasts().Count(), !areDone) << news.Name;
      // A toast has to be gone before the next piece of news is counted.
      Game.RunSeconds(5);
    }
  }
}

}  // namespace
