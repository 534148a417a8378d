#pragma once

#include "game/cafe/cats/cat.h"

// Comes to the bar, waits for its coffee as long as its patience lasts, drinks, and tips by how long it had to wait.
class VisitorCat : public Cat {
 public:
  Event<> OnReachedTarget;  // it sits at the bar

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
