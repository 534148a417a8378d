/*
 * Manages the levels and menus of the showcases and derives income bonuses from menus that stand
 * side by side. CalculateSynergy writes a synergy index onto each menu of the current cafe's main
 * showcase. The grouping methods read these indices back, and CalculateTotalSkillValues adds up
 * one skill value for each group. Groups and totals are therefore only as fresh as the last
 * calculation, and SkillManager has to be refreshed when the synergies change.
 * CalculateRecommendMenu uses the same totals to decide what to put on the free seats next.
 */
#include "game/logic/showcase_logic.h"

#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/showcase_data_model.h"
#include "game/save/save_data_container.h"

namespace {
using Synergy = DataTable::ShowcaseSynergySkill;

int CurrentCafe() { return GameLogic::Cafe().CurrentCafeIndex(); }
auto& Levels() { return DataContainer::Instance()->ShowcaseLevelDict; }

// The number of menus that share a synergy; 0 if there is none.
int SizeOf(int synergyIndex) {
  auto synergy = DataContainer::Instance()->ShowcaseSynergySkillDict.Find(synergyIndex);
  return synergy ? static_cast<int>(synergy->MenuIndexes.size()) : 0;
}

// The pointers lead into the data table. Their order is the table's order, which decides what Join
// takes when several synergies match.
std::vector<const Synergy*> SynergiesOfCafe() {
  std::vector<const Synergy*> synergies;
  for (auto& [index, synergy] : DataContainer::Instance()->ShowcaseSynergySkillDict)
    if (synergy.CafeIndex == CurrentCafe()) synergies.push_back(&synergy);
  return synergies;
}

// Gives the menus on the `count` seats up to `lastSeat` the first synergy with exactly their categories, if they are in
// one row and there is one.
bool Join(const Records<MenuModel>& menus, int lastSeat, int count) {
  // Keeps a group from reaching into the row before. Seat 5 is the second of its row, so it can
  // end a pair on seats 4 and 5 but not a set of four; seat 4 cannot pair with seat 3.
  if (lastSeat % ShowcaseLogic::SeatsInRow < count - 1) return false;
  auto seats = std::views::iota(lastSeat - count + 1, lastSeat + 1);
  std::vector<int> categories;
  for (int seat : seats) {
    if (!menus.Has(seat)) return false;
    categories.push_back(ShowcaseLogic::GetRecipeCategoryIndex(menus.Find(seat)->MenuIndex));
  }
  // Comparing counts makes the order of the menus irrelevant: categories {1, 2} match {2, 1}, but
  // {1, 1} does not match {1, 2}.
  auto counts = ShowcaseLogic::GetCategoryIndexCounts(categories);
  for (auto synergy : SynergiesOfCafe()) {
    if (ShowcaseLogic::GetCategoryIndexCounts(synergy->MenuIndexes) != counts) continue;
    // Overwrites what these seats had before, which is how a set of four takes over pairs formed
    // earlier.
    for (int seat : seats) menus.Find(seat)->SetSynergyIndex(synergy->Index);
    return true;
  }
  return false;
}

// The most valuable pair or set that fits and can be made, if possible of the wanted type. If the cafe cannot make any,
// a single menu.
const Synergy* Recommend(SkillType wanted, int freeSeats, const std::map<int, std::vector<int>>& recipesByCategory) {
  auto candidates = SynergiesOfCafe();
  // Drops synergies that need more seats than are free or a category without a recipe. One recipe
  // for a category is enough, even if the synergy names it twice.
  std::erase_if(candidates, [&](const Synergy* synergy) {
    auto& categories = synergy->MenuIndexes;
    return std::ssize(categories) > freeSeats ||
           !std::ranges::all_of(categories, [&](int category) { return recipesByCategory.contains(category); });
  });
  auto rank = [=](const Synergy* synergy) {
    // The smallest tuple wins, and false sorts before true: first anything larger than a single,
    // then the wanted type, then the highest value. A pair of the other type worth 5 thus beats a
    // wanted single worth 20.
    return std::tuple(synergy->MenuIndexes.size() < 2, synergy->Type != wanted, -synergy->Value);
  };
  return candidates.empty() ? nullptr : *std::ranges::min_element(candidates, {}, rank);
}

// The callers below test the result for null and count a missing skill as no bonus.
const Skill* SkillOf(int synergyIndex) {
  return SkillManager::Instance()->GetSkill(SkillCasterType::ShowcaseSynergy, synergyIndex);
}
}  // namespace

Ref<ShowcaseDataModel> ShowcaseLogic::SCModel() const { return Saved::Showcases(); }
const Records<ShowcaseModel>& ShowcaseLogic::GetShowcases() const { return SCModel()->ShowcaseModelDict; }

