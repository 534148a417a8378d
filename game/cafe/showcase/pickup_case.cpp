/*
 * Shows the case while there are special orders, with a bubble whose picture depends on whether
 * one of them is completed. RefreshVisible reads the orders and stores the result, on which the
 * bubble and taps on the case then depend, so it must run again when the first order comes or the
 * last one goes. If just the progress changes, replacing the icon is enough.
 */
#include "game/cafe/showcase/pickup_case.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/showcase/menu.h"
#include "game/progression/quests/quest_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/cats/special_order_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"

FIELDS(PickupCase, FocusCameraDistance, FocusCameraHeightPivot)

namespace {
Picture BubbleSprite() {
  bool isAnyDone = QuestManager::Instance()->IsAnySpecialOrderCompleted();
  return ObjectFactory::GetGameSprite(isAnyDone ? "UI_SpecialOrder_1" : "UI_SpecialOrder_0");
}
}  // namespace

void PickupCase::Receive(int menuIndex) {
  // Without a case in the scene, nothing is created. The new menu needs no further care, as it
  // removes itself.
  if (auto pickupCase = Get()) ObjectFactory::CreateMenuObject(menuIndex, *pickupCase);
}

void PickupCase::RefreshVisible() {
  _isVisible = !QuestManager::Instance()->SpecialOrderQuests.empty();
  // Switches the first child and not the object itself, so this component stays enabled while the
  // case is hidden.
  Object().Child(0)->SetActive(_isVisible);
  AddInteractableBubble();
}

void PickupCase::AddInteractableBubble() {
  // Removing the old bubble first keeps repeated calls from stacking them, and leaves none when
  // the case is hidden.
  OnRemoveInteractableBubble.Raise();
  if (_isVisible) ContextOf<InGameWindowContext>()->AddInteractableBubbleContext(*this, Picture(), BubbleSprite());
}

void PickupCase::RefreshInteractableBubbleIcon() {
  ContextOf<InGameWindowContext>()->ChangeInteractableBubbleSprite(Object(), Picture(), BubbleSprite());
}

void PickupCase::OnClickObject() {
  if (_isVisible) ShopCounter::OnClickObject();
}

// A tap always removes the bubble, even if it opens nothing, so a new one is added. It stays hidden during the focus.
void PickupCase::OnClickBubble() {
  OnClick();
  After(NextFrame(), [this] { AddInteractableBubble(); });
}

void PickupCase::Disabled() {
  ShopCounter::Disabled();
  OnRemoveInteractableBubble.Raise();
}

void PickupCase::OnFocused() {
  CameraManager::Instance()->Spotlight(&Object());
  // Refreshed before the window opens, so that it starts with the current orders.
  ContextOf<SpecialOrderWindowContext>()->Refresh();
  UINavigation::Push(WindowName::SpecialOrder, {.KeepsBeforeInteractable = true});
}

void PickupCase::OnFocusModeDequeued() {
  // Comes before the branch, because the spotlight must end even if the story takes over.
  CameraManager::Instance()->Spotlight(nullptr);
  if (UINavigation::IsCurrent(WindowName::Story))
    Focus(false);  // the story has the camera
  else
    ShopCounter::OnFocusModeDequeued();
}
