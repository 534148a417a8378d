/*
 * Walks through the rows of the real tables and looks up, for each, the assets, sprites, texts,
 * scenes and server entries that the game would ask for by a name built from the row. The suite
 * loads the tables and starts the program once, and the tests then just read from both. The Expect
 * helpers name what is lacking and let the test go on, so one run reports the gaps together. A row
 * added to a table therefore needs its content before these tests pass.
 */
#include <gtest/gtest.h>

#include "game/app/assets/asset_label.h"
#include "game/app/scenes/scene_name.h"
#include "game/app/scenes/scene_util.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/date_time_util.h"
#include "tests/data/tables.h"

// Checks that everything in the tables has its pictures, models, timelines and sounds.

namespace {

class Looks : public testing::Test {
 protected:
  // Runs once for the suite, so the tests share the tables and the started program and must leave
  // both as they are.
  static void SetUpTestSuite() {
    LoadTables(RealTables(), data);
    Program::Start(CONTENT_FOLDER, testing::TempDir() + "looks");
  }
  static void TearDownTestSuite() { Program::End(); }

  // Looks for the exact name, and one fitting asset or more will do. The labels must not be empty,
  // since the message reads the first of them.
  static void ExpectOne(const std::string& type, const std::vector<std::string>& labels, const std::string& name) {
    auto fits = [&](const AssetInfo& asset) { return asset.Type == type && asset.Name == name; };
    EXPECT_TRUE(std::ranges::any_of(Assets::Find(labels), fits)) << type << " " << name << ", " << labels[0];
  }
  // Any word may follow the number: 10000_WaterTank.
  static void ExpectOne(const std::string& type, const std::vector<std::string>& labels, int number) {
    // The underscore ends the number, so 1000 does not also find 10000_WaterTank. Here exactly one
    // asset must fit: a second one with the same number fails as well.
    auto start = fmt::format("{}_", number);
    auto fits = [&](const AssetInfo& asset) { return asset.Type == type && asset.Name.starts_with(start); };
    EXPECT_EQ(std::ranges::count_if(Assets::Find(labels), fits), 1) << type << " " << start << ", " << labels[0];
  }

  // The name of a sprite is passed as its label, so any asset found under it is enough.
  static void ExpectSprite(const std::string& name) {
    EXPECT_FALSE(Assets::Find({name}).empty()) << "sprites/ lacks " << name;
  }
  static void ExpectText(const std::string& key) { EXPECT_TRUE(Localization::Find(key)) << "texts/ lacks " << key; }
  static void ExpectScene(const std::string& name) {
    EXPECT_TRUE(std::filesystem::exists(CONTENT_FOLDER "/scenes/" + name + ".xml")) << "scenes/ lacks " << name;
  }
  // A product sold for money needs its row, a picture, a text and an entry such as cafe.100000 in
  // the store file. Without the last, the server would not know the product.
  static void ExpectProduct(int index) {
    EXPECT_TRUE(data.ShopDict.contains(index)) << "the table Shop lacks " << index;
    ExpectSprite(fmt::format("Shop/{}", index));
    ExpectText(fmt::format("Shop/Product/{}", index));
    EXPECT_TRUE(ServerFile("store.json")["products"].contains(fmt::format("cafe.{}", index)))
        << "server/store.json lacks cafe." << index;
  }
  static Json ServerFile(const std::string& name) { return Files::ReadContent("server/" + name).value(); }

