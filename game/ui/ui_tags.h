#pragma once

// What the game's layouts mean by <window> and <button>. Call it before a layout is read.
void AddUITags();

// Every button answers at once: it gives way under the finger, springs back, and clicks.
class ClickCommand : public Component {
 public:
  std::string Sound = "Button";
  void Created() override;

 private:
  void OnDown(), OnUp(), OnClick();
};
