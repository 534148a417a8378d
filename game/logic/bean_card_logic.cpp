/*
 * Keeps one bag of spare cards and one sale in the save; the class has no state of its own. The
 * packaging timer is the sale: without it the bag can be filled, while it exists the bag is fixed,
 * and collecting the reward removes it. StartBeanPackagingSale takes one card of each kind in the
 * bag. GetPackagingReward later works out the earnings from the same bag and the flavours in
 * demand, then empties the bag and draws new flavours.
 */
#include "game/logic/bean_card_logic.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/tables/bean_id.h"
#include "game/foundation/collection_extensions.h"
#include "game/foundation/server_clock.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

namespace {

constexpr auto PackagingCountDownTimerKey = TimeDataModel::TimerKey::BeanPackagingTime;

const DataContainer& Tables() { return *DataContainer::Instance(); }
const CountDownTimeModel* Sale() { return Saved::Times()->CountDownTimeModelDict.Find(PackagingCountDownTimerKey); }

bool Contains(const std::vector<int>& numbers, int number) { return std::ranges::count(numbers, number) > 0; }

// Counts the wanted flavours that are met, so two beans sharing a flavour count it once and the
// result cannot exceed the size of wanted.
int CountAmong(const std::vector<int>& wanted, const std::vector<int>& flavors) {
  return static_cast<int>(std::ranges::count_if(wanted, [&](int flavor) { return Contains(flavors, flavor); }));
}

// Beginners always have a chance to meet the first one.
std::vector<int> DrawExpectFlavors() {
  // Takes flavours of beans below gold only, so outside the story at least one of the three
  // demands can be met without a rare card.
  std::set<int> common;
  for (auto& [index, bean] : Tables().CoffeeBeanDict)
    if (bean.Rarity < BeanRarity::Gold) common.insert(bean.Flavors.begin(), bean.Flavors.end());
  int first = StoryManager::Instance()->IsPlayingStory() ? FlavorId::Caramel : AnyOf(common);

  std::vector<int> others;
  for (auto& [index, flavor] : Tables().CoffeeFlavorDict)
    if (index != first) others.push_back(index);
  // The first flavour is not among these, so the three differ. The table needs at least three
  // flavours, or at() throws.
  others = Shuffle(others);
  return {first, others.at(0), others.at(1)};
}

// Of the player's beans with that flavour, the one with the most flavours in demand.
std::optional<int> BestBeanWith(int flavor, const std::vector<int>& expected, const std::vector<int>& taken) {
  std::optional<std::pair<int, int>> best;  // flavours met, index
  for (auto& [index, bean] : Tables().CoffeeBeanDict) {
    if (Saved::BeanCards()->GetBeanCardAmount(index) < 1 || Contains(taken, index) || !Contains(bean.Flavors, flavor))
      continue;
    // Pairs compare by flavours met, then by index: (2, 4) beats (1, 9), and (2, 7) beats (2, 4).
    std::pair candidate(CountAmong(expected, bean.Flavors), index);
    if (!best || candidate > *best) best = candidate;
  }
  return best ? std::optional(best->second) : std::nullopt;
}

std::optional<int> MostPlentifulBean(const std::vector<int>& taken) {
  const BeanCardModel* most = nullptr;
  // Starting from 0 skips kinds with no cards, and among equals the first one stays.
  for (auto& card : Saved::BeanCards()->BeanCardModelDict)
    if (card.Amount > (most ? most->Amount : 0) && !Contains(taken, card.Index)) most = &card;
  return most ? std::optional(most->Index) : std::nullopt;
}

std::optional<int> CashForCard(int rarity) {
  auto& config = Tables().RoastConfig;
  switch (rarity) {
    case BeanRarity::Bronze:
      return config.BeanPackagingBronzeCardCashReward;
    case BeanRarity::Silver:
      return config.BeanPackagingSilverCardCashReward;
    case BeanRarity::Gold:
      return config.BeanPackagingGoldCardCashReward;
    case BeanRarity::Platinum:
      return config.BeanPackagingPlatinumCardCashReward;
    default:
      return {};
  }
}

Item DrawAmount(const Item& item) {
  // Without an upper limit there is no range to draw from, so the amount stays as it is.
  if (item.MaxAmount <= 0) return item;
  int amount = Random::Int(static_cast<int>(item.MinAmount), static_cast<int>(item.MaxAmount) + 1);
  return Item(item.ItemType, amount, item.Id);
}

}  // namespace

int BeanCardLogic::GetBeanCardAmount() const {
  int amount = 0;
  for (auto& card : Saved::BeanCards()->BeanCardModelDict) amount += card.Amount;
  return amount;
}

// ---- what goes into the bag

const std::vector<int>& BeanCardLogic::GetPackagingBeans() const { return Saved::BeanCards()->PackagingBeans; }

bool BeanCardLogic::IsPackagingBean(int beanIndex) const { return Contains(GetPackagingBeans(), beanIndex); }

void BeanCardLogic::SetPackagingBeans(std::vector<int> beanIndexes) {
  // The methods that change the bag end here, so this one check keeps it fixed during a sale; such
  // calls are silently ignored.
  if (!Sale()) Saved::BeanCards()->SetPackagingBean(std::move(beanIndexes));
}

