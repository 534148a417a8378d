/*
 * Loads the real tables once into a DataContainer shared by the suite and cross-checks them:
 * references from one table into another, numbering without gaps, and sums of chances. Rows mostly
 * go through Check, which records a failure and lets the loop go on, so one run can report many
 * broken rows. Lookups that may fail are therefore guarded again before their result is used.
 * Rewards are read from the raw JSON by ForEachReward, which still knows the table and row that a
 * reward came from.
 */
#include <gmock/gmock.h>

#include "game/data/items/known_items.h"
#include "game/data/tables/bean_id.h"
#include "game/data/tables/product_id.h"
#include "tests/data/tables.h"

// Checks that the tables of the game fit together. A failure names the table and the key of its row.

using DataTable::StoryType;

namespace {

class Tables : public testing::Test {
 protected:
  // GoogleTest runs this once, before the first test of the suite. The listener must be in place
  // before the load, as it collects what is logged while the tables are read.
  static void SetUpTestSuite() {
    Listener listener;
    listener.Listen(Log::OnWritten, [](LogLevel, const std::string& text) { warnings.push_back(text); });
    LoadTables(RealTables(), data);
  }

  // Records a failure without ending the test, so a caller that needs the condition afterwards
  // must guard for itself. The pattern is only formatted on failure, but the arguments are
  // evaluated at each call and must be valid even when the check holds. GoogleTest reports the
  // position in here and not that of the caller, so the message has to identify the row.
  template <class... A>
  static void Check(bool holds, fmt::format_string<A...> pattern, A&&... values) {
    if (!holds) ADD_FAILURE() << fmt::format(pattern, std::forward<A>(values)...);
  }

  // Levels count up from 1, and each has a price.
  template <class Table, class Price>
  static void CheckLevels(const std::string& name, const Table& table, Price price) {
    // Without this an empty table would pass, since the loop below would have nothing to check.
    Check(!table.empty(), "{} has no levels", name);
    int next = 1;
    for (const auto& [level, row] : table) {
      // The counter goes on by one per row whatever the key was, so with levels 1, 2, 4, 5 both 4
      // and 5 are reported.
      Check(level == next++, "{} {} stands in the place of another level", name, level);
      // With std::invoke the price may be a pointer to a member or a callable. It is called once
      // per row in the order of the table, which the callers that carry a running value rely on.
      Check(std::invoke(price, row) > 0, "{} {} asks for nothing more", name, level);
    }
  }

  // Calls visit for the columns whose name contains RewardType and whose value is neither empty
  // nor None. The amount and index come from the columns that are named alike except for that
  // part: Day_RewardType_2 would go with Day_RewardAmount_2 and Day_RewardIndex_2. The files are
  // read and parsed anew at each call.
  static void ForEachReward(const std::function<void(const std::string& table, const Json& row, const Item&)>& visit) {
    for (const auto& [table, document] : RealTables()) {
      for (const Json& row : Json::parse(document)) {
        for (const auto& [column, value] : row.items()) {
          size_t type = column.find("RewardType");
          if (type == std::string::npos || value == "" || value == "None") continue;
          auto cell = [&](const char* part) {
            std::string name = column;
            // The 10 is the length of "RewardType". Replacing changes name, so each call works on
            // its own copy of the column. A column that the row lacks counts as 0.
            return row.value(name.replace(type, 10, part), 0);
          };
          visit(table, row, Item(value.get<std::string>(), cell("RewardAmount"), cell("RewardIndex")));
        }
      }
    }
  }

  // Needs three things: the info row, the condition that unlocks the story, and the line that the
  // story starts with. Whether further lines follow is not looked at here.
  static bool HasStory(StoryType type, int typeParam, int storyIndex) {
    auto info = data.GetStoryInfo(type, typeParam, storyIndex);
    return info && data.GetStoryUnlockCondition(type, typeParam, storyIndex) && HasLine(type, info->LocalKey);
  }
  // Any type other than MainStory is looked up among the cat lines.
  static bool HasLine(StoryType type, int key) {
    return type == StoryType::MainStory ? data.MainStoryDict.contains(key) : data.CatStoryDict.contains(key);
  }

