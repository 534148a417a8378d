#pragma once

ENUM(VisibleState, Showing, Shown, Hiding, Hidden)

// What every window object can do: come and go by a fade, take touches, tell about each step.
class UIContainer : public Component {
 public:
  Event<> OnShowing, OnShown, OnHiding, OnHidden;  // a show or hide starts, has finished
  Event<> OnFocus, OnDefocus;                      // it became the top of the stack, or is so no more
  Event<> OnDequeueing, OnDequeued;                // it leaves the stack, has left it

  bool VisibleOnAwake = false;
  bool IgnoresInteractable = false;
  bool FixedOrder = false;
  float ShowDuration = 0.14f, HideDuration = 0.12f;  // seconds, for a show or hide without a duration

  VisibleState State() const { return _state; }
  bool IsShown() const { return _state == VisibleState::Shown; }
  bool IsHidden() const { return _state == VisibleState::Hiding || _state == VisibleState::Hidden; }

  void Show(float duration = 0);
  void ShowImmediate();
  void Hide(bool isDequeue, float duration = 0);
  void HideImmediate(bool isDequeue);
  void SetInteractable(bool isInteractable);
  void SetSortingOrder(int order);

  void Created() override;

 private:
  void Fade(float to, float duration, Action onEnd);
  Group& TheGroup();
  VisibleState _state = VisibleState::Hidden;
  Tween _fade;
};
