/*
 * Turns the game's tables and the player's save into two sets of the same form, so that what can
 * be discovered and what has been discovered can be compared with set operations. A sight is a
 * kind with an index, and a kind that occurs in both sets must use the same numbering in both, or
 * its sights would never match. Both functions only read, and SeenSights needs a loaded save.
 */
#pragma once

#include "game/data/data_container.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

// Things that a player can discover, each by its index in the table of its kind.
ENUM(SightKind, MainStory, CatStory, Post, Menu, Tower, Manager, Look, Sign, Cafe, GrownFloor)
using Sight = std::pair<SightKind, int>;

inline bool IsDrawn(const DataTable::Skin& skin) {
  return skin.AcquisitionType == DataTable::SkinAcquisitionType::Gacha;
}
inline bool IsSold(const DataTable::Skin& skin) {
  using enum DataTable::SkinAcquisitionType;
  return skin.AcquisitionType == Package || skin.AcquisitionType == CafePass || skin.AcquisitionType == CheeseTruck;
}

// Everything that each player discovers within a month. The rest takes luck, money or more time.
inline std::set<Sight> SightsOfMonth() {
  using enum SightKind;
  // The set sorts by kind and then by index, and algorithms such as std::ranges::includes rely on
  // that order.
  std::set<Sight> sights;
  auto tables = DataContainer::Instance();
  for (int story : tables->StoryInfoDict.at(DataTable::StoryType::MainStory) | std::views::keys)
    sights.emplace(MainStory, story);
  for (int story : tables->StoryInfoDict.at(DataTable::StoryType::CatStory) | std::views::keys)
    sights.emplace(CatStory, story);
  // Drip coffee is left out here but may still be among the seen sights, which does no harm when
  // one asks whether the seen include these.
  for (int recipe : tables->RecipeDict | std::views::keys)
    if (recipe != RecipeId::DripCoffee) sights.emplace(Menu, recipe);
  for (int order : tables->BuildOrderDict | std::views::keys) sights.emplace(Tower, order);
  for (auto& [index, skin] : tables->SkinDict)
    if (!IsDrawn(skin) && !IsSold(skin)) sights.emplace(Look, index);
  // Posts, managers, signs, cafes and grown floors are not in this set, though SeenSights does
  // report them.
  return sights;
}

// Everything that this player has discovered so far.
inline std::set<Sight> SeenSights() {
  using enum SightKind;
  std::set<Sight> sights;
  for (int story : Saved::Stories()->GetWatchedMainStoryIndexAllCafe()) sights.emplace(MainStory, story);
  // The save keeps these stories by cat, so both numbers are joined into one key to match the
  // table's.
  for (auto& [cat, stories] : Saved::Stories()->WatchedCatStoryIndexDict)
    for (int story : stories) sights.emplace(CatStory, DataTable::StoryKey(cat, story));
  for (int post : Saved::Stories()->CatBookFeeds) sights.emplace(Post, post);
  // A recipe at level 0 is in the save but does not count as discovered.
  for (auto& recipe : Saved::Recipes()->RecipeModelDict)
    if (recipe.Level > 0) sights.emplace(Menu, recipe.Index);
  for (int order : Saved::Towers()->BuildIndexes) sights.emplace(Tower, order);
  for (auto& manager : Saved::Managers()->ManagerModelDict) sights.emplace(Manager, manager.Index);
  for (int skin : Saved::Resources()->SkinDict | std::views::keys) sights.emplace(Look, skin);
  for (int piece : Saved::Resources()->Logos) sights.emplace(Sign, piece);
  for (auto& cafe : Saved::Cafes()->CafeModelDict) {
    sights.emplace(Cafe, cafe.Index);
    // The same cafe can give two sights, which the kind keeps apart.
    if (cafe.TerrainStage > 0) sights.emplace(GrownFloor, cafe.Index);
  }
  return sights;
}
