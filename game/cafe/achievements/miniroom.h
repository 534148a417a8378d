#pragma once

#include "game/cafe/focusable_object.h"
#include "game/save/change_event_type.h"

class Owner;

// The owner's room, with the trophies. The owner is here whenever the bar does not need them.
class Miniroom : public FocusableObject {
 public:
  Ref<SceneObject> Trophies;  // its children are the stands, named after their tracks
  Ref<Label> Sign;
  Ref<::Owner> Owner;
  Ref<SceneObject> Guest, OwnerCoffee;
  vec4 CamBounds{6, -6, -8, 8};  // top, bottom, left and right, relative to the view of the whole room

  static Miniroom* Get();  // null if the scene has no room

  // ---- celebrating a claimed step
  bool IsLevelUp = false;
  int AchievementIndex = 0;
  void Celebrate(int achievementIndex);

  void OnClickObject() override;
  void TriggerVisitorTouch();

  // Called by its window.
  void OnShowing();
  void OnWindowClosed();

  void Started() override;

 private:
  OrbitView View() const override { return {.ZoomBounds = {60, 80}}; }
  void ShowInFocusMode() override;
  void OnFocused() override;
  vec3 ViewPoint() const;
  void OnSaveChanged(ChangeEventType type, const std::any& details);
  void RefreshSign();

  // ---- the owner's day: miniroom_owner.cpp
  Task<> FindDripTowerWithDelay();
  void HandleDripTowerFocus(bool isAtBar);
  void FollowStory();
  void HideOwner();
  void ShowOwner();
  void BeginOwnersDay();
  Task<> InitializeOwnerState();
  Task<> TransitionToDripCoffee();
  void ReceiveGuest();
  Task<> VisitGuest();
  Task<> LetGuestLeave();

  // ---- trophies
  void InitializeTrophyObject();
  static void UpdateChildrenTrophyObject(SceneObject& stand, const std::string& childTrophyName);
  SceneObject* MatchingTrophy() const;  // the stand of the step that was claimed, or null
  Task<> UpgradeTrophy();
  void GetLevelUpWindow();  // ends the celebration with the congratulations

  bool _isAtBar = false;
};
