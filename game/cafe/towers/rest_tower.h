#pragma once

#include "game/cafe/towers/tower.h"

// Workers rest here. It earns cheese while the game is running. It can be collected once the last guest has left.
class RestTower : public Tower {
 public:
  static RestTower* GetEmptyRestTower();                 // without reservations, or null
  static std::vector<RestTower*> GetTowersWithCheese();  // in the order in which it appeared

  int GuestCount() const;
  int ReservedGuestCount() const { return _reservedGuests; }  // including those on their way
  void GuestReserve() { _reservedGuests++; }
  bool GuestVisit(SceneObject& mouse);  // false if it is full. Until its exit, a figure takes the place of the mouse
  void GuestExit(SceneObject& mouse);   // also for a guest that found no place
  vec3 NavTargetPosition() const { return Object().Position() + vec3(3, 0, 0); }

  bool CheckFocusInterrupted() override;  // collects the cheese
  void OnClickBubble() override;
  void MoveTower(int newSeat) override;
  void LateFrame() override;
  void Destroyed() override;
  void CountSeconds();  // saves the seconds that have earned something since the last call

 protected:
  void InitializeTower() override;

 private:
  double BonusOfManagers() const;
  void OfferIncome();
  void ShowHost();
  void DressGuests();

  // Each guest keeps its seat.
  struct Seat {
    Ref<SceneObject> Figure, Guest;
    Transform Place;  // of the figure
  };
  std::vector<Seat> _seats;
  int _reservedGuests = 0;
  double _countedUntil = Clock::RealTime();  // in time of play, because it earns nothing while the game is closed
  double _bonus = 1;                         // of the seconds that are not counted yet
  bool _isCollectable = false, _isGamePaused = false;
};

// Marks a piece of cheese in a model.
class MouseCoin : public Component {};
