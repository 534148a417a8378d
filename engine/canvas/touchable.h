#pragma once

namespace engine {

struct Pointer {
  int Finger = 0;
  vec2 Position{0}, Delta{0};  // screen pixels
  int Clicks = 0;
};

// Touches go to the topmost element, and up to the first Touchable that listens.
struct Touchable : Component {
  Event<Pointer> OnDown, OnUp, OnClick, OnDragBegin, OnDrag, OnDragEnd;
  Event<> OnDeselect;  // something else was pressed

  // What the widget itself does with them, before its listeners.
  virtual void Down(const Pointer& pointer) {}
  virtual void Up(const Pointer& pointer) {}
  virtual void Click(const Pointer& pointer) {}
  virtual void DragBegin(const Pointer& pointer) {}
  virtual void Drag(const Pointer& pointer) {}
  virtual void DragEnd(const Pointer& pointer) {}
  virtual bool TakesClicks() const { return OnClick.HasListeners() || OnDown.HasListeners() || OnUp.HasListeners(); }
  virtual bool TakesDrags() const {
    return OnDrag.HasListeners() || OnDragBegin.HasListeners() || OnDragEnd.HasListeners();
  }
};

struct Button : Touchable {
  bool IsInteractable = true;
  bool TakesClicks() const override { return true; }
};

struct Toggle : Button {
  Property<bool> IsOn;  // the child "On" shows it
  void Click(const Pointer& pointer) override;
  void Created() override, Changed() override;
};

struct Slider : Button {
  Property<float> Value;
  float Min = 0, Max = 1;
  bool IsWhole = false;
  void Down(const Pointer& pointer) override, Drag(const Pointer& pointer) override;
  bool TakesDrags() const override { return true; }
};

struct TextField : Button {
  Property<std::string> Text;
  int Limit = 0;  // code points; 0 is none
  Event<std::string> OnSubmit;
  void Type(const std::string& text), Submit();
  void Click(const Pointer& pointer) override, Frame() override;
};

}  // namespace engine
