#pragma once

#include "game/logic/bean_card_logic.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/windows/roastery/bean_card_list_context.h"

// A place in the bag.
class BeanCardSlotContext : public Context {
 public:
  Property<bool> IsSlotEmpty = true;
  Property<Picture> BeanCardSprite;
  Event<> OpenCardListRequested;

  void OpenCardList() { OpenCardListRequested.Raise(); }
};

// A flavour in demand, and how many beans in the bag have it. While the player chooses, a tap filters the cards by it.
class ExpectFlavorContext : public Context {
 public:
  int FlavorIndex = 0;
  Property<std::string> FlavorName;
  Property<int> FlavorCount;
  Property<bool> IsFilterActive;

  void PressFlavorButton();
};

class RewardSlotContext : public Context {
 public:
  Property<bool> IsSlotEmpty = true;
  Property<std::shared_ptr<::ItemCellContext>> ItemCellContext;
};

ENUM(PackagingPanel, SelectedCard, CardList)

// Fills a bag with bean cards, sells it, and collects what it has brought.
class BeanPackagingWindowContext : public WindowContext {
 public:
  Property<PackagingPanel> PanelStatus;
  Property<std::string> TitleText;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Event<std::string> TooltipTrigger;

  // The bag.
  Collection<BeanCardSlotContext> BeanCardSlots;
  Collection<ExpectFlavorContext> ExpectFlavors;
  Collection<RewardSlotContext> RewardSlots;
  Property<std::shared_ptr<::BeanCardListContext>> BeanCardListContext;
  Property<bool> IsReadyToStart;

  // Its sale.
  Property<BeanPackagingStatus> PackagingStatus;
  Property<DateTime> PackagingEndTime;
  Property<float> PackagingElapseTimeProportion;

  void Initialize() override;
  void Dispose() override;
  void Refresh();

  // ---- choosing, only while no sale is running
  void OpenCardList();
  void FinishCardSelect();
  void SetCardAsRecommended();
  void FilterWithFlavor(int flavorIndex);
  void DisableFilter();

  // ---- selling
  void SaleStart();  // asks first when the bag is not full
  void StartBeanPackagingSale();
  void OpenTimeSkipWindow();
  void GetReward();

  void PressFlavorInfoButton();
  void PressCloseButton();

 private:
  void OnShowing() override;
  void OnHiding() override { StopRoutines(); }
  void ShowPanel(PackagingPanel panel);
  void RefreshSale();
  void RefreshBag();
  void RefreshFlavors();
  void RefreshRewards();
};
