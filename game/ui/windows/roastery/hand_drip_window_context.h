#pragma once

#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/windows/floor/focus_popup_context.h"

// Chooses a bean for the bar from the loose beans, which only exist in old saves. Nothing in the game opens it.
class HandDripWindowContext : public FocusPopupContext {
 public:
  Property<bool> IsEmpty, HasMultipleCoffeeBeans;
  Collection<BoolContext> Navigators;  // a dot for each bean
  Property<std::string> Level;         // of the mastery of hand drip
  Collection<ResourceItemTypeCellContext> ResourceItemCells;

  // The chosen bean.
  Property<std::string> BeanName;
  Property<std::string> Price, BeanAmount;  // never set
  Property<Picture> CardSprite;
  Property<Rgba> RarityColor;
  Collection<ColorContext> RarityStars;
  Property<bool> IsRegularCoffeeBean, HasFlavor;
  Collection<StringContext> Flavors;

  // Where beans come from.
  Property<bool> IsRoastingOpen, HasRoasteryTicket;
  Property<std::string> RoasteryUnlockDescription;

  void Initialize() override;
  void Dispose() override;
  void Refresh();
  void SetNextBean();
  void SetPreviousBean();
  void BrewingCoffee();
  void GoToRoasters();
  void OpenBeanCard();

 private:
  void OnFocus() override;
  void ShowBean(int beanIndex);

  int _navigatorIndex = 0;
  int _beanIndex = 0;
};

// Brewing by pressing and releasing. Nothing counts its tries or moves its gauge: the bar works out the tip itself.
class BrewingWindowContext : public WindowContext {
 public:
  Property<Picture> FirstTrySprite, SecondTrySprite, ThirdTrySprite;
  Property<float> BrewingValue, PerfectValue;
  Property<bool> IsActiveDescription;
  Property<bool> IsPerfect, IsGood, IsBad;
  Property<bool> IsPriceAdderRevealed, IsPriceRevealed;
  Property<Rgba> PriceAdderColor;
  Property<std::string> PriceAdder, Price;

  void Reset();
  void StartBrewing();
  void Brewing() {}
  void EndBrewing();

 private:
  void OnShowing() override;
  void OnHiding() override { ShowCameraButton(); }
  static void HideCameraButton();
  static void ShowCameraButton();

  int _triesLeft = 0;
  bool _isResultShown = false;
};
