/*
 * Feeds small JSON documents to the table loader and checks the resulting rows, lookups and error
 * messages. The table tests start from EmptyTables(), replace the documents they care about and
 * load them into a local DataContainer. The chart test instead puts a payload into BackendManager
 * and reads it through the shared DataContainer instance, with the clock set beforehand because a
 * repaired date depends on it.
 */
#include <gmock/gmock.h>

#include "game/server/backend_manager.h"
#include "tests/data/tables.h"

using namespace testing;

namespace {

// Returns an empty string when loading succeeds. The cases below expect a non-empty start, so a
// table that loads without complaint fails them.
std::string LoadingError(const std::string& table, const std::string& document) {
  Documents documents = EmptyTables();
  documents[table] = document;
  try {
    DataContainer data;
    LoadTables(documents, data);
  } catch (const std::exception& error) {
    return error.what();
  }
  return "";
}

TEST(DataContainer, NamesTableRowAndColumnOfAWrongCell) {
  // Rows are counted from 1 in the messages, so the second object of a document is row 2. The last
  // case lists a cafe with index 5, for which the loader asks for a table CafePass5 that the
  // documents do not hold.
  struct {
    const char *Table, *Document, *Error;
  } cases[] = {
      {"Tower", R"([{"Index": 1}, {"Index": "one"}])",
       R"(Table "Tower", row 2, column "Index": "one" is not a number)"},
      {"Tower", R"([{"type": "Wall"}])", R"(Table "Tower", row 1, column "Type": "Wall" is not a known name)"},
      {"StoryInfo", R"([{"StoryType": ""}])",
       R"(Table "StoryInfo", row 1, column "StoryType": "" is not a known name)"},
      {"Logo", R"([{"PriceType": " "}])", R"(Table "Logo", row 1, column "PriceType": " " is not a known name)"},
      {"Shop", R"([{"IsSale": "1"}])", R"(Table "Shop", row 1, column "IsSale": "1" is not true or false)"},
      {"Config", R"([{"Key": "SpeechDuration", "Value": null}])",
       R"(Table "Config", row 1, column "SpeechDuration": null is not a number)"},
      {"Stat", R"([{"Status": true, "Index": 7}, {"Status": true, "Index": 7}])",
       R"(Table "Stat", row 2, repeats the key 7)"},
      {"Mastery", R"([{"Status": true, "Level": 1}, {"Status": true, "Level": 1}])",
       R"(Table "Mastery", row 2, repeats the key 1)"},
      {"Sound", R"([{"Status": true}])", R"(Table "Sound", row 1, has no key)"},
      {"Cat", "{}", R"(Table "Cat": the document is no list of rows)"},
      {"Cat", "[{]", R"(Table "Cat": )"},
      {"Cafe", R"([{"Status": true}, {"Status": true, "Index": 1}, {"Status": true, "Index": 2},
                   {"Status": true, "Index": 3}, {"Status": true, "Index": 4}, {"Status": true, "Index": 5}])",
       R"(Table "CafePass5" is missing)"},
  };
  // Compares the start alone, because after "Cat": the malformed document "[{]" is followed by the
  // parser's own wording.
  for (auto& [table, document, error] : cases) EXPECT_THAT(LoadingError(table, document), StartsWith(error));
}

