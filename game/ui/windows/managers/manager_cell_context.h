#pragma once

#include "game/data/tables/manager.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/value_contexts.h"

class ManagerModel;

// A manager: portrait, name and rarity, plus level and cards if the player has it. Layout: manager_card.
class ManagerCellContext : public ItemCellContext {
 public:
  int ManagerIndex = 0;  // 0: none
  Property<std::string> Name, Level, LevelNumberOnly, ExpProgress;
  Property<Picture> ManagerSprite, SkillTypeIcon;
  Property<float> ExpProportion;
  Property<Rgba> SliderColor, RarityColor;
  Property<bool> IsNew, IsLevelUpAvailable;
  Collection<ColorContext> RarityStars;
  Event<> BronzeTrigger, SilverTrigger, GoldTrigger, PlatinumTrigger;  // it arrives as a reward
  Event<> ManagerTokenTrigger;                                         // and has turned into tokens

  explicit ManagerCellContext(const ::Item& reward);           // after it was granted
  explicit ManagerCellContext(const ::ManagerModel* manager);  // or none
  explicit ManagerCellContext(const DataTable::Manager& row);
  void Initialize() override;

  ::ManagerModel* ManagerModel() const;  // none unless the player has it
  void SetManager(const ::ManagerModel& manager);
  void SetManagerFromData(const DataTable::Manager& row);
  void RefreshNotification();
};

// Shared by the windows of managers.
namespace ManagerView {
std::string Text(int managerIndex, const char* part);  // "Name", "FlavorText" or "Description"
Picture SkillTypeIcon(const DataTable::Manager& row);
void FillStars(Collection<ColorContext>& stars, int rarity);

// Raises the trigger of that rarity, if there is one.
template <class T>
void RaiseRarityTrigger(T& viewModel, int rarity) {
  std::array triggers{&viewModel.BronzeTrigger, &viewModel.SilverTrigger, &viewModel.GoldTrigger,
                      &viewModel.PlatinumTrigger};
  if (rarity >= 1 && rarity <= std::ssize(triggers)) triggers[rarity - 1]->Raise();
}
}  // namespace ManagerView
