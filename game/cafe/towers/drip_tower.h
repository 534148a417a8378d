#pragma once

#include "game/cafe/towers/tower.h"

// The bar serves the cat in front of it: the player taps it, or a barista does it alone.
class DripTower : public Tower {
 public:
  static DripTower* Get();  // of the loaded cafe, or none

  Event<> OnCookableChanged;
  Event<bool> OnOwnerAppeared;
  bool IsCookable = false;  // a cat waits for its coffee
  bool IsCooking = false;

  void TakeOrder();  // of the cat in front of it
  void Cook();       // unless it does so already
  void SetCookable(bool isCookable);
  void ForceSetAsCookable() { SetCookable(true); }  // for a story, which needs no guest
  void ForceSetAsNotCookable() { SetCookable(false); }
  bool CheckFocusInterrupted() override;  // a tap brews; the bar is never in focus
  void AppearOwner();
  void DisappearOwner();
  bool IsOwnerAppeared() const { return _isOwnerAppeared; }
  void SetOwnerAway(bool isAway);          // for a while of a story
  void SetCoffeeBeanIndex(int beanIndex);  // its flavours stand on the bar
  void RefreshLevelText();                 // the level of the mastery of hand drip

  void OnBuildTower() override;

  void Started() override;

 protected:
  void InitializeTower() override;

 private:
  Task<> Brew();
  void SellCoffee();
  void RefreshStaff();
  void Show(const std::string& character, bool isShown);
  void UpdateOwnerStateByStory(bool isPlaying);
  bool _isOwnerAppeared = true, _isOwnerAway = false;
};

// Marks the model of the bar as the one whose timelines call its methods.
class DripTowerAnimationEventListener : public Component {};