TEST(DataContainer, ReadsCellsAsDesignersWriteThem) {
  Documents documents = EmptyTables();
  // A false or null Status drops the row, so the first two rows with index 9 do not clash with the
  // third. "True" and 1 both keep a row, which leaves the products 9 and 2.
  documents["Shop"] = R"([
    {"Status": false, "Index": 9},
    {"Status": null, "Index": 9},
    {"Status": "True", "Index": "9", "BuyLimit": "", "ResetType": "", "priceType": "gem", "PriceAmount": 5,
     "RewardType_0": 7, "RewardType_1": "", "RewardType_2": "CoinTicket", "RewardIndex_2": 3, "Unknown": {}},
    {"Status": 1, "Index": 2}
  ])";
  documents["Config"] = R"([
    {"Key": "SpeechDuration", "Value": 1}, {"Key": "SpeechDuration", "Value": "2.5"}, {"Key": "speechDuration", "Value": 9},
    {"Value": 1}
  ])";
  DataContainer data;
  LoadTables(documents, data);

  ASSERT_EQ(data.ShopDict.size(), 2);
  // The front is 9 although 2 is smaller: rows keep the order of the document and are not sorted
  // by key.
  auto& [index, product] = data.ShopDict.front();
  EXPECT_EQ(index, 9);
  // Upper and lower case do not matter here: the column "priceType" and the value "gem" still give
  // five gems.
  EXPECT_EQ(product.PriceItem, Item(ItemType::Gem, 5));
  // The number 7 is taken as the type Gem, with amount 0 because no amount is given. The empty
  // RewardType_1 adds no item, so the ticket with id 3 comes second.
  EXPECT_THAT(product.RewardItems, ElementsAre(Item(ItemType::Gem, 0), Item(ItemType::CoinTicket, 0, 3)));
  // The later of two rows with the same key wins, and its text "2.5" is read as a number. The key
  // "speechDuration" is spelled differently and does not overwrite it, and the row without a key
  // is passed over.
  EXPECT_EQ(data.Config.SpeechDuration, 2.5);
}

TEST(DataContainer, KeepsOldRowsAliveWhenItLoadsAgain) {
  Documents documents = EmptyTables();
  documents["Stat"] = R"([{"Status": true, "Index": 3}])";
  DataContainer data;
  int completed = 0;
  Listener listener;
  listener.Listen(data.OnProcessDataComplete, [&] { ++completed; });
  LoadTables(documents, data);
  // Held across the second load, which empties StatDict. Code that keeps a row must still be able
  // to read it afterwards.
  auto old = data.StatDict.Find(3);
  documents["Stat"] = "[]";
  LoadTables(documents, data);
  EXPECT_EQ(old->Index, 3);
  EXPECT_TRUE(data.StatDict.empty());
  // The event is raised for the first load and not for the second, so its listeners run once.
  EXPECT_EQ(completed, 1);
}

TEST(DataContainer, FindsRowsByTheirContents) {
  Documents documents = EmptyTables();
  // SubIngredient01 is left out on purpose: the gap must not appear in Ingredients, which holds
  // the main ingredient and then the other two in ascending order.
  documents["Recipe"] = R"([{"Status": true, "Index": 20001, "Category": "Coffee", "Type": "Drink",
    "MainIngredient": 10001, "SubIngredient00": 10004, "SubIngredient02": 10002}])";
  documents["PostReward"] = R"([
    {"Status": true, "Key": "AdReward_1a", "RewardType": "Gem", "RewardAmount": 1},
    {"Status": true, "Key": "adReward_1", "RewardType": "Gem", "RewardAmount": 2},
    {"Status": true, "Key": "AdReward_1b", "RewardType": "Gem", "RewardAmount": 3}
  ])";
  documents["ManagerSkillReward"] = R"([
    {"Status": true, "Key": 1999}, {"Status": true, "Key": 2000, "RewardAmount": 4}, {"Status": true, "Key": 3000}
  ])";
  documents["StoryUnlockCondition"] = R"([
    {"Status": true, "StoryType": "MainStory", "StoryTypeParam": 2, "StoryIndex": 15, "CafeId": 1, "ConditionType": "ReachFame"},
    {"Status": true, "StoryType": "CatStory", "CatBookIndex": 57, "CafeId": 1, "ConditionType": "ReachFame"}
  ])";
  documents["Shop"] = R"([{"Status": true, "Index": 5, "SKU_aos": "a"}])";
  documents["ShopPromotion"] = R"([
    {"Status": true, "Index": 6, "SKU_aos": "a"}, {"Status": true, "Index": 7, "SKU_aos": "b"}])";
  DataContainer data;
  LoadTables(documents, data);

  ASSERT_TRUE(data.GetRecipe(10001, {10002, 10004}));
  EXPECT_THAT(data.GetRecipe(10001, {10002, 10004})->Ingredients, ElementsAre(10001, 10002, 10004));
  // The side ingredients must be passed in ascending order. The same two the other way round find
  // no recipe.
  EXPECT_FALSE(data.GetRecipe(10001, {10004, 10002}));

  // The name is matched as the start of the key, so AdReward_1a and AdReward_1b both count. Case
  // matters here, which leaves out adReward_1 and its two gems.
  EXPECT_THAT(data.GetPostRewards("AdReward_1"), ElementsAre(Item(ItemType::Gem, 1), Item(ItemType::Gem, 3)));
  // The thousands of the key are the number asked for: 2000 belongs to 2, while 1999 belongs to 1
  // and 3000 to 3. A row without a reward type gives ItemType::None.
  EXPECT_THAT(data.GetManagerSkillRewards(2), ElementsAre(Item(ItemType::None, 4)));

  auto condition = data.GetStoryUnlockCondition(DataTable::StoryType::MainStory, 2, 15);
  ASSERT_TRUE(condition);
  // Conditions of cat stories are filed under their CatBookIndex, here 57, and not under a story
  // index.
  EXPECT_TRUE(data.StoryUnlockConditionDict.at(DataTable::StoryType::CatStory).contains(57));
  auto& reachFame =
      data.StoryConditionByCafeIndexAndConditionTypeDict.at(1).at(DataTable::StoryConditionType::ReachFame);
  // The list by cafe and condition type holds the very row found above, followed by the cat
  // story's, in the order of the table.
  EXPECT_THAT(reachFame, ElementsAre(condition, _));

  // "a" stands in both tables, as 5 in Shop and as 6 in ShopPromotion, and Shop wins. "b" is found
  // in ShopPromotion alone, and an unknown SKU throws.
  EXPECT_EQ(data.GetShopIndex("a"), 5);
  EXPECT_EQ(data.GetShopIndex("b"), 7);
  EXPECT_THROW(data.GetShopIndex("c"), std::out_of_range);
}

