#pragma once

#include "game/cafe/towers/tower.h"

// The coffee bar. It brews for the cat in front of it when the player taps it, or automatically if there is a barista.
class DripTower : public Tower {
 public:
  static DripTower* Get();  // in the loaded cafe, or null

  Event<> OnCookableChanged;
  Event<bool> OnOwnerAppeared;
  bool IsCookable = false;  // a cat waits for its coffee
  bool IsCooking = false;

  void TakeOrder();  // of the cat in front of it
  void Cook();       // unless it is already cooking
  void SetCookable(bool isCookable);
  void ForceSetAsCookable() { SetCookable(true); }  // for a story, which needs no guest
  void ForceSetAsNotCookable() { SetCookable(false); }
  bool CheckFocusInterrupted() override;  // a tap brews; the bar is never in focus
  void AppearOwner();
  void DisappearOwner();
  bool IsOwnerAppeared() const { return _isOwnerAppeared; }
  void SetOwnerAway(bool isAway);          // during a part of a story
  void SetCoffeeBeanIndex(int beanIndex);  // shows its flavours on the bar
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
