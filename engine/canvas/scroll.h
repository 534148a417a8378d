#pragma once

namespace engine {

// Clips and moves its first active child.
struct Scroll : Touchable {
  Property<vec2> Position{vec2(0, 1)};  // from the lower left (0, 0) to the upper right end (1, 1)
  bool IsHorizontal = false, IsVertical = true;

  // Moving it from the code.
  void Halt();
  Tween ScrollTo(vec2 offset, double seconds);  // in units from the upper left end
  vec2 Range();                                 // how far it can scroll, in units

  // Moving it by hand.
  void Hold() override { Halt(); }
  void DragBegin(const Pointer& pointer) override;
  void Drag(const Pointer& pointer) override;
  void DragEnd(const Pointer& pointer) override;
  bool TakesDrags(vec2 way) const override;
  void LateFrame() override;
  void Turn(float steps);  // steps of the mouse wheel

  void Place(Panel& view, Panel* content);  // called by every layout
  void Tell();                              // announces its position if it has changed

 protected:
  virtual void Glide(float seconds);  // keeps moving, and comes back when it has gone too far
  vec2 Limited(vec2 offset) const { return glm::clamp(offset, vec2(0), _range); }
  vec2 _offset{0}, _range{0}, _speed{0}, _dragged{0};  // units, and units in a second
  bool _isDragging = false;
  Ref<Panel> _view, _content;

 private:
  vec2 _told{0, 1};
  Tween _way;
};

// Always comes to rest with a child of its list in the middle.
struct Pages : Scroll {
  Property<int> Page;
  Pages() {
    IsHorizontal = true;
    IsVertical = false;
  }
  void DragEnd(const Pointer& pointer) override;
  void Disabled() override { _hasOpened = false; }  // so that it opens directly on its page, without gliding there

 protected:
  void Glide(float seconds) override;

 private:
  std::vector<vec2> Places() const;  // the offset of each page
  bool _hasOpened = false;
};

}  // namespace engine
