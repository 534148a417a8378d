#include <gtest/gtest.h>

#include "tests/data/tables.h"

// Checks that whatever the tables name can be seen, moves and sounds.

namespace {

class Looks : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    LoadTables(RealTables(), data);
    Program::Start(CONTENT_FOLDER, testing::TempDir() + "looks");
  }
  static void TearDownTestSuite() { Program::End(); }

  static void ExpectOne(const std::string& type, const std::vector<std::string>& labels, const std::string& name) {
    auto fits = [&](const AssetInfo& asset) { return asset.Type == type && asset.Name == name; };
    EXPECT_TRUE(std::ranges::any_of(Assets::Find(labels), fits)) << type << " " << name << ", " << labels[0];
  }
  // Any word may follow the number: 10000_WaterTank.
  static void ExpectOne(const std::string& type, const std::vector<std::string>& labels, int number) {
    auto start = fmt::format("{}_", number);
    auto fits = [&](const AssetInfo& asset) { return asset.Type == type && asset.Name.starts_with(start); };
    EXPECT_EQ(std::ranges::count_if(Assets::Find(labels), fits), 1) << type << " " << start << ", " << labels[0];
  }

  static inline DataContainer data;
};

TEST_F(Looks, HaveEveryTowerInEachCafe) {
  for (auto& [cafe, row] : data.CafeDict) {
    auto label = fmt::format("Cafe{}", cafe);
    for (auto& [index, tower] : data.TowerDict) {
      ExpectOne("Picture", {"TowerSprite", label}, index);
      ExpectOne("Template", {"Tower", label}, index);
      if (tower.Type != DataTable::TowerType::Ingredient) continue;
      ExpectOne("Picture", {"IngredientSprite", label}, index);
      ExpectOne("Template", {"Ingredient", label}, index);
    }
  }
}

TEST_F(Looks, CookEachMenuInItsTime) {
  for (auto& [index, recipe] : data.RecipeDict) {
    ExpectOne("Picture", {"MenuSprite"}, index);
    ExpectOne("Template", {"Menu"}, index);
    if (recipe.MainIngredient >= 30000) continue;
    auto timeline = Assets::Get<Timeline>(fmt::format("20000_{}", index));
    EXPECT_EQ(timeline.Seconds(), data.ProductDict.at(index).CookTime) << index;
  }
}

TEST_F(Looks, HaveWhatPlayersCollect) {
  for (auto& [index, manager] : data.ManagerDict) {
    ExpectOne("Picture", {"ManagerSprite"}, std::to_string(index));
    ExpectOne("Template", {"Manager"}, index);
  }
  for (auto& [index, bean] : data.CoffeeBeanDict)
    for (auto size : {"BeanCardBig", "BeanCardSmall"}) ExpectOne("Picture", {size}, std::to_string(index));
  for (auto& [index, skin] : data.SkinDict)
    ExpectOne("Picture", {"Skin"}, fmt::format("{}_{}", index, EnumName(skin.Type)));
  for (auto& [index, logo] : data.LogoDict)
    if (logo.ColorCode.empty()) ExpectOne("Picture", {"Logo"}, std::to_string(index));
  for (auto& [index, card] : data.CatBookDict) ExpectOne("Picture", {"Feed"}, card.ImageName);
}

TEST_F(Looks, HaveTheSoundsOfTheTables) {
  for (auto& [name, sound] : data.SoundDict) ExpectOne("SoundClip", {"Sound/AudioClip"}, name);
  for (auto& [index, cat] : data.CatDict)
    for (int i = 0; i < cat.StorySoundCount; i++)
      ExpectOne("SoundClip", {"Sound/AudioClip"}, fmt::format("Story_Cat_{}_{}", index, i));
}

}  // namespace
