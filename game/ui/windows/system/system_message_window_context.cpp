/*
 * Shows plain messages and level-ups through the same properties, one at a time. Both toasts set
 * their texts and the level-up flag, then call Fade, which drops the running animation and starts
 * anew. The flag also decides whether a change of window hides the message early.
 */
#include "game/ui/windows/system/system_message_window_context.h"

#include "game/ui/ui_navigation.h"
#include "texts/UI.h"

FIELDS(SystemMessageWindowContext, Message, MessageAlpha, MessagePosition, IsLevelUpMessage, BeforeLevel, AfterLevel)

namespace {
double ReadingTimeOf(const std::string& message) {
  constexpr double lettersPerSecond = 20;
  // A size of 50 gives 2.5 seconds. Below 20 it stays at 1 second, and above 60 at 3.
  return std::clamp(static_cast<double>(message.size()) / lettersPerSecond, 1., 3.);
}
}  // namespace

void SystemMessageWindowContext::Initialize() {
  Listen(UINavigation::OnCurrentWindowChanged, &SystemMessageWindowContext::MakeWay);
}

// After a level-up, a window often opens, and the message would cover its title.
void SystemMessageWindowContext::MakeWay(WindowName window) {
  // Plain messages stay when the window changes, and so does a level-up on the way to Home.
  if (!IsLevelUpMessage.Get() || window == WindowName::Home) return;
  // Without this, the running fade would set the alpha again after it is cleared.
  StopTweens();
  MessageAlpha.Set(0);
}

void SystemMessageWindowContext::ToastMessage(const std::string& message) {
  IsLevelUpMessage.Set(false);
  Message.Set(message);
  Fade(ReadingTimeOf(message));
}

void SystemMessageWindowContext::ToastLevelUpMessage(const std::string& towerName, int level, int amount) {
  BeforeLevel.Set(std::to_string(level));
  // The level is the one before the rise: level 4 and amount 3 show "7 (+3)", while amount 1 shows
  // just "5".
  AfterLevel.Set(amount > 1 ? fmt::format("<color=#05ffb5>{} (+{})</color>", level + amount, amount)
                            : fmt::format("<color=#05ffb5>{}</color>", level + amount));
  IsLevelUpMessage.Set(true);
  Message.Set(Localization::Fill(ScriptLocalization::UI::LevelUp(), {{LocalizeParams::Tower, towerName}}));
  Fade(2);
}

void SystemMessageWindowContext::Fade(double delay) {
  constexpr float drift = 60;  // units in the second of the fade
  StopTweens();
  MessageAlpha.Set(1);
  MessagePosition.Set(vec3(0));
  // The message rests for the delay and then fades within one second. At alpha 0.5 it has risen by
  // 60 * 0.5 = 30 units.
  Animate(1.f, 0.f, 1,
          [this](float alpha) {
            MessageAlpha.Set(alpha);
            MessagePosition.Set({0, drift * (1 - alpha), 0});
          })
      .Delay(delay)
      .Curve(Ease::InOutCirc);
}
