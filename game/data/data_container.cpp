/*
 * Answers questions about the loaded tables. A query by the key of a table is a direct lookup; one
 * by other columns scans the rows in order and takes the first that fits. Single rows are returned
 * as pointers into the tables, so callers don't own them and must expect null. Rewards are copied
 * into new lists, which are empty if nothing matches.
 */
#include "game/data/data_container.h"

#include "game/app/scenes/scene_control.h"

namespace {
Static<DataContainer> s_instance;

// The scan takes time in proportion to the table. The loop binds by reference, so the address is
// that of the stored row and not of a copy.
template <class Dict, class Test>
auto FindRow(const Dict& dict, Test fits) -> const typename Dict::mapped_type* {
  for (const auto& [key, row] : dict) {
    if (fits(row)) return &row;
  }
  return nullptr;
}

template <class Row>
const Row* FindStory(const OrderedMap<DataTable::StoryType, OrderedMap<int, Row>>& dict, DataTable::StoryType type,
                     int typeParam, int storyIndex) {
  // Stories are nested: first by type, then by a key made of the parameter and the index. A
  // missing type and a missing story both give null.
  auto stories = dict.Find(type);
  return stories ? stories->Find(DataTable::StoryKey(typeParam, storyIndex)) : nullptr;
}

template <class Row>
std::vector<Item> RewardsOf(const OrderedMap<std::string, Row>& dict, const std::string& rewardKey) {
  std::vector<Item> rewards;
  for (const auto& [key, row] : dict) {
    // A prefix is enough, so one key can collect several rows, in table order. It also means that
    // "day1" would take the rows of "day10", so keys need an ending that tells them apart.
    if (key.starts_with(rewardKey))
      rewards.push_back(DataTable::Item{row.RewardType, row.RewardAmount, row.RewardIndex});
  }
  return rewards;
}
}  // namespace

DataContainer* DataContainer::Instance() { return &*s_instance; }

const DataTable::Tower* DataContainer::GetTowerData(int towerId) const {
  auto tower = TowerDict.Find(towerId);
  // The error is only logged. The caller still receives null and has to handle it.
  if (!tower) Log::Error("Can't find tower with id {}", towerId);
  return tower;
}

const DataTable::BuildOrder* DataContainer::GetBuildOrder(int cafeIndex, int towerIndex, int towerSubIndex) const {
  // The three columns are compared one by one, as the key of the table isn't used here.
  return FindRow(BuildOrderDict, [=](const DataTable::BuildOrder& order) {
    return order.CafeId() == cafeIndex && order.TowerIndex == towerIndex && order.TowerSubIndex == towerSubIndex;
  });
}

const DataTable::BuildOrder* DataContainer::GetBuildOrder(int towerIndex, int towerSubIndex) const {
  return GetBuildOrder(SceneControl::CurrentCafeIndex(), towerIndex, towerSubIndex);
}

const DataTable::Worker* DataContainer::GetWorker(int towerIndex, int towerSubIndex) const {
  // The current cafe is read once, when the test is made, and not again for each row.
  return FindRow(WorkerDict, [=, cafe = SceneControl::CurrentCafeIndex()](const DataTable::Worker& worker) {
    return worker.CafeId == cafe && worker.TowerIndex == towerIndex && worker.TowerSubIndex == towerSubIndex;
  });
}

const DataTable::Recipe* DataContainer::GetRecipe(int mainIngredient,
                                                  const std::vector<int>& sortedSubIngredients) const {
  return FindRow(RecipeDict, [&](const DataTable::Recipe& recipe) {
    // The lists are compared element by element, so the order matters: {3, 1} doesn't find a
    // recipe with {1, 3}. The caller has to sort them as the table does.
    return recipe.MainIngredient == mainIngredient && recipe.SubIngredients == sortedSubIngredients;
  });
}

