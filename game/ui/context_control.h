#pragma once

#include "game/data/items/app.h"
#include "game/data/items/item.h"

struct PhoneToast {
  AppType App{};
  std::string TitleTerm, MessageTerm;
  TextMap Parameters = {};  // of the message
  Action OnClick = {};
};

struct ConfirmPopup {
  std::string Title, Text;
  std::string Confirm = {}, Cancel = {};  // empty: "OK"; a round button without a text
  bool HasCancel = false;
  bool IsDeadEnd = false;  // nothing else opens after it
  std::string TitleColor = "#000000", ConfirmColor = "#0ba860";
};

// What every feature can say to the player: toasts, tooltips, questions.
namespace ContextControl {

void ToastSystemMessage(const std::string& text), ToastSystemMessageAsTerm(const std::string& term);
void ToastPhoneMessage(const PhoneToast& toast);  // waits until the start-up is over
void ToastPhoneMessage(const Picture& picture, const std::string& title, const std::string& message, Action onClick);
Answer<bool> OpenConfirmPopup(const ConfirmPopup& popup);  // true: confirmed. Ignored after a dead end
void OpenNotEnoughPopup(const Item& cost);                 // the reaction to a price that the player cannot pay
void OpenTooltipWithTerm(SceneObject& target, const std::vector<std::string>& terms);
vec2 GetTrackingResourceIconPosition(ItemType type);  // where the counter of this resource stands on the screen

}  // namespace ContextControl
