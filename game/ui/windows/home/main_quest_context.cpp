/*
 * Keeps one shared context in step with the main quest on show. A change of the language or of a
 * relevant saved value leads to RefreshMainQuest, which takes the quest from QuestOnShow, has
 * GoalOf turn it into text parameters with a value and a target, and fills the title, description
 * and slider from that. Without a quest, it only works out whether to point at another cafe.
 */
#include "game/ui/windows/home/main_quest_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/localize_extensions.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/quests/quest_on_show.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/goal_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/world/cafe_opening.h"
#include "game/ui/windows/world/world_button_context.h"
#include "texts/UI.h"

FIELDS(MainQuestContext, MainQuestSlider, Title, Description, HasMainQuest, HasMainQuestSlider, IsMainQuestCleared,
       RewardItemCell, Rewards, HasQuestsElsewhere, ElsewhereParams, CollectMainQuestItem, RequestQuestGuide,
       ShowCafeWithQuests)

namespace {
// Whether the change of something that the player owns counts for this quest.
bool IsAbout(const DataTable::MainQuest& quest, ChangeEventType type) {
  using enum ChangeEventType;
  // Opening a cafe asks for fame, managers and cash in turn, so a change of each of them can move
  // the goal. Quest types not named here give false: their counts move on when something calls
  // RefreshMainQuest.
  if (quest.QuestType == MainQuestType::OpenCafe) return type == Fame || type == Manager || type == Cash;
  return quest.QuestType == MainQuestType::BuildTower && (type == Coin || type == TowerAdded);
}

// Once no quest is left, the goal is a tower or a renovation. These changes can bring a new one within reach.
bool BringsGoal(ChangeEventType type) {
  return type == ChangeEventType::TowerLevelUp || type == ChangeEventType::TowerAdded || type == ChangeEventType::Fame;
}

// In the unit of the price: 4.9c of 100c, not 4989b.
std::string TextOfSavings(const BigNumber& coins, const BigNumber& price) {
  // The plain text stays if the exponents differ, if it already ends in the price's unit, or if
  // the price isn't written in that unit. Otherwise the mantissa is cut, not rounded: 4.989
  // becomes 49.89, then 49, then 4.9. Rounding would show 5.0, more than the player has.
  auto plain = coins.ToString(), unit = BigNumber::GetConvertedExponent(price.Exponent);
  if (coins.Exponent != price.Exponent || plain.ends_with(unit) || !price.ToString().ends_with(unit)) return plain;
  return LocalizeExtensions::WithDecimalSign(fmt::format("{:.1f}{}", std::floor(coins.Mantissa * 10) / 10, unit));
}
}  // namespace

std::shared_ptr<MainQuestContext> MainQuestContext::Shared() {
  static const Static<std::shared_ptr<MainQuestContext>> s_shared;
  if (!*s_shared) *s_shared = Make<MainQuestContext>();
  return *s_shared;
}

void MainQuestContext::Initialize() {
  Listen(Localization::OnChanged, &MainQuestContext::RefreshMainQuest);
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, [this](ChangeEventType type, const std::any&) {
    if (_shownQuest ? IsAbout(*_shownQuest, type) : BringsGoal(type)) RefreshMainQuest();
  });
}

void MainQuestContext::RefreshMainQuest() {
  auto quest = QuestOnShow::Get();
  // The old pointer is kept for the comparison below, which tells a new quest from mere progress
  // of the same one.
  auto before = std::exchange(_shownQuest, quest);
  HasMainQuest.Set(quest != nullptr);
  // Has to follow HasMainQuest, which it reads, and to precede the return, since it matters most
  // when there is no quest here.
  RefreshElsewhere();
  if (!quest) return;
  IsMainQuestCleared.Set(QuestManager::Instance()->IsMainQuestCompleted());
  // Progress alone keeps the reward cells. They are built anew only for another quest.
  if (before != quest) ShowRewards(*quest);
  auto goal = GoalOf(*quest);
  auto term = "MainQuest/" + EnumName(quest->QuestType);
  Title.Set(WithoutOnce(Localization::Fill(Localization::Text(term + "_Title"), goal.Parameters)));
  auto description = goal.DescriptionTerm.empty() ? term + "_Description" : goal.DescriptionTerm;
  Description.Set(Localization::Fill(Localization::Text(description), goal.Parameters));
  // A target of 0 stands for a goal without progress. It hides the slider and keeps the division
  // below from running. The clamp holds an overshoot at full: 12 of 10 gives 1, not 1.2.
  HasMainQuestSlider.Set(goal.Target > 0);
  if (goal.Target > 0) MainQuestSlider.Set(static_cast<float>(std::clamp(goal.Value / goal.Target, 0., 1.)));
}

void MainQuestContext::RefreshElsewhere() {
  // A possible renovation counts as something to do here, unless a reward waits in another cafe:
  // then the hint to go there wins. A quest on show here suppresses the hint in either case.
  bool isRenovationNext =
      GameLogic::Cafe().CanPrestige(SceneControl::CurrentCafeIndex()) && !QuestOnShow::IsRewardWaitingElsewhere();
  bool isBusyHere = HasMainQuest.Get() || isRenovationNext;
  auto cafe = isBusyHere ? std::nullopt : QuestManager::Instance()->OtherCafeWithQuests();
  HasQuestsElsewhere.Set(cafe.has_value());
  if (cafe) ElsewhereParams.Set(LocalizeParams::Value, CafeNameOf(*cafe));
}

