#pragma once

#include "game/cafe/showcase/shop_counter.h"
#include "game/save/change_event_type.h"

class Menu;

ENUM(ShowcaseSellType, Auto, Click, CatPickUp)

// Shows the menus that the save has on its seats. The name of its object is its index. The main showcase of a cafe can
// be tapped, grows with its level, and has a tray for each synergy. A second one is at the coffee bar.
class Showcase : public ShopCounter {
 public:
  using SellType = ShowcaseSellType;

  int ShowcaseIndex = 0;
  std::map<int, Ref<Menu>> Menus;  // by seat

  Showcase() : ShopCounter(90, {0, 1, 0}) {}
  static Showcase* Get(int showcaseIndex);  // or null
  static Showcase* GetHandDripShowcase();   // or null

  void OnClick() { Focus(true); }  // from any window
  void OnBuild();
  void OnLevelUp();
  void ShowShowcase();
  void SellMenu(SellType sellType);  // the one on the first seat

  // Seats
  SceneObject* PlaceOf(int seatIndex) const;  // or null
  int HaveEmptySeat() const;                  // the first one, or -1
  void SetEmptyMenuSeat(int seatIndex);       // removes its menu
  void DequeueAllMenu();

  void Created() override;
  void Enabled() override;
  void Started() override;
  void Disabled() override;

 protected:
  void ShowInFocusMode() override;
  void OnFocused() override;
  void OnUnfocused() override { SetFocusedLook(false); }

 private:
  bool IsMain() const;
  bool IsHandDrip() const;
  void OnAssetChanged(ChangeEventType type, const std::any& details);
  void InitializeMenus();
  void RefreshMesh();
  void AddShowcaseContext();
  void SetMenuTray();
  void SetFocusedLook(bool isFocused);
  void ShowSale(const Menu& menu, SellType sellType) const;
};

namespace ObjectFactory {
SceneObject& CreateMenuTray(SceneObject& showcase, vec3 position, float width);  // width in seats
}
