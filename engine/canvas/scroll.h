#pragma once

namespace engine {

// Clips and moves its first child.
struct Scroll : Touchable {
  Property<vec2> Position{vec2(1, 1)};  // (1, 1) is the start: top, right end
  bool IsHorizontal = false, IsVertical = true;

  void Halt();
  Tween ScrollTo(vec2 offset, double seconds);  // in units from the start
  vec2 Range() const;                           // how far it can scroll, in units

  void DragBegin(const Pointer& pointer) override, Drag(const Pointer& pointer) override,
      DragEnd(const Pointer& pointer) override;
  bool TakesDrags() const override { return true; }
  void LateFrame() override;

 protected:
  vec2 _speed{0};
  bool _isDragging = false;
};

struct Pages : Scroll {
  Property<int> Page;
  void DragEnd(const Pointer& pointer) override;
  void LateFrame() override;
};

}  // namespace engine