void MainQuestContext::ShowRewards(const DataTable::MainQuest& quest) {
  // The single cell skips fame and is null if fame is all there is, while the Rewards list below
  // takes every reward, fame included.
  auto shown = std::ranges::find_if(quest.Rewards, [](auto& item) { return item.ItemType != ItemType::Fame; });
  RewardItemCell.Set(shown == quest.Rewards.end() ? nullptr : Make<ItemCellContext>(*shown));
  DisposeAll(Rewards);
  for (auto& reward : quest.Rewards) Rewards.Add(Make<ItemContext>(reward));
}

// The first condition that is missing for opening a cafe. Empty when the cafe can be bought.
MainQuestContext::Goal MainQuestContext::OpeningOf(int cafeIndex) {
  CafeOpening cafe(cafeIndex);
  Goal goal{{{LocalizeParams::Cafe, CafeNameOf(cafeIndex)}}};
  auto count = [&](std::string_view sprite, int value, int target) {
    goal.Parameters[LocalizeParams::Count] = fmt::format("<sprite={}> {}", sprite, value);
    goal.Parameters[LocalizeParams::Target] = std::to_string(target);
    goal.Value = value;
    goal.Target = target;
  };
  int cash = Saved::Resources()->Cash, price = static_cast<int>(cafe.Price.Amount);
  if (cafe.IsPurchased) return goal;
  // Only the first unmet condition is reported. With enough fame and managers but 300 of 500 cash,
  // the goal is 300 of 500. With 500 cash no branch applies, the target stays 0 and the slider
  // disappears.
  if (!cafe.HasFame())
    count("Fame", cafe.Fame, cafe.RequireFame);
  else if (!cafe.HasManagers())
    count("RandomManager", cafe.ManagerCount, cafe.RequireManagerCount);
  else if (cash < price)
    count("Cash", cash, price);
  return goal;
}

// The progress is the share of the price that the player has.
MainQuestContext::Goal MainQuestContext::BuildingOf(int cafeIndex, const DataTable::BuildOrder* order) {
  auto cost = order ? order->BuildCost() : BigNumber();
  // Without a price there is no share to compute, so the goal counts as 1 of 1 and the description
  // switches to the text for a free tower.
  bool isFree = !cost.HasValue();
  // Coins belong to a cafe, so those of the quest's cafe count, even while the player is in
  // another one.
  auto cafe = Saved::Cafes()->CafeModelDict.Find(cafeIndex);
  auto coins = cafe ? cafe->Coin : BigNumber();
  bool isHere = cafeIndex == SceneControl::CurrentCafeIndex();
  auto name = order ? Tower::GetNameToBuild(*order) : "";
  // The value is already a share, hence the target of 1: 250 of 1000 coins give 0.25. The text
  // caps the coins at the cost, so it can't show more than the price. The cafe is named only if it
  // isn't the current one.
  return {{{LocalizeParams::Value, isHere ? name : fmt::format("{}, {}", name, CafeNameOf(cafeIndex))},
           {LocalizeParams::Count, TextOfSavings(std::min(coins, cost), cost)},
           {LocalizeParams::Target, cost.ToString()}},
          isFree ? 1 : BigNumber::GetProportion(coins, cost),
          1,
          isFree ? ScriptTerms::UI::Free_Coin : ""};
}

MainQuestContext::Goal MainQuestContext::GoalOf(const DataTable::MainQuest& quest) const {
  // These numbers belong to QuestManager's main quest, while the texts follow the parameter, so
  // both have to mean the same quest.
  auto [value, target] = QuestManager::Instance()->MainQuestProgress();
  auto number = std::to_string(target);
  Goal counted{{{LocalizeParams::Value, number},
                {LocalizeParams::Count, std::to_string(value)},
                {LocalizeParams::Target, number}},
               static_cast<double>(value),
               static_cast<double>(target)};
  // The conditions are read the same way for each type, though their meaning depends on it. The
  // lookup may therefore find no order, which leaves the tower name empty and which BuildingOf
  // accepts as null.
  int first = static_cast<int>(quest.Condition_0), tower = static_cast<int>(quest.Condition_1),
      subIndex = static_cast<int>(quest.Condition_2);
  auto order = DataContainer::Instance()->GetBuildOrder(first, tower, subIndex);
  auto towerName = order ? Tower::GetTowerName(order->TowerIndex, order->TargetTowerIndex) : "";
  switch (quest.QuestType) {
    case MainQuestType::DoResearch:
      // Only the product is named. Value and target stay 0, so this goal has no slider.
      return {{{LocalizeParams::Value, ProductNameOf(first)}}};
    case MainQuestType::OpenCafe:
      return OpeningOf(first);
    case MainQuestType::BuildTower:
      return BuildingOf(first, order);
    case MainQuestType::UpgradeTower:
      counted.Parameters[LocalizeParams::Tower] = towerName;
      return counted;
    case MainQuestType::TakePhoto:
      counted.Parameters[LocalizeParams::Tower] = Tower::GetTowerName(tower, 0);
      return counted;
    default:
      return counted;
  }
}

void MainQuestContext::CollectMainQuestItem() {
  if (!QuestManager::Instance()->IsMainQuestCompleted()) return;
  UINavigation::ClosePhone();
  // The effects start before the payout, because the payout can bring the next quest, and its
  // refresh replaces these cells.
  for (auto& reward : Rewards) reward->PlayCollectEffect();
  QuestManager::Instance()->CollectMainQuestReward();
}
void MainQuestContext::RequestQuestGuide() { QuestManager::Instance()->StartQuestGuide(); }

void MainQuestContext::ShowCafeWithQuests() {
  // The cafe is looked up again at the press, as the one from the last refresh may be out of date.
  // If there is none by now, nothing happens.
  if (auto cafe = QuestManager::Instance()->OtherCafeWithQuests()) HomePartOf<WorldButtonContext>()->ShowCafe(*cafe);
}
