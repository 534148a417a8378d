#pragma once

#include "game/data/tables/achievement.h"
#include "game/ui/window_context.h"

// Above the mini-room: describes the trophy that was tapped, and leads to the list and to the camera.
class MiniroomWindowContext : public WindowContext {
 public:
  int TrophyIndex = TrackOf(DataTable::AchievementType::SellProduct);  // the one tapped last
  Property<vec3> TrophyTransform;                                      // where the arrow points, in the cafe
  Property<Picture> TrophySprite;
  Property<std::string> TrophyName, TrophyMission, TrophyGrantedDate;
  Property<bool> IsInfoViewActive, IsArrowActive;
  Property<bool> IsButtonsActive;  // not while the room celebrates
  Property<bool> IsAchievementUnlocked, IsPhotoUnlocked, HasNotification;

  // The room has no level or text of its own, so these stay empty.
  Property<std::string> Level, NextLevel, DescriptionTerm;
  Property<float> LevelSliderValue;
  Dictionary DescriptionParams;

  void Initialize() override { Refresh(); }
  void Refresh();

  // For the room and its trophies.
  void OpenTrophyInfo() { IsInfoViewActive.Set(true); }
  void CloseTrophyInfo() { IsInfoViewActive.Set(false); }
  void EnableArrow() { IsArrowActive.Set(true); }
  void DisableArrow() { IsArrowActive.Set(false); }
  void EnableButtons() { IsButtonsActive.Set(true); }
  void DisableButtons() { IsButtonsActive.Set(false); }

  void PressAchievementButton();
  void PressPhotoButton();
  void LeaveFocusMode();
  void OnBack() override;

 private:
  void OnShowing() override;
  void OnFocus() override { Refresh(); }
  void OnDequeueing() override;
};
