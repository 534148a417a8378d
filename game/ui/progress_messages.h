#pragma once

#include "game/data/items/item.h"
#include "game/foundation/singleton.h"

// Rules and the save know nothing of the screen. This listens to their events, and shows toasts, questions and popups.
class ProgressMessages : public Singleton<ProgressMessages> {
 public:
  void TellOfFullDevice();  // each time that it prevents what the player wants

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

  void TellOfUnpacked(const std::vector<int>& coreRewards, const std::vector<Item>& items, bool hasGivenWay);
  void AskToWaste(int64_t seconds, Answer<bool> isWanted);
  void TellOfUnsavedGame();

  bool _hasToldOfFullDevice = false;
};
