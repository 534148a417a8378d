#pragma once

#include "game/logic/feature_logic.h"
#include "game/save/models/showcase_model.h"

class ShowcaseDataModel;

// Percentages, summed over the active synergies.
struct SynergyTotals {
  int Coin = 0;
  int MouseCoin = 0;
};

// The rules of the showcases. Menus stand on seats in rows of four, and neighbours whose categories go together form a
// synergy, which raises the cafe's income.
class ShowcaseLogic : public FeatureLogic {
 public:
  static constexpr int SeatsInRow = 4;

  Ref<ShowcaseDataModel> SCModel() const;
  const Records<ShowcaseModel>& GetShowcases() const;

  // ---- levels. A showcase without a record is at level 1
  int GetShowcaseLevel(int showcaseIndex) const;
  int GetNextShowcaseLevel(int showcaseIndex) const { return GetShowcaseLevel(showcaseIndex) + 1; }
  bool IsMaxLevel(int showcaseIndex) const;
  void LevelUpShowcase(int showcaseIndex);  // the caller takes the gems
  int GetShowcaseCapacity(int showcaseIndex) const;
  int GetExtraProductionRate(int showcaseIndex) const;  // the percentage of their value that pairs and sets give

  // ---- menus
  const Records<MenuModel>& GetRegisteredMenus(int showcaseIndex);  // by seat; creates the showcase's record
  std::vector<MenuModel*> MenusInSeatOrder(int showcaseIndex) const;
  bool IsShowcaseFull(int showcaseIndex) const;
  static bool IsFirstShowcase(int showcaseIndex);
  void EnqueueMenu(int showcaseIndex, int menuIndex, const BigNumber& price);  // on the lowest free seat
  void DequeueMenu(int showcaseIndex, std::optional<int> seatIndex = {});      // by default, from the lowest taken seat
  void CalculateRecommendMenu(int showcaseIndex);  // empties it, and fills it with the best combination

  // ---- synergies. A group has the seats that share one; a menu that matches no other is a group of its own
  void CalculateSynergy();  // of the current cafe's main showcase
  std::vector<std::vector<int>> GetShowcaseSeatIndexesGroupBySynergy(int showcaseIndex) const;
  std::vector<int> GetShowcaseSynergies(int showcaseIndex) const;  // one for each group
  static int GetRecipeCategoryIndex(int menuIndex);
  static std::map<int, int> GetCategoryIndexCounts(const std::vector<int>& categoryIndexes);

  // ---- the bonuses of the active synergies
  SynergyTotals CalculateTotalSkillValues() const;
  int GetShowcaseSynergyValue(int synergyIndex) const;
  std::string GetShowcaseSynergyTypeText(int synergyIndex) const;  // the name of its currency's picture
};
