/*
 * Shows the cheapest tower upgrade on the home screen and buys it at a press.
 * RefreshMinimumCostTower picks the tower and fills the texts, the savings and the flags that
 * choose between the button, the bar and nothing. It runs on each change of coins and after a
 * purchase. The announcements connect the button to the home screen, the story guide and the
 * UpgradeAny quest, whose lead and hint depend on whether the upgrade is affordable.
 */
#include "game/ui/windows/home/tower_upgrade_button_context.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/logic/content_logic.h"
#include "game/logic/floor/level_offer.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/windows/story/guide_spot.h"
#include "texts/UI.h"

FIELDS(TowerUpgradeButtonContext, MinimumCostTowerName, MinimumCostTowerLevel, MinimumCostTowerCost,
       TowerDiscountRemainCount, UpgradeTowerSprite, IsTowerUpgradeExist, IsTowerUpgradable, IsTowerUpgradeDiscounted,
       IsTowerUpgradeAwaited, MinimumCostTowerSavings, UpgradeTower)

namespace {

// Reads the flag of the last refresh, which covers both the unlocked button and enough coins.
bool IsTowerUpgradable() { return HomePartOf<TowerUpgradeButtonContext>()->IsTowerUpgradable.Get(); }

void ShowButton() {
  if (IsTowerUpgradable()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Guide_Warning::QuickUpgrade);
    QuestGuide::PointAt("Home/UpgradeButton", QuestGuide::Moment);
  } else if (auto tower = Tower::GetMinimumCostTower()) {
    // With too few coins, the check is made on the price of the cheapest tower, the same one that
    // the button shows. Without any tower, nothing happens.
    ContextControl::CheckEnough(Item(ItemType::Coin, LevelOffer(*tower->Model()).Price));
  }
}

// If the coins are missing, points at where they come from.
void PointAtButton(const DataTable::MainQuest& quest) {
  if (IsTowerUpgradable())
    QuestGuide::PointAt("Home/UpgradeButton");
  else
    QuestWay::Find(MainQuestType::MakeDrip)->Hint(quest);
}

}  // namespace

ANNOUNCE(HomePart{.Layout = "tower_upgrade_button", .Place = HomePlace::Free, .Content = ContentType::Upgrade});
ANNOUNCE(GuideSpot{.Type = GuideType::UpgradeButton, .Path = "Home", .Click = [] {
                     HomePartOf<TowerUpgradeButtonContext>()->UpgradeTower();
                   }});
ANNOUNCE(QuestWay{
    .Type = MainQuestType::UpgradeAny, .Content = ContentType::Upgrade, .Lead = ShowButton, .Hint = PointAtButton});

void TowerUpgradeButtonContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Coin) RefreshMinimumCostTower();
}

void TowerUpgradeButtonContext::RefreshMinimumCostTower() {
  auto tower = Tower::GetMinimumCostTower();
  // Remembered so that a press buys the tower on show, not one that has become the cheapest since.
  _minimumCostTower = tower;
  if (!tower) {
    // All three flags go down together, so neither the button nor the bar stays with the texts of
    // the last tower.
    IsTowerUpgradeExist.Set(false);
    IsTowerUpgradeAwaited.Set(false);
    IsTowerUpgradable.Set(false);
    return;
  }
  int tickets = Saved::Resources()->CoinDiscountTicket;
  IsTowerUpgradeDiscounted.Set(tickets > 0);
  LevelOffer offer(*tower->Model());
  auto& cost = offer.Price;
  // Only an ingredient tower has a menu tower that its name depends on. For others the cast gives
  // null and the index is 0.
  auto ingredient = dynamic_cast<IngredientTower*>(tower);
  MinimumCostTowerName.Set(
      Tower::GetTowerName(tower->TowerIndex(), ingredient ? ingredient->TargetMenuTowerIndex() : 0));
  MinimumCostTowerLevel.Set(fmt::format("LV.{}{}", tower->Model()->Level, offer.StepText()));
  MinimumCostTowerCost.Set(Item(ItemType::Coin, cost).ToWithIconString());
  TowerDiscountRemainCount.Set(fmt::format("{} : {}", ScriptLocalization::UI::RemainDiscountCount(), tickets));
  UpgradeTowerSprite.Set(ObjectFactory::GetTowerSprite(tower->TowerIndex()));
  auto coins = Saved::CurrentCafe()->Coin;
  // The order matters, as each flag builds on the one before. With 300 coins, a price of 500 and
  // the shop still locked, an unlocked button is not upgradable, so it doesn't exist, the bar is
  // awaited, and the savings are 0.6.
  IsTowerUpgradable.Set(coins >= cost && IsUnlocked.Get());
  // Before the shop opens, players can do nothing about a price that is too high, so the button is hidden.
  IsTowerUpgradeExist.Set(IsTowerUpgradable.Get() || GameLogic::Content().IsContentUnlocked(ContentType::Shop));
  IsTowerUpgradeAwaited.Set(!IsTowerUpgradeExist.Get() && IsUnlocked.Get());
  MinimumCostTowerSavings.Set(static_cast<float>(BigNumber::GetProportion(coins, cost)));
}

void TowerUpgradeButtonContext::UpgradeTower() {
  if (!_minimumCostTower || !IsUnlocked.Get()) return;
  _minimumCostTower->BuyLevel();
  // The purchase raises this tower's level, so another one may be the cheapest now.
  RefreshMinimumCostTower();
}
