/*
 * Runs a window's visibility as a small state machine: a show or hide sets the state, fades the
 * group's alpha, switches touches and raises events. The animated versions finish in the callback
 * at the end of the fade, the immediate ones within the call. Both stop a fade that is still
 * running, so an interrupted show or hide skips its final state and events. A hide that takes the
 * window off the stack ends in FinishDequeue, which answers whoever waits on NextDequeue.
 */
#include "game/ui/ui_container.h"

#include "engine/view/pace.h"

#include "game/foundation/component_extension.h"

FIELDS(UIContainerFeedback, At, Player, IsPlayForward)
FIELDS(UIContainer, VisibleOnAwake, IgnoresInteractable, FixedOrder, ShowDuration, HideDuration, Feedbacks)

Group& UIContainer::TheGroup() { return ComponentExtension::GetOrAdd<Group>(Object()); }

void UIContainer::Created() {
  if (VisibleOnAwake || !IsHidden()) return;  // it may have been shown while a window around it was closed
  TheGroup().Alpha = 0;
  SetInteractable(false);
}

void UIContainer::SetInteractable(bool isInteractable) {
  if (!IgnoresInteractable) TheGroup().IsInteractable = TheGroup().BlocksTouches = isInteractable;
}

void UIContainer::SetSortingOrder(int order) {
  if (auto canvas = Object().Get<Canvas>(); canvas && !FixedOrder) canvas->Order = order;
}

int UIContainer::SortingOrder() const {
  auto canvas = Object().Get<Canvas>();
  return canvas ? canvas->Order : 0;
}

Answer<> UIContainer::NextDequeue() {
  // Callers that ask before the same close share one answer.
  if (!_nextDequeue) _nextDequeue.emplace();
  return *_nextDequeue;
}

void UIContainer::FinishDequeue() {
  // Taken out before the event, so that a handler which calls NextDequeue waits for the next close
  // and not for this one.
  auto waiting = std::exchange(_nextDequeue, {});
  OnDequeued.Raise();
  if (waiting) waiting->Give();
}

void UIContainer::Enter(VisibleState state) {
  _state = state;
  for (auto& [at, player, isPlayForward] : Feedbacks) {
    if (at != state || !player) continue;
    // Played backwards, one effect can serve both the show and the hide.
    player->IsReversed = !isPlayForward;
    player->Play();
  }
}

// A fade that starts during another one continues from the current alpha; the old one's `onEnd` never runs.
void UIContainer::Fade(float to, float duration, Action onEnd) {
  _fade.Stop();
  Pace::Enliven();
  auto& group = TheGroup();
  _fade = Animate(group.Alpha, to, duration, [&group](float alpha) { group.Alpha = alpha; })
              .Curve(Ease::Linear)
              .OnEnd(std::move(onEnd));
}

void UIContainer::Show(float duration) {
  // Zero means the window's own duration, not an instant show; that is ShowImmediate.
  duration = duration > 0 ? duration : ShowDuration;
  Object().SetActive(true);
  Enter(VisibleState::Showing);
  Fade(1, duration, [this] {
    Enter(VisibleState::Shown);
    OnShown.Raise();
  });
  if (auto contents = Object().Find("Contents")) {  // a popup grows a little too far, then settles
    contents->LocalScale = vec3(0.85f);
    // With the default 0.1 s this takes 0.14 s and then 0.08 s, so OnShown arrives before the
    // contents have settled.
    contents->ScaleTo(vec3(1.04f), std::max(duration, 0.14f)).OnEnd([object = Ref(contents)] {
      if (object) object->ScaleTo(vec3(1), 0.08);
    });
  }
  SetInteractable(true);
  OnShowing.Raise();  // last, because a handler may close the window
}

void UIContainer::Hide(bool isDequeue, float duration) {
  Enter(VisibleState::Hiding);
  Fade(0, duration > 0 ? duration : HideDuration, [this, isDequeue] {
    Enter(VisibleState::Hidden);
    Object().SetActive(false);
    OnHidden.Raise();
    if (isDequeue) FinishDequeue();
  });
  // Touches end at once, while the window is still fading out.
  SetInteractable(false);
  OnHiding.Raise();
  if (isDequeue) OnDequeueing.Raise();
}

void UIContainer::ShowImmediate() {
  _fade.Stop();
  Object().SetActive(true);
  // Set directly instead of through Enter, so no feedback plays.
  _state = VisibleState::Shown;
  TheGroup().Alpha = 1;
  SetInteractable(true);
  OnShowing.Raise();
  OnShown.Raise();
}

void UIContainer::HideImmediate(bool isDequeue) {
  _fade.Stop();
  _state = VisibleState::Hidden;
  TheGroup().Alpha = 0;
  SetInteractable(false);
  Object().SetActive(false);
  OnHiding.Raise();
  OnHidden.Raise();
  if (isDequeue) {
    OnDequeueing.Raise();
    FinishDequeue();
  }
}