  // Static, because SetUpTestSuite fills both before a fixture object exists, and GoogleTest makes
  // a new object for each test.
  static inline DataContainer data;
  static inline std::vector<std::string> warnings;
};

// The listener keeps the text and ignores the level, so any message logged during the load fails
// this, and the matcher prints the messages.
TEST_F(Tables, HasOnlyColumnsThatAreRead) { EXPECT_THAT(warnings, testing::IsEmpty()); }

TEST_F(Tables, AsksMoreGemsToSkipMoreTime) {
  ASSERT_EQ(data.TimeSkipPriceDict.front().first, 0);
  for (int last = -1, gems = 0; const auto& [minutes, price] : data.TimeSkipPriceDict) {
    // Both minutes and gems have to rise strictly. The start values let the first row have 0
    // minutes but not a price of 0. If the minutes do not rise, the second exchange is skipped and
    // gems keeps the earlier price for the next row.
    Check(minutes > std::exchange(last, minutes) && price.Gem > std::exchange(gems, price.Gem),
          "TimeSkipPrice {} asks less than the row before", minutes);
  }
}

TEST_F(Tables, GivesOnlyRewardsThatExist) {
  ForEachReward([](const std::string& table, const Json& row, const Item& item) {
    // A reward without an amount column arrives with 0 and fails here too.
    Check(IsKnown(item, data) && item.Amount > 0, "{}: {} {} #{} can't be granted: {}", table, EnumName(item.ItemType),
          item.Amount, item.Id, row.dump());
  });
}

TEST_F(Tables, GivesEveryKindOfReward) {
  std::set<ItemType> given;
  ForEachReward([&](const std::string&, const Json&, const Item& item) { given.insert(item.ItemType); });
  // Entered by hand, so the loop below accepts these kinds whether or not a table gives them. A
  // kind newly added to the enum fails until a table gives it or it is listed here.
  for (auto never : {ItemType::None, ItemType::Worker, ItemType::SeasonalProduct, ItemType::TipBoxSkin})
    given.insert(never);
  for (auto type : EnumValues<ItemType>()) EXPECT_TRUE(given.contains(type)) << EnumName(type);
}

// A skin can really be obtained in the way that its locked cell names.
TEST_F(Tables, GivesEverySkinAsAnnounced) {
  using enum DataTable::SkinAcquisitionType;
  std::set<std::pair<std::string, int>> gifts;  // rewards by table, in the shop by product
  // Shop rows are filed under their product, because packages and passes refer to one: skin 5 from
  // product 12 becomes ("12", 5), while from another table it becomes (name of the table, 5).
  ForEachReward([&](const std::string& table, const Json& row, const Item& item) {
    if (item.ItemType == ItemType::Skin)
      gifts.emplace(table == "Shop" ? fmt::to_string(row.value("Index", 0)) : table, item.Id);
  });
  for (const auto& [index, skin] : data.SkinDict) {
    int param = skin.AcquisitionTypeParam;
    auto isGivenBy = [&, skin = index](const std::string& giver) { return gifts.contains({giver, skin}); };
    auto isGiven = [&] {
      switch (skin.AcquisitionType) {
        case Gacha:
          // These skins are drawn, so a row in the table of draw chances counts instead of a
          // reward.
          return data.InteriorPercentageDict.contains(index);
        case Package:
          return isGivenBy(fmt::to_string(param));
        case CafePass:
          // The parameter is the cafe of the pass. The skin may be a reward of the pass itself or
          // come with either of the two shop packages that belong to it.
          return isGivenBy(fmt::format("CafePass{}", param)) ||
                 isGivenBy(fmt::to_string(ProductId::GetCafePassPackageShopIndex(param))) ||
                 isGivenBy(fmt::to_string(ProductId::GetCafePassSpecialPackageShopIndex(param)));
        case SeasonalEvent:
          return isGivenBy("SeasonalPassReward");
        case Onboarding:
          return isGivenBy("OnboardingQuestReward");
        case Remodeling:
          // Here and for CheeseTruck nothing hands out the skin as a reward; it is only checked
          // that the cafe or the level named by the parameter exists.
          return data.CafeDict.contains(param);
        case CheeseTruck:
          return data.PaidCheeseTowerLevelDict.contains(param);
        default:
          // A way without a case of its own ends here and fails for other skins, so a new
          // acquisition type needs a case above.
          return index == 20000 || index == 22000;  // stories give these two
      }
    };
    Check(isGiven(), "Skin {}: nothing gives it as {}", index, EnumName(skin.AcquisitionType));
  }
}

TEST_F(Tables, HasAllNumbersOfEachCafe) {
  // At least two cafes are needed; the test of the main quests reads cafe 1 directly.
  EXPECT_GT(data.CafeDict.size(), 1);
  // Counts the rows from 0. The other tables are asked for this number and not for the key, so
  // after a gap, as in cafes 0 and 2, the second round looks for cafe 1.
  int cafe = 0;
  for (const auto& [index, row] : data.CafeDict) {
    Check(index == cafe, "Cafe {} stands where {} should", index, cafe);
    Check(data.FameDict.contains(cafe), "Fame lacks cafe {}", cafe);
    Check(data.FameAcquireDict.contains(cafe), "FameAcquire lacks cafe {}", cafe);
    Check(data.BalanceConfigDict.contains(cafe), "BalanceConfig lacks cafe {}", cafe);
    Check(data.MainQuestDict.contains(cafe), "MainQuest lacks cafe {}", cafe);
    ++cafe;
  }
  for (const auto& [index, fame] : data.FameDict) {
    auto& stars = fame.RequireFames;
    // Finds the first neighbours of which the left is not smaller, so reaching the end means a
    // strict rise: 3, 5, 5 fails at the second pair. With the first above 0, the others are too.
    Check(stars[0] > 0 && std::ranges::adjacent_find(stars, std::greater_equal()) == stars.end(),
          "Fame {}: the stars do not rise", index);
  }
  for (const auto& [index, balance] : data.BalanceConfigDict) {
    Check(balance.TowerIncomeMultiply < balance.TowerCostMultiply &&
              balance.RestTowerIncomeMultiply < balance.RestTowerCostMultiply,
          "BalanceConfig {}: the income grows as fast as the cost", index);
  }
}

TEST_F(Tables, HasLevelsWithoutGaps) {
  CheckLevels("RecipeLevel", data.RecipeLevelDict, &DataTable::RecipeLevel::Condition);
  CheckLevels("PaidCheeseTowerLevel", data.PaidCheeseTowerLevelDict, &DataTable::PaidCheeseTowerLevel::LevelUpGemCost);
  CheckLevels("ShowcaseLevel", data.ShowcaseLevelDict, &DataTable::ShowcaseLevel::LevelUpGemCost);
  CheckLevels("ManagerLevel", data.ManagerLevelDict, [&](const DataTable::ManagerLevel& row) {
    // Compares two truths, so it fails both ways: with 10 levels, 1 to 9 must need cards and 10
    // must need none.
    return (row.NeedCard > 0) ==
           (row.Level < std::ssize(data.ManagerLevelDict));  // cards for the last level would be lost
  });
  // Each track has levels of its own that start again at 1.
  for (const auto& [track, levels] : data.MasteryDict) {
    CheckLevels(fmt::format("Mastery {}", track), levels, &DataTable::Mastery::LevelUpCondition);
  }

  // Starts below 0 so that level 1, which must require exactly 0, still counts as a rise.
  int fame = -1;
  CheckLevels("UserLevel", data.UserLevelDict,
              [&](const DataTable::UserLevel& row) { return row.RequireFame > std::exchange(fame, row.RequireFame); });
  EXPECT_EQ(data.UserLevelDict.at(1).RequireFame, 0);

  for (const auto& [cafe, levels] : data.CafePassDict) {
    int experience = 0;
    // The sum grows with RequireExp, not with the column under test, so one wrong total does not
    // spoil the rows after it. Steps of 10 and 20 need totals of 10 and 30. A wrong total returns
    // 0 and is reported by CheckLevels like a level without a price.
    CheckLevels(fmt::format("CafePass{}", cafe), levels, [&](const DataTable::CafePass& row) {
      return row.CumulativeExp == (experience += row.RequireExp) ? row.RequireExp : 0;
    });
  }
}

TEST_F(Tables, BuildsEveryTowerOnce) {
  std::set<std::tuple<int, int, int>> built;
  for (const auto& [index, order] : data.BuildOrderDict) {
    int cafe = order.CafeId();
    Check(data.CafeDict.contains(cafe), "BuildOrder {}: no cafe {}", index, cafe);
    // The set refuses a second order for the same cafe, tower and sub index, and second is then
    // false.
    Check(built.emplace(cafe, order.TowerIndex, order.TowerSubIndex).second, "BuildOrder {}: built before", index);
    auto parent = data.BuildOrderDict.Find(order.ParentBuildIndex);
    // A parent of -1 stands for none. Any other has to exist and belong to the same cafe.
    Check(order.ParentBuildIndex == -1 || (parent && parent->CafeId() == cafe),
          "BuildOrder {}: no parent {} in its cafe", index, order.ParentBuildIndex);

    auto tower = data.TowerDict.Find(order.TowerIndex);
    // Check does not leave the loop, so the continue keeps the lines below from using a tower that
    // was not found.
    if (!tower) {
      Check(false, "BuildOrder {}: no tower {}", index, order.TowerIndex);
      continue;
    }
    bool isIngredient = tower->Type == DataTable::TowerType::Ingredient;
    Check(tower->Type != DataTable::TowerType::Menu || order.TowerSubIndex == 0, "BuildOrder {}: a second menu tower",
          index);
    // An ingredient tower names the tower it serves, which must be built in the same cafe with sub
    // index 0.
    Check(!isIngredient || data.GetBuildOrder(cafe, order.TargetTowerIndex, 0), "BuildOrder {}: serves no tower",
          index);
    // An amount under 10 is accepted only if the order has an IncomeId or the tower is of type
    // Misc.
    Check(order.IncomeAmount >= 10 || order.IncomeId > 0 || tower->Type == DataTable::TowerType::Misc,
          "BuildOrder {}: its income is below 10", index);
    auto isHirable = [&](const auto& worker) {
      return worker.second.CafeId == cafe && worker.second.TowerIndex == order.TowerIndex &&
             worker.second.TowerSubIndex == order.TowerSubIndex;
    };
    // Equality covers both directions: an ingredient tower without a worker fails, and so does
    // another kind of tower with one.
    Check(std::ranges::any_of(data.WorkerDict, isHirable) == isIngredient,
          "BuildOrder {}: only ingredient towers have a row in Worker", index);
  }
}

TEST_F(Tables, HasRecipesThatCanBeMade) {
  // Collects the towers with at least one recipe that takes no further ingredient. It must be
  // complete before the loop over the towers asks for it.
  std::set<int> plainMenuTowers;
  for (const auto& [index, recipe] : data.RecipeDict) {
    Check(data.ProductDict.contains(index), "Recipe {}: no Product", index);
    auto tower = data.TowerDict.Find(recipe.MainIngredient);
    Check(tower && (tower->Type == DataTable::TowerType::Menu || tower->Type == DataTable::TowerType::Drip),
          "Recipe {}: {} makes no menus", index, recipe.MainIngredient);
    if (recipe.SubIngredients.empty()) plainMenuTowers.insert(recipe.MainIngredient);
    auto teachesIt = [index](auto& entry) { return entry.second.UnlockRecipe == index; };
    // Drip coffee is the one recipe that no build order has to teach.
    Check(index == RecipeId::DripCoffee || std::ranges::any_of(data.BuildOrderDict, teachesIt),
          "Recipe {}: no tower teaches it", index);
  }
  for (const auto& [index, tower] : data.TowerDict) {
    Check(tower.Type != DataTable::TowerType::Menu || plainMenuTowers.contains(index),
          "Tower {}: no recipe without ingredients", index);
  }

  for (const auto& [index, order] : data.BuildOrderDict) {
    // An UnlockRecipe of 0 means that the tower teaches nothing.
    if (!order.UnlockRecipe) continue;
    auto recipe = data.RecipeDict.Find(order.UnlockRecipe);
    Check(recipe, "BuildOrder {}: no recipe {}", index, order.UnlockRecipe);
    // If the recipe was not found, which has just been reported, the empty list makes the loop run
    // zero times, so recipe is not used inside it.
    for (int ingredient : recipe ? recipe->SubIngredients : std::vector<int>()) {
      auto tower = data.GetBuildOrder(order.CafeId(), ingredient, 0);
      // The ingredient tower must not only stand in this cafe but also serve the tower that makes
      // the recipe.
      Check(tower && tower->TargetTowerIndex == recipe->MainIngredient,
            "BuildOrder {}: the cafe lacks ingredient {} for recipe {}", index, ingredient, order.UnlockRecipe);
    }
  }
}

TEST_F(Tables, HasMainQuestsThatCanBeDone) {
  // Declared outside the loop over the cafes: the order starts at 1 in each cafe, but a QuestIndex
  // may occur only once across them.
  std::set<int> questIndexes;
  for (const auto& [cafe, quests] : data.MainQuestDict) {
    int next = 1;
    for (const auto& [order, quest] : quests) {
      Check(order == next++, "MainQuest {}/{} stands in the place of another", cafe, order);
      Check(questIndexes.insert(quest.QuestIndex).second, "MainQuest {}/{}: its index is taken", cafe, order);
      using enum DataTable::MainQuestType;
      Check(quest.QuestType != SeeCoinAd && quest.QuestType != SellShowcase,
            "MainQuest {}/{}: no deed of the player counts for it", cafe, order);
      bool isAboutTower = quest.QuestType == BuildTower || quest.QuestType == UpgradeTower;
      // For these two types the three conditions are the cafe, the tower and its sub index, the
      // key of a build order. For other types they are not looked at.
      Check(!isAboutTower || data.GetBuildOrder(int(quest.Condition_0), int(quest.Condition_1), int(quest.Condition_2)),
            "MainQuest {}/{}: no such tower in BuildOrder", cafe, order);
    }
  }

  // Adds up the cash from the quests of cafe 0; rewards of other kinds count as 0. The sum must
  // reach the price of cafe 1.
  int cash = 0;
  for (const auto& [order, quest] : data.MainQuestDict.at(0)) {
    for (const Item& reward : quest.Rewards) cash += reward.ItemType == ItemType::Cash ? int(reward.Amount) : 0;
  }
  EXPECT_GE(cash, data.CafeDict.at(1).UnlockPrice) << "The main quests of cafe 0 do not pay for cafe 1";
  // The fame asked for by cafe 1 may be at most what the fifth star of cafe 0 requires.
  EXPECT_LE(data.CafeDict.at(1).RequireFame, data.FameDict.at(0).RequireFame_Star5) << "Cafe 1 can never be opened";
}

TEST_F(Tables, UnlocksEveryFeature) {
  for (auto content : EnumValues<ContentType>()) {
    auto row = data.ContentUnlockDict.Find(content);
    Check(row, "ContentUnlock lacks {}", EnumName(content));
    int line = row ? row->UnlockMainStoryIndex : 0;
    // The unlocking line may lie in the middle of a story, so its story is derived from it and
    // both the story and this very line have to exist.
    Check(!line || (HasStory(StoryType::MainStory, 0, StoryOfLine(line)) && HasLine(StoryType::MainStory, line)),
          "ContentUnlock {}: its story is incomplete", EnumName(content));
  }
  for (auto mission : EnumValues<DataTable::OnboardingMission>()) {
    Check(data.OnboardingQuestTypeDict.contains(mission), "OnboardingQuestType lacks {}", EnumName(mission));
  }
}

TEST_F(Tables, TellsWholeStories) {
  std::set<int> mainLines, catLines;
  for (const auto& [type, stories] : data.StoryInfoDict) {
    auto& lines = type == StoryType::MainStory ? mainLines : catLines;
    for (const auto& [key, story] : stories) {
      Check(HasStory(type, story.StoryTypeParam, story.StoryIndex), "StoryInfo {} {}: it lacks lines or a condition",
            EnumName(type), key);
      // Follows the keys upwards from the first line of the story until one is absent. With a
      // start at 100 and the keys 100, 101 and 103, it collects 100 and 101, and the loops below
      // report 103 unless another story reaches it.
      for (int line = story.LocalKey; HasLine(type, line); ++line) lines.insert(line);
    }
  }
  for (const auto& [key, line] : data.MainStoryDict) Check(mainLines.contains(key), "MainStory {}: behind a gap", key);
  for (const auto& [key, line] : data.CatStoryDict) {
    Check(catLines.contains(key), "CatStory {}: behind a gap", key);
    Check(data.CatDict.contains(line.CatIndex), "CatStory {}: no cat {}", key, line.CatIndex);
  }

  for (const auto& [index, card] : data.CatBookDict) {
    Check(data.CatDict.contains(card.CatIndex), "CatBook {}: no cat {}", index, card.CatIndex);
    // A card with a story is opened by the condition of that story. With StoryIndex 0 the
    // condition is stored under the index of the card itself.
    auto condition = card.StoryIndex ? data.GetStoryUnlockCondition(StoryType::CatStory, card.CatIndex, card.StoryIndex)
                                     : data.StoryUnlockConditionDict.at(StoryType::CatStory).Find(index);
    // The reference has to hold in both directions: the condition found must name this card again.
    // The same goes for the special order below, where a QuestIndex of 0 means none.
    Check(condition && condition->CatBookIndex == index, "CatBook {}: no condition opens it", index);
    auto order = data.SpecialOrderQuestDict.Find(card.QuestIndex);
    Check(!card.QuestIndex || (order && order->CatBookIndex == index), "CatBook {}: no order {}", index,
          card.QuestIndex);
  }
  // The way back: a condition that names a card needs that card to exist.
  for (const auto& [type, conditions] : data.StoryUnlockConditionDict) {
    for (const auto& [key, condition] : conditions) {
      Check(!condition.CatBookIndex || data.CatBookDict.contains(condition.CatBookIndex),
            "StoryUnlockCondition {} {}: no card {}", EnumName(type), key, condition.CatBookIndex);
    }
  }
}

TEST_F(Tables, OrdersAskForMenusOfTheirCafe) {
  for (const auto& [index, order] : data.SpecialOrderQuestDict) {
    // An order has no cafe of its own; it takes the one from the condition of its cat story.
    int cafe = data.GetStoryUnlockCondition(StoryType::CatStory, order.CatIndex, order.StoryIndex)->CafeId;
    for (int menu : {order.RecipeIndex_0, order.RecipeIndex_1}) {
      auto teachesIt = [&](auto& entry) { return entry.second.CafeId() == cafe && entry.second.UnlockRecipe == menu; };
      // A recipe index of 0 leaves that place of the order empty. Otherwise a tower of this very
      // cafe must teach the menu; one in another cafe does not count.
      Check(!menu || std::ranges::any_of(data.BuildOrderDict, teachesIt), "SpecialOrderQuest {}: no {} in cafe {}",
            index, menu, cafe);
    }
  }
}

TEST_F(Tables, HasManagersAndBeansOfEveryRarity) {
  for (const auto& [index, manager] : data.ManagerDict) {
    Check(data.ManagerActiveSkillDict.contains(manager.ActiveSkillIndex), "Manager {}: no active skill", index);
    // The index of the skill is bound to that of the manager: manager 12 must have skill 1200, and
    // that row must exist.
    Check(data.ManagerFixedPassiveSkillDict.contains(manager.FixedPassiveSkillIndex) &&
              manager.FixedPassiveSkillIndex == index * 100,
          "Manager {}: no fixed passive skill", index);
  }
  std::set<int> overalls;
  for (const auto& [index, bean] : data.CoffeeBeanDict) {
    overalls.insert(bean.Overall);
    for (int skill : bean.SkillIndexes)
      Check(data.CoffeeBeanSkillDict.contains(skill), "CoffeeBean {}: no skill {}", index, skill);
    for (int flavor : bean.Flavors)
      Check(data.CoffeeFlavorDict.contains(flavor), "CoffeeBean {}: no flavor {}", index, flavor);
  }
  for (int rarity = 1; rarity <= 4; ++rarity) {
    auto isOfRarity = [=](const auto& manager) { return manager.second.Rarity == rarity; };
    Check(std::ranges::any_of(data.ManagerDict, isOfRarity), "Manager has none of rarity {}", rarity);
    // A failed roast gives the rarity itself as Overall, a good one ten times the rarity plus 0 to 2.
    for (int overall : {rarity, rarity * 10, rarity * 10 + 1, rarity * 10 + 2}) {
      // For rarity 3 these are 3, 30, 31 and 32, which makes 16 values over the four rarities.
      Check(overalls.contains(overall), "CoffeeBean has none of Overall {}", overall);
    }
  }
}

// A piece can really be obtained in the way that its locked cell names.
TEST_F(Tables, GivesEverySignPieceAsAnnounced) {
  using enum DataTable::LogoAcquisitionType;
  for (const auto& [index, logo] : data.LogoDict) {
    int param = logo.AcquisitionTypeParam;
    // Needs the kind as well as the id, since items of other kinds may have the same number.
    auto holdsIt = [&, piece = index](const std::vector<Item>& items) {
      return std::ranges::any_of(items,
                                 [=](auto& item) { return item.ItemType == ItemType::Logo && item.Id == piece; });
    };
    auto isSoldIn = [&](int product) {
      auto row = data.ShopDict.Find(product);
      return row && holdsIt(row->RewardItems);
    };
    auto isGiven = [&] {
      switch (logo.AcquisitionType) {
        case None:
          return true;
        case Buy:
          return logo.PriceAmount > 0;
        case MaxFame:
          return data.CafeDict.contains(param);
        case BeanCard:
          // The card must exist and also lie below BeanId::Regular; beans from there on do not
          // count.
          return data.CoffeeBeanDict.contains(param) && param < BeanId::Regular;
        case ManagerCount:
          // Asking for more managers than the table has would make the piece impossible to get.
          return param > 0 && param <= std::ssize(data.ManagerDict);
        case Attendance:
          return holdsIt(data.GetAttendanceRewards("Consecutive"));
        case EventPass:
          return std::ranges::any_of(data.SeasonalPassRewardDict.at(param), [&](auto& level) {
            // Only the free rewards of the pass count. The single reward is wrapped in a list so
            // that holdsIt can take it.
            return level.second.FreeReward && holdsIt({*level.second.FreeReward});
          });
        case CafePass:
          // Unlike for skins, only the special package of the pass counts here.
          return isSoldIn(ProductId::GetCafePassSpecialPackageShopIndex(param));
        case Shop:
          return isSoldIn(param);
        default:
          return false;
      }
    };
    Check(isGiven(), "Logo {}: nothing gives it as {}", index, EnumName(logo.AcquisitionType));
  }
}

TEST_F(Tables, HasValidChancesForDraws) {
  // Only asks for a sum above 0, so these columns need not add up to 100. The weight is a pointer
  // to the column, which lets the managers be checked once for Normal and once for Special.
  auto check = [](const char* name, const auto& table, auto weight) {
    int64_t sum = 0;
    for (const auto& [key, row] : table) sum += std::invoke(weight, row);
    Check(sum > 0, "{}: nothing can be drawn", name);
  };
  check("ManagerPercentage", data.ManagerPercentageDict, &DataTable::ManagerPercentage::Normal);
  check("ManagerPercentage", data.ManagerPercentageDict, &DataTable::ManagerPercentage::Special);
  check("InteriorPercentage", data.InteriorPercentageDict, &DataTable::InteriorPercentage::Percentage);
  check("ChestReward", data.ChestRewardDict, &DataTable::ChestReward::Probability);
  for (const auto& [index, row] : data.ManagerPercentageDict)
    Check(data.ManagerDict.contains(index), "ManagerPercentage {}: no such manager", index);
  for (const auto& [index, row] : data.InteriorPercentageDict)
    Check(data.SkinDict.contains(index), "InteriorPercentage {}: no such skin", index);

  auto& quest = data.SuddenQuestConfig;
  // The same rule as for the draws: any positive sum will do, here over the four groups and then
  // over the cool times.
  EXPECT_GT(quest.BronzeGroupProbability + quest.SilverGroupProbability + quest.GoldGroupProbability +
                quest.PlatinumGroupProbability,
            0);
  EXPECT_GT(quest.CoolTimeProbability_1 + quest.CoolTimeProbability_2 + quest.CoolTimeProbability_3, 0);
  auto& roast = data.RoastConfig;
  // These are percentages, so a sum may stay below 100 but not exceed it: 5, 10, 20 and 60 make 95
  // and pass.
  EXPECT_LE(roast.InitialPlatinumProbability + roast.InitialGoldProbability + roast.InitialSilverProbability +
                roast.InitialBronzeProbability,
            100);
  EXPECT_LE(roast.SecondPlatinumProbability + roast.SecondGoldProbability + roast.SecondSilverProbability, 100);
  EXPECT_LE(roast.FirstGreatSuccessProbability + roast.FirstSuccessProbability + roast.FirstFailProbability, 100);
  EXPECT_LE(roast.SecondGreatSuccessProbability + roast.SecondSuccessProbability + roast.SecondFailProbability, 100);
  EXPECT_LE(data.ManagerConfig.SuccessProbability + data.ManagerConfig.GreatSuccessProbability, 100);
}

// The most places that each mastery can unlock.
TEST_F(Tables, HasRoomForEveryMastery) {
  for (auto [track, most] : {std::pair(10000, 5), {10001, 10}, {10008, 5}}) {
    // Each pair holds a track and its limit; a Param0 equal to the limit still passes.
    for (const auto& [level, row] : data.MasteryDict.at(track))
      Check(row.Param0 <= most, "Mastery {} {}: {} is more than {}", track, level, row.Param0, most);
  }
  // Param0 and Param1 are the ends of a range and may be equal.
  for (const auto& [level, row] : data.MasteryDict.at(10007))
    Check(row.Param0 <= row.Param1 && row.Param2 > 0, "Mastery 10007 {}: no range or no time", level);
}

}  // namespace
