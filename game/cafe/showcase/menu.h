#pragma once

#include "game/cafe/interactable_object.h"
#include "game/data/tables/recipe.h"
#include "game/foundation/big_number.h"

class MenuModel;
class PickupCase;
class Showcase;

// A finished menu that stands in the cafe: on a seat of a showcase, or for a moment in the pickup case.
class Menu : public InteractableObject {
 public:
  const DataTable::Product* ProductData = nullptr;
  BigNumber Price;
  Ref<::Showcase> Showcase;
  Ref<::PickupCase> PickupCase;

  static std::vector<Menu*> GetAllMenus();
  static std::vector<Menu*> GetAllMenus(int menuIndex);
  static std::vector<Menu*> GetAllMenusByCategory(int menuCategoryIndex);  // 20100 for all doughnuts

  void Initialize(const MenuModel& menuModel, ::Showcase& showcase, int showcaseSeat);
  void Initialize(::PickupCase& pickupCase, int menuIndex);
  void SellMenu(bool isAutoSell);  // later calls do nothing
  BigNumber AutoSellPrice() const;
  void DequeueMenu();  // takes it off its seat, unsold
  void Despawn() { Object().Destroy(); }

  // What it stands on
  void HideAllTrays();
  void ShowTray(int trayIndex);
  void HidePriceTag();
  void SetPriceTagText(const BigNumber& price);

 private:
  void Bind(int menuIndex);
  void OnRaycastReceived() override;
  void Leave(const std::string& animation);

  int _showcaseSeat = 0;
  bool _isSelling = false;
};

namespace ObjectFactory {
Menu& CreateMenuObject(const MenuModel& menuModel, Showcase& showcase, int showcaseSeat);
Menu& CreateMenuObject(int menuIndex, PickupCase& pickupCase);
}  // namespace ObjectFactory
