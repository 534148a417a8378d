/*
 * Queues phone banners and shows them one after another. ToastPhoneMessage adds to the queue and
 * starts a routine if none is running. The routine waits for room and for the home screen, asks
 * whether the message is still news and hands the toast to Show, which removes it after its fade.
 */
#include "game/ui/phone_toast_context.h"

#include "game/app/services/sound_manager.h"
#include "game/foundation/haptic_util.h"
#include "game/ui/windows/home/home_window_context.h"

FIELDS(PhoneToastCellContext, AppSprite, AppNameText, MessageText, MessageAlpha, ClickToast)
FIELDS(PhoneToastContext, PhoneToasts)

PhoneToastCellContext::PhoneToastCellContext(const Picture& picture, const std::string& title,
                                             const std::string& message, Action onClick)
    : AppSprite(picture), AppNameText(title), MessageText(message), _onClick(std::move(onClick)) {}

void PhoneToastCellContext::ClickToast() {
  // Messages without an action pass an empty one, and a tap then does nothing.
  if (_onClick) _onClick();
}

std::shared_ptr<PhoneToastContext> PhoneToastContext::Shared() {
  static const Static<std::shared_ptr<PhoneToastContext>> s_shared;
  if (!*s_shared) *s_shared = Make<PhoneToastContext>();
  return *s_shared;
}

void PhoneToastContext::ToastPhoneMessage(const Picture& picture, const std::string& title, const std::string& message,
                                          Action onClick, std::function<bool()> isNews) {
  _waiting.push_back({Make<PhoneToastCellContext>(picture, title, message, std::move(onClick)), std::move(isNews)});
  // A routine that is already running takes the new toast from the queue itself.
  if (!_showing) _showing = StartRoutine(ShowWaiting());
}

Task<> PhoneToastContext::ShowWaiting() {
  constexpr int most = 3;         // at once
  constexpr double pause = 0.25;  // between two, so that each can be heard
  while (!_waiting.empty()) {
    // With four waiting, three appear at about 0, 0.25 and 0.5 seconds. The fourth follows when
    // the first is gone, after 3 + 1 = 4 seconds.
    co_await Until([this] { return PhoneToasts.Count() < most && HomeWindowContext::IsSettled(); });
    auto next = std::move(_waiting.front());
    _waiting.pop_front();
    // Asked after the wait, since the news may have gone stale meanwhile. A dropped toast costs no
    // pause.
    if (next.IsNews && !next.IsNews()) continue;
    Show(next.Toast);
    co_await Seconds(pause);
  }
}

void PhoneToastContext::Show(std::shared_ptr<PhoneToastCellContext> toast) {
  constexpr double stay = 3, fade = 1;  // seconds
  PhoneToasts.Add(toast);
  // The end callback holds the toast weakly, so the animation does not keep it alive.
  toast->Animate(1.f, 0.f, fade, [cell = toast.get()](float alpha) { cell->MessageAlpha.Set(alpha); })
      .Delay(stay)
      .Curve(Ease::InQuint)
      .OnEnd([this, cell = std::weak_ptr(toast)] { PhoneToasts.Remove(cell.lock()); });
  SoundManager::Instance()->Play(SoundChannel::SFX, "PhoneToast");
  HapticUtil::PlayPresetWarning();
}

void PhoneToastContext::Dispose() {
  Context::Dispose();
  _waiting.clear();
  DisposeAll(PhoneToasts);
}
