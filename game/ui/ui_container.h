#pragma once

ENUM(VisibleState, Showing, Shown, Hiding, Hidden)

// An effect at the start or end of an animated show or hide:
// <UIWindow><feedback at="Hiding" player="Panel" isPlayForward="false"/></UIWindow>.
struct UIContainerFeedback {
  VisibleState At{};
  Ref<Feedback> Player;
  bool IsPlayForward = true;
};

// What every window object can do: fade in and out, take touches, and raise an event at each step. On its own it is a
// popup outside the stack, which its owner shows and hides.
class UIContainer : public Component {
 public:
  Event<> OnShowing, OnShown, OnHiding, OnHidden;  // a show or hide starts, has finished
  Event<> OnFocus, OnDefocus;                      // it became the top of the stack, or no longer is
  Event<> OnDequeueing, OnDequeued;                // it leaves the stack, has left it

  bool VisibleOnAwake = false;
  bool IgnoresInteractable = false;
  bool FixedOrder = false;
  float ShowDuration = 0.1f, HideDuration = 0.1f;  // seconds, for a show or hide without a duration
  std::vector<UIContainerFeedback> Feedbacks;

  VisibleState State() const { return _state; }
  bool IsShown() const { return _state == VisibleState::Shown; }
  bool IsHidden() const { return _state == VisibleState::Hiding || _state == VisibleState::Hidden; }
  bool InTransition() const { return _state == VisibleState::Showing || _state == VisibleState::Hiding; }
  int SortingOrder() const;
  Answer<> NextDequeue();  // arrives once it has left the stack

  void Show(float duration = 0);
  void ShowImmediate();
  void Hide(bool isDequeue, float duration = 0);
  void HideImmediate(bool isDequeue);
  void SetInteractable(bool isInteractable);
  void SetSortingOrder(int order);

  void Created() override;

 private:
  void Enter(VisibleState state);  // with its effects
  void FinishDequeue();
  void Fade(float to, float duration, Action onEnd);
  Group& TheGroup();
  VisibleState _state = VisibleState::Hidden;
  Tween _fade;
  std::optional<Answer<>> _nextDequeue;
};
