#pragma once

#include "game/foundation/singleton.h"

// The save knows no screen. This hears its events and tells the player: by toasts, questions and red dots.
class ProgressMessages : public Singleton<ProgressMessages> {
 protected:
  void OnAwake() override;

 private:
  void FollowRecipes();
  void FollowMasteries();
  void FollowCatBook();
  void FollowResources();

  void AskToWaste(int64_t seconds, Answer<bool> isWanted);
  void TellOfFullDevice();

  bool _hasToldOfFullDevice = false;
};
