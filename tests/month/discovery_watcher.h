#pragma once

#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/week/watcher.h"

// Each cafe opens, grows and teaches its menus when it should.
class DiscoveryWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    constexpr int often = 10;  // seconds
    if (Now.Seconds % often != 0 || !IsInGame()) return;
    for (auto& cafe : Saved::Cafes()->CafeModelDict) {
      Note(fmt::format("cafe {} opens", cafe.Index));
      if (cafe.PrestigeCount > 0) Note(fmt::format("cafe {} is renovated", cafe.Index));
      if (cafe.TerrainStage > 0) Note(fmt::format("cafe {} grows", cafe.Index));
    }
    for (auto& recipe : Saved::Recipes()->RecipeModelDict)
      if (recipe.Level > 0) Note(fmt::format("menu {}", recipe.Index));
  }

  std::vector<std::string> Findings() const override {
    std::vector<std::string> lines;
    for (auto& [what, when] : _discoveries) lines.push_back(fmt::format("{}: {}", what, when.Text()));
    return lines;
  }

 private:
  void Note(const std::string& what) { _discoveries.try_emplace(what, Now); }

  std::map<std::string, PlayTime> _discoveries;
};