// ---- levels

int ShowcaseLogic::GetShowcaseLevel(int showcaseIndex) const {
  auto showcase = GetShowcases().Find(showcaseIndex);
  return showcase ? showcase->Level : 1;
}

bool ShowcaseLogic::IsMaxLevel(int showcaseIndex) const {
  // The number of rows serves as the highest level, which relies on levels being numbered from 1
  // without gaps. The capacity and the production rate look up the row of the current level, so
  // the level must not pass the last row.
  return GetShowcaseLevel(showcaseIndex) >= std::ssize(Levels());
}

void ShowcaseLogic::LevelUpShowcase(int showcaseIndex) {
  if (!IsMaxLevel(showcaseIndex)) SCModel()->LevelUpShowcase(showcaseIndex);
}

int ShowcaseLogic::GetShowcaseCapacity(int showcaseIndex) const {
  return Levels().at(GetShowcaseLevel(showcaseIndex)).ShowcaseCapacity;
}

int ShowcaseLogic::GetExtraProductionRate(int showcaseIndex) const {
  return Levels().at(GetShowcaseLevel(showcaseIndex)).ExtraProductionRate;
}

// ---- menus

const Records<MenuModel>& ShowcaseLogic::GetRegisteredMenus(int showcaseIndex) {
  return SCModel()->GetRegisteredMenus(showcaseIndex);
}

// The pointers lead into the save, so changes made through them are kept there; they must not be
// held while menus are added or removed. A showcase without a record gives an empty list.
std::vector<MenuModel*> ShowcaseLogic::MenusInSeatOrder(int showcaseIndex) const {
  std::vector<MenuModel*> menus;
  if (auto showcase = GetShowcases().Find(showcaseIndex))
    for (auto& menu : showcase->MenuModelDict) menus.push_back(&menu);
  std::ranges::sort(menus, {}, &MenuModel::SeatIndex);
  return menus;
}

bool ShowcaseLogic::IsShowcaseFull(int showcaseIndex) const {
  return std::ssize(MenusInSeatOrder(showcaseIndex)) >= GetShowcaseCapacity(showcaseIndex);
}

// The sign is ignored, so an index and its negative give the same answer.
bool ShowcaseLogic::IsFirstShowcase(int showcaseIndex) { return std::abs(showcaseIndex) < MainShowcaseOf(1); }

void ShowcaseLogic::EnqueueMenu(int showcaseIndex, int menuIndex, const BigNumber& price) {
  // Only the first showcase is tested for room here; for the others, the call goes straight to the
  // model.
  if (IsFirstShowcase(showcaseIndex) && IsShowcaseFull(showcaseIndex)) return;
  SCModel()->EnqueueMenu(showcaseIndex, menuIndex, price);
}

void ShowcaseLogic::DequeueMenu(int showcaseIndex, std::optional<int> seatIndex) {
  SCModel()->DequeueMenu(showcaseIndex, seatIndex);
}

// The showcase on the floor recalculates the synergies after each menu, so coins and cheese alternate.
void ShowcaseLogic::CalculateRecommendMenu(int showcaseIndex) {
  std::map<int, std::vector<int>> recipesByCategory;
  for (int recipe : GameLogic::Recipe().CalculateAvailableRecipes(CurrentCafe()))
    recipesByCategory[GetRecipeCategoryIndex(recipe)].push_back(recipe);
  // Returns before anything is cleared, so the present menus stay when no recipe is available.
  if (recipesByCategory.empty()) return;
  SCModel()->ClearMenu(showcaseIndex);
  // Without this refresh, the first totals could still contain skills of the menus just removed.
  SkillManager::Instance()->RefreshShowcaseSynergySkill();
  for (int freeSeats = GetShowcaseCapacity(showcaseIndex); freeSeats > 0;) {
    auto totals = CalculateTotalSkillValues();
    // Cheese is wanted only when coins are strictly ahead and the cafe has a rest tower. An empty
    // showcase has 0 and 0, so it starts with coins.
    bool wantsCheese = totals.Coin > totals.MouseCoin && GameLogic::Cafe().GetRestTowerCount(CurrentCafe()) > 0;
    auto wanted = wantsCheese ? SkillType::AddRestTowerIncome : SkillType::AddTowerSellPrice;
    auto synergy = Recommend(wanted, freeSeats, recipesByCategory);
    if (!synergy) break;
    for (int category : synergy->MenuIndexes) {
      EnqueueMenu(showcaseIndex, AnyOf(recipesByCategory[category]), BigNumber());
      // Recommend returns nothing larger than the free seats, so this ends at exactly 0 or earlier
      // at the break: a capacity of 6 can take a set of four and then a pair.
      freeSeats--;
    }
  }
  SkillManager::Instance()->RefreshShowcaseSynergySkill();
}

