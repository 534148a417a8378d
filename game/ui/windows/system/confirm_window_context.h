#pragma once

#include "game/ui/context_control.h"
#include "game/ui/window_context.h"

// The one popup for questions, warnings and fatal errors. Use ContextControl::OpenConfirmPopup to open it.
class ConfirmWindowContext : public WindowContext {
 public:
  Property<std::string> Title, Contents, ConfirmText, CancelText;
  Property<Rgba> TitleColor, ConfirmColor;
  Property<bool> HasRectangularCancel, HasCircleCancel;  // with a text; a round one in the corner

  Answer<bool> Open(const ConfirmPopup& popup);  // a new question replaces an open one
  void PressConfirm();
  void PressCancel();
  void OnBack() override;

 protected:
  void OnDequeueing() override { Dismiss(); }
  void OnDefocus() override;

 private:
  void Close(bool isConfirmed);
  void Dismiss();
  std::optional<Answer<bool>> _answer;
  bool _isDeadEnd = false, _otherwise = false;
};
