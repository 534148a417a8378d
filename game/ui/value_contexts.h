#pragma once

// View-models of a single value, for lists and parts of windows.

class StringContext : public Context {
 public:
  Property<std::string> Value;
  explicit StringContext(std::string value = "") : Value(std::move(value)) {}
};

class BoolContext : public Context {
 public:
  Property<bool> Value;
  explicit BoolContext(bool value = false) : Value(value) {}
};

class ToggleContext : public Context {
 public:
  Property<bool> IsOn;
  Event<bool> OnValueChanged;
  explicit ToggleContext(bool isOn = false) : IsOn(isOn) {}
  void Initialize() override;
};

// A window whose only command is to close.
class CloseOnlyWindowContext : public Context {
 public:
  void PressCloseButton();
};
