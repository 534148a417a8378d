#pragma once

namespace engine {

struct Stroke;

struct Pointer {
  int Finger = 0;
  vec2 Position{0}, Delta{0};  // screen pixels
  int Clicks = 0;              // in quick succession on the same element
};

// Touches go to the topmost element, or to the first Touchable above it in the tree that listens. A drag goes to the
// first one that accepts drags in its direction, so a list follows a finger that came down on a button.
struct Touchable : Component {
  Event<Pointer> OnDown, OnUp, OnClick, OnDragBegin, OnDrag, OnDragEnd;
  Event<> OnDeselect;  // something else was pressed

  // The widget's own response to touches, before that of its listeners.
  virtual void Down(const Pointer& pointer) {}
  virtual void Up(const Pointer& pointer) {}
  virtual void Click(const Pointer& pointer) {}
  virtual void DragBegin(const Pointer& pointer) {}
  virtual void Drag(const Pointer& pointer) {}
  virtual void DragEnd(const Pointer& pointer) {}
  virtual void Hold() {}  // a finger has come down on it or on something inside
  virtual bool TakesClicks() const { return OnClick.HasListeners() || OnDown.HasListeners() || OnUp.HasListeners(); }
  virtual bool TakesDrags(vec2 way) const {
    return OnDrag.HasListeners() || OnDragBegin.HasListeners() || OnDragEnd.HasListeners();
  }
  virtual bool IsUsable() const { return true; }
};

struct Button : Touchable {
  bool IsInteractable = true;
  bool TakesClicks() const override { return true; }
  bool IsUsable() const override { return IsInteractable; }
};

struct Toggle : Button {
  Property<bool> IsOn;  // the child "On" shows it

  void Created() override;
  void Click(const Pointer& pointer) override;

 private:
  void Show();
};

// The child "Fill", an image, is filled up to the value, the child "Handle" stands there.
struct Slider : Button {
  Property<float> Value;
  float Min = 0, Max = 1;
  bool IsWhole = false;

  void Created() override;
  void Changed() override;
  void Click(const Pointer& pointer) override;
  void Drag(const Pointer& pointer) override;
  bool TakesDrags(vec2 way) const override { return std::abs(way.x) >= std::abs(way.y); }

 private:
  void Show();
};

// Takes typed text while it is selected. The child "Text" shows the text, the child "Hint" shows while there is none.
struct TextField : Button {
  Property<std::string> Text;
  int Limit = 0;  // code points; 0 is none
  Event<std::string> OnSubmit;

  // Handles the keyboard.
  void Type(const std::string& text);
  void Press(const Stroke& stroke);
  void Submit();

  void Created() override;
  void Frame() override;
  void Disabled() override;

 private:
  void TakeText();
  void PressWithControl(const std::string& key);
  void Show();
  TypedLine _line;
  bool _isTyping = false;
};

}  // namespace engine
