#pragma once

#include "game/cafe/towers/tower.h"

// Workers rest here. It earns mouse coins while the game is played; they can be taken when the last guest has left, and
// wait until then.
class RestTower : public Tower {
 public:
  static RestTower* GetEmptyRestTower();                 // that nobody has chosen, or none
  static std::vector<RestTower*> GetTowersWithCheese();  // in the order in which it came

  int GuestCount() const { return static_cast<int>(_guests.size()); }
  int ReservedGuestCount() const { return _reservedGuests; }  // also those on their way
  void GuestReserve() { _reservedGuests++; }
  bool GuestVisit(SceneObject& mouse);  // false: it is full
  void GuestExit(SceneObject& mouse);   // also of one that found no place
  vec3 NavTargetPosition() const { return Object().Position() + vec3(3, 0, 0); }

  bool CheckFocusInterrupted() override;  // collects
  void OnClickBubble() override;
  void MoveTower(int newSeat) override;
  void Destroyed() override;
  void CountSeconds();  // that have earned something, into the save

 protected:
  void InitializeTower() override;

 private:
  double BonusOfManagers() const;
  void OfferIncome();
  void ShowGuests();
  std::vector<Ref<SceneObject>> _guests;
  int _reservedGuests = 0;
  double _countedUntil = Clock::RealTime();  // in time of play: that outside the game earns nothing here
  double _bonus = 1;                         // of the seconds that are not counted yet
  bool _isCollectable = false, _isGamePaused = false;
};

// Marks a piece of cheese in a model.
class MouseCoin : public Component {};
