#pragma once

#include "game/ui/context_control.h"

// The one popup for questions, warnings and fatal errors. ContextControl::OpenConfirmPopup asks it.
class ConfirmWindowContext : public Context {
 public:
  Property<std::string> Title, Contents, ConfirmText, CancelText;
  Property<Rgba> TitleColor, ConfirmColor;
  Property<bool> HasRectangularCancel, HasCircleCancel;  // with a text; a round one in the corner

  // A new question takes the place of an open one, which is answered with no.
  Answer<bool> Open(const ConfirmPopup& popup);
  void PressConfirm(), PressCancel();

 private:
  void Close(bool isConfirmed);
  std::optional<Answer<bool>> _answer;
  bool _isDeadEnd = false;
};
