#include "game/ui/phone_toast_context.h"

#include "game/app/services/sound_manager.h"
#include "game/foundation/haptic_util.h"

FIELDS(PhoneToastCellContext, AppSprite, AppNameText, MessageText, MessageAlpha, ClickToast)
FIELDS(PhoneToastContext, PhoneToasts)

PhoneToastCellContext::PhoneToastCellContext(const Picture& picture, const std::string& title,
                                             const std::string& message, Action onClick)
    : AppSprite(picture), AppNameText(title), MessageText(message), _onClick(std::move(onClick)) {}

void PhoneToastCellContext::ClickToast() {
  if (_onClick) _onClick();
}

std::shared_ptr<PhoneToastContext> PhoneToastContext::Shared() {
  static const Static<std::shared_ptr<PhoneToastContext>> s_shared;
  if (!*s_shared) *s_shared = Make<PhoneToastContext>();
  return *s_shared;
}

void PhoneToastContext::ToastPhoneMessage(const Picture& picture, const std::string& title, const std::string& message,
                                          Action onClick) {
  constexpr double stay = 3, fade = 1;  // seconds
  constexpr int most = 3;               // at once: of more, the latest
  auto toast = Make<PhoneToastCellContext>(picture, title, message, std::move(onClick));
  while (PhoneToasts.Count() >= most) PhoneToasts.RemoveAt(0);
  PhoneToasts.Add(toast);
  toast->Animate(1.f, 0.f, fade, [cell = toast.get()](float alpha) { cell->MessageAlpha.Set(alpha); })
      .Delay(stay)
      .Curve(Ease::InQuint)
      .OnEnd([this, cell = std::weak_ptr(toast)] { PhoneToasts.Remove(cell.lock()); });
  SoundManager::Instance()->Play(SoundChannel::SFX, "PhoneToast");
  HapticUtil::PlayPresetWarning();
}

void PhoneToastContext::Dispose() {
  Context::Dispose();
  DisposeAll(PhoneToasts);
}
