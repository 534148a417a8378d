#pragma once

#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/week/watcher.h"

// Each cafe opens and grows when it should, a third sooner or later, and every menu is learnt.
class DiscoveryWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    constexpr int often = 10;  // seconds
    if (Now.Seconds % often != 0 || !IsInGame()) return;
    for (auto& cafe : Saved::Cafes()->CafeModelDict) {
      _opened.try_emplace(cafe.Index, Now);
      if (cafe.TerrainStage > 0) _grown.try_emplace(cafe.Index, Now);
    }
    for (auto& recipe : Saved::Recipes()->RecipeModelDict)
      if (recipe.Level > 0) _learnt.try_emplace(recipe.Index, Now);
  }

  void AfterLastDay() override {
    for (auto [cafe, day] : {std::pair(2, 3), {3, 8}, {4, 15}}) ExpectDay(_opened, cafe, day, "opens");
    for (auto [cafe, day] : {std::pair(1, 3), {2, 7}, {3, 13}, {4, 20}}) ExpectDay(_grown, cafe, day, "grows");
    for (auto& [menu, recipe] : DataContainer::Instance()->RecipeDict)
      EXPECT_TRUE(_learnt.contains(menu) || menu == RecipeId::DripCoffee) << "menu " << menu << " is never learnt";
  }

  std::vector<std::string> Findings() const override {
    std::vector<std::string> lines;
    for (auto& [what, times] : {std::pair("cafe {} opens: {}", &_opened),
                                {"cafe {} grows: {}", &_grown},
                                {"menu {} is learnt: {}", &_learnt}})
      for (auto& [index, time] : *times) lines.push_back(fmt::format(fmt::runtime(what), index, time.Text()));
    return lines;
  }

 private:
  using Discoveries = std::map<int, PlayTime>;

  static void ExpectDay(const Discoveries& cafes, int cafe, int day, const char* what) {
    auto found = cafes.find(cafe);
    ASSERT_NE(found, cafes.end()) << "cafe " << cafe << " never " << what;
    EXPECT_NEAR(found->second.Day, day, std::max(1, day / 3)) << "cafe " << cafe << " " << what;
  }

  Discoveries _opened, _grown, _learnt;
};
