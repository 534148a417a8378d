#pragma once

#include "game/ui/context_control.h"

// The one popup for questions, warnings and fatal errors. ContextControl::OpenConfirmPopup asks it.
class ConfirmWindowContext : public Context {
 public:
  Property<std::string> Title, Contents, ConfirmText, CancelText;
  Property<Rgba> TitleColor, ConfirmColor;
  Property<bool> HasRectangularCancel, HasCircleCancel;  // with a text; a round one in the corner

  void Initialize() override;
  Answer<bool> Open(const ConfirmPopup& popup);  // a new question takes the place of an open one
  bool HasCancel() const { return HasRectangularCancel.Get() || HasCircleCancel.Get(); }
  void PressConfirm(), PressCancel();

 private:
  void Close(bool isConfirmed), Dismiss(), StayAtDeadEnd();
  std::optional<Answer<bool>> _answer;
  bool _isDeadEnd = false, _otherwise = false;
};
