#pragma once

#include "game/cafe/cats/cat.h"

// Comes to the bar, waits for its coffee until its patience runs out, drinks it, and tips by how long it waited.
class VisitorCat : public Cat {
 public:
  Event<> OnReachedTarget;  // it has sat down at the bar

  bool IsSeated() const { return _isSeated; }
  void StopWaitingForMenu();
  void EatMenu(int menuIndex);

 protected:
  void OnInitialized() override;

 private:
  void SitDown();
  Task<> WaitForMenu();
  void OnEatComplete(int track);
  bool _isSeated = false;
  float _waitingTime = 0;
};
