#pragma once

#include "game/ui/windows/home/home_part_context.h"

// The home screen's entry points to photos: buttons into the feed, and a mouse that would like its picture taken.
class PhotoButtonsContext : public HomePartContext {
 public:
  Property<bool> IsPhotoAppFeedActive;  // the hall of fame
  Property<bool> HasLevelReward;
  Property<bool> HasButtons;

  void Initialize() override;
  void OpenPhotoApp();  // at the player's level
  void OpenPhotoAppFeed();
  void OpenPhotoAppHallOfFame();

 protected:
  void Refresh() override;
  void OnFocus() override;

 private:
  void CreatePhotoPromotionBubble();
};
