/*
 * Gives touchable elements their feedback by listening to their press, release and click events.
 * Without a suitable element on the same object, the components do nothing.
 */
#include "game/ui/components/click_commands.h"

#include "game/app/services/sound_manager.h"
#include "game/foundation/haptic_util.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"

FIELDS(ClickCommand, OnPhone, MutesSound, MutesPulse)
FIELDS(ToggleCommand)
FIELDS(TooltipClickCommand, Terms, Invoke)

namespace {

// Nudges the phone towards the corner that was pressed, and back.
void PushPhone(const SceneObject& pressed) {
  // Callers must check that the phone is open, as the window is used here without a null check.
  auto phone = UIWindow::Get(WindowName::Phone)->Object().Find("Frame");
  if (!phone) return;
  auto place = phone->ToLocal(pressed.Position());
  // Only the side counts, not the distance: a press at (-40, 25) from the frame's center moves it
  // by (-6, 6).
  vec3 way(place.x < 0 ? -6 : 6, place.y < 0 ? -6 : 6, 0);
  phone->MoveLocalTo(way, 0.06).OnEnd([phone = Ref(phone)] {
    // Returns to zero, not to where it was, so the frame must rest at its local origin. Quick
    // presses therefore cannot make it drift.
    if (phone) phone->MoveLocalTo(vec3(0), 0.12);
  });
}

}  // namespace

void ClickCommand::Created() {
  auto button = Object().Get<Touchable>();
  if (!button) return;
  Listen(button->OnDown, &ClickCommand::Press);
  Listen(button->OnUp, &ClickCommand::Release);
  Listen(button->OnClick, &ClickCommand::Click);
}
void ClickCommand::Press() { Object().ScaleTo(vec3(0.94f), 0.06); }
void ClickCommand::Release() { Object().ScaleTo(vec3(1), 0.1); }
void ClickCommand::Click() {
  // The mute flags are read at each click, so other components can set them after creation.
  if (!MutesSound) SoundManager::Instance()->Play(SoundChannel::SFX, OnPhone ? "PhoneButton" : "Button");
  if (!MutesPulse) HapticUtil::PlayTap();
  if (OnPhone && UINavigation::ContainsWindow(WindowName::Phone)) PushPhone(Object());
}

void ToggleCommand::Created() {
  auto toggle = Object().Get<Toggle>();
  if (!toggle) return;
  Listen(toggle->OnClick, [this] {
    if (!UINavigation::ContainsWindow(WindowName::Phone)) return;
    SoundManager::Instance()->Play(SoundChannel::SFX, "PhoneButton");
    PushPhone(Object());
  });
}

void TooltipClickCommand::Created() {
  if (auto element = Object().Get<Touchable>()) Listen(element->OnClick, &TooltipClickCommand::Invoke);
}
void TooltipClickCommand::Invoke() { ContextControl::OpenTooltipWithTerm(Object(), Terms); }
