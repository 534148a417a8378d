#pragma once

#include "game/cafe/interactable_object.h"

// What the owner can be doing at home: states of the animator.
namespace OwnerState {
constexpr auto Sit = "Miniroom_Sit", Sleep = "Miniroom_Sleep", Talk = "Miniroom_TalkRight";
constexpr auto Drink = "Miniroom_CoffeeDrink";  // and those that begin so
}  // namespace OwnerState

// The owner in the mini-room, who says a word when tapped.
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