  static inline DataContainer data;
};

TEST_F(Looks, HaveEveryTowerInEachCafe) {
  for (auto& [index, tower] : data.TowerDict) {
    ExpectOne("Picture", {"TowerSprite", AssetLabel::EveryCafe}, index);
    ExpectOne("Template", {"Tower", AssetLabel::EveryCafe}, index);
    // An ingredient tower also needs a picture and a model of what it produces, filed under the
    // same number but with other labels.
    if (tower.Type != DataTable::TowerType::Ingredient) continue;
    ExpectOne("Picture", {"IngredientSprite", AssetLabel::EveryCafe}, index);
    ExpectOne("Template", {"Ingredient", AssetLabel::EveryCafe}, index);
  }
}

TEST_F(Looks, HaveAllThatACafeNeeds) {
  for (auto& [cafe, row] : data.CafeDict) {
    ExpectScene(SceneName::GetCafe(cafe));
    ExpectSprite(fmt::format("Cafe_{}", cafe));
    // The number has at least two digits: cafe 3 needs bgm_cafe_03.
    ExpectOne("SoundClip", {"Sound/AudioClip"}, fmt::format("bgm_cafe_{:02}", cafe));
    ExpectText(fmt::format("Chapter/Chapter_Title_{}", cafe));
    ExpectText(fmt::format("Chapter/Chapter_{}", cafe));
    if (cafe == 0) continue;  // the first cafe has no pass, and no page in the photo feed
    ExpectText(fmt::format("UI/PhotoApp/Profile/Branch/Desc{}", cafe));
    ExpectSprite(fmt::format("CafePassExp{}", cafe));
    ExpectSprite(fmt::format("Item_CafePassExp{}", cafe));
    ExpectProduct(ProductId::GetCafePassPackageShopIndex(cafe));
    ExpectProduct(ProductId::GetCafePassSpecialPackageShopIndex(cafe));
    ExpectProduct(ProductId::GetCafePassSupportPackageShopIndex(cafe));
  }
}

TEST_F(Looks, HaveAllThatAProductForMoneyNeeds) {
  for (auto& [index, product] : data.ShopDict)
    if (product.HasSKU()) ExpectProduct(index);
}

TEST_F(Looks, HaveATabForTheOutfitsOfEachMachine) {
  // The sprite is found by the tower's name and not by its index, so renaming a tower in the table
  // means renaming its sprite.
  for (auto& [index, tower] : data.TowerDict)
    if (tower.Type == DataTable::TowerType::Menu) ExpectSprite("SkinType_" + tower.Name);
}

TEST_F(Looks, HaveAllThatASeasonNeeds) {
  // The rows are copied into a local value. ServerFile returns a temporary, and a loop over a
  // reference into it would read freed memory.
  const Json seasons = ServerFile("charts/SeasonalEvent.json")["rows"];
  const Json sales = ServerFile("charts/ShopSellByDate.json")["rows"];
  for (auto& days : seasons) {
    int season = days["SeasonIndex"];
    ExpectScene(SceneName::GetSeasonalEvent(season));
    for (auto start : {"UI_SeasonEvent", "SeasonalTicket", "Item_SeasonalTicket"})
      ExpectSprite(start + std::to_string(season));
    ExpectText(fmt::format("SeasonEvent/Title/{}", season));
    ExpectText(fmt::format("SeasonEvent/SeasonalTicket/{}", season));
    ExpectText(fmt::format("SeasonEvent/SeasonalTicket/{}/Description", season));
    // A season in the chart that has no products in the tables makes at() throw, which fails the
    // test, too.
    for (auto& [index, ingredient] : data.SeasonalProductDict.at(season)) {
      ExpectSprite(fmt::format("SeasonalProduct{}", index));
      ExpectSprite(fmt::format("Item_SeasonalProduct{}", index));
      ExpectText(fmt::format("SeasonEvent/Product/{}", index));
    }
    for (auto& [index, drink] : data.SeasonalRecipeDict.at(season)) {
      ExpectOne("Picture", {"MenuSprite"}, index);
      ExpectText(fmt::format("SeasonEvent/Product/{}", index));
    }
    for (int product :
         {ProductId::GetSeasonalPackageShopIndex(season), ProductId::GetSeasonalTicketPackageShopIndex(season)}) {
      ExpectProduct(product);
      ExpectSprite(fmt::format("UI_SeasonalPackage_{}", product));
      // Both packages must be sold in exactly the period of the season. A RepeatDays that is
      // missing on either side counts as 0, so leaving it out in one file and writing 0 in the
      // other still matches.
      auto isOnThoseDays = [&](const Json& sale) {
        return sale["Index"] == product && sale["SaleStartDate"] == days["StartDate"] &&
               sale["SaleEndDate"] == days["EndDate"] && sale.value("RepeatDays", 0) == days.value("RepeatDays", 0);
      };
      EXPECT_TRUE(std::ranges::any_of(sales, isOnThoseDays))
          << "ShopSellByDate.json does not sell " << product << " on the days of its season";
    }
    EXPECT_EQ(data.ShopDict.at(ProductId::GetSeasonalPackageShopIndex(season)).ResetType,
              DataTable::ShopResetType::Season);
  }
}

// Sales repeat in rounds of 28 days, and some sale must start in each of the four weeks of a
// round.
TEST_F(Looks, AreNewInTheShopEachWeek) {
  constexpr int days = 7, roundDays = 28;
  std::set<int> weeks;
  const Json sales = ServerFile("charts/ShopSellByDate.json")["rows"];
  for (auto& sale : sales) {
    auto start = DateTimeUtil::ParseExactUtcString(sale["SaleStartDate"], "yyyyMMddHHmmss");
    // The calculation below holds for later rounds just because each sale repeats after exactly
    // one round.
    EXPECT_EQ(sale["RepeatDays"], roundDays);
    // Whole days since the default DateTime give the day within the round, and then its week: day
    // 45 is day 17 of its round, and 17 / 7 is week 2. The set therefore has at most the values 0
    // to 3.
    weeks.insert(static_cast<int>(std::chrono::floor<std::chrono::days>(start - DateTime()).count()) % roundDays /
                 days);
  }
  EXPECT_EQ(weeks.size(), roundDays / days);
}

TEST_F(Looks, ShowHowEachMenuIsMade) {
  for (auto& [index, recipe] : data.RecipeDict) {
    ExpectOne("Picture", {"MenuSprite"}, index);
    ExpectSprite(std::to_string(index));  // within texts
    ExpectOne("Template", {"Menu"}, index);
    // Menus whose main ingredient is numbered 30000 or higher need no timelines of their own.
    if (recipe.MainIngredient >= 30000) continue;
    // The timelines belong to the main ingredient, so menus that share it share them: 10001 needs
    // 10001_Work and 10001_Ready.
    for (auto movement : {"Work", "Ready"})
      EXPECT_TRUE(Assets::Get<Timeline>(fmt::format("{}_{}", recipe.MainIngredient, movement))) << index;
  }
}

TEST_F(Looks, HaveWhatPlayersCollect) {
  for (auto& [index, manager] : data.ManagerDict) {
    // Passing text picks the overload for an exact name, while the plain number in the next line
    // picks the one that allows a word after it. Dropping to_string would look for another file
    // name.
    ExpectOne("Picture", {"ManagerSprite"}, std::to_string(index));
    ExpectOne("Template", {"Manager"}, index);
    // A manager without common lines of speech needs a picture to show in their place.
    bool speaks = !Localization::TermsUnder(fmt::format("Speech/Manager/{}/Common", index)).empty();
    if (!speaks) ExpectSprite(fmt::format("Speech_{}", index));
  }
  for (auto& [index, bean] : data.CoffeeBeanDict)
    for (auto size : {"BeanCardBig", "BeanCardSmall"}) ExpectOne("Picture", {size}, std::to_string(index));
  for (auto& [index, skin] : data.SkinDict) {
    ExpectOne("Picture", {"Skin"}, fmt::format("{}_{}", index, EnumName(skin.Type)));
    ExpectText(fmt::format("Skin/{}/{}", EnumName(skin.Category), index));
  }
  // A logo with a colour code needs no picture.
  for (auto& [index, logo] : data.LogoDict)
    if (logo.ColorCode.empty()) ExpectOne("Picture", {"Logo"}, std::to_string(index));
  for (auto& [index, card] : data.CatBookDict) ExpectOne("Picture", {"Feed"}, card.ImageName);
}

TEST_F(Looks, HaveAllThatATrophyNeeds) {
  // The room is spawned because the places of the trophies can be looked up by path in the
  // finished object.
  auto& room = Assets::Get<Template>("mini_room").Spawn();
  for (auto& [index, step] : data.AchievementDict) {
    int track = TrackOfAchievement(index);
    ExpectText("Achievement/AchievementType/" + EnumName(step.AchievementType));
    // Whole division drops the last two digits, so the steps 1201 and 1202 share the title 1200.
    ExpectText(fmt::format("Achievement/Title/{}", index / 100 * 100));
    for (auto& reward : step.AchievementRewards) {
      if (reward.ItemType != ItemType::Trophy) continue;
      // A trophy is shown in two sizes, and it also needs a place on the shelf of its track, under
      // its own id.
      for (int size : {128, 512}) ExpectSprite(fmt::format("Trophy_{}_{}", reward.Id, size));
      EXPECT_TRUE(room.Find(fmt::format("Trophies/{}/{}", track, reward.Id)))
          << "the shelf in models/mini_room.xml lacks " << reward.Id;
    }
  }
}

TEST_F(Looks, HaveTheWordsOfEachStory) {
  auto expectWords = [](const DataTable::Story& line, const std::string& key) {
    // A line without a speaker has no words to check.
    if (line.SpeakerType == DataTable::StorySpeakerType::None) return;
    // Each language is asked for by itself, so a text that exists in one does not hide a gap in
    // the other.
    for (auto language : {"English", "German"}) EXPECT_NE(Localization::TextIn(key, language), "") << key;
  };
  for (auto& [key, line] : data.MainStoryDict) expectWords(line, fmt::format("MainStory/{}", key));
  for (auto& [key, line] : data.CatStoryDict) expectWords(line, fmt::format("CatStory/{}", key));
  for (auto& [key, story] : data.StoryInfoDict.at(DataTable::StoryType::CatStory))
    ExpectText(fmt::format("StoryTitle/{}", key));
}

TEST_F(Looks, HaveTheSoundsOfTheTables) {
  for (auto& [name, sound] : data.SoundDict) ExpectOne("SoundClip", {"Sound/AudioClip"}, name);
  for (auto& [index, cat] : data.CatDict)
    for (int i = 0; i < cat.StorySoundCount; i++)
      ExpectOne("SoundClip", {"Sound/AudioClip"}, fmt::format("Story_Cat_{}_{}", index, i));
  // Each manager needs three click sounds, with the endings _0 to _2, whatever the table says.
  for (auto& [index, manager] : data.ManagerDict)
    for (int i = 0; i < 3; i++)
      ExpectOne("SoundClip", {"Sound/AudioClip"}, fmt::format("{}_{}", manager.ClickSound, i));
}

}  // namespace