const DataTable::MainQuest* DataContainer::GetMainQuest(int cafeId, int questIndex) const {
  // The lookup of the cafe is the part that throws. An unknown quest in a known cafe gives null.
  return FindRow(MainQuestDict.at(cafeId),
                 [=](const DataTable::MainQuest& quest) { return quest.QuestIndex == questIndex; });
}

const DataTable::MainQuest* DataContainer::GetMainQuest(int questIndex) const {
  // Goes through the cafes in table order, so an index that occurs in several cafes yields the
  // quest of the first. The cafe comes from the dictionary itself, so the lookup inside can't
  // throw.
  for (const auto& [cafe, quests] : MainQuestDict) {
    if (auto quest = GetMainQuest(cafe, questIndex)) return quest;
  }
  return nullptr;
}

const DataTable::StoryInfo* DataContainer::GetStoryInfo(DataTable::StoryType type, int typeParam,
                                                        int storyIndex) const {
  return FindStory(StoryInfoDict, type, typeParam, storyIndex);
}

const DataTable::StoryUnlockCondition* DataContainer::GetStoryUnlockCondition(DataTable::StoryType type, int typeParam,
                                                                              int storyIndex) const {
  return FindStory(StoryUnlockConditionDict, type, typeParam, storyIndex);
}

int DataContainer::GetQuestIndex(int catIndex, int storyIndex) const {
  auto quest = FindRow(SpecialOrderQuestDict, [=](const DataTable::SpecialOrderQuest& order) {
    return order.CatIndex == catIndex && order.StoryIndex == storyIndex;
  });
  // A quest whose own index is 0 would look the same as no quest.
  return quest ? quest->QuestIndex : 0;
}

const DataTable::CatBook* DataContainer::GetCatBook(int catIndex, int storyIndex) const {
  return FindRow(CatBookDict, [=](const DataTable::CatBook& card) {
    return card.CatIndex == catIndex && card.StoryIndex == storyIndex;
  });
}

const DataTable::Shop* DataContainer::GetShop(int index) const { return ShopDict.Find(index); }

int DataContainer::GetShopIndex(const std::string& sku) const {
  auto isSold = [&](const DataTable::StoreProduct& product) { return product.GetSKU() == sku; };
  // The regular shop comes before the promotions, so it wins if both sell the same product. The
  // index alone doesn't tell which of the two tables it belongs to.
  if (auto product = FindRow(ShopDict, isSold)) return product->Index;
  if (auto promotion = FindRow(ShopPromotionDict, isSold)) return promotion->Index;
  throw std::out_of_range(fmt::format("No product is sold as \"{}\"", sku));
}

std::vector<Item> DataContainer::GetPostRewards(const std::string& rewardKey) const {
  return RewardsOf(PostRewardDict, rewardKey);
}

std::vector<Item> DataContainer::GetAttendanceRewards(const std::string& rewardKey) const {
  return RewardsOf(AttendanceRewardDict, rewardKey);
}

std::vector<Item> DataContainer::GetMentoringHonorRewards(const std::string& rewardKey) const {
  return RewardsOf(MentoringHonorRewardDict, rewardKey);
}

std::vector<Item> DataContainer::GetShopDailyGiftRewards(const std::string& rewardKey) const {
  return RewardsOf(ShopDailyGiftRewardDict, rewardKey);
}

std::vector<Item> DataContainer::GetManagerSkillRewards(int rarity) const {
  std::vector<Item> rewards;
  for (const auto& [key, row] : ManagerSkillRewardDict) {
    // The thousands of the key are the rarity: the integer division turns 2015 into 2, so rarity 2
    // covers the keys 2000 to 2999.
    if (key / 1000 == rarity) rewards.push_back(row.RewardItem);
  }
  return rewards;
}

std::vector<Item> DataContainer::GetChestRewards(int chestIndex) const {
  auto row = ChestRewardDict.Find(chestIndex);
  // A chest has a single row, which is wrapped in a list so that callers can treat it like the
  // other rewards. An unknown chest gives an empty list.
  return row ? std::vector{row->RewardItem} : std::vector<Item>();
}
