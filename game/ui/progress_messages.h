#pragma once

#include "game/foundation/singleton.h"

// Rules and the save know nothing of the screen. This listens to their events, and shows toasts, questions and popups.
class ProgressMessages : public Singleton<ProgressMessages> {
 protected:
  void OnAwake() override;

 private:
  void FollowRecipes();
  void FollowMasteries();
  void FollowCatBook();
  void FollowCoins();
  void FollowAchievements();
  void FollowResources();
  void FollowRewards();

  void AskToWaste(int64_t seconds, Answer<bool> isWanted);
  void TellOfFullDevice();

  bool _hasToldOfFullDevice = false;
};
