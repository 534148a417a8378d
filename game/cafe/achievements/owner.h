#pragma once

#include "game/cafe/interactable_object.h"

// States of the owner's animator while at home.
namespace OwnerState {
constexpr auto Sit = "Miniroom_Sit", Sleep = "Miniroom_Sleep", Talk = "Miniroom_TalkRight";
constexpr auto Drink = "Miniroom_CoffeeDrink";  // and states that begin with this name
}  // namespace OwnerState

// The owner in the mini-room, who says something when tapped.
class Owner : public InteractableObject {
 public:
  Ref<SceneObject> Visitor;

  bool IsTalking() const;
  void OnClickObject();
  void ShowSingleSpeechBubble();
  void StartVisitorConversation();
  void RemoveDualSpeechBubble();

 private:
  void OnRaycastReceived() override { OnClickObject(); }
};

// The cat who drops in for a chat.
class OwnersGuest : public InteractableObject {
  void OnRaycastReceived() override;
};