bool BeanCardLogic::AddPackagingBean(int beanIndex) {
  auto beans = GetPackagingBeans();
  if (std::ssize(beans) >= BeanCardSlotCount) return false;
  if (IsPackagingBean(beanIndex)) return true;
  beans.push_back(beanIndex);
  SetPackagingBeans(beans);
  return true;
}

void BeanCardLogic::RemovePackagingBean(int beanIndex) {
  auto beans = GetPackagingBeans();
  if (std::erase(beans, beanIndex) > 0) SetPackagingBeans(beans);
}

void BeanCardLogic::RemoveAllPackagingBeans() { SetPackagingBeans({}); }

std::vector<int> BeanCardLogic::GetRecommendedPackagingBeans() {
  auto expected = GetPackagingExpectFlavors();
  std::vector<int> beans;
  for (int flavor : expected) {
    auto bean = BestBeanWith(flavor, expected, beans);
    // When no bean with that flavour is left, the slot goes to the kind with the most cards. The
    // beans chosen so far are passed along, which keeps each kind to one slot.
    if (!bean) bean = MostPlentifulBean(beans);
    if (!bean) break;
    beans.push_back(*bean);
  }
  return beans;
}

// ---- the expected reward

std::vector<int> BeanCardLogic::GetPackagingExpectFlavors() {
  if (std::ssize(Saved::BeanCards()->PackagingExpectFlavor) < ExpectFlavorCount)
    Saved::BeanCards()->SetPackagingExpectFlavor(DrawExpectFlavors());
  return Saved::BeanCards()->PackagingExpectFlavor;
}

std::vector<int> BeanCardLogic::GetPackagingSelectedFlavors() const {
  std::vector<int> flavors;
  for (int bean : GetPackagingBeans())
    std::ranges::copy(Tables().CoffeeBeanDict.at(bean).Flavors, std::back_inserter(flavors));
  return flavors;
}

int BeanCardLogic::GetCompletedFlavorCount() {
  return CountAmong(GetPackagingExpectFlavors(), GetPackagingSelectedFlavors());
}

std::vector<Item> BeanCardLogic::CalculateEstimatedPackagingReward() {
  if (GetPackagingBeans().empty()) return {};
  std::vector<Item> items;
  for (int bean : GetPackagingBeans())
    if (auto cash = CashForCard(Tables().CoffeeBeanDict.at(bean).Rarity)) items.emplace_back(ItemType::Cash, *cash);
  items = Item::CollapseItemList(items);
  // The number of demands met, 0 to 3, picks the row, so the table needs four. The row's first and
  // last numbers are the bounds from which DrawAmount picks when the earnings are collected.
  auto& points = Tables().RoastConfig.BeanPackagingFlavorPointRewards.at(GetCompletedFlavorCount());
  items.push_back(EstimatedItem(ItemType::BeanPackPoint, points.front(), points.back()));
  return items;
}

// ---- the sale

bool BeanCardLogic::StartBeanPackagingSale() {
  if (Sale()) return false;
  auto beans = GetPackagingBeans();
  // Cards may have gone since the bag was filled. This has to come before the timer is added,
  // after which SetPackagingBeans does nothing.
  if (std::erase_if(beans, [](int bean) { return Saved::BeanCards()->GetBeanCardAmount(bean) < 1; }))
    SetPackagingBeans(beans);
  if (beans.empty()) return false;

  auto now = ServerClock::DateTimeUtcNow();
  auto duration = std::chrono::hours(Tables().RoastConfig.BeanPackagingDuration);
  Saved::Times()->AddCountDownTimer(PackagingCountDownTimerKey, now, now + duration);
  // The cards are spent now, while the bag keeps its list for working out the reward.
  for (int bean : beans) Saved::BeanCards()->AddBeanCard(bean, -1);
  Tell(Deed::PackBeans);
  return true;
}

BeanPackagingStatus BeanCardLogic::GetBeanPackagingStatus() const {
  if (!Sale()) return BeanPackagingStatus::Idle;
  return Sale()->IsTimeUp() ? BeanPackagingStatus::Done : BeanPackagingStatus::OnSale;
}

bool BeanCardLogic::IsStallWaiting() const {
  auto sale = GetBeanPackagingStatus();
  return sale == BeanPackagingStatus::Done || (sale == BeanPackagingStatus::Idle && GetBeanCardAmount() > 0);
}

DateTime BeanCardLogic::GetPackagingEndTime() const { return Sale() ? Sale()->EndTime : DateTime(); }

float BeanCardLogic::GetPackagingElapseTimeProportion() const { return Sale() ? Sale()->GetSliderValue() : 0; }

std::vector<Item> BeanCardLogic::GetPackagingReward() {
  if (GetBeanPackagingStatus() != BeanPackagingStatus::Done) return {};
  // Worked out first, because the steps below clear the beans and replace the flavours it depends
  // on.
  auto items = CalculateEstimatedPackagingReward();
  std::ranges::transform(items, items.begin(), DrawAmount);
  // Removed before the bag is emptied, since the bag cannot change while the timer exists. It also
  // makes a second call return nothing.
  Saved::Times()->RemoveCountDownTimer(PackagingCountDownTimerKey);
  Saved::BeanCards()->SetPackagingExpectFlavor(DrawExpectFlavors());
  RemoveAllPackagingBeans();
  return items;
}
