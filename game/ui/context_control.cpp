#include "game/ui/context_control.h"

namespace ContextControl {

void ToastSystemMessage(const std::string& text) { Log::Info("[Toast] {}", text); }
void ToastSystemMessageAsTerm(const std::string& term) { ToastSystemMessage(Localization::Text(term)); }
void ToastPhoneMessage(const PhoneToast& toast) { ToastSystemMessageAsTerm(toast.MessageTerm); }
void ToastPhoneMessage(const Picture& picture, const std::string& title, const std::string& message, Action onClick) {
  ToastSystemMessage(message);
}
Answer<bool> OpenConfirmPopup(const ConfirmPopup& popup) {
  Log::Info("[Popup] {}: {}", popup.Title, popup.Text);
  return {};
}
void OpenNotEnoughPopup(const Item& cost) { Log::Info("[Popup] not enough {}", EnumName(cost.ItemType)); }
void OpenTooltipWithTerm(SceneObject& target, const std::vector<std::string>& terms) {}
vec2 GetTrackingResourceIconPosition(ItemType type) { return vec2(0); }

}  // namespace ContextControl
