#pragma once

#include "game/cafe/interactable_object.h"

// The part of a trophy that takes taps.
struct BoxColliderInfo {
  int ColliderId = 0;  // the trophy's index, or 0 for all others
  vec3 Center{0}, Size{1};

  void ApplyTo(TouchBox* box) const;
};

// The stand of one achievement track in the mini-room. It has a child for each grade, named after the trophy's index.
class Trophy : public InteractableObject {
 public:
  std::vector<BoxColliderInfo> ColliderInfos;
  Ref<SceneObject> Arrow;  // where the window points at it
  Ref<Feedback> GetTrophyFeedback, LevelUpFeedback;

  static std::optional<int> NumberOf(const std::string& name);  // of a stand or a trophy

  void RefreshTrophyColliderData(const std::string& childName);
  BoxColliderInfo GetColliderData(int colliderId);
  std::string TryGetActiveChildTrophyName() const;  // or the stand's own
  SceneObject* GetArrowTransform();
  void PlayFeedBack();  // celebrates what the level-up window is about to show
  void OnClickObject();

 private:
  void OnRaycastReceived() override { OnClickObject(); }

  std::optional<BoxColliderInfo> _defaultColliderInfo;
};