// ---- synergies

// Pairs form from the left; a set replaces all other synergies in its row.
void ShowcaseLogic::CalculateSynergy() {
  constexpr int single = 1, pair = 2;
  auto showcase = GetShowcases().Find(MainShowcaseOf(CurrentCafe()));
  if (!showcase) return;
  auto& menus = showcase->MenuModelDict;
  for (auto menu : MenusInSeatOrder(showcase->ShowcaseIndex)) {
    int seat = menu->SeatIndex;
    // Clears the old result first, so a menu that finds no match ends with 0. Seats to the left
    // are already settled by now, and those to the right still hold old values, which is why only
    // the left is examined.
    menu->SetSynergyIndex(0);
    // Can succeed only on the last seat of a row, when all four menus are known.
    if (Join(menus, seat, SeatsInRow)) continue;
    auto neighbour = menus.Find(seat - 1);
    // A neighbour that already belongs to a pair is not taken again. If any two menus in a full
    // row would match, seat 1 joins 0, seat 2 stays single at first, and seat 3 joins 2.
    if (neighbour && SizeOf(neighbour->SynergyIndex) < pair && Join(menus, seat, pair)) continue;
    Join(menus, seat, single);
  }
  SkillManager::Instance()->RefreshShowcaseSynergySkill();
}

std::vector<std::vector<int>> ShowcaseLogic::GetShowcaseSeatIndexesGroupBySynergy(int showcaseIndex) const {
  std::vector<std::vector<int>> groups;
  // No menu carries -1, so the first one opens a group before groups.back() is used.
  int synergyBefore = -1;
  for (auto menu : MenusInSeatOrder(showcaseIndex)) {
    // The size limit separates equal synergies side by side: two pairs with synergy 7 on seats 0
    // to 3 become {0, 1} and {2, 3}. Synergy 0 has size 0, so such menus stay alone.
    bool joins = menu->SynergyIndex == synergyBefore && menu->SeatIndex % SeatsInRow != 0 &&
                 std::ssize(groups.back()) < SizeOf(menu->SynergyIndex);
    if (!joins) groups.emplace_back();
    groups.back().push_back(menu->SeatIndex);
    synergyBefore = menu->SynergyIndex;
  }
  return groups;
}

std::vector<int> ShowcaseLogic::GetShowcaseSynergies(int showcaseIndex) const {
  std::vector<int> synergies;
  // The first seat speaks for its group, since all seats of a group share one index.
  for (auto& seats : GetShowcaseSeatIndexesGroupBySynergy(showcaseIndex))
    synergies.push_back(GetShowcases().Find(showcaseIndex)->MenuModelDict.Find(seats[0])->SynergyIndex);
  return synergies;
}

int ShowcaseLogic::GetRecipeCategoryIndex(int menuIndex) { return static_cast<int>(CategoryOfRecipe(menuIndex)); }

std::map<int, int> ShowcaseLogic::GetCategoryIndexCounts(const std::vector<int>& categoryIndexes) {
  std::map<int, int> counts;
  for (int category : categoryIndexes) counts[category]++;
  return counts;
}

// ---- the bonuses of the active synergies

SynergyTotals ShowcaseLogic::CalculateTotalSkillValues() const {
  SynergyTotals totals;
  // Counts each group once, not each menu: a pair worth 10 adds 10.
  for (int synergy : GetShowcaseSynergies(MainShowcaseOf(CurrentCafe()))) {
    auto skill = SkillOf(synergy);
    if (skill && skill->SkillType == SkillType::AddTowerSellPrice) totals.Coin += GetShowcaseSynergyValue(synergy);
    if (skill && skill->SkillType == SkillType::AddRestTowerIncome)
      totals.MouseCoin += GetShowcaseSynergyValue(synergy);
  }
  return totals;
}

int ShowcaseLogic::GetShowcaseSynergyValue(int synergyIndex) const {
  auto skill = SkillOf(synergyIndex);
  // The cast cuts off decimals, so 12.7 becomes 12.
  return skill ? static_cast<int>(skill->GetSkillValue()) : 0;
}

std::string ShowcaseLogic::GetShowcaseSynergyTypeText(int synergyIndex) const {
  // Everything but the rest tower skill gives "Coin", a missing skill included.
  auto skill = SkillOf(synergyIndex);
  return skill && skill->SkillType == SkillType::AddRestTowerIncome ? "MouseCoin" : "Coin";
}
