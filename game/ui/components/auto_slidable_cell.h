#pragma once

// A cell that a swipe to the left (or down) slides aside, and a swipe back returns. Drags in the other direction scroll
// the list around it.
class AutoSlidableCell : public Touchable {
 public:
  bool IsSlidable = true;
  bool IsVertical = false;
  float Threshold = 100;  // of the swipe, in units
  vec3 SlideVector{0};
  float SlideInDuration = 1, SlideOutDuration = 0.5f;
  float SlideInCallbackDelay = 1, SlideOutCallbackDelay = 0;  // counted from the start of a slide
  Event<> OnSlideIn, OnSlideOut;                              // not raised if another cell starts to slide first

  void SlideBack();
  void Disabled() override;
  bool TakesDrags(vec2 way) const override { return IsSlidable && IsVertical == std::abs(way.y) > std::abs(way.x); }
  void DragBegin(const Pointer& pointer) override { _delta = 0; }
  void Drag(const Pointer& pointer) override;
  void DragEnd(const Pointer& pointer) override;

 private:
  void Slide();
  float _delta = 0;
  bool _isSliding = false, _isSlided = false;
  vec3 _originPosition{0};
};