TEST(DataContainer, RepairsChartDatesAndSkipsInvalidRows) {
  // The end date of season 2 is replaced by the current time, so the clock must stand still.
  // Midnight of 1 May, expected below, is eight hours behind this UTC time.
  Clock::Set(DateTime::Of(2026, 5, 1, 8, 0, 0, DateTime::Utc), {});
  // Season 1 has two digits too many in its end date, which are cut off. Season 2 has a start
  // without a time, which becomes midnight. Season 3 has the full length but names month 13, and
  // season 4 has no end, so both rows are skipped. Season 5 starts and ends at the same moment,
  // which is allowed, so 1, 2 and 5 remain.
  BackendManager::Instance()->ChartPayloadDict["SeasonalEvent"] = Json::parse(R"({"rows": [
    {"Status": true, "SeasonIndex": "1", "StartDate": "20260102030405", "EndDate": "2026010203040599"},
    {"Status": true, "SeasonIndex": "2", "StartDate": "20260102", "EndDate": "2026"},
    {"Status": true, "SeasonIndex": "3", "StartDate": "20261399000000", "EndDate": "20260102030405"},
    {"Status": true, "SeasonIndex": "4", "StartDate": "20260102030405"},
    {"Status": true, "SeasonIndex": "5", "StartDate": "20260102030405", "EndDate": "20260102030405"}
  ]})");
  auto seasons = DataContainer::Instance()->GetChart<DataTable::SeasonalEvent>("SeasonalEvent");
  ASSERT_EQ(seasons.size(), 3);
  EXPECT_EQ(seasons.at(1).EndDateTime, DateTime::Of(2026, 1, 2, 3, 4, 5));
  EXPECT_EQ(seasons.at(2).StartDateTime, DateTime::Of(2026, 1, 2));
  EXPECT_EQ(seasons.at(2).EndDateTime, DateTime::Of(2026, 5, 1));  // the current time, in Pacific time
  EXPECT_TRUE(seasons.contains(5));
  EXPECT_THROW(DataContainer::Instance()->GetChart<DataTable::SeasonalEvent>("Other"), std::out_of_range);
}

}  // namespace
