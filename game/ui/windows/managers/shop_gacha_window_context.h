#pragma once

#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/windows/managers/probability_cell_context.h"
#include "game/ui/windows/shop/shop_cell_context.h"

ENUM(GachaCategory, ManagerGacha, InteriorGacha)

// One draw or ten, for tickets if the player has enough of them.
class ShopGachaCellContext : public ShopCellContext {
 public:
  Property<bool> IsNormalGacha, IsInterior, HasEnough;

  explicit ShopGachaCellContext(const DataTable::Shop& row);
  void Refresh() override;
  void OnClick() override;
  std::optional<Item> TicketPrice() const;  // none if the player pays the product's own price

 private:
  void HandleBuyProductResult(BuyProductResult result) override;
  int GachaCount() const { return ShopData->Index % 10 == 0 ? 1 : 10; }
  void Draw() const;
};

// Where managers and interiors are drawn.
class ShopGachaWindowContext : public WindowContext {
 public:
  using CategoryType = GachaCategory;

  Property<CategoryType> SelectedCategory;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Collection<ShopGachaCellContext> GachaShopCells;

  static void Open(CategoryType category);
  static void OfferFreeDraw();  // for the story, which makes the draw itself

  void Initialize() override { SelectCategory(CategoryType::ManagerGacha); }
  void Dispose() override;
  void SelectCategory(CategoryType category);
  void SelectCategoryCommand(std::string name);
  void Refresh();

  void OpenShop();
  void OnClickStorage();
  void OnClickManagerProbability();
  void PressEscapeButton() { OnBack(); }

 private:
  void OnFocus() override;
};

// The chances of the draws in the open tab.
class GachaProbabilityWindowContext : public WindowContext {
 public:
  Property<std::string> TitleText;
  Property<bool> HasSpecialGacha{true};
  Collection<ProbabilityCellContext> NormalCells, SpecialCells;

  void Initialize() override;
  void Refresh();
  void PressEscapeButton() { OnBack(); }

 private:
  void OnShowing() override { Refresh(); }
};
